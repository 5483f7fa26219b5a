#include "core/chapters.h"
#include "core/flags.h"
#include "examine/sights.h"

// What is said when the heroine looks at something in Vivizavaru or at the barrier.
namespace {
// The spots with the numbers 14 to 18 are name tags. When the heroine finds the first of them, she and Viriv talk about
// it. The name tag with the number 15 also tells the code of a safe.
constexpr int tags_known = 38;  // flag
constexpr Condition first_look = {.flags = {{tags_known, 0}}};

// clang-format off
// The values of each row: the number `event` that the map gives the spot, what is said, when, and what it gives.
constexpr Sight sights[] = {
    {0, "562-564"}, {1, "565"}, {5, "566-567"}, {6, "568 viriv_mug, 569 zorar_curious, 570 viriv_wink, 571 zorar_mug"},
    {7, "572-573"}, {8, "574"},
    {9, "575 zorar_mug, 576 viriv_happy, 577 zorar_heh, 578 viriv_heh, 579 zorar_heh, 580 viriv_shook"},
    {10, "581, 582-583 zorar_mug, 584 viriv_hmph"}, {11, "585-586"}, {12, "587"}, {13, "588-591"},
    {14, "592, 593, 594 viriv_sad, 595 zorar_curious, 596 zorar_mug, 597 viriv_happy", first_look,
     {gift::sets(tags_known)}},
    {14, "592, 593"},
    {15, "592, 598, 594 viriv_sad, 595 zorar_curious, 596 zorar_mug, 597 viriv_happy", first_look,
     {gift::sets(tags_known), gift::sets(flags::safe_known)}},
    {15, "592, 598", {}, {gift::sets(flags::safe_known)}},
    {16, "592, 599, 594 viriv_sad, 595 zorar_curious, 596 zorar_mug, 597 viriv_happy", first_look,
     {gift::sets(tags_known)}},
    {16, "592, 599"},
    {17, "592, 600, 594 viriv_sad, 595 zorar_curious, 596 zorar_mug, 597 viriv_happy", first_look,
     {gift::sets(tags_known)}},
    {17, "592, 600"},
    {18, "592, 601, 594 viriv_sad, 595 zorar_curious, 596 zorar_mug, 597 viriv_happy", first_look,
     {gift::sets(tags_known)}},
    {18, "592, 601"},
    {19, "602-603"}, {20, "604-605"}, {21, "606"}, {22, "607-608"}, {23, "609"}, {24, "610"}, {25, "611-613"},
    {26, "614-615"}, {30, "616"}, {31, "616-617"}, {32, "618"}, {41, "619-621"}, {42, "619, 622"}, {43, "619, 623"},
    {44, "619, 624"}, {45, "619-620, 625"}, {46, "619, 626"}, {47, "619, 627"}, {48, "619, 628"}, {51, "1041"},
    {52, "1042"}, {53, "1043-1044"}, {54, "1045"}, {55, "1046"}, {56, "1047-1049"}, {57, "1050"}, {58, "1051"},
    {59, "1052"}, {60, "1053"}, {61, "1054"}, {62, "1055"}, {63, "1056"}, {64, "1057"},
    {65, "1058, 1059 zorar_cry, 1060 viriv_mug, 1061-1062 zorar_cry"}, {66, "1063"}, {67, "1064-1065"}, {68, "1066"},
    {69, "1067"}, {70, "1068"}, {71, "1069"}, {72, "1070-1071"}, {73, "1072"}, {74, "1073"}, {75, "1074-1075"},
    {76, "1076"}, {77, "1077-1080"}, {78, "1081-1082"}, {79, "1083-1084"}, {80, "1101"}, {81, "1085-1086"},
    {82, "1087"}, {83, "1088, 1089 viriv_heh"}, {84, "1090"}, {85, "1091-1092"}, {86, "1091"}, {87, "1093-1095"},
    {88, "1096"}, {89, "1097"}, {90, "1098"}, {91, "1099"}, {92, "1100"}, {93, "1102"}, {94, "1114"}, {95, "1115"},
    {96, "1116"}, {97, "1117"}, {98, "1118 mug_npc_16"}, {99, "1119"}, {100, "1120 zorar_yum"}, {101, "1121"},
    {102, "1122"}, {103, "1123"}, {104, "1124"}, {105, "1125"}, {106, "1126"}, {107, "1127-1129"}, {108, "1130"},
    {109, "1131"}, {110, "1132"}, {111, "1886"}, {112, "1035-1036"}, {113, "1037"}, {114, "1325-1326"},
    {115, "1038-1040"}, {218, "931002"}, {219, "931050-931051"}, {220, "931052"}, {221, "931053"},
    {222, "931054"}, {223, "931055"}, {224, "931056"}, {225, "931057"}, {226, "931058"}, {227, "931059"},
    {228, "931060"}, {229, "931061, 931062 viriv_mug"}, {230, "931063"}, {231, "931064"}, {232, "931065"},
    {233, "13073", {.story = from(story::copernicus_safe)}}, {234, "13074", {.story = up_to(story::relays_to_repair)}},
    {235, "13075", {.flags = {{flags::coach_quest, below(flags::quest_done)}}}},
    {.event = 236, .pages = "13080", .without = "obj_npc_vivizavaru_29_merchant"},
    {.event = 237, .pages = "13081", .without = "obj_npc_vivizavaru_28_astrotech_trader"},
    {238, "13082"}, {239, "13083"}, {240, "13084"}, {241, "13085"}, {242, "13086"}, {243, "13087"}, {244, "13088"},
    {245, "13089"}, {246, "921604"}, {247, "921605, 921606 viriv_shook"},
    {248, "957000", {.story = {story::crash_seen, story::wreck_seen - 1}}}, {249, "957001"},
    {250, "957002"}, {251, "957010"}, {252, "957011"},
    {253, "957012"}, {254, "957013"}, {255, "957014"}, {256, "957015"}, {257, "957040"},
    {258, "957041"}, {259, "957042"}, {260, "957043"}, {161, "957044"},
    {162, "957045, 957046 viriv_wink"},
};
// clang-format on
const Sights here("obj_interact", sights);
}
