#include "network/run.h"

#include "core/audio.h"
#include "core/effects.h"
#include "core/flags.h"
#include "core/input.h"
#include "core/labels.h"
#include "core/settings.h"
#include "core/step_order.h"
#include "core/watch.h"
#include "network/avatar.h"
#include "overworld/camera.h"
#include "painting/paint.h"
#include "runtime/world.h"

const The<NetworkRun> run = "obj_network_parallax";

namespace {
const Types types{row<NetworkRun>("obj_network_parallax", step_order::network_run)};
const Watches watches{{
    {"dive.lives", [](const std::string&) { return std::to_string(run ? run->lives : 0); }},
    {"dive.power", [](const std::string&) { return std::to_string(run ? run->power : 0); }},
    {"dive.playing", [](const std::string&) { return std::to_string(run && run->playing()); }},
}};
}

void NetworkRun::start() {
    const RunTime time = time_now();
    time.frames = time.minutes = time.seconds = time.rest = 0;
    depth = 12000;
    create("obj_network_nodes", 0, 0);
    const double entry = flag(flags::entry_point);
    if (level->number != network::relays || entry == 0) return;
    for (const int relay : {1, 3, 4, 2}) {  // the order in which Viriv reaches the relays
        if (relay == entry) break;
        // Relays before the entry count as switched on: Viriv could not be here if their doors were closed.
        switches[relay] = true;
    }
}
void NetworkRun::step() {
    if (viriv->here && !under_way_) open();
    if (under_way_ && lives > 0 && ending == Outcome::none) tick();
}
void NetworkRun::open() {
    constexpr int breath = 80, short_breath = 20;
    if (level->number == network::relays && flag(flags::warp_found) == 1 && frames_ == short_breath) return begin();
    if (frames_ < breath) {
        ++frames_;
        return;
    }
    if (!talking_) {
        sound("snd_network_dialogue_start");
        page_since_ = frames_run();
    }
    talking_ = true;
    // In this network Viriv is asked for the password, and looks up.
    if (level->number == network::password) avatar->frame = Avatar::up;
    if (!input.pressed(Button::a) && !input.pressed(Button::b)) return;
    sound("snd_network_dialogue_next");
    page_since_ = frames_run();
    if (++page_ == static_cast<int>(level->opening.size())) begin();
}
void NetworkRun::begin() {
    talking_ = false;
    under_way_ = true;
    grip = Grip::free;
}
void NetworkRun::tick() {
    const RunTime time = time_now();
    ++time.frames;
    if (++time.rest == 60) {
        time.rest = 0;
        ++time.seconds;
    }
    if (time.seconds < 60) return;
    if (time.minutes == 999)
        time.seconds = 59;
    else {
        ++time.minutes;
        time.seconds = 0;
    }
}
void NetworkRun::end(Outcome how) {
    if (ending != Outcome::none) return;
    ending = how;
    grip = Grip::held;
}
bool NetworkRun::switched(int number) const {
    return flag(flags::relays_back) > 0 ? switches[number] : flag(flags::first_relay + number - 1) == 1;
}

// ---- drawing

void NetworkRun::draw(Painter& paint) const {
    paint.sprite(look.backdrop, 0, view.x + view.width / 2, view.y + view.height / 2);
}

void NetworkRun::draw_screen(Painter& paint) const {
    if (intro_over()) draw_panel(paint);
    if (talking_) draw_words(paint, level->opening[page_], page_since_);
    if (!under_way_) return;
    const RunTime time = time_now();
    const bool in_english = settings.language == english;
    const auto piece = [&](const std::string& words, double x, double other_x) {
        label(paint, words, in_english ? x : other_x, 2, 0xffffff);
    };
    piece(two_digits(time.minutes), 287, 282);
    piece(":", 297, 294);
    piece(two_digits(time.seconds), 300, 298);
    piece(".", 310, 309);
    piece(std::to_string(tenths(time.rest)), 313, 313);
}

void NetworkRun::draw_words(Painter& paint, const Lines& page, std::uint64_t since) const {
    paint.sprite(look.text_box, 0, 160, 140);
    double y = 112;
    for (const int line : page) {
        label(paint, line, 25, y, 0xffffff);
        y += 9;
    }
    if (info(look.text_box).own) return;
    constexpr int speaks = 70, blinks = 150, grows = 8;
    const int frames = static_cast<int>(frames_run() - since);
    const Look in_its_colour{.tint = look.light};
    enum { listening = 4, closed = 7, glad, sorry };
    const double eye = frames < speaks                ? frames / 6 % 4
                       : ending == Outcome::cleared   ? glad
                       : ending == Outcome::failed    ? sorry
                       : frames % blinks > blinks - 8 ? closed
                                                      : listening;
    const std::span<const Sprite> things = shown_with(level->number, *page.begin());
    if (!things.empty()) {
        const double there = std::min(1.0, double(frames) / grows);
        paint.sprite("spr_network_shown", double(things.size()) - 1, 32, 96,
                     {.yscale = there, .alpha = there, .tint = look.light});
        double x = 32 + 14 + 4 + 15;
        for (const Sprite one : things) {
            const SpriteInfo& about = info(one);
            paint.sprite(one, frames / 10 % about.frames, x + about.x - about.width / 2.0,
                         51 + about.y - about.height / 2.0, {.alpha = 0.9 * there});
            x += 30;
        }
    }
    paint.sprite("spr_network_eye", eye, 26, 108, in_its_colour);
    constexpr int silence = 8;
    paint.sprite("spr_network_wave", frames < speaks ? frames / 3 % silence : silence, 25, 146, in_its_colour);
}

void NetworkRun::draw_panel(Painter& paint) const {
    constexpr int dive = 9674, viriv_s = 9886, power_s = 9729, wall_s = 10214;
    constexpr int shoot = 9730, aim = 9731, restart = 10218;
    // The x in px of the aiming button, which stands beside its label, for each language. In the network of Copernicus
    // the button has another x in Spanish.
    constexpr double lock_at[] = {83, 117, 86, 43}, lock_in_copernicus = 104;
    const int language = settings.language;
    const bool relays = level->number == network::relays, firewalls = level->number == network::firewalls;
    const bool aims = !firewalls && !touch_screen();
    bool written = false;
    const auto panel = [&] { written = draw_lettered(paint, look.panel, 0, 160, 90); };
    if (aims || firewalls) {
        panel();
    } else {  // a touch screen has no button for aiming: that part of the panel's bottom line is left out
        constexpr double foot = 164, half = 56, end = 137, rim = 6;
        paint.within({0, 0, 320, foot}, panel);
        paint.within({0, foot, half, 180}, panel);
        paint.within({end, foot, 320, 180}, panel);
        paint.part(look.panel.blank, 0, {end - rim, foot, end, 180}, half, foot);
    }
    paint.sprite(look.buttons, button_family(), 2, 167);
    if (firewalls)
        paint.sprite(look.buttons, button_family() + 3, 48, 167);
    else if (aims)
        paint.sprite(look.lock, button_family(),
                     relays && language == spanish ? lock_in_copernicus : in_language(lock_at), 167);
    if (firewalls) label(paint, std::to_string(ammunition), 296, 170);
    if (written) {
        if (firewalls) label(paint, wall_s, 269, 170, ink::white, Side::right);
        label(paint, dive, 316, 18, ink::white, Side::right);
        label(paint, viriv_s, 51, 14, ink::white, Side::right);
        label(paint, power_s, 154, 14, ink::white, Side::right);
        label(paint, shoot, 15, 170);
        if (firewalls || aims) label(paint, firewalls ? restart : aim, firewalls ? 61 : 58, 170);
    }
    if (relays) {
        constexpr int names[] = {10213, 10215, 10216, 10217};
        for (int i = 0; i < 4; ++i) {
            const double x = i < 2 ? 245 : 298, y = i % 2 ? 170 : 160;
            if (written) label(paint, names[i], x, y, ink::white, Side::right);
            if (switched(i + 1)) paint.sprite("spr_network_2_switch_check", 0, x + 2, y - 1);
        }
    }
    label(paint, std::to_string(lives), 91, 14, ink::white, Side::centre);
    label(paint, std::to_string(power), 165, 14, ink::white, Side::centre);
}

// ---- functions that doors, enemies and other things in a network call

void effect_before(const Instance& it, Sprite look, double x, double y) { effect(look, x, y, {.depth = it.depth - 1}); }
void effect_before(const Instance& it, Sprite look) { effect_before(it, look, it.x, it.y); }
void open_for(Instance& it, int cost) {
    if (it.rate != 0 || run->ammunition < cost) return;
    sound("snd_hit");
    effect_before(it, run->look.effect);
    run->ammunition -= cost;
    it.rate = 1;
}

bool hurt(const Instance& by, Sprite burst) {
    if (!run->playing() || viriv->hurt) return false;
    sound("snd_hurt2");
    effect_before(by, burst ? burst : run->look.effect);
    jolt(4);
    viriv->hurt = true;
    if (--run->lives <= 0) run->end(Outcome::failed);
    return true;
}
