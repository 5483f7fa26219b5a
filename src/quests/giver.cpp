#include "quests/giver.h"

#include <algorithm>

#include "core/audio.h"
#include "core/flags.h"
#include "core/people.h"
#include "dialogue/text_box.h"
#include "overworld/heroine.h"
#include "scenes/moves.h"

static std::vector<const Giver*>& all_givers() {
    static std::vector<const Giver*> all;
    return all;
}
std::span<const Giver* const> givers() { return all_givers(); }
bool Giver::done() const {
    return met.holds() && (!proven || proven()) && std::all_of(wants.begin(), wants.end(), has);
}

namespace {
using namespace flags;
struct QuestGiver : Townsperson {
    const Giver* it = nullptr;

    void start() override {
        it = *std::ranges::find_if(all_givers(), [&](const Giver* one) { return one->who.kind == acts_as(); });
        Townsperson::start();
    }
    bool listens() const override { return visible; }
    Sequence course() const override;
    int state() const {
        const int state = static_cast<int>(flag(it->quest));
        return it->stage && state < quest_done ? std::min<int>(static_cast<int>(flag(it->stage)), quest_open) : state;
    }
    void rest() override {
        if (it->who.rests >= 0) Townsperson::rest();
    }
};
QuestGiver& giver(Scene& scene) { return static_cast<QuestGiver&>(*scene.owner); }

void grant_what(const Giver& it, bool hearts) {
    for (const Gift& one : it.gives.gifts)
        if ((one.what == Gift::hearts) == hearts) grant({.gifts = {one}});
}
void his_words(Scene& s) {
    const Giver& it = *giver(s).it;
    const Pages thanks = disguised() && it.thanks_to_soldiers ? it.thanks_to_soldiers : it.thanks;
    const Pages asked = it.done() ? thanks : it.reminder;
    const int state = giver(s).state();
    talk(state < quest_open ? it.offer : state == quest_open ? asked : it.after, false, person(it.who.kind).portrait);
}
bool hands_in(Scene& s) { return giver(s).state() == quest_open && giver(s).it->done(); }
void takes_it_on(Scene& s) {
    const Giver& it = *giver(s).it;
    if (giver(s).state() < quest_open) flag(it.stage ? it.stage : it.quest) = quest_open;
}
}
void pays(Scene& s) {
    const Giver& it = *giver(s).it;
    if (it.takes) std::for_each(it.wants.begin(), it.wants.end(), take);
    grant(it.gives);
    if (it.also) it.also();
    flag(it.quest) = quest_done;
}
Script<> tells_the_reward(Scene& s) { return told_of(giver(s).it->gives); }

Script<bool> is_content(Scene& s, int before, int taken) {
    co_await beat(before);
    his_words(s);
    co_await heard(4);
    if (hands_in(s)) co_return true;
    co_await beat(taken);
    takes_it_on(s);
    co_await beat(4 - taken);
    leaves_off(s);
    co_return false;
}
Script<> rewards_her(Scene& s) {
    chime(giver(s).it->gives);
    co_await tells_the_reward(s);
    pays(s);
    leaves_off(s);
}

namespace {
Script<> errand(Scene& s) {
    const bool content = co_await is_content(s);
    if (content) co_await rewards_her(s);
}
// For missions of the mission board. Hearts of a town come only when the banner "mission complete" has slid in.
Script<> mission(Scene& s) {
    const Giver& it = *giver(s).it;
    const bool content = co_await is_content(s, 3, 1);
    if (!content) co_return;
    co_await beat(6);
    chime(it.gives);
    grant_what(it, false);
    co_await tells_the_reward(s);
    co_await hold(mission_told);
    grant_what(it, true);
    co_await beat();
    co_await hold(mission_gone);
    music_mode = MusicMode::room;
    co_await beat();
    if (it.also) it.also();
    flag(it.quest) = quest_done;
}
}
Sequence QuestGiver::course() const { return it->who.script ? it->who.script : it->stage ? mission : errand; }

Givers::Givers(std::span<const Giver> list) {
    for (const Giver& one : list) {
        all_givers().push_back(&one);
        Talkers({&one.who, 1}, row<QuestGiver>({}));
    }
}
