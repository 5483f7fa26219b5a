#include "scenes/runner.h"

#include <algorithm>
#include <map>
#include <ranges>

#include "core/audio.h"
#include "core/chapters.h"
#include "core/labels.h"
#include "core/later.h"
#include "core/state.h"
#include "core/step_order.h"
#include "overworld/heroine.h"
#include "painting/paint.h"
#include "runtime/log.h"
#include "runtime/world.h"
#include "scenes/overlays.h"
#include "scenes/placed.h"

const The<Runner> runner = "obj_cutscene_control";

namespace {
std::span<const Trigger> rules;
std::map<int, Scenes::Numbered>& numbered() {
    static std::map<int, Scenes::Numbered> all;
    return all;
}
bool due(const Trigger& rule) {
    if (!rule.holds()) return false;
    const bool can_wait = rule.when.story.high > story::disguised.high;
    if (disguised() && !rule.disguised && can_wait) return false;
    if (scene(rule.scene)) return true;
    complain_once("scene " + std::to_string(rule.scene) + " is due, but not written yet");
    return false;
}
}

Triggers::Triggers(std::span<const Trigger> list) {
    if (!rules.empty()) mistake([] { return "there are two lists of triggers, and no order between them"; });
    rules = list;
}
std::span<const Trigger> triggers() { return rules; }
Scenes::Scenes(std::initializer_list<Numbered> list) {
    for (const Numbered& one : list)
        if (!numbered().try_emplace(one.number, one).second)
            mistake([number = one.number] {
                return "scene " + std::to_string(number) + " is written twice; " +
                       std::to_string(numbered().rbegin()->first + 1) + " is free";
            });
}
const Sequence* scene(int number) {
    const auto at = numbered().find(number);
    return at == numbered().end() ? nullptr : &at->second.script;
}

void Runner::start() {
    depth = -4444;
    scene.owner = Handle(*this);
}

void Runner::step() {
    if (exists("obj_game_reset")) return finish();
    const auto freeze = [&] {
        const auto fights = [&](const Trigger& rule) { return rule.scene == event && rule.fights; };
        if (game.mode == Mode::battle && std::ranges::any_of(rules, fights)) return;
        if (game.mode == Mode::free && !game.suit_on) heroine->stop();  // else she would march on the spot
        game.mode = Mode::frozen;
    };
    if (active()) freeze();
    for (std::size_t i = rules.size(); i-- > 0;) {  // clang 14 has no std::views::reverse
        const Trigger& rule = rules[i];
        if (!due(rule)) continue;
        if (event != rule.scene || !scene.running()) scene.play(*::scene(rule.scene));
        event = rule.scene;
        rule.always(scene);
        if (rule.first && !set_up) {
            rule.first(scene);
            set_up = true;
        }
        freeze();
        break;  // those before it wait
    }
    if (!active()) return;
    scene.step(numbered().at(event).cues);
    if (!scene.running()) {
        event = 0;
        set_up = false;
    }
}
void Runner::play(int number) {
    const Sequence* script = ::scene(number);
    if (!script) return;
    event = number;
    scene.play(*script);
    game.mode = Mode::frozen;
}
void Runner::finish() {
    scene.stop();
    event = 0;
    set_up = false;
}

void Runner::draw_screen(Painter& paint) const {
    if (still_picture) paint.sprite("astro_scene", 0, 160, 90, {0.5, 0.5});
    const auto cover = [&](std::uint32_t colour, double alpha) {
        if (alpha > 0) paint.rectangle(0, 0, 320, 180, colour, alpha);
    };
    cover(0x2816c2, red);
    cover(0xffffff, white);
    cover(0, black);
    if (saves.shown) saves.draw(paint);
    if (tutorial > 0) lesson_card(paint, phase_rage_card, 90, tutorial);
    if (mission_banner > off_screen) {
        constexpr int at_the_beach = 10608, elsewhere = 10425;
        const TextLook look = loud(Letters::battle_yellow, Side::centre, Side::top, active() ? 0.75 : 1);
        paint.text(text(active() ? at_the_beach : elsewhere), mission_banner, 90, look);
    }
}

namespace {
const Types types{row<Runner>("obj_cutscene_control", step_order::early, in_all_rooms)};

const bool ready = [] {
    later.scene_due = [] {
        return runner->active() || placed_scene_plays() || taken_over() || std::ranges::any_of(rules, due);
    };
    later.seen_of_room = [] {
        return (1 - runner->black) * (1 - runner->white) * (1 - runner->red) * seen_through_covers();
    };
    return true;
}();
}
