#include "painting/life.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <numeric>
#include <optional>
#include <vector>

#include "painting/pictures.h"
#include "runtime/catalogue.h"
#include "runtime/instance.h"
#include "runtime/map.h"
#include "runtime/maths.h"
#include "runtime/sides.h"
#include "runtime/world.h"

using namespace gait;

namespace {
bool blinks(const Instance& it) {
    constexpr int shut = 7;  // frames
    const int mine = own_number(it), every = 170 + mine % 5 * 24;
    const std::uint64_t now = frames_run() + std::uint64_t(mine) * 31;
    const int since = static_cast<int>(now % every);
    const bool twice = now / every % 4 == 0;
    return since < shut || (twice && since >= 2 * shut && since < 3 * shut);
}
// A strip with a frame for each side, in which nobody moves.
bool has_all_sides(const SpriteInfo& about) {
    return about.gait == Gait::stands && about.speed == 0 && about.frames == side::all;
}
int frame_of(const Instance& it) { return std::clamp(static_cast<int>(it.frame), 0, info(it.sprite).frames - 1); }
// What has frightened somebody else near `it` a moment ago; none: nothing, or `it` is frightened himself.
const Fright* frightened_another(const Instance& it) {
    constexpr int glance = 60;  // frames
    const Fright* latest = nullptr;
    for (const Fright& one : frights()) {
        if (happens_to(it, one)) return nullptr;
        if (const int since = knows(it, one); since >= 0 && since < glance) latest = &one;
    }
    return latest;
}
struct Pace {
    Work work;
    int frames[strokes];  // for which each picture of somebody at work is seen
};
constexpr Pace paces[] = {
    {Work::sweeps, {14, 8, 14, 8}}, {Work::hammers, {18, 4, 7, 6}},  {Work::sews, {16, 7, 20, 9}},
    {Work::writes, {9, 9, 9, 6}},   {Work::reads, {110, 7, 7, 90}},  {Work::eats, {16, 6, 16, 40}},
    {Work::drinks, {50, 7, 44, 7}}, {Work::stirs, {10, 10, 10, 10}}, {Work::waters, {14, 12, 12, 12}},
    {Work::wipes, {9, 9, 9, 9}},    {Work::feeds, {20, 5, 12, 16}}};
static_assert(std::size(paces) + 1 == std::size_t(Work::count));  // all but Work::none

constexpr double earshot = 160;  // px
constexpr int settles = 4;       // frames from the last step until one stands
}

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

// Among those who listen, one or another gives up his stance for a while.
bool Life::shifts(const Instance& it) const { return acting_.in_talk() && dice(spell(it), own_number(it), 4) == 0; }
// Who speaks or has stood for a while takes a stance of his own.
void Life::rest(bool wish) {
    constexpr int quick = 5;
    if (++rested_ < quick || rests_ == (wish ? 2 : 0)) return;
    rests_ += wish ? 1 : -1;
    rested_ = 0;
}

// People look at the heroine who passes by, in a talk at who speaks, and now and then at whom that one answers. When
// something frightening happens they look there.
std::optional<Vec> Life::looks_at(const Instance& it, const Instance* passer, const Spoken& said) const {
    constexpr int glance = 60, short_while = 90;  // frames
    constexpr double near = 96;                   // px
    if (const Fright* one = frightened_another(it)) return one->at;
    if (said.who == &it || acting_.droops() || away_ >= 0) return {};
    if (acting_.in_talk() && heeds_ < short_while) return {};
    const int since = said.age - glance - own_number(it) % glance;
    const bool elsewhere =
        said.to && said.to != &it && since > 0 && since < glance && !dice(said.page, own_number(it), 4);
    const Instance* whom = elsewhere ? said.to : said.who ? said.who : passer;
    if (!whom || whom == &it || length({whom->x - it.x, whom->y - it.y}) > (said.who ? earshot : near)) return {};
    return Vec{whom->x, whom->y};
}
int Life::look(const Instance& it, const Instance* passer, const Spoken& said) {
    constexpr int calm = 20;  // frames; no head turns to and fro
    constexpr double ahead = 40, behind = 150, hides_face = 65;
    int wish = straight;
    if (const std::optional<Vec> place = looks_at(it, passer, said)) {
        const bool as_told = body_ < 0 || body_ == own_side_;
        const double faces = as_told ? sides_of(it.sprite).looks : side::degrees(body_);
        const double aside = std::remainder(faces - direction(*place - Vec{it.x, it.y}), 360), far = std::fabs(aside);
        const bool in_profile = body_ == side::left || body_ == side::right, right_behind = far >= behind;
        if (far > (in_profile && place->y < it.y ? hides_face : ahead) && (said.who || !right_behind)) {
            // Who looks right behind him turns so that the player sees his face.
            const bool by_the_front = in_profile && right_behind;
            wish = (by_the_front ? body_ == side::right : aside > 0) ? clockwise : other_way;
            // The heroine does not look back to the left: her ponytail would hide whom she talks to.
            if (it.is(hooks.visitor) && body_ == side::right && wish == clockwise && far > 90) wish = straight;
        }
    }
    wished_ = wish == wish_ ? more(wished_) : 0;
    wish_ = wish;
    if (wished_ > calm + own_number(it) % 10 || frightened_another(it)) head_ = wish;
    return head_ == straight && blinks(it) ? eyes_closed : head_;
}

// Returns how the head is turned while the body still looks another way than it should. `late`: frames until it begins.
int Life::turn(int to, int late) {
    constexpr int quick = 5;  // frames for a quarter of a turn
    if (body_ < 0) body_ = to;
    if (to == body_) {
        turning_ = -late;
        return straight;
    }
    if (++turning_ <= 0) return straight;
    // Not clockwise. From left to right one turns by the front, too, so that the player goes on seeing the face.
    const bool back = (to - body_ + 4) % 4 == 3 || (body_ == side::left && to == side::right);
    if (turning_ > quick) {
        body_ = (body_ + (back ? 3 : 1)) % 4;
        turning_ = 0;
    }
    if (to == body_) return straight;
    head_ = wish_ = straight;
    return back ? other_way : clockwise;
}
// The side to which somebody turns in a talk; -1: that of the game. A listener's head turns at once, and the body
// follows if the speaker goes on, unless the scene has just told it where to look. Nobody turns his back on the player:
// who has been put there so turns aside, also to answer, unless he is too grand for that.
int Life::listens_to(const Instance& it, const Spoken& said) const {
    constexpr int moment = 300;                               // frames
    constexpr double in_view = 60, behind = 25, narrow = 12;  // degrees; px
    if (!acting_.in_talk() || heeds_ < moment || away_ >= 0) return -1;
    const bool speaks = said.who == &it;
    const bool answers = told_ == side::up && said.temper != Temper::grand;
    const Instance* const whom = !speaks ? said.who : answers ? said.to : nullptr;
    if (!whom || !(speaks || said.goes_on) || said.age < own_number(it) % 40) return listens_;
    const Vec to{whom->x - it.x, whom->y - it.y};
    const int now = listens_ < 0 ? told_ : listens_;
    const double wish = direction(to), aside = std::fabs(std::remainder(side::degrees(now) - wish, 360));
    if (wish < 0 || length(to) > earshot || aside < (now == side::up ? behind : in_view)) return listens_;
    const int there = static_cast<int>(std::lround((270 - wish) / 90) + 4) % 4;
    if (there != side::up) return there;
    if (std::fabs(to.x) < narrow) return told_ == side::up ? -1 : listens_;
    return to.x < 0 ? side::left : side::right;
}
// Whoever has a trade or a pastime works for some seconds and rests for some, and he stops when the heroine comes near
// or somebody speaks beside him. Returns gait::Shown::stroke.
int Life::work(const Instance& it, const SpriteInfo& about, const Instance* passer, const Spoken& said) {
    constexpr double close = 44, beside = 80;  // px
    constexpr int attends = 150, spell = 260;  // frames
    if (about.work == Work::none || about.gait != Gait::stands) return 0;
    // The strip of the game's owner may end before these pictures.
    if (about.own && !has_picture(it.sprite, gait::picture(about.gait, about.frames, {.stroke = strokes}))) return 0;
    const auto is_near = [&](const Instance* who, double reach) {
        return who && length({who->x - it.x, who->y - it.y}) < reach;
    };
    const int own = own_number(it);
    const bool starts = std::ranges::any_of(frights(), [&](const Fright& one) { return knows(it, one) >= 0; });
    if (is_near(passer, close) || is_near(said.who, beside) || starts || moved_lately())
        undisturbed_ = -attends - own % 50;
    if (++undisturbed_ < 0) return 0;
    const auto& pace = std::ranges::find(paces, about.work, &Pace::work)->frames;
    const int once = std::accumulate(std::begin(pace), std::end(pace), 0), works = (spell / once + 1) * once;
    int now = undisturbed_ % (works + 170 + own % 5 * 50);
    if (now >= works) return 0;
    now %= once;
    int stroke = 0;
    while (now >= pace[stroke]) now -= pace[stroke++];
    return stroke + 1;
}
int Life::turn_body(const Instance& it, const SpriteInfo& about, const Spoken& said) {
    const bool turns_alone = has_all_sides(about),
               stays = still_ >= settles && it.x == it.previous_x && it.y == it.previous_y;
    int told = turns_alone ? frame_of(it) : about.gait == Gait::stands ? -1 : own_side_;
    // Whoever works doesn't look around, and not away from us: his hands would be hidden. Only a broom is seen from
    // behind, too.
    if (stroke_ && turns_alone && body_ >= 0)
        told = body_ == side::up && about.work != Work::sweeps ? side::down : body_;
    heeds_ = told == told_ || told_ < 0 ? more(heeds_) : 0;
    told_ = told;
    if (told != away_) away_ = -1;
    const bool free = stays && it.visible && about.gait == Gait::walks && (it.rate == 0 || walked_) &&
                      !holds_something(it) && !it.is(hooks.visitor) &&
                      !std::ranges::count(sides_of(it.sprite).seen, Sprite{});
    if (told < 0 || !(turns_alone || free)) {
        body_ = told;
        listens_ = -1;
        return straight;
    }
    listens_ = turns_alone ? -1 : listens_to(it, said);
    const double away = said.who ? length({said.who->x - it.x, said.who->y - it.y}) : 0;
    const int late = acting_.in_talk() ? std::min(static_cast<int>(away / 12), 12) + own_number(it) % 4 : 0;
    const int head = turn(listens_ < 0 ? told : listens_, late);
    if (!turns_alone && body_ != told) seen_ = sides_of(it.sprite).seen[body_];
    return head;
}

void Life::follow(const Instance& it, const Instance* passer, const Spoken& said) {
    const SpriteInfo& about = info(it.sprite);
    const Gait gait = about.gait;
    picture_ = -1;
    seen_ = {};
    acting_.follow(it, said);
    const Instance* other = touch_.other.get();
    if (other && it.visible && other->visible && it.sprite == touch_.own && other->sprite == touch_.others)
        touch_.share = step_to(touch_.share, 1, 0.05);
    else
        touch_ = {};
    if (own_ != it.sprite) {
        own_ = it.sprite;
        own_side_ = shows_people(gait) ? sides_of(own_).own : -1;
        undisturbed_ = own_number(it);
    }
    if (!shows_people(gait) || gait == Gait::company) {
        body_ = -1;
        return;
    }
    const double stride = 0.94 + own_number(it) % 7 * 0.02;  // so that no two march in step
    go(length({it.x - it.previous_x, it.y - it.previous_y}), stride, it.rate != 0);
    stroke_ = work(it, about, passer, said);
    const int turned = turn_body(it, about, said);
    if (gait == Gait::walks && still_ < settles) {
        head_ = wish_ = straight;
        rests_ = 0;
        picture_ = gait::picture(gait, about.frames, {.step = static_cast<int>(way_ * steps), .runs = runs_});
        return;
    }
    if (gait == Gait::walks && !walked_ && it.rate != 0)
        return;  // a scene lets somebody step on the spot, to play ball
    if (stroke_ || said.who == &it || acting_.droops()) head_ = wish_ = straight;
    if (stroke_) {
        picture_ = gait::picture(gait, about.frames, {.frame = has_all_sides(about) ? body_ : 0, .stroke = stroke_});
        return;
    }
    Shown now{.frame = has_all_sides(about) ? body_ : frame_of(it),
              .head = turned             ? turned
                      : acting_.laughs() ? int(eyes_closed)
                                         : look(it, passer, said)};
    if (gait == Gait::floats) {
        constexpr int hovers = 32;  // frames for once up and down
        now.step = static_cast<int>((frames_run() + own_number(it)) % hovers) * steps / hovers;
        now.runs = runs_;
        now.ears = acting_.ears();
        now.head = acting_.laughs() || blinks(it) ? eyes_closed : straight;
    } else {
        if (gait == Gait::walks) {
            rest(said.who == &it || acting_.droops() || (still_ > 90 + own_number(it) % 60 && !shifts(it)));
            now.rests = rests_;
            way_ = way_ < 0.5 ? 0 : 0.5;
        }
        if (head_ == straight && !turned && (gait == Gait::stands || rests_ == 2)) {
            now.gesture = acting_.gesture();
            now.far = acting_.far();
        }
    }
    picture_ = gait::picture(gait, about.frames, now);
}

// ---- all people of the room

namespace {
struct Seen {
    std::uint64_t serial = 0;  // of the instance to whom it belongs
    Life life;
};
std::vector<Seen> people;  // by the slot of the instance

Life& life_of(const Instance& it) {
    if (people.size() <= it.slot()) people.resize(it.slot() + 1);
    Seen& one = people[it.slot()];
    if (one.serial != it.serial()) one = {it.serial(), {}};
    return one.life;
}
}
const Life& life(const Instance& it) { return life_of(it); }
int finer_picture(const Instance& it) {
    const SpriteInfo& about = info(it.sprite);
    if (about.gait != Gait::siblings) return life(it).picture();
    const int which = it.placed() ? it.placed()->sibling : 0;
    return (which - 1) * about.frames + frame_of(it);
}
bool Life::in_arms() const { return touch_.share == 1 && !touch_.as_one && info(own_).gait == Gait::floats; }
void Life::looks_away(const Instance& it) { away_ = sides_of(it.sprite).own; }
void looks_away(const Instance& it) { life_of(it).looks_away(it); }
void touches(const Instance& it, const Touch& how) { life_of(it).touches(how); }
void people_live() {
    calm_down();
    const Instance* passer = hooks.visitor ? first(hooks.visitor) : nullptr;
    if (passer && (!passer->visible || !life_of(*passer).moved_lately())) passer = nullptr;
    const Spoken said = what_is_said ? what_is_said() : Spoken{};
    for (const Instance* it : in_step_order())
        if (it->alive() && it->active()) life_of(*it).follow(*it, passer, said);
}
