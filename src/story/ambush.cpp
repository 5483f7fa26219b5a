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
static Script<> ambush(Scene&);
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
        scene.cues = one.cues;
        if (!scene.script) scene.script = ambush;
        PlacedScenes{{&scene, 1}};
    }
}

void room_darkens() {
    if (exists("obj_dot3")) return;
    dusk_falls();
    battle_overlays(true);
}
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

Script<> warned(Scene& s) {  // WARNING appears, and the party steps back
    co_await hold(warning_seen);
    co_await beat(2);
    co_await step_back(s);
}
Script<> until_won(Scene& s) {
    fight_them(s);
    co_await beat(56);
    dusk_ends();
    co_await hold(battle_over);
}

// ---- the battles against the knights of light in the ruins

// clang-format off
constexpr Ambush knights[] = {
    {.kind = "cutscene_105_battle",
     .plan = {.enemies = {lumiknight, lumiknight, lumiknight}}, .ending = {.story = 107}},
    {.kind = "cutscene_108_battle", .plan = {.enemies = {lumiknight}}, .ending = {.story = story::gems_wanted}},
};
// clang-format on
}
static const Ambushes here(knights);

Script<> step_back(Scene& s) {
    co_await hold([&] { return party([&](Instance& it) { return walk_down(it, s.owner->y + 48, 2); }); });
    each(us, [](Instance& it) { stand(it, Facing::up); });
    co_await beat(2);
}
Script<> startled(Scene&) {
    room_darkens();
    co_await beat();
    each(us, exclaim);
    co_await beat(50);
}
Script<> knights_attack(Scene& s) {
    co_await startled(s);
    lock_on(s);
    co_await beat();
    co_await warned(s);
    knights_rise(s, fight(s).plan);
    co_await beat();
    co_await hold([&] { return risen(s[0]); });
}
Script<> murks_attack(Scene& s) {
    co_await startled(s);
    lock_on(s);
    co_await beat();
    BattlePlan they = fight(s).plan;
    for (int& id : they.enemies) id = harder(id, difficulty_tier());
    announce(they, s.owner->x, s.owner->y);
    co_await warned(s);
    arrive("obj_wormhole");
    co_await beat();
    co_await hold(appeared);
}
Script<> beaten(Scene& s, Act before) {
    co_await hold(viriv_gone);
    co_await beat(40);
    before(s);
    co_await beat(2);
    co_await until_won(s);
}
Script<> gather(Scene&, Facing way) {
    co_await hold([=] {
        return party(
            [=](Instance& it) { return way == Facing::left ? walk_left(it, heroine->x) : walk_right(it, heroine->x); });
    });
    co_await beat(41);
    heroine->gather_trail();
}
Script<> ambush(Scene& s) {
    co_await knights_attack(s);
    co_await beat(10);
    co_await beaten(s);
    co_await beat(6);
    co_await gather(s);
    co_await beat();
    let_go(s);
}
Script<> fought_at_once(Scene& s) {
    room_darkens();
    co_await beat();
    fall_silent();
    co_await beat(6);
    co_await hold(warning_seen);
    co_await beat(18);
    co_await hold(viriv_gone);
    co_await beat(40);
    co_await until_won(s);
}
Script<> fought(Scene& s) {
    co_await hold(warning_seen);
    co_await beat(6);
    co_await until_won(s);
}
void let_go_of_spot(Scene& s) {
    flag(flags::rounds_left) = 0;
    return_to_room();
    s.end(fight(s).ending);
}
