#pragma once
#include <cstdint>

#include "runtime/instance.h"
#include "runtime/maths.h"

// The point on which the view is centred. It follows an instance. When it is given another one to follow, it slides
// there slowly, unless a fade hides the room.
struct Camera : Instance {
    Kind target;                // the camera follows the first instance of this type
    Handle one;                 // while this instance exists, the camera follows it instead
    bool held = false;          // a scene moves the camera itself
    double lowered = 0;         // px that the view is moved down so that the text box hides no speaker
    double lowers = 0;          // px towards which `lowered` moves
    double jolt = 0;            // px by which jolt() swings the picture sideways
    int jolted = 0;             // frames since the last jolt()
    double fight = 0;           // how dark the ground behind a battle is, 0 to 1
    bool hushed = false;        // behind a combo that ground is nearly black, so that the combo's own light is seen
    double hush = 0;            // how far it has become so, 0 to 1
    std::uint64_t flicker = 0;  // in which frame the lamps of the room have begun to flicker; 0: they don't

    void start() override;
    void step() override;
    void end_step() override;
    void follow(Kind kind);
    void follow(Handle instance);
    void back_to_her();  // slides back to the heroine and follows her
    void cut();          // tells the checks in src/driver that the view jumps on purpose
    void cut_to(Kind kind);
    void arrive();  // in a new room: the camera is at its target at once, without sliding there
    // Call it after moving `who` by `step` late in a frame: if the camera follows `who`, it moves, too.
    void come_along(const Instance& who, Vec step);
    Vec rest() const;  // top left corner of the view once the camera has reached its target

    std::uint64_t last_cut = 0;  // number of the frame with the last cut()

  private:
    Handle followed_;  // the instance that the camera followed in the last frame
    // The camera moves by a share of the way to its target in each frame. This is the largest share, 0 to 1.
    double slide_ = 1;

    static constexpr double nowhere = -1000;
    double talked_at_ = nowhere;  // y of the view in the last talk, without `lowered`; nowhere: no pause follows it

    double speed() const;
    // What `lowered` becomes, if the y of the view is `top` without it. It stays as it is while a scene pauses.
    double lowers_to(double top) const;
    Instance* whom() const { return one ? one.get() : first(target); }
};
extern const The<Camera> camera;
Vec view_on(Vec centre);  // top left corner of a view with this centre, kept inside the room
void shake();             // shakes the view for 40 frames; several shakes add up
void shake_vertically();
void jolt(double pixels);  // swings the picture sideways by up to this many px for 20 frames; the camera does not move
