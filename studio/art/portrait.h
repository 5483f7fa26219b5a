#pragma once
#include <string_view>

#include "people.h"

enum class Brows { calm, lifted, proud, asking, worried, angry, shouting, shocked, shy };
enum class Eyes { open, joy, half, tall, tears, sharp, dots, closed, wink, aside };
enum class Mouth { smile, laugh, smirk, round, sad, wave, teeth, shout, line, tongue, small };

struct Mood {
    Brows brows = Brows::calm;
    Eyes eyes = Eyes::open;
    Mouth mouth = Mouth::smile;
    bool blush = false, sweat = false;
};
// From a portrait's name: "viriv_heh", "zorar_cry_beach".
Mood mood(std::string_view name);
// Head and shoulders, 64 x 64.
Picture portrait(const Person&, const Mood&);
