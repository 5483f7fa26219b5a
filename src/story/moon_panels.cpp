#include "core/audio.h"
#include "core/chapters.h"
#include "core/flags.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "items/items.h"
#include "npcs/talker.h"

// Dizo asks the heroine for ten moon panels and a coil, with which a ship can fly without a core.
namespace {

void about_the_panels() {
    if (game.story < story::moleculoid_beaten)
        return talk(
            "415 dizo_mug, 416 zorar_mug, 417-420 dizo_mug, 421 dizo_concerned, 422-425 dizo_mug, "
            "426 zorar_happy");
    if (game.story == story::moleculoid_beaten)
        return talk(
            "427 dizo_mug, 428-429 zorar_mug, 430 dizo_mug, 431 zorar_mug, "
            "'.@P .@P .@P .@P .@P .@P .@P .@P .@P' spr_dot, "
            "'.@P .@P .@P .@P .@P .@P .@P .@P .@P', 432 dizo_concerned, 433 zorar_curious, "
            "434-435 dizo_mug, 436 dizo_mad, 437 zorar_curious, 438-445 dizo_mug");
    if (game.moon_panels < 8)
        return talk(
            "446 dizo_mug, 100001>448 | 100002>447 spr_dot, 447 end zorar_mug, 448-451 dizo_mug, 452 zorar_happy, "
            "453-466 dizo_mug, 467-468 zorar_happy");
    if (game.moon_panels == 8) return talk("469 dizo_mug, 470 zorar_happy, 471-474 dizo_mug");
    if (game.moon_panels == 9)
        return talk(
            "475 dizo_mug, 476 zorar_happy, 477 viriv_heh, 478 dizo_mug, 479 viriv_hmph, 480 dizo_mug, "
            "481 viriv_wink, 482 dizo_mug, 483 viriv_wink, 484-485 dizo_mug, 486 zorar_mug");
    if (stock(items::coil) == 0) return talk("696 zorar_happy, 697 dizo_mug, 698 zorar_curious, 699-700 dizo_mug");
    flag(flags::parts_brought) = 1;
    game.objective = 11;
    talk("487 zorar_happy, 488-494 dizo_mug, 495 dizo_concerned, 496-498 dizo_mad");
}
void hand_over_the_key() {
    if (game.story < story::moleculoid_beaten || flag(flags::storage_open) != 0) return;
    game.objective = 10;
    flag(flags::storage_open) = stock(items::storage_key) = 1;
    sound("snd_quenby_item_obtained");
}

// clang-format off
constexpr Row course[] = {
    passing(3, about_the_panels),
    once(10, hand_over_the_key),
    passing(15, [] {
        if (game.story == story::moleculoid_beaten)
            talk("499-500 spr_dot, 501 viriv_mug, 502 viriv_happy, 503 dizo_mad, 504 dizo_mug, 505 dizo_mad, "
                 "506 zorar_happy, 507-509 dizo_mug, 510 zorar_mug, 511 dizo_mug");
    }),
    once(20, [](Scene& s) {
        if (game.story == story::moleculoid_beaten) game.story = story::storage_key_given;
        if (flag(flags::parts_brought) == 1) game.story = story::ship_mended;
        s.end();
    }),
};
constexpr Talker people[] = {
    {.kind = "obj_npc_vivizavaru_9", .script = course},
};
// clang-format on
const Talkers here(people);
}
