// What a face shows: the cast by the mood in a portrait's name, everybody else by what they say.
#include <cstdlib>
#include <map>
#include <string>
#include <vector>

#include "portrait.h"

namespace {
using namespace seen;
using enum Brows;
using enum Eyes;
using enum Mouth;
using enum Head;

struct Row {
    std::vector<const char*> words;
    Mood mood;
};
// The first row counts that has a word of the portrait's name.
const std::vector<Row> moods{
    {{"eyesclosed", "closed", "think"}, {calm, closed, line}},
    {{"happy"}, {lifted, joy, laugh, blush}},
    {{"yum"}, {lifted, joy, tongue, blush}},
    {{"heartfelt"}, {worried, half, smile, blush}},
    {{"heh", "smirk"}, {proud, half, smirk}},
    {{"confident"}, {proud, open, smirk}},
    {{"proud"}, {lifted, half, beam}},
    {{"curious"}, {asking, tall, Mouth::round}},
    {{"teary", "cry"}, {worried, tears, wave}},
    {{"hurt"}, {worried, wink, wave, sweat}},
    {{"worried2"}, {worried, away, sad}},
    {{"sad", "worried"}, {worried, half, sad}},
    {{"concerned"}, {worried, open, sad}},
    {{"chaos"}, {angry, sharp, beam}},
    {{"firedup2"}, {shouting, joy, shout}},
    {{"yell", "firedup"}, {shouting, sharp, shout}},
    {{"mad", "battle", "phase"}, {angry, sharp, teeth}},
    {{"hmph"}, {angry, closed, sad}},
    {{"gun", "serious"}, {angry, sharp, line}},
    {{"shook", "shocked"}, {shocked, dots, wave, sweat}},
    {{"goof"}, {lifted, tall, tongue, blush}},
    {{"wink"}, {lifted, wink, beam, blush}},
    {{"pout"}, {angry, aside, pursed, blush}},
    {{"shy"}, {shy, aside, small, blush}},
    {{"dereze_mug", "ravodo_mug", "rozir_mug", "vavor_mug", "zivu_mug"}, {calm, open, line}},
};

// The townspeople, by the number of their portrait. One clear idea each.
// clang-format off
const std::map<int, Mood> townspeople{
    // Vivizavaru
    {1, {worried, half, smile, lines | bags, narrow, 2}},    // forgets a name
    {2, {lifted, up, small, ears, narrow, -2}},              // hears the moon breathe
    {4, {lifted, joy, laugh, blush, full, -2}},              // won
    {5, {lifted, tall, grin, blush, usual, 2}},              // can hardly stand still
    {6, {angry, sharp, talk, 0, square}},                    // mind your boots
    {7, {worried, aside, line, bags, narrow}},               // counts the children
    {8, {lifted, aside, Mouth::round, sweat, usual, 3}},     // late
    {9, {calm, closed, small, lines, narrow}},               // sees it with closed eyes
    {10, {proud, wink, grin, 0, full}},                      // has got it
    {11, {worried, half, line, soot | bags, narrow}},        // his town is gone
    {12, {lifted, half, smirk}},                             // knows tomorrow
    {13, {calm, closed, beam, 0, full, 4}},                  // nods today
    {14, {lifted, joy, talk, freckles, full}},               // talks today
    {15, {calm, beads, pursed, flour | blush, full}},        // eats today
    {16, {lifted, half, beam, flour | blush, full}},         // bakes
    {17, {doubting, half, smirk, plaster, usual, 2}},        // hits it
    {18, {worried, away, wave, ears, narrow}},               // lost his table
    {19, {lifted, open, tooth, freckles}},                   // a child
    {20, {worried, open, line, sweat}},                      // the door is locked
    {21, {proud, sharp, smirk, scar, square}},               // slashes twice
    {22, {doubting, aside, smirk, bags, pointed, 3}},        // psst
    // The station
    {23, {angry, sharp, shout, freckles}},                   // plays customs
    {24, {doubting, aside, grin, 0, pointed}},               // bets
    {25, {angry, half, small, pencil}},                      // counts rivets
    {26, {lifted, aside, beam, blush, full}},                // who sends the soup?
    {27, {shy, away, small, heart | pencil}},                // how to go on after "Dear"
    {28, {doubting, wink, line, big_nose, square}},          // holds his thumb over the moon
    {29, {calm, half, smile, moustache | lines, narrow}},    // flew the post for forty years
    {30, {lifted, up, small, pencil, pointed}},              // the thread is thinking
    {31, {angry, half, line, soot, square}},                 // don't touch
    {32, {lifted, beads, beam, freckles, full, -2}},         // gives names to crates
    {33, {lifted, joy, grin, 0, square}},                    // so! what hurts?
    {34, {lifted, tall, tooth, freckles | plaster}},         // Double Thunder Waffle
    {35, {worried, away, wave, ears | sweat, narrow}},       // looks for his office
    {36, {doubting, aside, pursed, 0, pointed, 3}},          // have you heard?
    {37, {lifted, closed, beam, note, narrow, -3}},          // hears a beat
    {38, {lifted, tall, grin, big_nose, pointed}},           // presses the red button
    {39, {proud, aside, pursed, 0, narrow}},                 // not one for gossip. But.
    {40, {shocked, dots, Mouth::round}},                     // right behind you
    {41, {calm, half, line, bags, square}},                  // on watch alone
    {42, {lifted, open, smirk, freckles | pencil, full}},    // once round the whole floor
    {43, {asking, tall, smirk, soot, narrow}},               // the inside of a machine
    {44, {calm, wink, small, asleep, usual, 4}},             // I'm asleep, tell him
    {45, {worried, half, sad, big_nose}},                    // the duck didn't come
    {46, {worried, open, small, soot, full, 2}},             // the lettuce thinks it's summer
    {58, {angry, closed, sad, blush, usual, 3}},             // not speaking to her
    {59, {angry, away, sad, blush, usual, -3}},              // heard it
    {60, {shouting, sharp, sad, plaster, square}},           // shoulders back
    {68, {shouting, tall, wave, ears, narrow}},              // was it frightening?
    {69, {lifted, joy, tooth, freckles, full}},              // his birthday
    {70, {calm, half, line, lines | bags, square}},          // next, please
    {71, {lifted, tall, smirk, soot, pointed}},              // one more shot
    {72, {worried, up, line, bags, narrow}},                 // two hundred lamps
    {73, {worried, aside, Mouth::round, sweat, pointed}},    // all gone
    {99, {worried, half, wave, bags, narrow}},               // a nurse with nothing left
    {100, {worried, half, beam, soot | lines}},              // plants what he left
    {102, {calm, half, smirk, soot, square}},                // now it's on your boots
    {103, {doubting, squint, smirk, soot, pointed}},         // sells wings to a broom
    {139, {asking, up, small, freckles}},                    // counts shuttles
    {153, {lifted, tall, grin, sweat, pointed}},             // do say yes
    // Copernicus
    {47, {lifted, closed, wave, hush, narrow}},              // the quiet part
    {48, {calm, half, beam, heart, full, -3}},               // one cup for two
    {49, {worried, away, wave, blush | plaster, usual, 2}},  // was about to ask her
    {50, {proud, half, smirk, 0, narrow}},                   // you win too easily
    {51, {worried, tall, grin, sweat, narrow}},              // has put money on you
    {52, {proud, closed, pursed, 0, narrow, -2}},            // one does not wave
    {53, {asking, aside, small, straw}},                     // it moved
    {54, {proud, aside, smirk, scar, pointed}},              // under the coat
    {55, {shocked, tall, line, sweat, narrow}},              // I'm a lamp
    {56, {proud, open, grin, sweat | blush, square}},        // one push-up
    {57, {lifted, aside, tongue, 0, narrow}},                // your pie is far too big
    {74, {worried, half, tongue, sweat, narrow}},            // thirsty
    {101, {lifted, half, beam, flour | blush, full}},        // delivers on foot
    {154, {doubting, half, pursed, 0, narrow}},              // has bought a rumour
    {155, {worried, aside, line, sweat, full}},              // does it cough?
    {156, {proud, closed, smirk, 0, narrow}},                // has sent a towel ahead
    {157, {asking, half, small, pencil, pointed}},           // writes to the cow
    // Kepler
    {61, {calm, half, line, straw, square}},                 // cows first
    {62, {calm, squint, line, freckles, narrow}},            // you'll want a coat
    {63, {lifted, half, beam, hush, full}},                  // the hens are on parade
    {64, {lifted, beads, tooth, big_nose, full}},            // does it eat bread?
    {65, {worried, half, sad, big_nose, narrow}},            // fog
    {66, {calm, half, small, bags, square}},                 // crunching
    {104, {worried, half, sad, tear | big_nose, narrow}},    // they've walked out on him
    {108, {shocked, tall, small, freckles, full}},           // click, it said
    {109, {worried, open, sad, soot | lines, full}},         // digs by hand
    {107, {angry, aside, teeth, big_nose, square}},          // that's mine, too
    // Tycho
    {75, {doubting, half, beam, pencil, narrow}},            // the whole lesson
    {76, {lifted, wink, laugh, 0, pointed, -3}},             // quiz master
    {77, {calm, half, sad, bags, narrow}},                   // yes, a duck
    {78, {lifted, away, beam, heart, full, 3}},              // is my hair all right?
    {79, {shy, away, smirk, blush | big_nose, square, -2}},  // a ghost took it
    {80, {calm, closed, beam, soot, pointed, 2}},            // hears what it needs
    {81, {shocked, tall, sing}},                             // this wide
    {82, {angry, squint, line, 0, square}},                  // show me your hands
    {138, {lifted, tall, laugh, 0, full}},                   // where's the horse?
    {146, {shocked, tall, line, sweat | blush, full}},       // hasn't said a word yet
    // Silica
    {83, {lifted, half, laugh, red_nose, full}},             // it's a long one
    {84, {worried, away, small, blush, full}},               // four soups
    {85, {lifted, joy, shout, red_nose, square}},            // BEAN soup
    {86, {calm, closed, small, asleep, full, 5}},            // night shift
    {87, {lifted, joy, laugh, lines, narrow}},               // found his grandfather
    {88, {angry, open, shout, flour, full}},                 // not so deep
    {89, {lifted, closed, sing, note | soot, usual, -2}},    // LAAA
    {90, {worried, up, small, 0, pointed, 3}},               // how does it go on?
    {91, {shouting, sharp, shout, 0, square}},               // THERE
    {92, {angry, half, tongue, sweat, full}},                // was that two?
    {93, {proud, aside, grin, freckles, pointed}},           // throws in two more
    {94, {lifted, open, beam, lines, narrow}},               // good legs
    {95, {worried, open, small, flour, full}},               // you're thin
    {96, {lifted, wink, tooth, lines, narrow}},              // ninety
    {97, {calm, half, beam, soot, square}},                  // the oldest stove
    {110, {asking, tall, Mouth::round, cupped, square}},     // WHAT?
    {111, {angry, squint, talk, lines, square}},             // who's left the lamp on?
    {147, {angry, closed, wave, 0, narrow}},                 // a headache
    {148, {lifted, joy, grin, sweat | soot, full}},          // it gets warmer
    {149, {shouting, open, shout, sweat, full, -3}},         // and up
    {150, {calm, beads, line, 0, narrow}},                   // grey, too
    {151, {lifted, tall, beam, heart | blush, usual, 2}},    // he said yes
    {152, {proud, joy, laugh, soot, square}},                // alone, in one night
    // Those who come by
    {98, {worried, half, beam, tear | lines, full}},         // nobody shouted
    {105, {worried, tall, beam, flour, full}},               // be honest
    {106, {doubting, wink, line, pencil, square}},           // measures with a finger
    {112, {worried, tall, small, plaster, narrow}},          // three dragons
    {115, {proud, half, grin, flour}},                       // grandmother won a war
    {116, {lifted, joy, sing, note, full}},                  // forty verses
    {117, {proud, away, small, 0, pointed, -4}},             // not from that side
    {118, {asking, half, beam}},                             // what's in the lantern?
    {119, {lifted, closed, laugh, sweat, narrow, 5}},        // one, two, turn
    {120, {proud, closed, small, 0, narrow}},                // only the front
    {121, {angry, squint, small, pencil, square}},           // reads soles
    {122, {worried, half, smile, freckles, full}},           // he's thinking about it
    {123, {worried, tall, grin, sweat, pointed}},            // the heartbeat is his
    {124, {lifted, aside, pursed, 0, pointed, 2}},           // only passes things on
    {125, {lifted, beads, grin, ears, square}},              // which badge?
    {126, {worried, half, small, tear}},                     // lays a place for his dog
    {127, {calm, half, small, pencil, narrow}},              // eleven thousand leaves
    {128, {worried, open, sad, tear | soot}},                // nothing hums
    {129, {worried, half, line}},                            // you've never been here
    {130, {proud, sharp, grin, 0, square}},                  // a hero
    {131, {lifted, closed, laugh, blush | note, full}},      // thank you, thank you
    {132, {lifted, open, small, pencil | lines, narrow}},    // collects memories
    {133, {lifted, tall, tooth, freckles | ears, full}},     // you've found me
    {134, {lifted, tall, beam, sweat, narrow}},              // is this number one?
    {135, {worried, aside, wave, hush}},                     // not so loud
    {136, {angry, aside, line, scar, square}},               // you'll wake the shift
    {137, {shy, aside, beam, heart | hush, usual, 2}},       // he's going to sing
    {141, {worried, tall, wave, sweat}},                     // not even for the feather
    {142, {shocked, dots, small, sweat, narrow}},            // hasn't blinked since
    {158, {lifted, open, laugh, blush, full}},               // lights the lamps
};
// clang-format on
}

Mood mood(std::string_view name) {
    if (name.starts_with("mug_npc_")) {
        const auto one = townspeople.find(std::atoi(std::string(name.substr(8)).c_str()));
        return one == townspeople.end() ? Mood{} : one->second;
    }
    for (const Row& row : moods)
        for (const char* word : row.words)
            if (name.find(word) != std::string_view::npos) return row.mood;
    return {};
}
