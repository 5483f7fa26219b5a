#pragma once
#include <string>
#include <string_view>

#include "picture.h"

// One record dresses the walking figure and the portrait of everybody in the game.
enum class Hair {
    cropped,
    parted,
    swept,
    spikes,
    bob,
    long_parted,
    bun,
    round,
    ponytail,
    bald,
    shoulder,
    long_swept,  // up to here for everybody
    side_tail,
    crest,
    wild,
    twin_tails,
    mane,
    none,  // these only for the cast
};
enum class Garment { tunic, coat, dress, vest, apron, robe, trunks, swimsuit };

// What somebody wears besides; any number of them.
namespace worn {
enum : unsigned {
    cap = 1,
    band = 2,
    muffs = 4,
    glasses = 8,
    scarf = 16,
    pack = 32,
    beard = 64,
    cane = 128,
    goggles = 256,
    peaked_cap = 512,
    epaulettes = 1024,
    shoulder_plate = 2048,
    jets = 4096,
    cape = 8192,
    ring = 16384,
    visor = 32768,
    wide_hat = 65536,
    hood = 131072,
    helmet = 262144,
    boxes = 524288,
    staff = 1048576,
    ribbon = 2097152,
    gun = 4194304,
    horned_mask = 8388608,
    mop = 16777216,
    broom = 33554432,
};
}

enum class Age { child, adult, old };

struct Person {
    Hair hair = Hair::cropped;
    Colour hair_colour = earth3, skin = skin4;
    Garment garment = Garment::tunic;
    Colour main = steel3, second = steel4, legs = night4, shoes = earth2, worn_colour = red3, eyes = night1;
    Colour iris = clear;  // in portraits; clear lets the other colours choose
    unsigned worn = 0;
    int taller = 0;  // legs longer, in pixels
    int wider = 0;   // torso wider on each side
    Age age = Age::adult;
    bool viriv = false;  // the one who is no human being

    bool wears(unsigned what) const { return worn & what; }
    bool operator==(const Person&) const = default;
};

// By the name of a sprite, an entity or a portrait: "spr_zorar_left", "spr_npc_tycho_6", "mug_npc_33".
Person person(std::string_view name);
// Who that is: two names of the same person have the same identity.
std::string identity(std::string_view name);

enum class Facing { down, left, up, right, down_left, up_left, up_right, down_right };
enum class Pose {
    stand,
    kneel,
    arm_up,
    hang,   // without arms: the caller draws them
    reach,  // an arm stretched out
    hold,   // something small held before the chest
};
struct Stance {
    Facing facing = Facing::down;
    int step = 0;         // 0 and 2 stand, 1 and 3 lift a foot
    bool flying = false;  // in the jet suit
    bool eyes_closed = false;
    bool aiming = false;
    Pose pose = Pose::stand;
};
// The figure stands at the middle of row 34 (first row below the feet) of a picture 40 x 40.
Picture figure(const Person&, const Stance&);
// The same on the place of a sprite's origin.
Picture figure(const Person&, const Stance&, int width, int height, int x, int y);
