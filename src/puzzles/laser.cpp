#include <array>

#include "core/audio.h"
#include "core/differ.h"
#include "core/effects.h"
#include "core/flags.h"
#include "core/input.h"
#include "core/labels.h"
#include "core/settings.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "overworld/camera.h"
#include "overworld/walls.h"
#include "runtime/catalogue.h"
#include "runtime/log.h"
#include "runtime/numbers.h"
#include "runtime/world.h"
#include "scenes/answers.h"

// The laser puzzle of the storage area: an emitter, mirrors that deflect its shot, two of them on cranes, and a door
// that the shot must hit.
namespace {
constexpr int door_open = 29, lines_shown = 31, door_hit = 33, emitter_way = 531;  // flags
enum Heading { up, down, left, right };
constexpr Vec ways[] = {{0, -1}, {0, 1}, {-1, 0}, {1, 0}};
constexpr Button arrows[] = {Button::up, Button::down, Button::left, Button::right};
constexpr Kind emitter = "obj_laser_main", shot = "obj_laser_bullet", door = "obj_laser_door",
               cube = "obj_209_hertz_cube_1";

// Each mirror deflects a shot once. If two mirrors are at the same place, the later one in this list decides.
struct PieceRow {
    Kind kind;
    int flag = 0;  // number of the flag whose value is the mirror's Heading; 0: the mirror cannot be turned
};
constexpr PieceRow mirrors[] = {
    {"obj_laser_reflector", 535},           {"obj_laser_reflector1", 534},       {"obj_laser_reflector2", 532},
    {"obj_laser_reflector3", 539},          {"obj_laser_reflector4", 540},       {"obj_laser_reflector5", 537},
    {"obj_laser_reflector6", 543},          {"obj_laser_reflector7", 536},       {"obj_laser_reflector8", 541},
    {"obj_laser_reflector9", 542},          {"obj_laser_reflector_cant_rotate"}, {"obj_laser_reflector_anchored", 533},
    {"obj_laser_reflector_anchored_2", 538}};

// ---- pieces that the player can turn: the emitter and the mirrors

struct Piece : Answerer {
    int flag = 0;
    bool turning = false;
    void start() override;
    void step() override;
    void answer() override;
    void draw_screen(Painter& paint) const override;
    bool turned();
};

Script<> turns(Scene& s) {  // the player has chosen to turn a piece
    Piece& it = *s.owner.as<Piece>();
    it.turning = true;
    co_await s.say(4, "914 spr_dot", 3);
    co_await hold([&] { return it.turned(); });
    co_await beat(6);
}
Script<> mirror_course(Scene& s) {
    const int answer = co_await s.say("909 spr_dot, 912 | 913", 4);
    if (answer == 1)  // turn it | leave it
        co_await turns(s);
    else
        co_await beat(3);
}

void Piece::start() {
    const auto row = std::ranges::find(mirrors, acts_as(), &PieceRow::kind);
    flag = is(emitter) ? emitter_way : row->flag;
    pose(sprite, ::flag(flag), 0);
}
void Piece::step() {
    stand_solid(*this, body);
    body->y = y;
    Answerer::step();
}
void Piece::answer() { play(mirror_course); }
bool Piece::turned() {
    for (const Heading way : {up, down, left, right}) {
        if (!input.pressed(arrows[way])) continue;
        frame = ::flag(flag) = way;
        sound("snd_knock");
    }
    if (input.pressed(Button::b)) ::flag(lines_shown) = ::flag(lines_shown) == 0;
    if (!input.pressed(Button::a)) return false;
    turning = false;
    sound_unless_playing("snd_select");
    return true;
}
void Piece::draw_screen(Painter& paint) const {
    if (!turning) return;
    constexpr double line = 12, arrow = 12, right_of_it = 104;
    constexpr int first_arrow = 4, done = 9758, turn = 9759, guide = 9760;
    prompt(paint, 8, Button::a, done, 16, 4);
    for (int i = 0; i < 4; ++i) paint.sprite("spr_game_buttons", first_arrow + i, right_of_it + i * arrow, 4);
    paint.sprite("spr_prompts", 10, right_of_it + 4 * arrow, 4);
    label(paint, turn, right_of_it + 4 * arrow + 2, 5);
    if (settings.language != portuguese) return prompt(paint, 11, Button::b, guide, 16, 4 + line);
    glyph(paint, Button::b, 4, 4 + line);
    label(paint, guide, 18, 5 + line);
}

// Lines on the floor that show in which direction the emitter and each mirror would send the shot.
struct Lines : Instance {
    void start() override { rate = 1; }
    void draw(Painter& paint) const override {
        if (::flag(lines_shown) == 0) return;
        constexpr double length = 85;
        for (const Handle one : everything()) {
            const auto* piece = one.as<Piece>();
            if (!piece) continue;
            paint.sprite(sprite, frame, piece->x, piece->y,
                         {.yscale = length, .angle = direction(ways[static_cast<int>(piece->frame)]) - 90});
        }
    }
};

constexpr Row fixed_rows[] = {
    passing(5,
            [](Scene& s) {
                talk(s.owner->is("obj_laser_reflector_broken") ? Pages("926 spr_dot") : Pages("909-911 spr_dot"));
            }),
    ends(11),
};
struct Fixed : Answerer {  // a mirror that is stuck or broken
    void start() override { rate = 0; }
    void step() override {
        stand_solid(*this, body);
        Answerer::step();
    }
    void answer() override { play(fixed_rows); }
};

// ---- the emitter

struct Emitter : Piece {
    static constexpr double speed = 5;
    bool flying = false;
    int way = up;
    std::array<bool, std::size(mirrors)> met{};

    void start() override;
    void answer() override;
    bool fly();  // moves the shot; true when it has left the room

  private:
    static bool strikes(const Instance& bolt, Kind what) {
        const Instance* it = first(what);
        return it && it->x == bolt.x && it->y == bolt.y;
    }
    static void burst(Kind where, Sprite look) {
        sound("snd_clink");
        const Instance& it = *first(where);
        effect(look, it.x, it.y, {.depth = -5000});
    }
};
Script<> emitter_course(Scene& s) {
    constexpr int turn = 1, fire = 2;
    const int answer = co_await s.say("1136 spr_dot, 912 | 925 | 913", 4);  // turn it | fire | leave it
    if (answer == turn) {
        co_await turns(s);
    } else if (answer == fire) {
        co_await beat(6);
        co_await hold([&] { return s.owner.as<Emitter>()->fly(); });
        co_await beat();
        if (flag(door_open) == 1 || flag(door_hit) == 0) {
            co_await beat(6);
            co_return;
        }
        co_await s.say("932 viriv_happy", 10);
        flag(door_open) = 1;
    } else {
        co_await beat();
    }
}

void Emitter::start() {
    Piece::start();
    depth = 5000;
    create("obj_laser_guideline", x, y, 6000);
}
void Emitter::answer() { play(emitter_course); }
bool Emitter::fly() {
    Instance& bolt = first(shot) ? *first(shot) : *create(shot, x, y, -5000);
    if (!flying) {
        sound("snd_laser");
        flying = true;
        met = {};
        way = static_cast<int>(frame);
        bolt.x = x;
        bolt.y = y;
    }
    const Vec size = room_size();
    if (bolt.x > size.x || bolt.x < 0 || bolt.y > size.y || bolt.y < 0) {
        game.camera_speed = 1;
        camera->follow("obj_char_player");
        bolt.visible = flying = false;
        bolt.x = x;
        bolt.y = y;
        return true;
    }
    bolt.visible = true;
    camera->cut_to(shot);
    if (tracing()) log(decimal(bolt.x)), log(decimal(bolt.y));
    if (strikes(bolt, cube)) {
        burst(cube, "hits_1");
        ::flag(flags::cube_charged) = 1;
    }
    if (strikes(bolt, door)) {
        burst(door, "explosion_radial");
        ::flag(door_hit) = 1;
        first(door)->visible = false;
    }
    for (std::size_t i = 0; i < met.size(); ++i) {
        if (met[i] || !strikes(bolt, mirrors[i].kind)) continue;
        met[i] = true;
        sound("snd_clink");
        way = static_cast<int>(first(mirrors[i].kind)->frame);
    }
    bolt.x += speed * ways[way].x;
    bolt.y += speed * ways[way].y;
    return false;
}

// An open door stays in the room. It is invisible, and the shot can still hit it.
struct Door : Instance {
    Handle wall;
    void start() override {
        depth = 500;
        visible = flag(door_open) == 0;
        if (!visible) return;
        wall = create_on("Objects", "obj_wall", x, y);
        wall->zone_width = zone_width > 0 ? zone_width : 16;
        wall->zone_height = zone_height > 0 ? zone_height : 48;
    }
    void step() override {
        if (!visible && wall) destroy(*wall);
    }
};

// ---- the cranes

struct CraneRow {
    Kind console, mirror, cable;
    // px: y of the mirror before the crane first moves it. The crane then holds it 100, 200 or 300 px lower.
    double top;
    // Numbers of the flags for the mirror's y and the cable's length. Their values are 0 until the crane has moved.
    int height, length;
};
constexpr CraneRow cranes[] = {
    {"obj_crane_interact", "obj_laser_reflector_anchored", "obj_anchor_2", 275, 547, 544},
    {"obj_crane_interact_2", "obj_laser_reflector_anchored_2", "obj_anchor_4", 335, 548, 545}};
static_assert(all_differ(mirrors, &PieceRow::flag) && all_differ(cranes, &CraneRow::height, &CraneRow::length));
constexpr double notch = 100, shortest = 2;

struct Hanging : Piece {
    void start() override {
        Piece::start();
        const CraneRow& crane = *std::ranges::find(cranes, acts_as(), &CraneRow::mirror);
        y = ::flag(crane.height) > 0 ? ::flag(crane.height) : crane.top;
        depth = is("obj_laser_reflector_anchored") ? 5000 : -5000;
    }
};
struct Cable : Instance {  // the cable's picture is 10 px long and is stretched to the cable's length
    void start() override {
        const CraneRow& crane = *std::ranges::find(cranes, acts_as(), &CraneRow::cable);
        yscale = flag(crane.length) > 0 ? flag(crane.length) : shortest;
        depth = is("obj_anchor_2") ? 5000 : -5000;
    }
};
struct Crane : Answerer {
    const CraneRow* it = nullptr;
    void start() override {
        it = std::ranges::find(cranes, acts_as(), &CraneRow::console);
        rate = 0;
    }
    void step() override {
        stand_solid(*this, body);
        Answerer::step();
        depth = -y;
    }
    void answer() override;
    bool moved_to(double target) {
        constexpr double speed = 2;
        Instance* mirror = first(it->mirror);
        Instance* cable = first(it->cable);
        if (mirror && mirror->y != target) {
            mirror->y = step_to(mirror->y, target, speed);
            if (cable) cable->yscale = shortest + (mirror->y - it->top) / 10;
            camera->cut_to(it->mirror);
            return false;
        }
        flag(it->height) = target;
        flag(it->length) = cable ? cable->yscale : shortest;
        camera->follow("obj_char_player");
        return true;
    }
};
Script<> moves_mirror(Scene& s) {
    Crane& crane = *s.owner.as<Crane>();
    const int answer = co_await s.say("928 spr_dot, 929 | 930 | 931", 4);  // high | middle | low
    co_await hold([&] { return crane.moved_to(crane.it->top + notch * answer); });
    co_await beat(10);
}
void Crane::answer() { play(moves_mirror); }

const Types pieces = [] {
    for (const PieceRow& one : mirrors)
        if (one.flag && std::ranges::find(cranes, one.kind, &CraneRow::mirror) == std::end(cranes))
            Types{row<Piece>(one.kind)};
    for (const CraneRow& one : cranes) Types{row<Crane>(one.console), row<Hanging>(one.mirror), row<Cable>(one.cable)};
    return Types{row<Fixed>("obj_laser_reflector_cant_rotate"), row<Fixed>("obj_laser_reflector_broken"),
                 row<Emitter>(emitter), row<Door>(door), row<Lines>("obj_laser_guideline")};
}();
}
