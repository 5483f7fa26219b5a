#include "core/people.h"

#include <algorithm>
#include <string>

#include "core/state.h"
#include "runtime/files.h"
#include "runtime/log.h"
#include "runtime/world.h"

static std::vector<Person> read() {
    std::vector<Person> all;
    for (auto& row : files::people()) {
        row.resize(8);
        const auto whole = [&](int column) { return static_cast<int>(files::number(row[column])); };
        const auto town = std::ranges::find(towns, row[5], &Town::colour);
        Person& one = all.emplace_back(
            Person{Kind::find(row[0]), Sprite::find(row[2]), whole(3), whole(4), Heart::none, whole(6), whole(7)});
        if (town == std::end(towns))
            complain("people.tsv: " + row[0] + " lives in " + row[5] + ", which is no town's colour");
        else
            one.town = town->heart;
        if (one.town != Heart::none &&
            (one.flag < 1 || one.flag > last_flag || !Kind::find("obj_" + row[5] + '_' + row[7])))
            complain("people.tsv: " + row[0] + " needs a flag, and as many points as others win in " + row[5]);
        if (!one.portrait && !row[2].empty())
            complain("people.tsv: " + row[0] + " has the portrait " + row[2] + ", which is in no catalogue");
    }
    if (all.empty())
        mistake([] { return "Orbivane cannot start without " + (files::content() / "people.tsv").string() + "."; });
    return all;
}
const std::vector<Person>& people() {
    static const std::vector<Person> all = read();
    return all;
}
std::string lacks(const Person& one) {
    if (!one.type || acts_as(one.type)) return {};
    return one.type.text() + " has " + (one.town == Heart::none ? "a face" : "a heart to give") + " and nothing to say";
}
const Person& person(Kind type) {
    static const Person nobody;
    for (; type; type = info(type).parent)
        if (const auto at = std::ranges::find(people(), type, &Person::type); at != people().end()) return *at;
    return nobody;
}
