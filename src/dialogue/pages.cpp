#include "dialogue/pages.h"

std::vector<Page> Pages::read(Sprite speaker) const {
    if (!notation_) return {};
    Reader reader(notation_, speaker);
    reader.read();
    return {reader.pages.begin(), reader.pages.begin() + static_cast<std::ptrdiff_t>(reader.count)};
}
std::vector<Page> Pages::parse(const char* notation) {
    Pages pages;
    pages.notation_ = notation;
    try {
        return pages.read();
    } catch (const char*) { return {}; }
}
