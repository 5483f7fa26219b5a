// Portraits of enemies that speak: head and shoulders, with what one sees only from near. Places are those of their
// drawings in battle, from the feet up.
#include "enemies.h"
#include "runtime/maths.h"

namespace {
// An empty portrait. Its upper edge is `height` above the enemy's feet.
Drawing near(const Sprite& s, double height, double scale) {
    return {s.width / 4, s.height / 4, {s.width / 8.0, height * scale}, scale};
}
// A line one or two pixels wide.
Shape crack(std::initializer_list<Point> points, double scale) {
    std::vector<Joint> joints;
    for (const Point& p : points) joints.push_back({p.x, p.y, 0.7 / scale});
    return limb(joints);
}
Shape both(const Shape& one) { return one + one.mirrored(); }

Picture guardia(const Sprite& s) {
    constexpr double scale = 2.5;
    Drawing d = near(s, 65.6, scale);
    const Colour stone = steel4, trim = teal3;
    d.part(stone, smooth({{-10, -46}, {10, -46}, {13, -41}, {13, -36}, {-13, -36}, {-13, -41}}));
    d.part(gold3, ellipse(0, -37.4, 7, 6));
    d.part(bright(teal4), ellipse(0, -36.8, 4.8, 4.2));
    d.pair(stone, ellipse(11.4, -41.6, 4.8, 5.4));
    d.pair(trim, smooth({{7, -40}, {11.4, -41.8}, {16, -40}, {16, -37}, {11.4, -39}, {7, -37}}));
    d.part(trim, polygon({{-7.6, -47.4}, {7.6, -47.4}, {9, -44}, {0, -42.4}, {-9, -44}}));
    d.part(stone, polygon({{-6.4, -46}, {-7.8, -54}, {-4.4, -58.6}, {4.4, -58.6}, {7.8, -54}, {6.4, -46}, {0, -44.6}}));
    d.part(flat(night1), polygon({{-6.4, -53.6}, {0, -52.6}, {6.4, -53.6}, {5.8, -49}, {-5.8, -49}}));
    for (const int side : {-1, 1}) {
        d.part(edgeless(teal3), ellipse(side * 3.1, -51, 2.1, 1.5));
        d.part(edgeless(teal5), ellipse(side * 3.1, -51, 1.3, 0.9));
    }
    d.part(lighter(stone), polygon({{-8.4, -55.4}, {0, -54}, {8.4, -55.4}, {7.8, -53}, {0, -51.8}, {-7.8, -53}}));
    d.part(inside(flat(lighter(stone, -1))), both(crack({{2.4, -49}, {3, -45}}, scale)));
    for (const double x : {-1.4, -0.2, 1.0}) d.bar(x, -48, 1, 4, night2);
    d.part(inside(flat(lighter(stone, -1))), crack({{-6, -58}, {-4.8, -56.6}, {-5.4, -55}}, scale));
    d.part(gold4, polygon({{-2.6, -55}, {-1.6, -59.6}, {-0.4, -64.8}, {1, -63.4}, {2, -59.6}, {2.6, -55}, {0, -52.6}}));
    return d.finish();
}

// Sledge, a kerberos whose three heads have three opinions.
Picture kerberos(const Sprite& s) {
    constexpr double scale = 2.3;
    Drawing d = near(s, 42, scale);
    const Colour fur = earth3, dark = earth2, mane = red3;
    enum Opinion { against, stern, in_favour };
    const auto head = [&](double x, double y, double turn, double size, Opinion opinion) {
        const double w = 5.8 * size, snout = x + turn, look = x + turn * 0.34;
        d.part(mane, smooth({{x - w - 0.6, y + 1},
                             {x + w + 0.6, y + 1},
                             {x * 0.8 + w, y + 9},
                             {x * 0.8, y + 11},
                             {x * 0.8 - w, y + 9}}));
        for (const int side : {-1, 1}) {
            const double tip = opinion == in_favour ? 2.2 : 1.6;  // of the ear, places to the side
            d.part(dark,
                   polygon({{x + side * w, y - 1}, {x + side * (w + tip), y - 11 * size}, {x + side * 1.4, y - 5.4}}));
            d.part(inside(flat(skin3)), polygon({{x + side * (w - 0.6), y - 3.6},
                                                 {x + side * (w + tip - 0.8), y - 9 * size},
                                                 {x + side * 3, y - 5.4}}));
        }
        d.part(fur, smooth({{x - w, y - 3},
                            {x, y - 6.6 * size},
                            {x + w, y - 3},
                            {x + w * 0.9, y + 2},
                            {x + 3, y + 5},
                            {x - 3, y + 5},
                            {x - w * 0.9, y + 2}}));
        if (opinion != stern) {  // the open mouth below the snout
            d.part(flat(red1),
                   smooth({{snout - 2.6, y + 4}, {snout + 2.6, y + 4}, {snout + 2, y + 7.4}, {snout - 2, y + 7.4}}));
            if (opinion == in_favour) d.part(red4, limb({{snout + 0.4, y + 5.4, 1.3}, {snout + 0.8, y + 9, 1.4}}));
        }
        d.part(lighter(fur),
               smooth({{snout - 3, y}, {snout + 3, y}, {snout + 3.8, y + 4}, {snout, y + 6}, {snout - 3.8, y + 4}}));
        for (const int side : {-1, 1}) {
            const double eye = look + side * 2.7;
            d.part(flat(night1), ellipse(eye, y - 1.9, 1.7, 1.3));
            d.part(edgeless(gold4), ellipse(eye, y - 1.7, 1.2, 0.9));
            d.bar(eye - 0.2, y - 2.4, opinion == in_favour ? 2 : 1, opinion == in_favour ? 2 : 3, night1);
            const double inner = opinion == in_favour ? -4.4 : -2.6, outer = opinion == in_favour ? -3.6 : -4.4;
            d.part(dark, limb({{look + side * 1, y + inner, 0.6}, {look + side * 4.2, y + outer, 0.6}}));
            if (opinion != in_favour)
                d.part(
                    edgeless(steel5),
                    polygon({{snout + side * 1.4, y + 5}, {snout + side * 2.8, y + 4.6}, {snout + side * 2.2, y + 7}}));
        }
        d.part(flat(night1), smooth({{snout - 1.6, y - 0.2}, {snout + 1.6, y - 0.2}, {snout, y + 1.8}}));
        d.bar(snout - 0.8, y - 0.1, 1, 1, steel3);
        d.part(inside(flat(night2)),
               crack({{snout, y + 1.6}, {snout, y + 3.6}}, scale) +
                   crack({{snout - 2.8, y + 4.6}, {snout, y + 3.6}, {snout + 2.8, y + 4.6}}, scale));
    };
    d.part(fur, smooth({{-12, -20}, {12, -20}, {13, -10}, {-13, -10}}));
    head(-10.2, -25, -2.6, 0.92, against);
    head(10.2, -25, 2.6, 0.92, in_favour);
    head(0, -28, 0, 1.14, stern);
    return d.finish();
}

// Baron, a dragon who has been a baker.
Picture pyrowyrm(const Sprite& s) {
    constexpr double scale = 2.6;
    Drawing d = near(s, 46.8, scale);
    const Colour skin = gold4, plate = red3;
    for (const int side : {-1, 1}) {
        const auto at = [&](double x, double y) { return Point{side * x, y}; };
        d.part(plate, polygon({at(5, -24), at(9, -30), at(14.4, -32), at(14, -27.6), at(14.6, -22), at(5, -22)}));
        d.part(skin, limb({{side * 5.0, -24, 1.2}, {side * 9.0, -30, 1}, {side * 14.2, -31.6, 0.6}}));
        d.part(lighter(skin, -1), polygon({at(5, -38), at(13, -39), at(11, -35), at(13, -32.6), at(10.6, -30),
                                           at(11.4, -27), at(5, -27)}));
        d.part(inside(flat(lighter(skin, -2))),
               crack({at(6, -35), at(11.6, -38)}, scale) + crack({at(6, -32.6), at(11.6, -32.6)}, scale));
        d.part(plate, limb({{side * 4.0, -39, 2.1}, {side * 8.0, -41.6, 1.6}, {side * 9.0, -46, 0.5}}));
        d.part(inside(flat(lighter(plate, -1))),
               crack({at(6, -42.4), at(7.6, -39.6)}, scale) + crack({at(7.6, -44), at(9.4, -42.6)}, scale));
    }
    d.part(skin, smooth({{-6, -28}, {6, -28}, {8, -20}, {-8, -20}}));
    d.part(plate, smooth({{-4.4, -28}, {4.4, -28}, {5.6, -20}, {-5.6, -20}}));
    d.part(inside(flat(lighter(plate, -1))), crack({{-6, -23.6}, {6, -23.6}}, scale));
    d.part(plate, polygon({{-2.6, -39}, {0, -46.6}, {2.6, -39}}));
    d.part(skin, smooth({{-8, -35}, {-5, -40}, {0, -41.4}, {5, -40}, {8, -35}, {5.6, -28}, {-5.6, -28}}));
    d.part(skin, smooth({{-5, -29}, {5, -29}, {3.8, -24}, {-3.8, -24}}));
    d.part(lighter(skin), smooth({{-3.4, -33}, {3.4, -33}, {7.2, -29.6}, {5.4, -26.2}, {-5.4, -26.2}, {-7.2, -29.6}}));
    for (const int side : {-1, 1}) {
        const auto at = [&](double x, double y) { return Point{side * x, y}; };
        d.part(flat(steel5), polygon({at(2, -36.6), at(6.2, -36), at(6.4, -33.6), at(2.4, -33)}));
        d.part(edgeless(red3), ellipse(side * 4, -34.7, 1.3, 1.5));
        d.bar(side * 4 - 0.2, -35.6, 1, 4, night1);
        d.part(lighter(skin, -1),
               polygon({at(1.4, -38.6), at(7.2, -36.4), at(7, -34.8), at(1.6, -36.6)}));  // a sad brow
        d.part(edgeless(earth2), ellipse(side * 2.6, -30.8, 0.8, 0.6));
        d.part(flat(steel5), polygon({at(3.4, -27), at(5, -27.2), at(4.4, -24.4)}));
    }
    d.part(inside(flat(earth2)), crack({{-6, -27.6}, {-3, -26.8}, {3, -26.8}, {6, -27.6}}, scale));
    return d.finish();
}

// Brakk, a bandit who has a price for everything.
Picture bandit(const Sprite& s) {
    constexpr double scale = 2.9;
    Drawing d = near(s, 38.2, scale);
    const Colour coat = gold3, cloth = green3;
    const auto at = [&](double u, double v) { return Point{10.4 + u - 0.16 * v, -24 + v + 0.16 * u}; };  // his rocket
    d.part(cloth, polygon({at(-2.6, 0), at(-4.6, 8), at(4, 8), at(2.6, 0)}));
    d.part(steel5, polygon({at(-2.7, -5), at(2.7, -5), at(2.7, 12), at(-2.7, 12)}));
    d.part(red4, smooth({at(-2.7, -5), at(-2, -8), at(0, -10.6), at(2, -8), at(2.7, -5)}));
    d.part(inside(flat(red3)), polygon({at(-2.7, -2.6), at(2.7, -2.6), at(2.7, -0.8), at(-2.7, -0.8)}));
    d.part(coat, smooth({{-8, -20}, {8, -20}, {12, -17}, {13, -10}, {-13, -10}, {-12, -17}}));
    d.part(skin3, smooth({{-6, -26}, {-5.6, -32}, {5.6, -32}, {6, -26}, {3, -21}, {-3, -21}}));
    d.part(cloth, smooth({{-7.6, -21}, {0, -22.4}, {7.6, -21}, {8.4, -17.4}, {0, -15}, {-8.4, -17.4}}));
    d.part(cloth, smooth({{-6.4, -25.6}, {0, -26}, {6.4, -25.6}, {4.6, -20}, {0, -17.8}, {-4.6, -20}}));
    d.part(inside(flat(lighter(cloth, -1))),
           both(crack({{5.4, -24}, {2.4, -22.4}}, scale) + crack({{4.6, -21.4}, {1.4, -19.8}}, scale)));
    // He looks from under heavy lids, one eyebrow up.
    d.rows(-5.4, -29.2, "bbbbbbbb\nbwwaaawb\n.waaaaw.\n..dddd..",
           {{'b', night1}, {'w', steel5}, {'a', earth2}, {'d', earth3}});
    d.rows(1.6, -29.2, "bbbbbbbb\nbwaaawwb\n.waaaaw.\n..dddd..",
           {{'b', night1}, {'w', steel5}, {'a', earth2}, {'d', earth3}});
    d.part(inside(flat(earth2)),
           limb({{-5.2, -30.6, 0.5}, {-1.6, -30, 0.5}}) + limb({{5.4, -31.6, 0.5}, {1.8, -31, 0.5}}));
    d.part(coat, smooth({{-7, -31.4}, {-5.6, -35.4}, {0, -37.4}, {5.6, -35.4}, {7, -31.4}, {0, -33}}));
    d.part(lighter(coat, -1),
           smooth({{-7.6, -33.4}, {0, -34.8}, {7.6, -33.4}, {7.4, -31.4}, {0, -32.8}, {-7.4, -31.4}}));
    const Point fist = at(-0.4, 7);
    d.part(skin3, ellipse(fist.x, fist.y, 3.4, 2.6));
    for (const double x : {-1.2, 0.4, 2.0})
        d.part(inside(flat(skin1)), crack({{fist.x + x, fist.y - 2}, {fist.x + x, fist.y}}, scale));
    return d.finish();
}

// The robbers in the drinks factory, and their leader with a crown.
Picture ravager(const Sprite& s) {
    const bool boss = s.name == "mug_npc_145";
    constexpr double scale = 2.7;
    Drawing d = near(s, boss ? 45.6 : 42.6, scale);
    const Colour suit = steel4, wing = red3;
    for (const int side : {-1, 1}) {
        const auto at = [&](double x, double y) { return Point{side * x, y}; };
        d.part(wing, polygon({at(5, -24), at(8, -31), at(14.6, -36), at(14.8, -31), at(12.6, -30), at(14.6, -26),
                              at(12, -25), at(13, -18), at(5, -18)}));
        d.part(inside(flat(lighter(wing, -1))),
               crack({at(8, -29), at(14, -34)}, scale) + crack({at(8, -26), at(13.4, -27)}, scale));
        if (boss) d.part(gold4, polygon({at(7.6, -30), at(14.6, -36), at(12, -31)}));
    }
    d.part(suit, smooth({{-9, -24}, {9, -24}, {12, -20}, {12, -14}, {-12, -14}, {-12, -20}}));
    d.part(wing, polygon({{-6.6, -24.6}, {6.6, -24.6}, {0, -15.6}}));
    d.part(bright(teal4), polygon({{0, -22}, {1.8, -20}, {0, -17.8}, {-1.8, -20}}));
    d.pair(boss ? gold4 : suit, ellipse(10.6, -20.6, 4, 3.6));
    // The helmet: ears, a dark window, a beak between the eyes.
    d.part(suit, polygon({{-5, -31}, {-8.6, -40.6}, {-2, -36}, {2, -36}, {8.6, -40.6}, {5, -31}}));
    d.part(inside(flat(lighter(suit, -1))), both(polygon({{5.2, -35}, {7.8, -39}, {6, -34}})));
    d.part(suit,
           smooth({{-6.6, -29}, {-6, -35}, {0, -38.4}, {6, -35}, {6.6, -29}, {3.6, -24.6}, {0, -23}, {-3.6, -24.6}}));
    d.part(inside(flat(lighter(suit, -1))),
           crack({{0, -38}, {0, -33}}, scale) + both(crack({{6, -28}, {3, -24.4}}, scale)));
    d.part(flat(night1),
           polygon({{-6, -34.4}, {0, -31.6}, {6, -34.4}, {5.6, -28.6}, {2, -26.4}, {-2, -26.4}, {-5.6, -28.6}}));
    for (const int side : {-1, 1}) {
        const auto at = [&](double x, double y) { return Point{side * x, y}; };
        d.part(edgeless(gold3), polygon({at(1.4, -30), at(5.4, -33), at(5, -29.6), at(2.4, -28.6)}));
        d.part(edgeless(gold5), polygon({at(2, -29.8), at(4.8, -31.8), at(4.2, -29.8), at(2.6, -29)}));
    }
    d.part(suit, polygon({{-1, -32.6}, {1, -32.6}, {2.8, -26}, {0, -22.6}, {-2.8, -26}}));
    if (boss) {
        d.part(
            gold4,
            polygon(
                {{-5.6, -34.4}, {-6, -40.4}, {-3, -37.6}, {0, -44.6}, {3, -37.6}, {6, -40.4}, {5.6, -34.4}, {0, -36}}));
        d.part(bright(red4), polygon({{0, -39.4}, {1.1, -37.8}, {0, -36.4}, {-1.1, -37.8}}));
    }
    return d.finish();
}

// Chronos: a mask before a clock.
Picture chronos(const Sprite& s) {
    constexpr double scale = 2.4, y = -43;
    Drawing d = near(s, 56.4, scale);
    const Colour robe = blue3, trim = gold3, bone = steel4;
    d.part(bright(trim), ellipse(0, y, 12.6, 12.6));
    d.part(flat(night2), ellipse(0, y, 10.8, 10.8));
    for (int hour = 0; hour < 12; ++hour) {
        const double angle = hour * pi / 6;
        d.bar(9.4 * maths::cos(angle) - 0.4, y + 9.4 * maths::sin(angle) - 0.4, hour % 3 ? 1 : 2, 2,
              hour % 3 ? gold4 : steel5);
    }
    d.part(flat(steel5), limb({{-3, y, 0.3}, {5.2, y - 8.8, 0.3}}));
    for (const int side : {-1, 1}) {
        d.part(
            robe,
            smooth({{side * 2.0, -32}, {side * 9.0, -36}, {side * 12.4, -31}, {side * 12.2, -26}, {side * 2.0, -26}}));
        d.part(trim, smooth({{side * 3.0, y - 2},
                             {side * 5.4, y + 3},
                             {side * 10.4, y - 2},
                             {side * 11.6, y - 11.6},
                             {side * 8.4, y - 5.4},
                             {side * 5.0, y - 4}}));
    }
    d.part(bone, smooth({{-6.2, y - 1.6},
                         {-3.6, y - 4.6},
                         {0, y - 5.4},
                         {3.6, y - 4.6},
                         {6.2, y - 1.6},
                         {5.2, y + 4},
                         {0, y + 11},
                         {-5.2, y + 4}}));
    for (const int side : {-1, 1}) {  // eyes that look down
        const auto at = [&](double px, double py) { return Point{side * px, y + py}; };
        d.part(flat(night1), smooth({at(1.5, 2.6), at(3.2, 1.7), at(5.4, 1.6), at(4.4, 3.2), at(2.8, 3.5)}));
        d.bar(side * 3.3 - 0.4, y + 2.6, 2, 1, gold4);
        d.part(inside(flat(lighter(bone, -1))), crack({at(5, 5), at(2.4, 8)}, scale));
    }
    // A golden band holds the horns.
    d.part(trim, smooth({{-6.8, y - 0.6},
                         {-4, y - 2.8},
                         {0, y - 3.6},
                         {4, y - 2.8},
                         {6.8, y - 0.6},
                         {4, y - 0.8},
                         {0, y},
                         {-4, y - 0.8}}));
    d.part(bright(teal4), polygon({{0, y - 4}, {1.3, y - 2}, {0, y}, {-1.3, y - 2}}));
    d.part(inside(flat(steel2)), crack({{0, y + 3.4}, {-0.6, y + 5.2}}, scale));
    d.bar(-1, y + 7, 5, 1, night1);
    d.part(trim, smooth({{-10, -33}, {-5, -35}, {0, -31.4}, {5, -35}, {10, -33}, {6, -29}, {0, -27.6}, {-6, -29}}));
    return d.finish();
}

// Necromia, with her scythe.
Picture necromia(const Sprite& s) {
    constexpr double scale = 2.7;
    Drawing d = near(s, 60.4, scale);
    const Colour gown = night3, bone = steel5;
    d.part(earth3, limb({{13, -34, 0.9}, {11.6, -54, 0.9}}));
    d.part(steel4, smooth({{12.6, -53}, {11.6, -58.6}, {4, -58.6}, {-4, -54.6}, {3, -55.4}, {10.6, -53.6}}));
    d.part(gold3, ellipse(11.8, -54, 1.7, 1.7));
    d.part(gown, smooth({{-8, -38}, {8, -38}, {12.6, -34}, {13, -28}, {-13, -28}, {-12.6, -34}}));
    for (const int i : {0, 1, 2}) {  // ribs
        const double w = 6.4 - i * 0.7, y = -39.4 + i * 2;
        d.part(flat(steel4),
               polygon(
                   {{-w, y - 0.6}, {0, y + 0.4}, {w, y - 0.6}, {w - 0.4, y + 0.5}, {0, y + 1.6}, {-w + 0.4, y + 0.5}}));
    }
    d.part(gown, smooth({{-8.4, -44},
                         {-7.6, -52},
                         {0, -55},
                         {7.6, -52},
                         {8.4, -44},
                         {9.6, -34},
                         {5, -38},
                         {-5, -38},
                         {-9.6, -34}}));
    for (const double x : {-7.6, 7.4}) d.part(inside(flat(night5)), crack({{x, -47}, {x * 1.06, -38}}, scale));
    d.part(
        bone,
        smooth(
            {{-6.2, -47.4}, {-5.4, -52}, {5.4, -52}, {6.2, -47.4}, {4.4, -43.4}, {3, -39}, {-3, -39}, {-4.4, -43.4}}));
    for (const int side : {-1, 1}) {
        const auto at = [&](double x, double y) { return Point{side * x, y}; };
        d.part(flat(night1), smooth({at(0.9, -46.4), at(2.2, -48.4), at(4.9, -48.6), at(5.3, -46.4), at(3.6, -44.8)}));
        d.part(edgeless(green3), ellipse(side * 3.1, -46.6, 1.4, 1));
        d.part(edgeless(green5), ellipse(side * 3.1, -46.7, 0.8, 0.6));
        d.part(inside(flat(steel3)), crack({at(5.4, -44.4), at(3.4, -42.6)}, scale));
    }
    d.part(flat(night1), polygon({{0, -45}, {0.9, -43}, {-0.9, -43}}));
    for (const double x : {-2.4, -1.3, -0.2, 0.9, 2.0}) d.bar(x, -41.6, 1, 4, steel2);
    d.part(inside(flat(steel3)), crack({{-3.4, -41}, {3.4, -41}}, scale));
    d.part(gold4, polygon({{-6.4, -50.4},
                           {-7.8, -57},
                           {-4, -54},
                           {-3, -59},
                           {0, -54.4},
                           {3, -59},
                           {4, -54},
                           {7.8, -57},
                           {6.4, -50.4},
                           {0, -51.4}}));
    d.part(bright(green4), polygon({{0, -54}, {1.1, -52.6}, {0, -51.4}, {-1.1, -52.6}}));
    return d.finish();
}

// A lumiknight's head is large enough as it is in battle; only the eyes grow with it.
Picture lumiknight(const Sprite& s) {
    Picture p = enemy(species("lumiknight"), base, s.width / 4, s.height / 4, {s.width / 8.0, 108}, 2.3);
    for (const int left : {30, 46}) {
        p.rect(left, 33, 8, 4, teal3);
        p.rect(left + 1, 34, 6, 2, teal5);
    }
    return p;
}

const Family family({{"chronos_mug", chronos},
                     {"mug_guardia", guardia},
                     {"mug_luminknight", lumiknight},
                     {"mug_npc_67", bandit},
                     {"mug_npc_113", pyrowyrm},
                     {"mug_npc_114", kerberos},
                     {"mug_npc_144", ravager},
                     {"mug_npc_145", ravager},
                     {"mug_npc_666", necromia}});
}
