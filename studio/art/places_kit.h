#pragma once
#include <array>
#include <functional>
#include <string>
#include <string_view>

#include "places.h"
#include "registry.h"
#include "runtime/tile_rows.h"

// The colours of a surface: `base` for most of it, `dark` for the joints between its stones, `light` for lit edges.
struct Tones {
    Colour base, dark, light;
};
inline Tones tones(Colour c) { return {c, lighter(c, -1), lighter(c)}; }

// A picture without borders: what is painted beyond one side comes in again on the other side.
struct Cloth {
    Picture picture;
    Dice dice;
    bool top_meets_bottom;  // false for walls: only left and right meet

    Cloth(int width, int height, std::string_view words, bool top_meets_bottom = true)
        : picture(width, height), dice(words), top_meets_bottom(top_meets_bottom) {}
    int width() const { return picture.width; }
    int height() const { return picture.height; }
    Colour at(int x, int y) const;
    void dot(int x, int y, Colour c);
    void bar(int x, int y, int w, int h, Colour c);
    // For arguments that roll dice. A compiler may work out usual arguments in any order, but those in braces,
    // bar({...}), from left to right, so that the picture is always the same.
    struct Bar {
        int x, y, wide, high;
        Colour colour;
    };
    void bar(Bar);
    void art(int x, int y, std::string_view rows, const std::vector<Picture::Key>& key);
    void art(int x, int y, std::string_view rows, std::initializer_list<Picture::Key> key);
    void fill(Colour c) { bar(0, 0, width(), height(), c); }
    // Calls `draw` for about one place in every square of `grid` pixels, evenly spread but not in rows. Of ten places,
    // `out_of_ten` are used.
    void strew(int grid, const std::function<void(int x, int y)>& draw, int out_of_ten = 10);
};
using Surface = std::function<void(Cloth&)>;
Surface both(Surface below, Surface above);

// ---- Grounds ----
// One stone of a paved ground.
struct Stone {
    int x, y;      // its middle, counted in half stones
    int kind = 0;  // 0 or 1: its colour
    bool operator==(const Stone&) const = default;
};
using Cut = Stone (*)(double x, double y);  // the stone that covers a place; x and y are counted in stones
Stone square(double x, double y);
Stone hexagon(double x, double y);
Stone lozenge(double x, double y);  // stones side by side differ in their `kind`
Stone octagon(double x, double y);  // octagons of `kind` 0, with small squares of `kind` 1 between them
struct Paving {
    Cut cut;
    int across, down;
    int worn = 0;          // how many of ten joints have disappeared
    Colour inlay = clear;  // of the line in some stones; none: it is only carved
    Colour drawn = clear;  // of the small pictures in some of those
};
Surface paving(Colour, Colour second, Colour joint, Paving);
Surface deck(Tones, Colour lamp, int across, int down);
Surface hall_plates(Tones);
Surface plain(Colour);
Surface ring_plates(Tones);
Surface gleam();  // slanted gleams, laid over a polished ground
Surface rug(Colour, Colour pattern, Colour dot);
Surface mist(Tones);
struct Slabs {
    int size;           // px
    int worn = 3;       // how many of ten joints have disappeared
    int lit = 2;        // how many of ten slabs have a light edge
    bool dusty = true;  // in places dust hides slabs and joints
};
Surface flags(Tones, Slabs);  // broken slabs, not in rows
Surface sand(Tones, Colour fleck);
Surface seams(Colour joint, Colour weak, Colour strong);  // in places light comes up between the stones
Surface pools(Tones);                                     // flat pools that the tide has left
Surface drifts();                                         // broad lighter and darker bands, laid over any of these
Surface meadow(Colour grass, bool flowers);
Surface water(Tones, int calm = 24);          // `calm`: pixels from one ripple to the next
Surface ripples(Tones, int calm);             // over a ground that shows through the water
Surface shoals(Colour shallow, Colour sand);  // over water: shallow places where the sand shows
Surface waves(Tones, int count, int high);    // long crests of the sea; also furrows and bands of light
Surface planks(Tones, int high, int length);
Surface carpet(Colour, Colour pattern);
Surface tiles(Colour, Colour other, Colour joint);
Surface grating(Colour ground, Colour bar, Colour light);  // a glass floor over lit beams
Surface mosaic(Tones);
Colour code(Ramp, int tone);  // a network's colour, tone 1 to 5
Surface bits(Ramp);           // the floor of a network
Surface lit_cells(Ramp);
Surface belt(Colour ground, Colour arrow, Colour edge);
Surface striped(Tones plate, Colour stripe);
Surface strewn(Colour, int grid, int out_of_ten = 6);  // single dots of light

// ---- Tops of walls ----
Surface coping(Tones, int wide);
Surface hedge(Colour leaf);
Surface grain(Colour ear);
Surface terraces(Tones);  // bare rock in steps

// ---- What lies behind and below the floors ----
Surface sky(Colour ground, Colour cloud, Colour shade, Colour star);
Colour dust(int x, int y);  // the ground of space: bands that join after 256 px, and 128 px further down
Surface space();
Surface veils();              // thin clouds, over any of these
Surface canyon(Colour rock);  // a river of lava, far below
Surface hills();
Surface far_town(Colour mist, Colour lamp);
Surface shards(Colour ground, Colour shard);
Surface tracks(Colour ground, Colour track);
Surface cloud_sea(const std::array<Colour, 6>& tones);
Surface storm(Colour ground, Colour cloud, Colour rim);  // clouds from above

// ---- What lies behind the walls of a room ----
// How a colour looks there: at a third of the room's light.
constexpr Colour far_off(Colour c) { return dim(c, 1.0 / 3); }
Surface behind(Surface place);
Surface arcades(Tones stone, Colour plant);
Surface works(Tones steel, Tones pipe, Colour lamp);
Surface strata(Tones rock, Colour vein, Colour crystal);
Surface shingles(Tones);

// ---- Faces of walls ---- 32 pixels high, with a light line on top. The lowest two rows of pixels are the wall's foot.
Surface crags(Tones, Colour outline = earth1);  // bare rock
Surface boulders(Tones, Colour outline = earth1);
Surface blocks(Tones, int courses = 2);
Surface panels(Tones, int wide, Colour strip, Colour strip_light);
Surface boards(Tones, int wide, Colour beam);
Surface plaster(Tones wall, Tones base, Colour beam);
Surface curtain(Ramp, bool lit);
Surface hanging(Colour plant);  // plants that hang over the upper edge of a wall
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

// ---- What gathers at the foot of a wall ---- 16 pixels high: the upper half lies on the wall, the lower half on the
// floor. `gap`: about how many pixels stay free between two heaps.
Surface tufts(Colour plant, int gap = 30);
Surface rubble(Tones stone, int gap = 30);

// ---- Where many people walk ---- Laid over the finished drawing of a ground, which keeps its plan.
Surface smooth(Tones);         // stones and boards: joints fade, and all are of one tone
Surface scuffed(Tones);        // cut slabs and metal plates: what is carved into them fades
Surface trodden(Tones earth);  // grass: earth shows between the blades
Surface swept(Tones);          // sand

// The border of a surface. An edge gives the colour of each pixel: `depth` counts inwards from the side that is open;
// `clear` lets the surface show.
enum Side { north = 1, east = 2, south = 4, west = 8 };
using Edge = std::function<Colour(Side, int along, int depth)>;
Edge outlined(Tones, Colour line = night1);
Edge ragged(Colour outside, Colour rim, Colour lit, int reach = 2);
Edge kerb(Tones, Colour inner);  // `inner`: the colour of its shadow
Edge hem(Colour outer, Colour line, Colour inner);
Edge braid(Colour outer, Colour line, Colour inner, Colour second);  // the border of a carpet
Edge inlay(Colour line, Colour beside);  // a line along the walls, some pixels away from them
Edge foam(Colour outside, Colour water);

// In pixel art each letter stands for a colour; a key says which.
using Key = std::vector<Picture::Key>;

// One band of a line in the ground, such as rails or a road. Bands are painted one over the other; a band in `clear`
// wipes out those before it.
struct Band {
    int half;  // the band is 2 * half + 2 pixels wide
    Colour colour;
    int every = 0, on = 0;  // dashes: `on` pixels of every `every`; 0: no gaps
    Colour side = clear;    // the shaded right and lower side of a raised line
};
using Line = std::vector<Band>;

// A fence: posts, 16 pixels apart, and the bars between them.
struct Rail {
    enum Head { plain, globe, cap, broken };
    Colour post;
    int wide = 2, high = 13;
    Head head = plain;
    Colour top = clear;  // of the posts' heads
    Colour bar = clear;
    std::vector<int> bars = {};  // heights of the bars above the ground
    int sag = 0;                 // pixels by which ropes and chains hang down between posts
    int thick = 2;
};

// How a tile moves: `then` is the picture that the tile shows for half a second now and then.
using Moment = std::function<void(Picture& tile, Picture& then)>;
Moment glint(Colour);                // flashes on water and glass
Moment blades(Colour);               // grass in the wind
Moment star(Colour);                 // a far star twinkles
Moment motes(Colour);                // embers, fireflies, the lamps of a far town
Moment wisp(Colour);                 // mist drifts
Moment lit(Colour from, Colour to);  // everything in the colour `from` takes the colour `to`
Moment arrow(Colour);                // an arrow on a conveyor belt lights up
Moment sway();                       // the tile's upper half leans over

// The colours, surfaces and things from which the tile set of one kind of place is painted, for example of the caves.
struct Place {
    std::string name;
    Tones floor, face, top;
    Colour glow, accent;  // glow: lamps and windows; accent: signs, banners, doors
    Colour plant, stone;  // plants and stones on the floor
    Colour frame, pipe;   // frame: of windows; pipe: on walls
    Surface ground, second, third, beyond, wall, house;
    Surface roof = {};                    // the top of a wall; none: plain cover stones
    Surface foot = {};                    // what gathers at the foot of a wall
    Surface worn = {}, second_worn = {};  // laid over `ground` and `second` where many people walk; none: it stays
    Edge second_edge, third_edge;
    Edge border = {};  // a line on the floor along its walls
    Line line;
    bool winding = false;  // the line bends, as cracks do
    Rail rail;
    // How the tiles of each surface move.
    Moment third_moves = {}, far_moves = {}, second_moves = {}, floor_moves = {}, litter_moves = sway();
    Colour steps;        // colour of the stairs
    std::string litter;  // names of 16 things that lie on the floor
    std::string hung;    // names of 16 things that hang on a wall
};
void draw_life(Picture& set, const Place&, const Moving&);
void draw_marks(Picture& set, const Place&);
void draw_litter(Picture& set, const Place&);
void draw_feet(Picture& set, const Place&);
void draw_hung(Picture& set, const Place&);

Picture wavy_waters();  // the backdrop of the ride on the waves: five pictures instead of rows of tiles
