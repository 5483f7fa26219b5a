#pragma once
#include "runtime/instance.h"

// Something that covers the view: fades, dims, flashes. Creating one is all it takes; those that stay until
// they are told end with `leaving`.
struct Cover : Instance {
    bool leaving = false;
    bool slow = false;  // goes in 60 frames; the slow fades go as soon as this is taken from them
    double pace_in = 0, pace_out = 0, most = 1;
    int held = 0;

    void start() override;
    void step() override;
    void draw(Painter& paint) const override;
};

// A light in a dark room, in two parts: the dark, which begins at the light's rim and goes on beyond it over everybody,
// and the shine on the floor.
struct Lamp : Cover {
    double size = 1;  // it grows or shrinks to this

    void step() override;
    void draw(Painter& paint) const override;
};
void light_up(Sprite light, double x, double y, double dark);
void light_grows(double size);
void lights_out();
// The light of the room itself changes, over everybody: a hall without power, evening on the beach. Only what shines
// goes on shining.
struct Nightfall : Cover {
    std::uint32_t colour = 0;
    void draw(Painter&) const override {}
};
inline constexpr The<Nightfall> nightfall = "obj_nightfall";
void night_falls(std::uint32_t colour);
void night_ends();
// Night behind the figures, with the room's own lamps in it.
constexpr std::uint32_t dusk = 0x483434;
void dusk_falls();
void dusk_ends();
double dimmed_by_scene();         // 0 to 1
void shade_scenery(double dark);  // what stands and hangs in the room; floors lie under the dark anyway
std::uint32_t in_its_colour(const Instance& it, std::uint32_t light);  // the map may have given it one
double lit_by_scene();  // 0 to 1: how far a scene has put its own light in the place of the room's

// The title card of a chapter: set `chapter`, wait until it is 0 again.
struct ChapterBanner : Instance {
    int chapter = 0, held = 0;
    bool leaving = false;

    void start() override;
    void step() override;
    void draw(Painter&) const override {}
    void draw_screen(Painter& paint) const override;
};
extern const The<ChapterBanner> chapter_banner;
