#pragma once

enum Who { her, him };  // the heroine, Dereze
struct Member {
    int level = 1, exp = 0, exp_max = 20;
    double hp_max = 100, hp = 100, sp_max = 100, sp = 100;
    int shield_boosters = 0, shields_max = 4, shields_start = 1, shields = 1;
};
