#include "battle/enemies/approach.h"
#include "battle/enemies/names.h"
#include "core/audio.h"
#include "core/chapters.h"
#include "core/depths.h"
#include "core/tiers.h"
#include "overworld/camera.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "runtime/world.h"
#include "scenes/actors.h"
#include "scenes/moves.h"
#include "scenes/placed.h"
#include "scenes/runner.h"
#include "story/ambush.h"
#include "story/chapter_5.h"
#include "story/endings.h"
#include "story/scenes.h"
#include "story/together.h"

// The laboratory below the headquarters, where murks are bred to feed the barrier. Two ambushes, and Rozir in front of
// the gate.
namespace {
constexpr The<> rozir = "obj_npc_rozir_cutscene_up";
bool all_go_left() {
    return party([](Instance& it) { return walk_left(it, heroine->x); });
}

// clang-format off
constexpr Row first_hall[] = {
    hold(10, [] { return line_up(622, 720, -24, 1); }),
    once(20, [](Scene& s) { call("cutscene_128_battle"); s.end({.story = 129, .frozen = true}); }),
};
constexpr Row second_hall[] = {
    hold(10, [] { return line_up(750, 416, 24, 1); }),
    once(20, [](Scene& s) { call("cutscene_130_battle"); s.end({.story = 131, .frozen = true}); }),
};
constexpr Row before_the_gate[] = {
    hold(5, [] {
        heroine->stop();
        if (!faded(1, 0.01)) return false;
        camera->follow(rozir.kind);
        return line_up(252, 344, 24, 2, "spr_zorar_gunpose_up");
    }, [] { show({rozir.kind}); }),
    fade(10, 0, 0.05, [](Scene& s) { call("cutscene_132_boss_rozir"); s.end({.story = 133, .frozen = true}); }),
};

// clang-format on

Script<> replia(Scene& s) {
    co_await murks_attack(s);
    co_await s.say(
        "7290 viriv_shook, 7291-7292 dereze_mug, 7293 zorar_yell, 7294-7298 dereze_mug, 7299 zorar_yell, "
        "7300 zorar_gun");
    co_await beaten(s);
    co_await beat(6);
    co_await gather(s);
    co_await beat();
    let_go(s);
}
Script<> hydravine(Scene& s) {
    co_await murks_attack(s);
    co_await s.say(
        "7302 dereze_mug, 7312 zorar_sad, 7313-7314 zorar_yell, 7304-7305, 7306 zorar_sad, 7323, 7307, "
        "7315 viriv_sad, 7324, 7316-7317 dereze_mug, 7325 zorar_sad, 7326 dereze_mug, 7318, 7327, "
        "7328 zorar_sad, 7308, 7309 zorar_mug, 7311 dereze_mug");
    co_await beaten(s);
    co_await beat(6);
    co_await gather(s, Facing::left);
    co_await beat();
    let_go(s);
}
// clang-format off
constexpr Ambush ambushes[] = {
    {.kind = "cutscene_128_battle",
     .plan = {.enemies = {ex(foes::replia), ex(foes::kaprosaur), ex(foes::kaprosaur)}}, .ending = {.story = 130},
     .script = replia},
    {.kind = "cutscene_130_battle",
     .plan = {.enemies = {ex(foes::hydravine), ex(foes::moleculoid), ex(foes::moleculoid)}}, .ending = {.story = 132},
     .script = hydravine},
};
// clang-format on

// ---- the fight against Rozir

void fight_her() {
    hide({rozir.kind});
    heroine->stop();
    if (difficulty_tier() > tiers::base) create("obj_zx_aura", rozir->x, rozir->y, depths::over_fighters);
    challenge({.enemies = {ex(foes::rozir)},
               .centre = *rozir,
               .boss = Boss::rozir_again,
               .in_place = true,
               .after = &endings::rozir_ko});
}
void look_at_each_other() {
    ponder(*heroine);
    turn(*heroine, Facing::right);
    turn({dereze_follower.kind, viriv_follower.kind}, Facing::left);
}
bool view_on_the_gate(Scene& s) { return slid_to(s.owner->x, 252, -0.5) && slid_to(s.owner->y, 200, -0.5); }
constexpr Cue they_talk[] = {{6510, [] { ponder(*rozir); }}, {6521, [] { exclaim(*rozir); }}};
// clang-format off
constexpr Row she_stands_there[] = {
    once(5, [] { music_mode = MusicMode::scene; music("mus_revelation"); }),
    say(10, "6491 zorar_gun"),
    once(15, [] { turn(*rozir, Facing::down); ponder(*rozir); }),
    say(20, "6492-6493 rozir_sad, 6494-6495 zorar_yell, 6496-6500 rozir_mad, 6501-6502 dereze_mug, "
            "6503-6505 rozir_mug, 6506-6507 zorar_yell, 6508 rozir_sad, 6509 zorar_yell, 6510-6517 rozir_mug, "
            "6518-6520 rozir_sad, 6521-6522 rozir_mad, 6523 zorar_yell, 6524 zorar_sad, 6525-6527 rozir_mug, "
            "6528 dereze_mug, 6529-6531 rozir_mug"),
    once(25, [] { silence(); rozir->pose("spr_rozir_transform", 0, 1); sound("snd_activate_new"); }),
    say(260, "6532-6533 rozir_battle"),
    hold(265, viriv_gone),
    once(270, fight_her),
    hold(276, battle_over, [](Scene& s) { destroy_all("obj_zx_aura"); camera->follow(s.owner); }),
    say(360, "6534-6535 zorar_yell"),
    once(365, [] { ponder(*rozir); }),
    say(440, "6536-6538 rozir_mug"),
    once(445, [] { sound("snd_drop"); rozir->sprite = "spr_rozir_ko"; exclaim(*heroine); }),
    say(450, "6539 viriv_sad"),
    once(455, look_at_each_other),
    say(530, "6540-6542 zorar_yell, 6543 dereze_mug, 6544 zorar_yell, 6545-6546 dereze_mug, 6585-6586 zorar_sad, "
             "6547-6548 dereze_mug, 6549-6550 zorar_sad, 6551 zorar_yell, 6552 dereze_mug, 6553-6556 zorar_yell, "
             "6557 dereze_mug, 6558-6559 dereze_happy, 6560-6561 dereze_mug, 6562 zorar_mug, "
             "6563-6565 zorar_curious"),
    once(535, [] {
        show({"prop_arch_celestia_open", "obj_alpha_celestia_warp"});
        exclaim(*viriv_follower); turn(*viriv_follower, Facing::up);
    }),
    say(540, "6566 viriv_mad"),
    once(545, [] {
        exclaim(*heroine); exclaim(*dereze_follower);
        turn(*heroine, Facing::up); turn(*dereze_follower, Facing::up);
    }),
    hold(550, view_on_the_gate),
    say_unseen(555, "6567 viriv_mad"),
    fade(560, 1, 0.05, [] {
        destroy(*rozir);
        show({"obj_rozir_ko", "obj_lamp_left_on"});  // as she always left one on
        camera->follow("obj_char_player");
        heroine->posing = true;
    }),
    hold(565, all_go_left),
    hold(570, [](Scene& s) { return s.waited(37); }, [] { heroine->gather_trail(); }),
    fade(575, 0, 0.05, [](Scene& s) { back_to_her(); s.end({.story = story::sanctuary_open, .objective = 48}); }),
};
constexpr PlacedScene boss[] = {
    {.kind = "cutscene_132_boss_rozir", .script = she_stands_there, .always = dim_until<276>,
     .cues = they_talk}};
// clang-format on
constexpr Habit habits[] = {{rozir.kind, "spr_rozir_transform", {}, 0, [](Instance& it) {
                                 it.pose(it.sprite, info(it.sprite).frames - 1, 0);
                             }}};
const Scenes here{
    {scenes::first_hall, first_hall}, {scenes::second_hall, second_hall}, {scenes::before_the_gate, before_the_gate}};
const Ambushes ambushes_here(ambushes);
const PlacedScenes boss_here(boss);
const Actors actors({}, habits);
}
