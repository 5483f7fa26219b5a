#include <algorithm>

#include "battle/engine/enemy.h"
#include "battle/hud/hud.h"
#include "battle/skills/moves.h"
#include "runtime/random.h"

static constexpr Button ways[] = {Button::right, Button::up, Button::left, Button::down};
SecondHit::SecondHit(Rule how) : rule(how), asked(rng.one_of(ways)) {}
bool SecondHit::step() {
    if (++frame == closes) return true;
    if (frame < opens) return false;
    const auto pressed = [](Button way) { return input.pressed(way); };
    const auto count = std::ranges::count_if(ways, pressed);
    if (count == 0 || (rule == single_press && count > 1)) return false;
    result = *std::ranges::find_if(ways, pressed) == asked;
    return true;
}
void SecondHit::draw(Painter& paint) const {
    draw_second_hit(paint, asked, frame < opens ? 0 : (frame - opens + 1) * 0.125);
}

namespace {
// A dash to the enemy, a slash, a leap back, and perhaps another slash.
Script<> gunsaber(Ally& a) {
    BattleActor& me = a.actor();
    const Vec at{a.foe().home.x - 12, a.foe().home.y + species(a.foe().id).size};
    me.pose("spr_zorar_gunsaber_slash", 0, 0.5);
    co_await reaches(me, 3.5);
    me.frame = 6;
    me.rate = 0;
    sound("snd_lasersword_1");
    bool struck = false;
    co_await until([&] {
        me.x = glide(me.x, at.x, 0.2), me.y = glide(me.y, at.y, 0.2);
        me.rate = 1;
        if (me.frame >= 12 && !struck) a.shake(), a.hit(a.power), struck = true;
        return me.frame >= 16;
    });
    me.pose("spr_zorar_jumpback", 0, 1);
    co_await until([&] {
        const bool in_the_air = me.frame > 6 && me.frame < 14;
        if (in_the_air) me.x = glide(me.x, me.place.x, 0.2), me.y = glide(me.y, me.place.y, 0.2);
        return me.frame >= 14;
    });
    me.pose("spr_zorar_battle_stance_2", 0, 0.25);
    co_await reaches(me, 4);

    me.pose("spr_zorar_gunsaber_slash_2", 0, 0);
    const int right = co_await ask(SecondHit{});
    if (right) {
        a.meet();
        me.rate = 1;
        co_await reaches(me, 2);
        a.shake();
        voice(rng.one_of({19, 20}));
        a.hit(a.power);
        co_await reaches(me, 7);
    } else {
        sound("snd_negative");
    }
    me.x = me.place.x, me.y = me.place.y;
}
const Skills rows{{.who = her, .number = 0, .voice = 2, .play = gunsaber}};
}
