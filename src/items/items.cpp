#include "items/items.h"

#include "core/state.h"
#include "core/watch.h"
#include "runtime/files.h"

double& stock(int cell) {
    const auto item = [](int picture) -> double& { return game.items[static_cast<std::size_t>(picture)]; };
    if (cell < 0 || cell >= item_cells) return flag(0);
    if (cell < 16) return item(cell);
    if (cell < 22) return flag(741 + cell - 16);
    if (cell < 36) return item(cell - 6);
    if (cell < 40) return flag(747 + cell - 36);
    return item(cell - 10);
}

static const Watches watches{{{"item.", [](const std::string& cell) { return files::text(stock(static_cast<int>(files::number(cell)))); },
                               [](const std::string& cell, const std::string& value) { stock(static_cast<int>(files::number(cell))) = files::number(value); }}}};
