#include <algorithm>
#include <cmath>
#include <vector>

#include "core/state.h"
#include "overworld/figure.h"
#include "overworld/floor.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "runtime/catalogue.h"
#include "runtime/world.h"

// Where the followers stand while somebody speaks.
namespace {
constexpr double far_aside = 24, farthest = 3 * far_aside, lowest = 32;  // px from the heroine

// Followers look for a place where they hide nobody. If there is none, they may in a crowd stand behind things and hide
// up to the waist those who do not speak, and in a narrow place hide anybody up to the waist.
enum Space { wide, crowd, narrow };

struct Other {  // somebody whom the player should see
    double x, y, wide = 16;
    double high = 20;  // px; a follower who stands less than this further up hides him, too
    bool speaks = false;

    bool hidden_by(Vec there, double tall, Space space) const {
        constexpr double to_the_waist = 16;
        const double down = there.y - y;
        const bool half = space == narrow || (space == crowd && !speaks);
        return std::fabs(there.x - x) < wide && down > -high && down < (half ? to_the_waist : tall);
    }
};
std::vector<Other> others_beside(const Follower& who) {
    std::vector<Other> all{{heroine->x, heroine->y, game.suit_on ? far_aside : 16, 20, true}};
    const double with_ears = game.suit_on ? 20 : 28;
    if (who.is("obj_dereze_follow")) {  // Viriv has chosen her place before him
        const Vec viriv = viriv_follower->goes_to();
        all.push_back({viriv.x, viriv.y, 16, with_ears});
    }
    if (const Handle one = heroine->asked) all.push_back({one->x, one->y, 6 + 0.4 * info(one->sprite).width, 20, true});
    for (const Handle it : everything())
        if (it->is("obj_npc_collision") || (it.as<Figure>() && it->visible)) all.push_back({it->x, it->y});
    return all;
}

// Places in px from the heroine. The best come first: where the follower stands now or is on the way to, on the same
// side of her, on the other side, then anywhere near her.
std::vector<Vec> places_round_her(Vec now) {
    constexpr double back = 18;
    const double side = now.x > 0 ? 1 : -1, out = side * far_aside;
    std::vector<Vec> places{now,           {out, 0},     {-out, 0},     {out, back},   {-out, back},   {out, -back},
                            {-out, -back}, {2 * out, 0}, {-2 * out, 0}, {out, lowest}, {-out, lowest}, {0, lowest}};
    for (double away = 16; away <= farthest; away += 4)
        for (double turn = 0; turn < 360; turn += 15)
            if (const Vec place = along(away, turn); std::fabs(place.y) <= lowest)
                places.push_back({side * place.x, place.y});
    return places;
}
// Whether something that stands nearer to the player, such as a lamp, would hide the face of a follower there.
bool face_hidden(Vec there) {
    constexpr double chin = 10, cheek = 5;  // px from the feet, and from the middle of the face
    return std::ranges::any_of(everything(), [&](const Handle it) {
        const SpriteInfo& look = info(it->sprite);
        const double rim = std::min(8.0, look.width / 4.0);  // px at each side; most things are narrower further up
        const double left = it->x - look.x + rim, right = left + look.width - 2 * rim, top = it->y - look.y;
        return it->visible && look.stands && !it.as<Follower>() && it->y > there.y && top < there.y - chin &&
               left < there.x + cheek && right > there.x - cheek;
    });
}
}

Vec place_in_talk(const Follower& who) {
    const Vec her{heroine->x, heroine->y}, here{who.x, who.y}, now = who.goes_to() - her;
    const std::vector<Other> others = others_beside(who);
    const double tall = std::max(30.0, info(who.sprite).y + 2.0);  // px: height of a person with ears and hair
    const auto hides_somebody = [&](Vec there, Space space) {
        return std::ranges::any_of(others, [&](const Other& one) { return one.hidden_by(there, tall, space); });
    };
    // Around makes these thousands of tests quick; else the picture would stop for some frames in a crowd.
    const Around walls(*heroine, std::max({farthest, length(here - her), length(now)}), "obj_wall_base");
    const auto wall = [&](Vec there) { return walls.blocked(there.x, there.y); };
    const bool she_is_in_a_wall = wall(her);  // where a scene has put her
    const auto can_walk = [&](Vec there) {
        return !wall(there) && clear_between(here, there, wall) &&
               (she_is_in_a_wall || clear_between(there, her, wall));
    };
    const auto good = [&](Vec place, Space space) {
        const Vec there = her + place;
        if (there.x < 8 || there.x > room_size().x - 8 || hides_somebody(there, space)) return false;
        if (game.suit_on) return std::fabs(place.y) <= lowest;
        return (space != wide || !face_hidden(there)) && can_walk(there);
    };
    const bool can_stay = !game.suit_on && length(here - her) <= farthest && !hides_somebody(here, crowd);
    const std::vector<Vec> places = places_round_her(now);
    for (const Space space : {wide, crowd, narrow}) {
        if (space == narrow && can_stay) return here;
        for (const Vec place : places)
            if (good(place, space)) return her + place;
    }
    // No place is free: the follower hides behind the heroine, or stays if a wall is between them.
    return clear_between(here, her, wall) ? her : here;
}
