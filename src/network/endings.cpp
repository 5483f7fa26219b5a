#include "core/audio.h"
#include "core/chapters.h"
#include "core/flags.h"
#include "core/input.h"
#include "core/labels.h"
#include "core/state.h"
#include "core/step_order.h"
#include "doors/dive.h"
#include "network/avatar.h"
#include "network/run.h"
#include "painting/paint.h"
#include "runtime/world.h"

// How a dive ends: all enemies are defeated, all lives are lost, or Viriv leaves by the exit of network 2. Then the
// game goes on with the heroine, where she stood when the dive began.
namespace {
void keep_time() {
    const RunTime now = time_now(), best = best_time(run->level->number);
    if (best.frames != 0 && now.frames > best.frames) return;
    best.frames = now.frames;
    best.minutes = now.minutes;
    best.seconds = now.seconds;
    best.rest = now.rest;
}
// If all four relays are switched on, this brings Copernicus back to normal before the heroine can see the town again.
void wake_copernicus() {
    constexpr Range repairs{story::relays_to_repair, story::relays_up - 1};
    if (run->level->number != network::relays || !repairs.has(game.story)) return;
    for (int relay = 0; relay < 4; ++relay)
        if (flag(flags::first_relay + relay) != 1) return;
    flag(flags::relays_back) = 1;
    game.story = story::relays_up;
    game.objective = objectives::to_the_observatory;
}

struct Finish : Instance {
    enum { waiting, reading, rising, gone } stage = waiting;
    int frames = 0, page = 0;
    std::uint64_t page_since = 0;
    Handle light;

    bool mine() const { return run->ending != Outcome::none && (run->ending == Outcome::failed) == is("obj_getded"); }
    int pages() const { return run->ending == Outcome::failed ? 1 : static_cast<int>(run->level->cleared.size()); }
    void step() override {
        if (!mine()) return;
        if (stage == waiting && run->ending == Outcome::left)
            rise();
        else if (stage == waiting)
            wait();
        if (stage == reading)
            read();
        else if (stage == rising && grown(light, 3)) {
            stage = gone;
            frames = 0;
            viriv->gone = true;
        } else if (stage == gone)
            leave();
    }
    void wait() {
        constexpr int breath = 60;
        if (frames++ < breath) return;
        sound("snd_network_dialogue_start");
        stage = reading;
        page_since = frames_run();
    }
    void read() {
        const bool failed = run->ending == Outcome::failed;
        if (!input.pressed(Button::a) && (failed || !input.pressed(Button::b))) return;
        if (!failed) sound("snd_network_dialogue_next");
        page_since = frames_run();
        if (++page < pages()) return;
        if (!failed) keep_time();
        rise();
    }
    void rise() {
        light = beam("obj_divebeam", run->look.beam);
        stage = rising;
    }
    void leave() {
        constexpr int pause = 90;
        if (++frames < pause || light || requested_room()) return;
        if (const int done = run->level->done; run->ending == Outcome::cleared && done && flag(done) == 0)
            flag(done) = 1;
        wake_copernicus();
        surface();
    }
    void draw(Painter&) const override {}
    void draw_screen(Painter& paint) const override {
        if (stage != reading) return;
        const int words = run->ending == Outcome::failed ? run->level->failed : run->level->cleared[page];
        run->draw_words(paint, words, page_since);
    }
};
const Types types{row<Finish>("obj_levelclear_1", step_order::end_of_dive),
                  row<Finish>("obj_getded", step_order::end_of_dive)};
}
