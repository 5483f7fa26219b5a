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
constexpr std::string_view works[] = {"",     "sweeps", "hammers", "sews",   "writes", "reads",
                                      "eats", "drinks", "stirs",   "waters", "wipes",  "feeds"};
static_assert(std::size(works) == std::size_t(Work::count));
// Work::count: nobody does this.
constexpr Work work_named(std::string_view word) {
    int at = 0;
    while (at < int(Work::count) && works[at] != word) ++at;
    return Work(at);
}
