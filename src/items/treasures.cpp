#include <algorithm>
#include <cmath>
#include <string>

#include "core/audio.h"
#include "core/depths.h"
#include "core/differ.h"
#include "core/flags.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "items/items.h"
#include "items/reward.h"
#include "overworld/walls.h"
#include "painting/paint.h"
#include "runtime/world.h"
#include "scenes/answers.h"

// Things that play a short scene when they are taken: four lost cheesecakes, and crystals that open only while Dereze
// is in the party.
namespace {
struct Treasure : Answerer {
    virtual double& taken() const = 0;
    virtual Sequence story() const = 0;
    void start() override { depth = -y; }
    void step() override {
        depth = -y;
        stand_solid(*this, body);
        if (taken() == 1 && !scene.running()) return leave();
        Answerer::step();
    }
    void answer() override { play(story()); }
};

// ---- cheesecakes

struct Cake {
    Kind kind;
    int number, needs, words;  // needs: the heroine must already have found this many cakes
};
constexpr Cake cakes[] = {{"obj_918_cheesecake_bar", 918, 0, 3231},
                          {"obj_920_cheesecake_bar", 920, 1, 3251},
                          {"obj_921_cheesecake_bar", 921, 1, 3251},
                          {"obj_966_cheesecake_bar", 966, 3, 3231}};
static_assert(all_differ(cakes, &Cake::number));
constexpr Pages cake_talks[] = {
    "3232 viriv_cry, 3233 zorar_cry, 3234-3235 zorar_yum",
    "3236-3237 zorar_curious, 3238-3239 viriv_goof, 3240-3241 zorar_curious",
    "3242 zorar_curious, 3243 viriv_shook, 3244 zorar_curious, 3245-3246 zorar_yum, 3247-3248 viriv_mad, 3249 "
    "zorar_curious, 3250 viriv_wink",
    "8101 viriv_mug, 8102-8103 spr_dot, 8105 viriv_mug, 8106 zorar_mug",
};

struct CheesecakeBar : Treasure {
    const Cake* cake = cakes;
    double& taken() const override { return game.pickup[cake->number]; }
    Sequence story() const override;
    void start() override {
        cake = std::ranges::find(cakes, acts_as(), &Cake::kind);
        Treasure::start();
    }
    void find() {
        sound("snd_quenby_item_obtained");
        ++stock(items::cheesecake_bar);
        if (cake->needs == 0)
            flag(flags::cake_quest) = flag(flags::cakes_found) = 1;
        else
            ++flag(flags::cakes_found);
        visible = false;
    }
};
CheesecakeBar& cake_of(Scene& scene) { return static_cast<CheesecakeBar&>(*scene.owner); }
// clang-format off
constexpr Row cake_rows[] = {
    passing(3, [](Scene& s) {
        const int found = cake_of(s).cake->needs == 0   ? 0
                          : cake_of(s).cake->needs == 3 ? 3
                                                        : static_cast<int>(flag(flags::cakes_found));
        if (found == 0 || (found >= 1 && found <= 3)) talk(cake_talks[found]);
    }),
    once(7, [](Scene& s) { cake_of(s).find(); }),
    passing(10, [](Scene& s) { tell(cake_of(s).cake->words, false); }),
    once(15, [](Scene& s) {
        cake_of(s).taken() = 1;
        s.end();
    }),
};
// clang-format on
Sequence CheesecakeBar::story() const { return cake_rows; }

// ---- crystals

struct Crystal {
    int cell;
    const char* name;
    bool doubles;
    int words, lucky_words;
};
constexpr Crystal crystals[] = {{items::hp_booster, "HP_booster", true, 200036, 200055},
                                {items::shield_booster, "Shield_Booster", true, 200031, 200054},
                                {items::skill_booster, "Skill_Booster", false, 4801, 4801},
                                {items::master_energ, "Master_EnerG", true, 1925, 1925}};
constexpr int first_cluster = 441, last_cluster = 463;

struct Cluster : Treasure {
    const Crystal* what = crystals;
    int number = 0;
    double& taken() const override { return flag(number); }
    Sequence story() const override;
    void start() override {
        const std::string name = acts_as().text();
        number = std::stoi(name.substr(std::string("obj_cluster_").size()));
        what = std::ranges::find_if(crystals, [&](const Crystal& one) { return name.ends_with(one.name); });
        Treasure::start();
    }
    void step() override {
        Treasure::step();
        constexpr int on_battlefields[] = {457, 459, 461};
        if (game.mode == Mode::battle && std::ranges::find(on_battlefields, number) != std::end(on_battlefields))
            depth = 88888;  // behind the floor, so that nobody sees it
    }
};
Script<> cluster_course(Scene& s) {
    Cluster& it = static_cast<Cluster&>(*s.owner);
    co_await s.say(3, game.dereze_here ? Pages("4873 spr_dot") : Pages("3653-3654 spr_dot"), 4);
    if (!game.dereze_here) {
        co_await beat(3);
        co_return;
    }
    sound("snd_quenby_phantom_sound");
    if (it.what->doubles)
        spend_lucky_event();
    else
        flag(flags::lucky_day) = 0;
    co_await beat(7);
    tell(flag(flags::lucky_day) == 1 ? it.what->lucky_words : it.what->words, false);
    co_await heard(2);
    stock(it.what->cell) += 1 + flag(flags::lucky_day);
    it.taken() = 1;
}
Sequence Cluster::story() const { return cluster_course; }

// ---- glints in the grass: if the heroine looks at one, she gets twice as much of the next thing that she finds

struct LuckySpot : Answerer {
    double& had() const { return flag(static_cast<int>(setting("flag"))); }
    void start() override {
        depth = depths::lying;
        if (had() != 0) destroy(*this);
    }
    bool listens() const override { return had() == 0; }
    void answer() override {
        had() = 1;
        sound("snd_link");
        say("1327 viriv_happy, 1328 zorar_happy, 1329-1330 spr_dot, 9266-9267");
        leave();
    }
    void late() override { ++frame; }
    void draw(Painter& paint) const override {
        constexpr double pace = 0.125, rests = 24;  // a sparkle lasts 8 / pace = 64 frames, one comes every 192 frames
        if (const double picture = std::fmod(frame * pace, rests); picture < 8)
            paint.sprite("phase_mode_sparkle", picture, x, y);
    }
};

const Types types = [] {
    Types{row<LuckySpot>("lucky_spot")};
    for (const Cake& cake : cakes) Types{row<CheesecakeBar>(cake.kind)};
    for (int number = first_cluster; number <= last_cluster; ++number)
        for (const Crystal& what : crystals)
            if (const Kind kind = Kind::known("obj_cluster_" + std::to_string(number) + "_" + what.name))
                Types{row<Cluster>(kind)};
    return Types{};
}();
}
