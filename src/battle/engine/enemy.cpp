#include <algorithm>
#include <string_view>

#include "battle/enemies/names.h"
#include "battle/engine/frame.h"
#include "core/controller.h"
#include "core/state.h"
#include "painting/paint.h"
#include "runtime/log.h"
#include "runtime/random.h"
#include "runtime/world.h"

namespace {
std::vector<Attack>& attacks() {
    static std::vector<Attack> all;
    return all;
}
std::vector<Species>& kinds() {
    static std::vector<Species> all;
    return all;
}
// Splits a list of attack names at its commas. "5 reflect orb" gives the name "reflect orb" five times.
std::vector<std::string_view> split(std::string_view names) {
    std::vector<std::string_view> all;
    while (!names.empty()) {
        const std::size_t comma = std::min(names.find(','), names.size());
        std::string_view one = names.substr(0, comma);
        int weight = 1;
        if (one[0] >= '1' && one[0] <= '9') {
            weight = one[0] - '0';
            one.remove_prefix(2);
        }
        all.insert(all.end(), static_cast<std::size_t>(weight), one);
        names.remove_prefix(std::min(comma + 1, names.size()));
        while (names.starts_with(' ')) names.remove_prefix(1);
    }
    return all;
}
const Types types{row<Enemy>("obj_bm_parent")};

void slide(double& value, double target) { value = glide(value, target, 0.2); }

// Removes the tiles that an attack has laid on the floor panels, even if its script ends early.
struct Carpet {
    Kind tile;
    ~Carpet() {
        if (tile) destroy_all(tile);
    }
};

// Moves the fighters for an attack in the middle of the view: the attacked party member to the left, the attacking
// enemy to the right, all others out of the way.
struct Duel {
    Attacker& by;
    Fighter& victim = by.victim();
    Fighter& partner = battle.party[victim.who == her ? him : her];

    void make_room(double up) const {  // the other enemies stand `up` px above their places; 0: in their places
        for (std::size_t i = 0; i < 3; ++i) {
            Foe& foe = battle.foes[i];
            if (!foe.it || static_cast<int>(i) == by.slot) continue;
            slide(foe.it->y, foe.it->start_y - up);
            slide(foe.tile->y, foe.tile->start_y - up);
        }
    }
    void drop_partner(double down) const {
        if (!partner.here()) return;
        partner.tile->y = partner.tile->start_y + down;
        slide(partner.body().y, partner.tile->y);
    }
    // Near the edge of a room the enemy may already stand where his attack begins. Then the attack must wait for the
    // party member.
    bool victim_nearly_there() const {
        constexpr double nearly = 8;
        return std::fabs(victim.body().x - victim.tile->x) < nearly;
    }
    bool gather() const {
        victim.tile->x = view.x + view.width / 4;
        victim.tile->y = view.y + view.height / 2 + 16;
        if (victim.body().sprite != victim.role().guard) victim.body().pose(victim.role().guard, 0, 0.25);
        slide(victim.body().x, victim.tile->x);
        slide(victim.body().y, victim.tile->y);
        drop_partner(80);
        Instance &self = by.self(), &tile = by.own_tile();
        tile.x = view.x + view.width * 3 / 4;
        tile.y = victim.tile->y + 16;
        slide(tile.y, tile.start_y - 48);  // moves up a little, like the tiles of the other enemies
        battle.turn.shows_pose = true;
        slide(self.x, tile.x);
        slide(self.y, victim.tile->y);
        make_room(48);
        return std::fabs(self.x - tile.x) <= 1 && victim_nearly_there();
    }
    void lay(const Tiling& floor) const {
        constexpr int home = 2, first_panel = 1, last_panel = 9;
        const double depth = victim.tile->depth - 1;
        for (int panel = first_panel; floor.tile && panel <= last_panel; ++panel) {
            if (panel == home) continue;
            const bool lies = rng.whole(0, 2) >= 3 - floor.chances || (floor.always & panel_bit(panel));
            const Vec at = by.middle_of(panel);
            if (lies) create(floor.tile, at.x, at.y, depth)->rate = 0;
        }
    }
    void stand_on_tiles() const {
        victim.body().x = victim.tile->x;
        victim.body().y = victim.tile->y;
        if (partner.here()) partner.body().y = partner.tile->y;
    }
    void settle() const {
        stand_on_tiles();
        victim.body().shielding = 0;
    }
    void send_home(bool from_above) const {
        victim.tile->x = victim.tile->start_x;
        victim.tile->y = victim.tile->start_y;
        if (partner.here()) partner.tile->y = partner.tile->start_y;
        Instance &self = by.self(), &tile = by.own_tile();
        tile.x = tile.start_x;
        tile.y = tile.start_y;
        if (from_above) {
            self.x = tile.x;
            self.y = tile.y - 120;
        }
    }
    bool slide_home(const Attack& how) const {
        Instance& self = by.self();
        const Vec home = by.foe().home;
        slide(self.x, home.x);
        slide(self.y, home.y);
        make_room(0);
        slide(victim.body().x, victim.tile->x);
        slide(victim.body().y, victim.tile->y);
        if (partner.here()) slide(partner.body().y, partner.tile->y);
        if (how.from_there)
            return std::fabs(victim.body().x - victim.tile->x) <= 1 && std::fabs(victim.body().y - victim.tile->y) <= 1;
        const bool there = how.drop_in ? self.y >= home.y - 1 : std::fabs(self.x - home.x) <= 1;
        return there && victim_nearly_there();
    }
    void arrive_home() const {
        stand_on_tiles();
        for (const Foe& foe : battle.foes) {
            foe.it->x = foe.home.x;
            foe.it->y = foe.home.y;
            foe.tile->x = foe.tile->start_x;
            foe.tile->y = foe.tile->start_y;
        }
        if (victim.up()) victim.stand();
        victim.body().xscale = -victim.role().side;
        victim.body().hurt = false;
    }
};
}

Attacks::Attacks(std::initializer_list<Attack> rows) {
    for (const Attack& one : rows) {
        if (std::ranges::count(attacks(), one.name, &Attack::name))
            mistake([name = one.name] { return "two attacks are called " + std::string(name); });
        attacks().push_back(one);
    }
}
const Attack* attack(std::string_view name) {
    for (const Attack& one : attacks())
        if (name == one.name) return &one;
    complain_once("no attack is called " + std::string(name));
    return nullptr;
}
static Script<> pass(Attacker&) { co_return; }
static const Attacks nothing{{.name = "pass", .staged = false, .rest = 0, .play = pass}};
std::vector<std::string_view> attacks_of(int id) {
    const Species& kin = species(id);
    return split(tier_of(id) > 0 && kin.higher_attacks ? kin.higher_attacks : kin.attacks);
}
const Attack& choose_attack(int id) {
    const std::vector<std::string_view> all = attacks_of(id);
    const Attack* chosen = all.empty() ? nullptr : attack(rng.one_of(all));
    return chosen ? *chosen : *attack("pass");
}
Bestiary::Bestiary(std::initializer_list<Species> rows) { kinds().insert(kinds().end(), rows.begin(), rows.end()); }
std::span<const Species> bestiary() { return kinds(); }
const Species& species(int id) {
    static const Species nobody;
    for (const Species& one : bestiary())
        if (id > 0 && id >= one.id && id < one.id + 3) return one;
    return nobody;
}
std::set<int> sightings() {
    std::set<int> all;
    for (const Species& one : bestiary())
        if (one.seen) all.insert(one.seen);
    return all;
}

Ability ability_of(int id) {
    const Species& kin = species(id);
    return tier_of(id) >= kin.able_from && game.story >= kin.able_since ? kin.ability : Ability::none;
}

Script<> enemy_turn(Attacker& t, const Attack& how) {
    const Duel duel{t};
    Turn& turn = battle.turn;
    turn.acting_pose = how.acting_pose;
    const auto gain = [&] {
        const double twice = how.doubles ? rng.one_of({1, 2}) : 1;
        t.power() = std::max(0.0, t.power() + twice * t.by(how.power));
    };
    if (!how.staged) {
        gain();
        co_await how.play(t);
        t.calm();
    } else {
        turn.field = how.field;
        if (const Sprite side = t.by(how.side)) t.self().pose(side);
        const Carpet carpet{how.floor.tile};
        bool laid = false;
        co_await at_once([&] {
            const bool there = duel.gather();
            if (t.by(how.side)) t.self().frame = 0;  // the animation stands still until the enemy has arrived
            if (!std::exchange(laid, true)) duel.lay(how.floor);
            return there;
        });
        gain();
        duel.settle();
        turn.dodging = how.field != Field::none;
        const Vec stood{t.self().x, t.self().y};
        co_await how.play(t);
        t.calm();
        turn.dodging = turn.shows_pose = false;
        turn.field = Field::none;
        turn.danger = nowhere;
        if (how.floor.tile) destroy_all(how.floor.tile);
        if (!how.from_there) {
            t.self().x = stood.x;
            t.self().y = stood.y;
        }
        duel.send_home(how.drop_in);
        if (!how.flows) co_await next;
        co_await at_once([&] { return duel.slide_home(how); });
        if (how.drop_in) effect("spr_smoke4", t.self().x, t.self().y, {.depth = t.self().depth + 10});
        duel.arrive_home();
    }
    if (how.rest > 0) co_await frames(how.rest - (how.flows ? 1 : 0));
}

// ---- the enemy himself

void Enemy::step() {
    if (battle.enemy() != slot || game.mode != Mode::battle) return;
    Turn& now = battle.turn;
    if (!now.attack) return;  // no attack is chosen yet: the enemy is stunned, or a hint is shown
    ++acted;
    if (!now.script) {  // the attack was chosen in this frame; its script begins in the next one
        turn = {slot, tier_of(id())};
        now.script = Performance(enemy_turn(turn, *now.attack));
        now.traced = now.attack->traced;
        return;
    }
    const bool over = now.script.step(now.prompt != nullptr);
    if (!over) return dodge_frame(turn);
    end_enemy_turn();
}

Pause windup(int count, const char* file, int line) {
    return {[count]() mutable { return (battle.turn.throws_in = --count) <= 0; }, false, file, line};
}
Pause windup(Clock& clock, int time, const char* file, int line) {
    const bool there = clock.now >= time;
    return {[&clock, time, there] { return there || (battle.turn.throws_in = time - ++clock.now) <= 0; }, there, file,
            line};
}
