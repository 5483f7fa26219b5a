#include "story/farewell.h"

#include <algorithm>

#include "core/audio.h"
#include "core/boot.h"
#include "core/chapters.h"
#include "core/depths.h"
#include "core/effects.h"
#include "core/flags.h"
#include "core/settings.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "overworld/heroine.h"
#include "painting/paint.h"
#include "runtime/world.h"
#include "scenes/actors.h"
#include "scenes/moves.h"
#include "scenes/overlays.h"
#include "scenes/runner.h"
#include "story/chapter_5.h"

// The end of the story: one evening with Dizi, a letter to her, the credits, and the game that goes on afterwards.
namespace {
constexpr The<> big_one = "obj_sunset_chronos_2", zorar = "obj_npc_zorar_cutscene_down",
                dereze = "obj_npc_dereze_cutscene_down", viriv = "obj_npc_viriv_cutscene_down",
                viruzo = "obj_npc_viruzo_cutscene_down", zivu = "obj_npc_zivu_cutscene_down",
                vavor = "obj_npc_vavor_cutscene_down", revaze = "obj_npc_melody_cutscene_down", dizi = "obj_npc_dizi",
                dizo = "obj_npc_dizo_cutscene_down", red_core = "obj_anticore_red_sunset",
                at_home = "obj_npc_zorar_cutscene_up";
const KeepsHead head_of_the_big_one{big_one.kind};
struct Lane : Instance {  // a strip of sunlight on the ground, from the sun to Zorar
    bool goes_out = false;
    void step() override {
        if (goes_out) alpha = step_to(alpha, 0, 0.005);
    }
};
constexpr The<Lane> lane = "obj_sunset_lane";
struct Sun : Instance {  // sinks as far as the evening has come, by a pixel with each frame of its picture
    double sunk = 0;
    Handle evening;  // the sky without the sun, which comes when it sets
    void step() override {
        frame = step_to(frame, sunk, evening ? 0.03 : 0.004);
        if (evening) evening->alpha = step_to(evening->alpha, 1, 0.003);
    }
};
constexpr The<Sun> sun = "prop_sun_low";
template <std::uint32_t light, int sunk>
void it_gets_late() {  // the evening goes by while they talk
    night_falls(light);
    sun->sunk = sunk;
}
// Threads of light rise over the plain, smaller ones further away. They are the lost people, who go home.
struct Homecoming : Instance {
    int frames = 0, between = 2, horizon = 130;
    double behind_everybody = 9700;
    void step() override {
        constexpr int stride = 137, rows = 5;
        if (++frames % between != 0) return;
        const int number = frames / between, row = number % rows;
        effect("wisp", view.x + number * stride % 331, horizon + 5 * row,
               {.depth = behind_everybody, .scale = 0.4 + 0.1 * row, .rate = 0.25})
            ->vspeed = -0.5 - 0.1 * row;
    }
};
// The letter that one hears in the dark: she writes a line with each page. With its last line the lamp goes out.
struct Letter : Instance {
    void start() override {
        depth = depths::curtain;
        alpha = 0;
    }
    void step() override {
        constexpr int before = 7088, skipped = 7091, lines = 11;  // no page has the number `skipped`
        if (text_box) {
            const int text = text_box->pages[text_box->page].text;
            frame = std::clamp(text - before - (text > skipped), 0, lines);
        }
        alpha = step_to(alpha, frame < lines, 0.015);
    }
    void draw(Painter&) const override {}
    void draw_screen(Painter& paint) const override { paint.sprite(sprite, frame, 160, 60, {.alpha = alpha}); }
};
struct LastStar : Once {  // its light on the hill comes with its first picture and goes with its last one
    void start() override { alpha = 0; }
    void step() override { alpha = std::clamp(std::min(frame, info(sprite).frames - frame), 0.0, 1.0); }
};
constexpr struct {
    Kind who;
    Facing looks;  // towards Dizi
} everybody[] = {{"obj_npc_vavor_cutscene_down", Facing::right},  {"obj_npc_zivu_cutscene_down", Facing::right},
                 {"obj_npc_melody_cutscene_down", Facing::right}, {"obj_npc_viriv_cutscene_down", Facing::up},
                 {"obj_npc_dereze_cutscene_down", Facing::up},    {"obj_npc_dizo_cutscene_down", Facing::left},
                 {"obj_npc_zorar_cutscene_down", Facing::up},     {"obj_npc_ravodo_cutscene_down", Facing::left},
                 {"obj_npc_viruzo_cutscene_down", Facing::left}};
constexpr std::initializer_list<Kind> of_the_clash = {"obj_chaos_sunset",
                                                      "obj_sunset_chronos",
                                                      "obj_npc_zorar_cutscene_sunset",
                                                      "obj_npc_vavor_cutscene_right",
                                                      "obj_npc_melody_cutscene_right",
                                                      "obj_npc_zivu_cutscene_right",
                                                      "obj_npc_viruzo_cutscene_right",
                                                      "obj_npc_dizo_cutscene_right",
                                                      "obj_npc_ravodo_cutscene_right",
                                                      "obj_npc_dereze_cutscene_right",
                                                      "obj_npc_viriv_cutscene_right"};

void the_smoke_clears() {
    music("snd_silent_wind");
    hide(of_the_clash);
    view_from(299, 220);
    for (const auto& one : everybody) show({one.who});
    dizo->depth = -dizo->y;
    show({"obj_anticore_sunset", big_one.kind});
    big_one->rate = 1;
    create("obj_homecoming", 0, 0);
}
void all_look() {
    for (const auto& one : everybody) each(one.who, [&](Instance& it) { turn(it, one.looks); });
}
void all_exclaim() {
    for (const auto& one : everybody) each(one.who, [](Instance& it) { exclaim(it); });
}
// All have their backs to the big one until Viriv sees that it does not get up.
void they_turn_round() {
    all_look();
    turn(*zorar, Facing::left);  // she listens to Viriv first
}
void the_sun_sets() {
    lane->goes_out = true;
    night_falls(0x6c6476);
    if (!sun) return;  // an owner's map has its own
    sun->sunk = 27;
    sun->evening = create("prop_sunset_sky", 0, 0, sun->depth - 1);
    sun->evening->frame = 1;
    sun->evening->alpha = 0;
}
constexpr Cue while_they_talk[] = {
    {6948, they_turn_round}, {6950, [] { turn(*zorar, Facing::up); }}, {7078, the_sun_sets}};
bool he_comes_up() {
    turn(*zorar, Facing::up);
    return walk_up(*dereze, zorar->y);
}
void she_fades() {
    silence();
    all_exclaim();
    sound("snd_emphasis_effect");
    dizi->pose("spr_dizi_fade_down", 0, 1);
    it_gets_late<0x707086, 20>();
}
bool she_is_gone(Scene& s) { return whitened(1, 1 / 300.0) && s.waited(90); }
void her_core_stays() {
    hide({dizi.kind});
    show({red_core.kind});
}
bool she_takes_the_core(Scene& s) {
    if (zorar->y <= red_core->y + 4) hide({red_core.kind});
    if (!walk_up(*zorar, 148, 0.5)) return false;
    if (++s.wait == 5) ponder(*zorar);
    return s.wait >= 120;
}
const Types types{row<Homecoming>("obj_homecoming"), row<Lane>("obj_sunset_lane"), row<Sun>(sun.kind),
                  row<LastStar>("obj_last_star"), row<Letter>("obj_letter_to_dizi")};

// The hill at night, with the stars above it and clouds below it.
void night_on_the_hill() {
    show({at_home.kind, "obj_npc_dereze_cutscene_up", "obj_npc_viriv_cutscene_up"});
    constexpr double hill_ends = 385, behind_the_ground = 10550;
    create("obj_particle", 200, 0, behind_the_ground)->pose("bg_vivizavaru_night", 0, 0);
    create("obj_particle", 200, hill_ends, behind_the_ground - 1)->pose("spr_clouds_below", 0, 0);
    night_falls(0x905850);
    Homecoming& every_evening = create_as<Homecoming>("obj_homecoming", 0, 0);
    every_evening.between = 16;
    every_evening.horizon = 390;
    every_evening.behind_everybody = behind_the_ground - 2;
}

// ---- after the credits

void credits_roll() {
    silence();
    play("mus_credits", {.gain = settings.music_volume});
    create("obj_credits_final", runner->x, 90, depths::foremost_effects);
}
void story_over() {
    constexpr int her_room = 21;
    runner->credits_running = true;
    flag(flags::credits_seen) = 1;
    game.story = story::the_end;
    game.room_number = her_room;
    heroine->x = game.x = 982;
    heroine->y = game.y = 705;
    game.rest();
    music_mode = MusicMode::room;
    silence();
}
Script<> offers_to_save(Scene& s) {
    SlotScreen& slots = runner->saves;
    bool saves = co_await s.say(9, "120005 spr_dot, 100001 | 100002", 10) == 1;
    for (int pause = 10; saves; pause = 6) {
        slots.open(SlotScreen::save);
        co_await beat(pause);
        for (int saved = slots.saved; slots.step(); saved = slots.saved) co_await beat(slots.saved > saved ? 15 : 2);
        co_await beat(6);
        if (slots.saved > 0) break;
        saves = co_await s.say(10, "7551 spr_dot, 100001 | 100002", 10) != 1;
    }
    co_await beat(101);
    reset_to_title();
    co_await next;
}

// clang-format off
constexpr Row the_farewell[] = {
    once(119, the_smoke_clears),
    hold(124, [] { return whitened(0, 0.01); }),
    say(129, "6946 dereze_mug, 6947 vavor_firedup, 6948-6949 viriv_sad, 6950-6952 zorar_yell"),
    passing(133, all_look),
    hold(134, [] { return view_moved(299, dizi->y); }),
    say(139, "6953-6956 chronos_mug, 6957 zorar_mug"),
    hold(144, [] { return whitened(1, 0.05); }, [] {
        silence();
        sound("snd_emphasis_effect");
        hide({big_one.kind});
        destroy_all("obj_homecoming");
        show({dizi.kind});
    }),
    hold(149, [] { return !playing("snd_emphasis_effect") && whitened(0, 0.05); }, all_exclaim),
    say(214, "6960 zorar_happy, 6961 dereze_happy, 6962 viruzo_proud"),
    hold(219, [] { return walk_up(*zorar, 185); }, [] { music("mus_latent_tavi"); }),
    say(224, "6963 dizi_mug, 6964 zorar_cry, 6965 dizi_teary"),
    once(229, [] { turn(*dizi, Facing::right); it_gets_late<0x7c7e82, 5>(); }),
    say(234, "7532 viruzo_proud, 6966 dizi_teary, 6967-6968 zorar_curious, 6969 zorar_sad"),
    once(239, [] { turn(*dizi, Facing::down); ponder(*dizi); }),
    say(289, "6970-6974 dizi_concerned, 6975-6976 dizi_sad, 6977-6982 dizi_concerned, 6983 dizi_sad"),
    once(294, [] { turn(*dizi, Facing::right); ponder(*viruzo); }),
    say(354, "6984-6985 viruzo_worried2, 6986-6987 dizi_sad"),
    once(359, [] { turn(*dizi, Facing::down); ponder(*zorar); it_gets_late<0x787a84, 10>(); }),
    say(364, "6989-6990 zorar_mug, 6994 zorar_curious, 7516, 6992, 7517, 6993 zorar_sad, 6991, "
             "6995 dizi_eyesclosed, 7017-7019 dizi_concerned, 7518 dizi_sad"),
    once(369, [] { turn(*dizi, Facing::left); ponder(*zivu); ponder(*vavor); }),
    say(419, "7020-7022 zivu_shy, 7023-7024 vavor_smirk, 7025 viruzo_worried2, 7026 dizi_mug"),
    once(424, [] { turn(*dizi, Facing::down); ponder(*zorar); }),
    say(484, "6996 zorar_mug, 6997-6999 dizi_mug"),
    once(489, [] { turn(*dizi, Facing::left); ponder(*revaze); }),
    say(549, "7003-7004 melody_concerned, 7005 dizi_mug, 7056 dizi_teary, 7007-7009, 7010 dizi_eyesclosed"),
    once(554, [] { turn(*dizi, Facing::down); ponder(*dizi); it_gets_late<0x747585, 15>(); }),
    say(619, "7032 dizi_concerned, 7027, 7028 melody_mug, 7029 zivu_mug, 7030 vavor_firedup2, 7031 vavor_firedup"),
    once(624, [] { turn(*zorar, Facing::down); }),
    say(629, "7033 zorar_mug, 7034 dereze_mug"),
    hold(634, he_comes_up, [] { stand(*dereze, Facing::up); }),
    say(639, "7035 dereze_heartfelt, 7036 dereze_sad, 7520-7524, 7525-7526 dereze_heartfelt, 7527-7528 dizi_sad, "
             "7529 dizi_mug, 7530 dereze_heartfelt, 7037 dizi_mug, 7038 dereze_mug"),
    hold(644, [] { return walk_up(*viriv, zorar->y); }, [] { ponder(*dizi); }),
    say(704, "7039-7040 dizi_mug, 7041 viriv_happy, 7042 viriv_mug, 7043 viriv_happy, 7044 viruzo_proud, "
             "7045 viruzo_worried, 7046-7047 viruzo_proud, 7048 viriv_happy, 7049 dizi_mug"),
    once(709, [] { exclaim(*viriv); }),
    say(769, "7050 viriv_shook, 7051-7052 dizi_mug, 7053-7054 viriv_cry, 7055 dizi_mug"),
    once(774, she_fades),
    say(819, "7011 viruzo_worried2, 7012-7013 dizi_sad, 7014 zorar_cry, 7015 dizi_sad, 7016 dizi_teary"),
    once(824, [] { ponder(*dizi); music("mus_heartfelt_calm"); touch_softly(*dizi, *zorar, "spr_dizi_holds_down"); }),
    say(864, "7000-7001 dizi_teary, 7058 zorar_sad, 7059-7064 dizi_teary, 7065 zorar_mug, 7066 zorar_yell"),
    once(869, [] {
        dizi->sprite = "spr_dizi_fade_right";
        touch(*dizi, *zorar, "spr_dizi_holds_right");
    }),
    say(874, "7067 viruzo_worried, 7068-7069 dizi_teary, 7070-7071 viruzo_worried2, 7073 dizi_mug"),
    once(879, [] {
        dizi->sprite = "spr_dizi_fade_down";
        touch(*dizi, *zorar, "spr_dizi_holds_down");
    }),
    say(884, "7074 dizi_teary"),
    once(889, [] { silence(); sound("snd_whitelight"); }),
    hold(894, she_is_gone, her_core_stays),
    hold(899, [] { return whitened(0, 0.05); }, [] { ponder(*zorar); }),
    say(959, "7075 viriv_sad"),
    hold(964, she_takes_the_core, [] { turn(*zorar, Facing::down); }),
    say(969, "7076 zorar_mug, 7078, 7534-7536, 7537-7538 zorar_happy, 7539 vavor_smirk, 7540 dizo_mug, "
             "7542 vavor_firedup, 7543 dereze_mug, 7544 melody_mug, 7545-7546 zorar_mug"),
    once(974, [] { music("mus_seize_the_future"); zorar->pose("spr_zorar_victory", 0, 1); }),
    say(979, "7550 zorar_happy"),
    fade(984, 1, 0.01),
    passing(1119, [] { create("obj_letter_to_dizi", 0, 0); }),
    say(1219, "7089-7090 zorar_dot"),
    say(1319, "7092-7095 zorar_dot"),
    say(1419, "7096-7099 zorar_dot"),
    say(1519, "7100 zorar_dot"),
    once(1524, [] { elsewhere("rm_vivizavaru_main", 520, 412); }),
    once(1529, night_on_the_hill),
    fade(1534, 0, 0.005),
    say(1619, "7101-7104 zorar_dot"),
    once(1624, [] {
        set_gain("mus_seize_the_future", 0, 720);
        create("obj_last_star", at_home->x, at_home->y - 48, depths::glow)->pose("spr_shooting_star_end", 0, 0.25);
    }),
    beat(1629, 1),
    say(1719, "7105 zorar_dot"),

    once(1819, [] { view_from(520, 412); }),
    hold(1824, [] { return view_moved(520, 90); }, credits_roll),
    await(1829, "obj_credits_final"),
    fade(1834, 1, 0.01),
    once(1919, [](Scene& s) { story_over(); s.play(offers_to_save); }),
};
// clang-format on
}
const Sequence the_last_evening{the_farewell};
constinit const Cues in_the_last_evening = while_they_talk;
