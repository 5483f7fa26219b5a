#include "overworld/followers.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <string>
#include <vector>

#include "core/chapters.h"
#include "core/condition.h"
#include "core/later.h"
#include "core/state.h"
#include "core/step_order.h"
#include "core/watch.h"
#include "dialogue/portraits.h"
#include "dialogue/text_box.h"
#include "overworld/figure.h"
#include "overworld/floor.h"
#include "overworld/heroine.h"
#include "painting/paint.h"
#include "runtime/catalogue.h"
#include "runtime/log.h"
#include "runtime/maths.h"
#include "runtime/world.h"

const The<Follower> viriv_follower = "obj_viriv_follow", dereze_follower = "obj_dereze_follow";

namespace {
constexpr double hovering = 0.125;  // speed of Viriv's animation while she floats
constexpr double drifts = 2;        // px per frame: if the heroine flies more slowly, she counts as standing
constexpr Vec behind[] = {{-1, 0}, {-1, 1}, {0, 1}, {1, 1}, {1, 0}, {1, -1}, {0, -1}, {-1, -1}};
}

static Vec her_step() {
    const auto& trail = heroine->trail;
    if (game.mode == Mode::locked) return {trail[0].x - trail[1].x, trail[0].y - trail[1].y};  // on a conveyor belt
    return {heroine->x - heroine->previous_x, heroine->y - heroine->previous_y};
}

bool Follower::dereze() const { return is("obj_dereze_follow"); }
bool Follower::on_foot() const { return dereze() || disguised(); }

void Follower::start() {
    depth = -y;
    rate = hovering;
    if (!dereze()) return;
    steps_behind = 36;
    distance = 18;
    pace = 0.05;
    pose(room() == "rm_85_summers_cove" ? Sprite("spr_dereze_down_beach") : Sprite("spr_dereze_down"), 0, 0);
    // Without width Dereze is invisible. step() then makes him as wide as Viriv.
    if (heroine->dereze_came_before) xscale = 0;
    heroine->dereze_came_before = true;
}

void Follower::step() {
    appear();
    if (heroine->posing) return stand_as_posed();
    const bool talk = talking() && game.mode != Mode::battle;
    if (!talk) {
        aside_ = {};
        looks_at_her = false;
    }
    if (talk && !(heroine->loose && her_step() != Vec{}))
        come_into_view();
    else if (heroine->loose)
        keep_behind();
    else if (off_trail)
        come_after();
    else
        walk_on_trail();
    if (!dereze() && game.suit_on && game.dereze_here) sprite = viriv_with_dereze;
    if (game.suit_on && game.mode == Mode::free) hang_beside();
}
void Follower::appear() {
    constexpr Range lost{story::in_the_realm, story::awake_in_the_realm};  // the heroine is alone behind the rift
    if (!dereze() && lost.has(game.story)) visible = false;
    // Drawn behind the heroine if all stand in one place. In scenes, her ponytail does not hide who stands beside her.
    constexpr double one_place = 12;
    const double behind = dereze() ? 0.2 : 0.1;
    const bool beside = heroine->posing && !game.suit_on && std::fabs(x - heroine->x) >= one_place;
    depth = (game.suit_on ? heroine->depth : -y) + (beside ? -behind : behind);
    shadow_frame = std::fmod(shadow_frame + hovering, 4);
    if (!dereze()) return;
    visible = viriv_follower->visible;
    xscale = viriv_follower->xscale;
}
void Follower::stand_as_posed() {
    const bool stands = x == previous_x && y == previous_y;
    if (on_foot() && stands && room() != "rm_85_summers_cove") frame = rate = 0;
    off_trail = true;
    waits_ = 1;
}
void Follower::walk_on_trail() {
    const Footprint& print = heroine->trail[steps_behind];
    wear(print.sprite);
    const bool waits = x == print.x && y == print.y;  // the trail begins here: only the heroine walks yet
    if (waits || print.carried)
        stand();
    else
        walk_as_she_does();
    x = print.x;
    y = print.y;
}

void Follower::wear(Sprite hers) {
    if (const Sprite own = dereze() ? as_dereze(hers) : as_viriv(hers)) sprite = own;
}
void Follower::walk_as_she_does() {
    // The heroine is on a conveyor belt, the follower is not.
    if (game.mode == Mode::locked) return amble();
    if (dereze()) {
        frame = heroine->frame;
        rate = heroine->rate;
    } else if (her_step() == Vec{}) {
        stand();
    } else {
        amble();
    }
}
void Follower::stand() {
    if (on_foot())
        frame = rate = 0;
    else
        rate = hovering;
}
void Follower::amble() { rate = on_foot() ? 1 : hovering; }
bool Follower::go(Vec to, double speed) {
    const Vec way = to - Vec{x, y};
    const bool there = length(way) <= speed;
    const Vec next = there ? to : Vec{x, y} + with_length(way, speed);
    if (!there) wear(facing(direction(way)));
    x = next.x;
    y = next.y;
    return there;
}

void Follower::keep_behind() {
    off_trail = true;
    walk_as_she_does();
    const Vec step = her_step();
    if (!dereze()) {
        const Footprint &print = heroine->trail[steps_behind], &older = heroine->trail[steps_behind + 1];
        // Two equal footprints: the heroine has walked at most `steps_behind` steps since gather_trail().
        const bool gathered = print.x == older.x && print.y == older.y;
        const bool stands_beside = step == Vec{} && (x != heroine->x || y != heroine->y);
        if (!gathered)
            wear(print.sprite);
        else if (!stands_beside)  // beside her Viriv does not turn along with her, but goes on looking at her
            wear(heroine->sprite);
    }
    if (step == Vec{}) return;
    if (dot({x - heroine->x, y - heroine->y}, step) > 0) return make_way();
    if (dereze()) wear(heroine->sprite);
    const Seen look = seen(heroine->sprite);
    if (look.set == Seen::other || look.set == Seen::flying) return;
    const Instance& leader = dereze() ? static_cast<Instance&>(*viriv_follower) : *heroine;
    const Vec here{x, y};
    x = glide(x, leader.x + behind[look.side].x * distance, pace);
    y = glide(y, leader.y + behind[look.side].y * distance, pace);
    const Vec way = Vec{x, y} - here;
    if (dot(way, step) < 0) wear(facing(direction(way)));  // the heroine has just walked past the follower
}

static bool wall(Vec there) { return blocked(*heroine, there.x, there.y, "obj_wall_base"); }
static Vec round_one(Vec here, Vec to, Vec whom) {
    constexpr double close = 12, round = 18;
    const Vec way = to - here, off = whom - here;
    if (way == Vec{}) return to;
    const double share = std::clamp(dot(off, way) / dot(way, way), 0.0, 1.0);
    const Vec past{share * way.x - off.x, share * way.y - off.y};  // where the straight way comes nearest to `whom`
    if (length(past) >= close || length(off) < close || length(to - whom) < close) return to;
    // Not along `past`: if all three are on one line, rounding errors alone would give its direction.
    const Vec aside = with_length(Vec{way.y, -way.x}, dot({way.y, -way.x}, off) > 0 ? -round : round);
    for (const Vec by : {whom + aside, whom - aside})
        if (length(to - by) < length(way) && clear_between(here, by, wall) && clear_between(by, to, wall)) return by;
    return to;
}
Vec walks_round(Vec here, Vec to, const std::vector<Vec>& others) {
    constexpr double nearer = 6;  // px; with 0, somebody could walk to and fro between two others for ever
    Vec next = to;
    for (const Vec whom : others)
        if (const Vec by = round_one(here, next, whom); length(to - by) + nearer < length(to - here)) next = by;
    return next;
}
void Follower::choose_place() {
    const Vec her{heroine->x, heroine->y};
    keep_places();
    next_ = aside_ = place_in_talk(*this);
    seen_from_ = her;
    const double way = direction(aside_ - her);
    if (looks_at_her && dereze() && way >= 0) heroine->sprite = facing(snap(way, 90));
    looks_ = heroine->sprite;
    // Beyond the person whom she has asked, a follower who looked the same way would turn away from both.
    const Handle one = heroine->asked;
    if (one && dot(aside_ - Vec{one->x, one->y}, Vec{one->x, one->y} - her) > 0)
        looks_ = facing(direction(her - aside_));
}
// When a talk begins, both followers can be on one spot or in front of the person who speaks. So each of them walks to
// a place where the player can see everybody.
void Follower::come_into_view() {
    const Vec her{heroine->x, heroine->y};
    if (aside_ == Vec{} || seen_from_ != her) choose_place();
    off_trail = true;  // set on every frame, because an arrival in a new room resets it
    waits_ = 1;
    const double left = length(aside_ - Vec{x, y});
    // After a fast flight the followers are far behind, outside of the picture perhaps.
    const double speed = game.suit_on ? std::clamp(left / 12, 1.5, Heroine::flying) : 1.5;
    const bool walks = left > 0;
    if (game.suit_on) {
        next_ = aside_;
    } else if (const Vec here{x, y}; next_ == aside_ || next_ == here) {
        std::vector<Vec> others{her};
        if (dereze()) others.push_back(viriv_follower->goes_to());
        next_ = walks_round(here, aside_, others);
    }
    if (walks && (!go(next_, speed) || next_ != aside_)) return amble();
    if (looks_at_her)
        wear(facing(direction(her - Vec{x, y})));
    else if (walks)
        wear(looks_);
    stand();
}
void Follower::come_after() {
    const auto print = [](int steps) { return Vec{heroine->trail[steps].x, heroine->trail[steps].y}; };
    const Vec here{x, y}, her{heroine->x, heroine->y}, to = print(steps_behind);
    const double hers = length(her_step());
    // Two equal footprints: the heroine has walked at most `steps_behind` steps since gather_trail(), so the follower
    // need not hurry.
    const bool in_time = to == print(steps_behind + 1);
    const double hurries = in_time ? hers : hers + std::min(0.35 * hers, 0.75);
    const double far = steps_behind * std::max(hers, game.suit_on ? drifts : 0);
    // A walking follower stops when the distance to the heroine is less than this share of `far`.
    constexpr double unwavering = 0.6;
    const bool ahead = length(her - here) > (waits_ > 0 ? 1 : unwavering) * far;
    if (hers == 0) {
        constexpr double longest_trail = 64;  // px; a scene may have left the follower further behind
        const bool lost = game.mode == Mode::free && !game.suit_on && length(her - here) > longest_trail;
        if (!lost) return stand();
        go(her, Heroine::walking);
        return amble();
    }
    if (!ahead && length(to - here) > hurries) return make_way();
    waits_ = 0;
    walk_as_she_does();
    off_trail = !go(to, hurries);
}
// Called if the heroine would walk through this follower, who then steps aside, out of her way.
void Follower::make_way() {
    constexpr double near = 40, passed = -8, least = 8, behind_her = 16, before_her = 30, speed = 2.25;
    const Vec here{x, y}, her{heroine->x, heroine->y}, her_way = with_length(her_step(), 1);
    const auto off = [&](Vec way) { return dot(Vec{x, y} - her, way); };
    const double ahead = off(her_way);
    Vec out{her_way.y, -her_way.x};
    const auto turn = [&] { out = {-out.x, -out.y}; };
    // The follower steps to the side of the heroine's way on which it already stands. If she walks to the left or
    // right, it steps up, unless it stands clearly lower than she does. If a wall is there, it steps to the other side.
    if (off(out) < least * out.y) turn();
    if (wall(her + with_length(her_way, ahead) + with_length(out, least))) turn();
    const bool stays = ahead < passed || ahead > near || off(out) >= (out.y > 0 ? before_her : behind_her);
    const Vec next = here + with_length(out, speed);
    const bool stands = game.suit_on || stays || wall(next);
    constexpr int sure = 4;  // frames that a follower stands still before turning to the heroine
    waits_ = stands ? waits_ + 1 : 1;
    if (!stands || waits_ > sure) wear(facing(direction(stands ? her - here : out)));
    if (stands) return stand();
    walk_as_she_does();
    x = next.x;
    y = next.y;
}

// In flight the heroine slows down before her followers do. A follower who would cover her then moves aside.
void Follower::hang_beside() {
    constexpr double wide = 28, her_head = 24;
    const double right = x - heroine->x, down = y - heroine->y;
    if (length(her_step()) > drifts || std::fabs(right) >= wide || down < -her_head || down > info(sprite).y) return;
    off_trail = true;
    x = step_to(x, heroine->x + (right < 0 ? -wide : wide), 1.5);
}

// In flight Viriv carries Dereze, who holds the end of the heroine's scarf. Draws the scarf.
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

bool Follower::behind_her() const {
    return heroine->visible && std::fabs(x - heroine->x) + std::fabs(y - heroine->y) < 3;
}
Vec Follower::drawn_aside() const { return behind_her() ? heroine->drawn_aside() : Vec{}; }
void Follower::draw(Painter& paint) const {
    if (dereze() && game.suit_on) return;
    if (behind_her()) return;  // else ears and hair would show around the heroine's head
    if (life(*this).in_arms()) return;
    if (!dereze())
        paint.sprite("spr_shadow_float", shadow_frame, x, y, {.xscale = xscale, .alpha = alpha});
    else if (sprite != "spr_dereze_ded_beach")
        paint.sprite("spr_npc_shadow", 0, x - 1, y,
                     {.xscale = xscale, .yscale = yscale, .angle = angle, .alpha = alpha});
    // Before a battle both narrow to nothing.
    const bool holds_scarf = sprite == viriv_with_dereze && xscale > 0 && !info(sprite).own;
    if (holds_scarf && heroine->visible) draw_scarf(paint, {heroine->x, heroine->y}, {x, y});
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
    log_for_owner("For Loop Complete - Viriv & Dereze Deleted");
}
static void leave_trail(bool left) {
    for (Follower* one : {viriv_follower.get(), dereze_follower.get()})
        if (one) one->off_trail = left;
}
void back_on_trail() { leave_trail(false); }
void keep_places() {
    heroine->gather_trail();
    leave_trail(true);
}
void regroup() {
    const Vec her{heroine->x, heroine->y};
    const auto stays = [&](const Follower* one, bool in_party) {
        if (!one || !in_party) return !one && !in_party;
        const Vec here{one->x, one->y};
        if (length(here - her) > view.width) return false;  // she had to land far away
        const bool reaches_her = !one->on_foot() || (!wall(here) && clear_between(here, her, wall));
        return one->visible && one->alpha == 1 && one->xscale == 1 && reaches_her;
    };
    Follower *viriv = viriv_follower.get(), *dereze = dereze_follower.get();
    const bool seen = later.seen_of_room() >= barely_seen && stays(viriv, game.viriv_here) &&
                      stays(dereze, game.viriv_here && game.dereze_here);
    if (!seen) {
        send_followers_away();
        call_followers();
        return;
    }
    keep_places();
    if (const Sprite own = as_viriv(heroine->sprite); own && viriv) viriv->sprite = own;
    if (const Sprite own = as_dereze(heroine->sprite); own && dereze) dereze->sprite = own;
}
void face_each_other() {
    if (!viriv_follower || !dereze_follower || game.suit_on) return;
    viriv_follower->looks_at_her = dereze_follower->looks_at_her = true;
}
bool viriv_narrows(double to, double step) {
    if (!viriv_follower) return true;
    viriv_follower->xscale = step_to(viriv_follower->xscale, to, step);
    return viriv_follower->xscale == to;
}

static const Types types{row<Follower>("obj_viriv_follow", step_order::viriv, in_all_rooms),
                         row<Follower>("obj_dereze_follow", step_order::dereze, in_all_rooms)};
static const Watches watches{
    {{"party",  // number of people in the party; setting it creates the followers
      [](const std::string&) { return std::to_string(1 + game.viriv_here + game.dereze_here); },
      [](const std::string&, const std::string& value) {
          game.viriv_here = value >= "2";
          game.dereze_here = value >= "3";
          regroup();
      }}}};
