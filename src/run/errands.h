#pragma once
#include <cstdint>

class Driver;

// What a player does between two fights.
void rest_at_station(Driver& game);         // refills the party and saves
void use_from_bag(Driver& game, int cell);  // for the heroine
void fool_about(std::uint64_t seed);         // any button, anywhere; whoever wants to fight her then wins
bool lose_fight();                           // nothing is pressed; false: nobody could lose this one
