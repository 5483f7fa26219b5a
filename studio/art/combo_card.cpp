// The diagonal card that slides over the screen when a combo begins. The game shows it twice, the second time turned by
// 180 degrees. At its lower left are the signs of the three skills that make the combo.
#include "combo_cards.h"
#include "icons.h"
#include "letters.h"
#include "panels.h"
#include "registry.h"

namespace {
// The distance in px from (x, y) to the card's slanting right edge; below 0 if (x, y) lies outside the card.
double from_edge(int x, int y) { return 158 - y * 0.74 - x; }
Colour ground(double far, Ramp ramp) { return far > 104 ? night2 : far > 46 ? of(ramp, 1) : of(ramp, 2); }

Picture weapon(const Sprite& s, Sign sign, Ramp ramp, bool great) {
    Drawing d(s.width, s.height, {60, 40});
    if (great) {
        // Turns a part of the sword by 36.5 degrees, so that the sword is parallel to the card's edge.
        const auto slant = [](const Shape& shape) { return shape.turned(36.5); };
        d.part(gold4, slant(polygon({{-6, 14}, {-6.5, -34}, {0, -44}, {6.5, -34}, {6, 14}})));
        d.part(inside(flat(steel5)), slant(polygon({{-3.4, 13}, {-3.4, -33}, {0, -40}, {0.4, -33}, {0.4, 13}})));
        d.part(gold3, slant(limb({{-15, 12, 2.4}, {-8, 16, 3}, {8, 16, 3}, {15, 12, 2.4}})));
        d.part(red3, slant(limb({{0, 19, 2.6}, {0, 29, 2.4}})));
        d.part(teal4, slant(ellipse(0, 16, 3.6, 3.6) + ellipse(0, 32, 3.6, 3.6)));
    } else {
        draw_thing(d, 0, 0, sign, of(ramp, ramp == Ramp::steel ? 4 : 3), 2);
    }
    return d.finish();
}

Picture draw_card(const Sprite& s) {
    const auto& recipe = combo_card(s.frame).skills;
    const bool great = recipe == no_recipe || recipe[0] == hers::relic_sword;
    const Emblem first = emblem(recipe[0]);
    const Ramp ramp = great ? Ramp::gold : first.ramp == Ramp::steel ? Ramp::blue : first.ramp;
    Picture p(s.width, s.height);
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const double far = from_edge(x, y);
            if (far > 0) p.dot(x, y, ground(far, ramp));
        }
    Dice dice("card " + std::to_string(s.frame));
    for (int i = 0; i < 60; ++i) {  // lines parallel to the slanting edge
        const int length = 14 + dice.pick(71), y0 = dice.pick(s.height + 40) - 40;
        const double aside = dice.between(8, 158);
        const Colour below = ground(aside, ramp);
        for (int y = y0; y < y0 + length; ++y)
            if (const int x = int(from_edge(0, y) - aside); p.at(x, y))
                p.dot(x, y, below == night2 ? of(ramp, 1) : lighter(below));
    }
    const Picture thing = weapon(s, first.sign, first.ramp, great);
    constexpr int tones[] = {4, 3, 2, 2};
    for (int echo = 4; echo > 0; --echo)
        for (int y = 0; y < s.height; ++y)
            for (int x = 0; x < s.width; ++x)
                if (thing.at(x, y) && p.at(x - 7 * echo, y + 10 * echo))
                    p.dot(x - 7 * echo, y + 10 * echo, of(ramp, tones[echo - 1]));
    Picture bright = thing;
    outline(bright, steel5);
    outline(bright, of(ramp, 5));
    for (int y = 0; y < s.height; ++y)  // the card's edge is drawn last, over the weapon
        for (int x = 0; x < s.width; ++x) {
            const double far = from_edge(x, y);
            if (far > 0 && bright.at(x, y)) p.dot(x, y, bright.at(x, y));
            if (far > 0 && far <= 5) p.dot(x, y, far <= 1 ? night1 : far > 2 && far <= 4 ? steel5 : of(ramp, 4));
        }
    for (int i = 0; i < 3 && recipe != no_recipe; ++i) {
        const Emblem skill = emblem(recipe[i]);
        const int y = 124 + 18 * i;
        p.rect(3, y, 16, 16, night1);
        p.rect(4, y + 1, 14, 14, of(skill.ramp, 2));
        p.rect(4, y + 1, 14, 1, of(skill.ramp, 3));
        p.rect(4, y + 1, 1, 14, of(skill.ramp, 3));
        put_sign(p, 7, y + 4, skill.sign, of(skill.ramp, 5));
    }
    return p;
}

const Family family({{"spr_tc_diagonal_art", draw_card}});
}
