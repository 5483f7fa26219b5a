// Pictures that have their English words painted in: the blank twin's own painting, and the words of the game's texts.
#include <algorithm>
#include <stdexcept>

#include "core/hints.h"
#include "overworld/banner_names.h"
#include "panels.h"
#include "runtime/files.h"

namespace {
std::u32string words(int text) {
    static const auto texts = files::texts("en");
    const auto at = texts.find(text);
    return at == texts.end() ? U"" : std::u32string(at->second.begin(), at->second.end());
}
enum class Side { left, centre, right };
struct Line {  // in the picture's own pixels
    std::u32string words;
    int x, y;
    Colour colour = steel5;
    Side across = Side::left;
    Face face = Face::small;
    Colour edge = clear, ground = clear;
};
using Lines = std::vector<Line>;

void put(Picture& p, const Line& line, std::u32string_view row, int y) {
    const int wide = width(row, line.face) - 1, x = line.across == Side::left     ? line.x
                                                    : line.across == Side::centre ? line.x - wide / 2
                                                                                  : line.x - wide;
    if (x < 0 || x + wide > p.width)
        throw std::runtime_error("too long for its picture: " + std::string(row.begin(), row.end()));
    Picture ink(p.width, p.height);
    if (line.ground && wide > 0) ink.rect(x - 3, y - 2, wide + 8, 9, line.ground);
    write(ink, x, y, row, line.face, line.colour);
    if (line.edge) outline(ink, line.edge);
    p.paste(ink, 0, 0);
}
void put(Picture& p, const Line& line) {
    int y = line.y;
    for (std::size_t from = 0, to; from <= line.words.size(); from = to + 1, y += line.face == Face::small ? 7 : 11) {
        to = std::min(line.words.find(U'\n', from), line.words.size());
        put(p, line, std::u32string_view(line.words).substr(from, to - from), y);
    }
}

// ---- the words of each pair
Lines title(int text, Colour colour = steel5) {
    return {{words(text), 19, 8, colour, Side::left, Face::heading, night1}};
}
Lines music(int) { return title(9673); }
Lines networks(int) { return title(9674); }
Lines slots(int) { return {{words(7641), 160, 13, steel5, Side::centre, Face::heading, blue2}}; }
Lines banner(int frame) {
    constexpr int the_hollow = 9653;  // the one place whose name stands on this picture alone
    const int name = banner_names[frame] ? banner_names[frame] : the_hollow;
    return {{words(name), 123, 7, steel5, Side::right, Face::small, clear, night1}};
}
Lines combo_meter(int) { return {{words(10211), 5, 3, gold5}}; }
Lines phase_meter(int frame) {
    if (frame == 1) return {{words(9769), 11, 3, red4}};
    return {{words(10212), 58, 3, red5}};
}
Lines pick_three(int) { return {{words(9795), 36, 31, steel5, Side::centre}}; }
Lines forms(int frame) {
    const bool two = frame > 0, other = frame == 2;
    Lines all{{words(10299), 80, 42, other ? night5 : gold4, Side::centre}};
    if (two) all.push_back({words(10406), 238, 42, other ? green5 : night5, Side::centre});
    all.push_back({words(other ? 9754 : 9751), 7, 65});
    if (other) all.push_back({words(9755), 145, 65, red4});
    all.push_back({words(9752) + (other ? U" x4" : U" x2"), 7, 78, green5});
    all.push_back({words(9753), 165, 78, red4});
    all.push_back({(other ? U"2" : U"3") + words(10302), 212, 78});
    return all;
}
Lines support(int) { return {{words(9686), 89, 7, green5, Side::centre}, {words(9687), 158, 9, red5, Side::centre}}; }
Lines whom(int) { return {{words(9719), 58, 45, steel5, Side::centre}}; }
Lines pull(int frame) { return {{words(9707), 75, 9, frame ? gold5 : steel5, Side::centre, Face::battle}}; }
Lines press_in_time(int) { return {{words(9704), 18, 4, steel5, Side::left, Face::text}}; }
Lines charge(int) { return {{words(7795), 90, 5, gold5, Side::centre, Face::text, clear, night1}}; }
Lines take_one(int) { return {{words(9692), 56, 13, steel5, Side::centre, Face::text}}; }
Lines combo_name(int frame) { return {{words(10371 + frame), 144, 6, gold5, Side::centre, Face::battle}}; }
Lines lesson(int frame) {
    const auto line = [](std::u32string text, int x, int y, Colour c = steel5) {
        return Line{std::move(text), x, y, c, Side::centre};
    };
    const auto title = [](int text, int y = 18) {
        return Line{words(text), 125, y, steel5, Side::centre, Face::heading};
    };
    if (frame == 0) return {title(10111), line(words(9703), 125, 65)};
    if (frame == 1) return {title(10297), line(words(9721), 177, 69)};
    if (frame == 3)
        return {title(10406, 29), line(words(9752) + U" x4", 151, 55, green4),
                line(words(9753) + U" 2" + words(10302), 151, 63, red3), line(words(9754), 151, 71),
                line(words(9755), 151, 79, red3)};
    return {};
}
Lines hint(int page) {
    constexpr int left = 14, wide = 232, middle = 28, pitch = 10;
    Lines rows;
    std::u32string row, all = words(hint_text(page)) + U" ";
    for (std::size_t from = 0, to; (to = all.find(U' ', from)) != all.npos; from = to + 1) {
        const std::u32string word = all.substr(from, to - from);
        if (!row.empty() && width(row + U" " + word, Face::small) > wide) {
            rows.push_back({row, left, 0});
            row.clear();
        }
        row += (row.empty() ? U"" : U" ") + word;
    }
    rows.push_back({row, left, 0});
    int y = middle - (pitch * int(rows.size() - 1) + 5) / 2;
    for (Line& one : rows) {
        one.y = y;
        y += pitch;
    }
    return rows;
}
template <int number>
Lines network(int) {
    const auto right = [](int text, int x, int y, Colour c = steel5) {
        return Line{words(text), x, y, c, Side::right};
    };
    Lines all{right(9886, 51, 14, teal4), right(9729, 154, 14, gold4), right(9674, 316, 17), {words(9730), 15, 170}};
    all.push_back(number == 3 ? Line{words(10218), 61, 170} : right(9731, 80, 170));
    if (number == 3) all.push_back(right(10214, 269, 170));
    if (number == 2)
        for (const Line& one :
             {right(10213, 245, 160), right(10215, 245, 170), right(10216, 298, 160), right(10217, 298, 170)})
            all.push_back(one);
    return all;
}

struct Lettered {
    std::string_view name, blank;
    Lines (*lines)(int frame);
    int times = 1;  // so much larger than its words
};
constexpr Lettered pictures[] = {
    {"spr_anti_meter", "spr_anti_meter_blank", phase_meter},
    {"spr_arcade_machine_menu", "spr_arcade_machine_menu_blank", networks},
    {"spr_battle_hud_slider_bar_with_text", "spr_battle_hud_slider_bar", charge},
    {"spr_battle_hud_support_skills", "spr_battle_hud_support_skills_blank", support},
    {"spr_bonus_select", "spr_bonus_select_blank", take_one},
    {"spr_drain_claw_prompt", "spr_drain_claw_prompt_blank", press_in_time},
    {"spr_gswitch", "spr_gswitch_blank", pull},
    {"spr_location_banner_overworld", "spr_location_banner_blank", banner, 2},
    {"spr_lockon_select", "spr_lockon_select_blank", whom},
    {"spr_music_bot_bg", "spr_music_bot_bg_blank_jp", music},
    {"spr_network_UI_overlay", "spr_network_UI_overlay_2", network<1>},
    {"spr_network_UI_overlay2", "spr_network_UI_overlay2_2", network<2>},
    {"spr_network_UI_overlay3", "spr_network_UI_overlay3_2", network<3>},
    {"spr_network_UI_overlay4", "spr_network_UI_overlay4_2", network<4>},
    {"spr_network_UI_overlay5", "spr_network_UI_overlay5_2", network<5>},
    {"spr_network_UI_overlay6", "spr_network_UI_overlay6_2", network<6>},
    {"spr_network_UI_overlay7", "spr_network_UI_overlay7_2", network<7>},
    {"spr_phase_hud", "spr_phase_hud_blank", forms},
    {"spr_savefiles_bg", "spr_savefiles_bg_blank", slots},
    {"spr_tavi_hud", "spr_tavi_hud_blank", pick_three},
    {"spr_tavi_meter", "spr_tavi_meter_blank", combo_meter},
    {"spr_tc_text", "spr_tc_text_blank", combo_name},
    {"spr_tutorials", "spr_tutorials_blank", lesson},
    {"spr_viriv_says", "spr_viriv_says_blank", hint},
};

Picture draw_lettered(const Sprite& s) {
    const Lettered& it = *std::ranges::find(pictures, s.name, &Lettered::name);
    Sprite twin = s;
    twin.name = it.blank;
    Picture p = draw(twin).picture;
    Picture ink(p.width / it.times, p.height / it.times);
    for (const Line& line : it.lines(s.frame)) put(ink, line);
    p.paste(enlarged(ink, it.times), 0, 0);
    if (it.lines == hint)
        for (int i = 0; i < 3; ++i)
            if (s.frame == Hint::by_buttons[i]) {
                const Line last = hint(s.frame).back();
                p.paste(button(button_b[i]), last.x + width(last.words, last.face) + 2, last.y - 3);
            }
    return p;
}
const Family family = [] {
    std::vector<Family::Row> rows;
    for (const Lettered& one : pictures) rows.push_back({std::string(one.name), draw_lettered});
    return Family("lettered", rows);
}();
}

bool lettered(std::string_view sprite) { return std::ranges::count(pictures, sprite, &Lettered::name) > 0; }
