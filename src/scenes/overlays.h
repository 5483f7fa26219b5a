#pragma once
#include "runtime/instance.h"

// A cover over the view: a fade, a dimming or a flash. Once created it runs by itself. A cover without a fixed duration
// stays until `leaving` is set.
struct Cover : Instance {
    bool leaving = false;
    bool slow = false;  // takes 60 frames to fade out
    double pace_in = 0, pace_out = 0, most = 1;
    int held = 0;

    void start() override;
    void step() override;
    void draw(Painter& paint) const override;
};

// One of the two parts of a light in a dark room: the darkness around the light, drawn over all figures, or the shine
// on the floor.
struct Lamp : Cover {
    double size = 1;  // the scale that the light gradually grows or shrinks to

    void step() override;
    void draw(Painter& paint) const override;
};
void light_up(Sprite light, double x, double y, double dark);
void light_grows(double size);
void lights_out();
// Changes the light of the whole room, figures included, for example in a hall without power or for an evening on the
// beach. Lamps and other things that shine keep their light.
struct Nightfall : Cover {
    std::uint32_t colour = 0, next = 0;  // next: the colour to which it slowly changes
    void step() override;
    void draw(Painter&) const override {}
};
inline constexpr The<Nightfall> nightfall = "obj_nightfall";
void night_falls(std::uint32_t colour);  // if called again, the light slowly changes to the new colour
void night_ends();
// Makes the scenery behind the figures dark. The figures stay bright, and the room's lamps shine.
void dusk_falls();
void dusk_ends();
double dimmed_by_scene();      // 0 to 1: how dark a scene has made the scenery behind the figures
double seen_through_covers();  // how much of the room one sees: 0 to 1
double lit_by_scene();  // 0: the room has its own light; 1: only the Lamp of a scene lights it; between: a mixture

// A picture that comes and goes softly while people talk.
struct Tale : Instance {
    static constexpr int nothing = -1;
    int shows = 0;       // the frame; nothing: it goes
    double pace = 0;     // 0: each frame fades into the next one; otherwise it runs on, by so many frames in each
    bool light = false;  // true: it is only told, see tells()
    double dims = 0;     // how dark that makes the room, from 0 to 1
    void step() override;
    void draw(Painter& paint) const override;

  private:
    int silent_ = 0;
    int coming_ = nothing;  // the frame that takes the place of the one shown
    double come_ = 0;       // how far, from 0 to 1
};
inline constexpr The<Tale> tale = "obj_tale";
Tale& appears(Sprite what, double x, double y, double depth, double pace = 0);  // it is there, and stays
// What somebody only tells is made of light, in a room that gets darker. It goes when nobody speaks any more.
Tale& tells(Sprite what, double x, double y, double pace = 0);
template <int frame>
void shows() {  // {4718, shows<town>}: from this page on
    if (tale) tale->shows = frame;
}

// The title card of a chapter: a scene sets `chapter` and waits until it is 0 again.
struct ChapterBanner : Instance {
    int chapter = 0, held = 0;
    bool leaving = false;

    void start() override;
    void step() override;
    void draw(Painter&) const override {}
    void draw_screen(Painter& paint) const override;
};
extern const The<ChapterBanner> chapter_banner;
