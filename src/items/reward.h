#pragma once
#include <span>
#include <vector>

#include "core/condition.h"
#include "dialogue/pages.h"
#include "items/items.h"
#include "overworld/places.h"

// What she gets for a find, a favour, a purchase, a code, a scene: all are paid alike, in the order written.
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
    int up = 36;  // where hearts appear, over her feet
};
constexpr bool same_kind(const Gift& a, const Gift& b) { return a.what == b.what && a.which == b.which; }
namespace gift {
constexpr Gift bytes(int amount) { return {Gift::bytes, 0, amount}; }
constexpr Gift skill_points(int amount) { return {Gift::skill_points, 0, amount}; }
constexpr Gift astrotech(int amount) { return {Gift::astrotech, 0, amount}; }
constexpr Gift item(int cell, int amount = 1) { return {Gift::item, cell, amount}; }  // by its cell in the grid
constexpr Gift skill(hers::Skill one) { return {Gift::skill, her * 100 + one}; }
constexpr Gift skill(his::Skill one) { return {Gift::skill, him * 100 + one}; }
constexpr Gift support_skill(int number) { return {Gift::support_skill, number}; }
constexpr Gift ship_part(int flag) { return {Gift::ship_part, flag}; }
constexpr Gift suit(int style) { return {Gift::suit, style}; }  // from 1
constexpr Gift sets(int flag, int value = 1) { return {Gift::flag, flag, value}; }
constexpr Gift adds(int flag, int amount = 1) { return {Gift::count, flag, amount}; }
constexpr Gift find(int pickup) { return {Gift::find, pickup}; }  // was taken where it lay
constexpr Gift hearts(Heart town, int points, int up = 36) {
    return {Gift::hearts, static_cast<int>(town), points, up};
}
}

struct Reward {
    Few<Gift, 8> gifts = {};
    SoundName sound = {};  // none: as such a gift sounds
    bool strange = false;  // it sounds as if it came from elsewhere
    bool doubles = false;  // on a lucky day, which is spent with it
    Pages words = {};      // none: the game's own for such gifts and amounts
};
// What is paid by whom no list names: neither things() nor shops() nor givers(). So one can add up all that there is.
struct OtherRewards {
    OtherRewards(std::initializer_list<Reward> list);
};
std::span<const Reward> other_rewards();

void chime(const Reward& reward);
void grant(const Reward& reward);
void show_ship_album();                            // in the bag, from the first part on
std::vector<Page> words_of(const Reward& reward);  // after granting it

bool has(const Gift& one);   // she owns it, or so much of it
void take(const Gift& one);  // away from her
double owned(const Gift& one);

// A lucky event that waits doubles the next find, and is spent. Each has its flag: 1 it waits, 2 it is spent.
constexpr int lucky_events[] = {27, 325, 326, 327, 328};
bool lucky();
