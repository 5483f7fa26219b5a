#include "core/flags.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "items/items.h"
#include "items/things.h"
#include "overworld/followers.h"
#include "runtime/log.h"
#include "runtime/numbers.h"
#include "runtime/world.h"

// Things that lie in the rooms and that the heroine can take once.
namespace {
using namespace flags;
using namespace gift;
using namespace items;
constexpr auto flat = Thing::flat, standing = Thing::standing, on_ground = Thing::on_ground, on_cliff = Thing::on_cliff,
               bridge = Thing::bridge;

constexpr Thing lucky(Gift what, Thing::Lies lies = Thing::solid, bool still = false) {
    return {.lies = lies, .still = still, .gives = {.gifts = {what}, .doubles = true}};
}
constexpr Thing plain(Gift what, Thing::Lies lies = Thing::solid) { return {.lies = lies, .gives = {{what}}}; }
constexpr Thing strange(Gift what) { return {.gives = {.gifts = {what}, .strange = true, .doubles = true}}; }

// clang-format off
constexpr Lot money[] = {
    {"byte_75", lucky(bytes(75)), {1, 15, 26, 36}},
    {"byte_100", lucky(bytes(100)), {2, 13, 25, 41, 67}},
    {"byte_150", lucky(bytes(150)), {3, 31, 69}},
    {"byte_150", plain(bytes(150), flat), {21, 22, 29, 37, 38, 45, 46, 51, 53, 54, 55, 56, 57, 71, 76, 77, 79, 80}},
    {"byte_200", lucky(bytes(200)), {4, 14}},
    {"byte_250", lucky(bytes(250)), {5, 20, 42, 48, 66}},
    {"byte_300", lucky(bytes(300)), {6, 32, 35, 49, 52, 65}},
    {"byte_350", lucky(bytes(350)), {7, 12, 16}},
    {"byte_400", lucky(bytes(400)), {8, 17, 28, 30, 40, 68}},
    {"byte_500", lucky(bytes(75)), {19, 70}},  // things 19 and 70 give only 75 bytes, although they are named byte_500
    {"byte_500", lucky(bytes(500)), {9}},
    {"byte_500", lucky(bytes(500), on_ground), {33}},
    {"byte_500", plain(bytes(500), flat),
     {23, 39, 43, 44, 58, 59, 60, 61, 62, 72, 73, 74, 75, 78, 90, 91, 92, 93, 94, 95}},
    {"byte_1000", lucky(bytes(1000)), {10}},
    {"megabyte", lucky(bytes(2000)), {11, 18, 24, 27, 50, 63, 64, 81, 82, 83, 84, 85, 86, 87, 88, 89, 96, 97}},
    {"megabyte", lucky(bytes(4000)), {34, 47}},

    {"astrotech_5", lucky(astrotech(5)), {201, 205, 210}},
    {"astrotech_5", lucky(astrotech(5), flat), {213, 214, 219, 220, 221, 222, 225, 226, 229, 230, 234, 235}},
    {"astrotech_10", lucky(astrotech(10)), {202, 206, 211, 223}},
    {"astrotech_15", lucky(astrotech(15)), {203, 207, 212, 224, 252, 255, 256}},
    {"astrotech_15", strange(astrotech(15)), {236, 238, 239, 240}},
    {"astrotech_15", lucky(astrotech(15), flat),
     {215, 216, 218, 227, 228, 231, 232, 233, 241, 242, 243, 244, 245, 246, 247, 248, 249, 250, 257, 258, 259, 260,
      261, 262, 263, 264, 265}},
    {"astrotech_20", lucky(astrotech(20)), {204, 208, 217, 237, 251, 253, 254, 266, 267, 268}},

    {"Skill_Capsule_5", {.gives = {.gifts = {skill_points(5)}, .strange = true, .words = "5175-5176"}}, {510, 511}},
    {"Skill_Capsule_10", lucky(skill_points(10)), {501, 502, 504, 506, 507, 509, 515, 517, 519}},
    {"Skill_Capsule_25", lucky(skill_points(25)), {508, 512, 513, 514, 516, 518}},
    {"Skill_Capsule_25", lucky(skill_points(25), on_ground), {503}},
    {"Skill_Capsule_25", lucky(skill_points(25), on_cliff), {505}},
};
constexpr Lot items[] = {
    {"energ", lucky(item(energ)), {901, 904, 905, 906, 912, 913, 925, 937, 945, 952, 971, 981}},
    {"energ", strange(item(energ)), {955}},
    {"super_energ", lucky(item(super_energ)), {902, 907, 908, 909, 916, 917, 928, 931, 941, 975, 982}},
    {"hyper_energ", lucky(item(hyper_energ)), {903, 910, 940, 947, 964, 973, 983, 995, 999}},
    {"master_energ", lucky(item(master_energ)), {911, 924, 936, 959, 984}},
    {"master_energ_bridge", lucky(item(master_energ), bridge), {996, 1000}},
    {"legend_energ", lucky(item(legend_energ)), {922}},
    {"soul_saver", lucky(item(soul_saver), Thing::solid, true), {927, 942, 962}},
    {"battle_mint", lucky(item(battle_mint), Thing::solid, true), {914, 915, 926, 943, 951, 953, 960, 970}},
    {"battle_mint", lucky(item(battle_mint), on_ground, true), {930}},
    {"sour_candy", lucky(item(sour_candy), Thing::solid, true), {938, 939, 948, 974}},
    {"gumdrop", lucky(item(gumdrop)), {957, 958, 965}},
    {"cheesecake_bar", lucky(item(cheesecake_bar)), {980}},
    {"revival_fluid", lucky(item(revival_fluid)), {946, 961, 963, 969, 985, 986}},
    {"elixir", lucky(item(elixir)), {923, 929, 934, 935, 949, 972}},
    {"holo_fluid", lucky(item(holo_fluid)), {944, 950, 967, 968, 987, 988, 997}},
    {"ez_stun", lucky(item(ez_stun)), {989, 990}},
    {"ez_burn", lucky(item(ez_burn)), {991, 992}},
    {"ez_meter", lucky(item(ez_meter)), {993, 994}},
    {"ez_meter_bridge", lucky(item(ez_meter), bridge), {998}},
    {"super_elixir", lucky(item(super_elixir)), {976, 977, 978, 979}},
    {"HP_booster", lucky(item(hp_booster)), {601, 602, 603, 604, 605, 606, 607}},
    {"shield_booster", lucky(item(shield_booster)), {401, 402, 403, 405, 406}},
    {"skill_booster", plain(item(skill_booster)), {701, 703, 705, 707, 709, 718, 719, 723, 724, 725, 726, 727, 728, 729,
      730, 731, 732, 733, 734, 735, 736, 737, 738, 739, 740, 741, 742}},
    {"skill_booster", plain(item(skill_booster), on_cliff), {706}},
    {"skill_booster", plain(item(skill_booster)), {783, 784, 785, 786, 787, 788, 789, 790, 791, 792, 793, 794, 795, 796,
      797, 798, 799, 800, 809, 810, 811, 812, 813, 814}},
};
constexpr Lot skills[] = {
    {"as_moonlight_dive", plain(skill(hers::moonlight_dive), standing), {702}},
    {"as_flame_grenade", plain(skill(hers::flame_grenade), standing), {704}},
    {"as_cosmic_rift", plain(skill(his::cosmic_rift), standing), {710}},
    {"as_shuriken", plain(skill(his::shuriken), standing), {711}},
    {"as_phantom_strike", plain(skill(his::phantom_strike), standing), {712}},
    {"as_nightingale", plain(skill(his::nightingale), standing), {715}},
    {"as_judgement", plain(skill(his::judgement), standing), {716}},
    {"as_nebula_grenade", plain(skill(his::nebula_grenade), standing), {717}},
    {"as_monster_essence", plain(skill(his::monster_essence), standing), {720}},
    {"as_berserker", plain(skill(his::berserker), standing), {721}},
    {"as_atomic_blaster", plain(skill(his::atomic_blaster), standing), {722}},
    {"ss_veltrix_force", plain(support_skill(cards::veltrix_force), standing), {801}},
    {"ss_tavi_boost", plain(support_skill(cards::meter_charge), standing), {802}},
    {"ss_crimson_aura", plain(support_skill(cards::crimson_aura), standing), {803}},
    {"ss_astro_boost", plain(support_skill(cards::astrotech_boost), standing), {804}},
    {"ss_vital_aura", plain(support_skill(cards::vital_aura), standing), {805}},
    {"ss_crossfire", plain(support_skill(cards::crossfire), standing), {806}},
    {"ss_lockon", plain(support_skill(cards::lock_on), standing), {807}},
    {"ss_ancient_venom", plain(support_skill(cards::ancient_venom), standing), {808}},
};

// ---- things that belong to a puzzle or a quest

constexpr int first_switch = 751, last_switch = 756;
void count_switches() {
    flag(crater_switches) = 0;
    for (int number = first_switch; number <= last_switch; ++number) flag(crater_switches) += flag(number) == 1;
}
struct Forcefield : Instance {  // disappears once all six crater switches are pressed
    void step() override {
        count_switches();
        if (flag(crater_switches) == 6) destroy(*this);
    }
};
constexpr Thing crater_switch(Kind kind, int number) {
    return {.kind = kind, .flag = number, .until = {skill(hers::soul_gun)}, .lies = flat,
            .gives = {.sound = "snd_switch"},
            .also = [] { count_switches(); log_for_owner(decimal(flag(crater_switches))); },
            .talks = {{{.flags = {{crater_switches, 6}}}, "4800"}, {{}, "4799"}}};
}

Pages panels_told() {
    constexpr int all_panels = 10;
    if (game.moon_panels != all_panels) return "200037";
    if (flag(coil_bought) == 1) return "200037, 110066-110067 viriv_mug";
    return "200037, 110068-110071 viriv_mug";
}
Pages crates_told() {
    const int taken = crates_found();
    return taken == 1 ? Pages("3919") : taken == 2 ? Pages("3920") : Pages("3921, 3922 viriv_mug");
}
constexpr Lot wanted[] = {
    {"mondral_panel", {.gives = {{item(moon_panel)}}, .also = [] { ++game.moon_panels; }, .tells = panels_told},
     {851, 852, 853, 854, 855, 856, 857, 858, 859, 860}},
    {"cargo", {.gives = {{item(crate)}}, .tells = crates_told}, {first_crate, first_crate + 1, first_crate + 2}},
};

constexpr int keystones = 498;
constexpr Talks both_keystones = {
    {{.flags = {{keystones, 1}}}, "8400, 8401 dereze_happy"},
    {{}, "8400, 8402-8404 dereze_mug, 8405-8407 viriv_mug, 8408 dereze_mug, 8409 dereze_happy, 8410-8411 zorar_happy"}};
constexpr Reward one_keystone = {.gifts = {adds(keystones)}, .sound = "snd_quenby_phantom_sound"};

constexpr Row cold_cube[] = {passing(3, [] { talk("1337-1338, 1335, 1336 zorar_mug"); }), ends(9)};

constexpr Thing others[] = {
    crater_switch("obj_761_crater_switch", 751), crater_switch("obj_762_crater_switch", 752),
    crater_switch("obj_763_crater_switch", 753), crater_switch("obj_764_crater_switch", 754),
    crater_switch("obj_765_crater_switch", 755), crater_switch("obj_766_crater_switch", 756),
    {.kind = "obj_209_hertz_cube_1", .pickup = 209, .open = {.flags = {{cube_charged, 1}}},
     .refuses = cold_cube, .opened = "spr_items_astrotech_strip4",
     .gives = {.gifts = {astrotech(100)}, .doubles = true}},
    {.kind = "obj_708_as_soul_gun", .pickup = 708, .lies = standing, .open = {.flags = {{crater_switches, 6}}},
     .locked = "4796-4798", .gives = {{skill(hers::soul_gun)}}},
    {.kind = "obj_490_excalibur", .flag = sword_found,
     .gives = {.gifts = {skill(his::excalibur)}, .sound = "snd_quenby_item_obtained",
               .words = "7218, 8412 dereze_happy, 8413-8414 dereze_shy, 8415 zorar_happy, 8416 viriv_happy, "
                        "8417 dereze_happy"},
     .also = face_each_other},
    {.kind = "obj_496_keystone_1", .flag = first_keystone, .gives = one_keystone, .also = face_each_other,
     .talks = both_keystones},
    {.kind = "obj_497_keystone_2", .flag = second_keystone, .gives = one_keystone, .also = face_each_other,
     .talks = both_keystones},
    {.kind = "obj_815_lost_cargo", .pickup = 815, .talked_about = true,
     .gives = {.gifts = {item(crate)},
               .words = "12320, 12326 viriv_mug, 12327 zorar_curious, 12321-12323 zorar_curious, 12324 viriv_happy, "
                        "12325 zorar_curious, 12328 viriv_mug, 12329-12330 zorar_curious, 12331 viriv_happy"}},
    {.kind = "soldier_badge", .flag = badge_found, .lies = flat,
     .gives = {.gifts = {item(badge, 2)}, .words = "941114"}},
    {.kind = "obj_816_star_chart", .pickup = 816, .lies = flat,
     .gives = {.gifts = {item(star_chart)}, .words = "941112"}},
    {.kind = "coach_gift", .lies = flat, .still = true,
     .gives = {.gifts = {suit(suit_looks::lime), sets(coach_quest, 3)}, .words = "941100, 9842"},
     .also = [] { destroy_all("coach_gift"); }},
    {.kind = "piton_cairn", .lies = flat,
     .gives = {.gifts = {sets(greeting_left)}, .sound = "snd_link", .words = "941101"}},
    {.kind = "obj_867_mondral_camellia", .pickup = 867,
     .gives = {.sound = "snd_quenby_item_obtained", .words = "8097"}},
    {.kind = "obj_868_night_phlox", .pickup = 868, .gives = {.sound = "snd_quenby_item_obtained", .words = "8098"}},
    {.kind = "obj_869_harmonia_coral", .pickup = 869, .gives = {.sound = "snd_quenby_item_obtained", .words = "8099"}},
};
// clang-format on
const Lots here(money), more(items), taught(skills), asked_for(wanted);
const Things rest(others);
const Types types{row<Forcefield>("obj_item_forcefield_1")};
}
