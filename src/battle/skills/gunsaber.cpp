#include "battle/engine/enemy.h"
#include "core/controller.h"
#include "core/fonts.h"
#include "core/texts.h"
#include "runtime/paint.h"
#include "runtime/random.h"

namespace {
// A ring runs out; the right arrow in time gives her a second slash.
struct Direction final : Prompt {
    static constexpr int opens = 30, closes = opens + 95;
    static constexpr Button ways[] = {Button::right, Button::up, Button::left, Button::down};
    int asked;
    explicit Direction(int way) : asked(way) {}

    double ring() const { return frame < opens ? 0 : (frame - opens + 1) * 0.125; }  // its picture
    bool step() override {
        if (++frame == closes) return true;
        if (frame < opens) return false;
        int pressed = 0, which = 0;
        for (int way = 0; way < 4; ++way)
            if (input.pressed(ways[way])) ++pressed, which = way;
        if (pressed != 1) return false;
        result = which == asked;
        return true;
    }
    unsigned wants() const override { return frame + 1 < opens ? 0 : bit(ways[asked]); }
    void draw(Painter& paint) const override {
        static constexpr Sprite arrows[] = {"spr_bp_right", "spr_bp_up", "spr_bp_left", "spr_bp_down"};
        constexpr double size = 0.75;
        paint.sprite("spr_battle_hud_gunsaber_timer", ring(), 160, 90, {size, size});
        TextLook look{.font = &font(Letters::battle_yellow), .down = Side::centre, .xscale = size, .yscale = size};
        paint.text(text(9682), 160 + 34, 90 - 7, look);
        paint.sprite(arrows[asked], controller->sway / 2, 160, 90);
    }
};

// A dash to the enemy, a slash, a leap back, and perhaps another slash.
Script<> gunsaber(Ally& a) {
    battle.fight.echo = 0;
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
    const int asked = rng.one_of({0, 1, 2, 3});
    const int right = co_await ask(Direction(asked));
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
