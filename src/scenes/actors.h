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
    bool floats = false;  // hovers over a shadow that is animated like Viriv's
    int above = 0;        // px by which the shadow lies above the feet; if not 0, pictures in the air have no shadow
    // Height of the figure in px, at most. What its pictures show higher up is light, for which the view makes no room
    // during a talk.
    double tallest = 75;
};
// What an actor does without a scene's help when its animation ends or reaches a given frame.
struct Habit {
    Kind who;
    Sprite doing;      // the picture whose animation this is about; none: any picture
    Sprite then = {};  // the picture shown next; none: unchanged
    double rate = 0;   // animation speed of `then`; 0: stands still on the first frame
    void (*also)(Instance&) = nullptr;
    int frame = -1;  // the habit acts once, when the animation reaches this frame; -1: whenever the animation ends
};
// Registers a figure that is no Actor, so that the view keeps its head and feet visible during a talk, too.
struct KeepsHead {
    explicit KeepsHead(Kind one);
};

struct Actor : Figure {
    const ActorRow* rules = nullptr;
    std::vector<const Habit*> did;  // habits with a `frame` that this actor has already done
    double sorted = 0;              // the y that `depth` was last computed from; a scene may set another depth

    void start() override;
    void step() override;
    void animation_end() override;
    void draw(Painter&) const override;
};
struct Actors {
    Actors(std::span<const ActorRow> rows, std::span<const Habit> habits = {}, TypeRow own = row<Actor>({}));
};
void go_on();  // called by the figure that the runner's scene awaits: the scene goes on
