#include "doors/gate.h"

#include <algorithm>
#include <vector>

#include "core/condition.h"
#include "core/depths.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "overworld/camera.h"
#include "overworld/heroine.h"
#include "runtime/paint.h"
#include "runtime/world.h"

static std::vector<const GateRow*>& gates() {
    static std::vector<const GateRow*> all;
    return all;
}
Gates::Gates(std::span<const GateRow> rows) {
    for (const GateRow& one : rows) {
        gates().push_back(&one);
        TypeRow type = one.type;
        type.kind = one.kind;
        Types{type};
    }
}

void Gate::start() {
    const auto at = std::ranges::find_if(gates(), [&](const GateRow* one) { return is(one->kind); });
    if (at != gates().end()) rules = *at;
    scene.owner = Handle(*this);
    if (setting("leads") != 0) {
        pose("prop_floor_way");
        depth = depths::on_floor - 100;
    }
}
void Gate::draw(Painter& paint) const {
    const auto leads = Facing(static_cast<int>(setting("leads")));
    if (leads == Facing::as_before) return Instance::draw(paint);
    constexpr double deep = 12;
    const bool across = leads == Facing::up || leads == Facing::down;
    const double wide = across ? zone_width : zone_height, angle = degrees(leads) - degrees(Facing::down);
    const double middle_x = std::clamp(x, deep / 2, room_size().x - deep / 2),  // some lie beyond the edge
        middle_y = std::clamp(y, deep / 2, room_size().y - deep / 2);
    const auto along = [&](double aside, Sprite look, double picture, const Look& how) {
        paint.sprite(look, picture, middle_x + (across ? aside : 0), middle_y + (across ? 0 : aside), how);
    };
    enum { lit, beam, post };
    const bool shut = barred() || (rules && rules->shut && rules->shut(*this));
    along(0, "prop_floor_sill", shut ? beam : lit, {.xscale = wide / deep, .angle = angle});
    if (shut) {
        for (const int side : {-1, 1}) along(side * (wide / 2 - 2), "prop_floor_sill", post, {});
        return;
    }
    const double each = std::clamp(wide / 3, 9.0, 16.0);
    const int count = static_cast<int>(wide / each + 0.01);
    for (int i = 0; i < count; ++i) along((i - (count - 1) / 2.0) * each, sprite, frame, {.angle = angle});
}
bool Gate::listens() const { return rules && rules->press; }
void Gate::contact(Instance&) {
    if (!rules || rules->press || scene.running() || game.mode != Mode::free || requested_room()) return;
    if (!takes_back(*this)) return answer();
    heroine->x = heroine->previous_x;
    heroine->y = heroine->previous_y;
}
namespace {
// clang-format off
constexpr Row refusal[] = {
    once(6, [](Scene& s) { tell(static_cast<int>(s.owner->setting("closed_text", 900001)), false); }),
    back_off(21)};
// clang-format on
constexpr Sequence closed{refusal};
}
bool Gate::barred() const {
    const std::string& when = words("closed_when");
    return !when.empty() && condition_holds(when);
}
void Gate::answer() {
    const bool refuses = barred();
    if (!refuses && rules->shut && !rules->shut(*this)) return rules->pass(*this);
    turn(rules->facing);
    play(refuses ? closed : rules->scene);
    scene.step();
}

bool walked_back(Scene& scene) {
    if (const double aside = scene.owner->setting("special_x"); aside != 0) {
        if (heroine->x == aside) return true;
        heroine->sprite = facing(heroine->x > aside ? 180 : 0);
        heroine->x = step_to(heroine->x, aside, 1);
        heroine->rate = 1;
        heroine->tread();
        return false;
    }
    const double end = scene.owner->setting("special_y", heroine->y);
    const bool down = end > scene.owner->y;
    if (down ? heroine->y >= end : heroine->y <= end) return true;
    stride_off(down);
    return false;
}
void stride_off(bool down) {
    heroine->y += down ? 1 : -1;
    heroine->sprite = facing(down ? 270 : 90);
    heroine->rate = 1;
    heroine->tread();  // or her followers would stay behind
}
void set_free(Scene& scene) {
    heroine->stop();
    camera->back_to_her();
    scene.end();
}

void Entrance::draw_screen(Painter& paint) const {
    if (black > 0) paint.rectangle(0, 0, 320, 180, 0, black);
}
bool covered(Scene& scene, double black) {
    double& now = static_cast<Entrance&>(*scene.owner).black;
    if (now == black) return true;
    now = step_to(now, black, 0.05);
    return false;
}
