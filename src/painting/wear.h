#pragma once
#include <cstdint>
#include <span>
#include <vector>

struct Map;

// Where people walk in a room. They take the shortest ways to its doors, so the ground is worn there, and where nobody
// goes things are left lying. All of it follows from the map. content/tiles/README.md says how it looks.
class Wear {
  public:
    Wear(const Map& map, std::vector<int> floors);  // `floors`: see floors_of()
    const std::vector<int>& floors() const { return floors_; }
    double at(double x, double y) const;         // how many walk there: from 0, nobody, to 1
    bool worn(int x, int y) const;               // whether one sees it at this pixel
    bool touches(int x, int y, int size) const;  // whether it is worn somewhere in this square
    double shut(double x, double y) const;       // how much of the ground around it is walls or things, to 1

  private:
    struct Goal {
        int place;
        float people;  // how many go there
        bool door;
    };
    struct Way {
        int next = -1, away = 1 << 30;  // the next place on the way, and what it costs to the end; -1: none is known
    };
    static constexpr int step = 16;  // px: all of this is known for the corners of cells
    std::vector<int> floors_;
    int columns_, rows_;
    std::vector<std::uint8_t> costs_;  // of a step to each place; 0: nobody can stand there
    std::vector<float> worn_;

    void find_roads(const Map& map);  // also drawn ones
    void find_walls(const Map& map);
    int nearest(double x, double y) const;  // place where somebody can stand; -1: none is near
    void find_ways(std::vector<Way>& ways, int to, std::span<const Goal> from) const;
    void soften();
};
