#include <algorithm>
#include <cmath>

#include "battle/enemies/encounters.h"
#include "battle/engine/enemy.h"
#include "core/texts.h"
#include "runtime/maths.h"
#include "runtime/paint.h"

// Names of the enemies, the check of their data, and how they are drawn.

std::string name_of(int id) {
    const Species& kin = species(id);
    if (!kin.id) return {};
    constexpr const char* tiers[] = {"", "-EX", "-ZX"};
    const int tier = tier_of(id);
    return text(kin.name) + kin.mark + tiers[tier];
}
// Returns what is missing or wrong in the row of a species, such as a sprite or its HP; empty if all is well. The log
// shows it when the game starts, because otherwise only a battle would show the mistake.
std::string lacks(const Species& kin) {
    std::string all;
    for (int tier = 0; tier < 3; ++tier) {
        const int id = kin.id + tier;
        const auto needs = [&](bool has, const std::string& what) {
            if (!has) all += (all.empty() ? "" : "; ") + name_of(id) + ' ' + what;
        };
        needs(&species(id) == &kin, "has the number of " + name_of(species(id).id));
        needs(is_a(kin.type[tier], "obj_bm_parent"), "has no line with the parent obj_bm_parent in content/types.tsv");
        needs(ghost_of(id).index(), "has no picture");
        needs(kin.hp[tier] > (tier ? kin.hp[tier - 1] : 0) && kin.exp[tier] > 0,
              "needs more HP than the form before, and some EXP");
        for (const std::string_view name : attacks_of(id)) needs(attack(name), "cannot " + std::string(name));
    }
    return all;
}
void note_enemy(int id) {
    if (const int seen = species(id).seen) flag(seen) = std::max(flag(seen), tier_of(id) + 1.0);
}

Sprite Enemy::shown() const {
    const Species& kin = species(id());
    const Sprite idle = kin.idle[tier()], beside = kin.targeted.look[tier()];
    const Turn& now = battle.turn;
    if (!idle || game.mode != Mode::battle) return sprite;  // outside a battle the scene sets the sprite
    if (acts()) {
        const Pose& pose = kin.acting[std::clamp(now.acting_pose, 1, 4) - 1];
        const Sprite look = pose.given ? sprite : pose.look[tier()];
        return look ? look : idle;
    }
    return now.shows_pose && targeted && beside ? beside : idle;
}
// Draws the enemy bent like a bow: his feet stay where they are, and the higher a part of him is, the more it leans.
static void draw_bent(Painter& paint, const Enemy& it, Sprite look) {
    constexpr double finest = 0.25;  // px; each row of his picture is drawn on whole pixels of the screen
    const SpriteInfo& about = info(look);
    const double leans = about.y * maths::sin(it.angle * pi / 180);
    const auto aside = [&](int row) {
        const double high = std::max(0.0, 1 - row / about.y);
        return snap(leans * high * std::sqrt(high), finest);
    };
    const auto edge = [&](int row) { return snap(it.y + (row - about.y) * it.yscale, finest); };
    for (int top = 0, next = 0; top < about.height; top = next) {  // rows that lean equally are drawn together
        while (next < about.height && aside(next) == aside(top)) ++next;
        const double high = (edge(next) - edge(top)) / (next - top);
        paint.part(look, it.frame, {0, double(top), double(about.width), double(next)},
                   it.x - about.x * it.xscale - aside(top), edge(top),
                   {.xscale = it.xscale, .yscale = high, .alpha = it.alpha, .tint = it.tint});
    }
}
void Enemy::draw_as(Painter& paint, Sprite look) const {
    const double struck = battle.foes[slot].bearing.lean();
    if (angle != struck) return draw_bent(paint, *this, look);
    paint.sprite(look, frame, x, y, {.xscale = xscale, .yscale = yscale, .angle = angle, .alpha = alpha, .tint = tint});
}
void Enemy::draw(Painter& paint) const {
    const Species& kin = species(id());
    if (game.mode != Mode::battle) return paint.instance(*this);
    Enemy seen = *this;
    battle.foes[slot].bearing.bend(seen);
    if (kin.paint) return kin.paint(seen, paint);
    seen.draw_as(paint, seen.shown());
}
void Enemy::draw_end(Painter& paint) const {
    if (game.mode == Mode::battle) battle.foes[slot].bearing.draw_over(paint, {x, y - info(shown()).y});
}
void Enemy::shine(GlowMap& glow) const {
    if (game.mode == Mode::battle) battle.foes[slot].bearing.shine(glow, {x, y - info(shown()).y});
}
