#include "core/chapters.h"
#include "core/flags.h"
#include "core/state.h"
#include "doors/gate.h"
#include "painting/room_light.h"
#include "recorded_visit.h"
#include "scenes/light.h"

// Each room, each way out of it, and what the heroine sees and hears there.
namespace {
// What one thing does at all points of the story, as "0-59, 71-144: that".
class Course {
  public:
    void add(int story, const std::string& how) {
        auto at = std::ranges::find(list_, how, &Stretch::how);
        if (at == list_.end()) at = list_.insert(list_.end(), {how, {}});
        if (at->when.empty() || at->when.back().second != last_ || last_how_ != how)
            at->when.emplace_back(story, story);
        else
            at->when.back().second = story;
        last_ = story;
        last_how_ = how;
    }
    bool always(const std::string& how) const { return list_.size() == 1 && list_.front().how == how; }
    void write(RecordedFile& out, const std::string& what) const {
        for (const Stretch& one : list_) {
            std::string when;
            for (const auto& [from, to] : one.when)
                when +=
                    (when.empty() ? "" : ", ") + std::to_string(from) + (to == from ? "" : '-' + std::to_string(to));
            out.add(when == "0-144" ? what : what + " at story " + when, one.how);
        }
    }

  private:
    struct Stretch {
        std::string how;
        std::vector<std::pair<int, int>> when;
    };
    std::vector<Stretch> list_;
    int last_ = -1;
    std::string last_how_;
};
std::string spot(const Instance& it) { return brief(it.x) + ' ' + brief(it.y); }
std::string look(const Instance* it) {  // the last word of the picture's name says which way somebody looks
    if (!it) return "away";
    const std::string& name = it->sprite.text();
    return (it->visible ? "" : "hidden ") + name.substr(name.rfind('_') + 1);
}
bool is_shut(Gate& gate) { return gate.rules && gate.rules->shut && gate.rules->shut(gate); }
std::string name_of(const Gate& gate) {
    const std::string& to = gate.words("targetRoom");
    return gate.kind().text() + ' ' + spot(gate) + (to.empty() || to == room().text() ? "" : " to " + to);
}
std::vector<Gate*> gates_here() {
    std::vector<Gate*> all;
    for (const Handle it : everything())
        if (auto* gate = it.as<Gate>()) all.push_back(gate);
    return all;
}
std::string seen_party() {
    std::string all;
    for (const Instance* one : {static_cast<Instance*>(heroine.get()), static_cast<Instance*>(viriv_follower.get()),
                                static_cast<Instance*>(dereze_follower.get())})
        all += ", " + look(one);
    return all;
}
std::string extras() {  // what only the room's entry can bring or take away
    std::string all;
    for (const Kind kind : {Kind("obj_actor"), Kind("obj_copernicus_dusk"), Kind("obj_fade_in"),
                            Kind("obj_prison_dereze"), Kind("obj_npc_veltrix_16_jetsuit_merchant")})
        if (exists(kind)) all += ", " + kind.text();
    int off = 0;
    for (const Handle it : everything()) off += it->sprite.text().ends_with("_off");
    return off ? all + ", " + std::to_string(off) + " lamps off" : all;
}
// Each single flag that changes the music or a gate in this room.
void each_flag(RecordedFile& out) {
    const std::vector<Gate*> gates = gates_here();
    std::vector<bool> shut(gates.size());
    game.story = story::invasion;  // one more door depends on a flag then
    SoundName tune = room_tune();
    const auto news = [&] {
        std::string all;
        if (const SoundName now = room_tune(); now != tune) all += ", " + (tune = now).text();
        for (std::size_t i = 0; i < gates.size(); ++i)
            if (const bool now = is_shut(*gates[i]); now != shut[i]) {
                all += (now ? ", shuts " : ", opens ") + name_of(*gates[i]);
                shut[i] = now;
            }
        return all;
    };
    news();
    for (int number = 1; number <= last_flag; ++number) {
        for (const int value : {1, 2, 3}) {
            flag(number) = value;
            if (const std::string now = news(); !now.empty())
                out.add("  flag " + std::to_string(number) + " is " + std::to_string(value), now.substr(2));
        }
        flag(number) = 0;
        news();
    }
}
}

TEST(Recorded, Rooms) {
    RecordedFile all("rooms");
    Visit run;
    Witness witness;
    for (const RoomName where : rooms_to_visit()) {
        const Place& place = place_of(where);
        all.add(where.text(), std::to_string(place.number) + " '" + place.log_name + "' banner " +
                                  std::to_string(place.banner) + ' ' + std::to_string(place.area_banner) + " header " +
                                  std::to_string(place.header) + ' ' + std::to_string(place.name) + " heart " +
                                  std::to_string(static_cast<int>(place.heart)) + (place.indoor ? " indoor" : ""));
        Course events, tune, light;
        std::vector<std::pair<std::string, Course>> gates;
        for (int story = 0; story <= 144; ++story) {
            run.begin(story);
            game.suit_owned = game.suit_on = true;
            witness.told();
            run.enter(where, 100, 100);
            const std::string told_here = witness.told();
            events.add(story, told_here + (game.suit_on ? "; flies" : "; walks") + seen_party() + extras());
            const std::string flying = room_tune().text();
            game.suit_on = false;
            tune.add(story, room_tune().text() + (flying == room_tune().text() ? "" : ", in flight " + flying));
            light.add(story, text_of(room_light()));
            for (Gate* gate : gates_here()) {
                const std::string name = name_of(*gate);
                auto at = std::ranges::find(gates, name, &std::pair<std::string, Course>::first);
                if (at == gates.end()) at = gates.insert(gates.end(), {name, {}});
                at->second.add(story, is_shut(*gate) ? "shut" : "open");
            }
        }
        events.write(all, "  entry");
        tune.write(all, "  music");
        light.write(all, "  light");
        for (const auto& [name, course] : gates)
            if (!course.always("open")) course.write(all, "  " + name);
        each_flag(all);
    }
}

namespace {
struct Way {
    const char* key;
    Vec to;
};
constexpr Way ways[] = {{"UP", {0, -1}}, {"DOWN", {0, 1}}, {"LEFT", {-1, 0}}, {"RIGHT", {1, 0}}};
// Puts the heroine as near to a door as possible without touching it, so that she can walk `way` into it.
bool stands_before(const Instance& door, Vec way) {
    const Box box = box_of(door);
    const Vec middle{(box.left + box.right) / 2, (box.top + box.bottom) / 2};
    for (double away = 1; away < 40; ++away) {
        heroine->x = middle.x - way.x * ((box.right - box.left) / 2 + away);
        heroine->y = middle.y - way.y * ((box.bottom - box.top) / 2 + away);
        if (overlap(*heroine, door)) continue;
        if (blocked(*heroine, heroine->x, heroine->y, "obj_wall_base")) return false;
        heroine->previous_x = heroine->x;
        heroine->previous_y = heroine->y;
        heroine->gather_trail();
        return true;
    }
    return false;
}
// She walks into a door and answers what it asks. Empty: nothing happens.
std::string walks_into(Visit& run, Witness& witness, Handle door, const Way& way, const std::string& answers) {
    const RoomName here = room();
    const auto reacts = [&] { return text_box || room() != here || exists("obj_fade"); };
    if (!door || !stands_before(*door, way.to)) return "";
    look_anew();
    witness.told();
    run.hold(way.key);
    for (int i = 0; i < 50 && !reacts(); ++i) i % 6 == 5 ? run.press("A", 1) : run.frames(1);
    run.release(way.key);
    if (!reacts()) return "";
    std::string left = answers;
    int frames = 0;  // without those of the talks
    for (; frames < 300 && room() == here && (frames < 2 || game.mode != Mode::free); ++frames) {
        if (text_box) left = run.talk(left);
        run.frames(1);
    }
    if (room() != here) run.frames(2);
    return witness.told() + "; after " + std::to_string(frames) + " at " + spot(*heroine) + ' ' + look(heroine.get()) +
           " level " + std::to_string(game.walk_layer) +
           (banner->phase == Banner::idle ? "" : " banner " + brief(banner->frame));
}
// At which points of the story the doors are tried.
struct Time {
    int story;
    std::vector<std::pair<int, int>> flags = {};
    bool done = false, flies = false;
    std::string text() const {
        std::string all = std::to_string(story);
        for (const auto& [number, value] : flags)
            all += " flag " + std::to_string(number) + ' ' + std::to_string(value);
        return all + (done ? " done" : "") + (flies ? " flying" : "");
    }
};
}

TEST(Recorded, Doors) {
    using namespace flags;
    const Time times[] = {{.story = 144, .done = true},
                          {.story = 144, .done = true, .flies = true},
                          {2},
                          {18},
                          {20},
                          {23},
                          {31},
                          {41},
                          {45},
                          {62},
                          {72},
                          {100},
                          {112},
                          {120},
                          {127, {{tower_mission, 1}, {trail, 1}}},
                          {127, {{tower_mission, 2}, {trail, 2}}},
                          {134}};
    RecordedFile all("doors");
    Visit run;
    Witness witness;
    const auto enter = [&](RoomName where, const Time& when) {
        run.begin(when.story);
        if (when.done) all_done();
        for (const auto& [number, value] : when.flags) flag(number) = value;
        game.suit_owned = true;
        game.suit_on = when.flies;
        banner->frame = 0;
        run.enter(where, 100, 100);
        destroy_all("obj_fade_in");  // the scenes at doors wait until the room has faded in
        run.frames(2);
    };
    const auto find = [](const std::string& name) {
        for (Gate* gate : gates_here())
            if (name_of(*gate) == name) return Handle(*gate);
        return Handle();
    };
    for (const RoomName where : rooms_to_visit()) {
        if (place_of(where).header < 0) continue;  // nobody walks there
        std::vector<std::string> names;
        for (const Time& when : times) {
            enter(where, when);
            for (const Gate* gate : gates_here())
                if (const std::string name = name_of(*gate); std::ranges::count(names, name) == 0)
                    if (!gate->is("world_map_exit") || where == "rm_vivizavaru_main") names.push_back(name);
        }
        for (const std::string& name : names) {
            Outcomes outcomes;
            const auto attempt = [&](const Time& when, const Way& way, const std::string& answers) {
                enter(where, when);
                return walks_into(run, witness, find(name), way, answers);
            };
            const Way* usual = nullptr;  // the way on which she gets into it
            for (const Time& when : times)
                for (const Way& way : ways) {
                    if (&when != times && usual && usual != &way) continue;
                    std::string how = attempt(when, way, "1 1");
                    if (how.empty()) continue;
                    if (!usual) usual = &way;
                    const bool asked = how.find('|') != how.npos;
                    if (room() == where) how += "; again " + walks_into(run, witness, find(name), way, "1 1");
                    const bool news =
                        outcomes.add(when.text() + (&when == times ? ' ' + std::string(way.key) : ""), how);
                    if (asked && news)
                        for (const char* answers : {"2 2", "3", "2 1"})
                            outcomes.add(when.text() + " says " + answers, attempt(when, way, answers));
                    if (&when != times) break;
                }
            write(all, where.text() + ' ' + name, outcomes, std::size(times) - 1);
        }
    }
}
