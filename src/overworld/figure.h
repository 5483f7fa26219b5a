#pragma once
#include <vector>

#include "painting/life.h"
#include "painting/paint.h"

struct Company;
struct Seat;

// Draws a person. A person who stands still breathes: from time to time the part above the hips is drawn 1 px lower.
void draw_person(Painter&, const Instance&, double lifted = 0);
// Draws water over the feet of a person who stands in the surf of the cove.
void ankle_deep(Painter&, double x, double y);

// The people in a picture of a whole company, such as that round the bonfire. Only painting knows of them.
class Group {
  public:
    void follow(const Instance& picture);                // in each frame
    bool draw(Painter&, const Instance& picture) const;  // false: the picture shows no company

  private:
    struct Member {
        const Seat* seat = nullptr;
        Instance body = {};
        Life life = {};
    };
    std::vector<Member> members_;
    const Company* company_ = nullptr;
};
struct Figure : Instance {};  // a person of the story who stands in a room for its scenes
