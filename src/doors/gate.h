#pragma once
#include <span>

#include "core/state.h"
#include "overworld/warp.h"
#include "runtime/world.h"
#include "scenes/answers.h"

struct Gate : Answerer {
    const struct GateRow* rules = nullptr;
    void start() override;
    void contact(Instance&) override;  // unless it waits for a press
    bool listens() const override;
    void answer() override;
    void draw(Painter&) const override;  // a lit sill with arrows to where the map says that it leads
    void begin(const Sequence& script);  // she stops before it
    Vec back;                            // where she is led if it turns her away

  private:
    Vec way_back() const;
    Vec came_from_;  // the side on which she was before she touched it
};

// Doors and things that play a short scene when the heroine touches them: a refusal, a question, a lift.
//   constexpr Row closed[] = {say(6, "3319"), back_off(21)};
//   constexpr GateRow gates[] = {
//       {"obj_lockedwarp_copernicus_cafe", closed,
//        [](const Instance&) { return game.story < story::copernicus_safe; }}};
struct GateRow {
    Kind kind;
    Sequence scene = {};                      // plays while it is shut; in the scene, owner is the gate
    bool (*shut)(const Instance&) = nullptr;  // none: always, it asks every time
    void (*pass)(Instance&) = [](Instance& gate) { warp(warp_of(gate)); };
    bool press = false;                 // on A only
    Facing facing = Facing::as_before;  // how she stops
    TypeRow type = row<Gate>({});       // a gate with more behaviour
};
struct Gates {
    Gates(std::span<const GateRow> rows);
    template <std::size_t count>
    Gates(const GateRow (&rows)[count]) : Gates(std::span<const GateRow>(rows, count)) {}
};

// Walks her away from the gate and lets her go: to its special_y, if that is near and on her side of it.
bool walked_back(Scene& scene);
void set_free(Scene& scene);
void stride_off(Vec step);  // one step of such a walk
constexpr Row back_off(int time) { return hold(time, walked_back, set_free); }

// A gate through which she goes in the dark: its scene covers the view before she is somewhere else.
struct Entrance : Gate {
    double black = 0;
    void draw_screen(Painter& paint) const override;
};
bool covered(Scene& scene, double black);           // every frame, until it is as black as that
inline bool refused() { return game.choice != 1; }  // the last question
