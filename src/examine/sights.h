#pragma once
#include <span>

#include "items/reward.h"

// What is said when the heroine looks at a marked spot of a map. Each row belongs to an event number of one kind of
// spot. Of several rows with the same number, the first one whose condition holds is used.
//   constexpr Sight sights[] = {{1, "565"}, {6, "568 viriv_mug, 569 zorar_curious"}};
//   const Sights here("obj_interact", sights);
struct Sight {
    int event;
    Pages pages;
    Condition when = {};
    Few<Gift, 2> leaves = {};  // paid at every look; to pay once, set a flag here and test it in `when`
    Kind without = {};         // the row is used only while no instance of this kind is in the room
};
struct Sights {
    // `usual`: the event number of spots to which the map gives none.
    Sights(Kind spot, std::span<const Sight> list, int usual = -1);
};
const Sight* sight(Kind spot, int event);  // none: nothing to see
