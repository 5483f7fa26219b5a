#pragma once
#include <string_view>

#include "people.h"

// Head, shoulders, ears and tails of hair go with the eyebrows, see Posture.
enum class Brows { calm, lifted, proud, asking, worried, angry, raging, shouting, shocked, shy, doubting };
enum class Eyes { open, joy, half, tall, tears, sharp, dots, closed, wink, aside, away, up, squint, beads };
// clang-format off
enum class Mouth { smile, laugh, smirk, round, sad, wave, teeth, shout, line, tongue, small,
                   grin, tooth, pursed, talk, sing, beam };
// clang-format on
enum class Head { usual, full, narrow, square, pointed };

// What else one sees in or round a face. One bit each, so that they can be combined with |.
namespace seen {
enum : unsigned {
    blush = 1 << 0,
    sweat = 1 << 1,
    tear = 1 << 2,
    lines = 1 << 3,
    bags = 1 << 4,  // under the eyes
    freckles = 1 << 5,
    scar = 1 << 6,
    plaster = 1 << 7,
    soot = 1 << 8,
    flour = 1 << 9,
    big_nose = 1 << 10,
    red_nose = 1 << 11,
    ears = 1 << 12,
    pencil = 1 << 13,  // behind the ear
    straw = 1 << 14,   // in the mouth
    hush = 1 << 15,    // a finger on the lips
    cupped = 1 << 16,  // a hand behind the ear
    asleep = 1 << 17,
    note = 1 << 18,
    heart = 1 << 19,
    chin = 1 << 20,  // a hand at the chin
};
}

struct Mood {
    Brows brows = Brows::calm;
    Eyes eyes = Eyes::open;
    Mouth mouth = Mouth::smile;
    unsigned marks = 0;
    Head head = Head::usual;
    int tilt = 0;  // px by which the top of the head leans to the right

    bool shows(unsigned what) const { return marks & what; }
};
// The mood for a portrait's name: "viriv_heh", "zorar_cry_beach", "mug_npc_33".
Mood mood(std::string_view name);
// Head and shoulders, 64 x 64 pixels.
Picture portrait(const Person&, const Mood&);
