#pragma once
#include <functional>
#include <string>

// One line on the error stream. A line told once is not told again.
void log(const std::string& line);
void log_once(const std::string& line);
std::string last_log();

// A slip in the tables, found before there are names to tell it with: the game says it at its start, and ends.
void mistake(std::function<std::string()> sentence);
void stop_for_mistakes();
