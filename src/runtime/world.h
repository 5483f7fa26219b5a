#pragma once
#include <array>
#include <functional>
#include <memory>
#include <new>
#include <span>
#include <vector>

#include "runtime/instance.h"
#include "runtime/maths.h"

struct Map;

// ---- types with behaviour

enum Handler : std::uint16_t {
    on_begin_step = 1,
    on_ring = 2,
    on_step = 4,
    on_contact = 8,
    on_end_step = 16,
    on_animation_end = 32,
    on_late = 64,
};
using Maker = std::unique_ptr<Instance> (*)();
template <class T>
std::unique_ptr<Instance> make() {
    return std::unique_ptr<Instance>(new T());
}

struct TypeRow {
    Kind kind;
    Maker maker = nullptr;
    std::uint16_t handlers = 0;
    int order = 100;          // lower numbers step first, equal ones in order of creation
    bool persistent = false;  // stays when the room changes
    Kind touches = {};        // `contact` is called when it touches this type; none: the heroine (Hooks::visitor)
    const char* file = "";    // the source file that registers the type
};
// Registers types when the program starts: const Types doors{row<Door>("door_warp"), ...}
// Child types without a row of their own behave like the nearest parent that has one.
struct Types {
    Types(std::initializer_list<TypeRow> rows, const char* file = __builtin_FILE());
    // Registers each type of a table, or of a plain list, with the handlers of the row `like`.
    template <class List, class Member>
    Types(const List& table, Member kind, TypeRow like, const char* file = __builtin_FILE()) {
        for (const auto& row : table) like.kind = std::invoke(kind, row), Types({like}, file);
    }
    template <class List>
    Types(const List& kinds, TypeRow like, const char* file = __builtin_FILE())
        : Types(kinds, std::identity{}, like, file) {}
};
template <class T>
constexpr std::uint16_t handlers_of() {
    using Plain = void (Instance::*)();
    std::uint16_t set = 0;
    if (!std::is_same_v<decltype(&T::begin_step), Plain>) set |= on_begin_step;
    if (!std::is_same_v<decltype(&T::ring), Plain>) set |= on_ring;
    if (!std::is_same_v<decltype(&T::step), Plain>) set |= on_step;
    if (!std::is_same_v<decltype(&T::contact), void (Instance::*)(Instance&)>) set |= on_contact;
    if (!std::is_same_v<decltype(&T::end_step), Plain>) set |= on_end_step;
    if (!std::is_same_v<decltype(&T::animation_end), Plain>) set |= on_animation_end;
    if (!std::is_same_v<decltype(&T::late), Plain>) set |= on_late;
    return set;
}
template <class T>
constexpr TypeRow row(Kind kind, int order = 100, bool persistent = false, Kind touches = {}) {
    return {kind, make<T>, handlers_of<T>(), order, persistent, touches};
}
// A row for a type whose `contact` is called when it touches `whom`, not when it touches the heroine.
template <class T>
constexpr TypeRow meets(Kind kind, Kind whom) {
    return row<T>(kind, 100, false, whom);
}
bool has_code(Kind kind);  // true if this type itself has a row, not only a parent
Kind acts_as(Kind kind);   // the type or its nearest parent that has a row; none: the type has no code

// ---- instances

Handle create(Kind kind, double x, double y, double depth = 0);  // with depth 0 it gets the depth of its type
Handle create_on(std::string_view layer, Kind kind, double x, double y);
template <class T>
T& create_as(Kind kind, double x, double y, double depth = 0) {
    return static_cast<T&>(*create(kind, x, y, depth));
}
void destroy(Handle which);
void destroy_all(Kind kind);
bool exists(Kind kind);
int count(Kind kind);
std::vector<Handle> all(Kind kind);  // a copy: instances may be destroyed while one goes through it
template <class F>
void each(Kind kind, F&& act) {
    for (const Handle one : all(kind))
        if (one) act(*one);
}
template <class F>
void each(std::span<const Kind> kinds, F&& act) {
    for (const Kind kind : kinds) each(kind, act);
}
template <class F>
void each(std::initializer_list<Kind> kinds, F&& act) {
    for (const Kind kind : kinds) each(kind, act);
}
std::vector<Handle> everything();
// An instance and the name of its layer. all_on_layers also returns the instances of layers that are not active now.
struct Layered {
    const Instance* it;
    std::string_view layer;  // empty: on no layer of the map
};
std::vector<Layered> all_on_layers(Kind kind);

// ---- touch: the box of an instance is scaled and turned with its sprite; two boxes with only an edge in common do not
// overlap

Box box_of(const Instance& it);
bool overlap(const Instance& a, const Instance& b);
// The oldest instance of `kind` that `it` would touch at x, y; `blocked` only tells whether there is one.
Instance* touched(const Instance& it, double x, double y, Kind kind);
bool blocked(const Instance& it, double x, double y, Kind kind);
// Tells `blocked` for many places around an instance, up to `reach` px away, with a single search.
class Around {
  public:
    Around(const Instance& it, double reach, Kind kind);
    bool blocked(double x, double y) const;

  private:
    const Instance& it_;
    Kind kind_;
    Box own_;
    std::size_t count_ = 0;  // instances found; if they are too many for `all_`, each call of blocked() searches again
    std::array<std::pair<Box, const Instance*>, 16> all_;
};
bool covers(const Instance& it, double x, double y);

// ---- rooms, layers, view

struct View {
    double x = 0, y = 0, width = 320, height = 180, angle = 0;
    double aside = 0;  // px by which the painted room is moved to the right; nothing in the room moves
};
extern View view;
// A layer of the room now: scenes move, hide and switch it off.
struct LayerState {
    std::string name;
    double depth = 0, hscroll = 0, vscroll = 0, x = 0, y = 0;
    bool by_height = false, shown = true, active = true, tiles = false;
    double far = 0;  // 0: the layer moves like the ground when the view moves; 1: it stands still on the screen

    Vec place() const { return {x + far * view.x, y + far * view.y}; }
};

RoomName room();
Vec room_size();
void go_to(RoomName room);  // a request: the rest of the frame still runs in the old room
RoomName requested_room();
void show_layer(std::string_view name, bool shown);
void activate_layer(std::string_view name, bool active);
void activate_all(Kind kind, bool active);
void scroll_layer(std::string_view name, double horizontal, double vertical);
// Sets the depth of its tiles, and of instances created on it later.
void layer_depth(std::string_view name, double depth);
bool layer_shown(std::string_view name);

// For painting:
std::span<const LayerState> layers_now();
std::vector<const Instance*> seen_now();  // visible instances, in the order of their steps
// All that there were when the frame began, even if they are destroyed or inactive by now.
std::span<const Instance* const> in_step_order();

// ---- one step of the game, 60 times a second

// Functions and types of the game that the runtime uses.
struct Hooks {
    void (*sample_input)() = nullptr;
    void (*room_begins)() = nullptr;              // when only persistent instances exist
    void (*room_entered)() = nullptr;             // when all instances of the map have been created
    bool (*holds)(const std::string&) = nullptr;  // true if a condition from a map is met
    void (*people_live)() = nullptr;              // in each frame, once all animations have advanced
    void (*room_left)() = nullptr;
    void (*room_wanted)(const Map&) = nullptr;  // by go_to: the next frame begins there
    void (*world_ends)() = nullptr;             // clear_world is about to remove everything
    // The heroine's type. `contact` is called for each instance that touches her, unless the instance's TypeRow names
    // another type in `touches`.
    Kind visitor;
};
extern Hooks hooks;

void run_frame();
std::uint64_t frames_run();
void clear_world();  // removes everything, as before the first frame
void enter_now(RoomName room);
std::uint64_t world_hash();
