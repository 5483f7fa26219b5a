#include "overworld/followers.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <string>
#include <vector>

#include "core/condition.h"
#include "core/state.h"
#include "core/watch.h"
#include "dialogue/text_box.h"
#include "overworld/figure.h"
#include "overworld/heroine.h"
#include "runtime/log.h"
#include "runtime/maths.h"
#include "runtime/paint.h"
#include "runtime/world.h"

const The<Follower> viriv_follower = "obj_viriv_follow", dereze_follower = "obj_dereze_follow";

namespace {
constexpr double hovering = 0.125;  // how fast Viriv moves where she floats
// What a picture of the heroine means for those behind her.
struct Seen {
    enum Set { other, walking, beach, green, flying } set = other;
    int side = 0;
};
constexpr Vec behind[] = {{-1, 0}, {-1, 1}, {0, 1}, {1, 1}, {1, 0}, {1, -1}, {0, -1}, {-1, -1}};

Seen seen(Sprite picture) {
    static const std::vector<Seen> looks = [] {
        std::vector<Seen> all(static_cast<std::size_t>(Sprite::count()) + 1);
        const auto add = [&](const std::string& name, Seen look) {
            if (const Sprite sprite = Sprite::find(name)) all[sprite.index()] = look;
        };
        for (int side = 0; side < 8; ++side) {
            const std::string name = sides[side];
            add("spr_zorar_" + name, {Seen::walking, side});
            add("spr_zorar_" + name + "_beach", {Seen::beach, side});
            add("spr_green_" + name, {Seen::green, side});
            for (char style = '1'; style <= '9'; ++style)
                add(std::string("spr_zorar_jet_") + style + '_' + name, {Seen::flying, side});
        }
        return all;
    }();
    return looks[picture.index() < looks.size() ? picture.index() : 0];
}
}

Sprite as_viriv(Sprite heroine_like) {
    const Seen look = seen(heroine_like);
    static constexpr int quarters[] = {0, 0, 1, 2, 2, 2, 3, 0};
    static constexpr Sprite own[] = {"spr_viriv_right", "spr_viriv_up", "spr_viriv_left", "spr_viriv_down"};
    static constexpr Sprite disguised[] = {"spr_soldier_red_right", "spr_soldier_red_up", "spr_soldier_red_left",
                                           "spr_soldier_red_down"};
    if (look.set == Seen::other) return {};
    return (look.set == Seen::green ? disguised : own)[quarters[look.side]];
}
Sprite as_dereze(Sprite heroine_like) {
    const Seen look = seen(heroine_like);
    if (look.set != Seen::walking && look.set != Seen::beach) return {};
    return Sprite::find(std::string("spr_dereze_") + sides[look.side] + (look.set == Seen::beach ? "_beach" : ""));
}
static bool heroine_moved() { return heroine->x != heroine->previous_x || heroine->y != heroine->previous_y; }

bool Follower::dereze() const { return kind() == "obj_dereze_follow"; }

void Follower::start() {
    depth = -y;
    rate = hovering;
    if (!dereze()) return;
    steps_behind = 36;
    distance = 18;
    pace = 0.05;
    pose(room() == "rm_85_summers_cove" ? Sprite("spr_dereze_down_beach") : Sprite("spr_dereze_down"), 0, 0);
    if (heroine->dereze_came_before) xscale = 0;  // until he takes the width of Viriv
    heroine->dereze_came_before = true;
}

void Follower::step() {
    constexpr Range lost{19, 20};  // beyond the rift Zorar is alone
    if (!dereze() && lost.has(game.story)) visible = false;
    depth = -y - above_roofs() + (dereze() ? 0.2 : 0.1);  // behind her where all three stand
    shadow_frame = std::fmod(shadow_frame + hovering, 4);
    if (dereze()) {
        visible = viriv_follower->visible;
        xscale = viriv_follower->xscale;
        if (!heroine->posing) {
            frame = heroine->frame;
            rate = heroine->rate;
        } else if (room() != "rm_85_summers_cove" && x == previous_x && y == previous_y)
            frame = rate = 0;  // a scene moves him, and he walks only then
    }
    if (heroine->posing) return;  // a scene moves them
    const Footprint& print = heroine->trail[steps_behind];
    const auto wear = [&](Sprite hers) {
        const Sprite own = dereze() ? as_dereze(hers) : as_viriv(hers);
        if (own) sprite = own;
    };
    if (!dereze() && !disguised()) rate = hovering;
    if (!dereze() || !heroine->loose) wear(print.sprite);
    if (!dereze() && game.suit_on && game.dereze_here) sprite = "spr_nt_downleft";  // she carries him
    if (!heroine->loose) {
        x = print.x;
        y = print.y;
        come_into_view();
    } else if (heroine_moved()) {
        if (dereze()) wear(heroine->sprite);
        keep_behind();
    } else
        come_into_view();
}

void Follower::keep_behind() {
    const Seen look = seen(heroine->sprite);
    if (look.set == Seen::other || look.set == Seen::flying) return;
    const Instance& leader = dereze() ? static_cast<Instance&>(*viriv_follower) : *heroine;
    x = glide(x, leader.x + behind[look.side].x * distance, pace);
    y = glide(y, leader.y + behind[look.side].y * distance, pace);
}

bool Follower::hides_somebody(Vec here) const {
    const auto close = [&](Vec other) {  // ears and hair reach up to 30
        const Vec apart = here - other;
        return apart.x > -16 && apart.x < 16 && apart.y > -20 && apart.y < 30;
    };
    const auto close_to = [&](Handle it) { return close({it->x, it->y}); };
    return close({heroine->x, heroine->y}) || (dereze() && close(viriv_follower->aside)) ||
           std::ranges::any_of(all("obj_npc_collision"), close_to) ||
           std::ranges::any_of(everything(), [&](Handle it) { return it.as<Figure>() && it->visible && close_to(it); });
}
// A talk may begin where all three stand in one place, or before whoever speaks.
void Follower::come_into_view() {
    if (!talking() || game.mode == Mode::battle || heroine->gathering) return void(aside = {});
    const Vec her{heroine->x, heroine->y};
    if (aside == Vec{} || seen_from != her) {
        constexpr double far = 24, back = 18;
        const double side = x > her.x ? 1 : -1;
        const Vec places[] = {{x - her.x, y - her.y}, {side * far, 0},     {-side * far, 0},
                              {side * far, back},     {-side * far, back}, {side * far, -back},
                              {-side * far, -back},   {side * 2 * far, 0}, {-side * 2 * far, 0}};
        const auto* const free = std::ranges::find_if(places, [&](Vec place) {
            const Vec there = her + place;
            const bool in_sight = there.x >= 8 && there.x <= room_size().x - 8;
            return in_sight && !hides_somebody(there) &&
                   (game.suit_on || !blocked(*heroine, there.x, there.y, "obj_wall_base"));
        });
        aside = free == std::end(places) ? Vec{x, y} : her + *free;
        seen_from = her;
    }
    if (same(x, aside.x) && same(y, aside.y)) return;
    x = step_to(x, aside.x, 1);
    y = step_to(y, aside.y, 1);
    keep_places();
}

// In flight he holds on to Viriv, and to the end of her scarf.
static void draw_scarf(Painter& paint, Vec from, Vec to) {
    constexpr double her_neck = 19, his_hands = 40, sag = 4;
    const int steps = static_cast<int>(length(to - from));
    for (int step = 0; step < steps; ++step) {
        const double part = double(step) / steps, x = glide(from.x, to.x, part),
                     y = glide(from.y - her_neck, to.y - his_hands, part) + sag * maths::sin(pi * part);
        paint.rectangle(x, y, 1, 3, 0x2816c2);
        paint.rectangle(x, y, 1, 2, 0x3956ec);
    }
}

void Follower::draw(Painter& paint) const {
    if (dereze() && game.suit_on) return;
    const bool behind_her = heroine->visible && std::fabs(x - heroine->x) + std::fabs(y - heroine->y) < 3;
    if (behind_her) return;  // no ears and hair round her head
    if (!dereze())
        paint.sprite("spr_shadow_float", shadow_frame, x, y, {.xscale = xscale, .alpha = alpha});
    else if (sprite != "spr_dereze_ded_beach")
        paint.sprite("spr_npc_shadow", 0, x - 1, y,
                     {.xscale = xscale, .yscale = yscale, .angle = angle, .alpha = alpha});
    if (sprite == "spr_nt_downleft" && heroine->visible) draw_scarf(paint, {heroine->x, heroine->y}, {x, y});
    draw_person(paint, *this);
    if (dereze()) ankle_deep(paint, x, y);
}

void call_followers() {
    if (!game.viriv_here) return;
    create("obj_viriv_follow", heroine->x, heroine->y - 0.1);
    if (game.dereze_here) create("obj_dereze_follow", heroine->x, heroine->y - 0.2);
}
void send_followers_away() {
    heroine->gather_trail();
    for (const Kind kind : {Kind("obj_viriv_follow"), Kind("obj_dereze_follow"), Kind("obj_viriv_follow_dummy")})
        destroy_all(kind);
    log("For Loop Complete - Viriv & Dereze Deleted");
}
void keep_places() {
    const auto lead = [](const Follower& to, std::size_t from) {
        const Footprint start = heroine->trail[from];
        const auto steps = static_cast<std::size_t>(to.steps_behind) - from;
        for (std::size_t i = 0; from + i < heroine->trail.size(); ++i) {
            const double part = static_cast<double>(i) / static_cast<double>(steps);
            heroine->trail[from + i] = {start.x + (to.x - start.x) * part, start.y + (to.y - start.y) * part,
                                        start.sprite};
        }
    };
    heroine->gather_trail();
    lead(*viriv_follower, 0);
    if (dereze_follower) lead(*dereze_follower, static_cast<std::size_t>(viriv_follower->steps_behind));
}
void regroup() {
    send_followers_away();
    call_followers();
}
bool viriv_narrows(double to, double step) {
    if (!viriv_follower) return true;
    viriv_follower->xscale = step_to(viriv_follower->xscale, to, step);
    return viriv_follower->xscale == to;
}

static const Types types{row<Follower>("obj_viriv_follow", 4, true), row<Follower>("obj_dereze_follow", 5, true)};
static const Watches watches{
    {{"party",  // how many they are; setting it calls them
      [](const std::string&) { return std::to_string(1 + game.viriv_here + game.dereze_here); },
      [](const std::string&, const std::string& value) {
          game.viriv_here = value >= "2";
          game.dereze_here = value >= "3";
          regroup();
      }}}};
