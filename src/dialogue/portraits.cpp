#include "dialogue/portraits.h"

#include <map>
#include <string_view>

#include "core/condition.h"
#include "core/people.h"

namespace {
enum Speaker { zorar = 1, viriv, dizo, zivu, viruzo, saros, vavor, revaze, rozir, dereze, dizi };
constexpr struct {  // in the order of Speaker
    int name;       // a text number
    double voice;
    std::string_view figure;
    Temper temper;
} speakers[] = {{},
                {9885, 1.25, "zorar", Temper::lively},
                {9886, 1.6, "viriv", Temper::lively},
                {9891, 1.4, "dizo", Temper::lively},
                {9882, 0.75, "zivu", Temper::calm},
                {9888, 0.6, "viruzo", Temper::stern},
                {9876, 0.55, "saros", Temper::grand},
                {9880, 1.15, "vavor", Temper::grand},
                {9513, 1.1, "melody", Temper::calm},
                {9879, 1, "rozir", Temper::lively},
                {9887, 0.7, "dereze", Temper::quiet},
                {9889, 1.2, "dizi", Temper::calm}};
// Other speakers who appear in scenes. `figure` is a word in the names of all sprites of that speaker.
constexpr struct {
    Sprite portrait;
    std::string_view figure;
} figures[] = {{"chronos_mug", "chronos"},
               {"dereze_mug_noname", "dereze"},
               {"mug_guardia", "guardia"},
               {"mug_luminknight", "lumiknight"},
               {"mug_npc_8", "mett"},
               {"mug_npc_16", "cashier"},
               {"mug_npc_67", "bandit"},
               {"mug_npc_135", "hostage_1"},
               {"mug_npc_136", "hostage_2"},
               {"mug_npc_141", "tycho_8"},
               {"mug_npc_142", "civilian"},
               {"mug_npc_144", "ravager"},
               {"mug_npc_145", "ravager"},
               {"mug_npc_666", "necromia"},
               {"murkslayer_mug", "murkslayer"},
               {"murkslayer_mug_dereze", "murkslayer"},
               {"ravodo_mug", "ravodo"},
               {"spr_mug_veltrix_soldier_blue", "soldier_blue"},
               {"spr_mug_veltrix_soldier_green", "soldier_green"},
               {"spr_mug_veltrix_soldier_red", "soldier_red"}};
// clang-format off
constexpr struct {
    Speaker who;
    Sprite base;  // the plain portrait of these `moods`
    Few<Sprite, 16> moods;
} moods[] = {
    {zorar, "zorar_happy_beach", {"zorar_confident_beach", "zorar_cry_beach", "zorar_curious_beach"}},
    {zorar, "zorar_happy", {"zorar_cry", "zorar_pout", "zorar_yell"}},
    {zorar, "zorar_mug", {"zorar_curious", "zorar_heh", "zorar_sad"}},
    {zorar, {}, {"zorar_gun", "zorar_hurt", "zorar_yum"}},
    {viriv, "viriv_mug", {"viriv_confident", "viriv_confident_beach", "viriv_cry", "viriv_goof",
                          "viriv_goof_beach", "viriv_happy", "viriv_happy_beach", "viriv_heh", "viriv_hmph",
                          "viriv_mad", "viriv_mug_beach", "viriv_sad", "viriv_shook", "viriv_wink", "viriv_yell"}},
    {viriv, {}, {"viriv_hurt"}},
    {dizo, "dizo_mug", {"dizo_concerned", "dizo_mad"}},
    {zivu, {}, {"zivu_mug_beach"}},
    {zivu, "zivu_mug", {"zivu_shy"}},
    {viruzo, "viruzo_mug", {"viruzo_concerned", "viruzo_eyesclosed", "viruzo_heh", "viruzo_proud",
                            "viruzo_worried", "viruzo_worried2", "viruzo_yell"}},
    {saros, {}, {"saros_chaos"}},
    {saros, "saros_mug", {"saros_confident", "saros_serious", "saros_think"}},
    {vavor, "vavor_mug", {"vavor_confident", "vavor_firedup", "vavor_firedup2", "vavor_mad", "vavor_shocked",
                          "vavor_smirk"}},
    {vavor, "vavor_mug_beach", {"vavor_firedup2_beach", "vavor_firedup_beach", "vavor_heartfelt_beach",
                                "vavor_smirk_beach"}},
    {revaze, "melody_mug", {"melody_concerned", "melody_mad"}},
    {revaze, "melody_mug_beach", {"melody_confident_beach"}},
    {rozir, {}, {"rozir_battle"}},
    {rozir, "rozir_mug", {"rozir_mad", "rozir_sad"}},
    {dereze, "dereze_mug_beach", {"dereze_confident_beach"}},
    {dereze, "dereze_mug", {"dereze_happy", "dereze_heartfelt", "dereze_sad", "dereze_shy"}},
    {dereze, {}, {"dereze_hurt", "dereze_phase"}},
    {dizi, "dizi_mug", {"dizi_concerned", "dizi_eyesclosed", "dizi_sad", "dizi_teary"}},
};
constexpr struct {
    Sprite portrait;
    int name, plate = short_plate;
    Sprite base = {};
    Temper temper = Temper::quiet;
} others[] = {  // other speakers of the story; townspeople are in content/people.tsv
    {"chronos_mug", 9877}, {"dereze_hurt_noname", 1854, long_plate, "dereze_hurt"},
    {"dereze_mug_noname", 1854, long_plate, "dereze_mug"}, {"dereze_phase_noname", 1854, long_plate, "dereze_phase"},
    {"mug_guardia", 9883, long_plate, {}, Temper::grand}, {"mug_luminknight", 9875, long_plate, {}, Temper::stern},
    {"mug_unknown", 0, unknown_plate},
    {"murkslayer_mug", 1854, long_plate}, {"murkslayer_mug_dereze", 9887, short_plate, "murkslayer_mug"},
    {"ravodo_mug", 9890, short_plate, {}, Temper::stern},
    {"zorar_dot", 9885},
};
constexpr std::pair<std::string_view, Mood> faces[] = {  // a word in the names of portraits
    {"happy", Mood::happy}, {"yum", Mood::happy}, {"heartfelt", Mood::happy},
    {"goof", Mood::amused}, {"heh", Mood::amused}, {"smirk", Mood::amused}, {"wink", Mood::amused},
    {"confident", Mood::proud}, {"proud", Mood::proud}, {"firedup", Mood::proud}, {"gun", Mood::proud},
    {"cry", Mood::sad}, {"sad", Mood::sad}, {"teary", Mood::sad}, {"hurt", Mood::hurt},
    {"yell", Mood::angry}, {"mad", Mood::angry}, {"chaos", Mood::angry}, {"battle", Mood::angry},
    {"pout", Mood::sulky}, {"hmph", Mood::sulky}, {"curious", Mood::curious}, {"think", Mood::curious},
    {"concerned", Mood::worried}, {"worried", Mood::worried}, {"shy", Mood::worried},
    {"shook", Mood::startled}, {"shocked", Mood::startled},
};
// clang-format on
// The mood that a portrait is named after: "zorar_happy_beach".
Mood mood_of(Sprite portrait) {
    const std::string& name = portrait.text();
    for (const auto& [word, mood] : faces)
        if (name.find('_' + std::string(word)) != name.npos) return mood;
    return Mood::calm;
}
}

Portrait about(Sprite portrait) {
    static const auto index = [] {
        std::map<Sprite, Portrait> all;
        for (const auto& [who, base, all_moods] : moods) {
            const auto [name, voice, figure, temper] = speakers[who];
            for (const Sprite mood : all_moods)
                all[mood] = {base, who, short_plate, name, voice, figure, mood_of(mood), temper};
            all[base] = {{}, who, short_plate, name, voice, figure, mood_of(base), temper};
        }
        for (const auto& [portrait, name, plate, base, temper] : others)
            all[portrait] = {.base = base, .plate = plate, .name = name, .temper = temper};
        for (const Person& one : people())
            if (one.name) all[one.portrait] = {.base = {}, .plate = one.plate, .name = one.name, .temper = one.temper};
        for (auto& [face, it] : all)
            if (!it.group) {
                it.voice = 0.7 + it.name * 5 % 9 * 0.07;
                it.mood = mood_of(face);
            }
        for (const auto& [portrait, figure] : figures) all[portrait].figure = figure;
        all.erase(Sprite{});  // rows above with {} in place of a portrait have added an entry without a name
        return all;
    }();
    const auto at = index.find(portrait);
    return at == index.end() ? Portrait{} : at->second;
}
bool shows_figure(Sprite picture, std::string_view figure) {
    const bool she_carries_him = picture == viriv_with_dereze && (figure == "viriv" || figure == "dereze");
    return she_carries_him || (!figure.empty() && picture.text().find(figure) != std::string::npos);
}
