#include "runtime/storage.h"

#define SI_NO_CONVERSION
#include <SimpleIni.h>
#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <chrono>
#include <cmath>
#include <cstring>

#include "runtime/files.h"
#include "runtime/log.h"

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

void storage::use(const fs::path& folder) {
    place = folder;
    std::error_code error;
    fs::create_directories(place, error);
    if (error) log("cannot make the folder " + place.string() + ": " + error.message());
    for (const fs::directory_entry& one : fs::directory_iterator(place, error)) {  // of a program that was cut short
        std::error_code gone;
        const auto age = fs::file_time_type::clock::now() - one.last_write_time(gone);
        if (one.path().extension() == ".new" && !gone && age > std::chrono::hours(1)) fs::remove(one.path(), gone);
    }
}
bool storage::exists(const std::string& name) {
    std::error_code error;
    return fs::is_regular_file(place / name, error);
}

Ini storage::read(const std::string& name, const std::string& section) {
    Ini ini;
    ini.section = section;
    ini.state = Ini::missing;
    if (!exists(name)) return ini;
    ini.state = Ini::damaged;
    std::error_code error;
    const auto size = fs::file_size(place / name, error);
    const std::string text = error || size > (4u << 20) ? std::string{} : files::read(place / name);
    CSimpleIniCaseA parsed(true, false, false);
    if (text.empty() || text.find('\0') != std::string::npos || parsed.LoadData(text) < 0) return ini;
    CSimpleIniCaseA::TNamesDepend keys;
    if (!parsed.GetAllKeys(section.c_str(), keys)) return ini;
    keys.sort(CSimpleIniCaseA::Entry::LoadOrder());
    ini.state = Ini::fine;
    for (const auto& key : keys) {
        std::string value = parsed.GetValue(section.c_str(), key.pItem, "");
        if (value.size() >= 2 && value.front() == '"' && value.back() == '"') value = value.substr(1, value.size() - 2);
        if (const double number = files::number(value, NAN); std::isfinite(number))
            ini.add(key.pItem, number);
        else
            ++ini.unreadable;
    }
    return ini;
}

namespace {
bool told(const char* what, const fs::path& file) {
    log(std::string("cannot ") + what + " " + file.string() + ": " + std::strerror(errno));
    return false;
}
void next_call() {
    if (storage::before_call) storage::before_call();
}
bool write_all(const fs::path& file, const std::string& text) {
    next_call();
    const int out = ::open(file.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644);
    if (out < 0) return told("write", file);
    bool good = true;
    for (std::size_t done = 0; good && done < text.size();) {
        next_call();
        const auto count = ::write(out, text.data() + done, text.size() - done);
        if (count < 0 && errno == EINTR) continue;
        good = count > 0 || told("write", file);
        if (good) done += static_cast<std::size_t>(count);
    }
    next_call();
    if (good && ::fsync(out) != 0) good = told("flush", file);
    if (::close(out) != 0 && good) good = told("close", file);
    return good;
}
}

bool storage::write(const std::string& name, const Ini& ini) {
    std::string text = "[" + ini.section + "]\n";
    for (const auto& [key, value] : ini.values)
        text += key + "=" + files::text(std::isfinite(value) ? value : 0) + "\n";
    std::error_code error;
    fs::create_directories(place, error);  // somebody may have deleted it
    // a name for each program: two may save at the same moment
    const fs::path target = place / name, beside = place / (name + "." + std::to_string(::getpid()) + ".new");
    bool good = write_all(beside, text);
    if (good && files::read(beside) != text) good = (errno = EIO, told("read back", beside));
    next_call();
    if (good && ::rename(beside.c_str(), target.c_str()) != 0) good = told("replace", target);
    if (!good) {
        ::unlink(beside.c_str());
        return false;
    }
    next_call();
    if (const int folder = ::open(place.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC); folder >= 0) {
        ::fsync(folder);
        ::close(folder);
    }
    return true;
}
bool storage::erase(const std::string& name) {
    next_call();
    return ::unlink((place / name).c_str()) == 0 || errno == ENOENT;
}
