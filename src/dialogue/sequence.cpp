#include "dialogue/sequence.h"

#include <algorithm>

#include "core/state.h"
#include "dialogue/runner.h"
#include "dialogue/text_box.h"
#include "runtime/log.h"
#include "runtime/maths.h"
#include "runtime/world.h"

const Row* Sequence::at(int time) const {
    const auto found = std::ranges::find(rows, time, &Row::time);
    if (found != rows.end()) return &*found;
    return base ? base->at(time) : nullptr;
}

bool clocks_stand() { return talking() || exists("obj_fade_in"); }

void Scene::play(const Sequence& sequence, int from) {
    script = &sequence;
    clock = from;
    wait = 0;
    moved_ = false;
}
void Scene::stop() {
    script = nullptr;
    clock = wait = 0;
}
const Row* Scene::row() const { return script ? script->at(clock) : nullptr; }
bool Scene::waited(int frames) {
    if (++wait < frames) return false;
    wait = 0;
    return true;
}

void Scene::step() {
    if (!script) return;
    const Row* now = row();
    const bool held = now && (now->kind == Row::acts || now->kind == Row::holds);
    bool arrived = moved_;  // talks and passing rows act only when their value is reached
    moved_ = false;
    if (!held && !arrived && !clocks_stand()) {
        ++clock;
        arrived = true;
    }
    do {
        again_ = false;
        now = row();
        if (!now) return;
        const int before = clock;
        switch (now->kind) {
            case Row::says:
                if (arrived) talk(now->pages, frees, speaker);
                break;
            case Row::passes:
                if (arrived) now->act(*this);
                break;
            case Row::acts:
                now->act(*this);
                if (clock == before && script && !moved_) ++clock;
                break;
            case Row::holds: {
                const auto asked = missed;
                bool over = now->cover >= 0 ? faded(now->cover, now->pace) : now->until && now->until(*this);
                if (!over && missed != asked) {
                    log_once("a scene did not find whom it waits for at " + std::to_string(clock));
                    over = true;
                }
                if (!over || clock != before || moved_) break;
                now->act(*this);
                if (clock == before && script && !moved_) ++clock, wait = 0;
                break;
            }
        }
        arrived = true;
    } while (again_ && script);
}

void Scene::end(Ending how) {
    if (how.story >= 0) game.story = how.story;
    if (how.objective >= 0) game.objective = how.objective;
    if (how.flag > 0) flag(how.flag) = how.value;
    if (!how.frozen) game.mode = Mode::free;
    stop();
}

bool faded(double cover, double pace) {
    if (same(runner->black, cover)) return runner->black = cover, true;
    runner->black = step_to(runner->black, cover, pace);
    return false;
}
bool whitened(double cover, double pace) {
    if (same(runner->white, cover)) return runner->white = cover, true;
    runner->white = step_to(runner->white, cover, pace);
    return false;
}
bool walk_to(Instance& who, double x, double y, double speed, double near) {
    const Vec way{x - who.x, y - who.y};
    if (length(way) <= near) return true;
    const Vec step = with_length(way, std::min(speed, length(way)));
    who.x += step.x;
    who.y += step.y;
    return false;
}
bool walk_x(Instance& who, double x, double speed) { return who.x == x || (who.x = step_to(who.x, x, speed), false); }
bool walk_y(Instance& who, double y, double speed) { return who.y == y || (who.y = step_to(who.y, y, speed), false); }
bool pan(double x, double y, double speed) {
    if (runner->x == x && runner->y == y) return true;
    runner->x = step_to(runner->x, x, speed);
    runner->y = step_to(runner->y, y, speed);
    return false;
}
static void bubble(Instance& who, Kind kind) { create(kind, who.x + 2, who.y - 36, -8000); }
void exclaim(Instance& who) { bubble(who, "obj_exclamation"); }
void ponder(Instance& who) { bubble(who, "obj_dotdotdot"); }
void smile(Instance& who) { bubble(who, "obj_smile"); }
