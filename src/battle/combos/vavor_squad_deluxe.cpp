#include <algorithm>

#include "battle/combos/combo.h"
#include "battle/skills/moves.h"
#include "runtime/world.h"

// Vavor, Revaze ("melody" in the names of types and sprites) and Zivu appear, and each of them strikes once.
namespace {
struct Friend {
    Kind kind;
    Sprite idle, leaves, strikes;
    double place, beside;  // px from the enemy: where the friend appears, and from where the friend strikes
    double lands;          // the frame of `strikes` in which the blow hits
};
constexpr Friend squad[] = {
    {"obj_tc_vavor", "spr_vavor_battle_idle", "spr_vavor_speedlines_exit", "spr_vavor_battle_attack", -44, -32, 9},
    {"obj_tc_melody", "spr_melody_battle_idle", "spr_melody_exit", "spr_melody_tc_attack", -80, -44, 8},
    {"obj_tc_zivu", "spr_zivu_battle_idle", "spr_zivu_exit", "spr_zivu_tc_attack", -116, -44, 8}};

Script<> cage(Ally& a) {
    const Instance& at = a.target();
    const Prop front("obj_plasma_cage_tc", at.x, at.y, at.depth - 1),
        back("obj_plasma_cage_back_tc", at.x, at.y, at.depth + 1);
    sound("snd_alt_appear");
    front->rate = back->rate = 0;
    co_await until(front, [&](Instance& it) { return (back->frame = it.frame = step_to(it.frame, 6, 0.3)) == 6; });
    sound("snd_sparks");
    co_await frames(14);
}
Script<> rock(Ally& a) {
    const Prop it("obj_zrock_battle_tc_dummy", a.actor().x + 48, a.target().y - 16, depths::over_fighters);
    sound("snd_woop");
    co_await until(it, [&](Instance& one) {
        one.angle -= 12;
        return (one.x += 7) >= a.target().x - 8;
    });
}
Script<> vavor_squad(Ally& a, ComboBlow& blow) {
    const Instance& at = a.target();
    std::array<Handle, 3> friends;
    sound("snd_photonfield");
    for (std::size_t i = 0; i < 3; ++i) {
        const double x = at.x + squad[i].place, y = at.y + 36;
        effect("character_spawn_bg", x, y, {.depth = at.depth - 50});
        friends[i] = create(squad[i].kind, x, y, at.depth - 60);
        friends[i]->visible = false;
        friends[i]->xscale = -1;  // the friend looks at the enemy
        effect("character_spawn_fg", x, y, {.depth = at.depth - 70});
    }
    co_await frames(24);
    for (std::size_t i = 0; i < 3; ++i) {
        friends[i]->visible = true;
        friends[i]->frame = 0;
    }
    co_await until([&, waited = 0]() mutable {
        for (std::size_t i = 0; i < 3; ++i)
            if (friends[i]->sprite != squad[i].idle && friends[i]->frame >= 4) friends[i]->pose(squad[i].idle, 0, 1);
        return ++waited == 45;
    });
    for (std::size_t i = 0; i < 3; ++i) {
        const Friend& how = squad[i];
        const Handle it = friends[i];
        it->pose(how.leaves, 0, 1);
        if (i > 0) it->xscale = 1;
        sound("snd_splash");
        co_await reaches(it, 6);
        it->x = a.target().x + how.beside;
        it->y = a.target().y;
        it->pose(how.strikes, 0, 1);
        it->xscale = -1;
        it->depth = a.target().depth - 60;
        sound("snd_footstep");
        co_await reaches(it, how.lands);
        if (i == 1) co_await cage(a);
        if (i == 2) co_await rock(a);
        burst(i == 1 ? Sprite("sparks") : Sprite("explosion_15"), a.target(), over_him, 12);
        blow.hit();
        co_await reaches(it, info(how.strikes).frames - 1);
        destroy(it);
        co_await frames(5);
    }
}
double damage(const ComboInput& c, int hit) {
    constexpr int theirs[] = {hers::blade_gauntlets, hers::plasma_cage, hers::levistone_piercer};
    return 190 + 25 * c.skill[theirs[std::min(hit, 3) - 1]] + c.level + 40 * c.combo_ring;
}
const Combos rows{{.number = combos::vavor_squad_deluxe,
                   .name = 10388,
                   .uses = 128,
                   .recipes = {{hers::blade_gauntlets, hers::plasma_cage, hers::levistone_piercer}},
                   .words = {10054},
                   .hits = 3,
                   .damage = damage,
                   .look = {.sound = "snd_synth_laser_2", .sound_of = 2},
                   .aim = Aim::staged,
                   .stage = {"spr_zorar_arm_out"},
                   .voice = "bva_vavor_squad_deluxe",
                   .play = vavor_squad}};
}
