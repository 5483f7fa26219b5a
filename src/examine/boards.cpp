#include <algorithm>

#include "core/differ.h"
#include "core/labels.h"
#include "core/settings.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "painting/paint.h"
#include "runtime/world.h"
#include "scenes/list_terminal.h"

// The notice boards of the towns, and the posts on them.
namespace {
struct Post {
    int number, poster, title;  // number: index in game.posts_read; poster, title: text numbers
    Pages words;
};
// clang-format off
constexpr Post home[] = {
    {1, 1138, 1177, "1216-1217"}, {2, 1139, 1178, "1218-1220"}, {3, 1140, 1179, "1221, 1321, 1222"},
    {4, 1141, 1180, "1223-1224"}, {5, 1142, 1181, "1225-1227"}, {6, 1143, 1182, "1228-1230"},
    {7, 1144, 1183, "1231-1232"}, {8, 1145, 1184, "1233-1237"}, {9, 1146, 1185, "1238"},
    {10, 1147, 1186, "1239-1240"}, {11, 1148, 1187, "1241-1245"}, {12, 1149, 1188, "1246"}, {13, 1150, 1189, "1247"},
    {14, 1151, 1190, "1248-1249"}, {15, 1152, 1191, "1250"}, {16, 1153, 1192, "1251-1252"},
    {17, 1154, 1193, "1253-1255"}, {18, 1155, 1194, "1256-1257"}, {19, 1156, 1195, "1258-1260"},
    {20, 1157, 1196, "1261"}, {21, 1158, 1197, "1262-1267"}, {22, 1159, 1198, "1268-1270"}, {23, 1160, 1199, "1271"},
    {24, 1161, 1200, "1272, 1322"}, {25, 1162, 1201, "1273-1277"}, {26, 1163, 1202, "1278-1279"},
    {27, 1164, 1203, "1280-1281, 1323"}, {28, 1165, 1204, "1282"}, {29, 1166, 1205, "1283-1285"},
    {30, 1167, 1206, "1286-1288"}, {31, 1168, 1207, "1289-1291, 1324"}, {32, 1169, 1208, "1292"},
    {33, 1170, 1209, "1293"}, {34, 1171, 1210, "1294-1297"}, {35, 1172, 1211, "1298-1299"},
    {36, 1173, 1212, "1300-1302"}, {37, 1174, 1213, "1304"}, {38, 1175, 1214, "1307, 1305-1306 viriv_heh"},
    {39, 1176, 1215, "1308-1309"},
};
constexpr Post station[] = {
    {41, 9364, 9365, "9366-9368, 9372"}, {42, 9389, 9390, "9391-9393"}, {43, 9394, 9395, "9396-9398"},
    {44, 9419, 9420, "9421-9422"}, {45, 9423, 9424, "9425-9428"}, {46, 9465, 9470, "9466-9469"},
    {47, 9527, 9528, "9529-9530 zorar_curious, 9531 viriv_shook, 9532 zorar_curious, 9533 zorar_mug, 9534 zorar_heh"},
};
constexpr Post copernicus[] = {
    {51, 9364, 9365, "9366-9367, 9369, 9372"}, {52, 1172, 9378, "9379-9382"}, {53, 9373, 9374, "9375-9376"},
    {54, 9384, 9385, "9386, 9388"}, {55, 9444, 9445, "9446-9448"}, {56, 9449, 9450, "9451-9453"},
    {57, 9496, 9497, "9498-9503"}, {58, 9412, 9413, "9414-9418"},
};
constexpr Post tycho[] = {
    {61, 9364, 9365, "9366-9367, 9371-9372"}, {62, 1148, 9434, "9435-9437"}, {63, 1165, 9430, "9431-9432"},
    {64, 1148, 9438, "9439-9441"}, {65, 1165, 9442, "9443"}, {66, 9515, 9516, "9517-9518"}, {67, 9519, 9520, "9521"},
    {68, 9515, 9522, "9523-9526"}, {69, 9400, 9401, "9402-9403"}, {70, 9404, 9405, "9406-9407, 9410-9411"},
    {71, 1172, 9540, "9409"},
};
constexpr Post silica[] = {
    {81, 9364, 9365, "9366-9367, 9370, 9372"}, {82, 1167, 9455, "9456-9464"}, {83, 1143, 9472, "9473-9475"},
    {84, 1145, 9477, "9504-9507"}, {85, 1141, 9479, "9508"}, {86, 1142, 9481, "9509"}, {87, 9513, 9483, "9510"},
    {88, 1149, 9485, "9511"}, {89, 9514, 9487, "9512"}, {90, 9541, 9489, "9490"}, {91, 1151, 9491, "9492-9495"},
};
// clang-format on
struct Board {
    Kind kind;
    Pages greeting;
    std::span<const Post> posts;
};
constexpr Board boards[] = {{"obj_BBS_Vivizavaru", "610", home},
                            {"obj_BBS_VSS", "9362", station},
                            {"obj_BBS_Copernicus", "9363", copernicus},
                            {"obj_BBS_Tycho", "3608", tycho},
                            {"obj_BBS_Silica", "4840", silica}};
static_assert(all_differ(home, &Post::number) && all_differ(station, &Post::number) &&
              all_differ(copernicus, &Post::number) && all_differ(tycho, &Post::number) &&
              all_differ(silica, &Post::number));
constexpr int a_page = 7, about_buttons = 37;

struct NoticeBoard : ListTerminal {
    const Board* board = boards;

    void start() override { board = std::ranges::find(boards, acts_as(), &Board::kind); }
    Pages greeting() const override { return board->greeting; }
    int rows() const override { return a_page; }
    int pages() const override { return (static_cast<int>(board->posts.size()) + a_page - 1) / a_page; }
    const Post* post(int in_row) const {
        const auto at = static_cast<std::size_t>(a_page * (page - 1) + in_row - 1);
        return at < board->posts.size() ? &board->posts[at] : nullptr;
    }
    void choose() override {
        const Post* it = post(row);
        if (!it) return;
        game.posts_read[it->number] = true;
        const Pages buttons[] = {"1304", "2548", "2549"};
        talk(it->number == about_buttons ? buttons[button_family()] : it->words);
    }
    void draw_list(Painter& paint) const override {
        paint.sprite("spr_BBS_bg", 0, 0, 0);
        paint.sprite("spr_BBS_selector", 0, 0, below(row));
        page_number(paint, page, pages());
        for (int i = 1; i <= a_page; ++i) {
            const Post* it = post(i);
            if (!it) continue;
            label(paint, it->poster, 92, line(i), 0xffffff, Side::centre);
            label(paint, it->title, 212, line(i), 0xffffff, Side::centre);
            if (!game.posts_read[it->number]) paint.sprite("spr_BBS_new", 0, 0, below(i));
        }
    }
};
const Types types(boards, &Board::kind, row<NoticeBoard>({}));
}
