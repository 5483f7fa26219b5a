#include <algorithm>

#include "core/flags.h"
#include "dialogue/text_box.h"
#include "items/items.h"
#include "quests/giver.h"

// The quests that the people of Vivizavaru give.
namespace {
using namespace flags;
// clang-format off
constexpr Giver people[] = {
    {.who = {.kind = "obj_npc_sidequest_191"}, .quest = mountain_quest,
     .met = {.flags = {{greeting_left, 1}}},
     .offer = "8008-8009, 8010 zorar_mug, 8011-8019 own, 8020 zorar_mug, 8021 zorar_happy, 8022-8023 own, "
              "8024 viriv_mad, 8025-8027 own, 8028-8029 zorar_mug, 8030 own",
     .reminder = "8023, 8024 viriv_mad, 8025-8027 own, 8028-8029 zorar_mug, 8030 own",
     .thanks = "8031, 8032 viriv_wink, 8033 viriv_mug, 8034-8036 own", .after = "8037",
     .gives = {{gift::item(items::gumdrop), gift::hearts(Heart::red, 10)}}},
};
// clang-format on
const Givers here(people);

// ---- two people whose quests end in the first talk if the heroine already has what they want

bool hand_over(int quest, bool brought, const Reward& reward) {
    const bool done = flag(quest) == quest_done;
    flag(quest) = std::max<double>(flag(quest), quest_open);
    if (done || !brought) return false;
    chime(reward);
    grant(reward);
    flag(quest) = quest_done;
    return true;
}
constexpr Gift badge_paid[] = {gift::bytes(1000), gift::bytes(400), gift::astrotech(25)};
constexpr Reward lens_paid{.gifts = {gift::astrotech(60), gift::hearts(Heart::red, 10)},
                           .sound = "snd_quenby_item_obtained"};
Script<> the_badge(Scene& s) {
    const int answer = co_await says(s, 3, 7);
    // The heroine needs two badges, because she keeps one of them.
    const bool brought = flag(badge_quest) < quest_done && stock(items::badge) == 2;
    const Gift& price = badge_paid[std::max(answer, 1) - 1];  // 0: he has not asked
    hand_over(badge_quest, brought,
              {.gifts = {price, gift::hearts(Heart::red, 10)}, .sound = "snd_quenby_item_obtained"});
    if (brought) --stock(items::badge);
    co_await beat(10);
}
Script<> the_lens(Scene& s) {
    co_await says(s, 3, 7);
    const bool paid = hand_over(lens_quest, flag(lens_bought) == 1, lens_paid);
    if (paid)
        co_await told_of(lens_paid);
    else
        co_await beat(3);
}
// clang-format off
constexpr Talker brisk[] = {
    {.kind = "obj_npc_vivizavaru_31_sidequest_1", .script = the_badge, .talks = {
        {{.flags = {{badge_quest, quest_done}}}, "686"},
        {{.flags = {{badge_found, 1}}}, "666-670, 671>674 | 672>676 | 673>684, 674-675, 687 spr_dot end, "
                                        "676-677 own, 678 zorar_heh, 679 viriv_heh, 680 own, 681 zorar_heh, 682 own, "
                                        "683 spr_dot end, 684 own, 685 spr_dot end"},
        {{}, "659-665"}}},
    {.kind = "obj_npc_vivizavaru_15_sidequest_2", .script = the_lens, .talks = {
        {{.flags = {{lens_quest, quest_done}}}, "746 zorar_mug, 747 own, 748 viriv_mug"},
        {{.flags = {{lens_bought, 1}, {asked_for_the_lens, 1}}},
         "732, 733 zorar_happy, 734 zorar_mug, 735-737 own, 738 zorar_happy, 739 viriv_happy, 740 zorar_heh, 741 own, "
         "742-743 zorar_mug, 744 own"},
        {{.flags = {{lens_bought, 1}}},
         "718 mug_unknown, 719 zorar_curious, 720 zorar_cry, 721 viriv_sad, 722 mug_unknown, 723 zorar_curious, "
         "724 zorar_mug, 725 viriv_happy, 726 viriv_heh, 727 mug_unknown, 728 zorar_mug, 729 viriv_heh, "
         "749 zorar_pout, 750 zorar_mug, 732 own, 733 zorar_happy, 734 zorar_mug, 735-737 own, 738 zorar_happy, "
         "739 viriv_happy, 740 zorar_heh, 741 own, 742-743 zorar_mug, 744 own"},
        {{}, "718 mug_unknown, 719 zorar_curious, 720 zorar_cry, 721 viriv_sad, 722 mug_unknown, 723 zorar_curious, "
             "724 zorar_mug, 725 viriv_happy, 726 viriv_heh, 727 mug_unknown, 728 zorar_mug, 729 viriv_heh, "
             "730-731 zorar_mug"}}},
};
// clang-format on
const Talkers beside_them(brisk);
}
