#include <algorithm>
#include <string_view>
#include <vector>

#include "core/company.h"
#include "core/people.h"
#include "dialogue/portraits.h"
#include "dialogue/speech.h"
#include "dialogue/text_box.h"
#include "painting/text.h"
#include "runtime/maths.h"
#include "runtime/world.h"

// Tells the bodies in the room who speaks, and how (painting/acting.h). Only painting needs it.

namespace {
struct Sentence {
    Tone tone = Tone::tells;
    int end = 0;  // letters of the page up to its last one
};
struct {
    Handle box, who, to;  // to: who spoke before
    int page = -1, age = 0;
    bool turns = false, goes_on = false;
    std::vector<Sentence> sentences;
} now;

Spoken latest;

// Speakers who have other pictures, too, and a word in the names of these.
constexpr struct {
    Sprite portrait;
    std::string_view figure;
} others[] = {{"mug_npc_113", "dragon"},
              {"mug_npc_114", "kerberos"},
              {"viruzo_mug", "Viruzo_"},
              {"murkslayer_mug", "dereze_stance"},
              {"murkslayer_mug_dereze", "dereze_mind"}};
// Things, lights and shots that are named after a person.
constexpr std::string_view no_bodies[] = {"prop_", "spr_light_", "spr_chargeball_"};

// The nearest to the heroine: soldiers share a portrait.
Handle who_has(Sprite portrait) {
    const Instance* her = hooks.visitor ? first(hooks.visitor) : nullptr;
    const Portrayed speaker(portrait);
    Handle nearest;
    double least = 1e9;
    for (const Handle it : everything()) {
        if (!it->visible || it->alpha == 0 || it->xscale == 0 || !speaker.is(*it)) continue;
        const double away = her ? length({it->x - her->x, it->y - her->y}) : 0;
        if (away >= least) continue;
        least = away;
        nearest = it;
    }
    return nearest;
}
bool same_speaker(const Page& one, const Page& other) { return about(one.portrait).name == about(other.portrait).name; }
// The last page before the open one that somebody else says; none: there is no such page.
const Page* answered(const TextBox& box) {
    for (int page = box.page - 1; page >= 0; --page)
        if (!same_speaker(box.pages[page], box.pages[box.page])) return &box.pages[page];
    return nullptr;
}
// True if the speaker has shown another portrait before, or none.
bool turns(const TextBox& box) {
    const Sprite face = box.pages[box.page].portrait;
    for (int page = box.page - 1; page >= 0; --page)
        if (const Sprite before = box.pages[page].portrait; about(before).name == about(face).name)
            return before != face;
    return true;
}
std::vector<Sentence> sentences(std::string_view words) {
    constexpr std::u32string_view ends = U".!?…。！？";
    std::vector<Sentence> all;
    std::u32string mark;
    int letters = 0;
    for (const char32_t letter : letters_of(words) + U' ') {
        const bool ended = ends.find(letter) == ends.npos && !mark.empty();
        if (ended) {
            const auto has = [&](std::u32string_view any) { return mark.find_first_of(any) != mark.npos; };
            const Tone tone = has(U"!！")                     ? Tone::exclaims
                              : has(U"?？")                   ? Tone::asks
                              : has(U"…") || mark.size() >= 3 ? Tone::trails_off
                                                              : Tone::tells;
            all.push_back({tone, letters});
            mark.clear();
        }
        if (ends.find(letter) != ends.npos) mark += letter;
        ++letters;
    }
    return all;
}
bool game_begins() { return frames_run() < 2; }
// Somebody tells what hurts when sad faces follow each other. A laugh or a shout ends it at once, calm words slowly.
struct {
    double sad = 0, near = 0;  // sad: how many pages, about
    Handle box;
    RoomName where;
    int page = -1, silent = 0;

    void follow() {
        constexpr int over = 240;  // frames without a word
        constexpr double most = 3, calms = 0.5, closes = 0.003, opens = 0.006;
        silent = text_box ? 0 : silent + 1;
        if (silent > over) sad = 0;
        if (game_begins()) box = {};  // its handle may be that of a box in the game before
        if (game_begins() || where != room()) sad = near = 0;
        where = room();
        if (text_box && !text_box->pages.empty() && (box != Handle(*text_box) || page != text_box->page)) {
            box = *text_box;
            page = text_box->page;
            if (const Portrait face = about(text_box->pages[page].portrait); face.name) switch (face.mood) {
                    case Mood::hurt:
                    case Mood::sad: sad = std::min(sad + 1, most); break;
                    case Mood::worried:
                    case Mood::calm:
                    case Mood::curious:
                    case Mood::sulky: sad = std::max(sad - calms, 0.0); break;
                    default: sad = 0;
                }
        }
        const double to = std::clamp((sad - 1) / (most - 1), 0.0, 1.0);
        near = step_to(near, to, to > near ? closes : opens);
    }
} confession;

Spoken read_box() {
    if (game_begins()) now = {};
    if (!text_box || text_box->pages.empty()) return {};
    const Page& page = text_box->pages[text_box->page];
    if (now.box != Handle(*text_box) || now.page != text_box->page)
        now = {.box = *text_box,
               .who = now.who,
               .to = now.to,
               .page = text_box->page,
               .turns = turns(*text_box),
               .goes_on = text_box->page > 0 && same_speaker(text_box->pages[text_box->page - 1], page),
               .sentences = sentences(text_box->says())};
    constexpr int shown = 2;  // frames until a scene has shown everybody
    if (++now.age == shown) {
        now.who = who_has(page.portrait);
        const Page* before = answered(*text_box);
        now.to = before ? who_has(before->portrait) : Handle{};  // who talks to himself stays as he stands
    }
    if (!now.who) return {};
    const Portrait face = about(page.portrait);
    const int letters = text_box->said();
    const auto next = std::ranges::find_if(now.sentences, [&](const Sentence& one) { return one.end > letters; });
    constexpr int standing = 26;  // px; people without steps who are wider lie there, sit or are bound
    constexpr Sprite beasts[] = {"chronos_mug", "mug_guardia", "mug_luminknight", "mug_npc_113", "mug_npc_114"};
    const SpriteInfo& figure = info(now.who->sprite);
    const bool human = std::ranges::find(beasts, page.portrait) == std::end(beasts);
    return {.who = now.who.get(),
            .to = now.to.get(),
            .mood = face.mood,
            .temper = face.temper,
            .turns = now.turns,
            .goes_on = now.goes_on,
            .page = page.text * static_cast<int>(Pages::most) + now.page + 1,
            .age = now.age,
            .sentences = static_cast<int>(next - now.sentences.begin()),
            .tone = next != now.sentences.end() ? next->tone
                    : now.sentences.empty()     ? Tone::tells
                                                : now.sentences.back().tone,
            .lies = human && !gait::shows_people(figure.gait) && figure.width > standing,
            .complete = text_box->complete()};
}
Spoken speech() {
    latest = read_box();
    confession.follow();
    return latest;
}
const bool ready = (what_is_said = speech, true);
}

const Spoken& latest_speech() { return latest; }
double confesses() { return game_begins() ? 0 : confession.near; }

Portrayed::Portrayed(Sprite portrait) : portrait_(portrait) {
    const Portrait face = about(portrait);
    group_ = face.group;
    figures_.push_back(face.figure);
    for (const auto& [other, figure] : others)
        if (has(other)) figures_.push_back(figure);
}
bool Portrayed::has(Sprite portrait) const {
    return portrait == portrait_ || (group_ && about(portrait).group == group_);
}
bool Portrayed::is(const Seat& one) const { return portrait_.text().find(one.who) != std::string::npos; }
bool Portrayed::is(const Instance& it) const {
    if (const Person& one = person(it.kind()); one.type) return has(one.portrait);
    const std::string& picture = it.sprite.text();
    if (const Company* all = company(picture))
        return std::ranges::any_of(all->seats, [&](const Seat& one) { return is(one); });
    return std::ranges::none_of(no_bodies, [&](std::string_view word) { return picture.starts_with(word); }) &&
           std::ranges::any_of(figures_, [&](std::string_view figure) { return shows_figure(it.sprite, figure); });
}
bool says_page(const Seat& one) {
    return latest.who && text_box && Portrayed(text_box->pages[text_box->page].portrait).is(one);
}
