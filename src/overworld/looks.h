#pragma once
#include "runtime/names.h"

// Which pictures the heroine and her followers show: by their clothes, and by the side to which they look.

enum class Facing { as_before, up, right, down, left };  // the same numbers as in the property `directionface` of maps
double degrees(Facing way);

// The eight directions in the names of pictures, such as spr_zorar_upright: from 0 degrees in steps of 45.
constexpr const char* sides[] = {"right", "upright", "up", "upleft", "left", "downleft", "down", "downright"};
// The heroine's picture for a direction in degrees, in the clothes that she wears now.
Sprite facing(double direction);
bool disguised();  // the heroine and Viriv are dressed as soldiers of Veltrix
// Whom the player steers while the party is split up: values of the flag `steered` and of shown_member().
enum Steered { steers_her, steers_viriv, steers_dereze };
int shown_member();

// The picture of Viriv or Dereze that matches a picture of the heroine; none if there is no such picture.
Sprite as_viriv(Sprite heroine_like);
Sprite as_dereze(Sprite heroine_like);
// What a picture of the heroine shows: her clothes and her direction. Her followers choose their pictures by it.
struct Seen {
    enum Set { other, walking, beach, green, flying } set = other;
    int side = 0;
};
Seen seen(Sprite picture);
