#include "shops/parts.h"

#include <algorithm>

#include "core/settings.h"
#include "core/texts.h"

// clang-format off
static constexpr ShipPart parts[] = {
    {342, 7812, 1, "b_2_d_strip8", {}, 4, 138}, {352, 7812, 2, "wo_2_d_strip8", "wu_2_d_strip8", 4, 136},
    {362, 7812, 3, "t_2_u_strip8", {}, 4, 130},
    {343, 7813, 1, "b_3_d_strip8", {}, 4, 138}, {353, 7813, 2, "wo_3_d_strip8", {}, 4, 136},
    {363, 7813, 3, "t_3_u_strip8", {}, 4, 130},
    {345, 7815, 1, "b_5_d_strip8", {}, 1, 138}, {355, 7815, 2, "wo_5_d_strip8", {}, 1, 136},
    {365, 7815, 3, "t_5_u_strip8", {}, 1, 130},
    {346, 7816, 1, "b_6_d_strip8", {}, 2, 138}, {356, 7816, 2, "wo_6_d_strip8", {}, 2, 136},
    {366, 7816, 3, "t_6_u_strip8", {}, 2, 130},
    {347, 7817, 1, "b_7_d_strip8", {}, 1, 138}, {357, 7817, 2, "wo_7_d_strip8", {}, 1, 136},
    {367, 7817, 3, "t_7_u_strip8", {}, 1, 130},
    {348, 7818, 1, "b_8_d_strip8", {}, 1, 138}, {358, 7818, 2, "wo_8_d_strip8", {}, 1, 136},
    {368, 7818, 3, "t_8_u_strip8", {}, 1, 130},
    {349, 7819, 1, "b_9_d_strip8", {}, 6, 134}, {359, 7819, 2, "wo_9_d_strip8", {}, 6, 144},
    {369, 7819, 3, "t_9_u_strip8", {}, 6, 124},
    {350, 7820, 1, "b_10_d_strip8", {}, 0, 138}, {360, 7820, 2, "wo_10_d_strip8", {}, 0, 136},
    {382, 7820, 3, "t_10_u_strip8", {}, 0, 130},
};
// clang-format on

std::string ShipPart::name() const {
    constexpr int kinds[] = {0, 7810, 7808, 7809};
    const std::string &ship = text(set), &part = text(kinds[kind]);
    return iberian() ? part + " " + ship : ship + " " + part;
}
const ShipPart* ship_part(int flag) {
    const auto at = std::ranges::find(parts, flag, &ShipPart::flag);
    return at == std::end(parts) ? nullptr : &*at;
}
