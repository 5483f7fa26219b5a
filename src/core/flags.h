#pragma once
#include <span>

#include "core/quest_steps.h"

double& flag(int number);  // its value in this game

// Numbers of the progress flags that more than one file reads, as in flag(flags::lens_quest) == flags::quest_done. A
// flag that only one file reads is named in that file.
namespace flags {
// The flag of a quest or mission is 0 before the heroine has heard of it, then it has one of these values. Only
// coach_quest ends at 3, when she has picked up what the coach left for her.
constexpr int quest_open = 1, quest_done = 2;
enum {
    storage_open = 3,     // Dizo has given the heroine the key of the storage area
    storage_cleared = 4,  // the network of the storage area is cleared
    safe_known = 6,       // the heroine knows the code of the safe
    suit_bought = 7,
    lens_bought = 8,
    coil_bought = 9,
    badge_quest = 14,
    badge_found = 15,
    parts_brought = 16,  // the heroine has brought Dizo all parts, and he has mended the ship
    lens_quest = 19,
    asked_for_the_lens = 20,
    robot_left = 22,    // the robot has left Vivizavaru for another town
    cube_charged = 32,  // the laser has charged the cube
    panels_given = 35,
    first_fight = 36,  // the next lesson of the first battle, a value of first_lessons (core/hints.h)
    // These five flags: 1 if the disc jockey has given the heroine this pack of music.
    first_music = 65,
    second_music = 72,
    third_music = 73,
    fourth_music = 74,
    fifth_music = 75,
    combo_quest = 107,        // quest: use seven combos for Haddon
    combos_shown = 108,       // how many combos the heroine has used for combo_quest
    office_calls = 141,       // 1: Dizo has called the heroine to the office; 2: she has been there
    ship_part_shown = 142,    // 1: the album of ship parts is in the heroine's bag
    relays_back = 144,        // all relays of Copernicus work again
    entry_point = 145,        // the relay of Copernicus through which Viriv dived last: 1 to 4
    first_relay = 147,        // this flag and the next three: 1 for each of the four relays that works again
    grimrock_seen = 152,      // highest tier of Grimrock met: 0 none, 1 normal, 2 EX, 3 ZX; all species have such flags
    more_combos_quest = 184,  // quest: use twenty combos for Haddon
    bet_quest = 185,          // quest: win ten battles without being hit
    thirst_quest = 186,       // quest: bring an EnerG, a drink, to Thirza in Tycho
    teacher_quest = 187,      // quest: win twenty battles without being hit
    quiz_quest = 188,         // quest: answer five questions
    coach_quest = 189,        // quest: win fifty battles without being hit
    handshake_quest = 190,    // quest: work out how often seven people at a dinner shake hands
    mountain_quest = 191,     // quest: leave a greeting on the mountain
    nurse_quest = 192,        // quest: bring an elixir and a revival fluid
    flower_quest = 193,       // quest: bring three kinds of flowers
    cake_quest = 194,
    plushie_quest = 195,  // quest: buy four plushies
    duck_quest = 196,     // quest: find three ducks
    zivus_quest = 197,    // quest: use twenty combos, each at least twice
    viriv_quest = 198,    // quest; when it is done, the support skill Viriv Burst is stronger
    vavors_match = 199,
    keystone_quest = 200,
    unhurt_wins = 211,  // how many battles the party has won without being hit
    combos_used = 212,
    ship_parts = 215,   // how many ship parts the heroine has found
    suits_owned = 216,  // how many looks of the jet suit the heroine owns; flags 217 to 223: which ones
    nebula_suit = 220,
    warp_found = 225,     // the heroine has found the way out of the network of the relays
    general_calls = 226,  // 1: the General calls on the screen in the office; 2: the heroine has heard him
    suit_style = 250,
    cakes_found = 251,
    barrier_worn = 252,
    table_visited = 255,  // the heroine has seen a man propose marriage at a table in Copernicus
    thrift_worn = 258,
    tactics_worn = 259,
    thorn_worn = 262,
    crimson_worn = 263,
    bandits_mission = 283,
    rounds_left = 288,  // how many rounds the party still has, in battles that must be won within some rounds
    bandits_beaten = 291,
    lost_crates = 294,    // mission: find three crates
    ranch_hunt = 295,     // mission: catch what eats the fence of the ranch
    crates_wanted = 296,  // the heroine has heard what the mission lost_crates asks for
    clues_wanted = 299,   // the heroine has heard what the mission ranch_hunt asks for
    fence_eater_met = 305,
    sewer_dry = 307,
    first_glass = 312,  // this flag and the next two: 1 for each of the three glass walls that is open
    cell_switch = 315,
    first_flight = 317,     // the HP that the pod had left after the first sky battle
    crater_switches = 318,  // how many of the six switches in the crater are pressed
    spark_worn = 319,
    freedom_worn = 320,
    combo_worn = 321,
    last_amount = 322,        // how many bytes, skill points or astrotech the last reward gave
    lucky_day = 324,          // 1: the heroine gets double the amount of what she is picking up
    robots_network = 331,     // one of offer_steps: the network that the robot offers
    second_flight = 337,      // the HP that the pod had left after the second sky battle
    new_room_seen = 465,      // the heroine has seen her new room on the station
    vennicks_talks = 467,     // how many talks with Vennick are over: 0 to 3
    dunmores_network = 468,   // one of offer_steps: the network that Dunmore offers
    hostages_met = 470,       // the heroine has met the hostages in the mines
    hidden_sign_found = 471,  // the heroine has found the sign that the hourglass makes visible for a minute
    great_hit = 472,          // 1: a single hit has taken 1000 HP or more from an enemy
    mine_open = 473,
    knots_seen = 483,  // the heroine has found the bandits who lie tied up in the mines
    mine_key = 484,
    dragons_met = 485,     // one of dragon_steps
    medal_talk = 486,      // the talk about the medal in the cafe is over
    vault_talk = 487,      // the talk at the shut vault is over
    realm_talk = 488,      // the talk in the phantom realm is over
    sword_found = 490,     // the heroine has found the sword Excalibur, for which she needs both keystones
    first_duck = 491,      // this flag and the next two: 1 for each of the three ducks that is found
    engineer_asked = 494,  // the heroine has asked the engineer for help with viriv_quest
    first_keystone = 496,
    second_keystone = 497,
    keystone = 499,
    difficulty = 500,   // 0 normal, 1 EX, 2 ZX
    dragon_hunt = 501,  // mission: beat the dragons in the wasteland
    miners_mission = 502,
    tower_mission = 503,
    trail_mission = 504,
    beach = 508,        // one of beach_steps: the story on the beach, after the end of the main story
    corporation = 509,  // one of corporation_steps: the story in the drinks company
    trail = 510,        // one of trail_steps: the story on the forsaken trail
    ruins_open = 570,   // the gate of the ruins is open
    // This flag and the next three: 1 for each of the four gems of the ruins that shines already.
    first_gem = 571,
    lower_group_beaten = 576,  // 1: one of two groups of enemies that invade the station is beaten
    upper_group_beaten = 577,  // 1: the other group that invades the station is beaten
    credits_seen = 578,
    looking_round = 579,  // 1: the player moves the camera, which is possible while the party is split up
    steered = 580,        // whom the player moves while the party is split up: 0 the heroine, 1 Viriv, 2 Dereze
    greeting_left = 593,  // the heroine has left the greeting that mountain_quest asks for
    knights_gift = 596,   // the knight has given the heroine his bowl of stew
    pass_paid = 604,      // the number trader has given the heroine the network pass
    first_plushie = 661,  // this flag and the next three: 1 for each of the four plushies that the heroine has bought
    lisk_paid = 665,      // Lisk has paid the heroine for a job
    his_meter = 666,      // Dereze's combo meter, 0 to 100
    best_ride = 674,      // most points in a ride over the waves
    star_awarded = 677,   // the heroine has the star for meeting the ZX form of every species
    left_alone = 715,     // 1: the heroine has woken alone in the phantom realm; 2: Viriv has found her
    fourth_level = 749,   // skills can be raised to level 4
    pace_told = 774,      // 1: Tessaly has commented on the hours of play; 2: that has also won the heroine a title
    hours_told = 775,     // hours of play when pace_told became 1
    play_minutes = 777,
    play_hours = 778,
};
// Sets flags with an invalid value to 0. Returns the number of one such flag; 0: all flags were valid.
int mend(std::span<double> all);
}
