#pragma once
#include <span>
#include <vector>

#include "core/condition.h"
#include "core/party.h"
#include "core/script.h"
#include "core/skills.h"
#include "dialogue/pages.h"
#include "items/items.h"
#include "overworld/hearts.h"
#include "overworld/places.h"

// Something that the heroine finds, buys or wins. She gets several gifts in the order in which they are written.
//   .gives = {.gifts = {gift::item(items::gumdrop), gift::bytes(10000), gift::hearts(Heart::blue, 10)}}
struct Gift {
    enum What : unsigned char {
        bytes,
        skill_points,
        astrotech,
        item,
        skill,
        support_skill,
        ship_part,
        suit,
        flag,
        count,
        hearts,
        find
    };
    What what = bytes;
    int which = 0, amount = 1;
    int up = above_her_head;  // only for hearts: they appear this many px above the heroine's feet

    // Of a skill: whose it is, and its number.
    static constexpr int first_of_his = 100;
    constexpr Who whose() const { return which < first_of_his ? her : him; }
    constexpr int number() const { return which % first_of_his; }
};
constexpr bool same_kind(const Gift& a, const Gift& b) { return a.what == b.what && a.which == b.which; }
namespace gift {
constexpr Gift bytes(int amount) { return {Gift::bytes, 0, amount}; }
constexpr Gift skill_points(int amount) { return {Gift::skill_points, 0, amount}; }
constexpr Gift astrotech(int amount) { return {Gift::astrotech, 0, amount}; }
constexpr Gift item(int cell, int amount = 1) { return {Gift::item, cell, amount}; }  // `cell`: a number of enum items
constexpr Gift skill(hers::Skill one) { return {Gift::skill, one}; }
constexpr Gift skill(his::Skill one) { return {Gift::skill, Gift::first_of_his + one}; }
constexpr Gift support_skill(int number) { return {Gift::support_skill, number}; }
constexpr Gift ship_part(int flag) { return {Gift::ship_part, flag}; }
constexpr Gift suit(int look) { return {Gift::suit, look}; }  // look: one of suit_looks (core/state.h)
constexpr Gift sets(int flag, int value = 1) { return {Gift::flag, flag, value}; }
constexpr Gift adds(int flag, int amount = 1) { return {Gift::count, flag, amount}; }
constexpr Gift find(int pickup) { return {Gift::find, pickup}; }  // game.pickup[pickup] becomes 1: the thing is taken
constexpr Gift hearts(Heart town, int points, int up = above_her_head) {
    return {Gift::hearts, static_cast<int>(town), points, up};
}
}

struct Reward {
    Few<Gift, 8> gifts = {};
    SoundName sound = {};  // none: the usual sound of the first gift
    bool strange = false;  // plays the sound of the phantoms in place of `sound`
    bool doubles = false;  // true: if a lucky event has happened, all amounts are doubled and the event is used up
    Pages words = {};      // what is said about the gifts; none: the usual text of each gift
};
// Registers rewards that are in none of the lists things(), shops() and givers(). With them, tests can add up all that
// the heroine can get in the game.
struct OtherRewards {
    OtherRewards(std::initializer_list<Reward> list);
};
std::span<const Reward> other_rewards();

void chime(const Reward& reward);
void grant(const Reward& reward);
void show_ship_album();                            // gives the heroine the ship album if she does not have it yet
std::vector<Page> words_of(const Reward& reward);  // call it after grant(), which decides whether amounts are doubled
// For scripts: says words_of(reward) and waits as Scene::say() does.
Script<> told_of(const Reward& reward, const char* file = __builtin_FILE(), int line = __builtin_LINE());

bool has(const Gift& one);   // the heroine owns at least what the gift contains
void take(const Gift& one);  // takes the gift away from the heroine
double owned(const Gift& one);

// The flags of the lucky events. 1: the event has happened and doubles what the heroine finds next; 2: it is used up.
constexpr int lucky_events[] = {27, 325, 326, 327, 328};
void spend_lucky_event();
