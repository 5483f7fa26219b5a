#pragma once
#include "core/condition.h"
#include "dialogue/sequence.h"

// Somebody one can talk to. He blocks the way, turns to the heroine, speaks, and goes back to what he did. What he
// says is the first talk whose condition holds.
//   constexpr Talker people[] = {
//       {.kind = "obj_ks_npc_pryce", .face = "mug_npc_119", .idle = animated, .talks = {{{}, "8913"}}},
//       {.kind = "obj_npc_vivizavaru_1", .face = "mug_npc_1", .there = {.story = from(11)}, .told = 21,
//        .talks = {{{.flags = {{21, 0}}}, "802-816"}, {{}, "817"}}}};
//   const Talkers here(people);
enum Idle { still, looks_around, animated };
constexpr int as_placed = -1, as_he_is = -2;
struct Talker {
    struct Talk {
        Condition when = {};
        Pages pages = {};
    };
    Kind kind;
    Sprite face = {};      // his portrait, until the pages say otherwise
    Condition there = {};  // he exists only if this holds when the room is entered
    Idle idle = still;
    int told = 0;           // a flag that is set once he has spoken
    int rests = as_placed;  // the frame that he takes after a talk
    Sprite rests_as = {};   // or the picture
    Sequence script = {};   // rows of his own: {rows, &talk_course}
    double reach = 1;
    bool turns = true, shadow = true, hovers = false;
    bool at_once = false;      // speaks in the frame of the press, without a course of his own
    void (*also)() = nullptr;  // what that does besides
    Few<Talk, 4> talks = {};
};
struct Talkers {
    Talkers(std::span<const Talker> list);
};
extern const Sequence talk_course;

struct Townsperson : Instance {
    Scene scene;
    const Talker* rules = nullptr;
    Handle body;  // stops the heroine
    int looked = 0, looks_at = 120;
    double placed_frame = 0, sinks = 0, lifted = 0;  // the shadow stays on the ground

    void start() override;
    void step() override;
    void contact(Instance&) override;
    void draw(Painter&) const override;
    void speak();
    void rest();
    void leave();  // for good, with all that is his

  private:
    void idle();
};
const std::vector<const Talker*>& talkers();
