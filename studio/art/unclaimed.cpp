// Draws every sprite that no family draws: a plain picture, chosen by the words of its name.
#include <algorithm>

#include "registry.h"

namespace {
struct Kind {
    std::vector<const char*> words;
    Colour colour;
    void (*draw)(Drawing&, const Sprite&, Colour);
};

// All these draw in a box, 40 wide and 40 high, that stands on the place (0, 0).
void flame(Drawing& d, const Sprite& s, Colour c) {
    const double sway = s.frame % 2 ? 2 : -2, grow = s.frames > 1 ? 0.75 + 0.25 * s.phase() : 1;
    const auto tongue = [&](double size) {
        return smooth({{0, 0}, {-13, -7}, {-11, -20}, {-5 + sway, -27}, {sway, -39}, {6, -25}, {13, -17}, {12, -5}})
            .scaled(size * grow, size * grow);
    };
    d.part(c, tongue(1));
    d.part(inside(flat(lighter(c))), tongue(0.65));
    d.part(inside(flat(lighter(c, 2))), tongue(0.35));
}
void spark(Drawing& d, const Sprite& s, Colour c) {
    const double size = s.frames > 1 ? 0.5 + 0.5 * s.phase() : 1;
    d.part(c, star(0, -20, 19 * size, 7 * size, 8, 11 * s.frame));
    d.part(inside(flat(steel5)), star(0, -20, 10 * size, 4 * size, 8, 11 * s.frame));
}
void orb(Drawing& d, const Sprite& s, Colour c) {
    d.part(c, ellipse(0, -19, 16, 16));
    d.part(inside(flat(lighter(c, 2))), ellipse(-5 + s.frame % 2, -25, 4, 3));
}
void blade(Drawing& d, const Sprite&, Colour c) {
    d.part(steel4, polygon({{-3, -12}, {3, -12}, {3, -34}, {0, -40}, {-3, -34}}));
    d.part(c, limb({{-8, -11, 2}, {8, -11, 2}}));
    d.part(earth3, limb({{0, -9, 2}, {0, -2, 2}}));
}
void shield(Drawing& d, const Sprite&, Colour c) {
    const Shape plate = polygon({{-15, -36}, {0, -39}, {15, -36}, {14, -14}, {0, 0}, {-14, -14}});
    d.part(steel4, plate);
    d.part(c, plate.scaled(0.75, 0.75, {0, -21}));
    d.part(flat(lighter(c, 2)), star(0, -22, 7, 3, 4));
}
void crate(Drawing& d, const Sprite&, Colour c) {
    d.part(c, box(-16, -24, 16, 0));
    d.part(lighter(c), box(-17, -31, 17, -23));
    d.part(steel4, box(-3, -27, 3, -17));
}
void screen(Drawing& d, const Sprite& s, Colour c) {
    d.part(steel2, box(-4, -10, 4, 0));
    d.part(steel3, box(-18, -38, 18, -9));
    d.part(flat(night2), box(-15, -35, 15, -12));
    for (int i = 0; i < 3; ++i)
        d.part(inside(flat(c)), box(-12, -32 + 6 * i, -2 + 5 * ((i + s.frame) % 3), -29.5 + 6 * i));
}
void crystal(Drawing& d, const Sprite&, Colour c) {
    const Shape gem = polygon({{0, -39}, {10, -26}, {0, -1}, {-10, -26}});
    d.part(flat(c), gem);
    d.part(inside(flat(lighter(c))), polygon({{0, -39}, {0, -1}, {-10, -26}}));
    d.part(inside(flat(lighter(c, 2))), polygon({{0, -39}, {-3, -26}, {-10, -26}}));
}

const std::vector<Kind> kinds{
    {{"fire", "flame", "burn", "lava", "explosion", "blast", "fireball", "charge", "charging"}, red4, flame},
    {{"hits", "hit", "effect", "impact", "slash", "spark", "star", "plasma", "attack"}, teal4, spark},
    {{"sword", "saber", "spear", "axe", "blade", "excalibur"}, gold3, blade},
    {{"shield", "armor", "barrier", "guard"}, blue3, shield},
    {{"box", "items", "shop", "chest", "crate"}, earth3, crate},
    {{"menu", "ui", "hud", "bg", "screen", "monitor", "panel", "computer", "terminal"}, teal3, screen},
    {{"ball", "orb", "core", "bullet", "sun", "soul"}, violet3, orb},
};
}

Picture unclaimed(const Sprite& sprite) {
    // The box stands at the bottom of the picture, even if the sprite's origin is elsewhere.
    const double size = std::min((sprite.width - 2) / 40.0, (sprite.height - 2) / 40.0);
    Drawing d(sprite.width, sprite.height, {sprite.width / 2.0, sprite.height / 2.0 + 20 * size}, size);
    if (sprite.width < 6 || sprite.height < 6) {
        d.picture.rect(0, 0, sprite.width, sprite.height, steel5);
        return d.picture;
    }
    for (const Kind& kind : kinds)
        for (const char* word : kind.words)
            if (sprite.says(word)) {
                kind.draw(d, sprite, kind.colour);
                return d.finish();
            }
    Dice dice(sprite.name);
    constexpr Colour colours[] = {teal3, violet3, gold3, blue3, green3, red3};
    crystal(d, sprite, colours[dice.pick(6)]);
    return d.finish();
}
