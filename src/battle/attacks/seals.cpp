#include "battle/attacks/seals.h"

#include "core/depths.h"
#include "core/state.h"
#include "runtime/log.h"
#include "runtime/numbers.h"
#include "runtime/random.h"
#include "runtime/world.h"

static void seal(Who who) {
    std::vector<int> learned;
    for (int one = 0; one < skills_each; ++one)
        if (game.skill_level[who][one] > 0) learned.push_back(one);
    for (int& one : battle.fight.of[who].sealed) {
        one = -1;
        if (learned.empty()) continue;
        const int pick = rng.whole(0, static_cast<int>(learned.size()) - 1);
        one = learned[pick];
        learned.erase(learned.begin() + pick);
    }
}
void lift_seals() {
    for (OfFight& one : battle.fight.of) one.sealed = {-1, -1, -1};
}
Script<> seal_skills(Attacker& t) { return seal_skills(t, "snd_photonfield"); }
Script<> seal_skills(Attacker& t, SoundName cast) {
    create("obj_skill_seal", t.self().x, t.self().y + 32, depths::effects);
    sound(cast);
    seal(her);
    seal(him);
    co_await windup(40);
    conjure();
    co_await frames(85);
    for (const OfFight& one : battle.fight.of)
        for (const int skill : one.sealed) log_for_owner(decimal(skill));
    log_for_owner("1");
}
static const Types types{row<Once>("obj_skill_seal")};
