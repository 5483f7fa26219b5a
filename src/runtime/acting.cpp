#include "runtime/acting.h"

#include <algorithm>

#include "runtime/instance.h"
#include "runtime/life.h"

using namespace gait;

Spoken (*what_is_said)() = nullptr;

namespace {
constexpr Gesture none = gestures;
constexpr Gesture moods[][3] = {  // in the order of Mood
    {one_hand, other_hand, both_hands},
    {both_hands, one_hand, other_hand},
    {hips, one_hand, other_hand},
    {hips, one_hand, fist},
    {none, none, none},
    {fist, both_hands, other_hand},
    {hips, other_hand, none},
    {thinks, other_hand, one_hand},
    {thinks, both_hands, other_hand},
    {both_hands, other_hand, one_hand}};
struct Manner {
    Mood calm;       // whose gestures he has if his face shows no mood
    int hands;       // of ten questions or exclamations, how often they speak
    int quick;       // frames for half a gesture
    int stays;       // frames from the last word until the hands sink
    double springs;  // px by which somebody starts
};
constexpr Manner manners[] = {  // in the order of Temper
    {Mood::calm, 6, 4, 30, 1},
    {Mood::happy, 8, 3, 24, 2},
    {Mood::curious, 4, 6, 50, 0},
    {Mood::proud, 6, 4, 45, 0.5},
    {Mood::calm, 7, 6, 60, 0}};
constexpr Gesture open_hands[] = {both_hands, other_hand, one_hand};  // of somebody who asks with a calm face
// Of ten such sentences, how often the hands speak. A face that has just changed takes them with it.
int hands(const Manner& own, const Spoken& now) {
    if (now.tone == Tone::trails_off) return 0;
    if (now.turns && now.mood != Mood::calm) return own.hands + 2;
    return now.tone == Tone::tells ? own.hands - 4 : own.hands;
}

int dice(int page, int who, int sides) {
    const auto mixed = (std::uint32_t(page) * 2654435761u) ^ (std::uint32_t(who) * 40503u);
    return static_cast<int>((mixed >> 9) % std::uint32_t(sides));
}
// How high somebody is who has left the ground `frames` frames ago.
double hop(int frames, double high) {
    constexpr int lands = 10;
    return frames < 0 || frames > lands ? 0 : 4 * high * frames * (lands - frames) / (lands * lands);
}
// Where somebody who floats is while she speaks, in px from her place.
Vec drifts(Mood mood, int frames) {
    const double turn = 2 * pi * frames / 48;
    switch (mood) {
        case Mood::happy:
        case Mood::proud: return {2.5 * maths::sin(turn), 2.5 * maths::cos(turn) - 2.5};
        case Mood::amused: return {0, 1.2 * maths::sin(4 * turn)};
        case Mood::sad:
        case Mood::worried: return {0, 2.5};
        case Mood::angry: return {1.2 * maths::sin(5 * turn), -1.5};
        case Mood::startled: return {0, -4};
        default: return {1.5 * maths::sin(turn / 2), -1};
    }
}
int more(int frames) { return std::min(frames + 1, 1000); }
// In frames. lead: from the first letter until the body answers, so that nobody fidgets if pages are skipped; enough:
// how long a gesture lasts at least, if the words do.
constexpr int lead = 10, nod = 8, enough = 60;
}

// Every gesture comes and goes by its first half.
void Acting::move_hands(Gesture wish, int far, int quick) {
    if (wish == none) far = 0;
    if (wish == hands_ && far == far_) {
        held_ = more(held_);
        return;
    }
    if (++held_ < quick) return;
    held_ = 0;
    if (wish != hands_ && far_ <= 1) {
        hands_ = wish;
        far_ = wish != none;
    } else
        far_ += wish == hands_ && far > far_ ? 1 : -1;
}

void Acting::speak(const Spoken& now, int who) {
    const Manner& own = manners[static_cast<int>(now.temper)];
    const int since = now.age - lead;
    const bool asks = now.mood == Mood::calm && now.tone == Tone::asks;
    const Gesture* const may =
        asks ? open_hands : moods[static_cast<int>(now.mood == Mood::calm ? own.calm : now.mood)];
    const bool lively = own.springs > 0;
    if (since == 0) raised_ = !now.complete;
    chosen_ = more(chosen_);
    if (since == 0 || (stopped_ == 0 && chosen_ > enough && !now.complete)) {
        chosen_ = 0;
        const int words = now.page + now.sentences, first = dice(words, who, 3);
        if (dice(words, who + 1, 10) >= hands(own, now))
            last_ = none;
        else
            last_ = may[first] == last_ ? may[(first + 1) % 3] : may[first];
    }
    droops_ = now.mood == Mood::sad && (since >= 0 || droops_);
    const bool speaks = since >= 0 && raised_ && done_ < own.stays;
    if (droops_)
        move_hands(bows, 2, own.quick);
    else
        move_hands(speaks ? last_ : since < 0 ? hands_ : none, stopped_ < own.quick ? 1 : 2, own.quick);
    laughs_ = now.mood == Mood::amused && now.turns && lively && since >= 0 && since < 36;
    nods_ = stopped_ < nod && dice(now.page + now.sentences, who, 5) < 3;
    sinks_ = (nods_ && !droops_) || (laughs_ && since / 6 % 2 == 0);
    const bool springs = now.mood == Mood::angry || now.mood == Mood::startled || now.mood == Mood::happy;
    if (now.turns && springs) moved_.y = -hop(since, own.springs);
    ears_ = since < 0 ? ears_ : droops_ || now.mood == Mood::worried ? -1 : springs && !now.complete ? 1 : 0;
}

void Acting::listen(const Spoken& now, int who, double away) {
    constexpr double near = 80;  // px
    constexpr int slow = 5;
    move_hands(none, 0, slow);
    laughs_ = sinks_ = droops_ = false;
    ears_ = 0;
    const int late = 6 + who % 9;
    nods_ = now.who && away < near && done_ >= late && done_ < late + nod && dice(now.page, who, 5) == 0;
    const bool frightens = now.turns && (now.mood == Mood::angry || now.mood == Mood::startled);
    if (frightens && away < near && dice(now.page, who, 2)) moved_.y = -hop(now.age - lead - late, 1);
}

void Acting::follow(const Instance& it, const Spoken& now) {
    constexpr int settled = 90;  // frames; after that everybody stands as before
    silent_ = now.who ? 0 : more(silent_);
    if (silent_ > settled) return;
    const bool speaks = now.who == &it;
    if (now.page != page_) {
        page_ = now.page;
        sentences_ = 0;
        done_ = 0;
    }
    done_ = now.complete ? more(done_) : 0;
    stopped_ = now.sentences > sentences_ && now.age > lead ? 0 : more(stopped_);
    sentences_ = now.sentences;
    moved_ = {};
    const Gait gait = info(it.sprite).gait;
    if (speaks && !now.lies)
        speak(now, own_number(it));
    else if (!of_people(gait))  // somebody may lie there beaten
        listen({}, own_number(it), 0);
    else
        listen(now, own_number(it), now.who ? length({now.who->x - it.x, now.who->y - it.y}) : 0);
    if (gait != Gait::floats) return;
    const bool drifting = speaks && (droops_ || (now.age > lead && !now.complete));
    const Vec to = drifting ? drifts(now.mood, now.age - lead) : Vec{};
    air_ = {glide(air_.x, to.x, 0.15), glide(air_.y, to.y, 0.15)};
    moved_ = moved_ + air_;
}

int Acting::picture() const {
    if (far_ > 0) return 2 * hands_ + far_ - 1;
    return nods_ ? 2 * bows : -1;
}
