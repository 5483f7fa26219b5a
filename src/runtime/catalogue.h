#pragma once
#include <filesystem>
#include <map>
#include <optional>
#include <string>

#include "runtime/names.h"

using Properties = std::map<std::string, std::string, std::less<>>;

struct Box {
    double left = 0, top = 0, right = 0, bottom = 0;
    bool empty() const { return right <= left || bottom <= top; }
};
struct SpriteInfo {
    int frames = 1, width = 16, height = 16;
    double x = 0, y = 0;  // the origin in the picture
    double speed = 0;     // pictures a frame of the game
    Box box;              // what touches, from the origin
    bool stands = false;  // on a foot of its own: by day it throws a shadow
    double reach = 0;     // of its light, to both sides
    std::uint32_t light = 0;
    static constexpr double awaited = 0.25;  // speed of one that stands still, where its end must come
    int painted = 1;                         // frames of its file; where the game counts on more, the last one stays
};
enum class SoundGroup { effect, music, voice };
struct SoundInfo {
    SoundGroup group = SoundGroup::effect;
    double seconds = 1, loop_start = 0, loop_end = 0;
    bool varies = false;  // no two in a row sound alike
    std::filesystem::path file;
};
struct TypeInfo {
    Kind parent;
    Sprite sprite;
    bool solid = false;
    // So it is on every map that does not say otherwise; what its row leaves open is as its parent's:
    std::optional<double> depth;
    std::string when, seen;  // conditions in the game's words: it is made only if; it is seen from the start only if
    Properties settings;
};

void load_catalogues(Kind wall = {});  // solid types without a parent are walls
void load_sounds();                    // one of them
const SpriteInfo& info(Sprite sprite);
const SoundInfo& info(SoundName sound);
const TypeInfo& info(Kind kind);
bool is_a(Kind kind, Kind ancestor);
