#pragma once
#include "core/condition.h"
#include "dialogue/sequence.h"

// Starts the story's scenes by rule and plays them. It persists, so a scene goes on in another room; its place
// serves scenes as a mark for the camera.
struct Runner : Instance {
    Scene scene;
    int event = 0;              // the scene that plays
    double black = 0, white = 0, red = 0, tutorial = 0;  // covers over everything, 0 to 1
    bool still_picture = false;
    double mission_banner = 0;  // x of "mission complete"; 0: not shown
    bool battle_won = false;    // handed back by the victory in a scene's battle
    bool credits_running = false;
    Handle warning;
    bool set_up = false;        // this scene's rule has done what it does once

    void start() override;
    void step() override;
    void draw(Painter&) const override {}
    void draw_screen(Painter& paint) const override;
    bool active() const { return event != 0; }
    void finish();
};
extern const The<Runner> runner;

// A scene by its number, with the rule that starts it. `always` acts on every frame on which the rule holds,
// `first` once, both before the scene's own step.
struct SceneRule {
    int event;
    Condition when;
    const Sequence* script;
    Act first = {}, always = {};
    bool (*also)() = nullptr;
    bool fights = false;  // a battle may run while the scene stays active
};
struct SceneRules {
    SceneRules(std::span<const SceneRule> rules);
    template <std::size_t count>
    SceneRules(const SceneRule (&rules)[count]) : SceneRules(std::span<const SceneRule>(rules, count)) {}
};
std::vector<const SceneRule*> scene_rules();

// Scenes that entities placed in rooms play: the heroine's arrival leaves the game to them.
struct Arrival {
    Condition when;
    Kind scene;
};
struct Arrivals {
    Arrivals(std::span<const Arrival> list);
    template <std::size_t count>
    Arrivals(const Arrival (&list)[count]) : Arrivals(std::span<const Arrival>(list, count)) {}
};
