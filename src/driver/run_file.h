#pragma once
#include <string>

class Persistent;

// Plays a run file. Each line is a command: "press A", "until room rm_39_prison 600", "expect story 58".
// The first line that fails ends the run. Returns a message with this line, with what was expected
// and what was there; empty: all went well.
// `who` decides how the file goes on after a lost fight.
std::string play_run_file(const std::string& file, Persistent& who);
std::string play_run_file(const std::string& file);
