#include "battle/combos/list.h"
#include "core/audio.h"
#include "core/flags.h"
#include "quests/giver.h"

// The quests that the people of the station give.
namespace {
using namespace flags;
Script<> seven_combos(Scene& s) {
    const bool content = co_await is_content(s, 3, 1);
    if (!content) co_return;
    co_await beat(6);
    sound("snd_quenby_item_obtained");
    pays(s);
    co_await tells_the_reward(s);
}
// clang-format off
constexpr Giver people[] = {
    {.who = {.kind = "obj_npc_sidequest_107",
             .leaves = true, .idle = animated, .script = seven_combos, .turns = false, .shadow = false},
     .quest = combo_quest, .met = {.flags = {{combos_shown, from(7)}}},
     .offer = "1962, 1963 zorar_mug, 1964-1967 own, 1968 zorar_mug, 1969 own, 1970 zorar_curious, 1971 own, "
              "1972 zorar_curious, 1973 own, 1974-1975 zorar_mug, 1976 own",
     .reminder = "1977-1981", .thanks = "1984-1986", .after = "1988",
     .gives = {.gifts = {gift::hearts(Heart::blue, 10)},
               .words = "1987, 839, 826-828 mug_npc_34, 1982, 829-831"},
     .also = [] { learn_combo(combos::drone_fiesta); }},
    {.who = {.kind = "obj_npc_sidequest_189"},
     .quest = coach_quest, .met = {.flags = {{unhurt_wins, from(50)}}},
     .offer = "4067-4079", .reminder = "4076, 4078-4079",
     .thanks = "4080-4081, 4082 viriv_yell, 4083-4086 own, 4087 viriv_heh, 4088-4090 own, 4091 zorar_heh, 4092 own",
     .after = "4086",  // said until the heroine leaves the room; then the coach is gone, and his present lies there
     .thanks_to_soldiers = "4080-4081, 4082 spr_mug_veltrix_soldier_red, 4083-4086 own, "
                           "4087 spr_mug_veltrix_soldier_red, 4088-4090 own, 4091 spr_mug_veltrix_soldier_green, "
                           "4092 own"},
    {.who = {.kind = "obj_npc_sidequest_192"}, .quest = nurse_quest,
     .wants = {gift::item(items::elixir), gift::item(items::revival_fluid)},
     .offer = "8039-8041, 8042 viriv_happy, 8043 own, 8055, 8044 viriv_wink", .reminder = "8043, 8055",
     .thanks = "8045 viriv_mug, 8046 own, 8047 viriv_mug, 8048-8049 own, 8050 viriv_goof, 8051-8053 own",
     .after = "8054, 8056, 8057 viriv_happy, 8058 own",
     .gives = {.gifts = {gift::item(items::legend_energ), gift::item(items::holo_fluid), gift::hearts(Heart::blue, 10)},
               .words = "8059"}},
    {.who = {.kind = "obj_npc_sidequest_193"}, .quest = flower_quest,
     .wants = {gift::find(867), gift::find(868), gift::find(869)},  // the three kinds of flowers
     .offer = "8060, 8061 zorar_happy, 8062 own, 8090, 8063 zorar_curious, 8064-8067 own, 8068 zorar_curious, "
              "8089 zorar_cry, 8069-8070 own, 8071 zorar_curious, 8072-8081 own, 8091 viriv_heh, 8082 own, "
              "8083 zorar_cry, 8084-8085 own",
     .reminder = "8076-8081, 8091 viriv_heh, 8082 own, 8083 zorar_cry, 8084-8085 own",
     .thanks = "8086 zorar_curious, 8087-8088 own", .after = "8093, 8094 zorar_curious, 8095 zorar_cry, 8096 own",
     .gives = {.gifts = {gift::item(items::gumdrop), gift::bytes(10000), gift::hearts(Heart::blue, 10)},
               .words = "8092"}},
};
// clang-format on
const Givers here(people);
}
