#pragma once
#include "battle/start.h"

// What remains of the story's battles, for the scenes that begin them: .after = &endings::chronos
namespace endings {
extern const Aftermath only_her;         // Viriv comes back when the scene brings her
extern const Aftermath moleculoid;       // in front of the barrier
extern const Aftermath chronos;          // beyond it, in the silence
extern const Aftermath murk_slayer;      // in Copernicus: it is Dereze
extern const Aftermath soldiers;         // of the headquarters, who fly off
extern const Aftermath rozir, rozir_ko;  // under the prison, and in her secret laboratory
extern const Aftermath squad;            // Vavor, Revaze and Zivu
extern const Aftermath chaos_saros, chaos;
extern const Aftermath vavor_in_town;
extern const Aftermath kaprosaur;              // on the ranch
extern const Aftermath ravagers, tower;        // in the corporation: below it, and halfway up
extern const Aftermath corruptoids, necromia;  // on the forsaken trail
}
