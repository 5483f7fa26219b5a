#pragma once
#include "core/condition.h"
#include "dialogue/sequence.h"

// Somebody one can talk to. He blocks the way, turns to the heroine, speaks, and goes back to what he did. What he
// says is the first talk whose condition holds.
//   constexpr Talker people[] = {
//       {"obj_ks_npc_pryce", "mug_npc_119", {{{}, "8913"}}, animated},
//       {"obj_npc_vivizavaru_1", "mug_npc_1", {{{.flags = {{21, 0}}}, "802-816"}, {{}, "817"}}, .story = from(11), .told = 21}};
//   const Talkers here(people);
enum Idle { still, looks_around, animated, hovers };
constexpr int placed = -1, as_he_is = -2;
struct Talker {
    struct Talk {
        Condition when = {};
        Pages pages = {};
    };
    Kind kind;
    Sprite face = {};             // his portrait, until the pages say otherwise
    Few<Talk, 4> talks = {};
    Idle idle = still;
    Condition there = {};         // he exists only if this holds when the room is entered
    int told = 0;                 // a flag that is set once he has spoken
    int rests = placed;           // the frame that he takes after a talk
    Sprite rests_as = {};         // or the picture
    Sequence script = {};         // rows of his own: {rows, &talk_course}
    double reach = 1;
    bool turns = true, shadow = true;
};
struct Talkers {
    Talkers(std::span<const Talker> list);
};
extern const Sequence talk_course;

struct Townsperson : Instance {
    Scene scene;
    const Talker* rules = nullptr;
    Handle body, reach;  // what stops the heroine, and from where she can speak to him
    int looked = 0, looks_at = 120;
    double placed_frame = 0, sinks = 0;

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
