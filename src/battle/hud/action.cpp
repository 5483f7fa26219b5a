#include <algorithm>

#include "battle/engine/ally.h"
#include "battle/engine/bomb.h"
#include "battle/hud/screens.h"
#include "battle/skills/table.h"
#include "core/state.h"
#include "painting/paint.h"

// What the HUD shows while a party member acts: a box with the picture of the skill, the prompt, and large words.

// For each follow-up, by its number: the support card whose picture is shown while it plays.
static constexpr int follow_up_cards[] = {-1,
                                          cards::veltrix_force,
                                          cards::ancient_venom,
                                          cards::saber_plus,
                                          cards::buster_plus,
                                          cards::viriv_burst,
                                          cards::voltage_gate,
                                          cards::pyro_gate,
                                          cards::dragons_call};

void draw_action_box(Painter& paint) {
    const bool acts = battle.state == State::act || battle.state == State::act_2;
    const bool follows = battle.state == State::follow || battle.state == State::follow_2;
    const Who who = battle.state == State::act_2 || battle.state == State::follow_2 ? him : her;
    if ((!acts && !follows) || (who == him && !game.dereze_here)) return;
    constexpr Sprite box = "spr_battle_hud_skill_backdrop", skills = "spr_battle_hud_skills_active";
    constexpr double left = 4, top = 9, rim = 7;
    paint.sprite(box, who + (boss_look() ? 2 : 0), left, top);
    // Shows a picture in the middle of the box, without its sides if it is wider: a wider box would hide a fighter.
    const auto show = [&](Sprite strip, int number = 0) {
        const SpriteInfo &around = info(box), &look = info(strip);
        const double width = std::min(double(look.width), around.width - 2 * rim), cut = (look.width - width) / 2;
        paint.part(strip, number, {cut, 0, cut + width, double(look.height)}, left + (around.width - width) / 2,
                   top + (around.height - look.height) / 2.0);
    };
    const OfRound& mine = battle.round.of[who];
    if (follows && battle.turn.follow_up > 0) {  // before it begins, and if there is none, the skill stays in the box
        const int number = std::min(battle.turn.follow_up, follow_ups::count - 1), card = follow_up_cards[number];
        const bool at_every_level_alike = number == follow_ups::saber_plus || number == follow_ups::buster_plus;
        if (card >= 0) show(at_every_level_alike ? card_pictures(1) : card_picture(card), card);
        return;
    }
    if (bomb && !battle.round.bomb_ticked) return show(skills, skill_picture(her, hers::cheesecake_bomb));
    if (mine.row == Commands::charge) return show("spr_charge_art");
    if (who == her && battle.round.combo != no_combo) return show("spr_tavi_combo_skill_art");
    if (mine.wild_card) return show(card_picture(cards::wild_card), cards::wild_card);
    show(skills, skill_picture(who, battle.fight.of[who].skill));
}

void draw_action(Painter& paint) {
    if (battle.turn.prompt) battle.turn.prompt->draw(paint);
    const Words& words = battle.turn.words;
    if (words.hits > 0) {
        const TextLook look = loud(Letters::battle_yellow, Side::left, Side::top, 1);
        paint.text("COMBO", 318, 64, loud(Letters::battle_yellow, Side::right, Side::top, 1));
        paint.text("x", 275, 80, look);
        paint.text(std::to_string(std::min(words.hits, 99)), 290, 80, look);
    }
    if (words.factor > 0) {
        static constexpr Lettered banners[] = {{"spr_multiplier_prompt", "spr_multiplier_prompt_1"},
                                               {"spr_multiplier_prompt2", "spr_multiplier_prompt2_1"}};
        const bool by_fives = battle.round.combo != no_combo;
        const int step = std::clamp(by_fives ? words.factor / 5 : words.factor, 1, 5);
        draw_lettered(paint, banners[by_fives], step - 1, 160, 144, {0.75, 0.75});
    }
    constexpr int critical = 7790, stun = 7791, burn = 7792, drench = 10427;
    if (words.stun) paint.text(text(stun), 160 + sway(), 90, loud());
    if (words.burn) paint.text(text(burn), 160 + sway(), 90, loud(Letters::battle));
    if (words.drench) paint.text(text(drench), 160 + sway(), 90, loud(Letters::battle));
    if (words.critical) paint.text(text(critical), 160 + sway(), 90, loud());
}
