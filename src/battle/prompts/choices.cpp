#include <algorithm>

#include "battle/hud/hud.h"
#include "battle/prompts/prompts.h"
#include "core/audio.h"
#include "core/settings.h"
#include "painting/paint.h"
#include "runtime/random.h"

// ---- Hands: rock, paper, scissors, repeated after a draw

Hands::Result Hands::outcome() const {
    const int hand = battle.hand;
    return theirs == hand ? draw_again : theirs == (hand + 2) % 3 ? won : lost;
}
bool Hands::step() {
    ++frame;
    if (theirs >= 0) return compare();
    choose();
    return false;
}
void Hands::choose() {
    int& hand = battle.hand;
    const int way = input.across();
    if (way != 0) {
        hand = (hand + way + 3) % 3;
        sound("snd_cursor");
    }
    if (frame < deaf || !input.pressed(Button::a)) return;
    sound("snd_confirm");
    theirs = rng.one_of({0, 1, 2});
    frame = 1;
}
bool Hands::compare() {
    static constexpr SoundName verdicts[] = {"snd_rps_win", "snd_negative", "snd_buzzer"};
    if (frame == 5) sound(verdicts[outcome()]);
    if (frame < shown_for) return false;
    result = outcome() == won;
    if (outcome() != draw_again) return true;
    theirs = -1;
    frame = 0;
    return false;
}
void Hands::draw(Painter& paint) const {
    constexpr int choose_one = 10416, words[] = {10418, 10417, 10421};
    paint.text(text(choose_one), 160, 135, loud());
    if (theirs < 0) return paint.sprite("spr_rps_hud_select", battle.hand, 160, 90);
    const double size = std::min(1.0, 0.05 * frame);
    paint.sprite("spr_action_hud", 0, 160, 90);
    paint.sprite("spr_rps", battle.hand, 160 - 33, 90, {size, size});
    draw_lettered(paint, {"spr_rps_enemy", "spr_rps_enemy_2"}, theirs, 160 + 33, 90, {size, size});
    paint.text(text(words[outcome()]), 160 + sway(), 90,
               loud(outcome() == lost ? Letters::battle : Letters::battle_yellow, Side::centre, Side::centre));
}

// ---- Switch: the player must pull a switch down

bool Switch::step() {
    if (frame > 0) ++frame;
    if (frame == 0 && input.pressed(Button::down)) {
        sound("snd_switch");
        frame = 1;
    }
    return frame == falls;
}
void Switch::draw(Painter& paint) const {
    constexpr int pull = 9707;
    constexpr double x = 145;  // px; farther right the words would cover the fists of the skill Gravity Knuckle
    const bool pulled = frame > 0;
    if (draw_lettered(paint, {"spr_gswitch", "spr_gswitch_blank", true}, pulled, x, 90, {0.75, 0.75}))
        paint.text(text(pull), x, 53, loud(pulled ? Letters::battle_yellow : Letters::battle));
}

// ---- Presents: four presents at the top, right, bottom and left

static constexpr Button ways[] = {Button::up, Button::right, Button::down, Button::left};

Presents::Presents() {
    for (int& one : inside) one = rng.whole(0, 9);
}
bool Presents::step() {
    ++frame;
    if (taken >= 0) return ++taken_frames_ == shown_for;
    if (frame % apart == 0 && frame <= 4 * apart) sound("snd_reward");
    if (frame <= 4 * apart + 1) return false;
    const auto held = [](Button way) { return input.held(way); };
    if (std::ranges::count_if(ways, held) != 1) return false;
    taken = static_cast<int>(std::ranges::find_if(ways, held) - ways);
    result = inside[taken];
    hit = true;
    taken_frames_ = 1;
    sound_unless_playing("snd_synth_2");
    return false;
}
unsigned Presents::wants() const {
    return taken < 0 && frame > 4 * apart ? bit(ways[std::ranges::max_element(inside) - inside.begin()]) : 0;
}
void Presents::draw(Painter& paint) const {
    constexpr int choose_one = 9692;
    static constexpr Sprite plates[] = {"spr_bonus_options", "spr_bonus_options_es", "spr_bonus_options_bp",
                                        "spr_bonus_options_jp"};
    constexpr Vec places[] = {{160, 46}, {236, 90}, {160, 134}, {84, 90}};
    const auto plate = [&](int number, double x, double y) { paint.sprite(in_language(plates), number, x, y); };
    if (taken >= 0) return plate(result, 160 + sway(), 153);
    if (draw_lettered(paint, {"spr_bonus_select", "spr_bonus_select_blank"}, 0, 160, 90, {0.75, 0.75})) {
        TextLook look = sized(0.75, 0.75, ink::white, Side::centre);
        if (settings.language == portuguese) look.xscale = 0.6;
        if (iberian()) look.separation = 12;
        paint.text(text(choose_one), 160, 90, look);
    }
    for (int i = 0; i < 4; ++i)
        if (frame >= apart * (i + 1)) plate(inside[i], places[i].x, places[i].y);
}
