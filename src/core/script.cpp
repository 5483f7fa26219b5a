#include "core/script.h"

#include "runtime/log.h"

int battle_faults = 0;

std::string line_of_code(const std::string& file, int line) {
    return file.substr(file.find_last_of('/') + 1) + ':' + std::to_string(line);
}
std::string Performance::place() const {
    const scripts::Wait& wait = script_.it_.promise().own;
    return line_of_code(wait.file, wait.line);
}
bool Performance::step(bool for_player) {
    if (!script_) return true;
    const auto over = [this] { return script_.it_.done(); };
    if (over()) return true;
    scripts::Wait& wait = script_.it_.promise().own;
    if (!wait.who) {
        script_.it_.resume();
        return over();
    }
    if (!for_player && (++wait.frames > patience || ++frames_ > longest)) {
        complain(place() + " waited " + std::to_string(wait.frames - 1) + " frames");
        ++battle_faults;
        script_ = {};
        return true;
    }
    if (wait.over(wait.it)) wait.who.resume();
    return over();
}
