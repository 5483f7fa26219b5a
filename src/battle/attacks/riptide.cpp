#include "battle/attacks/waves.h"
#include "runtime/random.h"
#include "runtime/world.h"

namespace {
// He dives and leaves his image behind; only a fin shows where he swims. Either he rams the member, or he stops before
// him and makes a fountain rise.
Script<> aqua_jet(Attacker& t) {
    static constexpr Tiers<Sprite> leaps = "spr_riptide_attack";
    constexpr double ram = 48, stop = 90;
    const bool fountain = rng.one_of({1, 2}) == 2;
    const double speed = t.by(std::array{3, 5, 7}), goal = t.tile().x;
    Enemy& shark = t.self();
    Clock clock{1};
    const int waits = 5 * rng.whole(2, 9);
    co_await clock.at(waits);
    effect(fountain ? Sprite("dust_effect_blue") : Sprite("dust_effect2"), shark.x, shark.y);
    sound("snd_heavy_splash");
    const Hidden under(shark);
    const Guest image{create("obj_dummy_murk", shark.x, shark.y, -t.tile().y)};
    image.it->pose(t.by(leaps), 0, 1);
    const Guest fin{create("obj_dummy_murk", shark.x, shark.y, t.target().depth - 1)};
    fin.it->pose("spr_shark_attack", 0, 0);
    const auto swim = [&](double to) {
        constexpr int circling = 5;  // of the shark's pictures
        fin.it->x = shark.x = to;
        fin.it->frame = static_cast<double>(frames_run() / 4 % circling);
        if (frames_run() % 8 == 0)
            effect("dust_effect_blue", to + 12, shark.y, {.depth = fin.it->depth + 1, .scale = 0.6});
    };
    t.danger(shark, {.reach = ram + 4, .damage = 0});
    const auto catches = [] { battle.round.evades = battle.round.missed = false; };  // for the rest of the round
    if (fountain) {
        co_await at_once([&, stood = 0]() mutable {
            if (shark.x <= goal + stop) return ++stood >= 30;
            swim(shark.x - speed);
            return false;
        });
        sound("snd_get");
        battle.turn.blocked = false;
        battle.turn.hazards.clear();
        constexpr double lands = 3, pictures = 0.25;
        constexpr int rises = 59;
        const Handle water = effect("spr_aqua_jet_blast", t.target().x, shark.y,
                                    {.depth = -6666, .rate = lands / pictures / (rises - 1)});
        t.danger(*water, {.live = from(lands - 0.01), .guard_first = true});
        co_await frames(rises);
        if (t.target().shielding <= 0) catches();
        shake();
        sound("snd_heavy_splash");
        water->rate = 1;
        co_await next;
        battle.turn.hazards.clear();
        co_await frames(60);
    } else {
        co_await at_once([&] {
            swim(shark.x - speed);
            return shark.x <= goal + ram;
        });
        catches();
        t.strike();
        sound("snd_synth_laser_2");
        shake();
        fin.it->x = t.target().x + 28;  // there he leaps
        fin.it->pose("spr_shark_attack", 9, 1);
        co_await frames(30);
        fin.it->rate = 0;
        battle.turn.hazards.clear();
    }
    co_await until([&] {
        swim(glide(shark.x, t.own_tile().x, 0.1));
        return shark.x >= t.own_tile().x - 1;
    });
    t.new_wave();
}
Script<> shark_field(Attacker& t) {
    const Wave sharks{.thing = "obj_shark_attack", .live = between(8, 16), .wait = t.by(std::array{30, 20, 10})};
    const int more = t.tier > 0 ? 2 : 0;
    for (int waves = more + rng.one_of({2, 3, 3, 3, 4}); waves > 0; --waves)
        co_await rise(t, sharks, rng.one_of(wave_patterns));
}
const Attacks rows{{.name = "shark field", .power = {35, 70, 115}, .field = Field::grid, .play = shark_field},
                   {.name = "aqua jet", .power = {60, 100, 240}, .play = aqua_jet}};
}
