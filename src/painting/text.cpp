#include "painting/text.h"

#include <SDL_ttf.h>

#include <algorithm>
#include <cmath>
#include <sstream>
#include <tuple>

#include "painting/pictures.h"
#include "runtime/log.h"

std::u32string letters_of(std::string_view text) {
    std::u32string letters;
    letters.reserve(text.size());
    for (std::size_t i = 0; i < text.size();) {
        const auto lead = static_cast<unsigned char>(text[i]);
        const std::size_t length = lead < 0x80 ? 1 : lead >= 0xf0 ? 4 : lead >= 0xe0 ? 3 : lead >= 0xc0 ? 2 : 0;
        char32_t letter = length <= 1 ? lead : lead & (0xff >> (length + 1));
        std::size_t next = 1;
        for (; next < length && i + next < text.size() && (text[i + next] & 0xc0) == 0x80; ++next)
            letter = letter << 6 | (static_cast<unsigned char>(text[i + next]) & 0x3f);
        letters.push_back(length == 0 || next < length ? U'\ufffd' : letter);
        i += next;
    }
    return letters;
}
std::string utf8(std::u32string_view letters) {
    std::string text;
    for (const char32_t c : letters) {
        const auto tail = [&](int shift) { text += static_cast<char>(0x80 | (c >> shift & 0x3f)); };
        if (c < 0x80)
            text += static_cast<char>(c);
        else if (c < 0x800) {
            text += static_cast<char>(0xc0 | c >> 6);
            tail(0);
        } else if (c < 0x10000) {
            text += static_cast<char>(0xe0 | c >> 12);
            tail(6);
            tail(0);
        } else {
            text += static_cast<char>(0xf0 | c >> 18);
            tail(12);
            tail(6);
            tail(0);
        }
    }
    return text;
}

namespace {
struct Ink {
    int left, top, right, bottom;
};
// Cuts a picture down to the letter in it, without transparent edges. A `coloured` letter keeps its colours; of any
// other only the shape remains.
Font::Glyph cut(const std::uint32_t* pixels, int stride, int width, int height, bool coloured = false) {
    Ink ink{width, height, 0, 0};
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x)
            if (pixels[y * stride + x] >> 24 > 127)
                ink = {std::min(ink.left, x), std::min(ink.top, y), std::max(ink.right, x + 1),
                       std::max(ink.bottom, y + 1)};
    Font::Glyph glyph;
    if (ink.left >= ink.right) return glyph;
    glyph.width = ink.right - ink.left;
    glyph.height = ink.bottom - ink.top;
    glyph.left = ink.left;
    glyph.top = ink.top;
    glyph.image =
        pixman_image_create_bits(coloured ? PIXMAN_a8r8g8b8 : PIXMAN_a8, glyph.width, glyph.height, nullptr, 0);
    if (coloured) {
        for (int y = 0; y < glyph.height; ++y)
            std::copy_n(pixels + (y + ink.top) * stride + ink.left, glyph.width,
                        pixman_image_get_data(glyph.image) + y * glyph.width);
        return glyph;
    }
    auto* target = reinterpret_cast<std::uint8_t*>(pixman_image_get_data(glyph.image));
    for (int y = 0; y < glyph.height; ++y)
        for (int x = 0; x < glyph.width; ++x)
            target[y * pixman_image_get_stride(glyph.image) + x] =
                static_cast<std::uint8_t>(pixels[(y + ink.top) * stride + x + ink.left] >> 24);
    return glyph;
}
bool wide(char32_t letter) { return letter >= 0x2e80; }
bool starts_a_line(char32_t letter) {  // true if a line may begin with this letter without a space before it
    return wide(letter) &&
           std::u32string_view(U"、。，．・：；？！ー」』）〕］｝〉》】ぁぃぅぇぉっゃゅょァィゥェォッャュョ々…!?,.")
                   .find(letter) == std::u32string_view::npos;
}
}

Font::Font(Source source) : source_(std::move(source)) {
    if (source_.file.empty()) return;
    if (!TTF_WasInit()) TTF_Init();
    file_ = TTF_OpenFont(source_.file.c_str(), source_.size);
    if (!file_) complain_once("cannot read the font " + source_.file);
}
Font::~Font() {
    for (auto& [letter, glyph] : glyphs_)
        if (glyph.image) pixman_image_unref(glyph.image);
    if (file_ && TTF_WasInit()) TTF_CloseFont(static_cast<TTF_Font*>(file_));
}
std::pair<Sprite, int> Font::frame_of(char32_t letter) const {
    if (const auto at = source_.letters.find(letter); at != std::u32string::npos)
        return {source_.sprite, static_cast<int>(at)};
    if (const auto at = source_.spare_letters.find(letter); at != std::u32string::npos)
        return {source_.spare, static_cast<int>(at)};
    return {};
}
bool Font::has(char32_t letter) const {
    return letter == U' ' || letter == U'\u3000' || letter == U'\n' || frame_of(letter).first ||
           (file_ && TTF_GlyphIsProvided32(static_cast<TTF_Font*>(file_), letter));
}
Font::Glyph Font::from_file(char32_t letter) const {
    Glyph glyph;
    if (!file_ || !TTF_GlyphIsProvided32(static_cast<TTF_Font*>(file_), letter)) return glyph;
    SDL_Surface* drawn = TTF_RenderGlyph32_Solid(static_cast<TTF_Font*>(file_), letter, {255, 255, 255, 255});
    SDL_Surface* surface = drawn ? SDL_ConvertSurfaceFormat(drawn, SDL_PIXELFORMAT_ARGB8888, 0) : nullptr;
    if (surface)
        glyph = cut(static_cast<const std::uint32_t*>(surface->pixels), surface->pitch / 4, surface->w, surface->h);
    SDL_FreeSurface(surface);
    SDL_FreeSurface(drawn);
    glyph.advance = wide(letter) ? std::max<double>(source_.size, glyph.width + 1) : glyph.width + source_.gap;
    return glyph;
}
const Font::Glyph& Font::glyph(char32_t letter) const {
    const auto [at, fresh] = glyphs_.try_emplace(letter);
    Glyph& glyph = at->second;
    if (!fresh) return glyph;
    const auto [sprite, frame] = frame_of(letter);
    if (letter == U' ' || letter == U'\u3000') {
        glyph.advance = letter == U' ' ? source_.space : source_.size;
    } else if (sprite) {
        pixman_image_t* image = picture(sprite, frame);
        glyph = cut(pixman_image_get_data(image), pixman_image_get_stride(image) / 4, pixman_image_get_width(image),
                    pixman_image_get_height(image), source_.coloured);
        glyph.pixel = sprite == source_.spare ? source_.spare_pixel : source_.sprite_pixel;
        glyph.top = (glyph.top - info(sprite).y) * glyph.pixel;
        glyph.advance = glyph.width * glyph.pixel + source_.gap;
        glyph.left = 0;
        if (const Glyph square = sprite == source_.spare && wide(letter) ? from_file(letter) : Glyph{}; square.image) {
            glyph.left = square.left + std::floor((square.width - glyph.width * glyph.pixel) / 2);
            glyph.top = square.top + square.height - glyph.height * glyph.pixel;
            glyph.advance = square.advance;
            pixman_image_unref(square.image);
        }
    } else {
        if (file_ && !has(letter)) {
            std::ostringstream code;
            code << std::hex << std::uppercase << static_cast<std::uint32_t>(letter);
            complain_once("no font has the letter " + utf8({&letter, 1}) + " (U+" + code.str() + ")");
        }
        glyph = from_file(letter);          // empty if the font file lacks the letter
        if (!wide(letter)) glyph.left = 0;  // Japanese letters keep the space beside them, such as 「
    }
    glyph.top += source_.drop;
    glyph.advance *= source_.unit;
    return glyph;
}
double Font::width(std::string_view text) const {
    double longest = 0, line = 0;
    for (const char32_t letter : letters_of(text)) {
        if (letter == U'\n')
            line = 0;
        else
            line += glyph(letter).advance;
        longest = std::max(longest, line);
    }
    return longest;
}
namespace {
bool pauses(char32_t letter) {
    return std::u32string_view(U"、。！？!?」』）").find(letter) != std::u32string_view::npos;
}
bool goes_on(char32_t letter) { return letter == U'、' || letter == U'」' || letter == U'』'; }
constexpr double within_a_sentence = 0.3;
// How badly a text breaks before its letter `at`: 0 after a sentence, more after a pause, most inside a word.
double harm(std::u32string_view letters, std::size_t at) {
    const char32_t before = letters[at - 1], after = letters[at];
    const auto hiragana = [](char32_t letter) { return letter >= 0x3040 && letter < 0x30a0; };
    if (after == U' ') return 0;
    if (pauses(before)) return goes_on(before) ? within_a_sentence : 0;
    return within_a_sentence + (hiragana(before) && !hiragana(after) ? 0.05 : 0.12);
}
// The cost of a line that ends with the first short word of a sentence, such as "I" or "¡Y".
double stranded(std::u32string_view letters, std::size_t end) {
    constexpr std::u32string_view ends = U".!?:", stops = U".!?:,";
    const std::size_t before = letters.rfind(U' ', end - 1);
    if (letters[end] != U' ' || before == letters.npos || before == 0 || end - before > 4) return 0;
    return ends.find(letters[before - 1]) != ends.npos && stops.find(letters[end - 1]) == stops.npos ? 0.1 : 0;
}
// True for Japanese text with spaces between its words.
bool has_spaced_kana(std::u32string_view letters) {
    for (std::size_t i = 1; i + 1 < letters.size(); ++i)
        if (letters[i] == U' ' && wide(letters[i - 1]) && !pauses(letters[i - 1]) && wide(letters[i + 1])) return true;
    return false;
}
// The cost of a short last line: one short word, or up to three Japanese letters, looks like a mistake.
double loneliness(std::u32string_view line) {
    if (std::any_of(line.begin(), line.end(), wide)) return line.size() <= 3 ? 10 : 0;
    return line.size() <= 8 && line.find(U' ') == line.npos ? 0.3 : 0;
}
}

// Breaks a text into as few lines as the width allows, at the places where it reads best.
std::vector<std::string> Font::wrap(std::string_view text, double width) const {
    std::vector<std::string> lines;
    const std::u32string all = letters_of(text);
    for (std::size_t start = 0; start <= all.size();) {
        const std::size_t end = std::min(all.find(U'\n', start), all.size());
        const std::u32string_view letters(all.data() + start, end - start);
        start = end + 1;
        std::vector<double> left(letters.size() + 1);
        for (std::size_t i = 0; i < letters.size(); ++i) left[i + 1] = left[i] + glyph(letters[i]).advance;
        const double room = width + source_.gap * source_.unit;
        if (width <= 0 || left.back() <= room) {
            lines.push_back(utf8(letters));
            continue;
        }
        const bool spaced = has_spaced_kana(letters);
        struct Rest {  // the best way to break the rest of the text into lines, from one letter on
            int lines = 0;
            double cost = 0;
            std::size_t line_end = 0, next = 0;
        };
        std::vector<Rest> rest(letters.size() + 1);
        for (std::size_t from = letters.size(); from-- > 0;) {
            Rest& best = rest[from];
            const auto consider = [&](std::size_t to, double cost) {
                const std::size_t next = to + (to < letters.size() && letters[to] == U' ');
                const Rest one{rest[next].lines + 1, rest[next].cost + cost, to, next};
                if (best.lines == 0 || std::tie(one.lines, one.cost) < std::tie(best.lines, best.cost)) best = one;
            };
            std::size_t to = from + 1;
            for (; to < letters.size() && left[to] - left[from] <= room; ++to) {
                if (letters[to] != U' ' && (!starts_a_line(letters[to]) || letters[to - 1] == U' ')) continue;
                const double harmed = harm(letters, to);
                if (spaced && harmed > within_a_sentence) continue;
                const double empty = 1 - (left[to] - left[from]) / room;
                consider(to, empty * empty + harmed + stranded(letters, to));
            }
            if (to == letters.size() && left[to] - left[from] <= room)
                consider(to, loneliness(letters.substr(from)));
            else if (best.lines == 0)  // a word that is too long for any line is cut
                consider(std::max(from + 1, to - 1), 1);
        }
        for (std::size_t from = 0; from < letters.size(); from = rest[from].next)
            lines.push_back(utf8(letters.substr(from, rest[from].line_end - from)));
    }
    return lines;
}
