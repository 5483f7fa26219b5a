#pragma once
#include <cstdint>
#include <string>
#include <string_view>

// Numbers and colours as the game's files write them.
namespace files {
double number(const std::string& text, double otherwise = 0);  // with a decimal point, whatever the locale
// Swaps red and blue. Colours in the game have blue in the high byte, those in files and pictures have red there.
constexpr std::uint32_t turned(std::uint32_t colour) {
    return (colour & 255) << 16 | (colour & 0xff00) | (colour >> 16 & 255);
}
std::uint32_t colour(const std::string& text, std::uint32_t otherwise = 0x808080);  // reads #rrggbb, as Tiled writes it
}
std::string_view without_blanks(std::string_view text);  // removes those at both ends
std::string decimal(double number);  // "12.5": the shortest text from which files::number reads the same value
