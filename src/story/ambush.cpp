#include "story/ambush.h"

#include <algorithm>
#include <deque>

#include "battle/enemies/approach.h"
#include "battle/enemies/encounters.h"
#include "battle/enemies/names.h"
#include "core/audio.h"
#include "core/chapters.h"
#include "core/flags.h"
#include "core/state.h"
#include "overworld/camera.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "runtime/world.h"
#include "scenes/actors.h"
#include "scenes/moves.h"
#include "scenes/overlays.h"
#include "scenes/runner.h"
#include "story/together.h"

static const KeepsHead enemies{"obj_murk"};

static std::deque<std::pair<Ambush, PlacedScene>>& fights() {
    static std::deque<std::pair<Ambush, PlacedScene>> all;
    return all;
}
static const Ambush& fight(const Scene& scene) {
    static const Ambush none{};
    const auto at =
        std::ranges::find_if(fights(), [&](const auto& one) { return one.first.kind == scene.owner->acts_as(); });
    return at == fights().end() ? none : at->first;
}
Ambushes::Ambushes(std::span<const Ambush> list) {
    for (const Ambush& one : list) {
        PlacedScene& scene = fights().emplace_back(one, PlacedScene{}).second;
        scene.kind = one.kind;
        scene.script = one.script;
        scene.when = one.when;
        scene.begins = one.begins;
        scene.first = one.first;
        scene.gestures = one.gestures;
        if (one.begins == Begins::when_called) scene.always = dim_for_battle;
        if (!scene.script) scene.script = ambush_course;
        PlacedScenes{{&scene, 1}};
    }
}

void dim_until(Scene& scene, int end) {
    if (scene.clock >= end) return dusk_ends();
    if (exists("obj_dot3")) return;
    dusk_falls();
    battle_overlays(true);
}
void dim_for_battle(Scene& scene) { dim_until(scene, battle_runs); }
bool lined_up(double x, double y) {
    heroine->posing = true;
    return party([&](Instance& it) {
        const double aside = it.is("obj_viriv_follow") ? -24 : it.is("obj_dereze_follow") ? 24 : 0;
        return walk_to(it, x + aside, y, Facing::up, 2);
    });
}
bool battle_over() {
    if (in_battle()) return false;
    game.mode = Mode::frozen;
    return true;
}
void let_go(Scene& s) {
    back_to_her();
    viriv_follower->visible = true;
    viriv_follower->xscale = 1;
    s.end(fight(s).ending);
}

namespace {
using namespace foes;
void lock_on(Scene& s) {
    fall_silent();
    s.owner->x = heroine->x;
    s.owner->y = heroine->y;
    heroine->posing = true;
    camera->follow(s.owner);
}
Handle leader(const Scene& s) {
    Instance* it = fight(s).figures.empty() ? nullptr : first(*fight(s).figures.begin());
    return it ? Handle(*it) : s.owner;
}
void fight_them(Scene& s) {
    const Ambush& it = fight(s);
    for (const Handle one : s.made) destroy(one);
    for (const Kind one : it.figures) hide({one});
    heroine->stop();
    BattlePlan plan = it.plan;
    plan.centre = leader(s);
    plan.in_place = true;
    if (!plan.after) plan.after = &scene_goes_on;
    challenge(plan);
}

// clang-format off
constexpr Row course[] = {
    once(5, [] { each(us, exclaim); }),
    once(55, lock_on),
    hold(60, warning_seen).then_at(163),
    hold(163, [](Scene& s) { return party([&](Instance& it) { return walk_down(it, s.owner->y + 48, 2); }); },
         [] { each(us, [](Instance& it) { stand(it, Facing::up); }); }),
    once(165, [](Scene& s) { knights_rise(s, fight(s).plan); }),
    hold(170, [](Scene& s) { return risen(s[0]); }),
    hold(180, [] { return viriv_follower->xscale == 0 || (viriv_narrows(0), false); }),
    once(220, fight_them),
    hold(battle_runs, battle_over).then_at(360),
    hold(365, [] { return party([](Instance& it) { return walk_right(it, heroine->x); }); }),
    hold(370, [](Scene& s) { return s.waited(37); }, [] { heroine->gather_trail(); }),
    passing(375, let_go),
};
constexpr Row through_portals[] = {
    hold(60, [](Scene& s) {
        if (!exists("obj_murk")) {
            BattlePlan they = fight(s).plan;
            for (int& id : they.enemies) id = harder(id, difficulty_tier());
            announce(they, s.owner->x, s.owner->y);
        }
        return warning_seen();
    }).then_at(163),
    once(165, [] { arrive("obj_wormhole"); }),
    hold(170, appeared),
};
// clang-format on

// clang-format off
constexpr Row warned_at_once[] = {
    once(5, fall_silent).then_at(55),
    hold(60, warning_seen).then_at(163),
    hold(180, viriv_gone),
    once(220, fight_them),
    hold(battle_runs, battle_over),
};
// clang-format on

// ---- the battles against the knights of light in the ruins

// clang-format off
constexpr Ambush knights[] = {
    {.kind = "cutscene_105_battle",
     .plan = {.enemies = {lumiknight, lumiknight, lumiknight}}, .ending = {.story = 107}},
    {.kind = "cutscene_108_battle", .plan = {.enemies = {lumiknight}}, .ending = {.story = story::gems_wanted}},
};
// clang-format on
}
const Sequence ambush_course{course}, portal_course{through_portals, &ambush_course};
const Sequence warning_course{warned_at_once};
static const Ambushes here(knights);

Script<> fought(Scene& s) {
    co_await hold(warning_seen);
    co_await beat(6);
    fight_them(s);
    co_await beat(56);
    co_await hold(battle_over);
}
void let_go_of_spot(Scene& s) {
    flag(flags::rounds_left) = 0;
    return_to_room();
    s.end(fight(s).ending);
}
