#pragma once
#include <string>
#include <vector>

#include "core/towns.h"

// A row of content/people.tsv: whom one can talk to, with which face, and what the first word wins.
struct Person {
    Kind type;  // none: the portrait speaks in scenes alone
    Sprite portrait;
    int name = 0, plate = 0;  // of the portrait, which several may share: told by one of them
    Heart town = Heart::none;
    int flag = 0, points = 0;
};
const std::vector<Person>& people();
const Person& person(Kind type);  // or his parent; who has no row is nobody
std::string lacks(const Person& one);
