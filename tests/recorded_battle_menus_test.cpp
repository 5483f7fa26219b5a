#include <functional>
#include <string>

#include "battle/combos/combo.h"
#include "battle/engine/form.h"
#include "battle/prompts/prompts.h"
#include "battle/skills/table.h"
#include "battle/use_item.h"
#include "core/hints.h"
#include "core/settings.h"
#include "items/items.h"
#include "recorded_battle.h"

// What the menus of a battle, its items, its prompts and its HUD answer and show.

namespace {
// A frame in which only prompts, menus and sounds move.
void listen(unsigned buttons) {
    hold(buttons);
    device::sample();
    input.sample();
}
std::string numbered(const char* what, int number) { return what + (' ' + std::to_string(number)); }
std::string lines(const std::vector<std::pair<std::string, std::string>>& all) {  // equal answers in one line
    std::vector<std::pair<std::string, std::string>> merged;
    for (const auto& [when, how] : all) {
        const auto at = std::ranges::find(merged, how, &std::pair<std::string, std::string>::second);
        if (at == merged.end())
            merged.emplace_back(when, how);
        else
            at->first += ", " + when;
    }
    std::string text;
    for (const auto& [when, how] : merged) text += when + ": " + how + '\n';
    return text;
}
}

// ---- items

namespace {
struct State_ {
    const char* name;
    double hp, sp;  // shares of all
};
constexpr State_ states[] = {{"hurt", 0.5, 0.5}, {"HP full", 1, 0.5}, {"SP full", 0.5, 1}, {"full", 1, 1},
                             {"nearly full", 0.99, 0.99}, {"fallen", 0, 0.5}};
}
TEST(Recorded, Items) {
    Recording all("items");
    Arena arena;
    const Game before = game;
    for (int cell = 0; cell < item_cells; ++cell)
        for (const Mode mode : {Mode::battle, Mode::free}) {
            std::vector<std::pair<std::string, std::string>> answers;
            for (const bool alone : {false, true})
                for (const State_& state : states)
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
                        std::string how;
                        if (cell < first_equipment) stock(cell) = 3;
                        for (int time = 1; time <= 2; ++time) {
                            forget_sounds();
                            hint = {};
                            Diary diary;
                            const bool used = use_item(cell, who);
                            advance_sounds();
                            diary.note();
                            const std::string now = diary.in_short() + (used ? "" : " (not used)");
                            if (time == 2 && how == now) continue;
                            how += (time == 2 ? "; again: " : "") + now;
                        }
                        answers.emplace_back(std::string(alone ? "alone " : who == her ? "she " : "he ") + state.name,
                                             how);
                    }
            all.add(text(item_name(cell)) + (mode == Mode::battle ? " in battle" : " elsewhere") +
                        (for_one_member(cell, mode == Mode::battle) ? ", for one" : ""),
                    lines(answers));
        }
    game = before;
    hint = {};
}

// ---- prompts

namespace {
template <class P>
void judge(Recording& all, const std::string& name, P (*make)(), int most = 400) {
    const auto fresh = [&] {
        rng.seed(3);
        forget_sounds();
        battle.hand = 0;
        listen(0);
        return make();
    };
    Film film;
    Film words;
    unsigned right = 0;
    // What comes of it if `press` says the buttons of each frame.
    const auto play = [&](const auto& press, bool filmed) {
        P prompt = fresh();
        const OpenPrompt open(prompt);
        std::string hits;
        Diary diary;
        int frame = 0;
        for (bool over = false; !over && frame < most;) {
            ++frame;
            listen(press(prompt, frame));
            prompt.hit = false;
            over = prompt.step();
            advance_sounds();
            diary.note();
            if (prompt.hit) hits += ' ' + std::to_string(frame);
            if (filmed && frame % 3 == 0) film.look(Sketch::screen());
        }
        return std::pair{"result " + std::to_string(prompt.result), diary.told() + "hits:" + hits + '\n'};
    };
    const auto told = [](const std::pair<std::string, std::string>& how) { return how.first + '\n' + how.second; };
    film.know(Sketch::screen());
    const Film plain = film;
    Chapter chapter{all, name};
    const auto perfect = [&](const P& prompt, int frame) {
        const unsigned wanted = prompt.wants();
        if (!right) right = wanted;
        return frame % 2 ? wanted : 0;
    };
    std::string how = told(play(perfect, true));
    chapter.add(", answered", how + film.told());
    Film seen = film;
    film = plain;
    film.know(seen);
    how = told(play([](const P&, int frame) { return frame == 70 ? bit(Button::a) | bit(Button::up) : 0u; }, true));
    chapter.add(", A and up at 70", how + film.told());
    film = plain;
    film.know(seen);
    how = told(play([&](const P&, int frame) { return frame % 20 == 0 ? all_buttons & ~right & 0xff : 0u; }, true));
    chapter.add(", all but the right button", how + film.told());
    // The right button once, in each frame.
    std::vector<std::pair<std::string, std::string>> once;
    std::string last;
    int from = 1;
    for (int at = 1; at <= most; ++at) {
        const std::string now = at < most ? play([&](const P&, int frame) { return frame == at ? right : 0u; }, false).first : "";
        if (now == last) continue;
        if (!last.empty()) once.emplace_back(std::to_string(from) + '-' + std::to_string(at - 1), last);
        last = now;
        from = at;
    }
    chapter.add(", the right button once at", lines(once));
}
}
TEST(Recorded, Prompts) {
    Recording all("prompts");
    Arena arena;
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
