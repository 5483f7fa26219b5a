// Things round enemies and the party: encounters on the map, thrown stars and rocks, shields, the codex' icons.
#include <algorithm>
#include <stdexcept>

#include "enemies.h"
#include "fighters.h"
#include "runtime/maths.h"
#include "strikes.h"

namespace {
double sway(const Sprite& s, double size, double ahead = 0) { return size * maths::sin(2 * pi * (s.phase() + ahead)); }

// An encounter on the map: a flame with a dark face.
Picture draw_spot(const Sprite& s) {
    Drawing d = s.drawing();
    const Colour c = violet3;
    const double bob = sway(s, 1), lick = s.frame % 2 ? 2 : -2;
    d.part(flat(lighter(c, -1)), ellipse(0, -0.6, 6.4 + lick * 0.3, 1.6));
    d.part(c, smooth({{0, -2.4 - bob},
                      {-6.4, -4 - bob},
                      {-8, -9 - bob},
                      {-6.4, -14 - bob},
                      {-6.8 + lick * 0.4, -19 - bob},
                      {-3.4, -16 - bob},
                      {-0.6 + lick, -22.4 - bob},
                      {2.6, -17 - bob},
                      {6.4 + lick * 0.4, -20 - bob},
                      {6, -14 - bob},
                      {8, -9 - bob},
                      {6.4, -4 - bob}}));
    d.part(inside(flat(lighter(c))), smooth({{0, -3 - bob},
                                             {-5, -6 - bob},
                                             {-5, -11 - bob},
                                             {-2.4, -14 - bob},
                                             {lick * 0.5, -18 - bob},
                                             {2.4, -14 - bob},
                                             {5, -11 - bob},
                                             {5, -6 - bob}}));
    d.part(
        flat(night1),
        smooth(
            {{-4.6, -9 - bob}, {0, -11.4 - bob}, {4.6, -9 - bob}, {3.4, -5 - bob}, {0, -3.8 - bob}, {-3.4, -5 - bob}}));
    d.bar(-3, -9 - bob, 2, 2, gold5);
    d.bar(1, -9 - bob, 2, 2, gold5);
    d.bar(-1, -5.6 - bob, 2, 1, lighter(c, 2));
    return d.finish();
}

Picture draw_holostar(const Sprite& s) {
    Drawing d = s.drawing();
    const Tier tier = s.tier();
    const Colour c = tier == zx ? red4 : tier == ex ? teal4 : gold4;
    const bool saw = s.says("buzzsaw");
    const double grow = s.says("spawn") ? 0.3 + 0.7 * (s.frame + 1) / s.frames : 1;
    const double r = (saw ? 15 : tier == base ? 10 : 11.5) * grow, turn = saw ? 31.0 * s.frame : 72 * s.phase();
    if (saw) d.part(steel4, star(0, 0, r, r * 0.68, 12, turn * 1.7));
    d.part(bright(c), star(0, 0, saw ? r * 0.8 : r, r * 0.42, 5, turn));
    d.part(inside(flat(steel5)), star(0, 0, r * 0.4, r * 0.2, 5, turn));
    if (tier == zx) d.part(flat(night1), ellipse(0, 0, 1.6, 1.6));
    Picture p = d.finish();
    if (tier == zx) outline(p, s.frame % 2 ? red2 : red3);
    return p;
}

Picture draw_rock(const Sprite& s) {
    Drawing d = s.drawing();
    const Tier tier = s.tier();
    const Colour stone = tier == zx ? night4 : tier == ex ? red3 : earth3;
    const Colour core = tier == ex ? earth4 : red4;
    if (s.says("rock2"))
        d.part(core, smooth({{-8, -3}, {-4, -12 + sway(s, 1)}, {0, -15}, {5, -17 + sway(s, 2, 0.3)}, {8, -9}, {9, 0}}));
    d.part(stone, boulder(0, -2, 11, 10, s.frame));
    d.part(inside(flat(lighter(stone))), boulder(-4, -6, 4, 3, s.frame + 1));
    d.line({-3, 1}, {2, -3}, core);
    d.line({2, -3}, {6, -1}, core);
    d.dot(-4, 2, lighter(core));
    return d.finish();
}
// Chronos' crystals of stopped time: a clock is shut in each.
Picture draw_time_crystal(const Sprite& s) {
    Drawing d = s.drawing();
    const Tier tier = s.tier();
    const Colour stone = tier == zx ? violet3 : tier == ex ? gold3 : blue3, core = tier == ex ? blue5 : gold5;
    constexpr double lean = 18;
    const auto facet = [&](int light, std::initializer_list<Point> corners) {
        d.part(inside(flat(lighter(stone, light))), polygon(corners).turned(lean, {0, -3.5}));
    };
    d.part(flat(stone), polygon({{0, -18}, {10, -10}, {10, 3}, {0, 11}, {-10, 3}, {-10, -10}}).turned(lean, {0, -3.5}));
    facet(1, {{-10, -10}, {-5, -8}, {-5, 1}, {-10, 3}});
    facet(2, {{0, -18}, {5, -8}, {-5, -8}, {-10, -10}});
    facet(1, {{0, -18}, {10, -10}, {5, -8}});
    facet(-1, {{10, -10}, {10, 3}, {5, 1}, {5, -8}});
    facet(-1, {{-10, 3}, {-5, 1}, {0, 11}});
    facet(-2, {{-5, 1}, {5, 1}, {10, 3}, {0, 11}});
    const double x = 0, y = -3.5;
    d.part(inside(flat(core)), ellipse(x, y, 6.6, 6.6));
    d.part(inside(flat(night1)), ellipse(x, y, 4.9, 4.9));
    d.part(inside(flat(steel5)),
           limb({{x, y - 3.4, 0.9}, {x, y, 0.9}, {x + 2.6, y, 0.9}}).turned(90 * s.frame, {x, y}));
    return d.finish();
}

// The floating stones that Zivu and the heroine's levistone piercer throw.
Picture draw_levistone(const Sprite& s) {
    Drawing d = s.drawing();
    const bool large = s.says("zrock");
    // In fights the stones spin round their middle; in a scene one falls to the ground and lies there.
    const double size = large ? 1.4 : 1, y = s.says("cutscene") ? -12 : 0, bob = sway(s, 1);
    const Colour c = s.says("zx") ? green4 : teal4;
    d.part(earth3, boulder(0, y + bob, 11 * size, 8.4 * size, 1));
    d.part(
        bright(c),
        polygon({{-3 * size, y + 2 + bob}, {0, y - 9 * size + bob}, {4 * size, y + 2 + bob}, {0, y + 5 * size + bob}}));
    d.part(inside(flat(steel5)), polygon({{-1.6 * size, y + bob}, {0, y - 6 * size + bob}, {0.4, y + 1 + bob}}));
    return d.finish();
}

// A hoop of light that spins on its edge, as high as three lanes. Frames 0 to 4: it opens and the panels are marked, 5 to
// 8: it strikes, then it flies apart.
Picture draw_spinring(const Sprite& s) {
    Drawing d = s.drawing();
    const bool comes = s.frame < 5, strikes = !comes && s.frame < 9;
    const double y = -24, high = 37, wide = comes ? 10 + 2 * s.frame : 18;
    const auto hoop = [&](double r, double thick) {
        return ellipse(0, y, wide * r, high * r) - ellipse(0, y, wide * r - thick, high * r - thick);
    };
    const auto on = [&](double turn, double r) {
        return Point{wide * r * maths::cos(2 * pi * turn), y + high * r * maths::sin(2 * pi * turn)};
    };
    for (int lane = 0; lane < 3 && comes; ++lane) danger(d, {0, -24.0 * lane});
    if (comes) {
        light(d, hoop(1, 1.5), Ramp::violet);
        return d.picture;
    }
    if (strikes) {
        for (int lane = 0; lane < 3; ++lane) pool(d, {0, -24.0 * lane}, thin(violet5, 0.8), 41, 21);
        for (int i = 1; i < 5; ++i) {  // waves run in from its rim
            const double r = 1 - std::fmod(0.2 * i + 0.05 * s.frame, 0.9);
            d.part(edgeless(thin(i % 2 ? steel5 : violet4, 0.75)), hoop(r, 1.4));
        }
        light(d, hoop(1.04, 3), Ramp::violet);
    }
    for (int i = 0; i < 9; ++i) {
        const double later = strikes ? 0 : 0.12 * (s.frame - 8);
        const Point at = on(i / 9.0 + 0.03 * s.frame, 1 + later);
        const Ramp ramp = s.says("zx") || i % 3 == 0 ? Ramp::gold : Ramp::violet;
        flash(d, at, (i % 3 ? 3 : 5) * (strikes ? 1 : 1 - 1.6 * later), ramp, 20 * s.frame);
    }
    return d.picture;
}

// Bends a worm to the left. `far` 0: it stands upright, 1: its head lies on the next panel.
std::function<Point(Point)> thrown(double far) {
    constexpr double height = 42, longest = 66, half_turn = 2.8;
    return [=](Point p) -> Point {
        if (far == 0 || p.y > 0) return p;
        const double length = height + far * (longest - height), turn = far * half_turn;
        const double radius = length / turn, angle = -p.y / height * turn;
        return {-radius + (radius + p.x) * maths::cos(angle), -(radius + p.x) * maths::sin(angle)};
    };
}
// A worm in spiked armour bursts out of the ground, throws itself on the panel to its left and sinks back.
Picture draw_sandworm(const Sprite& s) {
    constexpr double far[] = {0, 0, 0, 0, 0, 0, -0.1, 0.6, 1, 1, 1, 0.8, 0.4, 0, 0, 0};
    const double u = double(s.frame) / std::max(1, s.frames - 1);
    const double deep = u < 0.3 ? 1 - u / 0.3 : u > 0.7 ? (u - 0.7) / 0.3 : 0;
    Drawing d = s.drawing();
    d.bend = thrown(far[s.frame % std::size(far)]);
    const double y = 50 * deep, bite = u > 0.35 && u < 0.65 ? 2 : 0, head = -33 + y;
    for (int i = 0; i < 7; ++i) {  // each plate lies over the one below it
        const double top = 8 - 6 * i + y;
        d.part(
            i % 2 ? earth4 : earth3,
            polygon(
                {{-6.5, top}, {6.5, top}, {12, top + 9}, {7, top + 7}, {0, top + 9}, {-7, top + 7}, {-12, top + 9}}));
        d.part(inside(flat(gold4)), polygon({{-1.6, top + 2}, {1.6, top + 2}, {0, top + 7}}));
    }
    for (int jaw = 0; jaw < 5; ++jaw)  // it opens like a flower
        d.part(red3, polygon({{-4, -4}, {4, -4}, {1, -11 - bite}, {-1, -11 - bite}}).turned(72 * jaw).moved(0, head));
    d.part(flat(red1), ellipse(0, head, 6.4 + bite * 0.5, 6.4 + bite * 0.5));
    for (int tooth = 0; tooth < 10; ++tooth)
        d.part(flat(steel5), polygon({{-1.3, -6.6 - bite * 0.5}, {1.3, -6.6 - bite * 0.5}, {0, -2.6}})
                                 .turned(36 * tooth)
                                 .moved(0, head));
    Picture p = d.finish();
    p.rect(0, s.y + 2, s.width, s.height, clear);
    Drawing ground = s.drawing();
    ground.picture = p;
    const double lifts = deep > 0 && deep < 1 ? 3 : 0;
    constexpr Joint stones[] = {{-13, 0, 4}, {12, -0.5, 4.4}, {-6, 2, 4.6}, {5, 2.4, 4.2}, {0, 3, 3.2}};
    for (const Joint& stone : stones)
        ground.part(earth2, boulder(stone.x, stone.y - lifts * (stone.radius - 3), stone.radius, stone.radius * 0.7,
                                    int(stone.x + 20)));
    ground.picture = ground.finish();
    if (s.frame < 7) pool(ground, {-41, 5}, glass(red4), 32, 9);  // warns of the panel on which it will fall
    return ground.picture;
}

// The bubble round a party member who has raised a shield.
Picture draw_shield(const Sprite& s) {
    Drawing d = s.drawing();
    const Colour c = s.says("dereze") ? violet4 : blue4;
    const double r = 19.5 + sway(s, 0.8);
    const Shape outer = ellipse(0, -19, r - 1, r + 2), inner = ellipse(0, -19, r - 3.2, r - 0.4);
    d.part(flat(veil(lighter(c, -1))), inner);
    d.part(bright(c), outer - inner);
    d.part(flat(steel5), crescent({0, -19}, r - 5, 2.6, 190 + 12 * s.frame, 262 + 12 * s.frame));
    d.part(flat(lighter(c)), crescent({0, -19}, r - 5, 1.8, 20, 66));
    return d.picture;
}
// Seven plates of glass fly together and lock: their rims light up, a gleam runs over all of them, then they fade.
Picture draw_plated_shield(const Sprite& s) {
    const Ramp ramp = s.says("dereze") ? Ramp::violet : Ramp::blue;
    const int locks = s.frames / 2, since = s.frame - locks;
    const double apart = std::max(0, -since) / double(locks), r = 8.4 * (1 - 0.75 * apart * apart),
                 strong = since > 2 ? 0.85 : 1;
    Picture p(s.width, s.height);
    for (int i = 0; i < 7; ++i) {
        const double a = (60 * i + 30 + 70 * apart) * pi / 180, far = i < 6 ? 15.8 + 9 * apart : 0,
                     x0 = s.x + far * maths::cos(a), y0 = s.y + far * maths::sin(a);
        for (int y = int(y0 - r); y <= y0 + r; ++y)
            for (int x = int(x0 - r - 1); x <= x0 + r + 1; ++x) {
                const double dx = x + 0.5 - x0, dy = y + 0.5 - y0, side = std::fabs(dy),
                             in = r * 0.87 - std::max(side, side * 0.5 + std::fabs(dx) * 0.87);  // px from the rim
                if (in < 0) continue;
                const int gleam = x + y - s.x - s.y + 40 - 26 * since;
                p.dot(x, y,
                      in < 1.1 ? thin(since == 0 || dx + dy < 0 ? steel5 : of(ramp, 5), strong)
                      : in < 2 ? thin(of(ramp, since == 0 ? 5 : 3), strong)
                      : since > 0 && gleam > 0 && gleam < 9 ? thin(steel5, 0.85 * strong)
                                                            : thin(of(ramp, since == 0 || dy > 3 ? 5 : 4), strong));
            }
    }
    outline(p);
    return p;
}

// Dereze's dash leaves pictures of him behind that fade, in one colour.
Picture draw_afterimage(const Sprite& s) {
    Puppet p(s.width, s.height, {double(s.x), double(s.y)});
    p.who = {true, s.says("phase") ? 1 : 0};
    p.tool = Tool::saber;
    p.draw({{2, 7}, 40, {-8, -1}, {10, -2}, {-11, 2}, {9, 0}, 4, 1.15});
    const Ramp light = s.says("phase") ? Ramp::red : Ramp::violet;
    const int gone = s.frame * 4 / std::max(1, s.frames);
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const Colour c = p.picture.at(x, y);
            const bool thin = (gone >= 2 && y % 2) || (gone >= 3 && y % 4 == 0);
            if (c)
                p.picture.dot(x, y, thin ? clear : gone ? veil(of(light, 4)) : glass(of(light, std::max(3, tone(c)))));
        }
    return p.picture;
}

Picture draw_plate(const Sprite& s) {  // the shield that a vessel carries
    Drawing d = s.drawing();
    const Shape plate = smooth({{-7, -26}, {0, -29}, {7, -26}, {8, -8}, {5, 4}, {0, 7}, {-5, 4}, {-8, -8}});
    d.part(gold3, plate);
    d.part(teal3, plate.scaled(0.68, 0.78, {0, -11}));
    d.part(inside(flat(steel5)), box(-0.8, -21, 0.8, 0) + box(-3.6, -13, 3.6, -11.4));
    return d.finish();
}

// The Specter's ball: light whirls in the glass, and a shield throws it back.
Picture draw_specter_ball(const Sprite& s) {
    constexpr double r = 10.5;
    Picture p(s.width, s.height);
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const double dx = x + 0.5 - s.width / 2.0, dy = y + 0.5 - s.height / 2.0, out = std::hypot(dx, dy) / r,
                         whirl = maths::sin(2 * maths::atan2(dy, dx) + 6 * out + 2 * pi * s.phase());
            if (out > 1) continue;
            p.dot(x, y,
                  out < 0.24                           ? steel5
                  : std::hypot(dx + 4.5, dy + 5) < 1.7 ? steel5
                  : out > 0.84                         ? (dx + dy < 0 ? violet5 : violet3)
                  : whirl > 0.8                        ? violet5
                  : whirl > 0.4                        ? violet4
                  : whirl > 0                          ? violet3
                                                       : violet1);
        }
    outline(p);
    outline(p, glass(violet4));
    return p;
}

// Stones that Guardia throws. The faster ones (sprite 2) glow.
Picture draw_pebble(const Sprite& s) {
    Drawing d = s.drawing();
    const bool hot = s.number() == 2;
    d.part(hot ? red3 : earth4, boulder(0, 0, 5.6, 5, s.frame));
    d.part(inside(flat(hot ? gold5 : earth5)), ellipse(-1, -1.6, 1.8, 1.4));
    return d.finish();
}

// An orb that the specter swings: it has his eyes, and sparks fly from it.
Picture draw_swing_orb(const Sprite& s) {
    Drawing d = s.drawing();
    d.part(bright(violet3), star(0, 0, 12, 8.6, 9, 13 * s.frame));
    d.part(inside(flat(violet4)), ellipse(0, 0, 8.8, 8.8));
    d.part(inside(flat(night1)), ellipse(0, 0, 7.6, 7.6));
    d.rows(-4, -3, "#      #\n##    ##\n ##  ## ", {{'#', steel5}});
    Picture p = d.finish();
    for (int i = 0; i < 3; ++i) {  // sparks
        const double a = 2 * pi * (i / 3.0 + s.frame * 0.37);
        const Point from{9 * maths::cos(a), 9 * maths::sin(a)}, to{14 * maths::cos(a + 0.4), 14 * maths::sin(a + 0.4)};
        for (const double way : {0.0, 0.34, 0.67, 1.0})
            p.dot(int(s.x + mix(from.x, to.x, way)), int(s.y + mix(from.y, to.y, way)), way < 0.6 ? steel5 : violet5);
    }
    return p;
}

// The spinning blade of light that the lumiknight throws.
Picture draw_light_blade(const Sprite& s) {
    Drawing d = s.drawing();
    const Tier tier = s.tier();
    const Colour c = tier == ex ? steel4 : gold4, rim = tier == base ? steel5 : gold4;
    const double pulse = sway(s, 1);
    d.part(
        bright(c),
        polygon(
            {{-25, 0}, {-9, -5 - pulse}, {0, -3}, {9, -5 - pulse}, {25, 0}, {9, 5 + pulse}, {0, 3}, {-9, 5 + pulse}}));
    d.part(inside(flat(steel5)), polygon({{-22, 0}, {-8, -2}, {8, -2}, {22, 0}, {8, 1.4}, {-8, 1.4}}));
    d.part(rim, ellipse(0, 0, 5.4, 5.4) - ellipse(0, 0, 3, 3));
    Picture p = d.finish();
    if (tier == zx) outline(p, s.frame % 2 ? gold2 : gold3);
    return p;
}

Picture draw_floatie_shadow(const Sprite& s) {  // the shadow on the water, while the swim ring is in the air
    Drawing d = s.drawing();
    d.part(flat(glass(night1)), ellipse(0, 0, 17 + sway(s, 1), 4.4));
    return d.picture;
}

Picture draw_suit(const Sprite& s) {  // the nebula suit on a stand
    Drawing d = s.drawing();
    d.part(steel3, smooth({{-8, 2}, {-6, -1.6}, {6, -1.6}, {8, 2}}));
    d.pair(violet2, limb({{2.6, -12, 2.6}, {3.2, -3, 2.2}}));
    d.pair(violet3, limb({{6.4, -22, 2.6}, {8.6, -16, 2.2}, {8, -11, 1.9}}));
    d.part(violet3, smooth({{-6.4, -24}, {6.4, -24}, {5.4, -16}, {5.8, -10}, {-5.8, -10}, {-5.4, -16}}));
    d.part(bright(teal4), polygon({{0, -22}, {2.8, -18.6}, {0, -15}, {-2.8, -18.6}}));
    d.part(steel5, box(-5.8, -12.4, 5.8, -11));
    d.bar(7, -13, 3, 2, gold4);  // Viriv, stitched on the cuff
    d.part(violet3, ellipse(0, -28, 5.6, 5.6));
    d.part(bright(teal4), smooth({{-4.4, -29}, {4.4, -29}, {3.6, -25.4}, {-3.6, -25.4}}));
    d.dot(-3, -28.6, steel5);
    return d.finish();
}

constexpr const char* codex[] = {  // the enemies in the order of the codex
    "hyperbee", "grimrock", "moleculoid", "riptide",  "specter",   "avirell",    "kaprosaur", "hydravine",
    "replia",   "pyrowyrm", "slinky",     "kerberos", "psychozoa", "xenotaur",   "dummy",     "bandit_p",
    "vessel_w", "vessel_t", "lumiknight", "saros",    "ravager",   "corruptoid", "chronos",   "murkslayer",
    "rozir",    "vavor",    "melody",     "zivu",     "guardia",   "chaos",      "necromia"};
// Icons of the enemies for the codex, with the head in the middle.
Picture draw_icon(const Sprite& s) {
    if (s.frame >= int(std::size(codex))) throw std::runtime_error(s.name + ": `codex` ends before its last picture");
    const char* name = codex[s.frame];
    const Species& who = species(name);
    const std::string_view word = name;
    const bool large = word == "chronos" || word == "guardia" || word == "chaos" || word == "necromia";
    const double size = large ? 0.46 : 0.6;
    // How many pixels the middle of the face is above the feet.
    double face = large ? 46 : who.person ? 31 : 26;
    if (word == "slinky" || word == "replia" || word == "pyrowyrm" || word == "avirell" || word == "xenotaur" ||
        word == "lumiknight")
        face = 31;
    if (word == "riptide" || word == "corruptoid" || word == "moleculoid") face = 20;
    const double aside = word == "xenotaur" ? 6 : 0;
    Picture p = enemy(who, base, s.width, s.height, {s.width / 2.0 + aside * size, s.height / 2.0 + face * size}, size);
    for (int i = 0; i < s.width; ++i)  // a border of 1 px stays empty
        for (int y : {0, s.height - 1}) {
            p.dot(i, y, clear);
            p.dot(y, i, clear);
        }
    return p;
}

Picture draw_mystery(const Sprite& s) {
    Picture p = enemy(species("specter"), base, s.width, s.height, {double(s.x), double(s.y)}, 0.84);
    for (Colour& c : p.pixels)
        if (c) c = c == night1 ? night4 : night2;
    p.rows(s.x - 4, s.y - 24, " #####  \n##   ## \n     ## \n   ###  \n   ##   \n        \n   ##   \n   ##   ",
           {{'#', gold4}});
    return p;
}

const Family marks({
    {"spr_murk_spot*", draw_spot},
    {"spr_lumiknight_attack_2*", draw_light_blade},
    {"spr_holostar*", draw_holostar},
    {"spr_murk_grimrock_rock*", draw_rock},
    {"spr_murk_chronos_rock*", draw_time_crystal},
    {"spr_zrock_*", draw_levistone},
    {"spr_zorar_floatie_shadow", draw_floatie_shadow},
    {"spr_nebula_suit", draw_suit},
    {"spr_levistone_piercer_rock*", draw_levistone},
    {"spr_melody_spinring_1_zx", draw_spinring},
    {"spr_spinring", draw_spinring},
    {"spr_sandworm", draw_sandworm},
    {"spr_zorar_shield", draw_shield},
    {"spr_zorar_shield2", draw_plated_shield},
    {"spr_dereze_shield", draw_shield},
    {"spr_dereze_shield2", draw_plated_shield},
    {"spr_dereze_antisaber_effect*", draw_afterimage},
    {"spr_vessel2_shield2", draw_plate},
    {"spr_vessel_2_shield", draw_plate},
    {"spr_specter_ball", draw_specter_ball},
    {"spr_swing_orb*", draw_swing_orb},
    {"spr_bullet_guardia*", draw_pebble},
    {"spr_enemy_icons", draw_icon},
    {"spr_mystery_enemy", draw_mystery},
});
}
