#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "core/audio.h"
#include "core/chapters.h"
#include "core/flags.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "items/items.h"
#include "npcs/talker.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "runtime/world.h"
#include "scenes/moves.h"

// The people of Vivizavaru, the town in which the story begins.
namespace {
// flags: what these people have done with the heroine already
constexpr int remembered_her = 21, gave_energ = 23, told_off = 24, met_flyer = 25, asked_for_the_pier = 1;

constexpr The<Townsperson> lune = "obj_npc_vivizavaru_8";

Script<> hops(Scene& s, Townsperson* who, Pages words) {
    const auto lands = [&] {
        who->lifted = std::max(10 - std::abs(9 - s.wait), 0);
        return s.waited(21);
    };
    if (who) co_await hold(lands);
    co_await s.say(2, words, 3);
}

// The robot rolls down the street. If the heroine stands in front of it, it first moves aside, away from Viriv.
bool rolls_off(Instance& it) {
    constexpr double wide = 20;
    const bool in_his_way = heroine->y >= it.y && std::fabs(heroine->x - it.x) < wide;
    if (!in_his_way) return walk_down(it, 950);
    const double side = viriv_follower->x > heroine->x ? -1 : 1;
    turn(it, side < 0 ? Facing::left : Facing::right);
    it.x += side;
    return false;
}

Script<> surprise(Scene& s) {
    Townsperson* const carro = s.owner.as<Townsperson>();
    if (flag(gave_energ) != 0) {
        co_await s.say("841 own");
        carro->frame = 1;
        co_await beat(3);
        co_return;
    }
    co_await beat();
    co_await hops(s, carro, "842 own, 843 zorar_mug");
    co_await hops(s, lune.get(), "844 mug_npc_4");
    co_await hops(s, carro, "845 own");
    co_await hops(s, lune.get(), "846 mug_npc_4");
    co_await hops(s, carro, "847 own");
    co_await hops(s, lune.get(), "848 mug_npc_4");
    sound("snd_quenby_item_obtained");
    ++stock(items::energ);
    flag(gave_energ) = 1;
    co_await s.say(2, "200047 spr_dot", 1);
    co_await s.say("849 zorar_happy, 850-851 zorar_pout", 3);
    co_await hops(s, carro, "852 own");
    co_await hops(s, lune.get(), "853 mug_npc_4");
    carro->frame = 1;
    co_await beat(2);
}
Script<> robot(Scene& s) {
    Townsperson& it = *s.owner.as<Townsperson>();
    co_await says(s, 3, 4);
    it.shadowless = true;
    co_await hold([&] { return rolls_off(it); });
    co_await s.say(3, "825 zorar_curious", 1);
    co_await hold([&] { return walk_down(it, view.y + view.height + info(it.sprite).y); });
    co_await beat(2);
    flag(flags::robot_left) = 1;
    it.leave();
}
Script<> red_soldier(Scene& s) {
    co_await says(s, 3, 4);
    rests(s);
    co_await beat(4);
    if (flag(told_off) == 0)
        talk("869 viriv_heh, 870 zorar_curious, 871-872 zorar_yell, 873 viriv_goof, 874 zorar_pout");
    co_await heard(4);
    flag(told_off) = 1;
}

// clang-format off
constexpr Talker people[] = {
    {.kind = "obj_npc_vivizavaru_1", .spoken_flag = remembered_her, .rests = 1, .talks = {
        {{.flags = {{remembered_her, 0}}}, "802 own, 803 zorar_mug, 804 own, 805 zorar_mug, 806-808 own, "
                                           "809 zorar_sad, 810 own, 811-814 zorar_mug, 815 own, 816 zorar_mug"},
        {{}, "817"}}},
    {.kind = "obj_npc_vivizavaru_2", .idle = animated, .script = robot, .floats = 1, .talks = {
        {{}, "818 mug_unknown, 819 viriv_mug, 820 viriv_sad, 821 zorar_mug, 822 mug_npc_3, 823 viriv_sad, "
             "824 zorar_curious"}}},
    {.kind = "obj_npc_vivizavaru_3", .rests = 3, .talks = "796-797"},
    {.kind = "obj_npc_vivizavaru_4", .turns = false, .hovers = true, .talks = "801"},
    {.kind = "obj_npc_vivizavaru_5", .talks = "13014-13015"},
    {.kind = "obj_npc_vivizavaru_6", .rests_as = "spr_soldier_green_down", .talks = {
        {{.story = below(story::crash_seen)}, "798"}, {{}, "799-800"}}},
    {.kind = "obj_npc_vivizavaru_7", .idle = looks_around, .talks = "876-882"},
    {.kind = "obj_npc_vivizavaru_8", .rests = 3, .talks = "840"},
    {.kind = "obj_npc_vivizavaru_10", .rests = 1, .script = surprise},
    {.kind = "obj_npc_vivizavaru_11", .moved = {{{.story = from(story::out_of_the_realm)}, 992, 990, 3}},
     .talks = {{{.story = from(story::out_of_the_realm)}, "1414"}, {{}, "1103-1104"}}},
    {.kind = "obj_npc_vivizavaru_12", .rests = 1, .talks = "883-885"},
    {.kind = "obj_npc_vivizavaru_13", .idle = looks_around, .spoken_flag = met_flyer,
     .hovers = true, .talks = {
        {{.flags = {{met_flyer, 0}}}, "886-887 own, 888 zorar_mug, 889 zorar_curious, 890 viriv_hmph, 891 zorar_heh, "
                                      "892 own, 893 zorar_heh, 894 own, 895 zorar_heh, 896 own, 897 viriv_heh"},
        {{}, "898 own, 899 viriv_hmph"}}},
    {.kind = "obj_npc_vivizavaru_14", .rests_as = "spr_soldier_red_right",
     .script = red_soldier, .talks = {
        {{.flags = {{told_off, 0}}}, "854 own, 855 zorar_mug, 856-858 own, 859-860 zorar_mug, 861-865 own, "
                                     "866-867 zorar_happy, 868 own"},
        {{}, "875"}}},
    {.kind = "obj_npc_vivizavaru_16", .rests = 1, .talks = "1415-1419"},
    {.kind = "obj_npc_vivizavaru_17", .talks = "13011-13012"},
    {.kind = "obj_npc_vivizavaru_18", .talks = {
        {{}, "13001-13002, 13003>13006 | 13004>13007 | 13005>13008, 13006 end, 13007 end, 13008-13009"}}},
    {.kind = "obj_npc_vivizavaru_19", .rests = as_he_is,
     .talks = "936-937 own, 938 viriv_mug, 939 own, 940 zorar_mug, 941 own"},
    {.kind = "obj_npc_vivizavaru_20", .rests = 2,
     .talks = "942 own, 943 viriv_happy, 944 own, 945 zorar_mug, 946 own, 947 zorar_curious"},
    {.kind = "obj_npc_vivizavaru_21", .rests = 0, .talks = "948-951"},
    {.kind = "obj_npc_vivizavaru_22", .idle = looks_around,
     .talks = "1105-1110 own, 1111 zorar_curious, 1112-1113 own"},
    {.kind = "obj_npc_vivizavaru_23", .rests = 3, .talks = "952"},
    {.kind = "obj_npc_vivizavaru_24", .rests = 3, .talks = "959-960"},
    {.kind = "obj_npc_vivizavaru_25", .rests = 3, .talks = "953-958"},
    {.kind = "obj_npc_vivizavaru_27", .spoken_flag = asked_for_the_pier, .at_once = true,
     .also = [] { if (game.objective == objectives::find_the_pier) game.objective = objectives::up_the_pier; },
     .talks = {
        {{.flags = {{asked_for_the_pier, 0}}}, "391 own, 392 zorar_curious, 393-394 own, 395 zorar_mug, 396-402 own"},
        {{}, "403-406 own, 407 zorar_mug, 408 own"}}},
    {.kind = "obj_npc_vivizavaru_32",
     .idle = looks_around, .spoken_flag = flags::engineer_asked, .talks = "8488 own, 8489 zorar_curious, 8490 own"},
};
// clang-format on
const Talkers here(people);
}
