#include "items/items.h"

#include <algorithm>
#include <functional>

#include "core/flags.h"
#include "core/state.h"
#include "core/watch.h"
#include "runtime/numbers.h"

namespace {
using namespace items;
struct Item {
    int cell;
    // game.items[kept] stores how many of this item the heroine has. If `kept` is in_flag(number), the flag with this
    // number stores it.
    int kept;
    int picture, name, description;  // picture: a frame of "spr_items"; name, description: text numbers
};
constexpr int in_flag(int number) { return -number; }
// clang-format off
constexpr Item all[] = {
    {energ, 0, 0, 910100, 910200},
    {super_energ, 1, 1, 7821, 7822},
    {hyper_energ, 2, 2, 7823, 7824},
    {master_energ, 3, 3, 7825, 7826},
    {legend_energ, 4, 4, 7827, 7828},
    {soul_saver, 5, 5, 7829, 7830},
    {battle_mint, 6, 6, 7831, 7832},
    {sour_candy, 7, 7, 7833, 7834},
    {gumdrop, 8, 8, 7835, 7836},
    {cheesecake_bar, 9, 9, 7837, 7838},
    {revival_fluid, 10, 10, 7839, 7840},
    {elixir, 11, 11, 7841, 7842},
    {holo_fluid, 12, 12, 7843, 7844},
    {skill_booster, 13, 13, 7845, 7846},
    {hp_booster, 14, 14, 7847, 7848},
    {shield_booster, 15, 15, 7849, 7850},
    {ez_stun, in_flag(741), 50, 910150, 910250},
    {ez_burn, in_flag(742), 51, 910151, 910251},
    {ez_meter, in_flag(743), 52, 910152, 910252},
    {panacea, in_flag(744), 53, 910153, 910253},
    {super_elixir, in_flag(745), 54, 910154, 910254},
    {second_wind, in_flag(746), 55, 910155, 910255},
    {rangers_pass, 16, 16, 7851, 7852},
    {anticore, 17, 17, 7853, 7854},
    {storage_key, 18, 18, 7855, 7856},
    {moon_panel, 19, 19, 7857, 7858},
    {jet_suit, 20, 20, 7859, 7860},
    {lens, 21, 21, 7861, 7862},
    {badge, 22, 22, 7863, 7864},
    {coil, 23, 23, 7865, 7866},
    {ship_album, 24, 24, 7867, 7868},
    {crate, 25, 25, 7869, 7870},
    {star_chart, 26, 26, 7871, 7872},
    {mine_key, 27, 27, 7873, 7874},
    {love_letter, 28, 28, 7875, 7876},
    {network_pass, 29, 29, 7877, 7878},
    {energ_cup, in_flag(747), 56, 910156, 910256},
    {beach_cup, in_flag(748), 57, 910157, 910257},
    {rival_cup, in_flag(749), 58, 910158, 910258},
    {star_cup, in_flag(750), 59, 910159, 910259},
    {barrier_ring, 30, 30, 7879, 7880},
    {thrift_ring, 31, 31, 7881, 7882},
    {tactics_ring, 32, 32, 7883, 7884},
    {spirit_ring, 33, 33, 7885, 7886},
    {life_ring, 34, 34, 7887, 7888},
    {thorn_ring, 35, 35, 7889, 7890},
    {spark_ring, 36, 36, 7891, 7892},
    {freedom_ring, 37, 37, 7893, 7894},
    {combo_ring, 38, 38, 7895, 7896},
    {crimson_ring, 39, 39, 7897, 7898},
};
// clang-format on
static_assert(std::size(all) == item_cells &&
              std::ranges::adjacent_find(all, std::greater_equal{}, &Item::cell) == std::end(all));
const Item& item(int cell) { return all[cell >= 0 && cell < item_cells ? cell : 0]; }
}

double& stock(int cell) {
    if (cell < 0 || cell >= item_cells) return flag(0);
    const int kept = item(cell).kept;
    return kept < 0 ? flag(-kept) : game.items[kept];
}
int crates_found() {
    return static_cast<int>(game.pickup[first_crate] + game.pickup[first_crate + 1] + game.pickup[first_crate + 2]);
}
void cap_stocks() {
    constexpr int stacked = 13;
    for (int cell = 0; cell < stacked; ++cell) stock(cell) = std::min(stock(cell), 999.0);
}

int item_picture(int cell) { return item(cell).picture; }
int item_name(int cell) { return item(cell).name; }
int item_description(int cell) { return item(cell).description; }

static const Watches watches{
    {{"item.", [](const std::string& cell) { return decimal(stock(static_cast<int>(files::number(cell)))); },
      [](const std::string& cell, const std::string& value) {
          stock(static_cast<int>(files::number(cell))) = files::number(value);
      }}}};
