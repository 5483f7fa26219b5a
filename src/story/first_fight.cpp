#include "battle/enemies/approach.h"
#include "battle/enemies/names.h"
#include "battle/engine/enemy.h"
#include "core/audio.h"
#include "core/chapters.h"
#include "core/depths.h"
#include "core/settings.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "items/items.h"
#include "overworld/camera.h"
#include "overworld/heroine.h"
#include "runtime/world.h"
#include "scenes/moves.h"
#include "scenes/overlays.h"
#include "scenes/placed.h"
#include "story/chapter_1.h"
#include "story/together.h"

// On the heroine's way into town the first murk appears. She beats it, and hears a voice that nobody else hears.
namespace {
constexpr The<Cover> dim = "obj_dot", dark = "obj_dot2";
constexpr double mark = 382, gate = 580, street = 700, by_the_core = 508;
enum { bee, portal, monitor, core, green, red, other_red, lit_heroine, lit_core, carried };

void stop_her(Scene& s) {
    view_from_her(s);
    stand(*heroine, Facing::down);
    create("obj_dot", 0, 0);
    battle_overlays(true);
}
bool on_her_mark(Scene& s) {
    s.owner->x = heroine->x;
    if (std::fabs(heroine->x - mark) < 1) return true;
    turn(*heroine, heroine->x > mark ? Facing::left : Facing::right);
    heroine->x += heroine->x > mark ? -1 : 1;
    heroine->rate = 1;
    return false;
}
void open_portal(Scene& s) {
    const double x = heroine->x, y = heroine->y - 44;
    announce({.enemies = {foes::hyperbee + difficulty_tier()}}, x, y);
    s[bee] = *first("obj_murk");
    s[portal] = create("obj_wormhole", x, y, depths::behind_people);
    sound("snd_quenby_wormhole_open");
}
void fight(Scene& s) {
    heroine->stop();
    challenge({.enemies = {foes::hyperbee}, .centre = s.owner, .in_place = true, .after = &scene_goes_on});
}
void after_the_fight(Scene& s) {
    game.mode = Mode::frozen;
    keep_playing("mus_vivizavaru");
    view_from_her(s);
    heroine->posing = true;
    look(Facing::up, Facing::up);
}
void soldiers(Scene& s) {
    constexpr struct {
        int who;
        Kind kind;
        double x;
    } three[] = {
        {green, "obj_soldier_01", mark}, {red, "obj_soldier_02", mark + 20}, {other_red, "obj_soldier_03", mark - 20}};
    for (const auto& one : three) s[one.who] = create_on("Objects", one.kind, one.x, street);
}
template <class F>
bool each_soldier(Scene& s, F act) {
    bool all = true;
    for (const int who : {green, red, other_red}) all &= act(*s[who]);
    return all;
}
// Creates a copy of a figure in front of the darkness that covers everything else.
Handle lit(const Instance& who) {
    const Handle copy = create("obj_murk", who.x, who.y, -9990);
    copy->pose(who.sprite, who.frame, 0);
    return copy;
}
// The soldier carries the core before him to the heroine, and holds it out to her.
bool brings_the_core(Scene& s) {
    const Instance& he = *s[red];
    const bool there = walk_down(*s[red], gate);
    s[carried]->x = there ? he.x - 7 : he.x;
    s[carried]->y = there ? he.y - 8 : he.y + 4;
    s[carried]->depth = there ? 1 - he.y : -he.y - 1;
    return there;
}
template <int aside, int above>
void she_holds_it(Scene& s) {
    s[carried]->x = heroine->x + aside;
    s[carried]->y = heroine->y - above;
    s[carried]->depth = -heroine->y - 1;
}
// `keys`: text for a keyboard; `first_pad`: text for a gamepad with shapes. The next text is for one with letters.
void hint_for_buttons(int keys, int first_pad) {
    tell(button_family() == 0 ? keys : first_pad + button_family() - 1, false);
}

// clang-format off
constexpr Row script[] = {
    passing(55, battle_nears),
    hold(60, warning_seen),
    hold(120, [](Scene& s) { return drifts(s, -1 / 32.0, 1); }),
    hold(121, [](Scene& s) { return on_her_mark(s) && viriv_comes_beside(s); }),
    say(160, "'...!' zorar_mug"),
    passing(161, both_exclaim),
    hold(162, [](Scene& s) { return drifts(s, -1 / 32.0, 2); }, open_portal),
    hold(163, [](Scene& s) { return !s[portal] || s[portal]->frame > 4; }),
    hold(184, appeared),
    once(185, [] { add_music("mus_danger_zone"); }),
    hold(186, [](Scene& s) { return drifts(s, 1 / 32.0, 1.5); }),
    once(187, [](Scene& s) { scan(*s[bee], 16); }),
    say(198, "20 viriv_mad"),
    hold(199, scan_closes),
    once(202, [](Scene& s) {
        sound_unless_playing("snd_mission_control_comms");
        // the caller's screen appears to the right of the heroine, in front of the murk
        s[monitor] = create("obj_facemonitor", heroine->x + 40, heroine->y - 6, s[bee]->depth - 1);
    }),
    say(210, "21-24 zorar_yell, 25 zorar_gun, 26 viriv_confident"),
    once(211, [](Scene& s) { s[monitor]->pose("spr_facemonitor_2", 0, 1); }),
    hold(212, [](Scene& s) { return !s[monitor] || s[monitor]->frame >= 6; }, [](Scene& s) { destroy(s[monitor]); }),
    passing(215, [] { set_gain("mus_danger_zone", 0, 60); }),
    once(275, fight),
    hold(276, [] {
        if (dim) dim->leaving = true;
        return !in_battle();
    }, after_the_fight),
    once(277, [](Scene& s) { s[core] = create_on("Objects", "obj_anticore", mark, 502); }),
    say(288, "'@P.@P.@P.' zorar_sad, 27-29, '@P.@P.@P.', 30 zorar_mug"),
    say(289, "31 viriv_shook, 32 zorar_mug, 33 viriv_mug, 34 viriv_happy, 35-36 zorar_sad, 37 zorar_mug, "
             "38 zorar_happy, 39 viriv_happy", [] { look(Facing::left, Facing::right); }),
    say(290, "40 spr_dot"),
    passing(294, [] {
        look(Facing::down, Facing::down);
        both_exclaim();
    }),
    once(300, soldiers),
    hold(301, [](Scene& s) { return each_soldier(s, [](Instance& it) { return walk_up(it, gate); }); }),
    say(310, "41 spr_mug_veltrix_soldier_green, 42 zorar_mug, 43 viriv_heh, 44 spr_mug_veltrix_soldier_green, "
             "45-46 zorar_mug, 47 zorar_curious, 48 spr_mug_veltrix_soldier_red, 49 spr_mug_veltrix_soldier_green, "
             "50-52 spr_mug_veltrix_soldier_red, 53-55 spr_mug_veltrix_soldier_green"),
    once(314, [] { look(Facing::up, Facing::up); }),
    hold(316, [](Scene& s) { return walk_up(*s[red], by_the_core); }, [](Scene& s) { turn(*s[red], Facing::left); }),
    once(320, [](Scene& s) {
        create("obj_dot2", 0, 0);
        s[lit_heroine] = lit(*heroine);
        s[lit_core] = lit(*s[core]);
    }),
    passing(360, [](Scene& s) {
        sound_unless_playing("snd_tavi2");
        create("obj_tavi", s[core]->x, s[core]->y, -9998);
    }),
    passing(420, [] { dark->leaving = true; }),
    say(460, "56 zorar_curious, 57-58 zorar_sad, '(@P.@P.@P.)'"),
    once(462, [](Scene& s) {
        for (const int which : {lit_heroine, lit_core, core}) destroy(s[which]);
        s[carried] = create("obj_anticore_noshadow", s[red]->x, s[red]->y);
    }),
    hold(470, brings_the_core, [](Scene& s) {
        turn(*s[red], Facing::up);
        look(Facing::down, Facing::down);
    }),
    say(474, "59 zorar_yell, 60 zorar_mug, 61-62 spr_mug_veltrix_soldier_red, 63 zorar_mug, "
             "64 spr_mug_veltrix_soldier_red"),
    passing(476, [](Scene& s) { sound_unless_playing("snd_quenby_item_obtained"); she_holds_it<0, 20>(s); }),
    say(478, "65 spr_dot, 66 spr_mug_veltrix_soldier_green"),
    once(480, [](Scene& s) { stock(items::anticore) = 1; destroy(s[carried]); }),
    hold(482, [](Scene& s) { return each_soldier(s, [](Instance& it) { return walk_down(it, street); }); },
         [](Scene& s) { each_soldier(s, [](Instance& it) { destroy(it); return true; }); }),
    say(486, "67 zorar_happy, 68 viriv_happy", [] { look(Facing::left, Facing::right); }),
    passing(488, [] { sound_unless_playing("snd_banner"); }),
    passing(490, [] { hint_for_buttons(69, 2544); }),  // how to talk and go back
    passing(495, [] { hint_for_buttons(70, 2546); }),  // how to open the menu
    once(500, [](Scene& s) {
        return_to_room();
        s.end({.objective = 1});
    }),
};
constexpr Cue her_first_core[] = {{63, she_holds_it<14, -6>}};
constexpr PlacedScene scenes[] = {
    {.kind = "obj_cutsc_ch1_2", .script = script, .when = {.story = story::awake, .y = from(550)},
     .begins = Begins::by_itself, .story = story::up_and_about, .first = stop_her, .cues = her_first_core},
};
// clang-format on
const PlacedScenes here(scenes);

struct Light : Instance {  // a flash at the place from which a voice comes; only the heroine hears it
    void start() override { xscale = yscale = alpha = 0.5; }
    void step() override {
        if (frame >= 8) destroy(*this);
    }
};
const Types types{row<Light>("obj_tavi")};
}
