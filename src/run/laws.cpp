#include "run/laws.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdlib>
#include <map>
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
    std::array<int, 2> struck{-1000, -1000};  // frames
    int wave = 0;                             // of that blow
    Handle striker;                           // the thing that gave it
    std::array<Foe, 3> foes;
    const Attack* attack = nullptr;
    double items = 0, eaten = 0;  // eaten: in this round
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
Handle striker() {  // nobody: the attack itself
    const auto& all = battle.turn.hazards;
    const auto at = std::ranges::find(all, battle.turn.struck, &Hazard::struck);
    return at == all.end() ? Handle() : at->it;
}
void one_blow_strikes_once() {
    constexpr int least = 15;
    for (const Who who : {her, him}) {
        const double hp = game.party[who].hp, had = before.party[who].hp;
        const BattleActor& body = battle.party[who].body();
        constexpr double poison = 3;  // under her feet
        const bool struck = body.hurt && (!before.hurt[who] || had - hp >= std::max(body.damage, poison + 1));
        before.hurt[who] = body.hurt;
        constexpr double out_of_time = 9999;  // the whole ship, whoever stands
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
    if (battle.enemy() < 0) before.eaten += std::max(0.0, before.items - all_items());  // some enemies steal
    hold_to(before.eaten <= 1, "one item a round", [] { return "the bag"; });
}

// ---- free to walk

constexpr int long_enough = 100;  // whatever was on its way back is there
constexpr double lags = 32;       // behind who flies, or below a talk that was left

double beside_her() {  // how far the view is from where it should be
    const auto edge = [](double centre, double seen, double all) {
        return std::min(std::max(centre - seen / 2, 0.0), all - seen);
    };
    return length(
        {view.x - edge(heroine->x, view.width, room_size().x), view.y - edge(heroine->y, view.height, room_size().y)});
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
    const int rests = game.suit_on ? 30 : 8;  // she drifts against a wall
    if ((before.still_for > rests || pause_menu.page) && shown_member() != 1)
        hold_to(heroine->rate == 0, "who stands still does not walk",
                [&] { return "Zorar at " + files::text(place.x) + ", " + files::text(place.y); });
    if (before.free_for != long_enough) return;
    hold_to(left_behind().empty(), "a scene gives everything back", left_behind);
    hold_to(beside_her() < lags, "the view is on her", [] { return files::text(beside_her()) + " beside her"; });
    auto tunes = tunes_playing();
    constexpr SoundName eskels = "mus_synthtronic";  // goes on when he has left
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

// ---- what one sees

constexpr Kind friends[] = {"obj_viriv_follow", "obj_dereze_follow"};
constexpr Kind signs[] = {"obj_exclamation", "obj_dotdotdot", "obj_smile"};

std::string at(const Instance& it) {
    return it.kind().text() + " at " + files::text(std::round(it.x)) + ", " + files::text(std::round(it.y));
}
std::string scene_now() {
    std::string all = " (story " + std::to_string(game.story);
    if (runner->active())
        all += ", scene " + std::to_string(runner->event) + " at " + std::to_string(runner->scene.clock);
    for (const PlacedScene* one : placed_scenes())
        if (const auto* it = static_cast<SceneHere*>(first(one->kind)); it && it->scene.running()) {
            all += ", " + one->kind.text() + " at " + std::to_string(it->scene.clock);
            break;
        }
    return all + ')';
}

struct Sign {
    Handle it;
    std::string scene = {};
    int frames = 0, whole = 0;
};
struct Walker {
    Handle it;
    int backwards = 0;  // frames
    Vec place = {};
    bool seen = false;
};
struct Looks {
    std::array<double, 3> light{1, 1, 1};  // the newest first
    int known = 0;                         // frames since somebody put her here
    RoomName room;
    bool room_asked = false, seen = false, fights = false;
    Vec corner, step;
    std::vector<Walker> people;
    std::vector<Sign> signs;
};
Looks looks;

bool judged() {
    constexpr RoomName open_views[] = {"rm_world_map", "rm_45_sky_battle", "rm_86_wavy_waters"};
    return game.mode != Mode::dive && std::ranges::find(open_views, room()) == std::end(open_views) &&
           !exists("obj_network_parallax");
}

void black_stays_black() {
    constexpr double flash = 0.15;
    const auto [now, before, first] = looks.light;
    if (looks.known < 3) return;
    hold_to(!requested_room() || now <= before + flash, "black stays black until the new room stands",
            [&] { return files::text(now) + " after " + files::text(before) + scene_now(); });
    const bool lit = before > std::max(first, now) + flash, dark = before < std::min(first, now) - flash;
    hold_to(!lit && !dark, "no single frame is lighter or darker than both beside it",
            [&] { return files::text(first) + ", " + files::text(before) + ", " + files::text(now) + scene_now(); });
}
void a_fight_begins_with_its_enemies() {
    if (std::exchange(looks.fights, in_battle()) || !in_battle()) return;
    hold_to(std::ranges::any_of(battle.foes, [](const Foe& one) { return one.it && one.it->visible; }),
            "a fight begins with its enemies", scene_now);
}
bool just_cut() { return frames_run() - camera->last_cut <= 2; }
void the_view_glides(Vec step) {
    constexpr double leap = 12;
    if (just_cut()) return;
    hold_to(length(looks.step) <= leap || length(step) >= length(looks.step) / 2, "the view glides", [&] {
        return files::text(std::round(length(looks.step))) + " px, then " + files::text(std::round(length(step))) +
               scene_now();
    });
}

bool in_picture(const Instance& it, Vec corner, double further) {
    constexpr double edge = 4, to_eyes = 12, highest = 60, name_ends = 150, name = 118, box = 131;
    const double x = it.x - corner.x, eyes = it.y - std::min(info(it.sprite).y, highest) + to_eyes - corner.y;
    return x >= edge - further && x <= view.width - edge + further && eyes >= edge - further &&
           eyes <= (x < name_ends ? name : box) + further;
}
void who_speaks_is_in_the_picture() {
    if (!text_box || !text_box->opened(3) || text_box->unseen) return;
    const Sprite face = text_box->pages[text_box->page].portrait;
    if (!face || face == "spr_dot") return;
    const std::string_view figure = about(face).figure;
    const Vec corner = camera->rest();
    std::string out;
    const auto speaks = [&](const Instance& it) {
        if (const Person& one = person(it.kind()); one.type) return one.portrait == face;
        return !figure.empty() && it.sprite.text().find(figure) != std::string::npos &&
               it.sprite.text().find("facemonitor") == std::string::npos;
    };
    for (const Handle it : everything()) {
        if (!it->visible || it->alpha == 0 || it->xscale == 0 || !speaks(*it)) continue;
        const bool comes = text_box->page == 0 && std::ranges::count(friends, it->kind());
        if (in_picture(*it, corner, comes ? 32 : 0)) return;
        out = at(*it);
    }
    hold_to(out.empty(), "who speaks is in the picture", [&] {
        return out + " speaks " + std::to_string(text_box->pages[text_box->page].text) + ", the view is at " +
               files::text(std::round(corner.x)) + ", " + files::text(std::round(corner.y)) + scene_now();
    });
}

double looks_to(const Instance& it) {  // in degrees; -1: his picture does not say
    static std::map<Sprite, double> known;
    const auto [found, fresh] = known.try_emplace(it.sprite, -1);
    if (!fresh) return found->second;
    const std::string& name = it.sprite.text();
    for (std::size_t way = 0; way < std::size(sides); ++way)
        for (const std::string_view after : {"", "_beach"})
            if (name.ends_with('_' + std::string(sides[way]) + std::string(after))) found->second = 45.0 * way;
    return found->second;
}
void people_move_as_people(bool seen_before) {
    const bool all_of_them = game.mode == Mode::frozen && !talking();
    constexpr int asks_again = 15;
    static constexpr Kind us[] = {"obj_char_player", "obj_viriv_follow", "obj_dereze_follow"};
    if (!seen_before || frames_run() % asks_again == 0) {
        std::vector<Walker> now;
        for (const Handle one : everything())
            if (one.as<Figure>() || one.as<Follower>() || one.as<Heroine>() || one.as<Answerer>()) {
                const auto known = std::ranges::find(looks.people, one, &Walker::it);
                now.push_back(known == looks.people.end() ? Walker{.it = one} : *known);
            }
        looks.people = std::move(now);
    }
    for (Walker& one : looks.people) {
        if (!one.it) continue;
        const Instance& it = *one.it;
        const bool ours = std::ranges::count(us, it.kind());
        const bool seen =
            it.visible && it.alpha > 0 && it.xscale != 0 && it.sprite != "spr_blank" && (ours || all_of_them);
        const Vec step = Vec{it.x, it.y} - one.place;
        one.place = {it.x, it.y};
        const bool both = std::exchange(one.seen, seen) && seen && seen_before;
        if (!both) {
            one.backwards = 0;
            continue;
        }
        constexpr double jump = 12;
        const double x = it.x - view.x, y = it.y - view.y;
        if (x < -20 || x > view.width + 20 || y < 0 || y > view.height + 40) continue;
        hold_to(length(step) <= jump || just_cut(), "nobody jumps", [&] {
            return at(it) + ", " + files::text(std::round(step.x)) + ' ' + files::text(std::round(step.y)) + " px" +
                   scene_now();
        });
        const double way = direction(step), look = looks_to(it);
        const double off = std::fabs(std::remainder(way - look, 360));
        const bool on_purpose = it.is("obj_npc_zorar_cutscene_up") && game.story == 111;  // her eyes on the core
        const bool backwards = !on_purpose && length(step) > 0.1 && way >= 0 && look >= 0 && off > 120 && !game.suit_on;
        one.backwards = backwards ? one.backwards + 1 : 0;
        const int most = std::ranges::count(friends, it.kind()) ? 8 : 18;
        hold_to(one.backwards != most, "who moves looks where he goes",
                [&] { return at(it) + " in " + it.sprite.text() + scene_now(); });
    }
}

void a_sign_is_whole() {
    for (const Kind kind : signs)
        if (exists(kind))
            each(kind, [](Instance& it) {
                auto known = std::ranges::find(looks.signs, Handle(it), &Sign::it);
                if (known == looks.signs.end())
                    known = looks.signs.insert(
                        known, {.it = it,
                                .scene = at(it) + " in a view at " + files::text(std::round(view.x)) + ", " +
                                         files::text(std::round(view.y)) + scene_now()});
                constexpr double share = 0.8;
                const double tall = it.is("obj_exclamation") ? 22 : it.is("obj_dotdotdot") ? 16 : 18;
                const SpriteInfo& look = info(it.sprite);
                const double top = it.y - look.y - view.y, left = it.x - look.x - view.x;
                const auto inside = [](double from, double size, double end) {
                    return std::clamp(std::min(from + size, end) - std::max(from, 0.0), 0.0, size) / size;
                };
                ++known->frames;
                known->whole += inside(top, tall, view.height) * inside(left, look.width, view.width) >= share;
            });
    std::erase_if(looks.signs, [](const Sign& one) {
        if (one.it) return false;
        hold_to(2 * one.whole >= one.frames, "a sign is whole", [&] {
            return one.scene + ", " + std::to_string(one.whole) + " of " + std::to_string(one.frames) + " frames";
        });
        return true;
    });
}

void watch_picture() {
    const double light = later.seen_of_room();
    looks.light = {light, looks.light[0], looks.light[1]};
    ++looks.known;
    a_fight_begins_with_its_enemies();
    const bool new_room = std::exchange(looks.room, room()) != room() || looks.room_asked;
    looks.room_asked = bool(requested_room());
    const Vec corner{view.x, view.y}, step = corner - std::exchange(looks.corner, corner);
    if (!judged() || in_battle()) {
        looks.seen = false;
        looks.known = 0;
        return;
    }
    black_stays_black();
    const bool bright = light >= barely_seen;
    const bool seen_before = std::exchange(looks.seen, bright) && bright && !new_room && looks.known > 1;
    if (seen_before) the_view_glides(step);
    looks.step = seen_before ? step : Vec{};
    people_move_as_people(seen_before);
    if (!seen_before) return;
    who_speaks_is_in_the_picture();
    a_sign_is_whole();
}
}

BrokenLaw::BrokenLaw(const std::string& law, const std::string& who)
    : std::logic_error("broken in frame " + std::to_string(frames_run()) + ", " + room().text() + ": " + law + ": " +
                       who) {}

void begin_laws() {
    before = {};
    look_anew();
}
static int onlookers = 0;
Onlooker::Onlooker() { ++onlookers; }
Onlooker::~Onlooker() { --onlookers; }
void look_anew() {
    looks = {};
    looks.fights = in_battle();
}
void watch_story(std::size_t complaints) {
    hold_to(complaints_made() == complaints, "the log has no complaint", last_complaint);
    if (before.free_for < long_enough) return;
    hold_to(game.suit_on || !blocked(*heroine, heroine->x, heroine->y, "obj_wall_base"), "she stands on free floor",
            [] { return files::text(heroine->x) + ", " + files::text(heroine->y); });
    constexpr Range beyond_the_rift{story::in_the_realm, story::in_the_realm + 1};
    if (heroine->parted || beyond_the_rift.has(game.story)) return;
    const auto with_her = [](bool comes, Kind who) {
        constexpr double longest_trail = 100;  // in flight
        const Instance* one = first(who);
        hold_to(!comes || (one && one->visible == heroine->visible &&
                           length({one->x - heroine->x, one->y - heroine->y}) < longest_trail),
                "who comes along is with her", [&] { return who.text(); });
    };
    with_her(game.viriv_here, "obj_viriv_follow");
    with_her(game.dereze_here && !game.suit_on, "obj_dereze_follow");  // else Viriv carries him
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
    const bool fought = std::exchange(before.fights, in_battle()) && !before.fights;
    hold_to(!fought || !playing("mus_warriors_triumph"), "the fanfare ends with the fight",
            [] { return room().text(); });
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
