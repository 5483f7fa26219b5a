#pragma once
#include <string>
#include <string_view>

#include "picture.h"
#include "runtime/gestures.h"
#include "runtime/work.h"

// What a person looks like. The same Person draws the walking figure and the portrait.
enum class Hair {
    cropped,
    parted,
    swept,
    spikes,
    bob,
    long_parted,
    bun,
    round,
    ponytail,
    bald,
    shoulder,
    long_swept,  // townspeople have one of the haircuts up to here
    side_tail,
    crest,
    wild,
    twin_tails,
    mane,
    none,  // those after long_swept are only for main characters
};
enum class Garment { tunic, coat, dress, vest, apron, robe, trunks, swimsuit };

// What else a person wears or carries. One bit each, so that they can be combined with |.
namespace worn {
enum : unsigned {
    cap = 1 << 0,
    band = 1 << 1,
    muffs = 1 << 2,
    glasses = 1 << 3,
    scarf = 1 << 4,
    pack = 1 << 5,
    beard = 1 << 6,
    cane = 1 << 7,
    goggles = 1 << 8,
    peaked_cap = 1 << 9,
    epaulettes = 1 << 10,
    shoulder_plate = 1 << 11,
    jets = 1 << 12,
    cape = 1 << 13,
    ring = 1 << 14,
    visor = 1 << 15,
    wide_hat = 1 << 16,
    hood = 1 << 17,
    helmet = 1 << 18,
    boxes = 1 << 19,
    staff = 1 << 20,
    ribbon = 1 << 21,
    gun = 1 << 22,
    horned_mask = 1 << 23,
    mop = 1 << 24,
    broom = 1 << 25,
    bread_roll = 1 << 26,
    armour = 1 << 27,
    moustache = 1 << 28,
};
}

enum class Age { child, adult, old };
enum class Build { usual, round, sturdy, slim };
// How somebody stands who has nothing to do; content/people.tsv has the same words.
enum class Rest { attention, easy, hip, crossed, behind, folded, shy };

struct Person {
    Hair hair = Hair::cropped;
    Colour hair_colour = earth3, skin = skin4;
    Garment garment = Garment::tunic;
    Colour main = steel3, second = steel4, legs = night4, shoes = earth2, worn_colour = red3, eyes = night1;
    Colour iris = clear;  // eye colour in portraits; clear: chosen from the other colours
    unsigned worn = 0;
    int taller = 0;  // px by which the legs are longer
    int wider = 0;   // px by which the torso is wider on each side
    Age age = Age::adult;
    Build build = Build::usual;
    Rest rest = Rest::attention;
    bool viriv = false;  // this is Viriv, who is no human being

    bool wears(unsigned what) const { return worn & what; }
    bool operator==(const Person&) const = default;
};

// Finds a person by the name of a sprite, an entity or a portrait: "spr_zorar_left", "spr_npc_tycho_6", "mug_npc_33".
Person person(std::string_view name);
// What somebody does in this picture; content/people.tsv says it.
Work work_of(const std::string& sprite);
// One name for each person, whichever of the person's names is given.
std::string identity(std::string_view name);

enum class Facing { down, left, up, right, down_left, up_left, up_right, down_right };
enum class Pose {
    stand,
    kneel,
    arm_up,
    hang,   // hangs from something by both arms; the caller draws the arms
    reach,  // an arm is stretched out
    hold,   // both hands hold something small before the chest
};
struct Stance {
    Facing facing = Facing::down;
    double step = 0;  // phase of walking, up to 4 for two steps; at 0 and 2 both feet stand
    int glance = 0;   // the head is turned clockwise (1) or the other way (-1)
    bool runs = false;
    bool flying = false;  // in the jet suit
    bool eyes_closed = false;
    bool aiming = false;
    Pose pose = Pose::stand;
    double rests = 0;                        // how much of the person's own Rest, from 0 to 1
    gait::Gesture gesture = gait::gestures;  // gait::gestures: none
    double shown = 1;                        // how much of the gesture, from 0 to 1
    int ears = 0;                            // Viriv's: 1 pricked, -1 low
    Work work = Work::none;
    int stroke = 0;  // a picture of somebody at work, from 1 to 4; 0: he rests
};
// Makes the figure do what the game shows while it walks, stands or speaks.
void lives(Stance&, const gait::Shown&);
// The figure in a picture of 40 x 40 pixels. Its feet are in the middle, just above row 34.
Picture figure(const Person&, const Stance&);
// The same in a picture of this size, with the feet at (x, y).
Picture figure(const Person&, const Stance&, int width, int height, int x, int y);
// A picture of a person who leans forward: the feet stay where they are, the head moves by `forward` pixels.
Picture leaning(const Picture&, int feet, int forward);
