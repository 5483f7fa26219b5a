// People who sit at tables, and one small sign on a map.
#include "people.h"
#include "registry.h"

namespace {
// Rows of figure()'s picture: the feet, the knees. A seated figure is `lower` pixels lower.
constexpr int width = 40, foot = 34, knees = 30, lower = 4;

Picture seated(const char* portrait, Stance stance, int nods) {
    Person who = person(portrait);
    who.taller = 0;  // long legs are under the table
    Picture p = figure(who, stance);
    const auto sink = [&](int from, int by) {
        for (int y = from; y >= 0; --y)
            for (int x = 0; x < width; ++x) p.dot(x, y, y < by ? clear : p.at(x, y - by));
    };
    sink(knees, lower);
    if (nods) sink(foot - 16, nods);
    return p;
}

// Guests of the cafe in Copernicus: Nanne and Ebba, who turn their backs on each other,
// Okka, who reads, and Rune, who dozes.
Picture guest(const Sprite& s) {
    Picture p(s.width, s.height);
    const int nods = s.frame % 2;
    const auto sits = [&](const char* portrait, Stance stance) {
        p.paste(seated(portrait, stance, nods), s.x - width / 2, s.y - foot);
    };
    if (s.says("nanne")) sits("mug_npc_58", {.facing = Facing::left});
    if (s.says("ebba")) sits("mug_npc_59", {.facing = Facing::right});
    if (s.says("rune")) sits("mug_npc_57", {.facing = Facing::down, .eyes_closed = true});
    if (s.says("okka")) {
        sits("mug_npc_56", {.facing = Facing::down, .pose = Pose::hold});
        const int x = s.x - 5, y = s.y - 10 + nods;
        p.rect(x, y, 10, 6, night1);
        p.rect(x + 1, y + 1, 8, 4, teal3);
        p.rect(x + 1, y, 3, 1, steel5);
        p.rect(x + 6, y, 3, 1, steel5);
        p.rect(x + 4, y, 2, 5, teal2);
    }
    return p;
}

// Juna and Rado at their table. Rado stirs an empty cup.
Picture at_their_table(const Sprite& s) {
    constexpr int chair = 22, spoon[] = {0, 1, 2, 1};
    Drawing d = s.drawing();
    for (int side : {-chair, chair}) d.part(earth3, box(side - 6, -7, side + 6, 0));
    Picture p = d.finish();
    p.paste(seated("mug_npc_48", {.facing = Facing::right}, 0), s.x - chair - width / 2, s.y - foot - 1);
    p.paste(seated("mug_npc_49", {.facing = Facing::left, .pose = Pose::reach}, 0), s.x + chair - width / 2,
            s.y - foot - 1);
    Drawing table = s.drawing();
    table.part(earth3, box(-2, -8, 2, 1));
    table.part(steel5, ellipse(0, -10, 14, 5));
    p.paste(table.finish(), 0, 0);
    const auto cup = [&](int x, int y, Colour c) {
        p.rect(x, y, 6, 5, night1);
        p.rect(x + 1, y + 1, 4, 3, c);
        p.rect(x + 1, y + 1, 4, 1, steel5);
    };
    cup(s.x - 10, s.y - 15, violet4);
    cup(s.x - 3, s.y - 13, gold4);  // the sugar bowl
    cup(s.x + 4, s.y - 15, violet4);
    p.rect(s.x + 5 + spoon[s.frame % 4], s.y - 20, 1, 6, steel4);
    return p;
}

// A blinking mark on a map on a screen: this town has no light.
Picture town_without_light(const Sprite& s) {
    Picture p(s.width, s.height);
    const Colour ring = s.frame % 2 ? red3 : red5;
    p.rect(s.x - 2, s.y - 3, 5, 7, ring);
    p.rect(s.x - 3, s.y - 2, 7, 5, ring);
    p.rect(s.x - 2, s.y - 2, 5, 5, blue1);
    return p;
}

const Family guests({{"prop_seated_*", guest},
                     {"spr_npc_copernicus_19", at_their_table},
                     {"spr_town_without_light", town_without_light}});
}
