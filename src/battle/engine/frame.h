#pragma once
#include "battle/engine/ally.h"
#include "battle/engine/enemy.h"

// What the files of the engine ask of each other, and of skills and combos.
void use_support(Who, int card);              // a support skill takes effect
Script<> open_wild_card(Ally&, int outcome);  // before the action
bool pick_combo();                            // every frame from X on; true when it is over, see Round::combo
Script<> play_combo(Ally&, int number);

void reset_battle();
void lower_ground();
void hold_ground();                                // after all steps: some sort themselves by their feet on every frame
void lies_beaten(Instance& figure, double depth);  // in the light, but under the panels; afterwards at this depth
void raise_ground();

void intro();
void command_menu();
void codex();
void skill_list();
void item_grid();
void item_use();
void support_pick();

void act();
void follow_up_phase();
void enemies_turn();
void end_round();
void end_enemy_turn();  // his script is over
const Attack& choose_attack(int id);
void dodge_frame(Attacker& by);

bool round_opens();  // shields grow, auras play; true when the menu may open
void shield_frame();
void bearings_frame();
void flash_frame();
void total_frame();
void marks_frame();
void game_over_frame();
void the_fallen();
void victory_frame();
void wind_rises();             // all else falls silent
const Aftermath& aftermath();  // as whoever began it has said
bool won();
void scripted_loss_frame();
void slide_panels();
void deal_cards(Who who, int held = -1);
