#include "runtime/log.h"

#include <poll.h>
#include <unistd.h>

#include <cstdlib>
#include <iostream>
#include <mutex>
#include <unordered_set>
#include <vector>

// Guards the log, because the thread that plays sounds writes to it as well.
static std::mutex& telling() {
    static std::mutex one;
    return one;
}
static std::string& last_line() {
    static std::string line;
    return line;
}
static bool complaints_only = false;
void log_complaints_only() { complaints_only = true; }
// A terminal takes nothing more after Ctrl+S, nor does a full pipe that nobody reads. The game waits a second for them,
// then it goes on and leaves out what they don't take.
static bool somebody_reads() {
    static int patience = 1000;  // ms
    pollfd out{STDERR_FILENO, POLLOUT, 0};
    const bool reads = ::poll(&out, 1, patience) != 0;
    patience = reads ? 1000 : 0;
    return reads;
}
static void write(const std::string& line, bool aloud) {
    const std::lock_guard lock(telling());
    last_line() = line;
    if (!aloud || !somebody_reads()) return;
    std::cerr.clear();  // the disk may have been full at the last line
    std::cerr << line << '\n';
}
void log(const std::string& line) { write(line, !complaints_only); }
bool tracing() {
    static const bool on = std::getenv("TRACE") != nullptr;
    return on;
}
static std::size_t complaints = 0;
static std::string& complaint() {
    static std::string line;
    return line;
}
void complain(const std::string& line) {
    write(line, true);
    const std::lock_guard lock(telling());
    ++complaints;
    complaint() = line;
}
std::size_t complaints_made() {
    const std::lock_guard lock(telling());
    return complaints;
}
std::string last_complaint() {
    const std::lock_guard lock(telling());
    return complaint();
}
void complain_once(const std::string& line) {
    static std::unordered_set<std::string> logged;
    {
        const std::lock_guard lock(telling());
        if (!logged.insert(line).second) return;
    }
    complain(line);
}
std::string last_log() {
    const std::lock_guard lock(telling());
    return last_line();
}

static std::vector<std::function<std::string()>>& mistakes() {
    static std::vector<std::function<std::string()>> all;
    return all;
}
void mistake(std::function<std::string()> sentence) { mistakes().push_back(std::move(sentence)); }
void stop_for_mistakes() {
    for (const auto& sentence : mistakes()) write(sentence(), true);
    if (!mistakes().empty()) std::exit(1);
}
