#include "letters.h"

#include <ft2build.h>
#include FT_FREETYPE_H

#include <algorithm>
#include <map>
#include <mutex>
#include <stdexcept>
#include <string>

#include "core/alphabets.h"
#include "registry.h"

namespace {
struct Glyph {
    char32_t letter;
    int top;                // y of the first row; 0 is the top of the capitals
    std::string_view rows;  // rows of pixels with a space between
};
// clang-format off
constexpr Glyph text_glyphs[] = {
    {U'A', 0, ".##. #..# #..# #### #..# #..# #..#"},
    {U'B', 0, "###. #..# #..# ###. #..# #..# ###."},
    {U'C', 0, ".##. #..# #... #... #... #..# .##."},
    {U'D', 0, "###. #..# #..# #..# #..# #..# ###."},
    {U'E', 0, "#### #... #... ###. #... #... ####"},
    {U'F', 0, "#### #... #... ###. #... #... #..."},
    {U'G', 0, ".##. #..# #... #.## #..# #..# .###"},
    {U'H', 0, "#..# #..# #..# #### #..# #..# #..#"},
    {U'I', 0, "### .#. .#. .#. .#. .#. ###"},
    {U'J', 0, "..## ...# ...# ...# ...# #..# .##."},
    {U'K', 0, "#..# #..# #.#. ##.. #.#. #..# #..#"},
    {U'L', 0, "#... #... #... #... #... #... ####"},
    {U'M', 0, "#...# ##.## #.#.# #.#.# #...# #...# #...#"},
    {U'N', 0, "#...# ##..# ##..# #.#.# #..## #..## #...#"},
    {U'O', 0, ".##. #..# #..# #..# #..# #..# .##."},
    {U'P', 0, "###. #..# #..# ###. #... #... #..."},
    {U'Q', 0, ".##. #..# #..# #..# #..# #.## .### ...."},
    {U'R', 0, "###. #..# #..# ###. #.#. #..# #..#"},
    {U'S', 0, ".### #... #... .##. ...# ...# ###."},
    {U'T', 0, "##### ..#.. ..#.. ..#.. ..#.. ..#.. ..#.."},
    {U'U', 0, "#..# #..# #..# #..# #..# #..# .##."},
    {U'V', 0, "#...# #...# #...# #...# .#.#. .#.#. ..#.."},
    {U'W', 0, "#...# #...# #...# #.#.# #.#.# ##.## #...#"},
    {U'X', 0, "#...# #...# .#.#. ..#.. .#.#. #...# #...#"},
    {U'Y', 0, "#...# #...# .#.#. ..#.. ..#.. ..#.. ..#.."},
    {U'Z', 0, "#### ...# ..#. .##. .#.. #... ####"},
    {U'a', 2, ".##. ...# .### #..# .###"},
    {U'b', 0, "#... #... ###. #..# #..# #..# ###."},
    {U'c', 2, ".### #... #... #... .###"},
    {U'd', 0, "...# ...# .### #..# #..# #..# .###"},
    {U'e', 2, ".##. #..# #### #... .###"},
    {U'f', 0, ".## .#. ### .#. .#. .#. .#."},
    {U'g', 2, ".### #..# #..# #..# .### ...# .##."},
    {U'h', 0, "#... #... ###. #..# #..# #..# #..#"},
    {U'i', 0, "# . # # # # #"},
    {U'j', 0, ".# .. .# .# .# .# .# .# #."},
    {U'k', 0, "#... #... #..# #.#. ##.. #.#. #..#"},
    {U'l', 0, "#. #. #. #. #. #. .#"},
    {U'm', 2, "####. #.#.# #.#.# #.#.# #.#.#"},
    {U'n', 2, "###. #..# #..# #..# #..#"},
    {U'o', 2, ".##. #..# #..# #..# .##."},
    {U'p', 2, "###. #..# #..# #..# ###. #... #..."},
    {U'q', 2, ".### #..# #..# #..# .### ...# ...#"},
    {U'r', 2, "#.# ##. #.. #.. #.."},
    {U's', 2, ".### #... .##. ...# ###."},
    {U't', 1, ".#. ### .#. .#. .#. ..#"},
    {U'u', 2, "#..# #..# #..# #..# .###"},
    {U'v', 2, "#...# #...# .#.#. .#.#. ..#.."},
    {U'w', 2, "#...# #.#.# #.#.# #.#.# .#.#."},
    {U'x', 2, "#..# #..# .##. #..# #..#"},
    {U'y', 2, "#..# #..# #..# #..# .### ...# .##."},
    {U'z', 2, "#### ..#. .#.. #... ####"},
    {U'0', 0, ".##. #..# #..# #..# #..# #..# .##."},
    {U'1', 0, ".#. ##. .#. .#. .#. .#. ###"},
    {U'2', 0, ".##. #..# ...# ..#. .#.. #... ####"},
    {U'3', 0, "###. ...# ...# .##. ...# ...# ###."},
    {U'4', 0, "#..# #..# #..# #### ...# ...# ...#"},
    {U'5', 0, "#### #... ###. ...# ...# ...# ###."},
    {U'6', 0, ".##. #... #... ###. #..# #..# .##."},
    {U'7', 0, "#### ...# ...# ..#. ..#. .#.. .#.."},
    {U'8', 0, ".##. #..# #..# .##. #..# #..# .##."},
    {U'9', 0, ".##. #..# #..# .### ...# ...# .##."},
    {U'!', 0, "# # # # # . #"},
    {U'"', 0, "#.# #.#"},
    {U'#', 1, ".#.#. ##### .#.#. ##### .#.#."},
    {U'$', 0, "..#.. .#### #.#.. .###. ..#.# ####. ..#.."},
    {U'%', 1, "#..# ...# ..#. .#.. #... #..#"},
    {U'&', 0, ".##.. #..#. #.#.. .#... #.#.# #..#. .##.#"},
    {U'\'', 0, "# #"},
    {U'(', 0, ".# #. #. #. #. #. .#"},
    {U')', 0, "#. .# .# .# .# .# #."},
    {U'*', 1, "#.# .#. #.#"},
    {U'+', 2, ".#. ### .#."},
    {U',', 6, ".# .# #."},
    {U'-', 4, "###"},
    {U'.', 6, "#"},
    {U'/', 0, "..# ..# .#. .#. .#. #.. #.."},
    {U':', 3, "# . . #"},
    {U';', 3, ".# .. .. .# #."},
    {U'<', 2, "..# .#. #.. .#. ..#"},
    {U'=', 3, "### ... ###"},
    {U'>', 2, "#.. .#. ..# .#. #.."},
    {U'?', 0, "###. ...# ...# .##. .#.. .... .#.."},
    {U'@', 1, ".###. #...# #.#.# #.### #.... .###."},
    {U'[', 0, "## #. #. #. #. #. ##"},
    {U'\\', 0, "#.. #.. .#. .#. .#. ..# ..#"},
    {U']', 0, "## .# .# .# .# .# ##"},
    {U'^', 0, ".#. #.#"},
    {U'_', 7, "####"},
    {U'`', 0, "#. .#"},
    {U'{', 0, ".## .#. .#. #.. .#. .#. .##"},
    {U'|', 0, "# # # # # # # #"},
    {U'}', 0, "##. .#. .#. ..# .#. .#. ##."},
    {U'~', 3, ".#.# #.#."},
    {U'¢', 1, "..#. .### #.#. #.#. .### ..#."},
    {U'£', 0, "..## .#.. .#.. ###. .#.. .#.. ####"},
    {U'¤', 2, "#..# .##. .##. #..#"},
    {U'¥', 0, "#...# .#.#. ##### ..#.. ##### ..#.. ..#.."},
    {U'¦', 0, "# # # . # # #"},
    {U'§', 0, ".### #... .##. #..# .##. ...# ###."},
    {U'©', 0, ".###. #...# #.#.# ##..# #.#.# #...# .###."},
    {U'ª', 0, ".## #.# .## ... ###"},
    {U'«', 2, ".#.# #.#. .#.#"},
    {U'¬', 3, "#### ...#"},
    {U'®', 0, ".###. ##..# #.#.# ##..# #.#.# #...# .###."},
    {U'¯', 0, "###"},
    {U'°', 0, ".#. #.# .#."},
    {U'±', 1, ".#. ### .#. ... ###"},
    {U'²', 0, "##. ..# .#. ###"},
    {U'³', 0, "### .## ..# ##."},
    {U'´', 0, ".# #."},
    {U'µ', 2, "#..# #..# #..# #..# ###. #... #..."},
    {U'¶', 0, ".#### ##.#. ##.#. .#.#. .#.#. .#.#. .#.#."},
    {U'·', 4, "#"},
    {U'¸', 7, ".# #."},
    {U'¹', 0, ".# ## .# .#"},
    {U'º', 0, ".#. #.# .#. ... ###"},
    {U'»', 2, "#.#. .#.# #.#."},
    {U'¼', 0, "#... #..# #.#. .#.. #.#. ..## ...#"},
    {U'½', 0, "#... #..# #.#. .#.. ##.# ..#. ..##"},
    {U'¾', 0, "##.. .#.# ###. .#.. #.#. ..## ...#"},
    {U'Æ', 0, ".#### #.#.. #.#.. ####. #.#.. #.#.. #.###"},
    {U'Ð', 0, ".###. .#..# .#..# ###.# .#..# .#..# .###."},
    {U'×', 2, "#.# .#. #.#"},
    {U'Ø', 0, ".### #..# #.## #.## ##.# ##.# ###."},
    {U'Þ', 0, "#... ###. #..# #..# #..# ###. #..."},
    {U'ß', 0, ".##. #..# #..# #.#. #..# #..# #.#."},
    {U'æ', 2, "##.#. ..#.# ##### #.#.. .####"},
    {U'ð', 0, ".#.# ..#. .#.# .### #..# #..# .##."},
    {U'÷', 2, ".#. ... ### ... .#."},
    {U'ø', 2, ".### #.## #.## ##.# ###."},
    {U'þ', 0, "#... #... ###. #..# #..# #..# ###. #... #..."},
};
// Bold letters, whose lines are two pixels wide. Doubled they also make the letters of battles.
constexpr Glyph bold_glyphs[] = {
    {U'A', 0, ".####. ##..## ##..## ###### ##..## ##..## ##..##"},
    {U'B', 0, "#####. ##..## ##..## #####. ##..## ##..## #####."},
    {U'C', 0, ".####. ##..## ##.... ##.... ##.... ##..## .####."},
    {U'D', 0, "#####. ##..## ##..## ##..## ##..## ##..## #####."},
    {U'E', 0, "###### ##.... ##.... #####. ##.... ##.... ######"},
    {U'F', 0, "###### ##.... ##.... #####. ##.... ##.... ##...."},
    {U'G', 0, ".####. ##..## ##.... ##.### ##..## ##..## .#####"},
    {U'H', 0, "##..## ##..## ##..## ###### ##..## ##..## ##..##"},
    {U'I', 0, "#### .##. .##. .##. .##. .##. ####"},
    {U'J', 0, "..#### ....## ....## ....## ....## ##..## .####."},
    {U'K', 0, "##..## ##.##. ####.. ###... ####.. ##.##. ##..##"},
    {U'L', 0, "##.... ##.... ##.... ##.... ##.... ##.... ######"},
    {U'M', 0, "##...## ###.### ####### ##.#.## ##...## ##...## ##...##"},
    {U'N', 0, "##..## ###.## ###### ##.### ##..## ##..## ##..##"},
    {U'O', 0, ".####. ##..## ##..## ##..## ##..## ##..## .####."},
    {U'P', 0, "#####. ##..## ##..## #####. ##.... ##.... ##...."},
    {U'Q', 0, ".####. ##..## ##..## ##..## ##..## ##.##. .###.#"},
    {U'R', 0, "#####. ##..## ##..## #####. ####.. ##.##. ##..##"},
    {U'S', 0, ".##### ##.... ##.... .####. ....## ....## #####."},
    {U'T', 0, "###### ..##.. ..##.. ..##.. ..##.. ..##.. ..##.."},
    {U'U', 0, "##..## ##..## ##..## ##..## ##..## ##..## .####."},
    {U'V', 0, "##..## ##..## ##..## ##..## ##..## .####. ..##.."},
    {U'W', 0, "##...## ##...## ##...## ##.#.## ####### ###.### ##...##"},
    {U'X', 0, "##..## ##..## .####. ..##.. .####. ##..## ##..##"},
    {U'Y', 0, "##..## ##..## ##..## .####. ..##.. ..##.. ..##.."},
    {U'Z', 0, "###### ....## ...##. ..##.. .##... ##.... ######"},
    {U'0', 0, ".####. ##..## ##..## ##..## ##..## ##..## .####."},
    {U'1', 0, "..##.. ####.. ..##.. ..##.. ..##.. ..##.. ######"},
    {U'2', 0, ".####. ##..## ....## ...##. ..##.. .##... ######"},
    {U'3', 0, "#####. ....## ....## ..###. ....## ....## #####."},
    {U'4', 0, "##..## ##..## ##..## ###### ....## ....## ....##"},
    {U'5', 0, "###### ##.... #####. ....## ....## ##..## .####."},
    {U'6', 0, ".####. ##.... ##.... #####. ##..## ##..## .####."},
    {U'7', 0, "###### ....## ....## ...##. ..##.. ..##.. ..##.."},
    {U'8', 0, ".####. ##..## ##..## .####. ##..## ##..## .####."},
    {U'9', 0, ".####. ##..## ##..## .##### ....## ....## .####."},
    {U'm', 2, "######. ##.#.## ##.#.## ##.#.## ##.#.##"},
    {U'w', 2, "##.#.## ##.#.## ##.#.## ####### .##.##."},
    {U'!', 0, "## ## ## ## ## .. ##"},
    {U'+', 1, "..##.. ..##.. ###### ..##.. ..##.."},
    {U'-', 3, "######"},
    {U'.', 5, "## ##"},
    {U',', 5, "## ## #."},
    {U':', 1, "## ## .. .. ## ##"},
    {U'\'', 0, "## ## #."},
    {U'"', 0, "##.## ##.##"},
    {U'#', 1, ".#..#. ###### .#..#. ###### .#..#."},
    {U'%', 0, "##...# ##..## ...##. ..##.. .##... ##..## #...##"},
    {U'&', 0, ".###.. ##.##. .###.. ###.## ##.### ##.##. .###.#"},
    {U'*', 1, "##.## .###. ##.##"},
    {U'/', 0, "....## ....## ...##. ..##.. .##... ##.... ##...."},
    {U'?', 0, ".####. ##..## ....## ...##. ..##.. ...... ..##.."},
    {U'@', 0, ".#####. ##...## ##.#### ##.#.## ##.#### ##..... .#####."},
    {U'=', 2, "##### ..... #####"},
    {U'Æ', 0, ".###### ##.##.. ##.##.. ######. ##.##.. ##.##.. ##.####"},
    {U'Ø', 0, ".##### ##.### ##.### ###### ###.## ###.## #####."},
    {U'æ', 2, "######. ..##.## ####### ##.##.. .######"},
};
// These replace letters of running text in headings, where a long word needs the room.
constexpr Glyph tall_glyphs[] = {
    {U'l', 0, "# # # # # # #"},
    {U's', 2, ".## #.. .#. ..# ##."},
};
// The letters of menus and names.
constexpr Glyph small_glyphs[] = {
    {U'A', 0, ".##. #..# #..# #### #..# #..#"},
    {U'B', 0, "###. #..# ###. #..# #..# ###."},
    {U'C', 0, ".##. #..# #... #... #..# .##."},
    {U'D', 0, "###. #..# #..# #..# #..# ###."},
    {U'E', 0, "### #.. ##. #.. #.. ###"},
    {U'F', 0, "### #.. ##. #.. #.. #.."},
    {U'G', 0, ".##. #... #.## #..# #..# .##."},
    {U'H', 0, "#..# #..# #### #..# #..# #..#"},
    {U'I', 0, "### .#. .#. .#. .#. ###"},
    {U'J', 0, "..# ..# ..# ..# #.# .#."},
    {U'K', 0, "#..# #.#. ##.. #.#. #..# #..#"},
    {U'L', 0, "#.. #.. #.. #.. #.. ###"},
    {U'M', 0, "#...# ##.## #.#.# #.#.# #...# #...#"},
    {U'N', 0, "#..# ##.# ##.# #.## #.## #..#"},
    {U'O', 0, ".##. #..# #..# #..# #..# .##."},
    {U'P', 0, "###. #..# #..# ###. #... #..."},
    {U'Q', 0, ".##. #..# #..# #..# #.#. .#.#"},
    {U'R', 0, "###. #..# #..# ###. #.#. #..#"},
    {U'S', 0, ".### #... .##. ...# ...# ###."},
    {U'T', 0, "### .#. .#. .#. .#. .#."},
    {U'U', 0, "#..# #..# #..# #..# #..# .##."},
    {U'V', 0, "#...# #...# #...# .#.#. .#.#. ..#.."},
    {U'W', 0, "#...# #...# #.#.# #.#.# ##.## #...#"},
    {U'X', 0, "#..# #..# .##. .##. #..# #..#"},
    {U'Y', 0, "#.# #.# #.# .#. .#. .#."},
    {U'Z', 0, "#### ...# ..#. .#.. #... ####"},
    {U'a', 2, "##. .## #.# .##"},
    {U'b', 0, "#.. #.. ##. #.# #.# ##."},
    {U'c', 2, ".## #.. #.. .##"},
    {U'd', 0, "..# ..# .## #.# #.# .##"},
    {U'e', 2, ".#. ### #.. .##"},
    {U'f', 0, ".## .#. ### .#. .#. .#."},
    {U'g', 2, ".## #.# .## ..# ##."},
    {U'h', 0, "#.. #.. ##. #.# #.# #.#"},
    {U'i', 0, "# . # # # #"},
    {U'j', 0, ".# .. .# .# .# .# #."},
    {U'k', 0, "#.. #.. #.# ##. ##. #.#"},
    {U'l', 0, "# # # # # #"},
    {U'm', 2, "####. #.#.# #.#.# #.#.#"},
    {U'n', 2, "##. #.# #.# #.#"},
    {U'o', 2, ".#. #.# #.# .#."},
    {U'p', 2, "##. #.# #.# ##. #.."},
    {U'q', 2, ".## #.# #.# .## ..#"},
    {U'r', 2, "#.# ##. #.. #.."},
    {U's', 2, ".## #.. ..# ##."},
    {U't', 1, ".#. ### .#. .#. .##"},
    {U'u', 2, "#..# #..# #..# .###"},
    {U'v', 2, "#..# #..# #.#. .#.."},
    {U'w', 2, "#...# #.#.# #.#.# .#.#."},
    {U'x', 2, "#.# .#. .#. #.#"},
    {U'y', 2, "#..# #..# .### ...# .##."},
    {U'z', 2, "### .#. #.. ###"},
    {U'0', 0, ".#. #.# #.# #.# #.# .#."},
    {U'1', 0, ".# ## .# .# .# .#"},
    {U'2', 0, "##. ..# ..# .#. #.. ###"},
    {U'3', 0, "##. ..# .#. ..# ..# ##."},
    {U'4', 0, "#.# #.# #.# ### ..# ..#"},
    {U'5', 0, "### #.. ##. ..# ..# ##."},
    {U'6', 0, ".## #.. ##. #.# #.# .#."},
    {U'7', 0, "### ..# ..# .#. .#. .#."},
    {U'8', 0, ".#. #.# .#. #.# #.# .#."},
    {U'9', 0, ".#. #.# #.# .## ..# ##."},
    {U'.', 5, "#"},
    {U',', 5, ".# #."},
    {U'!', 0, "# # # # . #"},
    {U'?', 0, "##. ..# ..# .#. ... .#."},
    {U'+', 2, ".#. ### .#."},
    {U'/', 0, "..# ..# .#. .#. #.. #.."},
    {U':', 2, "# . . #"},
    {U'%', 0, "#..# ...# ..#. .#.. #... #..#"},
    {U'(', 0, ".# #. #. #. #. .#"},
    {U')', 0, "#. .# .# .# .# #."},
    {U'-', 3, "##"},
    {U'"', 0, "#.# #.#"},
    {U'#', 1, ".#.#. ##### .#.#. ##### .#.#."},
    {U'$', 0, ".#. .## #.. .#. ..# ##. .#."},
    {U'&', 0, ".#.. #.#. .#.. #.#. #.#. .#.#"},
    {U'*', 0, "#.# .#. #.#"},
    {U';', 2, ".# .. .. .# #."},
    {U'<', 1, "..# .#. #.. .#. ..#"},
    {U'=', 2, "### ... ###"},
    {U'>', 1, "#.. .#. ..# .#. #.."},
    {U'@', 1, ".###. #.#.# #.### #.... .###."},
    {U'[', 0, "## #. #. #. #. ##"},
    {U'\\', 0, "#.. #.. .#. .#. ..# ..#"},
    {U']', 0, "## .# .# .# .# ##"},
    {U'^', 0, ".#. #.#"},
    {U'_', 6, "###"},
    {U'`', 0, "#. .#"},
    {U'{', 0, ".## .#. #.. .#. .#. .##"},
    {U'|', 0, "# # # # # # #"},
    {U'}', 0, "##. .#. ..# .#. .#. ##."},
    {U'~', 2, ".#.# #.#."},
    {U'\'', 0, "# #"},
    {U'Æ', 0, ".#### #.#.. ####. #.#.. #.#.. #.###"},
    {U'Ð', 0, ".##. .#.# ##.# .#.# .#.# .##."},
    {U'×', 2, "#.# .#. #.#"},
    {U'Ø', 0, ".### #.## #.## ##.# ##.# ###."},
    {U'Þ', 0, "#.. ##. #.# #.# ##. #.."},
    {U'ß', 0, ".#. #.# ##. #.# #.# ##."},
    {U'÷', 1, ".#. ... ### ... .#."},
};
// Digits for values. Their stems are two pixels wide, and all digits have the same width.
constexpr Glyph number_glyphs[] = {
    {U'0', 0, ".##. #.## #.## #.## #.## .##."},
    {U'1', 0, ".##. ###. .##. .##. .##. ####"},
    {U'2', 0, "###. ..## ..## .##. ##.. ####"},
    {U'3', 0, "###. ..## .##. ..## ..## ###."},
    {U'4', 0, "#.## #.## #### ..## ..## ..##"},
    {U'5', 0, "#### ##.. ###. ..## ..## ###."},
    {U'6', 0, ".##. ##.. ###. #.## #.## .##."},
    {U'7', 0, "#### ..## ..## .##. .##. .##."},
    {U'8', 0, ".##. #.## .##. #.## #.## .##."},
    {U'9', 0, ".##. #.## #.## .### ..## ###."},
    {U'+', 1, ".##. .##. #### .##. .##."},
    {U'-', 3, "####"},
    {U'/', 0, "..# ..# .#. .#. #.. #.."},
    {U'%', 0, "##..# ##.#. ..#.. ..#.. .#.## #..##"},
    {U'.', 4, "## ##"},
    {U',', 4, "## ## #."},
    {U':', 1, "## ## .. ## ##"},
    {U'x', 2, "#.## .##. .##. ##.#"},
};
// The characters from 0xc0 on, split into letter and accent. A space: the table above has a glyph for the character.
constexpr std::u32string_view plain =   U"AAAAAA CEEEEIIII NOOOOO  UUUUY  aaaaaa ceeeeiiii nooooo  uuuuy y";
constexpr std::u32string_view accents = U"`'^~:o ,`'^:`'^: ~`'^~:  `'^:'  `'^~:o ,`'^:`'^: ~`'^~:  `'^:' :";
// These kana replace those of the Japanese font, in which some are hard to tell apart, such as グ and ク.
constexpr Glyph kana[] = {
    {U'ガ', -1, "..#.#.# ..#.... ######. ..#..#. ..#..#. .#...#. #...##."},
    {U'ギ', -1, "..#.#.# ..#.... #####.. ..#.... ######. ...#... ...#..."},
    {U'グ', -1, "..#.#.# ..#.... ..####. .#...#. #....#. ....#.. ..##..."},
    {U'ゲ', -1, ".#..#.# .#..... .###### #...#.. ....#.. ...#... ..#...."},
    {U'ゴ', -1, "....#.# ....... ######. .....#. .....#. .....#. ######."},
    {U'ザ', -1, "..#.#.# ..#.... ######. ..#..#. ..#..#. ....#.. ..##..."},
    {U'ズ', -1, "....#.# ....... #####.. ....#.. ...#... .##.#.. #....#."},
    {U'ゾ', -1, "#...#.# #...... .#...#. .#...#. ....#.. ...#... .##...."},
    {U'ダ', -1, "..#.#.# ..#.... ..####. .#...#. #.##.#. ....#.. ..##..."},
    {U'デ', -1, "....#.# ####... ....... ######. ...#... ...#... .##...."},
    {U'ブ', -1, "....#.# ....... ######. .....#. ....#.. ...#... .##...."},
    {U'プ', -1, ".....## .....## #####.. ....#.. ....#.. ...#... .##...."},
    {U'ボ', -1, "..#.#.# ..#.... #####.. ..#.... #.#.#.. #.#.#.. .##...."},
    {U'ポ', -1, "..#..## ..#..## #####.. ..#.... #.#.#.. #.#.#.. .##...."},
    {U'ヴ', -1, "..#.#.# ..#.... ######. #....#. ....#.. ...#... .##...."},
    {U'ぎ', -1, ".#.#.# ####.. .#.... ####.. ..#... #..... .###.."},
    {U'ぐ', -1, "...#... ..#.#.# .#..... #...... .#..... ..#.... ...#..."},
    {U'ご', -1, "....#.# ####... ....... ....... #...... #...... .#####."},
    {U'ざ', -1, "..#.#.# ..#.... ######. ...#... .####.. #...... .###..."},
    {U'ず', -1, "..#.#.# ..#.... ######. .##.... #.#.... .##.... ..#...."},
    {U'ぞ', -1, "####... ..#.#.# .#..... ######. ..#.... ..#.... ...##.."},
    {U'だ', -1, "..#.#.# ####... .#..... .#.###. #...... #.#.... #..###."},
    {U'ぢ', -1, "..#.#.# #####.. ..#.... .####.. #....#. .....#. .####.."},
    {U'づ', -1, "....#.# ....... #####.. .....#. .....#. ....#.. ..##..."},
    {U'で', -1, "######. ...#... ..#.#.# ..#.... ..#.... ...#... ....##."},
    {U'ィ', 1, "...# ..#. ##.. .#.. .#.."},
};
constexpr struct { char32_t accent; std::string_view rows; } marks[] = {
    {U'`', "#. .#"}, {U'\'', ".# #."}, {U'^', ".#. #.#"}, {U'~', ".#.# #.#."}, {U':', "#.# ..."}, {U'o', "## ##"},
};
// clang-format on

Picture picture_of(std::string_view rows, Colour c) {
    const int wide = int(std::min(rows.find(' '), rows.size()));
    const int high = int(rows.size() + 1) / (wide + 1);
    Picture p(wide, high);
    for (int y = 0; y < high; ++y)
        for (int x = 0; x < wide; ++x)
            if (rows[std::size_t(y * (wide + 1) + x)] == '#') p.dot(x, y, c);
    return p;
}

// Cuts a letter to the columns that have ink. `above`: the row of the picture that is the top of the capitals.
Letter cut(const Picture& p, int above) {
    int left = p.width, right = -1, top = p.height, bottom = -1;
    for (int y = 0; y < p.height; ++y)
        for (int x = 0; x < p.width; ++x)
            if (p.at(x, y)) {
                left = std::min(left, x);
                right = std::max(right, x);
                top = std::min(top, y);
                bottom = std::max(bottom, y);
            }
    if (right < 0) return {};
    Letter result{Picture(right - left + 1, bottom - top + 1), above - top};
    for (int y = top; y <= bottom; ++y)
        for (int x = left; x <= right; ++x) result.ink.dot(x - left, y - top, p.at(x, y));
    return result;
}

template <std::size_t N>
Letter find(const Glyph (&glyphs)[N], char32_t c, Colour colour) {
    const auto found =
        std::find_if(std::begin(glyphs), std::end(glyphs), [&](const Glyph& g) { return g.letter == c; });
    if (found == std::end(glyphs)) return {};
    return {picture_of(found->rows, colour), -found->top};
}

Letter thickened(const Letter& thin) {
    if (!thin.ink.width) return {};
    Letter result{Picture(thin.ink.width + 1, thin.ink.height), thin.above};
    result.ink.paste(thin.ink, 0, 0);
    result.ink.paste(thin.ink, 1, 0);
    return result;
}

// An accent, cut to the width of its letter, so that the letter gets no wider.
Letter narrowed(const Picture& mark, int width) {
    Letter result{Picture(std::min(mark.width, width), mark.height)};
    result.ink.paste(mark, 0, 0);
    return result;
}

// A small capital without one of its rows, so that an accent has room above it.
Letter lowered(const Letter& capital) {
    const int high = capital.ink.height - 1;
    Letter result{Picture(capital.ink.width, high), capital.above - 1};
    for (int y = 0; y < high; ++y)
        for (int x = 0; x < capital.ink.width; ++x) result.ink.dot(x, y, capital.ink.at(x, y < high - 1 ? y : high));
    return result;
}

// A letter with an accent above or below it. An i loses its dot.
Letter accented(Face face, char32_t c, Colour colour) {
    const char32_t below = plain[c - 0xc0], mark = accents[c - 0xc0];
    if (below == U' ') return {};
    Letter base = letter(face, below, colour);
    const bool high = below < U'a';
    if (high && face == Face::small && mark != U',') base = lowered(base);
    Picture all(base.ink.width + 4, 20);
    constexpr int top = 6;
    all.paste(base.ink, 2, top - base.above);
    if (below == U'i') all.rect(0, top - base.above, all.width, 2, clear);
    if (mark == U',') {
        const int x = 2 + base.ink.width / 2 - 1, foot = top - base.above + base.ink.height;
        if (face == Face::small) {  // no longer than the tail of a p
            all.dot(x + 1, foot, colour);
        } else {
            all.rect(x, foot, face == Face::heading ? 3 : 2, 1, colour);
            all.dot(x, foot + 1, colour);
        }
        return cut(all, top);
    }
    for (const auto& m : marks)
        if (m.accent == mark) {
            Letter over{picture_of(mark == U'~' && face == Face::heading ? ".##.## ##.##." : m.rows, colour), 0};
            if (mark != U'~' && face == Face::heading) over = thickened(over);
            // A tilde stays whole: cut, it would look like an acute accent.
            if (face == Face::small && mark != U'~') over = narrowed(over.ink, std::max(2, base.ink.width));
            const int up = !high ? 1 : face == Face::small ? 2 : 3;
            all.paste(over.ink, 2 + (base.ink.width - over.ink.width + (mark == U'\'')) / 2, top - up);
        }
    return cut(all, top);
}

// A Japanese letter from the pixel font in which the game also writes its texts.
Letter japanese(char32_t c, Colour colour) {
    if (const Letter own = find(kana, c, colour); own.ink.width) return own;
    static std::mutex lock;
    static FT_Face face = [] {
        constexpr const char* file = "/usr/share/fonts/truetype/misaki/misaki_gothic.ttf";
        FT_Library library = nullptr;
        FT_Face opened = nullptr;
        if (FT_Init_FreeType(&library) || FT_New_Face(library, file, 0, &opened) || FT_Set_Pixel_Sizes(opened, 0, 8))
            throw std::runtime_error(std::string("cannot read the Japanese letters: ") + file);
        return opened;
    }();
    std::lock_guard guard(lock);
    const FT_UInt index = FT_Get_Char_Index(face, c);
    if (!index || FT_Load_Glyph(face, index, FT_LOAD_RENDER | FT_LOAD_TARGET_MONO)) return {};
    const FT_Bitmap& bits = face->glyph->bitmap;
    Picture p(int(bits.width), int(bits.rows));
    for (int y = 0; y < p.height; ++y)
        for (int x = 0; x < p.width; ++x)
            if (bits.buffer[y * bits.pitch + x / 8] & (0x80 >> x % 8)) p.dot(x, y, colour);
    return cut(p, face->glyph->bitmap_top - 5);  // the font's 8 rows begin 2 above the top of the capitals
}

Letter small(char32_t c, Colour colour) { return c >= 0x3000 ? japanese(c, colour) : find(small_glyphs, c, colour); }

// A letter for shouts in battles: lighter at the top, with an outline and a shadow, so that it can be read on any floor.
Letter shouting(char32_t c, Colour colour) {
    if ((c >= U'a' && c <= U'z') || (c >= U'à' && c <= U'þ' && c != U'÷')) c -= 32;
    Letter plain_letter = letter(Face::heading, c, colour);
    if (c >= 0x3000) {
        plain_letter = japanese(c, colour);
        plain_letter.above -= 1;
    }
    if (c == U'¡' || c == U'¿') plain_letter.above = 0;
    if (!plain_letter.ink.width) return {};
    const Picture large = doubled(plain_letter.ink);
    Letter result{Picture(large.width + 2, large.height + 3), 2 * plain_letter.above + 1};
    result.ink.paste(large, 1, 1);
    for (int y = 0; y < large.height; ++y) {
        const int row = y - 2 * plain_letter.above;  // 0 at the top of the capitals
        for (int x = 0; x < large.width; ++x)
            if (large.at(x, y)) result.ink.dot(x + 1, y + 1, lighter(colour, row < 5 ? 0 : row < 10 ? -1 : -2));
    }
    outline(result.ink);
    for (int y = result.ink.height - 1; y > 0; --y)
        for (int x = 0; x < result.ink.width; ++x)
            if (!result.ink.at(x, y)) result.ink.dot(x, y, result.ink.at(x, y - 1));
    return result;
}
}

Picture doubled(const Picture& p) {
    Picture result(p.width * 2, p.height * 2);
    for (int y = 0; y < p.height; ++y)
        for (int x = 0; x < p.width; ++x) {
            const Colour c = p.at(x, y), up = p.at(x, y - 1), down = p.at(x, y + 1), left = p.at(x - 1, y),
                         right = p.at(x + 1, y);
            const bool bend = up != down && left != right;
            result.dot(2 * x, 2 * y, bend && left == up ? up : c);
            result.dot(2 * x + 1, 2 * y, bend && up == right ? right : c);
            result.dot(2 * x, 2 * y + 1, bend && left == down ? left : c);
            result.dot(2 * x + 1, 2 * y + 1, bend && down == right ? right : c);
        }
    return result;
}

Letter letter(Face face, char32_t c, Colour colour) {
    if (face == Face::battle) return shouting(c, colour);
    if (face == Face::number) return find(number_glyphs, c, colour);
    if (c == U'¡' || c == U'¿') {  // these two hang lower than capitals
        Letter upright = letter(face, c == U'¡' ? U'!' : U'?', colour);
        Letter turned{mirrored(upright.ink), upright.above};
        for (int y = 0; y < turned.ink.height / 2; ++y)
            for (int x = 0; x < turned.ink.width; ++x)
                std::swap(turned.ink.pixels[std::size_t(y * turned.ink.width + x)],
                          turned.ink.pixels[std::size_t((turned.ink.height - 1 - y) * turned.ink.width + x)]);
        turned.above -= face == Face::small ? 1 : 2;
        return turned;
    }
    if (c >= 0xc0 && c <= 0xff) {
        if (const Letter made = accented(face, c, colour); made.ink.width) return made;
        if (c >= 0xe0 && c != U'÷' && face == Face::small) c = c == U'ß' || c == U'ÿ' ? c : c - 32;
    }
    if (face == Face::small) return small(c, colour);
    if (const Letter own = find(tall_glyphs, c, colour); face == Face::tall && own.ink.width) return own;
    if (face == Face::heading) {
        if (const Letter own = find(bold_glyphs, c, colour); own.ink.width) return own;
        return thickened(find(text_glyphs, c, colour));
    }
    return find(text_glyphs, c, colour);
}

int write(Picture& p, int x, int y, std::u32string_view text, Face face, Colour colour) {
    if (words_painted) words_painted->append(text.begin(), text.end()) += ' ';
    const int start = x;
    for (const char32_t c : text) {
        const Letter l = letter(face, c, colour);
        p.paste(l.ink, x, y - l.above);
        x += l.ink.width ? l.ink.width + 1 : face == Face::battle ? 8 : 3;
    }
    return x - start - 1;
}
int Picture::write(int x, int y, std::string_view text, Colour c) {
    return ::write(*this, x, y, std::u32string(text.begin(), text.end()), Face::small, c);
}
int width(std::u32string_view text, Face face) {
    Picture none;
    return write(none, 0, 0, text, face);
}

namespace {
// Draws an alphabet, one letter in each frame. The capitals begin `lower` pixels below the sprite's origin.
std::function<Picture(const Sprite&)> alphabet(Face face, std::u32string order, int lower = 0, Colour colour = steel5) {
    return [=](const Sprite& s) {
        Picture p(s.width, s.height);
        if (std::size_t(s.frame) >= order.size()) return p;
        const Letter l = letter(face, order[std::size_t(s.frame)], colour);
        const int top = s.y + lower - l.above;
        if (l.ink.width > s.width || top < 0 || top + l.ink.height > s.height)
            throw std::runtime_error(s.name + ": letter " + std::to_string(s.frame) + " is larger than its frame");
        p.paste(l.ink, 0, top);
        return p;
    };
}

const Family letters({
    {"spr_fnt_smol", alphabet(Face::small, alphabets::western())},
    {"spr_fnt_smol_jp", alphabet(Face::small, alphabets::extended())},
    {"spr_fnt_number", alphabet(Face::number, std::u32string(alphabets::numbers))},
    {"spr_fnt_text", alphabet(Face::text, alphabets::western())},
    {"spr_fnt_tall", alphabet(Face::tall, alphabets::western(), 1)},
    {"spr_fnt_chonk", alphabet(Face::heading, alphabets::western(), 4)},
    {"spr_fnt_battle", alphabet(Face::battle, alphabets::extended(), 1)},
    {"spr_fnt_battle_yellow", alphabet(Face::battle, alphabets::extended(), 1, gold5)},
});
}
