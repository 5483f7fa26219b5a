#include <algorithm>
#include <array>
#include <cmath>
#include <vector>

#include "battle/attacks/dodge_box.h"
#include "battle/attacks/turning.h"
#include "battle/engine/battle.h"
#include "core/input.h"
#include "driver/player.h"
#include "runtime/space.h"
#include "runtime/world.h"

// What simulated players do against an enemy's attack: step aside, turn round, raise the shield, fly between bullets.
namespace {
// Whether this hazard will strike somebody who stands at `place` on `panel` in the next `within` frames.
bool strikes(const Hazard& rule, Vec place, unsigned panel, int within) {
    if (!rule.it || !(rule.strikes & panel)) return false;
    const Instance& it = *rule.it;
    const Vec speed{it.x - it.previous_x, it.y - it.previous_y};
    const double pictures = it.rate * info(it.sprite).speed;
    constexpr int glance = 2;
    constexpr double body = 22;
    for (int ahead = 0; ahead <= within; ahead += glance) {
        const double across = std::fabs(it.x + speed.x * ahead - place.x),
                     down = std::fabs(it.y + speed.y * ahead - place.y);
        if (rule.live.has(it.frame + pictures * ahead) && (rule.reach <= 0 || across <= rule.reach) &&
            (!rule.touch || (across < body && down < body)))
            return true;
    }
    return false;
}
bool threatened(const Attacker& by, int panel, int within) {
    const Vec place = panel > 0 ? by.middle_of(panel) : Vec{by.target().x, by.target().y};
    return std::ranges::any_of(battle.turn.hazards, [&](const Hazard& one) {
        return strikes(one, place, panel > 0 ? panel_bit(panel) : everywhere, within);
    });
}
constexpr int foresight = 24, last_moment = 14;

unsigned step_aside(const Attacker& by, int panel) {
    struct Way {
        Button button;
        int column, row;
    };
    constexpr Way ways[] = {{Button::up, 0, -1}, {Button::down, 0, 1}, {Button::left, -1, 0}, {Button::right, 1, 0}};
    const int columns = battle.turn.field == Field::grid ? 3 : 1;
    const unsigned marked = marked_panels(by);
    for (const bool heeds_marks : {true, false})
        for (const Way& way : ways) {
            const int c = column_of(panel) + way.column, r = row_of(panel) + way.row;
            if (c < 0 || c >= columns || r < 0 || r > 2) continue;
            const int there = panel_at(c, r);
            if (heeds_marks && (marked & panel_bit(there))) continue;
            if (!threatened(by, there, foresight)) return bit(way.button);
        }
    return 0;
}
// The arrow button that turns the attacked member towards the nearest thing that flies at this member (a Comer). 0: the
// member faces it already, or nothing comes.
unsigned face(const Attacker& by) {
    const Instance* next = nullptr;
    for (const Hazard& one : battle.turn.hazards)
        if (const Comer* it = one.it.as<Comer>();
            it && (!next || std::fabs(it->x - by.target().x) < std::fabs(next->x - by.target().x)))
            next = it;
    if (!next || next->xscale * by.target().xscale < 0) return 0;
    return bit(next->xscale < 0 ? Button::right : Button::left);
}
}

unsigned marked_panels(const Attacker& by) {
    constexpr double turns_back = 56;  // px; a hazard that is further past its target does not come back
    unsigned panels = battle.turn.danger;
    for (const Hazard& one : battle.turn.hazards) {
        if (!one.it || !one.it->visible || one.strikes == everywhere || one.it->frame > one.live.high) continue;
        const bool past = one.it->hspeed < 0 && one.it->x < by.tile().x - turns_back;
        if (!past) panels |= one.strikes;
    }
    return panels;
}

unsigned wanted() {
    if (battle.turn.prompt) return battle.turn.prompt->wants() | battle.turn.prompt->holds();
    if (battle.enemy() < 0) return 0;
    const Attacker by{battle.enemy(), 0};
    if (const unsigned way = face(by)) return way;
    const int panel = by.panel();
    const bool marked = panel > 0 && (marked_panels(by) & panel_bit(panel));
    if (!marked && !threatened(by, panel, foresight)) return 0;
    const BattleActor& body = by.target();
    // A member in pain cannot step aside, only raise the shield.
    const bool in_pain = !body.hurt && body.sprite == by.victim().role().hurt;
    const unsigned aside = battle.turn.dodging && panel > 0 && !in_pain ? step_aside(by, panel) : 0;
    return aside || !threatened(by, panel, last_moment) ? aside : bit(Button::b);
}

// ---- in the dodge box

namespace {
struct Seen {  // a bullet in the dodge box, and where it will be
    Vec at, speed;
    double angle, spin;
    Box edges;  // the edges that the bullet would have at x = 0, y = 0 if it were not rotated
    Vec across;

    // Begins with the values of the frame before: in each frame the party member moves first, then the bullet can hit,
    // and only then the bullet moves.
    explicit Seen(const Bullet& it)
        : at{it.previous_x, it.previous_y},
          speed{it.x - it.previous_x, it.y - it.previous_y},
          angle(it.angle - it.spin),
          spin(it.spin) {
        Instance level = it;
        level.angle = 0;
        edges = box_at(level, 0, 0);
    }
    void go_on(int frames) {
        at = at + Vec{speed.x * frames, speed.y * frames};
        angle += spin * frames;
        across = along(1, angle);
    }
    bool meets(Vec her, double near) const {
        const Vec way = her - at;
        const double u = dot(way, across), v = way.y * across.x - way.x * across.y;
        return u > edges.left - near && u < edges.right + near && v > edges.top - near && v < edges.bottom + near;
    }
};
}
// Looks 0.8 s ahead for the path on which no bullet hits the heroine, or the first one hits her as late as possible.
unsigned fly_between() {
    constexpr Vec ways[] = {{0, 0}, {1, 0}, {-1, 0}, {0, 1}, {0, -1}, {1, 1}, {1, -1}, {-1, 1}, {-1, -1}};
    constexpr int pause = 2, glances = 24;        // the search takes 24 steps of 2 frames
    constexpr double step = 2 * pause, near = 6;  // px that the heroine flies in a step; px to keep from bullets
    constexpr int places = 2 * DodgeBox::room / step + 1;
    struct Path {
        double risk = 1e9;
        Vec first;
    };
    std::vector<Seen> bullets;
    for (const Handle one : everything())
        if (const Bullet* it = one.as<Bullet>()) bullets.emplace_back(*it);
    const DodgeBox& box = *dodge_box;
    const int column = static_cast<int>((box.x - box.centre.x + DodgeBox::room) / step),
              row = static_cast<int>((box.y - box.centre.y + DodgeBox::room) / step);
    std::array<std::array<Path, places>, places> now;
    now[column][row].risk = 0;
    for (int i = 1; i <= glances; ++i) {
        for (Seen& one : bullets) one.go_on(pause);
        decltype(now) next;
        for (int c = std::max(0, column - i); c <= std::min(places - 1, column + i); ++c)
            for (int r = std::max(0, row - i); r <= std::min(places - 1, row + i); ++r) {
                Path& to = next[c][r];
                for (const Vec way : ways) {
                    const int from_c = c - static_cast<int>(way.x), from_r = r - static_cast<int>(way.y);
                    if (from_c < 0 || from_r < 0 || from_c >= places || from_r >= places) continue;
                    const Path& from = now[from_c][from_r];
                    const double risk = from.risk + (way == Vec{} ? 0 : 0.001 * i);  // early moves are a little better
                    if (risk < to.risk) to = {risk, i == 1 ? way : from.first};
                }
                const Vec her{box.x + (c - column) * step, box.y + (r - row) * step};
                if (std::ranges::any_of(bullets, [&](const Seen& one) { return one.meets(her, near); }))
                    to.risk += 1 + glances - i;
                if (i == glances) to.risk += length(her - box.centre) / 500;
            }
        now = next;
    }
    const Path* best = &now[column][row];
    for (const auto& line : now)
        for (const Path& one : line)
            if (one.risk < best->risk) best = &one;
    return arrows(best->first);
}
