#include "dialogue/portraits.h"

#include <algorithm>
#include <map>
#include <string>

namespace {
struct Row {
    Sprite portrait;
    Portrait about;
};
// portrait, base, group, plate, name
// clang-format off
constexpr Row cast[] = {
    {"zorar_confident_beach", {"zorar_happy_beach", 1, 0, 9885}},
    {"zorar_cry", {"zorar_happy", 1, 0, 9885}},
    {"zorar_cry_beach", {"zorar_happy_beach", 1, 0, 9885}},
    {"zorar_curious", {"zorar_mug", 1, 0, 9885}},
    {"zorar_curious_beach", {"zorar_happy_beach", 1, 0, 9885}},
    {"zorar_gun", {{}, 1, 0, 9885}},
    {"zorar_happy", {{}, 1, 0, 9885}},
    {"zorar_happy_beach", {{}, 1, 0, 9885}},
    {"zorar_heh", {"zorar_mug", 1, 0, 9885}},
    {"zorar_hurt", {{}, 1, 0, 9885}},
    {"zorar_mug", {{}, 1, 0, 9885}},
    {"zorar_pout", {"zorar_happy", 1, 0, 9885}},
    {"zorar_sad", {"zorar_mug", 1, 0, 9885}},
    {"zorar_yell", {"zorar_happy", 1, 0, 9885}},
    {"zorar_yum", {{}, 1, 0, 9885}},
    {"viriv_confident", {"viriv_mug", 2, 0, 9886}},
    {"viriv_confident_beach", {"viriv_mug", 2, 0, 9886}},
    {"viriv_cry", {"viriv_mug", 2, 0, 9886}},
    {"viriv_goof", {"viriv_mug", 2, 0, 9886}},
    {"viriv_goof_beach", {"viriv_mug", 2, 0, 9886}},
    {"viriv_happy", {"viriv_mug", 2, 0, 9886}},
    {"viriv_happy_beach", {"viriv_mug", 2, 0, 9886}},
    {"viriv_heh", {"viriv_mug", 2, 0, 9886}},
    {"viriv_hmph", {"viriv_mug", 2, 0, 9886}},
    {"viriv_hurt", {{}, 2, 0, 9886}},
    {"viriv_mad", {"viriv_mug", 2, 0, 9886}},
    {"viriv_mug", {{}, 2, 0, 9886}},
    {"viriv_mug_beach", {"viriv_mug", 2, 0, 9886}},
    {"viriv_sad", {"viriv_mug", 2, 0, 9886}},
    {"viriv_shook", {"viriv_mug", 2, 0, 9886}},
    {"viriv_wink", {"viriv_mug", 2, 0, 9886}},
    {"viriv_yell", {"viriv_mug", 2, 0, 9886}},
    {"dizo_concerned", {"dizo_mug", 3, 0, 9891}},
    {"dizo_mad", {"dizo_mug", 3, 0, 9891}},
    {"dizo_mug", {{}, 3, 0, 9891}},
    {"zivu_mug", {{}, 4, 0, 9882}},
    {"zivu_mug_beach", {{}, 4, 0, 9882}},
    {"zivu_shy", {"zivu_mug", 4, 0, 9882}},
    {"viruzo_concerned", {"viruzo_mug", 5, 0, 9888}},
    {"viruzo_eyesclosed", {"viruzo_mug", 5, 0, 9888}},
    {"viruzo_heh", {"viruzo_mug", 5, 0, 9888}},
    {"viruzo_mug", {{}, 5, 0, 9888}},
    {"viruzo_proud", {"viruzo_mug", 5, 0, 9888}},
    {"viruzo_worried", {"viruzo_mug", 5, 0, 9888}},
    {"viruzo_worried2", {"viruzo_mug", 5, 0, 9888}},
    {"viruzo_yell", {"viruzo_mug", 5, 0, 9888}},
    {"saros_chaos", {{}, 6, 0, 9876}},
    {"saros_confident", {"saros_mug", 6, 0, 9876}},
    {"saros_mug", {{}, 6, 0, 9876}},
    {"saros_serious", {"saros_mug", 6, 0, 9876}},
    {"saros_think", {"saros_mug", 6, 0, 9876}},
    {"vavor_confident", {"vavor_mug", 7, 0, 9880}},
    {"vavor_firedup", {"vavor_mug", 7, 0, 9880}},
    {"vavor_firedup2", {"vavor_mug", 7, 0, 9880}},
    {"vavor_firedup2_beach", {"vavor_mug_beach", 7, 0, 9880}},
    {"vavor_firedup_beach", {"vavor_mug_beach", 7, 0, 9880}},
    {"vavor_heartfelt_beach", {"vavor_mug_beach", 7, 0, 9880}},
    {"vavor_mad", {"vavor_mug", 7, 0, 9880}},
    {"vavor_mug", {{}, 7, 0, 9880}},
    {"vavor_mug_beach", {{}, 7, 0, 9880}},
    {"vavor_shocked", {"vavor_mug", 7, 0, 9880}},
    {"vavor_smirk", {"vavor_mug", 7, 0, 9880}},
    {"vavor_smirk_beach", {"vavor_mug_beach", 7, 0, 9880}},
    {"melody_concerned", {"melody_mug", 8, 0, 9513}},
    {"melody_confident_beach", {"melody_mug_beach", 8, 0, 9513}},
    {"melody_mad", {"melody_mug", 8, 0, 9513}},
    {"melody_mug", {{}, 8, 0, 9513}},
    {"melody_mug_beach", {{}, 8, 0, 9513}},
    {"rozir_battle", {{}, 9, 0, 9879}},
    {"rozir_mad", {"rozir_mug", 9, 0, 9879}},
    {"rozir_mug", {{}, 9, 0, 9879}},
    {"rozir_sad", {"rozir_mug", 9, 0, 9879}},
    {"dereze_confident_beach", {"dereze_mug_beach", 10, 0, 9887}},
    {"dereze_happy", {"dereze_mug", 10, 0, 9887}},
    {"dereze_heartfelt", {"dereze_mug", 10, 0, 9887}},
    {"dereze_hurt", {{}, 10, 0, 9887}},
    {"dereze_mug", {{}, 10, 0, 9887}},
    {"dereze_mug_beach", {{}, 10, 0, 9887}},
    {"dereze_phase", {{}, 10, 0, 9887}},
    {"dereze_phase_closed", {"dereze_phase", 10, 0, 9887}},
    {"dereze_phase_happy", {"dereze_phase", 10, 0, 9887}},
    {"dereze_phase_sad", {"dereze_phase", 10, 0, 9887}},
    {"dereze_sad", {"dereze_mug", 10, 0, 9887}},
    {"dereze_shy", {"dereze_mug", 10, 0, 9887}},
    {"dizi_concerned", {"dizi_mug", 11, 0, 9889}},
    {"dizi_eyesclosed", {"dizi_mug", 11, 0, 9889}},
    {"dizi_mug", {{}, 11, 0, 9889}},
    {"dizi_sad", {"dizi_mug", 11, 0, 9889}},
    {"dizi_teary", {"dizi_mug", 11, 0, 9889}},
    {"chronos_mug", {{}, 0, 0, 9877}},
    {"chronos_mug_noname", {{}, 0, 2, 0}},
    {"dereze_hurt_noname", {"dereze_hurt", 0, 1, 1854}},
    {"dereze_mug_noname", {"dereze_mug", 0, 1, 1854}},
    {"dereze_phase_noname", {"dereze_phase", 0, 1, 1854}},
    {"mug_guardia", {{}, 0, 1, 9883}},
    {"mug_luminknight", {{}, 0, 1, 9875}},
    {"mug_npc_139", {{}, 0, 0, 1138}},
    {"mug_npc_140", {{}, 0, 0, 10188}},
    {"mug_npc_141", {{}, 0, 1, 12332}},
    {"mug_npc_142", {{}, 0, 1, 12333}},
    {"mug_npc_143", {{}, 0, 0, 12257}},
    {"mug_npc_144", {{}, 0, 1, 12080}},
    {"mug_npc_145", {{}, 0, 1, 12368}},
    {"mug_npc_146", {{}, 0, 0, 13101}},
    {"mug_npc_147", {{}, 0, 0, 13102}},
    {"mug_npc_148", {{}, 0, 0, 13103}},
    {"mug_npc_149", {{}, 0, 0, 13104}},
    {"mug_npc_150", {{}, 0, 0, 13105}},
    {"mug_npc_151", {{}, 0, 0, 13106}},
    {"mug_npc_152", {{}, 0, 0, 13107}},
    {"mug_npc_153", {{}, 0, 0, 13108}},
    {"mug_npc_154", {{}, 0, 0, 13109}},
    {"mug_npc_155", {{}, 0, 0, 13110}},
    {"mug_npc_156", {{}, 0, 0, 13111}},
    {"mug_npc_157", {{}, 0, 0, 13112}},
    {"mug_npc_158", {{}, 0, 0, 921609}},
    {"mug_npc_666", {{}, 0, 1, 11060}},
    {"mug_unknown", {{}, 0, 2, 0}},
    {"murkslayer_mug", {{}, 0, 1, 1854}},
    {"murkslayer_mug_dereze", {"murkslayer_mug", 0, 0, 9887}},
    {"ravodo_mug", {{}, 0, 0, 9890}},
    {"spr_mug_veltrix_soldier_blue", {{}, 0, 1, 9892}},
    {"spr_mug_veltrix_soldier_green", {{}, 0, 1, 9892}},
    {"spr_mug_veltrix_soldier_red", {{}, 0, 1, 9892}},
    {"zorar_dot", {{}, 0, 0, 9885}},
};
// clang-format on
constexpr double voices[] = {0, 1.25, 1.6, 1.4, 0.75, 0.6, 0.55, 1.15, 1.1, 1, 0.7, 1.2};  // by group
// Townspeople by number with the second plate.
constexpr int second_plate[] = {20, 21,  22,  31,  43,  44,  45,  49,  54,  69,  76, 81,
                                94, 113, 118, 121, 124, 129, 131, 133, 134, 135, 136};
}

Portrait about(Sprite portrait) {
    static const auto index = [] {
        std::map<Sprite, Portrait> all;
        for (const Row& row : cast) all[row.portrait] = row.about;
        for (int k = 1; k <= 138; ++k)
            all[Sprite::find("mug_npc_" + std::to_string(k))] = {
                {}, 0, std::ranges::count(second_plate, k) ? 1 : 0, 9892 + k};
        for (auto& [face, it] : all) it.voice = it.group ? voices[it.group] : 0.7 + it.name * 5 % 9 * 0.07;
        all.erase(Sprite{});  // nobody speaks
        return all;
    }();
    const auto at = index.find(portrait);
    return at == index.end() ? Portrait{} : at->second;
}
