#include <algorithm>

#include "battle/hud/hud.h"
#include "battle/prompts/prompts.h"
#include "battle/skills/moves.h"
#include "battle/skills/table.h"
#include "core/depths.h"
#include "core/effects.h"
#include "core/flags.h"
#include "painting/paint.h"
#include "runtime/world.h"
#include "scenes/moves.h"

// Follow-ups: extra attacks that play after a party member's own action, if a support skill or an item has armed them.

namespace {
constexpr SoundName charging = "snd_quenby_charging_end_blip";

// The factor for the damage of a follow-up, 1 or 2. When a support skill arms a follow-up that was armed already, the
// next follow-up that calls strength() is twice as strong, even if it is another one.
double strength(const Ally& a) { return std::exchange(battle.round.of[a.who].doubled, false) ? 2 : 1; }
bool follows() { return battle.state == State::follow || battle.state == State::follow_2; }

// ---- damage to all enemies; plot armour protects the enemy in the middle only if he stands alone

double to_all(double amount) {
    const auto& foes = battle.foes;
    return battle.fight.plan.plot_armour && foes[0].up() && !foes[1].up() && !foes[2].up() ? 0 : amount;
}
void show_all(double amount) { show_total(to_all(amount), 0b111); }
void wound_all(double amount) {
    amount = to_all(amount);
    for (Foe& foe : battle.foes)
        if (foe.up()) foe.hp = std::max(0.0, foe.hp - amount);
}

// ---- follow-ups that fire a charge: a ball of light that grows and then flies at the enemies

struct Charge : Instance {
    double size = 0, largest = 0.25, travel = 0;
    int flown = 0;
    void step() override {
        ++frame;
        size = step_to(size, largest, 0.01);
        if (!follows()) destroy(*this);
    }
    double shooter_frame() const { return std::min(flown / 8, 6); }  // animation frame of the firing soldier or Viriv
};
// Waits until the charge has flown `far` px, at `speed` px a frame.
auto flies(Handle it, double far, double speed) {
    return until([it, far, speed] {
        Charge* charge = it.as<Charge>();
        if (!charge) return true;
        ++charge->flown;
        return std::fabs(charge->travel += speed) >= far;
    });
}
Script<> charge_up(int least) {
    co_await frames(least);
    co_await silent(charging);
    sound("snd_lasershot");
    co_await next;
}

// One to five soldiers in a row below the enemy. Each of them fires a charge.
struct Soldiers : Charge {
    static constexpr double aside[] = {0, 20, -20, 40, -40};
    int count = 1;
    void step() override {
        Charge::step();
        const Foe& foe = battle.foes[std::max(0, battle.turn.target_slot)];
        if (!foe.it) return;
        constexpr double apart = 24;
        const auto [left, right] = std::minmax_element(aside, aside + count);
        const double clear_left = foe.it->x + *left - apart - battle.party[her].body().x,
                     clear_right = foe.it->x + *right + apart - battle.party[him].body().x;
        battle.party[her].bearing().room.x = std::min(0.0, clear_left);
        battle.party[him].bearing().room.x = std::max(0.0, clear_right);
    }
    void draw_screen(Painter& paint) const override {
        static constexpr Sprite looks[] = {"spr_sss_veltrix_force", "spr_sss_veltrix_force2", "spr_sss_veltrix_force3",
                                           "spr_sss_veltrix_force4", "spr_sss_veltrix_force5"};
        const Foe& foe = battle.foes[std::max(0, battle.turn.target_slot)];
        if (!foe.it) return;
        const double middle = foe.it->x - view.x, row = battle.party[her].body().y - 16 - view.y;
        for (int i = 0; i < count; ++i)
            if (!battle.turn.prompt)
                paint.sprite("spr_charging_2", frame, middle + aside[i], row + travel,
                             {.xscale = size, .yscale = size, .tint = 0x00ffff});
        for (int i = 0; i < count; ++i)
            paint.sprite(looks[battle.fight.plan.allies ? 0 : i], shooter_frame(), middle + aside[i], row);
    }
};
// The soldiers who stand on the battlefield if BattlePlan::allies is set. They are hidden while `Soldiers` is shown.
constexpr std::initializer_list<Kind> allies = {"obj_support_character", "obj_support_character2"};
Script<> force_blast(Ally& a) {
    const int charges = std::clamp(battle.fight.of[her].armed[follow_ups::force_blast], 1, 5);
    hide(allies);
    const Handle soldiers = create("obj_force_blast", a.actor().x, a.actor().y, -9000);
    soldiers.as<Soldiers>()->count = charges;
    co_await choose_target(a);
    const double own = 20 * charges * strength(a), power = battle.fight.plan.allies ? 100 : own,
                 amount = a.spared() ? 0 : power;
    sound(charging);
    battle.party[her].charge(4);
    co_await charge_up(82);
    co_await flies(soldiers, 40, -8);
    show_total(amount, 1u << a.slot);
    co_await flies(soldiers, 480, -8);
    a.foe().hp -= amount;
    destroy(soldiers);
    show(allies);
}

struct Viriv : Charge {
    static bool upgraded() { return flag(flags::viriv_quest) == flags::quest_done; }
    void start() override { largest = upgraded() ? 1 : 0.75; }
    void draw_screen(Painter& paint) const override {
        const double row = battle.foes[0].home.y - 16 - view.y + sway();
        paint.sprite(upgraded() ? Sprite("spr_charging_3") : Sprite("spr_charging_2"), frame, 96 + travel, row,
                     {.xscale = size, .yscale = size});
        paint.sprite("spr_sss_viriv_burst", shooter_frame(), 64, row);
    }
};
Script<> viriv_burst(Ally& a) {
    const Handle orb = create("obj_viriv_blast", view.x, view.y, depths::signs);
    const double amount = (Viriv::upgraded() ? 200 : 50) * strength(a);
    if (a.who == her) voice("bva_viriv_burst");
    sound(charging);
    battle.party[a.who].charge(4);
    co_await charge_up(83);
    co_await flies(orb, 40, 8);
    show_all(amount);
    co_await flies(orb, 480, 8);
    wound_all(amount);
    destroy(orb);
}

Script<> dragons_call(Ally& a) {
    const double amount = 120 * strength(a);
    battle.party[a.who].charge(6);
    sound("snd_murk_noise_2", "snd_growl_pyrowyrm");
    const Handle dragon = create("obj_dragons_call", view.x + view.width / 2, view.y + view.height / 2, over_everybody);
    Clock clock;
    co_await until([&] { return ++clock.now >= 100 || !dragon; });
    if (dragon) {
        sound("snd_fire");
        shake();
        show_all(amount);
    }
    co_await gone(dragon);
    co_await frames(4);
    wound_all(amount);
    co_await frames(60);
}

// ---- follow-ups in which the heroine strikes or shoots again

Script<> saber_plus(Ally& a) {
    BattleActor& me = a.actor();
    const double power = (10 * support_level(cards::saber_plus) + power_of(her, hers::gunsaber)) * strength(a);
    me.pose("spr_zorar_gunsaber_slash_2", 0, 0);
    battle.turn.fire = gait::teal;
    const int right = co_await ask(SecondHit(SecondHit::first_press));
    if (right) {
        a.meet();
        me.rate = 1;
        co_await reaches(me, 2);
        shake();
        a.wound(power);
        battle.party[her].charge(2);
        co_await reaches(me, 7);
    }
    a.go_home();
    battle.party[her].stand();
}
Script<> buster_plus(Ally& a) {
    BattleActor& me = a.actor();
    const double power = 20 * battle.fight.of[her].armed[follow_ups::buster_plus] * strength(a);
    Meeting meeting(a, {.pose = "spr_zorar_stance", .turns = false});
    battle.turn.fire = gait::violet;
    co_await meeting.forward();
    const Handle target = a.foe().it;
    co_await at_once([&] { return !target || (me.x = glide(me.x, target->x - 48, 0.2)) >= target->x - 49; });
    me.x = target->x - 48;
    me.y = target->y;
    me.visible = false;
    const Handle shot = effect("spr_zorar_busterplus", me.x, me.y, {.depth = depths::under_effects});
    sound("snd_notice");
    co_await reaches(shot, 8);
    sound("snd_lasershot");
    co_await reaches(shot, 12);
    shake();
    effect("explosion_15", target->x, target->y - 12);
    a.wound(power);
    battle.party[her].charge(2);
    co_await reaches(shot, 19);
    destroy(shot);
    me.visible = true;
    me.pose("spr_zorar_stance", 0, 0.25);
    co_await frames(60);
    co_await meeting.back();
}

// ---- follow-ups that stun, burn or poison one enemy

Script<> voltage_gate(Ally& a) {
    co_await frames(29);
    sound("snd_sparks");
    effect("sparks", a.target().x, a.target().y, {.depth = depths::foremost_effects});
    battle.round.foe[a.slot].stunned = true;
}
Script<> pyro_gate(Ally& a) {
    co_await frames(29);
    flare(a.slot);
    a.foe().burning += 3;
    battle.turn.words.burn = true;
    co_await frames(90);
    battle.turn.words.burn = false;
}
Script<> ancient_venom(Ally& a) {
    const bool deadly = battle.fight.of[a.who].armed[follow_ups::ancient_venom] == 2;
    effect(deadly ? Sprite("spr_venom_death") : Sprite("spr_venom_effect"), a.target().x, a.target().y);
    sound("snd_comet");
    if (deadly) battle.party[a.who].charge(20);
    co_await frames(88);
    if (!deadly) co_return;
    a.foe().hp = 0;
    sound("snd_darkshot");
}

const Types types{row<Soldiers>("obj_force_blast"), row<Viriv>("obj_viriv_blast"), row<Once>("obj_dragons_call")};
const FollowUps rows{
    {.number = follow_ups::force_blast, .aim = Aim::none, .play = force_blast},
    {.number = follow_ups::ancient_venom, .play = ancient_venom},
    {.number = follow_ups::saber_plus, .play = saber_plus},
    {.number = follow_ups::buster_plus, .play = buster_plus},
    {.number = follow_ups::viriv_burst, .aim = Aim::none, .play = viriv_burst, .lasts_for_him = true},
    {.number = follow_ups::voltage_gate, .play = voltage_gate},
    {.number = follow_ups::pyro_gate, .play = pyro_gate},
    {.number = follow_ups::dragons_call, .aim = Aim::none, .play = dragons_call, .lasts = true},
};
}
