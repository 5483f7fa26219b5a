#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "names_list.h"  // made from the catalogues when the game is built
#include "runtime/name_hash.h"

// A name of the game, checked while compiling: a misspelt one is an error at its line.
template <class List>
struct Name {
    std::uint16_t id = 0;  // 0: none

    constexpr Name() = default;
    consteval Name(const char* text) : id(position(name_hash(text))) {
        if (id == 0 && *text != 0) throw "no such name in the catalogue";
    }
    // For code that reads a notation while compiling; none if unknown.
    static constexpr Name known(std::string_view text) {
        Name name;
        name.id = position(name_hash(text));
        return name;
    }
    static Name find(std::string_view text);  // for names put together while playing; none if unknown
    const std::string& text() const;
    static int count();
    constexpr explicit operator bool() const { return id != 0; }
    friend constexpr bool operator==(Name, Name) = default;
    friend constexpr auto operator<=>(Name, Name) = default;

  private:
    static constexpr std::uint16_t position(std::uint32_t hash) {
        int low = 0, high = static_cast<int>(std::size(List::hashes));
        while (low < high) {
            const int middle = (low + high) / 2;
            if (List::hashes[middle] < hash)
                low = middle + 1;
            else
                high = middle;
        }
        return low < static_cast<int>(std::size(List::hashes)) && List::hashes[low] == hash
                   ? static_cast<std::uint16_t>(low + 1)
                   : std::uint16_t{0};
    }
};
using Kind = Name<names::Types>;  // an entity type, such as "obj_char_player"
using Sprite = Name<names::Sprites>;
using SoundName = Name<names::Sounds>;
using RoomName = Name<names::Rooms>;

extern template struct Name<names::Types>;
extern template struct Name<names::Sprites>;
extern template struct Name<names::Sounds>;
extern template struct Name<names::Rooms>;
