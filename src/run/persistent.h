#pragma once
#include <cstddef>
#include <cstdint>
#include <map>
#include <optional>
#include <string>

class Driver;

// How everybody goes the way of a run file: whoever loses a fight tries again from where she rested last.
class Persistent {
  public:
    virtual ~Persistent() = default;

    virtual void obeyed(Driver& game, const std::string& command, std::size_t line);
    // Both say after which line she goes on: after this one, if the fight is won, else after the one where she saved.
    virtual std::size_t fight(Driver& game, std::size_t line, const std::string& as);
    // That line could not be obeyed: somebody may have barred the way, or she lacks the money. None: it is a fault.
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
