#include <algorithm>

#include "core/flags.h"
#include "core/tiers.h"
#include "items/items.h"
#include "quests/giver.h"

// The people who give missions of the mission board, and the murks (monsters) that the heroine must fight for them.
namespace {
using namespace flags;
// clang-format off
constexpr Giver people[] = {
    {.who = {.kind = "obj_mission_npc_2", .idle = looks_around},
     .quest = lost_crates, .wants = {gift::find(863), gift::find(864), gift::find(865)},  // the three crates
     .offer = "3900-3901, 3902 zorar_mug, 3903-3907 own, 3908 viriv_mug, 3909-3914 own, 3915 zorar_happy, "
              "3916 viriv_confident, 3917-3918 own",
     .reminder = "3906-3907",
     .thanks = "3923-3924, 3925 zorar_curious, 3926 zorar_mug, 3928 viriv_goof, 3929-3930 own", .after = "3933",
     .gives = {.gifts = {gift::ship_part(344), gift::ship_part(354), gift::ship_part(364),
                         gift::hearts(Heart::blue, 100)},
               .sound = "snd_quenby_item_obtained", .words = "3931-3932, 3933 mug_npc_73"},
     .stage = crates_wanted, .also = [] { stock(items::crate) = 0; }},
    {.who = {.kind = "obj_mission_npc_1", .idle = looks_around},
     .quest = ranch_hunt, .met = {.flags = {{fence_eater_met, 1}}},
     .offer = "3934-3935, 3936 zorar_mug, 3937-3940 own, 3941 zorar_happy, 3942 zorar_mug, 3943 zorar_curious, "
              "3944 own, 3945 zorar_curious, 3946 viriv_mug, 3947-3949 zorar_curious, 3950 viriv_heh, 3951 viriv_mug, "
              "3952 viriv_wink, 3953-3955 viriv_mug, 3956 zorar_curious, 3957 own, 3958 zorar_curious, 3959-3960 own, "
              "3961 zorar_curious, 3962 zorar_mug, 3963 zorar_yell, 3964 viriv_wink",
     .reminder = "3965-3966", .thanks = "4025, 4026-4028 zorar_mug, 4029-4030 own", .after = "4032",
     .gives = {.gifts = {gift::skill(hers::boomerang), gift::hearts(Heart::yellow, 100)},
               .sound = "snd_quenby_item_obtained", .words = "4031"},
     .stage = clues_wanted},
    {.who = {.kind = "obj_mission_npc_3", .idle = looks_around},
     .quest = dragon_hunt, .met = {.flags = {{dragons_met, dragon_steps::beaten}}},
     .offer = "8623-8624 zorar_yell, 8625-8626 own, 8627 zorar_yell", .reminder = "8625-8626, 8627 zorar_yell",
     .thanks = "8628-8631, 8622, 8632, 8633 zorar_happy, 8634-8636 dereze_mug, 8637-8638 own", .after = "8622",
     .gives = {.gifts = {gift::support_skill(cards::dragons_call), gift::hearts(Heart::blue, 100)},
               .sound = "snd_quenby_item_obtained", .words = "7223"},
     .stage = dragons_met},
};
// clang-format on
const Givers here(people);

// A murk that waits for its battle. On a higher difficulty it is stronger, and `looks` has another sprite for that.
struct Murk {
    Kind kind;
    Tiers<Sprite> looks;
};
constexpr Tiers<Sprite> dragon = "spr_dragon_idle",
                        their_leader{"spr_dragon_idle_ex", "spr_dragon_idle_zx", "spr_dragon_idle_zx"},
                        kerberos = "spr_kerberos_idle";
constexpr Murk murks[] = {{"obj_mission_murk_1", their_leader},
                          {"obj_mission_murk_2", dragon},
                          {"obj_mission_murk_3", dragon},
                          {"obj_mission_murk_4", kerberos}};
struct WaitingMurk : Instance {
    void start() override { step(); }
    void step() override {
        depth = -y;
        sprite = std::ranges::find(murks, acts_as(), &Murk::kind)->looks.now();
    }
};
const Types types(murks, &Murk::kind, row<WaitingMurk>({}));
}
