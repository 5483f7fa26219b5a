#include "core/audio.h"
#include "core/chapters.h"
#include "core/flags.h"
#include "core/tiers.h"
#include "dialogue/text_box.h"
#include "items/reward.h"
#include "npcs/talker.h"

// The people, soldiers and monsters that the heroine can talk to outside the towns.
namespace {
using namespace flags;

// Monsters are heard before their words are read.
Script<> heard_first(Scene& s, SoundName voice, SoundName recording) {
    co_await beat(4);
    sound(voice, recording);
    co_await says(s, 3, 3);
}
Script<> fire(Scene& s) { return heard_first(s, "snd_fire", "snd_fire"); }
Script<> growl(Scene& s) { return heard_first(s, "snd_monster1", "snd_monster1"); }
Script<> rumble(Scene& s) { return heard_first(s, "snd_murk_noise_2", "snd_growl_grimrock"); }

// The knight Kestrel offers the heroine a bowl of stew until she says yes.
Script<> kestrel(Scene& s) {
    if (flag(knights_gift) != 0) {
        co_await s.say("8423-8424 mug_npc_105, 8425 zorar_happy", 9);
        co_return;
    }
    const int answer =
        co_await s.say("8418 mug_npc_105, 100001>8421 | 100002>8419 spr_dot, 8419 mug_npc_105, 8420 end, 8421 end");
    if (answer != 1) {
        co_await beat();
        co_return;
    }
    co_await beat(3);
    chime({.sound = "snd_quenby_item_obtained"});
    co_await s.say("8422 spr_dot, 8423-8424 mug_npc_105, 8425 zorar_happy");
    flag(knights_gift) = 1;
}

// clang-format off
constexpr Talker people[] = {
    {.kind = "obj_npc_loot_1", .rests = 0, .talks = "8536 viriv_mug, 8537-8538 own"},
    {.kind = "obj_npc_loot_2", .rests = 3, .talks = "8532"},
    {.kind = "obj_npc_loot_3", .rests = 1, .talks = "8533-8535"},
    {.kind = "obj_npc_loot_dizo", .rests_as = "spr_dizo_up",
     .talks = "8526-8527 zorar_curious, 8528-8529 own, 8530 zorar_curious"},
    {.kind = "obj_npc_loot_ravodo", .rests_as = "spr_ravodo_up", .talks = "8523-8525"},
    {.kind = "obj_npc_invasion_1", .rests = as_he_is, .turns = false, .talks = "6266-6267"},
    {.kind = "obj_npc_invasion_2", .idle = animated, .turns = false, .talks = "7128-7129"},
    {.kind = "obj_npc_invasion_3", .idle = animated, .turns = false, .talks = "7132-7135"},
    {.kind = "obj_guard_1", .idle = looks_around, .talks = "9023-9024"},
    {.kind = "obj_guard_2", .idle = looks_around, .talks = "9025-9026"},
    {.kind = "obj_veltrix_npc_47", .idle = looks_around,
     .talks = "10158, 10159 viriv_mug, 10160 viriv_sad, 10161 viriv_wink"},
    {.kind = "obj_moleculoid_ex_npc", .idle = animated,
     .script = fire, .shadow = false, .flips = -1, .talks = "7131"},
    {.kind = "obj_avirell_ex_npc", .idle = animated,
     .script = growl, .shadow = false, .flips = -1, .talks = "2806"},
    {.kind = "obj_grimrock_ex_npc", .idle = animated,
     .script = rumble, .shadow = false, .flips = -1, .talks = "7130"},
    {.kind = "obj_vss_tree", .rests = as_he_is, .solid = false, .turns = false, .shadow = false, .talks = "1996-1999"},
    // No code sets flag 672 so far, so Kit always says text 4780.
    {.kind = "obj_npc_kit", .rests = 3, .talks = {{{.flags = {{672, above(0)}}}, "12264-12265"}, {{}, "4780"}}},
    {.kind = "obj_npc_kestrel", .idle = animated, .script = kestrel, .turns = false, .shadow = false},
    {.kind = "obj_npc_01", .at_once = true, .talks = "388"},
    {.kind = "obj_base", .at_once = true, .talks = "'...' zorar_mug"},
    {.kind = "obj_npc_bathroom_guy", .rests = 2,
     .talks = "9069-9071, 9072 viriv_goof, 9073-9074 own"},
};

// ---- people whose picture depends on the difficulty or changes when they answer

constexpr Talker changing[] = {
    {.kind = "obj_avirell_npc", .idle = animated, .script = growl, .turns = false, .shadow = false,
     .talks = "3665"},
    {.kind = "obj_npc_barrier_facility_soldier_1", .leaves = true, .at_once = true, .talks = "389-390"},
    {.kind = "obj_npc_barrier_facility_soldier_2", .at_once = true,
     .talks = {
        {{.story = below(story::moleculoid_beaten)}, "389-390"}, {{.story = below(story::rift_open)}, "794-795"}, {{},
         "1363-1364"}}},
};
// clang-format on
struct Changing : Townsperson {
    static constexpr Sprite aiming = "spr_soldier_red_gunpose_down";
    void step() override {
        static constexpr Tiers<Sprite> tiers = "spr_avirell_side";
        constexpr int aims = 2;  // at this frame the gun is raised, and the animation stops
        if (is("obj_avirell_npc")) sprite = tiers.now();
        if (sprite == aiming) rate = frame < aims;
        Townsperson::step();
    }
    void answer() override {
        if (sprite == aiming) pose("spr_soldier_red_down", 0, 0);
        Townsperson::answer();
    }
};
const Talkers here(people), others(changing, row<Changing>({}));
}
