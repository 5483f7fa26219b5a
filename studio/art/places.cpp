#include "places.h"

#include <algorithm>
#include <pugixml.hpp>
#include <stdexcept>

#include "places_kit.h"

namespace {
// In all places below, `.line` is a list of bands. The numbers of a band: {half its width in px less 1, colour, px from
// one dash to the next, length of a dash in px}.
Place network(int number, Ramp r) {
    const auto tone = [&](int t) { return code(r, t); };
    const Tones face{tone(3), tone(2), tone(4)};
    return {
        .name = "network_" + std::to_string(number),
        .floor = {night2, night1, tone(1)},
        .face = face,
        .top = {tone(2), tone(1), tone(5)},
        .glow = tone(4),
        .accent = tone(3),
        .plant = tone(3),
        .stone = tone(2),
        .frame = tone(4),
        .pipe = tone(3),
        .ground = bits(r),
        .second = lit_cells(r),
        .third = belt(tone(1), tone(4), tone(3)),
        .beyond = tracks(night1, r == Ramp::night ? night2 : tone(1)),
        .wall = curtain(r, false),
        .house = curtain(r, true),
        .roof = both(plain(tone(2)), tracks(tone(2), tone(1))),
        .second_edge = hem(tone(1), tone(5), tone(4)),
        .third_edge = hem(tone(5), tone(4), tone(1)),
        .line = {{2, tone(1)}, {1, tone(3)}, {0, tone(5), 8, 6}},
        .rail = {.post = tone(3),
                 .wide = 4,
                 .high = 12,
                 .head = Rail::cap,
                 .top = tone(5),
                 .bar = tone(5),
                 .bars = {10, 6},
                 .thick = 2},
        .third_moves = arrow(tone(5)),
        .far_moves = motes(tone(4)),
        .second_moves = lit(tone(4), tone(5)),
        .steps = tone(3),
        .litter = "node bits frame corner rune spark sparks bits node frame ring rune corner bits spark sparks",
        .hung =
            "light_bar strip lamp screen pipe long_pipe cables cables screen emblem board screen drip hole vent vent",
    };
}

Place interior(const char* name, Ramp town) {
    const auto tone = [&](int t) { return of(town, t); };
    return {
        .name = std::string("interior_") + name,
        .floor = {earth4, earth3, earth5},
        .face = {skin5, skin4, steel5},
        .top = {tone(2), tone(1), tone(3)},
        .glow = gold4,
        .accent = tone(3),
        .plant = green3,
        .stone = steel3,
        .frame = earth3,
        .pipe = steel2,
        .ground = planks({earth4, earth3, earth5}, 9, 64),
        .second = rug(tone(3), tone(2), gold4),
        .third = tiles(steel4, steel3, steel2),
        .beyond = behind(shingles({tone(2), tone(1), tone(3)})),
        .wall = plaster({skin5, skin4, steel5}, {tone(3), tone(2), tone(4)}, clear),
        .house = both(plaster({skin5, skin4, steel5}, {tone(3), tone(2), tone(4)}, clear), shelves(town)),
        .worn = scuffed({earth4, earth3, earth5}),
        .second_edge = hem(tone(1), gold4, tone(2)),
        .third_edge = hem(earth2, earth3, steel2),
        .line = {{2, tone(2)}, {1, gold4}, {0, tone(4), 4, 2}},
        .rail = {.post = earth3,
                 .wide = 4,
                 .high = 12,
                 .head = Rail::cap,
                 .top = earth5,
                 .bar = earth4,
                 .bars = {12, 10, 8, 6, 4, 2},
                 .thick = 2},
        .steps = earth4,
        .litter = "paper crumb dust scratch stain leaf chip crumb bottle can paper crack dust scratch pebble stain",
        .hung =
            "window small_window lantern lamp hooks long_pipe ivy vine sign board picture banner crack vent hole "
            "emblem",
    };
}

std::vector<Place> make_table() {
    std::vector<Place> table{
        {
            .name = "red_town",
            .floor = {skin3, earth4, skin4},
            .face = {skin1, earth2, skin2},
            .top = {green3, green2, green4},
            .glow = gold4,
            .accent = red3,
            .plant = green3,
            .stone = skin2,
            .frame = earth3,
            .pipe = steel2,
            .ground = flags({skin3, earth4, skin4}, {.size = 26, .worn = 4}),
            .second = meadow(green4, true),
            .third = water({blue3, blue2, blue4}),
            .beyond = both(sky(blue5, steel5, blue4, steel5), veils()),
            .wall = both(crags({skin1, earth2, skin2}), hanging(green3)),
            .house = plaster({skin5, skin4, steel5}, tones(red3), earth3),
            .roof = hedge(green3),
            .foot = tufts(green3),
            .worn = smooth({skin3, earth4, skin4}),
            .second_worn = trodden({skin3, earth4, skin4}),
            .second_edge = ragged(green2, green3, green5),
            .third_edge = kerb({steel3, steel2, steel5}, blue2),
            .line = {{2, earth3}, {1, skin2}, {1, earth4, 8, 4}},
            .rail = {.post = night4, .wide = 2, .top = night5, .bar = night4, .bars = {11, 4}, .thick = 1},
            .third_moves = glint(blue5),
            .second_moves = blades(sunny(green4)),
            .steps = skin4,
            .litter = "pebble pebbles tuft sprout leaf leaves flower flowers crack split chip scratch dust stain "
                      "gravel paper",
            .hung = "window small_window lantern lamp pipe long_pipe cables vine sign board banner picture crack moss "
                    "low_moss vent",
        },
        {
            .name = "station",
            .floor = {steel1, night5, steel2},
            .face = {steel4, steel3, steel5},
            .top = {steel3, steel2, steel5},
            .glow = blue4,
            .accent = blue3,
            .plant = green3,
            .stone = steel2,
            .frame = steel3,
            .pipe = steel3,
            .ground = deck({steel1, night5, sunny(steel1)}, blue4, 4, 6),
            .second = carpet(blue2, blue3),
            .third = grating(blue1, blue2, blue5),
            .beyond = space(),
            .wall = panels({steel4, steel3, steel5}, 32, blue4, blue5),
            .house = both(panels({steel4, steel3, steel5}, 32, blue4, blue5), windows(steel2, night1, blue1, 64, 52)),
            .worn = scuffed({steel1, night5, steel2}),
            .second_edge = braid(night3, gold3, blue1, blue3),
            .third_edge = hem(night3, steel3, night2),
            .border = inlay(steel2, night5),
            .line = {{3, night3}, {2, blue3}, {1, blue2}, {0, blue5, 16, 9}},
            .rail = {.post = steel3,
                     .wide = 4,
                     .high = 10,
                     .head = Rail::cap,
                     .top = steel5,
                     .bar = blue4,
                     .bars = {7},
                     .thick = 2},
            .third_moves = glint(blue3),
            .far_moves = star(steel5),
            .steps = steel3,
            .litter =
                "screw bolts grille plate scratch dust paper can stain cable chip spark scratch grille screw crumb",
            .hung = "porthole strip lamp light_bar pipe long_pipe cables cables screen emblem banner board vent vent "
                    "hole crack",
        },
        {
            .name = "purple_town",
            .floor = {night5, night4, steel1},
            .face = {violet3, violet2, violet4},
            .top = {violet2, violet1, violet3},
            .glow = violet4,
            .accent = violet3,
            .plant = violet3,
            .stone = steel1,
            .frame = steel2,
            .pipe = steel1,
            .ground = paving(night5, night5, night4,
                             {.cut = hexagon, .across = 4, .down = 6, .inlay = violet2, .drawn = violet3}),
            .second = mosaic({violet2, violet1, violet3}),
            .third = flags({night4, night3, night5}, {.size = 20, .worn = 1, .lit = 3}),
            .beyond = far_town(violet1, violet4),
            .wall = blocks({violet3, violet2, violet4}),
            .house = both(panels({violet2, violet1, violet4}, 32, violet4, violet5),
                          windows(steel1, blue1, violet2, 32, 28)),
            .worn = scuffed({night5, night4, steel1}),
            .second_edge = kerb({steel1, night5, steel2}, violet1),
            .third_edge = ragged(night5, night2, night5),
            .border = inlay(violet1, night4),
            .line = {{1, violet1}, {1, violet2}, {0, violet3, 16, 5}},
            .rail = {.post = night4,
                     .wide = 2,
                     .high = 14,
                     .head = Rail::globe,
                     .top = violet3,
                     .bar = steel1,
                     .bars = {9},
                     .sag = 3,
                     .thick = 1},
            .far_moves = motes(violet5),
            .second_moves = glint(violet5),
            .steps = steel1,
            .litter =
                "shard shards crystal pebble gravel crack split chip scratch dust stain spark sparks rubble ring paper",
            .hung = "window porthole strip lamp pipe long_pipe cables glow_crystal sign emblem banner picture crack "
                    "hole vent drip",
        },
        {
            .name = "ocean_shore",
            .floor = {night5, night4, blue4},
            .face = {night5, night4, steel1},
            .top = {night4, night3, night5},
            .glow = blue4,
            .accent = blue3,
            .plant = teal2,
            .stone = steel1,
            .frame = steel1,
            .pipe = steel1,
            .ground = both(both(flags({night5, night4, steel1}, {.size = 32, .worn = 3, .lit = 3}),
                                seams(night4, dim(blue3, 0.7), blue3)),
                           both(drifts(), pools({dim(blue5, 0.5), night5, dim(blue5, 0.75)}))),
            .second = sand({steel1, night5, steel2}, steel4),
            .third = water({blue3, blue2, blue5}, 21),
            .beyond = waves({blue1, night2, blue2}, 5, 9),
            .wall = crags({night5, night4, steel1}, night1),
            .house = both(crags({night4, night3, steel1}, night1), shells()),
            .roof = terraces({night4, night3, night5}),
            .foot = both(rubble({steel1, night5, steel2}, 60), tufts(teal3, 60)),
            .worn = smooth({night5, night4, steel1}),
            .second_worn = swept({steel1, night5, steel2}),
            .second_edge = ragged(night5, night4, steel2),
            .third_edge = foam(steel1, blue4),
            .line = {{1, night4}, {0, blue4, 16, 11}},
            .winding = true,
            .rail =
                {.post = teal2, .wide = 2, .high = 14, .top = earth4, .bar = teal2, .bars = {4}, .sag = 1, .thick = 1},
            .third_moves = glint(blue5),
            .far_moves = glint(blue4),
            .steps = steel1,
            .litter =
                "shell star pebble pebbles stone gravel puddle moss weed crack split wood bottle spark shard stain",
            .hung = "glow_crystal lantern lamp porthole ivy vine drip cables sign board banner picture crack moss "
                    "low_moss hole",
        },
        {
            .name = "ranch",
            .floor = {green4, green3, green5},
            .face = {earth4, earth3, earth5},
            .top = {gold3, gold2, gold4},
            .glow = gold4,
            .accent = gold3,
            .plant = green3,
            .stone = steel2,
            .frame = earth3,
            .pipe = steel2,
            .ground = meadow(green4, false),
            .second = sand({earth5, earth4, skin4}, skin3),
            .third = water({blue3, blue2, blue5}),
            .beyond = hills(),
            .wall = boards({earth4, earth3, earth5}, 11, earth3),
            .house = boards({red3, red2, red4}, 10, steel5),
            .roof = grain(gold4),
            .foot = tufts(green3, 16),
            .worn = trodden({earth5, earth4, skin4}),
            .second_worn = swept({earth5, earth4, skin4}),
            .second_edge = ragged(green4, earth4, skin4),
            .third_edge = ragged(green3, earth3, blue5),
            .line = {{3, earth3}, {2, earth4}, {0, earth2}},
            .rail = {.post = earth3, .wide = 4, .high = 13, .bar = earth4, .bars = {10, 5}, .thick = 2},
            .third_moves = glint(blue5),
            .floor_moves = blades(sunny(green4)),
            .steps = earth5,
            .litter = "tuft grass flower flowers sprout weed leaf leaves pebble stone hay hay wood dust stain sprout",
            .hung = "window small_window lantern lamp hooks long_pipe ivy vine sign board banner picture crack moss "
                    "low_moss hole",
        },
        {
            .name = "green_town",
            .floor = {earth3, earth2, earth4},
            .face = {steel2, steel1, steel4},
            .top = {green3, green2, green4},
            .glow = green5,
            .accent = green3,
            .plant = green3,
            .stone = steel2,
            .frame = earth3,
            .pipe = green3,
            .ground = flags({earth3, earth2, earth4}, {.size = 26, .worn = 4}),
            .second = both(meadow(green3, false), strewn(green4, 12)),
            .third = water({teal2, teal1, teal3}),
            .beyond = far_town(blue1, green4),
            .wall = both(crags({steel2, steel1, steel4}), hanging(green3)),
            .house = plaster({green5, green4, gold5}, {steel2, steel1, steel4}, earth3),
            .roof = hedge(green3),
            .foot = tufts(green3, 20),
            .worn = smooth({earth3, earth2, earth4}),
            .second_worn = trodden({earth3, earth2, earth4}),
            .second_edge = ragged(earth2, green2, green4),
            .third_edge = kerb({steel2, steel1, steel4}, teal1),
            .line = {{2, green2}, {1, green3}, {1, green4, 16, 4}},
            .rail = {.post = earth3,
                     .wide = 4,
                     .head = Rail::cap,
                     .top = steel2,
                     .bar = earth4,
                     .bars = {10, 6},
                     .thick = 2},
            .third_moves = glint(teal4),
            .far_moves = motes(gold5),
            .second_moves = blades(sunny(green4)),
            .steps = earth4,
            .litter = "tuft moss sprout grass leaf leaves flower weed pebble pebbles crack split stone dust stain chip",
            .hung = "window small_window lantern lamp pipe ivy cables vine sign board banner picture crack moss "
                    "low_moss vent",
        },
        {
            .name = "wasteland",
            .floor = {night5, night4, earth2},
            .face = {earth2, earth1, earth3},
            .top = {earth1, night1, earth2},
            .glow = red4,
            .accent = red3,
            .plant = earth3,
            .stone = steel1,
            .frame = steel1,
            .pipe = earth3,
            .ground = both(flags({night5, night4, steel1}, {.size = 26, .worn = 4, .lit = 3}),
                           both(drifts(), strewn(earth2, 26))),
            .second = both(flags({night2, night1, night4}, {.size = 32, .worn = 2, .lit = 5}), strewn(steel1, 50)),
            .third = water({green2, green1, green4}, 24),
            .beyond = far_town(night3, red3),
            .wall = crags({earth2, earth1, earth3}, night1),
            .house = both(panels({steel2, steel1, steel3}, 40, violet3, violet4), rust_streaks()),
            .roof = terraces({earth1, night1, earth2}),
            .foot = rubble({earth3, earth2, earth4}),
            .worn = smooth({night5, night4, steel1}),
            .second_edge = ragged(night5, night1, steel1),
            .third_edge = ragged(night3, green1, green4),
            .line = {{4, night1}, {3, earth2}, {2, earth3}, {0, earth4}},
            .rail = {.post = steel1, .wide = 2, .high = 14, .bar = steel2, .bars = {12, 9, 6, 3}, .thick = 1},
            .third_moves = glint(green5),
            .far_moves = motes(gold3),
            .second_moves = glint(night5),
            .steps = steel1,
            .litter = "rubble gravel stone screw bolts plate rust cable crack split ash wood stain bone cable chip",
            .hung = "dark_window strip lamp light_bar pipe long_pipe cables cables sign emblem screen board rust rust "
                    "hole vent",
        },
        {
            .name = "headquarters",
            .floor = {night4, night3, night5},
            .face = {steel2, steel1, steel3},
            .top = {steel1, night5, steel2},
            .glow = violet4,
            .accent = violet3,
            .plant = violet2,
            .stone = steel1,
            .frame = steel1,
            .pipe = steel2,
            .ground = both(paving(night4, shady(night4), night3, {.cut = lozenge, .across = 4, .down = 6}), gleam()),
            .second = carpet(violet2, violet3),
            .third = grating(night2, night4, violet4),
            .beyond = behind(mist({violet1, night3, violet2})),
            .wall = panels({steel2, steel1, steel3}, 32, violet3, violet4),
            .house =
                both(panels({steel2, steel1, steel3}, 64, violet3, violet4), windows(night4, night2, violet2, 64, 50)),
            .worn = scuffed({night4, night3, night5}),
            .second_edge = braid(night1, gold3, violet1, violet3),
            .third_edge = hem(night2, steel1, night1),
            .border = inlay(violet1, night3),
            .line = {{2, night2}, {1, violet2}, {0, violet4}},
            .rail = {.post = steel2,
                     .wide = 4,
                     .high = 12,
                     .head = Rail::cap,
                     .top = steel4,
                     .bar = steel1,
                     .bars = {9, 5},
                     .thick = 3},
            .steps = steel1,
            .litter =
                "grille scratch dust screw plate paper chip scratch grille spark bolts stain cable scratch dust crack",
            .hung = "strip light_bar lamp porthole pipe long_pipe cables cables banner emblem screen sign vent vent "
                    "crack hole",
        },
        {
            .name = "rifts",
            .floor = {earth3, earth2, earth4},
            .face = {skin1, earth1, skin2},
            .top = {earth2, earth1, earth3},
            .glow = red4,
            .accent = red3,
            .plant = earth4,
            .stone = skin2,
            .frame = earth3,
            .pipe = earth3,
            .ground = both(flags({earth3, earth2, earth4}, {.size = 43, .worn = 5, .lit = 3}), drifts()),
            .second = sand({earth4, earth3, earth5}, skin4),
            .third = both(flags({earth1, red2, earth2}, {.size = 26, .lit = 0, .dusty = false}), strewn(red4, 24)),
            .beyond = canyon(earth2),
            .wall = crags({skin1, earth2, skin2}),
            .house = both(blocks({skin1, earth2, skin2}, 4), rust_streaks()),
            .roof = terraces({earth2, earth1, earth3}),
            .foot = rubble({skin2, skin1, skin3}),
            .worn = smooth({earth3, earth2, earth4}),
            .second_worn = swept({earth4, earth3, earth5}),
            .second_edge = ragged(earth3, earth3, earth5),
            .third_edge = ragged(earth2, earth1, red3),
            .line = {{1, earth1}, {0, red3}, {0, gold4, 5, 3}},
            .winding = true,
            .rail = {.post = earth3, .wide = 2, .high = 14, .bar = earth5, .bars = {11}, .sag = 3, .thick = 2},
            .third_moves = lit(red2, red3),
            .far_moves = motes(gold4),
            .steps = skin2,
            .litter = "stone pebble pebbles gravel rubble crack split chip dust stain bone ash wood scratch weed crumb",
            .hung =
                "torch lantern lamp glow_crystal cables hooks vine drip carving hole carving crack crack crack hole "
                "low_moss",
        },
        {
            .name = "mining_town",
            .floor = {earth3, earth2, earth4},
            .face = {earth3, earth2, earth4},
            .top = {earth2, earth1, earth3},
            .glow = gold4,
            .accent = gold3,
            .plant = green2,
            .stone = skin2,
            .frame = earth2,
            .pipe = skin2,
            .ground = flags({earth3, earth2, earth4}, {.size = 21}),
            .second = planks({earth4, earth3, earth5}, 8, 43),
            .third = both(water({night3, night2, night5}), strewn(skin2, 24)),
            .beyond = far_town(earth1, gold4),
            .wall = crags({earth2, earth1, earth4}, night1),
            .house = both(boards({earth4, earth3, earth5}, 12, clear), timber(earth3, skin3, 64)),
            .roof = terraces({earth2, earth1, earth3}),
            .foot = rubble({earth3, earth2, earth4}),
            .worn = smooth({earth3, earth2, earth4}),
            .second_worn = smooth({earth4, earth3, earth5}),
            .second_edge = hem(night1, earth5, earth3),
            .third_edge = ragged(earth2, night1, skin2),
            .line = {{5, earth1, 8, 3}, {3, steel1}, {3, steel3, 1, 1, night5}, {2, clear}, {2, earth1, 8, 3}},
            .rail = {.post = earth3, .wide = 4, .bar = earth4, .bars = {11, 7}, .thick = 3},
            .third_moves = glint(skin3),
            .far_moves = motes(gold5),
            .steps = earth4,
            .litter = "pebble pebbles stone gravel rubble crack split chip wood wood screw bolts dust stain hay can",
            .hung = "window small_window lantern lamp pipe long_pipe cables hooks sign board banner picture crack hole "
                    "rust vent",
        },
        {
            .name = "caves",
            .floor = {skin1, earth2, skin2},
            .face = {earth2, earth1, earth3},
            .top = {earth1, night1, earth2},
            .glow = blue4,
            .accent = blue3,
            .plant = teal3,
            .stone = earth3,
            .frame = earth3,
            .pipe = skin2,
            .ground = both(flags({skin1, earth2, skin2}, {.size = 32, .worn = 6, .lit = 1}), strewn(skin2, 26)),
            .second = both(sand({earth3, earth2, earth4}, teal3), strewn(teal4, 26)),
            .third = water({blue2, blue1, blue4}, 32),
            .beyond = behind(strata({earth2, earth1, earth3}, skin1, blue3)),
            .wall = crags({earth2, earth1, earth3}, night1),
            .house = both(crags({earth2, earth1, earth3}, night1), timber(earth4, clear, 51)),
            .roof = terraces({earth1, night1, earth2}),
            .foot = both(rubble({earth3, earth2, earth4}), tufts(teal2, 80)),
            .worn = smooth({skin1, earth2, skin2}),
            .second_worn = swept({earth3, earth2, earth4}),
            .second_edge = ragged(skin1, earth2, earth4),
            .third_edge = ragged(earth2, night2, blue4),
            .line = {{5, earth1, 8, 3}, {3, steel1}, {2, clear}, {2, earth1, 8, 3}},
            .rail = {.post = earth3, .wide = 2, .high = 14, .bar = earth5, .bars = {11}, .sag = 3, .thick = 2},
            .third_moves = glint(blue5),
            .far_moves = motes(blue4),
            .second_moves = motes(teal4),
            .steps = earth4,
            .litter =
                "crystal shard shards stone pebble pebbles gravel rubble crack split bone wood puddle moss weed dust",
            .hung = "glow_crystal torch lantern lamp cables hooks drip vine sign board carving picture crack moss hole "
                    "low_moss",
        },
        {
            .name = "ruins",
            .floor = {teal1, night2, teal2},
            .face = {steel3, steel1, steel4},
            .top = {steel2, steel1, steel4},
            .glow = blue4,
            .accent = teal3,
            .plant = green3,
            .stone = steel2,
            .frame = steel1,
            .pipe = steel2,
            .ground = paving(teal1, sunny(teal1), night2,
                             {.cut = octagon, .across = 4, .down = 6, .worn = 3, .drawn = teal2}),
            .second = carpet(violet1, violet2),
            .third = both(paving(teal2, sunny(teal2), teal1, {.cut = octagon, .across = 4, .down = 3, .worn = 3}),
                          ripples({teal2, shady(teal2), teal4}, 28)),
            .beyond = behind(arcades({teal1, night2, teal2}, green2)),
            .wall = both(blocks({steel3, steel1, steel4}), hanging(green2)),
            .house = both(blocks({steel3, steel1, steel4}), mural()),
            .worn = scuffed({teal1, night2, teal2}),
            .second_edge = ragged(teal1, gold2, violet1),
            .third_edge = ragged(teal1, teal3, teal3),
            .border = inlay(teal2, night2),
            .line = {{2, night3}, {1, blue3}, {0, blue5}},
            .rail =
                {.post = steel2, .wide = 4, .high = 13, .head = Rail::broken, .bar = steel2, .bars = {3}, .thick = 3},
            .third_moves = glint(teal5),
            .far_moves = glint(far_off(teal4)),
            .steps = steel2,
            .litter =
                "rubble stone pebbles crack split crack chip moss crack chip split puddle gravel stain rune shard",
            .hung = "glow_crystal strip lamp torch ivy vine drip cables carving emblem picture banner crack moss "
                    "low_moss hole",
        },
        {
            .name = "sanctuary",
            .floor = {steel3, steel2, steel4},
            .face = {steel4, gold3, steel5},
            .top = {steel4, steel3, steel5},
            .glow = gold4,
            .accent = gold4,
            .plant = gold3,
            .stone = steel4,
            .frame = gold3,
            .pipe = gold3,
            .ground = paving(steel3, steel3, steel2, {.cut = octagon, .across = 8, .down = 10}),
            .second = mosaic({gold4, gold3, gold5}),
            .third = waves({gold5, gold4, steel5}, 4, 3),
            .beyond = cloud_sea({skin4, gold4, sunny(gold4), shady(gold5), gold5, steel5}),
            .wall = blocks({steel4, steel2, steel5}),
            .house = arches({steel4, steel2, steel5}, steel3, gold3),
            .worn = scuffed({steel3, steel2, steel4}),
            .second_edge = hem(steel1, gold3, gold5),
            .third_edge = kerb({steel4, steel2, steel5}, gold3),
            .line = {{1, gold2}, {1, gold3}, {0, gold5}},
            .rail = {.post = steel4, .wide = 4, .high = 12, .head = Rail::cap, .top = gold4},
            .third_moves = glint(steel5),
            .far_moves = glint(steel5),
            .steps = steel4,
            .litter =
                "spark sparks ring rune crack chip pebble shard shards dust flower leaf scratch gravel star crumb",
            .hung = "strip lamp light_bar glow_crystal ivy vine cables drip emblem carving banner picture crack crack "
                    "moss hole",
        },
        {
            .name = "phantom_realm",
            .floor = {steel2, violet1, steel3},
            .face = {violet3, violet2, violet4},
            .top = {violet2, violet1, violet4},
            .glow = violet4,
            .accent = violet4,
            .plant = violet3,
            .stone = steel3,
            .frame = violet2,
            .pipe = violet2,
            .ground = ring_plates({steel2, violet1, steel3}),
            .second = mosaic({violet3, violet1, violet4}),
            .third = mist({steel3, steel2, steel4}),
            .beyond = shards(far_off(violet1), violet3),
            .wall = crags({violet3, violet2, violet4}, night1),
            .house = panels({steel4, steel3, steel5}, 40, violet3, violet4),
            .worn = scuffed({steel2, violet1, steel3}),
            .second_edge = hem(violet1, violet4, violet2),
            .third_edge = ragged(steel2, steel3, steel4),
            .line = {{1, violet2}, {1, violet4}, {0, violet5, 16, 3}},
            .rail = {.post = night4,
                     .wide = 2,
                     .high = 14,
                     .head = Rail::globe,
                     .top = night5,
                     .bar = night5,
                     .bars = {9},
                     .sag = 3,
                     .thick = 1},
            .steps = steel3,
            .litter = "shard shards crystal mist crack split chip ring rune spark sparks dust rubble mist bone scratch",
            .hung = "glow_crystal dark_window strip lamp cables drip vine ivy carving emblem banner picture crack "
                    "crack hole drip",
        },
        {
            .name = "beach",
            .floor = {gold5, earth5, steel5},
            .face = {skin3, skin2, skin4},
            .top = {skin2, skin1, skin3},
            .glow = gold4,
            .accent = red4,
            .plant = green3,
            .stone = skin3,
            .frame = earth4,
            .pipe = earth4,
            .ground = sand({gold5, earth5, steel5}, steel5),
            .second = sand({earth5, earth4, skin5}, skin5),
            .third = both(water({teal4, teal3, teal5}, 32), shoals(teal5, gold5)),
            .beyond = waves({teal3, teal2, teal5}, 5, 9),
            .wall = crags({skin3, skin2, skin4}, skin1),
            .house = both(sky(blue5, steel5, steel4, steel5), pickets({earth5, earth4, skin5})),
            .roof = terraces({skin2, skin1, skin3}),
            .foot = both(rubble({skin3, skin2, skin4}, 70), tufts(green4, 60)),
            .worn = swept({gold5, earth5, steel5}),
            .second_worn = swept({earth5, earth4, skin5}),
            .second_edge = ragged(gold5, earth5, earth5),
            .third_edge = foam(earth5, teal5),
            .line = {{0, clear}, {1, earth5, 8, 3}},
            .rail = {.post = red4,
                     .wide = 2,
                     .high = 12,
                     .head = Rail::globe,
                     .top = steel5,
                     .bar = steel4,
                     .bars = {8},
                     .sag = 3,
                     .thick = 2},
            .third_moves = glint(steel5),
            .far_moves = glint(steel5),
            .steps = earth5,
            .litter = "shell shell star pebble pebbles stone feet feet bottle wood leaf weed dust gravel can crumb",
            .hung =
                "window lantern lamp torch hooks long_pipe ivy vine sign board banner picture crack moss low_moss hole",
        },
        {
            .name = "trail",
            .floor = {night4, night3, night5},
            .face = {night5, night4, steel1},
            .top = {night3, night2, night5},
            .glow = red3,
            .accent = violet2,
            .plant = violet2,
            .stone = steel1,
            .frame = steel1,
            .pipe = steel1,
            .ground = both(both(flags({night4, night3, steel1}, {.size = 32, .worn = 2, .lit = 4}),
                                seams(night3, violet2, violet3)),
                           drifts()),
            .second = deck({steel1, night5, sunny(steel1)}, violet3, 4, 3),
            .third = mist({violet1, night3, violet2}),
            .beyond = storm(far_off(violet1), dim(violet1, 0.8), dim(violet2, 0.7)),
            .wall = crags({night5, night4, steel1}, night1),
            .house = both(blocks({night5, night4, steel1}), niches()),
            .roof = terraces({night2, night1, night3}),
            .foot = rubble({night5, night4, steel1}),
            .worn = smooth({night4, night3, night5}),
            .second_edge = kerb({steel2, steel1, steel4}, night5),
            .third_edge = ragged(night4, violet1, violet3),
            .line = {{1, night3}, {1, violet2, 16, 11}, {0, violet5, 16, 6}},
            .rail =
                {.post = steel1, .wide = 6, .high = 12, .head = Rail::broken, .bar = steel1, .bars = {9}, .thick = 3},
            .third_moves = wisp(violet3),
            .far_moves = wisp(night4),
            .steps = steel1,
            .litter =
                "rubble stone pebble pebbles crack split crack gravel chip bone ash pebbles scratch dust dust weed",
            .hung = "torch glow_crystal lamp strip cables drip vine ivy carving emblem banner picture crack crack hole "
                    "low_moss",
        },
        {
            .name = "machine_halls",
            .floor = {steel2, steel1, steel3},
            .face = {steel4, green3, steel5},
            .top = {green2, green1, green3},
            .glow = green4,
            .accent = gold4,
            .plant = green3,
            .stone = steel2,
            .frame = steel2,
            .pipe = green3,
            .ground = hall_plates({steel2, steel1, steel3}),
            .second = striped({steel3, steel2, steel4}, gold4),
            .third = belt(night4, gold4, steel1),
            .beyond = behind(works({steel1, night5, steel2}, tones(green2), green4)),
            .wall = panels({steel4, steel3, steel5}, 32, green3, green5),
            .house = both(panels({steel3, steel2, steel5}, 64, green3, green5), gauges(green4)),
            .worn = scuffed({steel2, steel1, steel3}),
            .second_edge = hem(night3, gold4, steel2),
            .third_edge = hem(night2, gold3, night2),
            .line = {{3, night2}, {2, green2}, {1, green3}, {0, green5}},
            .rail = {.post = gold3,
                     .wide = 4,
                     .high = 13,
                     .head = Rail::cap,
                     .top = gold4,
                     .bar = gold4,
                     .bars = {11, 6},
                     .thick = 2},
            .third_moves = arrow(gold5),
            .far_moves = motes(green5),
            .steps = steel3,
            .litter =
                "screw bolts grille plate cable puddle stain scratch dust can spark sparks chip rust paper grille",
            .hung = "light_bar strip lamp porthole pipe long_pipe cables cables screen sign board emblem vent vent "
                    "rust drip",
        },
    };
    // The same places as they look after certain events of the story.
    const auto changed = [&](const char* from, const char* name, const std::function<void(Place&)>& change) {
        Place place = *std::find_if(table.begin(), table.end(), [&](const Place& p) { return p.name == from; });
        place.name = name;
        change(place);
        table.push_back(place);
    };
    // Without its light: only the floor's inlay still glows a little.
    changed("sanctuary", "sanctuary_dark", [](Place& p) {
        p.floor = {night5, night4, steel1};
        p.face = {night4, night2, steel1};
        p.top = {night4, night3, night5};
        p.stone = steel1;
        p.ground = paving(night5, night5, night4, {.cut = octagon, .across = 8, .down = 10, .worn = 2});
        p.worn = scuffed(p.floor);
        p.second = mosaic({gold3, gold2, gold4});
        p.beyond = storm(far_off(violet1), violet1, violet3);
        p.far_moves = glint(violet5);
        p.second_edge = hem(night2, gold2, gold1);
    });
    changed("rifts", "drowned_town", [](Place& p) {
        p.second = sand({earth4, earth3, earth5}, earth5);
        p.second_edge = ragged(earth3, earth2, earth5);
    });
    changed("wasteland", "sewer", [](Place& p) {
        p.wall = boulders({earth2, earth1, earth3}, night1);
        p.roof = {};
    });
    // The part of the rifts with sandy ground.
    changed("rifts", "rifts_sand", [](Place& p) {
        p.second = p.ground;
        p.floor = {earth4, earth3, earth5};
        p.ground = sand({earth4, earth3, earth5}, skin4);
        p.worn = swept(p.floor);
        p.second_worn = smooth({earth3, earth2, earth4});
        p.second_edge = ragged(earth4, earth3, earth5);
    });
    changed("station", "station_dark", [](Place& p) {  // all machines stand still, only the alarm lamps are lit
        p.floor = {night5, night4, steel1};
        p.face = {steel1, night5, steel2};
        p.top = {night5, night4, steel1};
        p.glow = p.accent = red3;
        p.ground = deck({night5, night4, sunny(night5)}, night3, 4, 6);
        p.worn = scuffed(p.floor);
        p.second = carpet(night3, night4);
        p.wall = panels({steel1, night5, steel2}, 32, red3, red4);
        p.second_edge = braid(night2, red3, night2, night4);
        p.line = {{3, night3}, {2, red1}, {1, red2}, {0, red4, 16, 9}};
    });
    constexpr Ramp layers[] = {Ramp::blue, Ramp::violet, Ramp::teal, Ramp::gold, Ramp::red, Ramp::steel, Ramp::night};
    for (int i = 0; i < 7; ++i) table.push_back(network(i + 1, layers[i]));
    for (const auto& [name, town] : {std::pair{"red", Ramp::red},
                                     {"purple", Ramp::violet},
                                     {"gold", Ramp::gold},
                                     {"green", Ramp::green},
                                     {"earth", Ramp::earth}})
        table.push_back(interior(name, town));
    return table;
}

const std::vector<Place>& all() {
    static const std::vector<Place> table = make_table();
    return table;
}
}

std::vector<std::string> places() {
    std::vector<std::string> names{"wavy_waters"};
    for (const Place& place : all()) names.push_back(place.name);
    return names;
}

Moving moving_tiles(const std::string& tsx) {
    constexpr int first_free = tile_rows::moving * tile_rows::across;
    Moving moving;
    pugi::xml_document file;
    file.load_file(tsx.c_str());
    for (const auto tile : file.child("tileset").children("tile"))
        for (const auto step : tile.child("animation").children("frame"))
            if (const int to = step.attribute("tileid").as_int(); to >= first_free)
                moving.emplace_back(tile.attribute("id").as_int(), to);
    return moving;
}

Picture tile_set(std::string_view name, const Moving& moving) {
    if (name == "wavy_waters") return wavy_waters();
    const auto place = std::find_if(all().begin(), all().end(), [&](const Place& p) { return p.name == name; });
    if (place == all().end()) throw std::runtime_error("no such place: " + std::string(name));
    Picture set(256, tile_rows::end * 16);
    const auto lay = [&](int row, int rows, const Surface& surface, bool top_meets_bottom = true) {
        Cloth cloth(256, rows * 16, place->name + std::to_string(row), top_meets_bottom);
        surface(cloth);
        set.paste(cloth.picture, 0, row * 16);
        return cloth;
    };
    const auto wear = [&](int row, Cloth ground, const Surface& worn) {
        if (!worn) return;
        worn(ground);
        set.paste(ground.picture, 0, row * 16);
    };
    wear(tile_rows::worn_floor, lay(tile_rows::floor, 16, place->ground), place->worn);
    wear(tile_rows::worn_second, lay(tile_rows::second_ground, 8, place->second), place->second_worn);
    lay(tile_rows::third_ground, 8, place->third);
    lay(tile_rows::beyond, 8, place->beyond);
    lay(tile_rows::tops, 4, place->roof ? place->roof : coping(place->top, 32));
    lay(tile_rows::faces, 2, place->wall, false);
    lay(tile_rows::second_faces, 2, place->house, false);
    if (place->foot) lay(tile_rows::wall_foot, 1, place->foot, false);
    draw_marks(set, *place);
    draw_litter(set, *place);
    draw_feet(set, *place);
    draw_hung(set, *place);
    draw_life(set, *place, moving);
    return set;
}
