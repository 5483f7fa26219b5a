#pragma once
#include <span>

#include "items/reward.h"

// What is said when the heroine looks at a spot that a map marks for this. The map gives the spot a number, `event`. If
// several rows have the same number, the first one whose condition holds is used.
//   constexpr Sight sights[] = {{1, "565"}, {6, "568 viriv_mug, 569 zorar_curious"}};
//   const Sights here("obj_interact", sights);
struct Sight {
    int event;
    Pages pages;
    Condition when = {};
    Few<Gift, 2> leaves = {};  // given at every look; to give it once only, add gift::sets(flag) and test it in `when`
    Kind without = {};         // the row is used only while no instance of this kind is in the room
};
struct Sights {
    // `list` is for all spots of the type `spot`. A spot to which the map gives no `event` has the event `usual`.
    Sights(Kind spot, std::span<const Sight> list, int usual = -1);
};
const Sight* sight(Kind spot, int event);  // null: nothing is said at this spot now
