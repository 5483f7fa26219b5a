#pragma once
#include <functional>
#include <initializer_list>
#include <vector>

#include "picture.h"

// Places are pixels from the sprite's origin, x to the right, y DOWN: (0, -20) is 20 above the feet.
struct Point {
    double x = 0, y = 0;
};
struct Joint {
    double x = 0, y = 0, radius = 1;
};

// An outline to be filled. Add shapes with +, cut one out of another with -.
struct Shape {
    struct Piece {
        std::vector<Point> points;
        bool cut = false;
    };
    std::vector<Piece> pieces;

    Shape moved(double dx, double dy) const;
    Shape turned(double degrees, Point about = {}) const;  // clockwise on the screen
    Shape scaled(double x, double y, Point about = {}) const;
    Shape mirrored() const { return scaled(-1, 1); }
};
Shape operator+(Shape, const Shape&);
Shape operator-(Shape, const Shape&);
Shape ellipse(double x, double y, double rx, double ry, double degrees = 0);
Shape box(double left, double top, double right, double bottom);
Shape polygon(std::vector<Point>);
Shape smooth(std::vector<Point>);  // a round line through all the points
Shape limb(std::vector<Joint>);    // a line of circles: arms, tails, horns, tentacles
Shape star(double x, double y, double outer, double inner, int tips, double degrees = 0);

// What a part is made of: its middle tone names ramp and brightness, the light does the rest.
struct Paint {
    Colour middle;
    int darkest = -2, lightest = 2;  // how far the light may go
    bool edge = true;                // darkens what lies round it
    bool inside = false;             // only where something is painted already
    double light = 1;                // below 1 flatter, above 1 rounder
    Paint(Colour c) : middle(c) {}   // NOLINT: a colour is a paint
};
Paint flat(Colour);      // one tone, no light
Paint edgeless(Colour);  // one tone that darkens nothing round it: what lies on the ground, haze, light
Paint inside(Paint);     // a marking: stays on what is there, without edge
Paint bright(Colour);    // never darker than its middle: glass, metal, glow

// A picture made of parts, back to front. finish() adds the outline.
class Drawing {
  public:
    // The origin is where (0, 0) lies in the picture; `scale` enlarges all places and radii.
    Drawing(int width, int height, Point origin, double scale = 1);

    // Moves every point before it is painted: breath, wind-up, lean. Points are from the origin.
    std::function<Point(Point)> bend;

    void part(const Paint&, const Shape&);
    void pair(const Paint&, const Shape&);  // the shape and its mirror image, e.g. two ears
    void band(Colour, const Shape&);        // recolours what is there, its light stays: stripes, gloves
    void dot(double x, double y, Colour);   // whole pixels, for eyes, teeth, cracks
    void bar(double x, double y, int width, int height, Colour);  // from the upper left corner
    void line(Point from, Point to, Colour);
    void rows(double x, double y, std::string_view text, const std::vector<Picture::Key>& key);
    Picture finish(Colour outline = night1);  // `clear` for none

    Picture picture;           // for anything else, in the picture's own pixels
    Point place(Point) const;  // where a point comes to lie in it

  private:
    Point origin;
    double scale;
    std::vector<signed char> lights;
};

// Ready bends; `forward` is +1 to the right, -1 to the left, `height` that of the whole drawing.
std::function<Point(Point)> breath(double phase);                        // phase 0 to 1, once in and out
std::function<Point(Point)> wind_up(double height, double forward = 1);  // leans back before a strike
std::function<Point(Point)> strike(double height, double forward = 1);   // throws itself forward
