#pragma once
#include "runtime/world.h"
#include "scenes/answers.h"

// A person whom the heroine can talk to. He blocks the way, turns to her when she asks him, speaks and turns back.
// content/people.tsv has his portrait and name, content/types.tsv the part of the story in which he is there.
//   constexpr Talker people[] = {
//       {.kind = "obj_ks_npc_pryce", .idle = animated, .talks = "8913"},
//       {.kind = "obj_npc_vivizavaru_1", .spoken_flag = 21,
//        .talks = {{{.flags = {{21, 0}}}, "802-816"}, {{}, "817"}}}};
//   const Talkers here(people);
enum Idle { still, looks_around, animated };
// Values of Talker::rests. as_placed: after a talk the person has the frame that the map gives; as_he_is: the frame
// does not change.
constexpr int as_placed = -1, as_he_is = -2;
struct Move {
    Condition when = {};
    double x = 0, y = 0, frame = 0;
};
struct Talker {
    Kind kind;
    // True: the person disappears as soon as his time in the story is over. False: only when the room is entered anew.
    bool leaves = false;
    Few<Move, 1> moved = {};  // another place for the person, while `when` of this Move holds
    Idle idle = still;
    int spoken_flag = 0;  // number of the flag that is set once the person has spoken; 0: none
    // The frame of the person's picture after a talk. Most people look down in frame 0, then left, up and right.
    int rests = as_placed;
    Sprite rests_as = {};  // the picture of the person after a talk, in place of the frame `rests`
    Sequence script = {};  // none: usual_talk
    bool solid = true, turns = true, shadow = true, hovers = false;
    bool broad = false;  // the person has a shadow that is wider than usual
    int floats = 0;      // px by which the person's shadow lies lower than usual
    // The picture is mirrored to face the heroine: its xscale is `flips` (1 or -1) while she stands to the right,
    // otherwise -flips. 0: it is not mirrored.
    int flips = 0;
    bool at_once = false;      // the person speaks in the frame in which the player presses A, without a script
    void (*also)() = nullptr;  // called when the person has spoken, only if `at_once` is true
    Talks talks = {};
};
struct Townsperson;
struct Talkers {
    Talkers(std::span<const Talker> list, const char* file = __builtin_FILE());
    // `own` gives these people a class of their own, derived from Townsperson, for example row<Dummy>({}).
    Talkers(std::span<const Talker> list, TypeRow own, const char* file = __builtin_FILE());
};
// The person speaks and turns back.
Script<> usual_talk(Scene& s);
// For a person's own script: speaks and waits as Scene::say() does.
Script<int> says(Scene& s, int before = 5, int after = 5, const char* file = __builtin_FILE(),
                 int line = __builtin_LINE());
void speaks(Scene& talk);  // for tables: passing(3, speaks)
void rests(Scene& talk);
void leaves_off(Scene& talk);  // calls rests() and ends the scene, so that the player can move the heroine again

struct Townsperson : Answerer {
    const Talker* rules = nullptr;
    int looked = 0, looks_at = 120;
    // sinks, lifted: px by which the person's picture is drawn lower or higher. The shadow stays on the ground.
    double placed_frame = 0, sinks = 0, lifted = 0;
    bool shadowless = false;

    Townsperson() { somebody = true; }
    void start() override;
    void step() override;
    bool listens() const override;
    void answer() override;
    virtual Sequence course() const;
    void draw(Painter&) const override;
    void speak();
    virtual void rest();

  protected:
    bool asked = false;  // true during a talk with this person. The heroine then steps aside if she hides the person

  private:
    void idle();
};
const std::vector<const Talker*>& talkers();
