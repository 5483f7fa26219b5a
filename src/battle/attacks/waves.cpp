#include "battle/attacks/waves.h"

#include "core/flags.h"

namespace {
// A tile that lies on the grid during a whole attack. Every 15 frames, a party member who stands on it loses some HP or
// combo meter.
struct FloorTile : Instance {
    int frames = 0;
    virtual void take(const Fighter& from) = 0;
    void step() override {
        const Fighter& member = battle.victim();
        if (!member.up() || !overlap(*this, member.body()) || ++frames < 15) return;
        frames = 0;
        const bool guarded = flag(flags::barrier_worn) == 1 && battle.fight.of[member.who].barrier != Barrier::spent;
        if (!guarded) take(member);
    }
};
struct DrenchTile : FloorTile {
    void take(const Fighter& from) override {
        const double least = from.who == her ? 0 : 1;  // the tile leaves at least 1 in Dereze's combo meter
        if (from.meter() > least) from.charge(-1);
    }
};
struct PoisonTile : FloorTile {  // never takes the party member's last HP
    void take(const Fighter& from) override {
        double& hp = from.stats().hp;
        hp = std::max(std::min(hp, 1.0), hp - 1 - static_cast<double>(tier_now()));
        sound_unless_playing("snd_bubble");
    }
};
const Types types{row<Once>("obj_drench_bubble"), row<Announced<8>>("obj_shark_attack"),
                  row<DrenchTile>("obj_drench_tile"), row<PoisonTile>("obj_poison_tile")};
}

Script<> rise(Attacker& t, Wave how, unsigned panels) {
    if (how.wait > 0) co_await windup(how.wait);
    std::array<Handle, 9> risen, below;
    for (int panel = 1; panel <= 9; ++panel) {
        if (!(panels & panel_bit(panel))) continue;
        const auto [x, y] = t.middle_of(panel);
        Instance& it = *create(how.thing, x, y, -y);
        it.rate = how.rate;
        if (how.below) below[panel - 1] = effect(how.below, x, y, {.depth = 0, .rate = how.below_rate});
        const unsigned strikes = panel_bit(panel) | (how.falls ? panel_bit(panel - 3) : nowhere);
        risen[panel - 1] = t.danger(it, {.strikes = strikes, .live = how.live, .guard_first = true});
    }
    bool heard = false;
    co_await until([&] {
        bool any = std::ranges::any_of(below, [](Handle one) { return bool(one); });
        for (const Handle one : risen) {
            if (!one) continue;
            any = true;
            if (one->frame <= how.live.low || heard) continue;
            heard = true;
            if (how.sound) sound_unless_playing(how.sound);
        }
        return !any;
    });
    t.new_wave();
}
