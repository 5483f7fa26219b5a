#include "runtime/random.h"

#include <algorithm>
#include <utility>

Random rng;

void Random::seed(std::uint64_t value) {
    state_ = value;
    scripted_.clear();
}
void Random::script(std::vector<int> positions) {
    scripted_ = std::move(positions);
    std::ranges::reverse(scripted_);
}
std::uint64_t Random::bits() {  // the algorithm splitmix64
    std::uint64_t z = (state_ += 0x9e3779b97f4a7c15ULL);
    z = (z ^ (z >> 30)) * 0xbf58476d1ce4e5b9ULL;
    z = (z ^ (z >> 27)) * 0x94d049bb133111ebULL;
    return z ^ (z >> 31);
}
double Random::real(double from, double to) {
    return from + (to - from) * (static_cast<double>(bits() >> 11) / 9007199254740991.0);
}
int Random::pick(int count) {
    if (count < 1) return 0;
    if (!scripted_.empty()) {
        const int position = scripted_.back();
        scripted_.pop_back();
        return position < 0 ? 0 : position < count ? position : count - 1;
    }
    return static_cast<int>(bits() % static_cast<std::uint64_t>(count));
}
int Random::whole(int from, int to) { return from + pick(to - from + 1); }
