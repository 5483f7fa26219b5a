#pragma once
#include "core/condition.h"
#include "overworld/figure.h"
#include "runtime/world.h"
#include "scenes/sequence.h"

// The figures of the story's people, which the rooms keep for their scenes. They stand still on one picture; when
// they are seen without a scene, and at which depth, stands in their row of content/types.tsv:
//   once(10, [] { show({"obj_npc_vavor_cutscene_up"}); stand(*vavor, Facing::left); })
struct ActorRow {
    Kind kind;
    bool scaled = true, shadow = true;  // drawn with its own scale, angle, colour
    double rate = 0;
    bool floats = false;  // over a shadow that moves with her
    int above = 0;        // so far over his feet lies his shadow, and he leaves it behind when he rises
    double tallest = 75;  // what rises higher in its pictures is light, not head; nor is there room for it over a talk
};
// What they do by themselves when a picture's animation is over, or gets to a frame.
struct Habit {
    Kind who;
    Sprite doing;      // none: whatever it is
    Sprite then = {};  // the next picture
    double rate = 0;   // still on its first frame, or at this speed
    void (*also)(Instance&) = nullptr;
    int frame = -1;  // once, when the animation gets there, instead of its end
};
// Who moves by rules of their own, and still belongs in the picture with feet and head while all talk.
struct KeepsHead {
    explicit KeepsHead(Kind one);
};

struct Actor : Figure {
    const ActorRow* rules = nullptr;
    std::vector<const Habit*> did;  // of those that come only once
    double sorted = 0;              // whoever walks stays in order with those before and behind him

    void start() override;
    void step() override;
    void animation_end() override;
    void draw(Painter&) const override;
};
struct Actors {
    Actors(std::span<const ActorRow> rows, std::span<const Habit> habits = {}, TypeRow own = row<Actor>({}));
};
void go_on();  // the runner's scene waits no longer for whoever calls this
