#include "network/avatar.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "core/audio.h"
#include "core/depths.h"
#include "core/effects.h"
#include "core/input.h"
#include "core/state.h"
#include "core/step_order.h"
#include "network/run.h"
#include "overworld/camera.h"
#include "overworld/heroine.h"
#include "overworld/movement.h"
#include "overworld/warp.h"
#include "painting/paint.h"
#include "runtime/device.h"
#include "runtime/room.h"
#include "runtime/world.h"

const The<Diver> viriv = "obj_draw_viriv";

void Avatar::start() { rate = 0; }
void Avatar::step() {
    depth = -y;
    if (run->grip == Grip::opening) frame = down;
    if (!run->playing() || game.mode != Mode::dive) return;
    if (const auto [notches, right, below] = device::wheel();
        notches != 0 && covers(*this, view.x + right, view.y + below))
        pace = std::clamp(pace + 0.25 * notches, 0.25, 5.0);
    const Vec wish = wished_way();
    const double way = direction(wish);
    if (way < 0) return;
    static constexpr Facing facings[] = {right, up_right, up, up_left, left, down_left, down, down_right};
    frame = facings[static_cast<int>(snap(way, 45) / 45) % 8];
    if (input.held(Button::rt)) return;  // while Viriv aims she turns without moving
    move(*this, way, pace * length(wish));
    const Vec size = room_size();
    x = std::clamp(x, 0.0, size.x);
    y = std::clamp(y, 0.0, size.y);
}

// ---- how Viriv looks and shoots

void Diver::step() {
    ++frames_;
    depth = avatar->depth;
    avatar->alpha = step_to(avatar->alpha, here && !gone ? 1 : 0, 0.1);  // her light comes and goes with her
    if (hurt) blink();
    if (!intro_over()) return;
    arrive();
    if (run->playing()) shoot();
}
void Diver::blink() {
    constexpr int long_enough = 60;
    if (blinked_++ < long_enough) return;
    blinked_ = 0;
    hurt = false;
}
void Diver::arrive() {
    if (!beamed_) beam("obj_divebeam", run->look.beam);
    beamed_ = true;
    if (!here || landed_) return;
    landed_ = true;
    sound("snd_network_divebeam");
    effect(run->look.effect, avatar->x, avatar->y, {.depth = avatar->depth + 100});
}
void Diver::shoot() {
    if (input.pressed(Button::y)) {
        if (run->level->number == network::firewalls)  // only this network can be restarted
            warp({.room = room(), .x = -100, .y = -100, .hidden = true});
        return;
    }
    if (shots > run->power || !input.pressed(Button::a)) return;
    sound("snd_network_buster");
    create(run->level->shot, avatar->x, avatar->y - 6);
    ++shots;
}
void Diver::draw(Painter& paint) const {
    if (!here || gone || (hurt && blinked_ % 4 != 0)) return;
    const Instance& body = *avatar;
    paint.sprite(run->look.diver, body.frame, body.x, body.y + bob(frames_) * 0.05,
                 {.xscale = body.xscale, .yscale = body.yscale, .angle = body.angle, .tint = body.tint});
}

// ---- the beams and the intro of a dive

namespace {
constexpr double full_height = 4;

// Where the floor's lines meet, they shine for a while after Viriv has flown over them.
struct LitNodes : Instance {
    struct Node {
        Vec at;
        int since;         // frames
        bool floor[2][2];  // by row and column: whether there is floor above it and below, on its left and right
    };
    static constexpr int shines = 80;
    std::vector<Node> nodes;  // the latest one last

    void start() override { depth = depths::on_floor + 50; }
    void step() override {
        constexpr double apart = 32, floats = 10;  // px: from node to node; how high Viriv is above the floor
        for (Node& one : nodes) ++one.since;
        const Vec near{snap(avatar->x, apart), snap(avatar->y + floats, apart)};
        const bool same = !nodes.empty() && nodes.back().at == near;
        // The node below her is kept, so that it does not begin to shine again while she stays.
        std::erase_if(nodes, [&](const Node& one) { return one.since >= shines && one.at != near; });
        if (same || !viriv->here || viriv->gone) return;
        const Map& map = map_of(room());
        if (std::ranges::any_of(map.sets, &TileSet::own)) return;  // there the lines may lie elsewhere
        const auto floor = [&](int across, int down) {
            const Surface there = map.surface_at(near.x + across, near.y + down);
            return there == Surface::floor || there == Surface::second;
        };
        nodes.push_back({near, 0, {{floor(-1, -1), floor(0, -1)}, {floor(-1, 0), floor(0, 0)}}});
    }
    void draw(Painter& paint) const override {
        const double half = info(sprite).width / 2.0;
        for (const Node& one : nodes)
            for (const int row : {0, 1})
                for (const int column : {0, 1})
                    if (const double left = column * half, top = row * half;
                        one.since < shines && one.floor[row][column])
                        paint.part(sprite, one.since / 5, {left, top, left + half, top + half}, one.at.x - half + left,
                                   one.at.y - half + top);
    }
};
struct Beam : Instance {
    void step() override {
        if (frame <= full_height) return;
        viriv->here = !is("obj_divebeam_warpout");
        if (viriv->here) avatar->frame = Avatar::down;
    }
    void animation_end() override { destroy(*this); }
};

// Covers the view while the jingle plays, until the network's own music begins.
struct Intro : Instance {
    bool over = false;
    int frames = 0;

    void start() override { depth = depths::light - 1; }  // the network's lamps do not shine on it
    void step() override {
        ++frames;
        if (over || !(playing("mus_network_adventure") || playing("mus_cyberscape") || playing("mus_network_battle")))
            return;
        over = true;
        activate_layer("Overlay", true);
    }
    void draw(Painter& paint) const override {
        if (over) return;
        constexpr int dark_from = 184, a_picture = 3;
        const double x = view.x + view.width / 2, y = view.y + view.height / 2;
        paint.sprite(run->look.intro, 0, x, y);
        paint.sprite("spr_network_dive_intro", frames / a_picture, x, y);
        const double cover = std::clamp((frames - dark_from) / 100.0, 0.0, 1.0);
        paint.sprite("spr_dot5", 0, x, y, {.xscale = 640, .yscale = 360, .alpha = cover});
    }
};
constexpr The<Intro> intro = "obj_draw_intro";

const Types types{row<Avatar>(avatar.kind, step_order::avatar),
                  row<Diver>("obj_draw_viriv", step_order::diver),
                  row<Intro>("obj_draw_intro"),
                  row<LitNodes>("obj_network_nodes", step_order::diver),
                  row<Beam>("obj_divebeam"),
                  row<Beam>("obj_divebeam_warpout")};
}

void dive_in() {
    if (!playing("mus_dive_in")) jingle("mus_dive_in");
    music_mode = MusicMode::room;  // the intro ends when the room's music begins, so no other music may go on
    game.mode = Mode::dive;
    if (!avatar) return;
    if (const Vec at = start_here(); at != Vec{}) {
        avatar->x = at.x;
        avatar->y = at.y;
    }
    camera->cut_to(avatar.kind);
}
bool intro_over() { return intro->over; }

Handle beam(Kind kind, Sprite look) {
    sound("snd_network_divebeam_2");
    const Handle light = create(kind, avatar->x, avatar->y, avatar->depth + 100);
    light->pose(look, 0, 1);
    light->alpha = 0.8;
    return light;
}
bool grown(Handle beam, double frame) { return !beam || beam->frame > frame; }
