// Things to pick up. Each is about 12 pixels large and floats above its shadow: higher in
// frames 1 and 2; frame 2 glints.
#include "things_pickups.h"

#include "core/skills.h"
#include "icons.h"
#include "props.h"

namespace {
using Draw = void (*)(Drawing&, const Sprite&);

void bytes(Drawing& d, const Sprite&) {
    // Bytes, the money: a golden cube seen from a corner, with bits on its faces.
    d.part(flat(gold4), polygon({{-6.5, -9.5}, {0, -13}, {6.5, -9.5}, {0, -6.5}}));
    d.part(flat(gold3), polygon({{-6.5, -9.5}, {0, -6.5}, {0, -1.5}, {-6.5, -5}}));
    d.part(flat(gold2), polygon({{6.5, -9.5}, {0, -6.5}, {0, -1.5}, {6.5, -5}}));
    d.bar(-2, -11, 3, 1, steel5);
    d.bar(-4, -10, 2, 1, gold5);
    d.bar(1, -9, 2, 1, gold5);
    for (Point p : {Point{-5, -7}, {-3, -4}, {-2, -6}, {2, -5}, {4, -7}}) d.dot(p.x, p.y, p.x < 0 ? gold5 : gold4);
}
void megabyte(Drawing& d, const Sprite&) {
    d.part(gold3, box(-6, -13, 6, -3));
    d.part(flat(night2), box(-4, -11, 4, -5));
    d.part(blue4, box(-3, -10, 3, -6));
    d.dot(-2, -9, blue5);
    for (int i = -5; i < 6; i += 3) {
        d.bar(i, -14, 1, 1, gold4);
        d.bar(i, -3, 1, 1, gold2);
    }
}
void astrotech(Drawing& d, const Sprite&) {
    d.part(blue4, star(0, -8.5, 7, 4.6, 8, 22.5) + ellipse(0, -8.5, 5.2, 5.2));
    d.part(flat(blue1), box(-1.6, -10.6, 1.6, -6.4));
}
void hertz_cube(Drawing& d, const Sprite&) {
    d.part(flat(teal4), polygon({{0, -15}, {6, -12}, {0, -9}, {-6, -12}}));
    d.part(flat(teal3), polygon({{-6, -12}, {0, -9}, {0, -2}, {-6, -5}}));
    d.part(flat(teal2), polygon({{6, -12}, {0, -9}, {0, -2}, {6, -5}}));
    d.line({-6, -12}, {-1, -9}, teal5);
    d.line({0, -9}, {5, -12}, teal5);
    d.bar(-1, -9, 1, 6, teal5);
}
void shield_booster(Drawing& d, const Sprite&) {
    const Shape plate = smooth({{-6, -13}, {0, -14}, {6, -13}, {6, -8}, {0, -2}, {-6, -8}});
    d.part(steel4, plate);
    d.part(blue3, plate.scaled(0.68, 0.68, {0, -8.6}));
    d.bar(-1, -11, 2, 6, steel5);
    d.bar(-3, -9, 6, 2, steel5);
}
Shape heart(double size) {
    return smooth({{0, -10.5}, {2.5, -13.5}, {6, -12}, {6, -8}, {0, -2}, {-6, -8}, {-6, -12}, {-2.5, -13.5}})
        .scaled(size, size, {0, -8});
}
void hp_booster(Drawing& d, const Sprite&) {
    d.part(red3, heart(1.05));
    d.bar(-3, -9, 6, 2, steel5);
    d.bar(-1, -11, 2, 6, steel5);
}
void skill_booster(Drawing& d, const Sprite&) {
    d.part(violet3, star(0, -8, 8, 3.7, 5));
    d.part(inside(flat(violet5)), star(0, -8, 3.6, 1.8, 5));
}
void capsule(Drawing& d, const Sprite&) {
    d.part(steel5, limb({{0, -11, 3.4}, {0, -5, 3.4}}));
    d.band(red4, box(-5, -16, 5, -8));
    d.dot(-2, -12, red5);
}
void box_with(Drawing& d, Colour wood, Colour metal) {
    d.part(wood, box(-7, -9, 7, -1));
    d.part(lighter(wood), box(-7, -13, 7, -8));
    d.bar(-5, -13, 2, 12, metal);
    d.bar(3, -13, 2, 12, metal);
    d.bar(-1, -9, 2, 3, lighter(metal));
}
void bounty(Drawing& d, const Sprite&) { box_with(d, violet3, gold4); }
void cargo(Drawing& d, const Sprite&) { box_with(d, earth4, steel4); }
void safe(Drawing& d, const Sprite&) {
    d.part(flat(steel1), box(-9, -16, 9, 0));
    d.bar(-9, -16, 18, 5, steel4);
    d.bar(-9, -16, 18, 1, steel5);
    d.bar(8, -11, 1, 11, night5);
    d.bar(-9, -1, 18, 1, night5);
    d.part(flat(night2), ellipse(0, -6, 4, 4));
    d.dot(-1, -8, gold4);
    d.dot(-1, -5, gold4);
    d.dot(-3, -7, gold4);
    d.dot(1, -7, gold4);
    d.bar(-1, -7, 1, 1, gold5);
}
void bottle(Drawing& d, Colour c, bool wide, Colour cork = steel5) {
    const double w = wide ? 6 : 4.6;
    d.part(c, smooth({{-1.8, -10}, {-w, -7.5}, {-w, -2.6}, {0, -1.6}, {w, -2.6}, {w, -7.5}, {1.8, -10}}) +
                  box(-1.8, -13, 1.8, -9));
    d.bar(-2, -15, 4, 2, cork);
    d.bar(-2, -7, 3, 4, lighter(c, 2));
}
void drink(Drawing& d, const Sprite& s) {
    const Colour c = s.says("super")    ? blue4
                     : s.says("hyper")  ? violet3
                     : s.says("master") ? gold3
                     : s.says("legend") ? red3
                                        : green4;
    bottle(d, c, false, s.says("master") || s.says("legend") ? gold4 : steel5);
    if (s.says("legend")) d.bar(-3, -12, 6, 1, gold4);
}
void elixir(Drawing& d, const Sprite& s) {
    bottle(d, s.says("super") ? red4 : violet4, true, gold4);
    d.bar(-2, -7, 3, 4, s.says("super") ? gold5 : violet5);
}
void vial(Drawing& d, Colour c) {
    d.part(steel4, limb({{-2.6, -12, 3}, {2.6, -4.6, 3}}));
    d.part(inside(bright(c)), limb({{-0.8, -9.4, 2}, {2.4, -4.8, 2}}));
    d.dot(0, -9, lighter(c, 2));
    d.part(earth4, limb({{-4, -14, 1.8}, {-3, -12.6, 1.8}}));
}
void holo_fluid(Drawing& d, const Sprite&) { vial(d, teal4); }
void revival_fluid(Drawing& d, const Sprite&) { vial(d, gold4); }
void soul_saver(Drawing& d, const Sprite&) {
    d.part(steel5, ellipse(0, -8, 7, 6.6) - ellipse(0, -8, 3, 2.8));
    for (Point p : {Point{-7, -10}, {4, -10}, {-2, -15}, {-2, -4}}) d.band(red4, box(p.x, p.y, p.x + 3, p.y + 3.4));
}
void mint(Drawing& d, const Sprite&) {
    d.part(green3, smooth({{0, -3}, {-7, -6}, {-7, -12}, {-2, -9}}));
    d.part(green4, smooth({{0, -3}, {-2, -10}, {4, -15}, {6, -9}}));
    d.line({0, -4}, {3, -12}, green5);
    d.line({-1, -4}, {-5, -9}, green4);
}
void cheesecake(Drawing& d, const Sprite&) {
    d.part(flat(gold5), polygon({{-7, -9}, {2, -13}, {7, -8}}));
    d.part(flat(gold4), polygon({{-7, -9}, {7, -8}, {7, -3}, {-7, -4}}));
    d.bar(-7, -4, 14, 2, earth3);
    d.part(red4, ellipse(2, -12, 2, 2));
    d.dot(1, -13, red5);
}
void sour_candy(Drawing& d, const Sprite&) {
    d.pair(gold4, polygon({{3, -8}, {8, -12}, {8, -4}}));
    d.part(green4, ellipse(0, -8, 4.6, 4.6));
    d.dot(-2, -10, green5);
    d.line({-2, -6}, {2, -10}, green5);
}
void gumdrop(Drawing& d, const Sprite&) {
    d.part(red4, smooth({{-6, -3}, {-4, -10}, {0, -13.4}, {4, -10}, {6, -3}, {0, -2}}));
    for (Point p : {Point{-3, -6}, {1, -9}, {2, -5}, {-1, -11}}) d.dot(p.x, p.y, steel5);
}
void chip(Drawing& d, const Sprite& s) {  // the EZ chips: a stun, a burn, a full meter
    const Colour c = s.says("stun") ? gold3 : s.says("burn") ? red3 : teal3;
    for (int i = -5; i < 6; i += 3) d.bar(i, -14, 1, 12, gold4);
    d.part(c, box(-7, -13, 7, -3));
    d.bar(-4, -11, 8, 6, night2);
    if (s.says("stun"))
        d.rows(-3, -11, "   s\n  s\n sssss\n   s\n  s", {{'s', gold5}});
    else if (s.says("burn"))
        d.rows(-2, -11, " r\n rr\nrggr\nrggr\n rr", {{'r', red4}, {'g', gold4}});
    else
        d.rows(-3, -10, "t t t\nt t t\nt t t\nttttt", {{'t', teal5}});
}
void panel(Drawing& d, const Sprite&) {  // Dizo has drawn a moon on it, with a face; it sulks
    d.part(blue4, polygon({{-4, -13}, {8, -13}, {4, -3}, {-8, -3}}));
    d.rows(-3, -12, "  mmm\n mmmmm\nmkkmkkm\nmmmmmmm\nmmkkkmm\n kmmmk\n  ggg",
           {{'m', gold5}, {'g', gold4}, {'k', night3}});
}
void flower(Drawing& d, const Sprite& s) {
    const bool phlox = s.says("phlox"), coral = s.says("coral");
    if (coral) {
        d.part(red4, limb({{0, -1, 2}, {0, -7, 1.6}, {-5, -13, 1}}) + limb({{0, -6, 1.5}, {4, -9, 1.2}, {5, -14, 1}}) +
                         limb({{-1, -7, 1.3}, {1, -15, 1}}));
        return;
    }
    d.part(green3, limb({{0, -6, 1}, {1, 0, 1}}) + ellipse(-3, -3, 3, 1.6, 25) + ellipse(4, -4, 3, 1.6, -25));
    const Colour c = phlox ? violet4 : red4;
    for (int i = 0; i < 5; ++i) d.part(c, ellipse(0, -15, 2.8, 3.2).turned(72 * i, {0, -11}));
    d.part(flat(phlox ? steel5 : gold4), ellipse(0, -11, 1.8, 1.8));
}
void keystone(Drawing& d, const Sprite& s) {
    const Colour c = s.says("2") ? red3 : blue3;
    d.part(steel3, polygon({{-6, -15}, {6, -15}, {4, -3}, {-4, -3}}));
    d.part(c, polygon({{0, -13}, {3, -9}, {0, -5}, {-3, -9}}));
    d.dot(-1, -10, lighter(c, 2));
}
void excalibur(Drawing& d, const Sprite&) {
    d.part(earth3, polygon({{-8, 0}, {-5, -5}, {5, -6}, {8, 0}}));
    d.part(steel4, polygon({{-2, -4}, {2, -4}, {2, -19}, {-2, -19}}));
    d.bar(-1, -19, 1, 14, steel5);
    d.part(gold4, limb({{-5, -19, 1.2}, {5, -19, 1.2}}));
    d.part(blue3, limb({{0, -21, 1.2}, {0, -24, 1.2}}));
}
void crater_switch(Drawing& d, const Sprite& s) {
    d.part(steel2, ellipse(0, -3, 8, 4));
    d.part(steel4, ellipse(0, -5, 7, 3.4));
    d.part(s.frame % 2 ? bright(red5) : red4, ellipse(0, -6, 4, 2.4));
}
// Skills to pick up are golden discs with the sign of the skill's card.
// `word`: the word in a sprite's name that says which skill it is.
struct Skill {
    const char* word;
    int number;
};
constexpr Skill skills[] = {{"dive", hers::moonlight_dive},
                            {"flame", hers::flame_grenade},
                            {"soul", hers::soul_gun},
                            {"shuriken", first_of_dereze + his::shuriken},
                            {"phantom", first_of_dereze + his::phantom_strike},
                            {"nebula", first_of_dereze + his::nebula_grenade},
                            {"rift", first_of_dereze + his::cosmic_rift},
                            {"nightingale", first_of_dereze + his::nightingale},
                            {"judgement", first_of_dereze + his::judgement},
                            {"essence", first_of_dereze + his::monster_essence},
                            {"berserker", first_of_dereze + his::berserker},
                            {"atomic", first_of_dereze + his::atomic_blaster},
                            {"force", first_support + cards::veltrix_force},
                            {"tavi", first_support + cards::meter_charge},
                            {"astro", first_support + cards::astrotech_boost},
                            {"crossfire", first_support + cards::crossfire},
                            {"lockon", first_support + cards::lock_on},
                            {"crimson", first_support + cards::crimson_aura},
                            {"vital", first_support + cards::vital_aura},
                            {"venom", first_support + cards::ancient_venom}};
void skill(Drawing& d, const Sprite& s) {
    int number = 0;
    for (const Skill& it : skills)
        if (s.says(it.word)) number = it.number;
    const Emblem e = emblem(number);
    d.part(gold3, ellipse(0, -9, 7.4, 7.2));
    d.part(of(e.ramp, 2), ellipse(0, -9, 5.4, 5.2));
    Picture mark(9, 9);
    put_sign(mark, 0, 0, e.sign, of(e.ramp, 5));
    for (int y = 0; y < 9; ++y)
        for (int x = 0; x < 9; ++x)
            if (mark.at(x, y) != clear) d.dot(x - 4, y - 13, mark.at(x, y));
}

struct Kind {
    const char* word;  // in the sprite's name; the last row that fits wins
    Draw draw;
    bool lies = false;  // it lies on the ground and does not float
};
constexpr Kind kinds[] = {
    {"byte", bytes},
    {"megabyte", megabyte},
    {"astrotech", astrotech},
    {"hertz", hertz_cube},
    {"shield", shield_booster},
    {"Shield", shield_booster},
    {"HP", hp_booster},
    {"skill", skill_booster},
    {"Skill", skill_booster},
    {"Capsule", capsule},
    {"bounty", bounty, true},
    {"cargo", cargo, true},
    {"Safe", safe, true},
    {"energ", drink},
    {"EnerG", drink},
    {"elixir", elixir},
    {"holo", holo_fluid},
    {"revival", revival_fluid},
    {"saver", soul_saver},
    {"mint", mint},
    {"cheesecake", cheesecake},
    {"candy", sour_candy},
    {"gumdrop", gumdrop},
    {"ez", chip},
    {"mondral", panel},
    {"camellia", flower, true},
    {"phlox", flower, true},
    {"coral", flower, true},
    {"keystone", keystone},
    {"excalibur", excalibur, true},
    {"switch", crater_switch, true},
    {"as", skill},  // an active skill
    {"ss", skill},  // a support skill
};

const Kind* kind_of(const Sprite& s) {
    const Kind* kind = nullptr;
    for (const Kind& k : kinds)
        if (s.says(k.word) && !(kind && kind->draw == skill)) kind = &k;
    return kind;
}
Picture draw_pickup(const Sprite& s) {
    const Kind* kind = kind_of(s);
    if (!kind) return {};
    Drawing d = s.drawing();
    if (kind->lies) {
        kind->draw(d, s);
        Picture p = grounded(d, 10, 3);
        if (s.frame == 2) {
            p.line(s.x + 7, s.y - 15, s.x + 7, s.y - 11, steel5);
            p.line(s.x + 6, s.y - 13, s.x + 8, s.y - 13, steel5);
        }
        return p;
    }
    const double lift = s.frame == 1 || s.frame == 2 ? -3 : -2;
    d.bend = [=](Point p) { return Point{p.x, p.y + lift}; };
    kind->draw(d, s);
    d.finish();
    if (s.frame == 2) glint(d, 7, -15);
    under(d.picture, s, 0, 8);
    return d.picture;
}

// A safe ("locked") or a rare bounty box that opens: first the sprite "activate", then "open".
Picture draw_opening(const Sprite& s) {
    Drawing d = s.drawing();
    const int step = s.says("activate") ? s.frame : 4 + s.frame;
    const bool open = step > 1;
    if (s.says("locked")) {
        safe(d, s);
        if (open) {  // the safe's door swings open to the left
            const int door = step == 2 ? 7 : 3;
            d.bar(-8, -11, 16, 10, night1);
            for (const int x : {-1, 3}) {
                d.bar(x, -8, 3, 7, steel5);
                d.bar(x, -8, 3, 3, red4);
            }
            d.bar(-9, -11, door, 10, steel3);
            d.bar(door - 10, -11, 1, 10, steel2);
            if (step == 2) d.bar(-7, -8, 3, 5, night2);
        }
        return grounded(d, 10, 3);
    }
    if (!open) {
        bounty(d, s);
        if (step == 1) d.bar(-6, -9, 12, 1, gold5);
        return grounded(d, 10, 3);
    }
    const int lid = step == 2 ? 15 : 17;
    d.part(violet2, box(-7, -lid, 7, -8));
    d.bar(-5, 2 - lid, 10, lid - 10, violet1);
    d.part(gold4, ellipse(0, -9, 6, 3));
    for (const int x : {-4, -1, 2}) d.bar(x, -11 + (x + step) % 2, 2, 1, gold5);
    d.part(violet3, box(-7, -9, 7, -1));
    for (const int x : {-5, 3}) d.bar(x, -9, 2, 8, gold4);
    return grounded(d, 10, 3);
}

// A cluster to pick up: three crystals on a rock, in the colour of what they give.
Picture draw_cluster(const Sprite& s) {
    const Colour c = s.says("HP") ? red4 : s.says("Shield") ? blue4 : s.says("EnerG") ? gold4 : violet4;
    Drawing d = s.drawing();
    const auto crystal = [&](double x, double lean, double high) {
        const Shape stone =
            polygon({{x - 4, -4}, {x - 4, 3 - high}, {x, -high}, {x + 4, 3 - high}, {x + 4, -4}}).turned(lean, {x, 0});
        d.part(lighter(c, -1), stone);
        d.part(inside(flat(c)), polygon({{x - 4, -4}, {x - 4, 3 - high}, {x, -high}, {x, -4}}).turned(lean, {x, 0}));
        d.part(inside(flat(lighter(c))),
               polygon({{x - 4, 3 - high}, {x, -high}, {x - 1, 7 - high}}).turned(lean, {x, 0}));
    };
    crystal(-6, -24, 17);
    crystal(6, 24, 16);
    crystal(0, 0, 25);
    d.part(steel1, smooth({{-13, -1}, {-11, -6}, {-3, -7}, {4, -6}, {11, -7}, {13, -1}, {0, 1}}));
    Picture p = grounded(d, 10);
    if (s.frame % 4 == 2) {
        p.line(s.x + 5, s.y - 26, s.x + 5, s.y - 22, steel5);
        p.line(s.x + 3, s.y - 24, s.x + 7, s.y - 24, steel5);
    }
    return p;
}

std::vector<Family::Row> rows() {
    std::vector<Family::Row> all;
    for (const char* digit : {"0", "1", "2", "3", "4", "5", "6", "7", "8", "9"})
        all.push_back({std::string("spr_") + digit + "*", draw_pickup});
    all.push_back({"spr_*_as_*grenade", draw_pickup});  // a grenade skill to pick up, not a thrown grenade
    all.push_back({"spr_cluster_*", draw_cluster});
    all.push_back({"spr_items_mysterybox_*", draw_opening});
    return all;
}
const Family pickups(rows());
}

Picture as_it_lies(std::string_view name) {
    const Sprite s{std::string(name), 1, 16, 16, 8, 17};
    Drawing d = s.drawing();
    kind_of(s)->draw(d, s);
    return d.finish();
}
