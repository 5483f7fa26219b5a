// Small poses of the cast for scenes, in the size in which people walk.
#include <algorithm>

#include "core/company.h"
#include "people.h"
#include "registry.h"
#include "strikes.h"

namespace {
// Pastes a figure so that its feet stand on the sprite's origin, or (dx, dy) pixels away from it.
void place(Picture& p, const Sprite& s, const Picture& who, int dx = 0, int dy = 0) {
    p.paste(who, s.x - 20 + dx, s.y - 34 + dy);
}

// Paints somebody who lies on his back, the head on the left.
void lay(Picture& p, const Sprite& s, const Person& who, bool eyes_closed = true, int dx = 0, int dy = 0) {
    const Picture flat = fallen(figure(who, {.facing = Facing::down, .eyes_closed = eyes_closed}));
    p.paste(flat, s.x - 22 + dx, s.y - 27 + dy);
}

void cup(Picture& p, int x, int y, bool steam) {
    p.rect(x - 1, y - 1, 6, 5, night1);
    p.rect(x, y, 4, 3, steel5);
    p.rect(x + 3, y, 1, 3, steel3);
    p.rect(x, y, 4, 1, earth2);
    if (steam) {
        p.dot(x + 1, y - 3, steel5);
        p.dot(x + 2, y - 4, steel4);
        p.dot(x + 1, y - 5, steel4);
    }
}

Picture lying(const Sprite& s) {
    Picture p(s.width, s.height);
    lay(p, s, person(s.name));
    return p;
}

Picture sip(const Sprite& s) {
    Picture p(s.width, s.height);
    const Person who = person(s.says("dereze") ? "dereze_beach" : s.name);
    const bool loop = s.says("loop");
    const double at = loop ? 0.5 : s.phase();
    const bool drinks = loop ? s.frame % 4 > 1 : at > 0.4 && at < 0.8;
    place(p, s, figure(who, {.facing = Facing::down, .eyes_closed = drinks, .pose = Pose::hold}));
    cup(p, s.x - 2, s.y - (drinks ? 12 : 9), false);
    return p;
}

// The day at the beach: Zorar kneels at the sand castle and pats it; two friends wave to Viriv, who runs past; later
// three raise their arms for the ball.
Picture builds_sand_castle(const Sprite& s) {
    Picture p(s.width, s.height);
    place(p, s, figure(person(s.name), {.facing = Facing::right, .pose = Pose::kneel}), s.frame % 2);
    return p;
}
Picture waves(const Sprite& s) {
    Picture p(s.width, s.height);
    place(p, s,
          figure(person(s.name), {.facing = s.says("up") ? Facing::up : Facing::down,
                                  .pose = s.frame % 2 ? Pose::arm_up : Pose::stand}));
    return p;
}

// The commander thinks with closed eyes, then looks up again.
Picture ponder(const Sprite& s) {
    Picture p(s.width, s.height);
    const bool hope = s.name.ends_with("Hope"), low = hope ? s.frame < 4 : s.frame > 0;
    place(p, s,
          figure(person("viruzo"),
                 {.facing = Facing::down, .eyes_closed = low, .pose = hope && s.frame > 6 ? Pose::arm_up : Pose::hold}),
          0, low ? 1 : 0);
    return p;
}

// Zorar aims, seen from behind. While she speaks, her other hand speaks, too.
Picture aim_up(const Sprite& s) {
    Picture p(s.width, s.height);
    Stance stance{.facing = Facing::up, .pose = Pose::arm_up};
    if (s.frame >= s.frames) {
        gait::Shown shown = gait::shown(s.gait, s.frames, s.frame - s.frames);
        if (shown.gesture == gait::thinks || shown.gesture == gait::hips) shown.far = 0;
        if (shown.gesture != gait::bows) shown.gesture = gait::other_hand;
        lives(stance, shown);
        stance.rests = 0;
    }
    place(p, s, figure(person(s.name), stance));
    p.rect(s.x + 4, s.y - 30, 4, 12, night1);
    p.rect(s.x + 5, s.y - 29, 2, 9, teal4);
    p.rect(s.x + 5, s.y - 28, 1, 8, steel5);
    p.dot(s.x + 6, s.y - 29, night1);
    p.dot(s.x + 7, s.y - 30, clear);
    p.rect(s.x + 4, s.y - 20, 4, 1, gold4);
    return p;
}

Picture jet(const Sprite& s) {
    Picture p(s.width, s.height);
    Person who = person(s.name);
    who.worn &= ~unsigned(worn::jets);
    who.worn_colour = red4;
    place(p, s, figure(who, {.facing = Facing::down, .step = double(s.frame % 2), .flying = true}), 0, -8);
    return p;
}

// Zorar strokes a dog. Only her arm moves; the dog is a sprite of its own.
Picture pet(const Sprite& s) {
    Picture p(s.width, s.height);
    const bool left = s.says("left");
    // She stands 9 px beside the sprite's origin, to leave room for the dog's head.
    place(p, s, figure(person("zorar"), {.facing = left ? Facing::left : Facing::right, .pose = Pose::reach}),
          left ? 9 : -9, s.frame % 2);
    return p;
}

// The three rivals at their table; the heroine sits with them, unless the name says "nozorar".
Picture table(const Sprite& s) {
    Picture p(s.width, s.height);
    if (s.frame < s.frames)
        for (const auto& [who, look, x, y] : company(s.name)->seats) seat(p, look, s.x + x, s.y + y);
    Drawing d = s.drawing();
    d.part(earth3, box(-43, -7, 43, 0));
    d.part(earth5, box(-46, -12, 46, -6));
    Picture front = d.finish();
    p.paste(front, 0, 0);
    for (int x : {-34, -12, 12, 34}) cup(p, s.x + x - 2 + 7, s.y - 14, x == -12);
    p.rect(s.x - 43, s.y - 14, 9, 7, night1);  // a cake in front of Vavor
    p.rect(s.x - 42, s.y - 13, 7, 2, steel5);
    p.rect(s.x - 42, s.y - 11, 7, 3, gold4);
    p.rect(s.x - 42, s.y - 10, 7, 1, red4);
    return p;
}

// Soldiers who have lost a fight lie on the ground: one with his helmet on back to front, one with jam on his sleeve,
// one with a note in his hand.
Picture fallen_soldiers(const Sprite& s) {
    Picture p(s.width, s.height);
    const Colour light[] = {red3, blue3, green3};
    Person who = person("soldier_red");
    who.main = who.worn_colour = light[s.number() % 3];
    lay(p, s, who);
    if (s.number() == 0) {
        Picture helmet = fallen(figure(who, {.facing = Facing::up}));
        for (int y = 0; y < helmet.height; ++y)
            for (int x = 20; x < helmet.width; ++x) helmet.dot(x, y, clear);
        p.paste(helmet, s.x - 22, s.y - 27);
    }
    if (s.number() == 2) p.rect(s.x + 1, s.y - 12, 3, 2, red4);
    if (s.number() == 3) {
        p.rect(s.x - 1, s.y - 9, 6, 5, night1);
        p.rect(s.x, s.y - 8, 4, 3, steel5);
        p.rect(s.x + 1, s.y - 7, 2, 1, steel2);
    }
    return p;
}

// Two soldiers without their uniforms: in long underwear, with socks in the colours of their uniforms.
Picture undressed_soldiers(const Sprite& s) {
    Picture p(s.width, s.height);
    Person who{.hair_colour = earth2, .skin = skin4, .main = steel5, .second = steel5, .legs = steel4, .shoes = red4};
    lay(p, s, who, true, 3, -4);
    who.hair_colour = night3;
    who.skin = skin2;
    who.shoes = green4;
    lay(p, s, who, true, -5, 5);
    return p;
}

Picture gunman(const Sprite& s) {  // a soldier aims, and his hands shake
    Picture p(s.width, s.height);
    const Facing to = s.says("right") || s.says("battle") ? Facing::right
                      : s.says("downleft")                ? Facing::left
                      : s.says("up")                      ? Facing::up
                                                          : Facing::down;
    place(p, s, figure(person(s.name), {.facing = to, .aiming = true}),
          s.frame % 2 ? (to == Facing::right ? -1 : 1) : 0);
    return p;
}

// A soldier, seen from behind, who shoots: a flash, and the gun pushes him back.
Picture covering_fire(const Sprite& s) {
    constexpr Colour coats[] = {red3, blue3, green3};
    const Colour coat = coats[std::max(0, s.number() - 1) % 3], shade = lighter(coat, -1);
    const double kick = s.frame == 1 ? 2 : s.frame == 2 ? 1 : 0;
    Drawing d(s.width, s.height, {s.x + 0.5, s.y + 16.0});  // the sprite's origin is at the height of the gun
    d.pair(night4, limb({{2.6, -12, 2.4}, {4, -6, 2.1}, {4.2, -2, 1.8}}));
    d.pair(shade, smooth({{2.2, -3.4}, {6, -3.4}, {6.6, 0.4}, {2, 0.4}}));
    d.part(steel2, limb({{5.6, -21 + kick, 1.4}, {5.6, -35 + kick, 1.1}}));  // the gun
    d.part(steel4, box(3.6, -29 + kick, 7.6, -23 + kick));
    d.part(coat, limb({{-5, -19.5 + kick, 2}, {-7, -16 + kick, 1.7}, {-4.4, -14.5 + kick, 1.4}}));
    d.part(coat, limb({{5, -19.5 + kick, 2}, {7, -16.5 + kick, 1.7}, {6.4, -20.5 + kick, 1.4}}));
    d.part(coat, smooth({{-5.4, -21 + kick}, {5.4, -21 + kick}, {4.8, -15}, {5.2, -10.4}, {-5.2, -10.4}, {-4.8, -15}}));
    d.part(night4, smooth({{-3, -19 + kick}, {3, -19 + kick}, {3, -13.4}, {-3, -13.4}}));  // his pack
    d.bar(-1, -17 + kick, 2, 1, gold4);
    d.bar(-5, -12, 10, 1, night2);
    d.part(coat, smooth({{-6, -26.4 + kick},
                         {-4, -31.6 + kick},
                         {4, -31.6 + kick},
                         {6, -26.4 + kick},
                         {4.4, -20.6 + kick},
                         {-4.4, -20.6 + kick}}));
    d.bar(-6, -25 + kick, 12, 1, night1);  // the strap of his visor
    d.part(lighter(coat), limb({{0, -33 + kick, 1}, {0, -28.4 + kick, 1.1}}));
    d.pair(steel4, ellipse(6, -24.6 + kick, 1.2, 2));
    Picture p = d.finish();
    if (kick == 0) return p;
    d.picture = p;
    flash(d, {5.6, -36 + kick}, s.frame == 1 ? 9 : 6, Ramp::gold, 30 * s.frame);
    return d.picture;
}

Picture in_bed(const Sprite& s) {
    Drawing d = s.drawing();
    d.part(earth3, box(-18, -12, 18, 0));
    d.part(steel5, box(-17, -17, 17, -5));
    const Person who = person(s.name);
    lay(d.picture, s, who, true, who.taller - 5);  // the head on the pillow
    d.part(blue3, smooth({{-3, -18}, {15, -17}, {18, -12}, {18, -3}, {8, -1}, {-4, -2}, {-5, -10}}));
    return d.finish();
}

const Family scenes({{"spr_dereze_ded_beach", lying},
                     {"spr_dereze_sip", sip},
                     {"spr_dereze_sip_loop", sip},
                     {"spr_zorar_castle_beach", builds_sand_castle},
                     {"spr_zorar_wave_beach", waves},
                     {"spr_melody_wave_beach", waves},
                     {"spr_zorar_wave_up_beach", waves},
                     {"spr_vavor_wave_beach", waves},
                     {"spr_zivu_wave_beach", waves},
                     {"Viruzo_Coffee", sip},
                     {"Viruzo_Think", ponder},
                     {"Viruzo_Hope", ponder},
                     {"spr_zorar_gunpose_up", aim_up},
                     {"spr_vavor_jet_cutscene", jet},
                     {"spr_melody_jet_cutscene", jet},
                     {"spr_zivu_jet_cutscene", jet},
                     {"spr_zorarpet_left", pet},
                     {"spr_zorarpet_right", pet},
                     {"spr_gals_sitting", table},
                     {"spr_gals_sitting_nozorar", table},
                     {"spr_interact_fallen_soldiers*", fallen_soldiers},
                     {"spr_interact_prison_soldiers", undressed_soldiers},
                     {"spr_soldier_*_gunpose_*", gunman},
                     {"spr_sss_veltrix_force*", covering_fire},
                     {"spr_ks_npc_vennick_2", in_bed},
                     {"spr_ks_npc_vennick_3", in_bed},
                     {"spr_ks_npc_vennick_bed_*", in_bed}});
}
