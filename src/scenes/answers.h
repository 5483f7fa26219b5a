#pragma once
#include "core/condition.h"
#include "runtime/catalogue.h"
#include "scenes/sequence.h"

// What somebody says or something shows: the first talk whose condition holds.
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
    const Speech* now() const;  // none: nothing to say
};

// Whoever answers when she presses A beside it: people, stations, finds, things to look at. One press gets one answer,
// of the nearest; nobody begins anew at once. The answer goes on wherever she stands.
struct Answerer : Instance {
    static constexpr double arm = 9;          // she reaches so far around what stops her
    static constexpr double from_below = 19;  // there her head covers them before her feet come near
    static constexpr int rest = 15;           // frames until it can be asked again
    Scene scene;
    Handle body;            // stops her
    double further = 0;     // to the south, over a counter
    bool takeable = false;  // comes before all that is nearer
    bool somebody = false;  // she turns to him

    void step() override;
    virtual bool listens() const { return true; }
    virtual void answer() = 0;
    void play(const Sequence& script, Sprite speaker = {});  // stops her and takes the game
    void say(const std::vector<Page>& pages);                // in this frame; closing the box gives it back
    void say(Pages pages, Sprite speaker = {}) { say(pages.read(speaker)); }
    void leave();                            // for good, with what stops her
    void stay_in_sight(double before = 24);  // in every frame of a talk: she steps back so far from before it
    bool steps_back = false;                 // in this frame
    int rests = 0;
};
Answerer* whom_she_asks();  // if she pressed A now: the nearest who has something to say
