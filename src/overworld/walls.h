#pragma once
#include "runtime/instance.h"

// Gives a person who stands in a room a body that stops the heroine. To be called in every frame, because a scene may
// have destroyed the body.
void stand_solid(const Instance& who, Handle& body);
