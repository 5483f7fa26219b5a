#include <algorithm>
#include <array>
#include <functional>

#include "battle/enemies/names.h"
#include "battle/engine/form.h"
#include "battle/engine/levels.h"
#include "battle/skills/table.h"
#include "core/chapters.h"
#include "core/flags.h"
#include "core/settings.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "items/items.h"
#include "recorded_battle.h"
#include "scenes/runner.h"
#include "story/endings.h"

namespace {
struct Case {
    std::string name;
    std::function<void()> set;
};
}

// What lasts for several rounds, in three rounds in which the party charges and the enemies do nothing. "124:11" means
// that the battle is in state 11 (see `battle_state` of the run files) from frame 124 on.
TEST(Recorded, Rounds) {
    RecordedFile recording("rounds");
    Fights fights;
    auto& fight = battle.fight;
    auto& foe = battle.foes;
    std::vector<Case> cases{
        {"nothing", [] {}},
        {"she has fallen", [] { game.heroine().hp = 0; }},
        {"he has fallen", [] { game.dereze().hp = 0; }},
        {"she was revived", [] { battle.round.of[her].revived = true; }},
        {"he was revived", [] { battle.round.of[him].revived = true; }},
        {"burning", [&] { foe[0].burning = 2, foe[1].burning = 1; }},
        {"burning to death", [&] { foe[0].burning = 3, foe[0].hp = 150; }},
        {"drenched", [&] { foe[0].drenched = 2, foe[2].drenched = 1; }},
        {"stunned", [] { battle.round.foe[0].stunned = battle.round.foe[2].stunned = true; }},
        {"lock-on her", [&] { fight.of[her].lock_on = 2; }},
        {"lock-on him", [&] { fight.of[him].lock_on = 2; }},
        {"lock-on both", [&] { fight.of[her].lock_on = fight.of[him].lock_on = 2; }},
        {"regrowth", [&] { fight.regrowth = 2; }},
        {"crimson", [&] { fight.crimson = 2; }},
        {"vital", [&] { fight.vital = 2; }},
        {"both auras", [&] { fight.crimson = 1, fight.vital = 2; }},
        {"two rounds left", [&] { fight.plan.rounds = flag(flags::rounds_left) = 2; }},
        {"wounded",
         [&] {
             for (Foe& one : foe) one.hp -= 5;
         }},
        {"barrier ring", [] { flag(flags::barrier_worn) = 1; }},
        {"phase form", [] { create("obj_phase_dummy", 0, 0), flag(form_turns) = 0; }},
        {"allies", [&] { fight.plan.allies = true; }},
        {"sealed",
         [&] {
             fight.of[her].sealed = {1, 2, 3};
         }},
        {"follow-ups",
         [&] {
             for (OfFight& one : fight.of) one.armed.fill(2);
         }},
        {"all enemies but the last have fallen", [&] { foe[0].hp = foe[1].hp = 0; }},
    };
    for (const auto& [name, set] : cases) {
        fights.reset();
        game.dereze_here = true;
        for (Member& one : game.party) one.hp = 5000, one.sp = 0;
        Fights::begin({.enemies = {foes::chaos, foes::hyperbee, foes::corruptoid}}, State::command);
        battle.asked.attack = attack("pass");
        set();
        std::string all;
        for (int round = 0; round < 3; ++round) {
            std::string order;
            State last = State::none;
            int frames = 0;
            const std::string how = changes([&] {
                for (bool ends = false; frames < 3000; ++frames) {
                    if (battle.state != last) {
                        if (ends && among(battle.state, {State::command, State::command_2})) break;
                        last = battle.state;
                        order += (order.empty() ? "" : " ") + std::to_string(frames) + ':' +
                                 brief(static_cast<int>(last) / 10.0);
                    }
                    ends |= battle.state == State::round_end || battle.state == State::enemy_2;
                    if (among(battle.state, {State::command, State::command_2})) {
                        battle.round.of[battle.actor().who].row = Commands::charge;
                        battle.actor().stats().sp = std::min(battle.actor().stats().sp, 50.0);
                    }
                    step(frames % 2 ? bit(Button::a) : 0);
                }
            });
            all += order + "; " + how + '\n';
        }
        recording.add(name, all);
    }
}

// Whom the enemies attack, in twelve rounds by chance.
TEST(Recorded, Targets) {
    RecordedFile recording("targets");
    Fights fights;
    const Case cases[] = {{"both stand", [] {}},
                          {"she has fallen", [] { game.heroine().hp = 0; }},
                          {"he has fallen", [] { game.dereze().hp = 0; }},
                          {"lock-on her", [] { battle.fight.of[her].lock_on = 1; }},
                          {"lock-on him", [] { battle.fight.of[him].lock_on = 1; }},
                          {"he is not here", [] { game.dereze_here = false; }}};
    for (const auto& [name, set] : cases) {
        std::string all;
        for (int seed = 1; seed <= 12; ++seed) {
            fights.reset();
            game.dereze_here = true;
            Fights::begin({.enemies = {foes::murk_slayer}}, State::enemy_0, seed);
            set();
            step(0);
            all += battle.target == her ? "her " : "him ";
            if (battle.turn.attack) all += std::string(battle.turn.attack->name) + ", ";
        }
        recording.add(name, all);
    }
}

// The first frames of a battle: where everybody comes from and goes to, what plays.
TEST(Recorded, BattleStarts) {
    RecordedFile recording("battle_starts");
    Fights fights;
    const struct {
        const char* name;
        BattlePlan plan;
        std::function<void()> set = [] {};
    } cases[] = {
        {"one", {.enemies = {foes::hyperbee}}},
        {"three", {.enemies = {foes::xenotaur, foes::hyperbee, foes::grimrock}}},
        {"on the right only", {.enemies = {0, 0, foes::hyperbee}}},
        {"in place", {.enemies = {foes::hyperbee}, .in_place = true, .run = {10, -20}}},
        {"from figures",
         {.enemies = {foes::hyperbee}, .from = {"obj_npc_vivizavaru_10", "obj_npc_vivizavaru_11"}},
         [] {
             create("obj_npc_vivizavaru_10", 380, 280);
             create("obj_npc_vivizavaru_11", 440, 330);
         }},
        {"murk slayer", {.enemies = {foes::murk_slayer}}},
        {"boss", {.enemies = {foes::chronos}, .boss = Boss::chronos}},
        {"own music", {.enemies = {foes::hyperbee}, .own_music = true}},
        {"five rounds", {.enemies = {foes::hyperbee}, .rounds = 5}},
        {"rounds left", {.enemies = {foes::hyperbee}, .rounds = BattlePlan::rounds_left}},
        {"spark ring", {.enemies = {foes::hyperbee}}, [] { flag(flags::spark_worn) = 1; }},
        {"shield boosters",
         {.enemies = {foes::hyperbee}},
         [] {
             for (Member& one : game.party) one.shield_boosters = 2;
         }},
        {"full bags", {.enemies = {foes::hyperbee}}, [] { stock(items::energ) = 2000; }},
        {"alone", {.enemies = {foes::hyperbee}}, [] { game.dereze_here = false; }},
        {"she has fallen", {.enemies = {foes::hyperbee}}, [] { game.heroine().hp = 0; }},
        {"he has fallen", {.enemies = {foes::hyperbee}}, [] { game.dereze().hp = 0; }},
    };
    for (const auto& [name, plan, set] : cases) {
        fights.reset();
        game.dereze_here = true;
        game.combo_meter = 30;
        set();
        Witness witness;
        start_battle(plan);
        const auto stand = [] {
            std::string all;
            for (const Fighter& one : battle.party)
                if (one.here())
                    all += one.body().sprite.text() + ' ' + brief(one.body().x - 400) + ' ' +
                           brief(one.body().y - 300) + ", ";
            return all;
        };
        std::string all = stand();
        int frames = 0;
        while (battle.state != State::command && frames < 300) {
            step(0);
            if (++frames == 12) all += "then " + stand();
        }
        all += std::to_string(frames) + " frames, " + stand();
        for (const Foe& one : battle.foes)
            if (one.it)
                all += one.it->kind().text() + ' ' + brief(one.it->x - 400) + ' ' + brief(one.it->y - 300) + " on " +
                       brief(one.tile->y - one.it->y) + ", ";
        recording.add(name, all + witness.told());
    }
    for (const RoomName where : {RoomName("rm_vivizavaru_main"), RoomName("rm_10_phantom_realm_1")}) {
        fights.reset(where);
        Fights::begin({.enemies = {foes::hyperbee}}, State::command);
        for (int i = 0; i < 12; ++i) hold_ground();
        std::string props;
        for (const std::string& line : lines_of(Sketch::in_room()))
            if (line.starts_with("prop_")) props += line + '\n';
        recording.add("the ground of " + where.text(), props);
    }
}

// What a won battle pays and how long it takes, by boss, difficulty and hits taken.
TEST(Recorded, Winnings) {
    RecordedFile recording("winnings");
    Fights fights;
    const auto wins = [&](const BattlePlan& plan, int hits, const std::function<void()>& set) {
        fights.reset();
        set();
        Fights::begin(plan, State::command);
        battle.fight.hits_taken = hits;
        step(0);
        for (Foe& foe : battle.foes) foe.hp = 0;
        return changes([] {
            for (int i = 0; i < 1500 && in_battle(); ++i) step(i % 2 ? bit(Button::a) : 0);
        });
    };
    const auto nothing = [] {};
    for (int boss = 0; boss <= static_cast<int>(Boss::chaos_again); ++boss) {
        Outcomes outcomes;
        for (int level = 0; level < 3; ++level)
            outcomes.add(std::to_string(level), wins({.enemies = {foes::battle_bot}, .boss = static_cast<Boss>(boss)},
                                                     0, [&] { flag(flags::difficulty) = level; }));
        outcomes.write(recording, "boss " + std::to_string(boss) + " at difficulty ");
    }
    for (const int hits : {0, 1, 2, 3, 4, 5, 6, 20})
        for (const BattlePlan& plan :
             {BattlePlan{.enemies = {foes::battle_bot}}, BattlePlan{.enemies = {foes::battle_bot, 0, foes::battle_bot}},
              BattlePlan{.enemies = {foes::battle_bot}, .practice = true}})
            recording.add(std::to_string(hits) + " hits, " +
                              (plan.practice     ? "practice"
                               : plan.enemies[2] ? "two"
                                                 : "one"),
                          wins(plan, hits, nothing));
    const std::function<void()> boosts[] = {[] {
                                                battle.fight.bytes = {100, 2};
                                            },
                                            [] {
                                                battle.fight.exp_boost = {10, 3};
                                            },
                                            [] {
                                                battle.fight.astrotech = {5, 2};
                                            }};
    for (const auto& boost : boosts) {
        fights.reset();
        Fights::begin({.enemies = {foes::battle_bot}}, State::command);
        boost();
        step(0);
        battle.foes[0].hp = 0;
        recording.add("boost " + std::to_string(&boost - boosts), changes([] {
                          for (int i = 0; i < 1500 && in_battle(); ++i) step(i % 2 ? bit(Button::a) : 0);
                      }));
    }
    Outcomes levels;
    for (int level = 1; level <= 100; ++level) {
        game.heroine().level = level;
        game.heroine().exp_max = 0;
        fit_exp_to_levels();
        levels.add(std::to_string(level), std::to_string(game.heroine().exp_max) + " EXP");
    }
    levels.write(recording, "level ");
    const Case cases[] = {
        {"with Dereze", [] { game.dereze_here = true; }},
        {"level 9", [] { game.heroine().level = 9, game.heroine().exp = 19; }},
        {"level 69",
         [] { game.dereze_here = true, game.heroine().level = 69, game.dereze().level = 70, game.heroine().exp = 98; }},
        {"level 99", [] { game.heroine().level = 99, game.heroine().exp = 499, game.dereze().level = 100; }},
        {"rivals again", [] { game.story = story::the_end; }},
    };
    for (const auto& [name, set] : cases)
        recording.add(
            name,
            wins({.enemies = {foes::chaos}, .boss = name == "rivals again" ? Boss::three_rivals : Boss::none}, 1, set));
}

// Hits of the party, in all ways in which skills deal them.
TEST(Recorded, Blows) {
    RecordedFile recording("blows");
    Fights fights;
    const std::pair<const char*, void (*)(Ally&)> blows[] = {
        {"hit 50", [](Ally& a) { a.hit(50); }},
        {"hit 100.5", [](Ally& a) { a.hit(100.5); }},
        {"hit twice", [](Ally& a) { a.hit(60), a.hit(60); }},
        {"add twice",
         [](Ally& a) {
             Blow sum;
             a.add(sum, 60), a.add(sum, 60), a.take(sum);
         }},
        {"show twice",
         [](Ally& a) {
             Blow sum;
             a.show(sum, 60), a.show(sum, 60), a.take(sum);
         }},
        {"all",
         [](Ally& a) {
             Blow sum;
             a.show_all(sum, 90), a.take_all(sum);
         }},
        {"shared",
         [](Ally& a) {
             Blow sum;
             a.show_shared(sum, 90), a.take_shared(sum);
         }},
        {"share", [](Ally& a) { a.share(40); }},
        {"fell", [](Ally& a) { a.fell(); }},
        {"wound", [](Ally& a) { a.wound(40); }},
        {"hit 1000", [](Ally& a) { a.hit(1000); }},
    };
    const Case cases[] = {
        {"", [] {}},
        {"plot armour", [] { battle.fight.plan.plot_armour = true; }},
        {"plot armour, phase form", [] { battle.fight.plan.plot_armour = true, create("obj_phase_dummy", 0, 0); }},
        {"plot armour, alone", [] { battle.fight.plan.plot_armour = true, battle.foes[1].hp = battle.foes[2].hp = 0; }},
        {"bonus 20",
         [] {
             for (OfFight& one : battle.fight.of) one.bonus = 20;
         }},
        {"splash", [] { battle.round.splash = 0.5; }},
        {"drenched", [] { battle.foes[0].drenched = battle.foes[2].drenched = 1; }},
    };
    for (const auto& [ring, set] : cases)
        for (const auto& [name, deal] : blows) {
            Outcomes outcomes;
            for (const Who who : {her, him})
                for (const Bonus bonus : {Bonus::once, Bonus::each_hit, Bonus::never}) {
                    if (bonus != Bonus::once && !ring.starts_with("bonus")) continue;
                    fights.reset();
                    game.dereze_here = true;
                    game.story = story::the_end;
                    Fights::begin({.enemies = {zx(foes::murk_slayer), foes::chaos, foes::guardia}}, State::act);
                    set();
                    Ally ally{.who = who, .bonus = bonus};
                    outcomes.add(std::string(who == her ? "she" : "he") + (bonus == Bonus::once    ? ""
                                                                           : bonus == Bonus::never ? " never"
                                                                                                   : " each hit"),
                                 changes([&, deal = deal] { deal(ally); }));
                }
            outcomes.write(recording, name + (ring.empty() ? ", " : ", " + ring + ", "));
        }
}

// A simple attack, by what the attacked member wears and does.
TEST(Recorded, Defence) {
    RecordedFile recording("defence");
    Fights fights;
    const Case cases[] = {
        {"nothing", [] {}},
        {"barrier ring", [] { flag(flags::barrier_worn) = 1; }},
        {"thorn ring", [] { flag(flags::thorn_worn) = 1; }},
        {"untouchable",
         [] {
             for (OfRound& one : battle.round.of) one.untouchable = true;
         }},
        {"evades", [] { battle.round.evades = true; }},
        {"reflex", [] { battle.round.evades = battle.round.reflex = true; }},
        {"weakened by 20", [] { battle.round.foe[0].power = -20; }},
        {"weak form", [] { create("obj_phase_dummy", 0, 0), flag(form_variant) = 0; }},
        {"strong form", [] { create("obj_phase_dummy", 0, 0), flag(form_variant) = 1; }},
        {"1 HP",
         [] {
             for (Member& one : game.party) one.hp = 1;
         }},
        {"no shield",
         [] {
             for (Member& one : game.party) one.shields = 0;
         }},
        {"meters", [] { game.combo_meter = 50, flag(flags::his_meter) = 50; }},
    };
    for (const auto& [name, set] : cases)
        for (const Who who : {her, him})
            for (const int raised_at : {0, 90, 110, 125}) {
                fights.reset();
                game.dereze_here = true;
                Fights::begin({.enemies = {foes::hyperbee}}, State::enemy_0);
                battle.asked = {.attack = attack("tackle"), .target = who};
                set();
                Spectator spectator(false);
                std::string how = changes([&, raised_at = raised_at] {
                    for (int frame = 1; battle.enemy() == 0 && frame < 600; ++frame) {
                        step(frame == raised_at ? bit(Button::b) : 0);
                        spectator.look();
                    }
                });
                if (name.find("ring") != name.npos || name == "nothing")
                    for (const auto& [what, seen] : spectator.told())
                        if (what.find("hield") != what.npos || what.starts_with("Barrier") ||
                            (raised_at == 0 && what.ends_with("stands")))
                            how += ", " + what + ' ' + seen;
                const std::string when = raised_at ? " at " + std::to_string(raised_at) : "";
                recording.add(name + (who == her ? ", she" : ", he") + when, how);
            }
}

// How the room looks after the battles of the story, and what is heard and seen on the way there.
TEST(Recorded, Endings) {
    RecordedFile recording("endings");
    Fights fights;
    const struct {
        const char* name;
        const Aftermath* after;
        std::array<int, 3> enemies;
        Boss boss = Boss::none;
    } cases[] = {
        {"none", nullptr, {foes::hyperbee, foes::grimrock, 0}},
        {"scene goes on", &scene_goes_on, {foes::hyperbee}},
        {"only her", &only_her, {foes::hyperbee}},
        {"only her, frozen", &endings::only_her, {foes::hyperbee}},
        {"moleculoid", &endings::moleculoid, {foes::moleculoid}},
        {"chronos", &endings::chronos, {foes::chronos}, Boss::chronos},
        {"murk slayer", &endings::murk_slayer, {foes::murk_slayer}, Boss::murk_slayer},
        {"soldiers", &endings::soldiers, {foes::vessel, foes::vessel}},
        {"rozir", &endings::rozir, {foes::rozir}, Boss::rozir},
        {"rozir again", &endings::rozir_ko, {foes::rozir}, Boss::rozir_again},
        {"squad", &endings::squad, {foes::vavor, foes::revaze, foes::zivu}, Boss::three_rivals},
        {"chaos saros", &endings::chaos_saros, {ex(foes::saros)}, Boss::chaos_saros},
        {"chaos", &endings::chaos, {foes::chaos}, Boss::chaos},
        {"vavor in town", &endings::vavor_in_town, {foes::vavor}},
        {"kaprosaur", &endings::kaprosaur, {foes::kaprosaur}},
        {"tower", &endings::tower, {foes::ravager}},
        {"necromia", &endings::necromia, {foes::necromia, foes::corruptoid, foes::corruptoid}, Boss::necromia_again},
    };
    for (const auto& [name, after, enemies, boss] : cases)
        for (const int tier : {0, 2}) {
            fights.reset();
            game.dereze_here = true;
            std::vector<std::pair<Kind, Handle>> figures;
            const auto place = [&](Kind what) {
                if (!first(what)) create(what, 300, 250);
                if (std::ranges::find(figures, what, &std::pair<Kind, Handle>::first) == figures.end())
                    figures.emplace_back(what, *first(what));
            };
            if (after) {
                for (const Kind kind : after->figures) place(kind);
                for (const Remains& one : after->remains) place(one.figure);
                for (const Burst& one : after->bursts) place(one.figure);
            }
            BattlePlan plan{.enemies = enemies, .boss = boss, .after = after};
            for (int& id : plan.enemies)
                if (id) id += std::min(tier, 2 - tier_of(id));
            Fights::begin(plan, State::command);
            step(0);
            if (tier) battle.foes[0].it->x += 40;  // he is struck away from his place
            Spectator spectator(false);
            const std::string how = changes([&] {
                for (int i = 0; i < 900 && in_battle(); ++i) {
                    if (i == 1)
                        for (Foe& foe : battle.foes) foe.hp = 0;
                    step(i % 2 ? bit(Button::a) : 0);
                    spectator.look();
                }
            });
            std::string all = std::to_string(spectator.frames()) + " frames, mode " +
                              std::to_string(static_cast<int>(game.mode)) + ", " + how + '\n';
            for (const auto& [what, seen] : spectator.told())
                if (!what.starts_with("snd_") && !what.starts_with("enemy") && what.find("victory_reveal") == what.npos)
                    all += what + ": " + seen + '\n';
            for (const auto& [kind, it] : figures)
                all += kind.text() +
                       (it ? " shows " + (it->visible ? it->sprite.text() : "nothing") + " at " + brief(it->x) + ' ' +
                                 brief(it->y) + " depth " + brief(it->depth)
                           : " is gone") +
                       '\n';
            recording.add(name + std::string(tier ? " ZX" : ""), all);
        }
}

// The party falls, or the first combo ends a battle that nobody wins.
TEST(Recorded, Defeats) {
    RecordedFile recording("defeats");
    Fights fights;
    const int language = settings.language;
    for (const int now : {0, 1, 2, 3}) {
        fights.reset();
        settings.language = now;
        game.dereze_here = now % 2;
        Fights::begin({.enemies = {foes::hyperbee}}, State::enemy_0);
        for (Member& one : game.party) one.hp = 0;
        std::string all;
        all = changes([] {
                  for (int i = 0; i < 300 && !game.over; ++i) step(0);
              }) +
              '\n';
        for (int i = 0; i < 60; ++i) step(0);
        all += room().text() + '\n' + Sketch::screen();
        recording.add("game over in language " + std::to_string(now), all);
    }
    settings.language = language;
    fights.reset();
    Fights::begin({.enemies = {foes::saros}, .until_combo = true}, State::act);
    battle.fight.combos_used = 1;
    int frames = 0;
    const std::string how = changes([&] {
        for (; in_battle() && frames < 300; ++frames) step(0);
    });
    recording.add("until her combo", std::to_string(frames) + " frames, " + how);
}

// The ways from a room into a battle, and back.
TEST(Recorded, Spots) {
    RecordedFile recording("spots");
    Fights fights;
    const struct {
        Kind spot;
        RoomName room;
        int story = 30;
    } cases[] = {{"obj_murk_spot", "rm_10_phantom_realm_1"},
                 {"obj_non_murk_spot", "rm_10_phantom_realm_1"},
                 {"obj_murk_spot_vs3_tavi_ruins", "rm_10_phantom_realm_1"},
                 {"obj_murk_spot_silica", "rm_41_silica_rifts", 84},
                 {"obj_murk_spot_silica", "rm_41_silica_rifts", 85},
                 {"obj_murk_spot_silica", "rm_41_silica_rifts", 86},
                 {"obj_murk_spot_silica", "rm_41_silica_rifts", 87},
                 {"obj_murk_spot_silica", "rm_41_silica_rifts", 88},
                 {"obj_murk_spot", "rm_27_loot_area_1"},
                 {"obj_murk_spot", "rm_30_loot_area_3"},
                 {"obj_murk_spot", "rm_72_loot_area_4"},
                 {"obj_murk_spot", "rm_38_sewer"}};
    for (const auto& [kind, where, story] : cases) {
        fights.reset(where);
        game.story = story;
        game.viriv_here = true;
        destroy_all("obj_murk_spot");
        destroy_all("obj_non_murk_spot");
        runner->finish();  // ends the talk that begins in this room
        hush();
        game.mode = Mode::free;
        heroine->x = heroine->y = 16;
        enter_now(where);
        step(0);
        std::string all;
        for (int visit = 0; visit < 2; ++visit) {
            const Handle spot = exists(kind) ? Handle(*first(kind)) : create(kind, 400, 300);
            heroine->x = spot->x;
            heroine->y = spot->y;
            Spectator spectator(false);
            all += changes([&] {
                       for (int i = 0; i < 500 && !in_battle(); ++i) {
                           step(0);
                           spectator.look();
                       }
                   }) +
                   '\n';
            for (const auto& [what, seen] : spectator.told())
                if (what.starts_with("obj_") && !what.starts_with("obj_npc_collision") &&
                    (!what.starts_with("obj_warning") || kind == "obj_non_murk_spot"))
                    all += what + ": " + seen + '\n';
            if (!in_battle()) continue;
            for (const int id : battle.fight.plan.enemies) all += name_of(id) + ", ";
            all += changes([&] {
                       for (int i = 0; i < 900 && game.mode != Mode::free; ++i) {
                           for (Foe& foe : battle.foes) foe.hp = 0;
                           step(i % 2 ? bit(Button::a) : 0);
                       }
                   }) +
                   '\n';
        }
        recording.add(kind.text() + " in " + where.text() + " at story " + std::to_string(story), all);
    }
}

// A fight with a turn limit, when no round is left.
TEST(Recorded, OutOfRounds) {
    RecordedFile recording("out_of_rounds");
    Fights fights;
    const struct {
        RoomName where;
        int id;
    } cases[] = {{"rm_28_bandit_ship_1", foes::bandit},        {"rm_83_bandit_ship_2", foes::bandit_leader},
                 {"rm_90_energ_corp_1", foes::ravager},        {"rm_91_energ_corp_2", foes::ravager_leader},
                 {"rm_92_energ_corp_3", foes::ravager_leader}, {"rm_10_phantom_realm_1", foes::ravager}};
    for (const auto& [where, id] : cases) {
        const std::vector<std::string_view> names = attacks_of(id);
        for (const std::string_view name : std::set<std::string_view>(names.begin(), names.end()))
            for (const int left : {0, 1}) {
                fights.reset(where);
                game.dereze_here = left;
                Fights::begin({.enemies = {id}, .rounds = 3}, State::enemy_0);
                battle.asked = {.attack = attack(name), .target = her};
                battle.round.counted = true;
                flag(flags::rounds_left) = left;
                int frames = 0;
                const std::string how = changes([&] {
                    for (; frames < (left ? 110 : 800) && !game.over; ++frames) step(0);
                });
                recording.add(std::string(name) + " in " + where.text() + ", " + std::to_string(left) + " left",
                              std::to_string(frames) + " frames, " + how);
            }
    }
}

// A bent fighter is painted in many parts, one below the other. The uppermost shows how far he leans; the others go.
static std::string uppermost(const std::string& painted) {
    std::istringstream lines(painted);
    std::string all;
    for (std::string line; std::getline(lines, line);) {
        const std::size_t part = line.rfind(" from 0 ");
        if (part == std::string::npos || line.ends_with(" from 0 0")) all += line + '\n';
    }
    return all;
}

// Marks, signs and figures that are painted during a battle.
TEST(Recorded, BattleSigns) {
    RecordedFile recording("battle_signs");
    Fights fights;
    auto& turn = battle.turn;
    auto& fight = battle.fight;
    const auto strike = [](Weapon weapon, int frames) {
        for (Foe& foe : battle.foes)
            if (foe.it)
                foe.bearing.take(battle.party[her].body(), *foe.it, 0, 0.25, weapon), foe.bearing.frames = frames;
        battle.party[her].bearing().give(battle.party[her].body());
        battle.party[her].bearing().frames = frames;
        battle.party[him].bearing().take(*battle.foes[0].it, battle.party[him].body());
        battle.party[him].bearing().frames = frames;
    };
    std::vector<Case> cases{
        {"stunned", [] { battle.round.foe[0].stunned = true; }},
        {"stunned, drenched, burning",
         [] { battle.round.foe[0].stunned = true, battle.foes[0].drenched = battle.foes[0].burning = 1; }},
        {"drenched, burning", [] { battle.foes[0].drenched = battle.foes[0].burning = 1; }},
        {"barrier rings", [] { flag(flags::barrier_worn) = 1; }},
        {"barrier holds", [&] { flag(flags::barrier_worn) = 1, fight.of[her].barrier = Barrier::holding; }},
        {"lock-on her", [&] { fight.of[her].lock_on = 2, battle.state = State::skills; }},
        {"lock-on him", [&] { fight.of[him].lock_on = 3, battle.state = State::use_2; }},
        {"missed", [] { battle.round.missed = true; }},
        {"hurt", [] { battle.party[her].body().hurt = true, battle.party[her].body().damage = 70; }},
        {"lanes", [&] { turn.field = Field::lanes, turn.danger = row(0); }},
        {"grid", [&] { turn.field = Field::grid, turn.danger = block(1, 1); }},
        {"phase form", [] { create("obj_phase_dummy", battle.party[him].body().x, battle.party[him].body().y); }},
        {"strong phase form",
         [] {
             flag(form_variant) = 1;
             create("obj_phase_dummy", battle.party[him].body().x, battle.party[him].body().y);
         }},
        {"warning", [] { warning_seen(); }},
    };
    for (const Weapon weapon : {Weapon::other, Weapon::saber, Weapon::blade, Weapon::great_sword})
        for (const int frames : {0, 6, 12, 30, 70})
            if (frames < 12 || weapon == Weapon::blade)
                cases.push_back(
                    {"blow " + std::to_string(static_cast<int>(weapon)) + ", " + std::to_string(frames) + " frames ago",
                     [=] { strike(weapon, frames); }});
    for (const auto& [name, set] : cases) {
        fights.reset();
        game.dereze_here = true;
        Fights::begin({.enemies = {foes::guardia}}, State::act);
        battle.foes[0].it->rate = 0;
        for (const Fighter& one : battle.party) one.body().rate = 0;
        for (int i = 0; i < 40; ++i) hold_ground();
        const std::string before = Sketch::in_room();
        set();
        marks_frame();
        const std::string first = Sketch::news(before, Sketch::in_room());
        for (const Kind kind : {Kind("obj_phase_dummy"), Kind("obj_warning"), Kind("Barrier"), Kind("Barrier_Dereze")})
            for (int frame = 0; frame < 12; ++frame) each(kind, [](Instance& it) { it.step(); });
        const std::string then = Sketch::news(before, Sketch::in_room());
        recording.add(name, uppermost(first + (then == first ? "" : "12 frames later:\n" + then)));
    }
}

// What the screen asks while an attack waits for the keys.
TEST(Recorded, AttackPrompts) {
    RecordedFile recording("attack_prompts");
    Fights fights;
    for (const auto& [id, name] :
         {std::pair<int, const char*>{foes::murk_slayer, "murk buster"}, {foes::necromia, "mind crush"}})
        for (const Who who : {her, him}) {
            fights.attack(id, name, who, 1);
            for (int i = 0; i < 300 && !battle.turn.prompt; ++i) step(0);
            for (int i = 0; i < 20; ++i) step(i % 2 ? bit(Button::a) : 0);
            Prompt* const prompt = std::exchange(battle.turn.prompt, nullptr);
            const std::string before = Sketch::screen();
            battle.turn.prompt = prompt;
            recording.add(name + std::string(who == her ? ", she" : ", he"), Sketch::news(before, Sketch::screen()));
        }
}

// A party member goes to the middle to strike, and back.
TEST(Recorded, Strikes) {
    RecordedFile recording("strikes");
    Fights fights;
    for (const Who who : {her, him})
        for (int slot = 0; slot < 3; ++slot) {
            fights.reset();
            well_equipped();
            game.dereze_here = true;
            Fights::begin({.enemies = {foes::guardia, foes::saros, foes::chronos}},
                          who == her ? State::act : State::act_2);
            const int number = who == her ? +hers::photon_cannon : +his::phase_punch;
            battle.fight.of[who].skill = number;
            battle.round.of[who].power = 10;
            Spectator spectator(false);
            const State state = battle.state;
            const std::string how = changes([&] {
                for (int i = 0; battle.state == state && i < 900; ++i) {
                    step(i == 4 * slot + 1 && slot ? bit(slot == 1 ? Button::left : Button::right)
                         : i > 12 && i % 2         ? bit(Button::a)
                                                   : 0);
                    spectator.look();
                }
            });
            std::string all = how + '\n';
            for (const auto& [what, seen] : spectator.told()) all += what + ": " + seen + '\n';
            recording.add(skill_name(who, number) + ", enemy " + std::to_string(slot), all);
        }
}

// The machines at which one can fight after the story: what they offer and who comes.
TEST(Recorded, FightMachines) {
    RecordedFile recording("fight_machines");
    Fights fights;
    for (const Kind kind : {Kind("obj_murk_spot_qa_test"), Kind("obj_murk_spot_hologram_machine")})
        for (const int story : {143, 144})
            for (int choice = -1; choice < (kind == "obj_murk_spot_qa_test" && story == 144 ? 8 : 1); ++choice) {
                fights.reset();
                game.viriv_here = true;
                game.story = story;
                create(kind, heroine->x, heroine->y);
                std::string all, shown;
                const std::string how = changes([&] {
                    for (int i = 0; i < 90; ++i) step(text_box && i % 4 == 0 ? bit(Button::a) : 0);
                    const std::string before = Sketch::screen();
                    for (int i = 0; i < choice; ++i) step(bit(i % 2 ? Button::right : Button::down)), step(0);
                    shown = choice < 1 ? before : Sketch::news(before, Sketch::screen());
                    step(bit(choice < 0 ? Button::b : Button::a));
                    for (int i = 0; i < 500 && !in_battle() && game.mode != Mode::free; ++i)
                        step(i % 4 ? 0 : bit(Button::a));
                });
                if (in_battle())
                    for (const int id : battle.fight.plan.enemies) all += name_of(id) + ", ";
                all += "boss " + std::to_string(static_cast<int>(battle.fight.plan.boss)) + ", she at " +
                       brief(heroine->x) + ' ' + brief(heroine->y) + ", " + how + '\n' + shown;
                recording.add(kind.text() + " at story " + std::to_string(story) + ", choice " + std::to_string(choice),
                              all);
            }
}
