#pragma once
#include "runtime/names.h"

// Whoever wears a helmet has one of three faces: .face = blue
constexpr Sprite blue = "spr_mug_veltrix_soldier_blue", green = "spr_mug_veltrix_soldier_green",
                 red = "spr_mug_veltrix_soldier_red";
