#pragma once
#include <filesystem>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "run/game.h"
#include "runtime/names.h"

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

    // These find their way with the same keys as a player; std::runtime_error says where she stood and why it failed.
    // A scene or a fight that begins on the way ends the walk.
    void go(double x, double y);
    void go(Kind what);         // to the nearest one, until she touches it
    void through(RoomName to);  // by the nearest door, lift, pad or rift, or by a flight over the map
    void listen(const std::string& choices = "");  // asks whom she touches; reads on until the scene gives her back
    void await_fight();
    void win(const std::string& as = "average");   // waits for it and wins it
    void dive(double reaction = 0.25);             // plays the network that she is in

    void room(const std::string& name, double x, double y);  // a new game there, free to walk
    void keep(const std::string& file) const;                // a saved game, for another driver
    void resume(const std::string& file);
    void set(const std::string& name, const std::string& value);
    std::string get(const std::string& name) const;
    double number(const std::string& name) const;
    // Reads on with A until no box is open. The choices are numbers from 1; those that are left over come back.
    std::string talk(const std::string& choices = "");
    std::uint64_t hash() const;
    bool shot(const std::string& file);

    const std::filesystem::path& storage() const { return folder_; }

  private:
    std::filesystem::path folder_;
    std::uint64_t seed_;
    std::unique_ptr<Painter> painter_;
    std::vector<std::pair<std::string, std::string>> set_early_;  // before there is a game: its first room has it
};
void play_frame();  // also filmed, if somebody asks for it
