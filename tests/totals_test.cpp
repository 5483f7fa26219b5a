#include "support.h"

#include "battle/skills/table.h"
#include "core/flags.h"
#include "core/state.h"
#include "core/texts.h"
#include "items/things.h"
#include "overworld/hearts.h"
#include "quests/giver.h"
#include "quests/quests.h"
#include "quests/records.h"
#include "runtime/room.h"
#include "shops/shop.h"

// The maps, people and shops have enough of everything to complete the player's records. What the player must win
// (hearts, titles, victories over the strongest enemies) is tested in runs/stars.run.
namespace {
struct World : Playthrough {
    std::vector<const Placed*> placed;

    World() {
        room("rm_vivizavaru_main", 507, 436);
        for (const RoomName room : RoomName::all())
            for (const Placed& one : map_of(room).placed) placed.push_back(&one);
    }
    bool holds(Kind kind) const { return std::ranges::count(placed, kind, &Placed::kind) > 0; }
};
// Gives the heroine the gifts of a reward. `doubles` is left out, so that a lucky event does not double them.
void take(const Reward& reward) { grant({.gifts = reward.gifts}); }
}

TEST(Totals, EverybodyAndEverythingStandsOnAMap) {
    const World world;
    // These are on no map. The game creates the first five after fights, the others in scenes.
    constexpr Kind come_later[] = {"obj_863_cargo",
                                   "obj_864_cargo",
                                   "obj_496_keystone_1",
                                   "obj_anticore_replia",
                                   "obj_npc_sidequest_9_Part2",
                                   "obj_npc_support_1",
                                   "obj_npc_support_2",
                                   "obj_base"};
    const auto expect = [&](Kind kind) {
        EXPECT_TRUE(world.holds(kind) || std::ranges::count(come_later, kind)) << kind.text() << " is nowhere";
    };
    for (const Thing* one : things()) expect(one->kind);
    for (const Talker* one : talkers()) expect(one->kind);
    for (const Kind one : Kind::all())
        if (one.text().starts_with("obj_gravestone_")) expect(one);
}

TEST(Totals, WhateverIsFoundOrPaidIsToldOf) {
    const World world;
    const auto expect = [](const Reward& reward, Kind by) {
        if (reward.words) return;
        for (const Gift& one : reward.gifts) {
            if (one.what > Gift::support_skill) continue;
            const std::size_t around = one.what == Gift::skill ? 1 : one.what == Gift::support_skill ? 2 : 0;
            EXPECT_GT(words_of({.gifts = {one}}).size(), around)
                << by.text() << " gives " << line_for(one).words()
                << ", and `gift_texts` in items/reward.cpp has no words for it";
        }
    };
    for (const Thing* one : things())
        if (!one->tells && one->talks.empty()) expect(one->gives, one->kind);
    for (const Giver* one : givers()) expect(one->gives, one->who.kind);
}
TEST(Totals, TheWorldHoldsWhatTheRecordsCount) {
    const World world;
    game.dereze_here = true;
    for (const Thing* one : things())
        if (world.holds(one->kind)) take(one->gives);
    for (const Shop* shop : shops())
        for (const Ware& one : shop->wares)
            if (world.holds(shop->who.kind)) grant({.gifts = {one.gives}});
    for (const Giver* one : givers())
        if (world.holds(one->who.kind)) take(one->gives);
    for (const Reward& one : other_rewards()) take(one);
    const double parts_given = flag(flags::ship_parts);
    int lucky_spots = 0;
    for (const Placed* one : world.placed)
        if (one->kind == "lucky_spot")
            lucky_spots += std::exchange(flag(std::stoi(one->settings.find("flag")->second)), 1) == 0;
    recount();
    EXPECT_EQ(records.ship_parts, parts_given) << "quests/records.cpp knows the flags of all parts";
    EXPECT_EQ(records.lucky_events, lucky_spots) << "`lucky_events` in items/reward.h names the flags of all";

    // train all skills and support cards to their highest level
    constexpr int top = 3;
    for (auto& skills : game.skill_level)
        for (int& level : skills) level *= top;
    for (int card = 0; card < support_skills; ++card)
        for (int& level = game.support[static_cast<std::size_t>(card)].level; support_price(card, level) > 0;) ++level;

    constexpr int lucky = 10072, parts = 10079, suits = 10366, hers = 10080, his = 10081, owned = 10082,
                  trained = 10365;
    const std::string incomplete = world.get("starless");
    for (const int row : {lucky, parts, suits, hers, his, owned, trained})
        EXPECT_EQ(incomplete.find(text(row)), std::string::npos) << text(row) << " in " << incomplete;
}

// What the heroine gains from a reward, as lines in the words of the quest log.
std::vector<std::string> gained(const Reward& reward) {
    constexpr int bytes = 9698, astrotech = 9699, a_skill = 9821, support = 9836, three_parts = 9853;
    constexpr std::pair<Heart, int> hearts[] = {{Heart::red, 9824},   {Heart::blue, 9825},   {Heart::green, 9826},
                                                {Heart::brown, 9827}, {Heart::yellow, 9828}, {Heart::purple, 9829}};
    const Game before = game;
    take(reward);
    std::vector<std::string> lines;
    const auto tell = [&](bool more, int what, int amount = 0) {
        if (more) lines.push_back((amount ? std::to_string(amount) + ' ' : "") + text(what));
    };
    tell(game.bytes > before.bytes, bytes, game.bytes - before.bytes);
    tell(game.astrotech > before.astrotech, astrotech, game.astrotech - before.astrotech);
    tell(game.skill_level != before.skill_level, a_skill);
    tell(std::ranges::count(game.support, true, &SupportSkill::owned) >
             std::ranges::count(before.support, true, &SupportSkill::owned),
         support);
    tell(game.flag[flags::ship_parts] > before.flag[flags::ship_parts], three_parts);
    for (const auto& [town, line] : hearts) tell(flag(hearts_flag(town)) > before.flag[hearts_flag(town)], line);
    for (std::size_t cell = 0; cell < game.items.size(); ++cell)
        tell(game.items[cell] > before.items[cell], item_name(static_cast<int>(cell)));
    return lines;
}
TEST(Totals, TheLogPromisesWhatIsPaid) {
    const World world;
    for (const Giver* giver : givers()) {
        const auto quest = std::ranges::find(quests(), giver->quest, &Quest::flag);
        ASSERT_NE(quest, quests().end()) << giver->who.kind.text() << " asks for something that is not in the log";
        std::vector<std::string> promised;
        for (const Quest::Line& line : quest->pays) promised.push_back(line.words());
        game = Game::fresh();
        flag(flags::ship_part_shown) = 1;  // otherwise the first part brings an album, too
        for (const std::string& line : gained(giver->gives))
            EXPECT_TRUE(quest->secret || std::ranges::count(promised, line))
                << giver->who.kind.text() << " gives " << line << ", the log does not say so";
    }
}
