#include "core/audio.h"
#include "core/effects.h"
#include "core/flags.h"
#include "core/labels.h"
#include "npcs/talker.h"
#include "overworld/titles.h"
#include "overworld/walls.h"
#include "painting/paint.h"
#include "scenes/moves.h"

// An hourglass that the heroine can turn. For a minute, a Sign is then visible somewhere in the town. If she finds it
// in time, she wins a title.
namespace {
using namespace flags;
constexpr int title = 6, minute = 3600;  // number of the secret title; frames
constexpr Kind sign = "obj_nexus_indicator";
constexpr The<> hidden_one = "obj_ks_npc_quorvin";

struct Sign : Answerer {
    void step() override {
        depth = -y;
        if (visible) stand_solid(*this, body);
        Answerer::step();
    }
    bool listens() const override { return visible; }
    void answer() override;
    void hide() {
        visible = false;
        destroy(body);
    }
};
struct Hourglass : Answerer {
    int left = 0;  // frames until the Sign disappears again; 0: the hourglass does not run

    void start() override { rate = 0; }
    void step() override {
        depth = -y;
        if (flag(hidden_sign_found) == 1) return leave();
        stand_solid(*this, body);
        Answerer::step();
        if (left > 0 && --left == 0) run_out();
    }
    void answer() override;
    void turn_over() {
        sound("snd_timer");
        if (left > 0) return run_out();
        left = minute;
        show({sign});
    }
    void run_out() {
        left = 0;
        each(sign, [](Instance& it) {
            if (auto& one = static_cast<Sign&>(it); !one.scene.running()) one.hide();
        });
    }
    void draw_screen(Painter& paint) const override {
        if (left > 0)
            paint.text(std::to_string((left + 30) / 60), 290, 4,
                       loud(Letters::battle_yellow, Side::left, Side::top, 1));
    }
};
// clang-format off
constexpr Row turned[] = {
    say(3, "8945 spr_dot"),
    once(10, [](Scene& s) { s.owner.as<Hourglass>()->turn_over(); s.end(); }),
};
constexpr Row shown[] = {
    once(5, [](Scene& s) {
        flag(hidden_sign_found) = 1;
        award_title(title);
        s.owner.as<Sign>()->hide();
    }),
    hold(10, [] { return !exists("obj_secret"); }),
    once(15, [](Scene& s) {
        s[0] = effect("spr_nexus_smoke", hidden_one->x, hidden_one->y, {.depth = hidden_one->depth - 1});
        hidden_one->visible = true;
        sound("snd_splash");
    }),
    hold(20, [](Scene& s) { return !s[0]; }, [](Scene& s) { s.end(); }),
};
// clang-format on
void Hourglass::answer() { play(turned); }
void Sign::answer() { play(shown); }
const Types types{row<Hourglass>("obj_nexus_hourglass"), row<Sign>(sign)};
}
