#include "runtime/life.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "runtime/catalogue.h"
#include "runtime/instance.h"
#include "runtime/maths.h"
#include "runtime/world.h"

using namespace gait;

namespace {
int more(int frames) { return std::min(frames + 1, 1000); }
bool blinks(const Instance& it) {
    constexpr int shut = 7;  // frames
    const int mine = own_number(it), every = 170 + mine % 5 * 24;
    const std::uint64_t now = frames_run() + std::uint64_t(mine) * 31;
    const int since = static_cast<int>(now % every);
    const bool twice = now / every % 4 == 0;
    return since < shut || (twice && since >= 2 * shut && since < 3 * shut);
}
// The direction in which somebody looks, in degrees.
double faces(const Instance& it) {
    if (info(it.sprite).speed == 0) return 270 - 90 * (static_cast<int>(it.frame) % 4);
    const std::string& name = it.sprite.text();
    const auto says = [&](std::string_view word) { return name.find(word) != name.npos; };
    const Vec way{double(says("right")) - says("left"), double(says("_down")) - says("_up")};
    return way == Vec{} ? 270 : direction(way);
}
}

int own_number(const Instance& it) { return std::abs(static_cast<int>(it.start_x * 7 + it.start_y * 3)); }

void Life::go(double covered, double stride, bool animated) {
    constexpr double leap = 12;  // px; who gets further in a frame is put there
    constexpr int moment = 4;    // frames; so long may an animation pause between two steps
    carried_ = animated ? 0 : more(carried_);
    const bool goes = covered > 0 && covered < leap && carried_ < moment;
    walked_ |= goes;
    still_ = goes ? 0 : more(still_);
    speed_ = glide(speed_, goes ? covered : 0, 0.3);
    runs_ = speed_ > (runs_ ? 1.1 : 1.3);
    way_ += goes ? covered / stride / (runs_ ? running : walking) : 0;
    way_ -= std::floor(way_);
}
bool Life::moved_lately() const {
    constexpr int attention = 90;  // frames
    return still_ < attention;
}

// Who speaks or has stood for a while takes a stance of his own.
void Life::rest(bool wish) {
    constexpr int quick = 5;
    if (++rested_ < quick || rests_ == (wish ? 2 : 0)) return;
    rests_ += wish ? 1 : -1;
    rested_ = 0;
}

// The head turns to whoever passes by, unless that is before or behind `it`.
int Life::look(const Instance& it, const Instance* passer, double near) {
    constexpr int calm = 20;  // frames; no head turns to and fro
    int wish = straight;
    if (passer && passer != &it) {
        const Vec to{passer->x - it.x, passer->y - it.y};
        const double aside = std::remainder(faces(it) - direction(to), 360);
        if (length(to) < near && std::fabs(aside) > 40 && std::fabs(aside) < 150)
            wish = aside > 0 ? clockwise : other_way;
    }
    wished_ = wish == wish_ ? more(wished_) : 0;
    wish_ = wish;
    if (wished_ > calm + own_number(it) % 10) head_ = wish;
    return head_ == straight && blinks(it) ? eyes_closed : head_;
}

// Returns how the head is turned while the body still looks another way than the frame says.
int Life::turn(int frame) {
    constexpr int quick = 5;  // frames for a quarter of a turn
    if (body_ < 0) body_ = frame;
    const bool back = (frame - body_ + 4) % 4 == 3;  // not clockwise
    turning_ = frame == body_ ? 0 : turning_ + 1;
    if (turning_ > quick) {
        body_ = (body_ + (back ? 3 : 1)) % 4;
        turning_ = 0;
    }
    if (frame == body_) return straight;
    head_ = wish_ = straight;
    return back ? other_way : clockwise;
}

void Life::follow(const Instance& it, const Instance* passer, const Spoken& said) {
    const SpriteInfo& about = info(it.sprite);
    picture_ = -1;
    acting_.follow(it, said);
    if (!of_people(about.gait)) return;
    constexpr int settles = 4;                               // frames from the last step until one stands
    const double stride = 0.94 + own_number(it) % 7 * 0.02;  // so that no two march in step
    go(length({it.x - it.previous_x, it.y - it.previous_y}), stride, it.rate != 0);
    if (said.who == &it) head_ = wish_ = straight;
    const double near = said.who ? 160 : 96;  // px
    const auto look_or_laugh = [&] {
        return acting_.laughs() ? eyes_closed : look(it, said.who ? said.who : passer, near);
    };
    const int speaks = head_ == straight ? acting_.picture() : -1, first = pictures(about.gait, about.frames);
    if (about.gait == Gait::floats) {
        constexpr int hovers = 32;  // frames for once up and down
        const int step = static_cast<int>((frames_run() + own_number(it)) % hovers) * steps / hovers;
        const int ears = acting_.ears();
        picture_ = step + steps * (runs_ ? 1 : acting_.laughs() || blinks(it) ? 2 : ears > 0 ? 3 : ears < 0 ? 4 : 0);
    } else if (about.gait == Gait::walks && still_ < settles) {
        head_ = wish_ = straight;
        rests_ = 0;
        picture_ = static_cast<int>(way_ * steps) + (runs_ ? steps : 0);
    } else if (about.gait == Gait::stands) {
        const int frame = std::clamp(static_cast<int>(it.frame), 0, about.frames - 1),
                  turned = about.speed == 0 ? turn(frame) : straight, body = turned ? body_ : frame;
        picture_ = body * heads + (turned ? turned : look_or_laugh());
        if (!turned && speaks >= 0) picture_ = first + body * 2 * gestures + speaks;
    } else if (walked_ || it.rate == 0) {  // else a scene lets somebody step on the spot, to play ball
        rest(said.who == &it || still_ > 90 + own_number(it) % 60);
        const int head = look_or_laugh();
        picture_ = rests_ == 0   ? 2 * steps + head
                   : rests_ == 1 ? first + 2 * gestures
                   : speaks >= 0 ? first + speaks
                                 : first + 2 * gestures + 1 + head;
        way_ = way_ < 0.5 ? 0 : 0.5;
    }
}
