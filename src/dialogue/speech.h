#pragma once
#include <string_view>

#include "runtime/acting.h"
#include "runtime/names.h"

const Spoken& latest_speech();  // what the bodies in the room have been told in this frame
double confesses();  // 0 to 1: whether somebody tells what hurts; it comes and goes slowly, for the light of the room
// Whether the portrait, or that of the open page, shows this person. `who`: a word in the names of the portraits.
bool speaks(std::string_view who, Sprite portrait);
bool speaks(std::string_view who);
