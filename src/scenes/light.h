#pragma once
#include "runtime/light.h"

Light room_light();
