#include "core/audio.h"
#include "core/chapters.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "overworld/camera.h"
#include "shops/talks.h"

// What the traders in Silica sell. One of them also repairs the pod in which the party flies.
namespace {
using namespace gift;
using namespace items;
constexpr int under_repair = 92;  // value of game.story while the mechanic repairs the pod
Script<> mechanic(Scene& s) {
    if (game.story == story::pod_to_repair) game.story = under_repair;
    if (game.story != under_repair) {
        co_await trades(s);
        co_return;
    }
    co_await s.say(3,
                   "5056 dereze_mug, 5057 mug_npc_11, 5058 dereze_mug, 5059 zorar_happy, 5060-5061 mug_npc_11, "
                   "5062 dereze_mug, 5063-5064 mug_npc_11, 5065 dereze_happy",
                   7);
    s.owner->visible = false;  // the door of his stall is shut
    camera->cut();
    co_await s.say(31, "5066 zorar_curious, 5067-5068 dereze_mug", 60);
    sound("snd_notice");
    s.owner->visible = true;
    co_await s.say(
        "5069-5070 mug_npc_11, 5071 zorar_curious, 5072 mug_npc_11, 5073 dereze_mug, 5074 mug_npc_11, "
        "5075 dereze_happy");
    sound("snd_quenby_skill_obtained");
    co_await s.say("5076 spr_dot", 61);
    co_await s.say("5077-5078 mug_npc_11, 5079 dereze_mug, 5080 viriv_wink");
    rests(s);
    s.end({.story = story::pod_repaired, .objective = 37});
}

// clang-format off
// Goods, price and, if they are sold only once, the flag that remembers it. Support skills and ship parts are also
// sold only once, but need no such flag.
constexpr Shop shops[] = {
    {.who = {.kind = "obj_merchant_silica", .rests = 0, .talks = merchant},
     .town = Heart::brown,
     .wares = {{{item(hyper_energ), 1200}, {item(revival_fluid), 2500}, {item(shield_booster), 6500, 335},
                {item(sour_candy), 650}}}},
    {.who = {.kind = "obj_neural_link_trader_silica", .rests = 0, .talks = skill_trader},
     .town = Heart::brown, .panel = &skill_cards,
     .wares = {{{support_skill(cards::jackpot), 6500},
                {.gives = skill(hers::astro_kick), .price = 7500, .once = 332, .level = 30},
                {.gives = skill(his::spirit_axe), .price = 8250, .once = 333, .level = 35},
                {.gives = skill(his::astral_aura), .price = 8250, .once = 334, .level = 35}}}},
    {.who = {.kind = "obj_astrotech_trader_silica", .rests = 0,
             .script = mechanic,
             .talks = "4842-4843, 631>650 | 632>4844 | 633>647, 4844 viriv_mug, 4845 own end, 647 end, 650 end"},
     .town = Heart::brown, .pays = Gift::astrotech, .panel = &part_showcase,
     .wares = {{{ship_part(347), 360}, {ship_part(357), 360}, {ship_part(367), 180}, {item(hp_booster), 240, 336}}}},
    {.who = {.kind = "obj_npc_silica_13_astrotech_trader", .rests = 0, .talks = "8135-8141"},
     .town = Heart::blue,  // this trader is from the station, so the station's hearts lower his prices
     .pays = Gift::astrotech, .panel = &part_showcase,
     .wares = {{{ship_part(350), 400}, {ship_part(360), 500}, {ship_part(382), 350}, {ship_part(358), 600}}}},
};
// clang-format on
const Shops here(shops);
}
