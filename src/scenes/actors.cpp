#include "scenes/actors.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "core/later.h"
#include "core/state.h"
#include "dialogue/portraits.h"
#include "dialogue/speech.h"
#include "dialogue/text_box.h"
#include "overworld/camera.h"
#include "overworld/figure.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "painting/paint.h"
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
Actors::Actors(std::span<const ActorRow> rows, std::span<const Habit> habits, TypeRow own, const char* file) {
    for (const ActorRow& one : rows) {
        own.kind = one.kind;
        Types({own}, file);
    }
    actors().insert(actors().end(), rows.begin(), rows.end());
    all_habits().insert(all_habits().end(), habits.begin(), habits.end());
}
KeepsHead::KeepsHead(Kind one, double tallest) { actors().push_back({.kind = one, .tallest = tallest}); }
void go_on() { runner->scene.end_wait(); }

// How many px the view moves down from `top` while a text box is open, so that the box hides as little as possible of
// those who talk and no head disappears behind the bar at the top of the screen. While a scene is silent for a moment
// the view stays there, unless that cuts a head.
static double hidden_by_talk(double top) {
    constexpr double name = 118, name_ends = 150, long_name_ends = 167, bar = 24, bar_rises = 0.0875;
    const double box = text_box ? 130 : view.height;
    const int highest = text_box ? -40 : 0, lowest = text_box ? 72 : 0;
    std::vector<Portrayed> speakers;
    double names_end = name_ends;
    for (const Page& it : text_box ? text_box->pages : std::vector<Page>{}) {
        if (!it.portrait || it.portrait == "spr_dot") continue;
        speakers.emplace_back(it.portrait);
        if (about(it.portrait).plate == long_plate) names_end = long_name_ends;
    }
    const auto speaks = [&](const Instance& it) {
        return std::ranges::any_of(speakers, [&](const Portrayed& one) { return one.is(it); });
    };
    struct Seen {
        double head, crown, eyes, feet, bar, box;
        bool matters;
    };
    std::vector<Seen> all;
    const auto look_at = [&](const Instance& it, Vec at, bool matters, double tallest = 999) {
        const double x = at.x - view.x, feet = at.y - top, tall = std::min<double>(info(it.sprite).y, tallest);
        // How many px the sprite is higher than a usual person (28), because of horns or empty space above the face.
        const double larger = std::max(tall - 28, 0.0);
        const double head = feet - tall + larger / 12, eyes = head + 12 + larger / 3;
        if (!it.visible || it.xscale == 0 || it.alpha == 0 || x < 0 || x > view.width || feet < bar) return;
        // On the left, the portrait and the speaker's name make the text box higher.
        const bool beside = !speakers.empty() && x < names_end;
        const double ends = beside ? name : box;
        if (matters || head < ends)
            all.push_back({head, larger / 6, eyes, feet, std::max(bar - bar_rises * x, 0.0), ends, matters});
    };
    look_at(*heroine, {heroine->x, heroine->y}, true);
    for (const Follower* it : {viriv_follower.get(), dereze_follower.get()})
        // In flight Viriv carries Dereze, and her picture shows both.
        if (it && !(game.suit_on && it->is("obj_dereze_follow"))) look_at(*it, it->goes_to(), speaks(*it));
    for (const ActorRow& one : actors())
        each(one.kind, [&](const Instance& it) { look_at(it, {it.x, it.y}, speaks(it), one.tallest); });
    const auto harm = [&](double by) {
        // The costs of each px of a figure that the bar or the text box hides.
        constexpr double cut_head = 12, cut_crown = 2, speaker = 3, somebody = 2, legs_alone = 2;
        double sum = 0;
        for (const Seen& it : all) {
            const double before = std::max(it.bar - it.head, 0.0), cut = std::max(it.bar - it.head + by, 0.0) - before;
            // If the bar at the top of the screen already hides a bystander's face, the legs alone look odd. So each px
            // of the legs that the bar hides, too, lowers the cost.
            if (cut > 0 && it.bar > it.eyes && !it.matters)
                sum -= legs_alone * std::min(cut, std::max(it.feet - it.bar, 0.0));
            else
                sum += cut_head * cut -  // px above the face, such as horns, count only as much as cut_crown
                       (cut_head - cut_crown) * std::min(cut, std::max(it.crown - before, 0.0));
            sum += (it.matters ? speaker : somebody) * std::clamp(it.feet - by - it.box, 0.0, it.feet - it.head);
        }
        return sum;
    };
    // The view moves to where the cost is lowest. Each px that it moves costs 1.
    const auto cost = [&](int by) { return std::abs(by) + harm(by); };
    int best = 0;
    for (int by = highest; by <= lowest; ++by)
        if (cost(by) < cost(best)) best = by;
    // If the view sinks, it sinks a little further, so that nobody's feet touch the box; but not if that cuts a head.
    const auto cut_heads = [&](int by) {
        double sum = 0;
        for (const Seen& it : all) sum += std::max(it.bar - it.head + by, 0.0);
        return sum;
    };
    int further = best > 0 ? std::min(4, lowest - best) : 0;
    while (further > 0 && cut_heads(best + further) > cut_heads(best)) --further;
    // It stays where it is if nobody is better seen from there. If it was on its way back up, it goes on.
    const double now = text_box && camera->lowers == 0 ? 0 : camera->lowered;
    const bool as_good = harm(now - further) <= harm(best) && cut_heads(now) <= cut_heads(best + further);
    return as_good ? now : best + further;
}

void Actor::start() {
    rate = 0;
    last_y = y;
    const auto at = std::ranges::find(actors(), acts_as(), &ActorRow::kind);
    if (at == actors().end()) return;
    rules = &*at;
    rate = rules->rate;
}
void Actor::step() {
    if (depth == -last_y) depth = -y;
    last_y = y;
    for (const Habit& one : all_habits()) {
        if (one.frame < 0 || one.who != acts_as() || one.doing != sprite || frame < one.frame) continue;
        if (std::ranges::count(did, &one)) continue;
        did.push_back(&one);
        one.also(*this);
    }
}
void Actor::animation_end() {
    for (const Habit& one : all_habits()) {
        if (one.frame >= 0 || one.who != acts_as() || (one.doing && one.doing != sprite) || rate == 0) continue;
        if (one.then) pose(one.then, 0, one.rate);
        if (one.also) one.also(*this);
        return;
    }
}
// The long shadow of a figure at sunset, in a room with a lane of sunlight on the ground.
static void long_shadow(Painter& paint, double x, double y) {
    constexpr The<> lane = "obj_sunset_lane";
    if (!lane) return;
    constexpr double straight_down = 4, leans_every = 22;
    const double frame = std::clamp(straight_down + (x - lane->x) / leans_every, 0.0, 2 * straight_down);
    paint.sprite("spr_sunset_shadow", std::round(frame), x, y, {.alpha = lane->alpha});
}
void Actor::draw_shadow(Painter& paint) const {
    static constexpr Sprite above_ground[] = {"spr_dereze_gear_up", "spr_phase_mode_transform", "spr_phase_mode_idle"};
    const int above = rules ? rules->above : 0;
    if ((rules && !rules->shadow) || (above && std::ranges::count(above_ground, sprite)) || life(*this).in_arms())
        return;
    long_shadow(paint, x, y);
    paint.sprite("spr_npc_shadow", 0, x - 1, y - above, {.xscale = rules && rules->scaled ? xscale : 1});
}
void Actor::draw(Painter& paint) const {
    if (group.draw(paint, *this)) return;
    if (rules && rules->floats)
        paint.sprite("spr_shadow_float", viriv_follower->shadow_frame, x, y, {.xscale = xscale, .alpha = alpha});
    // The shadows of two who touch each other both lie below the picture that shows them.
    const Touch& touch = life(*this).touch();
    const Actor* const other = touch.other.as<Actor>();
    if (!other || touch.as_one) draw_shadow(paint);
    if (other && touch.as_one) other->draw_shadow(paint);
    if (rules && !rules->scaled) {
        Instance plain = *this;
        plain.xscale = plain.yscale = plain.alpha = 1;
        plain.angle = 0;
        plain.tint = 0xffffff;
        draw_person(paint, plain);
    } else {
        draw_person(paint, *this);
    }
    if (!rules || rules->shadow) ankle_deep(paint, x, y);
}

static const bool ready = [] {
    later.hidden_by_talk = hidden_by_talk;
    return true;
}();
