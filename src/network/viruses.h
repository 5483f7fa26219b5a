#pragma once
#include <array>

#include "runtime/catalogue.h"
#include "runtime/instance.h"
#include "runtime/maths.h"

struct Breed;

// An enemy in a network. Shots lower its HP, and its touch costs Viriv a life. It never leaves the hall it begins in.
struct Virus : Instance {
    const Breed* breed = nullptr;
    int hp = 1, full = 1;
    int clock = 0, phase = 0;  // state of the enemy's behaviour; each kind of enemy uses them in its own way
    double pace = 1;
    Vec aim;

    void start() override;
    void step() override;
    void contact(Instance& her) override;
    void draw(Painter&) const override;
    void struck();        // called when a shot hits the enemy
    bool sleeps() const;  // the enemy rests and cannot be harmed, because its arena has not closed behind Viriv yet
    bool wins() const;    // the network is cleared when this enemy falls, even if others are left

    Vec to_her() const;
    bool near(double distance) const { return length(to_her()) < distance; }
    // The point at this distance in px from where the enemy began, but always inside its hall.
    Vec place(double across, double down) const;
    bool has_visitor() const;  // Viriv is in the enemy's hall
    bool walk(Vec by);         // false: a wall or the edge of the hall stopped the enemy
    void approach(Vec place, double speed);
    void fire(double direction) const;
    void fire_at_her(std::initializer_list<double> beside) const;
    void fire_round(int count, double from) const;
    void next(int what) { phase = what, clock = 0; }

  private:
    void fall();
    void measure_hall();
    Box hall_;
    int white_ = 0;
};
void clear_hazards();  // removes everything that could hurt Viriv
