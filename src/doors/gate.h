#pragma once
#include <span>

#include "overworld/warp.h"
#include "runtime/world.h"
#include "scenes/answers.h"

struct Gate : Answerer {
    const struct GateRow* rules = nullptr;
    void start() override;
    void contact(Instance&) override;  // lets the heroine pass or plays the scene, unless the gate needs a press of A
    bool listens() const override;
    void answer() override;
    void draw(Painter&) const override;  // arrows on the floor, in the direction of the map's property `leads`
    void begin(const Sequence& script);  // stops the heroine and plays the script
    Vec back;                            // the spot to which the heroine walks back if the gate is shut

  private:
    Vec way_back() const;
    Vec came_from_;  // on which side the heroine was before she touched the gate
};

// Doors and things that play a short scene when the heroine touches them, such as a refusal or a question.
//   constexpr Row closed[] = {say(6, "3319"), back_off(21)};
//   constexpr GateRow gates[] = {
//       {"obj_lockedwarp_copernicus_cafe", closed,
//        [](const Instance&) { return game.story < story::copernicus_safe; }}};
struct GateRow {
    Kind kind;
    Sequence scene = {};                      // plays while the gate is shut; the scene's `owner` is the gate
    bool (*shut)(const Instance&) = nullptr;  // whether the gate is shut; none: always, so the scene plays every time
    void (*pass)(Instance&) = [](Instance& gate) { warp(warp_of(gate)); };
    bool press = false;                 // the gate reacts to a press of A, not to a touch
    Facing facing = Facing::as_before;  // the direction that the heroine faces in the scene
    TypeRow type = row<Gate>({});       // the gate's class, if it is not Gate itself
};
inline bool never_shut(const Instance&) { return false; }
struct Gates {
    Gates(std::span<const GateRow> rows, const char* file = __builtin_FILE());
    template <std::size_t count>
    Gates(const GateRow (&rows)[count], const char* file = __builtin_FILE())
        : Gates(std::span<const GateRow>(rows, count), file) {}
};

// Moves the heroine one step away from the gate; call it in each frame until it returns true. She goes 20 px away, or
// to the y in the map's property `special_y` if that is near and on her side of the gate.
bool walked_back(Scene& scene);
void set_free(Scene& scene);  // ends the scene and lets the player move the heroine again
void stride_off(Vec step);    // moves the heroine by `step` px with her walking animation
constexpr Row back_off(int time) { return hold(time, walked_back, set_free); }
Script<> backs_off(Scene& scene);  // the same for scripts

// A gate whose scene covers the view with black before the heroine enters another room.
struct Entrance : Gate {
    double black = 0;
    void draw_screen(Painter& paint) const override;
};
// Fades the view one step towards `black` (0: clear, 1: all black); call it in each frame until it returns true.
bool covered(Scene& scene, double black);
