#include "dialogue/runner.h"

#include <algorithm>

#include "core/audio.h"
#include "core/fonts.h"
#include "core/later.h"
#include "core/settings.h"
#include "core/texts.h"
#include "runtime/log.h"
#include "runtime/paint.h"
#include "runtime/world.h"

const The<Runner> runner = "obj_cutscene_control";

namespace {
std::vector<const SceneRule*>& rules() {
    static std::vector<const SceneRule*> all;
    return all;
}
std::vector<Arrival>& arrivals() {
    static std::vector<Arrival> all;
    return all;
}
bool holds(const SceneRule& rule) { return rule.when.holds() && (!rule.also || rule.also()); }
bool written(const SceneRule& rule) {
    if (rule.script) return true;
    log_once("scene " + std::to_string(rule.event) + " is due, but not written yet");
    return false;
}
}

SceneRules::SceneRules(std::span<const SceneRule> list) {
    for (const SceneRule& rule : list) rules().push_back(&rule);
    std::ranges::stable_sort(rules(), {}, &SceneRule::event);
}
std::vector<const SceneRule*> scene_rules() { return rules(); }
Arrivals::Arrivals(std::span<const Arrival> list) { arrivals().insert(arrivals().end(), list.begin(), list.end()); }

void Runner::start() {
    depth = -4444;
    scene.owner = Handle(*this);
}

void Runner::step() {
    if (exists("obj_game_reset")) return finish();
    const auto fighting = [&] {
        return game.mode == Mode::battle && std::ranges::any_of(rules(), [&](const SceneRule* rule) { return rule->event == event && rule->fights; });
    };
    if (active() && !fighting()) game.mode = Mode::frozen;
    for (const SceneRule* rule : rules()) {
        if (!holds(*rule) || !written(*rule)) continue;
        event = rule->event;
        if (scene.script != rule->script) scene.play(*rule->script, scene.clock);
        if (!set_up) rule->first(scene), set_up = true;
        rule->always(scene);
        if (!fighting()) game.mode = Mode::frozen;
    }
    if (!active()) return;
    scene.step();
    if (!scene.running()) event = 0, set_up = false;
}
void Runner::finish() {
    scene.stop();
    event = 0;
    set_up = battle_won = false;
}

void Runner::draw_screen(Painter& paint) const {
    if (still_picture) paint.sprite("astro_scene", 0, 160, 90, {0.5, 0.5});
    const auto cover = [&](std::uint32_t colour, double alpha) {
        if (alpha > 0) paint.rectangle(0, 0, 320, 180, colour, alpha);
    };
    cover(0x2816c2, red);
    cover(0xffffff, white);
    cover(0, black);
    if (tutorial > 0) {
        paint.sprite("spr_tutorials_blank", 3, 160, 90, {.alpha = tutorial});
        const auto line = [&](const std::string& words, double x, double y, std::uint32_t colour, double scale = 0) {
            TextLook look = small(colour, Side::centre);
            look.alpha = tutorial;
            if (scale > 0) look.xscale = look.yscale = scale;
            paint.text(words, x, y, look);
        };
        line(text(9752) + "_x4", 186, 80, 3330191);
        line(text(9753) + "_2" + text(10302), 186, 88, 4531150);
        line(text(9754), 186, 96, 0xffffff);
        line(text(9755), 186, 104, 4531150);
        line(text(10406), 160, 53, 0xffffff);
    }
    if (mission_banner != 0)
        paint.text(text(10608), mission_banner, 90,
                   {.font = &font(Letters::battle_yellow), .across = Side::centre, .xscale = 0.75, .yscale = 0.75});
}

namespace {
const Types types{row<Runner>("obj_cutscene_control", 1, true)};

const bool ready = [] {
    later.scene_due = [] {
        if (runner->active()) return true;
        for (const SceneRule* rule : rules())
            if (holds(*rule) && written(*rule)) return true;
        return std::ranges::any_of(arrivals(), [](const Arrival& one) {
            if (!one.when.holds()) return false;
            if (!has_code(one.scene)) return log_once(one.scene.text() + " would take over, but is not written yet"), false;
            return exists(one.scene);
        });
    };
    return true;
}();
}
