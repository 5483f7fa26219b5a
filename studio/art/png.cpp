#include <algorithm>
#include <array>
#include <stdexcept>

#include "picture.h"

// Writes PNG files without a library: zlib's bytes change from version to version, these never do.
namespace {
std::uint32_t crc32(std::string_view bytes) {
    static const auto table = [] {
        std::array<std::uint32_t, 256> t{};
        for (std::uint32_t i = 0; i < 256; ++i) {
            t[i] = i;
            for (int k = 0; k < 8; ++k) t[i] = t[i] & 1 ? 0xedb88320u ^ (t[i] >> 1) : t[i] >> 1;
        }
        return t;
    }();
    std::uint32_t crc = 0xffffffffu;
    for (char c : bytes) crc = table[(crc ^ std::uint8_t(c)) & 255] ^ (crc >> 8);
    return ~crc;
}

void big_endian(std::string& out, std::uint32_t value) {
    for (int shift = 24; shift >= 0; shift -= 8) out += char(value >> shift);
}

void chunk(std::string& out, std::string_view type, std::string_view data) {
    std::string body(type);
    body += data;
    big_endian(out, std::uint32_t(data.size()));
    out += body;
    big_endian(out, crc32(body));
}

struct Bits {
    std::string& out;
    std::uint32_t held = 0;
    int count = 0;

    void put(std::uint32_t value, int bits) {  // writes the lowest bit first
        held |= value << count;
        for (count += bits; count >= 8; count -= 8, held >>= 8) out += char(held);
    }
    void code(std::uint32_t value, int bits) {  // writes the highest bit first
        for (int i = bits - 1; i >= 0; --i) put(value >> i & 1, 1);
    }
    void symbol(int s) {  // the fixed Huffman codes of deflate
        if (s < 144)
            code(std::uint32_t(0x30 + s), 8);
        else if (s < 256)
            code(std::uint32_t(0x190 + s - 144), 9);
        else if (s < 280)
            code(std::uint32_t(s - 256), 7);
        else
            code(std::uint32_t(0xc0 + s - 280), 8);
    }
    void repeat(int length, int distance) {
        if (length == 258) {
            symbol(285);
        } else {
            int extra = 0, l = length - 3;
            while (l >> (extra + 3)) ++extra;
            symbol(257 + extra * 4 + (l >> extra));
            put(std::uint32_t(l & ((1 << extra) - 1)), extra);
        }
        int extra = 0, d = distance - 1;
        while (d >> (extra + 2)) ++extra;
        code(std::uint32_t(extra * 2 + (d >> extra)), 5);
        put(std::uint32_t(d & ((1 << extra) - 1)), extra);
    }
};

// Compresses the rows of a picture. It looks for repetitions only where pixel art has them: in the last
// pixels and in the rows above.
std::string deflate(const std::string& data, int row) {
    std::string out = "\x78\x01";
    Bits bits{out};
    bits.put(1, 1);  // this block is the last one
    bits.put(1, 2);  // and it uses deflate's fixed Huffman codes
    const int size = int(data.size());
    for (int i = 0; i < size;) {
        int best = 0, from = 0;
        for (int distance : {1, 2, row, 2 * row, 4 * row, row - 1, row + 1}) {
            if (distance < 1 || distance > i || distance > 32768) continue;
            const auto here = data.begin() + i, end = here + std::min(258, size - i);
            if (best == end - here) break;
            if (here[best] != here[best - distance]) continue;  // it would be no longer than the best one
            const int length = int(std::mismatch(here, end, here - distance).first - here);
            if (length > best) {
                best = length;
                from = distance;
            }
        }
        if (best >= 3) {
            bits.repeat(best, from);
            i += best;
        } else
            bits.symbol(std::uint8_t(data[std::size_t(i++)]));
    }
    bits.symbol(256);            // end of the block
    bits.put(0, 7);              // fills up the last byte
    std::uint64_t a = 1, b = 0;  // the Adler-32 checksum
    for (char c : data) b += a += std::uint8_t(c);
    big_endian(out, std::uint32_t(b % 65521 << 16 | a % 65521));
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
    chunk(out, "IDAT", deflate(data, p.width + 1));
    chunk(out, "IEND", "");
    return out;
}
