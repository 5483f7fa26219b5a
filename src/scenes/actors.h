#pragma once
#include "core/condition.h"
#include "overworld/figure.h"
#include "runtime/world.h"
#include "scenes/sequence.h"

// Actors are the story's people, placed in the rooms for its scenes. Their rows in content/types.tsv say when they are
// visible without a scene, and at which depth. A scene shows and poses them:
//   once(10, [] { show({"obj_npc_vavor_cutscene_up"}); stand(*vavor, Facing::left); })
struct ActorRow {
    Kind kind;
    bool scaled = true, shadow = true;  // scaled: drawn with the instance's scale, angle and colour
    double rate = 0;
    bool floats = false;  // hovers; its shadow on the floor grows and shrinks, as Viriv's does
    // The shadow is drawn this many px above the feet; 0: at the feet. Actors with a value also lose their shadow while
    // they jump or fly, in the sprites that `above_ground` in actors.cpp names.
    int above = 0;
    // Height of the figure in px, for pictures that also show light above the figure. During a talk the view moves
    // until the figure is seen, and ignores what is painted higher than this.
    double tallest = 75;
};
// What an actor does without a scene's help when its animation ends or reaches a given frame.
struct Habit {
    Kind who;
    Sprite doing;      // the habit only counts while the actor shows this picture; none: with any picture
    Sprite then = {};  // the picture shown next; none: unchanged
    double rate = 0;   // animation speed of `then`; 0: stands still on the first frame
    void (*also)(Instance&) = nullptr;
    int frame = -1;  // the habit acts once, when the animation reaches this frame; -1: whenever the animation ends
};
// Registers a type of figure that is no Actor, so that the view keeps its head and feet visible during a talk, too.
struct KeepsHead {
    explicit KeepsHead(Kind one, double tallest = ActorRow{}.tallest);
};

struct Actor : Figure {
    const ActorRow* rules = nullptr;
    std::vector<const Habit*> did;  // habits that act only once, at a certain frame of the animation, and have done so
    // The actor's y in the last frame. If `depth` is still -last_y, step() sets it to the new -y. Any other depth, such
    // as one that a scene has set, stays.
    double last_y = 0;
    Group group;

    void start() override;
    void step() override;
    void animation_end() override;
    void late() override { group.follow(*this); }
    void draw(Painter&) const override;
    void draw_shadow(Painter&) const;
};
struct Actors {
    Actors(std::span<const ActorRow> rows, std::span<const Habit> habits = {}, TypeRow own = row<Actor>({}),
           const char* file = __builtin_FILE());
};
void go_on();  // called by a figure when it has done what the story's scene waits for: the scene goes on
