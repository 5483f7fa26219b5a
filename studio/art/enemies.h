#pragma once
#include "registry.h"

// One of the 33 enemies at one moment. It is about 40 px high, its feet are at (0, 0), and it looks at the player.
struct Foe : Drawing {
    using Drawing::Drawing;

    Tier tier = base;
    Colour a = night3, b = night4;  // colours of body and accent; EX swaps them, ZX has a dark body
    Colour eye = gold5;             // the colour of glowing eyes
    double t = 0;                   // how far the animation is, 0 up to 1
    double back = 0, hit = 0;       // in an attack: how far it leans back, then forward; 0 to 1
    bool side = false;              // turned to the left, where the fighter stands
    bool rear = false;              // seen from behind
    bool down = false;              // beaten
    enum Mood { calm, exerted, struck } mood = calm;
    std::string word;  // a special version of the enemy, e.g. "shields" or "speed"

    bool ex() const { return tier == Tier::ex; }
    bool zx() const { return tier == Tier::zx; }
    bool plain() const { return tier == Tier::base; }
    // Swings between -size and size once in an animation; `ahead`: by which share of the animation earlier, 0 to 1.
    double wave(double size, double ahead = 0) const;
    double look() const { return side ? -3 : 0; }  // px by which the face has turned
    // Changes the eyes that were just drawn, by `mood`: they narrow to wedges, or are squeezed shut. `left`, `right`:
    // where each begins; `lid` covers them, `ink` is the colour of what stays visible. In a dark face
    // (`lid`) they glow even when shut, in any other they are then dark lines.
    struct Eyes {
        double left, right, y;
        int wide, high;
        Colour lid, ink;
    };
    void feel(const Eyes& eyes);
    void gape(double x, double y);            // opens a mouth there, if he is struck
    void twist(double degrees, Point about);  // turns what is drawn from now on, clockwise
    void shift(double dx, double dy);
};

double mix(double a, double b, double share);
Point mix(Point a, Point b, double share);
Shape boulder(double x, double y, double rx, double ry, int turn = 0);
Shape flame(double x, double y, double width, double height, double lean = 0);
// A sickle from one angle to another, in degrees: 0 right, 90 down.
Shape crescent(Point centre, double outer, double thick, double from, double to);

// A sword in the hand. `angle` in degrees: 0 points right, 90 up.
void blade(Foe& f, Point hand, double angle, double length, double wide, const Paint& metal, Colour grip);
void legs(Foe& f, Colour trousers, Colour boots, double apart = 3.4, double knee = 0);

struct Species {
    const char* name;
    Colour a, b;  // of body and accent
    void (*draw)(Foe&);
    bool person = false;  // one of the story's people, whose EX tier keeps its colours
    Colour ring = clear;  // colour of the glow round the ZX tier; clear: that of the accent
    double ready = 0;     // how far the weapon points forward when it faces a fighter, 0 to 1
};
const Species& species(std::string_view name);

// An enemy as it stands in battle, for icons and portraits.
Picture enemy(const Species&, Tier, int width, int height, Point feet, double scale = 1);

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
