#pragma once
#include "sounds.h"

std::string effect_recipe(std::string_view name);
Signal make_effect(const Entry& entry);
std::string voice_recipe(std::string_view name);
Signal make_voice(const Entry& entry);
