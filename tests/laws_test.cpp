#include "driver/laws.h"
#include "core/state.h"

#include <functional>

#include "battle/engine/enemy.h"
#include "battle/start.h"
#include "core/chapters.h"
#include "dialogue/text_box.h"
#include "driver/driver.h"
#include "overworld/camera.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "support.h"

// Each case makes a fault that a player would see, and names the law that must report it (driver/laws.cpp). The heroine
// stands on an open square.
TEST(Laws, SeeWhatSpoilsThePicture) {
    const auto pose = [] { heroine->posing = true; };
    const auto stands_elsewhere = [&](Driver& game, Vec away) {  // moves Viriv while nobody sees her
        pose();
        viriv_follower->visible = false;
        game.frames();
        viriv_follower->x += away.x;
        viriv_follower->y += away.y;
        viriv_follower->visible = true;
    };
    const struct {
        const char* law;
        std::function<void(Driver&)> fault;
    } cases[] = {
        {"black stays black",
         [](Driver& game) {
             create("obj_slowfade", 0, 0)->alpha = 1;
             game.frames(3);
             destroy_all("obj_slowfade");
             create("obj_game_reset", 0, 0);  // leaves the room in the next frame
         }},
        {"no single frame is lighter or darker",
         [](Driver& game) {
             const Handle flash = create("obj_slowfade", 0, 0);
             flash->alpha = 1;
             game.frames();
             destroy(flash);
         }},
        {"the picture flashes three times a second at most",
         [](Driver& game) {
             const Handle cover = create("obj_slowfade", 0, 0);
             for (int i = 0; i < 60; ++i) {
                 cover->alpha = i / 7 % 2;
                 game.frames();
             }
         }},
        {"a fight begins with its enemies",
         [](Driver&) {
             start_battle({.enemies = {1}});
             for (const Foe& one : battle.foes) one.it->visible = false;
         }},
        {"the view glides",
         [](Driver&) {
             camera->held = true;
             camera->x -= 60;
         }},
        {"the view does not tremble",
         [](Driver& game) {
             camera->held = true;
             for (int i = 0; i < 20; ++i) {
                 camera->y += i % 2 ? 1 : -1;
                 game.frames();
             }
         }},
        {"who speaks is in the picture",
         [&](Driver& game) {
             stands_elsewhere(game, {-200, 0});
             talk("1410 viriv_shook");
         }},
        {"a face wears what she wears",
         [&](Driver& game) {
             game.set("story", std::to_string(story::in_uniform));
             talk("1410 viriv_shook");
         }},
        {"nobody jumps",
         [&](Driver&) {
             pose();
             viriv_follower->x += 30;
         }},
        {"who moves looks where he goes",
         [&](Driver& game) {
             pose();
             viriv_follower->sprite = "spr_viriv_left";
             for (int i = 0; i < 12; ++i) {
                 ++viriv_follower->x;
                 game.frames();
             }
         }},
        {"nobody vanishes",
         [&](Driver& game) {
             stands_elsewhere(game, {-60, 0});
             game.frames(2);
             viriv_follower->visible = false;
         }},
        {"nobody marches on the spot",
         [](Driver& game) {
             heroine->rate = 1;
             game.frames(15);
         }},
        {"nobody glides",
         [](Driver& game) {
             heroine->vspeed = 1;
             game.frames(15);
         }},
        {"who stands lower is in front",
         [](Driver& game) {
             create("obj_soldier_02", heroine->x, heroine->y - 10, heroine->depth - 100);
             game.frames(20);
         }},
        {"a sign is whole",
         [](Driver& game) {
             create("obj_exclamation", heroine->x, view.y - 20);
             game.frames(60);
         }},
        {"a sign is whole",  // Viriv stands under the text box, which hides the sign over her head
         [&](Driver& game) {
             stands_elsewhere(game, {0, 80});
             game.frames();
             create("obj_exclamation", viriv_follower->x, viriv_follower->y - 36);
             talk("1410 zorar_mug");
             game.frames(60);
         }},
    };
    const Onlooker somebody;
    for (const auto& [law, fault] : cases) {
        SCOPED_TRACE(law);
        Playthrough game;
        game.room("rm_vivizavaru_main", 600, 880);
        game.set("party", "2");
        game.frames(20);
        game.set("mode", "2");
        game.frames(5);
        std::string broken;
        try {
            fault(game);
            game.frames(4);
        } catch (const BrokenLaw& one) { broken = one.what(); }
        EXPECT_NE(broken.find(law), broken.npos) << broken;
    }
}

TEST(Laws, KnowWhatIsNoFault) {
    const struct {
        const char *what, *room;
        double x, y;
        std::function<void(Driver&)> happens;
    } cases[] = {
        {"a belt carries them as they stand", "rm_35_veltrix_hq_1", 631, 560, [](Driver& game) { game.frames(140); }},
        {"she makes room for somebody tall", "rm_15_vss_floor_1", 288, 303,
         [](Driver& game) {
             heroine->sprite = "spr_zorar_down";
             game.press("A");
             game.frames(40);
             EXPECT_LT(heroine->y, 290);
         }},
        {"a crate of hers is not Viriv", "rm_vivizavaru_main", 600, 880,
         [](Driver& game) {
             viriv_follower->visible = false;
             create("prop_crate_viriv", heroine->x - 300, heroine->y);
             talk("1410 viriv_shook");
             game.frames(10);
         }},
        {"in flight one sees Dereze where Viriv is", "rm_vivizavaru_main", 600, 880,
         [](Driver& game) {
             ::game.suit_on = true;
             game.frames(2);
             heroine->posing = true;
             dereze_follower->x -= 300;
             talk("1410 dereze_mug");
             game.frames(10);
         }},
    };
    const Onlooker somebody;
    for (const auto& [what, room, x, y, happens] : cases) {
        SCOPED_TRACE(what);
        Playthrough game;
        game.room("rm_6_storage_area", 100, 100);
        ::game.story = 60;
        game.set("party", "3");
        heroine->sprite = "spr_zorar_up";
        game.room(room, x, y);
        EXPECT_NO_THROW(happens(game));
    }
}
