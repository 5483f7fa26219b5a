#pragma once
#include "battle/engine/enemy.h"
#include "battle/engine/skill.h"

// Functions that the files of this folder call in each other, and in the folders skills and combos.
void use_support(Who, int card);              // applies the effect of a support skill
Script<> open_wild_card(Ally&, int outcome);  // plays the wild card before the member's action
// The choice of a combo. Called in every frame after the player has pressed X; true when the choice is over. The result
// is in Round::combo.
bool pick_combo();
Script<> play_combo(Ally&, int number);
Script<> charge_turn(Ally&);  // plays the command "charge"

void reset_battle();
void lower_ground();
// Called after the steps of all instances, because some of them set their own depth in every step.
void hold_ground();
// Draws a beaten figure in front of the rest of the lowered room. After the fight it gets this depth; 0: its old one.
void lies_beaten(Instance& figure, double depth);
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
void end_enemy_turn();  // called when the script of the enemy's attack is over
const Attack& choose_attack(int id);
void dodge_frame(Attacker& by);

bool round_opens();  // plays effects that last for rounds; true when the command menu may open
void shield_frame();
void bearings_frame();
void flash_frame();
void total_frame();
void marks_frame();
void game_over_frame();
void the_fallen();
void victory_frame();
void wind_rises();             // plays the sound of wind in place of music
const Aftermath& aftermath();  // BattlePlan::after, or the usual one if the plan has none
bool won();
void scripted_loss_frame();
void slide_panels();
void deal_cards(Who who, int held = -1);
