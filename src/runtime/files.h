#pragma once
#include <filesystem>
#include <string>
#include <vector>

#include "runtime/tables.h"

// Reads the game's files from content/. A file that is missing there comes from made/, which the studio generates.
namespace files {
void look_in(const std::filesystem::path& content, const std::filesystem::path& made);
std::filesystem::path content();
std::filesystem::path made();
std::filesystem::path find(const std::string& name);  // empty if neither folder has the file
std::string read(const std::filesystem::path& file);  // empty if the file cannot be read
// All that lies in a folder, as far as it can be read. A loop over the standard library's iterator would end the game
// if the disk fails or the folder goes away meanwhile.
std::vector<std::filesystem::path> inside(const std::filesystem::path& folder);
// Writes a new file and then renames it, so that the old one is replaced as a whole or not at all.
bool write(const std::filesystem::path& file, const std::string& bytes);

// The lines of a text file, with the line ends of any editor. `lines`, `table` and `texts` log the faults of a file in
// one line.
std::vector<std::string> lines(const std::filesystem::path& file);
// The rows of a tab-separated catalogue, without its head line and comments.
std::vector<std::vector<std::string>> table(const std::filesystem::path& file);
}
