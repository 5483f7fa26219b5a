// The 26 signs in both sizes, and which skill has which sign.
#include "core/skills.h"
#include "icons.h"
#include "registry.h"
#include "runtime/maths.h"

namespace {
// clang-format off
constexpr std::string_view signs[] = {
    /* sword  */ ".......##\n......###\n.....###.\n.#..###..\n.#####...\n..###....\n..####...\n##...##..\n##.......",
    /* bolt   */ ".....###.\n....###..\n...###...\n..######.\n.....##..\n....##...\n...##....\n..##.....\n..#......",
    /* flame  */ "...#.....\n...##....\n..###..#.\n.####.##.\n.########\n###.#####\n##..##.##\n.##....#.\n..#####..",
    /* drop   */ "....#....\n....#....\n...###...\n..#####..\n.#######.\n.#.#####.\n.#.#####.\n..#####..\n...###...",
    /* shield */ "####.####\n####.####\n####.####\n####.####\n####.####\n.###.###.\n.###.###.\n..##.##..\n...#.#...",
    /* heart  */ ".##...##.\n####.####\n#########\n#########\n#########\n.#######.\n..#####..\n...###...\n....#....",
    /* plus   */ "...###...\n...###...\n...###...\n#########\n#########\n#########\n...###...\n...###...\n...###...",
    /* star   */ "....#....\n....#....\n...###...\n#########\n.#######.\n..#####..\n..#####..\n.###.###.\n.#.....#.",
    /* fist   */ ".#######.\n#########\n#.#.#.#.#\n#########\n#########\n#########\n.#######.\n..#####..\n..#####..",
    /* claws  */ "#..#..#..\n##.##.##.\n.#..#..#.\n.##.##.##\n.##.##.##\n..#..#..#\n..##.##.#\n...#..#..\n...#..#..",
    /* eye    */ ".........\n..#####..\n.##...##.\n##..#..##\n#..###..#\n##..#..##\n.##...##.\n..#####..\n.........",
    /* spiral */ "..#####..\n.#.....#.\n#..###..#\n#.#...#.#\n#.#.#.#.#\n#.#.##..#\n#..#...#.\n.#..###..\n..#......",
    /* up     */ "....#....\n...###...\n..#####..\n.#######.\n#########\n...###...\n...###...\n...###...\n...###...",
    /* down   */ "...###...\n...###...\n...###...\n...###...\n#########\n.#######.\n..#####..\n...###...\n....#....",
    /* coin   */ "..#####..\n.#.....#.\n#...#...#\n#..##...#\n#...#...#\n#...#...#\n#..###..#\n.#.....#.\n..#####..",
    /* skull  */ ".#######.\n#########\n#########\n#..###..#\n#..###..#\n####.####\n.#######.\n..#.#.#..\n..#.#.#..",
    /* bomb   */ "......##.\n.....#..#\n....#....\n..#####..\n.#######.\n.#.#####.\n.#######.\n.#######.\n..#####..",
    /* gun    */ ".........\n.#.......\n#########\n#########\n######...\n###.#....\n####.....\n###......\n###......",
    /* boot   */ "..####...\n..####...\n..####...\n..####...\n..#####..\n..#######\n..#######\n.........\n..#######",
    /* wing   */ "......###\n...######\n.#######.\n########.\n.......#.\n#######..\n......#..\n.#####...\n.........",
    /* axe    */ "...####..\n..######.\n.#######.\n.####.###\n..##.#.##\n....#..#.\n...#.....\n..#......\n.#.......",
    /* ring   */ "..#####..\n.##...##.\n##.....##\n#.......#\n#.......#\n#.......#\n##.....##\n.##...##.\n..#####..",
    /* moon   */ "...###...\n.###.....\n.##......\n###......\n###.....#\n####...##\n.#######.\n.######..\n...###...",
    /* cross  */ "##.....##\n###...###\n.###.###.\n..#####..\n...###...\n..#####..\n.###.###.\n###...###\n##.....##",
    /* clock  */ "..#####..\n.#.....#.\n#...#...#\n#...#...#\n#...###.#\n#.......#\n#.......#\n.#.....#.\n..#####..",
    /* key    */ "..####...\n.##..##..\n.##..##..\n..####...\n...##....\n...##....\n...####..\n...##....\n...####..",
};
constexpr Emblem emblems[] = {
    // The heroine's skills. Their colours, and Dereze's, are in core/skills.h.
    // gunsaber, echo slash, holo shield, photon cannon, stun grenade
    {Sign::sword}, {Sign::spiral}, {Sign::shield}, {Sign::gun}, {Sign::bolt},
    // laser barrage, moonlight dive, flame grenade, drain claw, mirror blade
    {Sign::gun}, {Sign::moon}, {Sign::flame}, {Sign::claws}, {Sign::sword},
    // boomerang, gravity knuckle, aqua grenade, blade gauntlets, plasma cage
    {Sign::moon}, {Sign::fist}, {Sign::drop}, {Sign::claws}, {Sign::bolt},
    // levistone piercer, soul gun, astro kick, cheesecake bomb, relic sword
    {Sign::up}, {Sign::gun}, {Sign::boot}, {Sign::bomb}, {Sign::sword},
    // Dereze's skills.
    // phase punch, vortex, energy shield, bolt blast, geyser
    {Sign::fist}, {Sign::spiral}, {Sign::shield}, {Sign::bolt}, {Sign::drop},
    // ki barrage, photon field, antisaber, shuriken, phantom strike
    {Sign::fist}, {Sign::star}, {Sign::sword}, {Sign::star}, {Sign::skull},
    // nebula grenade, cosmic rift, spirit axe, astral aura, nightingale
    {Sign::bomb}, {Sign::moon}, {Sign::axe}, {Sign::ring}, {Sign::wing},
    // judgement, monster essence, berserker, atomic blaster, excalibur
    {Sign::eye}, {Sign::claws}, {Sign::flame}, {Sign::gun}, {Sign::sword},
    // Support cards.
    // healing, SP refill, power up, shield up, weaken
    {Sign::heart, Ramp::green}, {Sign::drop, Ramp::violet}, {Sign::up, Ramp::gold}, {Sign::shield, Ramp::teal}, {Sign::down, Ramp::steel},
    // shield force, multiplier, Veltrix force, saber plus, meter charge
    {Sign::fist, Ramp::teal}, {Sign::cross, Ramp::violet}, {Sign::gun, Ramp::gold}, {Sign::sword, Ramp::teal}, {Sign::plus, Ramp::gold},
    // reflex, byte boost, astrotech boost, experience boost, sacrifice
    {Sign::boot, Ramp::blue}, {Sign::coin, Ramp::gold}, {Sign::coin, Ramp::blue}, {Sign::star, Ramp::gold}, {Sign::skull, Ramp::violet},
    // crossfire, buster plus, wild card, lock on, jackpot
    {Sign::flame, Ramp::gold}, {Sign::gun, Ramp::violet}, {Sign::star, Ramp::steel}, {Sign::eye, Ramp::teal}, {Sign::up, Ramp::green},
    // The red support cards.
    // Viriv burst, invisibility, voltage gate, SP refund, crimson aura
    {Sign::star, Ramp::red}, {Sign::moon, Ramp::red}, {Sign::bolt, Ramp::red}, {Sign::spiral, Ramp::red}, {Sign::drop, Ramp::red},
    // vital aura, pyro gate, reload, dragon's call, ancient venom
    {Sign::heart, Ramp::red}, {Sign::flame, Ramp::red}, {Sign::clock, Ramp::red}, {Sign::wing, Ramp::red}, {Sign::skull, Ramp::red},
};
// clang-format on
}

Emblem emblem(int skill) {
    skill = std::clamp(skill, 0, int(std::size(emblems)) - 1);
    return skill < first_support ? Emblem{emblems[skill].sign, ramp(card_colours[skill])} : emblems[skill];
}

void put_sign(Picture& p, int x, int y, Sign sign, Colour below, Colour above) {
    int i = 0, j = 0;
    for (char c : signs[int(sign)]) {
        if (c == '\n') {
            i = 0;
            ++j;
            continue;
        }
        if (c == '#') p.dot(x + i, y + j, j < 4 ? above : below);
        ++i;
    }
}

void rays(Picture& p, int x, int y, int w, int h, Ramp ramp, int count, int tone) {
    for (int j = 0; j < h; ++j)
        for (int i = 0; i < w; ++i) {
            const double angle = maths::atan2(j + 0.5 - h / 2.0, i + 0.5 - w / 2.0) / (2 * pi) + 1.02;
            p.dot(x + i, y + j, of(ramp, tone + int(angle * 2 * count) % 2));
        }
}

void draw_thing(Drawing& d, double x, double y, Sign sign, Colour c, double size) {
    const auto at = [&](const Shape& s) { return s.scaled(size, size).moved(x, y); };
    const bool pale = ramp(c) == Ramp::steel;
    switch (sign) {
        case Sign::sword:
            d.part(pale ? Paint(steel4) : Paint(c), at(polygon({{14, -17}, {16, -15}, {-2, 6}, {-6, 2}})));
            d.part(inside(flat(steel5)), at(polygon({{14, -16}, {-4, 3}, {-5, 2}})));
            d.part(gold3, at(limb({{-10, -1, 1.8}, {1, 10, 1.8}})));
            d.part(earth3, at(limb({{-6, 6, 1.7}, {-12, 12, 2}})));
            d.part(red3, at(ellipse(-13, 13, 2.4, 2.4)));
            break;
        case Sign::bolt:
            d.part(c, at(polygon({{3, -17}, {10, -17}, {4, -4}, {12, -4}, {-6, 17}, {-1, 2}, {-10, 2}})));
            break;
        case Sign::flame:
            d.part(c, at(smooth({{-1, 16},
                                 {-11, 11},
                                 {-12, 0},
                                 {-9, -8},
                                 {-5, -3},
                                 {-2, -17},
                                 {5, -8},
                                 {8, -11},
                                 {12, 2},
                                 {9, 12}})));
            d.part(inside(flat(lighter(c))), at(smooth({{-1, 14}, {-7, 9}, {-6, 1}, {-1, -6}, {5, 2}, {6, 10}})));
            d.part(inside(flat(lighter(c, 2))), at(smooth({{-1, 13}, {-4, 9}, {-1, 2}, {3, 9}})));
            break;
        case Sign::drop:
            d.part(c, at(smooth({{0, -17}, {5, -6}, {10, 5}, {8, 13}, {0, 17}, {-8, 13}, {-10, 5}, {-5, -6}})));
            d.part(inside(flat(steel5)), at(ellipse(-5, 6, 1.5, 4)));
            break;
        case Sign::shield:
            d.part(c, at(polygon({{-13, -12},
                                  {-5, -14},
                                  {0, -17},
                                  {5, -14},
                                  {13, -12},
                                  {12, 3},
                                  {7, 11},
                                  {0, 17},
                                  {-7, 11},
                                  {-12, 3}})));
            d.part(lighter(c, -1), at(polygon({{-8, -9}, {0, -12}, {8, -9}, {8, 2}, {0, 11}, {-8, 2}})));
            d.part(gold4, at(box(-2, -6, 2, 5)));
            break;
        case Sign::heart:
            d.part(c, at(ellipse(-6.5, -6, 7.5, 7.5) + ellipse(6.5, -6, 7.5, 7.5) +
                         polygon({{-13.5, -3}, {13.5, -3}, {0, 15}})));
            d.part(inside(flat(steel5)), at(ellipse(-8, -8, 2.2, 2.2)));
            break;
        case Sign::plus: d.part(c, at(box(-5, -15, 5, 15) + box(-15, -5, 15, 5))); break;
        case Sign::star: d.part(c, at(star(0, 1, 18, 7.5, 5))); break;
        case Sign::fist:
            d.part(c, at(smooth({{-9, -2}, {10, -4}, {13, 6}, {8, 14}, {-6, 14}, {-12, 8}})));
            for (int i = 0; i < 4; ++i)
                d.part(lighter(c), at(limb({{-9 + 6.2 * i, -12 + 0.6 * i, 3.4}, {-9 + 6.2 * i, -2, 3.2}})));
            d.part(lighter(c), at(limb({{-12, 3, 3}, {-2, 6, 3}, {4, 4, 2.6}})));
            break;
        case Sign::claws:
            for (int i = 0; i < 3; ++i)
                d.part(bright(c), at(polygon({{-6.0 + 9 * i, -17},
                                              {-5.0 + 9 * i, -16},
                                              {-8.0 + 9 * i, 1},
                                              {-15.0 + 9 * i, 16},
                                              {-16.0 + 9 * i, 15},
                                              {-13.0 + 9 * i, -2}})));
            break;
        case Sign::eye:
            d.part(steel5, at(smooth({{-19, 0}, {-10, -9}, {0, -12}, {10, -9}, {19, 0}, {10, 9}, {0, 12}, {-10, 9}})));
            d.part(c, at(ellipse(0, 0, 9, 9)));
            d.part(flat(night1), at(ellipse(0, 0, 3, 5)));
            d.part(inside(flat(steel5)), at(ellipse(-4, -4, 1.6, 1.6)));
            break;
        case Sign::spiral: {
            std::vector<Joint> line;
            for (int i = 0; i <= 26; ++i) {
                const double turn = i * 0.42, far = 2 + i * 0.56;
                line.push_back({far * maths::cos(turn), far * maths::sin(turn), 1.4 + i * 0.07});
            }
            d.part(c, at(limb({line[0], line[1]})));
            for (std::size_t i = 0; i + 1 < line.size(); ++i) {
                Paint paint(c);
                paint.edge = false;
                d.part(paint, at(limb({line[i], line[i + 1]})));
            }
            break;
        }
        case Sign::up:
            d.part(c, at(polygon({{0, -17}, {14, -2}, {6, -2}, {6, 15}, {-6, 15}, {-6, -2}, {-14, -2}})));
            break;
        case Sign::down:
            d.part(c, at(polygon({{0, 17}, {14, 2}, {6, 2}, {6, -15}, {-6, -15}, {-6, 2}, {-14, 2}})));
            break;
        case Sign::coin:
            d.part(c, at(ellipse(0, 0, 15, 15)));
            d.part(lighter(c, -1), at(ellipse(0, 0, 11, 11)));
            d.part(lighter(c), at(box(-2, -7, 3, 7) + polygon({{-5, -4}, {-2, -7}, {-2, -3}})));
            break;
        case Sign::skull:
            d.part(pale || ramp(c) == Ramp::red ? Paint(steel4) : Paint(lighter(c)),
                   at(ellipse(0, -4, 14, 12.5) + box(-7, 4, 7, 15)));
            d.part(flat(night1), at(ellipse(-5.5, -3, 4, 4.4) + ellipse(5.5, -3, 4, 4.4)));
            d.part(flat(night1), at(polygon({{0, 3}, {2, 7}, {-2, 7}})));
            d.part(inside(flat(night1)), at(box(-4, 10, -3, 15) + box(-0.5, 10, 0.5, 15) + box(3, 10, 4, 15)));
            d.part(inside(flat(c)), at(ellipse(-5.5, -3, 1.5, 1.5) + ellipse(5.5, -3, 1.5, 1.5)));
            break;
        case Sign::bomb:
            d.part(earth3, at(limb({{3, -9, 1.5}, {7, -14, 1.5}, {12, -13, 1.5}})));
            d.part(c, at(ellipse(-2, 4, 13, 13)));
            d.part(steel3, at(polygon({{1, -9}, {6, -6}, {9, -10}, {4, -13}})));
            d.part(bright(gold4), at(star(13, -13, 5, 2, 6)));
            d.part(inside(flat(steel5)), at(ellipse(-7, -1, 2.4, 2.4)));
            break;
        case Sign::gun:
            d.part(steel3, at(polygon({{-14, -4}, {-4, -4}, {-6, 14}, {-14, 14}, {-13, 4}})));
            d.part(steel4, at(polygon({{-17, -11}, {11, -11}, {13, -8}, {11, -3}, {-14, -3}})));
            d.part(c, at(box(-9, -9, 8, -5)));
            d.part(bright(lighter(c)), at(ellipse(15, -7, 3.4, 3.4)));
            break;
        case Sign::boot:
            d.part(c, at(polygon({{-10, -14}, {3, -14}, {3, 0}, {14, 5}, {15, 11}, {-10, 11}})));
            d.part(steel4, at(box(-11, -17, 4, -12)));
            d.part(steel4, at(box(-11, 11, 16, 15)));
            break;
        case Sign::wing:
            for (int i = 3; i >= 0; --i) {
                constexpr Point tips[] = {{17, -15}, {16, -6}, {12, 2}, {6, 9}};
                const Point tip = tips[i], root{-12.0 + i, 2.0 + 3.4 * i};
                d.part(i % 2 ? c : lighter(c), at(limb({{root.x, root.y, 3.4},
                                                        {(root.x + tip.x) / 2, (root.y + tip.y) / 2 + 1, 4},
                                                        {tip.x, tip.y, 1}})));
            }
            break;
        case Sign::axe:
            d.part(earth3, at(limb({{9, -12, 1.8}, {-12, 14, 2.2}})));
            d.part(c, at(smooth({{-5, -13}, {4, -17}, {14, -12}, {17, -1}, {14, 9}, {9, 0}, {2, -4}})));
            d.part(inside(flat(steel5)), at(limb({{15, -10, 0.8}, {17, -1, 0.8}, {14, 8, 0.8}})));
            break;
        case Sign::ring:
            d.part(c, at(ellipse(0, 2, 14, 14) - ellipse(0, 2, 9, 9)));
            d.part(steel5, at(polygon({{-5, -14}, {0, -18}, {5, -14}, {0, -8}})));
            break;
        case Sign::moon: d.part(c, at(ellipse(0, 0, 15, 15) - ellipse(6, -4, 12.5, 12.5))); break;
        case Sign::cross:
            for (int side : {-1, 1}) {
                const auto turn = [&](Shape s) { return at(side < 0 ? s.mirrored() : s); };
                d.part(pale ? Paint(steel4) : Paint(lighter(c)),
                       turn(polygon({{13, -17}, {16, -14}, {-5, 8}, {-9, 4}})));
                d.part(gold3, turn(limb({{-12, 2, 1.4}, {-3, 10, 1.4}})));
                d.part(earth3, turn(limb({{-8, 7, 1.5}, {-13, 13, 1.8}})));
            }
            break;
        case Sign::clock:
            d.part(c, at(ellipse(0, 0, 16, 16)));
            d.part(steel5, at(ellipse(0, 0, 12, 12)));
            d.part(flat(night1), at(limb({{0, 0, 0.9}, {0, -8, 0.9}})));
            d.part(flat(red3), at(limb({{0, 0, 0.9}, {6, 3, 0.9}})));
            break;
        case Sign::key:
            d.part(c, at(limb({{-4, -4, 2}, {13, 13, 2}})));
            d.part(c, at(limb({{9, 9, 1.6}, {13, 5, 1.6}}) + limb({{13, 13, 1.6}, {17, 9, 1.6}})));
            d.part(c, at(ellipse(-7, -7, 9, 9) - ellipse(-7, -7, 4, 4)));
            break;
    }
}
