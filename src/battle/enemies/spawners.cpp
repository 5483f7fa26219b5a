#include <algorithm>

#include "battle/enemies/approach.h"
#include "battle/enemies/names.h"
#include "battle/engine/enemy.h"
#include "core/audio.h"
#include "core/chapters.h"
#include "core/labels.h"
#include "core/settings.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "overworld/camera.h"
#include "overworld/heroine.h"
#include "painting/paint.h"
#include "runtime/log.h"
#include "runtime/world.h"
#include "scenes/sequence.h"

// Two machines at which the player can fight enemies of the highest tier after the end of the story: one for testers of
// the game, and the hologram machine of the station.

namespace {
using namespace foes;

// What the machine for testers and the hologram machine have in common: a text, a panel with the choice, and the
// arrival of the enemies.
struct Spawner : Instance {
    Scene scene;
    bool chooses = false;   // the panel is open
    bool no_fight = false;  // there will be no fight: the heroine walks away from the machine
    Pages greeting, refusal, before_the_fight;

    void step() override {
        depth = -y;
        if (no_fight) walk_off();
        scene.step();
    }
    void contact(Instance&) override;
    void draw_screen(Painter& paint) const override {
        if (chooses) draw_panel(paint);
    }
    void walk_off();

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
void begin_fight(Spawner& it) {
    BattlePlan plan = it.fight();
    plan.centre = it;
    plan.in_place = true;
    plan.run = before_them(it);
    plan.after = &only_her;
    start_announced(plan);
}
// True if the player wants to fight.
Script<bool> chosen(Spawner& it) {
    it.chooses = true;
    co_await hold([&] {
        it.browse();
        return input.pressed(Button::a) || input.pressed(Button::b);
    });
    it.chooses = false;
    const bool fights = input.pressed(Button::a);
    sound(fights ? SoundName("snd_select") : SoundName("snd_back"));
    co_return fights;
}
Script<> course(Scene& s) {
    Spawner& it = me(s);
    co_await s.say(it.greeting);
    const bool fights = co_await chosen(it);
    if (fights && game.story < story::the_end) {
        co_await beat(6);
        if (it.refusal) talk(it.refusal);
        co_await heard(10);
    }
    if (!fights || game.story < story::the_end) {
        it.no_fight = true;
        co_return s.stop();
    }
    for (const int id : it.fight().enemies) note_enemy(id);
    if (it.before_the_fight)
        co_await s.say(35, it.before_the_fight);
    else
        co_await beat(40);
    take_the_field(s);
    co_await beat();
    co_await hold(viriv_gone);
    co_await beat();
    announce_them(s);
    if (it.before_the_fight) co_await hold(warning_seen);
    co_await beat(6);
    co_await hold([&] { return stepped_back(it); });
    co_await beat();
    arrive("obj_enemy_portal");
    co_await beat();
    co_await hold(appeared);
    co_await beat(50);
    begin_fight(it);
    co_await beat(56);
    co_await hold([] { return game.mode == Mode::free; });
    s.stop();
    it.rest();
    return_to_room();
}

void Spawner::contact(Instance&) {
    if (scene.running() || no_fight || game.mode != Mode::free || requested_room() || !heroine->caught_by(*this))
        return;
    game.mode = Mode::frozen;
    heroine->stop();
    scene.play(course);
    scene.owner = *this;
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
struct TestSpawner : Spawner {
    int entry = 0;

    TestSpawner() {
        greeting = "'THIS SPAWNER IS FOR QA TESTING PURPOSES ONLY!' spr_dot, 'SELECT YOUR ZX ENEMY ENCOUNTER'";
    }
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

struct HologramMachine : Spawner {
    HologramMachine() {
        greeting = "9535-9537 mug_unknown";
        refusal = "12207 mug_unknown, 1905 zorar_curious";
        before_the_fight = "12209-12210 mug_unknown";
    }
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
