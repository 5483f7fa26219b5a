#include "core/script.h"

#include "runtime/log.h"

int battle_faults = 0;
scripts::Wait* scripts::waits = nullptr;

std::string line_of_code(const std::string& file, int line) {
    return file.substr(file.find_last_of('/') + 1) + ':' + std::to_string(line);
}
bool scripts::Waiting::over() {
    const std::uint64_t before = missed;
    return test_(*this) || (missed_ && missed != before && missed_(place()));
}
std::string scripts::Waiting::place() const { return line_of_code(file_, line_); }

std::string Performance::place() const {
    const scripts::Waiting* what = script_.it_.promise().own.what;
    return what ? what->place() : "next";
}
bool Performance::step(bool for_player) {
    if (!script_) return true;
    const auto over = [this] { return script_.it_.done(); };
    if (over()) return true;
    scripts::Wait& wait = script_.it_.promise().own;
    if (wait.who && !for_player && (++wait.frames > patience || ++frames_ > longest)) {
        complain(place() + " waited " + std::to_string(wait.frames - 1) + " frames");
        ++battle_faults;
        script_ = {};
        return true;
    }
    if (wait.what && !wait.what->over()) return false;
    scripts::Wait* const outer = std::exchange(scripts::waits, &wait);  // a script may play another one
    (wait.who ? wait.who : script_.it_).resume();
    scripts::waits = outer;
    return over();
}

Pause frames(int count, const char* file, int line) {
    return {[count]() mutable { return --count <= 0; }, false, file, line};
}
Pause Clock::at(int time, const char* file, int line) {
    const bool there = now >= time;
    return {[this, time, there] { return there || ++now >= time; }, there, file, line};
}
Pause reaches(Handle who, double picture, const char* file, int line) {
    return {[who, picture, look = who->sprite, before = who->frame]() mutable {
                const Instance* it = who.get();
                if (!it || it->sprite != look || it->frame >= picture || it->frame < before || it->rate == 0 ||
                    info(look).speed == 0)
                    return true;
                before = it->frame;
                return false;
            },
            false, file, line};
}
Pause played(Handle who, const char* file, int line) { return reaches(who, info(who->sprite).frames, file, line); }
Pause gone(Handle who, const char* file, int line) {
    return {[who] { return !who; }, false, file, line};
}
Pause silent(SoundName what, const char* file, int line) {
    return {[what, left = 300]() mutable { return !playing(what) || --left <= 0; }, false, file, line};
}
