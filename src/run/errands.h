#pragma once
class Driver;

// What a player does between two fights.
void rest_at_station(Driver& game);         // refills the party and saves
void use_from_bag(Driver& game, int cell);  // for the heroine
