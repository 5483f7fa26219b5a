#pragma once
#include <cstddef>
#include <optional>
#include <string>
#include <utility>

#include "driver/persistent.h"

// A player who disturbs a run file to find faults. After each line `expect` this player saves, presses random buttons,
// ends the game and goes on from the save in another language. Each fight after a save is lost once before it is won.
class Restless : public Persistent {
  public:
    explicit Restless(std::string language) : language_(std::move(language)) {}

    void obeyed(Driver& game, const std::string& command, std::size_t line) override;
    std::size_t fight(Driver& game, std::size_t line, const std::string& as) override;
    std::optional<std::size_t> failed(Driver& game, const std::string& command, std::size_t line) override;

  private:
    std::string language_;
};
