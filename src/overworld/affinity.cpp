#include "overworld/affinity.h"

#include <algorithm>
#include <string>

#include "core/audio.h"
#include "core/state.h"
#include "overworld/heroine.h"
#include "runtime/world.h"

namespace {
using enum Heart;
struct First {
    Kind who;
    int flag;
    Heart town;
    int points;
};
// clang-format off
constexpr First firsts[] = {
    {"obj_npc_vivizavaru_1", 901, red, 2}, {"obj_npc_vivizavaru_3", 903, red, 2},
    {"obj_npc_vivizavaru_4", 904, red, 2}, {"obj_npc_vivizavaru_5", 905, red, 2},
    {"obj_npc_vivizavaru_6", 906, red, 2}, {"obj_npc_vivizavaru_7", 907, red, 2},
    {"obj_npc_vivizavaru_8", 908, red, 2}, {"obj_npc_vivizavaru_10", 910, red, 2},
    {"obj_npc_vivizavaru_11", 911, red, 2}, {"obj_npc_vivizavaru_12", 912, red, 2},
    {"obj_npc_vivizavaru_13", 913, red, 2}, {"obj_npc_vivizavaru_14", 914, red, 2},
    {"obj_npc_vivizavaru_17", 917, red, 2}, {"obj_npc_vivizavaru_18", 918, red, 2},
    {"obj_npc_vivizavaru_19", 919, red, 2}, {"obj_npc_vivizavaru_20", 920, red, 2},
    {"obj_npc_vivizavaru_21", 921, red, 2}, {"obj_npc_vivizavaru_22", 922, red, 2},
    {"obj_npc_vivizavaru_24", 924, red, 2}, {"obj_npc_vivizavaru_25", 925, red, 2},
    {"obj_npc_vivizavaru_27", 927, red, 2},
    {"obj_npc_vivizavaru_2", 902, red, 10}, {"obj_npc_vivizavaru_9", 909, red, 10},
    {"obj_npc_vivizavaru_15_sidequest_2", 915, red, 10}, {"obj_npc_vivizavaru_16", 916, red, 10},
    {"obj_npc_vivizavaru_23", 923, red, 10}, {"obj_npc_vivizavaru_26_saber_plus", 926, red, 10},
    {"obj_npc_vivizavaru_28_astrotech_trader", 928, red, 10}, {"obj_npc_vivizavaru_29_merchant", 929, red, 10},
    {"obj_npc_vivizavaru_30", 930, red, 10}, {"obj_npc_vivizavaru_31_sidequest_1", 931, red, 10},
    {"obj_npc_sidequest_191", 932, red, 10}, {"obj_npc_vivizavaru_32", 933, red, 10},
    {"obj_mett", 940, red, 100},
    {"obj_npc_veltrix_1", 941, blue, 2}, {"obj_npc_veltrix_2", 942, blue, 2}, {"obj_npc_veltrix_3", 943, blue, 2},
    {"obj_npc_veltrix_4", 944, blue, 2}, {"obj_npc_veltrix_5", 945, blue, 2}, {"obj_npc_veltrix_6", 946, blue, 2},
    {"obj_npc_veltrix_7", 947, blue, 2}, {"obj_npc_veltrix_8", 948, blue, 2}, {"obj_npc_veltrix_9", 949, blue, 2},
    {"obj_npc_veltrix_10", 950, blue, 2}, {"obj_npc_veltrix_11", 951, blue, 2}, {"obj_npc_veltrix_12", 952, blue, 2},
    {"obj_npc_veltrix_17", 957, blue, 2}, {"obj_npc_veltrix_18", 958, blue, 2}, {"obj_npc_veltrix_19", 959, blue, 2},
    {"obj_npc_veltrix_20", 960, blue, 2}, {"obj_npc_veltrix_21", 961, blue, 2}, {"obj_npc_veltrix_22", 962, blue, 2},
    {"obj_npc_veltrix_23", 963, blue, 2}, {"obj_npc_veltrix_24", 964, blue, 2}, {"obj_npc_veltrix_25", 965, blue, 2},
    {"obj_npc_veltrix_26", 966, blue, 2}, {"obj_npc_veltrix_27", 967, blue, 2}, {"obj_npc_veltrix_28", 968, blue, 2},
    {"obj_npc_veltrix_29", 969, blue, 2}, {"obj_npc_veltrix_30", 970, blue, 2}, {"obj_npc_veltrix_31", 971, blue, 2},
    {"obj_npc_veltrix_13_merchant", 953, blue, 10}, {"obj_npc_veltrix_14_astrotech_trader", 954, blue, 10},
    {"obj_npc_veltrix_15_neural_trader", 955, blue, 10}, {"obj_npc_veltrix_16_jetsuit_merchant", 956, blue, 10},
    {"obj_npc_veltrix_32", 972, blue, 10}, {"obj_npc_veltrix_33", 973, blue, 10},
    {"obj_npc_veltrix_34", 974, blue, 10}, {"obj_npc_veltrix_35", 975, blue, 10},
    {"obj_npc_veltrix_36", 976, blue, 10}, {"obj_npc_veltrix_37", 977, blue, 10},
    {"obj_npc_veltrix_38", 978, blue, 10}, {"obj_npc_veltrix_39", 979, blue, 10},
    {"obj_npc_veltrix_40", 980, blue, 10}, {"obj_npc_veltrix_41", 781, blue, 10},
    {"obj_npc_veltrix_42", 782, blue, 10}, {"obj_npc_vermil", 822, blue, 10},
    {"obj_npc_sidequest_192", 783, blue, 10}, {"obj_npc_sidequest_193", 784, blue, 10},
    {"obj_npc_veltrix_45_astrotech_trader", 785, blue, 10}, {"obj_npc_veltrix_46_astrotech_trader", 786, blue, 10},
    {"obj_mission_npc_3", 794, blue, 10}, {"obj_npc_richie_CH4_tracks", 795, blue, 10},
    {"obj_npc_veltrix_dizo", 798, blue, 10}, {"obj_npc_veltrix_ravodo", 799, blue, 10},
    {"obj_mission_npc_2", 787, blue, 10}, {"obj_npc_sidequest_189", 788, blue, 10},
    {"obj_npc_link_buster_plus", 789, blue, 10}, {"obj_echo_barrier_facility", 981, blue, 10},
    {"obj_echo_copernicus", 982, blue, 10}, {"obj_echo_vss", 983, blue, 10}, {"obj_echo_tycho", 984, blue, 10},
    {"obj_echo_silica", 985, blue, 10}, {"obj_interact_lisk", 987, blue, 10},
    {"obj_npc_sidequest_107", 988, blue, 10}, {"obj_npc_richie", 989, blue, 10},
    {"obj_ks_npc_wexler", 986, blue, 10}, {"obj_ks_npc_vennick_1", 797, blue, 10}, {"obj_guard_2", 793, blue, 10},
    {"obj_guard_1", 796, blue, 10}, {"obj_ks_npc_dravik", 792, blue, 10}, {"obj_ks_npc_joriel", 791, blue, 10},
    {"obj_npc_veltrix_viruzo", 790, blue, 10}, {"obj_veltrix_npc_47", 936, blue, 10},
    {"obj_npc_copernicus_1", 801, purple, 2}, {"obj_npc_copernicus_2", 802, purple, 2},
    {"obj_npc_copernicus_3", 803, purple, 2}, {"obj_npc_copernicus_4", 804, purple, 2},
    {"obj_npc_copernicus_5", 805, purple, 2}, {"obj_npc_copernicus_6", 806, purple, 2},
    {"obj_npc_copernicus_7", 807, purple, 2}, {"obj_npc_copernicus_8", 808, purple, 2},
    {"obj_npc_copernicus_9", 809, purple, 2}, {"obj_npc_copernicus_10", 810, purple, 2},
    {"obj_npc_copernicus_11", 811, purple, 2}, {"obj_npc_copernicus_12", 812, purple, 2},
    {"obj_npc_copernicus_13", 813, purple, 2}, {"obj_npc_copernicus_14", 814, purple, 2},
    {"obj_npc_copernicus_15", 815, purple, 2}, {"obj_npc_copernicus_16", 816, purple, 2},
    {"obj_npc_copernicus_17", 817, purple, 2}, {"obj_npc_copernicus_18", 818, purple, 2},
    {"obj_npc_copernicus_19", 819, purple, 10}, {"obj_npc_sidequest_185", 820, purple, 10},
    {"obj_npc_sidequest_194", 821, purple, 10}, {"obj_ks_npc_ostrid", 828, purple, 10},
    {"obj_npc_sidequest_195", 829, purple, 10}, {"obj_merchant_copernicus", 991, purple, 10},
    {"obj_astrotech_trader_copernicus", 992, purple, 10}, {"obj_neural_link_trader_copernicus", 993, purple, 10},
    {"obj_npc_richie_cafe_copernicus", 990, purple, 10}, {"obj_npc_sidequest_184", 603, purple, 10},
    {"obj_ks_npc_rusk", 840, purple, 10}, {"obj_ks_npc_morwen", 826, purple, 10},
    {"obj_ks_npc_pellam", 939, purple, 10},
    {"obj_npc_corwick_kepler", 994, yellow, 10}, {"obj_npc_kepler_1", 831, yellow, 10},
    {"obj_npc_kepler_2", 832, yellow, 10}, {"obj_npc_kepler_3", 833, yellow, 10},
    {"obj_npc_kepler_4", 834, yellow, 10}, {"obj_npc_kepler_5", 835, yellow, 10},
    {"obj_npc_kepler_6", 836, yellow, 10}, {"obj_npc_sidequest_196", 837, yellow, 10},
    {"obj_npc_sidequest_197", 844, yellow, 10}, {"obj_mission_npc_1", 845, yellow, 10},
    {"obj_merchant_tycho", 995, green, 10}, {"obj_astrotech_trader_tycho", 996, green, 10},
    {"obj_neural_link_trader_tycho", 997, green, 10}, {"obj_npc_tycho_1", 851, green, 10},
    {"obj_npc_tycho_2", 852, green, 10}, {"obj_npc_tycho_3", 853, green, 10}, {"obj_npc_tycho_4", 854, green, 10},
    {"obj_npc_tycho_5", 855, green, 10}, {"obj_npc_tycho_6", 856, green, 10}, {"obj_ks_npc_pryce", 857, green, 10},
    {"obj_ks_npc_faelan", 858, green, 10}, {"obj_ks_npc_sorrel", 859, green, 10},
    {"obj_npc_richie_CH5_tracks", 860, green, 10}, {"obj_npc_sidequest_198", 861, green, 10},
    {"obj_npc_sidequest_199", 862, green, 10}, {"obj_npc_sidequest_186", 863, green, 10},
    {"obj_npc_sidequest_187", 864, green, 10}, {"obj_npc_sidequest_188", 865, green, 10},
    {"obj_ks_npc_eskel", 838, green, 10}, {"obj_ks_npc_brannoc", 839, green, 10},
    {"obj_ks_npc_nimra", 827, green, 10}, {"obj_ks_npc_olvane", 824, green, 10},
    {"obj_ks_npc_olvane_fan", 825, green, 10}, {"obj_npc_bathroom_guy", 823, green, 10},
    {"obj_npc_tycho_7", 937, green, 10},
    {"obj_npc_tycho_8", 938, green, 10},
    {"obj_npc_silica_14", 884, brown, 2}, {"obj_npc_silica_15", 885, brown, 2}, {"obj_npc_silica_16", 886, brown, 2},
    {"obj_npc_silica_17", 887, brown, 2}, {"obj_npc_silica_19", 889, brown, 2}, {"obj_npc_silica_20", 890, brown, 2},
    {"obj_npc_silica_21", 891, brown, 2}, {"obj_npc_loot_1", 893, brown, 2}, {"obj_npc_loot_2", 894, brown, 2},
    {"obj_npc_loot_3", 895, brown, 2},
    {"obj_merchant_silica", 998, brown, 10}, {"obj_astrotech_trader_silica", 999, brown, 10},
    {"obj_neural_link_trader_silica", 1000, brown, 10}, {"obj_npc_silica_1", 871, brown, 10},
    {"obj_npc_silica_2", 872, brown, 10}, {"obj_npc_silica_3", 873, brown, 10}, {"obj_npc_silica_4", 874, brown, 10},
    {"obj_npc_silica_5", 875, brown, 10}, {"obj_npc_silica_6", 876, brown, 10}, {"obj_npc_silica_7", 877, brown, 10},
    {"obj_npc_silica_8", 878, brown, 10}, {"obj_npc_silica_9", 879, brown, 10},
    {"obj_npc_silica_10", 880, brown, 10}, {"obj_npc_silica_11", 881, brown, 10},
    {"obj_npc_silica_12", 882, brown, 10}, {"obj_npc_silica_13_astrotech_trader", 883, brown, 10},
    {"obj_npc_silica_18_merchant", 888, brown, 10}, {"obj_ks_npc_ilvey", 892, brown, 10},
    {"obj_npc_richie_CH3_tracks", 896, brown, 10}, {"obj_npc_kestrel", 897, brown, 10},
    {"obj_npc_sidequest_200", 898, brown, 10}, {"obj_network_dive_robot", 899, brown, 10},
    {"obj_npc_sidequest_190", 900, brown, 10}, {"obj_ks_npc_tessaly", 843, brown, 10},
    {"obj_ks_npc_quorvin", 842, brown, 10}, {"obj_ks_npc_tamsin", 841, brown, 10},
};
// clang-format on
constexpr const char* colours[] = {"", "red", "blue", "purple", "yellow", "green", "brown"};
constexpr int plenty[] = {1, 302, 1114, 346, 220, 420, 320};  // each fifth is a heart; there may be more to earn

struct Popup : Instance {
    void animation_end() override { destroy(*this); }
};
const Types types{row<Popup>("obj_red_2"),      row<Popup>("obj_red_10"),    row<Popup>("obj_red_100"),
                  row<Popup>("obj_blue_2"),     row<Popup>("obj_blue_10"),   row<Popup>("obj_blue_100"),
                  row<Popup>("obj_purple_2"),   row<Popup>("obj_purple_10"), row<Popup>("obj_yellow_10"),
                  row<Popup>("obj_yellow_100"), row<Popup>("obj_green_10"),  row<Popup>("obj_green_100"),
                  row<Popup>("obj_brown_2"),    row<Popup>("obj_brown_10")};
}

void first_talk(const Instance& with) {
    for (const First& one : firsts) {
        if (one.who != with.kind() || flag(one.flag) != 0) continue;
        flag(one.flag) = 1;
        win_over(one.town, one.points);
    }
}
void win_over(Heart town, int points, double up, bool heard) {
    flag(hearts_flag(town)) += points;
    const Kind number =
        Kind::find(std::string("obj_") + colours[static_cast<int>(town)] + '_' + std::to_string(points));
    create(number, heroine->x, heroine->y - up, -6666);
    if (heard) sound("snd_link");
}
int hearts_of(Heart town) {
    return 1 + std::clamp(static_cast<int>(flag(hearts_flag(town)) * 5 / plenty[static_cast<int>(town)]), 0, 4);
}
