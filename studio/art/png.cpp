#include <zlib.h>

#include <algorithm>
#include <array>
#include <stdexcept>

#include "picture.h"

namespace {
void big_endian(std::string& out, std::uint32_t value) {
    for (int shift = 24; shift >= 0; shift -= 8) out += char(value >> shift);
}
void chunk(std::string& out, std::string_view type, std::string_view data) {
    std::string body(type);
    body += data;
    big_endian(out, std::uint32_t(data.size()));
    out += body;
    big_endian(out, std::uint32_t(crc32(0, reinterpret_cast<const Bytef*>(body.data()), uInt(body.size()))));
}
std::string packed(const std::string& data) {
    uLongf size = compressBound(data.size());
    std::string out(size, 0);
    compress(reinterpret_cast<Bytef*>(out.data()), &size, reinterpret_cast<const Bytef*>(data.data()), data.size());
    out.resize(size);
    return out;
}
}

std::string png(const Picture& p) {
    std::string out = "\x89PNG\r\n\x1a\n", header, colours, cover, data;
    big_endian(header, std::uint32_t(p.width));
    big_endian(header, std::uint32_t(p.height));
    header += std::string("\x08\x03\0\0\0", 5);  // 8 bits for each pixel, with a palette
    std::array<bool, all_colours> seen{};
    for (const Colour c : p.pixels) seen[c] = true;
    std::vector<Colour> used;
    for (std::size_t c = 0; c < seen.size(); ++c)
        if (seen[c]) used.push_back(Colour(c));
    // See-through colours come first: the file lists the alphas of all colours up to the last see-through one, and the
    // shorter this list, the faster the game reads the picture.
    std::stable_sort(used.begin(), used.end(), [](Colour a, Colour b) { return rgba(a).alpha < rgba(b).alpha; });
    if (used.size() > 256) throw std::runtime_error("more than 256 colours in one picture");
    std::array<char, seen.size()> index{};
    for (std::size_t i = 0; i < used.size(); ++i) {
        const Rgba c = rgba(used[i]);
        colours += {char(c.red), char(c.green), char(c.blue)};
        if (c.alpha < 255) cover += char(c.alpha);
        index[used[i]] = char(i);
    }
    for (auto row = p.pixels.begin(); row != p.pixels.end(); row += p.width) {
        data += '\0';  // each row begins with the number of its filter
        for (auto c = row; c != row + p.width; ++c) data += index[*c];
    }
    chunk(out, "IHDR", header);
    chunk(out, "PLTE", colours);
    if (!cover.empty()) chunk(out, "tRNS", cover);
    chunk(out, "IDAT", packed(data));
    chunk(out, "IEND", "");
    return out;
}
