#include "battle/attacks/seals.h"
#include "battle/hud/hud.h"
#include "core/labels.h"
#include "painting/paint.h"
#include "runtime/random.h"
#include "runtime/world.h"

namespace {
constexpr Tiers<Sprite> sideways{"spr_necromia_side_idle", "spr_necromia_ex_side_idle", "spr_necromia_zx_side_idle"};

// ---- necro blast

struct Shape : Once {
    void step() override {
        if (passed(7) && !playing("snd_laserbeam2")) sound("snd_hit");
        depth = battle.victim().body().depth + 20;
    }
    void shine(GlowMap& glow) const override {
        if (frame >= 8) Once::shine(glow);
    }
};
// The frames of FullBlast in which each column burns: the fire runs from right to left.
constexpr Range burns[] = {{19, 21}, {18, 20}, {16, 17}};
struct FullBlast : Once {
    void step() override {
        if (passed(15)) {
            sound("snd_synth_laser_2");
            shake();
        }
        if (passed(19)) sound("snd_fire");
        // On the floor until the fire reaches the party member's column, then in front of the member.
        const int column = column_of(std::max(1, attacker_now().panel()));
        depth = battle.victim().body().depth + (frame < burns[column].low ? 20 : -99);
    }
    void shine(GlowMap& glow) const override {
        if (frame >= 16) Once::shine(glow);
    }
};
enum Letter { z, h, x, all, none };
Letter draw_letter(int waves_left) {
    if (waves_left == 1) return all;
    return waves_left >= 6 ? rng.one_of({z, z, x, x, all}) : rng.one_of({z, z, h, h, h, x, x, all});
}
// In each wave green fire bursts out of panels that form a letter, or out of all panels. The last wave always strikes
// all panels.
Script<> necro_blast(Attacker& t) {
    static constexpr Sprite looks[] = {"spr_necro_blast_z", "spr_necro_blast_h", "spr_necro_blast_x"};
    constexpr unsigned shapes[] = {panels_of({1, 4, 5, 6, 9}), panels_of({1, 2, 3, 5, 7, 8, 9}),
                                   panels_of({1, 3, 5, 7, 9})};
    lift_seals();
    Letter shape = none;
    for (int waves = rng.one_of({6, 6, 7, 7, 8}); waves > 0 && !battle.lost(); --waves) {
        co_await at_once([&, before = shape] {
            shape = draw_letter(waves);
            return waves == 1 || shape != before;
        });
        const Handle blast =
            create(shape == all ? Kind("obj_necro_blast") : Kind("obj_necro_blast_2"), t.column(1), t.lane(1));
        if (shape == all) {
            sound("snd_comet");
            blast->rate = t.by(std::array{1.0, 1.25, 1.5});
            for (int c = 0; c < 3; ++c) t.danger(*blast, {.strikes = column(c), .live = burns[c], .guard_first = true});
        } else {
            blast->pose(looks[shape], 0, t.by(std::array{1.2, 1.3, 1.4}));
            t.danger(*blast, {.strikes = shapes[shape], .live = {8, 11.999}, .guard_first = true});
        }
        co_await gone(blast);
        t.new_wave();
        if (waves == 1) break;
        if (waves == 7 || waves == 4) {
            const int c = rng.one_of({0, 0, 0, 1, 2}), r = rng.one_of({0, 1, 1, 1, 1, 2});
            plant(t, panel_at(c, r), 1.5);
        }
        co_await next;
    }
}

// ---- mind crush

// A knob creeps along a bar towards a skull, and each press of the shown button pushes it back. The party member is
// hurt once for every second that the knob spends beyond the place `line` of the bar.
struct MindBar final : Prompt {
    static constexpr int lasts = 360, changes = 180;
    static constexpr double line = 35, creeps = 1.75, push = 2.5;
    const Attacker& by;
    double at = 0;
    int beyond = 0;
    explicit MindBar(const Attacker& attacker) : by(attacker) {}
    Button asked() const { return by.tier == tiers::zx && frame >= changes ? Button::b : Button::a; }
    bool step() override {
        if (++frame == changes && by.tier == tiers::zx) sound("snd_synth_laser_1");
        if (frame % 5 == 0) at = at >= 100 ? 100 : at + creeps;
        if (input.pressed(asked())) at = at <= 0 ? 0 : at - push;
        if (at > line) {
            if (++beyond == 5) by.strike();
            if (beyond == 60) {
                beyond = 0;
                by.new_wave();
            }
        }
        return frame >= lasts;
    }
    unsigned wants() const override { return bit(asked()); }
    void draw(Painter& paint) const override {
        paint.sprite("spr_clash_ui_necromia", 0, 160, 90);
        paint.sprite("spr_necromia_cursor", 0, 208 - at, 90);
        large_button(paint, asked(), 160, 62);
    }
};
struct Ring : Instance {
    int frames = 0;
    void step() override {
        if (++frames < 60) return;
        frames = 0;
        shake();
        sound("snd_appear");
    }
    void draw(Painter& paint) const override {
        const double size = frames / 30.0;
        paint.sprite("spr_radial", 0, x, y, {.xscale = size, .yscale = size, .alpha = 0.7});
    }
};
struct Seized : Instance {  // stands in for the party member while Necromia controls the member's mind
    void draw_end(Painter& paint) const override { battle.victim().body().draw_end(paint); }
};
struct Voltage {
    ~Voltage() { stop("snd_mad_voltage"); }
};
// The room turns dark, and Necromia attacks the party member's mind. The player resists with the MindBar.
Script<> mind_crush(Attacker& t) {
    static constexpr Sprite seized[] = {"spr_zorar_mind_control", "spr_dereze_mind_control_battle"};
    static constexpr Tiers<Sprite> reaches_out{"spr_necromia_attack", "spr_necromia_ex_attack",
                                               "spr_necromia_zx_attack"};
    const BattleActor& body = t.target();
    const Vec queen{t.self().x, t.self().y};
    t.self().pose(t.by(sideways));
    Clock clock{1};
    co_await clock.at(60);
    const Guest darkness{create("obj_mind_control_bg", view.x + view.width / 2, view.y + view.height / 2, 100)};
    darkness.it->alpha = 0;
    sound("snd_comet");
    const auto fades = [&](double to, double by) {
        return (darkness.it->alpha = step_to(darkness.it->alpha, to, by)) == to;
    };
    co_await until([&] { return fades(1, 0.02); });
    {
        const Hidden member(t.target()), herself(t.self());
        const Guest victim{create("obj_dummy", body.x, body.y, depths::over_fighters)},
            reaching{create("obj_dummy_murk", queen.x, queen.y, depths::over_fighters)};
        victim.it->pose(seized[t.victim().who], 1, 1);
        victim.it->xscale = body.xscale;
        reaching.it->pose(t.by(reaches_out), 1, 1);
        {
            const Guest ring{create("obj_clash_necromia", body.x, body.y - 12, body.depth - blow_over_him)};
            const Voltage crackles;
            sound("snd_get");
            sound("snd_mad_voltage");
            shake();
            Clock clash{1};
            co_await clash.at(30);
            co_await ask(MindBar(t));
        }
        t.new_wave();
        sound("snd_comet");
        co_await until([&] { return fades(0, 0.025); });
    }
    co_await frames(45);
}
const Types types{row<Shape>("obj_necro_blast_2"), row<FullBlast>("obj_necro_blast"), row<Ring>("obj_clash_necromia"),
                  row<Seized>("obj_dummy")};
const Attacks rows{
    {.name = "necro blast",
     .power = {300, 350, 400},
     .field = Field::grid,
     .flows = true,
     .floor = {.tile = "obj_poison_tile", .chances = 2},
     .side = sideways,
     .play = necro_blast},
    {.name = "mind crush", .power = {190, 250, 300}, .guard = Guard::hidden, .flows = true, .play = mind_crush}};
}
