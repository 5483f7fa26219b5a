#include "battle/attacks/common.h"
#include "runtime/random.h"
#include "runtime/world.h"

namespace {
// Beams burn all lanes but one, of the highest tier all three; then a shot goes along the lane where the member stands.
Script<> lockdown_shot(Attacker& t) {
    static constexpr Tiers<Sprite> shoots = "spr_vessel_shoot";
    Enemy& vessel = t.self();
    co_await frames(29);
    const int safe = t.tier == 2 ? -1 : rng.one_of({0, 1, 2});
    const unsigned burning = safe < 0 ? everywhere : everywhere & ~row(safe);
    std::array<Handle, 3> beams;
    for (int r = 0; r < 3; ++r) {
        const Handle beam = create("obj_vessel_laser", t.tile().x, t.lane(r), vessel.depth - r);
        beam->rate = 0;
        beams[static_cast<std::size_t>(r)] =
            t.danger(*beam, {.strikes = r == safe ? nowhere : row(r), .live = {6, 20}});
        beam->visible = r != safe;
    }
    t.warn(burning);
    co_await frames(30);
    sound("snd_appear");
    co_await next;
    t.warn(nowhere);
    for (const Handle beam : beams) beam->rate = 1;
    co_await reaches(beams[0], 28);
    t.calm();
    co_await next;
    t.release();

    const int aimed = t.aimed();
    const Hidden away(vessel);
    const Handle gunner = create("obj_vessel_shoot", vessel.x, vessel.y, t.target().depth - 3);
    gunner->pose(t.by(shoots), 0, 0);
    const Handle mark = create("obj_vessel_target", t.tile().x, t.lane(aimed), t.tile().depth - 1);
    sound("snd_drone");
    sound("snd_footstep");
    t.warn(row(aimed));
    co_await frames(notice(t));
    gunner->rate = 1;
    sound("snd_lasershot");
    t.danger(*gunner, {.strikes = row(aimed), .live = {2, 6}});
    co_await reaches(gunner, 7);
    destroy(mark);
    t.calm();
    vessel.visible = true;
}
const Attacks rows{{.name = "lockdown shot", .power = {45, 90, 135}, .field = Field::lanes, .play = lockdown_shot}};
}
