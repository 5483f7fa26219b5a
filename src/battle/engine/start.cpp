#include <algorithm>

#include "battle/enemies/names.h"
#include "battle/engine/form.h"
#include "battle/engine/frame.h"
#include "core/depths.h"
#include "core/flags.h"
#include "core/fonts.h"
#include "core/labels.h"
#include "core/state.h"
#include "items/items.h"
#include "overworld/camera.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "painting/paint.h"
#include "runtime/random.h"
#include "runtime/world.h"
#include "scenes/overlays.h"

namespace {
void reset_meters() {
    const int spark = flag(flags::spark_worn) == 1 ? 50 : 0;  // with the spark ring, the combo meters begin half full
    game.combo_meter = spark;
    battle.party[him].charge(-100);
    battle.party[him].charge(spark);
}

// The word "WARNING" before a battle. Its letters fall from above, and two ornaments slide in from the sides.
struct Warning : Instance {
    static constexpr int leaves = 240;
    int frames = 0;
    std::array<Handle, 9> pieces;

    void start() override {
        depth = depths::signs;
        static constexpr Kind letters[] = {"obj_warning_w", "obj_warning_a",  "obj_warning_r", "obj_warning_n",
                                           "obj_warning_i", "obj_warning_n2", "obj_warning_g"};
        for (std::size_t i = 0; i < 7; ++i) {
            pieces[i] = create(letters[i], x + 28 * (double(i) - 3), y - 130, depth - 2);
            pieces[i]->rate = 0;
        }
        pieces[7] = create("obj_mondral_1", x - 260, y, depth - 1);
        pieces[8] = create("obj_mondral_2", x + 260, y, depth - 1);
        pieces[8]->xscale = pieces[8]->yscale = -1;
    }
    void step() override {
        ++frames;
        for (std::size_t i = 0; i < 7; ++i)
            if (frames > 20 + 6 * int(i)) pieces[i]->y = glide(pieces[i]->y, frames < leaves ? y : y + 130, 0.2);
        // Each stops 10 px past the middle. 9 and not 10 is asked for, else rounding could add another 10 px.
        const auto rush = [&](Instance& half, double way) {
            half.x += way * (way * half.x < way * x + 9 || frames >= leaves ? 10 : 0.1);
        };
        rush(*pieces[7], 1);
        rush(*pieces[8], -1);
        if (frames > 300) remove();
    }
    void draw(Painter& paint) const override {  // draws the band behind the letters, which opens and closes
        const double height = std::clamp(std::min(frames, leaves + 10 - frames) / 10.0, 0.0, 1.0);
        paint.sprite(sprite, 0, x - 160, y, {.yscale = height});
    }
    void remove() {
        for (const Handle one : pieces) destroy(one);
        destroy(*this);
    }
};
constexpr The<Warning> warning = "obj_warning";

// The floor panel under each fighter. Under an attacked party member it also draws the panels to which the member can
// step.
struct Tile : Instance {
    void end_step() override {
        if (battle.party[her].tile == Handle(*this)) hold_ground();
    }
    void draw(Painter& paint) const override {
        const Handle me = const_cast<Tile&>(*this);
        constexpr States menus{State::command, State::codex,     State::skills,  State::items,
                               State::use,     State::command_2, State::codex_2, State::skills_2};
        constexpr States more{State::items_2, State::use_2};  // two more menus, because States holds only eight
        Instance seen = *this;
        for (const Fighter& one : battle.party) {
            if (one.tile != me) continue;
            seen.x += one.bearing().aside().x;
            seen.y += one.bearing().aside().y;
            const int rounds = battle.fight.of[one.who].lock_on;
            if (rounds <= 0 || !(among(battle.state, menus) || among(battle.state, more))) continue;
            paint.sprite("spr_lockon2", one.who, one.who == her ? seen.x + 17 : seen.x - 83, seen.y);
            label(paint, std::to_string(rounds), one.who == her ? seen.x + 74 : seen.x - 32, seen.y - 2);
        }
        for (const Foe& one : battle.foes)
            if (one.tile == me) {
                seen.x += one.bearing.aside().x;
                seen.y += one.bearing.aside().y;
            }
        paint.instance(seen);
        const Turn& turn = battle.turn;
        if (turn.field == Field::none || battle.victim().tile != me) return;
        const bool lit = sway() <= 0;
        for (int c = 0; c < (turn.field == Field::grid ? 3 : 1); ++c)
            for (int r = 0; r < 3; ++r)
                paint.sprite("spr_battle_tile_player", lit && ((turn.danger & panel_bit(panel_at(c, r)))),
                             x + column_width * c, y + lane_height * (r - 1));
    }
};

const Types types{row<Warning>("obj_warning"), row<Tile>("obj_battle_tile")};
}

bool warning_seen() {
    constexpr int lasts = 220;
    if (!warning) create_on("Special_Effects", "obj_warning", camera->x, camera->y);
    return warning->frames >= lasts;
}
void battle_overlays(bool shown) {
    show_layer("Overlay", !shown);
    show_layer("Overlay_Battle", shown);
}
// Creates the party's figures, the enemies and their tiles. All are visible from the battle's first frame on.
static void set_up() {
    Fight& fight = battle.fight;
    deal_cards(her);
    voice(rng.one_of({15, 16, 17}));  // lines in which the heroine says that she is ready to fight
    heroine->visible = false;

    for (Fighter& one : battle.party) {
        if (!one.here()) continue;
        const Role& role = one.role();
        Vec from = fight.plan.in_place ? Vec{heroine->x, heroine->y} : fight.centre;
        const Kind figure = fight.plan.from[one.who];
        if (const Instance* it = figure ? first(figure) : nullptr) from = {it->x, it->y};
        BattleActor& body = static_cast<BattleActor&>(*create_on("Objects", "obj_actor", from.x, from.y));
        one.actor = body;
        body.who = one.who;
        body.xscale = -role.side;
        body.pose(role.pounce, 0, 1);
        body.home = fight.plan.run + (fight.plan.in_place ? Vec{from.x + 64 * role.side, from.y}
                                                          : Vec{from.x + 80 * role.side, from.y + 48});
        one.tile = create_on("Battle_Tiles", "obj_battle_tile", body.home.x, body.home.y);
        one.tile->pose("spr_battle_tile_player", 0, 0);
        one.tile->depth = depths::battlefield;
    }

    for (std::size_t i = 0; i < 3; ++i) {
        Foe& foe = battle.foes[i];
        foe.home = fight.centre + enemy_places[i];
        if (foe.id == 0) continue;
        const Species& kin = species(foe.id);
        const auto tier = static_cast<std::size_t>(foe.tier());
        if (!kin.type[tier]) {
            foe = {};
            continue;
        }
        foe.hp = kin.hp[tier];
        foe.it = create_on("Objects", kin.type[tier], foe.home.x, foe.home.y);
        if (Enemy* it = foe.it.as<Enemy>()) it->slot = static_cast<int>(i);
        foe.it->frame = static_cast<double>(i);  // so that three equal enemies do not all move alike
        const double lower = kin.id == foes::xenotaur ? 8 : 0;
        foe.tile = create_on("Battle_Tiles", "obj_battle_tile", foe.home.x, foe.home.y + lower);
        foe.tile->pose("spr_battle_tile_enemy", 0, 0);
        foe.tile->depth = depths::battlefield;
    }
    lower_ground();
}

void start_battle(const BattlePlan& plan) {
    raise_ground();
    Fight& fight = battle.fight = {};
    battle.round = {};
    const Turn finished = std::exchange(battle.turn, {});
    for (Fighter& one : battle.party) one.actor = one.tile = {};
    battle.foes = {};
    battle.panel = Battle().panel;
    battle.target = her;
    battle.way_back = Battle::WayBack::none;
    fight.plan = plan;
    if (plan.rounds > 0) flag(flags::rounds_left) = plan.rounds;
    for (std::size_t i = 0; i < 3; ++i) battle.foes[i].id = plan.enemies[i];
    flag(form_variant) = flag(form_menu) = 0;
    for (const Who who : {her, him}) game.give_shields(who);
    reset_meters();
    cap_stocks();
    if (warning) warning->remove();

    const Instance& centre = plan.centre ? *plan.centre : *heroine;
    fight.centre = {centre.x, centre.y};
    heroine->stop();
    if (viriv_follower) viriv_follower->visible = false;
    if (plan.centre) camera->follow(plan.centre);
    battle_overlays(true);
    if (music_mode == MusicMode::room) music_mode = MusicMode::battle;
    battle.state = State::none;
    game.mode = Mode::battle;
    set_up();
}
bool in_battle() { return game.mode == Mode::battle; }

// Runs in each frame of State::intro: the party runs to its places and draws its weapons, then the first menu opens.
void intro() {
    if (viriv_follower) viriv_follower->visible = false;
    for (Fighter& one : battle.party) {
        if (!one.here()) continue;
        BattleActor& body = one.body();
        const Role& role = one.role();
        if (body.sprite == role.stance) continue;
        if (std::fabs(body.x - body.home.x) > 1) {
            body.x = glide(body.x, body.home.x, 0.2);
            body.y = glide(body.y, body.home.y, 0.2);
            continue;
        }
        body.x = body.home.x;
        body.y = body.home.y;
        if (!one.up()) continue;
        if (body.sprite != role.ready) {
            if (battle.turn.wait++ == 0) sound("snd_gunsaber_release");
            body.pose(role.ready, 0, 0.25);
        } else if (body.frame >= info(role.ready).frames - 1) {
            one.stand();
            const BattlePlan& plan = battle.fight.plan;
            const bool own_music = plan.own_music || battle.foes[0].id == foes::murk_slayer || plan.boss != Boss::none;
            if (!own_music && !playing("mus_battle_astral_duel")) music("mus_battle_astral_duel");
        }
    }
    const Fighter& last = battle.party[battle.party[him].up() ? him : her];
    if (last.body().sprite == last.role().stance) battle.go(State::command);
}

// Removes everything that belongs to the finished battle, and refills the party's SP.
void reset_battle() {
    raise_ground();
    const BattlePlan plan = battle.fight.plan;
    battle.fight = {};
    battle.fight.plan = {.until_combo = plan.until_combo, .after = plan.after};
    battle.round = {};
    battle.panel = Battle().panel;
    const Turn finished = std::exchange(battle.turn, {});
    for (const Kind kind : {Kind("obj_particle"), Kind("obj_swing_orb"), Kind("obj_stat"), Kind("obj_phase_dummy"),
                            Kind("obj_particle_shield")})
        destroy_all(kind);
    if (warning) warning->remove();
    flag(form_menu) = 0;
    if (aftermath().wind == Wind::at_once) wind_rises();
    if (aftermath().wind == Wind::none) music_mode = MusicMode::room;
    battle_overlays(false);
    heroine->velocity = {};
    for (Member& one : game.party) one.sp = one.sp_max;
    reset_meters();
    cap_stocks();
}
