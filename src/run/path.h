#pragma once
#include <functional>
#include <string>
#include <vector>

#include "doors/gate.h"
#include "overworld/floor.h"

// Finds the heroine's shortest way through a room. The way may use ramps, lifts, pads and conveyors, and goes round
// doors and enemies.

// A lift, ramp, pad or door that takes the heroine to another place in the same room, for instance up to a bridge.
struct Link {
    Instance* it = nullptr;
    double x = 0, y = 0;  // where the heroine comes out, unless `stays` is true
    // stays: does not move the heroine, only changes which walls stop her; pad: puts the jet suit on or off;
    // press: works only after a press of A
    bool stays = false, pad = false, press = false;
    static constexpr int as_before = -1;
    int on_bridges = as_before, layer = as_before;  // Footing (floor.h) after the link; as_before: unchanged
    bool only_on_foot = false, only_from_bridges = false;
    int answer = 0;  // a lift asks where to go: the answer to choose, from 1; 0: this link does not ask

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

// Where the heroine is to go: to a point, or to the nearest of several instances.
struct Goal {
    static constexpr double point_reach = 12;  // a way may end this many px from the point, which may lie in a wall
    Vec point;
    std::function<std::vector<Handle>()> find = {};  // finds the instances; empty: the goal is the point
    double thing_reach = 24;  // a way may end this many px from an instance, as people answer over a counter
    std::vector<Handle> things = {};

    double away(const Instance& she, Vec from) const;
    bool is_here() const;
    Vec nearest(Vec from) const;
    bool wants(const Instance& it) const;
};
struct Plan {
    std::vector<Vec> way;        // the places on the way, in reverse order: the next one is the last element
    const Link* link = nullptr;  // the link to take at the end of `way`; null: the way ends at the goal
    std::string barred;          // why there is no way; empty: there is one
};
Plan find_way(const Goal& goal, const std::vector<Link>& links);

struct Reached {
    Footing footing;
    Floor floor;
};
// All places of this room that the heroine can get to from any of these starting points: one list for each Footing.
std::vector<Reached> all_ways(const std::vector<std::pair<Footing, Vec>>& from);

std::string at(double x, double y);    // the rounded point as text: "120 88"
const Gate* gate(const Instance& it);  // null: the instance is no gate
bool shut(Gate& it);                   // whether the gate is shut now
