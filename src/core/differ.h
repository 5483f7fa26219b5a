#pragma once
#include <algorithm>
#include <array>
#include <functional>
#include <type_traits>

// Whether each row of a table has its own value in these members. A new row is often a copy of the one above it, so a
// static_assert beside the table names what must not stay the same. The value 0 or {} may stand in several rows.
//   static_assert(all_differ(locks, &Lock::number));
template <class Row, std::size_t count, class... Member>
constexpr bool all_differ(const Row (&rows)[count], Member... members) {
    const auto differs = [&](auto member) {
        using Value = std::remove_cvref_t<std::invoke_result_t<decltype(member), const Row&>>;
        std::array<Value, count> all{};
        std::ranges::transform(rows, all.begin(), member);
        std::ranges::sort(all);
        const auto same = [](const Value& a, const Value& b) { return a == b && a != Value{}; };
        return std::ranges::adjacent_find(all, same) == all.end();
    };
    return (differs(members) && ...);
}
