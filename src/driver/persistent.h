#pragma once
#include <cstddef>
#include <cstdint>
#include <map>
#include <optional>
#include <string>

class Driver;

// Decides how a run file goes on after a lost fight: the last save is loaded, and the lines after it are played again.
class Persistent {
  public:
    virtual ~Persistent() = default;

    virtual void obeyed(Driver& game, const std::string& command, std::size_t line);
    // Called for a fight. Returns the line after which the run file goes on: `line` itself if the fight was won, else
    // the line at which the game was last saved.
    virtual std::size_t fight(Driver& game, std::size_t line, const std::string& as);
    // Called when a line could not be obeyed, for instance because an enemy barred the way. Returns the line after
    // which the run file goes on; nothing: the run file fails at this line.
    virtual std::optional<std::size_t> failed(Driver& game, const std::string& command, std::size_t line);

  protected:
    void save(Driver& game, std::size_t line);
    std::uint64_t come_back(Driver& game, std::uint64_t seed = 1) const;
    std::size_t lost(Driver& game, std::size_t line);

    static constexpr int patience = 12;
    std::string save_;
    std::size_t saved_ = 0;
    std::map<std::size_t, int> tries_;
};
