#include "quests/fence_eater.h"

#include <algorithm>

#include "battle/enemies/approach.h"
#include "battle/enemies/names.h"
#include "core/audio.h"
#include "core/chapters.h"
#include "core/depths.h"
#include "core/differ.h"
#include "core/flags.h"
#include "core/state.h"
#include "core/step_order.h"
#include "dialogue/text_box.h"
#include "items/items.h"
#include "overworld/camera.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "quests/quests.h"
#include "runtime/maths.h"
#include "scenes/answers.h"
#include "scenes/moves.h"
#include "scenes/overlays.h"
#include "scenes/runner.h"
#include "story/ambush.h"
#include "story/endings.h"
#include "story/together.h"

// The mission ranch_hunt: a monster eats the fences of the ranch. The heroine finds four clues and lures it with mint.
namespace {
using namespace flags;
constexpr int first_clue = 301;  // flag of the first clue; the next three flags are the other clues
struct Clue {
    Kind kind;
    int read;
    Pages words;
};
// clang-format off
constexpr Clue clues[] = {
    {"obj_kepler_clue_1", first_clue, "3967 zorar_curious, 3968 viriv_goof, 3969 zorar_curious, 3970-3971 zorar_yell, "
                               "3972 viriv_mad, 3973 viriv_cry, 3974-3975 zorar_mug"},
    {"obj_kepler_clue_2", first_clue + 1, "3977-3978 zorar_curious, 3979 zorar_yell"},
    {"obj_kepler_clue_3", first_clue + 2, "3980 viriv_yell, 3981 zorar_curious, 3982 viriv_goof, 3983 zorar_curious, "
                               "3984-3985 viriv_mug, 3986 zorar_curious"},
    {"obj_kepler_clue_4", first_clue + 3, "3987 zorar_cry, 3988-3990 viriv_mug, 3991 zorar_cry"},
};
// clang-format on
static_assert(all_differ(clues, &Clue::read));
bool all_read() {
    return std::ranges::all_of(clues, [](const Clue& one) { return flag(one.read) == 1; });
}
}
bool bait_is_missing() { return flag(flags::fence_eater_met) == 0 && all_read() && stock(items::battle_mint) == 0; }

namespace {
struct ClueSpot : Answerer {
    const Clue* it = clues;

    void start() override {
        it = std::ranges::find(clues, acts_as(), &Clue::kind);
        visible = listens();
    }
    void step() override {
        depth = -y;
        visible = flag(clues_wanted) > 0;
        if (scene.running()) stay_in_sight(32);
        Answerer::step();
        if (flag(it->read) == 1) leave();
    }
    bool listens() const override { return flag(clues_wanted) > 0 && flag(it->read) == 0; }
    void answer() override;
};

constexpr Row exchange[] = {
    passing(5, [](Scene& s) { talk(s.owner.as<ClueSpot>()->it->words); }),
    once(10, [](Scene& s) { flag(s.owner.as<ClueSpot>()->it->read) = 1; }),
};
void ClueSpot::answer() { play(exchange); }

// The place where the heroine lays the mint.
struct Bait : Answerer {
    void start() override { step(); }
    void step() override {
        if (!scene.running()) visible = listens();
        Answerer::step();
    }
    bool listens() const override { return flag(fence_eater_met) == 0 && all_read(); }
    void answer() override;
};

// Distances in px from the place for the mint. The heroine hides `hidden` px below it, and fights the monster from
// `in_range` px below it. If she has no mint, she steps `aside` px to the left of it.
constexpr double aside = 36, hidden = 130, in_range = 48;
constexpr The<> smiling = "obj_cutscene_murk", way_home = "obj_wormhole";
void lay_bait(Scene& s) {
    if (game.story < story::prison_found) {  // night falls while they wait; from then on the ranch's tileset says so
        night_falls(0x784c3a);
        nightfall->pace_in = 0.002;
    }
    s.owner->pose("spr_item_mints", 1, 0);
    camera->follow(s.owner);
    battle_overlays(true);
    heroine->loose = true;
}
void it_comes(Scene& s) {
    flag(fence_eater_met) = 1;
    night_ends();
    s.owner->visible = false;
    fall_silent();
}
BattlePlan it_alone(Scene& s) {
    return {.enemies = {foes::kaprosaur}, .centre = s.owner, .in_place = true, .after = &endings::kaprosaur};
}
void it_goes(Scene& s) {
    music_mode = MusicMode::battle;
    create("obj_wormhole", s.owner->x, s.owner->y, depths::behind_people);
    sound("snd_murk_noise_2", "snd_growl_kaprosaur");
    smiling->x = s.owner->x;
    smiling->y = s.owner->y + 8;
    smiling->depth = 50;
}
bool gone_home() {
    if (smiling && (!way_home || way_home->frame > 4)) smiling->alpha = step_to(smiling->alpha, 0, 0.04);
    return !way_home && (!smiling || smiling->alpha == 0);
}
// clang-format off
constexpr Row trap[] = {
    say(4, "4005 zorar_heh"),
    once(9, lay_bait),
    hold(20, [](Scene& s) { return walk_down(*heroine, s.owner->y + hidden); }, [] {
        heroine->loose = false;
        heroine->posing = true;
        hide({"obj_viriv_follow"});
    }),
    say_unseen(40, "4006 viriv_shook, 4007 zorar_pout"),
    beat(45, 180),
    say_unseen(50, "4009 viriv_goof, 4010 zorar_cry"),
    beat(55, 180),
    say_unseen(60, "4011 viriv_goof, 4012 zorar_yell, 4013 viriv_yell"),
    once(65, it_comes),
    hold(70, warning_seen),
    hold(72, [](Scene& s) { return walk_up(*heroine, s.owner->y + in_range, 2); }, [](Scene& s) {
        BattlePlan plan = it_alone(s);
        plan.enemies[0] += difficulty_tier();
        announce(plan, s.owner->x, s.owner->y);
    }),
    once(74, [] { arrive("obj_wormhole"); }),
    hold(79, appeared),
    once(84, [](Scene& s) { bubble(*s.owner, "obj_exclamation", {0, -48}); music("mus_danger_zone"); }),
    say(89, "4014 zorar_heh, 4015-4017 viriv_shook, 4018 zorar_gun"),
    once(129, [](Scene& s) {
        heroine->stop();
        viriv_beside(24);  // Viriv hides until the fight is over, and appears there
        turn(*viriv_follower, Facing::up);
        challenge(it_alone(s));
    }),
    hold(185, battle_over, it_goes),
    hold(186, gone_home),
    say(197, "4019 viriv_cry, 4020-4022 zorar_mug, 4023 viriv_mug, 4024 zorar_happy"),
    once(204, [](Scene& s) {
        destroy_all("obj_cutscene_murk");
        return_to_room();
        s.end();
    }),
};
// clang-format on
Script<> finds_the_place(Scene& s) {
    co_await s.say(
        "3992-3993 zorar_curious, 3994-3995 viriv_mug, 3996 viriv_goof, 3997-4000 viriv_mug, "
        "4001 viriv_wink, 4002 zorar_happy, 4003 viriv_heh, 4004 zorar_heh");
    if (stock(items::battle_mint) > 0) co_return s.play(trap);
    co_await s.say(6, "4005 zorar_heh, 4008 zorar_heh");
    co_await hold([&] { return walk_left(*heroine, s.owner->x - aside); });
}
void Bait::answer() { play(finds_the_place); }

const Types spots(clues, &Clue::kind, row<ClueSpot>({}));
const Types bait{row<Bait>("obj_kepler_cutsc_1", step_order::placed_scenes)};
}
