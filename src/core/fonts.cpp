#include "core/fonts.h"

#include <algorithm>
#include <map>
#include <memory>

#include "core/alphabets.h"
#include "core/settings.h"
#include "runtime/files.h"

const Layout& layout() {
    static constexpr Layout latin, accents{0.5, 0.5, 0, 150}, kana{0.7, 0.7, -1, 100};
    return settings.language == japanese ? kana : iberian() ? accents : latin;
}

namespace {
std::string japanese_file() {
    const auto own = files::find("fonts/misaki_gothic.ttf");
    return own.empty() ? "/usr/share/fonts/truetype/misaki/misaki_gothic.ttf" : own.string();
}
// The size in px at which one pixel of the font sprite spr_fnt_smol_jp is drawn. The sprite in made/ is drawn at full
// size. If there is one in content/, the game uses that one. It has larger letters, so it is drawn smaller.
double kana_pixel(bool accents) {
    if (!info(Sprite("spr_fnt_smol_jp")).own) return 1;
    return accents ? 0.5 : 0.7;
}
std::unique_ptr<Font> make(Letters which, int language) {
    using namespace alphabets;
    const bool kana = language == japanese;
    Font::Source source;
    source.file = japanese_file();
    source.spare_pixel = kana_pixel(false);
    const auto take = [&](Sprite sprite, const std::u32string& letters, double line) {
        source.sprite = sprite;
        source.letters = letters;
        source.line = line;
    };
    const auto add_accents_and_kana = [&] {
        source.spare = "spr_fnt_smol_jp";
        source.spare_letters = extended();
    };
    switch (which) {
        case Letters::small:
        case Letters::number: {
            const Sprite small = language == english ? Sprite("spr_fnt_smol") : Sprite("spr_fnt_smol_jp");
            const double line = kana ? 9 : 7;
            // With these sizes each letter is a whole number of px wide when it is drawn at the scale of layout().
            source.unit = language == english ? 1 : kana ? 1 / 0.7 : 2;
            source.drop = kana;
            if (which == Letters::number && (info(Sprite("spr_fnt_number")).own || !info(small).own)) {
                take("spr_fnt_number", std::u32string(numbers), line);
            } else if (language == english) {
                take(small, ascii(), line);
                add_accents_and_kana();  // for the menu of languages
            } else {
                take(small, extended(), line);
                source.sprite_pixel = kana_pixel(iberian());
            }
            break;
        }
        case Letters::running:
            take("spr_fnt_text", western(), 11);
            add_accents_and_kana();
            break;
        case Letters::heading: take("spr_fnt_chonk", western(), 12); break;
        case Letters::tall: take("spr_fnt_tall", western(), 12); break;
        case Letters::battle:
        case Letters::battle_yellow:
            take(which == Letters::battle ? Sprite("spr_fnt_battle") : Sprite("spr_fnt_battle_yellow"), extended(), 16);
            source.space = 8;
            source.coloured = true;
            break;
    }
    return std::make_unique<Font>(source);
}
}

const Font& font(Letters which) {
    static std::map<std::pair<Letters, int>, std::unique_ptr<Font>> fonts;
    const bool by_language = which == Letters::small || which == Letters::number;
    auto& one = fonts[{which, by_language ? settings.language : 0}];
    if (!one) one = make(which, settings.language);
    return *one;
}
TextLook small(std::uint32_t colour, Side across, Side down) {
    return {.font = &font(Letters::small),
            .across = across,
            .down = down,
            .colour = colour,
            .xscale = layout().xscale,
            .yscale = layout().yscale};
}
TextLook small_or_number(std::string_view words, std::uint32_t colour, Side across, Side down) {
    TextLook look = small(colour, across, down);
    const bool number = std::ranges::all_of(
        words, [](char c) { return c == ' ' || alphabets::numbers.find(c) != alphabets::numbers.npos; });
    if (number) look.font = &font(Letters::number);
    return look;
}

TextLook sized(double accents, double kana, std::uint32_t colour, Side down) {
    TextLook look = small(colour, Side::centre, down);
    look.xscale = look.yscale = settings.language == japanese ? kana : accents;
    return look;
}

void glyph(Painter& paint, Button button, double x, double y, double size) {
    static constexpr struct {
        Button button;
        int frames[3];  // by button_family(): keyboard, pad with shapes, pad with letters
    } glyphs[] = {
        {Button::a, {0, 9, 15}}, {Button::b, {1, 10, 16}}, {Button::x, {3, 11, 13}}, {Button::y, {2, 12, 14}}};
    for (const auto& one : glyphs)
        if (one.button == button) paint.sprite("spr_game_buttons", one.frames[button_family()], x, y, {size, size});
}

void outlined(Painter& paint, std::string_view words, double x, double y, TextLook look) {
    TextLook edge = look;
    edge.colour = 0x0f0607;
    for (const int down : {-1, 0, 1})
        for (const int across : {-1, 0, 1})
            if (down != 0 || across != 0) paint.text(words, x + across, y + down, edge);
    paint.text(words, x, y, look);
}

static std::vector<std::string> lines_of(std::string_view words, double width) {
    return font(Letters::small).wrap(words, width / layout().xscale);
}
double line_height() { return iberian() ? 9 : 8; }  // accents need more room
double paragraph_height(std::string_view words, double width) {
    return line_height() * static_cast<double>(lines_of(words, width).size());
}
void paragraph(Painter& paint, std::string_view words, double x, double y, double width, Side down, double pitch) {
    const TextLook look = small(ink::white);
    const auto lines = lines_of(words, width);
    const double step = pitch > 0 ? pitch : line_height();
    if (down == Side::centre) y -= (step * static_cast<double>(lines.size() - 1) + line_height() - 2) / 2;
    for (const std::string& line : lines) {
        paint.text(line, x, y + layout().drop, look);
        y += step;
    }
}
