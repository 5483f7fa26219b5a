#pragma once
#include "runtime/instance.h"

bool is_scenery(const Instance& it);  // a prop, lift or tree that has no light of its own, see PaintingHooks
// `light` multiplied by the colour `tint` that the map gives the instance.
std::uint32_t in_its_colour(const Instance& it, std::uint32_t light);
// Starts each prop's animation at another frame, so that no two flames move alike. Called once the instances exist.
void stagger_props();
// The power fails: lamps and other things with a picture for it (its name ends with _off) show that picture.
void power_fails();
