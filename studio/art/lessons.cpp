// The pictures of the lessons that one reads at a station's terminal: a small scene for each lesson.
#include "core/skills.h"
#include "icons.h"
#include "panels.h"

namespace {
struct Scene {
    Picture p;
    int floor;  // y of everybody's feet

    void place(std::string_view name, int x, int y, int frame = 0) {  // x, y: where the sprite's origin comes to lie
        const Sprite sprite = catalogued(name, frame);
        p.paste(draw(sprite).picture, x - sprite.x, y - sprite.y);
    }
    void stand(std::string_view name, int x, int frame = 0) { place(name, x, floor, frame); }
    void words(int x, int y, int w, int h) { p.rect(x, y, w, h, night2); }  // a dark field, into which the game writes
    void heroine(int x, int frame = 0) { stand("spr_zorar_battle_stance", x, frame); }
    void thing(int x, int y, Sign sign, Colour colour, double size) {
        Drawing d(60, 60, {30, 30});
        draw_thing(d, 0, 0, sign, colour, size);
        p.paste(d.finish(), x - 30, y - 30);
    }
};

void friendship(Scene& s) {
    constexpr Colour towns[] = {red3, blue3, violet3, gold3, green3, earth3};
    for (int i = 0; i < 6; ++i) s.thing(72 + 21 * i, 45, Sign::heart, towns[i], 0.6);
    s.words(30, 62, 190, 11);
    s.stand("spr_zorar_right", 100);
    s.stand("spr_digit_left", 146);
    s.thing(122, s.floor - 18, Sign::coin, gold3, 0.4);
}
void combos(Scene& s) {
    s.heroine(42, 1);
    for (int i = 0; i < 3; ++i) {
        const int x = 112 + 44 * i, y = 30;
        s.p.rect(x - 2, y - 2, 42, 42, gold4);
        s.p.rect(x - 1, y - 1, 40, 40, night1);
        s.place("spr_battle_hud_skills_active", x, y, i);
    }
    s.words(110, 66, 134, 11);
}
void traders(Scene& s) {
    s.p.rect(62, s.floor - 12, 126, 14, night1);
    s.p.rect(63, s.floor - 11, 124, 3, earth5);
    s.p.rect(63, s.floor - 8, 124, 9, earth3);
    for (int i = 0; i < 5; ++i) s.p.paste(item_icon(i * 3), 70 + 23 * i, s.floor - 30);
    panel(s.p, 92, 30, 66, 38, Ramp::violet);
    for (int i = 0; i < 3; ++i) rule(s.p, 99, 40 + 8 * i, i % 2 ? 36 : 50, i == 1 ? gold4 : violet3);
}
void phase_rage(Scene& s) {
    s.stand("spr_phase_mode_stance", 46);
    s.words(84, 50, 135, 41);
}
void jet_suit(Scene& s) {
    s.stand("spr_Jetpad", 125);
    s.place("spr_zorar_jet_1_down", 125, s.floor - 25);
    for (const int x : {86, 164}) s.thing(x, s.floor - 22, Sign::up, blue3, 0.5);
}
void support(Scene& s) {
    constexpr int shown[] = {cards::healing, cards::shield_up, cards::viriv_burst};
    for (int i = 0; i < 3; ++i) {
        const int x = 39 + 60 * i, y = i == 1 ? 36 : 44;
        s.p.rect(x - 2, y - 2, 56, 40, i == 1 ? gold4 : night1);
        s.p.rect(x - 1, y - 1, 54, 38, night1);
        s.place("spr_battle_hud_skills_support_lv1", x, y, shown[i]);
    }
}
void shields(Scene& s) {
    s.heroine(104);
    s.thing(134, s.floor - 22, Sign::shield, blue3, 0.9);
    for (int i = 0; i < 3; ++i) s.p.rect(156 + 9 * i, s.floor - 24 + (i % 2) * 6, 6, 2, i ? red3 : red5);
}
void attacks(Scene& s) {  // two of three lanes are marked as dangerous, and the heroine stands in the third
    constexpr int lane = 24, free = 2;
    for (int i = 0; i < 3; ++i) s.place(i == free ? "spr_battle_tile_player" : "spr_panel_blink", 60, 43 + lane * i);
    s.place("spr_zorar_battle_stance", 60, 93);
    for (int i = 0; i < free; ++i) s.place("spr_murk_grimrock_rock", 119 + 16 * i, 46 + lane * i);
    s.stand("spr_murk_grimrock_attack_pose", 196, 2);
}
void items(Scene& s) {
    for (int i = 0; i < 12; ++i) s.p.paste(item_icon(i < 6 ? i : i + 4), 58 + 23 * (i % 6), 38 + 24 * (i / 6));
}
void side_by_side(Scene& s) {  // Dereze as a dark shape: this early in the story nobody knows him
    s.heroine(124);
    const Sprite dereze = catalogued("spr_dereze_battle_stance");
    Picture shadow = draw(dereze).picture;
    for (Colour& one : shadow.pixels)
        if (one != clear) one = violet1;
    outline(shadow, violet4);
    s.p.paste(shadow, 74 - dereze.x, s.floor - dereze.y);
    s.thing(176, s.floor - 24, Sign::bolt, violet3, 0.9);
}
void forms(Scene& s) {
    constexpr const char* bees[] = {"spr_murk_hyperbee_idle", "spr_murk_hyperbee_idle_ex", "spr_murk_hyperbee_idle_zx"};
    for (int i = 0; i < 3; ++i) s.stand(bees[i], 64 + 61 * i);
}
struct Lesson {
    void (*draw)(Scene&);
    Ramp light;
};
constexpr Lesson lessons[] = {{friendship, Ramp::red},    {combos, Ramp::gold},         {forms, Ramp::red},
                              {phase_rage, Ramp::violet}, {traders, Ramp::earth},       {jet_suit, Ramp::blue},
                              {support, Ramp::violet},    {shields, Ramp::teal},        {items, Ramp::green},
                              {attacks, Ramp::red},       {side_by_side, Ramp::violet}, {forms, Ramp::red}};

Picture draw_lesson(const Sprite& sprite) {
    const Lesson& lesson = lessons[sprite.frame % 12];
    Scene s{Picture(sprite.width, sprite.height), 104};
    panel(s.p, 0, 0, sprite.width, sprite.height, Ramp::gold);
    head_band(s.p, 2, 2, sprite.width - 4, 20, Ramp::gold);
    rays(s.p, 6, 25, sprite.width - 12, sprite.height - 31, lesson.light, 16);
    s.p.rect(6, s.floor - 4, sprite.width - 12, sprite.height - s.floor - 2, of(lesson.light, 1));
    s.p.rect(6, s.floor - 4, sprite.width - 12, 1, of(lesson.light, 3));
    lesson.draw(s);
    if (lesson.draw == friendship || lesson.draw == combos) plate(s.p, 60, 13, 130, 17);
    if (lesson.draw == phase_rage) plate(s.p, 60, 22, 130, 19);
    return s.p;
}
// The lesson about attacks, twice as large, because the game shows this sprite at half its size.
Picture draw_attacks(const Sprite&) {
    constexpr int lesson = 9;  // the row {attacks} of `lessons`
    return enlarged(draw_lesson({.name = "attacks", .frames = 12, .width = 250, .height = 130, .frame = lesson}), 2);
}
const Family family({{"spr_tutorials_blank", draw_lesson}, {"spr_tutorial_enemy_attacks", draw_attacks}});
}
