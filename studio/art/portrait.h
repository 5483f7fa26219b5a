#pragma once
#include <string_view>

#include "people.h"

enum class Brows { calm, lifted, proud, asking, worried, angry, shouting, shocked, shy, doubting };
enum class Eyes { open, joy, half, tall, tears, sharp, dots, closed, wink, aside, away, up, squint, beads };
// clang-format off
enum class Mouth { smile, laugh, smirk, round, sad, wave, teeth, shout, line, tongue, small,
                   grin, tooth, pursed, talk, sing, beam };
// clang-format on
enum class Head { usual, full, narrow, square, pointed };

// What else one sees in a face; any number of them.
namespace seen {
enum : unsigned {
    blush = 1,
    sweat = 2,
    tear = 4,
    lines = 8,
    bags = 16,  // under the eyes
    freckles = 32,
    scar = 64,
    plaster = 128,
    soot = 256,
    flour = 512,
    moustache = 1024,
    big_nose = 2048,
    red_nose = 4096,
    ears = 8192,
    pencil = 16384,   // behind the ear
    straw = 32768,    // in the mouth
    hush = 65536,     // a finger on the lips
    cupped = 131072,  // a hand behind the ear
    asleep = 262144,
    note = 524288,
    heart = 1048576,
};
}

struct Mood {
    Brows brows = Brows::calm;
    Eyes eyes = Eyes::open;
    Mouth mouth = Mouth::smile;
    unsigned marks = 0;
    Head head = Head::usual;
    int tilt = 0;  // how many pixels the crown leans to the right

    bool shows(unsigned what) const { return marks & what; }
};
// From a portrait's name: "viriv_heh", "zorar_cry_beach", "mug_npc_33".
Mood mood(std::string_view name);
// Head and shoulders, 64 x 64.
Picture portrait(const Person&, const Mood&);
