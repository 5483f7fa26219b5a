#pragma once
#include <cstdint>
#include <vector>

#include "runtime/gestures.h"
#include "runtime/maths.h"

struct Instance;

// What the portrait of somebody who speaks shows, and what kind of person that is.
enum class Mood : std::uint8_t {
    calm,
    happy,
    amused,
    proud,
    sad,
    angry,
    sulky,
    curious,
    worried,
    startled,
    hurt,
    count
};
enum class Temper : std::uint8_t { calm, lively, quiet, stern, grand, count };
enum class Tone : std::uint8_t { tells, asks, exclaims, trails_off };

struct Spoken {
    const Instance* who = nullptr;  // none: nobody speaks, or nobody who is seen
    const Instance* to = nullptr;   // who spoke before; none: nobody else
    Mood mood = Mood::calm;
    Temper temper = Temper::calm;
    bool turns = false;       // his portrait has just become another one
    bool goes_on = false;     // the page before was his, too
    int page = 0, age = 0;    // a number for the words, and for how many frames they have been appearing
    int sentences = 0;        // how many have been said
    Tone tone = Tone::tells;  // of the sentence that is being said
    bool lies = false;        // or sits, or is bound: the body does nothing
    bool complete = false;    // all words are there
};
extern Spoken (*what_is_said)();  // set by the dialogue

// Something that makes people start: a sign over somebody's head, an explosion.
struct Fright {
    Vec at;                   // on the floor
    double reach = 0;         // px; so near are those who start
    std::uint64_t frame = 0;  // when it happened
};
void frighten(Vec at, double reach);
const std::vector<Fright>& frights();  // of the last two seconds
void calm_down();                      // in each frame: forgets what was longer ago
void forget_frights();
// For how many frames somebody has known of the fright: who is nearer starts first. Below 0: not yet, or never.
int knows(const Instance& it, const Fright& of);
bool happens_to(const Instance& it, const Fright& what);

// People in a picture of several have no type. They sit at a table or hold a stick into the fire, and stay so.
bool holds_something(const Instance& it);
int own_number(const Instance& it);  // so that not all people blink and breathe at once
int more(int frames);                // counts them, up to 1000
int spell(const Instance& it);       // one more every seven seconds, for each person at another time
// One of `sides` numbers. It is always the same for these words and this person.
int dice(int page, int who, int sides);

// What a body does while its owner speaks or listens. Only painting knows of it.
// The face decides: when it changes, the body starts, hops, laughs or droops with it; while it stays as it is, only the
// hands speak, and on many pages not even these. The same words always get the same gestures.
class Acting {
  public:
    void follow(const Instance& it, const Spoken& now);
    int gesture() const { return far_ > 0 ? hands_ : gait::bows; }
    int far() const { return far_ > 0 ? far_ : nods_; }  // how much of the gesture is seen, from 0 to 2
    bool laughs() const { return laughs_; }
    bool droops() const { return droops_; }
    int ears() const { return ears_; }       // of who floats: 1 pricked, -1 low
    Vec moved() const { return moved_; }     // px by which the figure is painted elsewhere
    bool sinks() const { return sinks_; }    // all above the hips is 1 px lower
    double bends() const { return bends_; }  // px by which the head is aside from the hips
    bool in_talk() const;                    // somebody speaks, or has spoken a moment ago

  private:
    void take_part(const Instance& it, const Spoken& now);
    void keep_time(const Spoken& now);
    void speak(const Spoken& now, int who);
    void listen(const Spoken& now, const Instance& it, double away);
    void choose_gesture(const Spoken& now, int who);
    void move_hands(gait::Gesture wish, int far, int quick);
    gait::Gesture hands_ = gait::gestures, last_ = gait::gestures;  // now, and on the latest page; gait::gestures: none
    int far_ = 0, held_ = 0;  // how far hands_ has come, from 0 to 2, and for how many frames
    int chosen_ = 0;          // frames since somebody has decided what his hands do
    int page_ = 0, sentences_ = 0;
    // Frames since the last full stop, since all words have been there, and since anybody has spoken.
    int stopped_ = 1000, done_ = 1000, silent_ = 1000;
    bool laughs_ = false, sinks_ = false, nods_ = false, droops_ = false;
    bool aches_ = false;  // stands crooked, until another face shows that the pain is forgotten
    bool reads_ = false;  // somebody reads the page: its words weren't all there at once
    int ears_ = 0;
    Vec moved_, air_;  // air_: how far somebody who floats has drifted
    double bends_ = 0;
};
