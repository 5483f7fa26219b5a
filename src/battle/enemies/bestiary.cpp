#include <algorithm>
#include <cmath>

#include "battle/enemies/encounters.h"
#include "battle/engine/bent.h"
#include "battle/engine/enemy.h"
#include "core/flags.h"
#include "core/state.h"
#include "core/texts.h"
#include "painting/paint.h"
#include "runtime/maths.h"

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
void Enemy::draw_as(Painter& paint, Sprite look) const {
    draw_bent(paint, *this, look, battle.foes[slot].bearing.face(*this, look));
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
