#pragma once
#include <algorithm>
#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "names_list.h"  // made from the catalogues when the game is built
#include "runtime/name_hash.h"

// A name of the game, checked while building: one that begins like others of its kind ("spr_") by make_names, any
// other while compiling. So a new name costs nothing but the files that use it.
template <class List>
struct Name {
    std::uint32_t hash = 0;  // 0: none

    constexpr Name() = default;
#ifdef __clang__  // 14 leaves the names of members' defaults to the linker if it must read them now
    constexpr
#else
    consteval
#endif
        Name(const char* text)
        : Name(known(text)) {
        if (!*this && *text != 0) throw "no such name in the catalogue";
    }
    // For names put together before the catalogues are read, and for notations read while compiling.
    static constexpr Name known(std::string_view text) {
        Name name;
        const std::uint32_t hash = name_hash(text);
        if (std::ranges::any_of(List::beginnings, [&](std::string_view family) { return text.starts_with(family); }) ||
            std::ranges::binary_search(List::others, hash))
            name.hash = hash;
        return name;
    }
    static Name find(std::string_view text);  // for names put together while playing; none if unknown
    static std::vector<Name> all();
    static int count();
    static std::uint16_t add(const std::string& text);  // for whoever reads the catalogues; its index
    const std::string& text() const;
    // Its place in the catalogue, from 1; 0 for none and for what is not there.
    std::uint16_t index() const {
        for (std::uint32_t at = hash % places.size();; at = (at + 1) % places.size())
            if (places[at].hash == hash || places[at].hash == 0) return places[at].index;
    }
    constexpr explicit operator bool() const { return hash != 0; }
    friend constexpr bool operator==(Name, Name) = default;
    friend constexpr auto operator<=>(Name, Name) = default;

  private:
    struct Place {
        std::uint32_t hash = 0;
        std::uint16_t index = 0;
    };
    inline static std::array<Place, 1 << 14> places;
};
using Kind = Name<names::Types>;  // an entity type, such as "obj_char_player"
using Sprite = Name<names::Sprites>;
using SoundName = Name<names::Sounds>;
using RoomName = Name<names::Rooms>;

extern template struct Name<names::Types>;
extern template struct Name<names::Sprites>;
extern template struct Name<names::Sounds>;
extern template struct Name<names::Rooms>;
