#include "runtime/numbers.h"

#include <charconv>
#include <cmath>

std::string_view without_blanks(std::string_view text) {
    const auto from = text.find_first_not_of(' ');
    return from == text.npos ? "" : text.substr(from, text.find_last_not_of(' ') + 1 - from);
}
double files::number(const std::string& text, double otherwise) {
    double value = 0;
    const std::string_view digits = without_blanks(text);
    const char* end = digits.data() + digits.size();
    const auto [at, error] = std::from_chars(digits.data(), end, value);
    return error == std::errc{} && at == end && std::isfinite(value) ? value : otherwise;
}
std::uint32_t files::colour(const std::string& text, std::uint32_t otherwise) {
    std::uint32_t value = 0;
    const char* end = text.data() + text.size();
    if (!text.starts_with('#')) return otherwise;
    const auto [at, error] = std::from_chars(text.data() + 1, end, value, 16);
    return error == std::errc{} && at == end ? turned(value) : otherwise;
}
std::string decimal(double number) {
    char buffer[32];
    const auto [end, error] = std::to_chars(buffer, buffer + sizeof buffer, number);
    return error == std::errc{} ? std::string(buffer, end) : "0";
}
