#include "core/audio.h"
#include "core/chapters.h"
#include "core/depths.h"
#include "core/effects.h"
#include "core/state.h"
#include "overworld/banner.h"
#include "overworld/camera.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "painting/paint.h"
#include "runtime/world.h"
#include "scenes/moves.h"
#include "scenes/overlays.h"
#include "scenes/placed.h"

// The first minutes of a new game: the title of chapter one, the heroine's terrace in the morning, and Viriv, who
// arrives there.
namespace {
enum { sleeper, viriv, shadow };
constexpr double beside_her = 48;

void wake_up_slowly(Scene& s) {
    game.camera_speed = 1;
    banner->phase = Banner::idle;
    chapter_banner->chapter = 1;
    s.owner->x = 1250;
    s.owner->y = 436;
    camera->follow(s.owner);
    stand(*heroine, Facing::right);
    hide({"obj_char_player"});
    s[sleeper] = create("obj_zorar_eyes_closed", heroine->x, heroine->y, heroine->depth - 5);
    s[sleeper]->pose("spr_zorar_getup", 0, 0);
    music_mode = MusicMode::scene;
    keep_playing("mus_the_journey_begins");
}
bool viriv_floats_in(Scene& s) {  // 1 px a frame, until Viriv is 48 px from the heroine
    if (s[viriv]->x >= heroine->x - beside_her) return true;
    ++s[viriv]->x;
    ++s[shadow]->x;
    return false;
}
void together(Scene& s) {
    camera->follow("obj_char_player");
    destroy(s[viriv]);
    destroy(s[shadow]);
    game.viriv_here = true;
    call_followers();
    music_mode = MusicMode::room;
    game.camera_speed = 0.25;
    banner->show();
    s.end();
}

// clang-format off
constexpr Row opening[] = {
    // the view flies over the roofs and the pier to the heroine
    hold(120, [](Scene& s) { return (s.owner->hspeed -= 1 / 64.0) <= -4.5; }),
    once(121, [](Scene& s) { s.owner->hspeed = 0; }),
    // the heroine gets up now, and stands when she says her first words
    passing(274, [](Scene& s) { s[sleeper]->rate = 1; }),
    say(360, "1-6 zorar_mug, 7 zorar_sad, 8-10 zorar_mug", [](Scene& s) {
        destroy(s[sleeper]);
        show({"obj_char_player"});
    }),
    once(361, [](Scene& s) {
        set_gain("mus_the_journey_begins", 0, 60);
        const double x = s.owner->x + 64, y = s.owner->y - 64;
        constexpr Sprite star = "spr_shooting_star";
        if (!info(star).own) appears("spr_star_trail", x, y, s.owner->depth + 1);
        effect(star, x, y, {.depth = s.owner->depth, .rate = 0.25});
    }),
    say(420, "11 spr_dot", [] { stop("mus_the_journey_begins"); }),
    hold(421, [](Scene& s) {
        shows<Tale::nothing>();
        keep_playing("mus_vivizavaru");
        if (!exists("obj_exclamation")) create("obj_exclamation", heroine->x, heroine->y - 40, depths::bubbles);
        turn(*heroine, Facing::left);
        if (!s[viriv]) {
            const double x = s.owner->x - 192, y = s.owner->y;
            s[shadow] = create_on("Objects", "obj_actor", x, y);
            s[shadow]->pose("spr_shadow_float", 0, 0.125);
            s[viriv] = create_on("Objects", "obj_actor", x, y);
            s[viriv]->pose("spr_viriv_right", 0, 0.125);
            s[viriv]->depth = heroine->depth + 0.1;  // in the end she floats behind the heroine
        }
        if (!viriv_floats_in(s)) s.owner->hspeed -= 1 / 12.0;
        return s.owner->x <= heroine->x + std::fabs(s.owner->hspeed * 4);
    }),
    hold(422, [](Scene& s) {
        s.owner->hspeed = 0;
        return viriv_floats_in(s);
    }),
    say(480, "12 viriv_happy, 13 zorar_happy, 14 viriv_mug, 15 zorar_curious, 16 zorar_happy, "
             "17 viriv_mug, 18 viriv_happy, 19 viriv_confident"),
    hold(485, [](Scene& s) {
        s.owner->x = glide(s.owner->x, heroine->x, 0.1);
        s.owner->y = glide(s.owner->y, heroine->y, 0.1);
        ++s[viriv]->x;
        ++s[shadow]->x;
        return s[viriv]->x >= heroine->x;
    }, together),
};
constexpr PlacedScene scenes[] = {
    {.kind = "obj_cutsc_ch1_1", .script = opening, .when = {.story = 0},
     .begins = Begins::by_itself, .story = story::awake, .first = wake_up_slowly, .clock = -60},
};
// clang-format on
const PlacedScenes here(scenes);

struct Sleeper : Instance {
    void draw(Painter& paint) const override {
        paint.sprite("spr_npc_shadow", 0, x, y);
        Instance::draw(paint);
    }
};
const Types types{row<Sleeper>("obj_zorar_eyes_closed")};
}
