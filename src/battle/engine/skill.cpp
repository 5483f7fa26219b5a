#include "battle/engine/skill.h"

#include <algorithm>

#include "battle/prompts/prompts.h"
#include "battle/skills/table.h"
#include "runtime/log.h"

static std::vector<Skill>& all_skills() {
    static std::vector<Skill> all;
    return all;
}
static std::vector<FollowUp>& all_follow_ups() {
    static std::vector<FollowUp> all;
    return all;
}
Skills::Skills(std::initializer_list<Skill> rows) {
    for (const Skill& one : rows) {
        if (skill(one.who, one.number).play)
            mistake([one] { return skill_name(one.who, one.number) + " has two scripts"; });
        all_skills().push_back(one);
    }
}
const Skill& skill(Who who, int number) {
    for (const Skill& one : all_skills())
        if (one.who == who && one.number == number) return one;
    static constexpr Skill none;
    return none;
}
FollowUps::FollowUps(std::initializer_list<FollowUp> rows) {
    all_follow_ups().insert(all_follow_ups().end(), rows.begin(), rows.end());
}
const FollowUp* follow_up(int number) {
    const auto at = std::ranges::find(all_follow_ups(), number, &FollowUp::number);
    return at == all_follow_ups().end() ? nullptr : &*at;
}

// Echo Slash and Vortex count how often they are used in a row. Another skill of the same party member resets the
// count, but Phantom Strike does not reset the one of Vortex.
static void forget_chains(const Ally& ally) {
    if (ally.who == her && ally.skill != hers::echo_slash) battle.fight.echo = 0;
    if (ally.who == him && ally.skill != his::vortex && ally.skill != his::phantom_strike) battle.fight.vortex = 0;
}
Script<> skill_turn(Ally& ally, const Skill& how) {
    Meeting meeting(ally, how.stage);
    battle.turn.traced = how.traced;
    if (how.aim != Aim::none) co_await choose_target(ally);
    if (how.aim == Aim::staged) co_await meeting.forward();
    forget_chains(ally);
    battle.turn.weapon = how.weapon;
    battle.turn.fire = card_colours[skills_each * ally.who + how.number];
    if (how.voice) voice(how.voice);
    if (how.play) co_await how.play(ally);
    if (how.aim == Aim::staged) {
        if (how.recovery > 0) co_await frames(how.recovery);
        co_await meeting.back();
    }
    battle.party[ally.who].stand();
}
