#pragma once
#include <cstdint>
#include <filesystem>
#include <map>
#include <string>
#include <vector>

// Content is read from content/; what is missing there comes from made/, written by the studio.
namespace files {
void look_in(const std::filesystem::path& content, const std::filesystem::path& made);
std::filesystem::path content();
std::filesystem::path made();
std::filesystem::path find(const std::string& name);                      // empty if neither has it
std::string read(const std::filesystem::path& file);                      // empty if it cannot be read
bool write(const std::filesystem::path& file, const std::string& bytes);  // beside, then renamed: whole or not at all

// Of a text, as any editor saves it; what cannot be read in these three is told in one line for each file.
std::vector<std::string> lines(const std::filesystem::path& file);
// The rows of a tab-separated catalogue, without its head line and comments.
std::vector<std::vector<std::string>> table(const std::filesystem::path& file);
// Those of content/: people.tsv; types.tsv and sprites/catalogue.tsv, each with the people who need no row of their own
// there: their type only shows their picture, and their pictures are like those with a star ("mug_npc_*").
std::vector<std::vector<std::string>> people();
std::vector<std::vector<std::string>> types();
std::vector<std::vector<std::string>> sprites();
std::vector<std::vector<std::string>> sounds();                 // sounds/catalogue.tsv
std::map<int, std::string> texts(const std::string& language);  // by their numbers
double number(const std::string& text, double otherwise = 0);   // never depends on the locale
// Colours of the game have blue in the high byte, those of files and pictures have red there: each from the other.
constexpr std::uint32_t turned(std::uint32_t colour) {
    return (colour & 255) << 16 | (colour & 0xff00) | (colour >> 16 & 255);
}
std::uint32_t colour(const std::string& text, std::uint32_t otherwise = 0x808080);  // of #rrggbb, as Tiled writes it
std::string text(double number);  // the shortest that reads back the same
}
