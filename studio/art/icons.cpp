// Icons of items, skills and support cards.
#include "icons.h"
#include "panels.h"
#include "registry.h"
#include "things_pickups.h"

namespace {
// ---- Items ----
void bottle(Picture& p, Colour fluid, Sign sign, Colour cork) {
    constexpr std::string_view glass =
        "....oooooooo....\n....okkkkkko....\n....oowwwwoo....\n.....owLlwo.....\n.....owLlwo.....\n....oowLlwoo....\n"
        "....oLLmmdo.....\n...oLLmmmddo....\n..oLLmmmmmddo...\n..oLmmmmmmddo...\n.oLLmmmmmmmddo..\n.oLmmmmmmmmddo..\n"
        ".oLmmmmmmmdddo..\n.oommmmmmdddoo..\n..oodddddddoo...\n...oooooooo.....";
    p.rows(0, 0, glass,
           {{'o', night1},
            {'k', cork},
            {'w', lighter(fluid)},
            {'L', lighter(fluid)},
            {'l', fluid},
            {'m', fluid},
            {'d', lighter(fluid, -1)}});
    Picture mark(9, 9);
    put_sign(mark, 0, 0, sign, steel5);
    for (int y = 0; y < 9; y += 2)
        for (int x = 0; x < 9; x += 2)
            if (mark.at(x, y)) p.dot(5 + x / 2, 9 + y / 2, steel5);
}
void great_flask(Picture& p, Colour fluid, Sign sign) {
    bottle(p, fluid, sign, gold4);
    p.rect(5, 1, 3, 1, gold5);
}
void tag(Picture& p, Colour c, Sign sign) {  // key items: a sign on a wooden tag
    p.rect(1, 1, 14, 14, night1);
    p.rect(2, 2, 12, 12, earth4);
    p.rect(2, 2, 12, 1, earth5);
    p.rect(2, 2, 1, 12, earth5);
    p.rect(13, 3, 1, 11, earth2);
    p.rect(3, 13, 11, 1, earth2);
    p.rect(4, 4, 9, 9, earth2);
    p.rect(2, 2, 3, 3, earth4);
    p.rect(2, 2, 2, 2, night1);
    p.dot(1, 1, clear);
    p.dot(14, 1, clear);
    p.dot(1, 14, clear);
    p.dot(14, 14, clear);
    put_sign(p, 4, 4, sign, c, lighter(c));
}
void cup(Picture& p, Colour c, Sign) {
    p.rows(0, 0,
           "..oooooooooooo..\n"
           "oooLLLLmmmmdoooo\n"
           "oLoLLLmmmmmdoomo\n"
           "oLoLLmmmmmmdoomo\n"
           "oLoLLmmmmmddoomo\n"
           ".oLoLmmmmmdoomo.\n"
           "..oooLmmmdooo...\n"
           "....oLmmmdo.....\n"
           ".....oLmdo......\n"
           "......omo.......\n"
           "......omo.......\n"
           ".....oLmdo......\n"
           "....oooooooo....\n"
           "...oLLLmmmddo...\n"
           "...ommmmmdddo...\n"
           "...ooooooooo....",
           {{'o', night1}, {'L', lighter(c)}, {'m', c}, {'d', lighter(c, -1)}});
    p.rect(6, 2, 2, 4, lighter(c, 2));
}
void band(Picture& p, Colour c, Sign sign) {  // equipment: a sign inside a ring
    for (int y = 0; y < 16; ++y)
        for (int x = 0; x < 16; ++x) {
            const double far = (x - 7.5) * (x - 7.5) + (y - 7.5) * (y - 7.5);
            if (far > 66) continue;
            const int light = x + y < 11 ? 1 : x + y > 19 ? -1 : 0;
            p.dot(x, y, far > 52 ? night1 : far > 34 ? lighter(c, light) : night2);
        }
    put_sign(p, 4, 4, sign, c, lighter(c));
}
void ship_engine(Picture& p, Colour c, Sign) {
    Drawing d(16, 16, {8, 8});
    d.part(bright(gold4), polygon({{-3, 4}, {3, 4}, {0, 8}}));
    d.part(lighter(c, -2), polygon({{-2, 1}, {2, 1}, {5, 5}, {-5, 5}}));
    d.part(c, smooth({{-3, -7}, {3, -7}, {5, -3}, {4, 2}, {-4, 2}, {-5, -3}}));
    d.bar(-2, -6, 4, 2, night1);
    d.bar(-4, -2, 8, 2, red4);
    p.paste(d.finish(), 0, 0);
}
void ship_wings(Picture& p, Colour c, Sign) {
    Drawing d(16, 16, {8, 8});
    d.pair(c, polygon({{1, -3}, {7, 3}, {7, 6}, {1, 3}}));
    d.part(red4, limb({{0, -5, 1.6}, {0, 4, 1.6}}));
    p.paste(d.finish(), 0, 0);
}
void ship_tail(Picture& p, Colour c, Sign) {
    Drawing d(16, 16, {8, 8});
    d.pair(c, polygon({{0, 0}, {7, 4}, {7, 7}, {0, 5}}));
    d.part(c, limb({{0, -6, 1}, {0, 5, 1.8}}));
    d.part(red4, limb({{0, 1, 0.8}, {0, 6, 0.8}}));
    p.paste(d.finish(), 0, 0);
}
void anticore(Picture& p, Colour c, Sign) {
    p.rows(0, 0,
           "\n"
           ".....oooooo\n"
           "...ooLLLmmmoo\n"
           "..oLLwLLmmmmo.o\n"
           "..oLwwwLmmmmoogo\n"
           "..oLLwLLmmmmoggo\n"
           "..oLLLLmmmmogggo\n"
           "..oLLmmmmooggoo\n"
           "..ommmoogggggo\n"
           ".oooogggggoodo\n"
           "oggggggoodddo\n"
           "oggggoodddddo\n"
           ".oooommddddo\n"
           "....oodddoo\n"
           "......ooo",
           {{'o', night1}, {'L', lighter(c)}, {'m', c}, {'d', lighter(c, -1)}, {'w', steel5}, {'g', gold4}});
}
void thing(Picture& p, Colour c, Sign sign) {
    Drawing d(16, 16, {8, 8});
    draw_thing(d, 0, 0, sign, c, 0.41);
    p.paste(d.finish(), 0, 0);
}
// A plain square, which nobody sees, because the game draws the skill's own icon over it.
void covered(Picture& p, Colour c, Sign) { p.rect(4, 4, 8, 8, c); }

struct Icon {
    void (*draw)(Picture&, Colour, Sign) = nullptr;
    Colour colour = clear;
    Sign sign = Sign::star;
    const char* found = nullptr;  // if set, the icon shows this thing as it lies in a room; other members are unused
};
// One icon for each frame of the sprite "spr_items", in their order.
constexpr Icon items[] = {
    {.found = "energ"},
    {.found = "super_energ"},
    {.found = "hyper_energ"},
    {.found = "master_energ"},
    {.found = "legend_energ"},
    {.found = "soul_saver"},
    {.found = "battle_mint"},
    {.found = "sour_candy"},
    {.found = "gumdrop"},
    {.found = "cheesecake_bar"},
    {.found = "revival_fluid"},
    {.found = "elixir"},
    {.found = "holo_fluid"},
    {.found = "skill_booster"},
    {.found = "HP_booster"},
    {.found = "shield_booster"},
    {tag, steel4, Sign::star},  // ranger's pass
    {anticore, teal4},
    {tag, gold4, Sign::key},       // storage key
    {tag, blue4, Sign::moon},      // moon panel
    {tag, teal4, Sign::wing},      // jet suit
    {tag, violet4, Sign::ring},    // lens
    {tag, gold4, Sign::coin},      // badge
    {tag, gold4, Sign::bolt},      // coil
    {tag, steel4, Sign::wing},     // ship album
    {tag, earth4, Sign::down},     // crate
    {tag, blue4, Sign::star},      // star chart
    {tag, red4, Sign::key},        // mine key
    {tag, red4, Sign::heart},      // love letter
    {tag, violet4, Sign::spiral},  // network pass
    {band, teal4, Sign::shield},   // barrier ring
    {band, violet4, Sign::down},   // thrift ring
    {band, gold4, Sign::eye},      // tactics ring
    {band, violet4, Sign::drop},   // spirit ring
    {band, green4, Sign::heart},   // life ring
    {band, blue4, Sign::claws},    // thorn ring
    {band, gold4, Sign::bolt},     // spark ring
    {band, earth4, Sign::cross},   // freedom ring
    {band, red4, Sign::fist},      // combo ring
    {band, red4, Sign::skull},     // crimson ring
    {ship_engine, steel4},
    {ship_wings, steel4},
    {ship_tail, steel4},
    {covered, night1},  // a skill that a shop sells
    {thing, gold3, Sign::coin},
    {thing, blue4, Sign::drop},
    {thing, red4, Sign::star},  // skill points
    {thing, red3, Sign::heart},
    {thing, gold3, Sign::key},
    {thing, teal3, Sign::clock},
    {.found = "ez_stun"},
    {.found = "ez_burn"},
    {.found = "ez_meter"},
    {great_flask, green3, Sign::plus},  // panacea
    {.found = "super_elixir"},
    {great_flask, red3, Sign::heart},  // second wind
    {cup, earth4, Sign::star},         // the Ener-G cup
    {cup, steel4, Sign::star},         // the beach cup
    {cup, gold4, Sign::star},          // the rivals' cup
    {cup, violet4, Sign::star},        // the star cup
};
}

Picture item_icon(int number) {
    const Icon& icon = items[number];
    if (icon.found) return as_it_lies(icon.found);
    Picture p(16, 16);
    icon.draw(p, icon.colour, icon.sign);
    return p;
}

namespace {
Picture draw_item(const Sprite& s) {
    Picture p(s.width, s.height);
    p.paste(item_icon(s.frame), 2, 2);
    return p;
}

// ---- Skills ----
void pips(Picture& p, int middle, int y, int count) {
    for (int i = 0; i < count; ++i) p.dot(middle - count + 1 + 2 * i, y, gold5);
}
// Whether the pixel (x, y) of a small card is coloured. The heroine's cards are square,
// Dereze's have cut corners, support cards are round, red ones stand on a corner. The pixel
// column at the right stays free, because a name may follow.
bool covers(int skill, int x, int y) {
    constexpr int last = 14, middle = 7;
    const int across = std::abs(x - middle), down = std::abs(y - middle);
    if (x < 0 || y < 0 || x > last || y > last) return false;
    if (skill < first_of_dereze) return true;
    if (skill < first_support) return x + y >= 4 && x + y <= 24 && std::abs(x - y) <= 12;
    if (skill < first_red) return across * across + down * down <= 54;
    return across + down <= 8;
}
Picture small_card(int skill, int level) {
    const Emblem e = emblem(skill);
    const bool pale = e.ramp == Ramp::steel;
    Picture p(16, 16);
    for (int y = 0; y < 16; ++y)
        for (int x = 0; x < 16; ++x) {
            if (!covers(skill, x, y)) continue;
            const bool top = !covers(skill, x, y - 1) || !covers(skill, x - 1, y);
            const bool bottom = !covers(skill, x, y + 1) || !covers(skill, x + 1, y);
            p.dot(x, y, top ? of(e.ramp, pale ? 3 : 4) : bottom ? of(e.ramp, 1) : pale ? night2 : of(e.ramp, 2));
        }
    const bool red = skill >= first_red;
    put_sign(p, 4, red ? 4 : 3, e.sign, of(e.ramp, pale ? 3 : 5));
    if (!red) pips(p, 7, 13, level);
    return p;
}
// A sprite of active skills has 80 frames for each member: the twenty skills at level 1, then at level 2 and so on.
// Support cards have a sprite for each level.
int skill_of(int frame) { return frame % 20 + (frame < 80 ? 0 : first_of_dereze); }
int level_of(int frame) { return frame / 20 % 4 + 1; }
Picture draw_active_icon(const Sprite& s) { return small_card(skill_of(s.frame), level_of(s.frame)); }
Picture draw_support_icon(const Sprite& s) { return small_card(first_support + s.frame, s.number()); }

Picture large_card(int skill, int level, int w, int h) {
    const Emblem e = emblem(skill);
    const Ramp behind = e.ramp == Ramp::steel ? Ramp::night : e.ramp;
    Picture p(w, h);
    rays(p, 0, 0, w, h, behind, 10 + 2 * (skill % 3));
    // From level 2 on the middle is lighter.
    if (level > 1) {
        const double size = 9 + 2.2 * level;
        for (int y = 0; y < h; ++y)
            for (int x = 0; x < w; ++x) {
                const double dx = (x + 0.5 - w / 2.0) / 1.35, dy = y + 0.5 - h / 2.0;
                if (dx * dx + dy * dy < size * size) p.dot(x, y, lighter(p.at(x, y)));
            }
    }
    Drawing d(w, h, {w / 2.0, h / 2.0});
    draw_thing(d, 0, 0, e.sign,
               of(e.ramp, e.ramp == Ramp::steel ? 4
                          : skill >= first_red  ? 4
                                                : 3 + (skill % 2)),
               h / 40.0);
    p.paste(d.finish(), 0, 0);
    p.rect(0, 0, w, 1, of(e.ramp, 4));
    p.rect(0, 0, 1, h, of(e.ramp, 4));
    p.rect(0, h - 1, w, 1, of(e.ramp, 2));
    p.rect(w - 1, 0, 1, h, of(e.ramp, 2));
    if (skill < first_red)
        for (int i = 0; i < level; ++i) {
            p.rect(4 + 4 * i, h - 6, 3, 3, night1);
            p.rect(4 + 4 * i, h - 6, 2, 2, gold4);
            p.dot(4 + 4 * i, h - 6, gold5);
        }
    return p;
}
Picture draw_active_picture(const Sprite& s) {
    return large_card(skill_of(s.frame), level_of(s.frame), s.width, s.height);
}
Picture draw_support_picture(const Sprite& s) {
    return large_card(first_support + s.frame, s.number(), s.width, s.height);
}

// The dark border of a cell behind a skill's icon. Frame 0: an active skill, 1: a support skill, 2: one of the red
// support skills. Frame 3 is the chain over a skill that is sealed.
Picture draw_border(const Sprite& s) {
    Picture p(s.width, s.height);
    if (s.frame == 3) {
        for (int i = 0; i < 16; ++i)
            for (int x : {i, 15 - i})
                for (int w = 0; w < 2; ++w) p.dot(s.x + x + w, s.y + i, i % 4 == 3 ? night1 : i % 2 ? steel2 : steel4);
        p.rect(s.x + 4, s.y + 5, 8, 7, night1);
        p.rect(s.x + 5, s.y + 6, 6, 5, red3);
        p.rect(s.x + 5, s.y + 6, 6, 1, red4);
        p.rect(s.x + 7, s.y + 7, 2, 3, night1);
        return p;
    }
    const int skill = s.frame == 0 ? 0 : s.frame == 1 ? first_support : first_red;
    for (int y = -1; y < 17; ++y)
        for (int x = -1; x < 17; ++x) {
            bool near = false;
            for (int j = -1; j < 2; ++j)
                for (int i = -1; i < 2; ++i) near |= covers(skill, x + i, y + j);
            if (near) p.dot(s.x + x, s.y + y, night1);
        }
    return p;
}

const Family icons({
    {"spr_items", draw_item},
    {"spr_battle_hud_skills_icons_active", draw_active_icon},
    {"spr_battle_hud_skills_icons_support_lv*", draw_support_icon},
    {"spr_battle_hud_skills_active", draw_active_picture},
    {"spr_battle_hud_skills_support_lv*", draw_support_picture},
    {"spr_battle_hud_skills_icons_borders", draw_border},
});
}
