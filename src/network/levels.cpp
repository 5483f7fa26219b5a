#include "network/levels.h"

#include <algorithm>
#include <vector>

#include "core/differ.h"
#include "core/flags.h"
#include "core/later.h"
#include "runtime/world.h"

namespace {
constexpr Lines first_lesson[] = {1342, 1343, {1344, 1345, 1346}, 1347},
                relays[] = {1342, {5342, 5343}, {5344, 5345, 5346}, {5347, 5348}},
                firewalls[] = {1342, {4033, 4034, 4035}, {4036, 4037, 4038}, {4039, 4040, 4041}},
                digit[] = {1342, {4816, 4817}, 4818, 4819}, vault[] = {1342, 5350, {5351, 5352}, 5353},
                lock[] = {9187, 9188, 9189, 9202, 9190,         {9191, 9192}, 9265,
                          9259, 9193, 9257, 9260, {9261, 9262}, 9264,         9263};
constexpr int cleared[] = {1348, 1349, 1350}, dried[] = {4042, 1349, 1350};

constexpr Level levels[] = {
    {network::shutter, "rm_12_network_1", "obj_bullet", first_lesson, cleared, 1351, flags::storage_cleared},
    {network::relays, "rm_25_network_2", "obj_bullet2", relays, cleared, 1351},
    {network::firewalls, "rm_42_network_3", "obj_bullet3", firewalls, dried, 4043, flags::sewer_dry, {684, 276}},
    {network::digit, "rm_47_network_4", "obj_bullet4", digit, cleared, 1351, flags::robots_network, {312, 400}},
    {network::vault, "rm_51_network_5", "obj_bullet5", vault, cleared, 1351, 0, {928, 981}},
    {network::password, "rm_52_network_6", "obj_bullet6", lock, cleared, 1351, flags::dunmores_network, {800, 640}},
    {network::behind_the_password, "rm_53_network_7", "obj_bullet7", first_lesson, cleared, 1351, 0, {312, 400}},
};

struct Told {
    network::Number network;
    int text;
    Few<Sprite, 4> things;
};
constexpr Told told[] = {
    {network::shutter, 1344, {"spr_virus", "spr_network_busterup", "spr_hazard"}},
    {network::shutter, 1347, {"spr_virus"}},
    {network::relays, 5342, {"spr_n2_switch1", "spr_n2_switch2", "spr_n2_switch3", "spr_n2_switch4"}},
    {network::relays, 5344, {"spr_n2_switch1", "spr_network_warp", "spr_virus2"}},
    {network::relays, 5347, {"spr_hazard2"}},
    {network::firewalls, 4033, {"spr_ammo", "spr_firewall1"}},
    {network::firewalls, 4036, {"spr_virus3_1", "spr_virus3_2", "spr_virus3_3"}},
    {network::firewalls, 4039, {"spr_virus3_4"}},
    {network::digit, 4818, {"spr_network_warp4"}},
    {network::digit, 4819, {"spr_virus4_4"}},
    {network::vault, 5350, {"spr_virus5_1"}},
    {network::vault, 5351, {"spr_network_busterup", "spr_network_busterup"}},
    {network::vault, 5353, {"spr_virus5_1", "spr_virus5_2", "spr_virus5_3"}},
    {network::behind_the_password, 1344, {"spr_virus4_1", "spr_network_busterup", "spr_network4_hazard_1"}},
    {network::behind_the_password, 1347, {"spr_virus4_1"}},
};
static_assert(all_differ(levels, &Level::number, &Level::room, &Level::shot, &Level::done));
}

static const bool ready = [] {
    later.is_network = [](RoomName room) { return std::ranges::count(levels, room, &Level::room) > 0; };
    return true;
}();
const Level& level_here() {
    const auto at = std::ranges::find(levels, room(), &Level::room);
    return at == std::end(levels) ? levels[0] : *at;
}

Vec start_here() {
    constexpr Vec relays_of_copernicus[] = {{838, 299}, {414, 636}, {1183, 480}, {543, 906}};
    const Level& level = level_here();
    const int entry = static_cast<int>(flag(flags::entry_point));
    return level.number == network::relays && entry >= 1 && entry <= 4 ? relays_of_copernicus[entry - 1] : level.start;
}

LevelLook::LevelLook(const Level& of) {
    const std::string number = std::to_string(of.number), suffix = of.number == network::shutter ? "" : number;
    const auto find = [](const std::string& rest) { return Sprite::find("spr_network_" + rest); };
    backdrop = find("bg_" + number);
    panel = {find("UI_overlay" + suffix),
             find("UI_overlay" + (of.number == network::behind_the_password ? "6" : suffix) + "_2")};
    buttons = find("buttons" + suffix);
    if (of.number != network::firewalls) lock = find("buttons" + number + "_lock");
    text_box = find("textbox" + suffix);
    intro = find("dive_intro_bg" + suffix);
    diver = find("viriv" + suffix);
    beam = find("divebeam" + suffix);
    effect = find("effect" + suffix + "_1");
    constexpr std::uint32_t lights[] = {0xffc880, 0xffa8d8, 0xe8f090, 0x90d8ff, 0x98a8ff, 0xffffff, 0xe0d0d0};
    light = lights[of.number - 1];
}

const LevelLook& look_of(int network) {
    static const std::vector<LevelLook> looks(std::begin(levels), std::end(levels));
    return looks[network - 1];
}

std::span<const Sprite> shown_with(network::Number network, int text) {
    for (const Told& one : told)
        if (one.network == network && one.text == text) return {one.things.begin(), one.things.end()};
    return {};
}

// Each time is stored in four flags: all frames, minutes, seconds, and the frames since the last full second.
RunTime time_now() { return {flag(650), flag(651), flag(652), flag(653)}; }
RunTime best_time(int network) {
    return {flag(613 + network), flag(620 + network), flag(630 + network), flag(640 + network)};
}

int tenths(double frames) {
    const int count = (static_cast<int>(frames) * 10 + 30) / 60;
    return count == 10 ? 0 : count;
}
