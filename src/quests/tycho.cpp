#include "core/audio.h"
#include "core/differ.h"
#include "core/flags.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "items/items.h"
#include "overworld/hearts.h"
#include "quests/giver.h"
#include "scenes/moves.h"

// The quests that the people of Tycho give.
namespace {
using namespace flags;
// clang-format off
constexpr Giver people[] = {
    {.who = {.kind = "obj_npc_sidequest_187"}, .quest = teacher_quest,
     .met = {.flags = {{unhurt_wins, from(20)}}},
     .offer = "3688-3692", .reminder = "3690-3692", .thanks = "3694-3695",
     .after = "3696-3697 own, 3698 zorar_curious, 3699-3700 own",
     .gives = {.gifts = {gift::skill(hers::aqua_grenade), gift::hearts(Heart::green, 10)},
               .sound = "snd_quenby_item_obtained"}},
};
// clang-format on
const Givers here(people);

void done(Scene& s, int quest) {
    flag(quest) = quest_done;
    win_over(Heart::green, 10, above_her_head);
    leaves_off(s);
}

// ---- thirst_quest: the player chooses a drink for Thirza, and whether Thirza gives money or skill points for it

struct Drink {
    int cell;
    Pages offer;
    Reward money, points;
};
constexpr Drink drinks[] = {{items::super_energ,
                             "3741-3743 mug_npc_74, 3744 | 3745 | 913",
                             {{gift::bytes(1000), gift::astrotech(50)}},
                             {{gift::skill_points(50)}}},
                            {items::hyper_energ,
                             "3741-3743 mug_npc_74, 3746 | 3747 | 913",
                             {{gift::bytes(2500), gift::astrotech(100)}},
                             {{gift::skill_points(100)}}},
                            {items::master_energ,
                             "3741-3743 mug_npc_74, 3748 | 3749 | 913",
                             {{gift::bytes(5000), gift::astrotech(150)}},
                             {{gift::skill_points(150), gift::item(items::soul_saver)}}}};
static_assert(all_differ(drinks, &Drink::cell));
Script<> a_drink(Scene& s) {
    const int chosen = co_await says(s);
    if (flag(thirst_quest) != quest_open) {
        co_await beat(3);
        if (flag(thirst_quest) == 0) flag(thirst_quest) = quest_open;
        co_return leaves_off(s);
    }
    const Drink& it = drinks[chosen - 1];
    if (stock(it.cell) < 1) {
        co_await s.say(6, "3739-3740 mug_npc_74");
        co_return leaves_off(s);
    }
    const int pay = co_await s.say(6, it.offer);
    if (pay == 3) {
        co_await beat(6);
        co_return leaves_off(s);
    }
    sound("snd_quenby_item_obtained");
    --stock(it.cell);
    grant(pay == 1 ? it.money : it.points);
    co_await s.say("3750 spr_dot");
    done(s, thirst_quest);
}

// ---- quiz_quest: five questions about five towns

constexpr Reward prize{
    .gifts = {gift::support_skill(cards::wild_card)}, .sound = "snd_quenby_item_obtained", .words = "3798"};
const OtherRewards paid{prize};
struct Question {
    Pages words;
    int right;
};
constexpr Question questions[] = {{"3776 mug_npc_76, 3777 | 3778 | 3779 spr_dot", 2},
                                  {"3781 mug_npc_76, 3782 | 3783 | 3784 spr_dot", 3},
                                  {"3785 mug_npc_76, 3786 | 3787 | 3788 spr_dot", 1},
                                  {"3789 mug_npc_76, 3790 | 3791 | 3792 spr_dot", 2},
                                  {"3793 mug_npc_76, 3794 | 3795 | 3796 spr_dot", 2}};
Script<> five_questions(Scene& s) {
    const int answer = co_await says(s);
    if (answer != 1) {
        co_await beat(6);
        co_return leaves_off(s);
    }
    for (const Question& one : questions) {
        const bool right = co_await s.say(one.words) == one.right;
        sound(right ? SoundName("snd_synth_1") : SoundName("snd_buzzer"));
        if (right) continue;
        co_await s.say(6, "3780 mug_npc_76", 10);
        co_return leaves_off(s);
    }
    co_await s.say("3799 mug_npc_76, 3797");
    chime(prize);
    grant(prize);
    co_await told_of(prize);
    done(s, quiz_quest);
}

// ---- viriv_quest: Nerva makes Viriv stronger while the screen is dark

constexpr int springs = 200;
Script<> tuning(Scene& s) {
    const bool offers = flag(viriv_quest) == 0;
    const bool can_begin = flag(viriv_quest) == quest_open && flag(engineer_asked) == 1;
    const bool can_pay = can_begin && game.astrotech >= springs;
    co_await beat();
    if (can_pay)
        talk("8298 viriv_heh, 8299 mug_npc_80, 8300 zorar_curious, 8301 mug_npc_80, 8302 zorar_mug, 8303 mug_npc_80");
    else if (can_begin)
        talk(
            "8298 viriv_heh, 8299 mug_npc_80, 8300 zorar_curious, 8301 mug_npc_80, 8304 zorar_sad, "
            "8305-8306 mug_npc_80");
    else
        speaks(s);
    co_await heard();
    if (!offers && !can_pay) co_return leaves_off(s);

    co_await fade(1, 0.05);
    co_await beat(60);
    co_await fade(0, 0.05);
    if (can_pay) sound("snd_quenby_skill_obtained");
    ponder(*s.owner);
    if (offers) {
        co_await s.say(
            "8275-8276 mug_npc_80, 8277 zorar_curious, 8278-8279 mug_npc_80, 8280-8281 viriv_sad, "
            "8282-8284 mug_npc_80, 8285 zorar_mug, 8286 zorar_curious, 8287-8288 mug_npc_80, "
            "8289 viriv_goof, 8290-8291 viriv_mug, 8292-8293 zorar_mug, 8294 mug_npc_80");
        flag(viriv_quest) = quest_open;
        co_return leaves_off(s);
    }
    co_await s.say("8307-8308 mug_npc_80, 8309 viriv_cry, 8310-8311 mug_npc_80");
    game.astrotech -= springs;
    done(s, viriv_quest);
}

// ---- vavors_match: Vavor wants to fight the heroine

// clang-format off
constexpr Row challenge_her[] = {
    passing(5, speaks),
    once(10, [](Scene& s) {
        if (flag(vavors_match) == 0) flag(vavors_match) = quest_open;
        leaves_off(s);
    }),
};

constexpr Talker others[] = {
    {.kind = "obj_npc_sidequest_186", .idle = looks_around, .script = a_drink, .talks = {
        {{.flags = {{thirst_quest, 0}}}, "3726-3732"},
        {{.flags = {{thirst_quest, quest_open}}}, "3735, 3736 | 3737 | 3738"},
        {{}, "3733-3734"}}},
    {.kind = "obj_npc_sidequest_188", .idle = looks_around, .script = five_questions, .talks = {
        {{.flags = {{quiz_quest, quest_done}}}, "3775"}, {{}, "3770-3774, 3767 | 3768"}}},
    {.kind = "obj_npc_sidequest_198", .rests = 0, .script = tuning, .talks = {
        {{.flags = {{viriv_quest, 0}}},
         "3713-3714, 3715 viriv_mug, 3716 own, 8263, 8295-8296, 8264, 8265 viriv_mug, 8266-8268 own, 3721 viriv_happy, "
         "3722 viriv_heh, 8269 viriv_mug, 8270-8271 zorar_mug, 8272 viriv_mug, 8273 viriv_happy, 8274 own"},
        {{.flags = {{viriv_quest, quest_open}}}, "8316, 8317 viriv_mug"}, {{}, "8312-8315"}}},
    {.kind = "obj_npc_sidequest_199", .rests_as = "spr_vavor_down", .script = challenge_her, .talks = {
        {{.flags = {{vavors_match, 0}}},
         "8318 vavor_smirk, 8319 vavor_firedup, 8320-8322 zorar_heh, 8323-8324 vavor_smirk, "
         "8325 vavor_mug, 8326 vavor_firedup2, 8327 vavor_firedup, 8328-8329 zorar_heh"},
        {{.flags = {{vavors_match, quest_open}}}, "8324 vavor_mug, 8325 vavor_firedup2, 8326 vavor_firedup"},
        {{}, "8330 vavor_mug, 8331 vavor_smirk, 8332 vavor_firedup"}}},
};
// clang-format on
const Talkers beside_them(others);
}
