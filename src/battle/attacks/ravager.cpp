#include "battle/attacks/common.h"
#include "battle/enemies/names.h"
#include "core/flags.h"
#include "painting/paint.h"
#include "runtime/random.h"
#include "runtime/world.h"

namespace {
// True during the mission in the corporation's tower, where fights have a turn limit.
bool against_time() {
    const bool there =
        room() == "rm_90_energ_corp_1" || room() == "rm_91_energ_corp_2" || room() == "rm_92_energ_corp_3";
    return there && flag(flags::tower_mission) != flags::quest_done;
}
void forget(Handle it) {
    std::erase_if(battle.turn.hazards, [&](const Hazard& one) { return one.it == it; });
}

// ---- micro bomb

constexpr unsigned cross(int panel) {  // the panel and its neighbours above, below, left and right
    const int c = column_of(panel), r = row_of(panel);
    return panel_bit(panel) | (r > 0 ? panel_bit(panel - 1) : 0) | (r < 2 ? panel_bit(panel + 1) : 0) |
           (c > 0 ? panel_bit(panel - 3) : 0) | (c < 2 ? panel_bit(panel + 3) : 0);
}
// A bomb on the grid becomes harmless as soon as the party member is hurt, by this bomb or by another one.
struct Bomb : Once {
    Handle mark;
    bool spent = false;
    void start() override {
        sound("snd_notice");
        mark = create("obj_tile_hazard_2", x, y, depth + 100);
    }
    void step() override {
        if (passed(8)) {
            sound("snd_hit");
            destroy(mark);
        }
        const BattleActor& body = battle.victim().body();
        if (spent || !body.hurt || !battle.victim().up()) return;
        spent = true;
        for (Hazard& one : battle.turn.hazards)
            if (one.it == Handle(*this)) {
                one.damage = 0;
                if (one.met != Met::member) create("clash_damage_a0", body.x, body.y, body.depth - blow_over_him);
            }
    }
    void animation_end() override {
        destroy(mark);
        destroy(*this);
    }
    void draw(Painter& paint) const override {  // the explosion is drawn only over the grid
        frame < 8 ? paint.instance(*this) : on_the_grid(paint, *this);
    }
};
struct BombMark : Instance {
    void draw(Painter& paint) const override { on_the_grid(paint, *this); }
};
// Bombs fall one after the other. Each explodes on its panel and on the neighbours above, below, left and right.
Script<> micro_bomb(Attacker& t) {
    if (against_time()) co_await out_of_time(t);
    const int rhythm = t.by(std::array{40, 30, 20}), bombs = rng.whole(5, 7);
    Clock clock{1};
    for (int i = 1, before = 0; i <= bombs; ++i) {
        co_await windup(clock, i * rhythm);
        int panel = rng.whole(1, 9);
        if (panel == before) panel = panel % 9 + 1;
        before = panel;
        const Vec at = t.middle_of(panel);
        t.danger(*create("obj_micro_bomb", at.x, at.y, -at.y - 2),
                 {.strikes = cross(panel), .live = {9, 13}, .pays = Hazard::each_hazard, .clash = true});
    }
    co_await clock.at((bombs + 1) * rhythm);
    t.new_wave();
    co_await at_once([quiet = 0]() mutable { return !exists("obj_micro_bomb") && ++quiet >= 45; });
    destroy_all("obj_tile_hazard_2");
    battle.turn.guard = Guard::off;
}

// ---- photon blade

struct Blade : Instance {  // slashes once each time that the script sets `rate` to 1
    void step() override {
        if (rate > 0) rate = rate_until(*this, 5, notice(attacker_now()));
        if (passed(5)) sound("snd_cut");
    }
    void animation_end() override {
        frame = 0;
        rate = 0;
    }
};
// Spikes that rise at the edge of the grid and move inwards while they stand at full height.
struct Spikes : Once {
    Vec way;
    double time = 0;  // frames until the spikes strike
    void step() override {
        constexpr double high = 4, sinks = 7, speed = 0.2;
        rate = rate_until(*this, high, time);
        if (passed(high)) sound_unless_playing("snd_spawn");
        if (frame < high || frame >= sinks) return;
        const double pictures = sinks - high;
        x += way.x * speed / pictures;
        y += way.y * speed / pictures;
    }
};
constexpr Range strike{4.5, 7};
Handle spikes(Attacker& t, Kind what, Vec from, Vec way, double time, double depth) {
    Spikes& it = create_as<Spikes>(what, t.column(0) + from.x, t.lane(1) + from.y, depth);
    it.way = way;
    it.time = time;
    return it;
}

// The ravager vanishes, appears beside the party member and slashes, four to six times.
Script<> photon_blade(Attacker& t) {
    if (against_time()) co_await out_of_time(t);
    static constexpr Tiers<Sprite> raiders = "spr_ravager_attack_1", chiefs = "spr_ravager_boss_attack_1";
    const double flight = t.by(std::array{0.4, 0.5, 0.6});
    constexpr double rises = 60;
    const Hidden away(t.self());
    const Guest blade{create("obj_ravager_attack_1", t.self().x, t.self().y, t.target().depth - 3)};
    blade.it->pose(t.by(t.foe().id < foes::ravager_leader ? raiders : chiefs), 0, 0);
    Vec aim;
    const auto flies = [&] {
        const Handle it = blade.it;
        it->x = glide(it->x, aim.x, flight);
        it->y = glide(it->y, aim.y, flight);
        if (std::fabs(it->x - aim.x) >= 1 || std::fabs(it->y - aim.y) >= 1) return false;
        it->x = aim.x;
        it->y = aim.y;
        return true;
    };
    for (const bool left : {true, false}) {
        const double side = left ? -column_width : 3 * column_width, inwards = left ? column_width : -column_width;
        const Handle it = spikes(t, left ? Kind("obj_ravager_spikes") : Kind("obj_ravager_spikes_left"), {side, 0},
                                 {inwards, 0}, rises, t.target().depth - 2);
        t.danger(*it, {.strikes = panel_bit(left ? 2 : 8), .live = strike, .guard_first = true});
    }
    sound("snd_splash");
    sound("snd_footstep");
    const int slashes = rng.whole(4, 6);
    for (int i = 0; i < slashes; ++i) {
        aim = {t.target().x + column_width, t.target().y};
        blade.it->depth = t.target().depth - 3;
        t.danger(*blade.it, {.strikes = panel_bit(t.panel()), .live = {5, 8}, .guard_first = true});
        co_await (i == 0 ? at_once(flies) : until(flies));
        blade.it->rate = 1;
        co_await until(blade.it, [](Instance& it) { return it.rate == 0; });
        forget(blade.it);
        t.new_wave();
    }
    aim = {t.self().x, t.self().y};
    co_await at_once([&] {
        if (t.victim().up()) t.release();
        return flies();
    });
}

// ---- raid wing

// The ravager leaves the view at the top, then sweeps four to six times through the row where the party member stands.
Script<> raid_wing(Attacker& t) {
    if (against_time()) co_await out_of_time(t);
    Enemy& raider = t.self();
    const double speed = t.by(std::array{6, 7, 8});
    const Vec stage{raider.x, raider.y};
    constexpr double ceiling = 90, entry = 64, exit = 320, near = 24;
    const int passes = rng.whole(4, 6);
    const bool falling = rng.one_of({0, 1, 1}) == 1, rising = rng.one_of({0, 1, 1}) == 1;
    sound("snd_get");
    effect("spr_cbar_summon_smoke", raider.x, raider.y, {.depth = raider.depth + 99});
    co_await at_once([&] {
        if (raider.y < stage.y - ceiling) return true;
        raider.y -= speed;
        return false;
    });
    const double time = (entry + exit) / speed - 6;  // frames until the spikes strike, near the end of the first pass
    Handle upper, lower;
    if (falling)
        upper = spikes(t, "obj_ravager_spikes_down", {column_width, -2 * lane_height}, {0, lane_height}, time,
                       t.target().depth + 99);
    if (rising)
        lower = spikes(t, "obj_ravager_spikes_up", {column_width, 2 * lane_height}, {0, -lane_height}, time,
                       t.target().depth - 99);
    for (int pass = 0; pass < passes; ++pass) {
        raider.x = stage.x + entry;
        raider.y = t.target().y;
        const unsigned lane = row(t.target_lane());
        const int hurts_from = pass == 1 ? 10 : 0;  // frames of this pass before the ravager can hurt
        bool gone_by = false;
        const auto sweeps = [&, frames = 0]() mutable {
            raider.depth = t.target().depth - 3;
            if (raider.x < stage.x - exit) return true;
            if (frames == 0) sound("snd_flyby");
            if (frames == hurts_from) t.danger(raider, {.strikes = lane, .reach = near, .guard_first = true});
            if (++frames % 3 == 0)
                create("obj_particle_ravager", raider.x, raider.y, raider.depth + 1)->sprite = raider.shown();
            raider.x -= speed;
            if (raider.x < t.target().x - near && !std::exchange(gone_by, true)) {
                forget(t.foe().it);
                if (pass == 0 && upper) t.danger(*upper, {.strikes = row(0), .live = strike, .guard_first = true});
                if (pass == 0 && lower) t.danger(*lower, {.strikes = row(2), .live = strike, .guard_first = true});
            }
            return false;
        };
        co_await (pass == 0 ? at_once(sweeps) : until(sweeps));
        t.new_wave();
    }
    battle.turn.guard = Guard::off;
    raider.x = stage.x + entry;
    raider.y = stage.y;
    co_await at_once([&, waited = 0]() mutable {
        if (raider.x <= stage.x) return ++waited >= 45;
        raider.x -= speed;
        return false;
    });
}
const Types types{
    row<Bomb>("obj_micro_bomb"),         row<BombMark>("obj_tile_hazard_2"),     row<Blade>("obj_ravager_attack_1"),
    row<Spikes>("obj_ravager_spikes"),   row<Spikes>("obj_ravager_spikes_left"), row<Spikes>("obj_ravager_spikes_down"),
    row<Spikes>("obj_ravager_spikes_up")};
const Attacks rows{{.name = "micro bomb",
                    .power = {150, 200, 250},
                    .field = Field::grid,
                    .recovery = 45,
                    .flows = true,
                    .doubles = true,
                    .play = micro_bomb},
                   {.name = "photon blade",
                    .power = {130, 180, 230},
                    .field = Field::grid,
                    .flows = true,
                    .doubles = true,
                    .play = photon_blade},
                   {.name = "raid wing",
                    .power = {180, 230, 280},
                    .field = Field::grid,
                    .flows = true,
                    .doubles = true,
                    .play = raid_wing}};
}
