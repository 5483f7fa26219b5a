#include "battle/attacks/waves.h"
#include "runtime/random.h"
#include "runtime/world.h"

namespace {
// Riptide dives under the floor and leaves his image behind. Then he either rams the party member, or stops on the way
// and makes a fountain rise under the member.
Script<> aqua_jet(Attacker& t) {
    static constexpr Tiers<Sprite> leaps = "spr_riptide_attack", fins = "spr_riptide_fin";
    constexpr double ram = 48, stop = 90, eyes = 26;
    constexpr int flashes = 10;  // frames from the glint in Riptide's eyes until he dives
    const bool fountain = rng.one_of({false, true});
    const double speed = t.by(std::array{3, 5, 7}), goal = t.tile().x;
    Enemy& shark = t.self();
    Clock clock{1};
    const int waits = 5 * rng.whole(2, 9);
    co_await clock.at(waits - flashes);
    effect("spr_glint", shark.x, shark.y - eyes);
    co_await windup(clock, waits);
    effect(fountain ? Sprite("dust_effect_blue") : Sprite("dust_effect2"), shark.x, shark.y);
    sound("snd_heavy_splash");
    const Under floor(t, t.by(leaps), t.by(fins));
    t.danger(shark, {.reach = ram + 4, .damage = 0});
    if (fountain) {
        co_await at_once([&, stood = 0]() mutable {
            if (shark.x <= goal + stop) return ++stood >= 30;
            shark.x -= speed;
            return false;
        });
        sound("snd_get");
        battle.turn.blocked = false;
        battle.turn.hazards.clear();
        constexpr int rises = 59;
        const Handle water = effect("spr_aqua_jet_blast", t.target().x, shark.y, {.depth = -6666});
        const double risen = rises * info(water->sprite).speed;  // animation frame of the water after `rises` frames
        t.danger(*water, {.live = from(risen), .pays = Hazard::nothing, .damage = 0});
        co_await frames(rises);
        if (t.target().shielding > 0)
            t.block();
        else
            strike_surely(t);
        shake();
        sound("snd_heavy_splash");
        co_await next;
        battle.turn.hazards.clear();
        co_await frames(60);
    } else {
        co_await at_once([&] { return (shark.x -= speed) <= goal + ram; });
        strike_surely(t);
        sound("snd_synth_laser_2");
        shake();
        co_await frames(30);
        battle.turn.hazards.clear();
    }
    co_await until([&] { return (shark.x = glide(shark.x, t.own_tile().x, 0.1)) >= t.own_tile().x - 1; });
    t.new_wave();
}
Script<> shark_field(Attacker& t) {
    const Wave sharks{.thing = "obj_shark_attack", .live = between(8, 16), .wait = t.by(std::array{30, 20, 10})};
    const int more = t.tier > tiers::base ? 2 : 0;
    for (int waves = more + rng.one_of({2, 3, 3, 3, 4}); waves > 0; --waves)
        co_await rise(t, sharks, rng.one_of(wave_patterns));
}
const Attacks rows{{.name = "shark field", .power = {35, 70, 115}, .field = Field::grid, .play = shark_field},
                   {.name = "aqua jet", .power = {60, 100, 240}, .play = aqua_jet}};
}
