#pragma once
#include "runtime/instance.h"

constexpr std::uint32_t dusk = 0x483434;  // the light behind the figures while a scene dims the room
// Darkens the props of the room, from 0 (not at all) to 1: as dark as the floor at dusk.
void shade_scenery(double dark);
// `light` multiplied by the colour `tint` that the map gives the instance.
std::uint32_t in_its_colour(const Instance& it, std::uint32_t light);
// Starts each prop's animation at another frame, so that no two flames move alike. Called once the instances exist.
void stagger_props();
// The power fails: lamps and other things with a picture for it (its name ends with _off) show that picture.
void power_fails();
