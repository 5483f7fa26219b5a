// What menus show in place of something that the player has not found yet: curtains, cards that lie face down.
#include <algorithm>
#include <cmath>

#include "icons.h"
#include "panels.h"
#include "runtime/maths.h"

namespace {
void put_question(Picture& p, int x, int y, Ramp ramp, int times) {  // x, y: its middle
    Picture mark(12 * times, 12 * times);
    mark.paste(lettering(U"?", Face::heading, of(ramp, 5), of(ramp, 4), of(ramp, 3), times), -times, -times);
    outline(mark);
    p.paste(mark, x - 6 * times, y - 6 * times);
}

void card_back(Picture& p, int x, int y, int w, int h, Ramp ramp) {
    p.rect(x, y, w, h, of(ramp, 3));
    p.rect(x + 1, y + 1, w - 2, h - 2, of(ramp, 1));
    for (int j = 2; j < h - 2; ++j)
        for (int i = 2; i < w - 2; ++i)
            if ((i + j) % 6 == 0 || (i - j + 60) % 6 == 0) p.dot(x + i, y + j, of(ramp, 2));
}

// The stage on which an enemy or whoever asks for something will stand, behind a curtain.
Picture curtain(int width, int height, Ramp cloth) {
    Picture p(width, height);
    const int middle = width / 2, hem = height - 5;
    for (int x = 0; x < width; ++x) {
        const double from_middle = std::abs(x + 0.5 - width / 2.0);
        // Folds are narrower towards the middle, where the two halves meet.
        const double fold = maths::sin(from_middle * 0.62 + 0.004 * from_middle * from_middle);
        for (int y = 0; y < height; ++y) {
            const double aside = from_middle / (0.36 * width), down = (y - 0.6 * height) / (0.32 * height);
            const bool lit = aside * aside + down * down < 1;  // by a spotlight that waits, too
            const double light = (lit ? 0.55 : 0.32) + (lit ? 0.24 : 0.15) * fold;
            p.dot(x, y, dim(of(cloth, fold > 0.55 ? 4 : 3), light));
        }
        const int drop = hem + (fold > 0 ? 1 : 0);
        p.rect(x, drop, 1, 2, fold > 0.3 ? gold3 : gold2);
        p.rect(x, drop + 2, 1, height - drop - 2, night1);
    }
    p.rect(middle, 0, 1, hem, night1);
    for (int x = 0; x < width; ++x) {  // the valance hangs in bows
        constexpr int bow = 16;
        const double aside = std::abs((x + bow / 2 - middle % bow + bow) % bow - bow / 2 + 0.5) / (bow / 2);
        const int low = 11 - int(5 * aside * aside);
        for (int y = 0; y < low; ++y) p.dot(x, y, dim(of(cloth, 4), 0.5 - 0.25 * aside - 0.01 * y));
        p.rect(x, low, 1, 1, gold3);
        p.rect(x, low + 1, 1, 1, night1);
    }
    return p;
}
Picture draw_unknown_enemy(const Sprite& s) { return curtain(s.width, s.height, Ramp::violet); }

// Somebody or something in one colour and little light, because it only stands for others.
void faded(Picture& onto, const Picture& thing, int x, int y, Ramp ramp) {
    for (int j = 0; j < thing.height; ++j)
        for (int i = 0; i < thing.width; ++i)
            if (const Colour c = thing.at(i, j))
                onto.dot(x + i, y + j, dim(of(ramp, tone(c)), ::ramp(c) == Ramp::night ? 0.3 : 0.6));
}
// Over the page of quests: the curtain, people who want something, boxes to tick and rewards face down.
Picture draw_unknown_quest(const Sprite& s) {
    Picture p(s.width, s.height);
    p.paste(curtain(64, 62, Ramp::blue), 16, 28);
    constexpr std::pair<std::string_view, Sign> wishes[] = {
        {"spr_npc_06", Sign::star}, {"spr_npc_12", Sign::heart}, {"spr_ch3_npc_1", Sign::key}};
    for (int x = 26; const auto& [who, what] : wishes) {
        const Sprite one = catalogued(who);
        faded(p, sprite_art(who), x, 175 - one.y, Ramp::blue);
        Picture thought(17, 15);
        panel(thought, 0, 0, 17, 15, Ramp::blue);
        put_sign(thought, 4, 3, what, blue4, blue5);
        faded(p, thought, x + 26, 141, Ramp::blue);
        p.rect(x + 25, 157, 2, 2, dim(blue4, 0.6));
        x += 52;
    }
    for (int row = 0; row < 2; ++row) {
        p.frame(195, 110 + 11 * row, 8, 8, dim(gold4, 0.6));
        p.rect(208, 114 + 11 * row, 70 - 22 * row, 1, dim(gold4, 0.35));
    }
    Picture reward(17, 21);
    card_back(reward, 0, 0, 17, 21, Ramp::gold);
    put_question(reward, 8, 10, Ramp::gold, 1);
    for (int i = 0; i < 3; ++i) faded(p, reward, 195 + 22 * i, 151, Ramp::gold);
    return p;
}

// For the lower half of the page of combos: somebody who strikes three times, as a shadow, and three cards face down.
Picture draw_recipe(const Sprite& s) {
    constexpr std::string_view moves[] = {"spr_zorar_close_combat", "spr_zorar_busterplus", "spr_zorar_astro_kick"};
    Picture p(s.width, s.height);
    for (int i = 0; i < 3; ++i) {
        const Picture who = sprite_art(moves[i]);
        int left = who.width, right = 0, foot = 0;
        for (int y = 0; y < who.height; ++y)
            for (int x = 0; x < who.width; ++x)
                if (who.at(x, y)) {
                    left = std::min(left, x);
                    right = std::max(right, x);
                    foot = y;
                }
        faded(p, who, 29 + 54 * i - (left + right) / 2, s.height - 1 - foot, Ramp::green);
    }
    for (int i = 0; i < 3; ++i) {
        const int x = 178 + 42 * i;
        card_back(p, x, 1, 26, 30, Ramp::green);
        put_question(p, x + 13, 16, Ramp::green, 1);
        if (i == 0) continue;
        p.rect(x - 11, 16, 7, 1, green3);
        p.rect(x - 8, 13, 1, 7, green3);
    }
    return p;
}

const Family unknown({
    {"spr_unknown_enemy", draw_unknown_enemy},
    {"spr_unknown_quest", draw_unknown_quest},
    {"spr_unknown_recipe", draw_recipe},
});
}
