#pragma once
#include <filesystem>
#include <memory>
#include <string>

#include "run/game.h"

class Painter;

// Plays the real game without a window. Each driver starts from nothing: a storage folder of its own,
// English, seed 1, and the game's first room.
class Driver {
  public:
    explicit Driver(std::uint64_t seed = 1);
    ~Driver();
    Driver(const Driver&) = delete;
    Driver& operator=(const Driver&) = delete;

    void frames(int count = 1);
    void press(const std::string& key, int held = 2);  // and lets go for a frame
    void hold(const std::string& key);
    void release(const std::string& key);
    bool until(const std::string& name, const std::string& value, int most);

    void room(const std::string& name, double x, double y);  // a new game there, free to walk
    void set(const std::string& name, const std::string& value);
    std::string get(const std::string& name) const;
    double number(const std::string& name) const;
    void talk(const std::string& choices = "");  // reads on with A; the choices are numbers from 1
    std::uint64_t hash() const;
    bool shot(const std::string& file);

    const std::filesystem::path& storage() const { return folder_; }

  private:
    std::filesystem::path folder_;
    std::unique_ptr<Painter> painter_;
};
