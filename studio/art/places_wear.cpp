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

// What was carved into slabs or pressed into plates is rubbed away, and feet have left a few scratches.
Surface scuffed(Tones t) {
    return [=](Cloth& c) {
        const Cloth before = c;
        const auto pressed = [&](int x, int y) { return before.at(x, y) == shady(t.base); };
        // Whether the place lies in a square of 2 x 2 px of that colour: then the whole plate has it.
        const auto plate = [&](int x, int y) {
            for (const int i : {-1, 0})
                for (const int j : {-1, 0})
                    if (pressed(x + i, y + j) && pressed(x + i + 1, y + j) && pressed(x + i, y + j + 1) &&
                        pressed(x + i + 1, y + j + 1))
                        return true;
            return false;
        };
        for (int y = 0; y < c.height(); ++y)
            for (int x = 0; x < c.width(); ++x)
                if (pressed(x, y) && !plate(x, y)) c.dot(x, y, t.base);
        c.strew(26, [&](int x, int y) {
            const int way = c.dice.pick(2) ? 1 : -1;
            for (int i = c.dice.pick(3) + 1; i >= 0; --i) c.bar(x + 2 * i, y + way * i, 2, 1, shady(t.base));
        });
    };
}

// Without ripples.
Surface swept(Tones t) {
    return [=](Cloth& c) { c.fill(t.base); };
}
