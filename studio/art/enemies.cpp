// For each sprite of an enemy: which enemy it is and what it does, frame by frame.
#include "enemies.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "runtime/maths.h"

double mix(double a, double b, double share) { return a + (b - a) * share; }
Point mix(Point a, Point b, double share) { return {mix(a.x, b.x, share), mix(a.y, b.y, share)}; }

double Foe::wave(double size, double ahead) const { return size * maths::sin(2 * pi * (t + ahead)); }

void Foe::feel(const Eyes& eyes) {
    if (mood == calm) return;
    const bool glow = tone(eyes.lid) < 3;  // in a dark face; they must not leave it
    const auto free = [&](double x, double y) {
        const Point at = place({x, y});
        return !glow || picture.at(int(std::floor(at.x + 0.01)), int(std::floor(at.y + 0.01))) == eyes.lid;
    };
    const std::vector<Picture::Key> colours{{'l', eyes.lid}, {'i', eyes.ink}, {'s', glow ? eyes.ink : night1}};
    for (const bool right : {false, true}) {
        const double x = right ? eyes.right : eyes.left, last = x + eyes.wide - 1;
        if (mood == exerted) {  // the outer corner rises, the inner one is covered
            const double outer = right ? last : x;
            if (eyes.high > 1) rows(right ? x : last, eyes.y, "l", colours);
            if (free(outer, eyes.y - 1))
                rows(outer, eyes.y - 1, "i", colours);
            else if (eyes.high == 1)
                rows(x, eyes.y, std::string(eyes.wide, 'i'), colours);
            continue;
        }
        for (int row = 0; row < eyes.high; ++row) rows(x, eyes.y + row, std::string(eyes.wide, 'l'), colours);
        const double middle = eyes.y + (eyes.high - 1) / 2, from = right ? x : last - 2;
        const bool wrinkles = (glow || eyes.high > 2) && free(from, middle - 1) && free(from + 2, middle - 1) &&
                              free(from, middle + 1) && free(from + 2, middle + 1);
        if (wrinkles)
            rows(from, middle - 1, right ? " ss\ns\n ss" : "ss\n  s\nss", colours);
        else
            rows(x, eyes.y + eyes.high - 1, std::string(eyes.wide, 's'), colours);
    }
}
void Foe::gape(double x, double y) {
    if (mood == struck) rows(x - 1, y, "###\n###", {{'#', night1}});
}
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
    return smooth({{x, y},
                   {x - w, y - height * 0.2},
                   {x - w * 0.8, y - height * 0.5},
                   {x - w * 0.3 + lean / 2, y - height * 0.7},
                   {x + lean, y - height},
                   {x + w * 0.5 + lean / 2, y - height * 0.6},
                   {x + w, y - height * 0.35},
                   {x + w * 0.7, y - height * 0.08}});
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

// A sword in the hand. `angle` in degrees: 0 points right, 90 up.
void blade(Foe& f, Point hand, double angle, double length, double wide, const Paint& metal, Colour grip) {
    const double a = -angle * pi / 180, c = maths::cos(a), s = maths::sin(a);
    const auto at = [&](double along, double across) {
        return Point{hand.x + along * c - across * s, hand.y + along * s + across * c};
    };
    f.part(grip, limb({{at(-2, 0).x, at(-2, 0).y, 0.9}, {at(2, 0).x, at(2, 0).y, 0.9}}));
    f.part(grip, limb({{at(2.4, -2).x, at(2.4, -2).y, 0.8}, {at(2.4, 2).x, at(2.4, 2).y, 0.8}}));
    f.part(metal,
           polygon({at(3, -wide), at(length - wide * 2, -wide), at(length, 0), at(length - wide, wide), at(3, wide)}));
}

void legs(Foe& f, Colour trousers, Colour boots, double apart, double knee) {
    f.part(lighter(trousers, -1), limb({{apart, -10, 2.7}, {apart + 0.6 + knee, -5, 2.3}, {apart + 0.8, -2.6, 2.1}}));
    f.part(trousers, limb({{-apart, -10, 2.7}, {-apart - 0.6 - knee, -5, 2.3}, {-apart - 0.8, -2.6, 2.1}}));
    f.part(boots, smooth({{apart - 1.6, -3.4}, {apart + 3, -3.4}, {apart + 3.8, 0.3}, {apart - 2, 0.3}}) +
                      smooth({{-apart + 1.6, -3.4}, {-apart - 3, -3.4}, {-apart - 3.8, 0.3}, {-apart + 2, 0.3}}));
}

namespace {
using namespace foes;
// Columns: name; colours of body and accent; the function that draws it; whether it is one of the story's people;
// whether it has a ring in the ZX tier; Species::ready.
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
    {"xenotaur", blue3, gold3, xenotaur, false, clear, 0.2},
    {"bandit_p", violet3, red3, bandit_p, false, clear, 0.2},
    {"bandit_y", gold3, green3, bandit_y, true, clear, 0.2},
    {"vessel_w", steel4, blue3, vessel_w},
    {"vessel_t", teal3, gold3, vessel_t},
    {"dummy", gold3, blue3, dummy},
    {"lumiknight", steel4, gold3, lumiknight, false, clear, 0.2},
    {"ravager", steel4, red3, ravager, false, clear, 0.2},
    {"ravager_boss", steel4, red3, ravager_boss, false, clear, 0.2},
    {"corruptoid", violet3, green3, corruptoid},
    {"chronos", blue3, gold3, chronos, false, clear, 0.2},
    {"saros", night3, violet3, saros, true, clear, 0.2},
    {"murkslayer", night3, red3, murkslayer, true, violet3, 0.2},
    {"rozir", red3, steel5, rozir, true, red3, 0.2},
    {"vavor", night3, red3, vavor, true, gold3, 0.2},
    {"melody", blue3, steel5, melody, true, teal3, 0.2},
    {"zivu", green3, teal3, zivu, true, green3, 0.2},
    {"guardia", steel4, teal3, guardia, false, clear, 0.2},
    {"chaos", night3, violet3, chaos},
    {"necromia", night3, green3, necromia},
};

enum class Move { idle, side, pose, raise, attack, spawn, leave, hurt, down, lying, rear, enter, dash, dive, facings };

struct Scene {
    const char* sprite;
    const char* who;
    Move move;
    int strike = 0, end = 0;  // the frame in which it hits, and the first one after the blow; 0: beat() chooses
    const char* word = "";    // becomes Foe::word
    double scale = 1;
    bool right = false;  // it looks to the right; usually to the left
    int aside = 0;       // px by which it stands right of the sprite's origin
};

struct Beat {  // in an attack: how far the enemy leans back, and how far it throws itself forward, each 0 to 1
    double back, hit;
};
Beat beat(int frame, int frames, int strike, int end) {
    if (strike <= 0) strike = std::max(1, frames * 2 / 5);
    if (end <= strike) end = std::min(frames, strike + std::max(2, frames / 3));
    if (frame < strike) return {std::min(1.0, (frame + 1.0) / std::max(1, strike - 1)), 0};
    if (frame < end) return {0, 1};
    return {0, 1 - (frame - end + 1.0) / (frames - end + 1)};
}

// Bends the body: it breathes, leans back (`back`) or throws itself to the left (`hit`). The feet stay in place.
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

// The enemy rises out of light on the ground; `share` (0 to 1) of its height is visible.
void appear(Picture& p, double share, Ramp light, const std::string& words) {
    int top = p.height, bottom = 0;
    for (int y = 0; y < p.height; ++y)
        for (int x = 0; x < p.width; ++x)
            if (p.at(x, y)) {
                top = std::min(top, y);
                bottom = std::max(bottom, y);
            }
    const Picture whole = p;
    const int line = bottom + 1 - int((bottom + 1 - top) * share + 0.5);
    Dice dice(words);
    for (int y = 0; y < p.height; ++y)
        for (int x = 0; x < p.width; ++x) {
            const int above = line - y, sparks = dice.pick(12);
            const Colour c = whole.at(x, y);
            if (above <= 0) {
                if (c && above > -3) p.dot(x, y, of(light, above > -1 ? 5 : 4));
            } else
                p.dot(x, y, c && sparks * 3 < 12 - above ? of(light, 5 - above / 5) : clear);
        }
}

// The enemy dissolves: from the feet upwards its body turns into light that rises.
void ascend(Picture& p, double share, Ramp light, const std::string& words) {
    const Picture whole = p;
    Dice dice(words);
    const int line = int(p.height * (1 - share * 1.1)), up = int(14 * share);
    p = Picture(p.width, p.height);
    for (int y = 0; y < p.height; ++y)
        for (int x = 0; x < p.width; ++x) {
            const int below = y - line, luck = dice.pick(40);
            const Colour c = whole.at(x, y);
            if (c && below < 0)
                p.dot(x, y - up, below > -4 ? of(light, 5) : c);
            else if (c && luck < 12 - below / 3)
                p.dot(x, y - up - luck * 2, luck % 3 ? of(light, 4) : steel5);
        }
}
}

const Species& species(std::string_view name) {
    for (const Species& s : all)
        if (name == s.name) return s;
    throw std::runtime_error("no such enemy: " + std::string(name));
}

namespace {
void dress(Foe& f, const Species& s, Tier tier) {
    f.tier = tier;
    f.a = s.a;
    f.b = s.b;
    if (!s.person && tier == ex) std::swap(f.a, f.b);
    if (!s.person && tier == zx) f.a = night3;
    const Colour shine = s.ring ? s.ring : ramp(s.b) == Ramp::night ? s.a : s.b;
    f.eye = tier == zx ? of(ramp(shine), 5) : gold5;
    if (tier == zx && ramp(s.b) == Ramp::night) f.b = s.a;
}

constexpr double size_of[] = {1, 1.1, 1.2};  // of each Tier

// Where slinky, the mouse, is in its attack: it leaps to the fighter, 150 px to the left, in one to three hops, and
// back in one. `attack`: the number in the sprite's name.
Point bounce(int attack, int frame, int frames, int strike, int end) {
    const std::vector<int> starts = attack == 2   ? std::vector<int>{3, 14, 24}
                                    : attack == 3 ? std::vector<int>{5}
                                                  : std::vector<int>{3, 11};
    const double far = 150.0 / double(starts.size());
    const auto arc = [](double share, double high) { return -4 * high * share * (1 - share); };
    for (std::size_t i = starts.size(); i-- > 0;) {
        if (frame < starts[i]) continue;
        const double land = i + 1 < starts.size() ? starts[i + 1] : strike;
        const double share = std::min(1.0, (frame - starts[i] + 1.0) / (land - starts[i]));
        if (frame < end) return {-far * (double(i) + share), arc(share, 26)};
        const double home = std::min(1.0, (frame - end + 1.0) / std::max(1, frames - end));
        return {-150 * (1 - home), arc(home, 34)};
    }
    return {};
}

Picture act(const Scene& scene, Sprite s) {
    const int face = s.frame / s.frames;  // the frames come again for each gait::Feeling
    s.frame %= s.frames;
    const Species& who = species(scene.who);
    const Tier tier =
        s.says("zx") ? zx
        : s.says("ex") || s.name.find("chaos_saros") != std::string::npos || std::string_view(scene.word) == "chaos"
            ? ex
            : base;
    Foe f(s.width, s.height, {s.x + scene.aside + 0.5, double(s.y)}, size_of[tier] * scene.scale);
    dress(f, who, tier);
    f.t = s.phase();
    f.word = scene.word;
    f.mood = Foe::Mood(face);
    const Move move = scene.move;
    const double share = double(s.frame + 1) / s.frames;
    f.side =
        move != Move::idle && move != Move::spawn && move != Move::leave && move != Move::rear && move != Move::facings;
    f.rear = move == Move::rear || (move == Move::facings && s.frame == 2);
    f.down = move == Move::down || move == Move::lying || move == Move::hurt;
    if (move == Move::attack) {
        const Beat b = beat(s.frame, s.frames, scene.strike, scene.end);
        f.back = b.back;
        f.hit = b.hit;
    }
    if (move == Move::pose) f.hit = 0.85 + f.wave(0.15);
    if (move == Move::side) f.hit = who.ready;
    if (move == Move::raise) f.back = 0.85 + f.wave(0.15);
    bool right = scene.right;
    if (move == Move::facings) {
        f.side = s.frame % 2;
        right = s.frame == 3;
        f.t = 0;
    }
    f.bend = stance(move == Move::attack ? 0 : f.t, move == Move::hurt ? 0.8 + f.wave(0.2) : f.back, f.hit, 40);
    if (move == Move::down)
        f.bend = [t = f.wave(0.4)](Point p) {  // beaten: it kneels and hangs its head
            const double up = std::max(0.0, -p.y / 40);
            const double y = p.y > -10 ? p.y * 0.42 : p.y + 5.8;  // the shins lie on the ground
            return Point{p.x * (p.y > -7 ? 1.3 : 1) - 7 * up * up, y * (0.94 - 0.012 * t)};
        };
    if (move == Move::lying) f.bend = [](Point p) { return Point{-p.y - 19, p.x * 0.72 - 4.4}; };
    if (move == Move::dive)  // flies head first, with the robe trailing behind
        f.bend = [t = f.t, up = f.word == "up"](Point p) {
            const double behind = std::max(0.0, p.y + 24), along = p.y + 32 + behind * behind * 0.045;
            const double across = p.x * (0.86 - 0.011 * behind) + 0.1 * behind * maths::sin(2 * pi * t - along / 9);
            return up ? Point{across, along - 44} : Point{along, -across};
        };
    const double away = move == Move::enter ? 1 - share : move == Move::dash ? share : 0;
    if (move == Move::enter) f.shift(0, -34 * away * away);
    if (move == Move::dash) f.shift(-24 * away * away, 0);
    if (f.word == "anticore") f.shift(12 / scene.scale, 0);
    if (f.word == "bounce") {
        const Point gone = bounce(s.number(), s.frame, s.frames, scene.strike, scene.end);
        f.shift(gone.x, gone.y);
    }
    const auto outer = f.bend;
    if (right)
        f.bend = [outer](Point p) {
            const Point q = outer(p);
            return Point{-q.x, q.y};
        };
    if (move == Move::dive)  // lines of wind round the diving enemy
        for (const double x : {-24.0, -17.0, -8.0, 9.0, 18.0, 24.0})
            f.part(flat(int(x) % 2 ? lighter(f.b) : lighter(f.a)),
                   polygon({{x - 0.8, -30}, {x + 0.8, -30}, {x * 1.2, std::fabs(x) < 20 ? 3.0 : -4.0}}));
    who.draw(f);
    Picture p = f.picture;
    glow(f, p, s.frame);
    for (int i = 0; i < 4 && away > 0.1; ++i) {  // lines of speed behind the body, which fade
        const int length = int(8 + 14 * away), across = -8 - 7 * i;
        const bool enters = move == Move::enter;
        const Point from = f.place(f.bend(enters ? Point{across + 18.0, -46} : Point{12, double(across)}));
        for (int k = 0; k < length; ++k) {
            const Colour c = thin(steel5, 0.9 * (1 - double(k) / length));
            enters ? p.dot(int(from.x), int(from.y) - k, c) : p.dot(int(from.x) + k, int(from.y), c);
        }
    }
    const Ramp light = tier == zx ? ramp(f.eye) : f.word == "chaos" ? Ramp::violet : Ramp::teal;
    if (move == Move::spawn && share < 1) appear(p, share, light, s.name);
    if (move == Move::leave) f.word == "rises" ? ascend(p, share, light, s.name) : appear(p, 1 - share, light, s.name);
    if (move == Move::dash && share == 1) return Picture(s.width, s.height);
    if (move == Move::dash && share > 0.25)  // fades, because the figure already appears elsewhere
        for (Colour& c : p.pixels)
            if (c && c <= teal5) c = share > 0.5 ? veil(c) : glass(c);
    return p;
}

// sprite, enemy, move; frame of the blow, first frame after it; word, scale, looks right, px right of the origin
const Scene scenes[] = {
    {"spr_murk_hyperbee_idle*", "hyperbee", Move::idle},
    {"spr_murk_hyperbee_attack*", "hyperbee", Move::pose},
    {"spr_murk_grimrock_idle*", "grimrock", Move::idle},
    {"spr_murk_grimrock_attack_pose*", "grimrock", Move::raise},
    {"spr_murk_grimrock_attack_pose2*", "grimrock", Move::pose},
    {"spr_moleculoid_battle*", "moleculoid", Move::idle},
    {"spr_moleculoid_battle_cutsc*", "moleculoid", Move::idle, 0, 0, "runs"},
    {"spr_moleculoid_ex", "moleculoid", Move::idle},
    {"spr_moleculoid_zx", "moleculoid", Move::idle},
    {"spr_moleculoid_attack_pose*", "moleculoid", Move::pose},
    {"spr_murk_moleculoid_vortex_charge*", "moleculoid", Move::raise, 0, 0, "charge"},
    {"spr_murk_moleculoid_tear", "moleculoid", Move::raise, 0, 0, "weeps"},
    {"spr_bm_moleculoid_sealed", "moleculoid", Move::raise, 0, 0, "sealed"},
    {"spr_riptide_idle*", "riptide", Move::idle},
    {"spr_riptide_attack*", "riptide", Move::pose},
    {"spr_riptide", "riptide", Move::idle, 0, 0, "", 0.6},
    {"spr_specter_idle*", "specter", Move::idle},
    {"spr_specter_attack*", "specter", Move::pose},
    {"spr_specter_attack2*", "specter", Move::raise},
    {"spr_avirell_idle*", "avirell", Move::idle},
    {"spr_avirell_side*", "avirell", Move::side},
    {"spr_kaprosaur_idle*", "kaprosaur", Move::idle},
    {"spr_kaprosaur_howl*", "kaprosaur", Move::pose},
    {"spr_plant_idle*", "hydravine", Move::idle},
    {"spr_plant_idle_no_tentacle", "hydravine", Move::idle, 0, 0, "no tentacle"},
    {"spr_plant_attack*", "hydravine", Move::pose},
    {"spr_replia_idle*", "replia", Move::idle},
    {"spr_replia_side_idle*", "replia", Move::side},
    {"spr_replia_attack*", "replia", Move::attack, 7, 11},
    {"spr_dragon_idle*", "pyrowyrm", Move::idle},
    {"spr_dragon_side_idle*", "pyrowyrm", Move::side},
    {"dragon_breathing*", "pyrowyrm", Move::attack, 7, 14},  // the flame is drawn by effects_panels.cpp
    {"spr_slinky_idle*", "slinky", Move::idle},
    {"spr_slinky_attack*", "slinky", Move::attack, 17, 23, "bounce"},
    {"spr_slinky_attack2*", "slinky", Move::attack, 30, 36, "bounce"},
    {"spr_slinky_attack3*", "slinky", Move::attack, 11, 17, "bounce"},
    {"spr_kerberos_idle*", "kerberos", Move::idle},
    {"spr_psychozoa_idle*", "psychozoa", Move::idle},
    {"spr_xenotaur_idle*", "xenotaur", Move::idle},
    {"spr_bandit_p_idle*", "bandit_p", Move::idle},
    {"spr_bandit_p_side*", "bandit_p", Move::side},
    {"spr_bandit_p", "bandit_p", Move::idle},
    {"spr_bandit_p_ex", "bandit_p", Move::idle},
    {"spr_bandit_p_zx", "bandit_p", Move::idle},
    {"spr_bandit_p*_ded", "bandit_p", Move::lying},
    {"spr_bandit_p_stab_speedlines*", "bandit_p", Move::pose, 0, 0, "speed"},
    {"spr_bandit_y_idle*", "bandit_y", Move::idle},
    {"spr_bandit_y_side*", "bandit_y", Move::side},
    {"spr_bandit_y", "bandit_y", Move::idle},
    {"spr_bandit_y_ex", "bandit_y", Move::idle},
    {"spr_bandit_y_zx", "bandit_y", Move::idle},
    {"spr_bandit_y*_ded", "bandit_y", Move::lying},
    {"spr_vessel_battle_idle*", "vessel_w", Move::idle},
    {"spr_vessel_side*", "vessel_w", Move::side},
    {"spr_vessel_shoot*", "vessel_w", Move::attack, 2, 7, "shot"},
    {"spr_vessel2_idle*", "vessel_t", Move::idle, 0, 0, "bare"},
    {"spr_vessel2_idle_shields*", "vessel_t", Move::idle},
    {"spr_vessel2_side*", "vessel_t", Move::side},
    {"spr_vessel2_sword*", "vessel_t", Move::attack, 0, 0, "sword"},
    {"spr_dummy_idle*", "dummy", Move::idle},
    {"spr_dummy_side_idle*", "dummy", Move::side},
    {"spr_dummy_strip4*", "dummy", Move::facings},
    {"spr_lumiknight_idle*", "lumiknight", Move::idle},
    {"spr_lumiknight_side_idle*", "lumiknight", Move::side},
    {"spr_lumiknight_spawn*", "lumiknight", Move::spawn},
    {"spr_ravager_idle*", "ravager", Move::idle},
    {"spr_ravager_side_idle*", "ravager", Move::side},
    {"spr_ravager_attack_1*", "ravager", Move::attack, 5, 8},
    {"spr_ravager_boss_idle*", "ravager_boss", Move::idle},
    {"spr_ravager_boss_side_idle*", "ravager_boss", Move::side},
    {"spr_ravager_boss_attack_1*", "ravager_boss", Move::attack, 5, 8},
    {"spr_corruptoid*_idle", "corruptoid", Move::idle},
    {"spr_corruptoid*_side_idle", "corruptoid", Move::side},
    {"spr_corruptoid_back*", "corruptoid", Move::rear},
    {"spr_corruptoid_spawn*", "corruptoid", Move::spawn},
    {"spr_murk_chronos_idle*", "chronos", Move::idle},
    {"spr_murk_chronos_side*", "chronos", Move::side},
    {"spr_murk_chronos_attack_pose*", "chronos", Move::raise},
    {"spr_murk_chronos_hurt", "chronos", Move::down},
    {"spr_murk_dash*", "chronos", Move::dive, 0, 0, "up"},
    {"spr_murk_dash_left*", "chronos", Move::dive},
    {"spr_chronos_laserbeam*", "chronos", Move::pose},
    {"spr_chronos_laserbeam_cutscene", "chronos", Move::pose, 0, 0, "", 1, true},
    {"spr_saros_idle", "saros", Move::idle},
    {"spr_saros_side_idle*", "saros", Move::side},
    {"spr_saros_attack", "saros", Move::attack, 7, 10},
    {"spr_saros_battle_start", "saros", Move::attack, 14, 20},
    {"spr_saros_despawn", "saros", Move::leave, 0, 0, "chaos"},
    {"spr_saros_spawn_sanctuary", "saros", Move::spawn, 0, 0, "chaos"},
    {"spr_chaos_saros_idle*", "saros", Move::idle},
    {"spr_chaos_saros_side_idle*", "saros", Move::side},
    {"spr_chaos_saros_side_attack*", "saros", Move::pose},
    {"spr_chaos_saros_back_idle", "saros", Move::rear},
    {"spr_chaos_saros_hurt", "saros", Move::hurt},
    {"spr_chaos_saros_laugh", "saros", Move::idle, 0, 0, "laugh"},
    {"spr_murkslayer_idle*", "murkslayer", Move::idle},
    {"spr_murkslayer_side*", "murkslayer", Move::side},
    {"spr_murkslayer_battle_stance", "murkslayer", Move::side, 0, 0, "", 0.78},
    {"spr_murkslayer_cutscene", "murkslayer", Move::attack, 9, 12},
    {"spr_murkslayer_dash_right", "murkslayer", Move::pose, 0, 0, "speed", 0.75, true},
    {"spr_murkslayer_defeated*", "murkslayer", Move::down},
    {"spr_murkslayer_down_powers", "murkslayer", Move::idle, 0, 0, "powers", 0.78},
    {"spr_murkslayer_up_powers", "murkslayer", Move::rear, 0, 0, "powers", 0.78},
    {"spr_murkslayer_hold_anticore", "murkslayer", Move::idle, 0, 0, "anticore", 0.78},
    {"spr_rozir_idle*", "rozir", Move::idle},
    {"spr_rozir_attack*", "rozir", Move::attack},
    {"spr_rozir_defeated", "rozir", Move::down},
    {"spr_rozir_ko", "rozir", Move::lying, 0, 0, "", 0.8},
    {"spr_rozir_transform", "rozir", Move::idle, 0, 0, "transform"},
    {"spr_vavor_idle*", "vavor", Move::idle},
    {"spr_vavor_side_idle*", "vavor", Move::side},
    {"spr_vavor_battle_idle", "vavor", Move::side},
    {"spr_vavor_battle_attack", "vavor", Move::attack, 9, 14},
    {"spr_vavor_bullet_punch*", "vavor", Move::attack, 3, 6, "", 1, false, 24},
    {"spr_vavor_defeated*", "vavor", Move::down},
    {"spr_vavor_enter*", "vavor", Move::enter},
    {"spr_vavor_speedlines_exit*", "vavor", Move::dash},
    {"spr_melody_idle*", "melody", Move::idle},
    {"spr_melody_side_idle*", "melody", Move::side},
    {"spr_melody_battle_idle", "melody", Move::side},
    {"spr_melody_attack*", "melody", Move::attack},
    {"spr_melody_tc_attack", "melody", Move::attack, 8, 12},
    {"spr_melody_defeated*", "melody", Move::down},
    {"spr_melody_enter*", "melody", Move::enter},
    {"spr_melody_exit", "melody", Move::dash, 0, 0, "", 1, true},
    {"spr_zivu_idle*", "zivu", Move::idle},
    {"spr_zivu_side_idle*", "zivu", Move::side},
    {"spr_zivu_battle_idle", "zivu", Move::side},
    {"spr_zivu_tc_attack", "zivu", Move::attack, 8, 13},
    {"spr_zivu_defeated*", "zivu", Move::down},
    {"spr_zivu_enter*", "zivu", Move::enter},
    {"spr_zivu_exit", "zivu", Move::dash, 0, 0, "", 1, true},
    {"spr_guardia_idle*", "guardia", Move::idle},
    {"spr_guardia_side_idle*", "guardia", Move::side},
    {"spr_guardia_attack*", "guardia", Move::attack, 7, 8, "throw"},
    {"spr_guardia_attack_2*", "guardia", Move::attack, 4, 6},
    {"spr_guardia_sword_spawn*", "guardia", Move::raise},
    {"spr_guardia_sword_despawn*", "guardia", Move::side},
    {"spr_guardia_spawn*", "guardia", Move::spawn},
    {"spr_guardia_soul_depart", "guardia", Move::leave, 0, 0, "rises"},
    {"spr_chaos_idle*", "chaos", Move::idle},
    {"spr_chaos_side_idle*", "chaos", Move::side},
    {"spr_chaos_attack*", "chaos", Move::attack},
    {"spr_chaos_attack_loop", "chaos", Move::pose},
    {"spr_chaos_side_spawn*", "chaos", Move::spawn},
    {"spr_necromia*_idle", "necromia", Move::idle},
    {"spr_necromia*_side_idle", "necromia", Move::side},
    {"spr_necromia*_attack", "necromia", Move::pose},
    {"spr_necromia_defeated*", "necromia", Move::down},
    {"spr_necromia_destroyed", "necromia", Move::leave, 0, 0, "rises"},
    {"spr_necromia_spawn*", "necromia", Move::spawn},
};

std::vector<Family::Row> rows() {
    std::vector<Family::Row> all;
    for (const Scene& scene : scenes)
        all.push_back({scene.sprite, [&scene](const Sprite& s) { return act(scene, s); }});
    return all;
}
const Family enemies(rows());
}

Picture enemy(const Species& who, Tier tier, int width, int height, Point feet, double scale) {
    Foe f(width, height, feet, scale);
    dress(f, who, tier);
    who.draw(f);
    glow(f, f.picture, 0);
    return f.picture;
}
