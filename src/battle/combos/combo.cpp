#include <algorithm>

#include "battle/combos/combo.h"
#include "battle/engine/frame.h"
#include "battle/prompts/prompts.h"
#include "battle/skills/table.h"
#include "core/flags.h"
#include "core/hints.h"
#include "core/state.h"
#include "runtime/random.h"
#include "runtime/world.h"

// How a combo runs: the player picks three skills, the artwork of their combo is shown, and the combo's script plays.

namespace {
// ---- what all combos share

Script<> art(const Combo& how) {  // shows the combo's artwork for 90 frames, from the current one on
    constexpr int speaks = 10, ends = 90;
    count_combo(how.number);
    game.combo_meter = 0;
    if (how.opening == Combo::anchor) sound("snd_anchor_action");
    battle.turn.art.named = true;
    Clock clock{1};
    co_await clock.at(speaks);
    if (how.opening == Combo::clink) sound("snd_clink");
    if (how.voice) voice(how.voice);
    if (how.pose) {
        battle.party[her].body().pose(how.pose, 0, 1);
        sound("snd_footstep");
    }
    co_await clock.at(ends);
    battle.turn.art.named = false;
}
Script<> combo_turn(Ally& ally, const Combo& how) {
    constexpr int recovery = 60;
    if (how.aim != Aim::none) co_await choose_target(ally);
    co_await art(how);
    Meeting meeting(ally, how.stage);
    if (how.aim == Aim::staged) co_await meeting.forward();
    battle.turn.weapon = how.weapon;
    battle.turn.fire = how.recipes.empty() ? gait::gold : card_colours[(*how.recipes.begin())[0]];
    ComboBlow blow(ally, how);
    co_await how.play(ally, blow);
    if (how.aim == Aim::staged) co_await frames(recovery);
    blow.deal();
    if (how.aim == Aim::staged) co_await meeting.back();
    ally.go_home();
    ally.actor().visible = true;
    battle.party[her].stand();
    game.combo_meter = static_cast<int>(how.meter);
    battle.fight.combos_used += how.counts;
}

// ---- the sky that some combos show behind the enemy

struct Sky : Instance {
    Handle before;  // the enemy; the sky stays behind him, also while he walks back to his place
    bool leaves = false;
    double fullest = 0.9;
    void start() override {
        alpha = 0;
        if (is("obj_bg_tavi_overdrive")) fullest = 1;
    }
    void step() override {
        leaves |= battle.state != State::act;
        if (before) depth = std::max(depth, before->depth + 10);
        alpha = step_to(alpha, leaves ? 0 : fullest, 0.05);
        if (leaves && alpha == 0) destroy(*this);
    }
};
const Types types{row<Sky>("obj_bg_tavi_overdrive"), row<Sky>("obj_bg_moonlight"), row<Sky>("obj_bg_starlight")};
}
bool pick_combo() {
    constexpr int known = 5, held = 90;
    Menus& menu = battle.fight.menu;
    const auto free = std::ranges::find(menu.picks, -1);
    if (free != menu.picks.end()) {
        const bool a = input.pressed(Button::a), b = input.pressed(Button::b);
        if (a == b) return false;
        sound(a ? SoundName("snd_alt_select") : SoundName("snd_back"));
        if (a) {
            *free = battle.fight.of[her].skill;
            menu.combo_frames = 0;
            return false;
        }
        if (free == menu.picks.begin()) return true;
        *(free - 1) = -1;
        return false;
    }
    if (++menu.combo_frames == known) {
        sound("snd_skill_select_complete");
        battle.round.combo = combo_of(menu.picks);
    }
    if (menu.combo_frames < held) return false;
    menu.picks.fill(-1);
    flag(flags::first_fight) = first_lessons::over;
    return true;
}
Script<> play_combo(Ally& ally, int number) { co_await combo_turn(ally, combo_row(number)); }
Handle sky_behind(Instance& enemy, Kind sky, const Instance& at) {
    Sky& it = create_as<Sky>(sky, at.x, at.y, enemy.depth + 10);
    it.before = enemy;
    return it;
}
void fade(Handle sky) {
    if (Sky* it = sky.as<Sky>()) it->leaves = true;
}

ComboInput combo_input(const Foe& target) {
    const Member& me = game.heroine();
    ComboInput in{.level = static_cast<double>(me.level),
                  .hp = me.hp,
                  .sp = me.sp,
                  .shields = static_cast<double>(me.shields),
                  .target_hp = target.hp,
                  .combo_ring = flag(flags::combo_worn)};
    for (int i = 0; i < skills_each; ++i) {
        in.skill[i] = game.skill_level[her][i];
        in.power[i] = power_of(her, i);
    }
    return in;
}
ComboBlow::ComboBlow(Ally& who, const Combo& what) : ally(who), combo(what), input(combo_input(who.foe())) {}
void ComboBlow::hit() {
    const ComboHit& how = combo.look;
    if (how.critical == ComboHit::even) input.critical = rng.one_of({1, 0});
    if (how.critical == ComboHit::three_in_five) input.critical = rng.one_of({1, 0, 1, 0, 1});
    battle.turn.words.critical = input.critical;
    ++hits;
    if (combo.damage) sum += combo.damage(input, hits);
    tell_power(ally.power, sum);
    if (how.sound && (how.sound_of == 0 || how.sound_of == hits)) sound(how.sound);
    shake();
    Member& me = game.heroine();
    me.shields = std::min(me.shields + how.shields, me.shields_max);
    show();
}
void ComboBlow::show() { show_total(whole(sum), combo.look.to_all ? 0b111 : 1u << ally.slot); }
void ComboBlow::deal() {
    if (std::exchange(dealt, true)) return;
    const double amount = whole(sum);
    const ComboHit& how = combo.look;
    note_hit(amount);
    if (!how.to_all) {
        ally.foe().hp -= amount;
        return;
    }
    for (std::size_t slot = 0; slot < 3; ++slot) {
        Foe& foe = battle.foes[slot];
        if (!foe.up()) continue;
        foe.hp = std::max(0.0, foe.hp - amount);
        foe.burning += how.burns;
        battle.round.foe[slot].stunned |= how.stuns;
    }
}
