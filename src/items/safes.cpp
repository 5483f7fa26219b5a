#include <algorithm>

#include "core/audio.h"
#include "core/differ.h"
#include "core/flags.h"
#include "core/input.h"
#include "core/labels.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "items/reward.h"
#include "overworld/walls.h"
#include "painting/paint.h"
#include "runtime/world.h"
#include "scenes/answers.h"

// Boxes that open with an animation: safes, for which the player enters five directions, and rare bounties
// without a lock.
namespace {

struct Chest : Answerer {
    int opening = 0;
    Sprite activates, opens;

    double& taken(int number) const { return game.pickup[number]; }
    void stand() {
        depth = -y;
        stand_solid(*this, body);
        body->xscale = 1.25;
    }
    void open() {
        opening = 30;
        pose(activates, 0, 1);
    }
    // Animates the lid. `opening` counts the frames down: call this function in every frame until it is 0.
    void spring() {
        if (opening == 0) return;
        if (sprite == activates && frame >= 3) pose(opens, 0, opens == "spr_items_mysterybox_open_strip4");
        --opening;
    }
};

// ---- rare bounties: boxes without a lock

struct Bounty {
    Kind kind;
    int number;
    Reward gives;
};
// clang-format off
constexpr Reward small_fortune = {
    .gifts = {gift::bytes(5000), gift::astrotech(50), gift::skill_points(50), gift::item(items::elixir)},
    .sound = "snd_quenby_item_obtained", .words = "3491-3494, 3490"};
constexpr Bounty bounties[] = {
    {"obj_404_rare_bounty", 404, small_fortune}, {"obj_407_rare_bounty", 407, small_fortune},
    {"obj_408_rare_bounty", 408,
     {.gifts = {gift::bytes(10000), gift::astrotech(100), gift::skill_points(100), gift::item(items::love_letter)},
      .sound = "snd_quenby_item_obtained", .words = "3491, 7226, 8388, 200030, 200039"}},
};
// clang-format on
struct RareBounty : Chest {
    const Bounty* it = bounties;
    void start() override {
        it = std::ranges::find(bounties, acts_as(), &Bounty::kind);
        activates = "spr_items_mysterybox_activate_strip4";
        opens = "spr_items_mysterybox_open_strip4";
        if (taken(it->number) == 1) destroy(*this);
    }
    void step() override {
        Answerer::step();
        if (taken(it->number) == 1 && opening == 0) return leave();
        stand();
        spring();
    }
    bool listens() const override { return taken(it->number) != 1; }
    void answer() override {
        chime(it->gives);
        grant(it->gives);
        taken(it->number) = 1;
        open();
        say(words_of(it->gives));
    }
};

// ---- safes

struct Lock {
    Kind kind;
    int number;
    std::array<int, 5> arrows;  // 1 up, 2 right, 3 down, 4 left
};
constexpr Lock locks[] = {{"obj_861_Locked_Safe", 861, {3, 1, 1, 2, 3}},
                          {"obj_862_Locked_Safe", 862, {4, 4, 1, 3, 2}},
                          {"obj_866_Locked_Safe", 866, {1, 3, 4, 2, 4}}};
static_assert(all_differ(locks, &Lock::number) && all_differ(bounties, &Bounty::number));
struct Safe : Chest {
    enum { entering, right, wrong } result = entering;
    const Lock* lock = locks;
    std::array<int, 5> entered{};
    bool plate = false;

    void start() override {
        lock = std::ranges::find(locks, acts_as(), &Lock::kind);
        activates = "spr_items_mysterybox_locked_activate_strip4";
        opens = "spr_items_mysterybox_locked_open_strip4";
        if (taken(lock->number) == 1) destroy(*this);
    }
    void step() override {
        stand();
        spring();
        Answerer::step();
    }
    bool listens() const override { return taken(lock->number) != 1; }
    void answer() override;
    bool arrow(std::size_t cell) {  // enters the arrow that is pressed; ignores two at once
        constexpr Button ways[] = {Button::up, Button::right, Button::down, Button::left};
        if (std::ranges::count_if(ways, [](Button one) { return input.pressed(one); }) != 1) return false;
        const auto way = std::ranges::find_if(ways, [](Button one) { return input.pressed(one); });
        entered[cell] = static_cast<int>(way - ways) + 1;
        input.rest_stick();
        return true;
    }
    void judge() {
        result = entered == lock->arrows ? right : wrong;
        sound(result == right ? SoundName("snd_synth_2") : SoundName("snd_negative"));
    }
    bool dismissed() {
        if (!input.pressed(Button::a) && !input.pressed(Button::b)) return false;
        plate = false;
        entered = {};
        return true;
    }
    void pay() {
        sound("snd_power_up_2");
        sound("snd_quenby_level_up");
        grant({.gifts = {gift::skill_points(100)}, .doubles = true});
        taken(lock->number) = 1;
        open();
    }
    void tell_all() {
        constexpr int with_a_note = 861;
        const bool doubled = flag(flags::last_amount) == 200;
        if (lock->number != with_a_note) return tell(doubled ? 200057 : 200042, false);
        if (flag(flags::safe_known) == 1) return talk(doubled ? Pages("200057, 200043") : Pages("200042-200043"));
        talk(doubled ? Pages("200056, 200040-200041") : Pages("200039-200041"));
    }
    void draw_screen(Painter& paint) const override;
};
Script<> combination(Scene& s) {
    Safe& it = static_cast<Safe&>(*s.owner);
    co_await s.say("200038 spr_dot", 1);
    it.plate = true;
    co_await beat();
    for (std::size_t cell = 0; cell < it.entered.size(); ++cell) {
        co_await hold([&] { return it.arrow(cell); });
        co_await beat(2);
        sound("snd_knock");
        co_await beat(9);
    }
    it.judge();
    co_await beat(10);
    co_await hold([&] { return it.dismissed(); });
    co_await beat(10);
    if (it.result != Safe::right) {
        co_await beat(10);
        co_return;
    }
    co_await beat(6);
    it.pay();
    co_await beat();
    it.tell_all();
    co_await heard();
    co_await hold([&] { return it.opening == 0; });
    it.leave();
}
void Safe::answer() {
    result = entering;
    play(combination);
}
void Safe::draw_screen(Painter& paint) const {
    if (!plate) return;
    constexpr std::uint32_t yellow = 0x00ffff, colours[] = {yellow, ink::in_time, ink::mistimed};
    foot_bar(paint, foot_bar_high, 200044 + result, colours[result]);
    paint.sprite("spr_lockinput", 0, 160, 90);
    if (result == wrong) return;
    for (std::size_t i = 0; i < entered.size(); ++i)
        if (entered[i])
            paint.sprite(result == right ? Sprite("spr_input_arrows_green") : Sprite("spr_input_arrows"),
                         entered[i] - 1, 96 + 32 * static_cast<double>(i), 90);
}

const Types types[] = {{bounties, &Bounty::kind, row<RareBounty>({})}, {locks, &Lock::kind, row<Safe>({})}};
}
