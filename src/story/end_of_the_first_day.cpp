#include "core/audio.h"
#include "core/chapters.h"
#include "core/effects.h"
#include "core/input.h"
#include "core/state.h"
#include "overworld/camera.h"
#include "overworld/heroine.h"
#include "painting/paint.h"
#include "runtime/world.h"
#include "scenes/moves.h"
#include "scenes/overlays.h"
#include "scenes/placed.h"

// The end of chapter one: at the pier Viriv asks whether the heroine is fit to go on. A ship takes both along and flies
// off, the logo appears, and the story goes on in the station.
namespace {
constexpr The<> closing_view = "obj_credits";
constexpr double top = 90, back = 618;

void look_up() {
    destroy_all("obj_indicator_02");  // the arrow that has led the heroine to the pier
    create(closing_view.kind, heroine->x, heroine->y, depths::foremost_effects);
    constexpr double before_the_sky = 9900;  // the room's own sky, which is lit otherwise
    if (exists("obj_vivizavaru_parallax"))   // not over the sky of an owner's map or tiles
        create("obj_particle", heroine->x, 0, before_the_sky)->pose("spr_evening_sky", 0, 0);
    camera->follow(closing_view.kind);
    battle_nears();
}
bool sky_seen() {
    if (!closing_view || closing_view->y <= top) return true;
    --closing_view->y;
    --camera->y;
    return false;
}
Script<> take_off(Scene& s) {
    const int answer = co_await s.say(6, "87 viriv_mug, 100001 | 100002 spr_dot", 4);
    if (answer == 1) {
        co_await beat(21);
        look_up();
        co_await beat(10);
        co_await hold(sky_seen);
        jingle("mus_slow_stride");
        co_await beat(100);
        game.suit_on = false;
    }
    co_await next;
    co_await hold([] { return walk_down(*heroine, back); });
    s.end({.frozen = answer == 1});
}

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
bool logo(Scene& s, double cover) { return (s.owner->alpha = step_to(s.owner->alpha, cover, 0.01)) == cover; }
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
bool asks_for_a_button = false;  // an arrow blinks below the logo
void draw_logo(Painter& paint, const Instance& mark) {
    if (mark.sprite) paint.sprite(mark.sprite, 0, 160, 90, {.xscale = 0.5, .yscale = 0.5, .alpha = mark.alpha});
    if (asks_for_a_button) paint.sprite("spr_textbox_next", 0, 160, 160 + frames_run() / 20 % 2);
}
Script<> closing(Scene& s) {
    asks_for_a_button = false;
    co_await hold([&] { return s.owner->y <= top; });
    takes_off(s);
    co_await hold([&] { return flies_away(s); });
    is_gone(s);
    co_await hold([&] { return logo(s, 1); });
    co_await beat(175);
    asks_for_a_button = true;
    co_await hold([] { return input.pressed(Button::a) || input.pressed(Button::b); });
    asks_for_a_button = false;
    co_await hold([&] { return logo(s, 0); });
    co_await beat(3);
    drop_curtain();
    co_await beat();
    co_await hold(curtain_down);
    to_the_station(s);
}
// clang-format off
constexpr PlacedScene scenes[] = {
    {.kind = "obj_cutsc_ch1_4", .script = take_off, .when = {.story = story::chronos_beaten},
     .begins = Begins::on_touch},
    {.kind = "obj_credits", .script = closing, .when = {.story = story::chronos_beaten}, .begins = Begins::by_itself,
     .over_all = draw_logo},
};
// clang-format on
const PlacedScenes here(scenes);
}
