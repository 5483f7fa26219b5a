#pragma once
#include <initializer_list>
#include <string>

// The letters of the fonts that are sprites, in the order of their frames. The studio draws them in this order.
namespace alphabets {
struct Range {
    char32_t first, last;
};
inline std::u32string letters(std::initializer_list<Range> ranges) {
    std::u32string all;
    for (const auto& [first, last] : ranges)
        for (char32_t c = first; c <= last; ++c) all += c;
    return all;
}
inline std::u32string ascii() { return letters({{33, 126}}); }
inline std::u32string western() { return letters({{33, 126}, {161, 255}}); }
inline std::u32string extended() {  // with kana
    return letters({{0x3001, 0x3015},
                    {0x301c, 0x301d},
                    {0x301f, 0x3020},
                    {0x3036, 0x3036},
                    {0x3041, 0x3096},
                    {0x309b, 0x309e},
                    {0x30a1, 0x30fe},
                    {0x21, 0x21},
                    {0x23, 0x5b},
                    {0x5d, 0x7e},
                    {0xbf, 0xff},
                    {0xff01, 0xff01},
                    {0xff05, 0xff06},
                    {0xff08, 0xff09},
                    {0xff1f, 0xff1f},
                    {0xff5e, 0xff5e},
                    {0xa1, 0xa1}});
}
constexpr std::u32string_view numbers = U"0123456789+-/%.,:x";
}
