#include "core/audio.h"
#include "core/chapters.h"
#include "core/depths.h"
#include "core/flags.h"
#include "dialogue/text_box.h"
#include "overworld/camera.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "runtime/world.h"
#include "scenes/overlays.h"
#include "scenes/placed.h"
#include "scenes/runner.h"
#include "story/chapter_1.h"
#include "story/scenes.h"

// In the phantom realm, beyond the rift, the heroine is alone and finds the market of her own town upside down.
namespace {
constexpr The<> sleeper = "obj_actor", lantern = "prop_lantern_dead";
enum { light };

void it_answers(Scene& s) {  // the lantern goes out, and the realm's music begins
    if (!s[light]) return;
    destroy(s[light]);
    stop("mus_phantom_realm");
    music_comes_back(1);
}
// a dead lantern burns while the heroine speaks, until her own voice answers from the radio
void lantern_listens(Scene& s) {
    constexpr int speaks = 20, calls = 50;
    if (s.clock > calls || (s.clock == calls && text_box && text_box->page > 0)) return it_answers(s);
    if (s.clock < speaks || s.clock >= calls || s[light]) return;
    s[light] = create("obj_particle_on_npc", lantern->x, lantern->y, depths::overhead);
    s[light]->pose("spr_lantern_wakes", 0, 1);
    s[light]->visible = exists(lantern.kind);
}

bool gets_up() {
    if (sleeper->rate == 0 && sleeper->frame == 0) sleeper->rate = 1;
    return sleeper->frame >= 20;
}
// clang-format off
constexpr Row awakening[] = {
    hold(0, [] { return !exists("obj_slowfade"); }),
    hold(5, gets_up, [] {
        destroy(*sleeper);
        stand(*heroine, Facing::right);
        heroine->visible = true;
    }),
    say(20, "993 zorar_hurt, 994-999 zorar_curious"),
    once(25, [] { turn(*heroine, Facing::down); sound("snd_mission_control_comms"); }),
    once(45, [] { exclaim_high(*heroine); }),
    say(50, "1000-1002 zorar_yell"),
    passing(55, [] { sound_unless_playing("snd_banner"); }),
    say(60, "1366 spr_dot"),
    passing(62, [] {
        music_comes_back();
        dusk_ends();
    }),
    ends(65, {.flag = flags::left_alone}),
};
// clang-format on

// ---- behind the next door Viriv comes flying to the heroine

template <int side>
void from_afar() {
    heroine->posing = true;
    stand(*heroine, side > 0 ? Facing::right : Facing::left);
    viriv_follower->x = side > 0 ? view.x + view.width + 16 : view.x - 16;  // just outside the picture
    viriv_follower->y = heroine->y;
    viriv_follower->xscale = 1;
    viriv_follower->visible = true;
    turn(*viriv_follower, side > 0 ? Facing::left : Facing::right);
    exclaim_high(*heroine);
}
template <int side>
bool at_her_side() {
    if (!viriv_follower) return true;
    const double beside = heroine->x + 22 * side;
    return (viriv_follower->x = step_to(viriv_follower->x, beside, 2.5)) == beside;
}
void together_again(Scene& s) {
    heroine->posing = false;
    regroup();
    constexpr int no_longer = 2;  // value of the flag left_alone
    s.end({.objective = 14, .flag = flags::left_alone, .value = no_longer});
}
// clang-format off
constexpr Row found[] = {
    once(10, from_afar<1>),
    hold(30, at_her_side<1>),
    say(40, "1021-1022 viriv_shook, 1023 viriv_hmph, 1380 viriv_mug"),
    once(45, together_again),
};
constexpr Row found_at_home[] = {
    once(10, from_afar<-1>),
    hold(30, at_her_side<-1>),
    say(40, "1021-1022 viriv_shook, 1023 viriv_hmph, 921500 viriv_mug"),
    once(45, together_again),
};
const Scenes scenes_here{{scenes::viriv_finds_her, found}, {scenes::viriv_finds_her_at_home, found_at_home}};

// ---- a murk streaks past the heroine

struct Streak {
    double x, y, down, xscale, yscale, angle;
};
constexpr Streak up{300, 500, -10, -1, 1, 45}, down{600, 80, 10, 1, -1, 135};
template <const Streak& one>
bool streaks(Scene& s) {
    Handle& murk = s[0];
    if (!murk) {
        murk = create("obj_murk_dash_left", one.x, one.y, -9991);
        murk->xscale = one.xscale; murk->yscale = one.yscale; murk->angle = one.angle;
        sound("snd_murk_noise_1");
        shake();
    }
    murk->x += 10; murk->y += one.down;
    return s.waited(40);
}
void past(Scene& s) {
    destroy(s[0]);
    s.end();
}
constexpr Row upwards[] = {once(5, [] { sound("snd_ambience_2"); }), hold(11, streaks<up>, past)};
constexpr Row downwards[] = {once(5, [] { sound("snd_ambience_2"); }), hold(11, streaks<down>, past)};

constexpr PlacedScene scenes[] = {
    {.kind = "obj_cutsc_ch1_19", .script = awakening, .when = {.story = story::in_the_realm},
     .begins = Begins::by_itself, .story = story::awake_in_the_realm,
     .first = [](Scene&) {
         heroine->visible = false;
         music_steps_back(1);
         dusk_falls();
     }, .always = lantern_listens},
    {.kind = "obj_murk_dash_upright", .script = upwards, .when = {.story = story::viriv_near},
     .begins = Begins::on_touch, .story = 25},
    {.kind = "obj_murk_dash_downright", .script = downwards, .when = {.story = 25}, .begins = Begins::on_touch,
     .story = story::murks_passed},
};
// clang-format on
const PlacedScenes here(scenes);
}
