#pragma once
#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "runtime/names.h"

class Painter;

// Plays the real game without a window. Each driver starts the game afresh: with an empty folder for saved games, in
// English or the language that SPEAKS names, with random seed 1, in the game's first room.
class Driver {
  public:
    explicit Driver(std::uint64_t seed = 1);
    ~Driver();
    Driver(const Driver&) = delete;
    Driver& operator=(const Driver&) = delete;

    void frames(int count = 1);
    void press(const std::string& key, int held = 2);  // holds the key for `held` frames, then releases it for one
    void hold(const std::string& key);
    void release(const std::string& key);
    bool until(const std::string& name, const std::string& value, int most);
    bool is_free() const;       // the heroine can walk: no scene, menu or fight holds her
    bool until_free(int most);  // waits for that, at most so many frames; false: she is still not free

    // These functions press the same keys as a player would (walk.cpp, player.cpp, dive.cpp). If one fails, it throws a
    // std::runtime_error that says where the heroine stood and why.
    // A walk ends early if a scene or a fight begins on the way.
    void go(double x, double y);
    void go(Kind what);         // to the nearest instance of this type, until the heroine touches it
    void through(RoomName to);  // to this room, by the nearest door, lift, pad or rift, or by a flight over the map
    // Talks to the person whom the heroine touches, and reads on until she can walk again. `choices`: see `talk`.
    void listen(const std::string& choices = "");
    void await_fight();
    // Waits for a fight and wins it; `as`: how well, see Thumbs (player.h).
    void win(const std::string& as = "average");
    // Plays the minigame in which Viriv flies through a network; `reaction` in seconds.
    void dive(double reaction = 0.25);

    // Puts the heroine into this room, free to walk. If no game has begun, a new one begins there.
    void room(const std::string& name, double x, double y);
    void keep(const std::string& file) const;  // saves the game to this file, from which `resume` goes on
    void resume(const std::string& file);
    void set(const std::string& name, const std::string& value);
    std::string get(const std::string& name) const;
    double number(const std::string& name) const;
    // Presses A until no text box is open. `choices` are the answers to questions, as numbers from 1; those that were
    // not needed are returned.
    std::string talk(const std::string& choices = "");
    std::uint64_t hash() const;
    bool shot(const std::string& file);

    const std::string& storage() const { return folder_; }

  private:
    std::string folder_;
    std::uint64_t seed_;
    std::unique_ptr<Painter> painter_;
    // Values that `set` has changed before a game began. `room` sets them again, as the new game resets them.
    std::vector<std::pair<std::string, std::string>> set_early_;
};
// Plays one frame and checks the laws (laws.h). Saves a picture if the environment variables FILM and MOTION say so.
void play_frame();
extern std::function<void()> after_each_frame;  // play_frame() calls it last, if it is set
