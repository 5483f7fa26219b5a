#include <algorithm>
#include <array>
#include <cmath>

#include "core/audio.h"
#include "core/depths.h"
#include "core/effects.h"
#include "core/flags.h"
#include "core/tiers.h"
#include "overworld/camera.h"
#include "overworld/heroine.h"
#include "painting/paint.h"
#include "runtime/world.h"
#include "scenes/actors.h"
#include "scenes/moves.h"
#include "scenes/runner.h"
#include "story/chapter_5.h"
#include "story/farewell.h"
#include "story/scenes.h"

// The last clash, at sunset: Chronos protects the heroine from Chaos, and all people of the moon call their lost ones
// by name.
namespace {
constexpr The<> zorar = "obj_npc_zorar_cutscene_sunset", chronos = "obj_sunset_chronos", chaos = "obj_chaos_sunset",
                dash = "obj_murk_dash", mett = "obj_dummy_npc_16";
constexpr double ground = 174;  // y at which the balls of light fly

// ---- the balls of light that the heroine and Chaos shoot

struct LightRow {
    Kind kind;
    double from, to;
    bool loud = false;  // a sound and a shake when the ball has grown to its full size
};
struct Light : Instance {
    static constexpr LightRow rows[] = {{"obj_chargeball_right", 0.1, 1, true},
                                        {"obj_chargeball_left", 0.1, 0.5},
                                        {"obj_chargeball_right_2", 0, 1, true},
                                        {"obj_chargeball_zorar", 0.5, 0.5},
                                        {"obj_chargeball_saros", 1, 1}};
    const LightRow* rules = rows;
    bool grown = false, pulses = false;
    int frames = 0;
    Strength strength;

    void start() override {
        rules = std::ranges::find(rows, acts_as(), &LightRow::kind);
        xscale = yscale = rules->from;
        grown = rules->from == rules->to;
    }
    bool pushed_now() const { return is("obj_chargeball_zorar") && runner->scene.awaits(kind()); }
    void step() override;
    void draw_screen(Painter& paint) const override {
        if (pushed_now()) strength.draw(paint, 140);
    }
};
constexpr The<Light> first_of_his = "obj_chargeball_right", first_of_hers = "obj_chargeball_left",
                     second_of_his = "obj_chargeball_right_2", hers = "obj_chargeball_zorar",
                     his = "obj_chargeball_saros";

void Light::step() {
    constexpr int between_pulses = 160;
    if (!grown) {
        xscale = yscale = step_to(xscale, rules->to, 0.01);
        if (xscale == rules->to) {
            grown = true;
            if (rules->loud) {
                sound("snd_synth_laser_2");
                shake_vertically();
            }
            go_on();
        }
    }
    if (is("obj_chargeball_right") && dash && dash->y < y) {
        effect("spr_triple_explosion", x, y, {.depth = -4000});
        sound("snd_darkshot");
        return destroy(*this);
    }
    if (pulses && ++frames % between_pulses == 2) {
        create("obj_radial_sunset", x, y, depths::effects);
        sound("snd_appear");
        shake();
    }
    if (!pushed_now()) return;
    if (strength.step() && x < 400) {
        x += 0.5;
        his->x += 0.5;
    }
    if (strength.since_full != 5) return;
    silence();
    sound("snd_synth_1");
    go_on();
}
struct Chaos : Instance {
    void start() override {
        constexpr Tiers<Sprite> looks = "spr_chaos_side_spawn";
        pose(looks.now(), 0, 0);
    }
    void stand() {
        constexpr Tiers<Sprite> looks = "spr_chaos_side_idle";
        pose(looks.now(), 0, 1);
    }
    void animation_end() override {
        if (rate > 0 && sprite.text().starts_with("spr_chaos_side_spawn")) stand();
    }
};

// ---- the friends, who stand behind the heroine

struct Ally {
    Kind who;
    double x;  // where the friend stands during the clash
    Sprite shoots = {};
};
constexpr Ally allies[] = {{"obj_npc_vavor_cutscene_right", 187, "spr_vavor_plasma"},
                           {"obj_npc_zivu_cutscene_right", 167, "spr_zivu_plasma"},
                           {"obj_npc_viriv_cutscene_right", 187, "spr_viriv_plasma"},
                           {"obj_npc_melody_cutscene_right", 167, "spr_melody_plasma"},
                           {"obj_npc_dereze_cutscene_right", 187, "spr_dereze_plasma"},
                           {"obj_npc_dizo_cutscene_right", 167},
                           {"obj_npc_viruzo_cutscene_right", 187},
                           {"obj_npc_ravodo_cutscene_right", 167}};
template <class F>
void each_ally(F act) {
    for (const Ally& one : allies) each(one.who, [&](Instance& it) { act(it, one); });
}
void they_shoot() {
    each_ally([](Instance& it, const Ally& one) {
        if (one.shoots) it.pose(one.shoots, 0, 1);
    });
}
void they_step_up() {
    each_ally([](Instance& it, const Ally& one) { it.x = one.x; });
}
void they_are_there() {
    each_ally([](Instance& it, const Ally&) { it.visible = true; });
}

// ---- two balls of light shine on the ground: their light, and the seam where the two lights meet

struct Seam : Instance {
    // strength: 0 to 1, how clearly the ground is lit; source: x at which the left light is brightest
    double strength = 0, source = 0;

    void step() override {
        constexpr std::uint32_t plain = 0xffffff, teal = 0xf4ffc8, black = 0x90586a;
        const Light &left = first_of_hers ? *first_of_hers : *hers, &right = second_of_his ? *second_of_his : *his;
        const bool drains = right.xscale == 0, over = drains && x > room_size().x;
        x = drains ? x + 4 : left.x + (right.x - left.x) * left.xscale / (left.xscale + right.xscale);
        source = drains ? left.x : x;
        strength = step_to(strength, over ? 0 : 1, 0.04);
        each_ally([&](Instance& it, const Ally&) { it.tint = over ? plain : teal; });
        chronos->tint = over ? plain : teal;
        chaos->tint = chaos->x < x ? plain : black;
        if (over && strength == 0) destroy(*this);
    }
    void draw(Painter& paint) const override {
        constexpr std::uint32_t white = 0xe8f3a3;
        constexpr int horizon = 128, high = 4, torn[] = {0, 5, -3, 2, -6, 3, -1, 6, -4};
        const double end = view.x + view.width, much = 0.72 * strength;
        for (int i = 0, y = horizon; y < room_size().y; ++i, y += high) {
            const double edge = std::clamp(x + torn[i % std::size(torn)], view.x, end);
            const auto light = [&](double from) {
                return from < edge ? teal_at(source - from, y) : violet_at(from - edge, y);
            };
            double from = view.x;
            for (double to = from + high; from < end; to += high)
                if (to >= end || light(to) != light(from)) {
                    paint.rectangle(from, y, std::min(to, end) - from, high, light(from), much);
                    from = to;
                }
            if (edge < end) paint.rectangle(edge - 1, y, 2, high, white, much);
        }
    }
    // The colour of a point of the ground: the further the point is from where the lights meet, the darker it is.
    static std::uint32_t dimmer(const std::uint32_t (&tones)[4], double aside, double y) {
        const double far = std::hypot(aside, 1.5 * (y - ground));
        return tones[far < 44 ? 0 : far < 84 ? 1 : far < 136 ? 2 : 3];
    }
    static std::uint32_t teal_at(double aside, double y) {
        return dimmer({0xc5cc3a, 0x98920d, 0x6e5d00, 0x473204}, aside, y);
    }
    static std::uint32_t violet_at(double aside, double y) {
        return dimmer({0xcf70c2, 0xb63c8d, 0x841f57, 0x4c132d}, aside, y);
    }
};
void two_lights() { create("obj_clash_seam", 0, 0, 9700); }

// ---- movements of the view

bool across(double x, double speed) { return view_moved(x, runner->y, speed); }
bool down(double y, double speed) { return view_moved(runner->x, y, speed); }
// Moves the view to x, and all flying balls of light along with it.
bool lights_drift(double x, double speed) {
    if (runner->x == x) return true;
    const double before = runner->x;
    runner->x = step_to(runner->x, x, speed);
    each({first_of_hers.kind, second_of_his.kind, hers.kind, his.kind},
         [&](Instance& it) { it.x += runner->x - before; });
    return false;
}

bool hunger_lands(Scene& s) {
    if (!across(400, 1)) return false;
    if (++s.wait == 5) {
        chaos->visible = true;
        chaos->rate = 1;
        create("obj_wormhole", chaos->x, chaos->y, 10000);
        sound("snd_quenby_wormhole_open");
    }
    return s.wait >= 60;
}
void light_against_her() {
    silence();
    create(first_of_his.kind, 400, ground, -2000);
    sound("snd_quenby_charging_no_blip");
}
bool it_flies_at_her() {
    if (runner->x <= dash->x) return true;
    runner->x -= 2;
    first_of_his->x -= 2;
    return false;
}
void somebody_dashes() {
    sound("snd_murk_noise_1");
    shake();
    dash->visible = true;
    dash->vspeed = -8;
    dash->depth = -3000;
}
bool chronos_lands() {
    if (dash->vspeed < 0 && dash->y > -120) return false;
    if (!across(chronos->x, 0.5)) return false;
    dash->vspeed = 0;
    zorar->sprite = "spr_zorar_right";  // the heroine lowers her saber
    if (!walk_right(*zorar, chronos->x)) {
        --runner->y;
        return false;
    }
    stand(*zorar, Facing::up);
    return slid_to(chronos->y, 158, 2);
}
void he_is_there() {
    silence();
    sound("snd_drop");
    shake_vertically();
    chronos->pose("spr_murk_chronos_attack_pose", 0, 1);
    music("mus_battle_cosmic_clash");
    exclaim_low(*zorar);
}
void all_take_aim() {
    chronos->pose("spr_chronos_laserbeam_cutscene", 0, 1);
    they_shoot();
    zorar->pose("spr_zorar_shoot", 0, 1);
    sound("snd_footstep");
}
bool lights_meet() {
    if (runner->x <= 325) return true;
    runner->x -= 2;
    second_of_his->x -= 2;
    first_of_hers->x += 1;
    return false;
}

// ---- flags keep the places of the figures while the scene shows other rooms

constexpr int kept = 583;  // the first of eight flags with the x and y of four instances
enum { her_light, his_light, view_place, chronos_place };  // the order of these instances
Vec kept_place(int which) { return {flag(kept + 2 * which), flag(kept + 2 * which + 1)}; }
std::array<Instance*, 4> remembered() {
    return {first_of_hers.get(), second_of_his.get(), camera.get(), chronos.get()};
}
void remember() {
    int number = kept;
    for (const Instance* it : remembered()) {
        flag(number++) = it ? it->x : 0;
        flag(number++) = it ? it->y : 0;
    }
}
void as_before() {
    mark_view();
    chronos->x = kept_place(chronos_place).x;
    chronos->y = kept_place(chronos_place).y;
    chronos->pose("spr_chronos_laserbeam_cutscene", 0, 1);
    if (auto* it = static_cast<Chaos*>(chaos.get())) {
        it->stand();
        it->visible = true;
    }
    zorar->pose("spr_zorar_taviform", 0, 1);
    zorar->x = chronos->x;
    sound("snd_tavi2");
    sound("snd_emphasis_effect");
    they_are_there();
    they_shoot();
    they_step_up();
    create(hers.kind, kept_place(her_light).x, kept_place(her_light).y, -6000);
    create(his.kind, kept_place(his_light).x, kept_place(his_light).y, -5000);
    hers->pulses = true;
    two_lights();
}

// Shows Mett and three soldiers, who call the names of lost people. All other callers are only heard on the radio.
void they_call() {
    constexpr struct {
        Kind who;
        Sprite look;
    } callers[] = {{mett.kind, "spr_mett"},
                   {"obj_dummy_npc_1", "spr_soldier_red_down"},
                   {"obj_dummy_npc_2", "spr_soldier_blue_down"},
                   {"obj_dummy_npc_3", "spr_soldier_green_down"}};
    for (const auto& [who, look] : callers)
        if (Instance* it = first(who)) {
            it->pose(look, 0, 0);
            it->visible = true;
        }
}

// ---- the end of the clash

bool his_light_goes() {
    if (his->x <= hers->x) --his->x;
    his->xscale = his->yscale = step_to(his->xscale, 0, 0.05);
    return his->xscale == 0;
}
void it_flies() {
    sound("snd_synth_laser_2");
    hers->hspeed = 2;
    hers->pulses = false;
}
bool white_fire(Scene& s) {
    constexpr struct {
        int frame;
        Vec where[3];
    } volleys[] = {{5, {{421, 140}, {457, 174}, {505, 145}}}, {50, {{410, 184}, {463, 123}, {494, 190}}}};
    ++s.wait;
    for (const auto& one : volleys)
        if (s.wait == one.frame)
            for (const Vec at : one.where) {
                create("obj_particle_sunset_explosion", at.x, at.y, -6500);
                for (const int aside : {-16, -5, 7, 15})  // the lost people fly out of it
                    effect("wisp", at.x + aside, at.y - aside % 9, {.depth = -6600, .rate = 0.25})->vspeed = -1.5;
            }
    if (s.wait == 50) s.wait = 0;
    if (same(runner->white, 0.5)) sound_unless_playing("snd_chaos");
    return whitened(1, 1 / 300.0);
}

// clang-format off
constexpr Row the_clash[] = {
    once(5, [] { mark_view(); they_are_there(); }),
    hold(10, [] { return faded(0, 0.01) && across(zorar->x, 0.5) && down(zorar->y, 0.5); }, [] { zorar->rate = 1; }),
    say(15, "6901 zorar_curious, 6899, 6900 dereze_mug"),
    once(20, [] { ponder(*zorar); }),
    say(25, "6824 zorar_curious, 6825 ravodo_mug"),
    once(30, [] { exclaim(*zorar); zorar->pose("spr_zorar_stance_cutscene", 0, 1); }),
    say(35, "6826 zorar_yell"),
    beat(40, 1),
    hold(45, hunger_lands),
    say_unseen(50, "6904 zorar_yell"),
    once(55, light_against_her),
    await(60, "obj_chargeball_right"),
    hold(65, it_flies_at_her, somebody_dashes),
    hold(70, chronos_lands, he_is_there),
    say(75, "6907 chronos_mug"),
    once(80, [] { chronos->sprite = "spr_murk_chronos_idle"; }),
    say(85, "6909 zorar_happy, 6910 dereze_mug, 6911 vavor_mug, 6912 vavor_firedup, 6913 zorar_mug, "
            "6914-6916 chronos_mug, 7486-7488, 7495-7496 zorar_hurt, 7489-7492 chronos_mug, 6918, 7494, "
            "7503 melody_mug, 7499 chronos_mug, 7504, 7500-7501 viruzo_worried, 7502 chronos_mug, 7505"),
    hold(90, [] { return down(ground, 1); }, all_take_aim),
    say(95, "7506-7508 zorar_gun"),
    once(100, [] {
        silence();
        create(first_of_hers.kind, 250, ground, -6000);
        sound("snd_quenby_charging_end_blip");
    }),
    await(105, "obj_chargeball_left"),
    hold(110, [] { return !playing("snd_quenby_charging_end_blip") && across(400, 4); }, [] {
        zorar->pose("spr_zorar_plasma", 0, 1);
        they_step_up();
        create(second_of_his.kind, 400, ground, -5000);
        sound("snd_quenby_charging_no_blip");
    }),
    await(115, "obj_chargeball_right_2"),
    hold(120, lights_meet, [] { sound("snd_clink"); first_of_hers->pulses = true; two_lights(); }),
    hold(125, [] { return lights_drift(300, 0.1); }, [] { ponder_low(*zorar); }),
    say(200, "7493 zorar_hurt, 7509-7511"),
    once(220, [] { ponder_low(*zorar); }),
    say(300, "6924-6925 spr_dot"),
    once(305, [] { exclaim_low(*zorar); }),
    say(365, "7476-7477 zorar_curious"),
    fade(370, 1, 0.05, [] {
        remember();
        music("mus_seize_the_future");
        elsewhere("rm_34_wasteland_zone_1", 748, 185);
    }),
    once(375, [] { mark_view(); they_call(); }),
    hold(380, [] { return faded(0, 0.05) && down(first("camera_target_9") ? first("camera_target_9")->y : 368, 1); }),
    say(385, "7483 ravodo_mug, 7484 zorar_mug, 7472-7473 dizo_mug, 7474-7475 ravodo_mug"),
    once(390, [] { ponder(*mett); }),
    say(450, "7485 mug_npc_8, 7479, 6927, 7478, 6926 spr_mug_veltrix_soldier_red, "
             "7480 spr_mug_veltrix_soldier_blue, 7481 spr_mug_veltrix_soldier_green"),
    fade(455, 1, 0.05, [] { elsewhere("rm_70_sunset", kept_place(view_place).x, kept_place(view_place).y); }),
    once(460, as_before),
    fade(465, 0, 0.05, [] { exclaim_low(*zorar); }),
    say(525, "6929-6930 zorar_mug, 6931-6938 chronos_mug, 6922, 6940 zorar_yell, 6941 viriv_confident, "
             "6942 zorar_yell"),
    once(530, [] { sound("snd_synth_laser_2"); shake(); }),
    hold(535, [] { return lights_drift(325, 0.1); }, [] { exclaim_low(*zorar); }),
    say(540, "7512 viriv_confident, 7513 dereze_happy, 6943-6944 zorar_mug, 6945 zorar_yell"),
    once(545, [] { silence(); sound("snd_photonfield"); }),
    hold(550, [] { return (hers->xscale = hers->yscale = step_to(hers->xscale, 1, 0.01)) == 1; },
         [] { music("mus_save_the_world"); }),
    await(555, "obj_chargeball_zorar"),
    hold(560, [] { return across(400, 2); }, [] { sound("snd_comet"); }),
    hold(565, his_light_goes, it_flies),
    hold(570, [] { return hers->x >= chaos->x; }, [] {
        sound("snd_darkshot"); sound("snd_airlock_up");
        shake();
    }),
    hold(575, white_fire, [] { destroy_all("obj_chargeball_zorar"); }),
    hold(580, [] { return !playing("snd_chaos"); },
         [](Scene& s) { sound("snd_death"); s.play(the_last_evening); }),
};
// clang-format on
const Types types{row<Chaos>("obj_chaos_sunset"), row<Seam>("obj_clash_seam")};
const Types lights(Light::rows, &LightRow::kind, row<Light>({}));
constexpr ActorRow cast[] = {{.kind = "obj_particle_sunset_explosion", .shadow = false, .rate = 1}};
constexpr Habit habits[] = {
    {"obj_particle_sunset_explosion", "spr_particle_sunset_explosion", {}, 0, [](Instance& it) { destroy(it); }}};
const Actors actors(cast, habits);
const Scenes here{{scenes::farewell, the_clash, in_the_last_evening}};
}
