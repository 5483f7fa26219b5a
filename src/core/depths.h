#pragma once

// Drawing depths: an instance with a larger depth is drawn behind one with a smaller depth. People and things that
// stand on the floor have the depth -y. content/rooms/layers.tsv has the depths of map layers, content/types.tsv those
// of types.
namespace depths {
constexpr double on_floor = 9800;       // flat things over which people walk, such as rugs
constexpr double battlefield = 5000;    // the tiles of a battle: in front of the ground, behind all people
constexpr double lying = 500;           // things that stand or lie on the floor behind all people
constexpr double behind_people = 100;   // portals, and enemies who lie on the floor
constexpr double over_fighters = -999;  // in battles: in front of the fighters, whose depth is -y
// A cliff is in front of a heroine who walks below it, else behind her. What lies on it is in front of the cliff.
constexpr double cliff_above = -1111, on_cliff_above = -1115, cliff_below = 115, on_cliff_below = 100;
constexpr double in_the_air = -4444;    // things that fly over a battlefield, explosions in scenes
constexpr double glow = -5555;          // light that shines on people and things
constexpr double rising_words = -6666;  // words and numbers that rise from the heroine's head
constexpr double over_everybody = -7777;
constexpr double bubbles = -8000;           // "!" and "..." over people's heads
constexpr double under_effects = -8870;     // in battles: the heroine in a flurry of blows, behind its sparks
constexpr double effects = -8888;           // explosions, sparks and the like
constexpr double overhead = -9000;          // things that hang above people, such as lamps
constexpr double light = -9050;             // the room's light, drawn over everything behind it
constexpr double dusk = -9100;              // the darkness of some scenes
constexpr double bars = -9150;              // the black bars of scenes
constexpr double signs = -9200;             // warnings and signs that stay bright in dusk
constexpr double over_effects = -9888;      // in battles: the burst of a missile that hits a party member
constexpr double cover = -9999;             // the fade between two rooms
constexpr double foremost_effects = -9999;  // effects that dusk and the bars do not hide
constexpr double curtain = -99999;          // in front of everything, for instance the studio's logo
}
