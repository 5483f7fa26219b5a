#include <algorithm>
#include <string>

#include "core/audio.h"
#include "core/differ.h"
#include "core/flags.h"
#include "core/input.h"
#include "core/labels.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "items/reward.h"
#include "painting/paint.h"
#include "runtime/world.h"
#include "scenes/answers.h"

// The number trader gives a reward for each lucky number that the heroine has found on a notice board and enters here.
namespace {
struct Code {
    int number, paid;  // paid: the flag that is set when the heroine gets the reward
    Reward gives;
};
// clang-format off
constexpr Code codes[] = {
    {586029, 41, {.gifts = {gift::skill_points(100)}, .sound = "snd_quenby_level_up", .words = "200039"}},
    {61775, 42, {.gifts = {gift::skill_points(100)}, .sound = "snd_quenby_level_up", .words = "200039"}},
    {58817, 109, {.gifts = {gift::item(items::hyper_energ, 3)}, .words = "2078"}},
    {271806, 254, {.gifts = {gift::item(items::soul_saver)}}},
    {614390, 279, {.gifts = {gift::astrotech(100)}}},
    {957046, 280, {.gifts = {gift::bytes(1000)}, .words = "687"}},
    {384720, 281, {.words = "3522"}},
    {679435, flags::pass_paid, {.gifts = {gift::item(items::network_pass)}, .words = "5349"}},
    {246053, 605, {.gifts = {gift::item(items::soul_saver)}}},
    {530762, 606, {.gifts = {gift::item(items::soul_saver)}}},
    {76481, 607, {.gifts = {gift::bytes(10000), gift::astrotech(200), gift::skill_points(200)},
                  .words = "8388, 200058, 200056"}},
    {418957, 608, {.gifts = {gift::item(items::ez_stun)}}},
    {860174, 609, {.gifts = {gift::item(items::ez_burn)}}},
    {325649, 610, {.gifts = {gift::item(items::soul_saver)}}},
    {222222, 611, {.gifts = {gift::item(items::soul_saver)}}},
    {97302, 655, {.gifts = {gift::item(items::super_elixir)}}},
};
// clang-format on
static_assert(all_differ(codes, &Code::number, &Code::paid));
// healthier: the number that raises the party's HP; known: the flag that says the heroine has been here before.
constexpr int healthier = 384720, known = 40;

struct NumberTrader : Answerer {
    int digit = 0, deaf = 0;  // deaf: frames for which the buttons are still ignored after a digit
    std::string entered;
    bool open = false;  // the dial is shown

    void answer() override;
    const Code* code() const {
        const auto at = std::ranges::find(codes, std::atoi(entered.c_str()), &Code::number);
        return entered.size() < 6 || at == std::end(codes) ? nullptr : &*at;
    }
    bool due() const { return code() && flag(code()->paid) == 0; }
    // Lets the player enter a number digit by digit; true when all six are there. B deletes the last digit. If there is
    // none, the player leaves: true, too.
    bool dial() {
        if (deaf > 0) {
            --deaf;
            return false;
        }
        if (const int way = input.across(); way != 0) {
            digit = (digit + way + 10) % 10;
            sound("snd_cursor");
        }
        if (input.pressed(Button::b)) {
            sound("snd_back");
            if (entered.empty()) return true;
            entered.pop_back();
            return false;
        }
        if (!input.pressed(Button::a)) return false;
        entered += std::to_string(digit);
        deaf = 3;
        sound(entered.size() == 6 ? SoundName("snd_alt_menu_2") : SoundName("snd_select"));
        return entered.size() == 6;
    }
    void pay() {
        Reward gives = code()->gives;
        if (!gives.sound) gives.sound = "snd_quenby_item_obtained";
        chime(gives);
        grant(gives);
        if (code()->number != healthier) return;
        for (Member& one : game.party)
            if (&one == &game.heroine() || game.dereze_here) {
                one.hp_max += 10;
                one.hp += 10;
            }
    }
    void draw_screen(Painter& paint) const override {
        if (!scene.running() || !open) return;
        paint.sprite("spr_numbertrader_bg", 0, 0, 0);
        paint.sprite("spr_number_trader_cursor", 0, 110 + 10 * digit, 82);
        for (std::size_t i = 0; i < entered.size(); ++i)
            label(paint, entered.substr(i, 1), 135 + 10 * static_cast<double>(i), 57, ink::white, Side::centre);
    }
};
Script<> visit(Scene& s) {
    NumberTrader& it = static_cast<NumberTrader&>(*s.owner);
    co_await beat();
    if (flag(known) == 0) talk("1875-1876 mug_npc_22, 1878");
    co_await heard(1);
    it.open = true;
    co_await beat();
    co_await hold([&] { return it.dial(); });
    if (it.entered.empty()) {
        co_await beat(6);
    } else {
        const bool due = it.due();
        co_await beat(9);
        talk(!it.code() ? Pages("1879") : due ? Pages("1880") : Pages("1881"), false, "mug_npc_22");
        co_await heard();
        if (due) {
            it.pay();
            co_await beat();
            flag(it.code()->paid) = 1;
            talk(words_of(it.code()->gives));
            co_await heard();
        } else {
            co_await beat(3);
        }
        it.entered.clear();
    }
    flag(known) = 1;
}
void NumberTrader::answer() {
    entered.clear();
    digit = deaf = 0;
    open = false;
    play(visit);
}
const Types types{row<NumberTrader>("obj_interact_number_trader")};
}
