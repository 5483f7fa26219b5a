#include "quests/giver.h"

#include <algorithm>

#include "core/audio.h"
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
enum { offered, taken, over };
struct QuestGiver : Townsperson {
    const Giver* it = nullptr;

    void start() override {
        it = *std::ranges::find_if(all_givers(), [&](const Giver* one) { return one->who.kind == kind(); });
        Townsperson::start();
    }
    bool listens() const override { return true; }
    const Sequence& course() const override {
        return it->who.script ? it->who.script : it->stage ? mission_course : giver_course;
    }
    int state() const {
        const int state = static_cast<int>(flag(it->quest));
        return it->stage && state < over ? std::min<int>(static_cast<int>(flag(it->stage)), taken) : state;
    }
    bool hands_in() const { return state() == taken && it->done(); }
    void finish() {
        if (state() == offered) {
            flag(it->stage ? it->stage : it->quest) = taken;
        } else if (hands_in()) {
            if (it->takes) std::for_each(it->wants.begin(), it->wants.end(), take);
            grant(it->gives);
            if (it->also) it->also();
            flag(it->quest) = over;
        }
    }
};
QuestGiver& giver(Scene& scene) { return static_cast<QuestGiver&>(*scene.owner); }
// clang-format off
constexpr Row course[] = {
    passing(6, [](Scene& s) {
        const Giver& it = *giver(s).it;
        const Pages thanks = disguised() && it.thanks_to_soldiers ? it.thanks_to_soldiers : it.thanks;
        const Pages asked = it.done() ? thanks : it.reminder;
        const int state = giver(s).state();
        talk(state == offered ? it.offer : state == taken ? asked : it.after, false, it.who.face);
    }),
    once(10, [](Scene& s) { giver(s).hands_in() ? chime(giver(s).it->gives) : s.jump(18); }),
    passing(15, [](Scene& s) { talk(words_of(giver(s).it->gives)); }),
    once(20, [](Scene& s) { giver(s).finish(); giver(s).rest(); s.end(); }),
};
constexpr Row mission[] = {
    once(20, [](Scene& s) {
        if (giver(s).hands_in()) return;
        giver(s).finish();
        giver(s).rest();
        s.end();
    }),
    hold(30, mission_told, [](Scene& s) { giver(s).finish(); }),
    hold(35, mission_gone, [] { music_mode = MusicMode::room; }),
    once(40, [](Scene& s) { giver(s).rest(); s.end(); }),
};
// clang-format on
}
const Sequence giver_course{course}, mission_course{mission, &giver_course};

Givers::Givers(std::span<const Giver> list) {
    for (const Giver& one : list) {
        all_givers().push_back(&one);
        Talkers({&one.who, 1}, row<QuestGiver>({}));
    }
}
