#pragma once
#include <array>
#include <vector>

#include "core/state.h"
#include "overworld/warp.h"
#include "runtime/instance.h"
#include "runtime/maths.h"

struct Footprint {
    double x = 0, y = 0;
    Sprite sprite;
};

// Zorar on the overworld: one persistent instance, walking or flying in her suit.
struct Heroine : Instance {
    static constexpr double walking = 1.75, flying = 4;

    Vec velocity;                       // the suit's drift
    double heading = -1;                // where she moves, in degrees; -1: nowhere
    std::array<Footprint, 40> trail{};  // her past moving frames, the newest first; the followers walk along it
    Facing arrival_facing = Facing::down;
    Handle asked;  // whom she talked to last

    // How her followers behave; scenes change it.
    bool posing = false;  // the scene moves and dresses them
    bool loose = false;   // they ease to a point behind her instead of walking along the trail
    bool dereze_came_before = false;
    bool parted = false;  // the three stand and walk each for themselves

    void start() override;
    void step() override;
    void end_step() override;
    void animation_end() override;
    void draw(Painter&) const override;
    void stop();          // stands still, on the first picture
    void tread();         // one more footprint
    void gather_trail();  // the whole trail is where she stands
    // Whatever holds her at a touch does so once, until she has left it.
    bool caught_by(Instance& place);

  private:
    std::vector<Handle> caught_by_;
    double side_ = 270;  // to which she looks
    int in_wall_ = 0;    // for so many frames she has wanted to leave it

    void look(double way);
    void walk(Vec wish);
    void fly(Vec push);
    void rest();
    void get_out_of_walls();
    void stay_inside(Vec before);
    void record();
};
extern const The<Heroine> heroine;

// The way that keys, d-pad or stick ask for; its length is at most 1.
Vec wished_way();
// How pictures call the eight directions, from 0 degrees on: spr_zorar_upright.
constexpr const char* sides[] = {"right", "upright", "up", "upleft", "left", "downleft", "down", "downright"};
// The picture that shows her facing a direction, in what she wears now.
Sprite facing(double direction);
bool disguised();    // as soldiers of Veltrix
int shown_member();  // whom the player steers where the party has split up: 0 the heroine, 1 Viriv, 2 Dereze
