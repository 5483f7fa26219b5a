#include <algorithm>

#include "battle/engine/form.h"
#include "battle/engine/frame.h"
#include "battle/engine/levels.h"
#include "core/chapters.h"
#include "core/flags.h"
#include "core/state.h"
#include "overworld/camera.h"
#include "overworld/heroine.h"
#include "runtime/log.h"
#include "runtime/numbers.h"
#include "runtime/random.h"
#include "runtime/world.h"

// What follows when the last enemy has fallen: the party cheers and gets its rewards, then the room's own figures
// appear where the party stood.

using WayBack = Battle::WayBack;

namespace {
constexpr SoundName fanfare = "mus_warriors_triumph";

Winnings minimum_rewards(Boss boss) {
    const bool higher = difficulty_tier() > tiers::base;
    // Two battles that repeat an earlier one have minimum rewards of their own.
    if (boss == Boss::three_rivals && game.story == story::the_end && !higher) return {13000, 200, 200};
    if (boss == Boss::murk_slayer_again && flag(flags::trail_mission) == flags::quest_done)
        return higher ? Winnings{14000, 250, 250} : Winnings{10000, 175, 175};
    return higher ? boss_fight(boss).higher : boss_fight(boss).normal;
}
void pay() {
    Fight& fight = battle.fight;
    const int hits = fight.hits_taken;
    fight.rank = hits == 0 ? 0 : hits <= 2 ? 1 : hits <= 4 ? 2 : 3;
    if (hits == 0) ++flag(flags::unhurt_wins);
    const auto boost = [](const Fight::Boost& one) { return one.amount * one.count; };
    const double bytes = boost(fight.bytes), exp = boost(fight.exp_boost), astrotech = boost(fight.astrotech);
    const Winnings floor = minimum_rewards(fight.plan.boss);
    const double enemies = fight.plan.enemies[1] || fight.plan.enemies[2] ? 3 : 1;
    const double basis = fight.plan.practice ? 10 : 5;
    if (fight.plan.practice) {
        fight.won_bytes = 1000 + bytes;
    } else {
        const int luck = rng.whole(-25, 75);
        fight.won_bytes = std::max(250 * enemies - 50 * hits + luck + bytes, floor.bytes + bytes);
    }
    fight.won_skill_points = std::max((basis - fight.rank) * enemies + exp, floor.skill_points + exp);
    fight.won_astrotech = std::max(basis - hits + enemies + astrotech, floor.astrotech + astrotech);
    game.bytes += static_cast<int>(fight.won_bytes);
    game.skill_points += static_cast<int>(fight.won_skill_points);
    game.astrotech += static_cast<int>(fight.won_astrotech);
}

void end_the_fight() {
    battle.go(State::over);
    destroy_all("obj_gameover_text");  // the party wins even if it has fallen together with the last enemy
    if (music_mode == MusicMode::nobody) music_mode = MusicMode::battle;
    for (Fighter& one : battle.party)
        if (one.here()) {
            one.tile->x = one.tile->start_x;
            one.tile->y = one.tile->start_y;
        }
}
void cheer() {
    const bool form = bool(phase_form);
    for (Fighter& one : battle.party) {
        if (!one.here()) continue;
        BattleActor& body = one.body();
        body.visible = true;
        body.x = glide(body.x, one.tile->x, 0.2);
        body.y = glide(body.y, one.tile->y, 0.2);
        if (battle.fight.frames_won >= 60 || !one.up()) continue;
        if (body.sprite != one.role().cheer) body.pose(one.role().cheer, 0, 1);
        if (one.who == her || !form) body.alpha = 1;
    }
}
void pay_under_covers() {
    pay();
    for (std::size_t i = 0; i < 3; ++i) {
        Handle& cover = battle.fight.covers[i];
        cover = effect("spr_battle_victory_reveal", 131 + 67 * double(i), 0, {.depth = -10000, .rate = 0});
        cover->visible = false;  // draw_victory() draws the cover instead, at its place on the panel
    }
    if (battle.party[him].here())  // voice lines 8 to 13 are cheers of the heroine, 128 to 131 cheers of Dereze
        voice(rng.one_of({8, 9, 10, 11, 12, 13, 128, 129, 130, 131}));
    else
        voice(rng.whole(8, 13));
}
void celebrate() {
    Fight& fight = battle.fight;
    if (!playing(fanfare)) {
        stop_battle_tracks();
        add_music(fanfare);
    }
    if (battle.state != State::over) end_the_fight();
    cheer();
    if (fight.frames_won == 0) pay_under_covers();
    if (fight.frames_won < 60) {
        ++fight.frames_won;
        return;
    }
    if (fight.frames_won == 60) {  // stays at 60 until the panel with the rewards has slid in
        double& panel = battle.panel[static_cast<std::size_t>(HudPanel::victory)];
        constexpr double shown = 119;
        for (const Fighter& one : battle.party) one.body().rate = 0;
        panel = glide(panel, shown, 0.1);
        if (std::fabs(panel - shown) <= 1) {
            panel = shown;
            fight.frames_won = 61;
        }
        return;
    }
    ++fight.frames_won;
    if (fight.frames_won == 65) fight.exp += static_cast<int>(fight.exp_boost.amount * fight.exp_boost.count);
    for (int i = 0; i < 3; ++i)
        if (fight.frames_won == 90 + 30 * i) {
            sound("snd_reward2");
            fight.covers[i]->rate = 1;
        }
    if (fight.frames_won <= 150) return;
    if (fight.exp > 0) gain_exp();
    if (fight.exp > 0 || fight.covers[2] || !input.pressed(Button::a)) return;
    input.use_up(Button::a);
    // The party members are drawn beside their real positions, by Bearing::aside(). reset_battle() ends that. So that
    // they do not jump, their positions move to where they are drawn.
    for (const Fighter& one : battle.party) {
        one.body().x += one.bearing().aside().x;
        one.body().y += one.bearing().aside().y;
    }
    reset_battle();
    destroy_all("obj_battle_tile");
    battle.way_back = WayBack::folds;
}

// ---- back to the room: the fighters shrink to width 0, then the room's own figures grow in their place

const Aftermath ordinary{};
Few<Kind, 4> coming;

// The lines that log_for_owner() writes after a battle: `folds` when the fighters have shrunk to width 0, `unfolds` in
// each frame in which the room's figures grow. The battles in this table have lines of their own. "": no line;
// nullptr: the same line as after all other battles.
struct LogLines {
    Condition when;
    const char *folds = "", *unfolds = "";
};
// clang-format off
constexpr LogLines log_lines[] = {
    {{.story = story::moleculoid_beaten}, "Moleculoid Battle Event", nullptr},
    {{.story = story::chronos_beaten - 1}, "Chronos Battle", "Post Chronos Battle"},
    {{.story = story::slayer_beaten - 1}, "Murk Slayer Boss Battle"},
    {{.story = story::in_uniform - 1}},   // against the two guards whose uniforms the party puts on
    {{.story = story::escape}},
    {{.story = story::rozir_beaten - 1}},
    {{.story = story::rivals_at_the_ruins}},
    {{.story = {story::saros_fights, story::chaos_wakes}}},
    {{.rooms = {"rm_85_summers_cove"}, .flags = {{flags::beach, from(beach_steps::ride_over)}}}},
    {{.rooms = {"rm_89_forsaken_trail_3"}, .flags = {{flags::trail, trail_steps::rematch}}}, "", "Hahahaha"},
    {{.rooms = {"rm_91_energ_corp_2"}, .flags = {{flags::corporation, corporation_steps::halfway_up}}}},
};
// clang-format on
void tell(const char* LogLines::*moment, const char* alone, const char* together) {
    const LogLines* row = std::ranges::find_if(log_lines, [](const LogLines& one) { return one.when.holds(); });
    const char* own = row == std::end(log_lines) ? nullptr : row->*moment;
    const std::string line = own ? own : coming.count == 1 ? alone : together;
    if (!line.empty()) log_for_owner(line);
}

void unfold() {
    const Aftermath& after = aftermath();
    const bool staged = !after.figures.empty() && first(*after.figures.begin());
    coming = staged ? after.figures : Few<Kind, 4>{"obj_char_player", "obj_viriv_follow"};
    for (const std::string& line :
         {std::string("Story"), decimal(game.story), std::string("murk_battle"), decimal(staged)})
        log_for_owner(line);
    tell(&LogLines::folds, "Big Yes Yes", "Big No No");
    if (!staged) heroine->sprite = facing(90);
    if (staged && after.unfolds) after.unfolds();
    std::size_t i = 0;
    for (const Kind kind : coming) {
        if (Instance* it = first(kind)) {
            it->xscale = 0;
            it->visible = true;
            if (staged && i < after.looks.count) it->pose(after.looks.items[i]);
        }
        ++i;
    }
}
void hand_back() {
    for (const Fighter& one : battle.party)
        if (one.here() && one.stats().hp <= 0) one.stats().hp = 1;
    game.mode = aftermath().goes_on ? Mode::frozen : Mode::free;
    stop(fanfare);
    if (aftermath().wind == Wind::when_they_stand) wind_rises();
    battle.way_back = WayBack::none;
    battle.state = State::none;
}
void go_home() {
    if (!aftermath().view_stays) camera->back_to_her();
    if (battle.way_back == WayBack::folds) {
        bool gone = true;
        for (Fighter& one : battle.party) {
            if (!one.actor) continue;
            one.actor->rate = 0;
            one.actor->alpha = 1;  // Dereze may still be invisible, because his phase form was drawn in his place
            one.actor->xscale = step_to(one.actor->xscale, 0, 0.1);
            gone &= one.actor->xscale == 0;
        }
        if (!gone) return;
        for (Fighter& one : battle.party) {
            destroy(one.actor);
            one.actor = one.tile = {};
        }
        unfold();
        battle.way_back = WayBack::unfolds;
        return;
    }
    tell(&LogLines::unfolds, "Yes!", "No!");
    bool there = true;
    for (const Kind kind : coming)
        if (Instance* it = first(kind)) {
            it->xscale = step_to(it->xscale, 1, 0.1);
            there &= it->xscale == 1;
        }
    if (there) hand_back();
}
}

void wind_rises() {
    music_mode = MusicMode::scene;
    music("snd_silent_wind");
}
const Aftermath& aftermath() { return battle.fight.plan.after ? *battle.fight.plan.after : ordinary; }
const Aftermath scene_goes_on{.goes_on = true};
const Aftermath only_her{.figures = {"obj_char_player"}, .unfolds = [] { heroine->sprite = facing(90); }};
void victory_frame() { battle.way_back == WayBack::none ? celebrate() : go_home(); }
bool won() {
    if (battle.way_back != WayBack::none) return battle.way_back != WayBack::walks;
    return std::ranges::none_of(battle.foes, &Foe::up);
}
