#pragma once

// The rows of a tile set, 16 tiles each. content/tiles/README.md says what lies there. The studio paints all tile sets
// by this plan. The runtime tells by it what a cell shows, and where the pieces of an uneven outline are.
namespace tile_rows {
constexpr int across = 16;
enum Row {
    floor = 0,
    second_ground = 16,
    third_ground = 24,
    beyond = 32,
    tops = 40,
    faces = 44,
    second_faces = 46,
    top_edges = 48,
    second_edges = 50,
    third_edges = 52,
    floor_edges = 54,
    rims = 56,
    face_ends = 57,
    shades = 58,
    borders = 59,
    wall_foot = 61,
    lines = 62,
    rails = 63,
    stairs = 64,
    scatter = 65,
    on_faces = 66,
    moving = 68,
    feet = 70,
    beds = 77,
    worn_floor = 78,
    worn_second = 94,
    left_lying = 102,
    end = 104
};

// The rows `feet` and `left_lying` consist of pieces that are wider than a tile. In each row of `feet` the first pieces
// are those of which much lies there, then come those with little, and one that runs from thing to thing.
namespace piece {
constexpr int wide = 32, high = 16, in_a_row = across * 16 / wide;  // px; pieces
constexpr int much = 5, little = 2, linked = much + little;
constexpr int corner = 24, stands = 10;               // px: where in a piece the thing's lower left corner is
constexpr int lying = (end - left_lying) * in_a_row;  // pieces
}
}
