#include "scenes/overlays.h"

#include <algorithm>

#include "core/depths.h"
#include "core/settings.h"
#include "core/step_order.h"
#include "dialogue/text_box.h"
#include "overworld/camera.h"
#include "painting/acting.h"
#include "painting/paint.h"
#include "runtime/maths.h"
#include "runtime/world.h"

namespace {
constexpr int at_once = 0, until_told = -1;

// How a cover over the whole view fades in, stays and fades out. `in` and `out` are changes of opacity per frame.
struct CoverRow {
    Kind kind;
    Maker made;
    double depth, in, to;
    int hold;  // frames at full opacity; until_told: until `leaving` is set
    double out;
    double from = 0;
    std::uint32_t colour = 0;
    bool persistent = false;
};

// Darkens the room behind the figures.
struct Backdrop : Cover {
    double night() const {
        constexpr double darkest = 0.6;
        return std::min(alpha / darkest, 1.0);
    }
    void draw(Painter&) const override {}  // room_light() darkens the floor
};
constexpr Kind lamp_dark = "obj_lamp_dark", lamp_shine = "obj_lamp_shine";
constexpr Maker plain = make<Cover>, backdrop = make<Backdrop>, lamp = make<Lamp>;

// clang-format off
// The values of each row: kind, made, depth, in, to, hold, out, from, colour, persistent.
constexpr CoverRow cover_rows[] = {
    {"obj_fade_in", plain, depths::cover, 1, 1, at_once, 1 / 15.0, 1},
    {"obj_cutscene_fade", plain, depths::curtain, 0.01, 1, 60, 0.01},
    {"obj_dot", backdrop, 101, 0.01, 0.5, until_told, 0.01},
    {"obj_dot2", plain, -8888, 0.01, 0.8, until_told, 0.01},
    {"obj_dot3", backdrop, 100, 0.05, 0.6, until_told, 0.05},
    {"obj_dot4", plain, -7000, 0.05, 1, at_once, 0.01},
    {"obj_dot5", plain, -7000, 1, 1, at_once, 0.05},
    {"obj_dot6", plain, -9995, 0.01, 1, until_told, 0.01},
    {"obj_dot7", plain, depths::cover, 0.01, 1, until_told, 0.01},
    {"obj_dot8", plain, -9995, 0.01, 1, until_told, 0.01},
    {"obj_dot9", plain, -9990, 0.01, 1, until_told, 0.01},
    {"obj_dot10", plain, -7000, 0.025, 0.8, at_once, 0.025},
    {"obj_dot11", plain, -9992, 1, 1, 15, 0.05},
    {lamp_shine, lamp, 101.5, 0.02, 0.6, until_told, 0.02, 0, 0xffffff},
    {lamp_dark, lamp, -5000, 0.01, 1, until_told, 0.02, 0, 0xffffff},
    {nightfall.kind, make<Nightfall>, 0, 0.02, 1, until_told, 0.02},
    {"obj_slowfade", plain, -9998, 0.01, 1, until_told, 0.01, 0, 0, true},
    {"obj_slowfade_white", plain, -9998, 0.005, 1, until_told, 0.01, 0, 0xffffff, true},
};
// clang-format on

const CoverRow& row_of(Kind kind) {
    for (const CoverRow& row : cover_rows)
        if (kind == row.kind) return row;
    return cover_rows[0];
}

// A sign over a figure's head. It moves down if the top of the view would cut it off.
struct Bubble : Instance {
    static constexpr double from_feet = 36;  // px up to the sign
    int last = 10;
    double lowered() const {
        constexpr double lowest = 24;  // px; if it moved further down, it would cover the head
        return start_y + std::clamp(std::max(view.y, camera->rest().y) - (start_y - info(sprite).y), 0.0, lowest);
    }
    void start() override {
        last = is("obj_dotdotdot") ? 15 : 10;
        depth = depths::signs;
        if (is("obj_exclamation")) frighten({x, y + from_feet}, 72);
        y = lowered();
    }
    void step() override {
        y = step_to(y, lowered(), 2);
        if (frame >= last || (frame_count() <= last && passed(frame_count() - 1))) destroy(*this);
    }
    void animation_end() override { destroy(*this); }
    int frame_count() const { return info(sprite).frames; }
};

const Types types = [] {
    for (const CoverRow& one : cover_rows) {
        TypeRow type = row<Cover>(one.kind, step_order::covers, one.persistent);
        type.maker = one.made;
        Types{type};
    }
    return Types{row<Bubble>("obj_exclamation"), row<Bubble>("obj_dotdotdot"), row<Bubble>("obj_smile"),
                 row<Tale>("obj_tale"), row<ChapterBanner>("obj_chapter_banner", step_order::covers, in_all_rooms)};
}();
}

const The<ChapterBanner> chapter_banner = "obj_chapter_banner";

void Cover::start() {
    const CoverRow& row = row_of(acts_as());
    depth = row.depth;
    alpha = row.from;
    tint = row.colour;
    pace_in = row.in;
    pace_out = row.out;
    most = row.to;
    slow = setting("slow_fade") == 1;
}
void Cover::step() {
    const CoverRow& row = row_of(acts_as());
    if (!leaving) {
        if (!same(alpha, most)) {
            alpha = step_to(alpha, most, pace_in);
            return;
        }
        alpha = most;
        if (held++ < row.hold || row.hold == until_told) return;
        leaving = true;
    }
    if (alpha <= 0) return destroy(*this);
    alpha = step_to(alpha, 0, slow ? 1 / 60.0 : pace_out);
    if (is("obj_fade_in") && alpha == 0) destroy(*this);
}
void Cover::draw(Painter& paint) const { paint.rectangle(view.x, view.y, view.width, view.height, tint, alpha); }

void Lamp::step() {
    xscale = yscale = glide(xscale, size, 0.1);
    Cover::step();
}
void Lamp::draw(Painter& paint) const {
    paint.instance(*this);
    if (frame > 0) return;
    constexpr std::uint32_t night = 0x0f0607;  // the colour at the edge of the light's picture
    const SpriteInfo& rim = info(sprite);
    const double left = x - rim.x * xscale, right = left + rim.width * xscale;
    const double top = y - rim.y * yscale, bottom = top + rim.height * yscale;
    const auto dark = [&](double from_x, double from_y, double to_x, double to_y) {
        paint.rectangle(from_x, from_y, to_x - from_x, to_y - from_y, night, alpha);
    };
    dark(view.x, view.y, view.x + view.width, top);
    dark(view.x, top, left, bottom);
    dark(right, top, view.x + view.width, bottom);
    dark(view.x, bottom, view.x + view.width, view.y + view.height);
}
void light_up(Sprite light, double x, double y, double dark) {
    Lamp& around = create_as<Lamp>(lamp_dark, x, y);
    around.pose(light, 0, 0);
    around.most = dark;
    create(lamp_shine, x, y)->pose(light, 1, 0);
}
void light_grows(double size) {
    each({lamp_dark, lamp_shine}, [&](Instance& it) {
        if (Lamp& one = static_cast<Lamp&>(it); !one.leaving) one.size = size;
    });
}
void lights_out() {
    each({lamp_dark, lamp_shine}, [](Instance& it) { static_cast<Lamp&>(it).leaving = true; });
}
void Nightfall::step() {
    constexpr int slowly = 12;  // frames until a part of the colour changes by 1
    Cover::step();
    if (frames_run() % slowly != 0) return;
    for (const int part : {0, 8, 16}) {
        const int now = colour >> part & 255, to = next >> part & 255;
        if (now != to) colour += (to > now ? 1u : ~0u) << part;
    }
}
void night_falls(std::uint32_t colour) {
    if (!nightfall) create_as<Nightfall>(nightfall.kind, 0, 0).colour = colour;
    nightfall->next = colour;
    nightfall->leaving = false;
}
void night_ends() {
    if (nightfall) nightfall->leaving = true;
}
void dusk_falls() {
    if (!exists("obj_dot3")) create("obj_dot3", 0, 0);
}
void dusk_ends() {
    each("obj_dot3", [](Instance& it) { static_cast<Cover&>(it).leaving = true; });
}
double dimmed_by_scene() {
    double share = tale ? tale->dims / 2 : 0;
    for (const CoverRow& row : cover_rows)
        if (const Instance* it = row.made == backdrop ? first(row.kind) : nullptr)
            share = std::max(share, static_cast<const Backdrop*>(it)->night());
    return share;
}
double seen_through_covers() {
    double seen = 1;
    const auto hides = [&](const Instance& it) { seen *= 1 - it.alpha; };
    for (const CoverRow& row : cover_rows)
        if (row.made == plain) each(row.kind, hides);
    each({"obj_fade", "obj_black"}, hides);
    return seen;
}
double lit_by_scene() {
    const auto* it = static_cast<const Cover*>(first(lamp_dark));
    return it && it->most > 0 ? std::min(it->alpha / it->most, 1.0) : 0;
}

void Tale::step() {
    constexpr double softly = 0.04;
    constexpr int breath = 30;  // frames; after a longer silence the talk is over
    if (light) {
        silent_ = talking() ? 0 : silent_ + 1;
        if (silent_ > breath) shows = nothing;
        dims = step_to(dims, shows != nothing, softly);
    }
    if (shows == nothing) {
        if ((alpha = step_to(alpha, 0, softly)) == 0) destroy(*this);
        return;
    }
    if (pace > 0) {
        frame = step_to(frame, shows, pace);
    } else if (alpha == 0) {
        frame = shows;
    } else if (coming_ != nothing || frame != shows) {
        if (coming_ == nothing) coming_ = shows;
        if ((come_ = step_to(come_, 1, softly)) == 1) {
            frame = coming_;
            coming_ = nothing;
            come_ = 0;
        }
    }
    alpha = step_to(alpha, 1, softly);
}
void Tale::draw(Painter& paint) const {
    paint.sprite(sprite, frame, x, y, {.alpha = alpha * (1 - come_), .add = light});
    if (coming_ != nothing) paint.sprite(sprite, coming_, x, y, {.alpha = alpha * come_, .add = light});
}
Tale& appears(Sprite what, double x, double y, double depth, double pace) {
    Tale& it = create_as<Tale>(tale.kind, x, y, depth);
    it.pose(what, 0, 0);
    it.alpha = 0;
    it.pace = pace;
    return it;
}
Tale& tells(Sprite what, double x, double y, double pace) {
    Tale& it = appears(what, x, y, depths::glow, pace);
    it.light = true;
    return it;
}

void ChapterBanner::start() {
    depth = depths::curtain;
    alpha = 0;
}
void ChapterBanner::step() {
    sprite = settings.language == japanese  ? Sprite("spr_chapter_jp")
             : settings.language == english ? Sprite("spr_chapter")
                                            : Sprite("spr_chapter_es_bp");
    if (chapter <= 0) return;
    frame = chapter - 1;
    if (!leaving && alpha < 1) {
        alpha = step_to(alpha, 1, 0.05);
    } else if (!leaving) {
        leaving = ++held >= (chapter == 3 ? 180 : 360);
    } else if (alpha > 0) {
        alpha = step_to(alpha, 0, 0.05);
    } else {
        chapter = held = 0;
        leaving = false;
    }
}
void ChapterBanner::draw_screen(Painter& paint) const {
    if (alpha > 0) paint.sprite(sprite, frame, 160, 90, {.alpha = alpha});
}
