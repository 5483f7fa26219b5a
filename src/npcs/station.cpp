#include "core/audio.h"
#include "core/chapters.h"
#include "core/flags.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "items/reward.h"
#include "npcs/talker.h"
#include "scenes/moves.h"

// People of the blue town: the corporation's station and headquarters.
namespace {
using namespace flags;
constexpr Condition after_the_war = {.story = from(story::station_saved)};

// ---- an engineer who gives away lunch

constexpr int lunch_had = 316;  // flag
struct Dish {
    int cell, words;  // the item, and the text that names it
};
constexpr Dish dishes[] = {{items::cheesecake_bar, 3231}, {items::master_energ, 1925}, {items::soul_saver, 1927}};
Script<> lunch(Scene& s) {
    if (flag(lunch_had) == 0) {
        const int chosen = co_await s.say("4338-4339 mug_npc_69, 4340>end | 4341>end | 4342>end");
        const Dish& it = dishes[chosen - 1];
        sound("snd_notice");
        co_await s.say("4343-4344 mug_npc_69");
        sound("snd_quenby_item_obtained");
        ++stock(it.cell);
        co_await beat();
        tell(it.words, false);
        co_await heard(10);
    } else {
        co_await s.say("4345-4346 mug_npc_69", 10);
    }
    s.owner->frame = 2;
    co_await beat(6);
    flag(lunch_had) = 1;
}

// ---- the three leaders of the corporation: Dizo, Ravodo and Viruzo

// clang-format off
constexpr Row dizo[] = {
    passing(5, speaks),
    passing(10, [](Scene& s) {
        if (flag(trail) == trail_steps::call_heard) flag(trail) = trail_steps::gate_open;
        s.end();
    }),
};
bool may_fly_along() {
    return game.story >= story::station_saved && game.story <= story::sunset && flag(nebula_suit) == 1;
}
// clang-format on
Script<> ravodo(Scene& s) {
    const int answer = co_await says(s);
    if (answer != 1 || !may_fly_along()) co_return;
    co_await fade(1, 0.01);
    s.end({.story = game.story == story::station_saved ? story::off_to_the_general : -1, .frozen = true});
    warp({.room = "rm_35_veltrix_hq_1", .x = 832, .y = 1264, .walk_layer = walk_layers::ground, .room_music = true});
}

// ---- a thief who bets on everything

constexpr int lisk_met = 39;  // flag
Script<> lisk(Scene& s) {
    co_await says(s);
    if (game.story >= story::home_again && flag(lisk_paid) == 0) {
        sound("snd_quenby_item_obtained");
        co_await s.say("9268 spr_dot");
        flag(lisk_paid) = 1;
        destroy_all("obj_brenk_indicator");
    } else {
        co_await beat(3);
    }
    flag(lisk_met) = 1;
    if (game.story == story::second_morning) co_return s.end({.story = story::lisk_knows, .objective = 24});
    if (game.story == story::lisk_knows) s.end({.story = story::missions_hang, .objective = 25});
}

Script<> after_a_while(Scene& s) { co_await says(s, 6, 3); }
// clang-format off
constexpr Row viruzo[] = {passing(5, speaks), ends(10)};
constexpr Row takes_his_time[] = {passing(3, speaks), once(7, rests), ends(15)};
constexpr Talker people[] = {
    {.kind = "obj_npc_veltrix_2", .rests_as = "spr_soldier_red_left", .talks = "1896-1898"},
    {.kind = "obj_npc_veltrix_3", .rests = 0,
     .talks = "1890-1892, 1893 zorar_mug, 1894 own, 1895 viriv_mug"},
    {.kind = "obj_npc_veltrix_4", .leaves = true,
     .idle = animated, .turns = false, .talks = "1785-1792"},
    {.kind = "obj_npc_veltrix_17", .leaves = true, .rests = 2, .talks = "2066-2072"},
    {.kind = "obj_npc_veltrix_18", .leaves = true, .rests = 0, .talks = "2073-2075"},
    {.kind = "obj_npc_veltrix_19", .leaves = true,
     .rests_as = "spr_soldier_red_up", .talks = "2061-2062, 2063 zorar_heh, 2064 viriv_heh, 2065 own"},
    {.kind = "obj_npc_veltrix_20", .rests = 2, .talks = "2160-2169"},
    {.kind = "obj_npc_veltrix_21", .rests = 0,
     .talks = "2157, 2158 viriv_shook, 2159 zorar_curious"},
    {.kind = "obj_npc_veltrix_22", .rests = 2,
     .talks = "2149, 2150 viriv_shook, 2151-2153 own, 2154 zorar_cry, 2155-2156 own"},
    {.kind = "obj_npc_veltrix_23", .leaves = true,
     .idle = animated, .turns = false, .talks = "2052-2053, 2054 zorar_mug, 2055-2056 zorar_curious, 2057 zorar_sad"},
    {.kind = "obj_npc_veltrix_24", .leaves = true, .rests = 2, .talks = "2047-2051"},
    {.kind = "obj_npc_veltrix_25", .leaves = true, .idle = looks_around, .talks = "2058-2060"},
    {.kind = "obj_npc_veltrix_26", .idle = animated, .turns = false, .talks = "2173"},
    {.kind = "obj_npc_veltrix_27", .idle = animated, .turns = false, .talks = "2172"},
    {.kind = "obj_npc_veltrix_28", .rests = 0, .talks = "2180-2183"},
    {.kind = "obj_npc_veltrix_30", .rests = 3, .talks = "2176-2179"},
    {.kind = "obj_npc_veltrix_31", .rests = 1, .talks = "2174-2175"},
    {.kind = "obj_npc_veltrix_32", .rests_as = "spr_soldier_blue_up", .script = takes_his_time,
     .talks = "4335-4337"},
    {.kind = "obj_npc_veltrix_33", .rests = 0, .script = takes_his_time, .talks = "4347-4349"},
    {.kind = "obj_npc_veltrix_35", .rests_as = "spr_soldier_green_down", .script = takes_his_time,
     .talks = "4363-4365"},
    {.kind = "obj_npc_veltrix_36", .rests = 0, .script = takes_his_time, .talks = "4334"},
    {.kind = "obj_npc_veltrix_37", .rests = 2, .script = takes_his_time, .talks = "4350-4352"},
    {.kind = "obj_npc_veltrix_38", .idle = animated, .script = after_a_while,
     .turns = false,
     .talks = "3670-3672, 3673 zorar_curious, 3674-3677 own, 3678 zorar_heh, 3679 own, 3680 zorar_mug, "
              "3681 zorar_happy, 3682 own"},
    {.kind = "obj_npc_veltrix_39", .rests_as = "spr_soldier_red_down", .script = takes_his_time,
     .talks = "3657-3658"},
    {.kind = "obj_npc_veltrix_40", .idle = looks_around,
     .talks = "3659, 3660-3661 zorar_curious, 3662 own, 3663 viriv_shook, 3664 zorar_curious"},
    {.kind = "obj_npc_veltrix_41", .rests_as = "spr_soldier_red_up",
     .talks = "3683-3684, 2063 zorar_heh, 2064 viriv_heh, 2065 own"},
    {.kind = "obj_npc_veltrix_42", .rests_as = "spr_soldier_blue_up",
     .script = takes_his_time,
     .talks = {{{.story = from(story::home_again)}, "8545 dereze_mug, 8546-8547 own, 8548 dereze_mug, 8549-8551 own, "
              "8552 zorar_curious, 8553 zorar_mug, 8554 own"}, {{}, "3685-3687"}}},
    {.kind = "obj_npc_veltrix_1", .idle = animated, .turns = false, .broad = true, .at_once = true,
     .talks = "409-413"},
    {.kind = "obj_npc_veltrix_5", .idle = looks_around, .talks = "1899-1900"},
    {.kind = "obj_npc_veltrix_6", .idle = looks_around, .talks = "1888-1889"},
    {.kind = "obj_npc_veltrix_7", .idle = looks_around, .talks = "1834-1837"},
    {.kind = "obj_npc_veltrix_8", .rests = 1, .talks = "1831-1833"},
    {.kind = "obj_npc_veltrix_9", .rests = 2, .talks = "1827, 1828 viriv_sad, 1829-1830 own"},
    {.kind = "obj_npc_veltrix_10", .rests_as = "spr_soldier_red_up", .talks = "1945-1947"},
    {.kind = "obj_npc_veltrix_11", .rests = 1, .talks = "1956-1957, 1958 viriv_confident"},
    {.kind = "obj_npc_veltrix_12", .rests = 3, .talks = "1948-1955"},
    {.kind = "obj_npc_veltrix_29", .rests = 3, .talks = "10191, 2188, 2185-2186"},
    {.kind = "obj_npc_vermil", .idle = looks_around, .talks = "932000"},
    {.kind = "obj_npc_veltrix_34", .rests = 2, .script = lunch},
    {.kind = "obj_interact_lisk", .idle = animated, .script = lisk, .turns = false, .talks = {
        {{.story = below(story::lisk_knows), .flags = {{lisk_met, 0}}},
         "1793, 1794 zorar_happy, 1795-1797 own, 1798 zorar_mug, 1799 zorar_happy, 1800-1803 own, 1804 zorar_happy"},
        {{.story = below(story::lisk_knows)}, "1807-1808"},
        {{.story = story::lisk_knows},
         "3877, 3878 zorar_mug, 3879 own, 3880 zorar_happy, 3881-3886 own, 3887 zorar_happy"},
        {{.story = below(story::home_again)}, "3888, 3889 zorar_mug, 3890 own"},
        {{.flags = {{lisk_paid, 0}}}, "9274, 9275 zorar_curious, 9276 zorar_heh, 9277-9279 own"},
        {{}, "9270-9271, 9272 zorar_happy, 9273 own"}}},
    {.kind = "obj_npc_veltrix_dizo", .script = dizo, .talks = {
        {{.story = story::the_end, .flags = {{trail, trail_steps::call_heard}}},
         "10796 zorar_mug, 10797 own, 10798-10805 zorar_yell, 10806-10808 dizo_mad, 10809 zorar_mug, 10810 zorar_yell, "
         "12311-12312 viriv_mad"},
        {{.story = story::the_end},
         "9298 zorar_mug, 9299 dizo_concerned, 9300-9301 dizo_mad, 9302 own, 9303 dizo_concerned"},
        {after_the_war, "7196 dizo_concerned, 7197-7198 zorar_mug"},
        {{}, "9280-9282 dizo_concerned, 9283 zorar_sad, 9284 dizo_concerned, 9285-9286 own, 9287-9288 dizo_concerned, "
             "9289-9292 own"}}},
    {.kind = "obj_npc_veltrix_viruzo",
     .idle = animated, .script = viruzo, .turns = false, .talks = {
        {{.story = story::the_end},
         "9321-9322 zorar_curious, 9323-9324 viruzo_proud, 9325 own, 9326 zorar_curious, 9327-9330 own, "
         "9331-9333 viruzo_proud, 9335-9337 zorar_cry, 9338-9339 zorar_mug, 9340-9341 zorar_happy, 9342 dereze_happy, "
         "9343 zorar_heh, 9344-9345 zorar_mug, 9346-9347 dereze_happy, 9348-9349 own, 9350 viruzo_concerned, "
         "9351 dereze_mug, 9352-9353 own, 9354 dereze_happy, 9355-9357 own, 9358 dereze_happy, 9359 zorar_heh, "
         "9360 zorar_mug, 9361 zorar_happy"},
        {{}, "9308 own, 9309-9310 zorar_curious, 9311-9312 viruzo_worried2, 9313 zorar_mug, 9314 own, "
             "9315 viruzo_proud, 9316 viriv_goof, 9317 zorar_curious, 9318 own, 9319-9320 viruzo_worried"}}},
    {.kind = "obj_npc_veltrix_ravodo", .script = ravodo, .talks = {
        {{.story = story::the_end}, "9293-9294 own, 9295 zorar_mug, 9296 zorar_happy, 9297 zorar_mug"},
        {{.story = from(story::station_saved), .flags = {{nebula_suit, 0}}}, "7200 own, 7201 zorar_curious"},
        {after_the_war, "7199, 100001>end | 100002>end spr_dot"},
        {{}, "9305-9306 own, 9307 viriv_goof"}}},
};
// clang-format on
const Talkers here(people);
}
