#include "battle/skills/moves.h"

// A cage rises round the enemy, strikes, and sinks away.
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
    shake();
    a.hit(a.power);
    co_await frames(50);
    co_await until([&] { return turn_to(0, 0.6) == 0; });
}
static const Skills rows{{.who = her,
                          .number = hers::plasma_cage,
                          .aim = Aim::staged,
                          .stage = {"spr_zorar_arm_out"},
                          .voice = "bva_plasma_cage",
                          .recovery = 0,
                          .play = plasma_cage}};
