#pragma once
#include <cstdint>
#include <string>

#include "runtime/names.h"

class Driver;

// What a player does between two fights.
void rest_at_station(Driver& game);              // refills the party and saves
void buy(Driver& game, int row, int times);      // of the trader whom she touches
void use_from_bag(Driver& game, int cell, int times);  // for the heroine; equipment is put on or off
void train(Driver& game, int skill, int times);  // with boosters for her skills
// Fights whoever waits in this room, goes next door and comes back, until the named value has grown so far.
void hunt(Driver& game, const std::string& value, double wanted, RoomName next_door, const std::string& as);
void gather(Driver& game);              // whatever lies about in this room and can be had
void fool_about(std::uint64_t seed);  // any button, anywhere; whoever wants to fight her then wins
bool lose_fight();                    // nothing is pressed; false: nobody could lose this one
