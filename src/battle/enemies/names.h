#pragma once

// The ids of all enemies in their base tier. The next id is the stronger tier EX, the one after it ZX:
//     .enemies = {foes::chaos, ex(foes::ravager)}
namespace foes {
enum Id {
    hyperbee = 1,
    grimrock = 4,
    moleculoid = 7,
    riptide = 10,
    specter = 13,
    avirell = 16,
    kaprosaur = 19,
    hydravine = 22,
    replia = 25,
    pyrowyrm = 28,
    slinky = 31,
    kerberos = 34,
    psychozoa = 37,
    xenotaur = 40,
    bandit = 43,
    bandit_leader = 46,
    vessel = 49,
    heavy_vessel = 52,
    battle_bot = 55,
    lumiknight = 58,
    ravager = 61,
    ravager_leader = 64,
    corruptoid = 67,
    chronos = 70,
    saros = 73,  // from EX on he is Chaos Saros
    murk_slayer = 76,
    rozir = 79,
    vavor = 82,
    revaze = 85,
    zivu = 88,
    guardia = 91,
    chaos = 94,
    necromia = 97,
};
constexpr int ex(Id one) { return one + 1; }
constexpr int zx(Id one) { return one + 2; }
}
