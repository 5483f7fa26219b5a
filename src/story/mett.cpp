#include <algorithm>

#include "core/audio.h"
#include "core/chapters.h"
#include "core/depths.h"
#include "core/effects.h"
#include "core/flags.h"
#include "core/state.h"
#include "items/items.h"
#include "npcs/talker.h"
#include "overworld/camera.h"
#include "overworld/figure.h"
#include "overworld/followers.h"
#include "overworld/hearts.h"
#include "overworld/heroine.h"
#include "overworld/suit.h"
#include "painting/paint.h"
#include "scenes/moves.h"
#include "scenes/overlays.h"
#include "scenes/runner.h"
#include "story/chapter_1.h"

// Mett and his hovercraft, which cannot fly yet. He tells the heroine about murks, soldiers and a masked man.
namespace {
constexpr The<> red_soldier = "obj_soldier_04", other_soldier = "obj_soldier_05";
constexpr Kind sealed = "obj_bm_moleculoid_sealed",
               guards[] = {"obj_npc_barrier_facility_soldier_1", "obj_npc_barrier_facility_soldier_2"};
constexpr int startled = 5, waving = 6;
enum { second };

struct Hovercraft : Instance {
    static constexpr double sky = 200;  // the y at which the rising hovercraft has left the picture
    bool hovers = false;
    int bob = 0;
    void start() override {
        depth = depths::lying;
        if (game.story == story::ship_mended && flag(flags::parts_brought) == 1)
            pose("spr_hovercraft_mondralpanel", 0, 0);
    }
    void step() override {
        if (!hovers) return;
        bob = (bob + 1) % 40;
        frame = 1 + bob / 5 % 4;
    }
    void draw(Painter& paint) const override {
        const double height = start_y - y;
        // the shadow of the hovercraft glides over the deck, also when the hovercraft itself is out of sight
        if (height > 0)
            paint.sprite(sprite, frame, x + height / 4, start_y + height / 2,
                         {.yscale = 0.7, .alpha = 0.4 * std::min((y - sky) / 50, 1.0), .tint = 0, .flat = true});
        paint.instance(*this, (bob < 20 ? bob : 40 - bob) * 0.05);
    }
};
constexpr The<Hovercraft> craft = "obj_hovercraft";
constexpr The<> dizo = "obj_dizo_barrier_facility";

void leave(Kind cover) {
    each(cover, [](Instance& it) { static_cast<Cover&>(it).leaving = true; });
}
void all_look_up(Scene& s) {
    if (game.suit_on) toggle_suit(static_cast<int>(s.owner->setting("collision_zone", walk_layers::ground)));
    turn(*dizo, Facing::up);
    look(Facing::up, Facing::up);
    s.owner->visible = false;
}
bool craft_rises() {
    if (!craft || craft->y <= Hovercraft::sky) return true;
    craft->y -= 0.2;
    craft->x += 0.1;
    return false;
}

bool soldiers_come(Scene&) {
    if (red_soldier->y > 414) {
        show({red_soldier.kind, other_soldier.kind});
        red_soldier->y -= 2;
        other_soldier->x -= 2;
        red_soldier->rate = other_soldier->rate = 1;
        if (red_soldier->y > 414) return false;
    }
    sound("snd_laser_bounce");
    hide({red_soldier.kind, other_soldier.kind});
    each(guards, [](Instance& it) {
        it.visible = true;
        turn(it, Facing::left);
        create("obj_particle_on_npc", it.x, it.y, -it.y - 5)->pose("hits_2", 0, 1);
    });
    return true;
}
template <int way>
bool view_drifts(Scene& s) {
    s.owner->vspeed = 0;
    camera->vspeed += way / 4.0;
    if (way > 0 ? camera->y < 528 : camera->y > 380) return false;
    camera->vspeed = 0;
    return true;
}
bool they_slide_by(Scene& s) {
    each(sealed, [](Instance& it) { it.x -= 4; });
    // the second moleculoid follows 40 px behind the first one, which goes to x 380
    if (s[second]->x > 380 + 40) return false;
    each(sealed, [](Instance& it) {
        it.x = 146;
        it.y = 494;
    });
    destroy(s[second]);
    destroy_all("obj_bm_moleculoid_orbs");  // the remaining murk creates the orbs round it anew at its new place
    return true;
}
void alarmed(Scene& s) {
    look(Facing::down, Facing::down);
    both_exclaim();
    each(guards, [](Instance& it) {
        it.sprite = "spr_soldier_red_gunpose_down";
        exclaim_high(it);
    });
    s.owner->frame = startled;
    exclaim_high(*s.owner);
}
// clang-format off
constexpr Row first_meeting[] = {
    passing(9, [](Scene& s) { ponder(*s.owner); }),
    say(69, "308-310 mug_npc_8, 311-312 zorar_mug"),
    hold(72, soldiers_come),
    say(75, "313 zorar_mug, 314-315 mug_npc_8, 316 zorar_mug, 317-321 mug_npc_8, 322-325 spr_mug_veltrix_soldier_red, "
            "326 zorar_curious, 327 zorar_cry, 328-329 spr_mug_veltrix_soldier_red, 330 zorar_heh, 331 zorar_mug, "
            "332 viriv_hmph, 333-334 zorar_curious, 335>386 | 336>346 | 337>357, "
            "386 zorar_mug, 387 viriv_confident, 338 viriv_mug, 339 zorar_mug, 340 viriv_mug, 341 zorar_curious, "
            "342-343 zorar_mug, 344 viriv_confident, 345>334 zorar_curious, "
            "346 spr_mug_veltrix_soldier_red, 347 viriv_happy, 348 mug_npc_8, 349 spr_mug_veltrix_soldier_red, "
            "350-352 zorar_curious, 353-354 zorar_mug, 355 mug_npc_8, 356>334 spr_mug_veltrix_soldier_red, "
            "357 zorar_curious, 358-364 mug_npc_8, 365 zorar_curious, 366 viriv_happy, 367 zorar_happy, 368 zorar_mug, "
            "369 spr_mug_veltrix_soldier_red, 370 mug_npc_8, 371 zorar_mug, 372 zorar_curious, 373 zorar_mug, "
            "374 mug_npc_8, 375 zorar_mug"),
    once(78, [] { fall_silent(); camera->held = true; }),
    hold(90, view_drifts<1>),
    once(101, [](Scene& s) {
        sound("snd_quenby_wormhole_open");
        each(sealed, [](Instance& it) { it.x = 921; it.y = 508; });
        s[second] = create(sealed, 961, 548, -555);
    }),
    hold(102, they_slide_by),
    hold(113, view_drifts<-1>),
    once(118, alarmed),
    once(120, [] { add_music("mus_danger_zone"); }),
    say(124, "376 viriv_mad, 377-380 mug_npc_8, 381-382 zorar_gun, 383-384 spr_mug_veltrix_soldier_red, 385 zorar_gun"),
    passing(130, [](Scene& s) {
        camera->held = false;
        s.end({.objective = 7});
    }),
};
constexpr Row lift_off[] = {
    say(5, "961 mug_npc_8"),
    once(10, [] { turn(*dizo, Facing::right); }),
    say(15, "962-965 dizo_mug"),
    once(20, [] { create("obj_dot6", 0, 0); fall_silent(); }),
    once(115, all_look_up),
    once(120, [] { leave("obj_dot6"); }),
    say(145, "966-969 dizo_mug"),
    once(150, [] {
        flag(flags::panels_given) = 1;
        game.moon_panels = stock(items::moon_panel) = 1;  // the heroine keeps one moon panel
        sound("snd_activate_new");
        craft->hovers = true;
        activate_layer("Ship_Collision", false);
    }),
    hold(151, [] { return !playing("snd_activate_new"); }, [] { sound("snd_space_ship_floating_1"); }),
    hold(155, craft_rises, [] { destroy_all(craft.kind); }),
    say(160, "970 dizo_mug"),
    once(165, [] { create("obj_dot8", 0, 0); }),
    say(400, "971 spr_dot"),
    once(405, [](Scene& s) {
        stand(*dizo, Facing::down);
        dizo->x = heroine->x; dizo->y = heroine->y - 20;
        s.owner->x = dizo->x + 24; s.owner->y = dizo->y;
        destroy(s.owner.as<Answerer>()->body);  // Mett's solid body; it is created anew where he stands now
        viriv_follower->x = heroine->x - 24; viriv_follower->y = heroine->y;
        keep_places();
        s.owner->frame = 0;
        s.owner->visible = true;
        game.story = story::rift_open;
    }),
    once(420, [] { leave("obj_dot8"); }),
    hold(600, mission_told),
    hold(605, mission_gone, [](Scene& s) { music_mode = MusicMode::room; first_talk(*s.owner); }),
    say(610, "972-973 dizo_mug, 974 zorar_mug, 975-977 dizo_mug, 978 viriv_wink, 979-981 mug_npc_8, 982-985 zorar_mug"),
    once(615, [] { create("obj_dot9", 0, 0); }),
    once(750, [](Scene& s) {
        destroy_all(dizo.kind);
        s.owner->visible = false;
        destroy(s.owner.as<Answerer>()->body);
    }),
    once(755, [] { leave("obj_dot9"); }),
    ends(760, {.objective = 12}),
};
constexpr Talker people[] = {
    {.kind = "obj_mett", .talks = "306-307"},
};
// clang-format on

struct Mett : Townsperson {
    int waved = 0;
    bool heard = false;
    void step() override {
        Townsperson::step();
        const bool again = game.story == story::moleculoid_beaten && !heard;
        // Mett waves until the heroine talks to him
        if (game.story == story::wreck_in_sight || game.story == story::wreck_seen || again)
            frame = waving + ++waved / 12 % 2;
    }
    void answer() override {
        asked = heard = true;
        const double right = heroine->x - x;
        frame = right > 10 ? 3 : right < -10 ? 1 : heroine->y >= y ? 0 : 2;
        if (game.story == story::ship_mended && flag(flags::parts_brought) == 1) {
            game.story = story::lift_off;
            return play(lift_off, "mug_npc_8");
        }
        if (game.story == story::wreck_seen) {
            game.story = story::mett_met;
            return play(first_meeting, "mug_npc_8");
        }
        if (game.story < story::lift_off && flag(flags::parts_brought) == 0) say("306-307", "mug_npc_8");
    }
};
const Talkers here(people, row<Mett>({}));
struct Bystander : Figure {
    void start() override { rate = 0; }  // no animation until a scene moves this person
    void step() override { depth = -y; }
    void draw(Painter& paint) const override {
        paint.sprite("spr_npc_shadow", 0, x - 1, y);
        Instance::draw(paint);
    }
};
const Types types{row<Once>("obj_particle_on_npc"), row<Hovercraft>("obj_hovercraft"),
                  row<Bystander>("obj_dizo_barrier_facility"), row<Bystander>("obj_cafe_cashier")};
}
