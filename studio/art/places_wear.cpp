// How ground looks where many people walk.
#include "places_kit.h"

Surface smooth(Tones t) {
    // The next tone of a dark stone may be half as bright again, and would shine like a puddle.
    const bool dark = rgba(t.light).green > 1.6 * rgba(t.base).green;
    const Colour usual = dark ? sunny(t.base) : shady(t.light), less = dark ? t.base : sunny(t.base);
    return [=](Cloth& c) {
        for (Colour& now : c.picture.pixels)
            now = now == t.dark ? (dark ? shady(t.base) : t.base) : now == shady(t.base) ? less : usual;
        c.strew(34, [&](int x, int y) { c.bar({x, y, 3 + c.dice.pick(7), 1, less}); });
    };
}

Surface trodden(Tones earth) {
    return [=](Cloth& c) {
        c.fill(thin(earth.light, 0.2));
        c.strew(11, [&](int x, int y) {
            const int wide = 3 + c.dice.pick(7);
            c.bar(x, y, wide, 1, thin(earth.base, 0.5));
            c.bar({x + 1 + c.dice.pick(3), y + 1, wide - 1, 1, thin(earth.base, 0.62)});
            c.bar(x + 2, y + 2, wide / 2, 1, thin(earth.dark, 0.4));
        });
    };
}

Surface scuffed(Tones t) {
    return [=](Cloth& c) {
        c.fill(thin(t.light, 0.12));
        c.strew(6, [&](int x, int y) {
            const Colour scratch = c.dice.pick(4) ? thin(t.light, 0.4) : thin(t.dark, 0.4);
            const int wide = 2 + c.dice.pick(6), bend = c.dice.pick(3);
            c.bar(x, y, wide, 1, scratch);
            if (bend) c.bar(x + wide, y + (bend == 1 ? 1 : -1), 1 + wide / 2, 1, scratch);
        });
    };
}

Surface swept(Tones t) {
    return [=](Cloth& c) {
        c.fill(shady(t.base));
        c.strew(13, [&](int x, int y) { c.bar({x, y, 2 + c.dice.pick(3), 1, t.base}); });
    };
}
