#include "items/items.h"

#include <algorithm>

#include "core/state.h"
#include "core/watch.h"
#include "runtime/files.h"

double& stock(int cell) {
    const auto item = [](int picture) -> double& { return game.items[picture]; };
    if (cell < 0 || cell >= item_cells) return flag(0);
    if (cell < 16) return item(cell);
    if (cell < 22) return flag(741 + cell - 16);
    if (cell < 36) return item(cell - 6);
    if (cell < 40) return flag(747 + cell - 36);
    return item(cell - 10);
}
bool any_energ() {
    for (int cell = items::energ; cell <= items::legend_energ; ++cell)
        if (stock(cell) > 0) return true;
    return false;
}
void cap_stocks() {
    constexpr int stacked = 13;
    for (int cell = 0; cell < stacked; ++cell) stock(cell) = std::min(stock(cell), 999.0);
}

int item_picture(int cell) {
    return cell < 16 ? cell : cell < 22 ? cell + 34 : cell < 36 ? cell - 6 : cell < 40 ? cell + 20 : cell - 10;
}
int item_name(int cell) {
    const int picture = item_picture(cell);
    return picture == 0 ? 9558 : picture < 40 ? 7819 + 2 * picture : 910100 + picture;
}
int item_description(int cell) {
    const int picture = item_picture(cell);
    return picture == 0 ? 910200 : picture < 40 ? 7820 + 2 * picture : 910200 + picture;
}

static const Watches watches{
    {{"item.", [](const std::string& cell) { return files::text(stock(static_cast<int>(files::number(cell)))); },
      [](const std::string& cell, const std::string& value) {
          stock(static_cast<int>(files::number(cell))) = files::number(value);
      }}}};
