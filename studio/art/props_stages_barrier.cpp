// Large floor drawings: the barrier.
#include "stages.h"

namespace {
// The stones over the machine that makes the barrier. A wave of light runs through them, from the middle outwards.
Picture barrier_well(const Sprite& s) {
    return disc(s, [&](int x, int y, double out) {
        const double turn = turn_at(s, x, y);
        if (out > 0.987 || (out > 0.82 && out < 0.84)) return skin2;
        if (out > 0.84) return std::fmod(turn * 18, 1) < 0.04 ? skin2 : skin5;
        constexpr int rings = 8;
        const int ring = int(out * rings), stones = 4 + ring * 5;
        const double in = out * rings - ring, along = std::fmod(turn * stones + ring % 2 * 0.5, 1);
        if (in < 0.08 || along < 0.004 * stones) return skin3;
        const int wave = (ring + s.frames - s.frame % s.frames) % s.frames;
        return wave == 0 ? skin5 : skin4;
    });
}
// What the wrecked hovercraft has lost: a burnt furrow behind it, flour that has run out of its hull, and the post.
Picture lost_post(const Sprite& s) {
    Drawing ground = s.drawing(), things = s.drawing();
    const Way furrow(
        {{s.x + 150.0, s.y - 12.0}, {s.x + 96.0, s.y - 4.0}, {s.x + 40.0, s.y + 3.0}, {s.x - 44.0, s.y + 4.0}});
    furrow.on(ground.picture, 9, [&](int x, int y, double off, double along) {
        const double deep = std::fabs(off) / (2 + std::min(along * 0.05, 6.0));
        if (deep < 1 && lot(x / 2, y, 9) > 6 * deep - 1) ground.picture.dot(x, y, thin(night1, deep < 0.5 ? 0.5 : 0.3));
    });
    oval(s, [&](int x, int y, double) {
        const double u = (x - s.x + 6) / 30.0, v = (y - s.y - 14) / 15.0, turn = maths::atan2(v, u),
                     out = std::hypot(u, v) + 0.16 * maths::sin(3 * turn + 1) + 0.08 * maths::sin(8 * turn);
        if (out < 1.1 && lot(x, y, 10) > 9 * out - 4) ground.picture.dot(x, y, thin(steel5, out < 0.6 ? 0.9 : 0.6));
    });
    Dice dice("post");
    constexpr std::string_view letters[] = {"wwwwwww\nwgwwwgw\nwwgwgww\nwwwgwww\nggggggg",
                                            "wwwwwrr\nwwwwwrr\nwggggww\nwgggwww\nggggggg",
                                            "wwwww\nwwwbb\nwwwbb\nwwwww\nwgggw\nwggww\nggggg"};
    for (int i = 0; i < 34; ++i) {  // fewer of them further away, and none on the broken window
        const double far = dice.between(0, 1), side = dice.between(-1, 1);
        const double x = side * (34 + 64 * far) - 8, y = 8 + 60 * far * far;
        if (std::fabs(x + 4) < 30 && y > 34) continue;
        things.rows(x, y, letters[i % 3],
                    {{'w', i % 4 ? steel5 : gold5}, {'g', i % 4 ? steel3 : gold4}, {'r', red3}, {'b', blue3}});
    }
    constexpr struct {
        int x, y, wide, high;
        Colour paper, string;
    } parcels[] = {{-40, 11, 11, 8, earth4, red3}, {-31, 16, 8, 6, blue3, steel5},  {22, 12, 9, 8, violet3, gold4},
                   {31, 14, 12, 7, earth4, red3},  {27, 5, 8, 6, green3, steel5},   {46, 24, 8, 7, earth5, blue3},
                   {-58, 26, 9, 7, red3, gold4},   {-50, 44, 8, 6, earth4, steel5}, {62, 42, 9, 7, earth4, red3}};
    for (const auto& one : parcels) {
        things.part(one.paper, box(one.x, one.y - one.high, one.x + one.wide, one.y));
        things.bar(one.x, one.y - one.high, one.wide, 2, lighter(one.paper));
        things.bar(one.x + one.wide / 2, one.y - one.high, 1, one.high, one.string);
        things.bar(one.x, one.y - one.high / 2, one.wide, 1, one.string);
    }
    ground.picture.paste(things.finish(), 0, 0);
    return ground.picture;
}

const Family barrier({{"prop_floor_barrier_well", raised(barrier_well)}, {"prop_floor_lost_post", lost_post}});
}
