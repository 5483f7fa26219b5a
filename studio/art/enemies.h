#pragma once
#include "registry.h"

// One of the 33 enemies at one moment, to be drawn about 40 high, standing on (0, 0) and facing the player.
struct Foe : Drawing {
    using Drawing::Drawing;

    int tier = 0;                   // 0, 1 EX, 2 ZX
    Colour a = night3, b = night4;  // body and accent: EX swaps them, ZX is dark with a glow
    Colour eye = gold5;             // what glows
    double t = 0;                   // goes round, 0 up to 1
    double back = 0, hit = 0;       // wound up, thrown forward: 0 to 1
    bool side = false;              // turned to the left, where the fighter stands
    bool rear = false;              // seen from behind
    bool down = false;              // beaten
    std::string word;               // what is special about this drawing: "shields", "flame"

    bool ex() const { return tier == 1; }
    bool zx() const { return tier == 2; }
    bool plain() const { return tier == 0; }
    double wave(double size, double ahead = 0) const;  // sways by so much, `ahead` is a share of the round
    double look() const { return side ? -3 : 0; }      // how far the face has turned
    void twist(double degrees, Point about);           // turns everything, clockwise
    void shift(double dx, double dy);
};

double mix(double a, double b, double share);
Point mix(Point a, Point b, double share);
Shape boulder(double x, double y, double rx, double ry, int turn = 0);
Shape flame(double x, double y, double width, double height, double lean = 0);
Shape crescent(Point centre, double outer, double thick, double from, double to);  // degrees, 0 is right, 90 down

// A blade from the hand: angle in degrees, 0 to the right, 90 up.
void blade(Foe& f, Point hand, double angle, double length, double wide, const Paint& metal, Colour grip);
void legs(Foe& f, Colour trousers, Colour boots, double apart = 3.4, double knee = 0);

struct Species {
    const char* name;
    Colour a, b;
    void (*draw)(Foe&);
    bool person = false;  // EX is then the look of the story, not a change of colours
    Colour ring = clear;  // of the ZX tier, where the accent does not name it
    double ready = 0;     // how far the weapon comes forward when it turns to the fighter
};
const Species& species(std::string_view name);

// An enemy as it stands in battle, for icons and portraits: 33 names, tier 0 to 2.
Picture enemy(const Species&, int tier, int width, int height, Point feet, double scale = 1);

namespace foes {
void hyperbee(Foe&);
void grimrock(Foe&);
void moleculoid(Foe&);
void riptide(Foe&);
void specter(Foe&);
void avirell(Foe&);
void kaprosaur(Foe&);
void hydravine(Foe&);
void replia(Foe&);
void pyrowyrm(Foe&);
void slinky(Foe&);
void kerberos(Foe&);
void psychozoa(Foe&);
void xenotaur(Foe&);
void bandit_p(Foe&);
void bandit_y(Foe&);
void vessel_w(Foe&);
void vessel_t(Foe&);
void dummy(Foe&);
void lumiknight(Foe&);
void ravager(Foe&);
void ravager_boss(Foe&);
void corruptoid(Foe&);
void chronos(Foe&);
void saros(Foe&);
void murkslayer(Foe&);
void rozir(Foe&);
void vavor(Foe&);
void melody(Foe&);
void zivu(Foe&);
void guardia(Foe&);
void chaos(Foe&);
void necromia(Foe&);
}
