#pragma once
#include "runtime/world.h"
#include "scenes/answers.h"

// Somebody one can talk to. He blocks the way, turns to the heroine, speaks, and goes back to what he did. His face
// and name are a row of content/people.tsv; when he is there stands in content/types.tsv.
//   constexpr Talker people[] = {
//       {.kind = "obj_ks_npc_pryce", .idle = animated, .talks = "8913"},
//       {.kind = "obj_npc_vivizavaru_1", .told = 21,
//        .talks = {{{.flags = {{21, 0}}}, "802-816"}, {{}, "817"}}}};
//   const Talkers here(people);
enum Idle { still, looks_around, animated };
constexpr int as_placed = -1, as_he_is = -2;
struct Move {
    Condition when = {};
    double x = 0, y = 0, frame = 0;
};
struct Talker {
    Kind kind;
    bool leaves = false;      // as soon as his time is over, in her sight; else at the next entry
    Few<Move, 1> moved = {};  // stands there then, wherever the map has him
    Idle idle = still;
    int told = 0;           // a flag that is set once he has spoken
    int rests = as_placed;  // the frame that he takes after a talk
    Sprite rests_as = {};   // or the picture
    Sequence script = {};   // rows of his own: {rows, &talk_course}
    bool solid = true, turns = true, shadow = true, hovers = false;
    bool broad = false;        // so is his shadow
    int floats = 0;            // his shadow lies so far below him
    int flips = 0;             // looks to her side as in a mirror: his scale while she is to the right
    bool at_once = false;      // speaks in the frame of the press, without a course of his own
    void (*also)() = nullptr;  // what that does besides
    Talks talks = {};
};
struct Townsperson;
struct Talkers {
    Talkers(std::span<const Talker> list);
    Talkers(std::span<const Talker> list, TypeRow own);  // with more behaviour: row<Dummy>({})
};
extern const Sequence talk_course;  // pages at 3, rest at 7, end at 10
extern const Sequence late_course;  // pages at 7, end at 10; at 4 there is time for a sound
// Steps for rows of one's own: passing(3, speaks), once(20, leaves_off)
void speaks(Scene& talk);
void rests(Scene& talk);
void leaves_off(Scene& talk);  // rests, and gives her back

struct Townsperson : Answerer {
    const Talker* rules = nullptr;
    int looked = 0, looks_at = 120;
    double placed_frame = 0, sinks = 0, lifted = 0;  // the shadow stays on the ground
    bool shadowless = false;

    Townsperson() { somebody = true; }
    void start() override;
    void step() override;
    bool listens() const override;
    void answer() override;
    virtual const Sequence& course() const;
    void draw(Painter&) const override;
    void speak();
    virtual void rest();

  protected:
    bool asked = false;  // she stands before him: he stays in sight

  private:
    void idle();
};
const std::vector<const Talker*>& talkers();
