#pragma once
#include <cstdint>
#include <string_view>

// What people do with their hands who have a trade or a pastime. The column `does` of content/people.tsv says who.
enum class Work : std::uint8_t {
    none,
    sweeps,
    hammers,
    sews,
    writes,
    reads,
    eats,
    drinks,
    stirs,
    waters,
    wipes,
    feeds,
    count
};
// Work::count: nobody does this.
constexpr Work work_named(std::string_view word) {
    constexpr std::string_view names[] = {"",     "sweeps", "hammers", "sews",   "writes", "reads",
                                          "eats", "drinks", "stirs",   "waters", "wipes",  "feeds"};
    static_assert(std::size(names) == std::size_t(Work::count));
    int at = 0;
    while (at < int(Work::count) && names[at] != word) ++at;
    return Work(at);
}
