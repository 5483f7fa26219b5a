#pragma once
#include <cstdint>
#include <string>

#include "runtime/names.h"

class Driver;

// What a player does between two fights.
void rest_at_station(Driver& game);                    // refills the party and saves
void buy(Driver& game, int row, int times);            // of the trader whom she touches
void buy_all(Driver& game);                            // one of each that is left
void use_from_bag(Driver& game, int cell, int times);  // for the heroine; equipment is put on or off
void train(Driver& game, int skill, int times);        // with boosters for her skills
void study(Driver& game);                              // all skills of both, as far as boosters and points go

// What there is in a room.
void gather(Driver& game);                                   // whatever lies about and can be had
void greet(Driver& game);                                    // a word with everybody; nobody gets a promise
void visit(Driver& game, RoomName houses);                   // both, behind each of the doors that lead there
void wait_for(Driver& game, Kind whom, RoomName next_door);  // who is not always here
// Fights whoever waits here, goes next door and comes back, until the named value has grown so far. What is lost is
// tried again.
void hunt(Driver& game, const std::string& value, double wanted, RoomName next_door, const std::string& as);

void fool_about(std::uint64_t seed);  // any button, anywhere; whoever wants to fight her then wins
bool lose_fight();                    // nothing is pressed; false: nobody could lose this one
