#pragma once
#include "runtime/instance.h"

// Who stands about stops those who walk: ask on every frame, the body comes back when somebody took it away.
void stand_solid(const Instance& who, Handle& body);
