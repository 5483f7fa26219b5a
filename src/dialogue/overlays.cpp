#include "dialogue/overlays.h"

#include <algorithm>

#include "core/settings.h"
#include "core/state.h"
#include "dialogue/runner.h"
#include "overworld/props.h"
#include "runtime/maths.h"
#include "runtime/paint.h"
#include "runtime/world.h"

namespace {
constexpr int at_once = 0, until_told = -1;

// A cover over the whole view: it comes, stays and goes.
struct CoverRow {
    Kind kind;
    double depth, in, to;
    int hold;  // frames at full cover; until_told: till somebody lets it go
    double out;
    double from = 0;
    std::uint32_t colour = 0;
    bool persistent = false;
    void (*full)() = nullptr;  // once, at full cover
};
// clang-format off
constexpr CoverRow covers[] = {
    {"obj_fade_in", -9999, 1, 1, at_once, 1 / 15.0, 1},
    {"obj_cutscene_fade", -99999, 0.01, 1, 60, 0.01},
    {"obj_dot", 101, 0.01, 0.5, until_told, 0.01},
    {"obj_dot2", -8888, 0.01, 0.8, until_told, 0.01},
    {"obj_dot3", 100, 0.05, 0.6, until_told, 0.05},
    {"obj_dot4", -7000, 0.05, 1, at_once, 0.01},
    {"obj_dot5", -7000, 1, 1, at_once, 0.05},
    {"obj_dot6", -9995, 0.01, 1, until_told, 0.01, 0, 0, false,
     [] {
         if (game.story == 53 && exists("obj_cutsc_ch3_1")) runner->black = 0;  // this one covers the picture now
     }},
    {"obj_dot7", -9999, 0.01, 1, until_told, 0.01},
    {"obj_dot8", -9995, 0.01, 1, until_told, 0.01},
    {"obj_dot9", -9990, 0.01, 1, until_told, 0.01},
    {"obj_dot10", -7000, 0.025, 0.8, at_once, 0.025},
    {"obj_dot11", -9992, 1, 1, 15, 0.05},
    {"obj_lamp_shine", 150, 0.02, 0.6, until_told, 0.02, 0, 0xffffff},
    {"obj_lamp_dark", -5000, 0.01, 1, until_told, 0.02, 0, 0xffffff},
    {"obj_nightfall", 0, 0.02, 1, until_told, 0.02},
    {"obj_slowfade", -9998, 0.01, 1, until_told, 0.01, 0, 0, true},
    {"obj_slowfade_white", -9998, 0.005, 1, until_told, 0.01, 0, 0xffffff, true},
};
// clang-format on

// Behind the figures: what stands about gets as dark as the floor that it stands on.
struct Backdrop : Cover {
    void step() override {
        const double before = alpha;
        Cover::step();
        if (alpha != before) shade_scenery(alpha);
    }
};
constexpr Kind backdrops[] = {"obj_dot", "obj_dot3"};

constexpr Kind lamp[] = {"obj_lamp_dark", "obj_lamp_shine"};  // by their pictures

constexpr Kind night = "obj_nightfall";

const CoverRow& row_of(Kind kind) {
    for (const CoverRow& row : covers)
        if (kind == row.kind) return row;
    return covers[0];
}

struct Bubble : Instance {  // over somebody's head; it stays where it was made
    int last = 10;
    void start() override {
        last = is("obj_dotdotdot") ? 15 : 10;
        depth = depth_of_signs;
    }
    void step() override {
        if (frame >= last || (frame_count() <= last && passed(frame_count() - 1))) destroy(*this);
    }
    void animation_end() override { destroy(*this); }
    int frame_count() const { return info(sprite).frames; }
};

const Types types = [] {
    for (const CoverRow& one : covers)
        Types{std::ranges::count(lamp, one.kind)        ? row<Lamp>(one.kind, 50)
              : std::ranges::count(backdrops, one.kind) ? row<Backdrop>(one.kind, 50)
              : one.kind == night                       ? row<Nightfall>(one.kind, 50)
                                                        : row<Cover>(one.kind, 50, one.persistent)};
    return Types{row<Bubble>("obj_exclamation"), row<Bubble>("obj_dotdotdot"), row<Bubble>("obj_smile"),
                 row<ChapterBanner>("obj_chapter_banner", 50, true)};
}();
}

const The<ChapterBanner> chapter_banner = "obj_chapter_banner";

void Cover::start() {
    const CoverRow& row = row_of(kind());
    depth = row.depth;
    alpha = row.from;
    tint = row.colour;
    pace_in = row.in;
    pace_out = row.out;
    most = row.to;
    slow = row.persistent;
}
void Cover::step() {
    const CoverRow& row = row_of(kind());
    if (row.persistent && !slow) leaving = true;
    if (!leaving) {
        if (!same(alpha, most)) {
            alpha = step_to(alpha, most, pace_in);
            return;
        }
        alpha = most;
        if (held == 0 && row.full) row.full();
        if (held++ < row.hold || row.hold == until_told) return;
        leaving = true;
    }
    if (alpha <= 0) return destroy(*this);
    alpha = step_to(alpha, 0, slow && !row.persistent ? 1 / 60.0 : pace_out);
    if (kind() == "obj_fade_in" && alpha == 0) destroy(*this);
}
void Cover::draw(Painter& paint) const { paint.rectangle(view.x, view.y, view.width, view.height, tint, alpha); }

void Lamp::step() {
    xscale = yscale = glide(xscale, size, 0.1);
    Cover::step();
}
void Lamp::draw(Painter& paint) const {
    paint.instance(*this);
    if (frame > 0) return;
    constexpr std::uint32_t night = 0x0f0607;  // as at the picture's edge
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
    for (int part = 0; part < 2; ++part) {
        Lamp& it = create_as<Lamp>(lamp[part], x, y);
        it.pose(light, part, 0);
        if (part == 0) it.most = dark;
    }
}
void light_grows(double size) {
    each(lamp, [&](Instance& it) { static_cast<Lamp&>(it).size = size; });
}
void lights_out() {
    each(lamp, [](Instance& it) { static_cast<Lamp&>(it).leaving = true; });
}
void night_falls(std::uint32_t colour) { create_as<Nightfall>(night, 0, 0).colour = colour; }
void night_ends() {
    each(night, [](Instance& it) { static_cast<Cover&>(it).leaving = true; });
}
double lit_by_scene() {
    double most = 0;
    for (const Kind kind : {Kind("obj_dot"), Kind("obj_dot3"), Kind("obj_lamp_dark")})
        if (const auto* cover = static_cast<const Cover*>(first(kind)))
            most = std::max(most, cover->most > 0 ? cover->alpha / cover->most : 0);
    return std::min(most, 1.0);
}

void ChapterBanner::start() {
    depth = -99999;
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
