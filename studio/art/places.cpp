#include "places.h"

#include <algorithm>
#include <stdexcept>

#include "places_kit.h"

namespace {
const std::vector<Place>& all() {
    static const std::vector<Place> table{
        {
            .name = "red_town",
            .floor = {skin3, earth4, skin4},
            .face = {skin1, earth2, skin2},
            .top = {earth2, earth1, skin1},
            .glow = gold4, .light = skin5, .accent = red3, .plant = green3, .stone = skin2, .frame = earth3, .pipe = steel2,
            .ground = stones({skin3, earth4, skin4}, {.high = 11, .narrow = 15, .wide = 26}),
            .second = meadow(green4, true),
            .third = water({blue3, blue2, blue4}),
            .beyond = sky(skin5, steel5, gold5),
            .wall = boulders({skin1, earth2, skin2}),
            .house = plaster({skin5, skin4, steel5}, tones(earth3), earth3),
            .second_edge = ragged(earth4, green3, green5),
            .third_edge = kerb({steel3, steel2, steel5}, blue2),
            .line = {{2, earth3}, {1, skin2}, {1, earth4, 8, 4}},
            .rail = {.post = night4, .wide = 2, .top = night5, .bar = night4, .bars = {11, 4}, .thick = 1},
            .steps = skin4,
            .litter = "pebble pebbles tuft sprout leaf leaves flower flowers crack split chip scratch dust stain gravel paper",
            .hung = "window small_window lantern lamp pipe long_pipe cables vine sign board banner picture crack moss low_moss vent",
        },
    };
    return table;
}
}

std::vector<std::string> places() {
    std::vector<std::string> names;
    for (const Place& place : all()) names.push_back(place.name);
    return names;
}

Picture tile_set(std::string_view name) {
    const auto place = std::find_if(all().begin(), all().end(), [&](const Place& p) { return p.name == name; });
    if (place == all().end()) throw std::runtime_error("no such place: " + std::string(name));
    Picture set(256, 1088);
    const auto lay = [&](int row, int rows, const Surface& surface, bool upwards = true) {
        Cloth cloth(256, rows * 16, place->name + std::to_string(row), upwards);
        surface(cloth);
        set.paste(cloth.picture, 0, row * 16);
    };
    const Tones& top = place->top;
    lay(0, 16, place->ground);
    lay(16, 8, place->second);
    lay(24, 8, place->third);
    lay(32, 8, place->beyond);
    lay(40, 4, stones(top, {.high = 16, .narrow = 22, .wide = 36, .open = 5, .lit = 1, .glint = 4, .cut = 0}));
    lay(44, 2, place->wall, false);
    lay(46, 2, place->house, false);
    draw_marks(set, *place);
    draw_litter(set, *place);
    draw_hung(set, *place);
    return set;
}
