#pragma once
#include <array>

#include "runtime/catalogue.h"
#include "runtime/instance.h"
#include "runtime/maths.h"

struct Breed;

// Whoever guards a network. Shots wear it down, its touch costs a life; it stays in its hall.
struct Virus : Instance {
    const Breed* breed = nullptr;
    int hp = 1, full = 1;
    int clock = 0, phase = 0;  // of what it is doing
    double pace = 1;
    Vec aim;

    void start() override;
    void step() override;
    void contact(Instance& her) override;
    void draw(Painter&) const override;
    void struck();        // by a shot
    bool sleeps() const;  // its arena is still open: it neither acts nor can be harmed
    bool wins() const;    // with it the level is won, whoever is left

    Vec to_her() const;
    bool near(double distance) const { return length(to_her()) < distance; }
    Vec place(double across, double down) const;  // so far from where it began, but in its hall
    bool has_visitor() const;                     // in its hall
    bool walk(Vec by);                            // false: something stopped it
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
void clear_hazards();  // nothing is left that could hurt
