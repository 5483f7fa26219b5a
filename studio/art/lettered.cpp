// Writes the game's English texts into pictures. For other languages each picture has a twin without words.
#include "lettered.h"

#include <algorithm>
#include <stdexcept>

#include "combo_cards.h"
#include "core/hints.h"
#include "overworld/banner_names.h"
#include "panels.h"
#include "runtime/tables.h"

namespace {
// Numbers of texts in content/texts/en, named after their words.
namespace text {
enum {
    choose_a_file = 7641,
    charge = 7795,
    the_hollow = 9653,
    music = 9673,
    networks = 9674,
    choose_support = 9686,
    no_support = 9687,
    take_one = 9692,
    discount = 9703,
    press_in_time = 9704,
    press_down = 9707,
    who_should_they_attack = 9719,
    three_skills_one_blow = 9721,
    network_power = 9729,
    shoot = 9730,
    aim = 9731,
    every_hit_counts_double = 9751,
    power = 9752,
    lasts = 9753,
    skills_need_no_sp = 9754,
    each_takes_half_his_hp = 9755,
    turns = 9769,
    pick_three = 9795,
    viriv = 9886,
    friendship = 10111,
    combo_meter = 10211,
    phase_meter = 10212,
    north = 10213,
    ammo = 10214,
    west = 10215,
    east = 10216,
    south = 10217,
    restart = 10218,
    combo = 10297,
    phase = 10299,
    of_turns = 10302,  // " turns", after a number
    phase_rage = 10406,
};
}
std::u32string words(int text) {
    static const auto texts = files::texts("en");
    const auto at = texts.find(text);
    return at == texts.end() ? U"" : std::u32string(at->second.begin(), at->second.end());
}
enum class Side { left, centre, right };
struct Line {  // places are pixels of the picture
    std::u32string words;
    int x, y;
    Colour colour = steel5;
    Side across = Side::left;
    Face face = Face::small;
    Colour edge = clear;
};
using Lines = std::vector<Line>;

void put(Picture& p, const Line& line, std::u32string_view row, int y) {
    const int wide = width(row, line.face) - 1, x = line.across == Side::left     ? line.x
                                                    : line.across == Side::centre ? line.x - wide / 2
                                                                                  : line.x - wide;
    if (x < 0 || x + wide > p.width)
        throw std::runtime_error("too long for its picture: " + std::string(row.begin(), row.end()));
    Picture ink(p.width, p.height);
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

// ---- The words of each picture, by its frame ----
Lines title(int text, Colour colour = steel5) {
    return {{words(text), 19, 8, colour, Side::left, Face::heading, night1}};
}
Lines music(int) { return title(text::music); }
Lines networks(int) { return title(text::networks); }
Lines save_slots(int) { return {{words(text::choose_a_file), 160, 13, steel5, Side::centre, Face::heading, blue2}}; }
Lines banner(int frame) {
    const int name = banner_names[frame] ? banner_names[frame] : text::the_hollow;  // 0 stands for the Hollow
    return {{words(name), 123, 7, steel5, Side::right, Face::small, night1}};
}
Lines combo_meter(int) { return {{words(text::combo_meter), 5, 3, gold5}}; }
Lines phase_meter(int frame) {
    if (frame == 1) return {{words(text::turns), 11, 3, red4}};
    return {{words(text::phase_meter), 58, 3, red5}};
}
Lines pick_three(int) { return {{words(text::pick_three), 36, 31, steel5, Side::centre}}; }
// Frame 0: Dereze has only one phase. 1 and 2: he has two, and the first (1) or the second (2) is chosen.
Lines phases(int frame) {
    const bool two = frame > 0, rage = frame == 2;
    Lines all{{words(text::phase), 80, 42, rage ? night5 : gold4, Side::centre}};
    if (two) all.push_back({words(text::phase_rage), 238, 42, rage ? green5 : night5, Side::centre});
    all.push_back({words(rage ? text::skills_need_no_sp : text::every_hit_counts_double), 7, 65});
    if (rage) all.push_back({words(text::each_takes_half_his_hp), 145, 65, red4});
    const auto number = [](std::u32string value, int x, Colour colour) {
        return Line{std::move(value), x, 78, colour, Side::left, Face::number};
    };
    all.push_back({words(text::power), 7, 78, green5});
    all.push_back(number(rage ? U"x4" : U"x2", 11 + width(words(text::power), Face::small), green5));
    all.push_back({words(text::lasts), 165, 78, red4});
    all.push_back(number(rage ? U"2" : U"3", 212, steel5));
    all.push_back({words(text::of_turns), 217, 78});
    return all;
}
Lines support(int) {
    return {{words(text::choose_support), 89, 7, green5, Side::centre},
            {words(text::no_support), 158, 9, red5, Side::centre}};
}
Lines whom_to_attack(int) { return {{words(text::who_should_they_attack), 58, 45, steel5, Side::centre}}; }
Lines press_down(int frame) {
    return {{words(text::press_down), 75, 9, frame ? gold5 : steel5, Side::centre, Face::battle}};
}
Lines press_in_time(int) { return {{words(text::press_in_time), 18, 4, steel5, Side::left, Face::text}}; }
Lines charge(int) { return {{words(text::charge), 90, 5, gold5, Side::centre, Face::text, night1}}; }
Lines take_one(int) { return {{words(text::take_one), 56, 13, steel5, Side::centre, Face::text}}; }
Lines combo_name(int frame) { return {{words(combo_card(frame).name), 144, 6, gold5, Side::centre, Face::battle}}; }
Lines lesson(int frame) {
    enum { friendship, combos, phase_rage = 3 };  // the other lessons have no words
    const auto line = [](std::u32string text, int x, int y, Colour c = steel5) {
        return Line{std::move(text), x, y, c, Side::centre};
    };
    const auto title = [](int text, int y = 18) {
        return Line{words(text), 125, y, steel5, Side::centre, Face::heading};
    };
    if (frame == friendship) return {title(text::friendship), line(words(text::discount), 125, 65)};
    if (frame == combos) return {title(text::combo), line(words(text::three_skills_one_blow), 177, 69)};
    if (frame == phase_rage)
        return {title(text::phase_rage, 29), line(words(text::power) + U" x4", 151, 55, green4),
                line(words(text::lasts) + U" 2" + words(text::of_turns), 151, 63, red3),
                line(words(text::skills_need_no_sp), 151, 71),
                line(words(text::each_takes_half_his_hp), 151, 79, red3)};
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
// The words on the panel that frames the screen while Viriv is in a network. Networks 2 and 3 have more words.
template <int number>
Lines network(int) {
    const auto right = [](int text, int x, int y, Colour c = steel5) {
        return Line{words(text), x, y, c, Side::right};
    };
    Lines all{right(text::viriv, 51, 14, teal4),
              right(text::network_power, 154, 14, gold4),
              right(text::networks, 316, 18),
              {words(text::shoot), 15, 170}};
    all.push_back(number == 3 ? Line{words(text::restart), 61, 170} : right(text::aim, 80, 170));
    if (number == 3) all.push_back(right(text::ammo, 269, 170));
    if (number == 2)
        for (const Line& one : {right(text::north, 245, 160), right(text::west, 245, 170), right(text::east, 298, 160),
                                right(text::south, 298, 170)})
            all.push_back(one);
    return all;
}

struct Lettered {
    std::string_view name, blank;
    Lines (*lines)(int frame);
    int times = 1;  // the words are written at this many times their size
};
constexpr Lettered pictures[] = {
    {"spr_anti_meter", "spr_anti_meter_blank", phase_meter},
    {"spr_arcade_machine_menu", "spr_arcade_machine_menu_blank", networks},
    {"spr_battle_hud_slider_bar_with_text", "spr_battle_hud_slider_bar", charge},
    {"spr_battle_hud_support_skills", "spr_battle_hud_support_skills_blank", support},
    {"spr_bonus_select", "spr_bonus_select_blank", take_one},
    {"spr_drain_claw_prompt", "spr_drain_claw_prompt_blank", press_in_time},
    {"spr_gswitch", "spr_gswitch_blank", press_down},
    {"spr_location_banner_overworld", "spr_location_banner_blank", banner, 2},
    {"spr_lockon_select", "spr_lockon_select_blank", whom_to_attack},
    {"spr_music_bot_bg", "spr_music_bot_bg_blank_jp", music},
    {"spr_network_UI_overlay", "spr_network_UI_overlay_2", network<1>},
    {"spr_network_UI_overlay2", "spr_network_UI_overlay2_2", network<2>},
    {"spr_network_UI_overlay3", "spr_network_UI_overlay3_2", network<3>},
    {"spr_network_UI_overlay4", "spr_network_UI_overlay4_2", network<4>},
    {"spr_network_UI_overlay5", "spr_network_UI_overlay5_2", network<5>},
    {"spr_network_UI_overlay6", "spr_network_UI_overlay6_2", network<6>},
    {"spr_network_UI_overlay7", "spr_network_UI_overlay7_2", network<7>},
    {"spr_phase_hud", "spr_phase_hud_blank", phases},
    {"spr_savefiles_bg", "spr_savefiles_bg_blank", save_slots},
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
    return Family(rows);
}();
}

bool lettered(std::string_view sprite) { return std::ranges::count(pictures, sprite, &Lettered::name) > 0; }
