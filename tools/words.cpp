// Prints the source file of a scene, with the spoken words under each talk:
//   build/play/words src/story/ruins.cpp [es|pt|ja]
#include <algorithm>
#include <iostream>
#include <optional>
#include <string>

#include "core/settings.h"
#include "core/texts.h"
#include "dialogue/pages.h"
#include "dialogue/portraits.h"
#include "run/game.h"
#include "runtime/files.h"

// Strings of the source code with only white space between them, joined into one.
struct Notation {
    std::string words;
    std::size_t end = 0;  // position in the source file, behind the last of these strings
};
static std::optional<Notation> next_notation(const std::string& code, std::size_t from) {
    Notation it;
    for (std::size_t at = code.find('"', from); at != std::string::npos;) {
        const std::size_t close = code.find('"', at + 1);
        if (close == std::string::npos) return {};
        it.words += code.substr(at + 1, close - at - 1);
        it.end = close + 1;
        at = code.find_first_not_of(" \n", it.end);
        if (at == std::string::npos || code[at] != '"') return it;
    }
    return {};
}

static std::string line_of(int id) {
    std::string words = text(id);
    std::ranges::replace(words, '\n', ' ');
    return words;
}
static void print(const Page& page) {
    std::cout << "        ";
    if (const int speaker = about(page.portrait).name) std::cout << text(speaker) << ": ";
    if (page.text) std::cout << line_of(page.text);
    std::cout << page.words;
    for (int i = 0; i < page.choices; ++i) std::cout << "[" << line_of(page.options[std::size_t(i)].text) << "] ";
    std::cout << '\n';
}

int main(int count, char** words) {
    if (count < 2) {
        std::cerr << "usage: words FILE [es|pt|ja]\n";
        return 2;
    }
    const std::string code = files::read(words[1]);
    if (code.empty()) {
        std::cerr << words[1] << " cannot be read\n";
        return 1;
    }

    prepare_game(game_folder());
    if (count > 2) system_language = words[2];
    settings = start_settings();

    std::size_t shown = 0;
    for (std::size_t at = 0; const auto next = next_notation(code, at); at = next->end) {
        const std::vector<Page> pages = Pages::parse(next->words.c_str());
        if (pages.empty()) continue;
        const std::size_t end_of_line = std::min(code.find('\n', next->end), code.size() - 1) + 1;
        if (end_of_line > shown) std::cout << code.substr(shown, end_of_line - shown);
        shown = std::max(shown, end_of_line);
        for (const Page& page : pages) print(page);
    }
    std::cout << code.substr(shown);
}
