// What everybody looks like. The main characters stand in a table; everybody else is chosen
// by dice, which always fall the same for the same name.
#include "people.h"

#include <algorithm>
#include <map>
#include <stdexcept>

#include "portrait.h"
#include "registry.h"
#include "runtime/tables.h"

using namespace worn;

namespace {
// clang-format off
const std::map<std::string_view, Person> cast{
    {"zorar",   {.hair = Hair::side_tail, .hair_colour = teal4, .skin = skin4, .main = steel5, .second = steel3, .legs = night4,
                 .shoes = steel5, .worn_colour = red4, .eyes = night1, .iris = teal3, .worn = scarf, .rest = Rest::easy}},
    {"viriv",   {.hair = Hair::none, .hair_colour = violet4, .skin = gold4, .main = gold4, .second = violet4, .iris = violet3, .viriv = true}},
    {"dereze",  {.hair = Hair::spikes, .hair_colour = steel4, .skin = skin2, .garment = Garment::coat, .main = violet3, .second = gold4,
                 .legs = night3, .shoes = night4, .iris = violet3, .worn = shoulder_plate, .rest = Rest::crossed}},
    {"viruzo",  {.hair = Hair::cropped, .hair_colour = steel3, .skin = skin3, .garment = Garment::coat, .main = blue2, .second = gold4,
                 .legs = night3, .shoes = night2, .worn_colour = blue2, .iris = blue3,
                 .worn = beard | peaked_cap | epaulettes, .wider = 1, .rest = Rest::behind}},
    {"dizo",    {.hair = Hair::cropped, .hair_colour = red4, .skin = skin4, .garment = Garment::apron, .main = gold3, .second = earth3,
                 .legs = earth3, .shoes = earth2, .worn_colour = steel3, .iris = gold3,
                 .worn = goggles | pack, .taller = -3, .rest = Rest::hip}},
    {"ravodo",  {.hair = Hair::crest, .hair_colour = green5, .skin = skin1, .garment = Garment::coat, .main = green3, .second = steel5,
                 .legs = night4, .shoes = night2, .iris = green3, .worn = glasses | moustache, .taller = 2}},
    {"vavor",   {.hair = Hair::wild, .hair_colour = red3, .skin = skin3, .main = night4, .second = red4, .legs = night3, .shoes = red3,
                 .worn_colour = steel4, .iris = red3, .worn = jets, .rest = Rest::hip}},
    {"melody",  {.hair = Hair::twin_tails, .hair_colour = violet5, .skin = skin5, .garment = Garment::dress, .main = blue4, .second = steel5,
                 .legs = skin5, .shoes = blue3, .iris = blue3, .rest = Rest::folded}},
    {"zivu",    {.hair = Hair::swept, .hair_colour = earth3, .skin = skin3, .main = green3, .second = gold4, .legs = green2,
                 .shoes = earth2, .iris = green3, .worn = armour, .wider = 2, .rest = Rest::shy}},
    {"saros",   {.hair = Hair::mane, .hair_colour = steel5, .skin = skin5, .garment = Garment::robe, .main = night3, .second = violet3,
                 .worn_colour = violet3, .eyes = red3, .iris = red3, .worn = cape, .taller = 1, .rest = Rest::behind}},
    {"rozir",   {.hair = Hair::bob, .hair_colour = night4, .skin = skin4, .garment = Garment::coat, .main = red3, .second = steel5,
                 .legs = steel5, .shoes = steel4, .iris = teal3, .worn = ring | visor, .rest = Rest::folded}},
    {"mett",    {.hair = Hair::cropped, .hair_colour = earth4, .skin = skin4, .garment = Garment::apron, .main = earth4, .second = blue3,
                 .legs = blue2, .shoes = earth2, .worn_colour = blue3, .iris = blue3, .worn = cap | boxes, .rest = Rest::easy}},
    {"deru",    {.hair = Hair::shoulder, .hair_colour = night3, .skin = skin2, .garment = Garment::robe, .main = teal2, .second = earth4,
                 .worn_colour = earth4, .iris = teal3, .worn = wide_hat | staff, .rest = Rest::easy}},
    {"halvek",  {.hair = Hair::cropped, .hair_colour = night3, .skin = skin1, .garment = Garment::robe, .main = night5, .second = teal4,
                 .worn_colour = night5, .eyes = teal5, .iris = teal4, .worn = hood, .rest = Rest::folded}},
    {"dizi",    {.hair = Hair::long_swept, .hair_colour = gold4, .skin = skin3, .garment = Garment::robe, .main = blue3, .second = gold4,
                 .worn_colour = red4, .iris = blue3, .worn = ribbon, .rest = Rest::folded}},
    {"murkslayer", {.hair = Hair::spikes, .hair_colour = steel4, .skin = skin2, .garment = Garment::coat, .main = night4, .second = red3,
                 .legs = night3, .shoes = red2, .worn_colour = red3, .iris = red3,
                 .worn = horned_mask | scarf | shoulder_plate, .rest = Rest::crossed}},
    {"lisk",    {.hair = Hair::swept, .hair_colour = night3, .skin = skin3, .garment = Garment::vest, .main = violet3, .second = gold5,
                 .legs = night4, .shoes = red2, .worn_colour = gold4, .iris = gold3, .worn = band | glasses, .rest = Rest::easy}},
    {"guard_2", {.main = red3, .second = steel4, .legs = night4, .shoes = night3, .worn_colour = red3, .worn = peaked_cap}},
    {"old_man", {.hair = Hair::bald, .hair_colour = steel5, .skin = skin4, .main = blue3, .second = steel4, .worn = beard, .age = Age::old}},
    {"old_woman", {.hair = Hair::bun, .hair_colour = steel4, .skin = skin4, .garment = Garment::apron, .main = violet3, .second = steel5,
                 .worn = cane, .taller = -1, .age = Age::old}},
    {"grimm",   {.hair = Hair::bald, .hair_colour = steel4, .skin = skin3, .garment = Garment::apron, .main = red3, .second = earth4,
                 .legs = earth2, .shoes = night3, .iris = earth3, .worn = beard | cane, .taller = -2, .age = Age::old}},
};
// clang-format on

Person soldier(Ramp colour) {
    Person p;
    p.main = of(colour, 3);
    p.second = steel4;
    p.legs = night4;
    p.shoes = night3;
    p.worn_colour = of(colour, 3);
    p.worn = helmet;
    p.rest = colour == Ramp::blue ? Rest::behind : colour == Ramp::red ? Rest::easy : Rest::attention;
    return p;
}

// Some people appear in several places under different names. The second name is the one that counts. A first name that
// ends with _ stands for all names that begin so.
constexpr std::pair<const char*, const char*> other_names[] = {
    {"npc_copernicus_2", "npc_bathroom_guy"},
    {"npc_kepler_1", "npc_bathroom_guy"},
    {"npc_veltrix_9", "npc_bathroom_guy"},
    {"npc_vivizavaru_23", "npc_bathroom_guy"},
    {"npc_richie_", "npc_richie"},
    {"merchant_", "merchant"},
    {"npc_veltrix_13_merchant", "merchant"},
    {"npc_shady_merchant_", "npc_shady_merchant"},
    {"npc_mom_son", "cs_motherson"},
    {"npc_silica_13_", "npc_shady_merchant"},
    {"echo_", "deru"},
    {"ks_npc_joriel_", "ks_npc_joriel"},
    {"ks_npc_vennick_", "ks_npc_vennick"},
    {"npc_cashier_", "npc_vivizavaru_18"},
    {"murkslayer_mug_dereze", "murkslayer"},
    {"npc_vivizavaru_9", "dizo"},
    {"npc_vivizavaru_16", "mett"},
    {"neural_link_trader_", "npc_vivizavaru_17"},
    {"npc_veltrix_15_neural_trader", "npc_vivizavaru_17"},
    {"astrotech_trader_copernicus", "npc_veltrix_14_astrotech_trader"},
    {"astrotech_trader_tycho", "npc_veltrix_14_astrotech_trader"},
    {"npc_vivizavaru_28_astrotech_trader", "astrotech_trader_silica"},
    {"npc_corwick_kepler", "npc_vivizavaru_29_merchant"},
    {"ch4_npc_1", "grimm"},
    {"guard_1", "npc_veltrix_36"},
    {"npc_silica_1", "npc_06"},
    {"mission_npc_1", "ch3_npc_1"},
    {"mission_npc_2", "npc_engineer_f2"},
    {"mission_npc_3", "npc_12"},
};
// Dice gave these people nearly the same look as somebody else, so their dice are thrown again.
constexpr const char* thrown_again[] = {"npc_veltrix_37",
                                        "npc_veltrix_45_astrotech_trader",
                                        "npc_veltrix_46_astrotech_trader",
                                        "npc_silica_16",
                                        "npc_kestrel",
                                        "mission_hostage_1",
                                        "dummy_npc_11",
                                        "dummy_npc_33_civilian",
                                        "npc_06",
                                        "famous",
                                        "haddon",
                                        "ch3_npc_14",
                                        "npc_74",
                                        "npc_tycho_2"};

// The rows of content/people.tsv, all with the picture of the figure, if there is any.
const std::vector<std::vector<std::string>>& townspeople() {
    static const auto all = [] {
        std::map<std::string, std::string> pictures;
        using Type = files::TypeColumn;
        using Person = files::PeopleColumn;
        for (const auto& row : files::types())
            pictures[row[Type::name]] = row[Type::sprite].empty() ? row[Type::name] : row[Type::sprite];
        auto all = files::people();
        for (auto& row : all) {
            row.resize(Person::count);
            if (row[Person::sprite].empty()) row[Person::sprite] = pictures[row[Person::type]];
        }
        return all;
    }();
    return all;
}
// Which figure belongs to a portrait: that of the portrait's first row in content/people.tsv.
const std::map<std::string, std::string>& faces() {
    static const auto all = [] {
        using Person = files::PeopleColumn;
        std::map<std::string, std::string> all;
        for (const auto& row : townspeople())
            if (!row[Person::sprite].empty()) all.try_emplace(row[Person::portrait], row[Person::sprite]);
        return all;
    }();
    return all;
}

// How those stand whom content/people.tsv tells of.
const std::map<std::string, Rest>& resting() {
    static const auto all = [] {
        constexpr std::string_view words[] = {"attention", "easy", "hip", "crossed", "behind", "folded", "shy"};
        std::map<std::string, Rest> all;
        for (const auto& row : townspeople()) {
            const std::string said =
                row[files::PeopleColumn::rests] == "rocks" ? "behind" : row[files::PeopleColumn::rests];
            const auto word = std::ranges::find(words, said);
            if (word != std::end(words))
                all.try_emplace(identity(row[files::PeopleColumn::portrait]), Rest(word - words));
            else if (!said.empty())
                throw std::runtime_error("people.tsv: nobody can stand like this: " + said);
        }
        return all;
    }();
    return all;
}

// Gives somebody the body that belongs to the portrait: a full face has a round one.
void build(Person& p, const std::string& name) {
    static const auto faces = [] {
        std::map<std::string, std::string> all;
        for (const auto& row : townspeople())
            all.try_emplace(identity(row[files::PeopleColumn::portrait]), row[files::PeopleColumn::portrait]);
        return all;
    }();
    struct Body {
        Head face;
        Build build;
        int taller;  // px
    };
    constexpr Body bodies[] = {{Head::usual, Build::usual, 0},
                               {Head::full, Build::round, 0},
                               {Head::narrow, Build::slim, 2},
                               {Head::square, Build::sturdy, 1},
                               {Head::pointed, Build::slim, -1}};
    const auto known = faces.find(name);
    const Head face =
        known == faces.end() ? Head(Dice(name + " has a body").pick(std::size(bodies))) : mood(known->second).head;
    const bool high = p.hair == Hair::spikes || p.hair == Hair::round;
    const int room = p.age == Age::old || p.hair == Hair::bun ? 0 : high ? 2 : 4;  // px above the hair
    const Body& body = *std::ranges::find(bodies, face, &Body::face);
    p.build = body.build;
    p.taller = std::clamp(p.taller + body.taller, p.build == Build::round ? -1 : -2, room);
}

// People whose random age would not fit what they say, and the age that fits.
constexpr std::pair<const char*, Age> ages[] = {
    {"npc_vivizavaru_24", Age::child}, {"haddon", Age::child},           {"npc_vermil", Age::child},
    {"science_8", Age::adult},         {"npc_copernicus_3", Age::adult}, {"npc_copernicus_19", Age::adult},
    {"ks_npc_tessaly", Age::adult},    {"ks_npc_morwen", Age::adult},    {"ks_npc_olvane_fan", Age::adult},
    {"npc_vivizavaru_1", Age::old},    {"npc_veltrix_12", Age::old},     {"npc_13", Age::old},
    {"npc_silica_5", Age::old},        {"npc_06", Age::adult},           {"ks_npc_quorvin", Age::old},
    {"npc_kestrel", Age::old},         {"npc_12", Age::adult},           {"npc_link_buster_plus", Age::adult},
    {"npc_veltrix_5", Age::adult}};

// People whose random haircut would not fit their name or what they say, and one that fits.
constexpr std::pair<const char*, Hair> heads[] = {
    {"npc_silica_10", Hair::cropped},     {"npc_silica_6", Hair::parted},
    {"npc_copernicus_16", Hair::parted},  {"npc_veltrix_37", Hair::swept},
    {"npc_veltrix_33", Hair::bun},        {"npc_kepler_2", Hair::bob},
    {"npc_kepler_6", Hair::ponytail},     {"npc_veltrix_20", Hair::bob},
    {"npc_vivizavaru_17", Hair::cropped}, {"npc_vivizavaru_26_saber_plus", Hair::ponytail}};

// Things that people say they carry, and a moustache.
constexpr std::pair<const char*, unsigned> belongings[] = {
    {"npc_bathroom_guy", mop},           {"npc_vivizavaru_11", broom},  {"npc_sidequest_194", pack},
    {"npc_veltrix_dummy_4", bread_roll}, {"npc_veltrix_12", moustache}, {"ks_npc_morwen", wide_hat}};

Ramp town(std::string_view name) {
    const auto in = [&](std::string_view word) { return name.find(word) != std::string_view::npos; };
    if (in("vivizavaru")) return Ramp::red;
    if (in("vss") || in("veltrix")) return Ramp::blue;
    if (in("copernicus")) return Ramp::violet;
    if (in("kepler")) return Ramp::gold;
    if (in("tycho")) return Ramp::green;
    if (in("silica")) return Ramp::earth;
    return Ramp::steel;
}

Person townsman(const std::string& name) {
    constexpr Colour hair_colours[] = {night3, earth2, earth3, earth4, gold2, gold4, red3, steel3};
    constexpr Colour seconds[] = {steel4, earth5, night4, steel2, gold5, earth3};
    constexpr Colour trousers[] = {night4, earth2, steel1, night3, earth3};
    constexpr unsigned extras[] = {0, 0, 0, cap, band, muffs, glasses, scarf, pack, beard};
    Dice dice(std::find(std::begin(thrown_again), std::end(thrown_again), name) == std::end(thrown_again)
                  ? name
                  : name + " again");
    Person p;
    p.hair = Hair(dice.pick(int(Hair::long_swept) + 1));
    p.hair_colour = hair_colours[dice.pick(8)];
    p.garment = Garment(dice.pick(int(Garment::robe) + 1));
    p.worn = extras[dice.pick(10)];
    p.skin = Colour(skin1 + dice.pick(5));
    p.second = seconds[dice.pick(6)];
    constexpr int heights[] = {-2, 0, 0, 1};
    p.taller = heights[dice.pick(4)];
    p.legs = trousers[dice.pick(5)];
    const Ramp colour = town(name);
    p.main = of(colour, 3 + dice.pick(2));
    // Silica's streets are brown, so clothes have other colours, and `second` shows the town's.
    if (colour == Ramp::earth) {
        constexpr Colour clothes[] = {steel4, teal3, gold5, red3};
        p.main = clothes[dice.pick(4)];
        p.second = of(colour, 4 + dice.pick(2));
    }
    if (colour == Ramp::steel && dice.pick(3)) {  // people without a town: two of three have any colour
        constexpr Colour clothes[] = {teal3, violet3, gold3, red3, green3, blue3, earth4, night4, violet4, teal2};
        p.main = clothes[dice.pick(10)];
    }
    p.worn_colour = of(colour, p.main == of(colour, 3) ? 4 : 3);
    if (colour == Ramp::steel && p.wears(cap | band | muffs | scarf)) {
        constexpr Colour bright[] = {teal3, gold4, red3, green3, violet3, blue3};
        p.worn_colour = bright[dice.pick(6)];
    }
    if (p.wears(cap) && (p.hair == Hair::bun || p.hair == Hair::round || p.hair == Hair::spikes))
        p.hair = Hair::cropped;
    if (p.wears(beard) && p.hair != Hair::cropped && p.hair != Hair::parted && p.hair != Hair::swept &&
        p.hair != Hair::bald)
        p.worn = 0;
    for (const auto& [who, thing] : belongings)
        if (name == who) p.worn |= thing;
    if (p.wears(pack)) p.worn_colour = earth3;
    if (p.skin == skin1 && (p.hair_colour == earth2 || p.hair_colour == earth3)) p.hair_colour = night3;
    if (p.skin == skin2 && p.hair_colour == earth3) p.hair_colour = earth2;
    if (p.second == p.main) p.second = steel5;
    const int lot = dice.pick(12);  // of twelve people one is a child and two are old
    if (lot == 0 && p.hair != Hair::bald && !p.wears(beard)) {
        p.age = Age::child;
        p.taller = 0;
        if (p.hair_colour == steel3) p.hair_colour = gold4;
        if (colour != Ramp::earth) p.main = of(colour, 4);
        if (p.garment == Garment::robe || p.garment == Garment::coat) p.garment = Garment::tunic;
    } else if (lot <= 2)
        p.age = Age::old;
    for (const auto& [who, age] : ages)
        if (name == who) p.age = age;
    if (p.age == Age::old) {
        p.hair_colour = dice.pick(2) ? steel4 : steel5;
        p.garment = dice.pick(2) ? Garment::coat : Garment::robe;
        p.worn |= cane;
    }
    for (const auto& [who, hair] : heads)
        if (name == who) p.hair = hair;
    if (p.age != Age::child) build(p, name);
    const auto known = resting().find(name);
    p.rest = known == resting().end() ? Rest(1 + dice.pick(6)) : known->second;
    return p;
}

bool is_word(std::string_view text, std::string_view word) {
    const std::string all = "_" + std::string(text) + "_";
    return all.find("_" + std::string(word) + "_") != std::string::npos;
}

// The name by which the tables in this file know a person: in small letters, without "spr_" or "obj_". For the name of a
// portrait it is the name of the person whom it shows.
std::string plain_name(std::string_view given) {
    std::string name(given);
    for (char& c : name)
        if (c >= 'A' && c <= 'Z') c = char(c - 'A' + 'a');
    if (name.starts_with("mug_npc_"))
        if (const auto known = faces().find(name); known != faces().end()) name = known->second;
    for (const char* first : {"spr_", "obj_"})
        if (name.starts_with(first)) name.erase(0, 4);
    for (const auto& [one, same] : other_names)
        if (name == one || (name.starts_with(one) && one[std::string_view(one).size() - 1] == '_')) name = same;
    return name;
}
}

Work work_of(const std::string& sprite) {
    static const auto all = [] {
        using Person = files::PeopleColumn;
        std::map<std::string, Work> all;
        for (const auto& row : townspeople()) {
            const Work work = work_named(row[Person::does]);
            // The game complains about unknown words.
            if (work != Work::none && work != Work::count) all[row[Person::sprite]] = work;
        }
        return all;
    }();
    const auto known = all.find(sprite);
    return known == all.end() ? Work::none : known->second;
}

std::string identity(std::string_view given) {
    std::string name = plain_name(given);
    // Endings that only say where a person looks or stands are cut off.
    for (bool again = true; again;) {
        again = false;
        for (const char* end :
             {"_down", "_left", "_up", "_right", "_cutscene", "_no_move", "_beach", "_talk", "_idle", "_2D"})
            if (name.ends_with(end)) {
                name.erase(name.size() - std::string_view(end).size());
                again = true;
            }
    }
    return name;
}

Person person(std::string_view given) {
    const std::string name = plain_name(given);
    const bool beach = is_word(given, "beach") || is_word(given, "spin");
    if (name.starts_with("green_") && !name.starts_with("green_1")) {  // the heroine in a stolen uniform
        Person p = soldier(Ramp::green);
        p.hair = Hair::side_tail;
        p.hair_colour = teal4;
        return p;
    }
    if (is_word(name, "soldier")) {
        for (auto [word, colour] : {std::pair{"red", Ramp::red}, {"green", Ramp::green}, {"blue", Ramp::blue}})
            if (is_word(name, word)) return soldier(colour);
        constexpr Ramp any[] = {Ramp::blue, Ramp::red, Ramp::green};
        return soldier(any[Dice(name).pick(3)]);
    }
    for (const auto& [who, look] : cast)
        if (is_word(name, who)) {
            Person p = look;
            if (beach) {
                const bool she =
                    who != "dereze" && who != "zivu" && who != "viruzo" && who != "ravodo" && who != "saros";
                p.garment = she ? Garment::swimsuit : Garment::trunks;
                if (p.rest == Rest::folded) p.rest = Rest::easy;  // bare arms would hide the swimsuit
                p.worn &= ~unsigned(scarf | jets | shoulder_plate | armour);
                if (!p.viriv)
                    p.main = who == "zorar" ? red4 : who == "vavor" ? night4 : who == "melody" ? blue3 : p.main;
            }
            if (is_word(name, "zx")) {
                p.main = night3;
                p.second = p.second == steel5 ? red4 : p.second;
                if (who == "vavor") {
                    p.second = gold4;
                    p.shoes = gold2;
                    p.worn_colour = gold3;
                }
            }
            return p;
        }
    Person p = townsman(identity(given));
    // Joriel wears another hero's suit on each visit.
    struct Suit {
        const char* name;
        Colour main, second, shoulders;
    };
    for (const Suit& suit : {Suit{"arclight", steel5, gold4, gold4},
                             {"nova_guard", blue3, teal5, steel4},
                             {"redshift", red3, night4, night4}})
        if (given.find(suit.name) != std::string_view::npos) {
            p.garment = Garment::coat;
            p.main = suit.main;
            p.second = suit.second;
            p.worn_colour = suit.shoulders;
            p.worn |= epaulettes;
        }
    return p;
}
