// What is painted, in numbers.
#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <cstdio>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "core/depths.h"
#include "core/fonts.h"
#include "core/settings.h"
#include "core/state.h"
#include "painting/air.h"
#include "painting/frame.h"
#include "painting/ground.h"
#include "painting/outline.h"
#include "painting/pictures.h"
#include "painting/room_light.h"
#include "painting/uneven.h"
#include "recorded.h"
#include "runtime/files.h"
#include "runtime/random.h"
#include "runtime/room.h"
#include "runtime/tile_rows.h"
#include "support.h"

namespace {
constexpr std::uint32_t grey = 0x808080;

struct Picture {
    int width = 0, height = 0;
    std::vector<std::uint32_t> pixels;

    const std::uint32_t* line(int y) const { return &pixels[std::size_t(y) * std::size_t(width)]; }
    double px(int place) const { return place * (320.0 / width); }
};
// What the painter has painted; `rough`: only the first of the 4 x 4 pixels of each px of the game.
Picture copy(const Painter& painter, bool rough = false) {
    const int step = rough ? Painter::zoom : 1;
    Picture all{Painter::width / step, Painter::height / step, {}};
    all.pixels.resize(std::size_t(all.width) * std::size_t(all.height));
    std::uint32_t* to = all.pixels.data();
    for (int y = 0; y < Painter::height; y += step) {
        const std::uint32_t* line = painter.pixels() + y * Painter::width;
        for (int x = 0; x < Painter::width; x += step) *to++ = line[x] & 0xffffff;
    }
    return all;
}
struct Average {
    std::array<std::uint64_t, 3> parts{};
    std::uint64_t count = 0;

    void add(std::uint32_t pixel) {
        for (int i = 0; i < 3; ++i) parts[i] += pixel >> 8 * (2 - i) & 255;
        ++count;
    }
    std::string text() const {
        char digits[8];
        const auto part = [&](int i) { return count ? static_cast<unsigned>((parts[i] + count / 2) / count) : 0; };
        std::snprintf(digits, sizeof digits, "%02x%02x%02x", part(0), part(1), part(2));
        return digits;
    }
};
// The average colours of 8 x 4 parts of a picture.
std::string parts_of(const Picture& picture) {
    constexpr int across = 8, down = 4;
    const int wide = picture.width / across, high = picture.height / down;
    std::string all;
    for (int row = 0; row < down; ++row)
        for (int column = 0; column < across; ++column) {
            Average part;
            for (int y = row * high; y < (row + 1) * high; ++y)
                for (int x = column * wide; x < (column + 1) * wide; ++x) part.add(picture.line(y)[x]);
            all += part.text() + (column + 1 < across ? ' ' : '\n');
        }
    return all;
}
// Where a picture differs from another, and the average colour there in each quarter, from the upper left to the lower
// right one: "12.5 30 to 50 77, 340 px, 8a7c6d 8b7a6c 403a38 3f3b3a".
std::string news(const Picture& before, const Picture& now) {
    int left = now.width, top = now.height, right = 0, bottom = 0;
    const auto each = [&](const auto& act) {
        for (int y = 0; y < now.height; ++y) {
            const std::uint32_t *old = before.line(y), *line = now.line(y);
            if (std::equal(line, line + now.width, old)) continue;
            for (int x = 0; x < now.width; ++x)
                if (old[x] != line[x]) act(x, y, line[x]);
        }
    };
    each([&](int x, int y, std::uint32_t) {
        left = std::min(left, x), right = std::max(right, x + 1);
        top = std::min(top, y), bottom = std::max(bottom, y + 1);
    });
    if (left >= right) return "nothing";
    std::array<Average, 4> quarters;
    each([&](int x, int y, std::uint32_t pixel) {
        quarters[2 * (2 * y >= top + bottom) + (2 * x >= left + right)].add(pixel);
    });
    std::uint64_t count = 0;
    std::string colours;
    for (const Average& one : quarters) count += one.count, colours += ' ' + one.text();
    return brief(now.px(left)) + ' ' + brief(now.px(top)) + " to " + brief(now.px(right)) + ' ' +
           brief(now.px(bottom)) + ", " + brief(now.px(1) * now.px(1) * double(count)) + " px," + colours;
}
// What `act` changes in a grey picture.
std::string painted(const auto& act, const View& from = {}) {
    Painter painter;
    const auto begin = [&] {
        painter.begin(from);
        painter.rectangle(from.x, from.y, 321, 181, grey);
    };
    begin();
    const Picture before = copy(painter);
    begin();
    act(painter);
    return news(before, copy(painter));
}
// A room of floor, 320 x 180 px, with a wall of one row at its upper edge and water at its lower one.
Map small_room() {
    Map map;
    map.surfaces.assign(std::size_t(map.columns) * std::size_t(map.rows), Surface::floor);
    for (int i = 0; i < map.columns; ++i) {
        map.surfaces[i] = Surface::face;
        map.surfaces[std::size_t(map.rows - 1) * map.columns + i] = Surface::beyond;
    }
    return map;
}

// Paints at each time at which an instance may.
struct Artist : Instance {
    void draw(Painter& to) const override { to.sprite("spr_dot", 0, 1, 0); }
    void draw_end(Painter& to) const override { to.sprite("spr_dot", 0, 2, 0); }
    void draw_screen(Painter& to) const override { to.sprite("spr_dot", 0, 3, 0); }
};
constexpr Kind artist = "camera_target_10";
const Types types{row<Artist>(artist)};

}

// The middle of each room, with its people, wind, light and shadows.
TEST(Recorded, PaintedRooms) {
    Stage stage;
    RecordedFile recording("painted_rooms");
    for (const RoomName name : RoomName::all()) {
        clear_world();
        rng.seed(1);
        game.story = 20;
        enter_now(name);
        const Map& map = map_of(name);
        const double between = double(name.hash % Painter::zoom) / Painter::zoom;  // the view may begin between two px
        view.x = std::floor(std::max(0.0, map.width / 2.0 - 160)) + between;
        view.y = std::floor(std::max(0.0, map.height / 2.0 - 90));
        for (const Handle one : everything())  // no fade hides the room
            if (one->depth <= depths::cover) one->visible = false;
        Painter painter;
        draw_frame(painter);
        recording.add(name.text() + " at " + brief(view.x) + ' ' + brief(view.y),
                      parts_of(copy(painter, true)) + only(Sketch::in_room_with_layers(), "layer") + '\n');
    }
}

// What lies over what, whatever the game does with the layers of a room.
TEST(Recorded, Layers) {
    Stage stage;
    RecordedFile recording("layers");
    const auto air_moves = std::exchange(painting_hooks.air_moves, [] { return 0.0; });
    const auto light = std::exchange(painting_hooks.light, [] { return Light{}; });
    enter_now("rm_vivizavaru_main");
    for (const Handle one : everything()) destroy(one);
    const auto shown = [&](const char* what) {
        recording.add(what, in_one_line(Sketch::in_room_with_layers() + "the screen\n" + Sketch::screen()));
    };
    shown("at first");
    const Handle older = create("prop_crate", 100, 50, -50), younger = create("prop_cairn", 90, 40, -50);
    const Handle behind = create_on("Objects", "prop_bench_blue", 80, 40);
    create_on("Ground", "prop_barrel", 70, 60);
    create("prop_floor_target", 60, 70);
    shown("with five things");
    for (const double depth : {-30.0, -40.0}) create(artist, 0, 0, depth);
    shown("with two who paint over others");
    destroy_all(artist);
    stage.frames(1);
    shown("a frame later");
    younger->y = older->y = 60;
    younger->depth = -60;
    shown("the younger one in front");
    behind->visible = false;
    activate_all("prop_barrel", false);
    shown("one is invisible, one sleeps");
    activate_all("prop_barrel", true);
    show_layer("Ground", false);
    shown("without the ground");
    show_layer("Ground", true);
    layer_depth("Ground", -55);
    shown("with the ground among them");
    scroll_layer("Ground", 0.5, -2);
    stage.frames(3);
    shown("the ground has moved");
    view.x = 40;
    painting_hooks.light = [] {
        return Light{.rim = 0.5, .veils = {{102, 0.25}, {0, 0.5, false, 1}, {-55, 1, true}, {-56, 0.6}}};
    };
    shown("seen from the right, in light");
    painting_hooks.air_moves = air_moves;
    painting_hooks.light = light;
}

TEST(Recorded, Painting) {
    Stage stage;
    RecordedFile recording("painting");
    constexpr Sprite her = "spr_zorar_right";
    const struct {
        const char* what;
        Look look;
    } looks[] = {
        {"plain", {}},
        {"mirrored", {.xscale = -1}},
        {"upside down", {.yscale = -1}},
        {"wide", {.xscale = 2.5}},
        {"high", {.yscale = 1.5}},
        {"tiny", {.xscale = 0.01, .yscale = 0.01}},
        {"no size", {.xscale = 0}},
        {"turned left", {.angle = 90}},
        {"turned a little", {.angle = 30}},
        {"turned back and wide", {.xscale = 2, .angle = -45}},
        {"half there", {.alpha = 0.5}},
        {"hardly there", {.alpha = 0.001}},
        {"more than there", {.alpha = 3}},
        {"reddish", {.tint = 0x8080ff}},
        {"red", {.tint = 0x0000ff}},
        {"dark", {.tint = 0x404040}},
        {"bright", {.add = true}},
        {"only her shape", {.tint = 0xff8000, .flat = true}},
        {"the first of her steps", {.finer = 0}},
        {"running", {.finer = 20}},
        {"the last of her pictures", {.finer = 35}},
        {"with more pictures than there are", {.finer = 400}},
    };
    for (const auto& one : looks) {
        recording.add(one.what, painted([&](Painter& to) { to.sprite(her, 1, 100, 80, one.look); }));
        recording.add(std::string("a part, ") + one.what, painted([&](Painter& to) {
                          to.part(her, 1, {5, 8, 17, 30}, 100, 80, one.look);
                      }));
    }
    for (const double frame : {-1.0, 0.0, 0.99, 1.0, 3.0, 4.0, 7.5, 1e12})
        recording.add("frame " + brief(frame), painted([&](Painter& to) { to.sprite(her, frame, 100, 80); }));
    for (const Vec at : {Vec{-5, 20}, Vec{0.5, 0.25}, Vec{319, 170}, Vec{160, 200}, Vec{400, 90}})
        recording.add("at " + brief(at.x) + ' ' + brief(at.y),
                      painted([&](Painter& to) { to.sprite(her, 0, at.x, at.y); }));
    for (const View& from : {View{.x = 30, .y = 12.5}, View{.angle = 20}, View{.x = -10, .angle = -90}}) {
        const std::string where = brief(from.x) + ' ' + brief(from.y) + " turned " + brief(from.angle);
        recording.add("seen from " + where, painted([&](Painter& to) { to.sprite(her, 0, 120, 80); }, from));
        recording.add("on the screen, from " + where, painted(
                                                          [&](Painter& to) {
                                                              to.begin_screen();
                                                              to.sprite(her, 0, 120, 80);
                                                          },
                                                          from));
    }
    for (const double alpha : {-1.0, 0.3, 1.0, 2.0})
        recording.add("a box, alpha " + brief(alpha),
                      painted([&](Painter& to) { to.rectangle(10.25, 20, 30, 8.5, 0x0080ff, alpha); }));
    for (const Box& part : {Box{95, 60, 105, 70}, Box{-10, -10, 400, 400}})
        recording.add("within " + brief(part.left) + ' ' + brief(part.top) + ' ' + brief(part.right),
                      painted([&](Painter& to) { to.within(part, [&] { to.sprite(her, 0, 100, 80); }); }));
    for (const double aside : {0.1, 7.0, -12.5, 999.0}) {
        recording.add("pushed aside by " + brief(aside), painted([&](Painter& to) {
                          to.sprite(her, 0, 100, 80);
                          to.push_aside(aside);
                      }));
    }

    for (const int language : {english, japanese}) {
        settings.language = language;
        for (const Letters which : {Letters::small, Letters::running, Letters::heading, Letters::tall, Letters::battle,
                                    Letters::battle_yellow}) {
            const Font& letters = font(which);
            std::string widths = brief(letters.line()) + " high, ";
            for (char letter = ' '; letter < 127; ++letter) widths += brief(letters.width({&letter, 1})) + ' ';
            const std::string name =
                (language == english ? "letters " : "letters in Japanese ") + std::to_string(int(which));
            recording.add(name, widths);
            for (const Side across : {Side::left, Side::centre, Side::right})
                for (const Side down : {Side::top, Side::centre, Side::bottom}) {
                    if (across != down && which != Letters::small) continue;
                    const TextLook look{.font = &letters, .across = across, .down = down, .colour = 0x20c0ff};
                    recording.add(name + ", sides " + std::to_string(int(across)) + ' ' + std::to_string(int(down)),
                                  painted([&](Painter& to) { to.text("16 Q\ngyp", 160, 90, look); }));
                }
        }
    }
    settings.language = english;
    const TextLook plain{.font = &font(Letters::small)};
    const auto text = [&](const char* what, const auto& change) {
        TextLook look = plain;
        change(look);
        recording.add(what, painted([&](Painter& to) { to.text("One two three, four.", 100, 50, look); }));
    };
    text("words", [](TextLook&) {});
    text("wrapped words", [](TextLook& look) { look.width = 40; });
    text("wrapped words in the middle",
         [](TextLook& look) { look.width = 40, look.across = look.down = Side::centre; });
    text("words far apart", [](TextLook& look) { look.width = 40, look.separation = 20; });
    text("large words", [](TextLook& look) { look.width = 40, look.xscale = 2, look.yscale = 1.5; });
    text("pale words", [](TextLook& look) { look.alpha = 0.4; });
    text("words too bright", [](TextLook& look) { look.alpha = 4; });
    text("no words", [](TextLook& look) { look.alpha = 0; });
}

TEST(Recorded, Lights) {
    Stage stage;
    RecordedFile recording("lights");
    Map map = small_room();
    const Handle one = create("obj_particle", 160, 90), other = create("obj_particle", 160, 90);
    const auto lit = [&](const Light& light, std::vector<const Instance*> there, double strength = 1,
                         bool brightens = false, double shades = 0) {
        Painter painter;
        painter.begin({});
        painter.rectangle(0, 0, 321, 181, grey);
        painter.light_room(light, map, there);
        painter.light(strength, brightens, shades);
        return copy(painter, true);
    };
    const Light dim{.colour = 0x706050};
    const auto changes = [&](const Light& light, const std::vector<const Instance*>& there, double strength = 1,
                             bool brightens = false, double shades = 0) {
        return news(lit(light, {}, strength, brightens, shades), lit(light, there, strength, brightens, shades));
    };
    // one of each kind of lamp and fire
    const Picture dark = lit(dim, {});
    std::set<std::pair<double, std::uint32_t>> known;
    for (const Sprite sprite : Sprite::all()) {
        const SpriteInfo& look = info(sprite);
        if (look.reach <= 0 || !known.insert({look.reach, look.light}).second) continue;
        one->pose(sprite, 0, 0);
        recording.add(sprite.text(), news(dark, lit(dim, {one.get()})));
    }
    const auto figure = [&](double x, double y) {
        other->pose("spr_zorar_down", 0, 0);
        other->x = x;
        other->y = y;
        return other.get();
    };
    one->pose("prop_lamp_red", 0, 0);
    const auto setting = [&](const char* name, const auto& change) {
        Light light = dim;
        change(light);
        recording.add(name, news(lit(dim, {one.get()}), lit(light, {one.get()})));
    };
    setting("lamps half as bright", [](Light& it) { it.lamps = 0.5; });
    setting("no lamps", [](Light& it) { it.lamps = 0; });
    setting("no lamps so small", [&](Light& it) { it.least = info(one->sprite).reach; });
    setting("smaller lamps off", [&](Light& it) { it.least = info(one->sprite).reach - 1; });
    setting("a dark rim", [](Light& it) { it.rim = 0.4; });
    setting("a bright room", [](Light& it) { it.colour = 0xa0b0ff; });
    one->alpha = 0.5;
    recording.add("a fading lamp", changes(dim, {one.get()}));
    one->alpha = 1;
    one->xscale = -1.5;
    recording.add("a wide lamp", changes(dim, {one.get()}));
    one->xscale = 1;
    for (const double strength : {0.0, 0.3, 1.0}) {
        const auto about = " of strength " + brief(strength);
        recording.add("light" + about, news(lit(dim, {}, 0), lit(dim, {one.get()}, strength)));
        recording.add("shades" + about, changes(dim, {figure(150, 100)}, 1, false, strength));
    }
    one->pose("explosion_12", 2, 0);
    recording.add("fire", changes(dim, {one.get()}));
    recording.add("fire on whatever is there", changes(dim, {one.get()}, 1, true));
    const auto burns = [&](const char* how, const auto& change) {
        change(*one);
        recording.add(how, changes(dim, {one.get()}));
        one->xscale = one->yscale = one->alpha = 1;
        one->angle = 0;
        one->tint = 0xffffff;
    };
    burns("large fire", [](Instance& it) { it.xscale = it.yscale = 2; });
    burns("turned fire", [](Instance& it) { it.angle = 70; });
    burns("pale fire", [](Instance& it) { it.alpha = 0.3; });
    burns("blue fire", [](Instance& it) { it.tint = 0xff4040; });
    {
        Painter painter;  // which remembers the fire of earlier frames
        for (const int passed : {0, 1, 10, 60}) {
            stage.frames(passed);
            painter.begin({});
            painter.rectangle(0, 0, 321, 181, grey);
            painter.light_room(dim, map,
                               passed ? std::vector<const Instance*>{} : std::vector<const Instance*>{one.get()});
            painter.light(1);
            recording.add("fire, " + std::to_string(passed) + " frames later", news(dark, copy(painter, true)));
        }
    }
    for (const double moved : {0.0, 20.0, 31.0, 33.0}) {
        Painter painter;
        painter.begin({});
        painter.light_room(dim, map, {one.get()});
        stage.frames(1);
        painter.begin({.x = moved});
        painter.rectangle(moved, 0, 321, 181, grey);
        painter.light_room(dim, map, {});
        painter.light(1);
        recording.add("fire, when the view has moved by " + brief(moved), news(dark, copy(painter, true)));
    }

    // shadows, in the sun and beside lamps
    one->pose("prop_lamp_red", 0, 0);
    for (const double sun : {0.0, 0.5, 1.0}) {
        const Light light{.colour = 0x808080, .shadows = sun};
        recording.add("a shadow, sun " + brief(sun), changes(light, {figure(150, 100)}, 1, false, 1));
        for (const auto& [x, y] : {std::pair{140.0, 90.0}, {180.0, 95.0}, {160.0, 60.0}, {165.0, 130.0}, {20.0, 40.0}})
            recording.add(
                "with a lamp, sun " + brief(sun) + ", from " + brief(x) + ' ' + brief(y),
                news(lit(light, {one.get()}, 1, false, 1), lit(light, {one.get(), figure(x, y)}, 1, false, 1)));
    }
    Light without = dim;
    without.shadowless = {other.get()};
    recording.add("no shadow", changes(without, {figure(150, 100)}, 1, false, 1));
    figure(150, 100)->alpha = 0.9;
    recording.add("who fades has no shadow", changes(dim, {other.get()}, 1, false, 1));
    other->alpha = 1;
    recording.add("on a wall", changes({.shadows = 1}, {figure(100, 17)}, 1, false, 1));
    recording.add("on water", changes({.shadows = 1}, {figure(200, 176)}, 1, false, 1));

    // the light from a doorway
    enter_now("rm_78_kepler_indoor");
    for (const Handle door : all("door_warp")) {
        Painter painter;
        const View from{.x = door->x - 160, .y = door->y - 90};
        const auto shine = [&](const std::vector<const Instance*>& there, double lamps) {
            painter.begin(from);
            painter.rectangle(from.x, from.y, 321, 181, grey);
            painter.light_room({.lamps = lamps}, map_of(room()), there);
            painter.light(1, false, 1);
            return copy(painter, true);
        };
        for (const double lamps : {1.0, 0.5})
            recording.add("door at " + brief(door->x) + ' ' + brief(door->y) + ", leads " +
                              brief(door->setting("leads")) + ", lamps " + brief(lamps),
                          news(shine({}, lamps), shine({door.get()}, lamps)));
    }
}

// Maps of a few tiles: in all the ways in which a tile may lie, and natural ground of each kind beside each other.
TEST(Recorded, Tiles) {
    Stage stage;
    RecordedFile recording("tiles");
    Map map;
    map.columns = map.rows = 30;
    map.sets.resize(1);
    TileSet& set = map.sets[0];
    set.columns = tile_rows::across;
    set.count = tile_rows::end * tile_rows::across;
    set.picture = "red_town.png";
    map.layers.resize(2);
    for (MapLayer& layer : map.layers) layer.tiles.resize(std::size_t(map.columns) * map.rows);
    const auto shown = [&](const View& from = {}, double x = 0, double y = 0, double light = 0) {
        return painted(
            [&](Painter& to) {
                if (light > 0) to.light_room({.colour = 0x504030}, map, {});
                to.tiles(map, {0, 1}, x, y, light);
            },
            from);
    };
    constexpr int drawn = tile_rows::second_faces * tile_rows::across;  // its four quarters differ
    for (std::uint32_t way = 0; way < 8; ++way) {
        map.layers[0].tiles[0] = way << 29 | (drawn + 1);
        recording.add(std::string("a tile") + (way & 4 ? ", mirrored" : "") + (way & 2 ? ", upside down" : "") +
                          (way & 1 ? ", turned" : ""),
                      shown());
    }
    map.layers[0].tiles[0] = drawn + 1;
    for (const auto& [x, y] : {std::pair{3.0, 5.0}, {479.0, 479.5}, {-5.0, -480.0}, {200.25, 0.0}})
        recording.add("seen from " + brief(x) + ' ' + brief(y), shown({.x = x, .y = y}));
    recording.add("a layer that has scrolled", shown({}, 20.5, -470));
    for (int i = 0; i < map.columns * map.rows; ++i) map.layers[1].tiles[i] = i % 31 == 5 ? 0 : 1;
    for (const auto& [x, y] : {std::pair{0.0, 0.0}, {20.5, 0.0}, {0.0, 33.0}, {-90.0, -50.0}}) {
        Painter painter;
        painter.begin({.x = 30, .y = 10});
        const Box gaps = painter.behind(map, {1}, x, y);
        recording.add("gaps, scrolled by " + brief(x) + ' ' + brief(y),
                      brief(gaps.left) + ' ' + brief(gaps.top) + " to " + brief(gaps.right) + ' ' + brief(gaps.bottom));
    }
    std::ranges::fill(map.layers[1].tiles, 0);
    for (const double light : {0.4, 1.0}) recording.add("in a light of " + brief(light), shown({}, 0, 0, light));
    const auto with = [&](const char* what, const auto& change) {
        const Map before = map;
        change();
        recording.add(what, shown());
        map = before;
    };
    with("from a set with a margin",
         [&] { set.margin = 3, set.step_x = set.step_y = 15, set.count = 80 * 16, map.layers[0].tiles[0] = 38; });
    with("with a clear colour",
         [&] { set.clear = pixman_image_get_data(tile_sheet(set.picture))[0], map.layers[0].tiles[0] = 1; });
    with("from no set", [&] { map.layers[0].tiles[0] = 60000; });
    with("under another", [&] { map.layers[1].tiles[0] = tile_rows::top_edges * tile_rows::across + 4; });

    set.moving[drawn] = {{1, 10}, {2, 5}, {3, 20}};
    std::string steps;
    for (const int cell : {0, 1, 31}) {
        steps += "cell " + std::to_string(cell) + ": ";
        for (int i = 0; i < 36; ++i, stage.frames(1))
            steps += std::to_string(picture_of(tile_of(map, drawn + 1), cell));
        steps += '\n';
    }
    recording.add("an animated tile", steps);
    set.moving.clear();

    constexpr int kinds[] = {tile_rows::floor, tile_rows::second_ground, tile_rows::third_ground, tile_rows::tops, -1};
    constexpr const char* names[] = {"floor", "second ground", "third ground", "rock", "nothing"};
    for (const char* natural : {"1", "0"})
        for (const char* sheet : {"red_town.png", "rifts.png"})
            for (int a = 0; a < 5; ++a)
                for (int b = a + 1; b < 5; ++b) {
                    if (*natural == '0' && (a > 0 || sheet[2] == 'f')) continue;
                    map.settings["natural"] = natural;
                    set.picture = sheet;
                    for (int i = 0; i < map.columns * map.rows; ++i) {
                        const int column = i % map.columns, row = i / map.columns;
                        const bool inside = uneven(column / 3.0, row / 3.0, 7) > 0;
                        const int first = kinds[inside ? a : b];
                        map.layers[0].tiles[i] =
                            first < 0 ? 0 : 1 + (first + row % 4) * tile_rows::across + column % tile_rows::across;
                        // the face of a wall
                        if (row > 0 && first != tile_rows::tops && first >= 0 &&
                            (map.layers[0].tiles[i - map.columns] - 1) / tile_rows::across / 4 == tile_rows::tops / 4)
                            map.layers[0].tiles[i] = 1 + tile_rows::faces * tile_rows::across + column % 16;
                    }
                    Painter painter;
                    painter.begin({.x = 40, .y = 20});
                    painter.tiles(map, {0, 1}, 0, 0);
                    recording.add(std::string(*natural == '1' ? "natural " : "square ") + names[a] + " and " +
                                      names[b] + " of " + sheet,
                                  parts_of(copy(painter, true)));
                }
}

// What drifts through the air, and the wind.
TEST(Recorded, Air) {
    Stage stage;
    RecordedFile recording("air");
    for (const std::uint64_t frame : {0u, 100u, 333u, 5000u}) {
        std::string all;
        for (int x = 0; x <= 480; x += 40) all += brief(Gusts{1, frame}.at(x, 50)) + ' ';
        recording.add("wind in frame " + std::to_string(frame), all);
        recording.add("further south",
                      brief(Gusts{0.5, frame}.at(100, 100)) + ' ' + brief(Gusts{0.5, frame}.at(100, 400)));
    }
    std::set<double> known;
    for (const Sprite sprite : Sprite::all()) {
        const SpriteInfo& look = info(sprite);
        if (look.sways == 0 || !known.insert(look.sways).second) continue;
        std::string rows;
        for (int row = 0; row < look.height; ++row) rows += std::to_string(pushed(look, row, 0.8)) + ' ';
        recording.add(sprite.text() + ", pushed", rows);
        const Handle it = create("obj_particle", 100, 100);
        it->pose(sprite, 0, 0);
        for (const double strength : {0.0, 1.0})
            recording.add(sprite.text() + " in a wind of " + brief(strength), painted([&](Painter& to) {
                              to.wind = {strength, 200};
                              to.instance(*it, 2);
                          }));
    }
    Map map;
    map.width = map.height = 640;
    map.columns = map.rows = 40;
    for (const auto& row : files::table(files::content() / "tiles/air.tsv")) {
        map.settings["air"] = row[0];
        std::string all;
        const View whole{.width = 640, .height = 640};
        for (int ground = 0; ground < 6; ++ground) {
            map.surfaces.assign(std::size_t(map.columns) * std::size_t(map.rows), static_cast<Surface>(ground));
            all += std::to_string(specks(map, whole, {1, 1000}).size()) + ' ';
            if (ground == 0) map.surfaces[100] = Surface::beyond;
        }
        recording.add(row[0] + " on each ground", all);
        for (int ground = 5; ground >= 0; --ground) {
            map.surfaces.assign(std::size_t(map.columns) * std::size_t(map.rows), static_cast<Surface>(ground));
            if (specks(map, whole, {1, 1000}).empty()) continue;
            for (const std::uint64_t frame : {1000u, 1010u}) {
                const auto there = specks(map, whole, {1, frame});
                all.clear();
                for (std::size_t i = 0; i < there.size(); i += there.size() / 3 + 1)
                    all += (all.empty() ? "" : ", ") + brief(there[i].x) + ' ' + brief(there[i].y) + " frame " +
                           brief(there[i].frame) + " depth " + brief(there[i].depth) + " alpha " +
                           brief(there[i].alpha);
                recording.add(row[0] + " in frame " + std::to_string(frame), all);
            }
            break;
        }
    }
}
