#pragma once
#include <cstddef>
#include <stdexcept>
#include <string>

// Laws are conditions that hold in every frame of the game, whatever the player does. Run files and simulated players
// check them after each frame. A broken law throws BrokenLaw, which names the law, the frame and who broke it. With the
// environment variable LAWS=tell broken laws are only logged, and the game goes on.
struct BrokenLaw : std::logic_error {
    BrokenLaw(const std::string& law, const std::string& who);
};
void report_broken_law(const char* law, const std::string& who);
// Checks one law. `who` is a function that names who or what broke it; it is only called if `kept` is false.
template <class F>
void hold_to(bool kept, const char* law, F who) {
    if (!kept) report_broken_law(law, who());
}
void begin_laws();  // call it when a new game begins
void look_anew();   // call it after a test has moved the heroine, so that the jump does not count as a broken law
// While an Onlooker exists, watch_laws() also checks the laws about the picture (picture_laws.cpp). Tests that put
// people into odd places create no Onlooker.
struct Onlooker {
    Onlooker();
    ~Onlooker();
};
void note_laws();      // call it before each frame: notes the values that only the game itself may change
void watch_laws();     // call it after each frame: checks the laws
void watch_picture();  // checks the laws about the picture; only watch_laws() calls it
// Checks more laws after each line of a run file. Other tests may break these: they put the heroine anywhere and damage
// files. `complaints`: how many the log had when the run file began.
void watch_story(std::size_t complaints);
// What a scene has left changed by mistake, for instance a hidden heroine. One line for each; empty: nothing.
std::string left_behind();
