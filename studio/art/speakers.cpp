// Portraits of enemies that speak: their pictures from battles, cut to head and shoulders.
#include "enemies.h"

namespace {
struct Speaker {
    const char* portrait;
    const char* species;
    Tier tier;
    double scale;
    int feet;  // y at which its feet would be, in pixels below the portrait's upper edge
};
constexpr Speaker speakers[] = {
    {"chronos_mug", "chronos", base, 1.4, 92},         {"mug_guardia", "guardia", base, 1.25, 84},
    {"mug_luminknight", "lumiknight", base, 2.3, 108}, {"mug_npc_666", "necromia", base, 1.9, 122},
    {"mug_npc_67", "bandit_y", base, 2.3, 86},         {"mug_npc_113", "pyrowyrm", ex, 1.6, 88},
    {"mug_npc_114", "kerberos", base, 1.6, 72},        {"mug_npc_144", "ravager", base, 1.9, 88},
    {"mug_npc_145", "ravager_boss", base, 1.9, 92},
};

// Leaves out tips of tails and flames that would hang in the air, because the part that joins them to the body lies
// outside the portrait.
Picture in_one_piece(const Picture& all) {
    Picture one(all.width, all.height);
    std::vector<std::pair<int, int>> next{{all.width / 2, all.height - 1}};
    while (!next.empty()) {
        const auto [x, y] = next.back();
        next.pop_back();
        if (!all.at(x, y) || one.at(x, y)) continue;
        one.dot(x, y, all.at(x, y));
        next.insert(next.end(), {{x - 1, y}, {x + 1, y}, {x, y - 1}, {x, y + 1}});
    }
    return one;
}

Picture speaker(const Sprite& s) {
    for (const Speaker& one : speakers)
        if (s.name == one.portrait)
            return in_one_piece(
                enemy(species(one.species), one.tier, s.width / 4, 64, {s.width / 8.0, double(one.feet)}, one.scale));
    return {};
}

std::vector<Family::Row> rows() {
    std::vector<Family::Row> all;
    for (const Speaker& one : speakers) all.push_back({one.portrait, speaker});
    return all;
}
const Family family(rows());
}
