#pragma once
#include <filesystem>
#include <string>

#include "runtime/properties.h"

// What maps and types.tsv have that the game does not read.

// Notes something of that kind. `whose`: the object or layer that has it.
// tell_ignored logs one line for each `what`, with the first `whose` and the number of others.
void ignore(const std::filesystem::path& file, const std::string& what, const std::string& whose);
void tell_ignored();

enum class Of { object, map };
void check_settings(const Properties& settings, Of reader, const std::filesystem::path& file, const std::string& whose);
void nobody_reads(const std::string& setting, const std::filesystem::path& file, const std::string& whose);
