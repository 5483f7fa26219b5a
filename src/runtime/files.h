#pragma once
#include <cstdint>
#include <filesystem>
#include <map>
#include <string>
#include <vector>

// Reads the game's files from content/. A file that is missing there comes from made/, which the studio generates.
namespace files {
void look_in(const std::filesystem::path& content, const std::filesystem::path& made);
std::filesystem::path content();
std::filesystem::path made();
std::filesystem::path find(const std::string& name);  // empty if neither folder has the file
std::string read(const std::filesystem::path& file);  // empty if the file cannot be read
// Writes a new file and then renames it, so that the old one is replaced as a whole or not at all.
bool write(const std::filesystem::path& file, const std::string& bytes);

// The lines of a text file, with the line ends of any editor. `lines`, `table` and `texts` log the faults of a file in
// one line.
std::vector<std::string> lines(const std::filesystem::path& file);
// The rows of a tab-separated catalogue, without its head line and comments.
std::vector<std::vector<std::string>> table(const std::filesystem::path& file);
// The columns of the catalogues, in their order: row[TypeColumn::parent].
struct PeopleColumn {
    enum { type, sprite, portrait, name, plate, town, flag, points, temper, rests, count };
};
struct TypeColumn {
    enum { name, parent, sprite, solid, depth, when, seen, settings, count };
};
struct SpriteColumn {
    enum { name, frames, width, height, x, y, speed, left, top, right, bottom };
    enum { reach = bottom + 1, light, least, pace, gait, sways, count };
};
struct SoundColumn {
    enum { name, group, seconds, loop_start, loop_end, varies, count };
};
// The rows of people.tsv, types.tsv and sprites/catalogue.tsv. If a person of people.tsv has no row in types.tsv,
// `types` adds a type that only shows the person's picture. If a picture of this person has no row in the catalogue,
// `sprites` adds a copy of the row whose name fits, such as "mug_npc_*" for "mug_npc_8".
std::vector<std::vector<std::string>> people();
std::vector<std::vector<std::string>> types();
std::vector<std::vector<std::string>> sprites();
std::vector<std::vector<std::string>> sounds();                 // sounds/catalogue.tsv
std::map<int, std::string> texts(const std::string& language);  // the texts by their numbers
}
