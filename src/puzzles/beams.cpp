#include "puzzles/beams.h"

#include "core/audio.h"
#include "core/flags.h"
#include "core/later.h"
#include "core/state.h"
#include "overworld/heroine.h"
#include "painting/paint.h"
#include "puzzles/switches.h"
#include "runtime/random.h"
#include "scenes/moves.h"

// Laser beams across the long corridor of the headquarters. If one touches the heroine, she is taken back to the
// beginning of the corridor.
namespace {
constexpr Vec beginning{1152, 121};

// clang-format off
constexpr Row caught[] = {
    fade(1, 1, 0.01, [] {
        heroine->x = heroine->previous_x = beginning.x;
        heroine->y = heroine->previous_y = beginning.y;
        later.find_ground();  // if a changed map has a wall at `beginning`, moves her beside it
        heroine->stop();
        heroine->gather_trail();
        game.camera_speed = 1;
    }),
    beat(2, 30),
    fade(3, 0, 0.01, [](Scene& s) { s.end(); }),
};
// clang-format on

// The beam is on up to this frame of its animation, then off until the animation begins again.
constexpr double lit = 24;

struct Pulsing : Beam {  // each beam of this type goes on and off at its own speed
    void start() override {
        const double first = rng.one_of({0, 6, 12, 18, 24, 30});
        pose(sprite, first, rng.one_of({1.0, 1.25, 1.5}));
    }
    bool live() const override { return frame <= lit; }
    bool goes_dark() const override { return frame > lit && frame < lit + 5; }
};
struct Steady : Beam {
    void step() override {
        if (flag(laser_switch) > 0 && !scene.running()) return destroy(*this);
        Beam::step();
    }
};
const Types types{row<Pulsing>("obj_laser_block_animation"), row<Steady>("obj_laser_block_top")};
}

void Beam::step() {
    if (same(angle, 90)) depth = -y;
    scene.step();
}
void Beam::contact(Instance&) {
    if (scene.running() || game.mode != Mode::free || !live() || !heroine->caught_by(*this)) return;
    sound("snd_laserbeam2");
    game.mode = Mode::frozen;
    heroine->stop();
    exclaim_high(*heroine);
    scene.play(caught);
}
void Beam::draw(Painter& paint) const {  // repeats the beam's picture from wall to wall
    const double width = info(sprite).width;
    const int times = std::max(1, static_cast<int>(std::ceil(zone_width / width)));
    const double step = zone_width > 0 ? zone_width / times : width;
    for (int i = 0; i < times; ++i) {
        const Vec aside = along((i - (times - 1) / 2.0) * step, angle);
        paint.sprite(sprite, frame, x + aside.x, y + aside.y, {xscale * step / width, yscale, angle, alpha, tint});
    }
}
