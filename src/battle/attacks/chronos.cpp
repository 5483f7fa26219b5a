#include "battle/attacks/twins.h"
#include "runtime/random.h"
#include "runtime/world.h"

namespace {
constexpr Tiers<Sprite> sideways = "spr_murk_chronos_side", aims = "spr_chronos_laserbeam",
                        crystals = "spr_murk_chronos_rock", feints = "spr_murk_dash", dashes = "spr_murk_dash_left";

Script<> crystal_anguish(Attacker& t) {
    return rock_waves(t, {.thing = "obj_bm_chronos_rock", .looks = crystals, .speed = {6, 8, 10}, .size = 0.75});
}

Handle bolt(Attacker& t, double x, bool last) {
    const Handle it = effect("spr_thunder_200x200", x, t.target().y, {.depth = t.target().depth - 2, .scale = 0.75});
    if (last) t.danger(*it, {.touch = true, .live = between(6, 28)});
    return it;
}
Script<> lightning(Attacker& t) {
    return marked_strikes(t, {.mark = "obj_target",
                              .above = 16,
                              .behind = -1,
                              .tempo = {40, 30, 20},
                              .sound = "snd_sparks",
                              .strike = bolt});
}

// Chronos dashes down through the view and perhaps up again, which hurts nobody. Then he dashes through it from right
// to left and hurts the party member whom he touches.
Script<> feint_dash(Attacker& t) {
    Enemy& he = t.self();
    he.x = t.own_tile().x;
    he.y = t.own_tile().y;
    const double speed = t.by(std::array{8, 10, 12});
    t.danger(he, {.touch = true});
    co_await until([&] { return (he.y -= 4) <= view.y; });
    const Hidden away(he);
    he.pose(t.by(dashes));
    he.x = view.x + view.width + 160;
    he.y = view.y + view.height / 2;
    co_await next;
    sound("snd_ambience_2");
    const bool twice = rng.one_of({false, false, true, true});
    constexpr double beyond = 160, front = -9991;
    constexpr int shaking = 40;
    shake();
    Handle figure;
    const auto appear = [&](double y, double way) {
        figure = create("obj_murk_dash", view.x + view.width / 2, y, front);
        figure->pose(t.by(feints));
        figure->yscale = way;
        sound("snd_murk_noise_1");
    };
    co_await next;
    appear(he.y - beyond, -1);
    co_await at_once([&, age = 0]() mutable {
        if (++age >= shaking && figure->y >= he.y + beyond) return true;
        figure->y += speed;
        return false;
    });
    destroy(figure);
    co_await next;
    if (twice) {
        appear(he.y + beyond, 1);
        co_await at_once([&] {
            if (figure->y <= he.y - beyond) return true;
            figure->y -= speed;
            return false;
        });
        destroy(figure);
    }
    figure = create("obj_murk_dash_left", he.x, he.y, front);
    figure->pose(t.by(dashes));
    sound("snd_murk_noise_1");
    co_await until([&] {
        figure->x = he.x -= speed;
        return he.x < view.x - beyond;
    });
    destroy(figure);
}

struct Charge : Instance {
    void step() override {
        if (xscale <= 0) return destroy(*this);
        xscale = yscale = step_to(xscale, 0, 0.01);
    }
};
Script<> laser_beam(Attacker& t) {
    Enemy& he = t.self();
    he.x = t.own_tile().x;
    he.y = t.own_tile().y;
    const Vec eye{he.x - 26, he.y - 14};
    co_await frames(30);
    sound("snd_quenby_charging_no_blip");
    const Handle charge = create("obj_charging_absorb", eye.x, eye.y, he.depth - 1);
    co_await frames(29);
    co_await at_once([&] { return !charge; });
    sound("snd_synth_2");
    t.cue(32);
    co_await silent("snd_quenby_charging_no_blip");
    sound("snd_laserbeam");
    const Handle beam = create("obj_laserbeam", eye.x, eye.y, t.target().depth - blow_over_him);
    beam->alpha = 0.95;
    beam->rate = 2;  // double speed, so that a shield raised when the screen asks for it is still up at the hit
    t.danger(*beam, {.live = between(5, 17)});
    co_await frames(30);
    co_await at_once([&] { return !beam; });
    co_await frames(30);
    t.new_wave();
}
const Types types{row<Charge>("obj_charging_absorb"), row<Once>("obj_laserbeam")};
const Attacks rows{
    {.name = "crystal anguish",
     .power = {25, 50, 100},
     .field = Field::lanes,
     .side = sideways,
     .play = crystal_anguish},
    {.name = "lightning", .power = {35, 70, 140}, .flows = true, .acting_pose = 2, .play = lightning},
    {.name = "feint dash",
     .power = {30, 60, 120},
     .flows = true,
     .acting_pose = 0,
     .drop_in = true,
     .play = feint_dash},
    {.name = "laser beam", .power = {50, 100, 200}, .flows = true, .acting_pose = 3, .side = aims, .play = laser_beam}};
}
