#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <type_traits>

#include "runtime/catalogue.h"

class Painter;
struct Placed;

// One thing in the game: a figure, a wall, a door, a clock that counts.
// Types with behaviour derive from it and override only the handlers they need.
struct Instance {
    double x = 0, y = 0;
    double hspeed = 0, vspeed = 0;  // moved by the runtime after all steps
    double previous_x = 0, previous_y = 0, start_x = 0, start_y = 0;

    Sprite sprite;
    double frame = 0, rate = 1;  // rate: a factor on the sprite's own speed
    double xscale = 1, yscale = 1, angle = 0, alpha = 1;
    std::uint32_t tint = 0xffffff;           // blue in the high byte
    double depth = 0;                        // the larger is further back
    double zone_width = 0, zone_height = 0;  // a rectangle of the map, its middle at x, y
    int alarm = 0;                           // rings when it gets to 0 again
    bool visible = true, persistent = false;

    virtual ~Instance() = default;
    virtual void start() {}
    virtual void begin_step() {}
    virtual void ring() {}
    virtual void step() {}
    virtual void contact(Instance&) {}  // every frame of overlap with what the type touches
    virtual void end_step() {}
    virtual void animation_end() {}
    virtual void late() {}  // what counts while it is drawn counts here, also when nobody looks
    virtual void draw(Painter&) const;
    virtual void draw_end(Painter&) const {}
    virtual void draw_screen(Painter&) const {}

    Kind kind() const { return kind_; }
    bool alive() const { return alive_; }
    bool active() const { return active_; }
    bool is(Kind ancestor) const { return is_a(kind_, ancestor); }
    Kind acts_as() const { return acts_as_; }  // itself, or the nearest parent that has behaviour: its row in tables

    void pose(Sprite look) { sprite = look; }  // the frame stays
    void pose(Sprite look, double at, double speed) {
        sprite = look;
        frame = frame_before_ = frame_after_ = at;
        rate = speed;
    }
    void head_for(double direction, double speed);
    bool passed(double picture) const;  // the animation went past it in the last frame; once, at any speed

    // Settings that the map gives to this very instance.
    double setting(std::string_view name, double otherwise = 0) const;
    const std::string& words(std::string_view name) const;
    double drawn_at() const;  // its depth; whoever is sorted by his foot stays where his map puts him
    bool when_holds() const;  // as when the room was entered; always for whom nobody placed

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
    double frame_before_ = 0, frame_after_ = 0;  // how the animation went on last
    const Placed* placed_ = nullptr;
};

// Refers to one instance and never to another: destroyed, re-used and none all read as "does not exist".
// Reading through an empty one gives plain values, writing does nothing.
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

// How often an instance that does not exist was asked for something: a wait that does so is over.
extern std::uint64_t missed;

Instance* first(Kind kind);
template <class T = Instance>
T& nobody() {  // somebody harmless in the place of who is not there: as new, whatever was done to him before
    static T& none = *new T;  // there until the very end: others may still ask for him then
    none.~T();
    return *new (&none) T;
}

// The first live instance of a type, child types too: constexpr The<Hero> heroine = "obj_char_player";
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
