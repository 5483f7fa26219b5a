#include <initializer_list>

#include "core/audio.h"
#include "core/effects.h"
#include "core/labels.h"
#include "runtime/random.h"
#include "runtime/world.h"
#include "travel/waves.h"

// Everything that the sea carries past the heroine's floating ring, from left to right.
namespace {
constexpr Kind rock = "obj_rock", log = "obj_log", riptide = "obj_riptide", cake = "obj_cheesecake",
               flying_cake = "obj_sky_cheesecake", echo = "obj_echo_viriv", heart = "obj_water_heart";
constexpr double highest = 130, lowest = 285;

struct Drifting : Instance {
    double faster = 0;
    void start() override {
        if (is(rock) || is(log)) rate = 0;
        if (is(riptide)) faster = 0.5;
    }
    void step() override {
        depth = -y;
        hspeed = 2 + floatie->drift + faster;
        if (x > 400) destroy(*this);
    }
    void contact(Instance&) override { floatie->hit(); }
};
struct Cake : Drifting {
    void contact(Instance&) override {
        if (!floatie->riding || floatie->height >= Floatie::low) return;
        floatie->collect(10);
        create("obj_particle_wavy_waters", x, y, depth - 5);
        sound("snd_reward2");
        destroy(*this);
    }
};
struct Airborne : Drifting {  // things in the air, which the heroine reaches only in a jump
    static constexpr double height = 48;
    void contact(Instance&) override {
        if (!floatie->riding || floatie->height <= Floatie::low) return;
        if (is(heart)) {
            floatie->hp = std::min(floatie->hp + 1, 5);
            sound("snd_heal");
        } else {
            floatie->collect(100);
            create("obj_wavy_bonus", floatie->x, floatie->y - 20, floatie->depth - 5);
            sound("snd_quenby_shop_get3");
        }
        create("obj_particle_wavy_waters", x, y - height, depth - 5);
        destroy(*this);
    }
    void draw(Painter& paint) const override {
        paint.sprite("spr_zorar_floatie_shadow", frame, x, y, {.xscale = 0.75, .yscale = 0.75, .alpha = alpha});
        paint.sprite(sprite, frame, x, y - height, {.alpha = alpha});
    }
};

struct Bonus : Instance {
    int age = 0;
    double higher = 0;  // px by which this "+100" is drawn higher, so that it does not cover earlier ones
    void start() override { higher = 24 * (count(kind()) - 1); }
    void step() override {
        constexpr int seen = 40;
        y -= 16.0 / seen;
        if (++age == seen) destroy(*this);
    }
    void draw(Painter& paint) const override {
        paint.sprite(sprite, frame, x, y - higher);
        outlined(paint, "+100", x + 10, y - higher - 14, small(ink::gold));
    }
};

// ---- groups of things that drift in at the same time

struct Piece {
    Kind kind;
    double x, y;
};
constexpr double anywhere = 0;  // in place of a y: the thing appears at a random y
struct Pattern {
    Piece pieces[6];
    SoundName sound = {};
};
constexpr Pattern patterns[] = {
    {{{rock, -44, 130}, {rock, -24, 150}, {rock, -44, 180}, {rock, -132, 228}, {rock, -24, 285}}},
    {{{rock, -81, 180}, {rock, -44, 180}, {rock, -24, 228}, {rock, -48, 252}, {rock, -72, 276}}},
    {{{rock, -24, 132}, {rock, -61, 142}, {rock, -85, 172}, {rock, -57, 196}, {rock, -24, 214}, {rock, -48, 244}}},
    {{{rock, -24, 220}, {rock, -61, 142}, {rock, -85, 172}, {rock, -91, 132}, {rock, -48, 247}}},
    {{{rock, -42, 131}, {rock, -90, 150}, {rock, -61, 220}, {rock, -42, 240}, {rock, -24, 220}}},
    {{{rock, -24, 200}, {rock, -72, 237}, {rock, -24, 270}}},
    {{{rock, -24, 200}, {rock, -48, 164}, {rock, -72, 250}}},
    {{{rock, -40, 162}, {rock, -24, 240}, {rock, -36, 264}, {rock, -24, 285}}},
    {{{rock, -24, 130}, {rock, -60, 148}, {rock, -96, 132}, {rock, -24, 238}, {rock, -55, 258}}},
    {{{rock, -72, 176}, {rock, -24, 225}, {rock, -72, 280}}},
    {{{log, -6, 256}}},
    {{{log, -6, 160}}},
    {{{log, -56, 200}}},
    {{{rock, -95, 164}, {rock, -35, 210}, {log, -65, 160}, {log, -65, 256}}},
    {{{log, -110, 158}, {log, -6, 234}, {rock, -52, 157}}},
    {{{riptide, -44, anywhere}}, "snd_murk_noise_2"},
    {{{riptide, -44, 247}, {riptide, -77, 182}}, "snd_murk_noise_2"},
    {{{riptide, -44, anywhere}}, "snd_murk_noise_2"},
    {{{echo, -44, anywhere}}, "snd_viriv"},
    {{{heart, -44, anywhere}}},
};

constexpr Kind ring = "obj_floatie";
const Types types{meets<Drifting>(rock, ring),        meets<Drifting>(log, ring),
                  meets<Drifting>(riptide, ring),     meets<Cake>(cake, ring),
                  meets<Airborne>(flying_cake, ring), meets<Airborne>(echo, ring),
                  meets<Airborne>(heart, ring),       row<Bonus>("obj_wavy_bonus"),
                  row<Once>("obj_particle_splash"),   row<Once>("obj_particle_wavy_waters")};
}

void send_rocks() {
    const Pattern& next = rng.one_of(patterns);
    if (next.pieces[0].kind == echo)
        sound(next.sound);
    else if (next.sound)
        sound_unless_playing(next.sound, "snd_growl_riptide");
    for (const Piece& one : next.pieces)
        if (one.kind) create(one.kind, one.x, one.y == anywhere ? rng.real(highest, lowest) : one.y);
}
void send_cakes() {
    const int group = rng.one_of({1, 1, 2, 2, 3, 3, 4, 4, 5, 6});
    const bool slanting = group == 3 || group == 4;
    const double y = slanting ? rng.real(162, 253) : rng.real(highest, lowest);
    const double slope = group == 3 ? 16 : group == 4 ? -16 : 0;
    const int pieces = group == 5 ? 1 : group == 1 || group == 6 ? 2 : 3;
    for (int i = 0; i < pieces; ++i) create(group >= 5 ? flying_cake : cake, -15 - 30 * i, y + slope * (i - 1));
}
