#pragma once
#include "core/condition.h"
#include "scenes/sequence.h"

// A scene that stands in a room of the map, unseen, and plays on a clock of its own. It is the mark that the view
// follows, and its place and speed pan the view.
//   constexpr PlacedScene chapter[] = {
//       {"obj_cutsc_ch1_1", opening, {.story = 0}, Begins::by_itself, 1, wake_up},
//       {"obj_cutsc_ch1_5", ambush, {.story = 5}, Begins::on_touch, 6}};
//   const PlacedScenes here(chapter);
enum class Begins { by_itself, on_touch, when_called };
struct PlacedScene {
    Kind kind;
    Sequence script;
    Condition when = {};  // besides that of its type or map
    Begins begins = Begins::when_called;
    int story = -1;   // the story goes on to this as soon as it begins; -1: as before
    Act first = {};   // once, when it begins
    Act always = {};  // on every frame, before its clock
    Gestures gestures = {};
    int clock = 0;          // where it begins
    Sprite figure = {};     // the mark itself is one of its people, and waits like this
    Act picture_ends = {};  // each time his animation is over
    void (*over_all)(Painter&, const Instance& mark) = nullptr;  // what it paints over everything
};
struct PlacedScenes {
    PlacedScenes(std::span<const PlacedScene> list);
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
    bool due() const;  // begins in this frame, by itself
};
void call(Kind placed_scene);  // another scene hands the game over to it
bool placed_scene_plays();     // or is about to

// Who else has the game in hand where the heroine arrives:
//   const TakesOver here{{.story = 79, .rooms = {"rm_45_sky_battle"}}};
struct TakesOver {
    TakesOver(std::initializer_list<Condition> when);
};
bool taken_over();
