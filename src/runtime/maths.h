#pragma once
#include <algorithm>
#include <cmath>

// The game's own functions, because results of the system's functions differ in the last bit from machine to machine.
// One such bit is enough for two runs with the same keys to end differently. These use only + - * / and sqrt.
namespace maths {
double sin(double radians);
double cos(double radians);
double atan2(double y, double x);
double exp(double x);
double log(double x);
double pow(double base, double exponent);
}

constexpr double pi = 3.14159265358979323846;

// A place or a movement. Directions are degrees, counter-clockwise on the screen: 0 right, 90 up, 180 left, 270 down.
struct Vec {
    double x = 0, y = 0;
    friend bool operator==(const Vec&, const Vec&) = default;
    friend Vec operator+(Vec a, Vec b) { return {a.x + b.x, a.y + b.y}; }
    friend Vec operator-(Vec a, Vec b) { return {a.x - b.x, a.y - b.y}; }
};
Vec along(double length, double direction);
inline double dot(Vec a, Vec b) { return a.x * b.x + a.y * b.y; }
inline double length(Vec v) { return std::sqrt(dot(v, v)); }
double direction(Vec v);  // in degrees, from 0 up to 360; -1 if v is 0, 0
inline Vec with_length(Vec v, double longer) {
    const double now = length(v);
    return now == 0 ? Vec{} : Vec{v.x / now * longer, v.y / now * longer};
}
Vec cut(Vec v, double longest);

// True if a and b are equal except for rounding errors.
inline bool same(double a, double b) { return std::fabs(a - b) < 1e-5; }
// Moves a value by one step towards the target, but never past it.
inline double step_to(double value, double target, double step) {
    const double left = target - value;
    return std::fabs(left) <= step + 1e-9 ? target : value + (left > 0 ? step : -step);
}
// Moves a value by a share of its distance to the target, such as 0.05. On every frame, this is a movement that slows
// down before the target.
inline double glide(double value, double target, double share) { return value + (target - value) * share; }
inline double snap(double value, double step) { return std::floor(value / step + 0.5) * step; }
// For things that float up and down: from 0 to 20 and back in 40 frames.
inline int bob(int frames) { return frames % 40 <= 20 ? frames % 40 : 41 - frames % 40; }
