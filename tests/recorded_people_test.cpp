#include <algorithm>
#include <functional>
#include <map>
#include <set>
#include <tuple>

#include "battle/combos/list.h"
#include "battle/start.h"
#include "core/audio.h"
#include "core/flags.h"
#include "core/hints.h"
#include "core/people.h"
#include "core/state.h"
#include "core/texts.h"
#include "core/watch.h"
#include "dialogue/portraits.h"
#include "driver/player.h"
#include "examine/sights.h"
#include "items/things.h"
#include "npcs/talker.h"
#include "overworld/heroine.h"
#include "quests/fence_eater.h"
#include "quests/giver.h"
#include "quests/quests.h"
#include "quests/records.h"
#include "recorded.h"
#include "runtime/random.h"
#include "runtime/room.h"
#include "shops/shop.h"
#include "support.h"

// What everybody and everything answers when the heroine asks, what they give, and how they look.
namespace {
void set_all(const std::string& changes) {  // such as "flag.19 2, story 60"
    std::istringstream in(changes);
    for (std::string name, value; in >> name >> value;) {
        if (value.ends_with(',')) value.pop_back();
        if (!write_state(name, value)) ADD_FAILURE() << "nothing to set: " << name;
    }
}

// The heroine in an empty room, before somebody or something that answers.
struct Corner : Stage {
    RoomName home = ::room();
    Handle it;

    void meet(Kind kind, const std::string& changes = "") {  // in a new game with these changes
        clear_world();
        if (home) enter_now(home);
        for (const Handle one : everything()) destroy(one);
        forget_sounds();
        music_mode = MusicMode::room;
        rng.seed(1);
        game = Game::fresh();
        set_all(changes);
        create("obj_char_player", 100, 116)->pose("spr_zorar_up");
        it = {};
        for (int days = 0; !it && days < 30; ++days) it = create(kind, 100, 100);  // some people are there by chance
        game.mode = Mode::free;
        frames(2);
    }
    bool busy() const {
        auto* one = it.as<Answerer>();
        return talking() || game.mode != Mode::free || (one && one->scene.running());
    }
    // Asks, and reads on until she can walk again; `choices`: her answers to questions.
    void ask(std::string choices = "") {
        heroine->x = it->x;
        heroine->y = it->y + 16;
        heroine->pose("spr_zorar_up");
        frames(Answerer::rest + 1);
        press("A");
        for (int i = 0; i < 500 && busy() && ::room() == home; ++i)
            if (talking())
                choices = talk(choices);
            else
                frames(1);
    }
    // Asks three times. A line for each time at which something else happens than the time before.
    std::string ask_thrice(const std::string& choices = "") {
        Witness witness;
        std::string all, last;
        for (int time = 1; time <= 3 && it; ++time) {
            ask(choices);
            const std::string now = witness.told();
            const bool same_words = !last.empty() && now == words_only(last);
            if (now != last) all += (last.empty() ? "" : "then ") + (same_words ? "the same words" : now) + '\n';
            if (::room() != home || busy()) break;
            last = now;
        }
        return all.empty() ? "not there" : all.substr(0, all.size() - 1);
    }
    static std::string words_only(std::string told) {
        const std::string hearts = "snd_link, ";
        if (told.starts_with(hearts)) told.erase(0, hearts.size());
        return told.substr(0, told.find("; "));
    }
};

// Adds what somebody says in this state of the game. She gives the first answer to each question, then the second, then
// the third.
void meet(Outcomes& days, Corner& here, Kind kind, const std::string& state) {
    for (std::size_t choice = 1, most = 1; choice <= most; ++choice) {
        here.meet(kind, state);
        std::string choices;
        for (int i = 0; i < 5; ++i) choices += std::to_string(choice) + ' ';
        const std::string how = here.ask_thrice(choices);
        if (!days.add(state + (choice == 1 ? "" : ", answer " + std::to_string(choice)), how)) return;
        std::istringstream words(how);
        for (std::string word; words >> word;)
            most = std::max<std::size_t>(most, 1 + static_cast<std::size_t>(std::ranges::count(word, '|')));
    }
}
void write(RecordedFile& to, const std::string& who, const Outcomes& days) {
    for (const auto& [how, when] : days.lines)
        to.add(days.lines.size() == 1 ? who : who + ", " + listed(when, " or "), how);
}

// Game states in which `talks` has something else to say, each as "story 51, flag.19 2".
std::vector<std::string> states(const Talks& talks, bool other_days) {
    constexpr int the_end = 144, some_days[] = {20, 60, 115, 126, the_end};
    std::set<int> known;
    std::vector<std::string> flags{""}, all;
    for (const Speech& one : talks)
        for (const FlagIs& flag : one.when.flags) known.insert(flag.number);
    std::string every;
    for (const int number : known)
        for (const char* value : {" 1", " 2"}) flags.push_back(", flag." + std::to_string(number) + value);
    for (const int number : known) every += ", flag." + std::to_string(number) + " 1";
    if (known.size() > 1) flags.push_back(every);
    std::vector<const Speech*> usual;
    for (const std::string& one : flags) {
        game = Game::fresh();
        if (!one.empty()) set_all(one.substr(2));
        const Speech* last = nullptr;
        for (game.story = 0; game.story <= the_end; ++game.story) {
            const Speech* now = talks.now();
            if (one.empty()) usual.push_back(now);
            const bool begins = game.story == 0 || now != last;
            last = now;
            const bool other = one.empty() || now != usual[static_cast<std::size_t>(game.story)];
            if ((other && begins) || (other_days && one.empty() && std::ranges::count(some_days, game.story)))
                all.push_back("story " + std::to_string(game.story) + one);
        }
    }
    return all;
}
}

TEST(Recorded, PeopleTalk) {
    Corner here;
    RecordedFile all("people_talk");
    std::set<Kind> others;  // who trades or has a quest
    for (const Shop* one : shops()) others.insert(one->who.kind);
    for (const Giver* one : givers()) others.insert(one->who.kind);
    for (const Talker* one : by_name(talkers())) {
        if (others.contains(one->kind)) continue;
        Outcomes days;
        for (const std::string& day : states(one->talks, bool(one->script))) meet(days, here, one->kind, day);
        write(all, one->kind.text(), days);
    }
}

// ---- quests

namespace {
const struct {
    Kind who;
    const char *state, *answers = "";  // a visit for each list of answers, such as "1 2/1 3"
} visits[] = {
    {"obj_npc_sidequest_186", "flag.186 1, item.1 1, item.2 1, item.3 1", "1 1/1 2/1 3/2 1/2 2/2 3/3 1/3 2/3 3"},
    {"obj_npc_sidequest_186", "flag.186 1, item.2 1, item.3 1", "1 1"},
    {"obj_npc_sidequest_186", "flag.186 1, item.1 1, item.3 1", "2 1"},
    {"obj_npc_sidequest_186", "flag.186 1, item.1 1, item.2 1", "3 1"},
    {"obj_npc_sidequest_186", "flag.186 2, item.1 1, item.2 1, item.3 1", "1 1"},
    {"obj_npc_sidequest_188", "", "1 2 3 1 2 2/1 1/1 3/1 2 1/1 2 2/1 2 3 2/1 2 3 3/1 2 3 1 1/1 2 3 1 3/1 2 3 1 2 1"},
    {"obj_npc_sidequest_188", "", "1 2 3 1 2 3"},
    {"obj_npc_sidequest_198", "flag.198 1"},
    {"obj_npc_sidequest_198", "flag.198 1, flag.494 1, astrotech 199"},
    {"obj_npc_sidequest_198", "flag.198 1, flag.494 1, astrotech 200"},
    {"obj_npc_sidequest_198", "flag.494 1, astrotech 200"},
    {"obj_npc_vivizavaru_31_sidequest_1", "flag.15 1, item.28 2", "1/2/3"},
    {"obj_npc_vivizavaru_31_sidequest_1", "flag.14 1, flag.15 1, item.28 2"},
    {"obj_npc_vivizavaru_31_sidequest_1", "flag.15 1, item.28 1"},
    {"obj_npc_vivizavaru_15_sidequest_2", "flag.8 1"},
    {"obj_npc_vivizavaru_15_sidequest_2", "flag.19 1, flag.8 1, flag.20 1"},
    {"obj_npc_vivizavaru_27", "objective 3"},
    {"obj_npc_vivizavaru_27", "objective 2"},
    {"obj_npc_vivizavaru_30", "suit 1"},
    {"obj_npc_veltrix_ravodo", "story 124, flag.220 1"},
    {"obj_npc_veltrix_ravodo", "story 125, flag.220 1", "1/2"},
    {"obj_npc_veltrix_ravodo", "story 126, flag.220 1"},
    {"obj_npc_veltrix_ravodo", "story 143, flag.220 1"},
    {"obj_npc_veltrix_ravodo", "story 144, flag.220 1"},
    {"obj_npc_veltrix_dizo", "story 144, flag.510 1"},
    {"obj_interact_lisk", "story 114, flag.39 1"},
    {"obj_interact_lisk", "story 115, flag.39 1"},
    {"obj_interact_lisk", "story 115, flag.665 1"},
    {"obj_ks_npc_tessaly", "flag.778 1"},
    {"obj_ks_npc_tessaly", "flag.778 3"},
    {"obj_ks_npc_tessaly", "flag.778 4"},
    {"obj_ks_npc_tessaly", "flag.778 8"},
    {"obj_ks_npc_tessaly", "flag.778 9"},
    {"obj_ks_npc_joriel", "story 62"},
    {"obj_npc_sidequest_189", "story 62, flag.189 1, flag.211 50"},
    {"obj_kepler_clue_1", "flag.299 1"},
    {"obj_kepler_clue_2", "flag.299 1"},
    {"obj_kepler_clue_3", "flag.299 1"},
    {"obj_kepler_clue_4", "flag.299 1"},
    {"obj_kepler_clue_4", ""},
    {"obj_kepler_cutsc_1", "flag.301 1, flag.302 1, flag.303 1, flag.304 1"},
    {"obj_kepler_cutsc_1", "flag.301 1, flag.302 1, flag.303 1, flag.304 1, flag.305 1"},
    {"obj_kepler_cutsc_1", "flag.301 1, flag.302 1, flag.303 1"},
    {"obj_kepler_cutsc_1", "flag.301 1, flag.302 1, flag.303 1, flag.304 1, item.6 1"},
    {"obj_interact_ancient_text_1", "story 27"},
    {"obj_interact_ancient_text_1", "story 28"},
    {"obj_interact_ancient_text_warp", "story 27"},
};
}

TEST(Recorded, PeopleQuests) {
    Corner here;
    RecordedFile all("people_quests");
    for (const Giver* one : by_name(givers())) {
        const Kind who = one->who.kind;
        here.meet(who);
        all.add(who.text(), here.ask_thrice());
        const int wishes = static_cast<int>(one->met.flags.count + one->wants.count) + (one->proven != nullptr);
        // `missing`: the wish that is not quite fulfilled; -1: none
        const auto bring = [&](int state, int missing) {
            here.meet(who);
            Witness witness;
            flag(one->stage ? one->stage : one->quest) = state;
            int wish = 0;
            for (const FlagIs& each : one->met.flags)
                flag(each.number) = (each.value.has(0) ? 0 : each.value.inside()) - (wish++ == missing);
            for (const Gift& each : one->wants)
                if (wish++ != missing) grant({.gifts = {each}});
            std::string given = witness.told();
            if (one->proven) {
                const int combos = 20 - (wish == missing);
                for (int combo = 0; combo < combos; ++combo) count_combo(combo), count_combo(combo);
                given += ", " + std::to_string(combos) + " combos";
            }
            all.add(who.text() + " with " + given, here.ask_thrice());
        };
        bring(0, -1);
        for (int missing = -1; missing < wishes; ++missing) bring(flags::quest_open, missing);
    }
    for (const auto& [who, state, answers] : visits) {
        std::istringstream lists(answers);
        std::string list;
        do {
            if (*answers) std::getline(lists, list, '/');
            here.meet(who, state);
            all.add(who.text() + (*state ? ", " : "") + state + (*answers ? ", answers " : "") + list,
                    here.ask_thrice(list));
        } while (*answers && lists.peek() != EOF);
    }
    // What changes with each visit.
    const struct {
        Kind who;
        int times;
    } often[] = {{"obj_npc_vivizavaru_30", 15}, {"obj_interact_rock_dialogue", 63}, {"obj_interact_trash_can", 9},
                 {"obj_zorar_closet", 10},      {"obj_npc_kepler_4", 20},           {"obj_dummy_soldier", 1}};
    for (const auto& [who, times] : often) {
        here.meet(who);
        Witness witness;
        std::string told;
        for (int time = 1; time <= times; ++time) {
            here.ask(who == Kind("obj_dummy_soldier") ? "2 2" : "");
            told += std::to_string(time) + ' ' + witness.told() + '\n';
        }
        all.add(who.text(), told);
    }
    here.meet("obj_gravestone_1");
    Witness witness;
    for (int grave = 1; grave <= 12; ++grave) {
        here.it = create(Kind::find("obj_gravestone_" + std::to_string(grave)), 100, 100);
        here.frames(2);
        here.ask();
        all.add(here.it ? here.it->kind().text() : "gone", witness.told());
        destroy(here.it);
    }
}

// ---- finds

namespace {
// Things that are equal except for their numbers share a line, in which their number is "#".
struct Alike {
    std::map<std::string, Outcomes> all;  // by name

    void add(std::string who, std::string how, int number) {
        const std::string digits = std::to_string(number);
        for (std::string* text : {&who, &how})
            for (const auto& [before, after] : {std::pair("_", "_"), {"pickup.", " "}, {"flag.", " "}})
                if (const auto at = text->find(before + digits + after); number && at != text->npos)
                    text->replace(at + std::string_view(before).size(), digits.size(), "#");
        all[who].add(digits, how);
    }
    void write(RecordedFile& into) const {
        for (const auto& [who, outcomes] : all)
            for (const auto& [how, numbers] : outcomes.lines)
                into.add(numbers.front() == "0" ? who : who + " of " + listed(numbers, " "), how);
    }
};
}

TEST(Recorded, PeopleFinds) {
    Corner here;
    RecordedFile all("people_finds");
    Alike lines;
    for (const Thing* one : things()) {
        std::string before, reached = "walk_layer 0";  // reached: where she gets it
        bool got = false;
        for (const std::string where : {"walk_layer 0", "walk_layer 1", "suit 1", ", flag.27 1"}) {
            const bool lucky = where[0] == ',';
            here.meet(one->kind, lucky ? reached + where : where);
            std::string how;
            if (!one->open.holds()) {
                how = here.ask_thrice() + '\n';
                one->open.make_true();
                here.frames(1);
            }
            const Instance& it = *here.it;
            how += "depth " + brief(it.depth) + ", " + it.sprite.text() + (it.rate > 0 ? ", moves" : "") +
                   (count("obj_npc_collision") > 0 ? ", solid: " : ": ");
            const std::string told = here.ask_thrice();
            if (!lucky && !std::exchange(got, got || told != "nothing")) reached = where;
            how += told;
            if (how != before) lines.add(one->kind.text() + (lucky ? ", lucky" : ", " + where), how, one->pickup);
            before = how;
        }
    }
    // Treasures with a scene of their own.
    const auto take = [&](Kind kind, int number, const std::string& state) {
        here.meet(kind, state);
        const Instance& it = *here.it;
        const std::string looks = "depth " + brief(it.depth) + ", " + it.sprite.text() + ": ";
        lines.add(kind.text() + (state.empty() ? "" : ", " + state), looks + here.ask_thrice(), number);
    };
    for (const Kind kind : Kind::all())
        if (const std::string family = "obj_cluster_"; kind.text().starts_with(family))
            for (const char* state : {"", "dereze 1", "dereze 1, flag.328 1", "dereze 1, flag.324 1"})
                take(kind, std::stoi(kind.text().substr(family.size())), state);
    take("obj_918_cheesecake_bar", 0, "");
    for (const Kind kind : {Kind("obj_920_cheesecake_bar"), Kind("obj_921_cheesecake_bar")})
        for (const char* state : {"flag.251 1", "flag.251 2"}) take(kind, 0, state);
    take("obj_966_cheesecake_bar", 0, "flag.251 3");
    for (const Kind kind : {Kind("obj_404_rare_bounty"), Kind("obj_407_rare_bounty"), Kind("obj_408_rare_bounty")})
        take(kind, 0, "");
    const_cast<Properties&>(info(Kind("lucky_spot")).settings)["flag"] = "325";  // as if the map said it
    take("lucky_spot", 0, "");
    take("lucky_spot", 0, "flag.325 2");
    const_cast<Properties&>(info(Kind("lucky_spot")).settings).erase("flag");
    for (const Kind kind : {Kind("obj_cluster_457_HP_booster"), Kind("obj_cluster_459_Shield_Booster"),
                            Kind("obj_cluster_461_Skill_Booster"), Kind("obj_cluster_441_HP_booster")}) {
        here.meet(kind);
        game.mode = Mode::battle;
        here.it->step();
        all.add(kind.text() + " in a fight", "depth " + brief(here.it->depth));
    }
    for (const std::string last : {"", ", flag.756 1"}) {
        here.meet("obj_item_forcefield_1", "flag.751 1, flag.752 1, flag.753 1, flag.754 1, flag.755 1" + last);
        all.add("the force field, " + std::string(last.empty() ? "5" : "6") + " switches", here.it ? "there" : "gone");
    }
    // The third of three things is told of in other words.
    for (const Kind kind : {Kind("obj_863_cargo"), Kind("obj_864_cargo"), Kind("obj_865_cargo")})
        for (const char* state : {"pickup.863 1", "pickup.864 1", "pickup.863 1, pickup.864 1", "pickup.865 1"})
            take(kind, 0, state);
    for (const char* state : {"moon_panels 8", "moon_panels 9", "moon_panels 9, flag.9 1"})
        take("obj_851_mondral_panel", 0, state);
    take("obj_497_keystone_2", 0, "flag.498 1");
    take("obj_761_crater_switch", 0, "flag.752 1, flag.753 1, flag.754 1, flag.755 1, flag.756 1");
    lines.write(all);
}

// ---- sights

TEST(Recorded, PeopleSights) {
    Corner here;
    RecordedFile all("people_sights");
    constexpr Kind spots[] = {"obj_interact", "obj_interact_ch2", "obj_interact_ch3_ch4_ch5", "obj_interact_final"};
    constexpr int events = 400, days = 145;
    const struct {
        RoomName room;
        std::string state;
    } worlds[] = {{here.home, ""},
                  {here.home, ", flag.504 2"},
                  {"rm_77_tycho_indoor", ""},
                  {"rm_79_silica_indoor", ""},
                  {"rm_34_wasteland_zone_1", ""}};
    // What is said at a spot, by event and day. What is as in the first world is not written again.
    using Said = std::array<std::array<const Sight*, days>, events>;
    std::map<Kind, Said> usual;
    for (const auto& world : worlds)
        for (const Kind spot : spots) {
            const RoomName there = world.room;
            const std::string& state = world.state;
            const bool first = &world == worlds;
            here.home = there;
            const auto ask = [&](const std::string& event, int from, int to) {
                auto& settings = const_cast<Properties&>(info(spot).settings);
                if (!event.empty()) settings["event"] = event;  // as if the map said it
                const std::string day = "story " + std::to_string(from);
                here.meet(spot, day + state);
                const std::string when = from == 0 && to == days - 1 ? "" : ", " + day + '-' + std::to_string(to);
                all.add(spot.text() + ' ' + (event.empty() ? "without an event" : event) + when + state +
                            (there == worlds->room ? "" : " in " + there.text()),
                        here.ask_thrice());
                settings.erase("event");
            };
            here.meet(spot, state.empty() ? "" : state.substr(2));
            Said now{};
            for (int event = 0; event < events; ++event)
                for (game.story = 0; game.story < days; ++game.story) now[event][game.story] = sight(spot, event);
            const Said& before = usual[spot];
            if (first) ask("", 0, days - 1);
            for (int event = 0; event < events; ++event)
                for (int from = 0, to = 0; from < days; from = to) {
                    const auto differs = [&](int day) { return now[event][day] != before[event][day]; };
                    while (to < days && now[event][to] == now[event][from] && differs(to) == differs(from)) ++to;
                    if (differs(from)) ask(std::to_string(event), from, to - 1);
                }
            if (first) usual[spot] = now;
        }
}

// ---- how people look

namespace {
constexpr Kind only_seen[] = {
    "obj_npc_mom_son", "obj_npc_veltrix_dummy", "obj_npc_veltrix_dummy_2", "obj_npc_veltrix_dummy_3",
    "obj_npc_veltrix_dummy_4", "obj_npc_58", "obj_npc_49", "obj_sidequest_189", "obj_ks_npc_vennick_bed_2",
    "obj_ks_npc_vennick_bed_3", "obj_ks_npc_vennick_sparkle", "obj_dummy_npc_10", "obj_dummy_npc_13",
    "obj_dummy_npc_16", "obj_dummy_npc_31", "obj_dummy_npc_33_civilian", "obj_brenk_indicator", "obj_gals_sitting",
    "obj_npc_prison_1", "obj_npc_vavor_sidequest_battle", "obj_mission_murk_1", "obj_mission_murk_2",
    "obj_mission_murk_3", "obj_mission_murk_4",
    // things
    "soldier_badge", "obj_816_star_chart", "coach_gift", "piton_cairn", "lucky_spot", "obj_nexus_hourglass",
    "obj_nexus_indicator", "obj_404_rare_bounty", "obj_861_Locked_Safe", "obj_918_cheesecake_bar", "obj_gravestone_1",
    "obj_zorar_closet", "obj_kepler_clue_1", "obj_kepler_cutsc_1", "obj_BBS_Tycho", "obj_interact",
    "obj_interact_ancient_text_1"};
// All that is seen of somebody, from back to front, and whether he blocks the way.
std::string looks(Corner& here) {
    if (!here.it) return "not there";
    heroine->visible = false;
    std::string seen = in_one_line(Sketch::in_room());
    const std::string place = " at 100 100";
    if (const auto at = seen.find(place); at != seen.npos) seen.erase(at, place.size());
    heroine->visible = true;
    const Instance& it = *here.it;
    return seen + (it.rate > 0 ? ", moves" : "") + (count("obj_npc_collision") > 0 ? ", solid" : "") +
           (it.depth == -it.y ? "" : ", depth " + brief(it.depth));
}
}

TEST(Recorded, PeopleLooks) {
    Corner here;
    RecordedFile all("people_looks");
    std::vector<Kind> everybody(std::begin(only_seen), std::end(only_seen));
    for (const Talker* one : by_name(talkers())) everybody.push_back(one->kind);
    for (const Kind who : everybody) {
        std::string how, before;
        for (const char* state : {"story 20", "story 60", "flag.500 1", "flag.500 2", "flag.199 1, flag.500 1"}) {
            here.meet(who, state);
            const std::string now = looks(here);
            if (now != before) how += (before.empty() ? "" : std::string(state) + ": ") + now + '\n';
            if (before.empty()) before = now;
        }
        here.meet(who);
        auto* it = here.it.as<Townsperson>();
        if (it && it->rules && it->rules->hovers) {
            how += "hovers";
            for (int i = 0; i < 5; ++i) {
                here.frames(13);
                how += ' ' + brief(it->sinks);
            }
            how += '\n';
        }
        if (it && it->rules) {
            const auto picture = [&] {
                if (!here.it) return std::string("gone");
                return (it->sprite == info(who).sprite ? "" : it->sprite.text() + ' ') + brief(std::floor(it->frame)) +
                       (it->xscale == 1 ? "" : " mirrored");
            };
            std::string turns = "turns", rests;
            constexpr struct {
                double x, y;
                Sprite way;
            } sides[] = {{0, 16, "spr_zorar_up"},
                         {0, -16, "spr_zorar_down"},
                         {-20, 0, "spr_zorar_right"},
                         {20, 0, "spr_zorar_left"}};
            for (const auto& side : sides) {
                here.meet(who);
                it = here.it.as<Townsperson>();
                heroine->x = it->x + side.x;
                heroine->y = it->y + side.y;
                heroine->pose(side.way);
                here.press("A");
                here.frames(3);
                turns += ' ' + picture();
                for (int i = 0; i < 60 && here.it && here.busy() && room() == here.home; ++i)
                    talking() ? void(here.talk("2")) : here.frames(1);
                if (!here.it) break;
                if (const std::string now = picture(); !rests.ends_with(' ' + now)) rests += ' ' + now;
            }
            how += turns + "; rests" + (here.it ? rests : " gone");
            if (here.it && !here.busy()) {
                std::set<double> faces;
                for (int i = 0; i < 1500 && it->rate == 0; ++i) {
                    it->step();
                    faces.insert(it->frame);
                }
                if (faces.size() > 1) how += ", looks round";
            }
            how += '\n';
        }
        all.add(who.text(), how.empty() ? "nothing" : how.substr(0, how.size() - 1));
    }
}

// ---- markers

TEST(Recorded, PeopleMarkers) {
    Corner here;
    RecordedFile all("people_markers");
    // clang-format off
    constexpr const char* states[] = {
        "", "flag.16 1", "flag.4 1", "flag.307 1", "flag.22 1", "flag.22 1, flag.331 1", "flag.578 1",
        "flag.312 1", "flag.313 1", "flag.314 1", "flag.220 1", "flag.315 1",
        "flag.571 1, flag.572 1, flag.573 1", "flag.571 1, flag.572 1, flag.573 1, flag.574 1", "flag.294 1",
        "flag.294 2", "flag.295 1", "flag.295 2", "flag.501 1", "flag.501 2", "flag.502 1",
        "flag.502 1, item.33 1", "flag.502 1, item.27 1", "flag.502 2, item.33 1", "flag.503 1", "flag.503 2",
        "flag.510 2, flag.504 1", "flag.510 2, flag.504 2", "flag.510 3, flag.504 1"};
    // clang-format on
    const auto marks = [](Kind kind) {
        const std::string& name = kind.text();
        return name.starts_with("obj_indicator_") || name.starts_with("obj_mission_indicator_") ||
               name == "obj_boss_marker" || name == "obj_fire" || name == "obj_milestone";
    };
    for (const Kind kind : Kind::all()) {
        if (!marks(kind) || !has_code(kind)) continue;
        std::string usual;
        for (const std::string state : states) {
            std::string days, last;  // at which points of the story it is seen
            here.meet("obj_npc_01", state);
            for (game.story = 0; game.story <= 144; ++game.story) {
                const Handle one = create(kind, 200, 100);
                one->visible = false;
                one->step();
                std::string now = !one ? "gone" : one->visible ? "seen" : "hidden";
                if (one) now += " depth " + brief(one->depth) + ' ' + one->sprite.text();
                const int today = std::exchange(game.story, 0);
                one->step();
                if (today > 0 && one->visible) now += " for good";
                game.story = today;
                destroy(one);
                if (now != last) days += (last.empty() ? "" : ", ") + std::to_string(game.story) + ' ' + now;
                last = now;
            }
            if (days != usual) all.add(kind.text() + (state.empty() ? "" : ", " + state), "from story " + days);
            if (usual.empty()) usual = days;
        }
    }
}

// ---- who answers

TEST(Recorded, PeopleReach) {
    Corner here;
    RecordedFile all("people_reach");
    constexpr const char* ways[] = {"right", "upright", "up", "upleft", "left", "downleft", "down", "downright"};
    for (const Kind who : {Kind("obj_npc_vivizavaru_3"), Kind("obj_interact_ch2"), Kind("obj_912_energ")}) {
        here.meet(who);
        here.frames(1);
        for (const std::string way : ways) {
            heroine->pose(Sprite::find("spr_zorar_" + way));
            std::string how;
            for (const auto& [x, y, side] :
                 {std::tuple(1, 0, "right"), {0, -1, "above"}, {-1, 0, "left"}, {0, 1, "below"}}) {
                int far = 0;
                for (int at = 0; at < 60; ++at) {
                    heroine->x = here.it->x + at * x;
                    heroine->y = here.it->y + at * y;
                    if (whom_she_asks()) far = at;
                }
                how += (how.empty() ? "" : ", ") + std::to_string(far) + ' ' + side;
            }
            all.add(who.text() + ", she looks " + way, how);
        }
    }
    // Whoever hammers A hears the same talk again only after a pause.
    for (const Kind who : {Kind("obj_npc_vivizavaru_3"), Kind("obj_npc_01"), Kind("obj_interact_rock_dialogue")}) {
        here.meet(who);
        std::string begins;
        for (int frame = 0, talks = 0; frame < 240; frame += 3) {
            const bool before = talking();
            here.press("A");
            if (talking() && !before && talks++ < 5) begins += ' ' + std::to_string(frame);
        }
        all.add(who.text() + ", she hammers A", "talks begin at frame" + begins);
    }
    // She stops when she asks somebody on the way.
    for (const Kind who : {Kind("obj_npc_vivizavaru_3"), Kind("obj_npc_01"), Kind("obj_interact_ch2")}) {
        here.meet(who);
        heroine->y = 150;
        here.hold("UP");
        for (int i = 0; i < 60 && whom_she_asks() == nullptr; ++i) here.frames(1);
        here.press("A");
        here.frames(1);
        all.add(who.text() + ", asked on the way", "she is at " + brief(heroine->x) + ' ' + brief(heroine->y) + ", " +
                                                       brief(heroine->rate) + ' ' + brief(heroine->vspeed));
        here.release("UP");
        here.talk();
    }
    // Where she steps in a talk, so that nobody hides anybody.
    for (const Kind who : {Kind("obj_npc_vivizavaru_3"), Kind("obj_kepler_clue_1")})
        for (const auto& [x, y, way] : {std::tuple(0, 12, "up"),
                                        {8, 14, "up"},
                                        {-8, 14, "up"},
                                        {0, -10, "down"},
                                        {14, 2, "left"},
                                        {-14, -4, "right"}})
            for (const std::string state : {"flag.299 1", "flag.299 1, suit 1", "flag.299 1, walk_layer 1"}) {
                here.meet(who, state);
                const bool walled = state.ends_with("walk_layer 1");  // with walls before and behind her
                for (const double wall : {100 + y - 12.0, 100 + y + 10.0})
                    if (walled && std::fabs(wall - 100) > 12) box("obj_wall", 100, wall, 20, 4);
                heroine->x = 100 + x;
                heroine->y = 100 + y;
                heroine->pose(Sprite::find(std::string("spr_zorar_") + way));
                here.press("A");
                here.frames(40);
                all.add(who.text() + " at " + std::to_string(x) + ' ' + std::to_string(y) + ", " + state +
                            (walled ? ", walls" : ""),
                        "she steps to " + brief(heroine->x - 100) + ' ' + brief(heroine->y - 100) +
                            (heroine->rate > 0 ? ", walks" : "") + (talking() ? "" : ", silence"));
                hush();
                here.it.as<Answerer>()->scene.stop();
            }
}

// ---- what one sees while they answer

namespace {
// Notes how somebody's picture changes, and who or what appears beside him.
class Stir {
  public:
    Stir(Handle whom, bool company) : it_(whom), company_(company), before_(after_each_frame) {
        for (const Handle one : everything()) known_.insert(one->kind());
        after_each_frame = [this] {
            if (before_) before_();
            look();
        };
    }
    ~Stir() { after_each_frame = before_; }
    Stir(const Stir&) = delete;
    Stir& operator=(const Stir&) = delete;
    std::string told() const { return told_.empty() ? "nothing" : told_; }

  private:
    Handle it_;
    bool company_;
    std::function<void()> before_;
    std::set<Kind> known_;
    std::string told_, last_;
    RoomName home_ = room();
    int hops_ = 0;
    double highest_ = 0;

    void note(const std::string& what) { told_ += (told_.empty() ? "" : ", ") + what; }
    void look() {
        std::string now = "gone", place;
        if (it_) {
            now = it_->sprite.text() +
                  (it_->rate > 0 ? " moves" + (it_->rate == 1 ? "" : ' ' + brief(it_->rate))
                                 : ' ' + brief(std::floor(it_->frame))) +
                  (it_->visible ? "" : " hidden") + (it_->xscale == 1 ? "" : " x" + brief(it_->xscale));
            if (it_->x != it_->start_x || it_->y != it_->start_y)
                place = " at " + brief(std::round(it_->x)) + ' ' + brief(std::round(it_->y));
        }
        if (!heroine->visible) now += ", without her";
        if (const auto* person = it_.as<Townsperson>(); person && person->lifted > 0) {
            ++hops_;
            highest_ = std::max(highest_, person->lifted);
        } else if (hops_ > 0) {
            note("hops " + brief(highest_) + " px for " + std::to_string(std::exchange(hops_, 0)) + " frames");
        }
        if (now != last_) note((last_ = now) + place);
        if (!company_ || room() != home_) return;
        for (const Handle one : everything())
            if (known_.insert(one->kind()).second && !one->is("obj_textbox") && !one->persistent)
                note('+' + one->kind().text() + " at " + brief(one->x) + ' ' + brief(one->y) + " depth " +
                     brief(one->depth));
    }
};
}

TEST(Recorded, PeopleStir) {
    Corner here;
    RecordedFile all("people_stir");
    std::map<Kind, Outcomes> told;
    std::vector<Kind> order;
    const auto watch = [&](Kind who, const std::string& state) {
        if (!told.contains(who)) order.push_back(who);
        here.meet(who, state);
        if (!here.it) return;
        Stir stir(here.it, true);
        here.ask();
        here.frames(30);
        told[who].add(state.empty() ? "in a new game" : state,
                      stir.told() + "; she stands at " + brief(std::round(heroine->x)) + ' ' +
                          brief(std::round(heroine->y)) + ", " + std::to_string(count("obj_npc_collision")) +
                          " bodies");
    };
    for (const Talker* one : by_name(talkers()))
        if (one->script && std::ranges::none_of(shops(), [&](const Shop* shop) { return &shop->who == one; }))
            watch(one->kind, "");
    for (const auto& [who, state, answers] : visits) watch(who, state);
    for (const Kind who :
         {Kind("obj_gravestone_1"), Kind("obj_404_rare_bounty"), Kind("obj_918_cheesecake_bar"),
          Kind("obj_cluster_441_HP_booster"), Kind("obj_nexus_hourglass"), Kind("obj_nexus_indicator"),
          Kind("obj_912_energ"), Kind("obj_815_lost_cargo"), Kind("coach_gift"), Kind("obj_zorar_closet")})
        watch(who, "dereze 1, flag.27 1");
    for (const Kind who : order) write(all, who.text(), told[who]);
    here.meet("obj_npc_vivizavaru_30");
    for (int time = 1; time <= 14; ++time) {
        Stir stir(here.it, false);
        here.ask();
        all.add("the dog, petted " + std::to_string(time) + " times", stir.told());
    }
}

// ---- screens

namespace {
// Writes what each key does: all that is told and changes, and what is new on the screen.
class KeySequence {
  public:
    KeySequence(Corner& here, RecordedFile& into, const std::string& who) : here_(here), into_(into), who_(who) {}
    // `show`: also what is new on the screen since the last time
    void press(const std::string& keys, bool show = false) {
        std::istringstream in(keys);
        for (std::string key; in >> key;) {
            if (key == "read")
                here_.talk();
            else
                here_.press(key);
            here_.frames(24);
        }
        std::string how = witness_.told();
        if (show) {
            const std::string now = Sketch::screen();
            how += '\n' + Sketch::news(std::exchange(screen_, now), now);
        }
        into_.add(who_ + ' ' + keys, how);
    }

  private:
    Corner& here_;
    RecordedFile& into_;
    std::string who_, screen_;
    Witness witness_;
};
}

TEST(Recorded, PeopleLists) {
    Corner here;
    RecordedFile all("people_lists");
    const struct {
        Kind who;
        const char* state;
        int pages, rows;
    } lists[] = {{"obj_BBS_Vivizavaru", "", 6, 7},
                 {"obj_BBS_VSS", "", 1, 7},
                 {"obj_BBS_Copernicus", "", 2, 7},
                 {"obj_BBS_Tycho", "", 2, 7},
                 {"obj_BBS_Silica", "", 2, 7},
                 {"obj_music_player", "flag.65 1, flag.72 1, flag.73 1, flag.74 1, flag.75 1", 7, 7},
                 {"obj_music_player", "flag.72 1", 7, 0},
                 {"obj_music_player", "flag.74 1", 7, 0},
                 {"obj_missions", "story 54", 1, 0},
                 {"obj_missions", "story 55", 1, 7},
                 {"obj_missions", "story 115, flag.283 2", 1, 7},
                 {"obj_missions", "story 144, flag.508 5, flag.503 2, flag.504 1", 1, 7},
                 {"obj_missions", "story 144, flag.508 5, flag.502 2, flag.504 2", 1, 7}};
    for (const auto& [who, state, pages, rows] : lists) {
        here.meet(who, state);
        here.press("A");
        KeySequence keys(here, all, who.text() + (*state ? ", " : "") + state);
        keys.press("read", true);
        for (int page = 1; page <= pages; ++page) {
            for (int row = 1; row <= rows; ++row) {
                keys.press("A read", who == Kind("obj_missions") || (page == 1 && row == 1));
                here.press("DOWN");
            }
            if (page < pages) keys.press("RIGHT", true);
        }
        keys.press("RIGHT");
        keys.press("LEFT LEFT");
        keys.press("UP");
        keys.press("X");
        keys.press("B");
    }
}

TEST(Recorded, PeopleLocks) {
    Corner here;
    RecordedFile all("people_locks");
    const auto play = [&](Kind who, const std::string& state, std::initializer_list<const char*> keys,
                          bool shown = true) {
        here.meet(who, state);
        KeySequence all_keys(here, all, who.text() + (state.empty() ? "" : ", ") + state);
        for (const char* key : keys) all_keys.press(key, shown);
    };
    play("obj_861_Locked_Safe", "", {"A", "read", "DOWN", "UP", "UP", "RIGHT", "DOWN", "A", "read", "A"});
    play("obj_862_Locked_Safe", "", {"A read LEFT LEFT UP DOWN RIGHT", "B", "read"});
    play("obj_866_Locked_Safe", "", {"A read UP DOWN LEFT RIGHT LEFT", "A", "read"});
    play("obj_861_Locked_Safe", "flag.6 1", {"A read DOWN UP UP RIGHT DOWN A", "read"}, false);
    play("obj_861_Locked_Safe", "flag.6 1, flag.27 1", {"A read DOWN UP UP RIGHT DOWN A", "read"}, false);
    play("obj_861_Locked_Safe", "flag.27 1", {"A read DOWN UP UP RIGHT DOWN A", "read"}, false);
    play("obj_862_Locked_Safe", "flag.27 1", {"A read LEFT LEFT UP DOWN RIGHT A", "read"}, false);
    play("obj_861_Locked_Safe", "",
         {"A read", "DOWN UP UP RIGHT UP", "A", "B A read", "LEFT", "RIGHT RIGHT RIGHT RIGHT B"});
    play("obj_npc_sidequest_190", "flag.190 1",
         {"A read", "RIGHT RIGHT", "A", "read", "A read", "UP", "A", "read", "read", "A read"});
    play("obj_npc_sidequest_190", "flag.190 1",
         {"A read", "LEFT", "DOWN", "UP UP", "RIGHT RIGHT RIGHT RIGHT RIGHT RIGHT", "RIGHT RIGHT RIGHT RIGHT", "UP",
          "A read"});
    play("obj_npc_sidequest_195", "bytes 12500, flag.195 1",
         {"A read", "A", "A", "DOWN A", "DOWN A", "DOWN A", "UP", "DOWN DOWN", "B", "read", "read", "A read"});
    play("obj_npc_sidequest_195", "bytes 2499, flag.195 1", {"A read", "A", "B", "A read"}, false);
    play("obj_npc_sidequest_195", "bytes 4999, flag.195 1", {"A read", "DOWN DOWN DOWN A", "A", "UP A", "A"}, false);
    play("obj_npc_sidequest_195", "flag.195 0", {"A read", "B"}, false);
    play("obj_npc_sidequest_195", "flag.195 1, flag.661 1, flag.662 1, flag.663 1", {"A read", "B"}, false);
    play("obj_npc_sidequest_195", "flag.195 1, flag.661 1, flag.662 1, flag.663 1, flag.664 1", {"A read", "B", "read"},
         false);

    // The hourglass runs for a minute; turned over, it hides the Sign at once.
    const auto hourglass = [&](std::initializer_list<int> turned, const std::string& what) {
        here.meet("obj_nexus_hourglass");
        const Handle glass = here.it, sign = create("obj_nexus_indicator", 200, 100);
        const Handle hidden = create("obj_ks_npc_quorvin", 200, 60);
        sign->visible = hidden->visible = false;
        std::string told;
        Witness witness;
        int second = 0;
        for (const int next : turned) {
            for (; second < next; second += 10) {
                told += std::to_string(second) + " s: " + (sign->visible ? "seen, " : "hidden, ") +
                        in_one_line(Sketch::screen()) + ", " + witness.told() + '\n';
                here.frames(600);
            }
            here.it = glass;
            here.ask();
        }
        here.it = sign;
        here.ask();
        here.frames(200);
        told += std::string("she finds the Sign: ") + (hidden->visible ? "seen, " : "hidden, ") + witness.told() +
                (glass ? "" : ", the hourglass is gone");
        all.add("obj_nexus_hourglass " + what, told);
    };
    hourglass({0, 70}, "run out");
    hourglass({0, 20, 30, 100}, "turned over");
}

// ---- the quest log, items and rewards

TEST(Recorded, PeopleLog) {
    Corner here;
    RecordedFile all("people_log");
    here.meet("obj_npc_01");
    for (const Quest& one : quests()) {
        const auto lines = [](const auto& list, const auto& words) {
            std::string all;
            for (const auto& each : list) all += (all.empty() ? "" : ", ") + words(each);
            return all;
        };
        const std::string who = "quest " + std::to_string(one.flag);
        all.add(who, text(one.name) + ": " + text(one.about) + " (" + text(one.place) + "); " + one.who.text() +
                         " at " + brief(one.at.x) + ' ' + brief(one.at.y) + (one.secret ? ", secret" : "") +
                         "; to do: " + lines(one.goals, [](const Quest::Goal& goal) { return goal.line.words(); }) +
                         "; pays " + lines(one.pays, [](const Quest::Line& line) { return line.words(); }));
        std::string met;  // the values of its own flag and the things that meet its goals
        for (int state = 0; state <= 3; ++state) {
            game = Game::fresh();
            flag(one.flag) = state;
            met += std::to_string(state) + (is_done(one) ? " done" : "");
            for (const Quest::Goal& goal : one.goals) met += one.met(goal) ? " +" : " -";
            met += state < 3 ? ", " : "";
        }
        all.add(who + " by its flag", met);
    }
    // The goals, the records and the bait depend on these.
    const auto goals = [] {
        std::string met;
        for (const Quest& one : quests())
            for (const Quest::Goal& goal : one.goals)
                if (one.met(goal)) met += (met.empty() ? "" : " ") + std::to_string(one.flag);
        recount();
        const Records& now = records;
        for (const int one : {now.sidequests, now.lucky_events, now.combos, now.species, now.ex_enemies, now.zx_enemies,
                              now.ship_parts})
            met += ' ' + std::to_string(one);
        return met + (bait_is_missing() ? " bait" : "");
    };
    game = Game::fresh();
    const std::string usual = goals();
    all.add("goals met and records of a new game", usual);
    Outcomes days;
    const auto compare = [&](const std::string& state) {
        game = Game::fresh();
        set_all(state);
        if (const std::string now = goals(); now != usual) days.add("with " + state, now);
    };
    for (int number = 1; number < 800; ++number)
        for (const int value : {1, 2, 3}) compare("flag." + std::to_string(number) + ' ' + std::to_string(value));
    for (int number = 840; number < 870; ++number) compare("pickup." + std::to_string(number) + " 1");
    for (int cell = 0; cell < item_cells; ++cell) compare("item." + std::to_string(cell) + " 1");
    for (const char* state : {"flag.251 3", "flag.251 4", "flag.301 1, flag.302 1, flag.303 1, flag.304 1",
                              "flag.301 1, flag.302 1, flag.303 1, flag.304 1, flag.305 1",
                              "flag.301 1, flag.302 1, flag.303 1, flag.304 1, item.6 1"})
        compare(state);
    write(all, "goals met and records", days);

    for (int cell = -1; cell <= item_cells; ++cell) {
        game = Game::fresh();
        Witness witness;
        stock(cell) += 1000;
        cap_stocks();
        all.add("item " + std::to_string(cell), std::to_string(item_picture(cell)) + ", " + text(item_name(cell)) +
                                                    ": " + text(item_description(cell)) + "; " + witness.told());
    }
    const auto reward = [&](const std::string& what, const Gift& one) {
        game = Game::fresh();
        here.frames(1);
        Witness witness;
        const Reward whole{.gifts = {one}};
        chime(whole);
        grant(whole);
        std::string how;
        for (const Page& page : words_of(whole)) how += std::to_string(page.text) + ' ';
        const bool owned = has(one);
        here.frames(1);
        how += witness.told() + (owned ? "" : ", not owned");
        take(one);
        how += "; taken: " + witness.told();
        all.add(what, how);
    };
    for (const int amount : {75, 100, 600, 6000, 10000}) reward(std::to_string(amount) + " bytes", gift::bytes(amount));
    for (const int amount : {5, 25, 45, 50, 60, 70, 80, 90, 100}) {
        reward(std::to_string(amount) + " astrotech", gift::astrotech(amount));
        reward(std::to_string(amount) + " skill points", gift::skill_points(amount));
    }
    reward("two shield boosters", gift::item(items::shield_booster, 2));
    reward("a panacea", gift::item(items::panacea));
    for (int card = 0; card < support_skills; ++card) reward("card " + std::to_string(card), gift::support_skill(card));
    reward("a ship part", gift::ship_part(342));
    reward("a suit", gift::suit(suit_looks::lime));
    reward("a flag", gift::sets(600, 2));
    reward("a count", gift::adds(600, 2));
    reward("a find", gift::find(867));
    for (const Town& one : towns)
        if (one.plenty > 1) {
            std::string hearts;
            for (int now = 1, points = 0; points <= one.plenty + 1; ++points) {
                flag(hearts_flag(one.heart)) = points;
                if (hearts_of(one.heart) != std::exchange(now, hearts_of(one.heart)))
                    hearts += std::to_string(points) + ' ';
            }
            all.add(std::string(one.colour) + ", " + text(one.line),
                    one.badge.text() + ' ' + one.hearts.text() + ", another heart from " + hearts + "points");
        }
    std::set<Sprite> faces;
    for (const Person& one : people())
        if (one.portrait && faces.insert(one.portrait).second)
            all.add(one.portrait.text(),
                    text(about(one.portrait).name) + ", plate " + std::to_string(about(one.portrait).plate));
}

// ---- what goes on in the rooms themselves

namespace {
// Plays on until she is free: reads, and wins fights against enemies with 1 HP.
std::string play_on(Playthrough& run, Witness& witness, const std::string& choices = "") {
    std::string left = choices;
    for (int free = 0, frames = 0; free < 40 && frames < 6000; ++frames) {
        free = game.mode == Mode::free && !talking() ? free + 1 : 0;
        if (in_battle()) {
            for (Foe& foe : battle.foes) foe.hp = std::min(foe.hp, 1.0);
            fight(commands, 1);
        } else if (talking()) {
            left = run.talk(left);
        } else {
            run.frames(1);
        }
    }
    return witness.told() + "; she stands at " + brief(std::round(heroine->x)) + ' ' + brief(std::round(heroine->y));
}
}

TEST(Recorded, PeopleDuels) {
    RecordedFile all("people_duels");
    const struct {
        RoomName room;
        const char* state;
        Kind with;
        const char* answers;
    } duels[] = {
        {"rm_vivizavaru_main", "flag.199 1", "obj_vavor_encounter_1", ""},
        {"rm_vivizavaru_main", "flag.199 1, flag.500 2", "obj_vavor_encounter_1", ""},
        {"rm_31_kepler_ranch", "flag.301 1, flag.302 1, flag.303 1, flag.304 1", "obj_kepler_cutsc_1", ""},
        {"rm_31_kepler_ranch", "flag.301 1, flag.302 1, flag.303 1, flag.304 1, item.6 1", "obj_kepler_cutsc_1", ""},
        {"rm_15_vss_floor_1", "", "obj_dummy_soldier", "3 3"},
        {"rm_15_vss_floor_1", "", "obj_dummy_soldier", "1 1"}};
    for (const auto& [there, state, with, answers] : duels) {
        Playthrough run;
        run.room("rm_splash", 0, 0);
        flag(flags::first_fight) = first_lessons::over;
        set_all(state);
        game.story = 60;
        run.room(there.text(), 8, 8);
        const Instance* it = first(with);
        if (!it) {
            ADD_FAILURE() << with.text();
            continue;
        }
        heroine->x = it->x;
        heroine->y = it->y + 20;
        heroine->pose("spr_zorar_up");
        Witness witness;
        Stir stir(*first(with), false);
        run.frames(2);
        if (game.mode == Mode::free) run.press("A");
        const std::string told = play_on(run, witness, answers);
        all.add(with.text() + (*state ? ", " : "") + state + (*answers ? ", answers " : "") + answers,
                told + '\n' + stir.told());
    }
}

// Some people go as soon as their time in the story is over, others when she comes back.
TEST(Recorded, PeopleFarewells) {
    RecordedFile all("people_farewells");
    Playthrough run;
    for (const RoomName there : RoomName::all())
        for (const Placed& one : map_of(there).placed) {
            const auto at = std::ranges::find(talkers(), acts_as(one.kind), &Talker::kind);
            if (at == talkers().end() || !(*at)->leaves || conditions(one.when).empty()) continue;
            run.room("rm_splash", 0, 0);
            game.flag = {};
            conditions(one.when).front().make_true();
            run.room(there.text(), 8, 8);
            const bool there_before = exists(one.kind);
            for (game.story = 0; game.story < 145 && condition_holds(one.when); ++game.story) {}
            if (game.story == 145) continue;
            each(one.kind, [](Instance& it) { it.step(); });
            all.add(one.kind.text() + " in " + there.text(),
                    std::string(there_before ? "there, " : "not there, ") + (exists(one.kind) ? "stays" : "goes"));
        }
}
