// Paints every sprite of the game's catalogue that has no picture of its own in content/sprites.
#include <algorithm>
#include <atomic>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <map>
#include <mutex>
#include <sstream>
#include <stdexcept>
#include <thread>

#include "../progress.h"
#include "lettered.h"
#include "panels.h"
#include "people.h"
#include "places.h"
#include "registry.h"
#include "runtime/files.h"

namespace fs = std::filesystem;

namespace {
constexpr const char* usage =
    "paint CONTENT_DIR OUT_DIR                      every sprite without a file of its own\n"
    "paint CONTENT_DIR OUT_DIR --only PATTERN...    these only\n"
    "paint CONTENT_DIR OUT_DIR --sheets [--frames N] [--scale N] [PATTERN...]   overviews by the file that draws\n";

std::uint64_t hash(std::string_view bytes, std::uint64_t h = 0xcbf29ce484222325u) {
    for (char c : bytes) h = (h ^ std::uint8_t(c)) * 0x100000001b3u;
    return h;
}

struct Row {
    Sprite sprite;
    std::string key;  // all that the picture depends on: if it changes, the sprite is painted again
};

// All sprites of the catalogue. Rows with an impossible size are left out, with a message.
std::vector<Row> read_catalogue() {
    const fs::path path = files::content() / "sprites/catalogue.tsv";
    std::vector<Row> rows;
    for (const auto& row : files::sprites()) {
        const Sprite s = catalogued(row);
        if (s.frames < 1 || s.frames > 1000 || s.width < 1 || s.height < 1 || s.width > 8192 || s.height > 8192 ||
            s.name.find('/') != std::string::npos) {
            std::cerr << path.string() << ": not a sprite: " << s.name << '\n';
            continue;
        }
        std::ostringstream key;
        if (s.name.starts_with("mug_")) key << identity(s.name) << ' ';
        key << s.name << ' ' << s.frames << ' ' << s.width << ' ' << s.height << ' ' << s.x << ' ' << s.y << ' '
            << int(s.gait);
        if (gait::shows_people(s.gait)) {
            const Person who = person(s.name);
            key << ' ' << int(who.rest) << ' ' << int(who.build) << ' ' << who.taller << ' ' << int(work_of(s.name));
        }
        rows.push_back({s, key.str()});
    }
    if (rows.empty()) throw std::runtime_error("no sprites in " + path.string());
    return rows;
}

// Draws one frame of a sprite. The drawing may be smaller than the sprite by a whole factor, such as 4 for portraits;
// if the sizes do not fit, this throws an error.
Drawn frame(const Sprite& sprite) {
    Drawn drawn = draw(sprite);
    const int times = drawn.picture.width ? sprite.width / drawn.picture.width : 0;
    if (!times || drawn.picture.width * times != sprite.width || drawn.picture.height * times != sprite.height)
        throw std::runtime_error(sprite.name + ": " + drawn.file + ".cpp drew " + std::to_string(drawn.picture.width) +
                                 " x " + std::to_string(drawn.picture.height) + " for a sprite of " +
                                 std::to_string(sprite.width) + " x " + std::to_string(sprite.height));
    return drawn;
}

int pictures_in(const Sprite& sprite) {
    return sprite.frames + gait::pictures(sprite.gait, sprite.frames) + gait::speaking(sprite.gait, sprite.frames) +
           gait::resting(sprite.gait) +
           (work_of(sprite.name) == Work::none ? 0 : gait::working(sprite.gait, sprite.frames));
}

std::string strip(const Sprite& sprite) {
    const int pictures = pictures_in(sprite);
    Picture all(sprite.width * pictures, sprite.height);
    for (int i = 0; i < pictures; ++i) {
        const Picture one = frame(sprite.picture(i)).picture;
        all.paste(enlarged(one, sprite.width / one.width), i * sprite.width, 0);
    }
    return png(all);
}

// Width and height of a PNG file; 0, 0 if it is no PNG file.
std::pair<int, int> size_of(const fs::path& path) {
    std::ifstream in(path, std::ios::binary);
    unsigned char head[24] = {};
    in.read(reinterpret_cast<char*>(head), sizeof head);
    if (!in || std::string_view(reinterpret_cast<char*>(head) + 1, 3) != "PNG") return {0, 0};
    const auto number = [&](int at) { return head[at] << 24 | head[at + 1] << 16 | head[at + 2] << 8 | head[at + 3]; };
    return {number(16), number(20)};
}

template <class Work>
void on_all_cores(std::size_t count, Work work) {
    std::atomic<std::size_t> next = 0;
    std::exception_ptr fault;
    std::mutex lock;
    std::vector<std::thread> threads;
    for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i)
        threads.emplace_back([&] {
            try {
                for (std::size_t k; (k = next++) < count;) work(k);
            } catch (...) {
                std::lock_guard guard(lock);
                fault = std::current_exception();
            }
        });
    for (auto& thread : threads) thread.join();
    if (fault) std::rethrow_exception(fault);
}

int paint(const std::vector<Row>& rows, const fs::path& content, const fs::path& out, std::uint64_t version, bool all) {
    fs::create_directories(out / "sprites");
    std::map<std::string, std::uint64_t> before, after;
    {
        std::ifstream in(out / "sprites" / "painted.txt");
        std::string name;
        for (std::uint64_t h; in >> name >> h;) before[name] = h;
    }
    if (!all) after = before;
    std::string texts;
    if (std::any_of(rows.begin(), rows.end(), [](const Row& row) { return lettered(row.sprite.name); }))
        for (const auto& [number, words] : files::texts("en")) texts += words;
    std::mutex lock;
    int painted = 0, faults = 0;
    Progress progress("Painting its pictures", double(rows.size()));
    on_all_cores(rows.size(), [&](std::size_t k) {
        progress.add(1);
        const Sprite& sprite = rows[k].sprite;
        const fs::path own = content / "sprites" / (sprite.name + ".png"),
                       made = out / "sprites" / (sprite.name + ".png");
        const auto tell = [&](const std::string& text) {
            std::lock_guard guard(lock);
            std::cerr << text << '\n';
        };
        const auto complain = [&](const std::string& text) {
            tell(text);
            std::lock_guard guard(lock);
            ++faults;
        };
        if (fs::exists(own)) {
            const auto [width, height] = size_of(own);
            // Only a warning: the game can use such a picture.
            const bool whole = width % sprite.width == 0 &&
                               gait::may_end(sprite.gait, sprite.frames, width / sprite.width - sprite.frames);
            if (!whole || height != sprite.height)
                tell(own.string() + ": is " + std::to_string(width) + " x " + std::to_string(height) +
                     ", the catalogue says " + std::to_string(sprite.frames) + " frames of " +
                     std::to_string(sprite.width) + " x " + std::to_string(sprite.height));
            std::error_code gone;
            fs::remove(made, gone);
            return;
        }
        const std::uint64_t wanted = hash(rows[k].key + (lettered(sprite.name) ? texts : ""), version);
        const auto known = before.find(sprite.name);
        const bool outdated = known == before.end() || known->second != wanted || !fs::exists(made);
        if (outdated) {
            try {
                if (!files::write(made, strip(sprite))) return complain("cannot write " + made.string());
            } catch (const std::exception& error) { return complain(error.what()); }
        }
        std::lock_guard guard(lock);
        painted += outdated;
        after[sprite.name] = wanted;
    });
    std::string list;
    for (const auto& [name, h] : after) list += name + ' ' + std::to_string(h) + '\n';
    if (!files::write(out / "sprites" / "painted.txt", list)) ++faults;
    std::cout << painted << " sprites painted, " << rows.size() - std::size_t(painted) << " as they were\n";
    return faults ? 1 : 0;
}

int paint_tile_sets(const fs::path& content, const fs::path& out, std::uint64_t version) {
    fs::create_directories(out / "tiles");
    std::vector<std::string> names = places();
    const auto plan = [&](const std::string& name) { return content / "tiles" / (name + ".tsx"); };
    for (const std::string& name : names) version = hash(files::read(plan(name)), version);
    std::erase_if(names, [&](auto& name) { return fs::exists(content / "tiles" / (name + ".png")); });
    const auto file = [&](const std::string& name) { return out / "tiles" / (name + ".png"); };
    const fs::path note = out / "tiles" / "painted.txt";
    const std::string now = std::to_string(version);
    if (files::read(note) == now &&
        std::all_of(names.begin(), names.end(), [&](auto& name) { return fs::exists(file(name)); }))
        return 0;
    std::atomic<int> faults = 0;
    on_all_cores(names.size(), [&](std::size_t k) {
        if (!files::write(file(names[k]), png(tile_set(names[k], moving_tiles(plan(names[k])))))) ++faults;
    });
    if (faults || !files::write(note, now)) {
        std::cerr << "cannot write to " << (out / "tiles").string() << '\n';
        return 1;
    }
    std::cout << names.size() << " tile sets painted\n";
    return 0;
}

void sheets(const std::vector<Row>& rows, const fs::path& out, int frames, int scale) {
    constexpr int page_width = 400, page_height = 420, gap = 6;
    std::vector<std::pair<std::string, Picture>> cells(rows.size());
    on_all_cores(rows.size(), [&](std::size_t k) {
        const Sprite& sprite = rows[k].sprite;
        const int shown = std::min(pictures_in(sprite), frames);
        Picture strip;
        std::string file;
        for (int i = 0; i < shown; ++i) {
            Drawn drawn = draw(sprite.picture(i));
            const Picture& p = drawn.picture;
            file = drawn.file;
            if (!strip.width)
                strip = Picture(std::min(page_width, p.width * shown), std::min(p.height, page_height - 20));
            strip.paste(p, i * p.width, 0);
        }
        std::string label = sprite.name.starts_with("spr_") ? sprite.name.substr(4) : sprite.name;
        const int room = std::max(strip.width, 58);
        Picture cell(room, strip.height + 16);
        cell.paste(strip, 0, 0);
        for (int line = 0; line < 2 && !label.empty(); ++line) {  // the name on two lines, if it is too long for one
            std::size_t letters = label.size();
            while (letters > 1 && Picture(1, 1).write(0, 0, label.substr(0, letters), steel3) > room) --letters;
            cell.write(0, strip.height + 2 + 7 * line, label.substr(0, letters), steel3);
            label.erase(0, letters);
        }
        cells[k] = {file, std::move(cell)};
    });
    std::map<std::string, std::vector<const Picture*>> drawn_in;
    for (const auto& [file, cell] : cells) drawn_in[file].push_back(&cell);
    fs::create_directories(out);
    for (const auto& entry : drawn_in) {
        int number = 1, x = gap, y = gap, high = 0;
        Picture page(page_width + 2 * gap, page_height, night4);
        const auto turn_page = [&] {
            Picture cut(page.width, std::min(page_height, y + high + gap), night4);
            cut.paste(page, 0, 0);
            // Shows see-through colours on the sheet: veil as a dark ground, glass as opaque.
            for (Colour& c : cut.pixels)
                if (rgba(c).alpha < 255) c = c > glass(teal5) ? night3 : Colour(opaque(c));
            const fs::path path = out / (entry.first + "-" + std::to_string(number++) + ".png");
            if (files::write(path, png(enlarged(cut, scale)))) std::cout << path.string() << '\n';
            page = Picture(page.width, page.height, night4);
            x = y = gap;
            high = 0;
        };
        for (const Picture* cell : entry.second) {
            if (x + cell->width > page_width + gap) {
                x = gap;
                y += high + 4;
                high = 0;
            }
            if (y + cell->height > page_height && y > gap) turn_page();
            page.paste(*cell, x, y);
            x += cell->width + gap;
            high = std::max(high, cell->height);
        }
        turn_page();
    }
}
}

int main(int count, char** words) try {
    std::vector<std::string> arguments(words + 1, words + count), patterns;
    if (arguments.size() < 2) {
        std::cerr << usage;
        return 2;
    }
    const fs::path content = arguments[0], out = arguments[1];
    files::look_in(content, out);
    bool overview = false;
    int frames = 1, scale = 4;
    for (std::size_t i = 2; i < arguments.size(); ++i) {
        const std::string& a = arguments[i];
        if (a == "--sheets")
            overview = true;
        else if (a == "--only")
            continue;
        else if ((a == "--frames" || a == "--scale") && i + 1 < arguments.size()) {
            (a == "--frames" ? frames : scale) = std::max(1, std::atoi(arguments[i + 1].c_str()));
            ++i;
        } else
            patterns.push_back(a);
    }
    std::vector<Row> rows = read_catalogue();
    if (!patterns.empty())
        std::erase_if(rows, [&](const Row& row) {
            return std::none_of(patterns.begin(), patterns.end(), [&](auto& p) { return fits(row.sprite.name, p); });
        });
    if (overview) {
        sheets(rows, out, frames, scale);
        return 0;
    }
    // The hash of this program's own file is its version: if any drawing changes, all sprites are painted.
    std::error_code none;
    const fs::path self = fs::read_symlink("/proc/self/exe", none);
    const std::uint64_t version = hash(files::read(none ? fs::path(words[0]) : self));
    return paint(rows, content, out, version, patterns.empty()) |
           (patterns.empty() ? paint_tile_sets(content, out, version) : 0);
} catch (const std::exception& error) {
    std::cerr << error.what() << '\n';
    return 1;
}
