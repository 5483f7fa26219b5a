#include <algorithm>

#include "battle/engine/form.h"
#include "battle/engine/frame.h"
#include "battle/hud/hud.h"
#include "core/controller.h"
#include "core/flags.h"
#include "core/hints.h"
#include "core/input.h"
#include "core/later.h"
#include "painting/paint.h"
#include "runtime/world.h"

// How the attacked party member steps from panel to panel and raises the shield, and which hazards hit the member.

constexpr Kind bubble_type = "obj_particle_shield";

constexpr int up_until = 40, cool_down = 30;  // frames: a shield stays up for 40; 30 later it can be raised again

namespace {
// The bubble around a party member whose shield is up.
struct Bubble : Instance {
    Who who = her;
    // BattleActor::shielding stands still while Turn::guard is not `free`. `held` counts these frames, so that the
    // bubble ends in time all the same.
    int held = 0;
    void step() override {
        BattleActor& body = battle.party[who].body();
        const Role& role = battle.party[who].role();
        held += battle.turn.guard != Guard::free && battle.target == who;
        const bool over = body.shielding + held >= up_until;
        if (over && body.sprite == role.shield) body.pose(role.guard, 0, 0.25);
        if (over || body.shielding <= 0 || battle.enemy() < 0) return destroy(*this);
        x = body.x + 4;
        y = body.y;
    }
};
const Instance* bubble_of(Who who) {
    const Instance* found = nullptr;
    each(bubble_type, [&](const Instance& one) {
        if (static_cast<const Bubble&>(one).who == who) found = &one;
    });
    return found;
}
// A sign that tells the player to raise the shield now, with the button for it.
struct ShieldCue : Instance {
    void animation_end() override { destroy(*this); }
    void draw(Painter& paint) const override {
        if (battle.turn.guard != Guard::free) return;
        paint.instance(*this);
        const Fighter& member = battle.victim();
        const SpriteInfo& look = info(sprite);
        if (member.stats().shields > 0 && member.body().shielding == 0 && !touch_screen())
            large_button(paint, Button::b, x + 22, y + look.height / 2.0 - look.y, 0.75);
    }
};
const Types types{row<Bubble>(bubble_type), row<ShieldCue>("obj_shield_prompt")};

void begin_step(Attacker& by) {
    BattleActor& body = by.target();
    const Role& role = by.victim().role();
    if (body.sprite != role.guard || body.shielding != 0) return;
    const bool grid = battle.turn.field == Field::grid;
    const Instance& tile = by.tile();
    const auto wants = [](Button way, bool room) { return room && input.held(way); };
    Turn::Step& step = battle.turn.step;
    if (wants(Button::up, body.y > tile.y - lane_height))
        step = Turn::upwards;
    else if (wants(Button::down, body.y < tile.y + lane_height))
        step = Turn::downwards;
    else if (grid && wants(Button::left, body.x > tile.x))
        step = Turn::left;
    else if (grid && wants(Button::right, body.x < tile.x + 2 * column_width))
        step = Turn::right;
    else
        return;
    body.pose(role.step, 0, 0.25);
}
void carry_step(Attacker& by) {
    BattleActor& body = by.target();
    const Role& role = by.victim().role();
    if (body.sprite != role.step) return;
    constexpr double jump = 2, end = 9;
    if (body.frame >= jump && battle.turn.step != Turn::still) {
        const Turn::Step step = std::exchange(battle.turn.step, Turn::still);
        const Vec left{body.x, body.y};
        body.x += step == Turn::right ? column_width : step == Turn::left ? -column_width : 0;
        body.y += step == Turn::downwards ? lane_height : step == Turn::upwards ? -lane_height : 0;
        sound("snd_footstep");
        effect("dust_effect1", left.x, left.y - 4, {.depth = body.depth + 1, .scale = 0.75});
    }
    if (body.frame < end) return;
    body.pose(role.guard, 0, 0.25);
    by.victim().bearing().effort.start(1, role.side);  // the member's knees give way under the landing
}

void test_hazards(Attacker& by) {
    BattleActor& body = by.target();
    const unsigned here = panel_bit(by.panel());
    const Instance* bubble = bubble_of(battle.target);
    auto& hazards = battle.turn.hazards;
    for (std::size_t i = 0; i < hazards.size(); ++i) {
        const Hazard rule = hazards[i];  // a copy, because the calls below may add hazards
        if (!rule.it) continue;
        Instance& it = *rule.it;
        if (rule.strikes != everywhere && !(rule.strikes & here)) continue;
        if (!rule.live.has(it.frame)) continue;
        if (rule.reach > 0 && std::fabs(it.x - body.x) > rule.reach) continue;
        const bool meets = !rule.touch || overlap(it, body), held = bubble && (meets || overlap(it, *bubble));
        if (held) {
            bool& paid = rule.pays == Hazard::each_hazard ? hazards[i].paid : battle.turn.blocked;
            if (rule.pays != Hazard::nothing && !paid) {
                by.block();
                paid = true;
            }
        }
        constexpr int strikes_again = 45;  // frames until the same hazard can hit again, even in a new wave
        const bool lands = meets && rule.damage != 0 && !body.hurt && frames_run() - rule.struck >= strikes_again &&
                           (!rule.guard_first || body.shielding <= 0);
        if (lands && by.strike(rule.damage, rule.clash)) {
            hazards[i].struck = frames_run();
            if (rule.once) hazards[i].damage = 0;
        }
        if ((!meets && !held) || (held && rule.patient) || rule.met != Met::nobody) continue;
        const Met met = hazards[i].met = held ? Met::shield : Met::member;
        if (rule.meets) rule.meets(by, it, met);
    }
}
void recover(Attacker& by, int frames) {
    BattleActor& body = by.target();
    if (frames == 0 || !by.victim().up() || !body.hurt || ++battle.turn.hurt_frames < frames) return;
    battle.turn.hurt_frames = 0;
    body.hurt = false;
    body.pose(by.victim().role().guard, 0, 0.25);
}
}

void dodge_frame(Attacker& by) {
    const Attack& how = *battle.turn.attack;
    if (battle.turn.dodging) begin_step(by);
    if (how.field != Field::none) carry_step(by);
    test_hazards(by);
    if (how.one_hit && by.target().hurt) battle.turn.guard = Guard::off;
    recover(by, how.recovery);
}

// ---- the shield

static void recoil(Fighter& member) {
    constexpr double thorn = 10;
    const int slot = battle.enemy();
    const Foe& foe = battle.foes[slot];
    effect(member.role().recoil, foe.it->x, foe.it->y - 12,
           {.depth = member.body().depth - far_over_him, .scale = 0.75, .alpha = 0.9})
        ->visible = foe.it->visible;
    strike_back(slot, thorn, true);
}
// Advances BattleActor::shielding by a frame. True in the frame in which the shield goes down.
static bool run_out(int& shielding) {
    if (shielding == 0 || ++shielding < up_until) return false;
    shielding = -cool_down;
    return true;
}
void shield_frame() {
    if (battle.enemy() < 0 || hint.shown) return;
    Fighter& member = battle.victim();
    BattleActor& body = member.body();
    const Role& role = member.role();
    for (const Fighter& other : battle.party)  // the other member's shield may still be up from the last enemy's turn
        if (other.who != member.who && other.here()) run_out(other.body().shielding);
    if (!member.up() || battle.turn.guard != Guard::free) return;
    if (input.pressed(Button::b) && body.shielding == 0 && member.stats().shields > 0) {
        sound("snd_shield");
        body.pose(role.shield);
        body.rate = 0.25;
        body.shielding = 1;
        Bubble& bubble = create_as<Bubble>(bubble_type, body.x + 4, body.y, body.depth - 1000);
        bubble.who = member.who;
        bubble.pose(role.bubble, 0, 1);
        bubble.alpha = 0.9;
        --member.stats().shields;
        if (flag(flags::thorn_worn) == 1) recoil(member);
    }
    if (body.shielding == 0) return;
    if (body.sprite == role.shield && body.frame >= role.shield_from) {
        body.frame = role.shield_held;
        body.rate = 0;
    } else if (body.sprite == role.shield)
        body.frame += 0.0625;
    if (run_out(body.shielding)) body.pose(role.guard, 0, 0.25);
}
