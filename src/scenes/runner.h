#pragma once
#include <initializer_list>

#include "core/condition.h"
#include "save/slot_screen.h"
#include "scenes/sequence.h"

// Plays the story's scenes, which begin by their triggers. The runner persists between rooms, so a scene can go on in
// another room. The camera can follow the runner, which scenes move to pan the view.
struct Runner : Instance {
    Scene scene;
    int event = 0;                                       // number of the scene that plays; 0: none
    double black = 0, white = 0, red = 0, tutorial = 0;  // opacity over the whole screen, 0 to 1
    bool still_picture = false;
    static constexpr double off_screen = -100;
    double mission_banner = off_screen;  // x of the banner "mission complete"
    SlotScreen saves;                    // the save slots, drawn over the covers while open
    bool credits_running = false;
    bool set_up = false;  // the trigger's `first` has been called for this scene

    void start() override;
    void step() override;
    void draw(Painter&) const override {}
    void draw_screen(Painter& paint) const override;
    bool active() const { return event != 0; }
    void play(int number);  // begins a scene that has no trigger
    void finish();
};
extern const The<Runner> runner;

// Says when a scene of the runner begins. All triggers are checked on every frame, also while a scene plays. If several
// hold, the last one in the list decides. A trigger that still holds when its scene ends begins the scene again.
struct Trigger {
    int scene;
    Condition when;
    Act always = {}, first = {};  // always: on every frame on which the trigger holds; first: once per scene
    bool (*also)() = nullptr;
    bool fights = false;  // the scene contains a battle: the runner does not freeze the game while the scene plays
    // True: the scene may begin while the heroine and Viriv are disguised. False: it waits until they have taken the
    // disguise off, unless its part of the story (`when`) is over by then.
    bool disguised = false;
    bool holds() const { return when.holds() && (!also || also()); }
};
struct Triggers {
    Triggers(std::span<const Trigger> rules);
};
std::span<const Trigger> triggers();

// Registers the runner's scenes by number: const Scenes here{{scenes::radio_call, radio_call}};
struct Scenes {
    struct Numbered {
        int number;
        Sequence script;
        Cues cues = {};
    };
    Scenes(std::initializer_list<Numbered> list);
};
const Sequence* scene(int number);  // nullptr: no scene has this number
