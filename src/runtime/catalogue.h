#pragma once
#include <optional>
#include <string>

#include "runtime/gait.h"
#include "runtime/names.h"
#include "runtime/properties.h"
#include "runtime/work.h"

struct Box {
    double left = 0, top = 0, right = 0, bottom = 0;
    bool empty() const { return right <= left || bottom <= top; }
};
struct SpriteInfo {
    int frames = 1, width = 16, height = 16;
    double x = 0, y = 0;  // the origin, in px from the top left corner of the picture
    double speed = 0;     // how many frames of the animation pass in one frame of the game
    Box box;              // the part that collides, in px from the origin
    bool stands = false;  // it stands upright on the floor, so by day it throws a shadow
    double reach = 0;     // px that its light reaches to each side; 0: it gives no light
    // The colour of its light. With `own_colours` it shines as its picture does, see GlowMap.
    static constexpr std::uint32_t own_colours = 0;
    std::uint32_t light = own_colours;
    // The speed of a sprite that has none in the catalogue, if the game waits for the end of its animation.
    static constexpr double awaited = 0.25;
    int painted = 1;         // frames in the picture's file; if `frames` is larger, the last one of them is repeated
    Gait gait = Gait::none;  // the pictures that may follow them
    // How far a fresh wind bends it, in px: above 0 the upper end of what stands, below 0 the lower end of what hangs.
    double sways = 0;
    Work work = Work::none;  // what somebody does who has this picture
    bool own = false;        // the picture is one that the game's owner has put into content/sprites
};
enum class SoundGroup { effect, music, voice };
struct SoundInfo {
    SoundGroup group = SoundGroup::effect;
    double seconds = 1, loop_start = 0, loop_end = 0;
    bool varies = false;  // pitch and volume change a little each time it is played
    std::string file;
    bool own = false;  // the file is a recording of the game's owner
};
struct TypeInfo {
    Kind parent;
    Sprite sprite;
    bool solid = false;
    // Defaults for all instances on maps. What the type's row in types.tsv leaves empty comes from its parent.
    std::optional<double> depth;
    // Conditions such as "story 11-12". If `when` does not hold, a room begins without the instance. If `seen` does not
    // hold, the instance is invisible at first.
    std::string when, seen;
    Properties settings;
};

void load_catalogues(Kind wall = {});  // `wall` becomes the parent of all solid types that have none
void load_sounds();                    // loads only the catalogue of sounds
const SpriteInfo& info(Sprite sprite);
const SoundInfo& info(SoundName sound);
const TypeInfo& info(Kind kind);
bool is_a(Kind kind, Kind ancestor);
