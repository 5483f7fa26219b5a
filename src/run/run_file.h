#pragma once
#include <string>

// Plays a story told in lines: "press A", "until room rm_39_prison 600", "expect story 58".
// The first line that fails ends it; the result says where, what was expected and what was there.
std::string play_run_file(const std::string& file);
