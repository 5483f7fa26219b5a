#include "room.h"

#include <array>
#include <cmath>

#include "runtime/maths.h"

namespace {
constexpr float silence = 1e-15f;  // what is softer becomes 0, because processors are slow with tiny numbers

// Repeats the sound again and again, each time softer and duller.
class Comb {
  public:
    Comb(double delay, double seconds) : line_(samples(delay)), back_(float(maths::pow(0.001, delay / seconds))) {}
    float operator()(float in) {
        const float out = line_[at_];
        dull_ = out * 0.7f + dull_ * 0.3f;
        if (std::fabs(dull_) < silence) dull_ = 0;
        line_[at_] = in + dull_ * back_;
        at_ = at_ + 1 == line_.size() ? 0 : at_ + 1;
        return out;
    }

  private:
    Signal line_;
    float back_, dull_ = 0;
    std::size_t at_ = 0;
};

// Smears each echo into many small ones, so that one does not hear them singly.
class AllPass {
  public:
    explicit AllPass(double delay) : line_(samples(delay)) {}
    float operator()(float in) {
        const float old = line_[at_], now = in + 0.5f * old;
        line_[at_] = std::fabs(now) < silence ? 0 : now;
        at_ = at_ + 1 == line_.size() ? 0 : at_ + 1;
        return old - 0.5f * now;
    }

  private:
    Signal line_;
    std::size_t at_ = 0;
};
}

Signal second_player(const Signal& signal, double phase) {
    constexpr double late = 0.016, sway = 0.004, hz = 0.7;  // the delay: 16 ms, 4 ms more or less, 0.7 times a second
    Signal second(signal.size());
    constexpr std::size_t control = 32;  // samples for which one value of the delay is used
    for (std::size_t i = samples(late + sway) + 1; i < signal.size();) {
        const double back = (late + sway * maths::sin(2 * pi * (hz * double(i) / sample_rate + phase))) * sample_rate;
        const std::size_t whole = std::size_t(back);
        const float part = float(back - double(whole));
        for (const std::size_t end = std::min(i + control, signal.size()); i < end; ++i)
            second[i] = 0.7f * (signal[i - whole] * (1 - part) + signal[i - whole - 1] * part);
    }
    return second;
}

Signal room(const Signal& signal, double seconds, double size) {
    std::array<Comb, 4> combs{Comb(0.0301 * size, seconds), Comb(0.0343 * size, seconds), Comb(0.0389 * size, seconds),
                              Comb(0.0437 * size, seconds)};
    std::array<AllPass, 2> spread{AllPass(0.0051), AllPass(0.0017)};
    Signal answer(signal.size());
    for (std::size_t i = 0; i < signal.size(); ++i) {
        float sum = 0;
        for (Comb& comb : combs) sum += comb(signal[i]);
        for (AllPass& one : spread) sum = one(sum);
        answer[i] = sum / 2;
    }
    return answer;
}

void bend_peaks(Stereo& sound) {
    constexpr float straight = 0.3f;  // what is softer stays as it is; 1 is full scale
    constexpr float highest = 0.55f, rest = highest - straight;
    for (std::size_t i = 0; i < sound.middle.size(); ++i) {
        float &middle = sound.middle[i], &side = sound.side[i];
        // The amplitude of the louder ear, because the left ear hears middle + side and the right ear middle - side.
        const float louder = std::fabs(middle) + std::fabs(side);
        const float over = (louder - straight) / rest;
        if (over <= 0) continue;
        const float factor = (straight + rest * over / (1 + over)) / louder;
        middle *= factor;
        side *= factor;
    }
}
