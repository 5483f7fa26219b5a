#pragma once
#include "battle/engine/enemy.h"
#include "battle/engine/skill.h"

// Functions that the files of the battle engine share: each is defined in one file of engine or combos, and called from
// another one.

// Lets the player pick three skills that make a combo. Called in every frame until it returns true. The number of the
// combo is then in Round::combo.
bool pick_combo();
Script<> play_combo(Ally&, int number);
Script<> charge_turn(Ally&);  // plays the command "charge"

// One frame of a battle. The scripts of the enemies' attacks run after it, in Enemy::step.
void battle_frame();
void weaken_enemies();  // for testing: leaves each enemy 10 HP
void reset_battle();
void lower_ground();
// Keeps the room drawn behind the battlefield. Called after the steps of all instances, because some set their own
// depth in every step.
void hold_ground();
// Draws the figure of a beaten enemy in front of the other things in the room. After the battle the figure gets the
// depth `depth`; 0: the depth that it had before.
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

bool round_opens();  // plays the effects that last for several rounds; true when the command menu may open
void shield_frame();
void bearings_frame();
void flash_frame();
void total_frame();
void marks_frame();
void game_over_frame();
void the_fallen();
void victory_frame();
void wind_rises();             // plays the sound of wind in place of music
const Aftermath& aftermath();  // BattlePlan::after, or the default values if the plan has no Aftermath
bool won();
void scripted_loss_frame();
void slide_panels();
void deal_cards(Who who, int held = -1);
