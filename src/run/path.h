#pragma once
#include <functional>
#include <string>
#include <vector>

#include "doors/gate.h"
#include "overworld/floor.h"

// The shortest way through a room: on its levels, by its ramps, lifts, pads and conveyors, past doors and enemies.

// What takes her to another place or level of the same room.
struct Link {
    Instance* it = nullptr;
    double x = 0, y = 0;  // where she comes out; a ramp or pad leaves her there
    bool stays = false, pad = false, press = false;
    static constexpr int as_before = -1;
    int on_bridges = as_before, layer = as_before;  // what becomes of her footing
    bool only_on_foot = false, only_from_bridges = false;
    int answer = 0;

    bool open_to(const Footing& now) const {
        return !(only_on_foot && now.flies) && !(only_from_bridges && !now.on_bridges);
    }
    Footing after(Footing now) const {
        if (pad) now.flies = !now.flies;
        if (on_bridges != as_before) now.on_bridges = on_bridges != 0;
        if (layer != as_before && !now.flies) now.layer = layer;
        return now;
    }
};
std::vector<Link> links();

// A point, or any of some things.
struct Goal {
    static constexpr double close = 12;  // no floor at that very point: beside it will do
    Vec point;
    std::function<std::vector<Handle>()> find = {};  // the things that will do; none: the point
    double reach = 24;                               // who stands behind a counter is spoken to over it
    std::vector<Handle> things = {};

    double away(const Instance& she, Vec from) const;
    bool is_here() const;
    Vec nearest(Vec from) const;
    bool wants(const Instance& it) const;
};
struct Plan {
    std::vector<Vec> way;        // the next place last
    const Link* link = nullptr;  // at its end
    std::string barred;          // why there is none
};
Plan find_way(const Goal& goal, const std::vector<Link>& links);

struct Reached {
    Footing footing;
    Floor floor;
};
std::vector<Reached> all_ways(const std::vector<std::pair<Footing, Vec>>& from);  // where she gets to in this room

std::string at(double x, double y);  // "120 88"
const Gate* gate(const Instance& it);
bool shut(Gate& it);
