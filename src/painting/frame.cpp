#include "painting/frame.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "painting/air.h"
#include "painting/paint.h"
#include "painting/room_light.h"
#include "runtime/numbers.h"
#include "runtime/room.h"
#include "runtime/world.h"

PaintingHooks painting_hooks;

namespace {
// Something that is painted at its own depth: an instance, a layer of tiles, a veil of light or a speck.
struct Piece {
    double depth;
    std::uint64_t age = 0;
    const Instance* it = nullptr;
    const LayerState* tiles = nullptr;
    const Light::Veil* light = nullptr;
    const Speck* speck = nullptr;
    std::vector<int> ground = {};  // layers of tiles with nothing between them, which are painted as one
    Box seen = {};                 // the part of the view in which no ground hides it
};

// Layers of tiles in a row are painted with the last of them.
void join_ground(std::vector<Piece>& pieces, std::span<const LayerState> layers) {
    std::vector<int> ground;
    for (std::size_t i = 0; i < pieces.size(); ++i) {
        const LayerState *tiles = pieces[i].tiles, *next = i + 1 < pieces.size() ? pieces[i + 1].tiles : nullptr;
        if (!tiles) continue;
        ground.push_back(static_cast<int>(tiles - layers.data()));
        if (!next || next->x != tiles->x || next->y != tiles->y || next->far != tiles->far)
            pieces[i].ground = std::exchange(ground, {});
    }
}
void find_seen(std::vector<Piece>& pieces, Painter& painter, const Map& map) {
    Box seen{view.x, view.y, view.x + view.width, view.y + view.height};
    for (auto at = pieces.rbegin(); at != pieces.rend(); ++at) {  // clang 14 has no std::views::reverse
        Piece& piece = *at;
        piece.seen = seen;
        if (piece.ground.empty()) continue;
        const Vec place = piece.tiles->place();
        const Box behind = painter.behind(map, piece.ground, place.x, place.y);
        seen = {std::max(seen.left, behind.left), std::max(seen.top, behind.top), std::min(seen.right, behind.right),
                std::min(seen.bottom, behind.bottom)};
    }
}
// The sky takes on this colour, behind the ground.
void colour_sky(Painter& painter, std::uint32_t colour) {
    constexpr double most = 0.55;
    if (colour != as_painted) painter.rectangle(view.x, view.y, view.width, view.height, colour, most);
}
// `moves`: how much the air does, see PaintingHooks::air_moves.
void paint(const std::vector<Piece>& pieces, Painter& painter, const Map& map, double moves, const Light& light) {
    std::uint32_t sky = light.sky;
    // How much light lies on all that is painted so far. Tiles in front of figures, such as a bridge, get the same
    // amount, and so do houses and trees among them, so that they look like the rest of the ground.
    double lit = 0;
    const auto scenery = [](const Instance& it) { return painting_hooks.is_scenery && painting_hooks.is_scenery(it); };
    for (const Piece& piece : pieces) {
        if (piece.light && !piece.light->brightens) lit += piece.light->strength;
        if (piece.seen.empty()) continue;
        if (piece.light) painter.light(piece.light->strength, piece.light->brightens, piece.light->shades);
        painter.within(piece.seen, [&] {
            if (piece.it) {
                const SpriteInfo& look = info(piece.it->sprite);
                if (scenery(*piece.it))
                    painter.lit = std::min(lit, 1.0);
                else if (look.stands && look.reach == 0)
                    painter.dyed = light.dyes * std::min(lit, 1.0);  // the rest of the light still falls on it
                piece.it->draw(painter);
                painter.lit = painter.dyed = 0;
            }
            if (const Speck* it = piece.speck) {
                const double seen = it->alpha * moves * (it->in_sun ? light.sun : 1);
                painter.sprite(it->picture, it->frame, it->x, it->y, {.alpha = seen});
            }
            if (piece.ground.empty()) return;
            const Vec place = piece.tiles->place();
            if (piece.tiles->far == 0) colour_sky(painter, std::exchange(sky, as_painted));
            painter.tiles(map, piece.ground, place.x, place.y, std::min(lit, 1.0));
        });
    }
    for (const Piece& piece : pieces)
        if (piece.it) piece.it->draw_end(painter);
}
}

void draw_frame(Painter& painter) {
    const Map& map = map_of(room());
    const std::span<const LayerState> layers = layers_now();
    std::vector<Piece> pieces;
    for (std::size_t i = 0; i < layers.size(); ++i)
        if (layers[i].tiles && layers[i].shown)
            pieces.push_back({.depth = layers[i].depth, .age = i, .tiles = &layers[i]});
    const std::vector<const Instance*> there = seen_now();
    painter.faded.clear();
    for (const Instance* it : there) {
        if (it->placed() && it->alpha < 0.5) painter.faded.push_back(it->placed());
        pieces.push_back({.depth = it->drawn_at(), .age = it->serial() + layers.size(), .it = it});
    }
    const Light light = painting_hooks.light ? painting_hooks.light() : Light{};
    for (const Light::Veil& veil : light.veils) pieces.push_back({.depth = veil.depth, .light = &veil});
    const double moves = painting_hooks.air_moves ? painting_hooks.air_moves() : 1;
    painter.wind = {files::number(map.property("wind")) * moves, frames_run()};
    const auto air = moves > 0 ? specks(map, view, painter.wind) : std::vector<Speck>{};
    for (const Speck& speck : air) pieces.push_back({.depth = speck.depth, .speck = &speck});
    std::ranges::sort(
        pieces, [](const Piece& a, const Piece& b) { return a.depth != b.depth ? a.depth > b.depth : a.age < b.age; });

    painter.begin(view);
    if (!light.veils.empty()) painter.light_room(light, map, there);
    join_ground(pieces, layers);
    find_seen(pieces, painter, map);
    paint(pieces, painter, map, moves, light);
    painter.push_aside(view.aside);
    painter.begin_screen();
    for (const Piece& piece : pieces)
        if (piece.it) piece.it->draw_screen(painter);
}
