#include "battle/hud/hud.h"
#include "battle/skills/moves.h"
#include "core/controller.h"
#include "core/settings.h"
#include "runtime/paint.h"
#include "runtime/random.h"
#include "runtime/world.h"

// What the heroine throws: grenades and the boomerang.

bool chance(double percent) { return rng.real(1, 100) <= percent; }

Handle burst(Sprite look, const Instance& on, double nearer) {
    return effect(look, on.x, on.y - 16, {.depth = on.depth - nearer});
}

Script<> toss(Ally& ally, Kind what, Vec aim, double depth) {
    BattleActor& me = ally.actor();
    me.pose("spr_zorar_throw", 0, me.rate);
    co_await reaches(me, 4);
    sound("snd_notice");
    const Handle it = create(what, me.x + 16, me.y - 16, depth);
    constexpr double arrives = 10;
    co_await until([&] {
        if (me.frame >= arrives) return true;
        it->x = glide(it->x, aim.x, 0.15), it->y = glide(it->y, aim.y, 0.15);
        return false;
    });
    destroy(it);
    me.frame = arrives;
    me.rate = 0;
}

namespace {
constexpr int throw_call = 18;

// ---- rock, paper, scissors; a draw is played again

struct Hands final : Prompt {
    enum Result { won, lost, draw_again };
    static constexpr int deaf = 10, shown_for = 90;
    int& hand = battle.hand;
    int theirs = -1;  // -1: still choosing

    Result outcome() const { return theirs == hand ? draw_again : theirs == (hand + 2) % 3 ? won : lost; }
    bool step() override {
        ++frame;
        return theirs < 0 ? (choose(), false) : compare();
    }
    void choose() {
        const int way = input.across();
        if (way != 0) hand = (hand + way + 3) % 3, sound("snd_cursor");
        if (frame < deaf || !input.pressed(Button::a)) return;
        sound("snd_confirm");
        theirs = rng.one_of({0, 1, 2});
        frame = 1;
    }
    bool compare() {
        static constexpr SoundName verdicts[] = {"snd_rps_win", "snd_negative", "snd_buzzer"};
        if (frame == 5) sound(verdicts[outcome()]);
        if (frame < shown_for) return false;
        result = outcome() == won;
        if (outcome() != draw_again) return true;
        theirs = -1;
        frame = 0;
        return false;
    }
    unsigned wants() const override { return theirs < 0 && frame + 1 >= deaf ? bit(Button::a) : 0; }
    void draw(Painter& paint) const override {
        constexpr int choose_one = 10416, words[] = {10418, 10417, 10421};
        paint.text(text(choose_one), 160, 135, loud());
        if (theirs < 0) return paint.sprite("spr_rps_hud_select", hand, 160, 90);
        const double size = std::min(1.0, 0.05 * frame);
        paint.sprite("spr_action_hud", 0, 160, 90);
        paint.sprite("spr_rps", hand, 160 - 33, 90, {size, size});
        paint.sprite(settings.language == english ? Sprite("spr_rps_enemy") : Sprite("spr_rps_enemy_2"), theirs,
                     160 + 33, 90, {size, size});
        paint.text(text(words[outcome()]), 160 + sway(), 90,
                   loud(outcome() == lost ? Letters::battle : Letters::battle_yellow, Side::centre, Side::centre));
    }
};

Script<> stun_grenade(Ally& a) {
    const int won = co_await ask_at_once(Hands{});
    if (won) a.power += std::array{10, 20, 40, 60}[static_cast<std::size_t>(std::clamp(a.level, 1, 4) - 1)];
    voice(throw_call);
    co_await toss(a, "obj_grenade", {a.target().x, a.target().y - 16}, a.target().depth - 666);
    burst("sparks", a.target());
    effect("dust_effect1", a.target().x, a.target().y, {.depth = a.target().depth - 666});
    if (chance(std::min(20 + 10 * a.level, 50)))
        battle.round.foe[static_cast<std::size_t>(a.slot)].stunned = battle.turn.words.stun = true;
    a.hit(a.power);
    co_await frames(60);
}

Script<> aqua_grenade(Ally& a) {
    Clock clock{1};
    co_await clock.at(30);
    co_await toss(a, "obj_aquagrenade", {a.target().x, a.target().y - 16}, a.target().depth - 666);
    effect("spr_drench_effect", a.target().x, a.target().y, {.depth = a.target().depth - 666});
    if (chance(30 + 10 * a.level)) {
        a.foe().drenched += 3;
        battle.turn.words.drench = true;
    }
    sound("snd_splash");
    a.hit(a.power);
    co_await frames(120);
}

// ---- the boomerang: out to the left, back over the enemies, home along the floor

struct Boomerang : Instance {
    void step() override {
        angle -= 20;
        if (battle.state != State::act) destroy(*this);
    }
};

Script<> boomerang(Ally& a) {
    BattleActor& me = a.actor();
    Clock clock{1};
    co_await clock.at(30);
    voice(throw_call);
    me.pose("spr_zorar_boomerang", 0, me.rate);
    co_await reaches(me, 3);
    sound("snd_notice");
    co_await reaches(me, 10);
    const Handle it = create("obj_boomerang", me.x - 20, me.y - 19, -999);
    sound("snd_cut");
    const auto fly = [&me](Instance& b, double way) {
        b.x += way;
        if (me.sprite == Sprite("spr_zorar_boomerang") && me.frame >= 14)
            me.pose("spr_zorar_battle_stance", 0, me.rate);
        return false;
    };
    co_await until(it, [&](Instance& b) { return b.x <= me.x - 200 || fly(b, -5); });
    it->y = me.y - 64;
    co_await next;
    sound("snd_cut");
    Blow blow;
    bool shown = false, taken = false;
    co_await until(it, [&](Instance& b) {
        if (b.x >= me.x + 320) return true;
        fly(b, 5);
        if (!shown && b.x >= me.x + 20) shown = true, a.shake(), a.show_all(blow, a.power);
        if (!taken && b.x >= me.x + 180) taken = true, a.take_all(blow);
        return false;
    });
    it->y = me.y - 16;
    co_await next;
    sound("snd_cut");
    co_await until(it, [&](Instance& b) { return b.x <= me.x + 24 || fly(b, -5); });
    destroy(it);
    co_await frames(30);
}

const Types types{row<Boomerang>("obj_boomerang")};
const Skills rows{
    {.who = her, .number = 4, .voice = 7, .play = stun_grenade},
    {.who = her, .number = 10, .aim = Aim::none, .voice = 50, .play = boomerang},
    {.who = her, .number = 12, .voice = 52, .play = aqua_grenade},
};
}
