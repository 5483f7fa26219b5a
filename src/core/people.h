#pragma once
#include <string>
#include <vector>

#include "core/towns.h"
#include "painting/acting.h"

// A row of content/people.tsv: somebody to whom the heroine can talk, with portrait and the reward of the first talk.
struct Person {
    Kind type;  // none: this person appears only as a portrait in scenes
    Sprite portrait;
    // name: text number of the person's name; plate: frame of the name plate. If people share a portrait, only one of
    // their rows has a name.
    int name = 0, plate = 0;
    Heart town = Heart::none;
    int flag = 0, points = 0;
    Temper temper = Temper::calm;
    bool rocks = false;  // from one leg to the other
};
const std::vector<Person>& people();
const Person& person(Kind type);       // the row of this type or of its parent type; an empty Person if there is none
std::string lacks(const Person& one);  // a message for the log if this person has no talk; else empty
