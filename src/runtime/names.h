#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "names_list.h"  // made from the catalogues when the game is built
#include "runtime/name_hash.h"

// These functions take the compiler less time than those of the standard library, and it reads thousands of names.
namespace names {
constexpr std::size_t length(const char* text) {
    std::size_t length = 0;
    while (text[length] != 0) ++length;
    return length;
}
constexpr bool starts(std::string_view text, std::string_view family) {
    if (text.size() < family.size()) return false;
    for (std::size_t i = 0; i < family.size(); ++i)
        if (text[i] != family[i]) return false;
    return true;
}
constexpr bool among(std::uint32_t hash, const std::uint32_t* from, const std::uint32_t* to) {  // they are sorted
    while (from < to) {
        const std::uint32_t* middle = from + (to - from) / 2;
        if (*middle == hash) return true;
        (*middle < hash ? from = middle + 1 : to = middle);
    }
    return false;
}
}

// The name of a type, sprite, sound or room. The build checks that the catalogues have it: the tool make_names checks
// names with a usual beginning, such as "spr_", and the compiler all others, which names_list.h holds. A new name with
// a usual beginning does not change names_list.h, so only the files that use the name are compiled again.
template <class List>
struct Name {
    std::uint32_t hash = 0;  // 0: none

    constexpr Name() = default;
#ifdef __clang__  // clang 14 cannot link classes with a member whose default value is a consteval Name
    constexpr
#else
    consteval
#endif
        Name(const char* text)
        : Name(known({text, names::length(text)})) {
        if (!*this && *text != 0) throw "no such name in the catalogue";
    }
    // The name that this text stands for. The text may be a part of a longer constant, such as "spr_dot" in
    // "5331 spr_dot". Every text with a usual beginning, such as "spr_", gives a name, even if the catalogue does not
    // have it. Any other text gives none if it is unknown.
    static constexpr Name known(std::string_view text) {
        Name name;
        name.hash = name_hash(text);
        for (const std::string_view family : List::beginnings)
            if (names::starts(text, family)) return name;
        return names::among(name.hash, std::begin(List::others), std::end(List::others)) ? name : Name();
    }
    static Name find(std::string_view text);  // for names put together while the game runs; none if unknown
    static std::vector<Name> all();
    static int count();
    static std::uint16_t add(const std::string& text);  // called while the catalogues are read; returns the index
    const std::string& text() const;
    // The place of this name in the catalogue, from 1. 0 if the name is empty or the catalogue does not have it.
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
