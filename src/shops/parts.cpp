#include "shops/parts.h"

#include <algorithm>

#include "core/differ.h"
#include "core/settings.h"
#include "core/texts.h"

// clang-format off
using enum ShipPart::Piece;
// The values of each row: flag, set, kind, looks, below, frame, y.
static constexpr ShipPart parts[] = {
    {342, 7812, engine, "b_2_d_strip8", {}, 4, 138}, {352, 7812, wings, "wo_2_d_strip8", "wu_2_d_strip8", 4, 136},
    {362, 7812, tail, "t_2_u_strip8", {}, 4, 130},
    {343, 7813, engine, "b_3_d_strip8", {}, 4, 138}, {353, 7813, wings, "wo_3_d_strip8", {}, 4, 136},
    {363, 7813, tail, "t_3_u_strip8", {}, 4, 130},
    {345, 7815, engine, "b_5_d_strip8", {}, 1, 138}, {355, 7815, wings, "wo_5_d_strip8", {}, 1, 136},
    {365, 7815, tail, "t_5_u_strip8", {}, 1, 130},
    {346, 7816, engine, "b_6_d_strip8", {}, 2, 138}, {356, 7816, wings, "wo_6_d_strip8", {}, 2, 136},
    {366, 7816, tail, "t_6_u_strip8", {}, 2, 130},
    {347, 7817, engine, "b_7_d_strip8", {}, 1, 138}, {357, 7817, wings, "wo_7_d_strip8", {}, 1, 136},
    {367, 7817, tail, "t_7_u_strip8", {}, 1, 130},
    {348, 7818, engine, "b_8_d_strip8", {}, 1, 138}, {358, 7818, wings, "wo_8_d_strip8", {}, 1, 136},
    {368, 7818, tail, "t_8_u_strip8", {}, 1, 130},
    {349, 7819, engine, "b_9_d_strip8", {}, 6, 134}, {359, 7819, wings, "wo_9_d_strip8", {}, 6, 144},
    {369, 7819, tail, "t_9_u_strip8", {}, 6, 124},
    {350, 7820, engine, "b_10_d_strip8", {}, 0, 138}, {360, 7820, wings, "wo_10_d_strip8", {}, 0, 136},
    {382, 7820, tail, "t_10_u_strip8", {}, 0, 130},
};
// clang-format on
static_assert(all_differ(parts, &ShipPart::flag, &ShipPart::looks));

std::string ShipPart::name() const {
    constexpr int kinds[] = {0, 7810, 7808, 7809};  // texts, by ShipPart::kind
    const std::string &ship = text(set), &part = text(kinds[kind]);
    return iberian() ? part + " " + ship : ship + " " + part;
}
const ShipPart* ship_part(int flag) {
    const auto at = std::ranges::find(parts, flag, &ShipPart::flag);
    return at == std::end(parts) ? nullptr : &*at;
}
