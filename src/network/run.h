#pragma once
#include <array>

#include "network/levels.h"
#include "runtime/instance.h"

// Whether the player can move Viriv. free: yes. opening: no, as the first texts are shown. held: no, as a beam of light
// carries her or the dive ends.
enum class Grip { free, opening, held };
enum class Arena { open, closing, closed };
enum class Outcome { none, cleared, failed, left };

// One dive into a network, from the beam of light that sets Viriv down to the one that takes her away. Here is all that
// several things in the network need to know.
struct NetworkRun : Instance {
    const Level* level = &level_here();
    LevelLook look{*level};
    Grip grip = Grip::opening;
    Outcome ending = Outcome::none;
    int lives = 3, power = 1, ammunition = 10;
    int fallen = 0;                  // enemies defeated
    int sparks = 0;                  // how many sparks drift through the room
    std::array<Arena, 4> arenas{};   // state of each arena, by its number from 1
    std::array<bool, 5> switches{};  // relay switches that Viriv has hit in this dive, by their number from 1

    void start() override;
    void step() override;
    void draw(Painter&) const override;
    void draw_screen(Painter&) const override;

    bool playing() const { return grip == Grip::free && ending == Outcome::none; }
    void end(Outcome how);  // later calls in the same dive do nothing
    bool switched(int number) const;
    // The text box in which the network itself speaks. `since`: the frame in which this page has begun.
    void draw_words(Painter&, const Lines& page, std::uint64_t since) const;

  private:
    void open();
    void begin();
    void tick();
    void draw_panel(Painter&) const;
    int frames_ = 0, page_ = 0;
    std::uint64_t page_since_ = 0;
    bool talking_ = false, under_way_ = false;
};
extern const The<NetworkRun> run;
bool trap_waits(std::size_t arena);  // the trap that closes this arena behind Viriv is still there

// Takes one of Viriv's lives and returns true. If she cannot be hurt now, it does nothing and returns false.
bool hurt(const Instance& by, Sprite burst = {});
// Called when a shot hits `it`: opens it if Viriv has at least `cost` ammunition, which is used up.
void open_for(Instance& it, int cost);
void effect_before(const Instance& it, Sprite look);
void effect_before(const Instance& it, Sprite look, double x, double y);
