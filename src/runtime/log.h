#pragma once
#include <string>

// One line on the error stream. A line told once is not told again.
void log(const std::string& line);
void log_once(const std::string& line);
std::string last_log();
