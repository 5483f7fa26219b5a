#include "battle/combos/list.h"
#include "core/audio.h"
#include "core/flags.h"
#include "dialogue/text_box.h"
#include "items/reward.h"
#include "npcs/talker.h"
#include "overworld/heroine.h"
#include "runtime/random.h"

// People from far away, each of whom the heroine meets for a short talk.
namespace {
using namespace flags;
constexpr int sorrels_gift = 474, dravik_heard = 469;  // flags
constexpr int met_as_ex = 2;                           // value of the flag grimrock_seen

Script<> sorrel(Scene& s) {
    co_await says(s);
    if (flag(sorrels_gift) == 0) {
        chime({.sound = "snd_quenby_item_obtained"});
        learn_combo(combos::snack_time);
        flag(sorrels_gift) = 1;
        co_await s.say("7224 spr_dot", 10);
    } else {
        co_await beat(6);
    }
}
// clang-format off
constexpr Row eskel[] = {  // Eskel's music goes on after the talk
    once(5, [] { music_mode = MusicMode::scene; music("mus_synthtronic"); }),
    passing(10, speaks),
    ends(19),
};
// clang-format on
// Tessaly comments on how many hours the player had played when the heroine first talked to her.
Script<> tessaly(Scene& s) {
    if (flag(pace_told) == 0) {
        flag(hours_told) = flag(play_hours);
        flag(pace_told) = 1;
    }
    co_await usual_talk(s);
}
// Joriel wears one of three suits; with two of them the last sentence is different.
std::vector<Page> words_of_joriel(Sprite suit) {
    std::vector<Page> pages =
        Pages("9119 zorar_mug, 9120 own, 9125-9128, 9130, 9129 zorar_mug, 9124 own").read("mug_npc_130");
    for (Page& one : pages)
        if (disguised() && one.portrait == "zorar_mug") one.portrait = "spr_mug_veltrix_soldier_green";
    if (suit == "spr_ks_npc_joriel_nova_guard") pages.back().text = 9122;
    if (suit == "spr_ks_npc_joriel_arclight") pages.back().text = 9123;
    return pages;
}
Script<> joriel(Scene& s) {
    co_await beat(3);
    talk(words_of_joriel(s.owner->sprite));
    co_await heard(4);
    rests(s);
    co_await beat(3);
}
template <int stage>
Script<> vennick(Scene& s) {
    co_await says(s, 3, 4);
    flag(vennicks_talks) = stage;
    co_await beat(3);
}

// clang-format off
constexpr Talker people[] = {
    {.kind = "obj_ks_npc_pellam", .idle = animated, .turns = false, .shadow = false,
     .talks = "8900"},
    {.kind = "obj_ks_npc_ostrid", .idle = looks_around,
     .talks = "8980 zorar_happy, 8981-8986 own"},
    {.kind = "obj_ks_npc_brannoc", .idle = looks_around,
     .talks = "8991, 8992 viriv_mug, 8993 viriv_happy, 8994 viriv_mug, 8995 own, 8996 viriv_mug, 8997 zorar_cry, "
              "8998 zorar_curious, 8999 viriv_mug"},
    {.kind = "obj_ks_npc_ilvey", .idle = looks_around, .talks = "8897-8899"},
    {.kind = "obj_ks_npc_morwen", .idle = looks_around, .talks = {
        {{.flags = {{grimrock_seen, met_as_ex}}},
         "9027 zorar_mug, 9028 zorar_curious, 9029 own, 9030 viriv_mug, 9031-9032 own, 9033-9034 zorar_happy, "
         "9035-9036 zorar_mug, 9037-9041 own, 9042 zorar_happy, 9043 viriv_mug, 9044-9049 own, 9050-9051 viriv_wink, "
         "9052-9058 own, 9059 viriv_goof, 9060 viriv_happy"},
        {{}, "9027 zorar_mug, 9028 zorar_curious, 9029 own, 9030 viriv_mug, 9031-9032 own, 9033-9034 zorar_happy, "
             "9035-9036 zorar_mug, 9037-9041 own, 9042 zorar_happy, 9043 viriv_mug, 9044-9049 own"}}},
    {.kind = "obj_ks_npc_faelan", .idle = looks_around,
     .talks = "8901, 8902>8905 | 8903>8906 | 8904>8911 spr_dot, 8905 own end, 8906-8910 end, 8911-8912"},
    {.kind = "obj_ks_npc_nimra",
     .talks = "9004-9009, 9010 zorar_happy, 9014 viriv_heh, 9011-9013 own"},
    {.kind = "obj_ks_npc_olvane_fan", .talks = "9061-9064, 9065 viriv_goof, 9066 own"},
    {.kind = "obj_ks_npc_olvane",
     .talks = "9075-9077, 9078 zorar_curious, 9079-9081 own, 9082 viriv_mug, 9083-9084 own, 9085 viriv_goof"},
    {.kind = "obj_ks_npc_pryce", .idle = animated, .turns = false, .talks = "8913"},
    {.kind = "obj_ks_npc_rusk", .idle = looks_around, .talks = "8987-8990"},
    {.kind = "obj_ks_npc_tamsin", .idle = looks_around, .talks = {
        {{.flags = {{miners_mission, quest_done}}}, "8969, 8977-8978, 8970-8976"},
        {{}, "8958-8959, 8966 zorar_curious, 8979 viriv_mug, 8960 own, 8961 viriv_shook, 8962-8963 own, "
             "8964 viriv_goof, 8965 own, 8967-8968"}}},
    {.kind = "obj_ks_npc_wexler", .talks = "9015-9022"},
    {.kind = "obj_ks_npc_sorrel", .idle = looks_around, .script = sorrel, .talks = {
        {{.flags = {{sorrels_gift, 0}}}, "8888-8889"},
        {{}, "8890 zorar_mug, 8891 own, 8892 zorar_yum, 8893-8894 own, 8895 viriv_goof, 8896 viriv_happy"}}},
    {.kind = "obj_ks_npc_tessaly", .idle = looks_around,
     .script = tessaly, .talks = {
        {{.flags = {{pace_told, 2}}}, "8942-8944"}, {{.flags = {{hours_told, 0}}}, "8933, 8928-8932"},
        {{.flags = {{hours_told, up_to(3)}}}, "8933-8935"}, {{.flags = {{hours_told, up_to(8)}}}, "8933, 8936-8937"},
        {{}, "8933, 8938-8941"}}},
    {.kind = "obj_ks_npc_eskel", .idle = looks_around, .script = eskel, .talks = "9000-9003"},
    {.kind = "obj_ks_npc_quorvin", .idle = looks_around,
     .talks = "8946, 8947 zorar_curious, 8948-8950 own, 8951 zorar_mug, 8952 viriv_mug, 8953-8954 own, "
              "8955 viriv_happy, 8956 own"},
    {.kind = "obj_ks_npc_dravik", .idle = looks_around, .spoken_flag = dravik_heard, .talks = {
        {{.flags = {{dravik_heard, 1}}}, "9233-9236"},
        {{}, "9219-9224, 9091, 9092 zorar_curious, 9093-9098 zorar_sad, 9107-9109 zorar_curious, 9110 zorar_sad, "
             "9101 own, 9102 zorar_mug, 9103 own, 9225 zorar_curious, 9226-9228 own, 9114-9118, 9229-9230 zorar_mug, "
             "9231 zorar_curious, 9232 own"}}},
    {.kind = "obj_ks_npc_rozir_soldier", .rests_as = "spr_soldier_red_up",
     .talks = "9542 zorar_curious, 9543-9544 spr_mug_veltrix_soldier_red, 9545-9551 spr_dot, 9553"},

    // Vennick travels to see ten sights. The heroine meets him in four places.
    {.kind = "obj_ks_npc_vennick_1", .idle = looks_around, .script = vennick<1>,
     .talks = "9131-9132, 9145, 9133-9139, 9140 viriv_mug, 9141-9142 zorar_curious, 9143-9144 own"},
    {.kind = "obj_ks_npc_vennick_2",
     .idle = animated, .script = vennick<2>, .solid = false, .turns = false, .shadow = false,
     .talks = "9146, 9147 zorar_curious, 9148-9150 own, 9151 zorar_happy, 9152-9154 own, 9155 viriv_heh"},
    {.kind = "obj_ks_npc_vennick_3",
     .idle = animated, .script = vennick<3>, .solid = false, .turns = false, .shadow = false,
     .talks = "9156, 9157-9158 zorar_mug, 9159-9161 own, 9162 zorar_sad, 9163-9168 own"},
    {.kind = "obj_ks_npc_vennick_4",
     .idle = animated, .turns = false, .shadow = false, .talks = "9169-9176"},
};
constexpr Talker in_a_suit[] = {
    {.kind = "obj_ks_npc_joriel", .script = joriel}};
// clang-format on
struct Suited : Townsperson {
    void start() override {
        Townsperson::start();
        sprite = rng.one_of<Sprite>(
            {"spr_ks_npc_joriel_nova_guard", "spr_ks_npc_joriel_arclight", "spr_ks_npc_joriel_redshift"});
    }
};
const Talkers here(people), joriels(in_a_suit, row<Suited>({}));
}
