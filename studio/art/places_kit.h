#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "registry.h"

// What a surface is made of: most of it, what lies between its stones, and its lit edges.
struct Tones {
    Colour base, dark, light;
};
inline Tones tones(Colour c) { return {c, lighter(c, -1), lighter(c)}; }

// A picture that closes on itself: what leaves it on one side comes back on the other.
struct Cloth {
    Picture picture;
    Dice dice;
    bool upwards;  // or only sideways, as a wall does

    Cloth(int width, int height, std::string_view words, bool upwards = true)
        : picture(width, height), dice(words), upwards(upwards) {}
    int width() const { return picture.width; }
    int height() const { return picture.height; }
    Colour at(int x, int y) const;
    void dot(int x, int y, Colour c);
    void bar(int x, int y, int w, int h, Colour c);
    void art(int x, int y, std::string_view rows, const std::vector<Picture::Key>& key);
    void fill(Colour c) { bar(0, 0, width(), height(), c); }
    // About one in every square of `grid` pixels, evenly spread, never in rows.
    void strew(int grid, const std::function<void(int x, int y)>& draw, int out_of_ten = 10);
};
using Surface = std::function<void(Cloth&)>;
Surface both(Surface below, Surface above);

// Grounds.
struct Stones {
    int high, narrow, wide;  // one stone with its joint
    int open = 3;            // joints left open, out of ten
    int lit = 2;             // stones with a light edge, out of ten
    int glint = 8;           // how much of the edge is light, out of ten
    int cut = 1;             // corners
};
Surface stones(Tones, Stones);
Surface meadow(Colour grass, bool flowers);
Surface water(Tones, int calm = 24);
Surface sky(Colour ground, Colour cloud, Colour star);

// Faces of walls, 32 high: a light line on top, the last two rows stand on the floor.
Surface boulders(Tones, Colour outline = earth1);
Surface plaster(Tones wall, Tones base, Colour beam);

// Where a surface ends. `depth` counts inwards from the open side; `clear` lets the surface show.
enum Side { north = 1, east = 2, south = 4, west = 8 };
using Edge = std::function<Colour(Side, int along, int depth)>;
Edge outlined(Tones, Colour line = night1);
Edge ragged(Colour outside, Colour rim, Colour lit, int reach = 2);
Edge kerb(Tones, Colour inner);  // `inner` is its shadow

// Everything that lies on the ground or hangs on a wall takes its colours from these letters.
using Key = std::vector<Picture::Key>;

// A line in the ground: bands on both sides of its middle, from the lowest up; `clear` wipes out what is below.
struct Band {
    int half;              // 0 is two pixels wide
    Colour colour;
    int every = 0, on = 0;  // dashes
};
using Line = std::vector<Band>;

// A fence: posts 16 apart and what runs from one to the next.
struct Rail {
    enum Head { plain, globe, cap, broken };
    Colour post;
    int wide = 2, high = 13;
    Head head = plain;
    Colour top = clear;      // colour of the head
    Colour bar = clear;
    std::vector<int> bars;  // heights above the ground
    int sag = 0;             // ropes and chains hang
    int thick = 2;
};

// One kind of place.
struct Place {
    std::string name;
    Tones floor, face, top;
    Colour glow, light, accent;  // lamps and windows; the patch they lay on the floor; signs, banners, doors
    Colour plant, stone;  // what grows and lies about
    Colour frame, pipe;   // of windows; on walls
    Surface ground, second, third, beyond, wall, house;
    Edge second_edge, third_edge;
    Line line;
    Rail rail;
    Colour steps;         // stairs
    std::string litter;   // 16 things on the floor
    std::string hung;     // 16 things on a wall
};
void draw_marks(Picture& set, const Place&);
void draw_litter(Picture& set, const Place&);
void draw_hung(Picture& set, const Place&);
