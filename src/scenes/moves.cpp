#include "scenes/moves.h"

#include <algorithm>
#include <string>

#include "core/audio.h"
#include "core/depths.h"
#include "core/effects.h"
#include "core/state.h"
#include "overworld/camera.h"
#include "overworld/floor.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "overworld/suit.h"
#include "painting/life.h"
#include "runtime/sides.h"
#include "runtime/world.h"
#include "scenes/overlays.h"
#include "scenes/runner.h"

void show(std::initializer_list<Kind> whom) {
    each(whom, [](Instance& it) { it.visible = true; });
}
void hide(std::initializer_list<Kind> whom) {
    each(whom, [](Instance& it) { it.visible = false; });
}

// One word in a picture's name is its direction: "spr_soldier_red_left", "spr_zorar_up_beach",
// "spr_soldier_green_jet_down_strip3".
Sprite turned(Sprite picture, Facing way) {
    if (way == Facing::as_before) return picture;
    static constexpr int shown[] = {0, side::up, side::right, side::down, side::left};  // in the order of Facing
    const Sprite other = sides_of(picture).seen[shown[static_cast<int>(way)]];
    return other ? other : picture;
}
// A soldier who aims a gun has the same picture for left and right, mirrored.
static bool turned_aiming(Instance& who, Facing way) {
    static constexpr Sprite down = "spr_soldier_green_gunpose_down", aside = "spr_soldier_green_gunpose_downleft",
                            up = "spr_soldier_green_gunpose_up";
    if (who.sprite != down && who.sprite != aside && who.sprite != up) return false;
    who.sprite = way == Facing::up ? up : way == Facing::down ? down : aside;
    who.xscale = way == Facing::right ? -1 : 1;
    return true;
}
void turn(Instance& who, Facing way) {
    if (way == Facing::as_before || turned_aiming(who, way)) return;
    if (who.sprite == "spr_zorar_gunpose_up" && way != Facing::up)
        who.sprite = "spr_zorar_up";  // the heroine lowers her gun
    static constexpr int frames[] = {0, 2, 3, 0, 1};
    const auto seen = [&](Facing from) { return turned(who.sprite, from); };
    if (seen(Facing::up) != seen(Facing::down) || seen(Facing::left) != seen(Facing::right))
        who.sprite = seen(way);
    else if (info(who.sprite).frames == 4)
        who.frame = frames[static_cast<int>(way)];
}
void turn(std::initializer_list<Kind> whom, Facing way) {
    each(whom, [&](Instance& it) { turn(it, way); });
}
void turn_to(Instance& who, const Instance& other) {
    const double right = other.x - who.x;
    if (std::fabs(right) == 10) return;  // exactly between two directions: the figure does not turn
    turn(who, right > 10 ? Facing::right : right < -10 ? Facing::left : other.y >= who.y ? Facing::down : Facing::up);
}
void turn_away(Instance& who, Facing way) {
    turn(who, way);
    looks_away(who);
}
static void touch(Instance& one, Instance& other, Sprite as_one, double share) {
    if ((info(one.sprite).own || info(other.sprite).own) && !info(as_one).own) return;
    touches(one, {other, one.sprite, other.sprite, as_one, share});
    touches(other, {one, other.sprite, one.sprite, {}, share});
}
void touch(Instance& one, Instance& other, Sprite as_one) { touch(one, other, as_one, 1); }
void touch_softly(Instance& one, Instance& other, Sprite as_one) { touch(one, other, as_one, 0); }
void lets_go(Instance& one, Instance& other) {
    touches(one, {});
    touches(other, {});
}
void stand(Instance& who, Facing way) {
    who.frame = who.rate = 0;
    turn(who, way);
}
static bool floats(const Instance& who) { return who.sprite.text().starts_with("spr_viriv_"); }
static void step_in(Instance& who, Facing way) {
    if (who.sprite == "spr_zorar_gunpose_up") who.sprite = "spr_zorar_up";
    who.sprite = turned(who.sprite, way);
    if (!floats(who)) who.rate = 1;
}

static bool walk(Instance& who, double& place, double end, double step, Facing way) {
    if (step > 0 ? place >= end : place <= end) {
        if (!floats(who)) who.frame = who.rate = 0;
        return true;
    }
    place += step;
    step_in(who, way);
    return false;
}
bool walk_right(Instance& who, double x, double speed) { return walk(who, who.x, x, speed, Facing::right); }
bool walk_left(Instance& who, double x, double speed) { return walk(who, who.x, x, -speed, Facing::left); }
bool walk_up(Instance& who, double y, double speed) { return walk(who, who.y, y, -speed, Facing::up); }
bool walk_down(Instance& who, double y, double speed) { return walk(who, who.y, y, speed, Facing::down); }

namespace {
struct Walk {
    std::uint64_t who;  // the serial() of the figure, which none of a later game has
    Vec to;
    std::vector<Vec> corners;
    std::uint64_t frame;
    Vec next;  // the first of these corners, or a point beside a friend who is in the way
};
std::vector<Walk> under_way;
// Only friends who stand are in the way: those who walk ahead soon are elsewhere.
Vec round_friends(const Instance& who, Vec to) {
    if (!std::ranges::count(us, who.kind())) return to;
    std::vector<Vec> standing;
    each(us, [&](const Instance& it) {
        const bool stands = it.visible && it.x == it.previous_x && it.y == it.previous_y;
        if (stands && !std::ranges::count(under_way, it.serial(), &Walk::who)) standing.push_back({it.x, it.y});
    });
    return walks_round({who.x, who.y}, to, standing);
}
// Where the figure walks next on its way to `to`. The whole way is found once, when the walk begins.
Vec heads_for(Instance& who, Vec to, double speed) {
    const std::uint64_t now = frames_run();
    const Vec here{who.x, who.y};
    std::erase_if(under_way, [&](const Walk& one) { return one.frame + 1 < now || one.frame > now; });
    auto at = std::ranges::find_if(under_way, [&](const Walk& one) { return one.who == who.serial() && one.to == to; });
    const bool begins = at == under_way.end();
    if (begins) {
        Floor floor;
        for (const Handle one : everything())
            if (one->visible && info(one->sprite).stands && one != Handle(who) && !std::ranges::count(us, one->kind()))
                floor.mark_figure(*one);
        at = under_way.insert(at, {who.serial(), to, floor.route(here, to), now, here});
    }
    at->frame = now;
    std::vector<Vec>& corners = at->corners;
    while (corners.size() > 1 && length(corners.front() - here) <= speed) corners.erase(corners.begin());
    // Which friends walk, too, is known only from the second frame on.
    if (at->next == corners.front() || length(at->next - here) <= speed)
        at->next = begins ? corners.front() : round_friends(who, corners.front());
    return at->next;
}
}
bool walk_to(Instance& who, double x, double y, Facing then, double speed) {
    if (who.is("obj_char_player")) land();
    if (length(Vec{x - who.x, y - who.y}) <= speed + 1) {
        stand(who, then);
        return true;
    }
    const Vec way = heads_for(who, {x, y}, speed) - Vec{who.x, who.y};
    const Vec step = with_length(way, speed);
    who.x += step.x;
    who.y += step.y;
    const bool across = std::fabs(way.x) > std::fabs(way.y);
    step_in(who, across ? (way.x > 0 ? Facing::right : Facing::left) : way.y > 0 ? Facing::down : Facing::up);
    return false;
}
bool slid_to(double& now, double place, double step) {
    if (step > 0 ? now >= place : now <= place) return true;
    now += step;
    return false;
}
bool together(std::initializer_list<bool> there) { return std::ranges::find(there, false) == there.end(); }

constexpr SoundName well_done = "snd_quenby_quest_complete";
constexpr The<Cover> curtain = "obj_slowfade";
void lift_curtain() {
    if (curtain) curtain->leaving = true;
}
void drop_curtain() {  // a curtain that is being lifted falls again
    if (!curtain) create("obj_slowfade", 0, 0);
    curtain->leaving = false;
}
bool curtain_down() { return !curtain || same(curtain->alpha, 1); }
void next_room(Warp to) {
    camera->follow("obj_char_player");
    to.room_music = to.replaces = to.curtain_ends = true;
    to.shown = !to.hidden;
    warp(to);
}

bool mission_told() {
    if (!playing(well_done)) {
        music_mode = MusicMode::scene;
        jingle(well_done);
    }
    if (runner->mission_banner >= 160) return true;
    runner->mission_banner += 10;
    return false;
}
bool mission_gone() {
    if (playing(well_done)) return false;
    if (runner->mission_banner >= 420) {
        runner->mission_banner = Runner::off_screen;
        return true;
    }
    runner->mission_banner += 10;
    return false;
}

void view_from(double x, double y) {
    runner->x = x;
    runner->y = y;
    camera->follow("obj_cutscene_control");
}
void mark_view() { view_from(heroine->x, heroine->y); }
void view_from_her(Scene& placed) {
    placed.owner->x = heroine->x;
    placed.owner->y = heroine->y;
    camera->follow(placed.owner);
}
void elsewhere(RoomName room, double x, double y) {
    camera->follow("obj_char_player");
    warp({.room = room, .x = x, .y = y, .walk_layer = walk_layers::ground, .hidden = true, .replaces = true});
}
bool view_slid(const Instance& to, bool across) {
    runner->x = glide(runner->x, to.x, 0.1);
    runner->y = glide(runner->y, to.y, 0.1);
    if (std::fabs(across ? runner->x - to.x : runner->y - to.y) >= 1) return false;
    runner->x = to.x;
    runner->y = to.y;
    return true;
}
bool view_back(bool across) {
    if (!view_slid(*heroine, across)) return false;
    camera->follow("obj_char_player");
    return true;
}
bool view_moved(double x, double y, double speed) {
    if (runner->x == x && runner->y == y) return true;
    runner->x = step_to(runner->x, x, speed);
    runner->y = step_to(runner->y, y, speed);
    return false;
}

void goes_home(double x, double y) { effect("wisp", x, y, {.depth = depths::glow, .rate = 0.25})->vspeed = -0.5; }

void bubble(const Instance& who, Kind kind, Vec at) {
    // In flight Viriv carries Dereze, so his bubble appears over Viriv.
    const Instance& seen = game.suit_on && who.is("obj_dereze_follow") ? *viriv_follower : who;
    if (seen.kind()) create(kind, seen.x + at.x, seen.y + at.y, depths::bubbles);
}
void exclaim(const Instance& who) { bubble(who, "obj_exclamation", over_head); }
void ponder(const Instance& who) { bubble(who, "obj_dotdotdot", over_head); }
void smile(const Instance& who) { bubble(who, "obj_smile", over_head); }
void exclaim_straight(const Instance& who) { bubble(who, "obj_exclamation", {0, -36}); }
void exclaim_high(const Instance& who) { bubble(who, "obj_exclamation", {0, -40}); }
static constexpr Vec low{2, -18};
void exclaim_low(const Instance& who) { bubble(who, "obj_exclamation", low); }
void ponder_low(const Instance& who) { bubble(who, "obj_dotdotdot", low); }
