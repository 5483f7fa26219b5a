#include "battle/engine/battle.h"
#include "core/flags.h"
#include "core/people.h"
#include "core/quest_steps.h"
#include "core/state.h"
#include "core/texts.h"
#include "core/tiers.h"
#include "dialogue/portraits.h"
#include "items/items.h"
#include "recorded.h"
#include "scenery.h"
#include "scenes/actors.h"
#include "scenes/answers.h"
#include "scenes/light.h"
#include "scenes/overlays.h"
#include "story/star_trophy.h"

// Every scene of the story as it is played: what is said, heard and changed, how long nobody speaks, and who stands
// where with which look.
namespace {
constexpr int longest_scene = 25000;  // frames

// What an instance paints beside its plain picture, in px from its place.
class Portrayal : Painter {
  public:
    static std::string of(const Instance& it) {
        static Portrayal painter;
        painter.all_ = "";
        painter.it_ = &it;
        it.draw(painter);
        return painter.all_;
    }

  private:
    std::string all_;
    const Instance* it_ = nullptr;

    void add(const std::string& what, double x, double y, const Look& how) {
        if (how.alpha <= 0 || how.xscale == 0 || how.yscale == 0) return;
        all_ += " + " + what + " by " + brief(x - it_->x) + ' ' + brief(y - it_->y);
        if (how.xscale != 1 || how.yscale != 1) all_ += " x" + brief(how.xscale) + ' ' + brief(how.yscale);
        if (how.alpha < 1) all_ += " alpha " + brief(how.alpha);
        if (how.add) all_ += " light";
    }
    void sprite(Sprite look, double, double x, double y, const Look& how) override {
        const bool plain = look == it_->sprite && x == it_->x && y == it_->y && how.alpha == it_->alpha;
        if (look && !plain && look != "spr_npc_shadow") add(look.text(), x, y, how);
    }
    void part(Sprite look, double, Box, double x, double y, const Look& how) override { add(look.text(), x, y, how); }
    void rectangle(double x, double y, double width, double height, std::uint32_t ink, double alpha) override {
        add("box " + brief(width) + ' ' + brief(height), x, y, {.alpha = alpha, .tint = ink});
    }
    void text(std::string_view, double, double, const TextLook&) override {}
};

// Tells a scene while it plays. "spr_zorar_up~0.5" is a picture that moves at half its speed, "spr_zorar_up 2" stands
// still and shows its third frame.
class Chronicle {
  public:
    bool asked = false, fought = false;

    Chronicle() {
        look(silence);
        all_ = "";
        after_each_frame = [this] { frame(); };
    }
    std::string told() {
        tell();
        look(talk_begins);
        return all_;
    }

  private:
    struct Seen {
        Sprite sprite;
        double frame = 0, rate = 0, alpha = 1, xscale = 1, yscale = 1, angle = 0, above = 0;
        std::uint32_t tint = 0xffffff;
        std::string more;
        bool operator==(const Seen&) const = default;
    };
    struct Known {
        Seen how;
        Vec at;
        std::string who;
        bool sign = false;
    };
    using Slot = std::pair<std::uint32_t, std::uint32_t>;

    static constexpr int wants_to_save = 120005;
    static constexpr Kind shakes = "obj_battle_screenshake";
    static constexpr Kind signs[] = {"obj_exclamation", "obj_dotdotdot", "obj_smile", shakes};
    Witness witness_;
    std::function<void()> witness_looks_ = after_each_frame;
    std::map<Slot, Known> known_;
    RoomName room_;
    std::string all_, screen_, light_, music_, view_;
    int silent_ = 0, unseen_ = 0, signs_ = 0, shaking_ = 0, fight_ = 0;
    bool talks_ = false, told_ = false;  // told_: the fight that runs is written down

    void tell() {
        const std::string now = witness_.told();
        if (now == "nothing") return;
        all_ += (talks_ ? "" : "after " + std::to_string(silent_) + ": ") + now + '\n';
        if (!talks_) silent_ = 0;
    }

    static Seen seen(const Instance& it) {
        Seen how;
        if (!it.visible || !it.sprite || it.alpha <= 0 || it.xscale == 0) return how;
        how.sprite = it.sprite;
        if (it.is("obj_shadow") || it.kind().text().starts_with("prop_")) return how;
        how.above = std::round(-it.depth - it.y);
        how.rate = it.rate;
        how.alpha = it.alpha;
        how.tint = it.tint;
        how.xscale = it.xscale;
        how.yscale = it.yscale;
        how.angle = it.angle;
        if (it.rate == 0) how.frame = std::floor(it.frame);
        if (!info(it.sprite).stands && !covers(it) && !dynamic_cast<const Answerer*>(&it)) how.more = Portrayal::of(it);
        return how;
    }
    static std::string words(const Seen& its, const Instance& it) {
        std::string how;
        if (info(it.sprite).frames > 1) {
            if (its.rate != 0) how += '~' + (its.rate == 1 ? "" : brief(its.rate));
            if (its.frame >= 1) how += ' ' + brief(its.frame);
        }
        how += " at " + brief(it.x) + ' ' + brief(it.y);
        if (its.xscale != 1 || its.yscale != 1) how += " x" + brief(its.xscale) + ' ' + brief(its.yscale);
        if (its.angle != 0) how += " turned " + brief(its.angle);
        if (its.alpha < 1) how += " alpha " + brief(its.alpha);
        if (its.tint != 0xffffff) how += " tint " + std::to_string(its.tint);
        if (std::fabs(its.above) > 1 && !is_sign(it)) how += " depth " + brief(it.depth);
        return how + its.more;
    }
    static bool is_sign(const Instance& it) {  // a bubble over a head, which vanishes by itself
        return std::ranges::any_of(signs, [&](Kind one) { return it.is(one); });
    }
    std::string surroundings() {  // the light, the music and the place of the view, if they are others than before
        std::string now = ", " + text_of(room_light()), all;
        if (now != light_) all += light_ = now;
        const int shaking = count(shakes);
        if (shaking > std::exchange(shaking_, shaking)) all += ", shakes";
        now = ", music";
        for (const SoundName tune : tunes_playing()) now += ' ' + tune.text();
        if (exists("obj_music_hush")) now += " unheard";
        if (now != music_) all += music_ = now;
        now = ", view " + brief(std::round(view.x)) + ' ' + brief(std::round(view.y));
        if (now != view_) all += view_ = now;
        return all;
    }
    static bool covers(const Instance& it) { return dynamic_cast<const Cover*>(&it) != nullptr; }
    static bool in_view(const Instance& it) {
        return covers(it) || (std::fabs(it.x - view.x - 160) < 190 && std::fabs(it.y - view.y - 100) < 120);
    }
    static bool overlay(const Instance& it) {
        const auto named = [&](const char* part) { return it.kind().text().find(part) != std::string::npos; };
        constexpr double sky = 10000;
        return it.depth > sky || it.is("obj_textbox") || named("_warning") || named("_mondral");
    }
    // While nobody speaks, whoever only walks is left out. When a talk begins, places count, too. As its pages turn,
    // only figures are looked at.
    enum Moment { silence, talk_begins, page_turns };
    void look(Moment when) {
        const bool elsewhere = std::exchange(room_, room()) != room();
        std::map<std::string, std::vector<std::string>> changed;  // by type and picture
        std::map<Slot, Known> now;
        for (const Handle one : everything()) {
            if (overlay(*one) || (when == page_turns && !info(one->sprite).stands)) continue;
            const Slot slot{one.slot, one.generation};
            Known its{seen(*one), {one->x, one->y}, one->kind().text(), is_sign(*one)};
            const auto old = known_.find(slot);
            const bool known = old != known_.end();
            if (known && dynamic_cast<Answerer*>(&*one) && its.how.sprite && old->second.how.sprite)
                its.how = old->second.how;  // people look at who passes by
            const bool moved = known && length(its.at - old->second.at) > 0.5 && !one->is("obj_shadow");
            const bool other = known ? its.how != old->second.how || (when == talk_begins && moved)
                                     : !elsewhere || dynamic_cast<Figure*>(&*one);
            if (!other && known) its.at = old->second.at;
            now[slot] = its;
            if (!other || !(in_view(*one) || (known && !its.how.sprite))) continue;
            if (its.how.sprite)
                changed[its.who + ' ' + its.how.sprite.text()].push_back(one->is("obj_shadow") ? ""
                                                                                               : words(its.how, *one));
            else if (known && old->second.how.sprite)
                changed[its.who + " hidden"].push_back("");
        }
        if (when == page_turns) now.insert(known_.begin(), known_.end());
        std::vector<std::string> gone;
        for (const auto& [slot, was] : known_)
            if (was.how.sprite && !now.contains(slot) && !was.sign) gone.push_back("gone " + was.who);
        constexpr std::size_t all_of_room = 12;  // the room was entered anew
        if (!elsewhere && gone.size() < all_of_room)
            for (const std::string& one : gone) changed[one].push_back("");
        known_ = now;

        std::string line = when == page_turns ? "" : surroundings();
        for (const auto& [who, hows] : changed) {
            constexpr std::size_t crowd = 4;  // of so many, such as sparks, only the number is told
            if (hows.size() >= crowd || who.starts_with("obj_particle "))
                line += ", " + std::to_string(hows.size()) + ' ' + who;
            else
                for (const std::string& how : hows) line += ", " + who + how;
        }
        if (!line.empty()) {
            if (talks_) tell();
            all_ += "  " + line.substr(2) + '\n';
        }
        if (when != page_turns) look_over_all();
        unseen_ = 0;
    }
    void look_over_all() {  // what is painted over the room, without the text box
        if (text_box) text_box->visible = false;
        const std::string screen = Sketch::screen();
        if (text_box) text_box->visible = true;
        std::vector<std::string> over = lines_of(Sketch::news(std::exchange(screen_, screen), screen));
        std::erase_if(over, [](const std::string& line) {
            return line.find("location_banner") != line.npos || line.starts_with("spr_dot ");
        });
        if (!over.empty()) all_ += "  over all: " + listed(over) + '\n';
    }
    void tell_fight() {
        told_ = true;
        const BattlePlan& plan = battle.fight.plan;
        all_ += "fight:";
        for (const Foe& foe : battle.foes) all_ += ' ' + std::to_string(foe.id);
        const auto add = [&](const char* what, double value) {
            if (value != 0) all_ += std::string(", ") + what + ' ' + brief(value);
        };
        add("boss", static_cast<int>(plan.boss));
        add("rounds", plan.rounds);
        add("in place", plan.in_place);
        add("armour", plan.plot_armour);
        add("until a combo", plan.until_combo);
        add("allies", plan.allies);
        add("run", plan.run.x);
        add("run down", plan.run.y);
        for (const SoundName tune : tunes_playing()) all_ += ", " + tune.text();
        all_ += layer_shown("Overlay_Battle") ? ", overlay" : "";
        all_ += " at " + brief(view.x) + ' ' + brief(view.y) + '\n';
    }
    void frame() {
        if (in_battle()) {
            if (fight_++ == 0) tell();
            if (!told_ && battle.state == State::command) tell_fight();
            fought = true;
            return;
        }
        if (std::exchange(fight_, 0) > 0) {
            all_ += "won\n";
            told_ = false;
            witness_.told();  // what a fight pays is written down elsewhere
        }
        if (talking() != talks_) {
            tell();
            talks_ = talking();
            if (talks_) look(talk_begins);
        }
        witness_looks_();
        if (talks_) {
            if (text_box->turned()) look(page_turns);  // people turn and start while others speak
            asked |= text_box->asks() && text_box->pages[0].text != wants_to_save;
            return;
        }
        ++silent_;
        if (std::ranges::any_of(sounds_begun(), [](SoundName one) { return info(one).group != SoundGroup::voice; }))
            tell();
        int now = 0;
        for (const Kind one : signs) now += count(one);
        if (std::exchange(signs_, now) < now || ++unseen_ == 60) look(silence);
    }
};

// Plays a scene; again with the other answer, if it asks something; again at each difficulty, if there is a fight.
template <class Begin>
void record(RecordedFile& all, const std::string& what, Begin&& begin) {
    bool asked = false, fought = false;
    const auto play = [&](int answer, int tier) {
        Scenery here;
        here.answer = answer;
        here.set("flag." + std::to_string(flags::difficulty), std::to_string(tier));
        begin(here);
        Chronicle told;
        here.frames(2);
        here.play(brisk, longest_scene);
        asked |= told.asked;
        fought |= told.fought;
        return told.told();
    };
    const std::string usual = play(0, tiers::base);
    all.add(what, usual);
    if (asked) all.add(what + ", other answer", Sketch::news(usual, play(1, tiers::base)));
    if (fought)
        for (const int tier : {tiers::ex, tiers::zx})
            all.add(what + ", tier " + std::to_string(tier), Sketch::news(usual, play(0, tier)));
}
std::string in(RoomName there, const Condition& when) {
    return " in " + there.text() + (when.story.any() ? "" : " at story " + brief(when.story.inside()));
}
// All scenes that begin in this part of the story; beside_the_story: those that may begin at any time.
constexpr Range beside_the_story = up_to(-1);
void play_all(const std::string& file, const Range& part) {
    RecordedFile all(file);
    const auto belongs = [&](const Condition& when) { return part.has(when.story.low); };
    for (const Trigger& rule : triggers()) {
        if (!scene(rule.scene) || !belongs(rule.when)) continue;
        const RoomName there = rule.when.rooms.empty() ? RoomName("rm_15_vss_floor_1") : *rule.when.rooms.begin();
        record(all, "scene " + std::to_string(rule.scene) + in(there, rule.when),
               [&](Scenery& here) { here.stand_at(there, arrival(there, rule.when), rule.when); });
    }
    auto placed = by_name(placed_scenes());
    std::ranges::stable_sort(placed, {}, [](const PlacedScene* one) { return time_of(*one).story.low; });
    for (const PlacedScene* one : placed) {
        Vec place;
        const Condition when = time_of(*one);
        const RoomName there = home_of(one->kind, &place);
        // Those that are called play in the scenes that call them.
        if (!there || !belongs(when) || one->begins == Begins::when_called) continue;
        record(all, one->kind.text() + in(there, when), [&](Scenery& here) { here.stand_at(there, place, when); });
    }
}
}

TEST(Recorded, StoryBegins) { play_all("story_begins", {0, 59}); }
TEST(Recorded, StoryGoesOn) { play_all("story_goes_on", {60, 119}); }
TEST(Recorded, StoryEnds) { play_all("story_ends", from(120)); }
TEST(Recorded, SideStories) { play_all("side_stories", beside_the_story); }

// Whom the heroine can ask, apart from those who live in the towns: three times in a row, with both answers.
TEST(Recorded, StoryPeople) {
    RecordedFile all("story_people");
    struct Asked {
        Kind who;
        Condition when;
        int panels = 0, coils = 0;
    };
    constexpr Kind mett = "obj_mett", dizo = "obj_npc_vivizavaru_9";
    const Asked people[] = {
        {mett, {.story = story::wreck_in_sight}},
        {mett, {.story = story::wreck_seen}},
        {mett, {.story = story::moleculoid_beaten}},
        {mett, {.story = story::ship_mended, .flags = {{flags::parts_brought, 1}}}},
        {dizo, {.story = story::core_stolen}},
        {dizo, {.story = story::moleculoid_beaten}},
        {dizo, {.story = story::storage_key_given}, 7},
        {dizo, {.story = story::storage_key_given}, 8},
        {dizo, {.story = story::storage_key_given}, 9},
        {dizo, {.story = story::storage_key_given}, 10},
        {dizo, {.story = story::storage_key_given}, 10, 1},
        {"zivu_beach_rematch", {.story = story::the_end, .flags = {{flags::beach, beach_steps::over}}}},
        {"obj_melody_beach_scene_6", {.story = story::the_end, .flags = {{flags::beach, beach_steps::over}}}},
        {"obj_magnesia_1", {.story = story::the_end, .flags = {{flags::trail, trail_steps::over}}}},
        {"obj_invasion_interact", {.story = story::asleep}},
        {"obj_invasion_interact", {.story = story::invasion}},
        {"obj_npc_support_1", {.story = story::crash_seen}},
        {"obj_npc_support_2", {.story = story::crash_seen}},
    };
    for (const Asked& one : people)
        for (const int answer : {0, 1}) {
            Vec place{400, 300};
            RoomName there = "rm_vivizavaru_main";
            for (const RoomName room : RoomName::all())
                for (const Placed& it : map_of(room).placed)
                    if (it.kind == one.who) there = room, place = {it.x, it.y};
            Scenery here;
            here.answer = answer;
            here.stand_at(there, place + Vec{0, 24}, one.when);
            game.moon_panels = one.panels;
            stock(items::coil) = one.coils;
            if (!exists(one.who)) create(one.who, place.x, place.y);
            const std::string what = one.who.text() + in(there, one.when) + ", panels " + std::to_string(one.panels);
            for (int time = 1; time <= 3; ++time) {
                Handle who = *first(one.who);
                if (one.who == "obj_magnesia_1") who = *first("obj_npc_interact_boundary");
                if (!who.as<Answerer>()) break;
                Chronicle told;
                who.as<Answerer>()->answer();
                if (text_box) after_each_frame();  // sees the first page
                here.play(brisk, longest_scene);
                if (answer == 0 || told.asked)
                    all.add(what + ", answer " + std::to_string(answer) + ", time " + std::to_string(time),
                            told.told());
                if (told.fought && time == 2) break;
            }
        }
}

// Scenes that need more than a part of the story: each relay that burns again, and the cup for a full codex.
TEST(Recorded, StoryRelays) {
    RecordedFile all("story_relays");
    for (int relays = 1; relays <= 4; ++relays)
        record(all, std::to_string(relays) + " relays", [&](Scenery& here) {
            here.stand_at("rm_24_copernicus", {816, 325}, {.story = story::relays_to_repair});
            for (int relay = 0; relay < relays; ++relay) flag(flags::first_relay + relay) = 1;
        });
    record(all, "the star", [](Scenery& here) {
        here.stand_at("rm_15_vss_floor_1", {784, 300}, {});
        award_star();
    });
}

TEST(Recorded, StoryPortraits) {
    RecordedFile all("story_portraits");
    std::map<std::string, std::string> known;
    for (const Sprite face : Sprite::all()) {
        const Portrait its = about(face);
        const bool townsperson = std::ranges::any_of(people(), [&](const Person& one) { return one.portrait == face; });
        if (its.figure.empty() && (townsperson || its.plate == no_plate)) continue;
        known[face.text()] = (its.name ? text(its.name) : "nobody") + ", plate " + std::to_string(its.plate) +
                             ", voice " + brief(its.voice) + ", group " + std::to_string(its.group) + ", figure " +
                             std::string(its.figure) + (its.base ? ", over " + its.base.text() : "");
    }
    for (const auto& [face, how] : known) all.add(face, how);
}
