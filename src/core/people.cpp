#include "core/people.h"

#include <algorithm>
#include <map>
#include <string>

#include "core/state.h"
#include "runtime/files.h"
#include "runtime/log.h"
#include "runtime/numbers.h"
#include "runtime/world.h"

static std::vector<Person> read() {
    constexpr std::string_view tempers[] = {"calm", "lively", "quiet", "stern", "grand"};  // in the order of Temper
    static_assert(std::size(tempers) == std::size_t(Temper::count));
    using Column = files::PeopleColumn;
    std::vector<Person> all;
    for (auto& row : files::people()) {
        row.resize(Column::count);
        const std::string &type = row[Column::type], &portrait = row[Column::portrait], &colour = row[Column::town],
                          &points = row[Column::points];
        const auto whole = [&](int column) { return static_cast<int>(files::number(row[column])); };
        const auto town = std::ranges::find(towns, colour, &Town::colour);
        Person& one = all.emplace_back(Person{.type = Kind::find(type),
                                              .portrait = Sprite::find(portrait),
                                              .name = whole(Column::name),
                                              .plate = whole(Column::plate),
                                              .flag = whole(Column::flag),
                                              .points = whole(Column::points),
                                              .rocks = row[Column::rests] == "rocks"});
        if (town == std::end(towns))
            complain("people.tsv: " + type + " lives in " + colour + ", which is no town's colour");
        else
            one.town = town->heart;
        if (const auto temper = std::ranges::find(tempers, row[Column::temper]); temper != std::end(tempers))
            one.temper = Temper(temper - tempers);
        else if (!row[Column::temper].empty())
            complain("people.tsv: " + type + " is " + row[Column::temper] + ", which is no temper");
        if (one.town != Heart::none &&
            (one.flag < 1 || one.flag > last_flag || !Kind::find("obj_" + colour + '_' + points)))
            complain("people.tsv: " + type + " needs a flag, and as many points as others win in " + colour);
        if (!one.portrait && !portrait.empty())
            complain("people.tsv: " + type + " has the portrait " + portrait + ", which is in no catalogue");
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
static const Person& find_person(Kind type) {
    static const Person nobody;
    for (; type; type = info(type).parent)
        if (const auto at = std::ranges::find(people(), type, &Person::type); at != people().end()) return *at;
    return nobody;
}
const Person& person(Kind type) {
    static std::map<Kind, const Person*> known;
    const auto [at, fresh] = known.try_emplace(type);
    if (fresh) at->second = &find_person(type);
    return *at->second;
}
