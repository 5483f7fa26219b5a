#pragma once
#include <cstddef>
#include <optional>
#include <string>
#include <utility>

#include "run/persistent.h"

// How a restless player goes the way of a run file: wherever the story has just been looked at she saves, does anything
// at all, ends the game in the middle of it and goes on in another language. Each fight since then she loses once.
class Restless : public Persistent {
  public:
    explicit Restless(std::string language) : language_(std::move(language)) {}

    void obeyed(Driver& game, const std::string& command, std::size_t line) override;
    std::size_t fight(Driver& game, std::size_t line, const std::string& as) override;
    std::optional<std::size_t> failed(Driver& game, const std::string& command, std::size_t line) override;

  private:
    std::string language_;
};
