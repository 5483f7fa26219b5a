#pragma once
#include <array>

#include "network/levels.h"
#include "runtime/instance.h"

// One dive, from the beam down to the beam up. Everybody in a network reports here; it ends with the room.
enum class Grip { free, opening, held };  // who has Viriv: the player, what is said at first, a beam or an ending
enum class Arena { open, closing, closed };
enum class Outcome { none, cleared, failed, left };

struct NetworkRun : Instance {
    const Level* level = &level_here();
    LevelLook look{*level};
    Grip grip = Grip::opening;
    Outcome ending = Outcome::none;
    int lives = 3, power = 1, ammunition = 10;
    int fallen = 0;                  // enemies
    int sparks = 0;                  // that drift about
    std::array<Arena, 4> arenas{};   // from 1
    std::array<bool, 5> switches{};  // hit in this run, from 1

    void start() override;
    void step() override;
    void draw(Painter&) const override;
    void draw_screen(Painter&) const override;

    bool playing() const { return grip == Grip::free && ending == Outcome::none; }
    void end(Outcome how);  // the first one counts
    bool switched(int number) const;

  private:
    void open();
    void begin();
    void tick();
    void draw_panel(Painter&) const;
    int frames_ = 0, page_ = 0;
    bool talking_ = false, under_way_ = false;
};
extern const The<NetworkRun> run;
bool trap_waits(std::size_t arena);  // for Viriv: it closes the arena behind her

// Takes one of Viriv's lives, unless nothing can hurt her now.
bool hurt(const Instance& by, Sprite burst = {});
// Viriv's shots open it, if she has enough of them.
void open_for(Instance& it, int cost);
void effect_before(const Instance& it, Sprite look);
void effect_before(const Instance& it, Sprite look, double x, double y);
