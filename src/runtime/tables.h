#pragma once
#include <map>
#include <string>
#include <vector>

// The game's own tables in content/. files.cpp reads them, and any other file as files.h says.
namespace files {
// The columns of the catalogues, in their order: row[TypeColumn::parent].
struct PeopleColumn {
    enum { type, sprite, portrait, name, plate, town, flag, points, temper, rests, does, count };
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
