#pragma once
#include <span>

#include "items/reward.h"

// What one sees at the marked spots of the maps: a row for each event number of a kind of spot. Of several rows with
// one number the first whose condition holds.
//   constexpr Sight sights[] = {{1, "565"}, {6, "568 viriv_mug, 569 zorar_curious"}};
//   const Sights here("obj_interact", sights);
struct Sight {
    int event;
    Pages pages;
    Condition when = {};
    Few<Gift, 2> leaves = {};  // each time; a flag makes it once
    Kind without = {};         // only while no such one is in the room
};
struct Sights {
    // Spots to which the map gives no number have this one.
    Sights(Kind spot, std::span<const Sight> list, int usual = -1);
};
const Sight* sight(Kind spot, int event);  // none: nothing to see
