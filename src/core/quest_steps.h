#pragma once

// Values of the flag `dragons_met`. 0: the heroine has not heard of the dragons.
namespace dragon_steps {
constexpr int heard_of = 1, beaten = 2;
}
// Values of the flags `dunmores_network` and `robots_network`. offers: Dunmore or the robot offers Viriv a dive into
// his network. told: he has heard that it is cleared.
namespace offer_steps {
constexpr int offers = 0, cleared = 1, told = 2;
}

// Values of the flags `beach`, `corporation` and `trail`, in the order in which the three stories go. 0: not begun.
// "won": the screen is still dark after a fight.
namespace beach_steps {
constexpr int invited = 1, day_over = 2, ride_over = 3, match_won = 4, over = 5, rematch = 6;
}
namespace corporation_steps {
constexpr int clerk_met = 1, first_won = 2, first_over = 3, halfway_up = 4, second_won = 5, second_over = 6,
              third_won = 7, over = 8;
constexpr int rounds = 10;  // the party must win the three fights for the tower within so many rounds
}
namespace trail_steps {
constexpr int call_heard = 1, gate_open = 2, ghosts_seen = 3, first_won = 4, first_over = 5;
constexpr int dereze_gone = 6, second_won = 7, second_over = 8, last_won = 9, over = 10;
constexpr int rematch = 11;  // the heroine fights Dereze as the Murk Slayer once more
}
