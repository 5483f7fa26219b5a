#include "painting/pictures.h"

#include <png.h>

#include <algorithm>
#include <array>
#include <chrono>
#include <cmath>
#include <condition_variable>
#include <deque>
#include <filesystem>
#include <functional>
#include <future>
#include <iterator>
#include <map>
#include <memory>
#include <mutex>
#include <system_error>
#include <thread>
#include <unordered_map>
#include <utility>
#include <vector>

#include "runtime/files.h"
#include "runtime/gestures.h"
#include "runtime/log.h"
#include "runtime/room.h"
#include "runtime/world.h"

namespace {
struct Image {
    pixman_image_t* it = nullptr;
    Image() = default;
    explicit Image(pixman_image_t* image) : it(image) {}
    Image(Image&& other) noexcept : it(std::exchange(other.it, nullptr)) {}
    Image& operator=(Image&& other) noexcept {
        std::swap(it, other.it);
        return *this;
    }
    ~Image() {
        if (it) pixman_image_unref(it);
    }
};
// What a PNG file shows. If it has at most 256 colours, each pixel is the number of one. Only the parts that somebody
// looks at get colours: most strips have many frames, of which few are seen.
struct Drawing {
    int width = 0, height = 0;
    std::unique_ptr<std::uint8_t[]> numbers = {};
    std::array<std::uint32_t, 256> colours{};
    Image coloured = {};  // of a file with more colours

    Image part(int left, int across, int down) const {
        if (coloured.it)
            return Image(pixman_image_create_bits(PIXMAN_a8r8g8b8, across, down,
                                                  pixman_image_get_data(coloured.it) + left, width * 4));
        // A new image is transparent, and memory that is never written takes up no RAM.
        Image part(pixman_image_create_bits(PIXMAN_a8r8g8b8, across, down, nullptr, 0));
        std::uint32_t* to = pixman_image_get_data(part.it);
        for (int y = 0; y < down; ++y, to += across)
            for (int x = 0; x < across; ++x)
                if (const std::uint32_t ink = colours[numbers[std::size_t(y) * width + left + x]]) to[x] = ink;
        return part;
    }
};
struct Strip {
    struct Picture {
        int left = 0;  // px: where it begins in the drawing
        Image it = {};
    };
    Drawing drawing;
    std::vector<Picture> pictures;  // all frames, then those of SpriteInfo::gait, if the file has them
    std::uint64_t used = 0;

    pixman_image_t* picture(const SpriteInfo& look, int which) {
        auto& [left, it] = pictures[which];
        if (!it.it)
            it = drawing.part(left, std::min(look.width, drawing.width - left), std::min(look.height, drawing.height));
        return it.it;
    }
};
std::unordered_map<std::uint32_t, Strip> strips;
std::unordered_map<std::uint64_t, Image> tinted;
std::unordered_map<std::string, Strip> sheets;
std::uint64_t clock_now = 0, last_entry = 0;  // number of calls of picture() so far, and when this room began

// A plain shape for a sprite whose picture does not exist yet. Its colour depends on its name.
Drawing stand_in(const std::string& name, int width, int height) {
    Drawing drawing{width, height};
    drawing.coloured = Image(pixman_image_create_bits(PIXMAN_a8r8g8b8, width, height, nullptr, 0));
    std::uint32_t* pixels = pixman_image_get_data(drawing.coloured.it);
    const std::uint32_t hash = name_hash(name), colour = 0xff404040 | ((hash & 0x7f7f7f) + 0x202020);
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            const int edge = std::min({x, y, width - 1 - x, height - 1 - y});
            const int corner = std::min(x, width - 1 - x) + std::min(y, height - 1 - y);
            if (corner >= 2) pixels[y * width + x] = edge == 0 || corner == 2 ? 0xff07060f : colour;
        }
    return drawing;
}

constexpr std::uint32_t premultiplied(std::uint32_t pixel) {
    const std::uint32_t opacity = pixel >> 24;
    const auto part = [&](int shift) {
        const std::uint32_t product = (pixel >> shift & 255) * opacity + 128;
        return ((product + (product >> 8)) >> 8) << shift;
    };
    return opacity << 24 | part(16) | part(8) | part(0);
}
Drawing read_png(const std::string& file) {  // without size if the file is damaged
    constexpr std::uint64_t most = 1 << 25;  // px; a damaged file may name any size
    const std::string bytes = files::read(file);
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(&png, bytes.data(), bytes.size())) return {};
    png.flags |= PNG_IMAGE_FLAG_16BIT_sRGB;  // otherwise the library takes the colours of such files for linear
    const std::uint64_t count = std::uint64_t{png.width} * png.height;
    if (count > most) {
        png_image_free(&png);
        return {};
    }
    Drawing drawing{static_cast<int>(png.width), static_cast<int>(png.height)};
    if (png.format & PNG_FORMAT_FLAG_COLORMAP) {
        png.format = PNG_FORMAT_BGRA_COLORMAP;
        drawing.numbers = std::make_unique_for_overwrite<std::uint8_t[]>(count);
        if (!png_image_finish_read(&png, nullptr, drawing.numbers.get(), 0, drawing.colours.data())) return {};
        std::ranges::transform(drawing.colours, drawing.colours.begin(), premultiplied);
    } else {
        png.format = PNG_FORMAT_BGRA;
        drawing.coloured =
            Image(pixman_image_create_bits_no_clear(PIXMAN_a8r8g8b8, drawing.width, drawing.height, nullptr, 0));
        std::uint32_t* const pixels = pixman_image_get_data(drawing.coloured.it);
        if (!png_image_finish_read(&png, nullptr, pixels, 0, nullptr)) return {};
        std::transform(pixels, pixels + count, pixels, premultiplied);
    }
    return drawing;
}
Drawing read_drawing(const std::string& name) {
    const auto file = files::find(name);
    Drawing drawing = file.empty() ? Drawing{} : read_png(file.string());
    if (!drawing.width)
        complain_once(file.empty() ? "no picture " + name : "cannot read " + file.string() + ": it is no whole PNG");
    return drawing;
}
Strip read_strip(Sprite sprite) {
    const SpriteInfo& look = info(sprite);
    const std::string name = "sprites/" + sprite.text() + ".png";
    Strip strip;
    if (sprite.index())
        strip.drawing = read_drawing(name);  // otherwise the catalogue lacks the sprite, and the log says so already
    const bool painted = strip.drawing.width > 0;
    if (!painted) strip.drawing = stand_in(sprite.text(), look.width, look.height);
    const int width = strip.drawing.width, height = strip.drawing.height;
    int more = width / look.width - look.painted;
    if (!gait::may_end(look.gait, look.painted, more)) more = 0;
    if (painted && (width != look.width * (look.painted + more) || height != look.height))
        complain_once(name + " is " + std::to_string(width) + " x " + std::to_string(height) + " instead of " +
                      std::to_string(look.width * look.painted) + " x " + std::to_string(look.height) +
                      ", as its row of catalogue.tsv says");
    const auto add = [&](int place) {
        strip.pictures.push_back({std::min(place * look.width, std::max(0, width - look.width))});
    };
    // If the game counts to more frames than are painted, the last one is repeated, also with each face of an enemy.
    const int again = gait::shows_people(look.gait) ? 0 : more / look.painted;
    for (int round = 0; round <= again; ++round)
        for (int i = 0; i < look.frames; ++i) add(round * look.painted + std::min(i, look.painted - 1));
    for (int i = again * look.painted; i < more; ++i) add(look.painted + i);
    strip.picture(look, 0);  // the first one is seen nearly always
    return strip;
}
Strip read_sheet(const std::string& name) {
    Strip sheet;
    if (!name.empty()) sheet.drawing = read_drawing("tiles/" + name);
    const Drawing& whole = sheet.drawing;
    sheet.pictures.push_back({0, whole.width ? whole.part(0, whole.width, whole.height) : Image()});
    return sheet;
}

// Reads pictures that will be painted soon. Its threads end when there is nothing left to read.
class Reader {
  public:
    using Job = std::function<Strip()>;
    using Read = std::unique_ptr<Strip>;

    void want(const std::string& name, Job job) {
        const std::lock_guard lock(door_);
        if (!pages_.try_emplace(name).second) return;
        waiting_.emplace_back(name, std::move(job));
        if (reading_ == most) return;
        std::erase_if(threads_,
                      [](auto& one) { return one.wait_for(std::chrono::seconds(0)) == std::future_status::ready; });
        ++reading_;
        try {
            threads_.push_back(std::async(std::launch::async, [this] { read(); }));
        } catch (const std::system_error&) {  // no more threads: whoever paints the picture reads it then
            --reading_;
        }
    }
    // Returns the picture if a thread has read it, and waits for a thread that is reading it. None if no thread has
    // begun.
    Read take(const std::string& name) {
        std::unique_lock lock(door_);
        const auto at = pages_.find(name);
        if (at == pages_.end()) return {};
        done_.wait(lock, [&] { return !at->second.begun || at->second.strip; });
        Read strip = std::move(at->second.strip);
        pages_.erase(at);
        std::erase_if(waiting_, [&](const auto& one) { return one.first == name; });
        return strip;
    }
    void forget() {  // drops pictures that were read before the last call and never painted
        const std::lock_guard lock(door_);
        for (auto at = pages_.begin(); at != pages_.end();)
            at = std::exchange(at->second.old, true) && at->second.strip ? pages_.erase(at) : std::next(at);
    }
    void wake_disk(std::vector<Sprite> pictures) {
        std::ranges::copy(Sprite::all(), std::back_inserter(pictures));
        const auto read_all = [pictures = std::move(pictures)](const std::stop_token& enough) {
            std::vector<std::filesystem::path> all{files::content() / "texts", files::made() / "tiles"};
            for (std::size_t i = 0; i < all.size(); ++i) {
                if (enough.stop_requested()) return;
                files::read(all[i]);
                std::ranges::copy(files::inside(all[i]), std::back_inserter(all));
            }
            for (const Sprite one : pictures) {
                if (enough.stop_requested()) return;
                files::read(files::find("sprites/" + one.text() + ".png"));
            }
        };
        try {
            disk_ = std::jthread(read_all);
        } catch (const std::system_error&) {}  // no more threads: the disk wakes when the first picture is needed
    }
    void stop() {
        disk_ = {};
        {
            const std::lock_guard lock(door_);
            waiting_.clear();
        }
        threads_.clear();  // waits until the threads have ended
        pages_.clear();
    }

  private:
    static constexpr int most = 3;
    struct Page {
        bool begun = false, old = false;
        Read strip = {};
    };
    void read() {
        std::unique_lock lock(door_);
        while (!waiting_.empty()) {
            const auto [name, job] = std::move(waiting_.front());
            waiting_.pop_front();
            Page& page = pages_[name];  // stays valid while other threads change the map
            page.begun = true;
            lock.unlock();
            Read strip = std::make_unique<Strip>(job());
            lock.lock();
            page.strip = std::move(strip);
            done_.notify_all();
        }
        --reading_;
    }
    std::mutex door_;
    std::condition_variable done_;
    std::map<std::string, Page> pages_;
    std::deque<std::pair<std::string, Job>> waiting_;
    std::vector<std::future<void>> threads_;
    int reading_ = 0;
    std::jthread disk_;
};
Reader reader;

Image tint_copy(pixman_image_t* from, std::uint32_t tint) {
    const int width = pixman_image_get_width(from), height = pixman_image_get_height(from);
    Image copy(pixman_image_create_bits(PIXMAN_a8r8g8b8, width, height, nullptr, 0));
    const std::uint32_t red = tint & 255, green = tint >> 8 & 255, blue = tint >> 16 & 255;
    const auto times = [](std::uint32_t a, std::uint32_t b) { return (a * b + 127) / 255; };
    const bool flat = tint & 0x1000000;  // only the shape of the picture, in the colour `tint`
    // A pure colour dyes the picture: a blue shark turns red, not black.
    const auto [least, most] = std::minmax({red, green, blue});
    const std::uint32_t dye = flat ? 255 : 2 * least < most ? (most - 2 * least) * 255 / most : 0;
    for (int y = 0; y < height; ++y) {
        const std::uint32_t* source = pixman_image_get_data(from) + y * pixman_image_get_stride(from) / 4;
        std::uint32_t* target = pixman_image_get_data(copy.it) + y * width;
        for (int x = 0; x < width; ++x) {
            const std::uint32_t p = source[x], a = p >> 24, r = p >> 16 & 255, g = p >> 8 & 255, b = p & 255;
            const std::uint32_t bright = flat ? a : (2 * r + 5 * g + b) / 8;
            const auto dyed = [&](std::uint32_t part) { return part + times(std::max(bright, part) - part, dye); };
            target[x] = a << 24 | times(dyed(r), red) << 16 | times(dyed(g), green) << 8 | times(dyed(b), blue);
        }
    }
    return copy;
}
}

pixman_image_t* load_png(const std::string& file) {
    Drawing drawing = read_png(file);
    if (!drawing.width) return nullptr;
    Image whole = drawing.coloured.it ? std::move(drawing.coloured) : drawing.part(0, drawing.width, drawing.height);
    return std::exchange(whole.it, nullptr);
}
bool save_png(const std::string& file, pixman_image_t* image) {
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    png.width = static_cast<png_uint_32>(pixman_image_get_width(image));
    png.height = static_cast<png_uint_32>(pixman_image_get_height(image));
    png.format = PNG_FORMAT_RGB;
    const std::uint32_t* from = pixman_image_get_data(image);
    std::vector<std::uint8_t> parts;
    parts.reserve(std::size_t(png.width) * png.height * 3);
    for (std::size_t i = 0; i < std::size_t(png.width) * png.height; ++i)
        for (const int shift : {16, 8, 0}) parts.push_back(static_cast<std::uint8_t>(from[i] >> shift));
    return png_image_write_to_file(&png, file.c_str(), 0, parts.data(), 0, nullptr) != 0;
}

static Strip& strip_of(Sprite sprite) {
    auto at = strips.find(sprite.hash);
    if (at == strips.end()) {
        auto read = reader.take(sprite.text());
        at = strips.emplace(sprite.hash, read ? std::move(*read) : read_strip(sprite)).first;
    }
    at->second.used = ++clock_now;
    return at->second;
}
bool has_picture(Sprite sprite, int finer) {
    return info(sprite).frames + finer < static_cast<int>(strip_of(sprite).pictures.size());
}
pixman_image_t* picture(Sprite sprite, double at_frame, std::uint32_t tint, int finer) {
    Strip& strip = strip_of(sprite);
    const SpriteInfo& look = info(sprite);
    const int count = look.frames, last = static_cast<int>(strip.pictures.size()) - 1;
    if (finer >= gait::pictures(look.gait, count) && count + finer > last)
        finer = gait::silent(look.gait, count, finer);
    const double place = std::fmod(std::fmod(std::clamp(at_frame, -1e8, 1e8), count) + count, count);
    const int frame = finer >= 0 && count + finer <= last ? count + finer : static_cast<int>(place);
    pixman_image_t* plain = strip.picture(look, frame);
    if (tint == 0xffffff) return plain;
    if (tinted.size() > 2000) tinted.clear();
    const std::uint64_t key = std::uint64_t(sprite.index()) << 48 | std::uint64_t(frame & 0xffff) << 32 | tint;
    auto& copy = tinted[key];
    if (!copy.it) copy = tint_copy(plain, tint);
    return copy.it;
}
pixman_image_t* tile_sheet(const std::string& name) {
    const auto [at, fresh] = sheets.try_emplace(name);
    if (fresh) {
        auto read = reader.take(name);
        at->second = read ? std::move(*read) : read_sheet(name);
    }
    at->second.used = clock_now;
    return at->second.pictures[0].it.it;
}
// An animated tile has several pictures, and each cell begins with them at another time, so that they do not all change
// at once.
int picture_of(const Tile& tile, int cell) {
    if (!tile.set) return 0;
    const auto moves = tile.set->moving.find(tile.index);
    if (moves == tile.set->moving.end()) return tile.index;
    int round = 0;
    for (const auto& step : moves->second) round += step.frames;
    int now = static_cast<int>((frames_run() + std::uint64_t(cell) * 89) % std::uint64_t(round));
    auto step = moves->second.begin();
    while (now >= step->frames) now -= step++->frames;
    return step->tile;
}

static bool watched = false;  // true if a frame has been painted in this room
void somebody_looks() { watched = true; }
static bool keep(auto& all, const auto& key) {  // true if this picture is in memory already; it then counts as used
    const auto at = all.find(key);
    if (at == all.end()) return false;
    at->second.used = clock_now;
    return true;
}
void read_ahead(const Map& room) {
    if (!watched) return;
    for (const TileSet& one : room.sets)
        if (!keep(sheets, one.picture)) reader.want(one.picture, [name = one.picture] { return read_sheet(name); });
    for (const Sprite one : pictures_of(room))
        if (one && !keep(strips, one.hash)) reader.want(one.text(), [one] { return read_strip(one); });
}
void wake_disk(std::vector<Sprite> first) { reader.wake_disk(std::move(first)); }
void stop_reading() { reader.stop(); }
void forget_pictures() {
    const auto old = [since = last_entry](const auto& entry) { return entry.second.used < since; };
    std::erase_if(strips, old);
    std::erase_if(sheets, old);
    reader.forget();
    last_entry = clock_now;
    watched = false;
    tinted.clear();
}
