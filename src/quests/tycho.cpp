#include "core/audio.h"
#include "core/differ.h"
#include "core/flags.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "items/items.h"
#include "overworld/affinity.h"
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
    Reward money, points;
};
constexpr Drink drinks[] = {
    {items::super_energ, {{gift::bytes(1000), gift::astrotech(50)}}, {{gift::skill_points(50)}}},
    {items::hyper_energ, {{gift::bytes(2500), gift::astrotech(100)}}, {{gift::skill_points(100)}}},
    {items::master_energ,
     {{gift::bytes(5000), gift::astrotech(150)}},
     {{gift::skill_points(150), gift::item(items::soul_saver)}}}};
static_assert(all_differ(drinks, &Drink::cell));
void choose(Scene& s) {
    if (flag(thirst_quest) != quest_open) return s.jump(18);
    s.jump(stock(drinks[game.choice - 1].cell) > 0 ? 100 * game.choice : 30);
}
void trade(Scene& s) {
    const Drink& it = drinks[s.clock / 100 - 1];  // as choose() has jumped
    if (game.choice == 3) return s.jump(495);
    sound("snd_quenby_item_obtained");
    --stock(it.cell);
    grant(game.choice == 1 ? it.money : it.points);
    s.jump(400);
}
// clang-format off
constexpr Row a_drink[] = {
    passing(5, speaks),
    once(10, choose),
    once(20, [](Scene& s) { if (flag(thirst_quest) == 0) flag(thirst_quest) = quest_open; leaves_off(s); }),
    say(35, "3739-3740 mug_npc_74"),
    once(40, leaves_off),
    say(105, "3741-3743 mug_npc_74, 3744 | 3745 | 913"), once(110, trade),
    say(205, "3741-3743 mug_npc_74, 3746 | 3747 | 913"), once(210, trade),
    say(305, "3741-3743 mug_npc_74, 3748 | 3749 | 913"), once(310, trade),
    say(405, "3750 spr_dot"),
    once(410, [](Scene& s) { done(s, thirst_quest); }),
    once(500, leaves_off),
};

// ---- quiz_quest: five questions about five towns

constexpr int no_quiz = 95, wrong = 85;  // the scene jumps to these times
constexpr Reward prize{
    .gifts = {gift::support_skill(cards::wild_card)}, .sound = "snd_quenby_item_obtained", .words = "3798"};
const OtherRewards paid{prize};
template <int right>
void answered(Scene& s) {
    sound(game.choice == right ? SoundName("snd_synth_1") : SoundName("snd_buzzer"));
    if (game.choice != right) s.jump(wrong);
}
constexpr Row five_questions[] = {
    passing(5, speaks),
    once(10, [](Scene& s) { if (flag(quiz_quest) == quest_done || refused()) s.jump(no_quiz); }),
    say(15, "3776 mug_npc_76, 3777 | 3778 | 3779 spr_dot"), once(20, answered<2>),
    say(25, "3781 mug_npc_76, 3782 | 3783 | 3784 spr_dot"), once(30, answered<3>),
    say(35, "3785 mug_npc_76, 3786 | 3787 | 3788 spr_dot"), once(40, answered<1>),
    say(45, "3789 mug_npc_76, 3790 | 3791 | 3792 spr_dot"), once(50, answered<2>),
    say(55, "3793 mug_npc_76, 3794 | 3795 | 3796 spr_dot"), once(60, answered<2>),
    say(65, "3799 mug_npc_76, 3797"),
    once(70, [] { chime(prize); grant(prize); }),
    passing(75, [] { talk(words_of(prize)); }),
    once(80, [](Scene& s) { done(s, quiz_quest); }),
    say(90, "3780 mug_npc_76"),
    once(100, leaves_off),
};

// ---- viriv_quest: Nerva makes Viriv stronger while the screen is dark

constexpr int springs = 200;
bool offers() { return flag(viriv_quest) == 0; }
bool can_begin() { return flag(viriv_quest) == quest_open && flag(engineer_asked) == 1; }
bool can_pay() { return can_begin() && game.astrotech >= springs; }
constexpr Row tuning[] = {
    passing(5, [](Scene& s) {
        if (!can_begin()) return speaks(s);
        talk(can_pay() ? Pages("8298 viriv_heh, 8299 mug_npc_80, 8300 zorar_curious, 8301 mug_npc_80, 8302 zorar_mug, "
                               "8303 mug_npc_80")
                       : Pages("8298 viriv_heh, 8299 mug_npc_80, 8300 zorar_curious, 8301 mug_npc_80, 8304 zorar_sad, "
                               "8305-8306 mug_npc_80"));
    }),
    hold(10, [](Scene& s) {
        if (offers() || can_pay()) return faded(1, 0.05);
        leaves_off(s);
        return false;
    }),
    fade(70, 0, 0.05, [](Scene& s) {
        if (can_pay()) sound("snd_quenby_skill_obtained");
        ponder(*s.owner);
    }),
    passing(75, [] {
        talk(offers() ? Pages("8275-8276 mug_npc_80, 8277 zorar_curious, 8278-8279 mug_npc_80, 8280-8281 viriv_sad, "
                              "8282-8284 mug_npc_80, 8285 zorar_mug, 8286 zorar_curious, 8287-8288 mug_npc_80, "
                              "8289 viriv_goof, 8290-8291 viriv_mug, 8292-8293 zorar_mug, 8294 mug_npc_80")
                      : Pages("8307-8308 mug_npc_80, 8309 viriv_cry, 8310-8311 mug_npc_80"));
    }),
    once(80, [](Scene& s) {
        if (offers()) { flag(viriv_quest) = quest_open; return leaves_off(s); }
        game.astrotech -= springs;
        done(s, viriv_quest);
    }),
};

// ---- vavors_match: Vavor wants to fight the heroine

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
