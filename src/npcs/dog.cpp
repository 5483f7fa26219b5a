#include <algorithm>

#include "core/state.h"
#include "dialogue/text_box.h"
#include "npcs/talker.h"
#include "overworld/camera.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "scenes/moves.h"

// The dog of Vivizavaru. What happens when the heroine pets it depends on how often she has done so.
namespace {
struct Pet {
    double pace;
    Pages words;
};
constexpr Pet pets[] = {{1, "276-278"},
                        {1.5, "279-280"},
                        {1.75, "281-282"},
                        {2, "283-284"},
                        {3, "285"},
                        {3.5, "286"},
                        {4, "287"},
                        {4.5, "288"},
                        {5, "289-290"},
                        {0.25, "291-292"},
                        {5, "293-294"},
                        {1,
                         "'...' viriv_hmph, 295 zorar_curious, '...' viriv_hmph, 296-297 viriv_hmph, 298 zorar_heh, "
                         "299 viriv_hmph, 300 zorar_mug, 301 viriv_happy"},
                        {0, "302-304"},
                        {1, "305"}};
struct Dog : Townsperson {
    Handle hand;  // an instance that shows the heroine petting the dog

    void answer() override {
        const double right = heroine->x - x, down = heroine->y - y;
        if (right != 0 && down > 10) pose("spr_doggy", 0, 0);
        if (right != 0 && down < -10) pose("spr_doggy_up_tail", 0, 1);
        if (right != 0 && std::fabs(down) <= 10)
            pose(right > 0 ? Sprite("spr_doggy_right_tail") : Sprite("spr_doggy_left_tail"), 0, 1);
        Townsperson::answer();
    }
    void pet() {
        const bool from_left = heroine->x <= x;
        ++game.dog_talks;
        heroine->visible = false;
        heroine->pose(from_left ? Sprite("spr_zorar_right") : Sprite("spr_zorar_left"), 0, 0);
        heroine->x = x + (from_left ? -12 : 12);
        heroine->y = y - 2;
        camera->cut();
        hand = create(from_left ? Kind("obj_zorarpet_right") : Kind("obj_zorarpet_left"), heroine->x, heroine->y,
                      heroine->depth - 2);
        pose(from_left ? Sprite("spr_doggy_left_pet") : Sprite("spr_doggy_right_pet"), 0, 0);
    }
    void enjoy() {
        const int most = static_cast<int>(std::size(pets));
        const Pet& now = pets[std::clamp(game.dog_talks, 1, most) - 1];
        rate = hand->rate = now.pace;
        talk(now.words);
    }
    void calm_down() {
        destroy(hand);
        heroine->visible = true;
        for (int far = 0; far < 24 && blocked(*heroine, heroine->x, heroine->y, "obj_wall_base"); ++far) ++heroine->y;
        keep_places();  // her followers need not follow this short way out of the wall
        pose("spr_doggy", 0, 0);
    }
};
Script<> petting(Scene& s) {
    constexpr int shy = 4;
    Dog& dog = static_cast<Dog&>(*s.owner);
    if (game.suit_on) {
        co_await s.say(3, "270", 1);
        co_return dog.calm_down();
    }
    const int answer = co_await s.say(3,
                                      game.dog_talks < shy ? Pages("274, 100001>273 | 100002>275, 275 end, 273 end")
                                                           : Pages("271, 100001>273 | 100002>272, 272 end, 273 end"),
                                      7);
    if (answer == 1) {
        dog.pet();
        co_await beat(3);
        dog.enjoy();
        co_await heard(7);
    } else {
        co_await beat(2);
    }
    dog.calm_down();
}
// clang-format off
constexpr Talker here[] = {
    {.kind = "obj_npc_vivizavaru_30", .leaves = true, .script = petting, .turns = false}};
// clang-format on
const Talkers dogs(here, row<Dog>({}));
}
