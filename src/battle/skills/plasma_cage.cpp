#include "battle/skills/moves.h"

// A cage rises round the enemy, strikes, and sinks away; at once if nobody is left in it.
static Script<> plasma_cage(Ally& a) {
    sound("snd_alt_appear");
    const Instance& it = a.target();
    const Prop front("obj_plasma_cage", it.x, it.y, it.depth - 1),
        back("obj_plasma_cage_back", it.x, it.y, it.depth + 1);
    const auto turn_to = [&](double picture, double speed) {
        front->rate = back->rate = 0;
        return back->frame = front->frame = step_to(front->frame, picture, speed);
    };
    constexpr double closed = 6;
    co_await until([&] { return turn_to(closed, 0.15) == closed; });
    sound("snd_sparks");
    co_await frames(20);
    burst("sparks", a.target());
    shake();
    const Handle caught = a.target();
    a.hit(a.power);
    constexpr int holds = 50, ends = 60;
    Clock clock;
    co_await until([&] {
        if (++clock.now > holds || !caught) turn_to(0, 0.6);
        return clock.now == ends;
    });
}
static const Skills rows{{.who = her,
                          .number = hers::plasma_cage,
                          .aim = Aim::staged,
                          .stage = {"spr_zorar_arm_out"},
                          .voice = 58,
                          .recovery = 0,
                          .play = plasma_cage}};
