#include "runtime/storage.h"

#define SI_NO_CONVERSION
#include <SimpleIni.h>
#include <fcntl.h>
#include <pwd.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <chrono>
#include <cmath>
#include <cstdlib>
#include <cstring>
#include <fstream>

#include "runtime/files.h"
#include "runtime/log.h"
#include "runtime/numbers.h"

namespace fs = std::filesystem;

void (*storage::before_call)() = nullptr;
static fs::path place = ".";

const std::map<std::string, double, std::less<>>& Ini::index() const {
    if (index_.size() != values.size()) index_ = {values.begin(), values.end()};
    return index_;
}
bool Ini::has(const std::string& key) const { return index().contains(key); }
double Ini::get(const std::string& key, double otherwise) const {
    const auto at = index().find(key);
    return at == index().end() ? otherwise : at->second;
}

fs::path storage::of_player(const std::string& game) {
    // A relative path does not count, because it would depend on the folder in which the game is started.
    if (const char* data = std::getenv("XDG_DATA_HOME"); data && fs::path(data).is_absolute())
        return data / fs::path(game);
    const char* home = std::getenv("HOME");
    const passwd* account = home && *home == '/' ? nullptr : ::getpwuid(::getuid());
    if (account) home = account->pw_dir;
    return fs::path(home ? home : "") / ".local/share" / game;
}
// Follows symbolic links to the file that they stand for.
static fs::path behind_links(fs::path file) {
    constexpr int most = 40;
    std::error_code error;
    for (int i = 0; i < most && fs::is_symlink(file, error); ++i)
        file = file.parent_path() / fs::read_symlink(file, error);
    return file;
}

// Removes the temporary files (.new) of programs that were ended while they saved. Files younger than an hour stay,
// because another program may be writing them now.
static void clear_up(const fs::path& folder, const std::string& begins) {
    for (const fs::path& one : files::inside(folder)) {
        const std::string name = one.filename().string();
        if (!name.starts_with(begins) || !name.ends_with(".new")) continue;
        std::error_code gone;
        const auto age = fs::file_time_type::clock::now() - fs::last_write_time(one, gone);
        if (!gone && age > std::chrono::hours(1)) fs::remove(one, gone);
    }
}

void storage::use(const fs::path& folder) {
    place = folder;
    std::error_code error;
    fs::create_directories(place, error);
    if (error) complain("cannot make the folder " + place.string() + ": " + error.message());
    std::vector<fs::path> links;
    for (const fs::path& one : files::inside(place))
        if (fs::is_symlink(one, error)) links.push_back(behind_links(one));
    clear_up(place, "");
    for (const fs::path& file : links) clear_up(file.parent_path(), file.filename().string() + ".");
}
bool storage::exists(const std::string& name) {
    std::error_code error;
    // If the disk gives no answer, for instance because the folder may not be read, the file counts as existing.
    const fs::file_type type = fs::status(place / name, error).type();
    return type == fs::file_type::regular || type == fs::file_type::none;
}

Ini storage::read(const std::string& name, const std::string& section) {
    Ini ini;
    ini.section = section;
    ini.state = Ini::missing;
    if (!exists(name)) return ini;
    ini.state = Ini::barred;
    std::ifstream in(place / name, std::ios::binary | std::ios::ate);
    const std::streamoff size = in.tellg();
    if (size < 0) return ini;
    std::string text(size > (4 << 20) ? 0 : static_cast<std::size_t>(size), '\0');
    in.seekg(0).read(text.data(), std::ssize(text));
    if (in.bad()) return ini;  // the disk has failed, and the file may be whole
    text.resize(static_cast<std::size_t>(in.gcount()));
    ini.state = Ini::damaged;
    std::ranges::replace(text, '\0', '?');  // the parser would stop at a zero byte
    CSimpleIniCaseA parsed(true, false, false);
    if (text.empty() || parsed.LoadData(text) < 0) return ini;
    CSimpleIniCaseA::TNamesDepend keys, sections;
    parsed.GetAllSections(sections);
    const bool single = sections.size() == 1 && *sections.front().pItem != '\0';
    const char* const there = single ? sections.front().pItem : section.c_str();
    if (!parsed.GetAllKeys(there, keys)) return ini;
    keys.sort(CSimpleIniCaseA::Entry::LoadOrder());
    ini.state = Ini::fine;
    for (const auto& key : keys) {
        std::string value = parsed.GetValue(there, key.pItem, "");
        if (value.size() >= 2 && value.front() == '"' && value.back() == '"') value = value.substr(1, value.size() - 2);
        if (const double number = files::number(value, NAN); std::isfinite(number))
            ini.add(key.pItem, number);
        else
            ini.unreadable.insert(key.pItem);
    }
    return ini;
}

namespace {
bool failed(const char* what, const fs::path& file, int error = errno) {  // logs the error; always returns false
    complain(std::string("cannot ") + what + " " + file.string() + ": " + std::strerror(error));
    return false;
}
void next_call() {
    if (storage::before_call) storage::before_call();
}
bool write_all(const fs::path& file, const std::string& text) {
    next_call();
    const int out = ::open(file.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644);
    if (out < 0) return failed("write", file);
    bool good = true;
    for (std::size_t done = 0; good && done < text.size();) {
        next_call();
        const auto count = ::write(out, text.data() + done, text.size() - done);
        if (count < 0 && errno == EINTR) continue;
        good = count > 0 || failed("write", file);
        if (good) done += static_cast<std::size_t>(count);
    }
    next_call();
    if (good && ::fsync(out) != 0) good = failed("flush", file);
    if (::close(out) != 0 && good) good = failed("close", file);
    return good;
}
}

static bool flush(const fs::path& what) {
    const int it = ::open(what.c_str(), O_RDONLY | O_CLOEXEC);
    if (it < 0) return false;
    const bool good = ::fsync(it) == 0;
    ::close(it);
    return good;
}

// A file is written under this name first. The name has the process id in it, because two programs may save at the same
// moment.
static fs::path beside(const fs::path& file) { return file.string() + "." + std::to_string(::getpid()) + ".new"; }

static bool set_aside(const std::string& name, const std::string& why) {
    constexpr int most = 20;
    fs::path copy;  // the first free name, or else the name of the oldest copy
    auto oldest = fs::file_time_type::max();
    std::error_code error;
    for (int number = 1; number <= most; ++number) {
        const fs::path one = place / (name + "." + why + (number > 1 ? std::to_string(number) : ""));
        const auto made = fs::last_write_time(one, error);
        const bool free = error == std::errc::no_such_file_or_directory;
        if (!free && (error || made >= oldest)) continue;
        copy = one;
        if (free) break;
        oldest = made;
    }
    next_call();
    if (!copy.empty() && fs::copy_file(place / name, beside(copy), fs::copy_options::overwrite_existing, error)) {
        if (!flush(beside(copy))) error = std::make_error_code(std::errc::io_error);
        next_call();
        if (!error) fs::rename(beside(copy), copy, error);
    }
    if (!error) return true;
    complain("cannot keep a copy of " + name + ": " + error.message());
    fs::remove(beside(copy), error);
    return false;
}

bool storage::write(const std::string& name, const Ini& ini, const Why& why) {
    const Ini old = read(name, ini.section);
    const fs::path target = behind_links(place / name), fresh = beside(target);
    if (old.state == Ini::barred) return failed("read", target);
    if (old.state == Ini::fine && old.unreadable.empty() && old.values == ini.values) return true;
    std::error_code error;
    if (old.state == Ini::missing) {
        // the new file would replace a device, such as /dev/null, for good
        if (fs::exists(target, error)) return failed("write", target, EEXIST);
        fs::create_directories(place, error);  // the player may have deleted the folder
    }
    std::string text = "[" + ini.section + "]\n";
    for (const auto& [key, value] : ini.values) text += key + "=" + decimal(std::isfinite(value) ? value : 0) + "\n";
    bool good = write_all(fresh, text);
    if (good && files::read(fresh) != text) good = failed("read back", fresh, EIO);
    if (good && old.state != Ini::missing) {
        const bool damaged = old.state == Ini::damaged || !old.unreadable.empty();
        const std::string reason = damaged ? "damaged" : why ? why(old) : "";
        good = reason.empty() || set_aside(name, reason);
    }
    next_call();
    if (good && ::rename(fresh.c_str(), target.c_str()) != 0) good = failed("replace", target);
    if (!good) {
        ::unlink(fresh.c_str());
        return false;
    }
    next_call();
    flush(target.parent_path());
    return true;
}
std::int64_t storage::stamp(const std::string& name) {
    std::error_code error;
    const auto time = fs::last_write_time(place / name, error);
    return error ? 0 : static_cast<std::int64_t>(time.time_since_epoch().count());
}
bool storage::erase(const std::string& name) {
    next_call();
    return ::unlink((place / name).c_str()) == 0 || errno == ENOENT;
}
