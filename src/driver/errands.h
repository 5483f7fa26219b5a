#pragma once
#include <cstdint>
#include <string>

#include "runtime/names.h"

class Driver;

// What a simulated player does between two fights.
void rest_at_station(Driver& game);  // refills HP and SP and saves the game
// Buys from the trader whom the heroine touches; `row` of the list, from 1.
void buy(Driver& game, int row, int times);
void buy_all(Driver& game);                            // one of each thing that the trader still sells
void use_from_bag(Driver& game, int cell, int times);  // uses an item on the heroine; equipment is put on or taken off
void train(Driver& game, int skill, int times);        // raises a skill of the heroine with skill boosters
void study(Driver& game);  // raises skills of both members, and support cards, while boosters and points last

// Errands that cover a whole room.
void gather(Driver& game);  // takes everything that lies in the room and can be reached
void greet(Driver& game);   // talks to everybody and answers no to every question
// Goes through each door that leads to the room `houses`, and calls gather() and greet() there.
void visit(Driver& game, RoomName houses);
// Goes next door and back until somebody of the type `whom` is in this room, then walks up to that person.
void wait_for(Driver& game, Kind whom, RoomName next_door);
// Fights all enemies in the room, goes next door and comes back, until the state called `value` (see Driver::get) is at
// least `wanted`. A lost fight is tried again.
void hunt(Driver& game, const std::string& value, double wanted, RoomName next_door, const std::string& as);

void fool_about(std::uint64_t seed);  // presses random buttons for half a minute
bool lose_fight();                    // presses nothing in a fight, to lose it; false: it was not lost
