#include "examine/sights.h"

#include <algorithm>
#include <map>

#include "runtime/world.h"
#include "scenes/answers.h"

namespace {
struct Table {
    std::span<const Sight> list;
    int usual;
};
std::map<Kind, Table>& tables() {
    static std::map<Kind, Table> all;
    return all;
}
struct MarkedSpot : Answerer {
    const Sight* seen() const {
        return sight(acts_as(), static_cast<int>(setting("event", tables()[acts_as()].usual)));
    }
    bool listens() const override { return seen(); }
    void answer() override {
        const Sight& it = *seen();
        for (const Gift& one : it.leaves) grant({.gifts = {one}});
        say(it.pages);
    }
    void draw(Painter&) const override {}
};
}

Sights::Sights(Kind spot, std::span<const Sight> list, int usual) {
    tables()[spot] = {list, usual};
    Types{row<MarkedSpot>(spot)};
}
const Sight* sight(Kind spot, int event) {
    const auto& list = tables()[spot].list;
    const auto at = std::ranges::find_if(list, [&](const Sight& one) {
        return one.event == event && one.when.holds() && !(one.without && exists(one.without));
    });
    return at == list.end() ? nullptr : &*at;
}
