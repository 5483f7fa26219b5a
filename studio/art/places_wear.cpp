// How ground looks where many people walk.
#include "places_kit.h"

// Stones lose their joints and what stood out of them.
Surface smooth(Tones t) {
    return [=](Cloth& c) {
        for (Colour& now : c.picture.pixels)
            now = now == t.dark ? shady(t.base) : now == shady(t.base) || now == t.base ? sunny(t.base) : now;
    };
}

// Between the grass there is bare earth, in small spots.
Surface trodden(Tones earth) {
    return [=](Cloth& c) {
        c.fill(clear);
        c.strew(15, [&](int x, int y) {
            const int wide = 2 + c.dice.pick(6);
            c.bar(x, y, wide, 1, thin(earth.base, 0.6));
            if (wide > 4) c.bar({x + 1 + c.dice.pick(2), y + 1, wide - 2, 1, thin(earth.base, 0.6)});
        });
    };
}

Surface scuffed(Tones t) {
    return [=](Cloth& c) {
        c.fill(clear);
        c.strew(8, [&](int x, int y) {
            const Colour scratch = c.dice.pick(4) ? thin(t.light, 0.4) : thin(t.dark, 0.4);
            const int wide = 2 + c.dice.pick(6), bend = c.dice.pick(3);
            c.bar(x, y, wide, 1, scratch);
            if (bend) c.bar(x + wide, y + (bend == 1 ? 1 : -1), 1 + wide / 2, 1, scratch);
        });
    };
}

// Without ripples.
Surface swept(Tones t) {
    return [=](Cloth& c) { c.fill(t.base); };
}
