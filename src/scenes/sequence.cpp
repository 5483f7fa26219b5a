#include "scenes/sequence.h"

#include <algorithm>
#include <utility>

#include "core/flags.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "overworld/heroine.h"
#include "runtime/log.h"
#include "runtime/world.h"
#include "scenes/runner.h"

const Row* Sequence::at(int time) const {
    const auto found = std::ranges::find(rows, time, &Row::time);
    return found == rows.end() ? nullptr : &*found;
}

int missing_figures = 0;
// True while a text box or a fade-in stops the clocks of all scenes.
static bool clocks_stand() { return talking() || exists("obj_fade_in"); }
bool somebody_missing(const std::string& place) {
    complain_once("a scene did not find whom it waits for at " + place);
    ++missing_figures;
    heroine->stop();  // the heroine may have been walking towards the missing figure
    return true;
}

static bool covered(double& now, double cover, double pace) {
    const bool there = same(now, cover);
    now = there ? cover : step_to(now, cover, pace);
    return there;
}
bool faded(double cover, double pace) { return covered(runner->black, cover, pace); }
bool whitened(double cover, double pace) { return covered(runner->white, cover, pace); }

Pause beat(int frames, const char* file, int line) {
    return {[frames]() mutable { return !clocks_stand() && --frames <= 0; }, true, file, line};
}
Pause fade(double cover, double pace, const char* file, int line) {
    return {[cover, pace] { return faded(cover, pace); }, true, file, line, somebody_missing};
}
Script<int> heard(int frames, const char* file, int line) {
    co_await next;
    co_await beat(frames, file, line);
    co_return game.choice;
}
Script<int> Scene::say(int before, Pages pages, int after, const char* file, int line) {
    co_await beat(before, file, line);
    talk(pages, false, speaker);
    co_return co_await heard(after, file, line);
}

void Scene::play(Sequence sequence) {
    stop();
    script = sequence;
    made = {};
    moved_ = called_early_ = false;
    if (!sequence.script) return;
    game.choice = 0;
    performance_ = Performance(sequence.script(*this));
}
void Scene::stop() {
    script = {};
    clock = wait = 0;
    performance_ = {};
    ++changes_;
}
std::string Scene::place() const { return performance_ ? performance_.place() : std::to_string(clock); }
const Row* Scene::row() const { return script.at(clock); }
bool Scene::awaits(Kind whom) const {
    const Row* now = row();
    return now && now->whom && is_a(whom, now->whom);
}
bool Scene::waited(int frames) {
    if (++wait < frames) return false;
    wait = 0;
    return true;
}

void Scene::end_wait() {
    const Row* now = row();
    called_early_ = !now || !now->whom;  // true: the figure has called go_on() before the scene waits for it
    if (!called_early_) step_on();
}
// If the script has a row for this time, the row acts before the clock goes on.
void Scene::step_on() {
    ++clock;
    moved_ = row() != nullptr;
}
void Scene::step(Cues while_they_talk) {
    for (const Cue& one : while_they_talk)
        if (text_box && text_box->opens(one.text)) one.act(*this);
    if (!script) return;
    if (performance_) return step_script();
    const Row* now = row();
    const bool held = now && now->what != Row::says && now->what != Row::passes;
    bool arrived =
        std::exchange(moved_, false);  // true: the clock has just changed; talks and passing rows act only then
    if (!held && !arrived && !clocks_stand()) {
        ++clock;
        arrived = true;
        now = row();
    }
    if (!now) return;
    const int before = changes_;  // a row may end the scene or play something else
    switch (now->what) {
        case Row::says:
            if (!arrived) break;
            if (talking()) {  // another text box is open: this talk waits until it closes
                moved_ = true;
                break;
            }
            called_early_ = false;
            now->act(*this);
            talk(now->pages, false, speaker);
            text_box->unseen = now->unseen;
            break;
        case Row::passes:
            if (arrived) now->act(*this);
            break;
        case Row::ends: return end(now->ending);
        case Row::beats:
            if (wait == 0) now->act(*this);
            if (changes_ == before && waited(now->frames)) step_on();
            break;
        case Row::holds: {
            const auto missed_before = missed;
            bool over = now->cover >= 0 ? faded(now->cover, now->pace) : now->until && now->until(*this);
            // A figure without code never calls go_on().
            if (now->whom && exists(now->whom) && !has_code(now->whom)) over = true;
            if (now->whom && std::exchange(called_early_, false)) over = true;
            if (!over && (missed != missed_before || (now->whom && !exists(now->whom))))
                over = somebody_missing(place());
            if (!over || changes_ != before) break;
            now->act(*this);
            if (changes_ != before) break;
            step_on();
            wait = 0;
            break;
        }
        case Row::acts:
            now->act(*this);
            if (changes_ == before) step_on();
    }
}

void Scene::step_script() {
    if (!clocks_stand()) ++clock;
    if (clock < 1) return;
    const int before = changes_;
    Performance now = std::exchange(performance_, {});  // the script may end its own scene or begin another
    const bool over = now.step(true);
    if (changes_ != before) return;
    if (over) return end();
    performance_ = std::move(now);
}

void Scene::end(Ending how) {
    if (how.story >= 0) game.story = how.story;
    if (how.objective >= 0) game.objective = how.objective;
    if (how.flag > 0) flag(how.flag) = how.value;
    if (!how.frozen) game.mode = Mode::free;
    stop();
}
