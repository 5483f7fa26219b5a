#pragma once
#include <pixman.h>

#include <cstdint>
#include <string>
#include <vector>

#include "runtime/catalogue.h"

struct Map;
struct Tile;

// Pictures of the content, ready for the painter: with premultiplied alpha, one image for each frame of a strip.
// For a missing or damaged picture there is a plain shape, and one line in the log.
// `finer`: one of the pictures that follow the frames of a person (gait.h), as Life::picture() counts them.
pixman_image_t* picture(Sprite sprite, double frame, std::uint32_t tint = 0xffffff, int finer = -1);
bool has_picture(Sprite sprite, int finer);  // whether the sprite's strip contains it
pixman_image_t* tile_sheet(const std::string& name);
// The number of the picture that a tile shows now. `cell`: index of its cell in the map.
int picture_of(const Tile& tile, int cell);
pixman_image_t* load_png(const std::string& file);  // none if it cannot be read
// Two pixels of such images, one over the other.
inline std::uint32_t over(std::uint32_t below, std::uint32_t ink) {
    const std::uint32_t through = 255 - (ink >> 24);
    if (through == 0 || ink == 0) return ink ? ink : below;
    std::uint32_t mixed = 0;
    for (const int part : {0, 8, 16, 24})
        mixed |= ((ink >> part & 255) + ((below >> part & 255) * through + 127) / 255) << part;
    return mixed;
}
bool save_png(const std::string& file, pixman_image_t* image);
// Called for each painted frame. A run of the game that paints nothing, such as a test, reads no pictures ahead.
void somebody_looks();
void read_ahead(const Map& room);  // begins to read its pictures in the background, before they are needed
// Reads all files once (10 MB) while the logo is shown, so that a slow disk does not delay a fight later: texts, tiles,
// the pictures in `first`, then all others.
void wake_disk(std::vector<Sprite> first);
void stop_reading();     // waits until all threads that read have ended, because they use names and files
void forget_pictures();  // frees the pictures that were not used since the last call
