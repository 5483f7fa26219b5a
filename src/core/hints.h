#pragma once
class Painter;

// A card with a hint from Viriv. It slides in over the whole game and stays until the player presses A or B.
struct Hint {
    // The pages, by their frame in spr_viriv_says; hint_texts below has the text of each.
    enum Page {
        none = -1,
        sp_is_full = 0,
        sp_is_short = 2,
        too_many_red = 3,
        hp_and_sp_are_full = 5,
        one_item_a_round = 6,
        too_few_support = 7,
        armour_on = 8,
        not_now = 11,
        meter_is_short = 18,
        his_meter_is_short = 22,
        wrong_one = 23,
        cheap_enough = 24,
        shields_are_full = 25,
        skill_at_top = 26,
        too_few_support_with_ring = 27,
        too_many_red_with_ring = 28,
        hp_is_short = 29,
        one_bomb_at_a_time = 30,
        skill_is_sealed = 31,
        // The lessons of the first battle, in their order. raise_shield has one page for each kind of button_family().
        choose_skill = 12,
        pick_card = 21,
        step_aside = 13,
        raise_shield = 14,
        raise_shield_1 = 15,
        raise_shield_2 = 17,
        save_shields = 16,
    };
    static constexpr Page by_buttons[] = {raise_shield, raise_shield_1, raise_shield_2};
    int page = 0;
    bool shown = false, sounded = false;
    double y = 180 + 128;

    void show(int new_page);
    void step(double share);  // every frame while `shown`: the card slides in; a press of A or B closes it
    void rest(double share);  // every frame while not `shown`: the card slides out of the screen
    void draw(Painter& paint) const;

  private:
    void close();
    bool about_shield() const;
};
extern Hint hint;

// Which of Viriv's lessons in the first battle comes next: the values of flag(flags::first_fight).
namespace first_lessons {
constexpr double skills = 1, cards = 1.5, attacks = 2, shield = 3, over = 4;
}

constexpr struct {
    int page, text;
} hint_texts[] = {
    {Hint::sp_is_full, 9781},
    {Hint::sp_is_short, 9782},
    {Hint::too_many_red, 9783},
    {Hint::hp_and_sp_are_full, 9784},
    {Hint::one_item_a_round, 9785},
    {Hint::too_few_support, 9786},
    {Hint::armour_on, 9787},
    {Hint::not_now, 9789},
    {Hint::meter_is_short, 9794},
    {Hint::his_meter_is_short, 9797},
    {Hint::wrong_one, 9798},
    {Hint::cheap_enough, 9799},
    {Hint::shields_are_full, 9800},
    {Hint::skill_at_top, 9801},
    {Hint::too_few_support_with_ring, 10401},
    {Hint::too_many_red_with_ring, 10402},
    {Hint::hp_is_short, 10403},
    {Hint::one_bomb_at_a_time, 9802},
    {Hint::skill_is_sealed, 9803},
    {Hint::choose_skill, 9790},
    {Hint::pick_card, 9796},
    {Hint::step_aside, 9791},
    {Hint::raise_shield, 9792},
    {Hint::raise_shield_1, 9792},
    {Hint::raise_shield_2, 9792},
    {Hint::save_shields, 9793},
};
constexpr int hint_text(int page) {  // 0: the page has no text
    for (const auto& row : hint_texts)
        if (row.page == page) return row.text;
    return 0;
}
