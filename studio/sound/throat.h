#pragma once
#include <algorithm>
#include <array>
#include <cmath>

#include "runtime/maths.h"
#include "synth.h"

// What throats are made of, those of people and of beasts.

// Makes tones near a frequency louder, as a mouth does.
class Resonator {
  public:
    void tune(double hz, double width) {
        const double fades = maths::exp(-pi * width / sample_rate);
        b_ = 2 * fades * maths::cos(2 * pi * std::min(hz, 0.47 * sample_rate) / sample_rate);
        c_ = -fades * fades;
    }
    double voice(double in) { return turn((1 - b_ - c_) * in); }
    // Only the tones near the frequency are left.
    double noise(double in) {
        const double out = turn((1 + c_) / 2 * (in - before_[1]));
        before_ = {in, before_[0]};
        return out;
    }

  private:
    double turn(double in) {
        const double out = in + b_ * last_[0] + c_ * last_[1];
        last_ = {std::fabs(out) < 1e-15 ? 0 : out, last_[0]};
        return out;
    }
    double b_ = 0, c_ = 0;
    std::array<double, 2> last_{}, before_{};
};

// The air that the vocal cords let through at this place of their turn, from 0 to 1; they are open for the part `open`.
// It grows, then stops at once, and that jump is rounded over two samples.
inline double cords(double turn, double step, double open, double breath) {
    const double part = turn / open, since = (turn - open) / step;
    double air = part < 1 ? 2 * part - 3 * part * part + breath : 0;
    if (std::fabs(since) < 1) air += (since < 0 ? 1 : -1) * (1 - std::fabs(since)) * (1 - std::fabs(since)) / 2;
    return air;
}
