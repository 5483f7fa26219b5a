#pragma once
#include "core/condition.h"
#include "scenes/sequence.h"

// A scene that is placed in a room as an invisible instance and has a clock of its own. The camera can follow this
// instance, which the scene moves to pan the view.
//   constexpr PlacedScene chapter[] = {
//       {"obj_cutsc_ch1_1", opening, {.story = 0}, Begins::by_itself, 1, wake_up},
//       {"obj_cutsc_ch1_5", ambush, {.story = 5}, Begins::on_touch, 6}};
//   const PlacedScenes here(chapter);
enum class Begins { by_itself, on_touch, when_called };
struct PlacedScene {
    Kind kind;
    Sequence script;
    Condition when = {};  // must hold, and so must the condition that the map or content/types.tsv gives the instance
    Begins begins = Begins::when_called;
    int story = -1;   // game.story is set to this when the scene begins; -1: unchanged
    Act first = {};   // called once, when the scene begins
    Act always = {};  // called on every frame, before the scene's clock goes on by 1
    Cues cues = {};
    int clock = 0;          // the value from which the clock starts
    Sprite figure = {};     // the picture of the instance; none: it is invisible
    Act picture_ends = {};  // called each time the animation of the instance ends
    // Called while the scene plays, to paint over the whole screen.
    void (*over_all)(Painter&, const Instance& mark) = nullptr;
};
struct PlacedScenes {
    PlacedScenes(std::span<const PlacedScene> list, const char* file = __builtin_FILE());
};
const std::vector<const PlacedScene*>& placed_scenes();

struct SceneHere : Instance {
    Scene scene;
    const PlacedScene* rules = nullptr;

    void start() override;
    void step() override;
    void contact(Instance&) override;
    void animation_end() override;
    void draw(Painter& paint) const override;
    void draw_screen(Painter& paint) const override;
    void begin();
    bool due() const;  // the scene would begin by itself in this frame
};
void call(Kind placed_scene);  // begins a placed scene from the end of another scene
bool placed_scene_plays();     // a placed scene plays or would begin in this frame

// Something that is no Scene, such as the sky battle, may take control as soon as the heroine arrives in a room. This
// registers under which condition:
//   const TakesOver here{{.story = 79, .rooms = {"rm_45_sky_battle"}}};
struct TakesOver {
    TakesOver(std::initializer_list<Condition> when);
};
bool taken_over();
