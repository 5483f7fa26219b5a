#pragma once
#include <cstdint>
#include <string_view>

constexpr std::uint32_t name_hash(std::string_view text) {
    std::uint32_t hash = 2166136261u;
    for (const char c : text) hash = (hash ^ static_cast<unsigned char>(c)) * 16777619u;
    return hash;
}
