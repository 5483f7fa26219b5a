#pragma once
#include "runtime/instance.h"
#include "runtime/maths.h"

// The point on which the view is centred. It sits on whom it follows or eases towards him, and slides when that is
// somebody else while one sees the room.
struct Camera : Instance {
    Kind target;         // the first of this type,
    Handle one;          // or this very one while it exists
    bool held = false;   // a scene moves the camera itself
    double lowered = 0;  // so that the text box hides nobody who speaks
    double jolt = 0;     // pixels, see below
    int jolted = 0;      // frames since then
    double fight = 0;    // how far the ground has gone into the dark behind one, up to 1

    void start() override;
    void step() override;
    void end_step() override;
    void follow(Kind kind);
    void follow(Handle instance);
    void back_to_her();  // gently
    void cut();          // says that the picture changes at once on purpose
    void cut_to(Kind kind);
    void arrive();                                   // a new room: it is there at once
    void come_along(const Instance& who, Vec step);  // with whom something moves after it has looked
    Vec rest() const;                                // the view's corner when it has come to rest

    std::uint64_t last_cut = 0;  // frame

  private:
    Handle followed_;   // in the frame before
    double slide_ = 1;  // how fast it may be

    double speed() const;
    Instance* whom() const { return one ? one.get() : first(target); }
};
extern const The<Camera> camera;
Vec view_on(Vec centre);  // its corner, as far as the room goes
void shake();             // the view, for 40 frames; several add up
void shake_down();
void jolt(double pixels);  // the picture alone swings so far and comes to rest
