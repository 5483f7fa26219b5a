// Which enemy a sprite shows, and what it does in each of its pictures.
#include "enemies.h"

#include <algorithm>
#include <stdexcept>

#include "runtime/maths.h"

double mix(double a, double b, double share) { return a + (b - a) * share; }
Point mix(Point a, Point b, double share) { return {mix(a.x, b.x, share), mix(a.y, b.y, share)}; }

double Foe::wave(double size, double ahead) const { return size * maths::sin(2 * pi * (t + ahead)); }

void Foe::twist(double degrees, Point about) {
    const double a = degrees * pi / 180, c = maths::cos(a), s = maths::sin(a);
    bend = [=, before = bend](Point p) {
        const double x = p.x - about.x, y = p.y - about.y;
        const Point turned{about.x + x * c - y * s, about.y + x * s + y * c};
        return before ? before(turned) : turned;
    };
}
void Foe::shift(double dx, double dy) {
    bend = [=, before = bend](Point p) {
        const Point moved{p.x + dx, p.y + dy};
        return before ? before(moved) : moved;
    };
}
void Foe::eyes(double x, double y, int width, int height, Colour c) {
    bar(look() - x - width / 2.0, y, width, height, c);
    bar(look() + x - width / 2.0, y, width, height, c);
}

Shape boulder(double x, double y, double rx, double ry, int turn) {
    constexpr double rough[] = {1, 0.86, 1.04, 0.9, 1.02, 0.88, 1.05, 0.92};
    std::vector<Point> points;
    for (int i = 0; i < 8; ++i) {
        const double a = 2 * pi * (i + 0.3) / 8, r = rough[(i + turn * 3 + 16) % 8] * 1.06;
        points.push_back({x + rx * r * maths::cos(a), y + ry * r * maths::sin(a)});
    }
    return polygon(std::move(points));
}

Shape flame(double x, double y, double width, double height, double lean) {
    const double w = width / 2;
    return smooth({{x, y}, {x - w, y - height * 0.2}, {x - w * 0.8, y - height * 0.5}, {x - w * 0.3 + lean / 2, y - height * 0.7},
                   {x + lean, y - height}, {x + w * 0.5 + lean / 2, y - height * 0.6}, {x + w, y - height * 0.35}, {x + w * 0.7, y - height * 0.08}});
}

Shape crescent(Point centre, double outer, double thick, double from, double to) {
    std::vector<Point> points;
    constexpr int steps = 14;
    for (int i = 0; i <= steps; ++i) {
        const double a = mix(from, to, double(i) / steps) * pi / 180;
        points.push_back({centre.x + outer * maths::cos(a), centre.y + outer * maths::sin(a)});
    }
    for (int i = steps - 1; i > 0; --i) {
        const double share = double(i) / steps, a = mix(from, to, share) * pi / 180;
        const double inner = outer - thick * maths::sin(pi * share);
        points.push_back({centre.x + inner * maths::cos(a), centre.y + inner * maths::sin(a)});
    }
    return polygon(std::move(points));
}

// A blade from the hand: angle in degrees, 0 to the right, 90 up.
void blade(Foe& f, Point hand, double angle, double length, double wide, const Paint& metal, Colour grip) {
    const double a = -angle * pi / 180, c = maths::cos(a), s = maths::sin(a);
    const auto at = [&](double along, double across) { return Point{hand.x + along * c - across * s, hand.y + along * s + across * c}; };
    f.part(grip, limb({{at(-2, 0).x, at(-2, 0).y, 0.9}, {at(2, 0).x, at(2, 0).y, 0.9}}));
    f.part(grip, limb({{at(2.4, -2).x, at(2.4, -2).y, 0.8}, {at(2.4, 2).x, at(2.4, 2).y, 0.8}}));
    f.part(metal, polygon({at(3, -wide), at(length - wide * 2, -wide), at(length, 0), at(length - wide, wide), at(3, wide)}));
}

void legs(Foe& f, Colour trousers, Colour boots, double apart, double knee) {
    f.part(lighter(trousers, -1), limb({{apart, -10, 2.7}, {apart + 0.6 + knee, -5, 2.3}, {apart + 0.8, -2.6, 2.1}}));
    f.part(trousers, limb({{-apart, -10, 2.7}, {-apart - 0.6 - knee, -5, 2.3}, {-apart - 0.8, -2.6, 2.1}}));
    f.part(boots, smooth({{apart - 1.6, -3.4}, {apart + 3, -3.4}, {apart + 3.8, 0.3}, {apart - 2, 0.3}}) +
                      smooth({{-apart + 1.6, -3.4}, {-apart - 3, -3.4}, {-apart - 3.8, 0.3}, {-apart + 2, 0.3}}));
}

namespace {
using namespace foes;
const Species all[] = {
    {"hyperbee", gold4, night3, hyperbee},
    {"grimrock", earth3, red3, grimrock},
    {"moleculoid", violet3, green3, moleculoid},
    {"riptide", blue3, teal3, riptide},
    {"specter", steel4, violet3, specter},
    {"avirell", red3, gold4, avirell},
    {"kaprosaur", green3, gold4, kaprosaur},
    {"hydravine", green3, red3, hydravine},
    {"replia", teal3, gold4, replia},
    {"pyrowyrm", red3, gold4, pyrowyrm},
    {"slinky", earth3, violet3, slinky},
    {"kerberos", earth3, red3, kerberos},
    {"psychozoa", violet3, blue3, psychozoa},
    {"xenotaur", blue3, gold3, xenotaur},
    {"bandit_p", violet3, red3, bandit_p},
    {"bandit_y", gold3, green3, bandit_y},
    {"vessel_w", steel4, blue3, vessel_w},
    {"vessel_t", teal3, gold3, vessel_t},
    {"dummy", gold3, blue3, dummy},
    {"lumiknight", steel4, gold3, lumiknight},
    {"ravager", steel4, red3, ravager},
    {"ravager_boss", steel4, red3, ravager_boss},
    {"corruptoid", violet3, green3, corruptoid},
    {"chronos", blue3, gold3, chronos},
    {"saros", night3, violet3, saros, true},
    {"murkslayer", night3, red3, murkslayer, true, violet3},
    {"rozir", red3, steel5, rozir, true, red3},
    {"vavor", night3, red3, vavor, true, gold3},
    {"melody", blue3, steel5, melody, true, teal3},
    {"zivu", green3, teal3, zivu, true, green3},
    {"guardia", steel4, teal3, guardia},
    {"chaos", night3, violet3, chaos},
    {"necromia", night3, green3, necromia},
};

enum class Move { idle, side, pose, attack, spawn, leave, hurt, down, rear };

struct Scene {
    const char* sprite;
    const char* who;
    Move move;
    int strike = 0, end = 0;  // the picture in which it hits, and the first in which that is over
    const char* word = "";
};

struct Beat {
    double back, hit;
};
Beat beat(int frame, int frames, int strike, int end) {
    if (strike <= 0) strike = std::max(1, frames * 2 / 5);
    if (end <= strike) end = std::min(frames, strike + std::max(2, frames / 3));
    if (frame < strike) return {std::min(1.0, (frame + 1.0) / std::max(1, strike - 1)), 0};
    if (frame < end) return {0, 1};
    return {0, 1 - (frame - end + 1.0) / (frames - end + 1)};
}

// Breath, and the whole body thrown back or to the left; the feet stay.
std::function<Point(Point)> stance(double t, double back, double hit, double height) {
    const double in = (1 - maths::cos(2 * pi * t)) / 2;
    return [=](Point p) {
        const double up = std::max(0.0, -p.y / height);
        const double high = 1 - 0.045 * in * (1 - hit) - 0.05 * back;
        return Point{p.x * (1 + 0.02 * in) + 6 * back * up * up - hit * (3 + 6 * up), p.y * high};
    };
}

void glow(Foe& f, Picture& p, int frame) {
    outline(p);
    if (!f.zx()) return;
    const Ramp ring = ramp(f.eye);
    outline(p, of(ring, frame % 2 ? 2 : 3));
}

// Comes out of the ground in light, or goes the same way back.
void appear(Picture& p, double share, Ramp light, const std::string& words) {
    int top = p.height, bottom = 0;
    for (int y = 0; y < p.height; ++y)
        for (int x = 0; x < p.width; ++x)
            if (p.at(x, y)) top = std::min(top, y), bottom = std::max(bottom, y);
    const Picture whole = p;
    const int line = bottom + 1 - int((bottom + 1 - top) * share + 0.5);
    Dice dice(words);
    for (int y = 0; y < p.height; ++y)
        for (int x = 0; x < p.width; ++x) {
            const int above = line - y, sparks = dice.pick(12);
            const Colour c = whole.at(x, y);
            if (above <= 0) {
                if (c && above > -3) p.dot(x, y, of(light, above > -1 ? 5 : 4));
            } else p.dot(x, y, c && sparks * 3 < 12 - above ? of(light, 5 - above / 5) : clear);
        }
}
}

const Species& species(std::string_view name) {
    for (const Species& s : all)
        if (name == s.name) return s;
    throw std::runtime_error("no such enemy: " + std::string(name));
}

namespace {
void dress(Foe& f, const Species& s, int tier) {
    f.tier = tier;
    f.a = s.a, f.b = s.b;
    if (!s.person && tier == 1) std::swap(f.a, f.b);
    if (!s.person && tier == 2) f.a = night3;
    const Colour shine = s.ring ? s.ring : ramp(s.b) == Ramp::night ? s.a : s.b;
    f.eye = tier == 2 ? of(ramp(shine), 5) : gold5;
    if (tier == 2 && ramp(s.b) == Ramp::night) f.b = s.a;
}

constexpr double size_of[] = {1, 1.1, 1.2};

Picture act(const Scene& scene, const Sprite& s) {
    const Species& who = species(scene.who);
    const int tier = s.says("zx") ? 2 : s.says("ex") || s.name.starts_with("spr_chaos_saros") ? 1 : 0;
    Foe f(s.width, s.height, {s.x + 0.5, double(s.y)}, size_of[tier]);
    dress(f, who, tier);
    f.t = s.phase();
    f.word = scene.word;
    f.side = scene.move == Move::side || scene.move == Move::pose || scene.move == Move::attack;
    f.rear = scene.move == Move::rear;
    f.down = scene.move == Move::down;
    if (scene.move == Move::attack) {
        const Beat b = beat(s.frame, s.frames, scene.strike, scene.end);
        f.back = b.back, f.hit = b.hit;
    }
    if (scene.move == Move::pose) f.hit = 0.85 + f.wave(0.15);
    if (scene.move == Move::hurt) f.back = 1;
    f.bend = stance(scene.move == Move::attack ? 0 : f.t, f.back, f.hit, 40);
    who.draw(f);
    Picture p = f.picture;
    glow(f, p, s.frame);
    if (scene.move == Move::spawn || scene.move == Move::leave) {
        const double share = double(s.frame + 1) / s.frames;
        const bool in = scene.move == Move::spawn;
        if (in ? share < 1 : true) appear(p, in ? share : 1 - share, tier == 2 ? ramp(f.eye) : Ramp::teal, s.name);
    }
    return p;
}

const Scene scenes[] = {
    {"spr_murk_hyperbee_idle*", "hyperbee", Move::idle},
    {"spr_bm_hyperbee*", "hyperbee", Move::idle},
    {"spr_murk_hyperbee_attack*", "hyperbee", Move::pose},
    {"spr_murk_grimrock_idle*", "grimrock", Move::idle},
    {"spr_bm_grimrock_ex", "grimrock", Move::idle},
    {"spr_murk_grimrock_attack_pose*", "grimrock", Move::attack, 3, 5},
    {"spr_murk_grimrock_attack_pose2*", "grimrock", Move::attack, 4, 6},
    {"spr_bm_moleculoid*", "moleculoid", Move::idle},
    {"spr_moleculoid_battle*", "moleculoid", Move::idle},
    {"spr_moleculoid_ex", "moleculoid", Move::idle},
    {"spr_moleculoid_zx", "moleculoid", Move::idle},
    {"spr_moleculoid_attack_pose*", "moleculoid", Move::pose},
    {"spr_murk_moleculoid_vortex_charge*", "moleculoid", Move::side, 0, 0, "charge"},
    {"spr_riptide_idle*", "riptide", Move::idle},
    {"spr_bm_riptide*", "riptide", Move::idle},
    {"spr_riptide_attack*", "riptide", Move::pose},
    {"spr_specter_idle*", "specter", Move::idle},
    {"spr_bm_specter*", "specter", Move::idle},
    {"spr_specter_attack*", "specter", Move::pose},
    {"spr_specter_attack2*", "specter", Move::pose, 0, 0, "lift"},
    {"spr_avirell_idle*", "avirell", Move::idle},
    {"spr_bm_avirell*", "avirell", Move::idle},
    {"spr_avirell_side*", "avirell", Move::side},
    {"spr_kaprosaur_idle*", "kaprosaur", Move::idle},
    {"spr_bm_kaprosaur*", "kaprosaur", Move::idle},
    {"spr_kaprosaur_howl*", "kaprosaur", Move::pose},
    {"spr_plant_idle*", "hydravine", Move::idle},
    {"spr_plant_idle_no_tentacle", "hydravine", Move::idle, 0, 0, "no tentacle"},
    {"spr_bm_hydravine*", "hydravine", Move::idle},
    {"spr_plant_attack*", "hydravine", Move::pose},
    {"spr_replia_idle*", "replia", Move::idle},
    {"spr_bm_replia*", "replia", Move::idle},
    {"spr_replia_side_idle*", "replia", Move::side},
    {"spr_replia_attack*", "replia", Move::attack, 7, 11},
    {"spr_dragon_idle*", "pyrowyrm", Move::idle},
    {"spr_bm_pyrowyrm*", "pyrowyrm", Move::idle},
    {"spr_dragon_side_idle*", "pyrowyrm", Move::side},
    {"spr_dragon_flamethrower*", "pyrowyrm", Move::attack, 7, 13, "flame"},
    {"spr_slinky_idle*", "slinky", Move::idle},
    {"spr_bm_slinky*", "slinky", Move::idle},
    {"spr_slinky_attack*", "slinky", Move::attack, 17, 23},
    {"spr_kerberos_idle*", "kerberos", Move::idle},
    {"spr_bm_kerberos*", "kerberos", Move::pose},
    {"spr_psychozoa_idle*", "psychozoa", Move::idle},
    {"spr_bm_psychozoa*", "psychozoa", Move::idle},
    {"spr_xenotaur_idle*", "xenotaur", Move::idle},
    {"spr_bm_xenotaur*", "xenotaur", Move::idle},
    {"spr_bandit_p_idle*", "bandit_p", Move::idle},
    {"spr_bandit_p_side*", "bandit_p", Move::side},
    {"spr_bandit_y_idle*", "bandit_y", Move::idle},
    {"spr_bandit_y_side*", "bandit_y", Move::side},
    {"spr_vessel_battle_idle*", "vessel_w", Move::idle},
    {"spr_vessel_side*", "vessel_w", Move::side},
    {"spr_vessel_shoot*", "vessel_w", Move::attack, 2, 7, "shot"},
    {"spr_vessel2_idle*", "vessel_t", Move::idle, 0, 0, "bare"},
    {"spr_vessel2_idle_shields*", "vessel_t", Move::idle},
    {"spr_vessel2_side*", "vessel_t", Move::side},
    {"spr_vessel2_sword*", "vessel_t", Move::attack, 0, 0, "sword"},
    {"spr_dummy_idle*", "dummy", Move::idle},
    {"spr_dummy_side_idle*", "dummy", Move::side},
    {"spr_lumiknight_idle*", "lumiknight", Move::idle},
    {"spr_lumiknight_side_idle*", "lumiknight", Move::side},
    {"spr_lumiknight_attack_2*", "lumiknight", Move::attack},
    {"spr_ravager_idle*", "ravager", Move::idle},
    {"spr_ravager_side_idle*", "ravager", Move::side},
    {"spr_ravager_boss_idle*", "ravager_boss", Move::idle},
    {"spr_ravager_boss_side_idle*", "ravager_boss", Move::side},
    {"spr_corruptoid*_idle", "corruptoid", Move::idle},
    {"spr_corruptoid*_side_idle", "corruptoid", Move::side},
    {"spr_murk_chronos_idle*", "chronos", Move::idle},
    {"spr_murk_chronos_side*", "chronos", Move::side},
    {"spr_murk_chronos_attack_pose*", "chronos", Move::pose},
    {"spr_saros_idle", "saros", Move::idle},
    {"spr_saros_side_idle*", "saros", Move::side},
    {"spr_chaos_saros_idle*", "saros", Move::idle},
    {"spr_chaos_saros_side_idle*", "saros", Move::side},
    {"spr_murkslayer_idle*", "murkslayer", Move::idle},
    {"spr_murkslayer_side*", "murkslayer", Move::side},
    {"spr_rozir_idle*", "rozir", Move::idle},
    {"spr_rozir_attack*", "rozir", Move::attack},
    {"spr_vavor_idle*", "vavor", Move::idle},
    {"spr_vavor_side_idle*", "vavor", Move::side},
    {"spr_melody_idle*", "melody", Move::idle},
    {"spr_melody_side_idle*", "melody", Move::side},
    {"spr_zivu_idle*", "zivu", Move::idle},
    {"spr_zivu_side_idle*", "zivu", Move::side},
    {"spr_guardia_idle*", "guardia", Move::idle},
    {"spr_guardia_side_idle*", "guardia", Move::side},
    {"spr_chaos_idle*", "chaos", Move::idle},
    {"spr_chaos_side_idle*", "chaos", Move::side},
    {"spr_necromia*_idle", "necromia", Move::idle},
    {"spr_necromia*_side_idle", "necromia", Move::side},
};

std::vector<Family::Row> rows() {
    std::vector<Family::Row> all;
    for (const Scene& scene : scenes) all.push_back({scene.sprite, [&scene](const Sprite& s) { return act(scene, s); }});
    return all;
}
const Family enemies("enemies", rows());
}

Picture enemy(const Species& who, int tier, int width, int height, Point feet, double scale) {
    Foe f(width, height, feet, scale);
    dress(f, who, tier);
    who.draw(f);
    glow(f, f.picture, 0);
    return f.picture;
}
