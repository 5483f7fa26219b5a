// Enemies that speak: their battle drawing, head and shoulders.
#include "enemies.h"

namespace {
struct Speaker {
    const char* portrait;
    const char* species;
    int tier;
    double scale;
    int feet;  // how far below the portrait's upper edge they would stand
};
constexpr Speaker speakers[] = {
    {"chronos_mug", "chronos", 0, 1.75, 104},
    {"mug_guardia", "guardia", 0, 1.6, 99},
    {"mug_luminknight", "lumiknight", 0, 2.3, 106},
    {"mug_npc_666", "necromia", 0, 1.9, 122},
};

Picture speaker(const Sprite& s) {
    for (const Speaker& one : speakers)
        if (s.name == one.portrait)
            return enemy(species(one.species), one.tier, 64, 64, {32, double(one.feet)}, one.scale);
    return {};
}

const Family family("portraits", {{"chronos_mug", speaker},
                                  {"mug_guardia", speaker},
                                  {"mug_luminknight", speaker},
                                  {"mug_npc_666", speaker}});
}
