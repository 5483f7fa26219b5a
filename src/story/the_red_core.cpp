#include "core/audio.h"
#include "core/chapters.h"
#include "core/depths.h"
#include "core/effects.h"
#include "core/state.h"
#include "items/items.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "runtime/world.h"
#include "scenes/moves.h"
#include "scenes/placed.h"
#include "story/together.h"

// At the shore the heroine gives the red core to the sea, as a funeral for somebody whose name nobody knows.
namespace {
enum { core };

void to_the_cliff(Scene& s) {
    view_from_her(s);
    stand(*heroine, Facing::up);
    heroine->loose = true;
    viriv_follower->distance = 24;
}
bool by_the_sea(Scene& s) {
    if (to_the_shore(1)) return true;
    s.owner->x = heroine->x;
    s.owner->y = heroine->y;
    return false;
}
bool down_to_the_neck() {
    if (heroine->x <= 205) return walk_down(*heroine, 836);
    walk_left(*heroine, 205, 0.85);
    return false;
}
void open_hands(Scene& s) {
    heroine->sprite = "spr_zorar_upright";
    s[core] = create("obj_anticore_red_ch2", heroine->x + 24, heroine->y - 24, heroine->depth + 1);
    exclaim(*viriv_follower);
}
bool drifts_off(Scene& s) {
    s[core]->x += 0.2;
    s[core]->y -= 0.1;
    return s[core]->x > 430;
}
void into_the_deep(Scene& s) {
    heroine->loose = false;
    stock(items::anticore) = 1;
    s.end({.story = 40, .objective = 17, .frozen = true});
    next_room({.room = "rm_23_underwater", .x = 320, .y = 180, .walk_layer = walk_layers::ground, .hidden = true});
}
// clang-format off
constexpr Row funeral[] = {
    beat(3, 1),
    hold(5, by_the_sea, [] { turn(*viriv_follower, Facing::right); }),
    once(10, [] { exclaim(*viriv_follower); }),
    say(15, "2491 viriv_happy, 2492 viriv_mug, 2493 viriv_happy, 2494 viriv_wink, 2495 zorar_sad, 2496 viriv_sad"),
    once(20, [] { ponder(*heroine); heroine->sprite = "spr_zorar_right_eyesclosed"; }),
    say(80, "2497 zorar_sad, 2510 viriv_mug"),
    beat(100, 1),
    say(105, "2499 zorar_sad, 2500-2503 zorar_mug"),
    beat(110, 1),
    say(115, "2504 zorar_mug, 2505 viriv_mug, 2506 zorar_mug, 2507-2508 zorar_sad, 2509 zorar_yell"),
    once(140, [] { ponder(*heroine); heroine->sprite = "spr_zorar_left"; }),
    say(200, "2511 zorar_mug, 2512 viriv_sad, 2513 zorar_curious"),
    once(240, [] { ponder(*heroine); }),
    say(300, "2514 zorar_sad, 2515 viriv_sad, 2516 zorar_sad, 2517 zorar_mug, 2518 viriv_mug"),
    once(340, [] { exclaim(*heroine); }),
    say(400, "2519 zorar_mug, 2520 viriv_sad, 2524 viriv_mug, 2521 zorar_happy, 2522-2523 zorar_mug, 2525, "
             "2526 zorar_sad, 2527 zorar_mug, 2528 viriv_shook, 2529-2530 zorar_mug, 2531 viriv_happy, 2532 zorar_mug"),
    once(405, open_hands),
    hold(440, drifts_off),
    say(500, "2533-2534 zorar_sad, 2540, 2535-2536, 2537 zorar_mug"),
    hold(505, [](Scene& s) { return (s[core]->alpha = step_to(s[core]->alpha, 0, 0.05)) == 0; },
         [] { heroine->sprite = "spr_zorar_left"; }),
    say(510, "2538 zorar_mug, 2539 viriv_happy"),
    hold(515, down_to_the_neck, [] {
        music_mode = MusicMode::battle;  // keeps the room from starting its music anew while the music fades out
        set_gain("mus_oceanus", 0, 180);
    }),
    once(520, drop_curtain),
    hold(525, curtain_down, into_the_deep),
};
constexpr PlacedScene scenes[] = {
    {.kind = "obj_cutsc_ch2_7", .script = funeral, .when = {.story = story::off_to_the_sea},
     .begins = Begins::on_touch, .story = 39, .first = to_the_cliff}};
// clang-format on
const PlacedScenes here(scenes);

// ---- the core sinks to the bottom of the sea

struct SinkingCore : Instance {
    static constexpr int shines = 420, fades = 480;
    int frames = 0;
    void step() override {
        angle += 0.5;
        if (++frames == shines) {
            effect("spr_tavi", x - 2, y, {.depth = depths::foremost_effects, .scale = 2});
            sound("snd_tavi2");
        }
        if (frames == fades) drop_curtain();
        if (frames <= fades || !curtain_down() || requested_room()) return;
        game.story = story::core_buried;
        next_room({.room = "rm_22_oceanus", .x = 205, .y = 836, .walk_layer = walk_layers::ground, .regroup = true});
    }
};
const Types types{row<SinkingCore>("obj_anticore_red_underwater")};
const TakesOver below{{.story = 40, .rooms = {"rm_23_underwater"}}};
}
