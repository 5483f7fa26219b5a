#include "runtime/maths.h"

#include <array>
#include <bit>
#include <cstdint>
#include <limits>

namespace {
// 1 / n! with the signs of the Taylor series of sine and cosine: + + - -
constexpr auto taylor = [] {
    std::array<double, 18> terms{};
    double term = 1;
    for (int n = 0; n < 18; ++n) {
        if (n > 0) term /= n;
        terms[n] = n % 4 < 2 ? term : -term;
    }
    return terms;
}();
double series(double z, int first, int last) {
    double sum = 0;
    for (int n = last; n >= first; n -= 2) sum = taylor[n] + z * sum;
    return sum;
}
// For angles from -pi/4 to pi/4, where the next term would be smaller than what a double can hold.
double small_sin(double x) { return x + x * (x * x) * series(x * x, 3, 17); }
double small_cos(double x) { return 1 + x * x * series(x * x, 2, 16); }
struct Quarter {
    double rest;
    int turn;
};
Quarter quarter(double radians) {
    if (!(std::fabs(radians) < 1e9)) return {0, 0};
    const double k = std::floor(radians * (2 / pi) + 0.5);
    const double rest = (radians - k * 0x1.921fb544p0) - k * 0x1.0b4611a626331p-34;  // k * pi/2, in two exact parts
    return {rest, static_cast<int>(static_cast<std::int64_t>(k) & 3)};
}
double small_atan(double x) {  // for x from 0 to tan(pi/8)
    const double z = x * x;
    double sum = 0;
    for (int n = 27; n >= 3; n -= 2) sum = z * ((n % 4 == 3 ? -1.0 : 1.0) / n + sum);
    return x * (1 + sum);
}
double first_quadrant(double y, double x) {
    if (y > x) return pi / 2 - first_quadrant(x, y);
    const double t = y / x;
    return t > 0.4142135623730950488 ? pi / 4 + (t < 1 ? -small_atan((1 - t) / (1 + t)) : 0) : small_atan(t);
}
}

double maths::sin(double radians) {
    const auto [x, turn] = quarter(radians);
    const double value = turn & 1 ? small_cos(x) : small_sin(x);
    return turn & 2 ? -value : value;
}
double maths::cos(double radians) {
    const auto [x, turn] = quarter(radians);
    const double value = turn & 1 ? small_sin(x) : small_cos(x);
    return turn == 1 || turn == 2 ? -value : value;
}
double maths::atan2(double y, double x) {
    if (x == 0 && y == 0) return 0;
    const double angle = first_quadrant(std::fabs(y), std::fabs(x));
    const double side = x < 0 ? pi - angle : angle;
    return y < 0 ? -side : side;
}
double maths::exp(double x) {
    if (x > 709) return std::numeric_limits<double>::infinity();
    if (!(x > -708)) return 0;
    const double k = std::floor(x * 1.44269504088896340736 + 0.5);
    const double rest = (x - k * 0x1.62e42feep-1) - k * 0x1.a39ef35793c76p-33;  // k * log(2), in two parts
    double sum = 1;
    for (int n = 14; n >= 1; --n) sum = 1 + rest * sum / n;
    return sum * std::bit_cast<double>(static_cast<std::uint64_t>(static_cast<std::int64_t>(k) + 1023) << 52);
}
double maths::log(double x) {
    if (!(x > 0)) return -std::numeric_limits<double>::infinity();
    if (x < 2.2250738585072014e-308) return log(x * 18014398509481984.0) - 54 * 6.93147180559945309417e-01;
    const auto bits = std::bit_cast<std::uint64_t>(x);
    auto exponent = static_cast<std::int64_t>(bits >> 52) - 1023;
    double m = std::bit_cast<double>((bits & 0xfffffffffffffULL) | 0x3ff0000000000000ULL);
    if (m > 1.41421356237309504880) {
        m /= 2;
        ++exponent;
    }
    const double s = (m - 1) / (m + 1), z = s * s;
    double sum = 0;
    for (int n = 23; n >= 1; n -= 2) sum = 1.0 / n + z * sum;
    return 2 * s * sum + static_cast<double>(exponent) * 6.93147180559945309417e-01;
}
double maths::pow(double base, double exponent) {
    if (exponent == std::floor(exponent) && std::fabs(exponent) <= 64) {
        double result = 1;
        for (int n = static_cast<int>(std::fabs(exponent)); n > 0; --n) result *= base;
        return exponent < 0 ? 1 / result : result;
    }
    return exp(exponent * log(base));
}

Vec along(double length, double direction) {
    // Most steps in the game go in one of the eight directions of keys and d-pad. The table has their exact values.
    constexpr double half = 0.70710678118654752440;
    constexpr Vec eight[] = {{1, 0},  {half, -half}, {0, -1}, {-half, -half},
                             {-1, 0}, {-half, half}, {0, 1},  {half, half}};
    const double eighth = direction / 45;
    const int nearest = static_cast<int>(eighth);
    if (nearest == eighth && nearest >= 0 && nearest < 8) return {length * eight[nearest].x, length * eight[nearest].y};
    const double radians = direction * (pi / 180);
    return {length * maths::cos(radians), -length * maths::sin(radians)};
}
double direction(Vec v) {
    if (v.x == 0 && v.y == 0) return -1;
    if (v.x == 0) return v.y < 0 ? 90 : 270;
    if (v.y == 0) return v.x > 0 ? 0 : 180;
    if (std::fabs(v.x) == std::fabs(v.y)) return v.y < 0 ? (v.x > 0 ? 45 : 135) : (v.x > 0 ? 315 : 225);
    const double degrees = maths::atan2(-v.y, v.x) * (180 / pi);
    return degrees < 0 ? (degrees + 360 < 360 ? degrees + 360 : 0) : degrees;
}
Vec cut(Vec v, double longest) { return length(v) > longest ? with_length(v, longest) : v; }
