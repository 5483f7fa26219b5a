#pragma once
#include <cstddef>
#include <functional>
#include <type_traits>

// Whether each row of a table has its own value in these members. A new row is often a copy of the one above it, so a
// static_assert beside the table names what must not stay the same. The value 0 or {} may stand in several rows.
//   static_assert(all_differ(locks, &Lock::number));
template <class Row, std::size_t count, class... Member>
constexpr bool all_differ(const Row (&rows)[count], Member... members) {
    const auto differs = [&](auto member) {
        for (std::size_t i = 0; i < count; ++i)
            for (std::size_t k = 0; k < i; ++k) {
                const auto &one = std::invoke(member, rows[i]), &other = std::invoke(member, rows[k]);
                if (one == other && one != std::remove_cvref_t<decltype(one)>{}) return false;
            }
        return true;
    };
    return (differs(members) && ...);
}
