#pragma once
#include <map>
#include <string>

// The text with this number, in the language of the settings.
const std::string& text(int id);
const std::map<int, std::string>& texts_of(int language);
std::string digits(double number);      // "7" for 7.9
std::string hp_digits(double hp);       // at least "1" while any HP are left
std::string two_digits(double number);  // "07" for 7, as in a time
