#include "core/audio.h"
#include "core/chapters.h"
#include "core/effects.h"
#include "core/input.h"
#include "core/state.h"
#include "overworld/camera.h"
#include "overworld/heroine.h"
#include "runtime/paint.h"
#include "runtime/world.h"
#include "scenes/moves.h"
#include "scenes/overlays.h"
#include "scenes/placed.h"

// The end of chapter one: at the pier Viriv asks whether the heroine is fit to go on. A ship takes both along and flies
// off, the logo appears, and the story goes on in the station.
namespace {
constexpr The<> closing_view = "obj_credits";
constexpr double top = 90, back = 618;

void answered(Scene& s) { s.jump(agreed() ? 1980 : 900); }
void look_up(Scene&) {
    destroy_all("obj_indicator_02");  // the arrow that has led the heroine to the pier
    create(closing_view.kind, heroine->x, heroine->y, depths::foremost_effects);
    camera->follow(closing_view.kind);
    battle_nears();
}
bool sky_seen() {
    if (!closing_view || closing_view->y <= top) return true;
    --closing_view->y;
    --camera->y;
    return false;
}
// clang-format off
constexpr Row take_off[] = {
    say(6, "87 viriv_mug, 100001 | 100002 spr_dot"),
    once(10, answered),
    // the player does not want to leave yet: the heroine walks back
    hold(900, [] { return walk_down(*heroine, back); }, [](Scene& s) { s.end(); }),
    once(2000, look_up),
    hold(2010, sky_seen, [] { jingle("mus_slow_stride"); }),
    once(2110, [] { game.suit_on = false; }),
    hold(2111, [] { return walk_down(*heroine, back); }, [](Scene& s) { s.end({.frozen = true}); }),
};
// clang-format on

enum { ship };

void takes_off(Scene& s) { s[ship] = create("obj_ship_4", s.owner->x, s.owner->y + 160, -500); }
bool flies_away(Scene& s) {
    Instance& it = *s[ship];
    it.x -= 1;
    it.y -= 1.6;
    it.angle += 0.08;
    return (it.xscale = it.yscale = step_to(it.xscale, 0, 0.01)) == 0;
}
void is_gone(Scene& s) {
    effect("explosion_06", s[ship]->x, s[ship]->y, {.depth = s.owner->depth, .scale = 0.5});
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
    warp({.room = "rm_19_vss_mission_control",
          .x = 220,
          .y = 200,
          .walk_layer = walk_layers::ground,
          .room_music = true,
          .replaces = true});
}
constexpr int waits = 180;  // time of the row in which the scene shows the logo and waits for a button
void draw_logo(Painter& paint, const Instance& mark) {
    if (mark.sprite) paint.sprite(mark.sprite, 0, 160, 90, {.xscale = 0.5, .yscale = 0.5, .alpha = mark.alpha});
    if (static_cast<const SceneHere&>(mark).scene.clock == waits)
        paint.sprite("spr_textbox_next", 0, 160, 160 + frames_run() / 20 % 2);
}
// clang-format off
constexpr Row closing[] = {
    hold(1, [](Scene& s) { return s.owner->y <= top; }, [](Scene& s) { takes_off(s); s.cut(3); }),
    hold(3, flies_away, [](Scene& s) { is_gone(s); s.cut(5); }),
    hold(5, logo<1>),
    hold(waits, [] { return input.pressed(Button::a) || input.pressed(Button::b); }, [](Scene& s) { s.cut(181); }),
    hold(181, logo<0>),
    once(184, drop_curtain),
    hold(189, curtain_down, to_the_station),
};
constexpr PlacedScene scenes[] = {
    {.kind = "obj_cutsc_ch1_4", .script = take_off, .when = {.story = story::chronos_beaten},
     .begins = Begins::on_touch},
    {.kind = "obj_credits", .script = closing, .when = {.story = story::chronos_beaten}, .begins = Begins::by_itself,
     .over_all = draw_logo},
};
// clang-format on
const PlacedScenes here(scenes);
}
