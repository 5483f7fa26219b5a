#include "examine/sights.h"

// What is said when the heroine looks at something in the houses of Copernicus, Tycho, Silica and the ranch.
namespace {
// clang-format off
// The spots with the numbers 38 and 55 are in Tycho and in Silica. The first look at such a spot in each of the two
// towns gives the heroine hearts, which show how much the town likes her.
constexpr Pages says_38 = "7948-7951 mug_npc_96",
                says_55 = "7971 mug_npc_97, 7972 zorar_curious, 7973-7977 mug_npc_97, 7978 dereze_mug, "
                          "7979-7980 mug_npc_97, 1365 dereze_mug";
constexpr int sat_in_tycho = 934, sat_in_silica = 935;  // flags
constexpr Condition new_in_tycho{.rooms = {"rm_77_tycho_indoor"}, .flags = {{sat_in_tycho, 0}}},
                    new_in_silica{.rooms = {"rm_79_silica_indoor"}, .flags = {{sat_in_silica, 0}}};
constexpr Few<Gift, 2> tychos_heart{gift::sets(sat_in_tycho), gift::hearts(Heart::green, 10, at_her_head)},
                       silicas_heart{gift::sets(sat_in_silica), gift::hearts(Heart::brown, 10, at_her_head)};
// The values of each row: the number `event` that the map gives the spot, what is said, when, and what it gives.
constexpr Sight sights[] = {
    {0, "7900 zorar_curious, 7901-7902 viriv_mug"}, {1, "7903-7904"}, {2, "7905"}, {3, "7906-7907"}, {4, "7908-7909"},
    {5, "7910"}, {6, "1099"}, {7, "1126"}, {8, "1100"}, {9, "3573-3574"}, {10, "3575"}, {11, "7911"},
    {12, "7912 viriv_heh, 7913 zorar_curious, 7914 viriv_goof, 7915-7916 zorar_curious, 7917 zorar_pout"},
    {13, "7918"}, {14, "7919"}, {15, "7920 viriv_heh, 7921-7922 melody_mug"}, {16, "7923"}, {17, "7924"}, {18, "7925"},
    {19, "7926, 7927 melody_mug"}, {20, "7928, 7929-7930 melody_mug"}, {21, "7931"}, {22, "7932"}, {23, "7933"},
    {24, "1057"}, {25, "7934"}, {26, "1130"}, {27, "7935"}, {28, "1911"}, {29, "7936"}, {30, "7937"}, {31, "7938"},
    {32, "7939"}, {33, "7940, 7941 vavor_firedup"}, {34, "7942, 7943 vavor_mad"}, {35, "7944, 7945-7947 vavor_smirk"},
    {36, "3609-3610"}, {37, "3411"},
    {38, says_38, new_in_tycho, tychos_heart}, {38, says_38, new_in_silica, silicas_heart}, {38, says_38},
    {39, "7952"}, {40, "1045"}, {41, "3591"},
    {42, "7953"}, {43, "7954, 7955 viriv_mug"}, {44, "7956, 7958 zorar_happy, 7959-7960 zivu_shy"}, {45, "7957"},
    {46, "7961"}, {47, "7962 dereze_mug, 7963 zorar_curious, 7964 dereze_mug"}, {48, "7965"}, {49, "7966"},
    {50, "7967"}, {51, "7968"}, {52, "7969"}, {53, "1054"}, {54, "7970"},
    {55, says_55, new_in_tycho, tychos_heart}, {55, says_55, new_in_silica, silicas_heart}, {55, says_55},
    {56, "7983 zorar_curious, 7981-7982 viriv_shook"}, {57, "7984"}, {58, "4829"}, {59, "8544"}, {60, "8555"},
    {61, "8556"}, {62, "8557"}, {63, "8558"}, {64, "8563"}, {65, "8564"},
    {66, "8565 viriv_goof, 8566-8567 dereze_mug"}, {67, "8568"}, {68, "8569"}, {69, "8570"}, {70, "8571"},
    {71, "8572"}, {72, "8573"}, {73, "8578"}, {74, "8577"}, {75, "8576"}, {76, "8575"}, {77, "8574"}, {78, "8579"},
    {79, "8580"}, {80, "8581"}, {81, "8582"}, {82, "8583"}, {83, "8584"}, {84, "1911"}, {85, "1911"}, {86, "8585"},
    {87, "8589"}, {88, "8586"}, {89, "8590"}, {90, "8587"}, {91, "8591"}, {92, "8588"}, {93, "8592"}, {94, "8791"},
    {95, "1365"}, {97, "931045"}, {98, "7956"},
};
// clang-format on
constexpr int usual = 0;  // the `event` of spots for which the map sets none
const Sights here("obj_interact_final", sights, usual);
}
