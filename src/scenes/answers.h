#pragma once
#include "core/condition.h"
#include "runtime/catalogue.h"
#include "scenes/sequence.h"

// What a person or a thing says when the heroine asks: the texts of the first Speech whose condition holds.
//   .talks = "8913"
//   .talks = {{{.flags = {{21, 0}}}, "802-816"}, {{}, "817"}}
struct Speech {
    Condition when = {};
    Pages pages = {};
};
struct Talks : Few<Speech, 7> {
    constexpr Talks() = default;
    consteval Talks(const char* always) : Few({Speech{{}, always}}) {}
    constexpr Talks(std::initializer_list<Speech> list) : Few(list) {}
    const Speech* now() const;  // nullptr: nothing to say
};

// Anything that answers when the heroine presses A beside it: people, stations, finds, things to look at. One press
// gets one answer, from the nearest Answerer. The answer goes on even if the heroine is moved away.
struct Answerer : Instance {
    static constexpr double arm = 9;  // px that the heroine reaches beyond the solid box of an Answerer
    // px that the heroine reaches when she looks up: more than `arm`, because her head touches a figure before her feet
    // do.
    static constexpr double from_below = 19;
    static constexpr int rest = 15;  // frames of free play until the same Answerer can be asked again
    Scene scene;
    Handle body;  // an invisible wall, so that the heroine cannot walk through this Answerer
    // Px added to the heroine's reach if she stands below this Answerer, for example at a counter.
    double further = 0;
    bool takeable = false;  // something that the heroine can pick up: it answers first, even if others are nearer
    bool somebody = false;  // a person: the heroine turns to face them

    void step() override;
    virtual bool listens() const { return true; }
    virtual void answer() = 0;
    void play(const Sequence& script, Sprite speaker = {});  // the heroine stands still until the script ends
    // Opens the text box at once. The player can move the heroine again when it closes.
    void say(const std::vector<Page>& pages);
    void say(Pages pages, Sprite speaker = {}) { say(pages.read(speaker)); }
    void leave();  // removes this Answerer and its `body` from the room
    // If the heroine stands less than this many px north of the figure, one of them hides the other. In flight the
    // distance is larger.
    double hides_behind() const;
    // Called on every frame of a talk. The heroine steps away if she hides this figure or is hidden behind it. If she
    // stands south of the figure, she needs a distance of `before` px.
    void stay_in_sight(double before = 24);
    bool steps_back = false;  // the heroine steps away in this frame
    int rests = 0;
};
Answerer* whom_she_asks();  // who would answer if the player pressed A now; nullptr: nobody in reach
