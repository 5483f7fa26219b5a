#include "driver/laws.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdlib>
#include <numeric>
#include <utility>
#include <vector>

#include "battle/engine/enemy.h"
#include "core/audio.h"
#include "core/chapters.h"
#include "core/controller.h"
#include "core/input.h"
#include "core/later.h"
#include "core/state.h"
#include "examine/music_player.h"
#include "items/items.h"
#include "menus/pause.h"
#include "overworld/camera.h"
#include "overworld/heroine.h"
#include "run/path.h"
#include "runtime/log.h"
#include "runtime/numbers.h"
#include "runtime/world.h"
#include "scenes/overlays.h"
#include "scenes/placed.h"
#include "scenes/runner.h"

// The laws about the rules of fights, and about what must be as before once a scene is over. The laws about the picture
// are in picture_laws.cpp.

namespace {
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
    Handle striker;                           // the hazard that gave the last blow; empty: it came without a hazard
    std::array<Foe, 3> foes;
    const Attack* attack = nullptr;
    double items = 0, eaten = 0;  // items in the bag; items that the party has used in this round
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
Handle striker() {  // the hazard that gave the last blow; empty: it came without a hazard
    const auto& all = battle.turn.hazards;
    const auto at = std::ranges::find(all, battle.turn.struck, &Hazard::struck);
    return at == all.end() ? Handle() : at->it;
}
void one_blow_strikes_once() {
    constexpr int least = 15;
    for (const Who who : {her, him}) {
        const double hp = game.party[who].hp, had = before.party[who].hp;
        const BattleActor& body = battle.party[who].body();
        constexpr double poison = 3;  // HP that a poisoned panel may take in the same frame as a blow, at most
        const bool struck = body.hurt && (!before.hurt[who] || had - hp >= std::max(body.damage, poison + 1));
        before.hurt[who] = body.hurt;
        if (!struck || battle.enemy() < 0 || body.damage == out_of_rounds) continue;
        const auto member = [who] { return called(who) + by_whom(); };
        hold_to(had > 0, "a blow strikes who stands", member);
        const bool another = battle.turn.waves != before.wave && (!striker() || striker() != before.striker);
        hold_to(another || frames_run() - before.struck[who] >= least, "one blow strikes once", member);
        hold_to(hp == 0 || (had - hp >= body.damage && had - hp <= body.damage + poison),
                "what is taken is what is shown",
                [&] { return member() + ' ' + decimal(had - hp) + " for " + decimal(body.damage); });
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
// px by which the view may be off its place: it follows a flying heroine late, and lies lower during a talk.
constexpr double lags = 32;

double beside_her() {  // px between the view and where it should be to show the heroine
    return length(Vec{view.x, view.y} - view_on({heroine->x, heroine->y}));
}
void a_new_room_begins_with_her() {
    if (std::exchange(before.room, room()) == room() || !controller->arriving) return;
    if (!heroine->visible || later.scene_due()) return;
    hold_to(beside_her() < lags, "a new room begins with the view on her",
            [] { return decimal(beside_her()) + " beside her"; });
}
void who_stands_still_does_not_walk(bool free) {
    const Vec place{heroine->x, heroine->y};
    before.still_for = free && place == before.place && wished_way() == Vec{} ? before.still_for + 1 : 0;
    before.place = place;
    const int rests = game.suit_on ? 30 : 8;  // frames; in the suit the heroine drifts on, even against a wall
    if ((before.still_for > rests || pause_menu.page) && shown_member() != steers_viriv)  // Viriv moves even at rest
        hold_to(heroine->rate == 0, "who stands still does not walk",
                [&] { return "Zorar at " + decimal(place.x) + ", " + decimal(place.y); });
}
void the_music_is_back() {
    // Tunes that go on after their scenes: Eskel's music, and the alarm from Mett's ship to the next fight.
    constexpr SoundName eskels = "mus_synthtronic", alarm = "mus_danger_zone";
    const bool alarmed = game.story >= story::mett_met && game.story < story::core_stolen;
    const SoundName own = playing(eskels)             ? eskels
                          : alarmed && playing(alarm) ? alarm
                          : chosen_track()            ? chosen_track()
                                                      : room_tune();
    auto tunes = tunes_playing();
    std::erase(tunes, own);
    const std::string others =
        std::accumulate(tunes.begin(), tunes.end(), std::string(),
                        [](const std::string& all, SoundName one) { return all + ' ' + one.text(); });
    hold_to(!exists("obj_music_hush"), "the music is heard again", [] { return "a scene"; });
    hold_to(!own || playing(own), "the room's music is back",
            [&] { return own.text() + " is silent," + others + " plays"; });
    hold_to(tunes.size() <= (own ? 0 : 1), "one tune plays", [&] { return own.text() + others; });
}
void all_is_given_back() {
    const bool free = game.mode == Mode::free && !requested_room() && !runner->active() && room() != "rm_world_map";
    before.free_for = free ? before.free_for + 1 : 0;
    who_stands_still_does_not_walk(free);
    if (before.free_for != long_enough) return;
    hold_to(left_behind().empty(), "a scene gives everything back", left_behind);
    hold_to(beside_her() < lags, "the view is on her", [] { return decimal(beside_her()) + " beside her"; });
    the_music_is_back();
}

std::string scene_now() {
    std::string all = "story " + std::to_string(game.story);
    if (runner->active()) all += ", scene " + std::to_string(runner->event) + " at " + runner->scene.place();
    for (const PlacedScene* one : placed_scenes())
        if (const auto* it = static_cast<SceneHere*>(first(one->kind)); it && it->scene.running())
            all += ", " + one->kind.text() + " at " + it->scene.place();
    return all;
}
}

BrokenLaw::BrokenLaw(const std::string& law, const std::string& who)
    : std::logic_error("broken in frame " + std::to_string(frames_run()) + ", " + room().text() + " (" + scene_now() +
                       "): " + law + ": " + who) {}
void report_broken_law(const char* law, const std::string& who) {
    static const bool tells = std::getenv("LAWS");
    const BrokenLaw one(law, who);
    if (!tells) throw one;
    log(one.what());
}

void begin_laws() {
    before = {};
    look_anew();
}
static int onlookers = 0;
Onlooker::Onlooker() { ++onlookers; }
Onlooker::~Onlooker() { --onlookers; }
void watch_story(std::size_t complaints) {
    hold_to(complaints_made() == complaints, "the log has no complaint", last_complaint);
    if (before.free_for < long_enough) return;
    hold_to(game.suit_on || !blocked(*heroine, heroine->x, heroine->y, "obj_wall_base"), "she stands on free floor",
            [] { return decimal(heroine->x) + ", " + decimal(heroine->y); });
    constexpr Range beyond_the_rift{story::in_the_realm, story::awake_in_the_realm};
    if (heroine->parted || beyond_the_rift.has(game.story)) return;
    const auto with_her = [](bool comes, Kind who) {
        constexpr double longest_trail = 100;  // px; in flight the followers may be this far behind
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
