#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "places.h"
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
    // For several dice in one call: only braces, bar({...}), keep their order.
    struct Bar {
        int x, y, wide, high;
        Colour colour;
    };
    void bar(Bar);
    void art(int x, int y, std::string_view rows, const std::vector<Picture::Key>& key);
    void fill(Colour c) { bar(0, 0, width(), height(), c); }
    // About one in every square of `grid` pixels, evenly spread, never in rows.
    void strew(int grid, const std::function<void(int x, int y)>& draw, int out_of_ten = 10);
};
using Surface = std::function<void(Cloth&)>;
Surface both(Surface below, Surface above);

// Grounds.
// Stones of one shape: `across` by `down` of them fill the ground.
struct Stone {
    int x, y;      // its middle, in half stones
    int kind = 0;  // which colour
    bool operator==(const Stone&) const = default;
};
using Cut = Stone (*)(double x, double y);  // which stone lies there; places in stones
Stone square(double x, double y);
Stone hexagon(double x, double y);
Stone lozenge(double x, double y);  // two kinds
Stone octagon(double x, double y);  // with small ones between them, which are the second kind
struct Paving {
    Cut cut;
    int across, down;
    int worn = 0;  // joints that are gone, out of ten
};
Surface paving(Colour, Colour second, Colour joint, Paving);
Surface plain(Colour);
Surface ring_plates(Tones);
Surface gleam();  // over something polished
Surface rug(Colour, Colour pattern, Colour dot);
Surface mist(Tones);
// Broken slabs without rows. Of ten joints `worn` are gone, of ten slabs `lit` have a light edge.
Surface flags(Tones, int size, int worn = 3, int lit = 2);
Surface rock(Tones);  // bare ground with long streaks
Surface sand(Tones, Colour fleck);
Surface meadow(Colour grass, bool flowers);
Surface water(Tones, int calm = 24);          // `calm`: from one ripple to the next
Surface ripples(Tones, int calm);             // over ground that one sees through water
Surface shoals(Colour shallow, Colour sand);  // over water: the ground shines through
Surface waves(Tones, int count, int high);    // long crests; also furrows and light
Surface planks(Tones, int high, int length);
Surface carpet(Colour, Colour pattern);
Surface tiles(Colour, Colour other, Colour joint);
Surface grating(Colour ground, Colour bar, Colour light);  // glass over lit beams
Surface mosaic(Tones);
Colour code(Ramp, int tone);  // of a network
Surface bits(Ramp);           // its floor
Surface lit_cells(Ramp);
Surface belt(Colour ground, Colour arrow, Colour edge);
Surface striped(Tones plate, Colour stripe);
Surface strewn(Colour, int grid, int out_of_ten = 6);  // single dots of light
Surface rivets(Colour, int across, int down);

// Tops of walls.
Surface coping(Tones, int wide);
Surface hedge(Colour leaf);
Surface grain(Colour ear);

// What lies behind and below everything.
Surface sky(Colour ground, Colour cloud, Colour shade, Colour star);
Surface girders(Colour ground, Colour beam, Colour lamp);
Surface space();
Surface veils();  // thin clouds over any of these
Surface chasm(Tones ledge, Colour depth);
Surface seam();  // molten, far below
Surface hills();
Surface far_town(Colour ground, Colour land, Colour lamp);
Surface shards(Colour ground, Colour shard);
Surface tracks(Colour ground, Colour track);
Surface columns(Colour ground, Colour column);
Surface storm(Colour ground, Colour cloud, Colour rim);  // seen from above

// Faces of walls, 32 high: a light line on top, the last two rows stand on the floor.
Surface boulders(Tones, Colour outline = earth1);
Surface blocks(Tones, int courses = 2);
Surface panels(Tones, int wide, Colour strip, Colour strip_light);
Surface boards(Tones, int wide, Colour beam);
Surface plaster(Tones wall, Tones base, Colour beam);
Surface curtain(Ramp, bool lit);
Surface hanging(Colour plant);  // over the upper edge of a wall
Surface timber(Colour wood, Colour metal, int every);
Surface windows(Colour frame, Colour glass, Colour glow, int every, int wide);
Surface shelves(Ramp);
Surface gauges(Colour glow);
Surface mural();
Surface arches(Tones, Colour inside, Colour line);
Surface niches();
Surface rust_streaks();
Surface shells();
Surface pickets(Tones);

// Where a surface ends. `depth` counts inwards from the open side; `clear` lets the surface show.
enum Side { north = 1, east = 2, south = 4, west = 8 };
using Edge = std::function<Colour(Side, int along, int depth)>;
Edge outlined(Tones, Colour line = night1);
Edge ragged(Colour outside, Colour rim, Colour lit, int reach = 2);
Edge kerb(Tones, Colour inner);  // `inner` is its shadow
Edge hem(Colour outer, Colour line, Colour inner);
Edge braid(Colour outer, Colour line, Colour inner, Colour second);  // a carpet's
Edge inlay(Colour line, Colour beside);                              // runs along the walls, a step away from them
Edge foam(Colour outside, Colour water);

// The colours of the letters in pixel art.
using Key = std::vector<Picture::Key>;

// A line in the ground: bands on both sides of its middle, from the lowest up; `clear` wipes out what is below.
struct Band {
    int half;  // 0 is two pixels wide
    Colour colour;
    int every = 0, on = 0;  // dashes
    Colour side = clear;    // the shaded side of what stands up from the ground, below and to the right
};
using Line = std::vector<Band>;

// A fence: posts 16 apart and what runs from one to the next.
struct Rail {
    enum Head { plain, globe, cap, broken };
    Colour post;
    int wide = 2, high = 13;
    Head head = plain;
    Colour top = clear;  // colour of the head
    Colour bar = clear;
    std::vector<int> bars = {};  // heights above the ground
    int sag = 0;                 // ropes and chains hang
    int thick = 2;
};

// How a tile moves: `then` is what it becomes for half a second.
using Moment = std::function<void(Picture& tile, Picture& then)>;
Moment glint(Colour);                // on water and glass
Moment blades(Colour);               // of grass, in the wind
Moment star(Colour);                 // far away
Moment motes(Colour);                // embers, fireflies, lamps of a town
Moment wisp(Colour);                 // of mist
Moment lit(Colour from, Colour to);  // all that has a colour lights up
Moment arrow(Colour);                // of a belt
Moment sway();                       // its upper half leans over

// One kind of place.
struct Place {
    std::string name;
    Tones floor, face, top;
    Colour glow, accent;  // lamps and windows; signs, banners, doors
    Colour plant, stone;  // what grows and lies about
    Colour frame, pipe;   // of windows; on walls
    Surface ground, second, third, beyond, wall, house;
    Surface roof = {};  // the top of a wall; none = cover stones
    Edge second_edge, third_edge;
    Edge border = {};  // of the floor, along its walls
    Line line;
    bool winding = false;  // the line, as cracks do
    Rail rail;
    // What those tiles do that move.
    Moment third_moves = {}, far_moves = {}, second_moves = {}, floor_moves = {}, litter_moves = sway();
    Colour steps;        // stairs
    std::string litter;  // 16 things on the floor
    std::string hung;    // 16 things on a wall
};
void draw_life(Picture& set, const Place&, const Moving&);
void draw_marks(Picture& set, const Place&);
void draw_litter(Picture& set, const Place&);
void draw_hung(Picture& set, const Place&);

Picture wavy_waters();  // has a plan of its own
