#include "battle/engine/bearing.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "battle/engine/battle.h"
#include "battle/engine/bent.h"
#include "core/effects.h"
#include "overworld/camera.h"
#include "painting/glow.h"
#include "painting/paint.h"

namespace {
constexpr int pace = 4;  // the animation of the spark shows its next picture every 4 frames
}

// From 0 for light blows to 1 for the heaviest. From here on they look great whatever has struck.
double Bearing::greatness() const {
    constexpr double light = 0.35;
    return weapon == Weapon::of_an_enemy ? 0 : std::max(0.0, weight - light) / (1 - light);
}
Bearing::Spark Bearing::spark() const {
    static constexpr Spark sparks[] = {{"spark3", 1, 0},
                                       {"sparks_blow", 0.8, 1},
                                       {"sparks_blow", 1, 1.5, 1.2},
                                       {"sparks_blow", 1.2, 3, 1.8},
                                       {"spark3", 1, 0}};
    Spark how = sparks[static_cast<std::size_t>(weapon)];
    const double great = greatness();
    how.size *= burst();
    how.ray = how.ray * burst() + 4 * great;
    if (great > 0) {
        constexpr double greatest = 0.6;
        how.look = great < greatest ? Sprite("sparks_great") : Sprite("sparks_greatest");
        how.size = 1;
    }
    how.picture = std::max(0, frames - static_cast<int>(3 * great)) / pace;  // a great star stands a little longer
    if (great > 0 && quick) ++how.picture;                                   // the first one is the flash
    return how;
}
double Bearing::back() const { return thrown * spark().force * recoil.back(frames); }
double Bearing::lean() const { return frames < settled ? -thrown * recoil.lean(frames) : 0; }

void ShownHp::follow(double hp) {
    constexpr int lasts = 30;
    if (hp < now) {
        pace = (shown - hp) / lasts;
        due = 0;
    }
    now = hp;
    shown = std::max(hp, shown - pace);
}

double ShownHp::strike(double sum) {
    const double before = std::exchange(due, sum);
    return sum <= before ? sum : sum - before;
}

void Bearing::give(const Instance& seen) {
    frames = 0;
    thrown = 0;
    weight = 0;
    recoil = {};
    look_ = seen.sprite;
    picture_ = seen.frame;
    pace_ = seen.rate * info(look_).speed;
    hidden_ = !seen.visible;
    at_ = {seen.x, seen.y};
}
void Bearing::take(const Instance& from, const Instance& it, double loss, double share, Weapon with) {
    // Most blows cost little. The root lets one see the difference between them, too.
    const double left = thrown != 0 ? recoil.force * std::max(0.0, recoil.bent(frames)) : 0;
    recoil.force = std::max(std::sqrt(std::clamp(share, 0.0, 1.0)), left);
    quick = greatness() > 0 && frames < between_flashes;
    frames = 0;
    thrown = it.x < from.x ? -1 : 1;
    weapon = with;
    weight = weight_of(loss, share);
    fire = battle.turn.bursts();
    constexpr double hardest = 7;  // px by which the view shakes
    jolt(hardest * greatness());
}
void Bearing::advance(double hp_now, bool waits) {
    frames = std::min(frames + 1, settled);
    dark = step_to(dark, waits, 0.125);
    const Vec asked = std::exchange(room, {});
    aside_ = {glide(aside_.x, asked.x, 0.2), glide(aside_.y, asked.y, 0.2)};
    size_ = glide(size_, std::exchange(size, 1), 0.2);
    way = {way.x / 2, way.y / 2};
    hp.follow(hp_now);
}

// Changes how the fighter who strikes is drawn: in the first frames after the hit he stands still, then he glides to
// the place where he really is by now.
void Bearing::hold(Instance& seen) const {
    const double more = 6 * weight;  // a heavy blow holds him longer
    const double late = std::clamp((home + more - frames) / (home - holds), 0.0, 1.0);
    seen.x += (at_.x - seen.x) * late;
    seen.y += (at_.y - seen.y) * late;
    if (frames < holds + more && seen.sprite == look_) seen.frame = picture_;
}
// The party cheers as soon as the last enemy has fallen. The picture plays the last blow to its end first. If that
// would take too long, for example because the animation is a loop, it only stands still for a moment.
void Bearing::finish(Instance& seen) const {
    constexpr int longest = 26, still = 12, steps_back = 14;
    const double left = pace_ > 0 ? (info(look_).frames - picture_) / pace_ : longest;
    const bool plays = holds + left < longest;
    const int ends = hidden_ ? longest : plays ? holds + static_cast<int>(left) : still;
    const double late = std::clamp(double(ends + steps_back - frames) / steps_back, 0.0, 1.0);
    seen.x += (at_.x - seen.x) * late;
    seen.y += (at_.y - seen.y) * late;
    if (frames >= ends) return;
    seen.sprite = look_;
    seen.frame = picture_ + (plays ? pace_ * std::max(0, frames - holds) : 0);
    if (hidden_) seen.alpha = 0;
}
void Bearing::bend(Instance& seen) const {
    seen.x += aside_.x + way.x;
    seen.y += aside_.y + way.y;
    seen.xscale *= size_;
    seen.yscale *= size_;
    constexpr int deepest = 112;
    const int shade = 255 - static_cast<int>(deepest * dark);
    if (shade < 255 && seen.tint == 0xffffff) seen.tint = static_cast<std::uint32_t>(shade * 0x010101);
    effort.bend(seen);
    if (frames >= settled) return;
    if (thrown != 0) {
        seen.x += back();
        seen.angle += lean();
        recoil.bend(seen, frames);
        return;
    }
    if (battle.state == State::over) return finish(seen);
    hold(seen);
    if (frames < holds) return;
    constexpr double deep = 0.03, breath = 8;
    const double calm = std::min({1.0, (frames - holds) / 20.0, (settled - frames) / 20.0});
    seen.yscale *= 1 + deep * calm * maths::sin(frames / breath);
}

int Bearing::face(const Instance& seen, Sprite look) const {
    const SpriteInfo& about = info(look);
    const bool hurts = thrown != 0 && frames < 36 + 40 * recoil.force;
    if (about.gait != Gait::fights || !(hurts || effort.exerts())) return -1;
    const int frame = static_cast<int>(std::fmod(std::max(0.0, seen.frame), about.frames));
    return (hurts ? gait::struck : gait::exerts_himself) * about.frames + frame;
}
void Bearing::draw(Painter& paint, Instance seen) const {
    const bool turned = seen.angle != 0;  // a script lets the fighter roll or dive
    // After the fight he shrinks to width 0, or he walks.
    const bool leaves = std::fabs(seen.xscale) != 1 || gait::shows_people(info(seen.sprite).gait);
    bend(seen);
    if (turned || leaves) return paint.instance(seen);
    draw_bent(paint, seen, seen.sprite, face(seen, seen.sprite));
}

void Bearing::draw_spark(Painter& paint, Vec touch) const {
    const Spark how = spark();
    const auto show = [&](Sprite look, int picture, double wide, double high, bool adds) {
        const int coloured = burst_picture(look, picture, fire);
        paint.sprite(look, picture, touch.x, touch.y, {.xscale = wide, .yscale = high, .add = adds, .finer = coloured});
    };
    if (how.seen()) show(how.look, how.picture, how.size, how.size, false);
    if (how.ray == 0 || frames >= 2 * pace) return;
    const double thin = 0.2 * (1 - frames / (2.0 * pace));
    show("sparks_blow", 0, how.ray, thin, true);
    show("sparks_blow", 0, thin, how.ray, true);
}
void Bearing::draw_over(Painter& paint, Vec head) const {
    if (thrown == 0 || frames >= settled) return;
    draw_spark(paint, touch(head));
    constexpr double hard = 0.5;  // weaker blows leave no smoke
    constexpr int smokes = 16, puff = 44, puffs = 2;
    const int since = frames - smokes;
    if (std::max(recoil.force, weight) < hard || since < 0 || since >= puffs * puff) return;
    const int rises = since % puff;
    paint.sprite("spr_effect_smoke", 8 * rises / puff, head.x + 4 * thrown, head.y + 6 - rises / 4.0,
                 {0.5, 0.5, 0, 0.7});
}
void Bearing::shine(GlowMap& glow, Vec head) const {
    const Spark how = spark();
    if (thrown == 0 || !how.seen()) return;
    const Vec at = touch(head);
    glow.add(how.look, how.picture, at.x, at.y,
             {.xscale = how.size, .yscale = how.size, .finer = burst_picture(how.look, how.picture, fire)});
}
