#include "run/laws.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdlib>
#include <numeric>
#include <utility>
#include <vector>

#include "battle/engine/enemy.h"
#include "battle/items.h"
#include "core/audio.h"
#include "core/chapters.h"
#include "core/controller.h"
#include "core/later.h"
#include "core/people.h"
#include "dialogue/portraits.h"
#include "dialogue/text_box.h"
#include "examine/music.h"
#include "items/items.h"
#include "menus/pause.h"
#include "overworld/camera.h"
#include "overworld/figure.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "overworld/movement.h"
#include "puzzles/conveyors.h"
#include "run/path.h"
#include "runtime/files.h"
#include "runtime/log.h"
#include "runtime/world.h"
#include "scenes/answers.h"
#include "scenes/overlays.h"
#include "scenes/placed.h"
#include "scenes/runner.h"

namespace {
template <class F>
void hold_to(bool kept, const char* law, F who) {
    static const bool tells = std::getenv("LAWS");
    if (kept) return;
    const BrokenLaw broken(law, who());
    if (!tells) throw broken;
    log(broken.what());
}
std::string called(Who who) { return who == her ? "Zorar" : "Dereze"; }
std::string by_whom() {
    const int slot = battle.enemy();
    return slot < 0 || !battle.turn.attack
               ? ""
               : " (" + name_of(battle.foes[slot].id) + ", " + battle.turn.attack->name + ")";
}

double all_items() {
    double all = 0;
    for (int cell = 0; cell < first_equipment; ++cell) all += stock(cell);
    return all;
}

struct Before {
    std::array<Member, 2> party;
    std::array<bool, 2> hurt{};
    std::array<int, 2> struck{-1000, -1000};  // the frame of the last blow to each member
    int wave = 0;                             // the wave of the attack that gave the last blow
    Handle striker;                           // the hazard that gave the last blow; empty: the attack itself
    std::array<Foe, 3> foes;
    const Attack* attack = nullptr;
    double items = 0, eaten = 0;  // how many the bag holds; how many the party has used in this round
    bool fights = false, round = false;
    RoomName room;
    Vec place;
    int free_for = 0, still_for = 0;
};
Before before;

// ---- fights

void in_their_bounds() {
    for (const Who who : {her, him}) {
        const Member &one = game.party[who], &had = before.party[who];
        hold_to(one.hp >= 0 && one.hp <= std::max(one.hp_max, had.hp) && one.sp >= 0 &&
                    one.sp <= std::max(one.sp_max, had.sp),
                "HP and SP stay in their bounds", [&] { return called(who) + by_whom(); });
    }
    for (std::size_t slot = 0; slot < battle.foes.size(); ++slot) {
        const Foe &foe = battle.foes[slot], &had = before.foes[slot];
        if (foe.id == 0 || foe.id != had.id) continue;
        const double most = species(foe.id).hp[static_cast<std::size_t>(foe.tier())];
        hold_to(foe.hp <= std::max(most, had.hp), "an enemy's HP stay in their bounds",
                [&] { return name_of(foe.id) + by_whom(); });
    }
}
Handle striker() {  // the hazard that struck last; empty: the attack itself
    const auto& all = battle.turn.hazards;
    const auto at = std::ranges::find(all, battle.turn.struck, &Hazard::struck);
    return at == all.end() ? Handle() : at->it;
}
void one_blow_strikes_once() {
    constexpr int least = 15;
    for (const Who who : {her, him}) {
        const double hp = game.party[who].hp, had = before.party[who].hp;
        const BattleActor& body = battle.party[who].body();
        constexpr double poison = 3;  // HP that a poisoned panel takes at most in the same frame
        const bool struck = body.hurt && (!before.hurt[who] || had - hp >= std::max(body.damage, poison + 1));
        before.hurt[who] = body.hurt;
        // The damage of the last attack when the party has used up its turns. It also strikes members who are down.
        constexpr double out_of_time = 9999;
        if (!struck || battle.enemy() < 0 || body.damage == out_of_time) continue;
        const auto member = [who] { return called(who) + by_whom(); };
        hold_to(had > 0, "a blow strikes who stands", member);
        const bool another = battle.turn.waves != before.wave && (!striker() || striker() != before.striker);
        hold_to(another || frames_run() - before.struck[who] >= least, "one blow strikes once", member);
        hold_to(hp == 0 || (had - hp >= body.damage && had - hp <= body.damage + poison),
                "what is taken is what is shown",
                [&] { return member() + ' ' + files::text(had - hp) + " for " + files::text(body.damage); });
        before.struck[who] = frames_run();
        before.wave = battle.turn.waves;
        before.striker = striker();
    }
    if (battle.turn.attack && !before.attack)
        hold_to(battle.victim().up(), "who is attacked stands", [] { return called(battle.target) + by_whom(); });
    before.attack = battle.turn.attack;
}
void who_acts_pays() {
    const Who other = battle.hers() ? him : her;
    hold_to(battle.enemy() >= 0 || game.party[other].sp >= before.party[other].sp, "who acts pays",
            [&] { return called(other) + " for the other"; });
}
void one_item_a_round() {
    if (!std::exchange(before.round, battle.round.begun)) before.eaten = 0;
    // Items that vanish in an enemy's turn do not count, because some enemies steal.
    if (battle.enemy() < 0) before.eaten += std::max(0.0, before.items - all_items());
    hold_to(before.eaten <= 1, "one item a round", [] { return "the bag"; });
}
void a_fight_begins_and_ends() {
    const auto here = [] { return room().text(); };
    if (std::exchange(before.fights, in_battle()) == in_battle()) return;
    hold_to(!in_battle() || std::ranges::any_of(battle.foes, [](const Foe& one) { return one.it && one.it->visible; }),
            "a fight begins with its enemies", here);
    hold_to(in_battle() || !playing("mus_warriors_triumph"), "the fanfare ends with the fight", here);
}

// ---- while the heroine is free to walk

constexpr int long_enough = 100;  // frames after a scene until the view, the music and the followers must be back
constexpr double lags = 32;       // px that the view may be off: it follows a flight late, and is lower in a talk

double beside_her() {  // px between the view and where it should be to show the heroine
    return length(Vec{view.x, view.y} - view_on({heroine->x, heroine->y}));
}
void a_new_room_begins_with_her() {
    if (std::exchange(before.room, room()) == room() || !controller->arriving) return;
    if (!heroine->visible || later.scene_due()) return;
    hold_to(beside_her() < lags, "a new room begins with the view on her",
            [] { return files::text(beside_her()) + " beside her"; });
}
void all_is_given_back() {
    const bool free = game.mode == Mode::free && !requested_room() && !runner->active() && room() != "rm_world_map";
    before.free_for = free ? before.free_for + 1 : 0;
    const Vec place{heroine->x, heroine->y};
    before.still_for = free && place == before.place && wished_way() == Vec{} ? before.still_for + 1 : 0;
    before.place = place;
    const int rests = game.suit_on ? 30 : 8;  // frames; in the suit the heroine drifts on, even against a wall
    if ((before.still_for > rests || pause_menu.page) && shown_member() != 1)
        hold_to(heroine->rate == 0, "who stands still does not walk",
                [&] { return "Zorar at " + files::text(place.x) + ", " + files::text(place.y); });
    if (before.free_for != long_enough) return;
    hold_to(left_behind().empty(), "a scene gives everything back", left_behind);
    hold_to(beside_her() < lags, "the view is on her", [] { return files::text(beside_her()) + " beside her"; });
    auto tunes = tunes_playing();
    constexpr SoundName eskels = "mus_synthtronic";  // Eskel's music, which goes on after he has left
    const SoundName own = playing(eskels) ? eskels : chosen_track() ? chosen_track() : room_tune();
    std::erase(tunes, own);
    const std::string others =
        std::accumulate(tunes.begin(), tunes.end(), std::string(),
                        [](const std::string& all, SoundName one) { return all + ' ' + one.text(); });
    hold_to(!exists("obj_music_hush"), "the music is heard again", [] { return "a scene"; });
    hold_to(!own || playing(own), "the room's music is back",
            [&] { return own.text() + " is silent," + others + " plays"; });
    hold_to(tunes.size() <= (own ? 0 : 1), "one tune plays", [&] { return own.text() + others; });
}

// ---- what the player sees

constexpr Kind friends[] = {"obj_viriv_follow", "obj_dereze_follow"};
constexpr struct {
    Kind kind;
    double tall;
} signs[] = {{"obj_exclamation", 22}, {"obj_dotdotdot", 16}, {"obj_smile", 18}};

struct Sign {
    Handle it, whose;
    std::string where;
    int frames = 0, whole = 0;
};
struct Walker {
    Handle it;
    Vec place = {};
    bool seen = false;
    int backwards = 0;  // for how many frames this person has moved backwards
};
struct Looks {
    std::array<double, 3> light{1, 1, 1};  // how much of the room was seen (0 to 1) in the last frames, newest first
    int known = 0;                         // frames watched since the last fight, dive or look_anew()
    bool leaves = false;                   // another room has been requested
    Vec corner, step;                      // the view's top left corner; how far it moved in the last frame, px
    Vec went, wish;                        // the view's last step along each axis; the way that the arrow keys ask for
    int turns = 0, calm = 0;               // how often the view has reversed its way; frames since the last time
    std::vector<Walker> people;
    std::vector<Sign> signs;
};
Looks looks;

std::string where(const Instance& it) { return it.kind().text() + " at " + at(it.x, it.y); }
bool just_cut() { return frames_run() - camera->last_cut <= 2; }
bool shows(const Instance& it) {
    const bool carried = game.suit_on && it.is("obj_dereze_follow");  // then Viriv's picture shows Dereze, too
    return it.visible && it.alpha > 0 && it.xscale != 0 && it.sprite != "spr_blank" && !carried;
}

void black_stays_black() {
    constexpr double flash = 0.15;
    const double now = looks.light[0], before = looks.light[1], first = looks.light[2];
    if (looks.known < 3) return;
    const auto lights = [&] { return files::text(first) + ", " + files::text(before) + ", " + files::text(now); };
    hold_to(!requested_room() || now <= before + flash, "black stays black until the new room stands", lights);
    const bool lit = before > std::max(first, now) + flash, dark = before < std::min(first, now) - flash;
    hold_to(!lit && !dark, "no single frame is lighter or darker than both beside it", lights);
}
void the_view_glides(Vec step) {
    constexpr double leap = 12;
    const double had = length(looks.step);
    hold_to(had <= leap || length(step) >= had / 2 || just_cut(), "the view glides",
            [&] { return at(looks.step.x, looks.step.y) + " px, then " + at(step.x, step.y); });
}
void the_view_does_not_tremble(Vec step) {
    constexpr int often = 8, long_calm = 6;
    constexpr double least = 0.05;
    const bool shakes = exists("obj_battle_screenshake") || exists("obj_battle_screenshake_vertical");
    const Vec wish = wished_way();
    if (++looks.calm > long_calm || shakes || wish != looks.wish) looks.turns = 0;
    looks.wish = wish;
    for (double Vec::*const axis : {&Vec::x, &Vec::y}) {
        if (std::fabs(step.*axis) < least) continue;
        if (step.*axis * looks.went.*axis < 0) {
            ++looks.turns;
            looks.calm = 0;
        }
        looks.went.*axis = step.*axis;
    }
    hold_to(looks.turns < often, "the view does not tremble", [] { return at(heroine->x, heroine->y); });
}

bool in_picture(const Instance& it, Vec corner, double further) {
    constexpr double edge = 4, to_eyes = 12, highest = 60, name_ends = 150, name = 118, box = 131;
    const double x = it.x - corner.x, eyes = it.y - std::min(info(it.sprite).y, highest) + to_eyes - corner.y;
    return x >= edge - further && x <= view.width - edge + further && eyes >= edge - further &&
           eyes <= (x < name_ends ? name : box) + further;
}
void who_speaks_is_in_the_picture() {
    if (!text_box || !text_box->opened(3) || text_box->unseen) return;
    const Page& page = text_box->pages[text_box->page];
    if (!page.portrait || page.portrait == "spr_dot") return;
    const std::string_view figure = about(page.portrait).figure;
    const auto speaks = [&](const Instance& it) {
        if (const Person& one = person(it.kind()); one.type) return one.portrait == page.portrait;
        const std::string& picture = it.sprite.text();
        return shows_figure(it.sprite, figure) && !picture.starts_with("prop_") &&
               picture.find("facemonitor") == picture.npos;
    };
    const Vec corner = camera->rest();
    std::string out;
    for (const Handle it : everything()) {
        if (!shows(*it) || !speaks(*it)) continue;
        const bool comes = text_box->page == 0 && std::ranges::count(friends, it->kind());
        if (in_picture(*it, corner, comes ? 32 : 0)) return;
        out = where(*it);
    }
    hold_to(out.empty(), "who speaks is in the picture",
            [&] { return out + " speaks " + std::to_string(page.text) + " in a view at " + at(corner.x, corner.y); });
}

// The direction in which a figure looks, in degrees, by the name of its picture; -1: the name has none.
double looks_to(Sprite picture) {
    constexpr std::string_view in_swimwear = "_beach";
    std::string_view name = picture.text();
    if (name.ends_with(in_swimwear)) name.remove_suffix(in_swimwear.size());
    const auto side = std::ranges::find(sides, name.substr(name.rfind('_') + 1));
    return side == std::end(sides) ? -1 : 45.0 * static_cast<double>(side - sides);
}
// The heroine steps backwards to make room for the person she talks to. A conveyor belt carries people whichever way
// they look.
bool may_move_backwards(const Instance& it) {
    const auto* asked = heroine->asked.as<Answerer>();
    return (it.is("obj_char_player") && asked && asked->steps_back) ||
           std::ranges::any_of(everything(), [&](const Handle one) { return one.as<Conveyor>() && overlap(*one, it); });
}
void note_people() {
    std::vector<Walker> now;
    for (const Handle one : everything())
        if (one.as<Figure>() || one.as<Follower>() || one.as<Heroine>() || one.as<Answerer>()) {
            const auto known = std::ranges::find(looks.people, one, &Walker::it);
            now.push_back(known == looks.people.end() ? Walker{one} : *known);
        }
    looks.people = std::move(now);
}
void people_move_as_people(bool seen) {
    constexpr int often_enough = 15;  // frames between two searches for new people
    if (!seen || frames_run() % often_enough == 0) note_people();
    const bool scene = game.mode == Mode::frozen && !talking();
    for (Walker& one : looks.people) {
        if (!one.it) continue;
        const Instance& it = *one.it;
        const bool follows = std::ranges::count(friends, it.kind());
        const bool shown = shows(it) && (scene || follows || it.kind() == "obj_char_player");
        const Vec place{it.x, it.y}, step = place - std::exchange(one.place, place);
        if (!std::exchange(one.seen, shown) || !shown || !seen) {
            one.backwards = 0;
            continue;
        }
        const double x = it.x - view.x, y = it.y - view.y;
        if (x < -20 || x > view.width + 20 || y < 0 || y > view.height + 40) continue;
        constexpr double jump = 12;
        hold_to(length(step) <= jump || just_cut(), "nobody jumps",
                [&] { return where(it) + ", " + at(step.x, step.y) + " px"; });
        double look = looks_to(it.sprite);
        if (look >= 0 && it.xscale < 0) look = std::fmod(540 - look, 360);
        const bool on_purpose = it.is("obj_npc_zorar_cutscene_up") && game.story == 111;  // steps back from the core
        const bool backwards = length(step) > 0.1 && look >= 0 && !game.suit_on && !on_purpose &&
                               std::fabs(std::remainder(direction(step) - look, 360)) > 120 && !may_move_backwards(it);
        one.backwards = backwards ? one.backwards + 1 : 0;
        hold_to(one.backwards != (follows ? 8 : 18), "who moves looks where he goes",
                [&] { return where(it) + " in " + it.sprite.text(); });
    }
}

Handle whose(const Instance& sign) {  // the person to whom the sign belongs: the nearest one below it
    constexpr double lowest = 60, aside = 10;
    const Walker* nearest = nullptr;
    for (const Walker& one : looks.people) {
        const double down = one.place.y - sign.start_y;
        if (!one.it || !shows(*one.it) || std::fabs(one.place.x - sign.x) > aside || down < 0 || down > lowest)
            continue;
        if (!nearest || one.place.y < nearest->place.y) nearest = &one;
    }
    return nearest ? nearest->it : Handle();
}
void a_sign_is_whole() {
    constexpr double enough = 0.8;
    const auto share = [](double from, double size, double end) {
        return std::clamp(std::min(from + size, end) - std::max(from, 0.0), 0.0, size) / size;
    };
    for (const auto& [kind, tall] : signs)
        for (const Handle it : all(kind)) {
            auto known = std::ranges::find(looks.signs, it, &Sign::it);
            if (known == looks.signs.end())
                known = looks.signs.insert(known, {it, whose(*it), where(*it) + " in a view at " + at(view.x, view.y)});
            const SpriteInfo& look = info(it->sprite);
            const double top = it->y - look.y - view.y, left = it->x - look.x - view.x;
            ++known->frames;
            const bool covered = text_box && known->whose && !in_picture(*known->whose, {view.x, view.y}, 0);
            known->whole += !covered && share(top, tall, view.height) * share(left, look.width, view.width) >= enough;
        }
    std::erase_if(looks.signs, [](const Sign& one) {
        if (one.it) return false;
        hold_to(2 * one.whole >= one.frames, "a sign is whole", [&] {
            return one.where + ", " + std::to_string(one.whole) + " of " + std::to_string(one.frames) + " frames";
        });
        return true;
    });
}

void watch_picture() {
    looks.light = {later.seen_of_room(), looks.light[0], looks.light[1]};
    const bool new_room = std::exchange(looks.leaves, bool(requested_room()));
    const Vec corner{view.x, view.y}, step = corner - std::exchange(looks.corner, corner);
    if (in_battle() || game.mode == Mode::dive || exists("obj_network_parallax") || open_view()) {
        looks.known = 0;
        return;
    }
    ++looks.known;
    black_stays_black();
    const bool seen = looks.known > 1 && !new_room && std::min(looks.light[0], looks.light[1]) >= barely_seen;
    if (seen) {
        the_view_glides(step);
        the_view_does_not_tremble(step);
    }
    looks.step = seen ? step : Vec{};
    people_move_as_people(seen);
    if (!seen) return;
    who_speaks_is_in_the_picture();
    a_sign_is_whole();
}

std::string scene_now() {
    std::string all = "story " + std::to_string(game.story);
    if (runner->active())
        all += ", scene " + std::to_string(runner->event) + " at " + std::to_string(runner->scene.clock);
    for (const PlacedScene* one : placed_scenes())
        if (const auto* it = static_cast<SceneHere*>(first(one->kind)); it && it->scene.running())
            all += ", " + one->kind.text() + " at " + std::to_string(it->scene.clock);
    return all;
}
}

BrokenLaw::BrokenLaw(const std::string& law, const std::string& who)
    : std::logic_error("broken in frame " + std::to_string(frames_run()) + ", " + room().text() + " (" + scene_now() +
                       "): " + law + ": " + who) {}

void begin_laws() {
    before = {};
    look_anew();
}
static int onlookers = 0;
Onlooker::Onlooker() { ++onlookers; }
Onlooker::~Onlooker() { --onlookers; }
void look_anew() { looks = {}; }
void watch_story(std::size_t complaints) {
    hold_to(complaints_made() == complaints, "the log has no complaint", last_complaint);
    if (before.free_for < long_enough) return;
    hold_to(game.suit_on || !blocked(*heroine, heroine->x, heroine->y, "obj_wall_base"), "she stands on free floor",
            [] { return files::text(heroine->x) + ", " + files::text(heroine->y); });
    constexpr Range beyond_the_rift{story::in_the_realm, story::in_the_realm + 1};
    if (heroine->parted || beyond_the_rift.has(game.story)) return;
    const auto with_her = [](bool comes, Kind who) {
        constexpr double longest_trail = 100;  // px; the followers fall back this far in flight
        const Instance* one = first(who);
        hold_to(!comes || (one && one->visible == heroine->visible &&
                           length({one->x - heroine->x, one->y - heroine->y}) < longest_trail),
                "who comes along is with her", [&] { return who.text(); });
    };
    with_her(game.viriv_here, "obj_viriv_follow");
    with_her(game.dereze_here && !game.suit_on, "obj_dereze_follow");  // with the suit on, Viriv carries Dereze
}
void note_laws() {
    before.party = game.party;
    before.foes = battle.foes;
    before.items = all_items();
}
void watch_laws() {
    if (!exists("obj_control")) return look_anew();
    if (in_battle()) {
        in_their_bounds();
        one_blow_strikes_once();
        who_acts_pays();
        one_item_a_round();
    }
    a_fight_begins_and_ends();
    a_new_room_begins_with_her();
    all_is_given_back();
    if (onlookers > 0) watch_picture();
}

std::string left_behind() {
    std::string all;
    const auto tell = [&](bool wrong, const std::string& what) {
        if (wrong) all += "\n  " + what;
    };
    tell(game.mode != Mode::free, "the player has no control");
    tell(runner->black != 0 || runner->white != 0 || runner->red != 0, "the picture is covered");
    tell(runner->set_up, "the next scene counts as prepared");
    tell(!heroine->visible, "the heroine is hidden");
    tell(heroine->posing || heroine->loose, "the followers are still posed");
    tell(camera->held, "the view stands still");
    tell(camera->one || camera->target != "obj_char_player",
         "the view follows " + (camera->one ? camera->one->kind() : camera->target).text());
    tell(layer_shown("Overlay_Battle"), "the battle's layer is shown");
    for (const Handle one : everything())
        if (const auto* cover = one.as<Cover>(); cover && !cover->leaving && cover->alpha > 0)
            tell(true, one->kind().text() + " covers the view");
    return all;
}
