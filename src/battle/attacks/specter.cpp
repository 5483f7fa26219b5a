#include "battle/attacks/drain.h"
#include "core/settings.h"
#include "items/items.h"
#include "runtime/log.h"
#include "runtime/random.h"
#include "runtime/world.h"

namespace {
// An orb that swings along its row to the left and back, once, and then disappears.
struct SwingOrb : Instance {
    int age = 0, wait = 0, whole_swing = 1;
    void step() override {
        if (battle.enemy() < 0 || age > whole_swing) return destroy(*this);
        xscale = yscale = step_to(xscale, 1, 0.05);
        if (wait > 0) return void(--wait);
        constexpr double reach = 2 * column_width;
        x = start_x - reach * (1 - maths::cos(2 * pi * ++age / whole_swing));
    }
};
Script<> field_orb(Attacker& t) {
    const int second = rng.one_of({0, 2});
    sound("snd_anchor_action");
    const auto swing = [&](Kind what, int r, double nearer) {
        SwingOrb& orb = create_as<SwingOrb>(what, t.column(3), t.lane(r), t.target().depth - nearer);
        orb.xscale = orb.yscale = 0;
        orb.wait = notice(t);
        orb.whole_swing = t.by(std::array{120, 100, 80});
        t.danger(orb, {.strikes = row(r), .touch = true});
    };
    if (t.tier > tiers::base) swing("obj_swing_orb2", second, blow_over_him + 112);  // drawn in front of the other orb
    swing("obj_swing_orb", 1, blow_over_him);
    co_await until([] { return !exists("obj_swing_orb") && !exists("obj_swing_orb2"); });
    co_await frames(4);
    t.new_wave();
    co_await frames(25);
}

// Called when the ball reaches the party member. A shield sends the ball back to the Specter.
void turn_back(Attacker&, Instance& ball, Met whom) {
    if (whom != Met::shield) return;
    sound("snd_clink");
    shake();
    ball.hspeed = -2 * ball.hspeed;
}
void struck_by_his_own(Attacker& t, Instance& ball) {
    Enemy& he = t.self();
    shake();
    effect("explosion_15", he.x, he.y - 32, {.depth = he.depth - far_over_him});
    strike_back(t.slot, t.by(std::array{40, 60, 80}));
    Ally{.who = battle.target}.gain();
    destroy(ball);
}
Script<> reflect_orb(Attacker& t) {
    constexpr double beyond = 64;
    const BattleActor& body = t.target();
    co_await next;
    sound("snd_anchor_action");
    const Handle ball =
        t.flyer("obj_specter_ball", t.self().x - 32, body.y - 12,
                {.touch = true, .pays = Hazard::nothing, .once = true, .meets = turn_back}, -t.by(std::array{3, 4, 5}));
    ball->depth = body.depth - blow_over_him;
    int away = 0, age = 0;
    co_await until([&] {
        if (ball && t.met(ball) == Met::shield && overlap(*ball, t.self())) struck_by_his_own(t, *ball);
        const bool launched = ++age > 1 && !playing("snd_anchor_action");
        const bool out = !ball || ball->x <= body.x - beyond || ball->x >= t.self().x + beyond;
        if ((!launched && away == 0) || !out) return false;
        if (++away == 60) {
            too_late(t);
            log_for_owner(ball ? (battle.target == her ? "One" : "Two") : battle.target == her ? "Three" : "Four");
            if (!ball) t.release();
        }
        return away >= 120;
    });
}

Script<> item_eater(Attacker& t) {
    return drain(t, "spr_item_eater", [](Attacker& by) {
        constexpr Sprite words[] = {"spr_item_loss_1", "spr_item_loss_2", "spr_item_loss_3"};
        Sprite look = settings.language == english ? Sprite("spr_item_loss_4") : Sprite("spr_item_loss_4_2");
        for (int cell = 0; cell < 3; ++cell) {
            if (stock(cell) <= 0) continue;
            --stock(cell);
            look = words[cell];
            break;
        }
        const BattleActor& body = by.target();
        create("obj_item_loss_prompt", body.x, body.y - 32, body.depth - sign_over_him)->sprite = look;
    });
}
const Types types{row<SwingOrb>("obj_swing_orb"), row<SwingOrb>("obj_swing_orb2")};
const Attacks rows{
    {.name = "field orb",
     .power = {25, 75, 125},
     .field = Field::grid,
     .guard = Guard::useless,
     .flows = true,
     .acting_pose = 2,
     .play = field_orb},
    {.name = "reflect orb", .power = {40, 120, 160}, .one_hit = true, .flows = true, .play = reflect_orb},
    {.name = "item eater", .guard = Guard::hidden, .staged = false, .rest = 0, .play = item_eater}};
}
