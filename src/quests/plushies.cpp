#include <algorithm>

#include "core/audio.h"
#include "core/differ.h"
#include "core/flags.h"
#include "core/fonts.h"
#include "core/labels.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "items/reward.h"
#include "npcs/shopkeeper.h"
#include "painting/paint.h"

// Revaze, who sells four of her plushies. Her quest is done when the heroine has bought all of them.
namespace {
using namespace flags;
struct Plushie {
    int sold, name, price;  // a flag, a text number, bytes
    double y;
    Sprite look, friend_of_it = {};
};
constexpr Plushie plushies[] = {{first_plushie, 10410, 2500, 130, "spr_plushie_star"},
                                {first_plushie + 1, 10411, 2500, 134, "spr_plushie_minipeach"},
                                {first_plushie + 2, 10412, 2500, 138, "spr_plushie_miniteddy"},
                                {first_plushie + 3, 10413, 5000, 138, "spr_plushie_blublu", "spr_plushie_yelomelo"}};
static_assert(all_differ(plushies, &Plushie::sold, &Plushie::name, &Plushie::look));
bool all_sold() {
    return std::ranges::all_of(plushies, [](const Plushie& one) { return flag(one.sold) == 1; });
}

struct Revaze : Shopkeeper {
    void buy() override {
        const Plushie& one = plushies[row];
        if (flag(one.sold) == 1 || game.bytes < one.price) return sound("snd_buzzer");
        game.bytes -= one.price;
        flag(one.sold) = 1;
        sound("snd_quenby_item_obtained");
    }
    void draw_screen(Painter& paint) const override {
        constexpr int sold_out = 651, bytes = 9698, price = 9772;
        constexpr std::uint32_t orange = 0x1ba3f9, white = 0xffffff;
        if (!sells) return;
        const auto number = [&](int value, double x, double y, Side across) {
            const std::string words = std::to_string(value);
            paint.text(words, x, in_row(y), small_or_number(words, white, across, Side::centre));
        };
        const auto line = [](int at) { return 50 + 16.0 * at; };
        paint.sprite("spr_shop_menu_with_part_display", 2, 1, 16);
        paint.sprite("spr_shop_selector", 3, 0, line(row) - 8);
        number(game.bytes, 288, 116, Side::right);
        label(paint, bytes, 217, 113, orange);
        label(paint, price, 239, 35, orange);
        for (int i = 0; i < 4; ++i) {
            const Plushie& one = plushies[i];
            number(one.price, 252, line(i), Side::centre);
            paint.text(text(flag(one.sold) == 1 ? sold_out : one.name), 28, in_row(line(i)),
                       small(white, Side::left, Side::centre));
        }
        const Plushie& it = plushies[row];
        paint.sprite(it.look, 0, it.friend_of_it ? 58 : 70, it.y);
        if (it.friend_of_it) paint.sprite(it.friend_of_it, 0, 82, it.y);
    }
};
constexpr Reward lesson{.gifts = {gift::skill(hers::plasma_cage), gift::hearts(Heart::purple, 10)},
                        .sound = "snd_quenby_item_obtained",
                        .words = "7220"};
const OtherRewards paid{lesson};
Script<> visit(Scene& s) {
    co_await says(s, 5, 9);
    if (flag(plushie_quest) == quest_done) {
        co_await beat(3);
        co_return leaves_off(s);
    }
    co_await browses(s);
    co_await beat();
    flag(plushie_quest) = quest_open;
    if (!all_sold()) co_return leaves_off(s);

    co_await s.say(4, "8164 melody_mug, 8165 zorar_heh, 8166 melody_mug");
    chime(lesson);
    co_await told_of(lesson);
    grant(lesson);
    flag(plushie_quest) = quest_done;
}
// clang-format off
constexpr Talker people[] = {
    {.kind = "obj_npc_sidequest_195", .rests = as_he_is, .script = visit, .talks = {
        {{.flags = {{plushie_quest, 0}}},
         "8142 melody_concerned, 8143 zorar_mug, 8144 zorar_heh, 8145 viriv_mug, 8146 own, 8147 viriv_mug, "
         "8148 viriv_goof, 8149 own, 8150-8155 melody_concerned, 8156-8158 own, 8159 zorar_mug, 8160 zorar_happy, "
         "8161-8163 own"},
        {{.flags = {{plushie_quest, quest_open}}}, "8162-8163"},
        {{}, "8167 viriv_mug, 8168-8169 own, 8170 viriv_goof, 8171-8172 own"}}}};
// clang-format on
const Talkers here(people, row<Revaze>({}));
}
