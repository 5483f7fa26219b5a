#pragma once
#include <cstdint>
#include <initializer_list>
#include <iterator>
#include <vector>

// The only source of random numbers. Draw at most one in a statement: the order in which arguments are calculated
// depends on the compiler.
class Random {
  public:
    void seed(std::uint64_t value);
    std::uint64_t bits();
    double real(double from, double to);
    int whole(int from, int to);  // `from` and `to` included
    template <class T>
    T one_of(std::initializer_list<T> list) {
        return list.begin()[pick(static_cast<int>(list.size()))];
    }
    template <class List>
    auto& one_of(List& list) {
        return *std::next(std::begin(list), pick(static_cast<int>(std::size(list))));
    }

    // For tests: the next calls of `whole` and `one_of` choose these positions in their range or list, from 0.
    void script(std::vector<int> positions);
    std::uint64_t state() const { return state_; }

  private:
    int pick(int count);
    std::uint64_t state_ = 1;
    std::vector<int> scripted_;  // the next one last
};
extern Random rng;
