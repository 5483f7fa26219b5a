#pragma once
#include <cstdint>
#include <vector>

struct Map;

// Where people walk in a room. They take the shortest ways to its doors, so the ground is worn there, and where nobody
// goes things are left lying. All of it follows from the map. content/tiles/README.md says how it looks.
class Wear {
  public:
    Wear(const Map& map, const std::vector<int>& floors);  // `floors`: see floors_of()
    double at(double x, double y) const;                   // how many walk there: from 0, nobody, to 1
    bool worn(int x, int y) const;                         // whether one sees it at this pixel
    bool touches(int x, int y, int size) const;            // whether it is worn somewhere in this square
    double shut(double x, double y) const;                 // how much of the ground around it is walls or things, to 1

  private:
    static constexpr int step = 16;  // px: all of this is known for places on a grid
    int columns_, rows_;
    std::vector<std::uint8_t> costs_;  // of a step to each place; 0: nobody can stand there
    std::vector<float> worn_;

    void find_roads(const Map& map, const std::vector<int>& floors);  // also drawn ones
    void find_walls(const Map& map);
    int nearest(double x, double y) const;  // place where somebody can stand; -1: none is near
    std::vector<int> ways_to(int place) const;
    void soften();
};
