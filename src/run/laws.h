#pragma once
#include <cstddef>
#include <stdexcept>
#include <string>

// What holds in every frame of the game, whoever plays and whatever he does. Run files and the players of tests look
// after each frame: a broken law ends them with its name, the frame, and who broke it. With LAWS=tell they play on, and
// the log has all of them.
struct BrokenLaw : std::logic_error {
    BrokenLaw(const std::string& law, const std::string& who);
};
void begin_laws();  // with a new game
void look_anew();   // somebody has put her elsewhere: what one saw before tells nothing
struct Onlooker {   // as long as there is one, laws hold for what one sees, too; tests put people anywhere
    Onlooker();
    ~Onlooker();
};
void note_laws();   // before each frame, what only the game itself may change
void watch_laws();  // after it
// What tests need not keep, who put her anywhere and damage files: after each line of a run file.
void watch_story(std::size_t complaints);  // those in the log at its start
// What a scene has not given back, a line each, when the player is free again.
std::string left_behind();
