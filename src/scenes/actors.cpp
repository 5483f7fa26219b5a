#include "scenes/actors.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "core/later.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "overworld/figure.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "runtime/paint.h"
#include "runtime/world.h"
#include "scenes/runner.h"

static std::vector<ActorRow>& actors() {
    static std::vector<ActorRow> all;
    return all;
}
static std::vector<Habit>& all_habits() {
    static std::vector<Habit> all;
    return all;
}
Actors::Actors(std::span<const ActorRow> rows, std::span<const Habit> habits) {
    for (const ActorRow& one : rows) Types{row<Actor>(one.kind)};
    actors().insert(actors().end(), rows.begin(), rows.end());
    all_habits().insert(all_habits().end(), habits.begin(), habits.end());
}
KeepsHead::KeepsHead(Kind one) { actors().push_back({.kind = one}); }
void go_on() { runner->scene.release(); }

// How much lower a view has to look so that those who take part in the open talk stand above its text box, with all
// their heads in the picture.
static double hidden_by_talk(double top) {
    constexpr double above_the_box = 130, above_the_name = 118, name_ends = 122, most = 32, margin = 6;
    if (!text_box) return 0;
    const bool named =
        std::ranges::any_of(text_box->pages, [](const Page& it) { return it.portrait && it.portrait != "spr_dot"; });
    double hidden = 0, room = most;
    const auto look_at = [&](const Instance& it) {
        const double feet = it.y - top;
        if (!it.visible || it.x < view.x || it.x > view.x + view.width) return;
        if (feet < 0 || feet > above_the_box + most) return;
        const bool beside = named && it.x - view.x < name_ends;  // where portrait and name stand
        hidden = std::max(hidden, feet - (beside ? above_the_name : above_the_box));
        room = std::min(room, std::max(feet - info(it.sprite).y - margin, 0.0));
    };
    const auto speaks = [](std::string_view name) {
        return std::ranges::any_of(text_box->pages,
                                   [&](const Page& it) { return it.portrait.text().starts_with(name); });
    };
    look_at(*heroine);
    if (speaks("viriv")) look_at(*viriv_follower);
    if (speaks("dereze")) look_at(*dereze_follower);
    for (const ActorRow& one : actors()) each(one.kind, look_at);
    return std::min(hidden, room);
}

void Actor::start() {
    rate = 0;
    sorted = y;
    const auto at = std::ranges::find(actors(), kind(), &ActorRow::kind);
    if (at == actors().end()) return;
    rules = &*at;
    rate = rules->rate;
    if (rules->depth != 0) depth = rules->depth;
    if (game.story > rules->until) visible = false;
    if (std::ranges::count(rules->shown, game.story)) visible = true;
}
void Actor::step() {
    if (depth == -sorted) depth = -y;
    sorted = y;
    for (const Habit& one : all_habits()) {
        if (one.frame < 0 || one.who != kind() || one.doing != sprite || frame < one.frame) continue;
        if (std::ranges::count(did, &one)) continue;
        did.push_back(&one);
        one.also(*this);
    }
}
void Actor::animation_end() {
    for (const Habit& one : all_habits()) {
        if (one.frame >= 0 || one.who != kind() || (one.doing && one.doing != sprite) || rate == 0) continue;
        if (one.then) pose(one.then, 0, one.rate);
        if (one.also) one.also(*this);
        return;
    }
}
// Over ground on which a low sun lays its lane of light.
static void long_shadow(Painter& paint, double x, double y) {
    constexpr The<> lane = "obj_sunset_lane";
    if (!lane) return;
    constexpr double straight_down = 4, leans_every = 22;
    const double frame = std::clamp(straight_down + (x - lane->x) / leans_every, 0.0, 2 * straight_down);
    paint.sprite("spr_sunset_shadow", std::round(frame), x, y, {.alpha = lane->alpha});
}
void Actor::draw(Painter& paint) const {
    static constexpr Sprite above_ground[] = {"spr_dereze_gear_up", "spr_phase_mode_transform", "spr_phase_mode_idle"};
    if (rules && rules->floats)
        paint.sprite("spr_shadow_float", viriv_follower->shadow_frame, x, y, {.xscale = xscale, .alpha = alpha});
    if ((!rules || rules->shadow) && !std::ranges::count(above_ground, sprite)) {
        long_shadow(paint, x, y);
        paint.sprite("spr_npc_shadow", 0, x - 1, y, {.xscale = rules && rules->scaled ? xscale : 1});
    }
    if (rules && !rules->scaled)
        paint.sprite(sprite, frame, x, y);
    else
        draw_person(paint, *this);
    if (!rules || rules->shadow) ankle_deep(paint, x, y);
}

static const bool ready = [] {
    later.hidden_by_talk = hidden_by_talk;
    return true;
}();
