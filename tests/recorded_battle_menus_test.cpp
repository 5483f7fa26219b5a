#include <functional>
#include <string>

#include "battle/combos/combo.h"
#include "battle/engine/form.h"
#include "battle/prompts/prompts.h"
#include "battle/skills/table.h"
#include "battle/use_item.h"
#include "core/chapters.h"
#include "core/flags.h"
#include "core/hints.h"
#include "core/settings.h"
#include "core/state.h"
#include "items/items.h"
#include "recorded_battle.h"

// What the menus of a battle, its items, its prompts and its HUD answer and show.

namespace {
// A frame in which only a prompt is played.
void listen(unsigned buttons) {
    static unsigned before = 0;
    if (std::exchange(before, buttons) != buttons) hold(buttons);
    device::sample();
    input.sample();
}
std::string text(const Outcomes& all) {  // of many lines only the first and the last ones
    std::string text;
    constexpr std::size_t most = 12;
    const std::size_t count = all.lines.size();
    for (std::size_t i = 0; i < count; ++i)
        if (count <= most || i < 4 || i + 4 >= count)
            text += listed(all.lines[i].when) + ": " + all.lines[i].how + '\n';
    return text;
}
}

// ---- items

namespace {
struct Health {
    const char* name;
    double hp, sp;  // shares of all
};
constexpr Health states[] = {{"hurt", 0.5, 0.5}, {"HP full", 1, 0.5},         {"SP full", 0.5, 1},
                             {"full", 1, 1},     {"nearly full", 0.99, 0.99}, {"fallen", 0, 0.5}};
}
TEST(Recorded, Items) {
    RecordedFile all("items");
    Training fight;
    const Game before = game;
    for (int cell = 0; cell < item_cells; ++cell) {
        Chapter chapter{all, text(item_name(cell))};
        for (const Mode mode : {Mode::battle, Mode::free}) {
            Outcomes outcomes;
            for (const bool alone : {false, true})
                for (const Health& state : states)
                    for (const Who who : {her, him}) {
                        if (alone && who == him) continue;
                        game = before;
                        game.mode = mode;
                        game.dereze_here = !alone;
                        Member& one = game.party[who];
                        one.hp = std::round(one.hp_max * state.hp);
                        one.sp = std::round(one.sp_max * state.sp);
                        if (state.hp == 1) one.shields = one.shields_max;
                        battle.round = {};
                        battle.fight.of = {};
                        battle.fight.crimson = battle.fight.vital = 0;
                        rng.seed(1);
                        // Each state has another level of the chosen skill, and other discounts.
                        const int rank = static_cast<int>(&state - states);
                        battle.fight.of[who].skill = hers::echo_slash;
                        game.skill_level[who][hers::echo_slash] = rank % 3 + 2;
                        flag(flags::fourth_level) = rank >= 3;
                        gumdrops_of(who, hers::echo_slash) = rank;
                        std::string how;
                        if (cell < first_equipment) stock(cell) = 3;
                        for (int time = 1; time <= 2; ++time) {
                            forget_sounds();
                            hint = {};
                            Timetable times;
                            const bool used = use_item(cell, who);
                            advance_sounds();
                            times.note();
                            const std::string now = times.in_short() + (used ? "" : ", kept");
                            if (time == 2 && how == now) continue;
                            how += (time == 2 ? "; again: " : "") + now;
                        }
                        const std::string when = std::string(who == her ? "she " : "he ") + state.name;
                        const auto same = std::ranges::find(outcomes.lines, how, &Outcomes::Line::how);
                        const bool known = same != outcomes.lines.end() && std::ranges::count(same->when, when);
                        if (!alone || !known) outcomes.add((alone ? "alone, " : "") + when, how);
                    }
            chapter.add(std::string(mode == Mode::battle ? " in battle" : " elsewhere") +
                            (for_one_member(cell, mode == Mode::battle) ? ", for one" : ""),
                        text(outcomes));
        }
    }
    game = before;
    hint = {};
}

// ---- prompts

namespace {
template <class P>
void judge(RecordedFile& all, const std::string& name, P (*make)()) {
    constexpr int most = 400;
    Film film;
    film.know(Sketch::screen());
    unsigned right = 0;
    // Plays the prompt with these buttons in each frame. Tells the result, and with `times` also what happens.
    const auto play = [&](const auto& press, Timetable* times = nullptr) {
        rng.seed(3);
        forget_sounds();
        battle.hand = 0;
        listen(0);
        P prompt = make();
        const OpenPrompt open(prompt);
        std::string hits;
        bool over = false;
        for (int frame = 1; !over && frame <= most; ++frame) {
            listen(press(prompt, frame));
            prompt.hit = false;
            over = prompt.step();
            if (!times) continue;
            advance_sounds();
            times->note();
            if (prompt.hit) hits += ' ' + std::to_string(frame);
            if (frame % 3 == 0) film.look(Sketch::screen());
        }
        const std::string result = "result " + std::to_string(prompt.result) + '\n';
        return times ? result + times->told() + times->length() + "hits:" + hits + '\n' : result;
    };
    Chapter chapter{all, name};
    const auto tell = [&](const std::string& when, const auto& press) {
        Timetable times;
        const std::string how = play(press, &times);
        chapter.add(when, how + film.told());
        film = film.without_what_it_saw();
    };
    const auto perfect = [&](const P& prompt, int frame) {
        const unsigned wanted = prompt.wants();
        if (!right) right = wanted;
        return frame % 2 ? wanted : 0;
    };
    for (settings.language = english; settings.language <= japanese; ++settings.language)
        tell(settings.language == english ? "" : " in language " + std::to_string(settings.language), perfect);
    settings.language = english;
    const unsigned another =
        right & 0xf ? ~right & (right << 1 | right >> 1) & 0xf : bit(right == bit(Button::b) ? Button::x : Button::b);
    tell(", another button at 70", [&](const P&, int frame) { return frame == 70 ? another : 0u; });
    tell(", all but the right button",
         [&](const P&, int frame) { return frame % 20 == 0 ? all_buttons & ~right & 0xff : 0u; });

    Outcomes once;  // the right button once, in each frame
    std::string last;
    int from = 1;
    for (int at = 1; at <= most; ++at) {
        const std::string now = at < most ? play([&](const P&, int frame) { return frame == at ? right : 0u; }) : "";
        if (now == last) continue;
        if (!last.empty())
            once.add(std::to_string(from) + '-' + std::to_string(at - 1), last.substr(0, last.size() - 1));
        last = now;
        from = at;
    }
    chapter.add(", the right button once at", text(once));
}
}
TEST(Recorded, Prompts) {
    RecordedFile all("prompts");
    Training fight;
    later.draw_battle = [](Painter& paint) {
        if (battle.turn.prompt) battle.turn.prompt->draw(paint);
    };
    judge<SecondHit>(all, "second hit", [] { return SecondHit(); });
    judge<SecondHit>(all, "second hit, first press", [] { return SecondHit(SecondHit::first_press); });
    judge<ClosingRing>(all, "closing ring", [] { return ClosingRing(); });
    judge<HoldPair>(all, "hold pair", [] { return HoldPair(); });
    judge<QuickButton>(all, "quick button", [] { return QuickButton(); });
    judge<ArrowRow>(all, "arrow row", [] { return ArrowRow(); });
    judge<ArrowMemory>(all, "arrow memory", [] { return ArrowMemory(); });
    judge<Mash>(all, "mash", [] { return Mash("spr_bolt_ui"); });
    judge<Mash>(all, "mash later", [] { return Mash("spr_bolt_ui", 20); });
    judge<Flurry>(all, "flurry", [] { return Flurry(Button::a); });
    judge<Flurry>(all, "flurry of x", [] { return Flurry(Button::x, 30, false); });
    judge<ByTurns>(all, "by turns", [] { return ByTurns(); });
    judge<NumberSlider>(all, "slider", [] {
        return NumberSlider([](NumberSlider& bar) {
            for (int& value : bar.values) value = rng.whole(1, 9);
        });
    });
    judge<NumberSlider>(all, "slider to charge", [] {
        return NumberSlider(
            [](NumberSlider& bar) {
                for (int& value : bar.values) value = rng.whole(1, 9);
            },
            50);
    });
    judge<Spin>(all, "spin", [] { return Spin(battle.foes[0].it); });
    judge<Claw>(all, "claw", [] { return Claw(battle.party[her].body().x, battle.foes[0].it); });
    judge<ShieldCounter>(all, "shield counter", [] { return ShieldCounter(3, 50, 20); });
    judge<FlyingButtons>(all, "flying buttons", [] { return FlyingButtons(); });
    judge<PassingLights>(all, "passing lights", [] { return PassingLights(); });
    judge<Hands>(all, "hands", [] { return Hands(); });
    judge<Switch>(all, "switch", [] { return Switch(); });
    judge<Presents>(all, "presents", [] { return Presents(); });
}

// ---- the HUD

namespace {
void some_skills() {
    for (auto& list : game.skill_level) list = {1, 1, 0, 0, 1, 0, 0, 0, 0, 1, 1, 0, 0, 1};
}
// The lines of `from` that `to` lacks, a line for each picture or word.
std::string lost(const std::string& from, const std::string& to) {
    Outcomes all;  // places, by name
    for (const std::string& line : lines_of(Sketch::news(to, from))) {
        const std::size_t end = line[0] == '\'' ? line.find("' at ") + 1 : line.find(' ');
        all.add(line.substr(end), line.substr(0, end));
    }
    std::string text;
    for (const auto& [name, places] : all.lines) text += name + listed(places, ",") + '\n';
    return text;
}
std::string changes(const std::string& before, const std::string& now) {
    std::string all = lost(now, before), names;
    for (const std::string& line : lines_of(lost(before, now)))
        names += (names.empty() ? "without " : ", ") +
                 line.substr(0, line[0] == '\'' ? line.find("' at ") + 1 : line.find(' '));
    if (!names.empty()) all += names + '\n';
    return all.empty() ? "nothing" : all;
}
std::string shown(State state) {
    battle.state = state;
    battle.round.enemies_act = battle.enemy() >= 0;
    panels_arrive();
    return Sketch::screen();
}
struct Scene {
    const char* name;
    State state;
    void (*prepare)();
};
Menus& menu() { return battle.fight.menu; }
const Scene scenes[] = {
    {"the last command", State::command, [] { battle.round.of[her].row = 3; }},
    {"three auras", State::command,
     [] { battle.fight.vital = 1, battle.fight.crimson = 2, battle.fight.regrowth = 3; }},
    {"two auras", State::command, [] { battle.fight.vital = 4, battle.fight.regrowth = 5; }},
    {"crimson aura", State::command_2, [] { battle.fight.crimson = 6; }},
    {"ten rounds", State::command, [] { battle.fight.plan.rounds = 10, flag(flags::rounds_left) = 7; }},
    {"nobody has anything", State::command,
     [] {
         game.party = {Member{.hp = 0, .sp = 0, .shields = 0}, Member{.hp = 0, .sp = 0, .shields = 0}};
     }},
    {"alone", State::command, [] { game.dereze_here = false; }},
    {"full meters in the commands", State::command, [] { game.combo_meter = 100, flag(flags::his_meter) = 100; }},
    {"full meters", State::skills, [] { game.combo_meter = 100, flag(flags::his_meter) = 100; }},
    {"full meters", State::skills_2, [] { game.combo_meter = 100, flag(flags::his_meter) = 100; }},
    {"a combo of two skills", State::skills,
     [] {
         menu().picking_combo = true, menu().picks = {3, 12, -1};
     }},
    {"one form", State::skills_2, [] { game.story = 100, flag(form_menu) = 1; }},
    {"the first of two forms", State::skills_2, [] { flag(form_menu) = 1; }},
    {"the second of two forms", State::skills_2, [] { flag(form_menu) = 1, flag(form_variant) = 1; }},
    {"turns of the form", State::skills_2, [] { flag(form_turns) = 2; }},
    {"sealed skills", State::skills,
     [] {
         battle.fight.of[her].sealed = {0, 11, -1}, battle.fight.of[her].skill = 11;
     }},
    {"few skills", State::skills_2,
     [] {
         game.skill_level[him] = {1, 2, 3, 4}, battle.fight.of[him].skill = 3, flag(flags::fourth_level) = 1;
     }},
    {"an item in stock", State::items, [] { menu().item = items::holo_fluid, stock(items::holo_fluid) = 34; }},
    {"whom?", State::use,
     [] { menu().item = items::hyper_energ, stock(items::hyper_energ) = 3, menu().step = ItemStep::target; }},
    {"him?", State::use_2, [] { menu().item = 2, menu().step = ItemStep::target, menu().receiver = him; }},
    {"sure? no", State::use, [] { menu().step = ItemStep::confirm; }},
    {"sure? yes", State::use_2, [] { menu().step = ItemStep::confirm, menu().answer = 1; }},
    {"cards turned", State::support,
     [] {
         battle.fight.cards[0] = {4, 21, 9}, menu().revealed = 36, game.support[4].level = 3;
     }},
    {"two cards turned", State::support,
     [] {
         battle.fight.cards[0] = {4, 21, 9}, menu().revealed = 35, menu().card = 1;
     }},
    {"no card", State::support_2,
     [] {
         battle.fight.cards[0] = {4, 21, -1}, menu().card = 3;
     }},
    {"a second card", State::support,
     [] {
         battle.fight.cards[0] = {4, 21, 9}, menu().held = 2, menu().card = 2, flag(flags::tactics_worn) = 1;
     }},
    {"lock-on", State::support, [] { menu().locking = true; }},
    {"lock-on to him", State::support_2, [] { menu().locking = true, menu().locked = him; }},
    {"in the codex", State::codex, [] { menu().codex = 2; }},
    {"a charge", State::act, [] { battle.round.of[her].row = Commands::charge; }},
    {"a wild card", State::act_2, [] { battle.round.of[him].wild_card = 2; }},
    {"a target", State::act, [] { battle.turn.target_slot = 1; }},
    {"his target", State::act_2, [] { battle.turn.target_slot = 2, battle.fight.of[him].skill = 7; }},
    {"a combo opens", State::act,
     [] {
         battle.round.combo = 5, battle.turn.art = {120, true};
     }},
    {"a combo of five", State::act,
     [] { battle.round.combo = 5, battle.turn.words.factor = 20, battle.turn.words.hits = 123; }},
    {"stun", State::act, [] { battle.turn.words.stun = true, battle.turn.words.factor = 4; }},
    {"burn", State::act_2, [] { battle.turn.words.burn = true; }},
    {"drench", State::act, [] { battle.turn.words.drench = true; }},
    {"critical", State::act, [] { battle.turn.words.critical = true; }},
    {"a hit of 99", State::act,
     [] {
         battle.fight.total = {99, 5};
     }},
    {"a hit of 100", State::act,
     [] {
         battle.fight.total = {100, 9};
     }},
    {"a hit of 1000 and its crossfire", State::act,
     [] {
         battle.fight.total = {1000, 30}, battle.round.splash = 0.3;
     }},
    {"a hit of 10000", State::act_2,
     [] {
         battle.fight.total = {10000, 59};
     }},
    {"a hit long ago", State::act,
     [] {
         battle.fight.total = {10000, 60};
     }},
    {"no shield", State::enemy_0, [] { battle.turn.guard = Guard::off; }},
    {"a hidden shield", State::enemy_0, [] { battle.turn.guard = Guard::hidden; }},
    {"a useless shield", State::enemy_1, [] { battle.turn.guard = Guard::useless; }},
    {"face them", State::enemy_2, [] { battle.turn.guard = Guard::down; }},
    {"shield for her alone", State::enemy_0, [] { game.dereze_here = false; }},
    {"commands by touch", State::command, [] { create("obj_touch_controls", 0, 0); }},
    {"skills by touch", State::skills, [] { create("obj_touch_controls", 0, 0); }},
    {"a combo by touch", State::skills, [] { create("obj_touch_controls", 0, 0), menu().picking_combo = true; }},
    {"a shield by touch", State::enemy_0, [] { create("obj_touch_controls", 0, 0); }},
    {"one enemy", State::command, [] { battle.fight.plan.enemies = {foes::hyperbee}; }},
    {"one late enemy", State::command,
     [] { battle.fight.plan.enemies = {foes::hyperbee}, game.story = story::saros_fights; }},
    {"one enemy when Chaos wakes", State::command,
     [] { battle.fight.plan.enemies = {foes::hyperbee}, game.story = story::chaos_wakes; }},
    {"Chaos at the end", State::act,
     [] {
         battle.fight.plan.enemies = {foes::hyperbee}, battle.fight.plan.boss = Boss::chaos;
         game.story = story::the_end, battle.turn.target_slot = 0;
     }},
    {"an enemy has fallen", State::command, [] { battle.foes[1].id = 0, battle.foes[1].hp = 0; }},
    {"a great victory", State::over,
     [] {
         battle.panel[static_cast<std::size_t>(HudPanel::victory)] = 119;
         battle.fight.rank = 2, battle.fight.frames_won = 151;
         battle.fight.won_bytes = 123, battle.fight.won_skill_points = 45, battle.fight.won_astrotech = 6;
         game.party[her].exp = 5, game.party[him].exp = 15;
     }},
};
}
TEST(Recorded, BattleHud) {
    RecordedFile all("battle_hud");
    const State states[] = {State::command, State::codex, State::skills, State::items,   State::use,
                            State::support, State::act,   State::follow, State::enemy_0, State::over};
    const State his[] = {State::command_2, State::codex_2, State::skills_2, State::items_2, State::use_2,
                         State::support_2, State::act_2,   State::follow_2, State::enemy_1};
    const auto name = [](State state) { return "state " + std::to_string(static_cast<int>(state)); };
    {
        Training fight;
        fight.show_all_of_the_hud();
        std::map<State, std::string> plain;
        for (const State state : states) {
            plain[state] = shown(state);
            all.add(name(state), changes(state == State::command ? "" : plain[State::command], plain[state]));
        }
        settings.language = japanese;
        Chapter chapter{all, "in Japanese, "};
        for (const State state : states) chapter.add(name(state), changes(plain[state], shown(state)));
        settings.language = english;
        for (std::size_t i = 0; i < std::size(his); ++i) {
            const std::string hers = shown(states[i]);
            all.add(name(his[i]) + " after " + name(states[i]), changes(hers, shown(his[i])));
        }
    }
    for (const Scene& one : scenes) {
        Chapter chapter{all, one.name + (", " + name(one.state))};
        for (const int language : {english, spanish}) {
            Training fight;
            settings.language = language;
            fight.show_all_of_the_hud();
            const std::string before = shown(one.state);
            one.prepare();
            chapter.add(language == english ? "" : " in Spanish", changes(before, shown(one.state)));
        }
    }
    settings.language = english;
    for (const int id : {int(foes::hyperbee), zx(foes::corruptoid), zx(foes::murk_slayer), zx(foes::necromia)}) {
        Training fight(1, 2, id);
        fight.show_all_of_the_hud();
        const std::string before = shown(State::command);
        menu().abilities = true;
        all.add("abilities of " + name_of(id), changes(before, shown(State::command)));
        menu().abilities = false;
    }
    Training fight(1, 2);
    fight.show_all_of_the_hud();
    const std::string before = shown(State::command);
    Chapter chapter{all, "boss "};
    for (int boss = 1; boss <= static_cast<int>(Boss::chaos_again); ++boss) {
        battle.fight.plan.boss = static_cast<Boss>(boss);
        chapter.add(std::to_string(boss), changes(before, shown(State::command)));
    }
}

TEST(Recorded, GridsOfThePauseMenu) {
    RecordedFile all("pause_grids");
    Training fight;
    const auto draw = [&](const std::string& name, void (*what)(Painter&)) {
        const std::string painted = Sketch::of([&](Painter& paint) {
            game.mode = Mode::free;
            what(paint);
            game.mode = Mode::battle;
        });
        all.add(name, changes("", painted));
    };
    some_skills();
    stock(items::skill_booster) = 2;
    draw("her skills and a booster", [](Painter& paint) { draw_skill_grid(paint, her, 0, true); });
    stock(items::gumdrop) = 3;
    battle.fight.of[him].skill = 4;
    draw("his skills, a booster and a gumdrop", [](Painter& paint) { draw_skill_grid(paint, him, 10, false); });
    for (settings.language = english; settings.language <= spanish; ++settings.language)
        for (const int item : {items::skill_booster, items::barrier_ring, items::thrift_ring}) {
            menu().item = item;
            menu().step = ItemStep::confirm;
            flag(flags::thrift_worn) = 1;
            const std::string name = text(item_name(item));
            draw(name, [](Painter& paint) {
                draw_item_icons(paint, 5);
                draw_item_cursor(paint, 5);
                draw_item_words(paint, 5);
            });
            draw("whether to use " + name, [](Painter& paint) { draw_item_choice(paint, 5); });
        }
    settings.language = english;
}

// ---- the menus

namespace {
// Presses these keys one after the other and tells what each does: r l d u are arrows, a b x y buttons, . waits. A
// capital letter is pressed together with the next key.
std::string pressing(const std::string& keys) {
    static const std::string buttons = "rlduabxy";
    std::string all, names;
    unsigned button = 0;
    for (const char key : keys) {
        names += key;
        if (key != '.') button |= 1u << buttons.find(static_cast<char>(std::tolower(key)));
        if (std::isupper(key)) continue;
        Timetable times;
        for (int i = 0; i < (key == '.' ? 90 : 4); ++i) {
            step(i == 0 ? button : 0);
            times.note();
        }
        all += std::exchange(names, "") + ": " + times.in_short() + '\n';
        button = 0;
    }
    return all;
}
struct MenuCase {
    const char* name;
    State from;
    const char* keys;
    void (*prepare)() = [] {};
};
void some_items() {
    game.items = {};
    for (const int cell : {items::energ, items::battle_mint, items::sour_candy, items::revival_fluid, items::elixir,
                           items::second_wind, items::star_cup})
        stock(cell) = 2;
}
void some_cards() {
    for (auto& row : battle.fight.cards) row = {cards::healing, cards::lock_on, cards::reload};
    for (SupportSkill& one : game.support) one.equipped = false;
    for (const std::size_t card : {cards::healing, cards::lock_on, cards::saber_plus})
        game.support[card].equipped = true;
    battle.fight.of[her].skill = battle.fight.of[him].skill = 0;
}
void fallen(Who who) { game.party[who].hp = 0; }
const MenuCase menu_cases[] = {
    {"the commands", State::command, "uddddduuuuxba"},
    {"his commands", State::command_2, "uddddduuuuxba"},
    {"somebody with an ability", State::command, "xdaxda", [] { battle.foes[1].id = zx(foes::corruptoid); }},
    {"somebody with an ability in his menu", State::command_2, "xdaxda",
     [] { battle.foes[2].id = zx(foes::corruptoid); }},
    {"two keys at once", State::command, "DuXaAxAbBaAb", [] { battle.foes[1].id = zx(foes::corruptoid); }},
    {"two keys at once in his menu", State::command_2, "DuXaAbBa", [] { battle.foes[1].id = zx(foes::corruptoid); }},
    {"two keys at once among the skills", State::skills, "LrRdUlXaBa"},
    {"two keys at once in a combo", State::skills, "xAbaAbDbBx", [] { game.combo_meter = 100; }},
    {"two keys at once among the items", State::items, "LrRdDuAbAba", some_items},
    {"two keys at once among the forms", State::skills_2, "xRuLuLrAba", [] { flag(flags::his_meter) = 100; }},
    {"two keys at once among the cards", State::support, ".LrRuraLrRura", some_cards},
    {"the codex", State::command, "ddda.b."},
    {"his codex", State::command_2, "ddda.b."},
    {"a charge", State::command, "da"},
    {"his charge", State::command_2, "da"},
    {"a charge with full SP", State::command, "daa", [] { game.party[her].sp = 300; }},
    {"a charge with 1 SP too few", State::command, "da", [] { game.party[her].sp = 299; }},
    {"his charge while she lies down", State::command_2, "da", [] { fallen(her); }},
    {"a charge while he lies down", State::command, "da", [] { fallen(him); }},
    {"through some skills", State::skills, "rrrrrrrrllllllllllddduuurrrduldd", some_skills},
    {"through his skills", State::skills_2, "rrrrrrrrllllllllllddduuurrrduldd", some_skills},
    {"back from the skills", State::skills, "b"},
    {"back from his skills", State::skills_2, "b"},
    {"a sealed skill", State::skills, "raab",
     [] {
         battle.fight.of[her].sealed = {5, 1, -1};
     }},
    {"a combo too early", State::skills, "xbb", [] { game.combo_meter = 99; }},
    {"a combo", State::skills, "xaraabbbbbx", [] { game.combo_meter = 100; }},
    {"three skills for a combo", State::skills, "xaaa..", [] { game.combo_meter = 100; }},
    {"a combo while he lies down", State::skills, "xaaa..", [] { game.combo_meter = 100, fallen(him); }},
    {"a form that he doesn't know", State::skills_2, "xbb", [] { game.story = 50, flag(flags::his_meter) = 100; }},
    {"a form too early", State::skills_2, "xbb", [] { flag(flags::his_meter) = 99; }},
    {"the only form", State::skills_2, "xrlbxa....axb",
     [] { flag(flags::his_meter) = 100, game.story = story::station_saved - 1; }},
    {"the second form", State::skills_2, "xrrrlba", [] { flag(flags::his_meter) = 100; }},
    {"the second form taken", State::skills_2, "xra....xa", [] { flag(flags::his_meter) = 100; }},
    {"through the items", State::items, "lurrrrrrrrrrrdddddllllllllllb", some_items},
    {"an EnerG for him", State::items, "a.adba.dadaa.", some_items},
    {"his EnerG for her", State::items_2, "aabadaaaab", some_items},
    {"an EnerG alone", State::items, "a.dabda.da", [] { some_items(), game.dereze_here = false; }},
    {"sour candy", State::items, "rrrrrrraabdada.da", some_items},
    {"battle mint", State::items, "rrrrrradabua.da", some_items},
    {"an EnerG for who lies down", State::items_2, "aabb", [] { some_items(), fallen(her); }},
    {"revival fluid", State::items_2, "daa.da.", [] { some_items(), fallen(her); }},
    {"second wind", State::items, "ddrada.da.", [] { some_items(), fallen(him); }},
    {"an elixir", State::items, "dra.bdaa.da", some_items},
    {"cards too early", State::support, "alrrrrrl.rrra", some_cards},
    {"a card", State::support, ".a", some_cards},
    {"his card", State::support_2, ".a", some_cards},
    {"his card while she lies down", State::support_2, ".a", [] { some_cards(), fallen(her); }},
    {"his card while she was revived", State::support_2, ".a",
     [] { some_cards(), battle.round.of[her].revived = true; }},
    {"a card while he lies down", State::support, ".a", [] { some_cards(), fallen(him); }},
    {"lock-on to him", State::support, ".rarrlra", some_cards},
    {"lock-on to her", State::support_2, ".rarla", some_cards},
    {"new cards", State::support, ".rra.a", some_cards},
    {"two cards", State::support, ".aarrra", [] { some_cards(), flag(flags::tactics_worn) = 1; }},
    {"two cards, one of them lock-on", State::support, ".raaala", [] { some_cards(), flag(flags::tactics_worn) = 1; }},
    {"two cards, then others", State::support_2, ".arra.rra", [] { some_cards(), flag(flags::tactics_worn) = 1; }},
    {"the first lesson", State::skills, ".ab", [] { flag(flags::first_fight) = 0; }},
    {"the lesson about cards", State::support, ".a", [] { flag(flags::first_fight) = first_lessons::cards; }},
    {"a round with crimson aura", State::command, "..", [] { battle.round = {}, battle.fight.crimson = 2; }},
    {"a round with vital aura", State::command, "..", [] { battle.round = {}, battle.fight.vital = 1; }},
    {"a round with both auras", State::command_2, "..",
     [] { battle.round = {}, battle.fight.vital = 3, battle.fight.crimson = 1, fallen(her); }},
    {"a round with regrowth and lock-on", State::command, "..",
     [] {
         battle.round = {}, battle.fight.regrowth = 2, battle.fight.of[her].lock_on = 2,
         battle.fight.of[him].lock_on = 2;
     }},
    {"a round with full shields and his lock-on", State::command, "..",
     [] {
         battle.round = {}, battle.fight.regrowth = 1, battle.fight.of[him].lock_on = 1;
         game.party[her].shields = 9, fallen(him);
     }},
};

void open_skills(Who who) {
    battle.state = who == her ? State::skills : State::skills_2;
    panels_arrive();
}
// What comes of choosing a skill with so much less SP than it costs.
std::string paid(Who who, int number, int less) {
    battle.state = who == her ? State::skills : State::skills_2;
    battle.fight.of[who].skill = number;
    battle.round.of[who].power = -1;
    const int cost = cost_of(who, number);
    game.party[who].sp = cost - less;
    hint = {};
    Timetable times;
    step(bit(Button::a));
    times.note();
    step(0);
    hint = {};
    return "for " + std::to_string(cost) + (less ? ", 1 too few: " : " SP: ") + times.in_short() + '\n';
}
}
TEST(Recorded, BattleMenus) {
    RecordedFile all("battle_menus");
    for (const MenuCase& one : menu_cases) {
        Training fight;
        flag(flags::first_fight) = first_lessons::over;
        battle.state = one.from;
        battle.fight.menu.revealed = 0;
        panels_arrive();
        one.prepare();
        all.add(one.name, pressing(one.keys));
    }
    for (const int form : {0, 1, 2})
        for (const Who who : {her, him}) {
            if (form && who == her) continue;
            Training fight(2);
            open_skills(who);
            flag(form_variant) = form == 2;
            if (form) create("obj_phase_dummy", 0, 0);
            for (int number = 0; number < skills_each; ++number) {
                static constexpr const char* forms[] = {"", " in his form", " in his stronger form"};
                game.party[who].hp = 450;
                flag(form_turns) = form ? 3 : 0;
                battle.fight.excalibur = battle.fight.vortex = 0;
                std::string how = paid(who, number, 1);
                game.party[who].hp = 450;
                how += paid(who, number, 0);
                battle.fight.excalibur = battle.fight.vortex = 2;
                if (who == him && form == 0) how += "after two others " + paid(who, number, 0);
                all.add(skill_name(who, number) + forms[form], how);
            }
        }
    Training fight;
    open_skills(him);
    for (const int hp : {100, 101}) {
        game.party[him].hp = hp;
        all.add("Spirit Axe with " + std::to_string(hp) + " HP", paid(him, his::spirit_axe, 0));
    }
    open_skills(her);
    create("obj_cbomb", 0, 0);
    all.add("a second bomb", paid(her, hers::cheesecake_bomb, 0));
}

namespace {
void open_panels() {
    battle.panel[static_cast<std::size_t>(HudPanel::skills)] = 0;
    battle.panel[static_cast<std::size_t>(HudPanel::support)] = 319;
}
}

// Each button in each menu of a battle, pressed three times.
TEST(Recorded, BattleCursors) {
    RecordedFile recording("battle_cursors");
    Fights fights;
    constexpr std::pair<Button, const char*> buttons[] = {
        {Button::right, "right"}, {Button::left, "left"}, {Button::down, "down"}, {Button::up, "up"},
        {Button::a, "A"},         {Button::b, "B"},       {Button::x, "X"}};
    constexpr State menus[] = {State::command,  State::codex,   State::skills,    State::items,
                               State::use,      State::support, State::command_2, State::codex_2,
                               State::skills_2, State::items_2, State::use_2,     State::support_2};
    for (const State menu : menus)
        for (const bool strong : {false, true}) {
            Outcomes outcomes;
            for (const auto& [button, name] : buttons) {
                fights.reset();
                well_equipped();
                game.dereze_here = strong || menu == State::command_2 || menu >= State::skills_2;
                if (strong) {  // full meters, the phase form is known, an enemy with an ability
                    game.story = 130;
                    for (Member& one : game.party) one.sp = one.sp_max;
                }
                Fights::begin({.enemies = {strong ? int{foes::corruptoid} : int{foes::hyperbee}}}, menu);
                if (strong) game.combo_meter = 100, flag(flags::his_meter) = 100;
                battle.fight.menu.step = strong ? ItemStep::target : ItemStep::confirm;
                battle.fight.menu.wait = 4;
                battle.round.aura_played = true;
                open_panels();
                deal_cards(her);
                battle.fight.menu.revealed = 40;
                std::string all;
                for (int i = 0; i < 3; ++i)
                    all += (i ? " | " : "") + changes([&, button = button] {
                               step(bit(button));
                               step(0);
                               open_panels();
                           });
                outcomes.add(name, all);
            }
            outcomes.write(recording, brief(static_cast<int>(menu) / 10.0) + (strong ? " with all, " : ", "));
        }
}

// What only some fights ask in their menus: A is pressed, then right and A, and so on.
TEST(Recorded, SpecialChoices) {
    RecordedFile recording("special_choices");
    Fights fights;
    auto& menu = battle.fight.menu;
    const struct {
        const char* name;
        State state;
        std::function<void()> set;
    } cases[] = {
        {"first skill", State::skills, [] { flag(flags::first_fight) = 0; }},
        {"first card", State::support, [] { flag(flags::first_fight) = first_lessons::cards; }},
        {"first attack", State::enemy_0, [] { flag(flags::first_fight) = first_lessons::attacks; }},
        {"first shield", State::enemy_0, [] { flag(flags::first_fight) = first_lessons::shield; }},
        {"tactics ring", State::support, [] { flag(flags::tactics_worn) = 1; }},
        {"tactics ring, him", State::support_2, [] { flag(flags::tactics_worn) = 1; }},
        {"lock-on", State::support, [&] { menu.locking = true, menu.lock_rounds = 2; }},
        {"lock-on, him", State::support_2, [&] { menu.locking = true, menu.lock_rounds = 3; }},
        {"reload", State::support, [&] { menu.reload = true; }},
        {"no card", State::support, [&] { menu.card = 3; }},
        {"combo", State::skills, [] { game.combo_meter = 100; }},
        {"sealed", State::skills, [] { battle.fight.of[her].sealed[2] = 0; }},
        {"cake lies there", State::skills,
         [] {
             battle.fight.of[her].skill = hers::cheesecake_bomb;
             create("obj_cbomb", 400, 300);
         }},
        {"full SP", State::command, [] { game.heroine().sp = 100, battle.round.of[her].row = Commands::charge; }},
        {"full SP, him", State::command_2, [] { game.dereze().sp = 100, battle.round.of[him].row = Commands::charge; }},
        {"charge", State::command, [] { battle.round.of[her].row = Commands::charge; }},
        {"item used", State::items, [] { battle.round.item_used = true; }},
        {"no such item", State::items, [] { stock(0) = 0; }},
        {"phase form", State::skills_2, [] { game.story = story::rozir_beaten, flag(form_menu) = form_menu_open; }},
        {"both phase forms", State::skills_2,
         [] { game.story = story::station_saved, flag(form_menu) = form_menu_open; }},
    };
    for (const auto& [name, state, set] : cases) {
        fights.reset();
        well_equipped();
        game.dereze_here = true;
        Fights::begin({.enemies = {foes::hyperbee}}, state);
        deal_cards(her);
        battle.round.aura_played = true;
        menu.revealed = 40;
        set();
        std::string all;
        for (const Button button :
             {Button::x, Button::right, Button::a, Button::right, Button::a, Button::a, Button::b})
            all += changes([&] {
                       open_panels();
                       step(bit(button));
                       for (int i = 0; i < 6; ++i) step(0);
                   }) +
                   (button == Button::b ? "" : " | ");
        recording.add(name, all);
    }
}

// Each skill with just enough SP and with one too few, in each form of Dereze.
TEST(Recorded, SkillsChosen) {
    RecordedFile recording("skills_chosen");
    Fights fights;
    for (const Who who : {her, him})
        for (int form = 0; form <= (who == him ? 2 : 0); ++form)
            for (int number = 0; number < skills_each; ++number) {
                std::string all;
                for (const int lacks : {0, 1}) {
                    fights.reset();
                    well_equipped();
                    game.dereze_here = true;
                    game.story = 130;
                    Fights::begin({.enemies = {foes::hyperbee}}, who == her ? State::skills : State::skills_2);
                    if (form) create("obj_phase_dummy", 0, 0);
                    flag(form_variant) = form == 2;
                    flag(form_turns) = form;
                    battle.fight.of[who].skill = number;
                    battle.fight.excalibur = 2;
                    Member& me = game.party[who];
                    me.hp = 101 - lacks;
                    me.sp = cost_of(who, number) - lacks;
                    open_panels();
                    const std::string chosen = changes([] { step(bit(Button::a)); });
                    all += (lacks ? " | " : "") + chosen + (battle.fight.excalibur ? ", excalibur goes on" : "");
                }
                recording.add(skill_name(who, number) + (form ? " in form " + std::to_string(form) : ""), all);
            }
}

// Each item for each member who stands or has fallen: what the menu says.
TEST(Recorded, ItemsChosen) {
    RecordedFile recording("items_chosen");
    Fights fights;
    Outcomes outcomes;
    for (int item = 0; item < first_equipment; ++item)
        for (const Who who : {her, him})
            for (const bool fallen : {false, true}) {
                fights.reset();
                well_equipped();
                game.dereze_here = true;
                for (Member& one : game.party) one.hp = 50;
                Fights::begin({.enemies = {foes::hyperbee}}, who == her ? State::items_2 : State::items);
                if (fallen) game.party[who].hp = 0;
                battle.fight.menu.item = item;
                battle.fight.menu.receiver = who;
                outcomes.add(std::to_string(item) + (who == her ? " her" : " him") + (fallen ? " fallen" : ""),
                             changes([] {
                                 for (int i = 0; i < 2; ++i) step(bit(Button::a)), step(0);
                             }));
            }
    outcomes.write(recording, "");
}

// ---- the tables of skills, combos and cards

TEST(Recorded, SkillTables) {
    RecordedFile all("skill_tables");
    Training fight;
    for (const Who who : {her, him})
        for (int number = 0; number < skills_each; ++number) {
            std::string how = std::to_string(cost_of(who, number)) + " SP", said;
            for (int level = 1; level <= 4; ++level) {
                game.skill_level[who][static_cast<std::size_t>(number)] = level;
                const std::string words = skill_text(who, number);
                how += "; " + brief(power_of(who, number)) + (words == said ? "" : ": " + words);
                said = words;
            }
            all.add(skill_name(who, number), how);
        }
    for (int combo = 0; combo < combo_count(); ++combo) {
        std::string how = brief(combo_power(combo)) + ": " + combo_text(combo);
        for (const std::string& skill : combo_recipe(combo)) how += "; " + skill;
        all.add(combo_name(combo), how);
    }
    for (const int shown : {5, 6, 7}) {
        flag(flags::combo_quest) = flags::quest_open;
        flag(flags::combos_shown) = shown;
        Timetable times;
        count_combo(combos::tavi_force);
        learn_combo(combos::tavi_force);
        learn_combo(combos::tavi_overdrive);
        times.note();
        all.add("a combo after " + std::to_string(shown) + " for the quest", times.in_short());
    }
    for (settings.language = english; settings.language <= japanese; settings.language += japanese)
        for (int card = 0; card < support_skills; ++card) {
            std::string how;
            for (int level = 1; level <= (card < first_red ? 5 : 1); ++level)
                how += std::to_string(support_price(card, level)) + ": " + support_text(card, level) + '\n';
            all.add(support_name(card), how);
        }
    settings.language = english;
}
