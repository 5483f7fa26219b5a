#include "painting/acting.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "runtime/instance.h"
#include "runtime/world.h"

using namespace gait;

Spoken (*what_is_said)() = nullptr;

namespace {
constexpr Gesture none = gestures;
struct Bearing {  // of somebody whose face shows this mood
    Mood mood;
    Gesture hands[3];  // what they may do while he speaks
    int leans;         // px by which he bends towards whom he speaks to; below 0: away from him
};
constexpr Bearing bearings[] = {{Mood::calm, {one_hand, other_hand, both_hands}, 0},
                                {Mood::happy, {both_hands, one_hand, other_hand}, 1},
                                {Mood::amused, {hips, one_hand, other_hand}, 1},
                                {Mood::proud, {hips, one_hand, fist}, -1},
                                {Mood::sad, {none, none, none}, 1},
                                {Mood::angry, {fist, both_hands, other_hand}, 2},
                                {Mood::sulky, {hips, other_hand, none}, -1},
                                {Mood::curious, {thinks, other_hand, one_hand}, 2},
                                {Mood::worried, {thinks, both_hands, other_hand}, -1},
                                {Mood::startled, {both_hands, other_hand, one_hand}, -2},
                                {Mood::hurt, {none, none, none}, 0}};
static_assert(std::size(bearings) == std::size_t(Mood::count));
struct Manner {
    Temper temper;
    Mood calm;       // whose gestures he has if his face shows no mood
    int hands;       // of ten questions or exclamations, how often they speak
    int quick;       // frames for half a gesture
    int stays;       // frames from the last word until the hands sink
    double springs;  // px by which somebody starts
};
constexpr Manner manners[] = {{Temper::calm, Mood::calm, 6, 4, 30, 1},
                              {Temper::lively, Mood::happy, 8, 3, 24, 2},
                              {Temper::quiet, Mood::curious, 4, 6, 50, 0},
                              {Temper::stern, Mood::proud, 6, 4, 45, 0.5},
                              {Temper::grand, Mood::calm, 7, 6, 60, 0}};
static_assert(std::size(manners) == std::size_t(Temper::count));
constexpr Gesture open_hands[] = {both_hands, other_hand, one_hand};  // of somebody who asks with a calm face

const Bearing& bearing(Mood mood) { return *std::ranges::find(bearings, mood, &Bearing::mood); }
const Manner& manner(const Spoken& now) { return *std::ranges::find(manners, now.temper, &Manner::temper); }
const Gesture* gestures_for(const Spoken& now) {
    if (now.mood == Mood::calm && now.tone == Tone::asks) return open_hands;
    return bearing(now.mood == Mood::calm ? manner(now).calm : now.mood).hands;
}
// Of ten such sentences, how often the hands speak. A face that has just changed takes them with it.
int hands(const Spoken& now) {
    const int usual = manner(now).hands;
    if (now.tone == Tone::trails_off) return 0;
    if (now.turns && now.mood != Mood::calm) return usual + 2;
    return now.tone == Tone::tells ? usual - 4 : usual;
}
bool sad(Mood mood) { return mood == Mood::sad || mood == Mood::hurt; }
bool excited(Mood mood) { return mood == Mood::angry || mood == Mood::startled || mood == Mood::happy; }

// How high somebody is who has left the ground `frames` frames ago.
double hop(int frames, double high) {
    constexpr int lands = 10;
    return frames < 0 || frames > lands ? 0 : 4 * high * frames * (lands - frames) / (lands * lands);
}
// How far somebody has left the ground because of what frightens him.
double starts(const Instance& it) {
    double high = 0;
    for (const Fright& one : frights()) high = std::max(high, hop(knows(it, one), happens_to(it, one) ? 2 : 1));
    return high;
}
// Now and then one of those who listen puts his hands on his hips, or one to his chin.
Gesture listening(const Instance& it) {
    if (holds_something(it)) return none;
    const int now = spell(it), who = own_number(it);
    return dice(now, who, 5) ? none : dice(now, who + 1, 2) ? thinks : hips;
}
// Where somebody who floats is while she speaks, in px from her place.
Vec drifts(Mood mood, int frames) {
    const double turn = 2 * pi * frames / 48;
    switch (mood) {
        case Mood::happy:
        case Mood::proud: return {2.5 * maths::sin(turn), 2.5 * maths::cos(turn) - 2.5};
        case Mood::amused: return {0, 1.2 * maths::sin(4 * turn)};
        case Mood::sad:
        case Mood::hurt:
        case Mood::worried: return {0, 2.5};
        case Mood::angry: return {1.2 * maths::sin(5 * turn), -1.5};
        case Mood::startled: return {0, -4};
        default: return {1.5 * maths::sin(turn / 2), -1};
    }
}
// In frames. lead: from the first letter until the body answers, so that nobody fidgets if pages are skipped; enough:
// how long a gesture lasts at least, if the words do; settled: after that silence everybody stands as before.
constexpr int lead = 10, nod = 8, enough = 60, settled = 90;

std::vector<Fright> frightening;
}

bool holds_something(const Instance& it) { return !it.kind(); }
int own_number(const Instance& it) { return std::abs(static_cast<int>(it.start_x * 7 + it.start_y * 3)); }
int more(int frames) { return std::min(frames + 1, 1000); }
int spell(const Instance& it) {
    constexpr int lasts = 420;  // frames
    return static_cast<int>((frames_run() + std::uint64_t(own_number(it)) * 37) / lasts);
}
int dice(int page, int who, int sides) {
    const auto mixed = (std::uint32_t(page) * 2654435761u) ^ (std::uint32_t(who) * 40503u);
    return static_cast<int>((mixed >> 9) % std::uint32_t(sides));
}

void frighten(Vec at, double reach) {
    constexpr std::size_t most = 32;  // at a time
    if (frightening.size() < most) frightening.push_back({at, reach, frames_run()});
}
const std::vector<Fright>& frights() { return frightening; }
void calm_down() {
    constexpr int remembered = 120;  // frames
    std::erase_if(frightening, [](const Fright& one) { return frames_run() - one.frame > remembered; });
}
void forget_frights() { frightening.clear(); }
bool happens_to(const Instance& it, const Fright& what) {
    return std::fabs(what.at.x - it.x) < 10 && std::fabs(what.at.y - it.y) < 16;
}
int knows(const Instance& it, const Fright& of) {
    constexpr double pace = 10;  // px in a frame
    const double away = length({of.at.x - it.x, of.at.y - it.y});
    const int late = happens_to(it, of) ? own_number(it) % 4 : 4 + static_cast<int>(away / pace) + own_number(it) % 4;
    return away < of.reach ? static_cast<int>(frames_run() - of.frame) - late : -1;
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
// On a new page and with the next sentence somebody decides anew whether his hands speak, and never twice alike.
void Acting::choose_gesture(const Spoken& now, int who) {
    chosen_ = more(chosen_);
    const bool begins = now.age == lead, next_sentence = stopped_ == 0 && chosen_ > enough && !now.complete;
    if (begins) reads_ = !now.complete;
    if (!begins && !next_sentence) return;
    chosen_ = 0;
    const int words = now.page + now.sentences, first = dice(words, who, 3);
    const Gesture* const may = gestures_for(now);
    const bool speak = dice(words, who + 1, 10) < hands(now);
    last_ = !speak ? none : may[first] == last_ ? may[(first + 1) % 3] : may[first];
}

void Acting::speak(const Spoken& now, int who) {
    const Manner& own = manner(now);
    const int since = now.age - lead;
    choose_gesture(now, who);
    droops_ = sad(now.mood) && (since >= 0 || droops_);
    if (droops_)
        move_hands(bows, 2, own.quick);
    else if (since < 0)
        move_hands(hands_, 2, own.quick);
    else
        move_hands(reads_ && done_ < own.stays ? last_ : none, stopped_ < own.quick ? 1 : 2, own.quick);
    laughs_ = now.mood == Mood::amused && now.turns && own.springs > 0 && since >= 0 && since < 36;
    nods_ = stopped_ < nod && dice(now.page + now.sentences, who, 5) < 3;
    sinks_ = (nods_ && !droops_) || (laughs_ && since / 6 % 2 == 0);
    if (now.turns && excited(now.mood)) moved_.y = -hop(since, own.springs);
    if (since >= 0) ears_ = droops_ || now.mood == Mood::worried ? -1 : excited(now.mood) && !now.complete;
}

// Some nod at the end of a page or start at an angry word, and the longer it is sad, the more of them look down.
void Acting::listen(const Spoken& now, const Instance& it, double away) {
    constexpr double near = 80;  // px
    constexpr int slow = 5;
    const int who = own_number(it), late = 6 + who % 9, since = now.age - lead - late;
    const bool hears = now.who && away < near;
    droops_ = hears && sad(now.mood) && (droops_ || (since == enough && dice(now.page, who, 4) == 0));
    move_hands(droops_ ? bows : hears ? listening(it) : none, 2, slow);
    laughs_ = sinks_ = false;
    ears_ = droops_ ? -1 : 0;
    nods_ = hears && done_ >= late && done_ < late + nod && dice(now.page, who, 5) == 0;
    const bool frightens = now.turns && (now.mood == Mood::angry || now.mood == Mood::startled);
    if (frightens && hears && dice(now.page, who, 2)) moved_.y = -hop(since, 1);
}

bool Acting::in_talk() const { return silent_ <= settled; }
void Acting::keep_time(const Spoken& now) {
    if (now.page != page_) {
        page_ = now.page;
        sentences_ = 0;
        done_ = 0;
    }
    done_ = now.complete ? more(done_) : 0;
    stopped_ = now.sentences > sentences_ && now.age > lead ? 0 : more(stopped_);
    sentences_ = now.sentences;
}
void Acting::take_part(const Instance& it, const Spoken& now) {
    const Gait gait = info(it.sprite).gait;
    const bool speaks = now.who == &it && !now.lies;
    keep_time(now);
    if (speaks)
        speak(now, own_number(it));
    else if (!shows_people(gait))  // somebody may lie there beaten
        listen({}, it, 0);
    else
        listen(now, it, now.who ? length({now.who->x - it.x, now.who->y - it.y}) : 0);
    if (!now.who || (speaks && now.age > lead)) aches_ = speaks && now.mood == Mood::hurt;
    constexpr double beside = 8, quick = 0.2, crooked = 4;  // px; px in a frame; px
    const double there = speaks && now.to && now.age > lead ? now.to->x - it.x : 0;
    const int leans = std::fabs(there) < beside ? 0 : bearing(now.mood).leans;
    bends_ = step_to(bends_, aches_ ? crooked : there < 0 ? -leans : leans, quick);
    if (gait != Gait::floats) return;
    const bool drifting = speaks && (droops_ || (now.age > lead && !now.complete));
    const Vec to = drifting ? drifts(now.mood, now.age - lead) : Vec{};
    air_ = {glide(air_.x, to.x, 0.15), glide(air_.y, to.y, 0.15)};
    moved_ = moved_ + air_;
}
void Acting::follow(const Instance& it, const Spoken& now) {
    silent_ = now.who ? 0 : more(silent_);
    moved_ = {};
    if (in_talk()) take_part(it, now);
    if (!frights().empty() && shows_people(info(it.sprite).gait)) moved_.y = std::min(moved_.y, -starts(it));
}
