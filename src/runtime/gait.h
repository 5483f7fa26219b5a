#pragma once
#include <cstdint>
#include <string_view>

// People, enemies and some things have more pictures than the game knows of: they follow the frames in their strip, and
// only painting uses them.
// The column `gait` of the catalogue of sprites says who has which:
//   stands  four for each frame, one for each gait::Head
//   walks   16 of two steps, 16 of running, then four of standing
//   floats  16 of hovering, 16 of flying fast, 16 of hovering with closed eyes
//   fights  all frames again with the face of an enemy who exerts himself, then with that of one who is struck
//   company all frames again without the people whom they show together, who are painted one by one (core/company.h)
//   siblings all frames again for each of three others of its kind that look a little different (Placed::sibling)
//   bursts  all frames again in each colour of gait::Fire but the first
enum class Gait : std::uint8_t { none, stands, walks, floats, fights, company, siblings, bursts };

namespace gait {
constexpr int steps = 16;
enum Head { straight, eyes_closed, clockwise, other_way, heads };
enum Feeling { exerts_himself, struck, feelings };
constexpr int siblings = 4;                                                  // with the one that the frames show
enum Fire { orange, gold, green, blue, violet, earth, steel, teal, fires };  // what bursts has the colour of its cause
// How far people get in two steps, in px. Their pictures are drawn for it, so that a foot stays where it stands.
constexpr double walking = 20, running = 42;

constexpr Gait named(std::string_view word) {
    return word == "stands"     ? Gait::stands
           : word == "walks"    ? Gait::walks
           : word == "floats"   ? Gait::floats
           : word == "fights"   ? Gait::fights
           : word == "company"  ? Gait::company
           : word == "siblings" ? Gait::siblings
           : word == "bursts"   ? Gait::bursts
                                : Gait::none;
}
constexpr bool shows_people(Gait g) {
    return g != Gait::none && g != Gait::fights && g != Gait::siblings && g != Gait::bursts;
}
constexpr int pictures(Gait g, int frames) {
    return g == Gait::stands     ? heads * frames
           : g == Gait::walks    ? 2 * steps + heads
           : g == Gait::floats   ? 3 * steps
           : g == Gait::fights   ? feelings * frames
           : g == Gait::company  ? frames
           : g == Gait::siblings ? (siblings - 1) * frames
           : g == Gait::bursts   ? (fires - 1) * frames
                                 : 0;
}
}
