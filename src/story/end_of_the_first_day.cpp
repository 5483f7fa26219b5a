#include "core/audio.h"
#include "core/input.h"
#include "core/state.h"
#include "dialogue/moves.h"
#include "dialogue/overlays.h"
#include "dialogue/placed.h"
#include "overworld/camera.h"
#include "runtime/paint.h"
#include "runtime/world.h"

// A ship leaves the pier and gets small; the logo; then the station. Whoever asks her at the pier lifts the view.
namespace {
enum { ship };

void takes_off(Scene& s) { s[ship] = create("obj_ship_4", s.owner->x, s.owner->y + 160, -500); }
bool flies_away(Scene& s) {
    Instance& it = *s[ship];
    it.x -= 1, it.y -= 1.6, it.angle += 0.08;
    return (it.xscale = it.yscale = step_to(it.xscale, 0, 0.01)) == 0;
}
void is_gone(Scene& s) {
    Instance& last = *create("obj_particle", s[ship]->x, s[ship]->y, s.owner->depth);
    last.pose("explosion_06", 0, 1);
    last.xscale = last.yscale = 0.5;
    destroy(s[ship]);
    s.owner->pose("spr_logo_full", 0, 0);
    s.owner->alpha = 0;
}
template <int cover>
bool logo(Scene& s) {
    return (s.owner->alpha = step_to(s.owner->alpha, cover, 0.01)) == cover;
}
void to_the_station(Scene& s) {
    s.end({.frozen = true});
    camera->follow("obj_char_player");
    chapter_banner->chapter = 2;
    warp({.room = "rm_19_vss_mission_control", .x = 220, .y = 200, .walk_layer = 1, .room_music = true, .replaces = true});
}
// clang-format off
constexpr Row closing[] = {
    hold(1, [](Scene& s) { return s.owner->y <= 90; }, takes_off),
    hold(3, flies_away, is_gone),
    hold(5, logo<1>),
    hold(180, [] { return input.pressed(Button::a) || input.pressed(Button::b); }),
    hold(181, logo<0>),
    once(184, drop_curtain),
    hold(189, curtain_down, to_the_station),
};
constexpr PlacedScene scenes[] = {
    {.kind = "obj_credits", .script = closing, .when = {.story = 28}, .begins = Begins::by_itself,
     .over_all = [](Painter& paint, const Instance& mark) {
         if (mark.sprite) paint.sprite(mark.sprite, 0, 160, 90, {.xscale = 0.5, .yscale = 0.5, .alpha = mark.alpha});
     }},
};
// clang-format on
const PlacedScenes here(scenes);
}
