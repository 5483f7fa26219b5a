#include "story/together.h"

#include <algorithm>

#include "core/audio.h"
#include "core/state.h"
#include "overworld/camera.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "runtime/maths.h"
#include "scenes/moves.h"

void stand_in(std::initializer_list<Kind> actors) {
    hide(us);
    hide({"obj_shadow"});
    show(actors);
}
void take_over_from(std::initializer_list<Kind> actors) {
    constexpr double near = 100;
    const auto comes_where = [&](Instance& who, std::string_view name) {
        for (const Kind kind : actors)
            if (const Instance* it = first(kind); it && kind.text().find(name) != std::string::npos)
                if (length(Vec{it->x, it->y} - Vec{heroine->x, heroine->y}) < near) {
                    who.x = it->x;
                    who.y = it->y;
                }
    };
    comes_where(*viriv_follower, "viriv");
    comes_where(*dereze_follower, "dereze");
    keep_places();
    show(us);
    show({"obj_shadow"});
    hide(actors);
}
void back_to_her() {
    heroine->posing = false;
    music_mode = MusicMode::room;
    camera->back_to_her();
}
void all_look(Facing way) {
    each(us, [&](Instance& it) { turn(it, way); });
}
void viriv_beside(double aside) {
    viriv_follower->x = heroine->x + aside;
    viriv_follower->y = heroine->y;
}
bool comes_beside() {
    constexpr double apart = 24;
    const auto side = [](double aside) {
        return blocked(*heroine, heroine->x + aside, heroine->y, "obj_wall_base") ? -aside : aside;
    };
    const double hers = side(apart), his = side(-hers) == hers ? 2 * hers : -hers;
    const auto comes = [](Instance* who, double aside) {
        if (!who || (who->x == heroine->x + aside && who->y == heroine->y)) return true;
        const Vec her{heroine->x, heroine->y}, to = walks_round({who->x, who->y}, her + Vec{aside, 0}, {her});
        const double right = to.x - who->x;
        turn(*who, right > 0 ? Facing::right : right < 0 ? Facing::left : who->y < to.y ? Facing::down : Facing::up);
        who->rate = 1;
        who->x = step_to(who->x, to.x, 1);
        who->y = step_to(who->y, to.y, 1);
        return false;
    };
    heroine->posing = true;
    heroine->stop();
    const bool she_stands = comes(viriv_follower.get(), hers), he_stands = comes(dereze_follower.get(), his);
    if (!she_stands || !he_stands) return false;
    for (Follower* one : {viriv_follower.get(), dereze_follower.get()})
        if (one) {
            stand(*one);
            turn_to(*one, *heroine);
        }
    turn_to(*heroine, *viriv_follower);
    return true;
}
void stay_beside() {
    keep_places();
    heroine->posing = false;
}
void close_behind() {
    heroine->loose = true;
    for (Follower* one : {&*viriv_follower, &*dereze_follower}) {
        one->distance = 12;
        one->pace = 0.1;
    }
}
bool to_the_shore(double speed) {
    constexpr double shore = 659, spot = 354;
    constexpr The<> neck = "obj_cutsc_ch2_7";  // the narrow path to the shore, with rocks on both sides
    if (heroine->y <= shore) return walk_right(*heroine, spot, speed);
    walk_up(*heroine, shore, speed);
    heroine->x = step_to(heroine->x, std::clamp(heroine->x, neck->start_x - 6, neck->start_x), speed / 2);
    return false;
}
void look_up_from(double x, double y) {
    game.suit_on = false;
    heroine->velocity = {};
    heroine->posing = true;
    heroine->x = x;
    heroine->y = y;
    heroine->pose("spr_zorar_up", 0, 0);
    viriv_follower->x = x - 24;
    viriv_follower->y = y;
    viriv_follower->sprite = "spr_viriv_up";
}
