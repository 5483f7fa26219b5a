#include "driver/driver.h"

#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <sstream>
#include <stdexcept>

#include "core/chapters.h"
#include "core/condition.h"
#include "core/controller.h"
#include "core/settings.h"
#include "core/state.h"
#include "core/watch.h"
#include "dialogue/text_box.h"
#include "driver/laws.h"
#include "driver/player.h"
#include "menus/start.h"
#include "overworld/camera.h"
#include "overworld/warp.h"
#include "painting/frame.h"
#include "painting/paint.h"
#include "painting/pictures.h"
#include "run/game.h"
#include "runtime/device.h"
#include "runtime/numbers.h"
#include "runtime/random.h"
#include "runtime/storage.h"
#include "runtime/world.h"
#include "save/slots.h"

namespace fs = std::filesystem;

static constexpr const char* saved = "savedata.sav";
static Driver* driving = nullptr;

Driver::Driver(std::uint64_t seed) : seed_(seed) {
    std::string pattern = (fs::temp_directory_path() / "orbivane-run-XXXXXX").string();
    if (!::mkdtemp(pattern.data())) throw std::runtime_error("cannot make a folder for this run");
    folder_ = pattern;
    storage::use(folder_);
    const char* const spoken = std::getenv("SPEAKS");  // en, es, pt or ja
    system_language = spoken ? spoken : "en";
    rng.seed(seed);
    begin_game();
    ::hold(0);
    begin_laws();
    driving = this;
}
Driver::~Driver() {
    if (driving == this) driving = nullptr;
    clear_world();
    std::error_code error;
    fs::remove_all(folder_, error);
}

// If the environment variable FILM names a folder, a picture of each page that somebody says is saved there, once it is
// written and everybody has arrived. With MOTION="6 story 11-12" a picture is saved every 6 frames instead, while the
// condition "story 11-12" holds.
static const char* const film_folder = std::getenv("FILM");
static void film(Driver& game) {
    static int number = 100000;
    const std::string said = text_box ? ' ' + std::to_string(text_box->pages[text_box->page].text) : "",
                      name = std::to_string(++number).substr(1) + ' ' + room().text() + ' ' + game.get("story") + said;
    if (!game.shot(film_folder + ("/" + name) + ".png")) throw std::runtime_error("no picture can be put there");
}
static void film_motion(Driver& game) {
    static const char* const motion = std::getenv("MOTION");
    static int frames = 0;
    if (!film_folder || !motion) return;
    char* condition = nullptr;
    const long every = std::max(std::strtol(motion, &condition, 10), 1L);
    if (++frames % every == 0 && condition_holds(condition)) film(game);
}
static void film_page(Driver& game) {
    if (!film_folder || std::getenv("MOTION")) return;
    const auto dice = rng;  // set back below, so that fights go the same with and without pictures
    constexpr int enough = 200, arrival = 12;
    for (int i = 0; i < enough && text_box && !text_box->complete(); ++i) game.frames(1);
    game.frames(arrival);
    rng = dice;
    if (text_box) film(game);
}

std::function<void()> after_each_frame;
void play_frame() {
    note_laws();
    run_frame();
    watch_laws();
    if (driving) film_motion(*driving);
    if (after_each_frame) after_each_frame();
}
void Driver::frames(int count) {
    for (int i = 0; i < count; ++i) play_frame();
}

static void set_key(const std::string& name, bool down) {
    static constexpr const char* buttons[] = {"RIGHT", "LEFT", "DOWN", "UP", "A", "B", "X", "Y", "LT", "RT"};
    if (const auto at = std::ranges::find(buttons, name); at != std::end(buttons))
        return put(static_cast<Button>(at - buttons), down);
    const int code = device::key_named(name);
    if (code == 0) throw std::invalid_argument("no such key: " + name);
    device::key(code, down);
}
void Driver::press(const std::string& key, int held) {
    set_key(key, true);
    frames(held);
    set_key(key, false);
    frames(1);
}
void Driver::hold(const std::string& key) { set_key(key, true); }
void Driver::release(const std::string& key) { set_key(key, false); }
bool Driver::until(const std::string& name, const std::string& value, int most) {
    for (int i = 0; get(name) != value; ++i) {
        if (i >= most) return false;
        frames(1);
    }
    return true;
}

bool Driver::is_free() const { return game.mode == Mode::free; }
bool Driver::until_free(int most) {
    for (int i = 0; !is_free(); ++i) {
        if (i >= most) return false;
        frames(1);
    }
    return true;
}
void Driver::room(const std::string& name, double x, double y) {
    const RoomName there = RoomName::find(name);
    if (!there) throw std::invalid_argument("no such room: " + name);
    if (!exists("obj_control")) {
        enter_now("rm_splash");  // this room creates the instance that plays the music
        start_game(0);
        game.story = story::up_and_about;
        for (const auto& [value, as] : std::exchange(set_early_, {})) set(value, as);
    }
    constexpr The<> heroine = "obj_char_player";
    camera->follow(heroine.kind);
    heroine->x = heroine->previous_x = camera->x = x;
    heroine->y = heroine->previous_y = camera->y = y;
    enter_now(there);
    gather_party();
    game.mode = Mode::free;
    look_anew();
}
void Driver::keep(const std::string& file) const {
    if (game.mode != Mode::free) throw std::runtime_error("nobody can save here and now");
    if (!save_game(1)) throw std::runtime_error("the game could not be saved");
    fs::copy_file(fs::path(folder_) / saved, file, fs::copy_options::overwrite_existing);
}
void Driver::resume(const std::string& file) {
    if (!fs::exists(file)) throw std::runtime_error("there is no saved game " + file);
    fs::copy_file(file, fs::path(folder_) / saved, fs::copy_options::overwrite_existing);
    if (look_at(1).state != Slot::used) throw std::runtime_error(file + " is no saved game");
    clear_world();
    begin_game();
    begin_laws();
    enter_now("rm_splash");  // this room creates the instance that plays the music
    start_game(1);
    frames(2);
    until_free(300);
}
void Driver::set(const std::string& name, const std::string& value) {
    if (!write_state(name, value))
        throw std::invalid_argument("nothing to set: " + name + "; there is" + state_names());
    if (!exists("obj_control")) set_early_.emplace_back(name, value);
    look_anew();
}
std::string Driver::get(const std::string& name) const {
    std::string value;
    if (!read_state(name, value)) throw std::invalid_argument("no such state: " + name + "; there is" + state_names());
    return value;
}
double Driver::number(const std::string& name) const { return files::number(get(name)); }

std::string Driver::talk(const std::string& choices) {
    std::istringstream answers(choices);
    for (int i = 0; text_box; ++i) {
        if (i > 2000) throw std::runtime_error("this talk never ends");
        film_page(*this);
        if (!text_box) break;
        int answer = 0;
        if (text_box->asks() && answers >> answer)
            for (int tries = 0; tries < 3 && text_box->option != answer - 1; ++tries) press("DOWN");
        press("A");
    }
    std::string left;
    std::getline(answers, left);
    return left;
}
std::uint64_t Driver::hash() const {
    std::uint64_t hash = world_hash();
    const auto mix = [&](double value) {
        hash = (hash ^ static_cast<std::uint64_t>(static_cast<std::int64_t>(value * 16))) * 1099511628211ULL;
    };
    for (const double value : game.flag) mix(value);
    for (const double value : game.pickup) mix(value);
    for (const double value :
         {double(game.story), double(game.bytes), game.party[her].hp, game.party[him].hp, double(game.mode)})
        mix(value);
    return hash;
}
bool Driver::shot(const std::string& file) {
    if (!painter_) painter_ = std::make_unique<Painter>();
    draw_frame(*painter_);
    return save_png(file, painter_->image());
}
