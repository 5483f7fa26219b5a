#include <algorithm>
#include <array>
#include <cmath>
#include <utility>
#include <vector>

#include "core/chapters.h"
#include "core/controller.h"
#include "core/input.h"
#include "core/later.h"
#include "core/people.h"
#include "core/state.h"
#include "dialogue/portraits.h"
#include "dialogue/speech.h"
#include "dialogue/text_box.h"
#include "driver/laws.h"
#include "menus/pause.h"
#include "overworld/camera.h"
#include "overworld/figure.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "overworld/movement.h"
#include "puzzles/conveyors.h"
#include "run/path.h"
#include "runtime/numbers.h"
#include "runtime/world.h"
#include "scenes/answers.h"
#include "scenes/runner.h"

// The laws about the picture: its light, the view, who speaks, how people move, the signs over their heads.

namespace {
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
    // For how many frames this person has made steps without getting on, and has got on without a step.
    int marches = 0, glides = 0;
    double body = 0;  // body() in the last frame
    std::string name = {};
};
// What the laws remember of the frames before.
struct Looks {
    int frames = 0;                        // frames watched since the last fight, dive or look_anew()
    std::array<double, 3> light{1, 1, 1};  // brightness of the room, 0 black to 1, in the last frames, newest first
    struct {                               // the rises and falls of that light
        double from = 1;                   // the brightness from which it last began to rise or fall
        bool rises = true;
        std::array<std::uint64_t, 7> when{};  // the frames in which it did so, the oldest one first
    } flashes;

    Vec corner, step;  // of the view: its top left corner, and its move in the last frame, in px
    struct {
        Vec last_moves;           // how far the view went along x and along y when it last moved that way, in px
        Vec wish;                 // the direction keys that are held
        int turns = 0, calm = 0;  // how often the view has reversed its direction; frames since then
    } trembling;

    bool leaves = false;  // another room has been requested
    bool flies = false;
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
    if (looks.frames < 3) return;
    const auto lights = [&] { return decimal(first) + ", " + decimal(before) + ", " + decimal(now); };
    hold_to(!requested_room() || now <= before + flash, "black stays black until the new room stands", lights);
    const bool lit = before > std::max(first, now) + flash, dark = before < std::min(first, now) - flash;
    hold_to(!lit && !dark, "no single frame is lighter or darker than both beside it", lights);
}
// Each flash is a rise and a fall of the light. More of them could harm a player sensitive to light.
void the_picture_flashes_three_times_a_second_at_most() {
    constexpr double clearly = 0.1;
    constexpr int second = 60;
    const double now = looks.light[0];
    auto& [from, rises, when] = looks.flashes;
    const bool higher = now > from;
    if (higher != rises) {
        if (std::fabs(now - from) < clearly) return;
        rises = higher;
        std::ranges::copy(when.begin() + 1, when.end(), when.begin());
        when.back() = frames_run();
        hold_to(when[0] == 0 || frames_run() - when[0] > second, "the picture flashes three times a second at most",
                [] { return room().text(); });
    }
    from = now;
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
    auto& [last_moves, wish, turns, calm] = looks.trembling;
    const bool steers = std::exchange(wish, wished_way()) != wished_way();
    if (++calm > long_calm || shakes || steers) turns = 0;
    for (double Vec::*const axis : {&Vec::x, &Vec::y}) {
        if (std::fabs(step.*axis) < least) continue;
        if (step.*axis * last_moves.*axis < 0) {
            ++turns;
            calm = 0;
        }
        last_moves.*axis = step.*axis;
    }
    hold_to(turns < often, "the view does not tremble", [] { return at(heroine->x, heroine->y); });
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
    hold_to(!disguised() || (figure != "zorar" && figure != "viriv"), "a face wears what she wears",
            [&] { return page.portrait.text() + " speaks " + std::to_string(page.text) + " in disguise"; });
    const Portrayed speaker(page.portrait);
    const auto on_a_screen = [](const Instance& it) {
        return it.sprite.text().find("facemonitor") != std::string::npos;
    };
    const Vec corner = camera->rest();
    std::string out;
    for (const Handle it : everything()) {
        if (!shows(*it) || !speaker.is(*it) || on_a_screen(*it)) continue;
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
            now.push_back(known == looks.people.end() ? Walker{.it = one, .name = one->kind().text()} : *known);
        }
    looks.people = std::move(now);
}
// How much of a person one sees, from 0 to 1. Only people with a picture for each direction are judged, and those who
// live in a town.
double body(const Instance& it) {
    constexpr double head = 12, feet = 8;
    const double x = it.x - view.x, y = it.y - view.y;
    const bool within = x > 0 && x < view.width && y > head && y < view.height + feet;
    const bool is_person = looks_to(it.sprite) >= 0 || person(it.kind()).type;
    return shows(it) && within && is_person ? it.alpha * std::fabs(it.xscale) : 0;
}
void nobody_vanishes(Walker& one, bool seen) {
    constexpr double clearly = 0.5, near = 16;
    const double had = std::exchange(one.body, one.it && seen ? body(*one.it) : 0);
    if (had < clearly || one.body > 0 || !seen || just_cut() || (one.it && shows(*one.it))) return;
    hold_to(std::ranges::any_of(everything(),
                                [&](const Handle other) {
                                    const SpriteInfo& look = info(other->sprite);
                                    return shows(*other) && look.width > near && look.width < 4 * near &&
                                           length(Vec{other->x, other->y} - one.place) < near;
                                }),
            "nobody vanishes", [&] { return one.name + " at " + at(one.place.x, one.place.y); });
}
void feet_go_with_the_ground(Walker& one, const Instance& it) {
    constexpr int long_enough = 12;                                         // frames
    constexpr double stands = 0.05, moves = 0.2, falls = 3;                 // px per frame
    const bool pushes = it.is("obj_char_player") && wished_way() != Vec{};  // against a wall
    const bool walks = one.body > 0 && info(it.sprite).gait == Gait::walks;
    const double step = length({it.x - it.previous_x, it.y - it.previous_y});
    const auto count = [&](int& frames, bool wrong) { frames = wrong && !may_move_backwards(it) ? frames + 1 : 0; };
    count(one.marches, walks && it.rate > 0 && step < stands && !pushes);
    count(one.glides, walks && it.rate == 0 && step > moves && step < falls);
    hold_to(one.marches != long_enough, "nobody marches on the spot", [&] { return where(it); });
    hold_to(one.glides != long_enough, "nobody glides", [&] { return where(it); });
}
void nobody_jumps(const Instance& it, Vec step) {
    constexpr double jump = 12;
    hold_to(length(step) <= jump || just_cut(), "nobody jumps",
            [&] { return where(it) + ", " + at(step.x, step.y) + " px"; });
}
void who_moves_looks_where_he_goes(Walker& one, const Instance& it, Vec step, int patience) {
    double look = looks_to(it.sprite);
    if (look >= 0 && it.xscale < 0) look = std::fmod(540 - look, 360);
    // In this scene the heroine steps back from the core.
    const bool on_purpose = it.is("obj_npc_zorar_cutscene_up") && game.story == story::guardian_beaten;
    const bool backwards = length(step) > 0.1 && look >= 0 && !game.suit_on && !on_purpose &&
                           std::fabs(std::remainder(direction(step) - look, 360)) > 120 && !may_move_backwards(it);
    one.backwards = backwards ? one.backwards + 1 : 0;
    hold_to(one.backwards != patience, "who moves looks where he goes",
            [&] { return where(it) + " in " + it.sprite.text(); });
}
void who_stands_lower_is_in_front() {
    constexpr double clearly = 4, tall = 30, wide = 14;
    for (const Walker& low : looks.people)
        for (const Walker& high : looks.people) {
            if (low.body == 0 || high.body == 0 || std::fabs(low.it->x - high.it->x) > wide) continue;
            const double down = std::min(low.it->y, low.it->previous_y) - std::max(high.it->y, high.it->previous_y);
            hold_to(down < clearly || down > tall || low.it->drawn_at() < high.it->drawn_at(),
                    "who stands lower is in front", [&] { return where(*low.it) + " behind " + where(*high.it); });
        }
}

// `lands`: in this frame. In flight Viriv is painted above Dereze, whom she carries, so her place is then another.
void people_move_as_people(bool seen, bool lands) {
    constexpr int often_enough = 15;  // frames between two searches for new people
    if (!seen || frames_run() % often_enough == 0) note_people();
    const bool scene = game.mode == Mode::frozen && !talking();
    for (Walker& one : looks.people) {
        nobody_vanishes(one, seen);
        if (!one.it) continue;
        const Instance& it = *one.it;
        feet_go_with_the_ground(one, it);
        const bool follows = std::ranges::count(friends, it.kind());
        const bool shown = shows(it) && (scene || follows || it.kind() == "obj_char_player");
        const Vec place{it.x, it.y}, step = place - std::exchange(one.place, place);
        if (!std::exchange(one.seen, shown) || !shown || !seen) {
            one.backwards = 0;
            continue;
        }
        const double x = it.x - view.x, y = it.y - view.y;
        if (x < -20 || x > view.width + 20 || y < 0 || y > view.height + 40) continue;
        if (!lands || !follows) nobody_jumps(it, step);
        who_moves_looks_where_he_goes(one, it, step, follows ? 8 : 18);
    }
}

Handle whose(const Instance& sign) {  // the person over whose head the sign is: the nearest one below it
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
}

void watch_picture() {
    looks.light = {later.seen_of_room(), looks.light[0], looks.light[1]};
    const bool new_room = std::exchange(looks.leaves, bool(requested_room()));
    const Vec corner{view.x, view.y}, step = corner - std::exchange(looks.corner, corner);
    the_picture_flashes_three_times_a_second_at_most();
    if (in_battle() || game.mode == Mode::dive || exists("obj_network_parallax") || open_view()) {
        looks.frames = 0;
        return;
    }
    ++looks.frames;
    black_stays_black();
    const bool seen = looks.frames > 1 && !new_room && std::min(looks.light[0], looks.light[1]) >= barely_seen;
    if (seen) {
        the_view_glides(step);
        the_view_does_not_tremble(step);
    }
    looks.step = seen ? step : Vec{};
    const bool flew = std::exchange(looks.flies, game.suit_on);
    people_move_as_people(seen, flew && !game.suit_on);
    if (!seen) return;
    // In flight she is over everybody, and in the frame in which she lands her followers still hang in the air.
    if (!flew && !game.suit_on) who_stands_lower_is_in_front();
    who_speaks_is_in_the_picture();
    a_sign_is_whole();
}
void look_anew() { looks = {}; }
