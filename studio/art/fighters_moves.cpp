// The moves of the heroine and Dereze: for each sprite the poses, and the frames in which they are reached.
#include <algorithm>
#include <initializer_list>
#include <span>

#include "enemies.h"
#include "fighters.h"
#include "people.h"
#include "runtime/maths.h"
#include "strikes.h"

namespace {
// The poses, see Stand: hip, lean, far hand, near hand, far foot, near foot, blade, wind, turn, lift, eyes shut, cries
constexpr Stand stance{{0, 8}, 4, {-5, -7}, {10, -3}, {-7, 0}, {7, 0}, 38, 0.3};
constexpr Stand breath{{0, 7.2}, 6, {-5, -7.4}, {10, -3.8}, {-7, 0}, {7, 0}, 34, 0.25};
constexpr Stand run1{{0, 9}, 26, {-7, -4}, {5, -6}, {-9, 5}, {7, 2}, 200, 1};
constexpr Stand run2{{0, 8}, 24, {5, -6}, {-3, -7}, {5, 0}, {-6, 4}, 206, 0.95};
constexpr Stand dodge{{0, 7}, 12, {8, -2}, {-5, -7}, {-8, 0}, {8, 0}, 196, 0.7};
constexpr Stand back{{-3, 8}, -14, {6, -3}, {-5, 5}, {-8, 0}, {5, 0}, 140, 0.2};
constexpr Stand hit{{3, 7}, 24, {-7, -4}, {9, 0}, {-9, 0}, {10, 0}, 12, 1.1};
constexpr Stand follow{{3, 6}, 30, {-7, -2}, {4, -8}, {-9, 0}, {10, 0}, -38, 0.8};
constexpr Stand rising{{2, 9}, 8, {-7, -3}, {7, 7}, {-8, 0}, {8, 0}, 66, 0.2};
constexpr Stand shield{{-1, 7}, -6, {-6, -5}, {8, -1}, {-8, 0}, {6, 0}, 215, 0.2};
constexpr Stand gather{{0, 7}, 8, {5, -8}, {6, -7}, {-5, 0}, {5, 0}, 40, 0.1};
constexpr Stand release{{0, 9}, -4, {-7, 6}, {9, 6}, {-5, 0}, {5, 0}, 90, -0.7};
constexpr Stand hurt{{-3, 8}, -30, {4, 0}, {9, -2}, {-3, 0}, {6, 3}, 60, -0.5, 0, 0, true, true};
constexpr Stand kneel{{-2, 4}, 16, {3, -9}, {8, -10}, {-9, 0}, {4, 0}, 4, 0, 0, 0, true};
constexpr Stand serves{{0, 8}, 2, {-4, -7}, {9, -4}, {-5, 0}, {5, 0}, 0, 0.1};
constexpr Stand eats{{0, 7.6}, 4, {-4, -7}, {8, 1}, {-5, 0}, {5, 0}, 0, 0.1, 0, 0, true};
constexpr Stand lying{{3, 5}, 0, {-3, -6}, {4, -6}, {-2, -4.6}, {2.4, -4}, -130, -1, -90, 0, true};
constexpr Stand cheer{{0, 9}, -4, {-6, -6}, {5, 9}, {-4, 0}, {4, 0}, 78, 0.8, 0, 0, false, true};
constexpr Stand proud{{0, 9}, 0, {-5, -7}, {7, -4}, {-4, 0}, {4, 0}, 70, 0.3};
constexpr Stand aim{{-1, 7.4}, -2, {5, -4}, {9, -1.6}, {-8, 0}, {7, 0}, 0, 0.3};
constexpr Stand aim_low{{-1, 6.8}, 0, {5, -4.4}, {9, -2.2}, {-8, 0}, {7, 0}, 0, 0.25};
constexpr Stand recoil{{-3, 7.4}, -14, {3, -4}, {7, 0}, {-9, 0}, {6, 0}, 12, 0.9};
constexpr Stand cocked{{-3, 8}, -18, {7, 0}, {-8, 4}, {-7, 0}, {6, 1}, 120, 0.2};
constexpr Stand thrown{{3, 7.4}, 22, {-7, -3}, {11, 1}, {-9, 1}, {9, 0}, 10, 0.9};
constexpr Stand crouch{{-1, 5}, 22, {-6, -5}, {7, -7}, {-8, 0}, {7, 0}, 30, 0};
constexpr Stand leap{{0, 9}, -10, {-8, 2}, {8, 0}, {-4, 4}, {5, 6}, 60, -0.6, 0, 14};
constexpr Stand sprint{{2, 7}, 40, {-8, -1}, {10, -2}, {-11, 2}, {9, 0}, 4, 1.15};
constexpr Stand kick{{0, 8}, -8, {-6, 2}, {-5, -3}, {-1, 3}, {15, 6}, 0, 1, 20, 4};
constexpr Stand punch{{4, 7}, 26, {-7, -4}, {12, 0}, {-10, 0}, {10, 0}, 0, 1};
constexpr Stand upright{{0, 9}, 0, {-4, -8}, {4, -8}, {-3, 0}, {3, 0}, -80, 0.1};
constexpr Stand arm_up{{0, 9}, -6, {-5, -7}, {3, 10}, {-5, 0}, {5, 0}, 90, 0.1};
constexpr Stand lifts{{0, 9}, -6, {-8, 8}, {9, 9}, {-5, 0}, {5, 0}, 90, 0.1};
constexpr Stand arms_wide{{0, 9}, -10, {-10, 1}, {10, 2}, {-5, 0}, {5, 0}, 60, -1};
constexpr Stand clutch{{-1, 6}, 20, {4, -5}, {4, -4}, {-6, 0}, {5, 0}, -60, 0, 0, 0, true};
constexpr Stand sheathed{{-2, 6}, 24, {3, -7}, {-1, -8}, {-10, 0}, {8, 0}, 196, 0.2};
constexpr Stand sheathed_low{{-2, 5.4}, 26, {3, -7.2}, {-1, -8.2}, {-10, 0}, {8, 0}, 194, 0.4};
constexpr Stand held{{0, 10}, -4, {-9, 4}, {9, 4}, {-3, 1}, {3, 1}, 0, -0.4, 0, 4, true};

constexpr Stand push{{0, 9}, -4, {-9, 10}, {9.6, 10.6}, {-3, 2}, {4, 3}, 90, 0.1, 0, 8};
constexpr Stand yield{{0, 8}, 6, {-10, 6}, {10, 6.6}, {-4, 1}, {5, 2}, 90, 0.6, 0, 6, true};

enum class Show { nothing, arc, rise, wide, wing, flash, beam, great_beam, puff, ring };
struct Key {
    double at;  // the frame in which the pose is reached
    const Stand* stand;
    double power = 0;           // of the tool, 0 to 1; below 0: it has been thrown
    Show show = Show::nothing;  // an effect of light for two frames from here on; beams last six
    double x = 0, y = 0;        // px by which the fighter has moved forward and up
    bool left = false;          // looks to the left from here on
};

struct Move {
    const char* sprite;
    Fighter who;
    Tool tool;
    std::initializer_list<Key> keys;
    bool round = false;  // a loop: after the last frame comes the first
};

void effect(Puppet& p, Show show, double age, Colour c) {
    const bool fresh = age < 1;
    const Paint light = bright(c);
    const double r = (fresh ? 25 : 27) + (p.tool == Tool::great_sword || p.tool == Tool::axe ? 13 : 0),
                 thick = fresh ? r / 4 : 3;
    const auto slash = [&](Point centre, double from, double to) {
        p.part(light, crescent(centre, r, thick, from, to));
        if (fresh) p.part(inside(flat(steel5)), crescent(centre, r - 1, thick - 3, from + 8, to - 8));
    };
    switch (show) {
        case Show::nothing: break;
        case Show::arc: slash({5, -15}, fresh ? -100 : -60, 8); break;
        case Show::rise: slash({4, -17}, -70, fresh ? 62 : 20); break;
        case Show::wide: slash({6, -14}, -35, fresh ? 75 : 40); break;
        case Show::wing: slash({fresh ? 42.0 : 54.0, -15}, -75, 75); break;  // flies from the blade to the enemy
        case Show::flash:
            p.part(light, star(p.muzzle.x + 3, p.muzzle.y, fresh ? 10 : 6, fresh ? 4 : 2.4, 8, 11));
            p.part(flat(steel5), star(p.muzzle.x + 3, p.muzzle.y, fresh ? 6 : 2.6, fresh ? 2.6 : 1.4, 8, 11));
            break;
        case Show::beam:
        case Show::great_beam: break;  // drawn later by shoot(), above everything else
        case Show::puff:
            for (int i = 0; i < 3; ++i)
                p.part(steel4, ellipse(-9.0 - 6 * i - 3 * age, -2.0 - i * 0.8, 3.6 - i * 0.7 - age, 3 - i * 0.6 - age));
            break;
        case Show::ring: break;  // see ring()
    }
}

// A ring of light round the feet. Its far half is drawn before the fighter, its near half after him.
void ring(Puppet& p, bool near, double age, Colour c) {
    const double wide = age < 1 ? 16 : 20, high = 0.38 * wide, thick = age < 1 ? 2.4 : 1.6, y = -2;
    p.part(bright(c), ellipse(0, y, wide, high) - ellipse(0, y, wide - 1.5 * thick, high - thick) -
                          box(-40, near ? -40 : y, 40, near ? y : 40));
}

// A shot: a flash at the muzzle and a beam to the picture's edge; from age 4 on thin lines.
void shoot(Puppet& p, const Sprite& s, bool great, int age, Colour c) {
    const Point from = p.place(p.muzzle);
    const Point muzzle{from.x - s.x + 3, from.y - s.y};
    const double end = s.width - s.x - 4.0, high = great ? 26 : 13;
    const Ramp colour = great ? Ramp::gold : ramp(c);
    Drawing d = s.drawing();
    if (age < 4) {
        for (int side : {-1, 1})
            threads(d, {muzzle.x + 8, muzzle.y + side * high * 0.56}, {end + 4, muzzle.y + side * high * 0.5}, 2,
                    colour, 1);  // thin lines along the beam's edges
        beam(d, muzzle, end, age < 3 ? high : high * 0.6, colour, age);
    } else
        threads(d, muzzle, {end, muzzle.y}, high * 0.6, colour, age - 4);
    put(p, d.picture);
}

constexpr Fighter zorar{}, gold_zorar{.form = 1}, shard_zorar{.form = 2}, small_zorar{.scale = 0.9};
constexpr Fighter dereze{.dereze = true}, phase{.dereze = true, .form = 1}, phase_zx{.dereze = true, .form = 2},
    phase_back{.dereze = true, .form = 1, .rear = true}, small_dereze{.dereze = true, .scale = 0.88},
    slayer{.dereze = true, .masked = true};
constexpr Colour edge(const Fighter& who) {  // the colour of light on a fighter's blade and tools
    return who.dereze      ? who.form == 1   ? red4
                             : who.form == 2 ? teal4
                                             : violet4
           : who.form == 1 ? gold4
           : who.form == 2 ? red4
                           : teal4;
}

Picture act(const Move& move, const Sprite& s) {
    const double scale = move.who.scale;
    Puppet p(s.width, s.height, {double(s.x), double(s.y)}, scale);
    p.who = move.who;
    p.tool = move.tool;
    p.t = s.phase();
    const std::span<const Key> keys(move.keys.begin(), move.keys.size());
    std::size_t k = 0;
    while (k + 1 < keys.size() && keys[k + 1].at <= s.frame) ++k;
    const Key& a = keys[k];
    const bool last = k + 1 == keys.size();
    const Key& b = last ? (move.round ? keys[0] : a) : keys[k + 1];
    const double end = last ? s.frames : b.at,
                 share = end > a.at ? std::clamp((s.frame - a.at) / (end - a.at), 0.0, 1.0) : 0;
    const Stand stand = mix(*a.stand, *b.stand, share);
    p.power = mix(a.power, b.power, share);
    if (a.power < 0) p.tool = Tool::none;
    const double x = mix(a.x, b.x, share), y = mix(a.y, b.y, share);
    if (x != 0 || y != 0 || a.left)
        p.bend = [=, left = a.left](Point q) { return Point{(left ? -q.x : q.x) + x, q.y - y}; };
    const auto place = p.bend;
    const bool shows = s.frame < a.at + 2, rings = shows && a.show == Show::ring;
    const Colour light = move.tool == Tool::great_sword ? gold4 : edge(move.who);
    if (rings) ring(p, false, s.frame - a.at, light);
    p.draw(stand);
    p.bend = place;
    if (rings) ring(p, true, s.frame - a.at, light);
    if (shows) effect(p, a.show, s.frame - a.at, light);
    outline(p.picture);
    for (const Key& key : keys)
        if ((key.show == Show::beam || key.show == Show::great_beam) && s.frame >= key.at && s.frame < key.at + 6)
            shoot(p, s, key.show == Show::great_beam, int(s.frame - key.at), edge(move.who));
    if (move.who.form) outline(p.picture, lighter(edge(move.who), s.frame % 2 ? -1 : 0));
    return p.picture;
}

// sprite, who, tool, then for each pose: frame, pose, power, effect, x, y, looks left; at last: is it a loop?
constexpr Move moves[]{
    // The heroine: stance, steps, shield.
    {"spr_zorar_battle_stance", zorar, Tool::saber, {{0, &stance}, {2, &breath}}, true},
    {"spr_zorar_stance", zorar, Tool::saber, {{0, &stance}, {2, &breath}}, true},
    {"spr_zorar_battle_stance_2", zorar, Tool::saber, {{0, &breath}, {3, &stance}}},
    {"spr_zorar_move", zorar, Tool::saber, {{0, &crouch}, {2, &dodge, 0, Show::puff}, {7, &dodge}, {9, &stance}}},
    {"spr_zorar_shielding", zorar, Tool::saber, {{0, &stance}, {2, &shield}}},
    {"spr_zorar_item_shield",
     zorar,
     Tool::orb,
     {{0, &gather}, {4, &gather, 0.7}, {6, &release, 1}, {8, &lifts, 1, Show::ring}}},
    {"spr_zorar_draw_saber",
     zorar,
     Tool::saber,
     {{0, &crouch}, {4, &follow}, {6, &rising, 0, Show::rise}, {9, &proud}, {11, &stance}}},
    {"spr_zorar_pounce", zorar, Tool::none, {{0, &crouch}, {2, &leap}, {5, &leap}, {7, &crouch, 0, Show::puff}}},
    {"spr_zorar_charge",
     zorar,
     Tool::orb,
     {{0, &gather}, {6, &gather, 0.6}, {8, &release, 1, Show::ring}, {11, &release, 0.5}}},
    {"spr_zorar_hurt", zorar, Tool::saber, {{0, &hurt}, {2, &hurt, 0, Show::nothing, -1}}, true},
    {"spr_zorar_dying", zorar, Tool::saber, {{0, &hurt}, {2, &kneel}, {5, &kneel}, {7, &lying}}},
    {"spr_zorar_victory", zorar, Tool::saber, {{0, &proud}, {2, &crouch}, {4, &cheer, 0, Show::rise}, {7, &cheer}}},
    {"spr_zorar_victory_frame", zorar, Tool::saber, {{0, &cheer}}},
    {"spr_zorar_arm_out", zorar, Tool::none, {{0, &aim}, {1, &aim, 0, Show::nothing, 0, -0.5}}, true},
    {"spr_zorar_arm_up", zorar, Tool::none, {{0, &lifts}}},
    // The heroine's skills.
    {"spr_zorar_gunsaber_slash",
     zorar,
     Tool::saber,
     {{0, &stance},
      {3, &back},
      {6, &sprint, 0, Show::puff},
      {9, &sprint},
      {11, &back},
      {12, &hit, 0, Show::arc},
      {14, &follow},
      {17, &follow}}},
    {"spr_zorar_gunsaber_slash_2",
     zorar,
     Tool::saber,
     {{0, &back}, {1, &back}, {2, &hit, 0, Show::arc}, {4, &follow}, {7, &follow}, {9, &stance}}},
    {"spr_zorar_jumpback",
     zorar,
     Tool::saber,
     {{0, &follow}, {4, &crouch}, {7, &leap}, {11, &leap}, {13, &crouch, 0, Show::puff}, {14, &stance}}},
    {"Zorar_EchoSlash_Blue",
     zorar,
     Tool::saber,
     {{0, &stance}, {3, &back}, {4, &back}, {5, &hit, 0, Show::wide}, {7, &follow}}},
    {"Zorar_EchoSlash_Green", zorar, Tool::saber, {{0, &back}, {1, &back}, {2, &hit, 0, Show::wide}, {4, &follow}}},
    {"spr_echo_barrage_green",
     zorar,
     Tool::saber,
     {{0, &follow},
      {2, &follow},
      {3, &rising, 0, Show::rise},
      {5, &back},
      {6, &back},
      {7, &hit, 0, Show::wide},
      {9, &follow}}},
    {"spr_zorar_boomerang",
     zorar,
     Tool::boomerang,
     {{0, &gather}, {4, &cocked}, {9, &cocked}, {10, &thrown, -1}, {14, &stance, -1}}},
    {"spr_zorar_throw",
     zorar,
     Tool::none,  // the grenade or moon that the heroine throws is hidden in her hand
     {{0, &gather}, {2, &cocked}, {3, &cocked}, {4, &thrown}, {7, &thrown}, {10, &proud}}},
    {"spr_zorar_shoot", zorar, Tool::gun, {{0, &aim, 0.4}, {1, &recoil, 0, Show::flash}, {4, &recoil}, {8, &aim}}},
    {"spr_zorar_soul_gun_frame0", zorar, Tool::cannon, {{0, &aim}}},
    {"spr_zorar_soul_gun",
     zorar,
     Tool::cannon,
     {{0, &aim},
      {1, &aim, 0.2},
      {5, &aim, 1},
      {6, &recoil, 0, Show::beam},
      {9, &recoil},
      {12, &aim},
      {13, &aim, 0.2},
      {17, &aim, 1},
      {18, &recoil, 0, Show::beam}}},
    {"spr_zorar_astro_kick", zorar, Tool::none, {{0, &kick}, {2, &kick, 0, Show::nothing, 0, 1}}, true},
    {"spr_zorar_drain_claw", zorar, Tool::launcher, {{0, &aim}, {2, &aim_low}}, true},
    {"spr_zorar_blade_gauntlets",
     zorar,
     Tool::claws,
     {{0, &crouch},
      {2, &crouch},
      {4, &leap, 0, Show::puff, 14},
      {6, &cocked, 0, Show::nothing, 30},
      {7, &hit, 0, Show::arc, 34},
      {9, &back, 0, Show::nothing, 36},
      {10, &follow, 0, Show::wide, 38},
      {13, &crouch, 0, Show::nothing, 36},
      {15, &leap, 0, Show::nothing, 18},
      {18, &crouch, 0, Show::puff},
      {19, &stance}}},
    {"spr_zorar_busterplus",
     zorar,
     Tool::cannon,
     {{0, &crouch},
      {3, &aim, 0.2},
      {7, &aim, 1},
      {8, &recoil, 0, Show::flash},
      {10, &recoil},
      {12, &recoil, 0, Show::beam},
      {15, &recoil},
      {18, &aim},
      {19, &stance}}},
    {"spr_zorar_sword_pose", zorar, Tool::saber, {{0, &sprint}}},
    {"spr_zorar_sword", zorar, Tool::saber, {{0, &back}, {1, &hit, 0, Show::arc}, {3, &follow}}},
    {"spr_zorar_sword_2",
     zorar,
     Tool::saber,
     {{0, &back}, {1, &hit, 0, Show::arc}, {3, &follow}, {4, &follow}, {5, &rising, 0, Show::rise}, {8, &cheer}}},
    {"spr_zorar_sword_3",
     zorar,
     Tool::saber,
     {{0, &back},
      {1, &hit, 0, Show::arc},
      {3, &follow},
      {4, &follow},
      {5, &rising, 0, Show::rise},
      {7, &back},
      {8, &back},
      {9, &hit, 0, Show::wide},
      {11, &follow}}},
    // The heroine in combos.
    {"spr_zorar_tavi_sword_charge", gold_zorar, Tool::great_sword, {{0, &arm_up}, {3, &release}}, true},
    {"spr_zorar_tavi_force_slash",
     gold_zorar,
     Tool::great_sword,
     {{0, &back}, {1, &back}, {2, &hit, 0, Show::arc}, {5, &follow}, {9, &follow}}},
    {"spr_zorar_starlight_slash",
     gold_zorar,
     Tool::great_sword,
     {{0, &back}, {1, &back}, {2, &hit, 0, Show::wide}, {5, &follow}, {9, &stance}}},
    {"zorar_starlight_pose",
     gold_zorar,
     Tool::saber,
     {{0, &crouch}, {2, &arm_up, 0, Show::ring}, {5, &arm_up}, {7, &cheer}}},
    {"spr_zorar_crouch", zorar, Tool::saber, {{0, &crouch}}},
    {"spr_zorar_close_combat",
     zorar,
     Tool::saber,
     {{0, &sprint, 0, Show::nothing, -30},       {2, &punch, 0, Show::nothing, -20},
      {3, &kick, 0, Show::nothing, -12},         {7, &leap, 0, Show::nothing, 4, 8},
      {8, &sprint, 0, Show::puff, 30, 0, true},  {10, &back, 0, Show::nothing, 22, 0, true},
      {11, &hit, 0, Show::arc, 16, 0, true},     {13, &follow, 0, Show::nothing, 14, 0, true},
      {14, &leap, 0, Show::puff, -10, 10},       {17, &cocked, 0, Show::nothing, -18, 8},
      {18, &kick, 0, Show::nothing, -12, 2},     {20, &kick, 0, Show::nothing, -8},
      {21, &sprint, 0, Show::puff, 30, 0, true}, {23, &punch, 0, Show::flash, 18, 0, true},
      {27, &leap, 0, Show::nothing, 8, 6, true}, {28, &sprint, 0, Show::puff, -30},
      {30, &back, 0, Show::nothing, -20},        {31, &rising, 0, Show::rise, -14},
      {33, &cheer, 0, Show::nothing, -12},       {34, &leap, 0, Show::puff, 6, 16},
      {36, &back, 0, Show::nothing, -12, 10},    {37, &hit, 0, Show::wide, -14},
      {39, &follow, 0, Show::nothing, -14}}},
    {"spr_zorar_hydroblaster", zorar, Tool::cannon, {{0, &aim}, {2, &aim_low}}, true},
    {"spr_hydroblaster_effect",
     zorar,
     Tool::cannon,
     {{0, &aim}, {6, &aim, 0.3}, {28, &aim, 1}, {30, &recoil, 0, Show::flash}, {33, &aim}}},
    {"spr_zorar_gun_del_mondra", zorar, Tool::big_cannon, {{0, &aim}, {2, &aim_low}}, true},
    {"spr_gun_del_mondra_effect",
     zorar,
     Tool::big_cannon,
     {{0, &aim},
      {4, &aim, 0.2},
      {16, &aim, 1},
      {17, &recoil, 0.4, Show::beam},
      {21, &aim, 0.5},
      {26, &aim, 1},
      {27, &recoil, 0.4, Show::beam},
      {31, &aim, 0.5},
      {36, &aim, 1},
      {37, &recoil, 0, Show::great_beam},
      {42, &recoil},
      {48, &aim}}},
    {"spr_zorar_viriv_shoot",
     zorar,
     Tool::gun,
     {{0, &aim}, {4, &aim, 0.2}, {23, &aim, 1}, {24, &recoil, 0, Show::beam}, {27, &recoil}, {40, &aim}}},
    {"spr_zorar_yum_snack_time", zorar, Tool::none, {{0, &gather}, {3, &cheer}, {5, &gather}}, true},
    {"spr_samurai_right", zorar, Tool::saber, {{0, &sheathed}, {2, &sheathed_low}}, true},
    // The heroine in scenes: smaller, because she stands beside figures that walk through rooms.
    {"spr_zorar_getup",
     small_zorar,
     Tool::none,
     {{0, &lying}, {10, &lying}, {14, &kneel}, {18, &crouch}, {21, &upright}}},
    {"spr_zorar_badly_hurt", zorar, Tool::none, {{0, &kneel}, {3, &clutch}}, true},
    {"spr_zorar_vision", zorar, Tool::none, {{0, &clutch}, {3, &kneel}}, true},
    {"spr_zorar_mind_control", zorar, Tool::none, {{0, &held}, {2, &clutch}}, true},
    {"spr_zorar_nom", zorar, Tool::cake, {{0, &serves}, {2, &eats}, {4, &eats}}, true},
    {"spr_zorar_stance_cutscene", zorar, Tool::saber, {{0, &stance}, {3, &breath}}, true},
    {"spr_zorar_taviform", gold_zorar, Tool::saber, {{0, &stance}, {3, &breath}}, true},
    {"spr_zorar_taviform_magnesia", shard_zorar, Tool::saber, {{0, &stance}, {3, &breath}}, true},
    {"spr_zorar_taviform_magnesia_spawn",
     shard_zorar,
     Tool::saber,
     {{0, &gather}, {3, &gather}, {4, &arms_wide, 0, Show::ring}, {7, &stance}}},
    {"spr_zorar_upleft_dash",
     small_zorar,
     Tool::none,
     {{0, &run1, 0, Show::nothing, 0, 0, true}, {1, &run2, 0, Show::nothing, 0, 0, true}}},
    // Dereze.
    {"spr_dereze_battle_stance", dereze, Tool::saber, {{0, &stance}, {2, &breath}}, true},
    {"spr_dereze_stance", dereze, Tool::saber, {{0, &stance}, {2, &breath}}, true},
    {"spr_dereze_stance_idle", slayer, Tool::none, {{0, &stance}, {2, &breath}}, true},
    {"spr_dereze_side", dereze, Tool::none, {{0, &upright}, {2, &upright, 0, Show::nothing, 0, -0.6}}, true},
    {"spr_dereze_side_pose", dereze, Tool::fist, {{0, &aim, 0.2}, {4, &punch, 1}}, true},
    {"spr_dereze_move", dereze, Tool::saber, {{0, &crouch}, {2, &dodge, 0, Show::puff}, {7, &dodge}, {9, &stance}}},
    {"spr_dereze_shielding", dereze, Tool::saber, {{0, &stance}, {2, &shield}}},
    {"spr_dereze_item_shield",
     dereze,
     Tool::orb,
     {{0, &gather}, {4, &gather, 0.7}, {6, &release, 1}, {8, &lifts, 1, Show::ring}}},
    {"spr_dereze_battlestart",
     dereze,
     Tool::saber,
     {{0, &upright}, {3, &crouch}, {5, &follow}, {6, &rising, 0, Show::rise}, {9, &proud}, {11, &stance}}},
    {"spr_dereze_pounce", dereze, Tool::none, {{0, &crouch}, {2, &leap}, {5, &leap}, {7, &crouch, 0, Show::puff}}},
    {"spr_dereze_charge",
     dereze,
     Tool::orb,
     {{0, &gather}, {7, &gather, 0.6}, {9, &release, 1, Show::ring}, {13, &release, 0.5}}},
    {"spr_dereze_hurt", dereze, Tool::saber, {{0, &hurt}, {2, &hurt, 0, Show::nothing, -1}}, true},
    {"spr_dereze_mind_control_battle", dereze, Tool::none, {{0, &held}, {2, &clutch}}, true},
    {"spr_dereze_dying", dereze, Tool::saber, {{0, &hurt}, {2, &kneel}, {5, &kneel}, {7, &lying}}},
    {"spr_dereze_victory", dereze, Tool::saber, {{0, &proud}, {2, &crouch}, {4, &cheer, 0, Show::rise}, {7, &cheer}}},
    {"spr_dereze_vortex",
     dereze,
     Tool::orb,
     {{0, &upright}, {3, &gather, 0.1}, {14, &gather, 1}, {17, &cocked, 1}, {20, &thrown, 0, Show::flash}}},
    {"spr_dereze_cosmic_rift",
     dereze,
     Tool::saber,
     {{0, &upright}, {3, &arm_up, 0, Show::ring}, {14, &arm_up}, {18, &back}, {19, &back}, {20, &hit, 0, Show::arc}}},
    {"spr_dereze_bb_charge", dereze, Tool::fist, {{0, &gather, 0.2}, {4, &gather, 1}}, true},
    {"spr_dereze_throw",
     dereze,
     Tool::star,
     {{0, &thrown, -1}, {2, &thrown, -1}, {6, &gather}, {9, &cocked}, {11, &cocked}, {12, &thrown, -1}}},
    {"spr_dereze_phase_punch",
     dereze,
     Tool::fist,
     {{0, &gather, 0.1},
      {4, &cocked, 0.6},
      {8, &cocked, 1},
      {9, &sprint, 1},
      {10, &punch, 1, Show::flash},
      {12, &punch, 0.4},
      {14, &punch, 0}}},
    {"spr_dereze_sword_pose", slayer, Tool::saber, {{0, &sprint}}},
    {"spr_dereze_sword_pose_ex", phase, Tool::saber, {{0, &sprint}}},
    {"spr_dereze_sword_pose_zx", phase_zx, Tool::saber, {{0, &sprint}}},
    {"spr_dereze_sword", slayer, Tool::saber, {{0, &back}, {1, &hit, 0, Show::arc}, {3, &follow}}},
    {"spr_dereze_sword_ex", phase, Tool::saber, {{0, &back}, {1, &hit, 0, Show::arc}, {3, &follow}}},
    {"spr_dereze_sword_zx", phase_zx, Tool::saber, {{0, &back}, {1, &hit, 0, Show::arc}, {3, &follow}}},
    {"spr_dereze_antisaber", dereze, Tool::great_sword, {{0, &hit, 0, Show::arc}, {3, &follow}}},
    {"spr_dereze_antisaber_cutscene",
     dereze,
     Tool::saber,
     {{0, &stance}, {2, &back}, {3, &back}, {4, &hit, 0, Show::arc}, {6, &follow}}},
    {"spr_excalibur_pose", dereze, Tool::great_sword, {{0, &sprint}}},
    {"spr_excalibur",
     dereze,
     Tool::great_sword,
     {{0, &gather},
      {3, &arm_up, 0, Show::ring},
      {7, &arm_up},
      {9, &back},
      {10, &hit, 0, Show::arc},
      {13, &follow},
      {20, &follow},
      {21, &follow}}},
    {"spr_samurai_right_dereze", dereze, Tool::saber, {{0, &sheathed}, {2, &sheathed_low}}, true},
    {"spr_berserker_1", dereze, Tool::fist, {{0, &gather, 0.5}, {2, &arms_wide, 1}, {3, &arms_wide, 1}}, true},
    {"spr_spirit_axe_first_frame", dereze, Tool::axe, {{0, &arm_up}}},
    {"spr_spirit_axe",
     dereze,
     Tool::axe,
     {{0, &arm_up}, {4, &back}, {9, &back}, {10, &hit, 0, Show::arc}, {13, &follow}, {18, &follow}, {19, &stance}}},
    {"spr_nightingale",
     dereze,
     Tool::saber,
     {{0, &gather},
      {3, &sheathed},
      {10, &sheathed_low},
      {12, &sprint, 0, Show::puff},
      {15, &sprint, 0, Show::nothing, 16},
      {17, &back, 0, Show::nothing, 22},
      {18, &hit, 0, Show::wing, 26},
      {20, &rising, 0, Show::rise, 26},
      {23, &proud, 0, Show::nothing, 26}}},
    {"spr_dereze_dying_beta", small_dereze, Tool::none, {{0, &hurt}, {3, &kneel}, {5, &kneel}, {7, &lying}}},
    {"spr_dereze_getup_sleep",
     small_dereze,
     Tool::none,
     {{0, &lying, 0, Show::nothing, 0, 0, true},
      {4, &lying, 0, Show::nothing, 0, 0, true},
      {7, &kneel, 0, Show::nothing, 0, 0, true},
      {9, &crouch, 0, Show::nothing, 0, 0, true},
      {11, &upright, 0, Show::nothing, 0, 0, true}}},
    {"spr_dereze_hurt_cutscene", small_dereze, Tool::none, {{0, &clutch}, {2, &kneel}}, true},
    {"spr_dereze_cry", small_dereze, Tool::none, {{0, &kneel}, {2, &clutch}}, true},
    {"spr_dereze_pushback",
     phase,
     Tool::none,
     {{0, &push, 0, Show::nothing, 0, -16}, {2, &push, 0, Show::nothing, 0, -15}},
     true},
    {"spr_dereze_pushback_noenergy",
     phase,
     Tool::none,
     {{0, &yield, 0, Show::nothing, 0, -16}, {2, &yield, 0, Show::nothing, 0, -17}},
     true},
    {"spr_dereze_attack_magnesia",
     phase,
     Tool::saber,
     {{0, &stance}, {2, &back}, {3, &back}, {4, &hit, 0, Show::arc}, {6, &follow}}},
    {"spr_dereze_attack_magnesia_spawn",
     phase,
     Tool::saber,
     {{0, &crouch}, {3, &gather}, {4, &arms_wide, 0, Show::ring}, {7, &stance}}},
    {"spr_dereze_gear_up", dereze, Tool::none, {{0, &upright}, {4, &gather}, {8, &arm_up}}},
    // Dereze's stronger forms.
    {"spr_phase_mode_stance", phase, Tool::saber, {{0, &stance}, {2, &breath}}, true},
    {"spr_phase_mode_stance_zx", phase_zx, Tool::saber, {{0, &stance}, {2, &breath}}, true},
    {"spr_phase_mode_idle", phase, Tool::saber, {{0, &proud}, {2, &proud, 0, Show::nothing, 0, -0.6}}, true},
    {"spr_phase_mode_idle_back", phase_back, Tool::saber, {{0, &proud}, {2, &proud, 0, Show::nothing, 0, -0.6}}, true},
    {"spr_phase_mode_side_idle", phase, Tool::saber, {{0, &stance}, {2, &breath}}, true},
    {"spr_phase_mode_attack_1", phase, Tool::fist, {{0, &punch, 0.5}, {2, &punch, 1}}, true},
    {"spr_phase_mode_attack_1_zx", phase_zx, Tool::fist, {{0, &punch, 0.5}, {2, &punch, 1}}, true},
    {"spr_phase_mode_transform",
     phase,
     Tool::none,
     {{0, &clutch}, {4, &gather}, {7, &crouch}, {8, &arms_wide, 0, Show::ring}, {10, &arms_wide}, {13, &proud}}},
    {"spr_phase_mode_transform_zx",
     phase_zx,
     Tool::none,
     {{0, &clutch}, {4, &gather}, {7, &crouch}, {8, &arms_wide, 0, Show::ring}, {10, &arms_wide}, {13, &proud}}},
};

// The heroine disappears: she crouches, turns to light, becomes thin lines and sparks. "respawn" is the same backwards.
Picture vanish(const Sprite& s) {
    const int step = s.says("respawn") ? 6 - s.frame : s.frame;
    Drawing d = s.drawing();
    if (step < 2) {
        d.picture = act(*std::ranges::find(moves, std::string_view("spr_zorar_crouch"), &Move::sprite), s);
        if (step == 1)
            for (Colour& c : d.picture.pixels)
                if (c != clear) c = c == night1 ? teal4 : steel5;
    } else if (step < 4) {
        for (int i = 0; i < 6; ++i) {
            const double x = (-7.5 + 3 * i) * (step == 2 ? 1 : 0.7), high = step == 2 ? 30 : 46;
            d.part(flat(i % 2 ? steel5 : teal5), polygon({{x - 0.8, 0}, {x, -high + 3 * (i % 3)}, {x + 0.8, 0}}));
        }
        outline(d.picture, teal4);
    } else if (step < 6) {
        embers(d, {0, -26}, 16 + 6.0 * (step - 4), Ramp::teal, step == 4 ? 0.4 : 0.75, 12);
    }
    return d.picture;
}

// The moonlight dive: the heroine flies head first, with her blade in front. The game turns this picture
// round her feet.
Picture dives(const Sprite& s) {
    static const Move flies{
        "", zorar, Tool::saber, {{0, &sprint, 0, Show::nothing, 0, -30}, {2, &sprint, 0, Show::nothing, 0, -29}}, true};
    return fallen(fallen(fallen(act(flies, s))));
}

// These sprites of Dereze look to the left, because the game shows them mirrored in a fight.
constexpr std::string_view look_left[] = {
    "spr_dereze_stance",
    "spr_dereze_move",
    "spr_dereze_shielding",
    "spr_dereze_hurt",
    "spr_dereze_dying",
    "spr_dereze_mind_control_battle",
    "spr_dereze_side",
    "spr_dereze_side_pose",
    "spr_dereze_sword",
    "spr_dereze_sword_ex",
    "spr_dereze_sword_zx",
    "spr_dereze_sword_pose",
    "spr_dereze_sword_pose_ex",
    "spr_dereze_sword_pose_zx",
    "spr_dereze_antisaber",
    "spr_dereze_attack_magnesia",
    "spr_dereze_attack_magnesia_spawn",
    "spr_excalibur",
    "spr_excalibur_pose",
    "spr_spirit_axe",
    "spr_spirit_axe_first_frame",
    "spr_nightingale",
};
// Viriv hovers over the barrel of the gun that fires with her power.
Picture with_viriv(Picture p, const Sprite& s) {
    constexpr int pictures_each = 4;
    const Stance stance{.facing = Facing::right, .step = double(s.frame / pictures_each % 4)};
    p.paste(figure(person("spr_viriv_right"), stance, s.width, s.height, s.x + 20, s.y - 25), 0, 0);
    return p;
}
Picture on_strings(const Picture& member, const Sprite& s) {
    Drawing d = s.drawing();
    strings(d, s, -24);
    d.picture.paste(member, 0, 0);
    return d.picture;
}
Picture paint_move(const Move& move, Sprite s) {
    // Until the ring appears in frame 8, the body is only light, because this sprite serves for Dereze with and without
    // his mask.
    if (s.says("transform") && s.frame < 8) {
        Move before = move;
        before.who = dereze;
        Picture p = act(before, s);
        for (Colour& c : p.pixels)
            if (c != clear) c = c == night1 ? edge(move.who) : steel5;
        return p;
    }
    if (move.sprite == std::string_view("spr_zorar_viriv_shoot")) return with_viriv(act(move, s), s);
    const bool left = std::ranges::find(look_left, move.sprite) != std::end(look_left);
    if (left) s.x = s.width - s.x;
    Picture p = act(move, s);
    if (s.says("control")) p = on_strings(p, s);
    return left ? mirrored(p) : p;
}

std::vector<Family::Row> rows() {
    std::vector<Family::Row> all{{"spr_zorar_despawn", vanish}, {"spr_zorar_respawn", vanish}};
    all.push_back({"spr_moonlight_dive_zorar", dives});
    for (const Move& move : moves)
        all.push_back({move.sprite, [&move](const Sprite& s) { return paint_move(move, s); }});
    return all;
}
const Family fighters(rows());
}
