#include "battle/start.h"
#include "core/audio.h"
#include "core/chapters.h"
#include "overworld/camera.h"
#include "overworld/heroine.h"
#include "runtime/maths.h"
#include "runtime/world.h"
#include "scenes/actors.h"
#include "scenes/overlays.h"
#include "scenes/placed.h"
#include "story/chapter_1.h"
#include "story/together.h"

// Two scenes of chapter one: the heroine and Viriv find a wrecked hovercraft, and later hear a death cry behind the
// west lift.
namespace {
constexpr The<> wreck = "obj_hovercraft";
// Moves the view up to the wreck (way = -1) or back down to the heroine (way = 1), wherever she stands on the steps.
template <int way>
bool view_drifts(Scene& s) {
    s.owner->x = glide(s.owner->x, way < 0 ? wreck->x : heroine->x, 0.05);
    return drifts(s, way / 32.0, 4);
}
// clang-format off
constexpr Row the_wreck[] = {
    passing(9, [] { ponder(*heroine); }),
    say(69, "111 zorar_hurt, '@P.@P.@P.', 112, 113 viriv_shook, 114 viriv_mad"),
    once(72, [] { look(Facing::up, Facing::up); }),
    passing(75, [] { exclaim_high(*heroine); }),
    hold(80, view_drifts<-1>),
    say_unseen(96, "115 viriv_shook, 111 zorar_hurt, 116, 117 viriv_shook, 118 zorar_hurt, 119 viriv_sad, "
                   "'...' zorar_sad, 120 zorar_mug, 121 viriv_mug"),
    hold(100, view_drifts<1>),
    say(103, "122-123 zorar_yell, 124 zorar_gun"),
    passing(106, [](Scene& s) {
        back_to_her();
        s.end({.story = story::wreck_seen, .objective = 6});
    }),
};
constexpr Row a_cry[] = {
    once(55, [] {
        sound("snd_death");
        create("obj_dot4", 0, 0);
        battle_overlays(true);
    }),
    once(110, [] { exclaim_high(*heroine); }),
    say(116, "'...!' zorar_mug"),
    once(125, [] { battle_overlays(false); }),
    ends(130),
};
constexpr PlacedScene scenes[] = {
    {.kind = "obj_cutsc_ch1_6_7", .script = the_wreck, .when = {.story = story::murks_in_town},
     .begins = Begins::on_touch, .story = story::wreck_in_sight,
     .first = [](Scene& s) { view_from_her(s); stand(*heroine, Facing::left); }},
    {.kind = "obj_cutsc_ch1_8_9", .script = a_cry, .when = {.story = story::mett_met}, .begins = Begins::on_touch,
     .story = story::cry_heard, .first = [](Scene&) { stand(*heroine, Facing::up); }},
};
// clang-format on
const KeepsHead mett{"obj_mett"}, his_ship{wreck.kind};
const PlacedScenes here(scenes);
}
