#include "items/pickups.h"

#include <algorithm>
#include <string>
#include <vector>

#include "core/audio.h"
#include "core/condition.h"
#include "core/input.h"
#include "core/settings.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "items/items.h"
#include "overworld/bridges.h"
#include "overworld/heroine.h"
#include "overworld/walls.h"
#include "runtime/world.h"

bool lucky() {
    constexpr int events[] = {27, 325, 326, 327, 328}, doubled = 324;
    const auto waiting = std::ranges::find_if(events, [](int number) { return flag(number) == 1; });
    flag(doubled) = waiting != std::end(events);
    if (flag(doubled) == 0) return false;
    flag(*waiting) = 2;
    sound("snd_link");
    create("obj_lucky_event_prompt", heroine->x, heroine->y - 36, -6666);
    return true;
}

namespace {
std::vector<const Find*>& finds() {
    static std::vector<const Find*> all;
    return all;
}

struct LuckyPrompt : Instance {
    void start() override { sprite = settings.language == english ? Sprite("spr_lucky_event_prompt") : Sprite("spr_lucky_event_prompt_2"); }
    void animation_end() override { destroy(*this); }
};

struct Lying : Instance {
    const Find* it = nullptr;
    Handle body;

    double& taken() const { return game.pickup[static_cast<std::size_t>(it->number)]; }
    bool within_reach() const {
        return it->lies == Find::upper_level ? game.walk_layer == 1 : it->lies == Find::bridge ? on_bridges() || game.suit_on : true;
    }
    void start() override {
        it = *std::ranges::find(finds(), kind(), &Find::kind);
        if (it->still) rate = 0;
        if (it->lies != Find::flat) depth = 500;
        if (taken() == 1 && (it->lies == Find::flat || it->lies == Find::upper_level)) destroy(*this);
    }
    void step() override {
        if (it->lies == Find::bridge) depth = within_reach() ? 1 : -3000;
        if (it->lies == Find::flat || (it->lies == Find::upper_level && !within_reach())) return;
        stand_solid(*this, body);
        if (taken() != 1) return;
        destroy(body);
        destroy(*this);
    }
    void contact(Instance&) override {
        if (!input.pressed(Button::a) || game.mode != Mode::free || !within_reach() || taken() == 1) return;
        heroine->stop();
        if (it->bytes > 0) sound("snd_bytes");
        else if (it->strange) sound("snd_quenby_phantom_sound"), sound("snd_link");
        else sound("snd_quenby_item_obtained");
        const bool twice = it->doubles && lucky();
        if (it->cell >= 0) stock(it->cell) += 1 + twice;
        constexpr int last_amount = 322;
        if (it->bytes > 0) flag(last_amount) = it->bytes * (1 + twice), game.bytes += it->bytes * (1 + twice);
        taken() = 1;
        game.mode = Mode::frozen;
        tell(twice && it->lucky_words ? it->lucky_words : it->words);
        if (it->lies == Find::flat) destroy(*this);
    }
};
const Types types{row<LuckyPrompt>("obj_lucky_event_prompt")};

// ---- the items that lie about, by their numbers

struct Goods {
    const char* name;
    int cell, words;
    Few<int, 16> numbers;
    Find::Lies lies = Find::solid;
    bool still = false, strange = false;
};
constexpr Goods goods[] = {
    {"energ", 0, 200047, {901, 904, 905, 906, 912, 913, 925, 937, 945, 952, 971, 981}},
    {"energ", 0, 200047, {955}, Find::solid, false, true},
    {"super_energ", 1, 200048, {902, 907, 908, 909, 916, 917, 928, 931, 941, 975, 982}},
    {"hyper_energ", 2, 200049, {903, 910, 940, 947, 964, 973, 983, 995, 999}},
    {"master_energ", 3, 1925, {911, 924, 936, 959, 984}},
    {"master_energ_bridge", 3, 1925, {996, 1000}, Find::bridge},
    {"legend_energ", 4, 1926, {922}},
    {"soul_saver", 5, 1927, {927, 942, 962}, Find::solid, true},
    {"battle_mint", 6, 1928, {914, 915, 926, 943, 951, 953, 960, 970}, Find::solid, true},
    {"battle_mint", 6, 1928, {930}, Find::upper_level, true},
    {"sour_candy", 7, 4329, {938, 939, 948, 974}, Find::solid, true},
    {"gumdrop", 8, 4101, {957, 958, 965}},
    {"cheesecake_bar", 9, 3231, {980}},
    {"revival_fluid", 10, 3495, {946, 961, 963, 969, 985, 986}},
    {"elixir", 11, 3490, {923, 929, 934, 935, 949, 972}},
    {"holo_fluid", 12, 4559, {944, 950, 967, 968, 987, 988, 997}},
    {"ez_stun", 16, 12086, {989, 990}},
    {"ez_burn", 17, 12087, {991, 992}},
    {"ez_meter", 18, 12088, {993, 994}},
    {"ez_meter_bridge", 18, 12088, {998}, Find::bridge},
    {"super_elixir", 20, 12084, {976, 977, 978, 979}},
};
const std::vector<Find> items = [] {
    std::vector<Find> all;
    for (const Goods& one : goods)
        for (const int number : one.numbers)
            all.push_back({.kind = Kind::known("obj_" + std::to_string(number) + "_" + one.name), .number = number, .cell = one.cell,
                           .words = one.words, .lies = one.lies, .still = one.still, .strange = one.strange});
    return all;
}();
constexpr Find money[] = {
    {.kind = "obj_92_byte_500", .number = 92, .bytes = 500, .words = 200009, .doubles = false, .lies = Find::flat},
    {.kind = "obj_93_byte_500", .number = 93, .bytes = 500, .words = 200009, .doubles = false, .lies = Find::flat},
    {.kind = "obj_94_byte_500", .number = 94, .bytes = 500, .words = 200009, .doubles = false, .lies = Find::flat},
    {.kind = "obj_95_byte_500", .number = 95, .bytes = 500, .words = 200009, .doubles = false, .lies = Find::flat},
    {.kind = "obj_96_megabyte", .number = 96, .bytes = 2000, .words = 200011, .lucky_words = 200012},
    {.kind = "obj_97_megabyte", .number = 97, .bytes = 2000, .words = 200011, .lucky_words = 200012},
};
const Finds here(items), more(money);
}

Finds::Finds(std::span<const Find> rows) {
    for (const Find& one : rows) {
        finds().push_back(&one);
        Types{row<Lying>(one.kind)};
    }
}
