#pragma once
#include <pixman.h>

#include <functional>
#include <memory>
#include <string_view>
#include <vector>

#include "painting/air.h"
#include "painting/look.h"
#include "runtime/instance.h"
#include "runtime/screen.h"

struct Ground;
struct Light;
struct Map;
struct Placed;
struct View;
class LightMap;

// Paints one picture of 1280 x 720, on which a pixel of the game is 4 x 4. All x and y are
// pixels of the game: places in the room until begin_screen, then places on the screen of 320 x 180.
// The virtual functions are those through which all is painted, so that a test can write down what it would see.
class Painter {
  public:
    static constexpr int width = Screen::width, height = Screen::height, zoom = Screen::zoom;
    Painter();
    virtual ~Painter();
    Painter(const Painter&) = delete;
    Painter& operator=(const Painter&) = delete;

    virtual void begin(const View& view);
    void push_aside(double pixels);  // moves all that was painted so far to the right
    virtual void begin_screen();
    virtual void sprite(Sprite sprite, double frame, double x, double y, const Look& look = {});
    // The sprite of an instance, with its own place, scale, angle, alpha and tint, but `lower` px further down.
    void instance(const Instance& it, double lower = 0);
    virtual void part(Sprite sprite, double frame, Box part, double x, double y, const Look& look = {});
    virtual void rectangle(double x, double y, double width, double height, std::uint32_t colour, double alpha = 1);
    virtual void text(std::string_view words, double x, double y, const TextLook& look);
    virtual void within(const Box& part, const std::function<void()>& what);  // `what` paints, but only inside `part`
    // The box around all gaps in these layers of tiles. What lies behind the tiles can only be seen inside this box.
    virtual Box behind(const Map& map, const std::vector<int>& layers, double scroll_x, double scroll_y);
    // Paints these layers of tiles, one over the other. `light`: how strongly (0 to 1) the light of the room changes
    // their colours; what was painted before stays as it is.
    virtual void tiles(const Map& map, const std::vector<int>& layers, double scroll_x, double scroll_y,
                       double light = 0);

    // light_room calculates the light of the room, `light` lays it over all that was painted so far.
    // `brightens`: only the light of fire and flashes, see GlowMap. `shades`: how much of the ShadeMap, from 0 to 1.
    virtual void light_room(const Light& light, const Map& room, const std::vector<const Instance*>& there);
    virtual void light(double strength, bool brightens = false, double shades = 0);

    Gusts wind;                        // bends all instances whose sprites sway
    std::vector<const Placed*> faded;  // things that are hardly seen, so that nothing lies at their feet
    double lit = 0;                    // how strongly (0 to 1) the light of the room changes the colours of sprites
    double dyed = 0;                   // the same for its hue alone

    // If set, called for each line of text that was painted, unless its font is coloured or the text is partly
    // transparent. `ink`: the box around the line's letters, in pixels of the picture of 1280 x 720.
    std::function<void(std::string_view line, Box ink, std::uint32_t colour)> wrote;

    pixman_image_t* image() const { return image_; }
    const std::uint32_t* pixels() const { return pixman_image_get_data(image_); }

  private:
    Ground& ground(const Map& map, const std::vector<int>& layers, double x, double y);
    pixman_box32_t pixels_of(const Box& part) const;
    pixman_image_t* in_light(pixman_image_t* picture, Vec origin, Vec foot, Vec scale) const;
    void place(pixman_image_t* picture, double origin_x, double origin_y, double x, double y, const Look& look);
    pixman_image_t* image_;
    pixman_image_t* veils_[256] = {};
    std::vector<Ground> grounds_;  // of all rooms that have been painted
    const Map* room_ = nullptr;    // the latest of them
    std::unique_ptr<LightMap> light_;
    double left_ = 0, top_ = 0, turn_ = 0;
};
