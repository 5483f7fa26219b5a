#include "story/together.h"

#include "dialogue/moves.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"

void stand_in(std::initializer_list<Kind> actors) {
    hide(us), hide({"obj_shadow"});
    show(actors);
}
void take_over_from(std::initializer_list<Kind> actors) {
    show(us), show({"obj_shadow"});
    hide(actors);
}
void all_look(Facing way) {
    party([&](Instance& it) { return turn(it, way), true; });
}
void close_behind() {
    heroine->loose = true;
    for (Follower* one : {&*viriv_follower, &*dereze_follower}) one->distance = 12, one->pace = 0.1;
}
void look_up_from(double x, double y) {
    game.suit_on = false;
    heroine->velocity = {};
    heroine->posing = true;
    heroine->x = x, heroine->y = y;
    heroine->pose("spr_zorar_up", 0, 0);
    viriv_follower->x = x - 24, viriv_follower->y = y;
    viriv_follower->sprite = "spr_viriv_up";
}
