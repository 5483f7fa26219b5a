#include "core/boot.h"

#include "core/audio.h"
#include "core/depths.h"
#include "core/input.h"
#include "core/settings.h"
#include "core/state.h"
#include "core/step_order.h"
#include "painting/paint.h"
#include "runtime/log.h"
#include "runtime/maths.h"
#include "runtime/world.h"

namespace {
constexpr The<> splash = "obj_splash";
constexpr SoundGroup groups[] = {SoundGroup::music, SoundGroup::effect, SoundGroup::voice};
bool all_loaded() { return loaded(groups[0]) && loaded(groups[1]) && loaded(groups[2]); }

struct StartTransition : Instance {
    void start() override {
        log("Start_Transition");
        alarm = 30;
    }
    void ring() override { go_to("rm_splash"); }
};

struct AudioLoader : Instance {
    bool logged = false;
    void start() override {
        log("Splash Screen");
        log(system_language);
    }
    void step() override {
        for (const SoundGroup group : groups) load(group);
        if (logged || !all_loaded()) return;
        logged = true;
        log("Audio Loaded!");
        splash->visible = true;
    }
};

// The poster behind the studio's logo. A press of A or B makes the logo fade at once.
struct Poster : Instance {
    bool skip = false;
    void step() override {
        if (input.pressed(Button::a) || input.pressed(Button::b)) skip = true;
        if (!exists("obj_brightfen_games") && all_loaded()) go_to("titlescreen");
    }
};
constexpr The<Poster> poster = "obj_poster_1";

struct StudioLogo : Instance {
    int frames = 0;
    void start() override { depth = depths::curtain; }
    void animation_end() override { pose(sprite, info(sprite).frames - 1, 0); }
    void step() override {
        if (!poster) return;
        if (poster->skip || ++frames > 240) alpha -= 0.02;
        if (alpha < 0.04 + 1e-6) destroy(*this);
    }
    void draw(Painter& paint) const override {
        paint.rectangle(view.x, view.y, view.width, view.height, 0x0f0607, alpha);
        paint.instance(*this);
    }
};

// Ends the running game and starts the program again from its first room.
struct Reset : Instance {
    void start() override {
        game.mode = Mode::locked;
        music_mode = MusicMode::nobody;
        silence();
    }
    void step() override {
        if (room() != "rm_game_reset") return go_to("rm_game_reset");  // if a scene has changed the room meanwhile
        log("Game_Reset");
        for (const Handle one : everything())
            if (one->persistent && one != Handle(*this)) destroy(one);
        view = {};
        log("Success!");
        for (const SoundGroup group : groups) unload(group);
        log("Music Unloaded");
        go_to("rm_start_transition");
        destroy(*this);
    }
};
const Types types{row<StartTransition>("o_room_transition"), row<AudioLoader>("obj_audio_group_load"),
                  row<Poster>("obj_poster_1"), row<StudioLogo>("obj_brightfen_games"),
                  row<Reset>("obj_game_reset", step_order::early, in_all_rooms)};
}

void reset_to_title() {
    if (exists("obj_game_reset")) return;
    create("obj_game_reset", 0, 0);
    go_to("rm_game_reset");
}
