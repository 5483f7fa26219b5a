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
    side_boss,  // a boss beside the main story, such as Kerberos or Guardia EX
    holograms,
    murk_slayer_again,  // two battles: one against him and Necromia, a later one against him alone
    necromia_again,
    chaos_again,  // takes the place of `chaos` at higher difficulty
};

struct Winnings {
    double bytes, skill_points, astrotech;
};
// The music, the rewards and the look of a boss fight.
struct BossFight {
    Boss boss;
    SoundName music = {};
    Winnings normal, higher;       // the party's minimum rewards at normal and at higher difficulty
    bool great_explosion = false;  // beaten enemies vanish in a larger explosion than usual
    bool late_look = false;        // the HUD has the colours that the last boss fights of the story share
    bool long_plates = false;      // the plates behind the enemies' HP are longer
};
const BossFight& boss_fight(Boss boss);
