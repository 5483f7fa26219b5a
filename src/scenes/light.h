#pragma once
#include "runtime/light.h"

constexpr double battlefield = 5000;  // the depth of a battle's tiles: above the ground and its light, below everybody
Light room_light();
