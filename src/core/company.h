#pragma once
#include <span>
#include <string_view>

// Pictures that show several people together. The runtime paints such a picture without its people (Gait::company), and
// each person in it as one paints everybody else, so that who speaks there moves as in all other talks.
struct Seat {
    std::string_view who;     // a word in the names of this person's portraits
    std::string_view sprite;  // how the person looks
    int x, y;                 // of the feet, in px from the picture's origin
};
struct Company {
    std::string_view picture;
    std::span<const Seat> seats;
    bool behind;  // the people sit behind what else there is in the picture
};
inline constexpr Seat round_the_fire[] = {
    {"melody", "spr_melody_down_beach", -20, -44}, {"vavor", "spr_vavor_down_beach", 20, -44},
    {"zorar", "spr_zorar_right_beach", -48, -26},  {"zivu", "spr_zivu_left_beach", 48, -26},
    {"viriv", "spr_viriv_right_beach", -42, 2},    {"dereze", "spr_dereze_left_beach", 42, 2}};
inline constexpr Seat at_the_table[] = {{"vavor", "spr_vavor_down", -34, -5},
                                        {"melody", "spr_melody_down", -12, -5},
                                        {"zivu", "spr_zivu_down", 34, -5},
                                        {"zorar", "spr_zorar_down", 12, -5}};
inline constexpr std::span<const Seat> without_her(at_the_table, 3);
inline constexpr Company companies[] = {{"spr_marshmallow_roast", round_the_fire, false},
                                        {"spr_marshmallow_burn", round_the_fire, false},
                                        {"spr_gals_sitting", at_the_table, true},
                                        {"spr_gals_sitting_nozorar", without_her, true}};
constexpr const Company* company(std::string_view picture) {
    for (const Company& one : companies)
        if (one.picture == picture) return &one;
    return nullptr;
}
