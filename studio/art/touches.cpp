// People who touch each other, two in one picture. The game shows it in their place: touch() in src/scenes/moves.h.
#include <algorithm>

#include "people.h"
#include "registry.h"

namespace {
// Somebody whose arms are still to be drawn. `x`: how far to the right of the sprite's origin the feet are.
Picture body(const Sprite& s, const Person& who, Facing to, int x = 0, int leans = 0, bool eyes_closed = false) {
    const Stance stance{.facing = to, .eyes_closed = eyes_closed, .pose = Pose::hang};
    return leaning(figure(who, stance, s.width, s.height, s.x + x, s.y), s.y, leans);
}
// An arm over what is there already, 2 px thick. Its shadow lies below it, and where nothing is behind it, it has a
// black line round it.
void arm(Picture& p, const Sprite& s, const Person& who, Point shoulder, Point elbow, Point hand) {
    const Colour sleeve = who.garment == Garment::swimsuit ? who.skin : who.main;
    Picture one(p.width, p.height);
    const auto stroke = [&](Point from, Point to, Colour c) {
        for (int i = 0; i <= 12; ++i)
            one.rect(int(s.x + from.x + (to.x - from.x) * i / 12), int(s.y + from.y + (to.y - from.y) * i / 12), 2, 2,
                     c);
    };
    stroke(shoulder, elbow, sleeve);
    stroke(elbow, hand, sleeve);
    stroke(hand, hand, who.skin);
    for (int y = 0; y < p.height; ++y)
        for (int x = 0; x < p.width; ++x) {
            const bool below = one.at(x, y - 1), beside = one.at(x - 1, y) || one.at(x + 1, y) || one.at(x, y + 1);
            const Colour behind = p.at(x, y);
            if (one.at(x, y) || !(below || beside)) continue;
            if (!behind || behind > solid_colours)
                p.dot(x, y, night1);
            else if (below)
                p.dot(x, y, lighter(behind, -1));
        }
    p.paste(one, 0, 0);
}
// In the second half of its pictures all above the hips is 1 px lower.
Picture breathing(const Sprite& s, Picture p, int hips = 7) {
    if (2 * s.frame >= s.frames)
        for (int y = s.y - hips; y >= 0; --y)
            for (int x = 0; x < p.width; ++x) p.dot(x, y, p.at(x, y - 1));
    return p;
}

// Dereze and Zorar hold each other. `share`: how far their arms have come, from 0 to 1.
Picture embrace(const Sprite& s, double share = 1, bool eyes_closed = false) {
    const Person he = person("dereze"), she = person("zorar");
    const int leans = int(3 * share + 0.5);
    Picture p = body(s, he, Facing::right, 0, leans, eyes_closed);
    p.paste(body(s, she, Facing::left, 12, -leans, eyes_closed), 0, 0);
    const auto to = [&](Point from, Point there) {
        return Point{from.x + share * (there.x - from.x), from.y + share * (there.y - from.y)};
    };
    if (share < 1)
        arm(p, s, she, to({11, -11}, {10, -11}), to({11, -9}, {6, -10}), to({11, -7}, {2, -10}));
    else  // one sees only her hand, on his back
        arm(p, s, she, {-2, -11}, {-2, -11}, {-2, -10});
    arm(p, s, he, to({-1, -11}, {2, -11}), to({-1, -9}, {6, -10}), to({-1, -7}, {12, -11}));
    return breathing(s, p);
}
Picture held(const Sprite& s) { return embrace(s); }
Picture kiss(const Sprite& s) {  // and a heart rises
    const double t = s.phase();
    Sprite still = s;
    still.frame = 0;
    Picture p = embrace(still, std::min(1.0, t * 5), t > 0.2 && t < 0.9);
    if (t > 0.35)
        p.rows(s.x + 3, s.y - 30 - int((t - 0.35) * 6), " oo oo\noRrorro\norrrrro\n orrro\n  oro\n   o",
               {{'o', night1}, {'r', red4}, {'R', red5}});
    return p;
}

// Zorar takes Dereze's hand, from so far away that both lean forward.
Picture hand_in_hand(const Sprite& s) {
    const Person he = person("dereze"), she = person("zorar");
    Picture p = body(s, she, Facing::right, 0, 4);
    p.paste(body(s, he, Facing::left, 24, -4), 0, 0);
    arm(p, s, he, {22, -11}, {18, -9}, {13, -9});
    arm(p, s, she, {1, -11}, {6, -9}, {11, -9});
    return breathing(s, p);
}

// Dizi, who is only light by now, comes down to Zorar and takes her in her arms.
Picture farewell(const Sprite& s) {
    constexpr int down = 12, to_zorar = 27, head = 12;
    const char* look = s.says("right") ? "spr_dizi_fade_right" : "spr_dizi_fade_down_eyesclosed";
    const Person dizi = person("dizi");
    Picture p = draw({look, s.frames, s.width, s.height, s.x, s.y + down, s.frame}).picture;
    Picture zorar =
        figure(person("zorar"), {.facing = Facing::up, .pose = Pose::hang}, s.width, s.height, s.x, s.y + to_zorar);
    p.paste(zorar, 0, 0);
    arm(p, s, dizi, {-7, 2}, {-10, 10}, {-4, 17});
    arm(p, s, dizi, {5, 2}, {7, 10}, {2, 18});
    zorar.rect(0, s.y + to_zorar - head, s.width, s.height, clear);  // only her head is before these arms
    p.paste(zorar, 0, 0);
    p.paste(draw({"spr_dizi_fade_sparks", s.frames, s.width, s.height, s.x, s.y + to_zorar, s.frame}).picture, 0, 0);
    return p;
}

// Zorar stretches out an open hand to somebody above her.
Picture reaches(const Sprite& s) {
    const Person she = person("zorar");
    Picture p = body(s, she, Facing::up);
    arm(p, s, she, {-6, -11}, {-6, -9}, {-6, -7});
    arm(p, s, she, {4, -11}, {7, -17}, {6, -26});
    return p;
}

// Zorar has Viriv back, and squeezes her.
Picture squeezes(const Sprite& s) {
    const Person she = person("zorar");
    Picture p = body(s, she, Facing::right, 0, 2, true);
    p.paste(figure(person("viriv"), {.eyes_closed = true, .ears = -1}, s.width, s.height, s.x + 11, s.y - 4), 0, 0);
    arm(p, s, she, {0, -11}, {5, -8}, {10, -8});
    return breathing(s, p, 5);
}
// At the beach she carries Viriv, who has eaten all the cake.
Picture carries(const Sprite& s) {
    const Person she = person("zorar_beach");
    Picture p = body(s, she, Facing::left, 0, -2);
    p.paste(figure(person("viriv_beach"), {.eyes_closed = true, .ears = -1}, s.width, s.height, s.x - 14, s.y - 4), 0,
            0);
    arm(p, s, she, {-1, -11}, {-6, -8}, {-14, -8});
    return breathing(s, p, 5);
}

// A bony hand comes down from Necromia's sleeve and takes that of the masked Dereze.
Picture taken(const Sprite& s) {
    const Person he = person("murkslayer");
    Picture p = body(s, he, Facing::down);
    arm(p, s, he, {4, -11}, {4, -9}, {4, -7});
    arm(p, s, he, {-6, -11}, {-9, -11}, {-12, -14});
    p = breathing(s, p);
    Drawing d = s.drawing();
    // Her own picture goes on showing her other arm. The wide end of this sleeve hangs before it.
    d.part(night2, polygon({{-11, -46}, {-17, -47}, {-23, -34}, {-22, -18}, {-15, -16}, {-12, -34}}));
    d.part(steel5, limb({{-13, -40, 1.3}, {-14, -30, 1.1}, {-12, -20, 1.4}}));
    for (const double finger : {-13.6, -9.4}) d.part(steel5, limb({{-12, -20, 0.8}, {finger, -14.5, 0.7}}));
    d.part(night3, polygon({{-6, -55}, {-10, -56}, {-14, -48}, {-18, -34}, {-9, -34}, {-7, -46}}));
    d.part(inside(flat(green3)), box(-19, -36, -8, -34));
    p.paste(d.finish(), 0, 0);
    p.rect(s.x - 12, s.y - 15, 2, 3, he.skin);
    return p;
}
// Her soul, which has a picture of its own, holds his hand behind him.
Picture led(const Sprite& s) {
    const Person he = person("murkslayer");
    Picture p = body(s, he, Facing::left);
    arm(p, s, he, {-1, -11}, {2, -10}, {5, -11});
    return breathing(s, p);
}

const Family touches({{"spr_kiss", kiss},
                      {"spr_dereze_holds_zorar", held},
                      {"spr_zorar_takes_his_hand", hand_in_hand},
                      {"spr_dizi_holds_*", farewell},
                      {"spr_zorar_reaches_up", reaches},
                      {"spr_zorar_hugs_viriv", squeezes},
                      {"spr_zorar_carries_viriv", carries},
                      {"spr_murkslayer_taken_down", taken},
                      {"spr_murkslayer_taken_left", led}});
}
