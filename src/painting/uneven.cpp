#include "painting/uneven.h"

#include <array>
#include <cmath>
#include <cstdint>

namespace {
constexpr int many = 1 << 12;
const auto numbers = [] {  // from -1 to 1
    std::array<float, many> all{};
    std::uint32_t last = 1;
    for (float& one : all) {
        last = last * 1664525 + 1013904223;
        one = static_cast<float>(last >> 8) / (1 << 23) - 1;
    }
    return all;
}();
}
double uneven(double x, double y, int which) {
    const int column = int(std::floor(x)), row = int(std::floor(y));
    const double u = x - column, v = y - row;
    const auto at = [&](int i, int j) {
        return numbers[unsigned((column + i) * 7 + (row + j) * 389 + which * 1201) % many];
    };
    return (at(0, 0) * (1 - u) + at(1, 0) * u) * (1 - v) + (at(0, 1) * (1 - u) + at(1, 1) * u) * v;
}
