#pragma once
#include <algorithm>
#include <array>

// Numbers of the tiers of an enemy, of which the difficulty chooses one.
namespace tiers {
constexpr int base = 0, ex = 1, zx = 2;
}
// That of the game: 0 normal, 1 EX, 2 ZX.
int difficulty_tier();
// One name for each tier of an enemy: "spr_riptide_idle" also gives spr_riptide_idle_ex and spr_riptide_idle_zx.
template <class Name>
struct Tiers : std::array<Name, 3> {
    constexpr Tiers() : std::array<Name, 3>{} {}
    constexpr Tiers(Name base, Name ex, Name zx) : std::array<Name, 3>{base, ex, zx} {}
    consteval Tiers(const char* base) : std::array<Name, 3>{base, with(base, 'e'), with(base, 'z')} {}

    Name now(int stronger = 0) const {  // the name for the current difficulty, or `stronger` tiers above
        return (*this)[std::min(difficulty_tier() + stronger, tiers::zx)];
    }

  private:
    static consteval Name with(const char* base, char tier) {
        char all[64]{};
        std::size_t i = 0;
        for (; base[i]; ++i) all[i] = base[i];
        all[i] = '_', all[i + 1] = tier, all[i + 2] = 'x';
        return all;
    }
};
