// Panels of the battle: whose turn it is, the commands, the meters, the strip of stats, the lists, the victory.
#include <algorithm>

#include "icons.h"
#include "panels.h"

namespace {
enum Owner { of_heroine, of_dereze, of_enemy };
constexpr Ramp owners[] = {Ramp::teal, Ramp::violet, Ramp::red};  // the colour of each Owner
// The colour inside the panels. `late`: in the last boss fights of the story, for which sprites have separate frames.
constexpr Ramp ground(Ramp rim, bool late) { return late ? Ramp::violet : rim; }

// ---- Whose turn ----
Picture horned_skull() {
    Picture p(17, 13);
    p.rows(0, 0,
           "rR..........Rr\n"
           "rRR........RRr\n"
           ".rRRwwwwwwRRr.\n"
           "..rwwwwwwwwr..\n"
           "..wwwwwwwwww..\n"
           "..wwooowooow..\n"
           "..wwoRowoRow..\n"
           "..swwwwwwwws..\n"
           "...swwoowws...\n"
           "....swwwws....\n"
           "....sosoos....",
           {{'r', red3}, {'R', red4}, {'w', steel5}, {'s', steel3}, {'o', night1}});
    Picture framed(19, 15);
    framed.paste(p, 1, 1);
    outline(framed);
    return framed;
}
// A head without the heroine's hair behind it, so that it fits between words.
Picture face(bool dereze) {
    const Picture whole = head(dereze, !dereze);
    if (dereze) return whole;
    Picture p = cut(whole, whole.width - 15, 0, 15, whole.height);
    for (int y = 0; y < p.height; ++y)
        if (p.at(0, y)) p.dot(0, y, night1);
    return p;
}
// The banner that tells whose turn it is. Frames 0, 1, 3: usual fights; 2, 4, 5: the last boss fights of the story;
// 6 to 8: a lower one for those of them with several enemies, and for the last fight against the Murk Slayer.
Picture draw_phase(const Sprite& s) {
    constexpr Owner whose[] = {of_heroine, of_enemy, of_enemy,   of_dereze, of_heroine,
                               of_dereze,  of_enemy, of_heroine, of_dereze};
    const bool late = s.frame == 2 || s.frame > 3;
    const Ramp ramp = owners[whose[s.frame]];
    Picture p(s.width, s.height);
    const int low = s.frame > 5 ? 19 : 22;
    for (int y = 0; y < low; ++y) {  // hangs from the screen's upper edge; its lower corners are cut off
        const int in = std::max(0, y - (low - 9));
        p.rect(in, y, s.width - 2 * in, 1, night1);
        if (y < low - 1) {
            p.dot(in + 1, y, of(ramp, 4));
            p.dot(s.width - 2 - in, y, of(ramp, 2));
        }
        for (int x = in + 2; x < s.width - in - 2 && y < low - 2; ++x) p.dot(x, y, face(ground(ramp, late), x, y, low));
    }
    p.rect(10, low - 2, s.width - 20, 1, of(ramp, 3));
    p.rect(10, low - 2, 24, 1, of(ramp, 4));
    const int middle = s.width / 2, row = late ? 5 : 2;
    if (whose[s.frame] != of_enemy && !late) {  // the game writes words in the middle, so the head is at the left
        const Picture who = head(whose[s.frame]);
        p.paste(who, 4, (low - 2 - who.height) / 2);
        chevrons(p, 30, row, 9, true, ramp);
        return p;
    }
    chevrons(p, 6, row, 5, true, ramp);
    chevrons(p, s.width - 6 - 28, row, 5, false, ramp);
    const Picture who = whose[s.frame] == of_enemy ? horned_skull() : head(whose[s.frame]);
    p.paste(who, middle - who.width / 2, late ? std::max(-1, low - 4 - who.height) : 0);
    return p;
}
Picture draw_turns(const Sprite& s) {
    Picture p(s.width, s.height);
    panel(p, 0, 0, s.width, s.height, Ramp::gold);
    p.rect(s.width - 25, 2, 1, s.height - 4, gold2);
    p.rect(s.width - 24, 2, 22, s.height - 4, night1);
    return p;
}

// ---- Commands ----
Picture command_icon(int row, Ramp ramp) {  // row: 0 skills, 1 charge, 2 items, 3 codex, 4 options
    Drawing d(16, 16, {8, 8});
    if (row == 0)
        draw_thing(d, 0.5, 0, Sign::sword, of(ramp, 4), 0.45);
    else if (row == 1)
        draw_thing(d, 0, 0, Sign::bolt, gold4, 0.42);
    else if (row == 2) {
        d.part(earth4, smooth({{-3, -1}, {3, -1}, {5, 4}, {0, 6}, {-5, 4}}));
        d.part(earth3, box(-3, -5, 3, -2));
        d.part(red3, box(-3, -2, 3, -1));
        d.dot(0, -2, gold4);
    } else if (row == 3) {
        d.part(violet3, box(-4, -5, 4, 5));
        d.part(flat(steel5), box(-3, 3, 4, 5));
        d.part(flat(gold4), box(-1, -3, 2, 0));
        d.dot(0, -2, night1);
    } else {
        d.part(steel4, star(0, 0, 7.4, 5.4, 8));
        d.part(flat(night2), ellipse(0, 0, 2.2, 2.2));
    }
    return d.finish();
}
Picture draw_command(const Sprite& s) {
    Picture p(s.width, s.height);
    panel(p, 0, 0, s.width, s.height, owners[s.frame % 3]);
    return p;
}
Picture draw_chosen_row(const Sprite& s) {
    Picture p(s.width, s.height);
    chosen(p, 0, 0, s.width, s.height);
    return p;
}
Picture draw_command_icon(const Sprite& s) {
    return command_icon(s.frame % 4, s.frame < 4 ? Ramp::teal : Ramp::violet);
}

Picture draw_battle_codex(const Sprite& s) {
    const Ramp ramp = owners[s.frame % 2];
    const std::pair<Sign, Colour> icons[] = {
        {Sign::cross, gold4}, {Sign::skull, red4}, {Sign::star, of(ramp, 4)}, {Sign::key, violet4}};
    Picture p(s.width, s.height);
    panel(p, -4, -4, s.width + 4, s.height + 4, ramp, ground(ramp, s.frame > 1));
    for (int row = 0; row < 4; ++row) {
        Drawing d(16, 16, {8, 8});
        draw_thing(d, 0, 0, icons[row].first, icons[row].second, 0.4);
        p.paste(d.finish(), s.width - 19, 8 + 16 * row);
        if (row < 3) rule(p, 6, 24 + 16 * row, s.width - 14);
    }
    return p;
}

Picture draw_selection_arrow(const Sprite& s) {
    Picture p(s.width, s.height);
    const int x = s.frame ? 6 : 0, y = s.frame ? 1 : 0;
    arrow(p, x + 1, y + 1, s.frame ? 4 : 5);
    outline(p);
    return p;
}
Picture draw_selector(const Sprite& s) {  // one of the two arrows beside the chosen member or enemy
    Picture p(s.width, s.height);
    arrow(p, s.frame ? 1 : 3, 2, 4, !s.frame, s.says("red") ? Ramp::red : Ramp::gold);
    outline(p);
    return p;
}
Picture draw_cursor(const Sprite& s) {  // a golden frame round a cell, which glimmers
    Picture p(s.width, s.height);
    p.frame(0, 0, s.width, s.height, s.frame % 2 ? gold4 : gold5);
    p.frame(1, 1, s.width - 2, s.height - 2, s.frame % 2 ? gold5 : gold4);
    return p;
}

// ---- The strip of stats at the bottom ----
Picture draw_strip_middle(const Sprite& s) {
    constexpr Owner whose[] = {of_heroine, of_enemy, of_dereze, of_heroine, of_enemy, of_dereze};
    const Ramp ramp = owners[whose[s.frame]];
    Picture p(s.width, s.height);
    panel(p, 0, 0, s.width, s.height + 2, ramp, ground(ramp, s.frame > 2));
    p.rect(3, 2, 74, 8, night1);  // the shields of two members; a dash stands where Dereze is missing
    p.rect(52, 6, 12, 1, night3);
    return p;
}
Picture draw_shield_box(const Sprite& s) {
    Picture p(s.width, s.height);
    const bool second = s.frame % 2;
    p.rect(0, 0, s.width, 8, night1);
    if (!second)
        p.rows(1, 1, "LLLmmmm\nLwwmmmm\nLwmmmdd\n.Lmmdd.\n..mmd..\n...d...",
               {{'L', blue5}, {'w', blue5}, {'m', blue4}, {'d', blue3}});
    if (second) p.rect(0, 1, 1, 6, night3);
    p.write(second ? 14 : 20, 2, "/", night5);
    return p;
}
Picture draw_stats(const Sprite& s) {
    // Each pair of frames is the heroine's half and Dereze's half, in the colour of the side whose turn it is.
    constexpr Owner whose[] = {of_heroine, of_dereze, of_enemy, of_enemy, of_dereze, of_dereze, of_heroine, of_dereze};
    const bool dereze = s.frame % 2;
    const Ramp ramp = owners[whose[s.frame]];
    Picture p(s.width, s.height);
    const int top = 3;  // px by which the heads rise above the strip
    p.rect(0, top, s.width, s.height - top, night1);
    sheet(p, 0, top + 1, s.width, s.height - top - 1, ground(ramp, s.frame > 5));
    p.rect(0, top + 1, s.width, 1, of(ramp, 4));
    p.rect(dereze ? 80 : 0, top + 1, 40, 1, of(ramp, 5));
    p.rect(0, s.height - 3, s.width, 1, of(ramp, 2));
    p.rect(0, s.height - 2, s.width, 2, night1);
    const Picture who = face(dereze);
    p.paste(who, dereze ? s.width - 19 : 4, s.height - 3 - who.height);
    return p;
}
Picture draw_hp_row(const Sprite& s) {
    Picture p(s.width, s.height);
    const bool late = s.frame > 1, highlight = s.frame % 2;
    for (int y = 0; y < s.height; ++y) {
        const int in = std::max(0, 5 - y / 2 * 2);
        if (!highlight) p.rect(in, y, s.width - in, 1, night1);
        if (y % 8 == 0) continue;  // a dark line above and below the words
        p.rect(in + 2, y, s.width - in - 3, 1, highlight ? earth2 : late ? violet2 : red2);
        if (!highlight) p.dot(in + 1, y, red3);
    }
    return p;
}

// ---- Meters ----
void meter_frame(Picture& p, bool right, Ramp ramp) {
    if (right)
        panel(p, 0, 0, p.width + 4, p.height, ramp);
    else
        panel(p, -4, 0, p.width + 4, p.height, ramp);
}
Picture draw_meter(const Sprite& s) {
    Picture p(s.width, s.height);
    meter_frame(p, false, Ramp::gold);
    bar_slot(p, 25, s.y - 2, 50);
    return p;
}
// Frame 0: Dereze's meter, 1: a box for the number of turns that his phase still lasts.
Picture draw_dereze_meter(const Sprite& s) {
    Picture p(s.width, s.height);
    meter_frame(p, true, Ramp::red);
    if (s.frame == 0) bar_slot(p, 5, s.y - 2, 50);
    if (s.frame == 1) p.rect(68, 2, 10, s.height - 4, night1);
    return p;
}
Picture draw_meter_bar(const Sprite& s) {
    Picture p(s.width, s.height);
    bar(p, 0, 0, s.width, s.says("anti") ? Ramp::red : s.says("exp") ? Ramp::teal : Ramp::gold);
    return p;
}
Picture draw_meter_cover(const Sprite& s) {
    Picture p(s.width, s.height, night3);
    return p;
}

// ---- Lists of skills and items that slide in ----
Picture draw_active_skills(const Sprite& s) {
    const Ramp ramp = owners[s.frame % 2];
    Picture p(s.width, s.height);
    headed_sheet(p, s.height, ramp);
    head_band(p, 0, 0, s.width, 26, ramp);
    plate(p, 12, 9, 84, 13);
    p.paste(head(s.frame % 2), 7, 6);
    tray(p, 15, 34, 46, 42);
    constexpr int face = 65, wide = 62, high = 41;  // whose skills they are
    tray(p, face, 34, wide, high + 1);
    rays(p, face + 1, 35, wide - 2, high, ramp, 14);
    p.paste(cut(sprite_art(s.frame % 2 ? "dereze_mug" : "zorar_mug"), 2, 15, wide - 2, high), face + 1, 35);
    tray(p, 131, 34, 186, 42);
    cells(p, 135, 39, 10, 2, 18, 18);
    rule(p, 4, 87, 312);
    p.rect(0, s.height - 2, s.width, 1, of(ramp, 2));
    p.rect(0, s.height - 1, s.width, 1, night1);
    return p;
}
void bag(Picture& p, int x, int y) {
    Drawing d(64, 56, {32, 52});
    d.part(earth2,
           limb({{-20, -28, 2.6}, {-17, -40, 2.6}, {-8, -46, 2.6}, {8, -46, 2.6}, {17, -40, 2.6}, {20, -28, 2.6}}));
    d.part(violet4, polygon({{-11, -30}, {-8, -42}, {-3, -43}, {-3, -28}}));
    d.part(steel4, box(2, -40, 9, -28));
    d.part(green4, box(4, -36, 7, -34));
    d.part(earth3, smooth({{-26, -30}, {-28, -8}, {-24, -1}, {24, -1}, {28, -8}, {26, -30}}));
    d.part(earth4, polygon({{-26, -32}, {26, -32}, {25, -18}, {12, -13}, {-12, -13}, {-25, -18}}));
    d.part(gold4, smooth({{-3, -18}, {3, -18}, {4, -10}, {0, -5}, {-4, -10}}));
    d.part(red4, box(12, -10, 20, -4));
    p.paste(d.finish(), x, y);
}
Picture draw_items(const Sprite& s) {
    const Ramp ramp = owners[s.frame % 2];
    const bool equipment = !s.name.ends_with("_battle");
    Picture p(s.width, s.height);
    if (equipment)
        p = hanging_page(s.width, s.height, ramp);
    else
        headed_sheet(p, s.height, ramp);
    p.rect(105, 0, 1, 26, night1);
    head_band(p, 106, 0, s.width - 106, 26, ramp);
    plate(p, 130, 9, 60, 13);
    rule(p, 0, 25, 105);
    const int rows = equipment ? 5 : 4;
    tray(p, 90, 28, 227, rows * 21 + (equipment ? 0 : 2));
    if (equipment) {
        p.rect(91, 113, 226, 1, of(ramp, 4));
        p.rect(91, 114, 226, 20, of(ramp, 1));
    }
    cells(p, 95, 34, 10, rows, 22, 21);
    if (equipment) {
        bag(p, 12, 88);
        return p;
    }
    p.rect(0, s.height - 2, s.width, 1, of(ramp, 2));
    p.rect(0, s.height - 1, s.width, 1, night1);
    return p;
}
Picture draw_item_box(const Sprite& s) {  // a frame for each question: for whom? are you sure? put it on? take it off?
    constexpr Ramp rims[] = {Ramp::teal, Ramp::gold, Ramp::green, Ramp::red};
    Picture p(s.width, s.height);
    panel(p, 1, 6, 88, 50, rims[s.frame % 4]);
    rule(p, 8, 23, 74);
    return p;
}

// ---- Support cards ----
void cards(Picture& p, int x, int y) {
    constexpr Ramp backs[] = {Ramp::blue, Ramp::violet, Ramp::teal};
    Drawing d(40, 32, {20, 18});
    for (int i = 0; i < 3; ++i) {
        const double turn = -38 + 30 * i;
        const Point at{-6.0 + 5 * i, 0};
        d.part(of(backs[i], 4), box(-6, -10, 6, 9).turned(turn, {0, 9}).moved(at.x, at.y));
        d.part(i == 2 ? gold4 : of(backs[i], 5), box(-3.4, -7, 3.4, 6).turned(turn, {0, 9}).moved(at.x, at.y));
    }
    p.paste(d.finish(), x, y);
}
Picture draw_support(const Sprite& s) {
    Picture p(s.width, s.height);
    panel(p, 0, 0, s.width + 4, s.height, Ramp::gold);
    cards(p, 8, 8);
    for (int k = 0; k < 4; ++k) {
        p.rect(56 + 18 * k, 17, 18, 18, night1);
        p.rect(57 + 18 * k, 18, 16, 16, night2);
    }
    Picture none(9, 9);
    put_sign(none, 0, 0, Sign::cross, night5, night5);
    p.paste(none, 114, 22);
    rule(p, 7, 38, 124);
    tray(p, 131, 2, 54, 38);
    stripes(p, 132, 3, 52, 36, Ramp::night);
    return p;
}
// Marks the support card that is already taken, while the tactics ring lets the player take a second one.
Picture draw_tactics(const Sprite& s) {
    Picture p(s.width, s.height);
    const int x = 56 + 18 * (s.frame % 3), lock = 32;  // y of the lock; higher up it would lie under the title
    p.frame(x - 1, 16, 20, 20, gold4);
    p.rect(x + 5, lock, 8, 6, night1);
    p.rect(x + 6, lock + 1, 6, 4, gold4);
    p.rect(x + 6, lock + 1, 6, 1, gold5);
    p.rect(x + 8, lock + 2, 2, 2, night1);
    return p;
}
Picture draw_lock_on(const Sprite& s) {  // asks which member all enemies shall attack
    Picture p(s.width, s.height);
    panel(p, 0, 0, s.width, s.height, Ramp::red);
    for (int i = 0; i < 2; ++i) {
        const int x = s.width / 2 - 38 + 40 * i;
        if (i == s.frame % 2)
            chosen(p, x, 8, 36, 32);
        else
            panel(p, x, 8, 36, 32, Ramp::night, night1);
        const Picture who = head(i, !i);
        p.paste(who, x + 18 - who.width / 2, 32 - who.height);
    }
    return p;
}
Picture draw_backdrop(const Sprite& s) {
    const Ramp ramp = owners[s.frame % 2];
    Picture p(s.width, s.height);
    panel(p, 0, 0, s.width, s.height, ramp, ground(ramp, s.frame > 1));
    tray(p, 6, 6, 40, 40);
    rays(p, 7, 7, 38, 38, Ramp::night, 12, 1);
    return p;
}
Picture draw_action_art(const Sprite& s) {  // shown in place of a skill's picture: for charging and for a combo
    Picture p(s.width, s.height);
    const bool charge = s.says("charge");
    rays(p, 0, 0, s.width, s.height, charge ? Ramp::violet : Ramp::gold, 14);
    Drawing d(s.width, s.height, {s.width / 2.0, s.height / 2.0});
    if (charge) {
        d.part(violet3, ellipse(0, 0, 15, 15));
        d.part(violet4, ellipse(0, 0, 10.5, 10.5));
        draw_thing(d, 0, 0, Sign::bolt, gold4, 0.85);
    } else {
        for (int i : {-1, 1}) draw_thing(d, 20.0 * i, 3, i < 0 ? Sign::fist : Sign::flame, i < 0 ? teal4 : red4, 0.6);
        draw_thing(d, 0, 0, Sign::star, gold4, 0.95);
    }
    p.paste(d.finish(), 0, 0);
    p.frame(0, 0, s.width, s.height, charge ? violet4 : gold4);
    return p;
}

// ---- Prompts ----
Picture draw_prompt(const Sprite& s) {  // the strip behind a button's word: a frame for each word
    constexpr int widths[] = {35, 66, 40, 40, 40, 57, 40, 38, 40, 40, 40, 40, 33, 38};
    constexpr int combo = 7, phase = 13;
    Picture p(s.width, s.height);
    prompt_plate(p, 0, 0, widths[s.frame % 14] + 2, s.frame == combo ? gold2 : s.frame == phase ? red2 : teal2);
    return p;
}
Picture draw_button(const Sprite& s) {
    Picture p(s.width, s.height);
    p.paste(button(s.frame), 0, 0);
    return p;
}
Picture draw_status(const Sprite& s) {
    // For each frame, the lasting effects from the bottom up: 1 vital aura, 2 crimson aura, 3 regrowth.
    constexpr int sets[][3] = {{1, 0, 0}, {2, 0, 0}, {3, 0, 0}, {1, 2, 0}, {1, 3, 0}, {2, 3, 0}, {1, 2, 3}};
    constexpr Sign signs[] = {Sign::heart, Sign::drop, Sign::shield};
    constexpr Colour colours[] = {green4, red4, blue4};
    Picture p(s.width, s.height);
    const int* set = sets[s.frame % 7];
    int count = 0;
    for (int row = 0; row < 3; ++row)
        if (set[row]) ++count;
    p.rect(0, s.height - 9 * count - 3, s.width, 9 * count + 3, night1);
    p.rect(0, s.height - 9 * count - 2, s.width - 1, 9 * count + 1, night2);
    for (int row = 0; row < count; ++row) {
        const int y = s.height - 10 - 9 * row, kind = set[row] - 1;
        Picture icon(9, 9);
        put_sign(icon, 0, 0, signs[kind], colours[kind], lighter(colours[kind]));
        p.paste(cut(icon, 0, 0, 9, 8), 1, y);
    }
    return p;
}

// ---- Special abilities of enemies ----
constexpr Sign abilities[] = {Sign::shield, Sign::heart, Sign::bomb};  // undying, regrowth, sabotage
constexpr Ramp ability_ramps[] = {Ramp::gold, Ramp::violet, Ramp::red};
Picture draw_ability_tag(const Sprite& s) {
    Picture p(s.width, s.height);
    // Without an edge, because the words are as high as the tag.
    p.rect(0, 0, s.width, s.height - 2, of(ability_ramps[s.frame % 3], 0));
    put_sign(p, 1, 0, abilities[s.frame % 3], of(ability_ramps[s.frame % 3], 4));
    return p;
}
Picture draw_ability_prompt(const Sprite& s) {
    Picture p(s.width, s.height);
    panel(p, 0, 0, s.width + 4, s.height, Ramp::steel);
    return p;
}
Picture draw_ability_section(const Sprite& s) {  // frame 0: none, 1: sabotage, 2: regrowth, 3: undying
    Picture p(s.width, s.height);
    if (s.frame > 0) panel(p, 0, 0, s.width, s.height, ability_ramps[(3 - s.frame) % 3]);
    return p;
}

// ---- Victory ----
Picture draw_victory(const Sprite& s) {
    Picture p(s.width, s.height);
    sheet(p, 0, 25, s.width, 68, Ramp::gold);
    p.rect(125, 93, s.width - 125, 25, night2);
    stripes(p, 0, 0, s.width, 25, Ramp::gold);
    p.rect(0, 25, s.width, 1, gold3);
    p.rect(0, 26, s.width, 1, night1);
    rays(p, 0, 27, 124, 64, Ramp::earth, 16);  // behind the medal
    p.rect(124, 27, 1, 64, night1);
    p.rect(125, 27, 1, 64, gold2);
    // The panel ends higher on the left, so that one sees the winner there.
    p.rect(0, 91, 126, 1, gold2);
    p.rect(0, 92, 126, 1, night1);
    p.rect(125, 91, 1, 27, gold4);
    p.rect(124, 92, 1, 27, night1);
    p.rect(126, 117, s.width - 126, 1, gold2);
    p.rect(125, 118, s.width - 125, 1, night1);
    constexpr int sizes[] = {4, 5, 6, 8, 6, 5, 4};
    for (int i = 0; i < 7; ++i) {
        Drawing d(20, 20, {10, 10});
        d.part(gold4, star(0, 0, sizes[i], sizes[i] * 0.45, 5));
        p.paste(d.finish(), 154 + 22 * i, 1);
    }
    for (int i = 0; i < 3; ++i) {  // small ones of what the cards show
        Drawing d(14, 14, {7, 7});
        if (i == 0) {
            d.part(gold4, polygon({{0, -5}, {4.5, -2}, {4.5, 2}, {0, 5}, {-4.5, 2}, {-4.5, -2}}));
            d.bar(0, -2, 1, 4, gold2);
        } else if (i == 1) {
            draw_thing(d, 0, 0, Sign::star, red4, 0.29);
        } else {
            d.part(flat(teal4), polygon({{0, -6}, {4, 0}, {0, 6}, {-4, 0}}));
            d.part(inside(flat(teal5)), polygon({{0, -6}, {1, -1}, {-4, 0}}));
            d.part(inside(flat(teal3)), polygon({{0, 6}, {4, 0}, {1, -1}}));
        }
        p.paste(d.finish(), 167, 78 + 12 * i);
        if (i) rule(p, 134, 79 + 12 * i, 180);
    }
    return p;
}
Picture title(std::u32string_view text, int width, int height, int x, int y) {
    Picture p(width, height);
    Picture word(width, height);
    word.paste(lettering(text, Face::heading, steel5, gold5, gold4, 2), x, y);
    Picture below = word;
    for (Colour& c : below.pixels)
        if (c) c = red2;
    p.paste(below, 0, 1);
    p.paste(word, 0, 0);
    outline(p);
    outline(p);
    return p;
}
Picture draw_victory_title(const Sprite& s) {
    constexpr std::u32string_view words[] = {U"Victory", U"Victoria", U"Vitória"};
    if (s.frame < 3) return title(words[s.frame], s.width, s.height, 16, -4);
    Picture p(s.width, s.height);
    Picture word(90, 20);
    write(word, 2, 6, U"しょうり", Face::battle, gold5);
    p.paste(word, 22, 0);
    return p;
}
Picture draw_reward(const Sprite& s) {
    constexpr Ramp ramps[] = {Ramp::gold, Ramp::violet, Ramp::red};
    const int kind = s.frame % 3;
    const bool boss = s.frame > 2;
    Picture p(s.width, s.height);
    panel(p, 0, 0, s.width, s.height, ramps[kind]);
    rays(p, 2, 2, s.width - 4, s.height - 4, ramps[kind], boss ? 12 : 8);
    Drawing d(s.width, s.height, {s.width / 2.0, s.height / 2.0});
    const auto coin = [&](double x, double y) {
        const auto side = [&](double size) {
            return polygon({{0, -9}, {8, -4}, {8, 4}, {0, 9}, {-8, 4}, {-8, -4}}).scaled(size, size).moved(x, y);
        };
        d.part(gold4, side(1));
        d.part(inside(flat(gold5)), side(0.66));
        d.part(inside(flat(gold3)), side(0.5));
        d.part(inside(flat(gold5)), box(x - 0.8, y - 3, x + 0.8, y + 3));
    };
    if (kind == 0) {
        if (boss)
            for (const int side : {-1, 1}) coin(13 * side, -5);
        coin(0, -7);
        for (const int side : {-1, 1}) coin(9 * side, 7);
    } else if (kind == 1) {
        const auto gem = [&](double x, double y, double size) {
            const auto at = [&](Shape shape) { return shape.scaled(size, size).moved(x, y); };
            d.part(flat(teal4), at(polygon({{0, -12}, {8, 0}, {0, 12}, {-8, 0}})));
            d.part(inside(flat(teal5)), at(polygon({{0, -12}, {2, -2}, {-8, 0}})));
            d.part(inside(flat(teal3)), at(polygon({{0, 12}, {8, 0}, {2, -2}})));
        };
        if (boss) {
            gem(-13, 4, 0.7);
            gem(13, 4, 0.7);
        }
        gem(0, 0, boss ? 1.2 : 1);
    } else {
        if (boss) {
            draw_thing(d, -13, 6, Sign::star, red4, 0.45);
            draw_thing(d, 13, 6, Sign::star, red4, 0.45);
        }
        draw_thing(d, 0, 0, Sign::star, red4, boss ? 0.95 : 0.85);
        d.part(gold4, ellipse(0, 1, 3.4, 3.4));
    }
    p.paste(d.finish(), 0, 0);
    return p;
}
Picture draw_reveal(const Sprite& s) {  // the face-down card over a reward turns, flashes and disappears
    Picture p(s.width, s.height);
    const int half = s.frame == 0 ? s.width / 2 : std::max(0, s.width / 2 - 4 * s.frame);
    if (half > 2) {
        const int x = s.width / 2 - half, w = 2 * half;
        panel(p, x, 0, w, s.height, Ramp::steel);
        if (w > 6) stripes(p, x + 2, 2, w - 4, s.height - 4, s.frame ? Ramp::steel : Ramp::blue);
        if (s.frame < 3) {
            Drawing d(s.width, s.height, {s.width / 2.0, s.height / 2.0});
            d.part(gold4, ellipse(0, 0, 12.0 * half * 2 / s.width, 12));
            p.paste(d.finish(), 0, 0);
            if (s.frame == 0) centred(p, s.width / 2, s.height / 2 - 3, U"?", Face::heading, night1);
        }
    }
    if (s.frame > 3) {
        Drawing d(s.width, s.height, {s.width / 2.0, s.height / 2.0});
        const double far = 4.0 * (s.frame - 2);
        for (int i = 0; i < 8; ++i)
            d.part(bright(gold5), star(0, -far, 3.4 - (s.frame - 4) * 0.35, 1, 4).turned(45 * i));
        p.paste(d.finish(), 0, 0);
    }
    return p;
}
Picture draw_rank(const Sprite& s) {
    constexpr Colour metals[] = {gold4, steel4, earth4, night5};
    const Colour c = metals[s.frame % 4];
    Picture p(s.width, s.height);
    Drawing d(s.width, 38, {s.width / 2.0, 18});
    if (s.frame < 3)
        for (int i = 0; i < 6 - s.frame; ++i) {
            const double turn = 28.0 * i;
            d.pair(green4, ellipse(19 - 0.5 * (i - 2) * (i - 2), 14 - 5.6 * i, 1.7, 4, 70 - turn * 0.55));
        }
    d.part(c, polygon({{-12, -10}, {0, -16}, {12, -10}, {12, 5}, {0, 16}, {-12, 5}}));
    d.part(steel5, star(0, 0, 8, 3.6, 5));
    p.paste(d.finish(), 0, 0);
    return p;
}
Picture draw_exp(const Sprite& s) {
    Picture p(s.width, s.height);
    panel(p, -4, 0, 77, s.height, Ramp::teal);
    p.write(5, 4, "EXP", teal4);
    bar_slot(p, 21, 4, 48);
    if (s.frame == 1) {  // Dereze is in the party
        panel(p, 240, 0, 84, s.height, Ramp::violet);
        bar_slot(p, 259, 4, 48);
        p.write(245, 4, "EXP", violet5);
    }
    return p;
}
Picture draw_damage_back(const Sprite& s) {  // behind the sum of all hits; its left edge is torn off, as by a blow
    Picture p(s.width, s.height);
    rays(p, 0, 0, s.width, s.height, Ramp::red, 14);
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            constexpr Colour strokes[] = {night1, gold4, gold5, night1, clear, clear, night1, red4, red4};
            const int far = x - (s.height - y) / 3;
            const bool rim = y == 0 || y == s.height - 1, lit = y == 1 || y == s.height - 2;
            p.dot(x, y,
                  far < 0                         ? clear
                  : far < int(std::size(strokes)) ? (rim && strokes[far] ? night1 : strokes[far])
                  : rim                           ? night1
                  : lit                           ? red3
                                                  : dim(p.at(x, y), 0.8 - 0.5 * y / s.height));
        }
    return p;
}
Picture draw_crossfire(const Sprite& s) {
    Picture p(s.width, s.height);
    panel(p, 0, 0, s.width, s.height, Ramp::gold);
    put_sign(p, s.width - 13, 4, Sign::cross, red4, gold5);
    return p;
}

const Family battle_panels({
    {"spr_battle_hud_phase", draw_phase},
    {"spr_turns_meter", draw_turns},
    {"spr_hud_menu_buttons", draw_command},
    {"spr_hud_chosen_row", draw_chosen_row},
    {"spr_hud_menu_buttons_icons", draw_command_icon},
    {"spr_menu_hud_codex_battle", draw_battle_codex},
    {"spr_hud_selection_arrow", draw_selection_arrow},
    {"spr_player_selector*", draw_selector},
    {"spr_main_cursor", draw_cursor},
    {"spr_battle_hud_shields", draw_strip_middle},
    {"spr_battle_hud_actual_shields", draw_shield_box},
    {"spr_battle_hud_char_stats", draw_stats},
    {"spr_battle_murk_hp*", draw_hp_row},
    {"spr_tavi_meter_blank", draw_meter},
    {"spr_anti_meter_blank", draw_dereze_meter},
    {"spr_tavi_meter_bar", draw_meter_bar},
    {"spr_anti_meter_bar", draw_meter_bar},
    {"spr_battle_hud_exp_bar", draw_meter_bar},
    {"spr_tavi_meter_black", draw_meter_cover},
    {"spr_battle_hud_active_skills", draw_active_skills},
    {"spr_battle_hud_items*", draw_items},
    {"spr_item_hud_selections", draw_item_box},
    {"spr_battle_hud_support_skills_blank", draw_support},
    {"spr_tactics_ui", draw_tactics},
    {"spr_lockon_select_blank", draw_lock_on},
    {"spr_battle_hud_skill_backdrop", draw_backdrop},
    {"spr_charge_art", draw_action_art},
    {"spr_tavi_combo_skill_art", draw_action_art},
    {"spr_prompts", draw_prompt},
    {"spr_game_buttons", draw_button},
    {"spr_player_indicators_zorar", draw_status},
    {"spr_database_abilities", draw_ability_tag},
    {"spr_database_abilities_prompt", draw_ability_prompt},
    {"spr_ability_menu", draw_ability_section},
    {"spr_battle_hud_victory", draw_victory},
    {"spr_battle_hud_victory_text", draw_victory_title},
    {"spr_battle_victory_rewards", draw_reward},
    {"spr_battle_victory_reveal", draw_reveal},
    {"spr_battle_victory_rank", draw_rank},
    {"spr_exp_battle", draw_exp},
    {"spr_damage_bg", draw_damage_back},
    {"spr_crossfire*", draw_crossfire},
});
}
