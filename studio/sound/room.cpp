#include "room.h"

#include <array>
#include <cmath>
#include <utility>

#include "runtime/maths.h"

namespace {
constexpr float silence = 1e-15f;  // added to a signal, because processors are slow with tiny numbers

// Smears each echo into many small ones, so that one does not hear them singly.
class AllPass {
  public:
    explicit AllPass(std::size_t delay) : line_(delay) {}
    float operator()(float in) {
        const float old = line_[at_], now = in + 0.6f * old;
        line_[at_] = now;
        at_ = at_ + 1 == line_.size() ? 0 : at_ + 1;
        return old - 0.6f * now;
    }

  private:
    Signal line_;
    std::size_t at_ = 0;
};
}

// Eight walls throw the sound to each other, each time softer and duller. Their distances (in samples) are prime
// numbers, so that the echoes never fall together and the room has no tone of its own.
Stereo room(Signal signal, double seconds) {
    constexpr std::size_t walls = 8, distances[walls] = {743, 907, 1069, 1259, 1433, 1601, 1789, 1951};
    constexpr float dullness = 0.3f, loudness = 0.35f;
    using Walls = std::array<float, walls>;
    std::array<Walls, 2048> thrown{};  // what each wall has thrown back lately
    Walls back{}, dull{}, heard{};
    for (std::size_t i = 0; i < walls; ++i)
        back[i] = float(maths::pow(0.001, double(distances[i]) / sample_rate / seconds));
    std::array<AllPass, 3> spread{AllPass(211), AllPass(337), AllPass(89)};
    Signal side(signal.size());
    for (std::size_t k = 0; k < signal.size(); ++k) {
        float in = signal[k] + silence, sum = 0;
        for (AllPass& one : spread) in = one(in);
        for (std::size_t i = 0; i < walls; ++i) heard[i] = thrown[(k - distances[i]) % thrown.size()][i];
        for (std::size_t i = 0; i < walls; ++i) dull[i] = heard[i] * (1 - dullness) + dull[i] * dullness;
        for (std::size_t i = 0; i < walls; ++i) sum += dull[i];
        for (std::size_t i = 0; i < walls; ++i)
            thrown[k % thrown.size()][i] = in + back[i] * (dull[i] - sum * (2.0f / walls));
        signal[k] = loudness * (heard[0] - heard[1] + heard[2] - heard[3] + heard[4] - heard[5] + heard[6] - heard[7]);
        side[k] = loudness * (heard[0] + heard[1] - heard[2] - heard[3] + heard[4] + heard[5] - heard[6] - heard[7]);
    }
    return {std::move(signal), std::move(side)};
}

void brighten(Stereo& sound) {
    constexpr float from = 0.45f, more = 0.9f;  // the filter's share for each sample: from about 3000 Hz; 5 dB
    float low_middle = 0, low_side = 0;
    const auto lift = [](float& value, float& low) {
        low += from * (value - low);
        value += more * (value - low);
    };
    for (std::size_t i = 0; i < sound.middle.size(); ++i) {
        lift(sound.middle[i], low_middle);
        lift(sound.side[i], low_side);
    }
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
