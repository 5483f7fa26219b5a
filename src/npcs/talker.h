#pragma once
#include "runtime/world.h"
#include "scenes/answers.h"

// A person whom the heroine can talk to. He blocks the way, turns to her when she asks him, speaks and turns back.
// content/people.tsv has his portrait and name, content/types.tsv the time of the story at which he is there.
//   constexpr Talker people[] = {
//       {.kind = "obj_ks_npc_pryce", .idle = animated, .talks = "8913"},
//       {.kind = "obj_npc_vivizavaru_1", .spoken_flag = 21,
//        .talks = {{{.flags = {{21, 0}}}, "802-816"}, {{}, "817"}}}};
//   const Talkers here(people);
enum Idle { still, looks_around, animated };
// Values of Talker::rests. as_placed: the frame that the map gives; as_he_is: no change of frame.
constexpr int as_placed = -1, as_he_is = -2;
struct Move {
    Condition when = {};
    double x = 0, y = 0, frame = 0;
};
struct Talker {
    Kind kind;
    bool leaves = false;      // true: disappears as soon as his time is over; false: only when the room is entered anew
    Few<Move, 1> moved = {};  // the place where he stands while its condition holds, not the one on the map
    Idle idle = still;
    int spoken_flag = 0;    // a flag that is set once he has spoken
    int rests = as_placed;  // the frame that he takes after a talk
    Sprite rests_as = {};   // or the picture that he takes after a talk
    Sequence script = {};   // in place of talk_course; {rows, &talk_course} replaces only some of its rows
    bool solid = true, turns = true, shadow = true, hovers = false;
    bool broad = false;        // has the large shadow
    int floats = 0;            // how far his shadow lies below him, in px
    int flips = 0;             // turns to the heroine by mirroring: his xscale while she is to the right; 0: does not
    bool at_once = false;      // speaks in the frame of the press, and no script plays
    void (*also)() = nullptr;  // called after he has spoken, only with `at_once`
    Talks talks = {};
};
struct Townsperson;
struct Talkers {
    Talkers(std::span<const Talker> list);
    Talkers(std::span<const Talker> list, TypeRow own);  // own: a class derived from Townsperson, as row<Dummy>({})
};
extern const Sequence talk_course;  // the usual script: speaks at clock time 3, rests at 7, ends at 10
extern const Sequence late_course;  // speaks at clock time 7, ends at 10; replace row 4 to play a sound first
// Steps for the rows of a person's own script: passing(3, speaks), once(20, leaves_off)
void speaks(Scene& talk);
void rests(Scene& talk);
void leaves_off(Scene& talk);  // rests, and ends the scene, so that the player can move the heroine again

struct Townsperson : Answerer {
    const Talker* rules = nullptr;
    int looked = 0, looks_at = 120;
    // sinks, lifted: px by which his picture is moved down or up. His shadow stays on the ground.
    double placed_frame = 0, sinks = 0, lifted = 0;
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
    bool asked = false;  // the heroine has asked him: until the talk ends she steps back if she hides him

  private:
    void idle();
};
const std::vector<const Talker*>& talkers();
