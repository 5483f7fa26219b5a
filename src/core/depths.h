#pragma once

// Who is in front of whom: the larger is further back. Figures and what stands about sort by their feet, at -y.
// The layers of a map are in content/rooms/layers.tsv, types that always lie on one plane in content/types.tsv.
namespace depths {
constexpr double on_floor = 9800;     // drawings, rugs, rings: she walks over them
constexpr double battlefield = 5000;  // a battle's tiles: above the ground and its light, below everybody
constexpr double over_everybody = -7777;
constexpr double overhead = -9000;  // what hangs over everybody
constexpr double light = -9050;     // the room's own lies over all that is behind it
constexpr double dusk = -9100;      // over everybody and whatever hangs there
constexpr double bars = -9150;      // of a scene
constexpr double signs = -9200;     // they shine through the dusk
constexpr double cover = -9999;     // fades between rooms
constexpr double curtain = -99999;  // over all else: titles, the end
}
