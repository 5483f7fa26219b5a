#pragma once
#include <cstddef>
#include <cstdint>
#include <map>
#include <optional>
#include <string>

class Driver;

// How a restless player goes the way of a run file: wherever the story has just been looked at she saves, does anything
// at all, ends the game in the middle of it and goes on in another language. Each fight since then she loses once, and
// tries again until she wins.
class Restless {
  public:
    explicit Restless(std::string language) : language_(std::move(language)) {}

    void rest(Driver& game, std::size_t line);
    // Both say after which line she goes on: after this one, if the fight is won, else after the one where she saved.
    std::size_t fight(Driver& game, std::size_t line, const std::string& as);
    std::optional<std::size_t> met(Driver& game, std::size_t line);  // somebody may have barred the way of this line

  private:
    std::string language_, save_;
    std::size_t saved_ = 0;
    std::map<std::size_t, int> tries_;

    std::uint64_t come_back(Driver& game, std::uint64_t seed = 1) const;
};
