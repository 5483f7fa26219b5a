#pragma once
#include <algorithm>
#include <array>
#include <functional>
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
#include "core/audio.h"
#include "core/flags.h"
#include "core/hints.h"
#include "core/later.h"
#include "items/items.h"
#include "overworld/heroine.h"
#include "recorded.h"

// What the recordings of battles share: battles to play in, and what tells of them.

// ---- what changes

// All values of a battle that a player notices sooner or later.
inline Values values_of_battle() {
    Values all;
    const Fight& fight = battle.fight;
    const Round& round = battle.round;
    for (const Who who : {her, him}) {
        const OfRound& now = round.of[who];
        const OfFight& of = fight.of[who];
        all.whose = who == her ? "her " : "his ";
        const Instance& figure = battle.party[who].body();
        all.add("figure", figure.visible && figure.alpha > 0);
        all.add("power", now.power);
        all.add("cake bonus", now.bonus);
        all.add("wild card", now.wild_card);
        all.add("untouchable", now.untouchable);
        all.add("revived", now.revived);
        all.add("doubled", now.doubled);
        all.add("bonus", of.bonus);
        all.add("barrier", static_cast<int>(of.barrier));
        all.add("lock-on", of.lock_on);
        all.add("row", now.row);
        all.add("cursor", of.skill);
        all.add_all("follow-up ", of.armed);
        all.add_all("seal ", of.sealed);
    }
    for (std::size_t slot = 0; slot < 3; ++slot) {
        static constexpr const char* names[] = {"middle ", "left ", "right "};
        all.whose = names[slot];
        all.add("hp", battle.foes[slot].hp);
        all.add("burning", battle.foes[slot].burning);
        all.add("drenched", battle.foes[slot].drenched);
        all.add("power", round.foe[slot].power);
        all.add("stunned", round.foe[slot].stunned);
    }
    all.whose = "";
    all.add("combo", round.combo);
    all.add("item used", round.item_used);
    all.add("no support", round.no_support);
    all.add("evades", round.evades);
    all.add("reflex", round.reflex);
    all.add("splash", round.splash);
    all.add("echo", fight.echo);
    all.add("vortex", fight.vortex);
    all.add("excalibur", fight.excalibur);
    all.add("regrowth", fight.regrowth);
    all.add("crimson", fight.crimson);
    all.add("vital", fight.vital);
    all.add("hits taken", fight.hits_taken);
    all.add("exp won", fight.exp);
    all.add("byte boost", fight.bytes.amount);
    all.add("byte boosts", fight.bytes.count);
    all.add("exp boost", fight.exp_boost.amount);
    all.add("exp boosts", fight.exp_boost.count);
    all.add("astrotech boost", fight.astrotech.amount);
    all.add("astrotech boosts", fight.astrotech.count);
    all.add("combos", fight.combos_used);
    all.add("total", fight.total.amount);
    const Words& words = battle.turn.words;
    all.add("'critical'", words.critical);
    all.add("'stun'", words.stun);
    all.add("'burn'", words.burn);
    all.add("'drench'", words.drench);
    all.add("hits", words.hits);
    all.add("factor", words.factor);
    const Menus& menu = fight.menu;
    all.add("item", menu.item);
    all.add("answer", menu.answer);
    all.add("step", static_cast<int>(menu.step));
    all.add("receiver", menu.receiver);
    all.add("abilities", menu.abilities);
    all.add("card", menu.card);
    all.add("held", menu.held);
    all.add("locking", menu.locking);
    all.add("locked", menu.locked);
    all.add("lock rounds", menu.lock_rounds);
    all.add("reload", menu.reload);
    all.add("picking", menu.picking_combo);
    all.add_all("pick ", menu.picks);
    all.add("state", static_cast<int>(battle.state) / 10.0);
    all.add("hint", hint.shown ? hint.page : -1);
    return all;
}
// What happens while `plays` runs, to the battle and to the game; `aloud`: with sounds and words.
inline std::string changes(const std::function<void()>& plays, bool aloud = true) {
    Changes changed(values_of_battle);
    Witness witness;
    if (!aloud) after_each_frame = nullptr;
    plays();
    const std::string fight = changed.text(), rest = witness.told();
    return fight.empty() ? rest : rest == "nothing" ? fight : fight + "; " + rest;
}

// Tells of each sound in which frames it is heard, and of each value in which frames it changes.
class Timetable {
  public:
    void note() {
        ++frame_;
        for (const SoundName one : sounds_begun()) add(heard_, std::string(one.text()), "");
        for (Changes* values : {&battle_, &game_})
            for (const Value& one : values->now()) add(changed_, one.name(), brief(one.value));
    }
    // "bva_gunsaber at 2; snd_darkshot at 16, 84", then "her meter 30 at 16, 40 at 84; state 10.5 at 94"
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
    Changes battle_{values_of_battle}, game_{values_of_game};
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

// ---- what is seen

// What is painted over many frames: a line for each picture or word, with how often it was painted, and the first and
// the last place where it was.
class Film {
  public:
    std::set<std::string> known;  // names of pictures that are left out

    void look(const std::string& sketch) {
        const std::size_t before = seen_.size();
        for (const std::string& line : lines_of(sketch)) {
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
        for (const std::string& line : lines_of(sketch)) known.insert(name_of(line));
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
    RecordedFile& all;
    std::string name;
    std::map<std::string, std::string> told = {};  // lines and whole situations, with where they were told first

    void add(const std::string& when, const std::string& how) {
        const auto same = told.find(how);
        if (same != told.end()) return all.add(name + when, "as " + same->second);
        const std::string first = when.empty() ? "at first" : when.substr(when.find_first_not_of(" ,"));
        std::string news;
        for (const std::string& line : lines_of(how))
            if (told.try_emplace(line, first).second) news += line + '\n';
        told.try_emplace(how, first);
        all.add(name + when, news.empty() ? "nothing new" : news);
    }
};

inline std::string panel_numbers(unsigned set) {
    std::string all;
    for (int panel = 1; panel <= 9; ++panel)
        if (set & panel_bit(panel)) all += std::to_string(panel);
    return set == everywhere ? "all" : all.empty() ? "none" : all;
}

// Tells what one sees and hears in a battle from now on: things that appear and vanish, sounds, marked panels, what can
// hurt, HP that are lost, where the fighters stand and what they show. "4x 120 at 190 106" is an average of the frames
// and places of four things. The second one counts twice in it, the third one three times, so that their order matters.
class Spectator {
  public:
    // `sees`: also tells what is painted without being the sprite of an instance. That takes longer.
    explicit Spectator(bool sees = true) : sees_(sees) {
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
            struct Field {
                const char* name;
                double usual = 0;
            };
            static constexpr Field fields[] = {{" "},        {" at "},       {" "},         {" depth "}, {" x", 1},
                                               {" y", 1},    {" alpha ", 1}, {" rate ", 1}, {" speed "}, {" falls "},
                                               {" turned "}, {" on "},       {" "}};
            std::string all = count > 1 ? std::to_string(count) + "x" : "";
            for (std::size_t i = 0; i < sum.size(); ++i)
                if (const std::string value = brief(2 * sum[i] / count / (count + 1)); value != brief(fields[i].usual))
                    all += fields[i].name + value;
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
        for (const std::string& line : lines_of(Sketch::in_room())) {
            const std::string sprite = line.substr(0, line.find(' '));
            painted_.insert(sprite);
            const bool number = line[0] == '\'' && std::isdigit(line[1]);
            if (!sprites_.insert(sprite).second || !tells || number || sprite.starts_with("prop_")) continue;
            std::string& words = row("painted").words;
            words += (words.empty() ? "" : ", ") + std::to_string(frame_) + ' ' + line;
        }
    }
};

// ---- battles

// Everything that the party can have: skills, cards, items.
inline void well_equipped() {
    for (auto& list : game.skill_level) list.fill(3);
    for (SupportSkill& one : game.support) one = {.owned = true, .equipped = true, .level = 1};
    for (int cell = 0; cell < first_equipment; ++cell) stock(cell) = 5;
    for (Member& one : game.party) one.sp = 50;
}
// Begins battles in the middle, always from the same state of the game.
struct Fights {
    Battlefield field;
    Game before = game;

    Fights() {
        for (Member& one : before.party) one.hp = one.hp_max = 1e4;
        before.flag[flags::play_minutes] = before.flag[flags::play_hours] = 0;
        before.flag[flags::beach] = 99;  // no scene begins when the story is over
    }
    ~Fights() { stop(); }
    static void stop() {
        const Turn finished = std::exchange(battle.turn, {});
        battle = {};
        hint = {};
    }
    void reset(RoomName room = "rm_10_phantom_realm_1") {
        stop();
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

inline void draw_deeds(Painter& paint) {  // of the HUD only what belongs to what a member does
    draw_action_box(paint);
    draw_action(paint);
    draw_combo(paint);
}

inline void panels_arrive() {  // where they belong in this state
    for (int i = 0; i < 60; ++i) slide_panels();
}

constexpr State acts(Who who) { return who == her ? State::act : State::act_2; }

// A fight in which both members know all skills at this level. Their numbers differ, so that one sees whose are used.
struct Training : Battlefield {
    Film plain;

    explicit Training(int level = 1, int enemies = 3, int id = foes::hyperbee) {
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
    ~Training() { later.draw_battle = drawing_; }
    Training(const Training&) = delete;
    Training& operator=(const Training&) = delete;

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
        Timetable times;
        const State state = battle.state;
        for (int i = 1; battle.state == state && i <= most; ++i) {
            step(player());
            times.note();
            if (film && i % 4 == 0) film->look(Sketch::in_room() + (i % 12 == 0 ? Sketch::screen() : ""));
        }
        return times.told() + (battle.state == state ? times.length() : "") + (film ? film->told() : "");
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
