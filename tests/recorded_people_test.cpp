#include <algorithm>
#include <functional>
#include <map>
#include <set>

#include "battle/combos/list.h"
#include "core/audio.h"
#include "core/flags.h"
#include "core/watch.h"
#include "examine/sights.h"
#include "items/things.h"
#include "npcs/talker.h"
#include "overworld/heroine.h"
#include "quests/giver.h"
#include "recorded.h"
#include "runtime/random.h"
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
        if (::room() != home) enter_now(home);
        clear_world();
        forget_sounds();
        music_mode = MusicMode::room;
        rng.seed(1);
        game = Game::fresh();
        set_all(changes);
        create("obj_char_player", 100, 116);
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

// All situations of one person or thing. Those in which the same happens share their lines.
class Days {
  public:
    bool add(const std::string& when, const std::string& how) {  // false: this has happened in another situation, too
        const auto at = std::ranges::find(all_, how, &std::pair<std::string, std::string>::second);
        if (at == all_.end()) return all_.emplace_back(when, how), true;
        const std::string story = "story ";
        const bool plain = when.starts_with(story) && when.find(',') == when.npos && at->first.find(',') == when.npos;
        at->first += plain ? '/' + when.substr(story.size()) : " or " + when;
        return false;
    }
    // She gives the first answer to each question, then the second, then the third.
    void add(Corner& here, Kind kind, const std::string& changes) {
        for (std::size_t choice = 1, most = 1; choice <= most; ++choice) {
            here.meet(kind, changes);
            std::string choices;
            for (int i = 0; i < 5; ++i) choices += std::to_string(choice) + ' ';
            const std::string how = here.ask_thrice(choices);
            const std::string answer = choice == 1 ? "" : ", answer " + std::to_string(choice);
            if (!add(changes + answer, how)) return;
            std::istringstream words(how);
            for (std::string word; words >> word;)
                most = std::max<std::size_t>(most, 1 + static_cast<std::size_t>(std::ranges::count(word, '|')));
        }
    }
    void write(Recording& into, const std::string& who) const {
        for (const auto& [when, how] : all_) into.add(all_.size() == 1 || when.empty() ? who : who + ", " + when, how);
    }

  private:
    std::vector<std::pair<std::string, std::string>> all_;
};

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

TEST(Recorded, People) {
    Corner here;
    Recording all("people");
    std::set<Kind> others;  // who trades or has a quest
    for (const Shop* one : shops()) others.insert(one->who.kind);
    for (const Giver* one : givers()) others.insert(one->who.kind);
    for (const Talker* one : talkers()) {
        if (others.contains(one->kind)) continue;
        Days days;
        for (const std::string& day : states(one->talks, bool(one->script))) days.add(here, one->kind, day);
        days.write(all, one->kind.text());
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

TEST(Recorded, Quests) {
    Corner here;
    Recording all("quests");
    for (const Giver* one : givers()) {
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
class Alike {
  public:
    void add(std::string who, std::string how, int number) {
        const std::string digits = std::to_string(number);
        for (std::string* text : {&who, &how})
            for (const auto& [before, after] : {std::pair("_", "_"), {"pickup.", " "}, {"flag.", " "}})
                if (const auto at = text->find(before + digits + after); number && at != text->npos)
                    text->replace(at + std::string_view(before).size(), digits.size(), "#");
        const auto at = std::ranges::find_if(all_, [&](const Line& one) { return one.who == who && one.how == how; });
        (at == all_.end() ? all_.emplace_back(Line{who, how, ""}) : *at).numbers += ' ' + digits;
    }
    void write(Recording& into) const {
        for (const auto& [who, how, numbers] : all_) into.add(numbers == " 0" ? who : who + " of" + numbers, how);
    }

  private:
    struct Line {
        std::string who, how, numbers;
    };
    std::vector<Line> all_;
};
}

TEST(Recorded, Finds) {
    Corner here;
    Recording all("finds");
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
            how += "depth " + brief(it.depth) + ", " + it.sprite.text() + (it.rate > 0 ? ", moves: " : ": ");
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

TEST(Recorded, Sights) {
    Corner here;
    Recording all("sights");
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
    // What is said in the first world, by spot, event and day; in the others only what differs is written.
    std::map<Kind, std::array<std::array<const Sight*, days + 1>, events>> usual;
    for (const auto& [there, state] : worlds) {
        here.home = there;
        for (const Kind spot : spots)
            for (int event = -1; event < events; ++event) {
                auto& settings = const_cast<Properties&>(info(spot).settings);
                if (event >= 0) settings["event"] = std::to_string(event);  // as if the map said it
                const auto ask = [&](int from, int to) {
                    const std::string day = "story " + std::to_string(from);
                    here.meet(spot, day + state);
                    const std::string when = from == 0 && to == days - 1 ? "" : ", " + day + '-' + std::to_string(to);
                    all.add(spot.text() + (event < 0 ? "" : ' ' + std::to_string(event)) + when + state +
                                (there == worlds->room ? "" : " in " + there.text()),
                            here.ask_thrice());
                };
                if (event < 0) {
                    if (&state == &worlds->state) ask(0, days - 1);
                    continue;
                }
                here.meet(spot, state.empty() ? "" : state.substr(2));
                auto& before = usual[spot][static_cast<std::size_t>(event)];
                std::array<const Sight*, days + 1> now{};
                for (game.story = 0; game.story < days; ++game.story) now[game.story] = sight(spot, event);
                for (int from = 0, to = 0; from < days; from = to) {
                    const bool other = now[from] != before[from];
                    while (to < days && now[to] == now[from] && (now[to] != before[to]) == other) ++to;
                    if (other) ask(from, to - 1);
                }
                if (&state == &worlds->state) before = now;
                settings.erase("event");
            }
    }
}
