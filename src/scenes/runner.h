#pragma once
#include <initializer_list>

#include "core/condition.h"
#include "save/slot_screen.h"
#include "scenes/sequence.h"

// Begins the story's scenes by rule and plays them. It persists, so a scene goes on in another room; its place
// serves scenes as a mark for the camera.
struct Runner : Instance {
    Scene scene;
    int event = 0;                                       // the scene that plays
    double black = 0, white = 0, red = 0, tutorial = 0;  // covers over everything, 0 to 1
    bool still_picture = false;
    static constexpr double off_screen = -100;
    double mission_banner = off_screen;  // x of "mission complete"
    SlotScreen saves;                    // lies over the covers while it is open
    bool credits_running = false;
    bool set_up = false;  // this scene's rule has done what it does once

    void start() override;
    void step() override;
    void draw(Painter&) const override {}
    void draw_screen(Painter& paint) const override;
    bool active() const { return event != 0; }
    void play(int number);  // a scene that has no rule of its own
    void finish();
};
extern const The<Runner> runner;

// When a scene of the runner begins. All rules are asked in every frame, also while a scene plays: the last one
// that holds has its way, and one that still holds at the end of its scene begins it again.
struct Trigger {
    int scene;
    Condition when;
    Act always = {}, first = {};  // on every frame on which it holds; once
    bool (*also)() = nullptr;
    bool fights = false;     // the scene goes on while a battle of its own runs
    bool disguised = false;  // begins also while they are; else it waits, if its time does not end before
    bool holds() const { return when.holds() && (!also || also()); }
};
struct Triggers {
    Triggers(std::span<const Trigger> rules);
};
std::span<const Trigger> triggers();

// The scenes by number: const Scenes here{{1, radio_call}, {2, sewer_pipe}};
struct Scenes {
    struct Numbered {
        int number;
        Sequence script;
        Gestures gestures = {};
    };
    Scenes(std::initializer_list<Numbered> list);
};
const Sequence* scene(int number);  // none: not written yet
