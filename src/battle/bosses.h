#pragma once
#include "runtime/names.h"

enum class Boss {
    none,  // an ordinary battle
    chronos,
    chronos_again,
    murk_slayer,
    rozir,
    three_rivals,
    guardia,
    rozir_again,
    chaos_saros,
    chaos,
    side_boss,  // of a mission or a marked spot of the map: Kerberos, Guardia EX
    holograms,
    murk_slayer_again,  // on the forsaken trail: first beside Necromia, later alone
    necromia_again,
    chaos_again,  // at higher difficulty
};

struct Winnings {
    double bytes, skill_points, astrotech;
};
// What a boss fight has of its own.
struct BossFight {
    Boss boss;
    SoundName music = {};
    Winnings normal, higher;       // the least that the party wins, at normal and at higher difficulty
    bool great_explosion = false;  // at the defeat
    bool late_look = false;        // the HUD has the colours of the story's late boss fights
    bool long_plates = false;      // the plates behind the enemies' HP are longer
};
const BossFight& boss_fight(Boss boss);
