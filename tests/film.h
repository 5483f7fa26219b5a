#pragma once
#include <array>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "battle/engine/frame.h"
#include "battle_player.h"
#include "core/audio.h"
#include "core/flags.h"
#include "core/hints.h"
#include "items/items.h"
#include "overworld/heroine.h"
#include "recorded.h"

inline std::string panel_numbers(unsigned set) {
    std::string all;
    for (int panel = 1; panel <= 9; ++panel)
        if (set & panel_bit(panel)) all += std::to_string(panel);
    return set == everywhere ? "all" : all.empty() ? "none" : all;
}

// Tells what one sees and hears in a battle from now on: things that appear and vanish, sounds, marked panels, what can
// hurt, HP that are lost, where the fighters stand and what they show. "4x 120 at 190 106" is an average of the frames
// and places of four things. The second one counts twice in it, the third one three times, so that their order matters.
class Reel {
  public:
    // `sees`: also tells what is painted without being the sprite of an instance. That takes longer.
    explicit Reel(bool sees = true) : sees_(sees) {
        for (const Handle one : everything()) known_.insert({one.slot, one.generation});
        if (sees_) painted(false);
    }
    void look() {
        ++frame_;
        for (const Handle one : everything())
            if (known_.insert({one.slot, one.generation}).second) appears(*one);
        std::erase_if(there_, [&](Seen& one) {
            if (one.it) return one.last = {one.it->x, one.it->y}, false;
            rows_[one.what].gone.add({double(frame_), one.last.x - view.x, one.last.y - view.y});
            return true;
        });
        for (const SoundName sound : sounds_begun())
            if (info(sound).group != SoundGroup::voice && sound != "snd_darkshot")
                row(sound.text()).seen.add({double(frame_)});
        turn();
        fighters();
        if (sees_ && frame_ % 10 == 0) painted(true);
    }
    int frames() const { return frame_; }
    // Names of what was seen, and how it was seen.
    using Rows = std::vector<std::pair<std::string, std::string>>;
    Rows told() const {
        Rows all;
        for (const std::string& what : order_) {
            const Row& one = rows_.at(what);
            std::string how = one.seen.text();
            if (one.gone.count) how += ", gone " + one.gone.text();
            if (!one.words.empty()) how += (how.empty() ? "" : " ") + one.words;
            all.emplace_back(what, how);
        }
        std::string hidden;
        for (const std::string& sprite : own_)
            if (sees_ && !painted_.contains(sprite)) hidden += (hidden.empty() ? "" : ", ") + sprite;
        if (!hidden.empty()) all.emplace_back("never painted", hidden);
        return all;
    }

  private:
    struct Average {
        int count = 0;
        std::vector<double> sum;
        void add(const std::vector<double>& now) {
            ++count;
            sum.resize(now.size());
            for (std::size_t i = 0; i < now.size(); ++i) sum[i] += count * now[i];
        }
        std::string text() const {
            if (count == 0) return "";
            struct Value {
                const char* name;
                double usual = 0;
            };
            static constexpr Value values[] = {{" "},        {" at "},       {" "},         {" depth "}, {" x", 1},
                                               {" y", 1},    {" alpha ", 1}, {" rate ", 1}, {" speed "}, {" falls "},
                                               {" turned "}, {" on "},       {" "}};
            std::string all = count > 1 ? std::to_string(count) + "x" : "";
            for (std::size_t i = 0; i < sum.size(); ++i)
                if (const std::string value = brief(2 * sum[i] / count / (count + 1)); value != brief(values[i].usual))
                    all += values[i].name + value;
            return all.substr(all.starts_with(' '));
        }
    };
    struct Row {
        Average seen, gone;
        std::string words;
    };
    struct Seen {
        Handle it;
        std::string what;
        Vec last;
    };
    bool sees_;
    int frame_ = 0;
    std::set<std::pair<std::uint32_t, std::uint32_t>> known_, hazards_;
    std::map<std::string, Row> rows_;
    std::vector<std::string> order_;
    std::vector<Seen> there_;
    std::map<std::string, std::string> now_;
    std::map<std::string, double> hp_;
    std::set<std::string> own_, painted_;  // sprites of the things that appeared, and all that were painted
    // Sprites that were painted before. These first ones belong to every blow.
    std::set<std::string> sprites_{"hits_2", "spr_battle_footing", "spark3", "spr_effect_smoke"};

    Row& row(const std::string& what) {
        const auto [at, is_new] = rows_.try_emplace(what);
        if (is_new) order_.push_back(what);
        return at->second;
    }
    void changes(const std::string& what, const std::string& value) {
        const auto [at, is_new] = now_.insert({what, value});
        if (is_new || at->second == value) return;
        at->second = value;
        std::string& words = row(what).words;
        words += (words.empty() ? "" : ", ") + std::to_string(frame_) + ' ' + value;
    }
    void appears(Instance& it) {
        if (it.sprite == "hits_2" || it.is("obj_shadow")) return;  // belongs to every blow, like snd_darkshot
        std::string what = it.kind().text();
        if (it.sprite) {
            what += ' ' + it.sprite.text();
            sprites_.insert(it.sprite.text());
            own_.insert(it.sprite.text());
        }
        if (!it.visible) what += " hidden";
        row(what).seen.add({double(frame_), it.x - view.x, it.y - view.y, it.depth + it.y, it.xscale, it.yscale,
                            it.alpha, it.rate, it.hspeed, it.vspeed, it.angle});
        there_.push_back({it, what, {}});
    }
    void turn() {
        changes("panels", panel_numbers(battle.turn.danger));
        static constexpr const char* guards[] = {"free", "off", "hidden", "useless", "down"};
        changes("guard", guards[static_cast<int>(battle.turn.guard)]);
        for (const Hazard& one : battle.turn.hazards) {
            if (!one.it || !hazards_.insert({one.it.slot, one.it.generation}).second) continue;
            std::string rule = one.it->kind().text() + " hurts";
            if (one.reach > 0) rule += " within " + brief(one.reach);
            if (one.touch) rule += " by touch";
            if (one.live.low > -1e5) rule += " from " + brief(one.live.low);
            if (one.live.high < 1e5) rule += " to " + brief(one.live.high);
            if (one.pays) rule += one.pays == Hazard::nothing ? " pays nothing" : " pays each";
            if (one.guard_first) rule += " guard first";
            if (one.damage >= 0) rule += " damage " + brief(one.damage);
            if (one.clash) rule += " clash";
            if (one.once) rule += " once";
            if (one.patient) rule += " patient";
            std::string& words = row(rule).words;
            const std::string where = panel_numbers(one.strikes);
            if (words.find(where) == words.npos) words += (words.empty() ? "" : " ") + where;
        }
    }
    void fighters() {
        const auto loses = [&](const std::string& who, double hp) {
            const auto [at, is_new] = hp_.insert({who, hp});
            if (const double lost = std::exchange(at->second, hp) - hp; lost != 0)
                row(who + " loses").seen.add({double(frame_), 0, lost});
        };
        // Where they and their panels are on average, which tells every step and its pace.
        const auto stands = [&](const std::string& who, const Instance& it, const Instance& tile) {
            row(who + " stands")
                .seen.add({0, it.x - view.x, it.y - view.y, 0, 1, 1, 1, 1, 0, 0, 0, tile.x - view.x, tile.y - view.y});
        };
        for (const Fighter& one : battle.party)
            if (one.here() && one.actor) {
                stands(one.who == her ? "she" : "he", one.body(), *one.tile);
                if (!sees_) changes(one.who == her ? "she" : "he", one.body().sprite.text());
                loses(one.who == her ? "she" : "he", one.stats().hp);
                sprites_.insert(one.body().sprite.text());
            }
        for (std::size_t i = 0; i < 3; ++i)
            if (const Enemy* it = battle.foes[i].it.as<Enemy>()) {
                const std::string who = i ? "enemy " + std::to_string(i) : "enemy";
                stands(who, *it, *battle.foes[i].tile);
                changes(who, it->visible ? it->shown().text() : "hidden");
                sprites_.insert(it->shown().text());
                loses(who, battle.foes[i].hp);
            }
    }
    void painted(bool tells) {
        std::istringstream lines(Sketch::in_room());
        for (std::string line; std::getline(lines, line);) {
            const std::string sprite = line.substr(0, line.find(' '));
            painted_.insert(sprite);
            const bool number = line[0] == '\'' && std::isdigit(line[1]);
            if (!sprites_.insert(sprite).second || !tells || number || sprite.starts_with("prop_")) continue;
            std::string& words = row("painted").words;
            words += (words.empty() ? "" : ", ") + std::to_string(frame_) + ' ' + line;
        }
    }
};

// What a battle knows, by names, as far as it changes what happens next.
inline std::map<std::string, double> battle_values() {
    std::map<std::string, double> all;
    const Fight& fight = battle.fight;
    const Round& round = battle.round;
    const Menus& menu = fight.menu;
    const auto list = [&](const std::string& name, const auto& values) {
        for (std::size_t i = 0; i < values.size(); ++i) all[name + std::to_string(i)] = values[i];
    };
    for (const Who who : {her, him}) {
        const std::string whose = who == her ? "her " : "his ";
        const OfFight& of = fight.of[who];
        const OfRound& now = round.of[who];
        all[whose + "skill"] = of.skill;
        all[whose + "bonus"] = of.bonus;
        all[whose + "barrier"] = static_cast<int>(of.barrier);
        all[whose + "lock-on"] = of.lock_on;
        list(whose + "follow-up ", of.armed);
        list(whose + "seal ", of.sealed);
        all[whose + "row"] = now.row;
        all[whose + "power"] = now.power;
        all[whose + "wild card"] = now.wild_card;
        all[whose + "revival"] = now.revived;
        all[whose + "figure"] = battle.party[who].body().visible ? battle.party[who].body().alpha : 0;
    }
    for (std::size_t i = 0; i < 3; ++i) {
        const std::string foe = "enemy " + std::to_string(i) + ' ';
        all[foe + "hp"] = battle.foes[i].hp;
        all[foe + "burns"] = battle.foes[i].burning;
        all[foe + "drenched"] = battle.foes[i].drenched;
        all[foe + "stunned"] = round.foe[i].stunned;
    }
    all["state"] = static_cast<int>(battle.state) / 10.0;
    all["combo"] = round.combo;
    all["item used"] = round.item_used;
    all["no support"] = round.no_support;
    all["regrowth"] = fight.regrowth;
    all["crimson"] = fight.crimson;
    all["vital"] = fight.vital;
    all["hits taken"] = fight.hits_taken;
    all["exp won"] = fight.exp;
    all["item"] = menu.item;
    all["answer"] = menu.answer;
    all["step"] = static_cast<int>(menu.step);
    all["receiver"] = menu.receiver;
    all["abilities"] = menu.abilities;
    all["card"] = menu.card;
    all["held card"] = menu.held;
    all["locking"] = menu.locking;
    all["locked"] = menu.locked;
    all["picks combo"] = menu.picking_combo;
    all["total"] = fight.total.amount;
    all["hint"] = hint.shown ? hint.page : -1;
    return all;
}
inline std::string news(const std::map<std::string, double>& before, const std::map<std::string, double>& now) {
    std::string all;
    for (const auto& [name, value] : now)
        if (before.at(name) != value) all += (all.empty() ? "" : ", ") + name + ' ' + brief(value);
    return all;
}
// All that the witness tells but the time of play, which depends on what was played before.
inline std::string told_by(Witness& witness) {
    flag(flags::play_minutes) = flag(flags::play_hours) = 0;
    return witness.told();
}

// Everything that the party can have: skills, cards, items.
inline void well_equipped() {
    for (auto& list : game.skill_level) list.fill(3);
    for (SupportSkill& one : game.support) one = {.owned = true, .equipped = true, .level = 1};
    for (int cell = 0; cell < first_equipment; ++cell) stock(cell) = 5;
    for (Member& one : game.party) one.sp = 50;
}
// What happens while `plays` runs, to the battle and to the game; `aloud`: with the sounds.
inline std::string changes(const std::function<void()>& plays, bool aloud = true) {
    const auto before = battle_values();
    Witness witness;
    if (!aloud) after_each_frame = nullptr;
    plays();
    const std::string fight = news(before, battle_values()), rest = told_by(witness);
    return fight + (fight.empty() || rest == "nothing" ? "" : "; ") + (rest == "nothing" && !fight.empty() ? "" : rest);
}
// Begins battles in the middle, always from the same state of the game.
struct Ring {
    Battlefield field;
    Game before = game;

    Ring() {
        for (Member& one : before.party) one.hp = one.hp_max = 1e4;
        before.flag[flags::play_minutes] = before.flag[flags::play_hours] = 0;
        before.flag[flags::beach] = 99;  // no scene begins when the story is over
    }
    ~Ring() { reset(); }
    void reset(RoomName room = "rm_10_phantom_realm_1") {
        const Turn finished = std::exchange(battle.turn, {});
        battle = {};
        hint = {};
        game = before;
        enter_now(room);
        music_mode = MusicMode::room;
        heroine->x = 400;
        heroine->y = 300;
        heroine->visible = true;
        step(0);
        silence();
        rng.seed(1);
    }
    // All have arrived at their places, and the battle is in this state.
    static void begin(const BattlePlan& plan, State state, int seed = 1) {
        start_battle(plan);
        for (const Fighter& one : battle.party)
            if (one.here()) {
                one.body().x = one.body().home.x;
                one.body().y = one.body().home.y;
                one.stand();
            }
        battle.state = state;
        rng.seed(static_cast<std::uint64_t>(seed));
    }
    void attack(int id, std::string_view name, Who target, int seed) {
        reset();
        game.dereze_here = target == him;
        begin({.enemies = {id}}, State::enemy_0, seed);
        battle.asked = {.attack = ::attack(name), .target = target};
        step(0);
    }
};
