#include "overworld/looks.h"

#include <algorithm>
#include <string>
#include <vector>

#include "core/chapters.h"
#include "core/flags.h"
#include "core/state.h"
#include "runtime/maths.h"
#include "runtime/world.h"

double degrees(Facing way) {
    static constexpr double all[] = {0, 90, 0, 270, 180};
    const auto index = static_cast<std::size_t>(way);  // from a map, so it may be out of range
    return index < std::size(all) ? all[index] : 0;
}

bool disguised() { return story::disguised.has(game.story); }
int shown_member() { return static_cast<int>(flag(flags::steered)); }
Sprite facing(double way) {
    const std::string side = sides[static_cast<int>(snap(way < 0 ? 270 : way, 45) / 45) % 8];
    const int style = std::clamp(static_cast<int>(flag(flags::suit_style)), 0, jet_suits);
    if (game.suit_on) return Sprite::find("spr_zorar_jet_" + std::to_string(style + 1) + "_" + side);
    if (disguised()) return Sprite::find("spr_green_" + side);
    const Sprite own = Sprite::find("spr_zorar_" + side + (room() == "rm_85_summers_cove" ? "_beach" : ""));
    return shown_member() == steers_viriv ? as_viriv(own) : shown_member() == steers_dereze ? as_dereze(own) : own;
}

Seen seen(Sprite picture) {
    static const std::vector<Seen> looks = [] {
        std::vector<Seen> all(static_cast<std::size_t>(Sprite::count()) + 1);
        const auto add = [&](const std::string& name, Seen look) {
            if (const Sprite sprite = Sprite::find(name)) all[sprite.index()] = look;
        };
        for (int side = 0; side < 8; ++side) {
            const std::string name = sides[side];
            add("spr_zorar_" + name, {Seen::walking, side});
            add("spr_zorar_" + name + "_beach", {Seen::beach, side});
            add("spr_green_" + name, {Seen::green, side});
            for (int style = 1; style <= jet_suits + 1; ++style)
                add("spr_zorar_jet_" + std::to_string(style) + '_' + name, {Seen::flying, side});
        }
        return all;
    }();
    return looks[picture.index() < looks.size() ? picture.index() : 0];
}
Sprite as_viriv(Sprite heroine_like) {
    const Seen look = seen(heroine_like);
    static constexpr int quarters[] = {0, 0, 1, 2, 2, 2, 3, 0};
    static constexpr Sprite own[] = {"spr_viriv_right", "spr_viriv_up", "spr_viriv_left", "spr_viriv_down"};
    static constexpr Sprite disguised[] = {"spr_soldier_red_right", "spr_soldier_red_up", "spr_soldier_red_left",
                                           "spr_soldier_red_down"};
    if (look.set == Seen::other) return {};
    return (look.set == Seen::green ? disguised : own)[quarters[look.side]];
}
Sprite as_dereze(Sprite heroine_like) {
    const Seen look = seen(heroine_like);
    if (look.set != Seen::walking && look.set != Seen::beach) return {};
    return Sprite::find(std::string("spr_dereze_") + sides[look.side] + (look.set == Seen::beach ? "_beach" : ""));
}
