// Panels of the pause menu, the options, the save slots, shops and boards; and the text box.
#include <algorithm>
#include <span>

#include "icons.h"
#include "letters.h"
#include "panels.h"
#include "people.h"
#include "runtime/maths.h"

namespace {
constexpr Ramp pages[] = {Ramp::teal, Ramp::violet};  // the colours of the heroine's pages and of Dereze's

Picture gear() {
    Drawing d(16, 16, {8, 8});
    d.part(steel4, star(0, 0, 7.2, 5, 8));
    d.part(flat(night2), ellipse(0, 0, 2, 2));
    return d.finish();
}

// ---- Pause menu ----
Picture list_icon(int row) {  // rows 0-3: pause menu, 4-5: skills, 6-9: codex
    constexpr std::pair<Sign, Colour> signs[] = {{Sign::sword, teal4}, {Sign::star, gold4}, {Sign::cross, gold4},
                                                 {Sign::skull, red4},  {Sign::star, teal4}, {Sign::key, violet4}};
    if (row < 4) return row == 3 ? gear() : sprite_art("spr_hud_menu_buttons_icons", row == 0 ? 0 : row + 1);
    Drawing d(16, 16, {8, 8});
    draw_thing(d, 0, 0, signs[row - 4].first, signs[row - 4].second, 0.4);
    return d.finish();
}
Picture draw_top(const Sprite& s) {
    const Ramp ramp = pages[s.frame % 2];
    Picture p(s.width, s.height);
    sheet(p, 84, 0, s.width - 84, 24, ramp);
    p.rect(84, 0, s.width - 84, 1, of(ramp, 1));
    p.rect(84, 22, s.width - 84, 1, of(ramp, 2));
    p.rect(84, 23, s.width - 84, 1, night1);
    panel(p, -4, -4, 88, s.height + 4, ramp);
    for (int row = 0; row < 4; ++row) {
        p.paste(list_icon(row), 64, 8 + 16 * row);
        if (row < 3) rule(p, 6, 24 + 16 * row, 72);
    }
    Drawing pin(16, 20, {8, 17});
    pin.part(of(ramp, 4), smooth({{0, 0}, {-5, -7}, {-5, -13}, {0, -16}, {5, -13}, {5, -7}}));
    pin.part(flat(night2), ellipse(0, -10, 2.2, 2.2));
    p.paste(pin.finish(), 125, 1);
    return p;
}
Picture draw_bottom(const Sprite& s) {
    const Ramp ramp = pages[s.frame % 2];
    Picture p(s.width, s.height);
    panel(p, -4, 12, 232, s.height - 8, ramp);
    bar_slot(p, 54, 28, 48);
    p.write(76, 19, "/", night5);
    panel(p, 223, 0, 101, s.height + 4, Ramp::gold);
    rule(p, 229, 14, 86);
    rule(p, 229, 25, 86);
    return p;
}
// Whose page it is. Frame 0: the heroine, 1: the heroine above the prompt that changes the member, 2 and 3: Dereze.
Picture draw_portraits(const Sprite& s) {
    const bool dereze = s.frame > 1;
    const Ramp ramp = pages[dereze];
    const int top = s.frame ? 0 : 10, high = s.frame ? 62 : 64;
    Picture p(s.width, s.height), back(66, high + 4);
    panel(back, 0, 0, 66, high + 4, ramp);
    stripes(back, 2, 2, 62, high, ramp);
    const Picture bust = sprite_art(dereze ? "dereze_mug" : "zorar_mug");
    back.paste(cut(bust, 1, 0, 62, bust.height), 2, 66 - bust.height);
    for (int x = 0; x < 66; ++x) {  // the frame's upper edge, over hair that would rise above it
        back.dot(x, 0, x > 1 && x < 64 ? night1 : clear);
        back.dot(x, 1, x < 1 || x > 64 ? clear : x == 1 || x == 64 ? night1 : of(ramp, x < 5 ? 5 : 4));
    }
    p.paste(cut(back, 0, 0, 66, high), 0, top);
    return p;
}
Picture draw_member_prompt(const Sprite& s) {
    Picture p(s.width, s.height, night1);
    prompt_plate(p, 0, 2, s.width, teal2);
    if (s.frame == 3) {  // on touch screens the X button changes the member, not the shoulder buttons
        p.paste(button(pad_x), 12, 1);
        return p;
    }
    const Picture left = shoulder(s.frame, false);
    p.paste(left, 2, 1);
    p.paste(shoulder(s.frame, true), 3 + left.width, 1);
    return p;
}
Picture draw_suit_box(const Sprite& s) {
    Picture p(s.width, s.height);
    panel(p, 0, 0, s.width + 4, s.height + 4, Ramp::steel);
    p.rect(0, s.height - 2, s.width, 2, clear);  // no lower edge: the panel of the money follows
    p.paste(button(button_y[s.frame]), 4, 3);
    prompt_plate(p, 16, 4, s.width - 18, teal2);
    return p;
}
Picture list(const Sprite& s, int first, int rows) {
    Picture p(s.width, s.height);
    panel(p, -4, -4, s.width + 4, s.height + 4, pages[s.frame % 2]);
    for (int row = 0; row < rows; ++row) {
        rule(p, 6, 24 + 16 * row, s.width - 14);
        p.paste(list_icon(first + row), 64, 8 + 16 * row);
    }
    return p;
}
Picture draw_codex_list(const Sprite& s) { return list(s, 6, 4); }
Picture draw_skill_list(const Sprite& s) { return list(s, 4, 2); }
Picture tick() {
    Picture small(7, 7);
    small.rows(0, 0, ".ggggg.\ngggggwg\ngggggwg\ngwggwgg\ngwwwggg\nggwgggg\n.ddddd.",
               {{'g', green3}, {'d', green2}, {'w', steel5}});
    return small;
}
// A fan of cards that somebody holds up from below. `aside`: how many cards lie on each side of the middle one.
void hand_of_cards(Picture& p, int x, int foot, int aside = 2) {
    constexpr std::pair<Sign, Ramp> fan[] = {{Sign::drop, Ramp::violet},
                                             {Sign::up, Ramp::gold},
                                             {Sign::heart, Ramp::green},
                                             {Sign::shield, Ramp::teal},
                                             {Sign::star, Ramp::red}};
    Drawing d(116, 40, {58, 40});
    for (int i = 2 - aside; i <= 2 + aside; ++i) {
        constexpr double hand = 62;  // px below the picture's lower edge
        const double turn = 15.0 * (i - 2), lean = turn * pi / 180, up = hand + 22;
        const auto& [sign, ramp] = fan[i];
        const auto card = [&](double margin) {
            return box(-12 + margin, -36 + margin, 12 - margin, 8).turned(turn, {0, hand});
        };
        d.part(flat(of(ramp, 4)), card(0));
        d.part(inside(flat(of(ramp, 2))), card(1.4));
        d.part(inside(flat(of(ramp, 1))), card(3.4));
        draw_thing(d, up * maths::sin(lean), hand - up * maths::cos(lean), sign, of(ramp, 4), 0.5);
    }
    p.paste(d.finish(), x, foot - 40);
}
// Below "Active" and "Support" lies what the chosen one leads to. Frames 0 and 1: on the heroine's page, 2 and 3: on
// Dereze's.
Picture draw_kind_of_skill(const Sprite& s) {
    const Ramp ramp = pages[s.frame / 2];
    Picture p(s.width, s.height);
    rays(p, 0, 0, s.width, s.height, ramp);
    if (s.frame % 2) {
        hand_of_cards(p, s.width / 2 - 58, s.height + 7, 1);
        return p;
    }
    Drawing d(s.width, s.height, {s.width / 2.0 + 6, s.height / 2.0});
    draw_thing(d, 0, 0, s.frame ? Sign::fist : Sign::sword, of(ramp, 4), 0.85);
    Picture thing = d.finish();
    for (int echo = 3; echo > 0; --echo)
        for (int y = 0; y < s.height; ++y)
            for (int x = 0; x < s.width; ++x)
                if (thing.at(x, y)) p.dot(x - 6 * echo, y + (s.frame ? 0 : 3 * echo), of(ramp, echo == 1 ? 3 : 2));
    p.paste(thing, 0, 0);
    return p;
}
Picture draw_support_page(const Sprite& s) {
    const Ramp ramp = pages[s.frame % 2];
    Picture p = hanging_page(s.width, s.height, ramp);
    head_band(p, 0, 0, s.width, 24, ramp);
    plate(p, 116, 6, 88, 13);
    tray(p, 20, 29, 198, 64);
    cells(p, 25, 34, 10, 3, 19, 19);
    panel(p, 224, 43, 93, 30, Ramp::gold);
    rule(p, 230, 58, 80);
    Picture needed = tick();
    recolour(needed, Ramp::green, Ramp::steel);
    p.paste(tick(), 236, 48);
    p.paste(needed, 236, 62);
    // One panel with a corner cut out, for the card under the cursor: its picture, its level and what it does. It goes
    // on behind the money and the status bar.
    panel(p, 118, 95, 206, s.height, ramp, night2);
    panel(p, 224, 74, 100, s.height, ramp, night2);
    p.rect(224, 97, 2, s.height, night2);
    const Picture page = hanging_page(s.width, s.height, ramp);
    for (int y = 142; y < s.height; ++y)
        for (int x = 223; x < s.width; ++x) p.dot(x, y, page.at(x, y));
    hand_of_cards(p, 2, 161);
    rule(p, 124, 114, 134);
    tray(p, 263, 77, 54, 38);
    stripes(p, 264, 78, 52, 36, Ramp::night);
    return p;
}
// Covers the price of a support skill's next level, if there is no next level. Frame 0: a red skill, which has no
// levels to buy; 1: a skill that is at the highest level.
Picture draw_level_cover(const Sprite& s) {
    Picture p(s.width, s.height);
    p.rect(111, 0, s.width - 111, s.height, night2);
    p.rect(5, 9, 106, s.height - 9, night2);  // covers what lies beside and below the skill's picture
    panel(p, 76, 6, 68, 17, s.frame ? Ramp::gold : Ramp::red, s.frame ? gold1 : red1);
    for (int i = 0; i < 5; ++i)
        if (s.frame)
            put_sign(p, 81 + 12 * i, 10, Sign::star, gold4, gold5);
        else if (i == 2)
            put_sign(p, 106, 10, Sign::star, red4, red5);
    return p;
}
Picture draw_equipped(const Sprite&) { return enlarged(tick(), 2); }  // double size: the game shows it at half
Picture draw_quantity(const Sprite& s) {
    Picture p(s.width, s.height);
    plate(p, 0, 0, s.width, s.height);
    return p;
}
Picture draw_use_prompt(const Sprite& s) {
    const bool sweet = s.says("gumdrop");
    Picture p(s.width, s.height);
    prompt_plate(p, 0, 0, s.width, teal2);
    p.paste(button(sweet ? button_a[s.frame % 3] : button_y[s.frame % 3]), 0, 0);
    return p;
}

// ---- Text box ----
Picture draw_textbox(const Sprite& s) {
    Picture p(s.width, s.height);
    panel(p, 0, 0, s.width, s.height, Ramp::steel);
    return p;
}
Picture draw_textbox_arrow(const Sprite& s) {
    Picture p(s.width, s.height);
    arrow(p, 0, 0, std::min(4, s.width), true);
    return p;
}
Picture draw_textbox_next(const Sprite& s) {
    Picture p(s.width, s.height);
    p.rows(0, 0, "oooooooo\nowwggddo\n.owggdo.\n..oggo..\n...oo...",
           {{'o', night1}, {'w', gold5}, {'g', gold4}, {'d', gold3}});
    return p;
}
Picture draw_name_plate(const Sprite& s) {
    constexpr Ramp rims[] = {Ramp::teal, Ramp::red, Ramp::night};
    Picture p(s.width, s.height);
    const int width = s.frame == 1 ? s.width : 60;  // px; no wider than the names, because it hides what is behind it
    panel(p, 0, 0, width, s.height + 2, rims[s.frame % 3]);
    if (s.frame == 2) p.write(width / 2 - 5, 4, "???", steel3);
    return p;
}
Picture draw_hint(const Sprite& s) {  // the card with Viriv's hint
    Picture p(s.width, s.height);
    panel(p, 0, 8, s.width, 37, Ramp::gold);  // room for three lines; a higher card would hide what the hint is about
    const Picture who = sprite_art("spr_viriv_right", 40, 32, 20, 28, 0, 4);
    p.paste(who, s.width - 42, 4);
    return p;
}

// ---- Hearts: how much a town likes the heroine ----
Colour heart_colour(const Sprite& s) {
    return s.says("red")      ? red3
           : s.says("blue")   ? blue3
           : s.says("purple") ? violet3
           : s.says("yellow") ? gold3
           : s.says("green")  ? green3
                              : earth3;
}
Picture draw_heart(const Sprite& s) {
    Picture p(s.width, s.height);
    if (s.frame == 0) return p;
    const Colour c = heart_colour(s);
    const std::string level(1, char('0' + s.frame % 10));
    if (s.height < 16) {  // the small heart in the list of records; its digit stands below the notch
        p.rows(
            2, 0,
            "..ooo...ooo..\n.oLLmo.ommdo.\noLLmmmommmmdo\noLmmdddddmmdo\noLmmdddddmmdo\n.ommdddddmdo.\n..omdddddmo..\n"
            "...odddddo...\n....odddo....\n.....odo.....\n......o......",
            {{'o', night1}, {'L', lighter(c)}, {'m', c}, {'d', lighter(c, -1)}});
        p.write(7, 2, level, steel5);
        return p;
    }
    Drawing d(s.width, s.height, {s.width / 2.0, s.height / 2.0});
    draw_thing(d, 0, 0, Sign::heart, c, 0.62);
    p = d.finish();
    for (int j = -1; j < 2; ++j)
        for (int i = -1; i < 2; ++i) p.write(s.width / 2 - 1 + i, s.height / 2 - 3 + j, level, lighter(c, -1));
    p.write(s.width / 2 - 1, s.height / 2 - 3, level, steel5);
    return p;
}
Picture draw_discount(const Sprite& s) {
    Picture p(s.width, s.height);
    constexpr int above = 36;  // px of the panel of the money, which this continues
    panel(p, -1, -above, s.width + 8, s.height + above + 4, Ramp::gold);
    Drawing tag(s.width, 16, {0, 7});  // a label with a hole for its string
    const bool none = s.frame < 2;     // whom a town hardly knows gets no discount
    tag.part(flat(none ? night4 : red3), polygon({{5, 0}, {12, -6}, {103, -6}, {103, 6}, {12, 6}}));
    tag.part(inside(flat(none ? night2 : red1)), polygon({{7, 0}, {13, -5}, {102, -5}, {102, 5}, {13, 5}}));
    tag.part(flat(none ? steel1 : gold4), ellipse(12, 0, 2.6, 2.6));
    tag.part(flat(night1), ellipse(12, 0, 1.2, 1.2));
    p.paste(tag.finish(), 0, -1);
    for (int i = 0; i < 5; ++i) {  // the more the town likes the heroine, the more hearts are red
        Picture heart(9, 9);
        put_sign(heart, 0, 0, Sign::heart, i < s.frame ? red3 : night3, i < s.frame ? red4 : night3);
        for (int y = 0; y < 9; y += 2)
            for (int x = 0; x < 9; x += 2)
                if (heart.at(x, y)) p.dot(6 + 7 * i + x / 2, 20 + y / 2, heart.at(x, y));
    }
    return p;
}

// ---- Shops ----
void awning(Picture& p) {
    for (int x = 0; x < p.width; ++x) {
        const int stripe = x / 16 % 2, place = x % 16;
        const int drop = place == 0 || place == 15 ? 7 : place < 3 || place > 12 ? 9 : 10;
        const Colour c = stripe ? red3 : steel5;
        p.rect(x, 0, 1, drop + 1, night1);
        p.rect(x, 1, 1, drop - 1, c);
        p.rect(x, drop - 3, 1, 3, lighter(c, -1));
        p.dot(x, 1, stripe ? red4 : steel5);
    }
}
// Frame 0: a shop for goods, 1: for parts of a ship, 2 and 3: for skills and boosters. With a showcase ("part" in the
// name) frame 2 is a shop for plush toys.
Picture draw_shop(const Sprite& s) {
    const bool showcase = s.says("part"), skills = !showcase && s.frame > 1;
    const Ramp ramp = skills ? Ramp::violet : s.frame == 1 ? Ramp::blue : Ramp::teal;
    Picture p(s.width, s.height);
    constexpr int list_end = 93;
    panel(p, 0, 0, s.width, list_end, ramp);
    awning(p);
    for (int row = 1; row < 4; ++row) rule(p, 8, 27 + 16 * row, s.width - 16);
    panel(p, s.width - 108, list_end - 1, 112, s.height - list_end + 5, Ramp::gold);
    if (showcase) {
        panel(p, 34, list_end - 1, 83, s.height - list_end + 1, ramp);
        tray(p, 41, list_end + 4, 69, s.height - list_end - 10);
        constexpr int middle = 75, top = list_end + 4;
        const int foot = s.height - 12;
        for (int y = top; y < s.height - 6; ++y)  // a lamp above a round stand
            for (int x = 41; x < 110; ++x) {
                const double aside = std::abs(x - middle) / (10 + 0.65 * (y - top));
                const double light = y < foot ? 0.9 - 0.35 * (y - top) / (foot - top) : 0.1;
                p.dot(x, y, dim(of(ramp, 2), 0.16 + (aside < 1 ? light * (1 - aside * aside) : 0)));
            }
        constexpr int stars[][2] = {{45, 8}, {52, 15}, {98, 7}, {104, 16}, {46, 24}, {102, 26}};
        for (const auto& [x, y] : stars) p.dot(x, list_end + y, steel2);
        p.rect(middle - 7, top, 15, 2, night1);
        p.rect(middle - 5, top, 11, 1, steel5);
        for (int i = 0; i < 5; ++i)
            p.rect(middle - 26 + i * i / 2, foot + i, 53 - i * i, 1, i ? of(ramp, i == 1 ? 3 : 2) : of(ramp, 4));
    }
    return p;
}
Picture draw_shop_row(const Sprite& s) {
    Picture p(s.width, s.height);
    chosen(p, 1, 0, s.width - 2, s.height);
    return p;
}
Picture draw_shop_skill(const Sprite& s) {
    Picture p(s.width, s.height);
    const bool active = s.frame;  // else a support skill
    panel(p, 0, 92, 205, s.height - 92, active ? Ramp::red : Ramp::violet);
    if (active)
        p.rect(12, 96, 40, 39, night1);  // without an edge, because the words of the next row begin close to it
    else
        tray(p, 12, 96, 54, 38);
    return p;
}
Picture draw_wallet(const Sprite& s) {
    Picture p(s.width, s.height);
    panel(p, 0, 0, s.width + 4, s.height, Ramp::gold);
    rule(p, 5, 13, s.width - 10);
    rule(p, 5, 24, s.width - 10);
    return p;
}
Picture draw_exempt(const Sprite& s) {
    Picture p(s.width, s.height);
    p.rect(14, s.height / 2, 6, 1, night5);
    return p;
}

// ---- Options ----
enum class Option { tracks, effects, voices, language, full_screen, buttons, difficulty, credits, to_title, quit };
Picture option_icon(Option option) {
    using enum Option;
    Drawing d(16, 16, {8, 8}, 0.86);
    switch (option) {
        case tracks:
            d.part(teal4, limb({{-2, 4, 0.9}, {-2, -5, 0.9}, {4, -6, 0.9}, {4, 2, 0.9}}));
            d.part(teal4, ellipse(-4, 4.5, 2.6, 2) + ellipse(2.4, 2.8, 2.6, 2));
            break;
        case effects: d.part(gold4, star(0, 0, 7, 2.2, 4)); break;
        case voices:
            d.part(steel4, ellipse(0, -1, 6.6, 4.6) + polygon({{-4, 1}, {-4, 7}, {1, 2}}));
            for (int i = -1; i < 2; ++i) d.dot(2.5 * i, -1, night1);
            break;
        case language:
            d.part(steel4, limb({{-5, -6, 0.8}, {-5, 7, 0.8}}));
            d.part(red4, polygon({{-4, -6}, {6, -6}, {4, -2.5}, {6, 1}, {-4, 1}}));
            break;
        case full_screen:
            d.part(steel4, box(-6.5, -5.5, 6.5, 4));
            d.part(flat(blue3), box(-5, -4, 5, 2.5));
            d.part(steel3, box(-3, 4, 3, 6));
            break;
        case buttons:
            d.part(steel4, ellipse(-4, 1, 3.4, 4.6) + ellipse(4, 1, 3.4, 4.6) + box(-4, -3.5, 4, 2));
            d.dot(3, -1, red4);
            d.dot(5, 0, green4);
            d.bar(-5, -1, 3, 1, night1);
            break;
        case difficulty: draw_thing(d, 0, 0, Sign::sword, steel4, 0.42); break;
        case credits:
            d.part(violet4, box(-5, -6, 5, 6));
            d.part(flat(gold4), box(-2, -3, 2, 1));
            break;
        case to_title:
            d.part(red3, box(-5, -6.5, 5, 6.5));
            d.dot(2, 0, gold5);
            d.dot(2, 1, gold4);
            break;
        case quit:
            d.part(red4, ellipse(0, 1, 6, 6) - ellipse(0, 1, 3.2, 3.2) - box(-2, -6, 2, 0));
            d.part(red5, limb({{0, -6, 1}, {0, 0, 1}}));
    }
    return d.finish();
}
Picture starry(const Sprite& s) {  // pages that belong to the title lie on its sky
    Picture p = sprite_art("spr_title_sky");
    return p.width == s.width ? p : Picture(s.width, s.height, night1);
}
Picture rest_by_the_fire() {  // the heroine and Viriv, while the game waits
    Picture p = cut(sprite_art("spr_title_sky"), 66, 106, 141, 51);
    constexpr int fire = 72, foot = 45;
    for (int x = 0; x < p.width; ++x)
        for (int y = p.height - 1; y > 0 && (ramp(p.at(x, y)) == Ramp::night || ramp(p.at(x, y)) == Ramp::steel); --y) {
            const double aside = (x - fire) / 54.0, down = (y - foot) / 16.0, away = aside * aside + down * down;
            if (away < 0.5 || (away < 1 && (x + y) % 2))
                p.dot(x, y, dim(tone(p.at(x, y)) > 3 ? gold2 : earth2, 0.5 + 0.5 * (1 - away)));
        }
    Dice dice("stars above the fire");
    for (int i = 0; i < 16; ++i) {
        const int x = 3 + dice.pick(135), y = 1 + dice.pick(20);
        p.dot(x, y, i % 4 ? blue4 : steel5);
    }
    seat(p, "spr_zorar_right", fire - 22, foot);
    seat(p, "spr_viriv_left", fire + 22, foot - 1);
    seat(p, "prop_camp_fire", fire, foot + 1);
    return p;
}
Picture draw_options(const Sprite& s) {
    const bool title = s.says("titlescreen"), touch = s.says("mobile"), described = s.frame == 1;
    const int step = touch ? 13 : title ? 17 : 15;
    const bool beside = described || !touch;  // the last rows have no value, so there is room for something else
    Picture p = starry(s);
    panel(p, 18, 4, 284, 172, Ramp::teal);
    // The rows as in src/menus/options.cpp. Touch screens have fewer rows.
    using enum Option;
    constexpr Option pause_rows[] = {tracks,  effects,    voices,  language, full_screen,
                                     buttons, difficulty, credits, to_title, quit},
                     pause_touch[] = {tracks, effects, voices, language, difficulty, buttons, to_title},
                     title_rows[] = {tracks, effects, voices, language, full_screen, buttons, credits, to_title, quit},
                     title_touch[] = {tracks, effects, voices, language, buttons, credits};
    std::span<const Option> options = title ? std::span<const Option>(title_rows) : pause_rows;
    if (touch) options = title ? std::span<const Option>(title_touch) : pause_touch;
    const int rows = int(options.size());
    for (int row = 0; row < rows; ++row) {
        const int y = (touch ? 9 : 13) + step * row;
        p.paste(option_icon(options[std::size_t(row)]), 23, y);
        if (row + 1 < rows) rule(p, 24, y + step + 1, beside && row > 5 ? 128 : 272);
    }
    p.rect(150, 10, 1, beside ? 110 : 160, night3);
    if (beside) panel(p, 157, 121, 145, 55, Ramp::violet);
    if (beside && !described) p.paste(rest_by_the_fire(), 159, 123);
    return p;
}
// Marks the chosen option: frame 0 lies behind its value, frame 1 behind the name of an option that has no value.
Picture draw_option_row(const Sprite& s) {
    Picture p(s.width, s.height);
    if (s.frame == 1) {
        panel(p, 0, 0, s.width - 10, s.height, Ramp::gold, dim(gold1, 0.6));  // dark, because red words may stand here
        return p;
    }
    chosen(p, 0, 0, s.width - 4, s.height);
    Picture sides(s.width, s.height);
    arrow(sides, 5, 3, 5, false);
    arrow(sides, s.width - 14, 3, 5, true);
    outline(sides);
    p.paste(sides, 0, 0);
    return p;
}
Picture draw_controls(const Sprite& s) {
    Picture p = starry(s);
    const bool touch = s.says("mobile");
    panel(p, 24, touch ? 3 : 20, 272, touch ? 90 : 132, Ramp::gold);
    for (int row = touch ? 0 : 1; row < 7; ++row) {
        const int y = touch ? 8 + 12 * row : 32 + 16 * row;
        if (row) rule(p, 32, y - (touch ? 1 : 2), 256);
        if (touch && row < 6) {
            constexpr ButtonPicture glyphs[] = {pad_x, pad_x, pad_b, pad_a, pad_y};  // of rows 1 to 5
            if (row) p.paste(button(glyphs[row - 1]), 60, y);
            continue;
        }
        if (row == (touch ? 6 : 1)) {  // the row for walking: arrow keys, a pad's cross
            for (int set = 0; set < (touch ? 1 : 3); ++set) {
                Drawing d(16, 16, {8, 8});
                const double arm = touch ? 4.5 : 6;
                if (touch || set) d.part(steel4, box(-2, -arm, 2, arm) + box(-arm, -2, arm, 2));
                p.paste(d.finish(), 58 + 40 * set, y - 2);
                for (const int key : {-1, 0, 1, 2})  // the four arrow keys
                    if (!touch && !set) {
                        p.rect(62 + 6 * (key % 2), y + (key == 2 ? -1 : 5), 7, 7, night1);
                        p.rect(63 + 6 * (key % 2), y + (key == 2 ? 0 : 6), 5, 5, steel4);
                    }
            }
            continue;
        }
        if (!touch && row == 6) {
            for (int set = 0; set < 3; ++set) {
                const Picture left = shoulder(set, false);
                p.paste(left, 65 + 40 * set - left.width, y);
                p.paste(shoulder(set, true), 66 + 40 * set, y);
            }
            continue;
        }
        constexpr const ButtonPicture* buttons[] = {button_a, button_b, button_y, button_x};  // of rows 2 to 5
        for (int set = 0; set < 3; ++set) p.paste(button(buttons[row - 2][set]), 60 + 40 * set, y);
    }
    return p;
}
Picture draw_scroll_arrow(const Sprite& s) {
    Picture p(s.width, s.height);
    for (int i = 0; i < 6; ++i) p.rect(s.width / 2 - 1 - i, 2 + i, 2 + 2 * i, 1, i < 3 ? gold5 : gold4);
    outline(p);
    return p;
}

// ---- Save slots ----
void pedestal(Picture& p, int x, int y, bool lit) {
    Drawing d(36, 16, {18, 8});
    d.part(lit ? steel4 : night5, ellipse(0, 0, 13.5, 3.6));
    d.part(flat(lit ? teal4 : night2), ellipse(0, -0.6, 8.5, 1.6));
    p.paste(d.finish(), x - 18, y - 8);
}
void slot(Picture& p, int k, bool lit) {
    const int x = 33 + 88 * k;
    panel(p, x, 29, 78, 149, lit ? Ramp::gold : Ramp::steel);
    rays(p, x + 2, 31, 74, 46, lit ? Ramp::teal : Ramp::night, 12, lit ? 1 : 2);
    p.rect(x + 2, 77, 74, 1, night1);
    sheet(p, x + 2, 78, 74, 98, lit ? Ramp::teal : Ramp::night);
    const std::u32string number(1, char32_t(U'1' + k));
    write(p, x + 5, 35, number, Face::heading, night1);
    write(p, x + 5, 34, number, Face::heading, lit ? gold5 : steel4);
    pedestal(p, x + 39, 72, lit);
    // A book with the chapter's name, a clock, and who travels.
    constexpr std::string_view rows[] = {"##...##\n#.#.#.#\n#..#..#\n#..#..#\n##.#.##\n..###..",
                                         "..###..\n.#...#.\n#..#..#\n#..##.#\n.#...#.\n..###..",
                                         "..###..\n..###..\n..###..\n.#####.\n#######\n#######"};
    for (int row = 0; row < 3; ++row) p.rows(x + 7, 82 + 12 * row, rows[row], {{'#', lit ? teal3 : steel1}});
    for (int row = 0; row < 3; ++row) rule(p, x + 5, 91 + 12 * row, 68);
    constexpr int top = 131, w = 70, h = 30;  // the corners that hold a photograph of those who travel
    p.rect(x + 4, top, w, h, night1);
    p.rect(x + 5, top + 1, w - 2, h - 2, night2);
    for (int i = 0; i < 12; ++i) p.dot(x + 6 + i * 23 % (w - 4), top + 3 + i * 5 % 11, i % 3 ? night4 : steel1);
    p.rect(x + 5, top + 21, w - 2, 8, night3);
    for (int i = 0; i < 7; ++i)
        for (const int side : {0, 1})
            for (const int end : {0, 1})
                p.rect(side ? x + 4 + w - 7 + i : x + 4, end ? top + h - 1 - i : top + i, 7 - i, 1,
                       lit ? teal2 : night4);
}
Picture draw_slots(const Sprite& s) {
    Picture p = starry(s);
    for (int k = 0; k < 3; ++k) slot(p, k, false);
    return p;
}
Picture draw_slot_chosen(const Sprite& s) {
    Picture p(s.width, s.height);
    slot(p, s.frame, true);
    return p;
}
Picture draw_diamond(const Sprite& s) {  // a diamond that floats and turns over the chosen slot
    const int step = s.frame % 8;
    Drawing d(s.width, s.height, {s.width / 2.0, 13.5 + (step < 4 ? step : 8 - step) / 3.0});
    const double edge = -5 + 1.25 * step;
    d.part(flat(teal4), polygon({{0, -12}, {8.5, 0}, {0, 12}, {-8.5, 0}}));
    d.part(inside(flat(teal5)), polygon({{0, -12}, {edge, 1}, {-8.5, 0}}));
    d.part(inside(flat(teal3)), polygon({{0, 12}, {edge, 1}, {8.5, 0}}));
    return d.finish();
}
Picture draw_broken(const Sprite& s) {  // a broken diamond, over a saved game that cannot be read
    Drawing d(s.width, s.height, {s.width / 2.0, s.height / 2.0});
    d.part(flat(red4), polygon({{-3, -14}, {-1, -5}, {-4, 0}, {-1, 4}, {-9, 8}, {-12, -1}}));
    d.part(flat(red3), polygon({{4, -11}, {12, 1}, {6, 12}, {3, 5}, {6, 0}, {3, -5}}));
    d.part(flat(red3), polygon({{-6, 11}, {-1, 9}, {-2, 14}}));
    return d.finish();
}
Picture draw_sticker(const Sprite& s) {  // the heroine and who travels with her, on a slot of the saved games
    Picture p(s.width, s.height, night1);
    const int w = s.width - 2, h = s.height - 2;
    p.rect(1, 1, w, h, blue1);
    p.rect(1, 1, w, 9, night2);
    for (int i = 0; i < 12; ++i) p.dot(2 + i * 23 % w, 2 + i * 5 % 11, i % 3 ? blue4 : steel5);
    for (int x = 0; x < w; ++x) {  // the hill on which they stand
        const int top = h - 8 + (x < 18) + (x < 8) + (x > 52) + (x > 61);
        p.rect(1 + x, top, 1, h + 1 - top, teal1);
        p.dot(1 + x, top, teal3);
    }
    const auto stand = [&](std::string_view who, int x) {
        const Picture one = figure(person(who), {});
        p.paste(one, x - 20, s.height - 38);
    };
    const bool two = s.frame > 0 && s.frame < 4;
    stand("spr_zorar_down", two ? 18 : 24);
    if (two) stand("spr_dereze_down", 35);
    p.paste(sprite_art("spr_viriv_down", 40, 32, 20, 28, 0, 4), two ? 34 : 26, s.height - 34);
    return p;
}
Picture draw_mode(const Sprite& s) {
    const bool legend = s.says("legend");
    const bool spanish = s.says("es") || s.says("br");
    Picture p(s.width, s.height, night1);
    p.rect(1, 1, s.width - 2, s.height - 2, legend ? teal1 : violet1);
    p.rect(1, s.height - 2, s.width - 2, 1, legend ? teal3 : violet3);
    const std::u32string name = legend ? U"ZX" : U"EX";
    const std::u32string text = s.says("jp") ? name + U"モード" : spanish ? U"MODO " + name : name + U" MODE";
    centred(p, s.width / 2, 2, text, Face::small, legend ? teal5 : violet5);
    return p;
}

// ---- Codex ----
void page(Picture& p, Ramp ramp) {
    sheet(p, 0, 19, p.width, p.height - 19, ramp);
    head_band(p, 0, 0, p.width, 19, ramp);
}
void titled_page(Picture& p, Ramp ramp) {
    page(p, ramp);
    plate(p, 11, 4, 84, 14);
}
// The strip behind a heading. The heading's letters begin 4 px below the strip's upper edge.
void caption(Picture& p, int x, int y, int w) { p.rect(x, y, w, 10, night1); }
constexpr int combo_names = 86;  // before it stand the star and, in a dark ink, "Combo"
Picture draw_combos(const Sprite& s) {
    Picture p(s.width, s.height);
    titled_page(p, Ramp::green);
    plate(p, 262, 5, 46, 13);
    p.write(283, 10, "/", night5);
    for (int row = 0; row < 7; ++row) rule(p, 12, 33 + 13 * row, 296);
    p.rect(combo_names, 23, 1, 90, night3);
    panel(p, 5, 116, 310, 61, Ramp::green);
    p.rect(176, 130, 1, 44, night3);
    return p;
}
Picture draw_page_row(const Sprite& s) {  // the golden bar of a list, drawn on the first row; the game moves it
    Picture p(s.width, s.height);
    chosen(p, 8, 20, s.width - 16, 14);
    return p;
}
Picture draw_lesson_row(const Sprite& s) {
    Picture p = draw_page_row(s);
    p.rect(10, 22, 15, 10, clear);  // a hole through which one sees the lesson's sign
    return p;
}
Picture draw_combo_row(const Sprite& s) {
    Picture p = draw_page_row(s);
    p.rect(10, 22, combo_names - 10, 10, night2);
    p.rect(combo_names, 22, 1, 10, gold2);
    return p;
}
Picture draw_star(const Sprite& s) {
    Drawing d(s.width, s.height, {s.width / 2.0, s.height / 2.0});
    d.part(gold4, star(0, 0.5, 6, 2.6, 5));
    return d.finish();
}
Picture draw_database(const Sprite& s) {
    Picture p(s.width, s.height);
    titled_page(p, Ramp::violet);
    constexpr Sign signs[] = {Sign::claws, Sign::cross, Sign::moon};
    constexpr Colour colours[] = {red4, violet4, gold4};
    for (int row = 0; row < 3; ++row) put_sign(p, 12, 42 + 21 * row, signs[row], colours[row], colours[row]);
    tray(p, 85, 28, 228, 66);
    cells(p, 89, 32, 11, 3, 20, 21, 18);
    p.rect(269, 74, 40, 18, night1);
    for (int row = 0; row < 3; ++row)
        for (int i = 0; i < (row == 2 ? 9 : 11); ++i) p.write(97 + 20 * i, 38 + 21 * row, "?", night4);
    panel(p, 19, 100, 180, 69, Ramp::violet);
    caption(p, 21, 106, 176);
    for (int row = 1; row < 4; ++row) rule(p, 23, 115 + 10 * row, 126);
    for (int row = 0; row < 4; ++row)
        for (int i = 0; i < 3; ++i) p.rect(27 + i, 118 + 10 * row + i, 1, 5 - 2 * i, violet3);
    p.rect(201, 101, 117, 79, clear);  // a hole through which one sees the enemy on its stage
    panel(p, 199, 100, 121, 84, Ramp::violet, clear);
    return p;
}
// The open curtain of a stage: its halves hang in folds and are tied back at the sides, below a valance in bows.
void curtain(Picture& p, int left, int top, int width, int height, Ramp cloth) {
    const double tied = 0.62 * height;  // px from the upper edge down to the cords
    for (int x = 0; x < width; ++x) {
        const double from_side = std::min(x, width - 1 - x) + 0.5;
        const Colour fold = dim(of(cloth, 3), 0.6 + 0.25 * maths::sin(1.15 * from_side));
        for (int y = 0; y < height; ++y) {
            const double away = (y - tied) / tied, wide = 0.085 * width * (1 + away * away);
            if (from_side > wide) continue;
            p.dot(left + x, top + y, std::abs(y - tied) < 1 ? gold3 : from_side > wide - 1 ? night1 : fold);
        }
        constexpr int bow = 16;
        const double aside = std::abs((x + bow / 2 - width / 2 % bow + bow) % bow - bow / 2 + 0.5) / (bow / 2);
        const int low = 8 - int(4 * aside * aside);
        for (int y = 0; y < low; ++y) p.dot(left + x, top + y, dim(of(cloth, 4), 0.6 - 0.25 * aside - 0.01 * y));
        p.dot(left + x, top + low, gold3);
        p.dot(left + x, top + low + 1, night1);
    }
}
Picture draw_stage(const Sprite& s) {
    Picture p(s.width, s.height);
    rays(p, 200, 101, 118, 79, Ramp::earth, 12);
    curtain(p, 201, 101, 117, 79, Ramp::violet);
    Drawing d(s.width, s.height, {257, 165});
    d.part(flat(earth3), box(-60, -18, 62, 16));
    d.part(inside(flat(earth4)), ellipse(0, -5, 40, 9));
    p.paste(d.finish(clear), 0, 0);
    return p;
}
Picture draw_form_prompt(const Sprite& s) {
    Picture p(s.width, s.height);
    prompt_plate(p, 37, 3, 53, violet2);
    p.paste(button(button_a[s.frame]), 25, 2);
    return p;
}
Picture draw_tier(const Sprite& s) {  // frames 1-3: that many tiers of an enemy were met, 4: "EX", 5: "ZX"
    Picture p(s.width, s.height);
    if (s.frame > 3) {
        panel(p, 0, 3, 14, 14, s.frame == 4 ? Ramp::gold : Ramp::violet, s.frame == 4 ? gold1 : violet1);
        p.write(3, 7, s.frame == 4 ? "EX" : "ZX", s.frame == 4 ? gold5 : violet5);
        return p;
    }
    for (int i = 0; i < s.frame; ++i) {
        p.rect(13 - 4 * i, 13, 4, 4, night1);
        p.rect(14 - 4 * i, 14, 2, 2, gold4);
    }
    return p;
}
Picture draw_records(const Sprite& s) {
    Picture p(s.width, s.height);
    titled_page(p, Ramp::gold);
    for (int row = 0; row < 10; ++row) rule(p, 30, 33 + 13 * row, 272);
    plate(p, 258, 154, 44, 13);
    p.write(277, 158, "/", night5);
    constexpr Sign carved[] = {Sign::star,  Sign::heart,  Sign::sword, Sign::coin,
                               Sign::flame, Sign::shield, Sign::key,   Sign::wing};
    constexpr int shelf = 176;
    for (int x = 44; const Sign sign : carved) {  // of plain wood: nobody should take them for prizes
        Drawing d(24, 24, {12, 22});
        d.part(earth2, box(-6, -3, 6, 0));
        d.part(earth3, box(-4, -5, 4, -3));
        draw_thing(d, 0, -12, sign, earth3, 0.42);
        p.paste(d.finish(), x - 12, shelf - 22);
        x += 26;
    }
    p.rect(30, shelf, 212, 1, earth4);
    p.rect(30, shelf + 1, 212, 2, earth2);
    p.rect(30, shelf + 3, 212, 1, night1);
    return p;
}
Picture draw_unknown(const Sprite& s) {
    Picture p(s.width, s.height);
    p.write(0, 0, "? ? ?", night5);
    return p;
}
Picture draw_quests(const Sprite& s) {
    Picture p(s.width, s.height);
    titled_page(p, Ramp::blue);
    tray(p, 89, 28, 226, 65);
    cells(p, 93, 32, 10, 3, 22, 21, 18);
    panel(p, 14, 26, 68, 66, Ramp::blue);
    rays(p, 16, 28, 64, 62, Ramp::blue);
    curtain(p, 16, 28, 64, 62, Ramp::blue);
    Drawing floor(s.width, s.height, {53, 71});  // who asks for something stands here
    floor.part(flat(blue2), ellipse(0, 0, 25, 8));
    floor.part(inside(flat(blue3)), ellipse(0, -1, 17, 4.5));
    p.paste(floor.finish(clear), 0, 0);
    panel(p, 14, 92, 172, 86, Ramp::blue);
    panel(p, 187, 92, 130, 86, Ramp::gold);
    caption(p, 16, 96, 168);
    caption(p, 189, 96, 126);
    caption(p, 189, 136, 126);
    return p;
}
// What a quest is about, for its icon in the quest log: a sign, an item of the bag, a flower and so on.
template <Sign what>
void sign(Picture& p, Ramp ramp) {
    put_sign(p, 5, 5, what, of(ramp, 4), steel5);
}
constexpr int energ = 0, super_energ = 1, cheesecake_bar = 9, elixir = 11;  // frames of `spr_items`
template <int number>
void item(Picture& p, Ramp) {
    p.paste(cut(item_icon(number), 1, 1, 14, 14), 2, 2);
}
void part_of(Picture& p, std::string_view sprite, int x, int y) {  // its origin is at (x, y) in the icon
    Picture inside(14, 14);
    seat(inside, sprite, x, y);
    p.paste(inside, 2, 2);
}
void flower(Picture& p, Ramp) { part_of(p, "spr_867_mondral_camellia", 7, 19); }
void duck(Picture& p, Ramp) { part_of(p, "spr_duck_1", 3, 16); }
void viriv(Picture& p, Ramp) { part_of(p, "spr_viriv_down", 6, 20); }
void question(Picture& p, Ramp) { centred(p, 9, 4, U"?", Face::heading, steel5); }

// The quests' icons, in the order of src/quests/quests.cpp, each in the colour of the town that asks for it.
Picture draw_quest_icon(const Sprite& s) {
    struct Quest {
        Ramp heart;
        void (*about)(Picture&, Ramp);
    };
    constexpr Quest quests[] = {
        {Ramp::red, sign<Sign::coin>},         // find a badge
        {Ramp::red, sign<Sign::ring>},         // buy a lens
        {Ramp::red, sign<Sign::up>},           // climb Mt. Piton
        {Ramp::blue, sign<Sign::star>},        // learn a combo
        {Ramp::blue, item<elixir>},            // bring an elixir to a nurse
        {Ramp::blue, flower},                  // pick three flowers
        {Ramp::violet, sign<Sign::star>},      // learn more combos
        {Ramp::violet, sign<Sign::shield>},    // win ten fights without being hit
        {Ramp::violet, item<cheesecake_bar>},  // find four cheesecake bars
        {Ramp::violet, sign<Sign::heart>},     // find Revaze's plush toys
        {Ramp::gold, duck},                    // find three ducks
        {Ramp::gold, sign<Sign::star>},        // play combos for Zivu
        {Ramp::green, viriv},                  // make Viriv stronger
        {Ramp::green, item<super_energ>},      // bring a drink to somebody thirsty
        {Ramp::green, sign<Sign::shield>},     // win twenty fights without being hit
        {Ramp::green, question},               // answer a quiz
        {Ramp::green, sign<Sign::fist>},       // fight against Vavor
        {Ramp::blue, sign<Sign::shield>},      // win fights for a coach
        {Ramp::earth, sign<Sign::plus>},       // solve a sum
        {Ramp::earth, sign<Sign::sword>},      // find two keystones, and a sword
        {Ramp::blue, sign<Sign::gun>},         // beat bandits
        {Ramp::blue, sign<Sign::down>},        // find lost crates
        {Ramp::gold, sign<Sign::claws>},       // hunt a monster on the ranch
        {Ramp::blue, sign<Sign::flame>},       // hunt a dragon
        {Ramp::blue, sign<Sign::key>},         // free the miners
        {Ramp::green, item<energ>},            // help in the Ener-G Corp's tower
        {Ramp::blue, sign<Sign::moon>},        // follow a voice on the forsaken trail
    };
    Picture p(s.width, s.height);
    const Quest& quest = quests[s.frame];
    panel(p, 0, 0, 18, 18, quest.heart, of(quest.heart, 1));
    quest.about(p, quest.heart);
    return p;
}
Picture draw_done(const Sprite& s) {
    Picture p(s.width, s.height);
    p.paste(tick(), s.width - 8, s.height - 10);
    return p;
}
Picture draw_tick(const Sprite& s) {
    Picture p(s.width, s.height);
    for (int i = 0; i < 2; ++i) {
        p.line(1, 2 + i, 3, 4 + i, green4);
        p.line(3, 4 + i, 7, i, green4);
    }
    outline(p);
    return p;
}

// ---- Boards: bulletin board, missions, encyclopedia, records of the networks, music ----
// Bars of lights on the music page: each of four beats lifts those around one note, and they sink again.
Picture draw_sound_meter(const Sprite& s) {
    Picture p(s.width, s.height);
    constexpr int notes[] = {6, 24, 14, 32};
    const int beat = s.frames / int(std::size(notes));
    for (int i = 0; i < 37; ++i) {
        int high = 8;
        for (int k = 0; const int note : notes) {
            const int since = (s.frame - beat * k + s.frames) % s.frames;
            high = std::max(high, 32 - std::abs(i - note) * 4 / 5 - (i * i * 7 + k * 11) % 13 - 2 * since);
            ++k;
        }
        for (int y = 2; y <= high; y += 3)
            p.rect(8 * i, s.height - y, 6, 2, of(Ramp::teal, y > 22 ? 4 : y > 10 ? 3 : 2));
    }
    return p;
}
void draw_network(Picture& p, Ramp rim) {  // the networks' page: nodes and the lines between them
    const auto height = [](int i) { return 139 + (i / 2 * 7 + i % 2) % 5 * 7; };
    for (int i = 0; i < 36; ++i) {
        const int x = 16 + 8 * i, top = std::min(height(i), height(i + 1));
        p.rect(x, height(i), 9, 1, of(rim, 2));
        p.rect(x + 8, top, 1, std::max(height(i), height(i + 1)) - top, of(rim, 2));
    }
    for (int i = 0; i < 37; i += 3) {
        p.rect(14 + 8 * i, height(i) - 2, 5, 5, of(rim, 3));
        p.rect(15 + 8 * i, height(i) - 1, 3, 3, i % 9 ? night1 : of(rim, 5));
    }
}
void draw_notes(Picture& p, Ramp board) {  // the lower part of a board with notices: some that one cannot read
    constexpr struct {
        Ramp paper;
        Sign about;
        Colour ink;
    } notes[] = {{Ramp::steel, Sign::heart, red3}, {Ramp::gold, Sign::star, earth2},   {Ramp::steel, Sign::eye, blue3},
                 {Ramp::teal, Sign::up, teal1},    {Ramp::steel, Sign::cross, night4}, {Ramp::earth, Sign::key, earth1},
                 {Ramp::steel, Sign::coin, gold3}};
    Dice dice("notes");
    for (int y = 118; y < 175; ++y)
        for (int x = 7; x < 313; ++x) p.dot(x, y, dim(of(board, 2), 0.5 + 0.08 * ((x * 7 + y * 5 + x * y / 3) % 4)));
    for (int i = 0; i < 10; ++i) {
        const auto& [paper, about, ink] = notes[i * 3 % 7];
        const int x = 12 + 30 * i + dice.pick(4), y = 126 + dice.pick(7), w = 20 + dice.pick(5), h = 29 + dice.pick(13);
        p.rect(x + 1, y + 1, w + 1, h + 1, dim(of(board, 1), 0.3));
        p.rect(x, y, w, h, of(paper, 3));
        p.rect(x, y, w, 1, of(paper, 4));
        p.rect(x, y, 1, h, of(paper, 4));
        const bool drawn = i % 3 != 2;
        if (drawn) put_sign(p, x + w / 2 - 4, y + 5, about, ink, ink);
        for (int line = drawn ? 17 : 6; line < h - 3; line += 3)
            rule(p, x + 3, y + line, w - 6 - dice.pick(6), of(paper, 2));
        for (int k = 0; k < 4; ++k) {  // a corner that has curled up
            p.rect(x + w - 1 - k, y + h - 4 + k, k + 1, 1, dim(of(board, 2), 0.55));
            p.dot(x + w - 1 - k, y + h - 4 + k, of(paper, 5));
        }
        p.rect(x + w / 2 - 1, y - 2, 3, 3, night1);
        p.rect(x + w / 2 - 1, y - 2, 2, 2, i % 3 ? red4 : blue4);
    }
}
void draw_roofed_board(Picture& p) {  // the letters hang on boards, one for each row, under a little roof
    for (int y = 19; y < 116; ++y)
        for (int x = 0; x < p.width; ++x) {
            const int row = (y + 6) / 13, grain = (x + 61 * row) / (23 + row % 3 * 6) + (y + 6) % 13 / 3 * 3;
            p.dot(x, y, dim(earth2, (grain * 5 % 7 < 2 ? 0.42 : 0.5) - 0.12 * (y + 6) / 120.0));
        }
    constexpr int wide = 16, step = 8;  // of a round shingle; each row covers the upper end of the one below it
    for (int row = 2; row >= 0; --row)
        for (int x = -wide; x < p.width; x += wide) {
            const int left = x + row % 2 * wide / 2, foot = step * row + 5, shade = (x / wide + 40) * 5 % 7 + row;
            for (int y = foot - 10; y <= foot; ++y) {
                constexpr int cuts[] = {4, 2, 1, 1};
                const int in = foot - y < 4 ? cuts[foot - y] : 0;
                p.rect(left + in, y, wide - 2 * in, 1, night1);
                p.rect(left + in + 1, y, wide - 2 * in - 2, 1,
                       y == foot        ? night1
                       : y > foot - 3   ? earth2
                       : shade % 4 == 1 ? sunny(earth3)
                                        : earth3);
                if (y < foot - 2) p.dot(left + in + 1, y, earth4);
            }
        }
    p.rect(0, 18, p.width, 2, night1);
}
void draw_lesson_list(Picture& p) {  // a sign for each lesson, and behind the list the moon, in little light
    faint(p, sprite_art("spr_mini_map"), 194, 52, 0.36);
    constexpr std::pair<Sign, Colour> lessons[] = {{Sign::heart, red4},   {Sign::wing, blue4},  {Sign::plus, violet4},
                                                   {Sign::shield, teal4}, {Sign::drop, green4}, {Sign::coin, gold4},
                                                   {Sign::claws, red4},   {Sign::star, gold4},  {Sign::fist, violet4},
                                                   {Sign::skull, red4},   {Sign::eye, blue4}};
    for (int y = 23; const auto& [sign, colour] : lessons) {
        put_sign(p, 13, y, sign, colour, lighter(colour));
        y += 13;
    }
}
Picture draw_board(const Sprite& s) {
    const Ramp ramp = s.says("BBS")            ? Ramp::earth
                      : s.says("missions")     ? Ramp::blue
                      : s.says("mondralpedia") ? Ramp::violet
                      : s.says("arcade")       ? Ramp::green
                      : s.says("music")        ? Ramp::teal
                                               : Ramp::red;
    Picture p(s.width, s.height);
    const bool long_list = s.says("mondralpedia"), letters = s.says("BBS"), music = s.says("music"),
               under_map = s.says("lisk"), missions = s.says("missions") && !under_map;
    long_list || missions ? titled_page(p, ramp) : page(p, ramp);
    if (long_list) draw_lesson_list(p);
    if (letters) draw_roofed_board(p);
    const int rows = long_list ? 11 : under_map ? 0 : 7;
    for (int row = 0; row < rows; ++row)
        rule(p, letters ? 0 : 12, 33 + 13 * row, letters ? 320 : 296, letters ? night1 : night3);
    if (!long_list && !under_map) panel(p, 5, 116, 310, 61, ramp);
    if (letters || missions) draw_notes(p, ramp);
    if (s.says("arcade")) draw_network(p, ramp);
    if (letters || music) {
        plate(p, 264, 112, 40, 13);  // the box for the page's number
        p.write(282, 116, "/", night5);
    }
    if (letters) return p;
    Drawing d(20, 20, {10, 10});
    draw_thing(d, 0, 0,
               s.says("missions")       ? Sign::star
               : s.says("mondralpedia") ? Sign::eye
                                        : Sign::bolt,
               of(ramp, 4), 0.45);
    p.paste(d.finish(), s.says("arcade") ? -1 : 296, 1);
    return p;
}
Picture draw_network_sign(const Sprite& s) {
    constexpr std::pair<Sign, Colour> networks[] = {
        {Sign::down, blue4}, {Sign::bolt, violet4}, {Sign::flame, teal4}, {Sign::eye, gold4}, {Sign::key, red4}};
    Picture p(s.width, s.height);
    put_sign(p, 0, 0, networks[s.frame].first, networks[s.frame].second, lighter(networks[s.frame].second));
    return p;
}
Picture draw_new_mark(const Sprite& s) {
    Picture p(s.width, s.height);
    p.rect(14, 23, 15, 10, night1);  // a closed letter: a note that is still unread
    p.rect(15, 24, 13, 8, steel5);
    for (int i = 0; i < 13; ++i) p.dot(15 + i, 24 + std::min(i, 12 - i) * 2 / 3, steel3);
    p.rect(20, 27, 3, 3, red3);
    return p;
}
Picture draw_dark_page(const Sprite& s) { return Picture(s.width, s.height, night1); }
Picture draw_lesson_page(const Sprite& s) {  // covers the list while a lesson is shown
    Picture p(s.width, s.height);
    sheet(p, 0, 0, s.width, s.height, Ramp::violet);
    return p;
}
Picture draw_nexus(const Sprite& s) {
    Picture p(s.width, s.height);
    const Ramp ramp = s.frame ? Ramp::teal : Ramp::green;  // frame 0: the list of the networks, 1: that of the tunes
    page(p, ramp);
    for (int row = 0; row < 7; ++row) rule(p, 12, 33 + 13 * row, 296);
    panel(p, 5, 118, 310, 59, ramp);
    return p;
}
Picture draw_page_prompt(const Sprite& s) {
    Picture p(s.width, s.height);
    prompt_plate(p, 12, 3, s.width - 12, teal2);
    p.paste(button(button_y[s.frame]), 0, 3);
    return p;
}
// Over the map: the sky ahead, with the planet above the moon's rim. It is calm where the names of places are written.
Picture draw_map_head(const Sprite& s) {
    Picture p(s.width, s.height, night1);
    const int foot = s.height - 2;
    p.rect(0, 9, s.width, foot - 9, night2);
    p.rect(0, 16, s.width, foot - 16, blue1);
    for (int i = 0; i < 40; ++i) p.dot(i * 131 % s.width, i * 7 % 17, i % 5 ? blue2 : steel3);
    ringed_planet(p, 76, 14, 9);
    for (int x = 0; x < s.width; ++x) {
        const int up = 4 + int(1.6 * maths::sin(x * 0.05) + 1.2 * maths::sin(x * 0.13 + 2));
        p.rect(x, foot - up, 1, up, night4);
        p.dot(x, foot - up, steel1);
        if (up > 4) p.dot(x, foot - up + 2 + x * 5 % 3, night3);
    }
    p.rect(0, foot, s.width, 1, teal3);
    return p;
}

const Family menu_panels({
    {"spr_menu_hud_top", draw_top},
    {"spr_menu_hud_bottom", draw_bottom},
    {"spr_menu_hud_char_icons", draw_portraits},
    {"player_menu_hud_prompts", draw_member_prompt},
    {"spr_jet_suit_equip_menu", draw_suit_box},
    {"spr_menu_hud_codex", draw_codex_list},
    {"spr_menu_hud_skills", draw_skill_list},
    {"spr_kind_of_skill", draw_kind_of_skill},
    {"spr_menu_hud_support_skills", draw_support_page},
    {"spr_menu_hud_support_skills_level_ui", draw_level_cover},
    {"spr_equip", draw_equipped},
    {"spr_item_quantity_hud_active_skills", draw_quantity},
    {"spr_skill_booster_prompts", draw_use_prompt},
    {"spr_gumdrop_prompts", draw_use_prompt},
    {"spr_textbox", draw_textbox},
    {"spr_textbox_arrow", draw_textbox_arrow},
    {"spr_textbox_next", draw_textbox_next},
    {"textbox_character_names", draw_name_plate},
    {"spr_viriv_says_blank", draw_hint},
    {"affinity_*", draw_heart},
    {"spr_discount", draw_discount},
    {"spr_shop_menu*", draw_shop},
    {"spr_shop_selector", draw_shop_row},
    {"spr_shop_skill_display", draw_shop_skill},
    {"spr_currency", draw_wallet},
    {"q_exempt", draw_exempt},
    {"spr_options_bg*", draw_options},
    {"spr_options_selector*", draw_option_row},
    {"spr_control_config*", draw_controls},
    {"spr_credits_arrow", draw_scroll_arrow},
    {"spr_credits_bg", draw_dark_page},
    {"spr_savefiles_bg_blank", draw_slots},
    {"spr_savefiles_selector*", draw_slot_chosen},
    {"spr_savefiles_cursor", draw_diamond},
    {"spr_savefiles_broken", draw_broken},
    {"spr_savefile_sticker", draw_sticker},
    {"spr_savefiles_*_mode_*", draw_mode},
    {"spr_combos_bg", draw_combos},
    {"spr_codex_selector", draw_combo_row},
    {"spr_BBS_selector", draw_page_row},
    {"spr_missions_selector", draw_page_row},
    {"spr_mondralpedia_selector", draw_lesson_row},
    {"spr_arcade_selector", draw_page_row},
    {"spr_combo_star", draw_star},
    {"spr_records_star", draw_star},
    {"spr_database", draw_database},
    {"spr_database_stats", draw_stage},
    {"spr_database_form_toggle", draw_form_prompt},
    {"spr_exzx", draw_tier},
    {"spr_records_bg", draw_records},
    {"spr_quests", draw_quests},
    {"questions", draw_unknown},
    {"spr_sidequest_icons", draw_quest_icon},
    {"spr_quest_complete", draw_done},
    {"spr_item_checklist", draw_tick},
    {"spr_BBS_bg", draw_board},
    {"spr_missions_bg", draw_board},
    {"spr_missions_lisk", draw_board},
    {"spr_mondralpedia_bg", draw_board},
    {"spr_arcade_machine_menu_blank", draw_board},
    {"spr_music_bot_bg_blank_jp", draw_board},
    {"spr_network_signs", draw_network_sign},
    {"spr_sound_meter", draw_sound_meter},
    {"spr_BBS_new", draw_new_mark},
    {"spr_mondralpedia_fade", draw_lesson_page},
    {"spr_nexus_bg", draw_nexus},
    {"nexus_prompt_*", draw_page_prompt},
    {"spr_wm_menu_top", draw_map_head},
});
}
