#pragma once
#include <cstdint>
#include <vector>

class Wear;
struct Map;
struct Placed;
struct TileSet;

// Whether a tile set has the rows of our own (tile_rows.h) as far as `end`, and its picture shows them.
bool reaches(const TileSet& set, int end);
// For each cell the layer whose floor one sees there; -1: none, or what lies there is kept clean, such as a carpet.
std::vector<int> floors_of(const Map& map);

// Nothing stands on bare floor: grass grows at a post, cables run from one machine to the next. What lies at the feet
// of things comes from the tile set; content/tiles/README.md says how. All of it follows from the map.
struct Foot {
    struct Heap {  // a piece of the tile set. It lies there as a whole or not at all
        int piece;
        int x, y;  // px in the room: its upper left corner
        bool mirrored;
    };
    int left, right, base;  // px in the room: its sides and its lower edge
    int layer;              // of the map: the floor on which it stands
    int row;                // of the tile set: what lies there
    double reach = 0;       // how far round it the ground is another one; 1: as usual, 0: not at all
    std::vector<Heap> heaps = {};
    int next_left = 0, next_base = 0;             // the next thing to the right, if something runs from here to there
    const Placed *of = nullptr, *next = nullptr;  // the two things on the map; none for what is left lying
    bool hidden = false, last = false;            // whether this thing has faded, and whether the next one has

    bool near(int x, int y, int size) const;  // whether it changes the ground somewhere in this square
    int hangs(int x) const;                   // how deep hangs what runs from here to the next thing, px in the room
    double marks(double x, double y) const;   // how much it does so at a place: at most 1; 0 and less: not at all
};

class Feet {
  public:
    // Of things that stand on these layers, and what is left lying where nobody goes. No `wear`: there is no floor.
    Feet(const Map& map, const std::vector<int>& layers, const Wear* wear);
    bool hide(const std::vector<const Placed*>& faded);  // nothing lies at the feet of these; false: as before
    std::vector<const Foot*> near(int layer, int column, int row) const;  // those that change this cell of a layer
    // Paints what lies in a cell at these feet, from its corner `to` on. `line`: px from one line of the picture to the
    // next. `bare` has the pixels on which it may lie, and 0 for all others.
    void paint(const std::vector<const Foot*>& feet, int column, int row, const std::uint32_t* bare, std::uint32_t* to,
               int line) const;

  private:
    const Map* map_;
    std::vector<int> floors_;  // for each cell the layer whose floor one sees there; -1: none
    std::vector<Foot> all_;

    // `flat`: the drawings on the floor, on which nothing may lie.
    void join(const std::vector<const Placed*>& flat);
    void leave_lying(const Wear& wear, const std::vector<int>& layers, const std::vector<const Placed*>& flat);
};
