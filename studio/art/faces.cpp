// What each portrait's face shows: the main characters by the mood in the portrait's name,
// the townspeople by their character.
#include <algorithm>
#include <cstdlib>
#include <initializer_list>
#include <string>
#include <utility>

#include "portrait.h"

namespace {
using namespace seen;
using enum Brows;
using enum Eyes;
using enum Mouth;
using enum Head;

struct Row {
    std::initializer_list<const char*> words;
    Mood mood;
};
// For the main characters: the first row with a word of the portrait's name counts.
// Columns: words; brows, eyes, mouth, marks, shape of the head, how many pixels its top leans to the right.
constexpr Row moods[]{
    {{"saros_think"}, {calm, closed, line, chin, usual, 4}},
    {{"eyesclosed", "closed", "think"}, {calm, closed, line, 0, usual, 2}},
    {{"happy"}, {lifted, joy, laugh, blush, usual, -2}},
    {{"yum"}, {lifted, joy, tongue, blush, usual, -4}},
    {{"heartfelt"}, {worried, half, smile, blush, usual, 3}},
    {{"heh", "smirk"}, {proud, half, smirk, 0, usual, -4}},
    {{"confident"}, {proud, open, smirk, 0, usual, -2}},
    {{"proud"}, {lifted, half, beam}},
    {{"curious"}, {asking, tall, Mouth::round, 0, usual, -4}},
    {{"teary", "cry"}, {worried, tears, wave}},
    {{"hurt"}, {worried, wink, wave, sweat, usual, -4}},
    {{"worried2"}, {worried, away, sad, 0, usual, -2}},
    {{"sad", "worried"}, {worried, half, sad, 0, usual, 3}},
    {{"concerned"}, {worried, open, sad, 0, usual, -2}},
    {{"chaos"}, {raging, sharp, beam}},
    {{"firedup2"}, {shouting, joy, shout}},
    {{"yell", "firedup"}, {shouting, sharp, shout}},
    {{"mad", "phase"}, {angry, sharp, teeth}},
    {{"hmph"}, {angry, closed, sad, 0, usual, -3}},
    {{"gun", "serious", "battle"}, {angry, sharp, line}},
    {{"shook", "shocked"}, {shocked, dots, wave, sweat}},
    {{"goof"}, {lifted, tall, tongue, blush, usual, 5}},
    {{"wink"}, {lifted, wink, beam, blush, usual, 4}},
    {{"pout"}, {angry, aside, pursed, blush, usual, -4}},
    {{"shy"}, {shy, aside, small, blush, usual, 4}},
    {{"ravodo_mug"}, {calm, half, line, pencil}},
    {{"zivu_mug"}, {worried, open, small}},
    {{"soldier_red"}, {calm, open, line, 0, usual, 4}},
    {{"soldier_blue"}, {proud, open, line}},
    {{"soldier_green"}, {shy, open, line, 0, usual, -2}},
    {{"dereze_mug", "rozir_mug", "vavor_mug"}, {calm, open, line}},
};
// Those whose heads have a shape of their own.
constexpr std::pair<std::string_view, Head> heads[]{{"dereze", narrow}, {"viruzo", square}, {"dizo", full},
                                                    {"ravodo", square}, {"vavor", pointed}, {"zivu", square},
                                                    {"saros", narrow}};

// The townspeople, by the number of their portrait (mug_npc_1 ...). Each face shows one thing about the person.
// Columns: brows, eyes, mouth, marks, shape of the head, how many pixels the top of the head leans to the right.
// clang-format off
constexpr std::pair<int, Mood> townspeople[]{
    // Vivizavaru
    {1, {worried, half, smile, lines | bags, narrow, 2}},    // Orven forgets names
    {2, {lifted, up, small, ears, narrow, -2}},              // Hesk hears the moon breathe
    {4, {lifted, joy, laugh, blush, full, -2}},              // Lune has won and is happy
    {5, {lifted, tall, grin, blush, usual, 2}},              // Carro can hardly stand still
    {6, {angry, sharp, talk, 0, square}},                    // Bram sweeps, and fears dirty boots
    {7, {worried, aside, line, bags, narrow}},               // Tilva is tired and worried about the children
    {8, {lifted, aside, Mouth::round, sweat, usual, 3}},     // Mett is always late
    {9, {calm, closed, small, lines, narrow}},               // Osk closes his eyes to remember a picture
    {10, {proud, wink, grin, 0, full}},                      // Nella sells everything and is proud of it
    {11, {worried, half, line, soot | bags, narrow}},        // Quill has lost his home town
    {12, {lifted, half, smirk}},                             // Deru knows what will happen tomorrow
    {13, {calm, closed, beam, 0, full, 4}},                  // Pavo nods while two friends talk and eat
    {14, {lifted, joy, talk, freckles, full}},               // Mira talks while two friends nod and eat
    {15, {calm, beads, pursed, flour | blush, full}},        // Gund eats while two friends talk and nod
    {16, {lifted, half, beam, flour | blush, full}},         // Selk bakes
    {17, {doubting, half, smirk, plaster, usual, 2}},        // Vint repairs things by hitting them
    {18, {worried, away, wave, ears, narrow}},               // Orlo cannot find his table in the cafe
    {19, {lifted, open, tooth, freckles}},                   // Pia is a cheerful child
    {20, {worried, open, line, sweat}},                      // Marta cleans because she is worried
    {21, {proud, sharp, smirk, scar, square}},               // Kessa fights with a saber
    {22, {doubting, aside, smirk, bags, pointed, 3}},        // Zeno secretly trades in lucky numbers
    // The station
    {23, {angry, sharp, shout, freckles}},                   // Ulma plays customs officer
    {24, {doubting, aside, grin, 0, pointed}},               // Lisk likes to bet
    {25, {angry, half, small, pencil}},                      // Joss counts rivets
    {26, {lifted, aside, beam, blush, full}},                // Freya wonders who sends her soup
    {27, {shy, away, small, heart | pencil}},                // Wim tries to write a love letter
    {28, {doubting, wink, line, big_nose, square}},          // Nadir covers the moon with a thumb
    {29, {calm, half, smile, lines, narrow}},                // Tobe flew the mail for forty years
    {30, {lifted, up, small, pencil, pointed}},              // Rill sews jet suits and waits for an idea
    {31, {angry, half, line, soot, square}},                 // Astra sells ship parts and wants nobody to touch them
    {32, {lifted, beads, beam, freckles, full, -2}},         // Emmo gives names to crates
    {33, {lifted, joy, grin, 0, square}},                    // Korin sells first aid, cheerfully
    {34, {lifted, tall, tooth, freckles | plaster}},         // Dorrit is excited about combos
    {35, {worried, away, wave, ears | sweat, narrow}},       // Hanno is new and looks for his office
    {36, {doubting, aside, pursed, 0, pointed, 3}},          // Yska gossips
    {37, {lifted, closed, beam, note, narrow, -3}},          // Richie listens to music
    {38, {lifted, tall, grin, big_nose, pointed}},           // Bodo loves to press buttons
    {39, {proud, aside, pursed, 0, narrow}},                 // Ines gossips, but denies it
    {40, {shocked, dots, Mouth::round}},                     // Stell has seen something frightening on a screen
    {41, {calm, half, line, bags, square}},                  // Garn is on watch alone
    {42, {lifted, open, smirk, freckles | pencil, full}},    // Lotte carries the post round the whole floor
    {43, {asking, tall, smirk, soot, narrow}},               // Vik wants to know how machines look inside
    {44, {calm, wink, small, asleep, usual, 4}},             // Sunna only pretends to sleep
    {45, {worried, half, sad, big_nose}},                    // Arlo waited for a duck that did not come
    {46, {worried, open, small, soot, full, 2}},             // Petra grows lettuce
    {58, {angry, closed, sad, blush, usual, 3}},             // Nanne is angry with Ebba
    {59, {angry, away, sad, blush, usual, -3}},              // Ebba is angry with Nanne
    {60, {shouting, sharp, sad, plaster, square}},           // The Coach shouts at everybody
    {68, {shouting, tall, wave, ears, narrow}},              // Ward is curious and easily frightened
    {69, {lifted, joy, tooth, freckles, full}},              // Fenn has his birthday
    {70, {lifted, half, smile, lines | bags, square}},       // Alma sells tickets, and thinks she knows the heroine
    {71, {lifted, tall, smirk, soot, pointed}},              // Link practises shooting
    {72, {worried, up, line, bags, narrow}},                 // Tore is tired of polishing lamps
    {73, {worried, aside, Mouth::round, sweat, pointed}},    // Runa has lost three crates
    {99, {worried, half, small, bags, narrow}},              // Holm is a tired nurse, first without medicine, then with
    {100, {worried, half, beam, soot | lines}},              // Svea grows plants
    {102, {calm, half, smirk, soot, square}},                // Torv sells dirty ship parts
    {103, {doubting, squint, smirk, soot, pointed}},         // Sigga tries to sell anything to anybody
    {139, {asking, up, small, freckles}},                    // Vermil, a child, counts shuttles
    {153, {lifted, tall, grin, sweat, pointed}},             // Lumi begs people to buy
    // Copernicus
    {47, {lifted, closed, wave, hush, narrow}},              // Varno wants it quiet
    {48, {calm, half, beam, heart, full, -3}},               // Juna is in love
    {49, {worried, away, wave, blush | plaster, usual, 2}},  // Rado was interrupted while asking Juna something
    {50, {proud, half, smirk, 0, narrow}},                   // Elke thinks that others win too easily
    {51, {worried, tall, grin, sweat, narrow}},              // Tamo has put money on the heroine
    {52, {proud, closed, pursed, 0, narrow, -2}},            // Greta thinks herself elegant
    {53, {asking, aside, small, straw}},                     // Ivo watches something that has moved
    {54, {proud, aside, smirk, scar, pointed}},              // Shade sells things in secret
    {55, {shocked, tall, line, sweat, narrow}},              // Nils hides from his bill
    {56, {proud, open, grin, sweat | blush, square}},        // Okka is proud of one push-up
    {57, {lifted, aside, tongue, 0, narrow}},                // Rune is hungry for other people's pie
    {74, {worried, half, tongue, sweat, narrow}},            // Thirza is thirsty
    {101, {lifted, half, beam, flour | blush, full}},        // Melba bakes and carries the cakes herself
    // Kepler
    {61, {calm, half, line, straw, square}},                 // Hanna is a farmer
    {62, {calm, squint, line, freckles, narrow}},            // Jorn tells the weather from cows
    {63, {lifted, half, beam, hush, full}},                  // Maja is quiet, so as not to disturb the hens
    {64, {lifted, beads, tooth, big_nose, full}},            // Odd thinks that Viriv is a duck
    {65, {worried, half, sad, big_nose, narrow}},            // Corwick expects bad weather
    {66, {calm, half, small, bags, square}},                 // Silke listens at night for what eats her fences
    {104, {worried, half, small, big_nose, narrow}},         // Duckham has lost his ducks, and finds them again
    {108, {shocked, tall, small, freckles, full}},           // Inga is frightened by a click in the ground
    {109, {worried, open, sad, soot | lines, full}},         // Mats digs with his hands
    {107, {angry, aside, teeth, big_nose, square}},          // Rolf says that everything belongs to him
    // Tycho
    {75, {doubting, half, beam, pencil, narrow}},            // Edda is a teacher
    {76, {lifted, wink, laugh, 0, pointed, -3}},             // Quizzo asks quiz questions
    {77, {calm, half, sad, bags, narrow}},                   // Lasse is tired of the same question
    {78, {lifted, away, beam, heart, full, 3}},              // Wanda is in love with Otto
    {79, {shy, away, smirk, blush | big_nose, square, -2}},  // Otto is in love with Wanda and tells a lie
    {80, {calm, closed, beam, soot, pointed, 2}},            // Nerva listens to machines
    {81, {shocked, tall, sing}},                             // Pim tells a ghost story with a wide open mouth
    {82, {angry, squint, line, 0, square}},                  // Sable suspects everybody
    {138, {lifted, tall, laugh, 0, full}},                   // Ardo is excited to meet the heroine
    {146, {shocked, tall, line, sweat | blush, full}},       // Arvo can hardly keep a secret
    // Silica
    {83, {lifted, half, laugh, red_nose, full}},             // Grimm tells long stories
    {84, {worried, away, small, blush, full}},               // Vera is shy and has had too much soup
    {85, {lifted, joy, shout, red_nose, square}},            // Knut is loud and loves soup
    {86, {calm, closed, small, asleep, full, 5}},            // Lova sleeps after the night shift
    {87, {lifted, joy, laugh, lines, narrow}},               // Osk has found his grandfather
    {88, {angry, open, shout, flour, full}},                 // Milla shouts at people who stir too deep
    {89, {lifted, closed, sing, note | soot, usual, -2}},    // Sten sings loudly
    {90, {worried, up, small, 0, pointed, 3}},               // Ylva tries to remember a song
    {91, {shouting, sharp, shout, 0, square}},               // Rocca gives orders
    {92, {angry, half, tongue, sweat, full}},                // Bruno counts spoons of chilli
    {93, {proud, aside, grin, freckles, pointed}},           // Tilda secretly adds two spoons
    {94, {lifted, open, beam, lines, narrow}},               // Ragn looks for somebody with strong legs
    {95, {worried, open, small, flour, full}},               // Agda wants everybody to eat
    {96, {lifted, wink, tooth, lines, narrow}},              // Finn is old and cheerful
    {97, {calm, half, beam, soot, square}},                  // Kestrel looks after a very old stove
    {110, {asking, tall, Mouth::round, cupped, square}},     // Flint hears badly
    {111, {angry, squint, talk, lines, square}},             // Asta complains about a lamp
    {147, {angry, closed, wave, 0, narrow}},                 // Stig has a headache
    {148, {lifted, joy, grin, sweat | soot, full}},          // Malte is hot and cheerful
    {149, {shouting, open, shout, sweat, full, -3}},         // Frida carries heavy crates
    {150, {calm, beads, line, 0, narrow}},                   // Elin collects stones that all look alike
    {151, {lifted, tall, beam, heart | blush, usual, 2}},    // Saga is in love with Flint
    {152, {proud, joy, laugh, soot, square}},                // Ruben dug a hole alone in one night
    // People whom one meets elsewhere
    {98, {worried, half, beam, tear | lines, full}},         // Ursel is old and misses a sister
    {105, {worried, tall, beam, flour, full}},               // Anke wants to hear what her stew still needs
    {106, {doubting, wink, line, pencil, square}},           // Basse measures things with one finger
    {112, {worried, tall, small, plaster, narrow}},          // Kit has fled from three dragons
    {115, {proud, half, grin, flour}},                       // Sorrel throws cake
    {116, {lifted, joy, sing, note, full}},                  // Ilvey sings
    {117, {proud, away, small, 0, pointed, -4}},             // Pellam is vain about one side of the face
    {118, {asking, half, beam}},                             // Faelan asks riddles
    {119, {lifted, closed, laugh, sweat, narrow, 5}},        // Pryce dances
    {120, {proud, closed, small, 0, narrow}},                // Ostrid is proud of a house that is only a front
    {121, {angry, squint, small, pencil, square}},           // Tessaly reads the soles of shoes
    {122, {worried, half, smile, freckles, full}},           // Morwen talks to a rock
    {123, {worried, tall, grin, sweat, pointed}},            // Eskel is nervous before a show
    {124, {lifted, aside, pursed, 0, pointed, 2}},           // Nimra gossips, but denies it
    {125, {lifted, beads, grin, ears, square}},              // Wexler collects badges
    {126, {worried, half, small, tear}},                     // Brannoc misses a dog
    {127, {calm, half, small, pencil, narrow}},              // Rusk polishes leaves and is tired
    {128, {worried, open, small, soot}},                     // Tamsin worries until her machines hum again
    {129, {worried, half, line}},                            // Halvek wants nobody to know about his hiding place
    {130, {proud, sharp, grin, 0, square}},                  // Joriel thinks himself a hero
    {131, {lifted, closed, laugh, blush | note, full}},      // Olvane thanks an audience
    {132, {lifted, open, small, pencil | lines, narrow}},    // Dravik collects memories
    {133, {lifted, tall, tooth, freckles | ears, full}},     // Quorvin has been hiding since childhood
    {134, {lifted, tall, beam, sweat, narrow}},              // Pike is an eager tourist
    {135, {worried, aside, wave, hush}},                     // Rusty wants no noise
    {136, {angry, aside, line, scar, square}},               // Claw is grim and wants no noise
    {137, {shy, aside, beam, heart | hush, usual, 2}},       // Moyna waits for a favourite singer
    {141, {worried, tall, wave, sweat}},                     // The Director is afraid
    {142, {shocked, dots, small, sweat, narrow}},            // The Clerk is so scared that he never blinks
    {158, {lifted, open, laugh, blush, full}},               // Selma lights the lamps
};
// clang-format on
}

Mood mood(std::string_view name) {
    if (name.starts_with("mug_npc_")) {
        const int number = std::atoi(std::string(name.substr(8)).c_str());
        for (const auto& [who, mood] : townspeople)
            if (who == number) return mood;
        return {};
    }
    const auto fits = [&](const char* word) { return name.find(word) != std::string_view::npos; };
    const auto row = std::ranges::find_if(moods, [&](const Row& one) { return std::ranges::any_of(one.words, fits); });
    Mood shown = row == std::end(moods) ? Mood{} : row->mood;
    for (const auto& [who, head] : heads)
        if (name.starts_with(who)) shown.head = head;
    return shown;
}
