#pragma once
#include "battle/start.h"

// How the room looks after each battle of the story. The scene that begins the battle names it:
// .after = &endings::chronos
namespace endings {
extern const Aftermath only_her;         // only the heroine stays; Viriv is hidden until the scene shows her
extern const Aftermath moleculoid;       // the moleculoid in front of the barrier
extern const Aftermath chronos;          // Chronos, beyond the barrier; afterwards only wind is heard
extern const Aftermath murk_slayer;      // the Murk Slayer in Copernicus, who turns out to be Dereze
extern const Aftermath soldiers;         // soldiers of the headquarters, who fly off when they are beaten
extern const Aftermath rozir, rozir_ko;  // rozir: in the wasteland; rozir_ko: in her secret laboratory
extern const Aftermath squad;            // Vavor, Revaze and Zivu together
extern const Aftermath chaos_saros, chaos;
extern const Aftermath vavor_in_town;
extern const Aftermath kaprosaur;  // the battle against the kaprosaur on the ranch
// ravagers: guards who rob a drinks company; tower: the fight halfway up its tower.
extern const Aftermath ravagers, tower;
extern const Aftermath corruptoids, necromia;  // both battles are on the forsaken trail
}
