#pragma once
#include <algorithm>
#include <map>
#include <set>
#include <sstream>
#include <string>
#include <utility>
#include <vector>

#include "battle/enemies/names.h"
#include "battle/engine/frame.h"
#include "battle/hud/screens.h"
#include "battle_player.h"
#include "core/flags.h"
#include "core/later.h"
#include "recorded.h"

// What the recordings of battles share: a diary of what is heard and of all numbers, a film of what is painted, and a
// fight in which to play.

// All numbers of a battle that a player notices sooner or later. tell(whose, name, index, value); index -1: none.
template <class F>
void each_number(F tell) {
    const auto list = [&](const char* whose, const char* name, const auto& all) {
        for (std::size_t i = 0; i < all.size(); ++i) tell(whose, name, static_cast<int>(i), double(all[i]));
    };
    const Fight& fight = battle.fight;
    const Round& round = battle.round;
    for (const Who who : {her, him}) {
        const char* whose = who == her ? "her " : "his ";
        const auto one = [&](const char* name, double value) { tell(whose, name, -1, value); };
        const Member& me = game.party[who];
        const OfRound& now = round.of[who];
        const OfFight& all = fight.of[who];
        one("level", me.level), one("exp", me.exp), one("most hp", me.hp_max), one("hp", me.hp);
        one("most sp", me.sp_max), one("sp", me.sp), one("most shields", me.shields_max), one("shields", me.shields);
        one("meter", battle.party[who].meter()), one("power", now.power), one("cake bonus", now.bonus);
        one("wild card", now.wild_card), one("untouchable", now.untouchable), one("revived", now.revived);
        one("doubled", now.doubled), one("bonus", all.bonus), one("barrier", static_cast<int>(all.barrier));
        one("lock-on", all.lock_on), one("row", now.row), one("cursor", all.skill);
        list(whose, "follow-up ", all.armed), list(whose, "seal ", all.sealed);
        list(whose, "skill ", game.skill_level[who]);
    }
    for (int slot = 0; slot < 3; ++slot) {
        static constexpr const char* names[] = {"middle ", "left ", "right "};
        const auto one = [&](const char* name, double value) { tell(names[slot], name, -1, value); };
        const Foe& foe = battle.foes[static_cast<std::size_t>(slot)];
        const FoeOfRound& now = round.foe[static_cast<std::size_t>(slot)];
        one("hp", foe.hp), one("burning", foe.burning), one("drenched", foe.drenched), one("power", now.power);
        one("stunned", now.stunned);
    }
    const auto one = [&](const char* name, double value) { tell("", name, -1, value); };
    one("combo", round.combo), one("item used", round.item_used), one("no support", round.no_support);
    one("evades", round.evades), one("reflex", round.reflex), one("splash", round.splash);
    one("echo", fight.echo), one("vortex", fight.vortex), one("excalibur", fight.excalibur);
    one("regrowth", fight.regrowth), one("crimson", fight.crimson), one("vital", fight.vital);
    one("byte boost", fight.bytes.amount), one("byte boosts", fight.bytes.count);
    one("exp boost", fight.exp_boost.amount), one("exp boosts", fight.exp_boost.count);
    one("astrotech boost", fight.astrotech.amount), one("astrotech boosts", fight.astrotech.count);
    one("combos", fight.combos_used), one("total", fight.total.amount);
    const Words& words = battle.turn.words;
    one("'critical'", words.critical), one("'stun'", words.stun), one("'burn'", words.burn);
    one("'drench'", words.drench), one("hits", words.hits), one("factor", words.factor);
    const Menus& menu = fight.menu;
    one("item", menu.item), one("answer", menu.answer), one("step", static_cast<int>(menu.step));
    one("receiver", menu.receiver), one("abilities", menu.abilities), one("card", menu.card), one("held", menu.held);
    one("locking", menu.locking), one("locked", menu.locked), one("lock rounds", menu.lock_rounds);
    one("reload", menu.reload), one("picking", menu.picking_combo), list("", "pick ", menu.picks);
    one("state", static_cast<int>(battle.state)), one("hint", hint.shown ? hint.page : -1);
    for (int i = 0; i <= last_flag; ++i)
        if (i != flags::his_meter) tell("", "flag.", i, flag(i));
    list("", "item.", game.items);
}

// Notes frame by frame what is heard, and which numbers change.
class Diary {
  public:
    Diary() {
        each_number([&](const char*, const char*, int, double value) { before_.push_back(value); });
    }
    void note() {
        ++frame_;
        for (const SoundName one : sounds_begun()) add(heard_, std::string(one.text()), "");
        std::size_t at = 0;
        each_number([&](const char* whose, const char* name, int index, double value) {
            if (std::exchange(before_[at++], value) != value)
                add(changed_, whose + (name + (index < 0 ? "" : std::to_string(index))), brief(value));
        });
    }
    // "bva_gunsaber at 2; snd_darkshot at 16, 84", then "her meter 30 at 16, 40 at 84; state 105 at 94"
    std::string told() const { return list(heard_) + list(changed_); }
    std::string length() const { return std::to_string(frame_) + " frames\n"; }
    // The same in a line, without the frames: "snd_heal, her hp 30"
    std::string in_short() const {
        std::string all;
        for (const auto* notes : {&heard_, &changed_})
            for (const Note& one : *notes) all += (all.empty() ? "" : ", ") + one.what + one.last;
        return all.empty() ? "nothing" : all;
    }

  private:
    struct Note {
        std::string what;
        std::vector<std::string> when = {};  // "30 at 16"
        std::string last = "";
    };
    std::vector<double> before_;
    std::vector<Note> heard_, changed_;
    int frame_ = 0;

    void add(std::vector<Note>& notes, const std::string& what, const std::string& value) const {
        auto at = std::ranges::find(notes, what, &Note::what);
        if (at == notes.end()) at = notes.insert(notes.end(), {what});
        at->last = value.empty() ? "" : ' ' + value;
        at->when.push_back((value.empty() ? "" : value + " at ") + std::to_string(frame_));
    }
    static std::string list(const std::vector<Note>& notes) {
        std::string all;
        for (const Note& one : notes) {
            constexpr std::size_t most = 6;  // of more than that only the first and the last are told
            const std::size_t count = one.when.size();
            all += (all.empty() ? "" : "; ") + one.what + (one.last.empty() ? " at " : " ");
            for (std::size_t i = 0; i < count; ++i)
                if (count <= most || i < 3 || i == count - 1) all += (i ? ", " : "") + one.when[i];
            if (count > most) all += " (" + std::to_string(count) + " times)";
        }
        return all.empty() ? "" : all + '\n';
    }
};

// What is painted over many frames: a line for each picture or word, with how often it was painted, and the first and
// the last place where it was.
class Film {
  public:
    std::set<std::string> known;  // names of pictures that are left out

    void look(const std::string& sketch) {
        std::istringstream in(sketch);
        const std::size_t before = seen_.size();
        for (std::string line; std::getline(in, line);) {
            const std::string name = name_of(line);
            if (is_fighter(name))
                for (std::size_t fresh = before; fresh < seen_.size(); ++fresh) ++seen_[fresh].behind;
            if (known.contains(name)) continue;
            auto at = std::ranges::find(seen_, name, &Seen::name);
            if (at == seen_.end()) at = seen_.insert(at, {name, rest_of(line)});
            at->last = rest_of(line);
            ++at->times;
        }
    }
    std::string told() const {
        std::string all;
        for (const Seen& one : seen_) {
            all += one.name + " for " + std::to_string(one.times) + ':' + one.first;
            if (one.last != one.first) all += " ->" + one.last;
            if (one.behind) all += ", behind " + std::to_string(one.behind);
            all += '\n';
        }
        return all;
    }
    void know(const std::string& sketch) {
        std::istringstream in(sketch);
        for (std::string line; std::getline(in, line);) known.insert(name_of(line));
    }
    Film without_what_it_saw() const {
        Film fresh;
        fresh.known = known;
        for (const Seen& one : seen_) fresh.known.insert(one.name);
        return fresh;
    }

  private:
    struct Seen {
        std::string name, first, last = "";
        int times = 0, behind = 0;  // behind: how many fighters were painted over it at first
    };
    std::vector<Seen> seen_;

    static bool is_fighter(const std::string& name) {
        const auto is = [&](const Instance* it) { return it && it->sprite && it->sprite.text() == name; };
        return std::ranges::any_of(battle.foes, [&](const Foe& foe) { return is(foe.it.get()); }) ||
               std::ranges::any_of(battle.party, [&](const Fighter& one) { return is(one.actor.get()); });
    }
    // A number is known by its place, everything else by what it is.
    static bool is_number(const std::string& line) { return line[0] == '\'' && line[1] >= '0' && line[1] <= '9'; }
    static std::size_t end_of_name(const std::string& line) {
        return line[0] == '\'' ? line.find("' at ") + 1 : line.find(line.starts_with("box") ? " at " : " ");
    }
    static std::string name_of(const std::string& line) {
        return is_number(line) ? "number" + line.substr(end_of_name(line)) : line.substr(0, end_of_name(line));
    }
    static std::string rest_of(const std::string& line) {
        return is_number(line) ? ' ' + line.substr(0, end_of_name(line)) : line.substr(end_of_name(line));
    }
};

// Adds situations without the lines that an earlier one of the same chapter has told.
struct Chapter {
    Recording& all;
    std::string name;
    std::map<std::string, std::string> told = {};  // lines and whole situations, with where they were told first

    void add(const std::string& when, const std::string& how) {
        const auto same = told.find(how);
        if (same != told.end()) return all.add(name + when, "as " + same->second);
        const std::string first = when.empty() ? "at first" : when.substr(when.find_first_not_of(" ,"));
        std::istringstream in(how);
        std::string news;
        for (std::string line; std::getline(in, line);)
            if (told.try_emplace(line, first).second) news += line + '\n';
        told.try_emplace(how, first);
        all.add(name + when, news.empty() ? "nothing new" : news);
    }
};

inline void draw_deeds(Painter& paint) {  // of the HUD only what belongs to what a member does
    draw_action_box(paint);
    draw_action(paint);
    draw_combo(paint);
}

constexpr State acts(Who who) { return who == her ? State::act : State::act_2; }

// A fight in which both members know all skills at this level. Their numbers differ, so that one sees whose are used.
struct Arena : Battlefield {
    Film plain;

    explicit Arena(int level = 1, int enemies = 3, int id = foes::hyperbee) {
        game.dereze_here = true;
        game.story = 130;
        for (auto& list : game.skill_level) list.fill(level);
        start_battle({.enemies = {id, enemies > 1 ? id : 0, enemies > 2 ? id : 0}});
        for (int i = 0; i < 400 && battle.state != State::command; ++i) step(0);
        game.party[her] = {
            .level = 12, .hp_max = 700, .hp = 400, .sp_max = 300, .sp = 150, .shields_max = 9, .shields = 3};
        game.party[him] = {
            .level = 14, .hp_max = 800, .hp = 450, .sp_max = 320, .sp = 160, .shields_max = 8, .shields = 4};
        for (std::size_t slot = 0; slot < 3; ++slot)
            if (battle.foes[slot].id) battle.foes[slot].hp = 5000 + 100.0 * static_cast<double>(slot);
        game.combo_meter = 20;
        flag(flags::his_meter) = 30;
        for (int i = 0; i < 60; ++i) step(0);
        later.draw_battle = draw_deeds;
        plain.know(Sketch::in_room() + Sketch::screen());
        for (const char* common : {"spr_battle_hud_skill_backdrop", "spr_battle_hud_skills_active",
                                   "spr_tavi_combo_skill_art", "spr_effect_smoke"})
            plain.known.insert(common);
        rng.seed(1);
    }
    ~Arena() { later.draw_battle = drawing_; }
    Arena(const Arena&) = delete;
    Arena& operator=(const Arena&) = delete;

    void show_all_of_the_hud() const { later.draw_battle = drawing_; }
    // Lets this member act at once. It begins in an even frame, since `commands` taps in every other one.
    static void turn(Who who, State state) {
        if (frames_run() % 2) step(0);
        battle.state = who == her ? State::command : State::command_2;
        if (state != acts(who)) battle.state = acts(who);  // a follow-up comes after an action
        battle.go(state);
    }
    // Plays until the state is over; `film`: looks at every fourth frame.
    static std::string play(const Player& player, Film* film = nullptr, int most = 3000) {
        Diary diary;
        const State state = battle.state;
        for (int i = 1; battle.state == state && i <= most; ++i) {
            step(player());
            diary.note();
            if (film && i % 4 == 0) film->look(Sketch::in_room() + (i % 12 == 0 ? Sketch::screen() : ""));
        }
        return diary.told() + (battle.state == state ? diary.length() : "") + (film ? film->told() : "");
    }

  private:
    void (*drawing_)(Painter&) = later.draw_battle;
};

// Waits for 60 frames in each prompt, then presses just anything, but slowly.
inline unsigned late() {
    if (hint.shown) return tap(bit(Button::a));
    const Prompt* prompt = battle.turn.prompt;
    return !prompt || prompt->frame == 0                 ? commands()
           : prompt->frame > 60 && frames_run() % 8 == 0 ? bit(Button::a) | bit(Button::down)
                                                         : 0;
}
