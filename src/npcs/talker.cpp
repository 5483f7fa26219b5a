#include "npcs/talker.h"

#include <algorithm>

#include "core/input.h"
#include "core/state.h"
#include "dialogue/moves.h"
#include "dialogue/text_box.h"
#include "npcs/affinity.h"
#include "overworld/heroine.h"
#include "overworld/walls.h"
#include "runtime/paint.h"
#include "runtime/random.h"
#include "runtime/world.h"

static std::vector<const Talker*>& all_talkers() {
    static std::vector<const Talker*> all;
    return all;
}
const std::vector<const Talker*>& talkers() { return all_talkers(); }
Talkers::Talkers(std::span<const Talker> list) {
    for (const Talker& one : list) {
        all_talkers().push_back(&one);
        Types{row<Townsperson>(one.kind)};
    }
}

namespace {
Townsperson& me(Scene& scene) { return static_cast<Townsperson&>(*scene.owner); }
// clang-format off
constexpr Row course[] = {
    passing(3, [](Scene& s) { me(s).speak(); }),
    once(7, [](Scene& s) { me(s).rest(); }),
    passing(10, [](Scene& s) { s.end(); }),
};
// clang-format on
}
const Sequence talk_course{course};

void Townsperson::start() {
    const auto at = std::ranges::find_if(all_talkers(), [&](const Talker* one) { return is(one->kind); });
    if (at == all_talkers().end()) return;
    rules = *at;
    if (!rules->there.holds()) return destroy(*this);
    if (const Sprite own = Sprite::find(words("sprite"))) sprite = own;
    placed_frame = frame = setting("frame", frame);
    rate = rules->idle == animated || rules->hovers;
    const double further = setting("reach");
    if (rules->reach == 1 && further == 0) return;
    const Box own = info(sprite).box;
    zone_width = (own.right - own.left) * rules->reach;
    zone_height = (own.bottom - own.top) * rules->reach + 2 * further;
}
void Townsperson::step() {
    depth = -y;
    stand_solid(*this, body);
    if (scene.running())
        scene.step();
    else
        idle();
}
void Townsperson::idle() {
    if (!rules) return;
    if (rules->hovers) sinks = std::fmod(sinks + 0.05, 2);
    if (rules->idle != looks_around || looked++ < looks_at) return;
    looked = 0;
    turn(*this, rng.one_of({Facing::down, Facing::left, Facing::up, Facing::right}));
    looks_at = rng.one_of({120, 180, 240, 300});
}
void Townsperson::contact(Instance&) {
    if (!rules || !input.pressed(Button::a) || game.mode != Mode::free || scene.running()) return;
    heroine->stop();
    if (rules->turns) turn_to(*this, *heroine);
    first_talk(*this);
    game.mode = Mode::frozen;
    if (rules->at_once) {
        speak();
        if (rules->told) flag(rules->told) = 1;
        if (rules->also) rules->also();
        return;
    }
    scene.owner = *this;
    scene.speaker = rules->face;
    scene.play(rules->script ? rules->script : talk_course);
}
void Townsperson::speak() {
    for (const Talker::Talk& one : rules->talks)
        if (one.when.holds()) return talk(one.pages, rules->at_once, rules->face);
    if (rules->at_once) game.mode = Mode::free;
}
void Townsperson::rest() {
    if (rules->told) flag(rules->told) = 1;
    if (rules->rests_as)
        sprite = rules->rests_as;
    else if (rules->rests >= 0)
        frame = rules->rests;
    else if (rules->rests == as_placed && rules->idle == still)
        frame = placed_frame;
}
void Townsperson::leave() {
    destroy(body);
    destroy(*this);
    scene.end();
}
void Townsperson::draw(Painter& paint) const {
    if (rules && rules->shadow && !rules->hovers) paint.sprite("spr_npc_shadow", 0, x - 1, y);
    paint.sprite(sprite, frame, x, y + (sinks > 1 ? 2 - sinks : sinks) - lifted,
                 {.xscale = xscale, .yscale = yscale, .angle = angle, .alpha = alpha, .tint = tint});
}
