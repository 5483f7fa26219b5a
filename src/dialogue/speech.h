#pragma once
#include <string_view>
#include <vector>

#include "core/company.h"
#include "painting/acting.h"
#include "runtime/names.h"

// Whom a portrait shows, to find that person among all in the room.
class Portrayed {
  public:
    explicit Portrayed(Sprite portrait);
    bool is(const Instance&) const;
    bool is(const Seat&) const;

  private:
    bool has(Sprite portrait) const;  // another portrait, perhaps, but the same person
    Sprite portrait_;
    int group_ = 0;
    std::vector<std::string_view> figures_;  // words in the names of this person's pictures
};

const Spoken& latest_speech();  // what the bodies in the room have been told in this frame
bool says_page(const Seat&);    // this person in a picture of several says the open page
double confesses();  // 0 to 1: whether somebody tells what hurts; it comes and goes slowly, for the light of the room
