#include "battle/engine/effort.h"

#include <algorithm>
#include <cmath>

static constexpr int longest = 70;  // frames for which an enemy holds something back

bool Held::leaves() {
    if (!it) return false;
    constexpr double slow = 1;  // px a frame; what only rises or trembles is not faster
    const Vec before = frames++ ? at : Vec{it->x, it->y};
    at = {it->x, it->y};
    const bool flies = length({it->hspeed, it->vspeed}) > 0 || length(at - before) > slow;
    const bool gone = flies || (!live.any() && live.has(it->frame));
    if (gone) frames = longest;
    return gone;
}
bool Held::over() const { return !it || frames >= longest; }

double weight_of(double loss, double share) {
    constexpr double most = 1000;
    return 1 - (1 - std::sqrt(std::clamp(loss / most, 0.0, 1.0))) * (1 - std::sqrt(std::clamp(share, 0.0, 1.0)) / 3);
}

SoundName thud(double weight) {
    constexpr double heavy = 0.5, heaviest = 0.75;
    return weight < heavy ? SoundName() : weight < heaviest ? SoundName("snd_darkshot_2") : SoundName("snd_darkshot_3");
}

double Recoil::bent(int since) const {
    if (since < 1) return 0.6;
    const double free = since - lasts();
    if (free < 0) return 1 - 0.2 * since / lasts();  // he already struggles against it
    constexpr double settles = 40, swing = 16;
    const double left = std::max(0.0, 1 - free / settles);
    const double springs = 0.8 * left * left * maths::cos(2 * pi * free / swing);
    return force < 1 ? springs : std::max(0.0, springs);  // who falls does not rise again
}
double Recoil::back(int since) const {
    constexpr int returns = 4;  // after so many frames he is in his place again, and only sways
    const double far = since < lasts() + returns ? std::max(0.0, bent(since)) : 0;
    return (2 + 8 * force) * far * far;
}
double Recoil::lean(int since) const {
    constexpr double dazed = 100, rhythm = 7;
    const double free = std::max(0.0, since - lasts());
    const double sways = std::max(0.0, 1 - free / dazed) * maths::sin(free / rhythm);
    return (3 + 12 * force) * bent(since) - (1 + 4 * force) * sways;
}
void Recoil::bend(Instance& seen, int since) const {
    const double flat = (0.03 + 0.17 * force) * bent(since);
    seen.yscale *= 1 - flat;
}

double Effort::lead(double weight) { return 12 * std::sqrt(weight); }
void Effort::advance(bool gathers, bool throws, double weight, int side, double moves) {
    const double slow = std::sqrt(weight);
    weight_ = weight;
    constexpr double fastest = 8, leap = 24;  // px a frame; who has moved farther was put there by his script
    if (std::fabs(moves) < leap) rushes_ = glide(rushes_, std::clamp(moves, -fastest, fastest), 0.3 / slow);
    if (std::fabs(rushes_) < 0.01) rushes_ = 0;
    if (gathers || throws) side_ = side;  // else he would swing over when the next victim stands on his other side
    if (throws) pushes_ = static_cast<int>(2 + 2 * slow);
    if (pushes_ > 0) {
        --pushes_;
        drawn_ = glide(drawn_, 1, 0.6 / slow);
        speed_ = 0;
        return;
    }
    // A spring. The enemy draws back more and more slowly, so that he never stands quite still before the throw.
    const double pull = 0.28 / slow, brake = gathers ? 1.4 : 0.45;
    speed_ += pull * pull * (-double(gathers) - drawn_) - 2 * brake * pull * speed_;
    drawn_ += speed_;
    constexpr double least = 0.01;
    if (!gathers && std::fabs(drawn_) < least && std::fabs(speed_) < least) drawn_ = speed_ = 0;
}
void Effort::start(double force, int side) {
    if (drawn_ == 0) side_ = side;
    speed_ = std::min(speed_, -0.06 - 0.18 * force);
}
void Effort::bend(Instance& seen) const {
    constexpr double into_his_way = 2.5;  // degrees for each px a frame
    seen.angle -= into_his_way * rushes_;
    if (drawn_ == 0) return;
    constexpr int standing = 4;  // pictures; an animation with more of them shows the throw itself
    const double drawn = info(seen.sprite).frames > standing ? drawn_ / 2 : drawn_;
    const double back = std::max(0.0, -drawn), forth = std::max(0.0, drawn), slow = std::sqrt(weight_);
    seen.x += side_ * (4 * forth - 2 * back) / slow;
    seen.angle -= side_ * 9 * drawn / slow;
    seen.yscale *= 1 - 0.08 * back + 0.05 * forth;
}
