#include <algorithm>

#include "battle/enemies/approach.h"
#include "battle/enemies/names.h"
#include "battle/engine/enemy.h"
#include "core/audio.h"
#include "core/chapters.h"
#include "core/labels.h"
#include "core/settings.h"
#include "core/state.h"
#include "overworld/camera.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "runtime/log.h"
#include "runtime/paint.h"
#include "runtime/world.h"
#include "scenes/sequence.h"

// Two machines at which the player can fight enemies of the highest tier after the end of the story: one for testers of
// the game, and the hologram machine of the station.

namespace {
using namespace foes;
constexpr int choosing = 10, refusal = 995;

// What the machine for testers and the hologram machine have in common: a text, a panel with the choice, and the
// arrival of the enemies.
struct Spawner : Instance {
    Scene scene;
    bool no_fight = false;  // there will be no fight: the heroine walks away from the machine

    void step() override {
        depth = -y;
        if (no_fight) walk_off();
        scene.step();
    }
    void contact(Instance&) override;
    void draw_screen(Painter& paint) const override {
        if (scene.running() && scene.clock == choosing) draw_panel(paint);
    }
    bool choose();
    void walk_off();

    virtual const Sequence& script() const = 0;
    virtual BattlePlan fight() const = 0;
    virtual double clear_from() const = 0;  // y down to which the heroine walks if there is no fight
    virtual void browse() {}
    virtual void draw_panel(Painter& paint) const = 0;
    virtual void rest() = 0;  // called after the fight
};
Spawner& me(Scene& scene) { return static_cast<Spawner&>(*scene.owner); }

void take_the_field(Scene& s) {
    s.owner->visible = false;
    mark_centre(*s.owner);
    camera->follow(s.owner);
    battle_overlays(true);
    heroine->posing = true;
    battle_nears();
}
void announce_them(Scene& s) {
    announce(me(s).fight(), s.owner->x, s.owner->y);
    each("obj_murk", [](Instance& it) {  // announce() shows Rozir in her base tier, but here she is ZX
        if (it.sprite == "spr_rozir_idle") it.sprite = "spr_rozir_idle_zx";
    });
}
// clang-format off
constexpr Row course[] = {
    hold(choosing, [](Scene& s) { return me(s).choose(); }),
    once(50, take_the_field),
    hold(55, viriv_gone),
    once(60, announce_them).then_at(155),
    hold(160, [](Scene& s) { return stepped_back(*s.owner); }),
    once(165, [] { arrive("obj_enemy_portal"); }),
    hold(170, appeared),
    once(220, [](Scene& s) {
        BattlePlan plan = me(s).fight();
        plan.centre = s.owner;
        plan.in_place = true;
        plan.run = before_them(*s.owner);
        plan.after = &only_her;
        start_announced(plan);
    }),
    hold(276, [] { return game.mode == Mode::free; }, [](Scene& s) {
        s.stop();
        me(s).rest();
        return_to_room();
    }),
    once(1010, [](Scene& s) { me(s).no_fight = true; s.stop(); }),  // end of the refusal: the heroine walks away
};
// clang-format on
constexpr Sequence common = course;

void Spawner::contact(Instance&) {
    if (scene.running() || no_fight || game.mode != Mode::free || requested_room() || !heroine->caught_by(*this))
        return;
    game.mode = Mode::frozen;
    heroine->stop();
    scene.play(script());
    scene.owner = *this;
}
bool Spawner::choose() {
    browse();
    const bool chosen = input.pressed(Button::a);
    if (chosen) {
        sound("snd_select");
        if (game.story < story::the_end) {
            scene.play(script(), refusal);
            return false;
        }
        for (const int id : fight().enemies) note_enemy(id);
    }
    if (!input.pressed(Button::b)) return chosen;
    sound("snd_back");
    no_fight = true;
    scene.stop();
    return false;
}
void Spawner::walk_off() {
    if (heroine->y < clear_from()) {
        ++heroine->y;
        heroine->sprite = facing(270);
        heroine->rate = 1;
        heroine->tread();  // moves her followers, too
        return;
    }
    heroine->stop();
    no_fight = false;
    game.mode = Mode::free;
}

// ---- the machine for testers: a choice of eight fights

struct Entry {
    const char* label;
    std::array<int, 3> enemies;
    Boss boss = Boss::none;
};
constexpr Entry entries[] = {
    {"Hyperbee\nGrimrock\nMoleculoid", {zx(hyperbee), zx(grimrock), zx(moleculoid)}},
    {"Riptide\nSpecter\nAvirell", {zx(riptide), zx(specter), zx(avirell)}},
    {"Kaprosaur\nReplia\nHydravine", {zx(hydravine), zx(kaprosaur), zx(replia)}},
    {"Pyrowyrm\nBattlebot\nBandits", {zx(pyrowyrm), zx(battle_bot), zx(bandit)}},
    {"Vessel 1\nVessel 2\nLumiknight", {zx(vessel), zx(heavy_vessel), zx(lumiknight)}},
    {"Slinky\nKerberos\nPsychozoa", {zx(kerberos), zx(slinky), zx(psychozoa)}, Boss::side_boss},
    {"Xenotaur\nSaros\nRozir", {zx(xenotaur), zx(saros), zx(rozir)}, Boss::side_boss},
    {"Chaos\nGuardia\nChronos", {zx(chaos), zx(guardia), zx(chronos)}, Boss::chaos_again},
};
constexpr Row for_testers[] = {
    say(5, "'THIS SPAWNER IS FOR QA TESTING PURPOSES ONLY!' spr_dot, 'SELECT YOUR ZX ENEMY ENCOUNTER'")};
constexpr Sequence tests{for_testers, &common};

struct TestSpawner : Spawner {
    int entry = 0;

    const Sequence& script() const override { return tests; }
    BattlePlan fight() const override { return {.enemies = entries[entry].enemies, .boss = entries[entry].boss}; }
    double clear_from() const override { return 885; }
    void browse() override {
        const int way = input.pressed(Button::right) || input.pressed(Button::down) ? 1
                        : input.pressed(Button::left) || input.pressed(Button::up)  ? -1
                                                                                    : 0;
        if (way) sound("snd_cursor");
        entry = std::clamp(entry + way, 0, static_cast<int>(std::size(entries)) - 1);
    }
    void draw_panel(Painter& paint) const override {
        paint.sprite("spr_credits_arrow", 0, 153, 42);
        paint.sprite("spr_credits_arrow", 0, 153, 138, {.yscale = -1});
        TextLook look = loud(Letters::battle_yellow, Side::centre, Side::centre);
        look.separation = 18;
        paint.text(entries[entry].label, 160, 90, look);
    }
    void rest() override { visible = true; }
};

// ---- the hologram machine: a fight against holograms of Saros and two Rozirs

// clang-format off
constexpr Row out_of_light[] = {
    say(5, "9535-9537 mug_unknown"),
    say(45, "12209-12210 mug_unknown"),
    hold(60, [](Scene& s) {
        if (!exists("obj_murk")) announce_them(s);
        return warning_seen();
    }).then_at(155),
    say(1000, "12207 mug_unknown, 1905 zorar_curious"),
};
// clang-format on
constexpr Sequence holograms{out_of_light, &common};

struct HologramMachine : Spawner {
    const Sequence& script() const override { return holograms; }
    BattlePlan fight() const override {
        return {.enemies = {zx(saros), zx(rozir), zx(rozir)}, .boss = Boss::holograms};
    }
    double clear_from() const override { return 225; }
    void draw_panel(Painter& paint) const override {
        constexpr int ready = 12205, unfinished = 12206;
        paint.sprite("spr_enemy_select", 0, 160, 90);
        const std::string& words = text(game.story < story::the_end ? unfinished : ready);
        if (settings.language == english)
            paint.text(words, 160, 83, loud(Letters::battle_yellow, Side::centre, Side::top, 1));
        else
            paint.text(words, 160, 83, small(ink::white, Side::centre));
    }
    void rest() override {
        log_for_owner("This is working!");
        destroy(*this);  // the machine is back when the heroine enters the room again
    }
};
const Types types{row<TestSpawner>("obj_murk_spot_qa_test"), row<HologramMachine>("obj_murk_spot_hologram_machine")};
}
