#include "overworld/figure.h"

#include <algorithm>
#include <cmath>

#include "core/company.h"
#include "core/people.h"
#include "dialogue/speech.h"
#include "painting/pictures.h"
#include "runtime/catalogue.h"
#include "runtime/maths.h"
#include "runtime/world.h"

static bool rests(const Instance& it) { return it.rate == 0 && it.x == it.previous_x && it.y == it.previous_y; }
static bool breathes_in(const Instance& it) {
    constexpr int breath = 80, in = 24;
    return rests(it) && (frames_run() + std::uint64_t(own_number(it))) % breath < in;
}
// A child's weight goes from one leg to the other: how far all above the hips is aside, in px.
static int rocks(const Instance& it) {
    constexpr int there_and_back = 112;
    constexpr int aside[] = {-1, 0, 1, 0};
    const bool may = rests(it) && acting(it).far() == 0 && person(it.kind()).rocks;
    return may ? aside[frames_run() % there_and_back * 4 / there_and_back] : 0;
}
// `low`, `aside`: by how many px the part above the hips is painted elsewhere. The chest follows the head half the way.
static void paint_body(Painter& paint, const Instance& it, const Look& how, int low, int aside = 0) {
    constexpr int width = 26, hips = 20;  // px, the same in the pictures of all people
    if (!low && !aside) return paint.sprite(it.sprite, it.frame, it.x, it.y, how);
    const SpriteInfo& look = info(it.sprite);
    const double half = aside / 2, neck = half != 0 ? 15 : 0;
    const double left = it.x - look.x, top = it.y - look.y;
    paint.part(it.sprite, it.frame, {0, hips, width, double(look.height)}, left, top + hips, how);
    paint.part(it.sprite, it.frame, {0, neck, width, hips}, left + aside - half, top + neck + low, how);
    if (neck > 0) paint.part(it.sprite, it.frame, {0, 0, width, neck}, left + aside, top + low, how);
}
static bool upright(const Instance& it) {
    constexpr int width = 26, feet = 28;
    const SpriteInfo& look = info(it.sprite);
    return it.angle == 0 && it.xscale == 1 && it.yscale == 1 && look.width == width && look.y == feet;
}
void draw_person(Painter& paint, const Instance& one, double lifted) {
    const Acting& acts = acting(one);
    const Touch& touch = life(one).touch();
    Instance it = one;
    if (touch.as_one)
        paint.sprite(touch.as_one, it.frame + breathes_in(one), it.x, it.y,
                     {.alpha = it.alpha * std::min(2 * touch.share, 1.0), .tint = it.tint});
    if (touch.share == 1) return;
    it.alpha *= std::min(2 - 2 * touch.share, 1.0);
    it.sprite = life(one).sprite(one.sprite);
    it.x += acts.moved().x;
    lifted -= acts.moved().y;
    const bool hops =
        !gait::shows_people(info(it.sprite).gait) && !upright(it);  // animals and machines, where people nod
    if (hops && acts.sinks()) lifted += 1;
    const int sinks = acts.sinks() || breathes_in(one), bends = static_cast<int>(std::lround(acts.bends())),
              aside = bends ? bends : rocks(one);
    if (!upright(it) || !(sinks || aside)) return paint.instance(it, -lifted);
    it.y -= lifted;
    paint_body(paint, it, {.alpha = it.alpha, .tint = it.tint, .finer = finer_picture(it)}, sinks, aside);
}

void Group::follow(const Instance& picture) {
    const Company* now = company(picture.sprite.text());
    if (now && (members_.size() != now->seats.size() || members_[0].seat != now->seats.data())) {
        members_.clear();
        for (const Seat& seat : now->seats) members_.push_back({.seat = &seat});
    }
    company_ = now;
    if (!now) return;
    const Spoken& said = latest_speech();
    const Instance* speaker = said.who;
    for (Member& one : members_) {
        Instance& body = one.body;
        body.sprite = Sprite::find(one.seat->sprite);
        body.rate = 0;
        body.x = body.previous_x = body.start_x = picture.x + one.seat->x;
        body.y = body.previous_y = body.start_y = picture.y + one.seat->y;
        if (said.who == &picture && says_page(*one.seat)) speaker = &body;
    }
    for (Member& one : members_) {
        Spoken heard = said;
        const bool speaking = said.who == &picture && says_page(*one.seat);
        heard.who = speaking ? &one.body : speaker;
        one.life.follow(one.body, nullptr, heard);
    }
}
bool Group::draw(Painter& paint, const Instance& picture) const {
    const int frame = static_cast<int>(picture.frame);
    if (!company_ || members_.empty() || !has_picture(picture.sprite, frame)) return false;
    const auto things = [&] {
        paint.sprite(picture.sprite, picture.frame, picture.x, picture.y, {.alpha = picture.alpha, .finer = frame});
    };
    if (!company_->behind) things();
    for (const Member& one : members_) {
        const Acting& acts = one.life.acting();
        Instance body = one.body;
        body.x += acts.moved().x;
        body.y += acts.moved().y;
        paint_body(paint, body, {.alpha = picture.alpha, .tint = picture.tint, .finer = one.life.picture()},
                   upright(body) && (acts.sinks() || breathes_in(body)));
    }
    if (company_->behind) things();
    return true;
}
void ankle_deep(Painter& paint, double x, double y) {
    const double surf = 340 + std::clamp((x - 428) * 0.78, 0.0, 112.0);
    if (room() == "rm_85_summers_cove" && x < 880 && y > surf) paint.sprite("spr_wet_feet", 0, x, y);
}
