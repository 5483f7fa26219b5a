#include "battle/attacks/twins.h"

#include "runtime/random.h"
#include "runtime/world.h"

Script<> rock_waves(Attacker& t, Rocks how) {
    static constexpr std::array<std::array<int, 3>, 3> counts{{{1, 2, 2}, {2, 3, 3}, {3, 4, 4}}};
    for (int left = rng.one_of(t.by(counts)); left > 0; --left) {
        co_await windup(30);
        const int safe = rng.one_of({0, 1, 2}), foremost = safe == 0 ? 1 : 0;
        std::array<Handle, 3> rocks;
        for (int r = 0; r < 3; ++r) {
            if (r == safe) continue;
            const Handle rock = t.flyer(how.thing, t.self().x - 64 + 16 * r, t.lane(r),
                                        {.strikes = row(r), .reach = 24, .guard_first = true});
            rock->pose(t.by(how.looks));
            rock->depth = -rock->y;
            rock->xscale = rock->yscale = how.size;
            rock->alpha = 0;
            rocks[r] = rock;
        }
        t.warn(everywhere & ~row(safe));
        constexpr int shown = 20, turned = shown + 17;
        co_await until([&, age = 0]() mutable {
            ++age;
            for (const Handle rock : rocks) {
                rock->alpha = std::min(1.0, 0.05 * age);
                rock->angle = -5 * std::max(0, age - shown + 1);
            }
            return age == turned;
        });
        sound("snd_synth_laser_2");
        for (const Handle rock : rocks) rock->hspeed = -t.by(how.speed);
        t.warn(nowhere);
        co_await until(rocks[foremost], [](Instance& rock) { return rock.x < view.x - 120; });
        t.calm();
        if (left > 1) t.new_wave();
    }
}

Script<> marked_strikes(Attacker& t, Marks how) {
    constexpr double apart = 50;
    t.self().x = t.own_tile().x;
    t.self().y = t.own_tile().y;
    const int tempo = t.by(how.tempo), count = rng.one_of({1, 2, 2, 3, 3});
    const Vec at{t.target().x, t.target().y};
    std::array<Handle, 3> marks;
    Handle last;
    Clock clock;
    for (int i = count - 1; i >= 0; --i) {
        co_await clock.at((count - i) * tempo);
        sound("snd_timer");
        marks[i] = create(how.mark, at.x + apart * i, at.y - how.above, t.target().depth + how.behind);
    }
    for (int i = count - 1; i >= 0; --i) {
        co_await windup(clock, (2 * count - i) * tempo);
        destroy(marks[i]);
        sound(how.sound);
        last = how.strike(t, at.x + apart * i, i == 0);
    }
    co_await clock.at((2 * count + 1) * tempo);
    if (how.awaits_effect) co_await at_once([&] { return !last; });
    co_await frames(30);
    t.new_wave();
}
