#include "story/dark_copernicus.h"

#include "battle/enemies/approach.h"
#include "battle/enemies/names.h"
#include "core/audio.h"
#include "core/chapters.h"
#include "core/depths.h"
#include "core/flags.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "doors/gate.h"
#include "overworld/camera.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "painting/paint.h"
#include "runtime/world.h"
#include "scenes/actors.h"
#include "scenes/moves.h"
#include "scenes/overlays.h"
#include "scenes/placed.h"
#include "scenes/runner.h"
#include "story/chapter_2.h"
#include "story/scenes.h"
#include "story/together.h"

// Copernicus has lost its light. The heroine repairs four relays there. When murks appear, the Murk Slayer beats them
// before she can.
namespace {
constexpr double apart = 24;
constexpr int avenue_seen = 146;  // flag: the heroine has seen the avenue on which the Murk Slayer fights

// ---- arrival in the dark town, and Ravodo's call

constexpr The<> mark = "camera_target_1";
void look_at_the_town(Scene&) {
    game.camera_speed = 1;
    camera->follow(mark.kind);
}
void stand_in_the_dark(Scene&) {
    heroine->posing = true;
    stand(*heroine, Facing::left);
    viriv_beside(apart);
    turn(*viriv_follower, Facing::left);
}
void ravodo_calls() {
    sound("snd_mission_control_comms");
    create("obj_facemonitor_ravodo", heroine->x, heroine->y + 34);
}
// clang-format off
constexpr Row dark_town[] = {
    hold(15, [] { return !mark || ++mark->x >= heroine->x; }),
    once(45, [] { exclaim(*heroine); }),
    say(60, "2683 zorar_gun, 2684 viriv_shook, 2685 viriv_yell, 2686 zorar_gun, 2687 spr_dot"),
    once(65, ravodo_calls),
    say(130, "2688 ravodo_mug, 2689 zorar_yell, 2692 ravodo_mug, 2690, 2693 zorar_curious"),
    once(135, [](Scene& s) { camera->follow(s.owner); destroy_all("obj_facemonitor_ravodo"); }),
    say_unseen(140, "2694 ravodo_mug, 2695-2696 zorar_yell, 2697-2705 ravodo_mug, 2706 zorar_gun"),
    once(145, [] { camera->follow("obj_char_player"); }),
    say(150, "2707 zorar_yell, 2708 viriv_confident"),
    once(155, [](Scene& s) { stay_beside(); s.end({.story = story::relays_to_repair, .objective = 20}); }),
};
// clang-format on

// ---- three murks appear on the avenue, and the Murk Slayer beats them at once

enum { slayer, cores };
// The murks rise 72 px below the heroine, where the avenue is wide. Nearer to her they would stand in walls.
void murks_rise(Scene& s) {
    const double street = heroine->y + 72;
    s.owner->y = street - 28;
    game.camera_speed = 0.1;
    camera->follow(s.owner);
    announce({.enemies = {ex(foes::hyperbee), ex(foes::grimrock), ex(foes::moleculoid)}}, s.owner->x, street);
    arrive("obj_wormhole");
}
void he_was_faster(Scene& s) {
    destroy_all("obj_murk");
    s[slayer] = create_on("Objects", "obj_actor", s.owner->x, s.owner->y + 28);
    s[slayer]->depth = -s[slayer]->y;
    s[slayer]->pose("spr_murkslayer_hold_anticore", 0, 1);
    for (int i = 0; i < 3; ++i) {
        s[cores + i] = create("obj_anticore_noshadow", s[slayer]->x - 42 + 24 * i, s[slayer]->y - 38 - 6 * (i == 1));
        s[cores + i]->depth = s[slayer]->depth - 1;
    }
}
bool he_flies_off(Scene& s) {
    if (s.wait++ == 0) sound("snd_appear_another");
    for (int who = slayer; who <= cores + 2; ++who) {
        s[who]->x -= 4;
        s[who]->y -= 1;
    }
    return s.wait > 60;
}
// clang-format off
constexpr Row avenue[] = {
    once(5, [] { exclaim(*heroine); }),
    hold(10, comes_beside, [] { turn(*heroine, Facing::down); turn(*viriv_follower, Facing::down); }),
    once(30, murks_rise),
    hold(35, appeared),
    say(60, "922001 zorar_gun"),
    once(65, [] { sound("snd_comet"); create("obj_dot11", 0, 0); }),
    passing(68, he_was_faster),  // while the screen is black
    say(130, "922002-922003 murkslayer_mug"),
    hold(135, he_flies_off, [](Scene& s) { for (int who = slayer; who <= cores + 2; ++who) destroy(s[who]); }),
    say(150, "922004 viriv_shook, 922005 zorar_pout"),
    once(155, [](Scene& s) {
        camera->back_to_her();
        stay_beside();
        s.end({.flag = avenue_seen});
    }),
};

constexpr PlacedScene scenes[] = {
    {.kind = "obj_cutsc_ch2_9", .script = dark_town, .when = {.story = story::copernicus_dark},
     .begins = Begins::by_itself,
     .first = look_at_the_town, .always = stand_in_the_dark},
    {.kind = "obj_roadblock_13", .script = avenue,
     .when = {.story = story::relays_to_repair, .flags = {{avenue_seen, 0}}}, .begins = Begins::on_touch}};
// clang-format on
const PlacedScenes here(scenes);

// ---- the arch, where the Murk Slayer lets nobody in until the lamps burn again

constexpr Row arch[] = {say(6, "922010 viriv_yell, 922011-922012 murkslayer_mug"), back_off(21)};
constexpr GateRow gates[] = {{.kind = "obj_roadblock_story_45",
                              .scene = arch,
                              .shut = [](const Instance&) { return true; },
                              .facing = Facing::left}};
const Gates gates_here(gates);
constexpr ActorRow cast[] = {{.kind = "obj_murkslayer_story_45", .rate = 1}};
const Actors actors(cast);

// ---- each time a relay is repaired, Viriv tells the heroine about it

constexpr int relays_told = 183;  // flag: the number of repaired relays that Viriv has already talked about
constexpr The<> masked_man = "obj_murk_spot_vs_boss_copernicus";
int relays() {
    int repaired = 0;
    for (int relay = 0; relay < 4; ++relay) repaired += flag(flags::first_relay + relay) == 1;
    return repaired;
}
struct Dusk : Instance {  // darkens the whole town; each repaired relay takes some of the darkness away
    void start() override { depth = depths::dusk; }
    void draw(Painter& paint) const override {
        if (in_battle()) return;
        paint.rectangle(view.x, view.y, view.width, view.height, 0x30100c, 0.45 - 0.09 * relays());
        // Ravodo's screen shines through the dusk
        if (const Instance* screen = first("obj_facemonitor_ravodo")) paint.instance(*screen);
    }
};
const Types types{row<Dusk>("obj_copernicus_dusk")};

void tell_of_it() {
    constexpr Pages tales[] = {"922020 viriv_goof, 922021 zorar_heh", "922022 viriv_confident, 922023 zorar_happy",
                               "922024 viriv_wink, 922025 zorar_happy", "922026 viriv_happy, 922027 zorar_mug"};
    talk(tales[relays() - 1]);
}
Script<> up_again(Scene& s) {
    co_await beat(65);
    co_await hold(comes_beside);
    co_await beat(15);
    tell_of_it();
    co_await heard();
    if (relays() == 4) {
        co_await beat(2);
        mark_view();
        co_await next;
        co_await hold([] { return view_slid(*masked_man); });
        co_await next;
        talk("922028 zorar_gun");
        text_box->unseen = true;
        co_await heard(1);
        co_await hold([] { return view_back(); });
        sound_unless_playing("snd_banner");
        co_await s.say(2, "922029 spr_dot");
    }
    stay_beside();
    s.end({.flag = relays_told, .value = double(relays())});
}
const Scenes scenes_here{{scenes::relay_works_again, up_again}};
}
bool relay_to_tell_of() { return relays() > flag(relays_told); }
