#include <algorithm>

#include "core/flags.h"
#include "core/settings.h"
#include "core/state.h"
#include "core/texts.h"
#include "dialogue/pages.h"
#include "menus/pause.h"
#include "puzzles/ruins.h"
#include "quests/quests.h"
#include "runtime/world.h"

// What Viriv can count: relays, gems, panels, and the missions of the board.
namespace {
// Four things to find: how many are left, and where.
struct Search {
    int first_flag, all_four, fewer, places;
    Pages faces;
};
constexpr Search relays{flags::first_relay, 2709, 110079, 110083, "'' viriv_yell, '' viriv_mug"},
    gems{flags::first_gem, 5501, 954013, 954017, "'' viriv_mug, '' viriv_mug"},
    clues{flags::first_clue, 952005, 952103, 952107, "'' viriv_mug, '' viriv_mug"};
std::vector<Page> left_of(const Search& search) {
    static std::string where;
    int left = 0;
    where.clear();
    for (int one = 0; one < 4; ++one) {
        if (flag(search.first_flag + one) == 1) continue;
        if (left++ && settings.language != japanese) where += ' ';
        where += text(search.places + one);
    }
    std::vector<Page> pages = search.faces;
    pages[0].text = left == 4 ? search.all_four : search.fewer + left;
    pages[1].words = where;
    return pages;
}

// What the board has sent her to and is not done yet, or hangs there still. What can be done here comes first.
constexpr RoomName ranch = "rm_31_kepler_ranch", waste = "rm_34_wasteland_zone_1", bandit_ship = "rm_28_bandit_ship_1",
                   market = "rm_24_copernicus";
struct LootArea {
    RoomName room;
    std::size_t crate;
    Kind lies;
};
constexpr LootArea loot_areas[] = {{"rm_27_loot_area_1", 863, "obj_863_cargo"},
                                   {"rm_30_loot_area_3", 864, "obj_864_cargo"},
                                   {"rm_29_loot_area_2", 865, "obj_865_cargo"}};

Pages crates_left() {
    const auto missing = [](const LootArea& area) { return game.pickup[area.crate] == 0; };
    if (flag(flags::crates_wanted) == 0) return "952001 viriv_mug";
    if (std::ranges::none_of(loot_areas, missing)) return "3922 viriv_mug";
    for (const auto& area : loot_areas) {
        if (area.room != room()) continue;
        if (!missing(area)) return "952102 viriv_mug";
        return exists(area.lies) ? Pages("952101 viriv_happy") : Pages("952100 viriv_mad");
    }
    return "952004 viriv_mug";
}
std::vector<Page> fences_left() {
    using namespace flags;
    const bool here = room() == ranch;
    if (flag(clues_wanted) == 0) return here ? Pages("952103 viriv_mug") : Pages("952002 viriv_mug");
    if (flag(fence_eater_met) == 1) return Pages("952007 viriv_happy");
    for (int clue = first_clue; clue < first_clue + 4; ++clue)
        if (flag(clue) == 0) return here ? left_of(clues) : Pages("952005 viriv_mug");
    if (!bait_is_missing()) return here ? Pages("950001 viriv_confident") : Pages("952111 viriv_mug");
    return room() == market ? Pages("952112 viriv_mug") : Pages("952006 viriv_mug");
}
std::vector<Page> missions_left() {
    const struct {
        int mission;
        bool here;
        std::vector<Page> words;
    } all[] = {{flags::bandits, room() == bandit_ship,
                room() == bandit_ship ? Pages("952113 viriv_mad, 952135 viriv_mug") : Pages("950000 viriv_mug")},
               {flags::lost_crates, room() == waste || std::ranges::count(loot_areas, room(), &LootArea::room) > 0,
                crates_left()},
               {flags::ranch_hunt, room() == ranch || (room() == market && bait_is_missing()), fences_left()}};
    std::vector<Page> pages;
    if (std::ranges::all_of(all, [](const auto& one) { return flag(one.mission) == 0; })) return pages;
    for (const bool here : {true, false})
        for (const auto& [mission, can_be_done, words] : all)
            if (flag(mission) == 1 && can_be_done == here) pages.insert(pages.end(), words.begin(), words.end());
    if (std::ranges::any_of(all, [](const auto& one) { return flag(one.mission) == 0; }))
        pages.push_back(Pages("952003 viriv_wink").read()[0]);
    return pages;
}
std::vector<Page> gems_left() {
    const bool before_the_gate = room() == "rm_54_tavi_ruins_1";
    const int awake = awake_gems();
    if (awake == 4 || (before_the_gate && awake == 0)) return {};
    std::vector<Page> pages = left_of(gems);
    if (before_the_gate) pages.insert(pages.begin() + 1, Pages("954012 viriv_mug").read()[0]);
    return pages;
}
std::vector<Page> panels_left() {
    constexpr int ten = 110040, have = 110087;
    static std::string words;
    words = text(ten) + (settings.language == japanese ? "" : " ") + text(have);
    words.replace(words.find('#'), 1, std::to_string(game.moon_panels));
    std::vector<Page> pages = Pages("110040-110046 viriv_mug");
    pages[0].text = 0;
    pages[0].words = words;
    return pages;
}
}

std::vector<Page> what_is_left() {
    switch (game.objective) {
        case 10: return game.moon_panels < 10 ? panels_left() : std::vector<Page>();
        case 20: return room() == market ? left_of(relays) : std::vector<Page>();
        case 25: return missions_left();
        case 40: return in_the_ruins() ? gems_left() : std::vector<Page>();
        default: return {};
    }
}
