#pragma once
#include <array>
#include <vector>

#include "overworld/looks.h"
#include "runtime/instance.h"
#include "runtime/maths.h"

struct Footprint {
    double x = 0, y = 0;
    Sprite sprite;
    bool carried = false;  // by a conveyor belt
};

// The heroine, Zorar, on the overworld. One instance lasts for the whole game; she walks, or flies in the jet suit.
struct Heroine : Instance {
    static constexpr double walking = 1.75, flying = 4;

    Vec velocity;                       // px per frame, in flight only
    double heading = -1;                // direction in which the heroine moves, in degrees; -1: she stands
    std::array<Footprint, 40> trail{};  // where the heroine was in her last 40 moving frames, the newest first
    Facing arrival_facing = Facing::down;
    Handle asked;  // whom the heroine talked to last

    // How Viriv and Dereze follow the heroine; scenes change these values.
    bool posing = false;  // a scene moves the followers and sets their pictures
    bool loose = false;   // the followers stay close behind the heroine instead of walking along the trail
    bool dereze_came_before = false;
    bool parted = false;  // the heroine, Viriv and Dereze stand apart, and the player steers one of them

    void start() override;
    void step() override;
    void end_step() override;
    void animation_end() override;
    void draw(Painter&) const override;
    void stop();          // the heroine stands still, and her animation stops on its first frame
    void tread();         // adds the heroine's place to the trail
    void gather_trail();  // moves the whole trail to where the heroine stands
    // For places that begin something, such as a scene, when the heroine touches them: true once, then false until she
    // has left the place.
    bool caught_by(Instance& place);
    // For the eye only: she walks from this spot to the one where she stands already.
    void comes_from(Vec door);
    Vec drawn_aside() const override;

  private:
    Vec door_;                      // in px from where she stood when she came
    Vec came_to_;                   // that place
    std::uint64_t came_in_ = 0;     // the frame in which she came
    static constexpr int out = 48;  // frames until she is there
    std::vector<Handle> caught_by_;
    double side_ = 270;  // direction in which the heroine looks, in degrees
    int in_wall_ = 0;    // frames for which the heroine has tried to walk inside a wall

    void cast_shadow();
    void obey();  // moves as the player wants
    void look(double way);
    void walk(Vec wish);
    void fly(Vec push);
    void rest();
    void get_out_of_walls();
    void stay_inside(Vec before);
    void record();
};
extern const The<Heroine> heroine;

// Turns the heroine if she is on foot. In flight her picture shows the direction of her flight.
void turn(Facing way);
