#include "battle/enemies/approach.h"
#include "battle/enemies/names.h"
#include "core/audio.h"
#include "core/flags.h"
#include "core/tiers.h"
#include "dialogue/text_box.h"
#include "items/reward.h"
#include "overworld/camera.h"
#include "overworld/walls.h"
#include "painting/paint.h"
#include "scenes/moves.h"
#include "story/ambush.h"
#include "story/endings.h"

// The battle of the quest vavors_match. Vavor waits for the heroine in the training yard of Vivizavaru.
namespace {
using namespace flags;
constexpr The<> vavor = "obj_npc_vavor_sidequest_battle";
constexpr The<SceneHere> place = "obj_vavor_encounter_1";

struct WaitingVavor : Instance {
    Handle body;
    void start() override {
        depth = -1115;
        if (difficulty_tier() == tiers::zx) sprite = "spr_vavor_idle_zx";
        step();
    }
    void step() override {
        constexpr Tiers<Sprite> looks = "spr_vavor_idle";
        if (flag(vavors_match) == quest_open && !place->scene.running()) sprite = looks.now();
        if (sprite == "spr_vavor_defeated" || sprite == "spr_vavor_defeated_zx") frame = rate = 0;
        stand_solid(*this, body);
        body->xscale = 2.75;
        body->yscale = 4;  // so large that nobody can stand behind Vavor
    }
    void draw(Painter& paint) const override {
        if (sprite == "spr_vavor_down" || sprite == "spr_vavor_down_zx") paint.sprite("spr_npc_shadow", 0, x - 1, y);
        Instance::draw(paint);
    }
};
const Types types{row<WaitingVavor>("obj_npc_vavor_sidequest_battle")};

constexpr Reward lesson{
    .gifts = {gift::skill(hers::blade_gauntlets)}, .sound = "snd_quenby_skill_obtained", .words = "210000, 941106"};
const OtherRewards paid{lesson};
Script<> one_against_one(Scene& s) {
    co_await beat(10);
    co_await hold([] { return lined_up(vavor->x, vavor->y + 48); });
    camera->follow(vavor.kind);
    co_await next;
    vavor->frame = 0;
    exclaim_high(*vavor);
    co_await s.say("941102 vavor_firedup, 941103 viriv_wink");
    battle_nears();
    co_await next;
    co_await hold(viriv_gone);
    co_await beat(3);
    co_await fought(s);
    co_await beat(4);
    camera->follow(vavor.kind);
    co_await s.say(10, "941104 vavor_mug");
    vavor->pose(difficulty_tier() == tiers::zx ? Sprite("spr_vavor_down_zx") : Sprite("spr_vavor_down"), 0, 0);
    ponder(*vavor);
    co_await s.say(45, "941105 vavor_mug");
    chime(lesson);
    grant(lesson);
    co_await beat();
    talk(words_of(lesson));
    co_await heard(10);
    return_to_room();
    s.end({.flag = vavors_match, .value = quest_done});
}
// clang-format off
constexpr Ambush fights[] = {
    {.kind = "obj_vavor_encounter_1", .plan = {.enemies = {foes::vavor}, .after = &endings::vavor_in_town},
     .script = one_against_one, .figures = {"obj_npc_vavor_sidequest_battle"},
     .begins = Begins::on_touch}};
// clang-format on
const Ambushes here(fights);
}
