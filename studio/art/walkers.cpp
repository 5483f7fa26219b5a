// Figures of everybody who walks through the rooms.
#include <algorithm>

#include "people.h"
#include "registry.h"

namespace {
struct Look {
    const char* word;
    Facing facing;
};
constexpr Look looks[] = {{"downleft", Facing::down_left},
                          {"downright", Facing::down_right},
                          {"upleft", Facing::up_left},
                          {"upright", Facing::up_right},
                          {"down", Facing::down},
                          {"left", Facing::left},
                          {"up", Facing::up},
                          {"right", Facing::right}};

// A sprite whose name says a direction has the steps of that direction as frames. Any other
// has one frame for each direction, if `turns`.
Picture person_at(const Sprite& s, bool turns) {
    Stance stance;
    const Look* look = nullptr;
    for (const Look& l : looks)
        if (!look && s.says(l.word)) look = &l;
    int frame = s.frame;
    stance.rests = s.gait == Gait::stands;
    if (s.gait == Gait::stands) stance.work = work_of(s.name);
    if (s.frame < s.frames) {
        if (look && turns) stance.step = s.frame % 4;
    } else {
        const gait::Shown shown = gait::shown(s.gait, s.frames, s.frame - s.frames);
        frame = shown.frame;
        lives(stance, shown);
    }
    constexpr Facing frames[] = {Facing::down, Facing::left, Facing::up, Facing::right};
    stance.facing = look ? look->facing : turns ? frames[frame % 4] : Facing::down;
    stance.eyes_closed |= s.says("eyesclosed") || s.says("closed");
    stance.aiming = s.says("gunpose");
    if (stance.aiming) stance.step = 0;
    // Some sprites have their origin in the middle; for these the feet stand at the lower edge.
    Person who = person(s.name);
    if (stance.work != Work::none) who.worn &= ~unsigned(worn::cane);
    if (stance.work == Work::sweeps && !who.wears(worn::mop)) who.worn |= worn::broom;
    Picture p = figure(who, stance, s.width, s.height, s.x, std::max(s.y, s.height - 8));
    if (turns || frame < 2) return p;
    for (int y = s.y - 8; y >= 0; --y)  // nods
        for (int x = 0; x < s.width; ++x) p.dot(x, y, p.at(x, y - 1));
    return p;
}
Picture walker(const Sprite& s) { return person_at(s, true); }
// Somebody at work, or who stands and breathes hard: never turns, and nods.
Picture busy(const Sprite& s) { return person_at(s, false); }

// The jet suit in flight: nine styles for the heroine, one for soldiers. A style that was sewn in a town has the town's
// colour on its cuffs and wings.
Picture flyer(const Sprite& s) {
    struct Suit {
        Colour cloth, cuffs, wings;
    };
    constexpr Suit suits[] = {{red3, steel5, red4},    {blue4, steel5, gold4},   {blue5, violet3, violet4},
                              {teal3, green4, green4}, {violet4, night3, teal4}, {green5, earth3, green4},
                              {gold4, earth3, earth4}, {red5, steel5, gold4},    {steel5, gold4, gold4}};
    Person who = person(s.name);
    if (s.name.starts_with("spr_zorar_jet_")) {
        const Suit& suit = suits[std::clamp(s.name[14] - '1', 0, 8)];
        who.main = who.legs = suit.cloth;
        who.second = who.shoes = suit.cuffs;
        who.worn_colour = suit.wings;
        who.worn = 0;
    }
    Stance stance;
    stance.flying = true;
    for (const Look& l : looks)
        if (s.says(l.word)) {
            stance.facing = l.facing;
            break;
        }
    stance.step = s.frame % 2 ? 1 : 0;
    const int hover = std::clamp(s.y - 28, 2, 16);
    Picture p(s.width, s.height);
    if (hover > 8) {
        p.rect(s.x - 4, s.y - 1, 10, 3, veil(night1));
        p.rect(s.x - 6, s.y, 14, 1, veil(night1));
    }
    p.paste(figure(who, stance), s.x - 20, s.y - hover - 34);
    return p;
}

// Any sprite that no other family draws and that has the size of a person.
Picture anybody(const Sprite& s) {
    if (s.width != 26 || (s.height != 30 && s.height != 34)) return {};  // 34 if there is a bun on the head
    for (const char* thing : {"laser", "warning", "tank", "particle", "boundary", "avirell", "grimrock", "moleculoid"})
        if (s.name.find(thing) != std::string::npos) return {};
    return walker(s);
}

// Deru never turns. He looks left; where he looks right, the game mirrors the picture.
Picture wanderer(const Sprite& s) {
    if (s.width != 26) return {};
    Stance stance;
    stance.facing = Facing::left;
    return figure(person("deru"), stance, s.width, s.height, s.x, s.y);
}

Picture shadow(const Sprite& s) {
    Picture p(s.width, s.height);
    const int grow = s.says("float") ? s.frame % 2 : 0, half = s.says("large") ? 14 : 6 - grow;
    for (int row = -1; row <= 1; ++row) {
        const int in = row ? 2 : 0;
        p.rect(s.x + 1 - half + in, s.y - 1 + row, 2 * (half - in), 1, veil(night1));
    }
    return p;
}

Picture wet_feet(const Sprite& s) {  // water and foam over the feet of somebody who stands in shallow water
    Picture p(s.width, s.height);
    for (int row = -3; row <= 2; ++row) {
        const int half = row == -3 || row == 2 ? 5 : row == -2 || row == 1 ? 7 : 8;
        p.rect(s.x - half, s.y + row, 2 * half, 1, teal4);
        p.dot(s.x - half, s.y + row, steel5);
        p.dot(s.x + half - 1, s.y + row, steel5);
    }
    p.rect(s.x - 5, s.y - 3, 10, 1, steel5);
    p.rect(s.x - 4, s.y + 2, 3, 1, steel5);
    p.rect(s.x + 1, s.y + 2, 3, 1, teal5);
    return p;
}

std::vector<Family::Row> rows() {
    std::vector<Family::Row> all{{"*", anybody},
                                 {"spr_echo_*", wanderer},
                                 {"spr_npc_shadow", shadow},
                                 {"spr_wet_feet", wet_feet},
                                 {"spr_shadow_npc", shadow},
                                 {"spr_shadow", shadow},
                                 {"spr_shadow_float", shadow},
                                 {"spr_shadow_large", shadow}};
    for (const char* who : {"zorar", "viriv", "dereze", "viruzo", "dizo", "dizi", "ravodo", "vavor", "melody", "zivu",
                            "saros", "rozir", "green", "soldier_red", "soldier_blue", "soldier_green"})
        for (const Look& look : looks)
            for (const char* end : {"", "_beach", "_zx", "_eyesclosed"})
                all.push_back({std::string("spr_") + who + "_" + look.word + end, walker});
    all.push_back({"spr_viriv_beach_up", walker});
    all.push_back({"spr_zorar_jet_*", flyer});
    all.push_back({"spr_soldier_*_jet_*", flyer});
    for (const char* name : {"spr_halvek_dunmore", "spr_famous"}) all.push_back({name, walker});
    for (const char* name :
         {"spr_haddon", "spr_npc_49", "spr_npc_copernicus_1", "spr_npc_copernicus_14", "spr_npc_veltrix_4",
          "spr_npc_veltrix_23", "spr_ks_npc_pellam", "spr_ks_npc_pryce", "spr_murkslayer_down", "spr_murkslayer_left",
          "spr_viruzo_down_idle", "spr_soldier_blue_down_idle"})
        all.push_back({name, busy});
    return all;
}
const Family people(rows());
}
