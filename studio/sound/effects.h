#pragma once
#include "sounds.h"

std::string effect_recipe(std::string_view name);
Signal make_effect(const Entry& entry);
std::string voice_recipe(std::string_view name);
Signal make_voice(const Entry& entry);
// Adds the echo of a small room, which one hears for a moment after the sound's end. Loops and very short sounds, such
// as those of menus, stay as they are.
Stereo in_a_room(Signal dry, const Entry& entry, float echo);
