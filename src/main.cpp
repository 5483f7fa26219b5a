#include <SDL.h>
#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <csignal>
#include <cstdlib>
#include <filesystem>
#include <iostream>
#include <thread>

#include "core/settings.h"
#include "driver/run_file.h"
#include "painting/frame.h"
#include "painting/paint.h"
#include "painting/pictures.h"
#include "run/game.h"
#include "runtime/log.h"
#include "runtime/random.h"
#include "runtime/sound.h"
#include "runtime/storage.h"
#include "runtime/window.h"
#include "runtime/world.h"

static int play_in_window() {
    using Clock = std::chrono::steady_clock;
    const auto started = Clock::now();
    std::string problem;
    const auto window = Window::open("Orbivane", problem);
    if (!window) {
        std::cerr << "Orbivane needs a display to play on: " << problem << ".\n";
        return 1;
    }
    std::signal(SIGHUP, SIG_IGN);  // whoever closes the terminal in which the game was started plays on
    system_language = language_of_system();
    storage::use(storage::of_player("orbivane"));
    rng.seed(static_cast<std::uint64_t>(started.time_since_epoch().count()));
    open_speaker();
    begin_game();
    // If the display goes away, its library calls exit().
    std::atexit([] {
        save_settings();
        std::_Exit(1);
    });
    wake_disk(first_pictures());

    constexpr auto frame = std::chrono::nanoseconds(1'000'000'000 / 60);
    Painter painter;
    bool full = false;
    for (auto next = started; window->events() && !quit_wanted();) {
        const auto now = Clock::now();
        // On a slow machine the game runs slower and never skips ahead. Only at the start, while the room is black, it
        // catches up on the time that opening the window took.
        next = std::max(next, now - (frames_run() < 30 ? 20 : 6) * frame);
        if (now < next) {
            std::this_thread::sleep_for(next - now);
            continue;
        }
        const bool seen = window->seen();  // the game stands still while its window cannot be seen, and is silent
        rest_speaker(!seen);
        if (!seen) {
            next = now + 6 * frame;
            continue;
        }
        for (; next <= now; next += frame) run_frame();
        if (full != full_screen_wanted()) window->full_screen(full = !full);
        draw_frame(painter);
        window->show(painter.pixels());
    }
    save_settings();  // the options page saves only when it is left, and may still be open
    clear_world();
    close_speaker();
    return 0;
}

// Whoever starts the game may have closed its output. The connection to the display would then get the free number, and
// the log would be written into it.
static void keep_output_apart() {
    int file = 0;
    while (file >= 0 && file <= STDERR_FILENO) file = ::open("/dev/null", O_RDWR);
    if (file >= 0) ::close(file);
}

int main(int count, char** words) {
    keep_output_apart();
    const bool plays = count == 1;
    std::filesystem::path folder = game_folder();
    std::error_code error;
    // From inside, the game finds its files even if somebody moves its folder meanwhile.
    if (plays) std::filesystem::current_path(folder, error);
    prepare_game(plays && !error ? "" : folder);
    if (count > 2 && std::string_view(words[1]) == "--run") {
        if (!tracing()) log_complaints_only();
        for (int i = 2; i < count; ++i) {
            const std::string problem = play_run_file(words[i]);
            std::cerr << (problem.empty() ? words[i] + std::string(": played to its end") : problem) << '\n';
            if (!problem.empty()) return 1;
        }
        return 0;
    }
    if (count > 1) {
        std::cerr << "usage: play [--run FILE...]\n";
        return 2;
    }
    // No exit(): if the sound server hangs, the speaker's thread may still use objects that exit() would destroy.
    std::_Exit(play_in_window());
}
