#include "battle/attacks/dodge_box.h"

#include <algorithm>

#include "core/input.h"
#include "core/labels.h"
#include "painting/paint.h"
#include "runtime/random.h"
#include "runtime/world.h"

namespace {
constexpr double pace = 2;
// A pause after which nothing comes, so that the enemy does not gather himself for it.
auto pause(int count) {
    return until([count]() mutable { return --count <= 0; });
}
constexpr int unhurt_for = 40, shield_until = 40, cool_down = 30, felt_for = 45;
const Types types{row<DodgeBox>("obj_dodge_box")};
}

Bullet& DodgeBox::shoot(Kind what, Vec from, Vec speed) const {
    Bullet& it = create_as<Bullet>(what, centre.x + from.x, centre.y + from.y, depth - 1);
    it.hspeed = speed.x;
    it.vspeed = speed.y;
    battle.turn.held.push_back({it});
    return it;
}
Orb& DodgeBox::grow(Kind what, Vec from, double speed) const {
    Orb& it = static_cast<Orb&>(shoot(what, from, {0, 0}));
    it.speed = speed;
    return it;
}
void Orb::step() {
    ++angle;
    xscale = yscale = step_to(xscale, 1, 0.05);
    if (xscale == 1) hspeed = -speed;
    Bullet::step();
}
void DodgeBox::meets(Bullet& it) {
    const auto ends = [&](Sprite look) {
        if (it.lasts) return;
        effect(look, it.x, it.y, {.depth = depths::over_effects});
        destroy(it);
    };
    if (shielding > 0) {
        sound_unless_playing("snd_quenby_laser_gun");
        return ends(it.breaks);
    }
    if (unhurt > 0) return;
    shake();
    sound("snd_darkshot");
    ++hits;
    decided |= !it.lasts;
    unhurt = unhurt_for;
    ends(it.bursts);
}
void DodgeBox::step() {
    if (!open) {
        centre = {x, y};
        return;
    }
    const auto steer = [](double& at, double middle, Button back, Button on) {
        const double way = input.held(on) - input.held(back);
        at = std::clamp(at + pace * way, middle - room, middle + room);
    };
    steer(x, centre.x, Button::left, Button::right);
    steer(y, centre.y, Button::up, Button::down);
    constexpr double beside = half + 28;
    battle.victim().bearing().room.x = std::min(0.0, centre.x - beside - battle.victim().body().x);
    if (unhurt > 0) --unhurt;
    Member& member = battle.victim().stats();
    if (input.pressed(Button::b) && shielding == 0 && member.shields > 0) {
        sound("snd_shield");
        --member.shields;
        shielding = 1;
    }
    if (shielding != 0 && ++shielding == shield_until) shielding = -cool_down;
}
void DodgeBox::draw(Painter& paint) const {
    constexpr Sprite shaft = "spr_dodge_shaft";
    const int storeys = info(sprite).own ? 0 : info(shaft).frames;  // an owner's box has a ground of its own
    constexpr double inside = half - 3, follows = 0.05;             // what lies deeper follows the member's way more
    paint.within({centre.x - inside, centre.y - inside, centre.x + inside, centre.y + inside}, [&] {
        for (int wall = 0; wall < storeys; ++wall) {
            const double deep = follows * (storeys - wall);
            paint.sprite(shaft, wall, std::lerp(centre.x, x, deep), std::lerp(centre.y, y, deep), {.alpha = alpha});
        }
    });
    paint.sprite(sprite, 0, centre.x, centre.y, {.alpha = alpha});
    if (shows_keys) {
        constexpr double aside = 24, size = 0.75;
        large_button(paint, Button::left, x - aside, y, size);
        large_button(paint, Button::right, x + aside, y, size);
        large_button(paint, Button::up, x, y - aside, size);
        large_button(paint, Button::down, x, y + aside, size);
    }
    // Until the box opens it covers the member, who is seen inside it already.
    if (!(open || shows_keys) || unhurt / 4 % 2) return;
    const Role& role = battle.victim().role();
    constexpr double small = 0.4;
    paint.sprite(role.guard, 0, x, y + 5, {.xscale = small, .yscale = small, .alpha = alpha});
    paint.rectangle(x - 2, y - 2, 4, 4, 0x0f0607, alpha);
    paint.rectangle(x - 1.25, y - 1.25, 2.5, 2.5, 0xffffff, alpha);  // the part of him that bullets can hit
    if (shielding > 0) paint.sprite(role.bubble, shielding, x, y + 3, {.xscale = small, .yscale = small});
}

void Bullet::step() {
    if (!dodge_box || !dodge_box->open) return destroy(*this);
    angle += spin;
    constexpr double rim = DodgeBox::half + 12;
    const double across = x - dodge_box->centre.x, down = y - dodge_box->centre.y;
    if ((std::fabs(across) > rim && across * hspeed > 0) || (std::fabs(down) > rim && down * vspeed > 0))
        return destroy(*this);  // the bullet has left the box
    if (!harmless && overlap(*this, *dodge_box)) dodge_box->meets(*this);
}
void Bullet::draw(Painter& paint) const {
    if (!dodge_box) return;
    constexpr double faint = 0.3, inner = DodgeBox::half - 3;
    const Vec middle = dodge_box->centre;
    const bool leaves = (x - middle.x) * hspeed + (y - middle.y) * vspeed > 0;
    Instance seen = *this;
    seen.alpha *= faint;
    if (!leaves) paint.instance(seen);
    paint.within({middle.x - inner, middle.y - inner, middle.x + inner, middle.y + inner},
                 [&] { paint.instance(*this); });
}
Vec fan(double speed) {
    constexpr Vec ways[] = {{-1, -0.6}, {-1.2, -0.4}, {-1.4, -0.2}, {-1.6, 0}, {-1.4, 0.2}, {-1.2, 0.4}, {-1, 0.6}};
    const Vec way = rng.one_of(ways);
    return {way.x * speed, way.y * speed};
}

Script<> play_in_the_box(Attacker& t, Barrage what) {
    Enemy& self = t.self();
    BattleActor& body = t.target();
    self.x = t.own_tile().x;
    self.y = t.own_tile().y;
    Clock clock{1};
    co_await clock.at(5);
    sound("snd_link");
    const Guest box{create("obj_dodge_box", body.x, body.y, body.depth - over_him)};
    const double place = t.own_tile().x - 120;
    co_await clock.at(61);
    co_await at_once([&] { return (dodge_box->x = glide(dodge_box->x, place, 0.2)) >= place - 1; });
    dodge_box->centre = {dodge_box->x, dodge_box->y};
    dodge_box->open = true;
    dodge_box->shows_keys = false;
    Performance barrage(what(t));
    int felt = 0;
    co_await at_once([&] { return barrage.step() || (dodge_box->decided && ++felt > felt_for); });
    dodge_box->open = false;
    dodge_box->x = dodge_box->centre.x;
    dodge_box->y = dodge_box->centre.y;
    dodge_box->shielding = dodge_box->unhurt = 0;
    co_await at_once([&] {
        dodge_box->x = glide(dodge_box->x, body.x, 0.2);
        dodge_box->y = glide(dodge_box->y, body.y, 0.2);
        return std::fabs(dodge_box->x - body.x) <= 1;
    });
    co_await at_once([&] {
        if (!dodge_box || dodge_box->alpha == 0) return true;
        dodge_box->alpha = step_to(dodge_box->alpha, 0, 0.05);
        return false;
    });
    if (dodge_box->hits == 0 || t.strike()) co_await pause(27);
    t.new_wave();
    destroy(box.it);
    co_await pause(59);
}
