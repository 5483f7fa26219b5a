#include <algorithm>

#include "battle/engine/enemy.h"
#include "battle/engine/form.h"
#include "battle/hud/hud.h"
#include "battle/skills/table.h"
#include "core/controller.h"
#include "core/flags.h"
#include "core/fonts.h"
#include "core/input.h"
#include "core/texts.h"
#include "runtime/log.h"
#include "runtime/paint.h"
#include "runtime/random.h"
#include "runtime/world.h"

// clang-format off
static constexpr Role roles[] = {
    {.side = -1, .pounce = "spr_zorar_pounce", .ready = "spr_zorar_draw_saber", .stance = "spr_zorar_battle_stance",
     .guard = "spr_zorar_stance", .step = "spr_zorar_move", .shield = "spr_zorar_shielding",
     .bubble = "spr_zorar_shield", .recoil = "spr_shield_recoil", .hurt = "spr_zorar_hurt",
     .dying = "spr_zorar_dying", .cheer = "spr_zorar_victory", .charge = "spr_zorar_charge",
     .shield_from = 10, .shield_held = 10, .charge_voice = 3, .hurt_voices = {21, 22, 23, 24, 25, 26, 27}},
    {.side = 1, .pounce = "spr_dereze_pounce", .ready = "spr_dereze_battlestart", .stance = "spr_dereze_battle_stance",
     .guard = "spr_dereze_stance", .step = "spr_dereze_move", .shield = "spr_dereze_shielding",
     .bubble = "spr_dereze_shield", .recoil = "spr_shield_recoil2", .hurt = "spr_dereze_hurt",
     .dying = "spr_dereze_dying", .cheer = "spr_dereze_victory", .charge = "spr_dereze_charge",
     .shield_from = 20, .shield_held = 21, .charge_voice = 109, .hurt_voices = {112, 113, 114, 115, 116}}};
// clang-format on

const Role& Fighter::role() const { return roles[who]; }
BattleActor& Fighter::body() const {
    BattleActor* it = actor.as<BattleActor>();
    return it ? *it : nobody<BattleActor>();
}
const Instance& Fighter::figure() const {
    if (who == him && phase_form) return *phase_form;
    return body();
}
Bearing& Fighter::bearing() const { return battle.fight.of[who].bearing; }
double Fighter::meter() const { return who == her ? game.combo_meter : flag(flags::his_meter); }
void Fighter::charge(double much) const {
    if (who == her)
        game.combo_meter = std::clamp(game.combo_meter + static_cast<int>(much), 0, game.combo_meter_max);
    else
        flag(flags::his_meter) = std::clamp(flag(flags::his_meter) + much, 0.0, 100.0);
}

void BattleActor::step() {
    if (who < 0 || game.mode != Mode::battle) return;
    const Role& role = roles[who];
    if (game.party[who].hp > 0) return;
    if (sprite != role.dying) pose(role.dying, 0, 0.125);
    if (frame >= 7) {  // a fallen member stays at the last frame
        frame = 8;
        rate = 0;
    }
}
void BattleActor::draw(Painter& paint) const {
    if (who < 0) return Instance::draw(paint);
    if (battle.turn.field != Field::none && battle.target == who) paint.sprite("spr_battle_footing", 0, x, y);
    battle.fight.of[who].bearing.draw(paint, *this);
}
void BattleActor::draw_end(Painter& paint) const {
    if (who < 0) return;
    battle.fight.of[who].bearing.draw_over(paint, {x, y - info(sprite).y});
    constexpr int miss = 10423;
    const auto over = [&](const std::string& words, double size) {
        paint.text(words, x + sway(), y - 32, loud(Letters::battle, Side::centre, Side::right, size));
    };
    if (battle.round.missed && battle.target == who) over(text(miss), 1);
    if (hurt) over(digits(damage), 0.75);
}

namespace {
// A fading picture of a fighter at a place where he was a moment ago.
struct Afterimage : Instance {
    void step() override {
        alpha = step_to(alpha, 0, 0.05);
        if (alpha == 0) destroy(*this);
    }
};
const Types types{row<Afterimage>("obj_mirror_effect"),
                  row<Afterimage>("obj_particle_replia"),
                  row<Afterimage>("obj_particle_astro_kick"),
                  row<Afterimage>("obj_particle_ravager"),
                  row<BattleActor>("obj_actor"),
                  row<Once>("obj_particle_on_murk"),
                  row<Once>("obj_antisaber_effect"),
                  row<Once>("obj_atomic_blaster"),
                  row<Once>("obj_photonfield_skill"),
                  row<Once>("obj_radial_phase")};

template <class Row>
std::vector<Row>& rows_of() {
    static std::vector<Row> all;
    return all;
}
template <class Row>
void keep(std::initializer_list<Row> rows) {
    rows_of<Row>().insert(rows_of<Row>().end(), rows.begin(), rows.end());
}
template <class Row>
const Row* find(int number) {
    const auto& rows = rows_of<Row>();
    const auto at = std::ranges::find(rows, number, &Row::number);
    return at == rows.end() ? nullptr : &*at;
}

// The choice of a target. The cursor jumps between the enemies who stand. From left to right their slots are 1, 0, 2.
struct ChooseTarget final : Prompt {
    int& slot;
    bool begun = false;
    explicit ChooseTarget(int& target) : slot(target) {}

    bool step() override {
        const auto there = [](int i) { return bool(battle.foes[i].it); };
        const int count = there(0) + there(1) + there(2);
        if (!begun && count) slot = there(0) ? 0 : there(1) ? 1 : 2;
        begun = true;
        const int from = slot;
        const auto move = [&](int steps) {  // 1: to the next enemy on the left, 2: on the right
            if (count < 2) return;
            slot = from;
            do slot = (slot + steps) % 3;
            while (!there(slot));
            sound("snd_cursor");
        };
        if (input.pressed(Button::left)) move(1);
        if (input.pressed(Button::right)) move(2);
        if (!input.pressed(Button::a)) return false;
        sound("snd_confirm");
        return true;
    }
    // The button that a test presses when it plays. It spares plot armour while other enemies stand.
    unsigned wants() const override {
        const bool wasted = battle.fight.plan.plot_armour && slot == 0 && battle.round.combo == no_combo &&
                            (battle.foes[1].up() || battle.foes[2].up());
        return bit(wasted ? Button::left : Button::a);
    }
    void draw(Painter& paint) const override {
        const Instance& it = *battle.foes[slot].it;
        paint.sprite("spr_murk_scanner", controller->sway * pi / 180 * 8, it.x - view.x, it.y - view.y);
        // Numbers of the texts that tell what to choose, by follow-up; the first one is for skills. 0: no text.
        constexpr int whom[follow_ups::count] = {10300, 0, 0, 0, 0, 0, 7787, 7788, 0};
        const int words = whom[battle.turn.follow_up];
        if (words) paint.text(text(words), 160, 150, loud(Letters::battle_yellow, Side::centre, Side::top, 0.75));
    }
};

Vec place(const Instance& it) { return {it.x, it.y}; }
Vec home(const Instance& tile) { return {tile.start_x, tile.start_y}; }
void put(Instance& who, Vec where) {
    who.x = where.x;
    who.y = where.y;
}
void slide(Instance& who, Vec where) { put(who, {glide(who.x, where.x, 0.2), glide(who.y, where.y, 0.2)}); }
}

Script<> choose_target(Ally& ally) { co_await ask_at_once(ChooseTarget(ally.slot)); }

bool Meeting::gather() {
    Fighter& me = battle.party[ally_.who];
    Foe& foe = ally_.foe();
    me.tile->x = view.x + stage_.column;
    foe.tile->x = view.x + view.width * 3 / 4;
    me.tile->y = foe.tile->y = view.y + view.height / 2 + 16;
    if (stage_.pose && me.body().sprite != stage_.pose) me.body().pose(stage_.pose);
    if (Enemy* enemy = foe.it.as<Enemy>()) enemy->targeted = stage_.turns;
    battle.turn.swings = stage_.turns;
    battle.turn.meets = ally_.slot;
    slide(me.body(), place(*me.tile));
    slide(*foe.it, place(*foe.tile));
    const Vec way = place(*foe.it) - place(*foe.tile);
    if (foe.it && std::max(std::fabs(way.x), std::fabs(way.y)) > 1) return false;
    put(*foe.it, place(*foe.tile));
    put(me.body(), place(*me.tile));
    ally_.staged = ally_.slot;
    return true;
}
Script<> Meeting::forward() {
    if (stage_.still) ally_.actor().pose(stage_.pose, 0, 0);
    co_await at_once([this] { return gather(); });
    co_await next;
}
Script<> Meeting::back() {
    Fighter& me = battle.party[ally_.who];
    put(*me.tile, home(*me.tile));
    battle.turn.flash = {};
    battle.turn.swings = false;
    battle.turn.meets = -1;
    for (const Foe& foe : battle.foes)
        if (Enemy* enemy = foe.it.as<Enemy>()) enemy->targeted = false;
    me.stand();
    me.body().xscale = -me.role().side;
    const Foe& foe = battle.foes[ally_.staged];
    Clock clock;
    co_await until([&] {
        slide(*foe.it, foe.home);
        slide(*foe.tile, home(*foe.tile));
        slide(me.body(), home(*me.tile));
        return ++clock.now >= 45;
    });
    put(*foe.it, foe.home);
    put(*foe.tile, home(*foe.tile));
    put(me.body(), home(*me.tile));
}

Skills::Skills(std::initializer_list<Skill> rows) {
    for (const Skill& one : rows) {
        if (skill(one.who, one.number).play)
            mistake([one] { return skill_name(one.who, one.number) + " has two scripts"; });
        keep({one});
    }
}
FollowUps::FollowUps(std::initializer_list<FollowUp> rows) { keep(rows); }
const FollowUp* follow_up(int number) { return find<FollowUp>(number); }
const Skill& skill(Who who, int number) {
    for (const Skill& one : rows_of<Skill>())
        if (one.who == who && one.number == number) return one;
    static constexpr Skill none;
    return none;
}

// Resets the counts of Echo Slash and Vortex, which grow only if the skill is used several times in a row.
static void forget_chains(const Ally& ally) {
    if (ally.who == her && ally.skill != hers::echo_slash) battle.fight.echo = 0;
    if (ally.who == him && ally.skill != his::vortex && ally.skill != his::phantom_strike) battle.fight.vortex = 0;
}
Script<> skill_turn(Ally& ally, const Skill& how) {
    Meeting meeting(ally, how.stage);
    battle.turn.told = how.told;
    if (how.aim != Aim::none) co_await choose_target(ally);
    if (how.aim == Aim::staged) co_await meeting.forward();
    forget_chains(ally);
    battle.turn.weapon = how.weapon;
    if (how.voice) voice(how.voice);
    if (how.play) co_await how.play(ally);
    if (how.aim == Aim::staged) {
        if (how.recovery > 0) co_await frames(how.recovery);
        co_await meeting.back();
    }
    battle.party[ally.who].stand();
}

OpenPrompt::OpenPrompt(Prompt& prompt) : prompt_(prompt) {
    battle.turn.prompt = &prompt;
    input.rest_stick();
}
OpenPrompt::~OpenPrompt() {
    if (battle.turn.prompt == &prompt_) battle.turn.prompt = nullptr;
}
