#pragma once
#include <functional>
#include <initializer_list>
#include <vector>

#include "picture.h"

// All places are pixels from the sprite's origin, x to the right, y DOWN: (0, -20) is 20 above the feet.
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

    Shape(std::vector<Piece> = {});  // NOLINT: an empty list stands for no shape
    Shape(const Shape&);
    Shape(Shape&&) noexcept;
    Shape& operator=(Shape) noexcept;
    ~Shape();

    Shape moved(double dx, double dy) const;
    Shape turned(double degrees, Point about = {}) const;  // clockwise on the screen
    Shape scaled(double x, double y, Point about = {}) const;
    Shape mirrored() const { return scaled(-1, 1); }
};
Shape operator+(Shape, const Shape&);
Shape operator-(Shape, const Shape&);
Shape ellipse(double x, double y, double rx, double ry, double degrees = 0);
Shape box(double left, double top, double right, double bottom);
Shape polygon(const std::vector<Point>&);
Shape polygon(std::initializer_list<Point>);
Shape smooth(const std::vector<Point>&);  // a closed curve through all the points
Shape smooth(std::initializer_list<Point>);
Shape limb(const std::vector<Joint>&);  // circles joined to a line: arms, tails, horns, tentacles
Shape limb(std::initializer_list<Joint>);
Shape star(double x, double y, double outer, double inner, int tips, double degrees = 0);

// What a part of a drawing is made of: the colour of its middle tone, and how light and shadow change that.
struct Paint {
    Colour middle;
    int darkest = -2, lightest = 2;  // by how many tones shadow and light may differ from `middle`
    bool edge = true;                // a dark line round the part, but only on top of what is painted already
    bool inside = false;             // paints only where something is painted already
    double light = 1;                // strength of light and shadow: 1 is usual, less looks flatter, more rounder
    Paint(Colour);                   // NOLINT: a colour may stand for a paint
};
Paint flat(Colour);      // one tone, without light and shadow
Paint edgeless(Colour);  // one tone, and no dark line round it: for what lies on the ground, haze, light
Paint inside(Paint);     // a marking: only on what is painted already, without a dark line
Paint bright(Colour);    // no shadow, only light: glass, metal, glow

// A picture made of parts, painted from back to front. finish() adds the outline.
class Drawing {
  public:
    // `origin` is where the place (0, 0) lies in the picture; `scale` enlarges all places and radii.
    Drawing(int width, int height, Point origin, double scale = 1);
    Drawing(const Drawing&);
    Drawing(Drawing&&) noexcept;
    Drawing& operator=(Drawing&&) noexcept;
    ~Drawing();

    // If set, moves every point before it is painted, to let a figure breathe or lean. Points are from the origin.
    std::function<Point(Point)> bend;

    void part(const Paint&, const Shape&);
    void pair(const Paint&, const Shape&);  // the shape and its mirror image, for example two ears
    // Changes the colour of what is painted inside the shape, but keeps its light and shadow: for stripes, gloves.
    void band(Colour, const Shape&);
    void dot(double x, double y, Colour);  // one pixel, also on a scaled drawing: eyes, teeth, cracks
    void bar(double x, double y, int width, int height, Colour);  // x, y: upper left corner; size in whole pixels
    void line(Point from, Point to, Colour);
    void rows(double x, double y, std::string_view text, const std::vector<Picture::Key>& key);
    void rows(double x, double y, std::string_view text, std::initializer_list<Picture::Key> key);
    Picture finish(Colour outline = night1);  // `clear`: no outline

    Picture picture;           // for painting without origin and scale, in the picture's own pixels
    Point place(Point) const;  // where in the picture a place of the drawing lies

  private:
    Point origin;
    double scale;
    std::vector<signed char> lights;
};
