#include "npcs/talker.h"

#include <algorithm>

#include "core/flags.h"
#include "core/people.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "overworld/figure.h"
#include "overworld/hearts.h"
#include "overworld/heroine.h"
#include "overworld/walls.h"
#include "painting/paint.h"
#include "runtime/random.h"
#include "scenes/actors.h"
#include "scenes/moves.h"

static std::vector<const Talker*>& all_talkers() {
    static std::vector<const Talker*> all;
    return all;
}
const std::vector<const Talker*>& talkers() { return all_talkers(); }
Talkers::Talkers(std::span<const Talker> list, const char* file) : Talkers(list, row<Townsperson>({}), file) {}
Talkers::Talkers(std::span<const Talker> list, TypeRow own, const char* file) {
    for (const Talker& one : list) {
        all_talkers().push_back(&one);
        own.kind = one.kind;
        Types({own}, file);
    }
}

void speaks(Scene& talk) { talk.owner.as<Townsperson>()->speak(); }
Script<int> says(Scene& s, int before, int after, const char* file, int line) {
    co_await beat(before, file, line);
    speaks(s);
    co_return co_await heard(after, file, line);
}
void rests(Scene& talk) { talk.owner.as<Townsperson>()->rest(); }
void leaves_off(Scene& talk) {
    rests(talk);
    talk.end();
}

Script<> usual_talk(Scene& s) {
    co_await says(s, 3, 4);
    rests(s);
    co_await beat(3);
}

void Townsperson::start() {
    const auto at = std::ranges::find(all_talkers(), acts_as(), &Talker::kind);
    if (at == all_talkers().end()) return;
    rules = *at;
    if (rules->rests >= 0 && rules->idle == still && words("frame").empty()) frame = rules->rests;
    if (rules->rests_as && words("sprite").empty()) sprite = rules->rests_as;
    for (const Move& to : rules->moved)
        if (to.when.holds()) {
            x = to.x;
            y = to.y;
            frame = to.frame;
        }
    placed_frame = frame;
    rate = rules->idle == animated || rules->hovers;
    // At least 8 px, so that the heroine still reaches the person after she has stepped back during a talk.
    further = std::max(setting("reach"), 8.0);
}
void Townsperson::step() {
    depth = -y;
    if (!rules) return;
    if (rules->leaves && !scene.running() && !when_holds()) return leave();
    if (rules->solid && visible) stand_solid(*this, body);
    if (rules->hovers) sinks = std::fmod(sinks + 0.05, 2);
    if (!scene.running()) idle();
    if (asked) stay_in_sight();
    asked &= talking() || scene.running();
    Answerer::step();
}
void Townsperson::idle() {
    if (rules->idle != looks_around || looked++ < looks_at) return;
    looked = 0;
    turn(*this, rng.one_of({Facing::down, Facing::left, Facing::up, Facing::right}));
    looks_at = rng.one_of({120, 180, 240, 300});
}
bool Townsperson::listens() const { return visible && rules && (rules->script || rules->talks.now()); }
Sequence Townsperson::course() const { return rules->script ? rules->script : usual_talk; }
void Townsperson::answer() {
    asked = true;
    if (rules->flips && std::fabs(heroine->x - x) > 10) xscale = heroine->x > x ? rules->flips : -rules->flips;
    if (rules->turns && !rules->flips) turn_to(*this, *heroine);
    first_talk(*this);
    if (!rules->at_once) return play(course(), person(kind()).portrait);
    heroine->stop();
    game.mode = Mode::frozen;
    speak();
    if (rules->spoken_flag) flag(rules->spoken_flag) = 1;
    if (rules->also) rules->also();
}
void Townsperson::speak() {
    if (const Speech* one = rules->talks.now()) talk(one->pages, rules->at_once, person(kind()).portrait);
}
void Townsperson::rest() {
    if (rules->spoken_flag) flag(rules->spoken_flag) = 1;
    if (rules->rests_as)
        sprite = rules->rests_as;
    else if (rules->rests >= 0)
        frame = rules->rests;
    else if (rules->rests == as_placed && rules->idle == still)
        frame = placed_frame;
}

void Townsperson::draw(Painter& paint) const {
    const bool stands = rules && rules->shadow && !rules->hovers && !shadowless;
    if (stands)
        paint.sprite(rules->broad ? Sprite("spr_shadow_large") : Sprite("spr_npc_shadow"), 0, x - 1, y + rules->floats);
    draw_person(paint, *this, lifted - (sinks > 1 ? 2 - sinks : sinks));
    if (stands) ankle_deep(paint, x, y);
}
