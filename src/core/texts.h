#pragma once
#include <map>
#include <string>

// Every visible text by its number, in the language of the settings.
const std::string& text(int id);
const std::map<int, std::string>& texts_of(int language);
std::string digits(double number);      // "7": its fraction is never shown
std::string hp_digits(double hp);       // nobody who stands has 0
std::string two_digits(double number);  // "07", of a time
