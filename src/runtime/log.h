#pragma once
#include <cstddef>
#include <functional>
#include <string>

// Writes one line to the error stream.
void log(const std::string& line);
void log_complaints_only();  // from now on all other lines stay unwritten
// Lines such as "1" or "Dummy Dummy", which look like forgotten debugging. The game's owner wants them in the log.
inline void log_for_owner(const std::string& line) { log(line); }
bool tracing();  // whether the environment variable TRACE is set: then some values are logged in every frame
// Logs something that is wrong. A test that plays a run file (tests/runs) then fails. `complain_once` logs the same
// line only once.
void complain(const std::string& line);
void complain_once(const std::string& line);
std::size_t complaints_made();
std::string last_complaint();
std::string last_log();

// Reports a mistake with which the game cannot start, for instance in the tables of the code. Names may not be loaded
// yet, so the sentence is only put together in stop_for_mistakes, which logs it and ends the program.
void mistake(std::function<std::string()> sentence);
void stop_for_mistakes();
