#include "battle/attacks/turning.h"

#include "core/input.h"
#include "runtime/random.h"
#include "runtime/world.h"

namespace {
constexpr int comers = 20, apart = 25, last_ones = 45;
const Types types{row<Comer>("obj_bubble"), row<Comer>("obj_bubble2"), row<Comer>("obj_ki"),
                  row<Comer>("obj_levistone")};

void get_ready(const Fighter& member) {
    constexpr Sprite ready[] = {"spr_samurai_right", "spr_samurai_right_dereze"};
    if (!member.up()) return;
    member.body().hurt = false;
    if (member.body().sprite != ready[member.who]) member.body().pose(ready[member.who], 0, 1);
}
void turn(const Fighter& member) {
    const int way = input.held(Button::right) - input.held(Button::left);
    if (way != 0 && member.up()) member.body().xscale = way;
}
void slide(const Fighter& member, const Fighter& partner) {
    BattleActor& body = member.body();
    body.x = glide(body.x, member.tile->x, 0.2);
    body.y = glide(body.y, member.tile->y, 0.2);
    if (partner.here()) partner.body().y = glide(partner.body().y, partner.tile->y, 0.2);
}
}

Comer& come(Attacker& t, Kind what, Vec from, int side, Vec speed) {
    Comer& it = create_as<Comer>(what, t.target().x + side * from.x, t.target().y + from.y, depths::over_fighters);
    it.xscale = -side;
    it.hspeed = -side * speed.x;
    it.vspeed = speed.y;
    t.danger(it, {.strikes = nowhere});  // strikes no panel by itself: Comer::step() decides if the thing hits
    return it;
}
void Comer::step() {
    if (battle.enemy() < 0 || std::fabs(x - view.x - view.width / 2) > view.width) return destroy(*this);
    const Attacker by = attacker_now();
    BattleActor& body = by.target();
    if (!overlap(*this, body)) return;
    const bool behind = xscale * body.xscale > 0, breaks = behind || (hard && !by.victim().up());
    if (behind) by.strike();
    if (!breaks) ::sound(turned, pitch);
    if (!by.victim().up()) body.hurt = false;
    effect(breaks ? Sprite("explosion_15") : Sprite("flash1"), x, y, {.depth = depth + 1});
    destroy(*this);
}

Script<> play_turning(Attacker& t, Launch next_one) {
    const Fighter& member = t.victim();
    const Fighter& partner = battle.party[member.who == her ? him : her];
    BattleActor& body = member.body();
    Instance& tile = t.tile();
    double& phase = battle.turn.count = 0.5;  // with TRACE=1 the log shows this value in every frame
    const int ahead = -member.role().side;
    tile.x = body.x + 64 * ahead;
    tile.y = body.y - 16;
    if (partner.here()) partner.tile->y = partner.tile->start_y + 80;
    get_ready(member);
    body.xscale = 1;
    co_await at_once([&] {
        slide(member, partner);
        return (tile.x - body.x) * ahead <= 1;
    });
    body.x = tile.x;
    body.y = tile.y;
    body.shielding = 0;
    phase = 1;
    for (int number = 0; number <= comers; ++number) {
        co_await until([&, left = apart]() mutable {
            turn(member);
            --left;
            if (number < comers) battle.turn.throws_in = left;
            return left <= 0;
        });
        const int side = rng.one_of({-1, 1});
        if (number < comers) next_one(t, number, number == 0 ? 1 : side);
        get_ready(member);
    }
    phase = 2;
    co_await until([&, left = last_ones]() mutable {
        turn(member);
        return --left <= 0;
    });
    phase = 3;
    t.calm();
    tile.x = tile.start_x;
    tile.y = tile.start_y;
    if (partner.here()) partner.tile->y = partner.tile->start_y;
    body.hurt = false;
    body.xscale = ahead;
    if (member.up()) member.stand();
    co_await until([&] {
        phase = 4;
        slide(member, partner);
        return (body.x - tile.x) * ahead <= 1;
    });
    body.x = tile.x;
    body.y = tile.y;
    if (partner.here()) partner.body().y = partner.tile->y;
    phase = 5;
}
