#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <type_traits>

#include "runtime/catalogue.h"

class GlowMap;
class Painter;
struct Placed;
struct Vec;

// One thing in the game: a figure, a wall, a door, a clock that counts.
// Types with behaviour derive from it and override only the handlers they need.
struct Instance {
    double x = 0, y = 0;
    double hspeed = 0, vspeed = 0;  // px a frame; the runtime moves the instance after all step()
    double previous_x = 0, previous_y = 0, start_x = 0, start_y = 0;

    Sprite sprite;
    double frame = 0, rate = 1;  // rate: a factor on the sprite's own speed
    double xscale = 1, yscale = 1, angle = 0, alpha = 1;
    std::uint32_t tint = 0xffffff;           // blue in the high byte
    double depth = 0;                        // larger values are further back
    double zone_width = 0, zone_height = 0;  // size of a rectangle on the map, with its middle at x, y
    int alarm = 0;                           // frames until ring() is called; 0: it is not set
    bool visible = true, persistent = false;

    virtual ~Instance() = default;
    virtual void start() {}
    virtual void begin_step() {}
    virtual void ring() {}
    virtual void step() {}
    virtual void contact(Instance&) {}  // in each frame of overlap with the heroine, or with TypeRow::touches
    virtual void end_step() {}
    virtual void animation_end() {}
    // For counters that belong to drawing: runs in each frame in which the instance is visible, even without a window.
    virtual void late() {}
    virtual void draw(Painter&) const;
    virtual void draw_end(Painter&) const {}
    virtual void draw_screen(Painter&) const {}
    virtual void shine(GlowMap&) const;  // what it shows may throw light on all around it
    virtual Vec drawn_aside() const;     // px from its place to where it is drawn; its shadow lies there, too

    Kind kind() const { return kind_; }
    bool alive() const { return alive_; }
    bool active() const { return active_; }
    std::uint32_t slot() const { return slot_; }
    std::uint64_t serial() const { return serial_; }  // counts instances as they are created
    const Placed* placed() const { return placed_; }
    bool is(Kind ancestor) const { return is_a(kind_, ancestor); }
    // The type whose code this instance runs: its own type, or the nearest parent that has any.
    Kind acts_as() const { return acts_as_; }

    void pose(Sprite look) { sprite = look; }  // keeps the animation frame
    void pose(Sprite look, double at, double speed) {
        sprite = look;
        frame = frame_before_ = frame_after_ = at;
        rate = speed;
    }
    void head_for(double direction, double speed);
    bool passed(double picture) const;  // the animation has just gone past this frame; true only once

    // Settings that this instance has on the map, or else those of its type.
    double setting(std::string_view name, double otherwise = 0) const;
    const std::string& words(std::string_view name) const;
    double drawn_at() const;  // the depth for drawing; a depth given on the map replaces the usual one, -y
    bool when_holds() const;  // whether its condition on the map holds now; true if no map placed it

  private:
    friend struct World;
    friend class Space;
    friend struct Handle;
    Kind kind_, acts_as_;
    bool alive_ = true, active_ = true, gridded_ = false;
    std::uint16_t handlers_ = 0, layer_ = 0;
    int order_ = 0;
    std::uint32_t slot_ = 0;
    std::uint64_t serial_ = 0;
    double frame_before_ = 0, frame_after_ = 0;  // `frame` before and after the last animation step
    const Placed* placed_ = nullptr;
};

// Refers to one instance. Once that is destroyed the handle is empty, even if a new instance takes the same slot.
// Reading through an empty handle gives default values, and writing has no effect.
struct Handle {
    std::uint32_t slot = 0, generation = 0;

    Handle() = default;
    Handle(Instance& it);
    Instance* get() const;
    Instance* operator->() const;
    Instance& operator*() const { return *operator->(); }
    explicit operator bool() const { return get() != nullptr; }
    friend bool operator==(Handle, Handle) = default;
    template <class T>
    T* as() const {
        return dynamic_cast<T*>(get());
    }
};

// Counts every access to an instance that does not exist. If a scene waits for such an instance, the count rises and
// the scene goes on (scenes/sequence.cpp).
extern std::uint64_t missed;

Instance* first(Kind kind);
template <class T = Instance>
T& nobody() {  // stands in for an instance that does not exist; made anew on each call, so that no change remains
    static T& none = *new T;  // never deleted, because destructors at the program's end may still use it
    none.~T();
    return *new (&none) T;
}

// The first live instance of a type or of its child types: constexpr The<Hero> heroine = "obj_char_player";
template <class T = Instance>
struct The {
    Kind kind;
    consteval The(const char* name) : kind(name) {}
    T* get() const { return static_cast<T*>(first(kind)); }
    T* operator->() const {
        if (T* one = get()) return one;
        ++missed;
        return &nobody<T>();
    }
    T& operator*() const { return *operator->(); }
    explicit operator bool() const { return get() != nullptr; }
};
