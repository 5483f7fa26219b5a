#include <algorithm>

#include "battle/engine/bomb.h"
#include "battle/engine/form.h"
#include "battle/engine/frame.h"
#include "battle/prompts/prompts.h"
#include "battle/skills/support.h"
#include "core/depths.h"
#include "core/flags.h"
#include "core/hints.h"
#include "core/state.h"
#include "runtime/log.h"
#include "runtime/numbers.h"
#include "runtime/random.h"
#include "runtime/world.h"

// The part of a round after the menus: the party acts, the follow-ups play, the enemies attack, the round ends.

const The<Bomb> bomb = "obj_cbomb";
static Ally acting;

// The state after the heroine's action. If her combo has just revived Dereze, he does not act before the next round.
static State after_her() {
    return battle.party[him].up() && !battle.round.of[him].revived ? State::act_2 : State::enemy_0;
}
static State next_enemy() { return static_cast<State>(static_cast<int>(battle.state) + 10); }

static Script<> tick_bomb() {
    if (!bomb || battle.round.bomb_ticked) co_return;
    const Handle it = *bomb;
    co_await at_once([] { return !bomb || bomb->y <= bomb->rest_y + 9; });
    co_await frames(60);
    Clock pause{1};
    if (bomb && bomb->countdown > 0) {
        --bomb->countdown;
        sound("snd_timer");
        effect("spr_cbomb_timer_effect", it->x, it->y, {.depth = -700});
    }
    if (bomb && bomb->countdown == 0) co_await until(it, [](Instance& b) { return static_cast<Bomb&>(b).spent; });
    co_await pause.at(60);
    battle.round.bomb_ticked = true;
    if (bomb && bomb->spent) destroy(it);
    co_await next;
}

static Script<> action(Ally& ally) {
    OfRound& mine = battle.round.of[ally.who];
    co_await tick_bomb();
    if (mine.row == Commands::charge) {
        co_await charge_turn(ally);
        co_return;
    }
    if (mine.wild_card) co_await open_wild_card(ally, mine.wild_card);
    mine.wild_card = 0;
    if (battle.fight.plan.allies) battle.fight.of[her].armed[follow_ups::force_blast] = 2;
    const bool together = ally.who == her && battle.round.combo != no_combo;
    if (together)
        co_await play_combo(ally, battle.round.combo);
    else
        co_await skill_turn(ally, skill(ally.who, ally.skill));
}

// Plays one frame of the acting party member's script; true when the script is over. If the target has fallen, the next
// enemy becomes the target.
static bool one_frame(Turn& turn) {
    for (int tries = 0; tries < 3 && !acting.foe().it; ++tries) acting.slot = (acting.slot + 1) % 3;
    const bool over = turn.script.step(turn.prompt);
    turn.target_slot = acting.slot;
    return over;
}

void act() {
    const Who who = battle.actor().who;
    if (!battle.actor().here()) return battle.go(State::enemy_0);
    Turn& turn = battle.turn;
    if (!turn.script) {
        const int number = battle.fight.of[who].skill;
        acting = {.who = who,
                  .skill = number,
                  .level = std::max(1, game.skill_level[who][number]),
                  .power = battle.round.of[who].power,
                  .bonus = skill(who, number).bonus,
                  .flashes = skill(who, number).flashes};
        turn.script = Performance(action(acting));
    }
    const bool over = one_frame(turn);
    turn.art.in = turn.art.named ? std::min(160.0, turn.art.in + 10) : std::max(0.0, turn.art.in - 5);
    if (!over) return;
    const bool alone = battle.round.of[who].row == Commands::charge ||
                       (who == her && battle.round.combo != no_combo);  // no follow-ups play after a charge or a combo
    if (who == her) battle.round.combo = no_combo;
    battle.go(alone ? (who == her ? after_her() : State::enemy_0) : who == her ? State::follow : State::follow_2);
}

// ---- follow-ups: after a party member's action at most two of them play, those with the lowest numbers

static const FollowUp* armed(Who who) {
    for (int number = 1; number < follow_ups::count; ++number)
        if (battle.fight.of[who].armed[number] > 0)
            if (const FollowUp* one = follow_up(number)) return one;
    return nullptr;
}
static Script<> follow(Ally& ally) {
    const FollowUp& one = *armed(ally.who);
    battle.turn.follow_up = one.number;
    if (one.aim != Aim::none) co_await choose_target(ally);
    co_await one.play(ally);
    battle.fight.of[ally.who].armed[one.number] = 0;
    co_await next;
}
static Script<> follow_ups_of(Ally& ally) {
    if (!armed(ally.who)) co_return;
    co_await next;
    co_await follow(ally);
    if (!armed(ally.who)) co_return;
    co_await next;
    co_await next;
    co_await follow(ally);
}
void follow_up_phase() {
    const Who who = battle.actor().who;
    Turn& turn = battle.turn;
    if (!turn.script) {
        acting = {.who = who};
        turn.script = Performance(follow_ups_of(acting));
    }
    if (one_frame(turn)) battle.go(who == her ? after_her() : State::enemy_0);
}

// ---- the enemies

static void burn(Foe& foe, int slot) {
    const Species& kin = species(foe.id);
    flare(slot);
    foe.hp -= std::floor(std::min(kin.hp[foe.tier()] * 0.1, 100.0) + 0.5);
    foe.bearing.fire = gait::orange;
    --foe.burning;
    if (slot == 0) log_for_owner(decimal(foe.burning));
}
static Who whom_to_attack() {
    if (!battle.party[him].up()) return her;
    if (!battle.party[her].up()) return him;
    if (battle.fight.of[her].lock_on > 0) return her;
    if (battle.fight.of[him].lock_on > 0) return him;
    return rng.one_of({her, him});
}
void enemies_turn() {
    const int slot = battle.enemy();
    Foe& foe = battle.foes[slot];
    Round& round = battle.round;
    FoeOfRound& now = round.foe[slot];
    if (slot == 0 && battle.fight.plan.rounds != 0 && !round.counted) {
        sound("snd_timer");
        flag(flags::rounds_left) = std::max(0.0, flag(flags::rounds_left) - 1);
        round.counted = true;
    }
    if (foe.up() && foe.burning > 0 && !now.burned) {
        burn(foe, slot);
        now.burned = true;
    }
    if (!foe.up()) return battle.go(next_enemy());
    if (now.stunned && !now.sparked) {
        if (!playing("snd_fire")) sound_unless_playing("snd_sparks");
        effect("sparks", foe.it->x, foe.it->y - 16, {.depth = depths::foremost_effects});
        now.sparked = true;
    }
    if (battle.lost()) return;
    if (slot == 0 && flag(flags::first_fight) == first_lessons::attacks) {
        round.enemies_act = true;
        return hint.show(Hint::step_aside);
    }
    if (now.stunned) {
        if (++battle.turn.wait == 30) battle.go(next_enemy());
        return;
    }
    if (battle.turn.attack) return;
    const auto& asked = battle.asked;
    battle.target =
        asked.target >= 0 && battle.party[asked.target].up() ? static_cast<Who>(asked.target) : whom_to_attack();
    round.enemies_act = true;
    battle.turn.attack = asked.attack ? asked.attack : &choose_attack(foe.id);
    battle.turn.guard = battle.turn.attack->guard;
}
void end_enemy_turn() {
    for (OfFight& one : battle.fight.of)
        if (one.barrier == Barrier::holding) one.barrier = Barrier::spent;
    if (battle.lost()) {  // the battle stays in this state until game_over_frame() has shown "Game Over"
        const Turn finished = std::exchange(battle.turn, {});
        return;
    }
    for (Fighter& one : battle.party) one.body().hurt = false;
    battle.round.missed &= battle.round.evades;
    battle.fight.total = {};
    battle.go(next_enemy());
}

void end_round() {
    Fight& fight = battle.fight;
    if (phase_form && flag(form_turns) == 0) {
        battle.party[him].charge(-100);
        sound("snd_appear");
        create("obj_radial_phase", battle.party[him].body().x, battle.party[him].body().y - 16, depths::effects);
        destroy_all("obj_phase_dummy");
    }
    if (bomb && bomb->spent) destroy(*bomb);
    destroy_all("obj_cbomb_cheesecake");
    for (Foe& foe : battle.foes)
        if (foe.drenched > 0) --foe.drenched;
    for (OfFight& one : fight.of)
        for (int number = 1; number < follow_ups::count; ++number) {
            const FollowUp* what = follow_up(number);
            const bool lasts = what && (what->lasts || (what->lasts_for_him && &one == &fight.of[him]));
            if (!lasts) one.armed[number] = 0;
        }
    for (const Fighter& one : battle.party)
        if (one.who == her || !phase_form) one.body().alpha = 1;
    battle.round = {};
    const Who first = battle.party[her].up() || !battle.party[him].here() ? her : him;
    deal_cards(first);
    battle.go(first == her ? State::command : State::command_2);
}
