#include "runtime/world.h"

#include <algorithm>
#include <bit>
#include <cstring>
#include <ranges>
#include <utility>

#include "runtime/log.h"
#include "runtime/numbers.h"
#include "runtime/random.h"
#include "runtime/room.h"
#include "runtime/sound.h"
#include "runtime/space.h"

View view;
Hooks hooks;
std::uint64_t missed = 0;

namespace {
std::map<Kind, TypeRow>& code() {  // registered types; filled before the catalogues are read
    static std::map<Kind, TypeRow> rows;
    return rows;
}
bool holds(const std::string& when) { return when.empty() || !hooks.holds || hooks.holds(when); }
constexpr int no_layer = 0xffff;
}

struct World {
    struct Slot {
        std::unique_ptr<Instance> it;
        std::uint32_t generation = 1;
    };
    std::vector<Slot> slots{1};  // slot 0 stays empty: it stands for no instance
    std::vector<std::uint32_t> free, dead;
    // `order`: instances in the order of their steps; `born`: new ones, which step from the next frame on
    std::vector<Instance*> order, born;
    struct Work {
        std::vector<Instance*> begin, ring, step, contact, end, late;
    } work;
    bool reordered = false;
    struct Family {
        std::vector<Instance*> members;  // of the type and its child types; null if removed in this frame
        int alive = 0;
        bool gaps = false;
        std::unique_ptr<Space> space;
    };
    std::vector<Family> families;
    std::vector<Family*> spacious;  // those that have a Space
    std::vector<LayerState> layers;
    std::vector<std::pair<Handle, Kind>> bound;  // each instance is removed once no instance of the type exists
    RoomName room, wanted;
    const Map* map = &map_of({});
    std::uint64_t frame = 0, serial = 0;

    Family& family(Kind kind) {
        const auto index = kind.index();
        if (families.size() <= index) families.resize(std::size_t(Kind::count()) + 1);
        return families[index];
    }
    template <class F>
    void up(Kind kind, F act) {
        for (; kind; kind = info(kind).parent) act(family(kind));
    }
    void join(Instance& it) {
        up(it.kind_, [&](Family& f) {
            f.members.push_back(&it);
            ++f.alive;
            if (f.space) f.space->add(it);
        });
    }
    void leave(Instance& it) {
        up(it.kind_, [&](Family& f) {
            const auto at = std::find(f.members.begin(), f.members.end(), &it);
            if (at == f.members.end()) return;
            *at = nullptr;
            --f.alive;
            f.gaps = true;
            if (f.space) f.space->remove(it);
        });
        it.gridded_ = false;
    }
    void loosen(Instance& it) {  // before any code gets this instance, as it may move it (space.h)
        if (!it.gridded_) return;
        up(it.kind_, [&](Family& f) {
            if (f.space) f.space->loosen(it);
        });
        it.gridded_ = false;
    }

    static const TypeRow& behaviour(Kind kind) {
        static const TypeRow plain{{}, make<Instance>};
        for (; kind; kind = info(kind).parent)
            if (const auto at = code().find(kind); at != code().end()) return at->second;
        return plain;
    }
    Instance& make_one(Kind kind, double x, double y, double depth, int layer) {
        const TypeRow& row = behaviour(kind);
        std::uint32_t slot;
        if (free.empty()) {
            slot = static_cast<std::uint32_t>(slots.size());
            slots.emplace_back();
        } else {
            slot = free.back();
            free.pop_back();
        }
        slots[slot].it = row.maker();
        Instance& it = *slots[slot].it;
        it.kind_ = kind;
        it.acts_as_ = row.kind;
        it.slot_ = slot;
        it.serial_ = ++serial;
        it.handlers_ = row.handlers;
        it.order_ = row.order;
        it.persistent = row.persistent;
        it.x = it.previous_x = it.start_x = x;
        it.y = it.previous_y = it.start_y = y;
        it.depth = depth;
        it.layer_ = static_cast<std::uint16_t>(layer);
        it.sprite = info(kind).sprite;
        born.push_back(&it);
        join(it);
        return it;
    }
    void remove(Instance& it) {
        if (!it.alive_) return;
        if (it.active_) leave(it);
        it.alive_ = false;
        ++slots[it.slot_].generation;
        dead.push_back(it.slot_);
    }
    void set_active(Instance& it, bool active) {
        if (it.active_ == active || !it.alive_) return;
        if (active) {
            it.active_ = true;
            join(it);
        } else {
            leave(it);
            it.active_ = false;
        }
    }

    void activate(std::string_view name, bool active) {
        for (std::size_t i = 0; i < layers.size(); ++i) {
            if (layers[i].name != name) continue;
            layers[i].active = active;
            for (const Slot& slot : slots)
                if (slot.it && slot.it->layer_ == i) set_active(*slot.it, active);
        }
    }

    std::vector<Layered> on_layers(Kind kind) const {
        std::vector<Layered> found;
        for (const Slot& slot : slots)
            if (slot.it && slot.it->alive_ && is_a(slot.it->kind_, kind))
                found.push_back({slot.it.get(), slot.it->layer_ < layers.size()
                                                    ? std::string_view(layers[slot.it->layer_].name)
                                                    : std::string_view()});
        return found;
    }

    void remove_bound() {
        std::erase_if(bound, [&](const auto& pair) {
            if (family(pair.second).alive > 0) return false;
            destroy(pair.first);
            return true;
        });
    }
    // Called between two frames: puts new instances into `order` and deletes the removed ones.
    void tidy() {
        remove_bound();
        if (!dead.empty()) {
            const auto gone = [](const Instance* it) { return !it->alive_; };
            std::erase_if(order, gone);
            std::erase_if(born, gone);
            for (Family& f : families)
                if (f.gaps) {
                    std::erase(f.members, nullptr);
                    f.gaps = false;
                }
            for (const auto slot : dead) {
                slots[slot].it.reset();
                free.push_back(slot);
            }
            dead.clear();
            reordered = true;
        }
        for (Instance* it : born) {
            const auto later = [](const Instance* a, const Instance* b) { return a->order_ < b->order_; };
            order.insert(std::upper_bound(order.begin(), order.end(), it, later), it);
            reordered = true;
        }
        born.clear();
        if (reordered) {
            work = {};
            for (Instance* it : order) {
                const auto add = [&](Handler h, std::vector<Instance*>& list) {
                    if (it->handlers_ & h) list.push_back(it);
                };
                add(on_begin_step, work.begin);
                add(on_ring, work.ring);
                add(on_step, work.step);
                add(on_contact, work.contact);
                add(on_end_step, work.end);
                add(on_late, work.late);
            }
            reordered = false;
        }
        for (Family* f : spacious) f->space->settle();
    }

    bool moves(const Instance& it) const { return it.alive_ && it.active_; }
    template <class F>
    void run(const std::vector<Instance*>& list, F act) {
        for (Instance* it : list)
            if (moves(*it)) act(*it);
    }
    Instance* touching(const Instance& it, double x, double y, Kind kind, bool any) {
        Family& f = family(kind);
        if (f.alive == 0) return nullptr;
        constexpr int few = 12;  // up to this number, trying each instance is faster than searching a Space
        if (!f.space && f.alive > few) {
            f.space = std::make_unique<Space>(map->width, map->height);
            spacious.push_back(&f);
            for (Instance* one : f.members) {
                if (!one) continue;
                loosen(*one);
                f.space->add(*one);
            }
        }
        return f.space ? f.space->find(it, x, y, any) : find_touched(f.members, it, x, y, any);
    }
    void contacts() {
        run(work.contact, [&](Instance& it) {
            const Kind whom = behaviour(it.kind_).touches ? behaviour(it.kind_).touches : hooks.visitor;
            if (!whom) return;
            for (std::size_t i = 0; i < family(whom).members.size(); ++i) {
                Instance* other = family(whom).members[i];
                if (!other || other == &it || !it.alive_ || !it.active_ || !meet(it, it.x, it.y, *other)) continue;
                loosen(*other);
                it.contact(*other);
            }
        });
    }
    void animate() {
        for (Instance* it : order) {
            if (!moves(*it)) continue;
            it->frame_before_ = it->frame_after_ = it->frame;
            if (!it->sprite || it->rate == 0) continue;
            const SpriteInfo& look = info(it->sprite);
            const bool awaited = look.speed == 0 && (it->handlers_ & on_animation_end);
            it->frame = it->frame_after_ += (awaited ? SpriteInfo::awaited : look.speed) * it->rate;
            if (it->frame >= 0 && it->frame < look.frames) continue;
            if (!(std::fabs(it->frame) < 1e9)) it->frame = 0;
            it->frame -= std::floor(it->frame / look.frames) * look.frames;
            if (it->frame >= look.frames) it->frame = 0;
            if (it->handlers_ & on_animation_end) it->animation_end();
        }
    }
    // True if the instance is drawn when a frame is painted. `late` runs for these instances, even if nothing is
    // painted.
    bool seen(const Instance& it) const {
        return it.visible && it.alive_ && (it.layer_ >= layers.size() || layers[it.layer_].shown);
    }

    // Creates an instance as the map says.
    void place(const Placed& placed) {
        Instance& it = make_one(placed.kind, placed.x, placed.y, placed.depth, placed.layer);
        if (placed.removed_with) bound.emplace_back(it, placed.removed_with);
        it.placed_ = &placed;
        it.visible = placed.visible && holds(placed.visible_when);
        it.zone_width = placed.width;
        it.zone_height = placed.height;
        it.frame = it.setting("frame");
        it.xscale = it.setting("xscale", 1);
        it.yscale = it.setting("yscale", 1);
        it.angle = it.setting("rotation");
        it.tint = files::colour(it.words("tint"), it.tint);
        if (const Sprite own = Sprite::find(it.words("sprite"))) it.sprite = own;
        // The game turns this rectangle with the instance. Width and height are swapped first, so that the turned
        // rectangle covers the same place as in the map.
        if (std::fabs(std::fmod(it.angle, 180)) == 90) std::swap(it.zone_width, it.zone_height);
        it.start();
        if (placed.own_depth) it.depth = placed.depth;
    }
    void enter(RoomName next) {
        wanted = {};
        bound.clear();
        if (hooks.room_left) hooks.room_left();
        for (const auto& slot : slots)
            if (slot.it && slot.it->alive_ && !slot.it->persistent) remove(*slot.it);
        tidy();
        room = next;
        map = &map_of(next, true);
        layers.clear();
        for (const MapLayer& layer : map->layers)
            layers.push_back({.name = layer.name,
                              .depth = layer.depth,
                              .x = layer.x,
                              .y = layer.y,
                              .by_height = layer.by_height,
                              .shown = layer.shown,
                              .tiles = !layer.tiles.empty(),
                              .far = layer.name == "Beyond" ? files::number(map->property("far")) : 0});
        for (Family* f : spacious) {
            f->space.reset();
            for (Instance* it : f->members) it->gridded_ = false;
        }
        spacious.clear();
        for (const auto& slot : slots)  // persistent instances come along, but without their layer
            if (slot.it) {
                slot.it->layer_ = no_layer;
                slot.it->placed_ = nullptr;
                set_active(*slot.it, true);
            }
        if (hooks.room_begins) hooks.room_begins();
        for (const Placed& placed : map->placed) {
            if (!holds(placed.when)) continue;
            if (behaviour(placed.kind).persistent && family(placed.kind).alive > 0) continue;
            place(placed);
        }
        for (const MapLayer& layer : map->layers)
            if (!layer.active) activate(layer.name, false);
        if (hooks.room_entered) hooks.room_entered();
        tidy();
    }

    void note_positions() {
        ++frame;
        for (Instance* it : order) {
            it->previous_x = it->x;
            it->previous_y = it->y;
        }
    }
    void glide_on() {
        for (Instance* it : order) {
            if ((it->hspeed == 0 && it->vspeed == 0) || !moves(*it)) continue;
            loosen(*it);
            it->x += it->hspeed;
            it->y += it->vspeed;
        }
        for (LayerState& layer : layers) {
            layer.x += layer.hscroll;
            layer.y += layer.vscroll;
        }
    }

    std::uint64_t hash() const {
        std::uint64_t hash = 1469598103934665603ULL;
        const auto mix = [&](std::uint64_t value) {
            hash = (hash ^ value) * 1099511628211ULL;
            hash ^= hash >> 29;
        };
        mix(name_hash(room.text()));
        mix(rng.state());
        for (const Instance* it : order) {
            mix(name_hash(it->kind_.text()));
            mix(name_hash(it->sprite.text()));
            for (const double value :
                 {it->x, it->y, it->frame, it->alpha, it->xscale, it->yscale, it->angle, it->depth})
                mix(std::bit_cast<std::uint64_t>(value + 0.0));
            mix(it->visible + 2u * it->active_);
        }
        mix(sounds_hash());
        return hash;
    }
};
// Never destroyed, because scripts still use it to release their figures when the program ends.
static World& world = *new World;

// ---- instances

Types::Types(std::initializer_list<TypeRow> rows, const char* file) {
    for (TypeRow row : rows) {
        row.file = file;
        const auto [first, fresh] = code().try_emplace(row.kind, row);
        if (!fresh)
            mistake([a = first->second, b = row] {
                return a.kind.text() + " is registered twice: " + a.file + " and " + b.file;
            });
    }
}
bool has_code(Kind kind) { return code().contains(kind); }
Kind acts_as(Kind kind) { return World::behaviour(kind).kind; }

Handle::Handle(Instance& it)
    : slot(it.slot_), generation(it.alive_ && it.slot_ ? world.slots[it.slot_].generation : 0) {}
Instance* Handle::get() const {
    if (slot == 0 || slot >= world.slots.size() || world.slots[slot].generation != generation) return nullptr;
    Instance* it = world.slots[slot].it.get();
    if (!it || !it->active_) return nullptr;
    world.loosen(*it);
    return it;
}
Instance* Handle::operator->() const {
    if (Instance* it = get()) return it;
    ++missed;
    return &nobody();
}
Instance* first(Kind kind) {
    const auto& family = world.family(kind);
    if (family.alive == 0) return nullptr;
    for (Instance* it : family.members)
        if (it) {
            world.loosen(*it);
            return it;
        }
    return nullptr;
}

Handle create(Kind kind, double x, double y, double depth) {
    Instance& it = world.make_one(kind, x, y, depth != 0 ? depth : info(kind).depth.value_or(0), no_layer);
    const Handle handle(it);
    it.start();
    return handle;
}
Handle create_on(std::string_view layer, Kind kind, double x, double y) {
    int index = no_layer;
    double depth = 0;
    for (std::size_t i = 0; i < world.layers.size(); ++i)
        if (world.layers[i].name == layer) {
            index = static_cast<int>(i);
            depth = world.layers[i].by_height ? -y : world.layers[i].depth;
        }
    Instance& it = world.make_one(kind, x, y, depth, index);
    const Handle handle(it);
    it.start();
    return handle;
}
void destroy(Handle which) {
    if (Instance* it = which.get()) world.remove(*it);
}
void destroy_all(Kind kind) {
    for (const Handle one : all(kind)) destroy(one);
}
bool exists(Kind kind) { return count(kind) > 0; }
int count(Kind kind) {
    const auto index = kind.index();
    return index < world.families.size() ? world.families[index].alive : 0;
}
std::vector<Handle> all(Kind kind) {
    std::vector<Handle> found;
    if (count(kind) == 0) return found;
    for (Instance* it : world.family(kind).members)
        if (it) found.emplace_back(*it);
    return found;
}
std::vector<Handle> everything() {
    std::vector<Handle> found;
    for (const auto* list : {&world.order, &world.born})
        for (Instance* it : *list)
            if (it->alive() && it->active()) found.emplace_back(*it);
    return found;
}
std::vector<Layered> all_on_layers(Kind kind) { return world.on_layers(kind); }

void Instance::head_for(double direction, double speed) {
    const Vec v = along(speed, direction);
    hspeed = v.x;
    vspeed = v.y;
}
bool Instance::passed(double picture) const {
    const double from = frame_before_, to = frame_after_, round = info(sprite).frames;
    if (from <= to) return (from < picture && picture <= to) || (from < picture + round && picture + round <= to);
    return (to <= picture && picture < from) || (to <= picture - round && picture - round < from);
}
double Instance::setting(std::string_view name, double otherwise) const {
    return std::clamp(files::number(words(name), otherwise), -1e9, 1e9);  // limited, so that it fits an int
}
const std::string& Instance::words(std::string_view name) const {
    // the settings of an object of the map include those of its type
    return words_of(placed_ ? placed_->settings : info(kind_).settings, name);
}
bool Instance::when_holds() const { return !placed_ || holds(placed_->when); }
double Instance::drawn_at() const {
    const bool by_foot = depth == -y;
    return by_foot && placed_ && placed_->own_depth ? placed_->depth : depth;
}

// ---- touch

Box box_of(const Instance& it) { return box_at(it, it.x, it.y); }
bool overlap(const Instance& a, const Instance& b) { return meet(a, a.x, a.y, b); }
bool covers(const Instance& it, double x, double y) {
    const Box b = box_of(it);
    return b.left <= x && x < b.right && b.top <= y && y < b.bottom;
}
Instance* touched(const Instance& it, double x, double y, Kind kind) {
    Instance* other = world.touching(it, x, y, kind, false);
    if (other) world.loosen(*other);
    return other;
}
bool blocked(const Instance& it, double x, double y, Kind kind) {
    return world.touching(it, x, y, kind, true) != nullptr;
}

Around::Around(const Instance& it, double reach, Kind kind) : it_(it), kind_(kind), own_(box_at(it, 0, 0)) {
    const Box area{it.x + own_.left - reach, it.y + own_.top - reach, it.x + own_.right + reach,
                   it.y + own_.bottom + reach};
    const auto add = [&](const Instance& other, const Box& box) {
        if (&other == &it || box.empty() || !overlap(area, box)) return;
        if (count_ < all_.size()) all_[count_] = {box, &other};
        ++count_;
    };
    const World::Family& family = world.family(kind);
    if (family.space)
        family.space->near(area, add);
    else
        for (const Instance* one : family.members)
            if (one) add(*one, box_at(*one, one->x, one->y));
}
bool Around::blocked(double x, double y) const {
    if (count_ > all_.size()) return ::blocked(it_, x, y, kind_);
    const Box mine{x + own_.left, y + own_.top, x + own_.right, y + own_.bottom};
    return std::any_of(all_.begin(), all_.begin() + static_cast<std::ptrdiff_t>(count_), [&](const auto& one) {
        return overlap(mine, one.first) && ((it_.angle == 0 && one.second->angle == 0) || meet(it_, x, y, *one.second));
    });
}

// ---- rooms

RoomName room() { return world.room; }
Vec room_size() { return {double(world.map->width), double(world.map->height)}; }
void go_to(RoomName room) {
    world.wanted = room;
    if (hooks.room_wanted) hooks.room_wanted(map_of(room));
}
RoomName requested_room() { return world.wanted; }
void enter_now(RoomName room) { world.enter(room); }

void show_layer(std::string_view name, bool shown) {
    for (auto& layer : world.layers)
        if (layer.name == name) layer.shown = shown;
}
bool layer_shown(std::string_view name) {
    return std::ranges::any_of(world.layers, [&](const auto& layer) { return layer.name == name && layer.shown; });
}
void activate_layer(std::string_view name, bool active) { world.activate(name, active); }
void activate_all(Kind kind, bool active) {
    for (const auto& slot : world.slots)
        if (slot.it && slot.it->is(kind)) world.set_active(*slot.it, active);
}
void scroll_layer(std::string_view name, double horizontal, double vertical) {
    for (auto& layer : world.layers)
        if (layer.name == name) {
            layer.hscroll = horizontal;
            layer.vscroll = vertical;
        }
}
void layer_depth(std::string_view name, double depth) {
    for (auto& layer : world.layers)
        if (layer.name == name) layer.depth = depth;
}

// ---- the frame

std::uint64_t frames_run() { return world.frame; }

// Calculates one frame; draw_frame can paint it afterwards. If the frame has asked for another room, or has created or
// destroyed instances, the next call carries that out first.
void run_frame() {
    if (world.wanted)
        world.enter(world.wanted);
    else
        world.tidy();
    world.note_positions();
    if (hooks.sample_input) hooks.sample_input();
    world.run(world.work.begin, [](Instance& it) { it.begin_step(); });
    world.run(world.work.ring, [](Instance& it) {
        if (it.alarm > 0 && --it.alarm == 0) it.ring();
    });
    world.run(world.work.step, [](Instance& it) { it.step(); });
    world.glide_on();
    world.contacts();
    world.run(world.work.end, [](Instance& it) { it.end_step(); });
    world.animate();
    world.remove_bound();  // before the frame is painted
    if (hooks.people_live) hooks.people_live();
    world.run(world.work.late, [](Instance& it) {
        if (it.active() && world.seen(it)) it.late();
    });
    advance_sounds();
}
std::vector<const Instance*> seen_now() {
    std::vector<const Instance*> there;
    for (const auto* list : {&world.order, &world.born})
        for (const Instance* it : *list)
            if (world.seen(*it)) there.push_back(it);
    return there;
}
std::span<const Instance* const> in_step_order() { return world.order; }
std::span<const LayerState> layers_now() { return world.layers; }

void clear_world() {
    if (hooks.world_ends) hooks.world_ends();
    const std::uint64_t made = world.serial;  // so that no new instance is taken for an old one
    world = World{};
    world.serial = made;
    view = {};
    missed = 0;
    forget_sounds();
    for (const SoundGroup group : {SoundGroup::music, SoundGroup::effect, SoundGroup::voice}) unload(group);
}

std::uint64_t world_hash() { return world.hash(); }
