#include "scenes/answers.h"

#include <algorithm>
#include <utility>

#include "core/input.h"
#include "core/later.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "overworld/floor.h"
#include "overworld/heroine.h"
#include "runtime/world.h"

const Speech* Talks::now() const {
    const auto at = std::find_if(begin(), end(), [](const Speech& one) { return one.when.holds(); });
    return at == end() ? nullptr : &*at;
}

void Answerer::step() {
    if (rests > 0 && game.mode == Mode::free) --rests;
    scene.step();
}
void Answerer::play(const Sequence& script, Sprite speaker) {
    heroine->stop();
    game.mode = Mode::frozen;
    scene.owner = *this;
    scene.speaker = speaker;
    scene.play(script);
}
void Answerer::say(const std::vector<Page>& pages) {
    if (pages.empty()) return;
    heroine->stop();
    game.mode = Mode::frozen;
    talk(pages, true);
}
void Answerer::leave() {
    destroy(body);
    destroy(*this);
    if (scene.running()) scene.end();
}

double Answerer::hides_behind() const { return std::max(game.suit_on ? 28.0 : 17.0, info(sprite).y - 11); }
void Answerer::stay_in_sight(double before) {
    // True if the heroine stepped away in the last frame. The talk may have ended since then.
    const bool stepped = std::exchange(steps_back, false);
    if ((!talking() && !stepped) || heroine->posing) return;
    const double behind = hides_behind(), down = heroine->y - y, aside = heroine->x < x ? -1 : 1;
    const double wide = std::max(14.0, 0.4 * info(sprite).width);
    const bool hides = std::fabs(heroine->x - x) < wide && down > -behind && down < before;
    const Vec her{heroine->x, heroine->y};
    const auto wall = [](Vec there) { return blocked(*heroine, there.x, there.y, "obj_wall_base"); };
    Vec step{0, down < 0 ? -1.0 : 1.0};
    for (const double past : {aside, -aside})  // if a wall blocks this step, try one to the side
        if (const Vec beside{x + past * wide, her.y};
            wall(her + step) && !wall(beside) && clear_between(her, beside, wall)) {
            step = {past, 0};
            break;
        }
    steps_back = talking() && hides && !wall(her + step);
    if (steps_back) {
        heroine->x += step.x;
        heroine->y += step.y;
        heroine->rate = 1;
    } else if (stepped) {
        heroine->stop();
    }
}

// The direction in which the heroine looks, in degrees: 0 is right, 90 up.
static double looks() {
    for (double way = 0; way < 360; way += 45)
        if (heroine->sprite == facing(way)) return way;
    return 270;
}
static Vec way_to(const Box& box, Vec from) {
    return {std::clamp(from.x, box.left, box.right) - from.x, std::clamp(from.y, box.top, box.bottom) - from.y};
}

static Box solid_box(const Answerer& it) { return box_of(it.body ? *it.body : static_cast<const Instance&>(it)); }
static Vec hand() { return Vec{heroine->x, heroine->y - 2} + along(Answerer::arm, looks()); }

Answerer* whom_she_asks() {
    const Box feet = box_of(*heroine);
    const Vec hand = ::hand();
    const double way = looks(), up = way > 0 && way < 180 ? Answerer::from_below : Answerer::arm;
    Answerer* nearest = nullptr;
    double best = 0;
    for (const Handle one : everything()) {
        auto* it = one.as<Answerer>();
        if (!it || it->scene.running()) continue;
        const Box solid = solid_box(*it);
        // She can ask again from where she has stepped back to.
        const double down =
            it->somebody ? std::max(Answerer::arm, solid.top - it->y + it->hides_behind()) : Answerer::arm;
        if (feet.right <= solid.left - Answerer::arm || feet.left >= solid.right + Answerer::arm ||
            feet.bottom <= solid.top - down || feet.top >= solid.bottom + up + it->further)
            continue;
        const double far = length(way_to(solid, hand));
        const bool sooner = !nearest || (it->takeable == nearest->takeable ? far < best : it->takeable);
        if (!sooner || !it->listens()) continue;
        nearest = it;
        best = far;
    }
    return nearest;
}
static void ask_around() {
    if (!input.pressed(Button::a) || game.mode != Mode::free || requested_room() || talking()) return;
    Answerer* nearest = whom_she_asks();
    if (!nearest || nearest->rests > 0) return;
    const Box solid = solid_box(*nearest);
    const double towards = direction(way_to(solid, {heroine->x, heroine->y}));
    const bool looks_away = way_to(solid, hand()) != Vec{} && towards >= 0;
    if (nearest->somebody && looks_away) heroine->sprite = facing(snap(towards, 90));
    heroine->asked = *nearest;
    nearest->rests = Answerer::rest;
    nearest->answer();
}

static const bool ready = [] {
    later.ask_around = ask_around;
    return true;
}();
