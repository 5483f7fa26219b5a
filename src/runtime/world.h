#pragma once
#include <array>
#include <functional>
#include <memory>
#include <new>
#include <span>
#include <vector>

#include "runtime/instance.h"
#include "runtime/maths.h"

struct Light;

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
    return std::make_unique<T>();
}

struct TypeRow {
    Kind kind;
    Maker maker = nullptr;
    std::uint16_t handlers = 0;
    int order = 100;          // who steps first; equal ones step in order of creation
    bool persistent = false;  // lives on when the room changes
    Kind touches = {};        // whom its contact handler meets; none: the visitor
    const char* file = "";    // that registers it
};
bool tables_of(const char* file);
[[maybe_unused]] static const bool own_tables = tables_of(__BASE_FILE__);  // all that are registered from here on
// Registers types when the program starts: const Types doors{row<Door>("door_warp"), ...}
// Child types without a row of their own behave like the nearest parent that has one.
struct Types {
    Types(std::initializer_list<TypeRow> rows);
    template <class List, class Member>
    Types(const List& table, Member kind, TypeRow like) {
        for (const auto& row : table) like.kind = row.*kind, Types{like};
    }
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
// Its contact handler meets these in place of the visitor.
template <class T>
constexpr TypeRow meets(Kind kind, Kind whom) {
    return row<T>(kind, 100, false, whom);
}
bool has_code(Kind kind);  // somebody wrote behaviour for this very type
Kind acts_as(Kind kind);   // or for which parent; none: a plain picture

// ---- instances

Handle create(Kind kind, double x, double y, double depth = 0);  // 0: that of its type
Handle create_on(std::string_view layer, Kind kind, double x, double y);
template <class T>
T& create_as(Kind kind, double x, double y, double depth = 0) {
    return static_cast<T&>(*create(kind, x, y, depth));
}
void destroy(Handle which);
void destroy_all(Kind kind);
bool exists(Kind kind);
int count(Kind kind);
std::vector<Handle> all(Kind kind);  // as they are now; destroying some while going through is fine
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
// Also those of layers that are switched off now: for whoever plans ahead.
struct Layered {
    const Instance* it;
    std::string_view layer;  // none: on no layer of the map
};
std::vector<Layered> all_on_layers(Kind kind);

// ---- touch: boxes with real edges, scaled and turned with the sprite; edges that only meet do not overlap

Box box_of(const Instance& it);
bool overlap(const Instance& a, const Instance& b);
Instance* touched(const Instance& it, double x, double y, Kind kind);  // the oldest one of this kind, were it there
bool blocked(const Instance& it, double x, double y, Kind kind);       // is there any?
// The same for many places within reach of where it stands, searched once.
class Around {
  public:
    Around(const Instance& it, double reach, Kind kind);
    bool blocked(double x, double y) const;

  private:
    const Instance& it_;
    Kind kind_;
    Box own_;
    std::size_t count_ = 0;  // more than fit: asks the whole room
    std::array<std::pair<Box, const Instance*>, 16> all_;
};
bool covers(const Instance& it, double x, double y);

// ---- rooms, layers, view

struct View {
    double x = 0, y = 0, width = 320, height = 180, angle = 0;
    double aside = 0;  // the picture of the room is pushed so far, and nothing in it moves
};
extern View view;

RoomName room();
Vec room_size();
void go_to(RoomName room);  // a request: the rest of the frame still runs in the old room
RoomName requested_room();
void show_layer(std::string_view name, bool shown);
void activate_layer(std::string_view name, bool active);
void activate_all(Kind kind, bool active);
void scroll_layer(std::string_view name, double horizontal, double vertical);
void layer_depth(std::string_view name, double depth);  // of what is painted on it
bool layer_shown(std::string_view name);

// ---- the frame

// What the game hangs into the runtime.
struct Hooks {
    void (*sample_input)() = nullptr;
    void (*room_begins)() = nullptr;              // only who comes along is there
    void (*room_entered)() = nullptr;             // after all placed instances were created
    bool (*holds)(const std::string&) = nullptr;  // a condition written in a map
    Light (*light)() = nullptr;                   // of the room now; asked while painting, so it changes nothing
    Kind visitor;                                 // whom contact handlers meet unless their type says otherwise
};
extern Hooks hooks;

void run_frame();
void draw_frame(Painter& painter);
std::uint64_t frames_run();
void clear_world();  // nothing is left, as before the first frame
void enter_now(RoomName room);
std::uint64_t world_hash();
