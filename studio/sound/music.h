#pragma once
#include "sounds.h"

std::string track_recipe(std::string_view name);
Signal make_track(const Entry& entry);
