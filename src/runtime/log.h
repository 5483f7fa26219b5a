#pragma once
#include <cstddef>
#include <functional>
#include <string>

// One line on the error stream.
void log(const std::string& line);
bool tracing();  // with TRACE=1 the log also has what is told in every frame
// The same for something that is wrong: run files end with it. What was told once is not told again.
void complain(const std::string& line);
void complain_once(const std::string& line);
std::size_t complaints_made();
std::string last_complaint();
std::string last_log();

// A slip in the tables, found before there are names to tell it with: the game says it at its start, and ends.
void mistake(std::function<std::string()> sentence);
void stop_for_mistakes();
