#include "network/viruses.h"

#include <algorithm>

#include "core/audio.h"
#include "core/step_order.h"
#include "network/avatar.h"
#include "network/run.h"
#include "painting/paint.h"
#include "runtime/log.h"
#include "runtime/random.h"
#include "runtime/world.h"

struct Breed {
    Kind kind;
    int hp;
    void (*live)(Virus&);
    // The enemy sleeps and cannot be harmed until this arena has closed behind Viriv. 0: it never sleeps.
    std::size_t arena = 0;
    bool last = false;  // the network is cleared when this enemy falls, even if others are left
};

namespace {
constexpr Box core{704, 512, 1040, 768};  // px: the hall in the middle of network 2
bool in_core(const Instance& it) { return it.start_x > core.left && it.start_y > core.top && it.start_y < core.bottom; }

void crawl(Virus& it) {
    enum { crawling, threatening, running, resting };
    ++it.clock;
    it.yscale = it.phase == threatening ? 1.25 : 1;
    it.rate = it.phase == threatening ? 3 : 1;
    if (it.phase == crawling) {
        if (it.near(96)) return it.next(threatening);
        it.walk({it.clock % 160 < 80 ? -0.5 : 0.5, 0});
    } else if (it.phase == threatening) {
        if (it.clock < 30) return;
        it.aim = with_length(it.to_her(), 1.25);
        it.next(running);
    } else if (it.phase == running) {
        it.walk(it.aim);
        if (it.clock == 60) it.next(resting);
    } else if (it.clock == 60) {
        it.next(crawling);
    }
}

void bounce(Virus& it) {
    if (it.phase == 0) {
        if (!it.near(320)) return;
        it.aim.x = rng.one_of({-0.7, 0.7});
        it.aim.y = rng.one_of({-0.7, 0.7});
        it.next(1);
    }
    if (!it.walk({it.aim.x * it.pace, 0})) it.aim.x = -it.aim.x;
    if (!it.walk({0, it.aim.y * it.pace})) it.aim.y = -it.aim.y;
}

void pace_up_and_down(Virus& it) {
    if (it.y <= it.place(0, -59).y) it.phase = 1;
    if (it.y >= it.place(0, 66).y) it.phase = 0;
    it.y += it.phase ? 1 : -1;
    if (++it.clock % 90 == 0) it.fire(it.to_her().x < 0 ? 180 : 0);
}

void from_corner_to_corner(Virus& it) {
    static constexpr Vec corners[] = {{-160, -72}, {32, -72}, {32, 24}, {-160, 24}};
    const Vec corner = it.place(corners[it.phase % 4].x, corners[it.phase % 4].y);
    if (Vec{it.x, it.y} != corner) return it.approach(corner, 1.5);
    if (++it.clock == 30) it.fire_round(4, it.phase % 2 ? 45 : 0);
    if (it.clock == 70) it.next(it.phase + 1);
}

void follow_and_aim(Virus& it) {
    constexpr int following = 100, standing = 50;
    const int now = it.clock++ % (following + standing);
    if (now < following) it.walk(with_length(it.to_her(), 0.75));
    if (now == following + standing / 2) it.fire_at_her({-23, 0, 23});
}

void circle_in_the_core(Virus& it) {
    constexpr Vec middle{-32, -24};
    double& turn = it.aim.x;
    if (it.phase == 0) {
        if (!it.has_visitor()) return;
        turn = maths::atan2(-middle.y, -middle.x);
        it.next(1);
    }
    turn += 0.02;
    const Vec now = it.place(middle.x + 40 * maths::cos(turn), middle.y + 40 * maths::sin(turn));
    it.x = now.x;
    it.y = now.y;
    if (++it.clock % 110 == 0) it.fire_round(2 * it.hp < it.full ? 8 : 6, rng.real(0, 360));
}

void creep(Virus& it) {
    it.xscale = std::copysign(it.xscale, it.to_her().x);  // the map may have made it larger
    if (it.setting("last") == 1) {
        it.walk(with_length(it.to_her(), 0.5));
        return;
    }
    it.y += it.phase ? 0.25 : -0.25;
    if (std::fabs(it.y - it.start_y) >= 16) it.phase = it.y < it.start_y;
    if (it.near(112) && ++it.clock % 120 == 60) it.fire_at_her({0});
}

void rain(Virus& it) {
    const bool angry = 2 * it.hp < it.full;
    if (it.x <= it.place(-88, 0).x) it.phase = 1;
    if (it.x >= it.place(88, 0).x) it.phase = 0;
    it.x += (it.phase ? 1 : -1) * (angry ? 1.25 : 1);
    if (++it.clock < (angry ? 80 : 100)) return;
    it.clock = 0;
    const auto strike = [](double beside) { create("obj_network4_boss_hazard", avatar->x + beside, avatar->y); };
    strike(0);
    if (angry) {
        strike(-48);
        strike(48);
    }
}

void circle(Virus& it) {
    constexpr double radius = 24;
    const double turn = 0.03 * it.clock++;
    it.x = it.start_x + radius * maths::cos(turn);
    it.y = it.start_y + radius * maths::sin(turn);
    constexpr int rests = 150;
    if (!it.near(160) || ++it.phase % rests != 0) return;
    if (it.is("obj_virus5_2") || it.is("obj_virus5_5"))
        it.fire_round(4, it.phase % (2 * rests) ? 0 : 45);
    else
        it.fire_at_her({0});
}

// The enemy of network 6: it follows Viriv, at 40 HP it begins to circle, at 20 HP it begins to dash at her.
void duel(Virus& it) {
    enum { following, calming, circling, calming_again, dashing };
    ++it.clock;
    if (it.phase == following && it.hp <= 40) it.next(calming);
    if (it.phase == circling && it.hp <= 20) it.next(calming_again);
    switch (it.phase) {
        case following:
            it.approach(it.place(std::clamp(avatar->x - it.start_x, -160.0, 160.0), -120), 1);
            if (it.clock % 100 == 0) it.fire_at_her({0});
            break;
        case calming:
        case calming_again:
            it.x = glide(it.x, it.place(0, 0).x, 0.08);
            it.y = glide(it.y, it.place(0, -100).y, 0.08);
            if (it.clock == 60) it.next(it.phase + 1);
            break;
        case circling: {
            const double turn = 0.016 * it.clock;
            it.approach(it.place(112 * maths::sin(turn), -64 - 72 * maths::cos(turn)), 2.5);
            if (it.clock % 120 == 0) it.fire_at_her({-29, 0, 29});
            break;
        }
        default: {
            constexpr int stands = 40, dashes = 60, round = 130;
            const int now = (it.clock - 1) % round;
            if (now == 0)
                it.aim = it.place(std::clamp(avatar->x - it.start_x, -170.0, 170.0),
                                  std::clamp(avatar->y - it.start_y, -180.0, 70.0));
            if (now >= stands && now < stands + dashes) it.approach(it.aim, 2.5);
            if (now == stands + dashes) it.fire_round(8, 0);
        }
    }
}

constexpr Breed breeds[] = {{"obj_virus", 4, crawl},
                            {"obj_virus2", 4, bounce},
                            {"obj_virus3_1", 12, pace_up_and_down, 1},
                            {"obj_virus3_2", 16, from_corner_to_corner, 2},
                            {"obj_virus3_3", 16, follow_and_aim, 3},
                            {"obj_virus3_4", 24, circle_in_the_core},
                            {"obj_virus4_1", 4, creep},
                            {"obj_virus4_2", 4, creep},
                            {"obj_virus4_3", 4, creep},
                            {"obj_virus4_4", 4, creep},
                            {"network4_boss", 40, rain, 1, true},
                            {"obj_virus5_1", 40, circle},
                            {"obj_virus5_2", 40, circle},
                            {"obj_virus5_3", 40, circle},
                            {"obj_virus5_4", 40, circle},
                            {"obj_virus5_5", 40, circle},
                            {"obj_virus5_6", 40, circle},
                            {"obj_virus6", 60, duel},
                            {"network7_enemy", 4, creep}};
}

void Virus::start() {
    breed = std::ranges::find(breeds, acts_as(), &Breed::kind);
    if (breed == std::end(breeds)) {
        complain_once(kind().text() + " has no row in `breeds`, network/viruses.cpp");
        breed = breeds;
    }
    const int usual = breed->kind == "obj_virus2" && in_core(*this) ? 9 : setting("last") == 1 ? 24 : breed->hp;
    hp = full = static_cast<int>(setting("hp", usual));
}
void Virus::step() {
    depth = -y;
    if (white_ > 0) --white_;
    if (!run->playing() || sleeps()) return;
    if (hall_.empty()) measure_hall();
    breed->live(*this);
}
void Virus::contact(Instance& her) {
    // Viriv is hurt only if she comes further than this into the enemy's box, in px.
    constexpr double softer = 2;
    const Box mine = box_of(*this), hers = box_of(her);
    if (mine.left + softer < hers.right && hers.left < mine.right - softer && mine.top + softer < hers.bottom &&
        hers.top < mine.bottom - softer)
        hurt(*this);
}
void Virus::draw(Painter& paint) const {
    paint.sprite(
        sprite, frame, x, y,
        {.xscale = xscale, .yscale = yscale, .angle = angle, .alpha = alpha, .tint = tint, .flat = white_ > 0});
}

// An enemy in an arena sleeps until Viriv has stepped on the trap there and the arena has closed behind her.
bool Virus::sleeps() const {
    const Arena now = run->arenas[breed->arena];
    return breed->arena && (now == Arena::closing || (now == Arena::open && trap_waits(breed->arena)));
}
bool Virus::wins() const { return breed->last || setting("last") == 1; }
void Virus::struck() {
    if (hp <= 0 || sleeps()) return;
    white_ = 4;
    hp -= run->power;
    if (hp <= 0) fall();
}
void Virus::fall() {
    effect_before(*this, "explosion_15");
    sound("snd_explosion");
    ++run->fallen;
    if (breed->arena) run->arenas[breed->arena] = Arena::open;
    if (breed->kind == "obj_virus2" && in_core(*this))  // the other enemies of this kind in the core get faster
        each(breed->kind, [](Instance& it) {
            if (in_core(it)) static_cast<Virus&>(it).pace += 0.25;
        });
    const bool won = wins() || count("network_enemy") == 1;
    destroy(*this);
    if (!won) return;
    clear_hazards();
    run->end(Outcome::cleared);
}

// ---- moves

Vec Virus::to_her() const { return {avatar->x - x, avatar->y - y}; }

// An enemy's hall ends at the walls and closed doors around the place where the enemy begins. The enemy never leaves
// it, even if a door opens later.
void Virus::measure_hall() {
    constexpr double step_size = 4, widest = 1000;
    const auto reach = [&](double across, double down) {
        double gone = 0;
        while (gone < widest && !blocked(*this, x + across * gone, y + down * gone, "obj_wall_base")) gone += step_size;
        return gone;
    };
    hall_ = {x - reach(-1, 0), y - reach(0, -1), x + reach(1, 0), y + reach(0, 1)};
}
Vec Virus::place(double across, double down) const {
    constexpr double rim = 4;
    return {std::max(hall_.left + rim, std::min(hall_.right - rim, start_x + across)),
            std::max(hall_.top + rim, std::min(hall_.bottom - rim, start_y + down))};
}
bool Virus::has_visitor() const {
    return avatar->x > hall_.left && avatar->x < hall_.right && avatar->y > hall_.top && avatar->y < hall_.bottom;
}
bool Virus::walk(Vec by) {
    bool free = true;
    const auto go = [&](double across, double down) {
        if (across == 0 && down == 0) return;
        const double there_x = x + across, there_y = y + down;
        const bool inside =
            there_x > hall_.left && there_x < hall_.right && there_y > hall_.top && there_y < hall_.bottom;
        if (!inside || blocked(*this, there_x, there_y, "obj_wall_base"))
            free = false;
        else {
            x = there_x;
            y = there_y;
        }
    };
    go(by.x, 0);
    go(0, by.y);
    return free;
}
void Virus::approach(Vec place, double speed) {
    const Vec way = place - Vec{x, y}, now = length(way) <= speed ? way : with_length(way, speed);
    x += now.x;
    y += now.y;
    if (length(way) <= speed) {
        x = place.x;
        y = place.y;
    }
}
void Virus::fire(double direction) const {
    constexpr double speed = 0.95;  // px per frame: slow enough for a player who reacts after half a second
    create("obj_network_enemy_projectile", x, y)->head_for(direction, speed);
}
void Virus::fire_at_her(std::initializer_list<double> beside) const {
    for (const double angle : beside) fire(direction(to_her()) + angle);
}
void Virus::fire_round(int count, double from) const {
    for (int i = 0; i < count; ++i) fire(from + 360.0 * i / count);
}

// ---- the HP bars of the six enemies in network 5

namespace {
struct Bar {
    Kind kind, whose;
};
constexpr Bar bars[] = {{"obj_hp_bar5_1", "obj_virus5_1"}, {"obj_hp_bar5_2", "obj_virus5_2"},
                        {"obj_hp_bar5_3", "obj_virus5_3"}, {"obj_hp_bar5_4", "obj_virus5_4"},
                        {"obj_hp_bar5_5", "obj_virus5_5"}, {"obj_hp_bar5_6", "obj_virus5_6"}};
struct HpBar : Instance {
    const Bar* rules = nullptr;
    void start() override {
        depth = -100;
        rules = std::ranges::find(bars, acts_as(), &Bar::kind);
    }
    void step() override {
        if (!exists(rules->whose)) destroy(*this);
    }
    void draw(Painter& paint) const override {
        const auto* whose = static_cast<const Virus*>(first(rules->whose));
        paint.sprite(sprite, frame, x, y);
        if (whose) paint.sprite("spr_hp_bar_small", 0, x - 10, y - 4, {.xscale = std::max(0, whose->hp) / 40.0});
    }
};
constexpr TypeRow virus = row<Virus>("network_enemy", step_order::virus, false, avatar.kind);
const Types enemies{virus}, all_breeds(breeds, &Breed::kind, virus);
const Types hp_bars(bars, &Bar::kind, row<HpBar>({}));
}
