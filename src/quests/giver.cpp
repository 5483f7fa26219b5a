#include "quests/giver.h"

#include <algorithm>

#include "core/audio.h"
#include "core/flags.h"
#include "core/people.h"
#include "core/state.h"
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
    const Sequence& course() const override {
        return it->who.script ? it->who.script : it->stage ? mission_course : giver_course;
    }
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
void pays(Scene& s) {
    const Giver& it = *giver(s).it;
    if (it.takes) std::for_each(it.wants.begin(), it.wants.end(), take);
    grant(it.gives);
    if (it.also) it.also();
    flag(it.quest) = quest_done;
}
void tells_the_reward(Scene& s) { talk(words_of(giver(s).it->gives)); }

namespace {
// clang-format off
constexpr Row course[] = {
    passing(6, his_words),
    once(10, [](Scene& s) { hands_in(s) ? chime(giver(s).it->gives) : s.jump(18); }),
    passing(15, tells_the_reward),
    once(20, [](Scene& s) { hands_in(s) ? pays(s) : takes_it_on(s); leaves_off(s); }),
};
constexpr Row mission[] = {
    passing(3, his_words),
    once(7, [](Scene& s) { hands_in(s) ? s.jump(15) : takes_it_on(s); }),
    ends(10),
    once(20, [](Scene& s) { chime(giver(s).it->gives); grant_what(*giver(s).it, false); }),
    passing(25, tells_the_reward),
    hold(30, mission_told, [](Scene& s) { grant_what(*giver(s).it, true); }),
    hold(35, mission_gone, [] { music_mode = MusicMode::room; }),
    once(40, [](Scene& s) {
        if (giver(s).it->also) giver(s).it->also();
        s.end({.flag = giver(s).it->quest, .value = quest_done});
    }),
};
// clang-format on
}
const Sequence giver_course{course}, mission_course{mission};

Givers::Givers(std::span<const Giver> list) {
    for (const Giver& one : list) {
        all_givers().push_back(&one);
        Talkers({&one.who, 1}, row<QuestGiver>({}));
    }
}
