#pragma once
#include <pixman.h>

#include <string>
#include <vector>

#include "runtime/catalogue.h"

// Pictures of the content, ready for the painter: premultiplied, one image for each frame of a strip.
// What is missing or damaged gets a plain stand-in and one line in the log.
pixman_image_t* picture(Sprite sprite, int frame, std::uint32_t tint = 0xffffff);
pixman_image_t* tile_sheet(const std::string& name);
pixman_image_t* load_png(const std::string& file);  // none if it cannot be read
bool save_png(const std::string& file, pixman_image_t* image);
void somebody_looks();  // else nothing is read ahead
// In the background.
void read_ahead(Sprite sprite);
void read_tiles_ahead(const std::string& name);
// A slow disk reads all files (10 MB) while the logo shows, not one by one in the middle of a fight: texts, tiles, then
// the pictures that are needed first.
void wake_disk(std::vector<Sprite> first);
void stop_reading();     // and wait until nobody reads any more: before names and files are gone
void forget_pictures();  // all that were not painted for a while
