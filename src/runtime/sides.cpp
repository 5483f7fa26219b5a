#include "runtime/sides.h"

#include <algorithm>
#include <string_view>
#include <vector>

#include "runtime/maths.h"

static Sides read_sides(const std::string& name) {
    static constexpr std::string_view words[] = {"down", "left", "up", "right"};
    Sides it;
    for (std::size_t from = name.find('_'), to; from != name.npos; from = to) {
        to = name.find('_', from + 1);
        const std::string word = name.substr(from + 1, to - from - 1);
        const bool up = word.starts_with("up"), down = word.starts_with("down");
        if (!up && !down && word != "left" && word != "right") continue;
        it.looks = direction({double(word.ends_with("right")) - word.ends_with("left"), double(down) - up});
        for (int i = 0; i < side::all; ++i) {
            it.seen[i] = Sprite::find(name.substr(0, from + 1) + std::string(words[i]) +
                                      (to == name.npos ? "" : name.substr(to)));
            if (word.starts_with(words[i])) it.own = i;
        }
        break;
    }
    return it;
}
const Sides& sides_of(Sprite picture) {
    static std::vector<std::pair<Sprite, Sides>> known;
    const std::size_t at = picture.index();
    if (at >= known.size()) known.resize(std::max<std::size_t>(at + 1, Sprite::count() + 1));
    if (known[at].first != picture) known[at] = {picture, read_sides(picture.text())};
    return known[at].second;
}
