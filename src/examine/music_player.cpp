#include "examine/music_player.h"

#include <string>

#include "core/audio.h"
#include "core/controller.h"
#include "core/differ.h"
#include "core/flags.h"
#include "core/input.h"
#include "core/labels.h"
#include "painting/paint.h"
#include "runtime/world.h"
#include "scenes/list_terminal.h"

// All tracks of the music player. Some are there from the start; the heroine gets the others in packs from the disc
// jockey.
namespace {
using namespace flags;
struct Track {
    SoundName music;
    int pack;  // the flag of the disc jockey's pack with this track; 0: there from the start
    int chapter, title;

    bool open() const { return pack == 0 || flag(pack) == 1; }
};
// clang-format off
constexpr Track tracks[] = {
    {"mus_orbivane", 0, 1839, 8426}, {"mus_the_journey_begins", 0, 1839, 1845}, {"mus_vivizavaru", 0, 1839, 1846},
    {"mus_danger_zone", 0, 1839, 1847}, {"mus_battle_astral_duel", 0, 1839, 1848},
    {"mus_warriors_triumph", 0, 1839, 1849}, {"mus_le_mondra", 0, 1839, 1850}, {"mus_far_and_beyond", 0, 1839, 1851},
    {"mus_storage_area", 0, 1839, 8427}, {"mus_murk_slayer", 0, 1839, 1854}, {"mus_phase_world", 0, 1839, 1855},
    {"mus_phantom_realm", 0, 1839, 1856}, {"mus_hyper_zone", 0, 1839, 1857}, {"mus_battle_cosmic_clash", 0, 1839, 1858},
    {"mus_veltrix_space_station", first_music, 1840, 1859}, {"mus_general_saros", second_music, 1840, 1860},
    {"mus_battle_vs_general_saros", second_music, 1840, 1861}, {"mus_world_map", second_music, 1840, 3283},
    {"mus_oceanus", second_music, 1840, 3284}, {"mus_outbreak", second_music, 1840, 3285},
    {"mus_copernicus", second_music, 1840, 3286}, {"mus_vavor_squad", second_music, 1840, 3287},
    {"mus_battle_vs_murk_slayer", second_music, 1840, 3288}, {"mus_loot_area", third_music, 1841, 8429},
    {"mus_kepler_ranch", third_music, 1841, 8430}, {"mus_tycho", third_music, 1841, 8431},
    {"mus_wasteland_zone", third_music, 1841, 8432}, {"mus_latent_tavi", third_music, 1841, 8433},
    {"mus_military_base", third_music, 1841, 8434}, {"mus_battle_galactic_rush", third_music, 1841, 8435},
    {"mus_battle_vs_rozir", third_music, 1841, 8436}, {"mus_silica_rifts", fourth_music, 1842, 8437},
    {"mus_silica", fourth_music, 1842, 8438}, {"mus_heartfelt_calm", fourth_music, 1842, 8439},
    {"mus_mondral_snow", fourth_music, 1842, 8440}, {"mus_battle_vs_vavor_squad", fourth_music, 1842, 8441},
    {"mus_tavi_ruins", fourth_music, 1842, 8442}, {"mus_battle_vs_the_ancients", fourth_music, 1842, 8443},
    {"mus_revelation", fourth_music, 1842, 8444}, {"mus_nexus_lab", fifth_music, 1843, 8445},
    {"mus_mad_scientist", fifth_music, 1843, 8446}, {"mus_seize_the_future", fifth_music, 1843, 8447},
    {"mus_save_the_world", fifth_music, 1843, 8448}, {"mus_your_fate_awaits", fifth_music, 1843, 8449},
    {"mus_battle_vs_chaos_saros", fifth_music, 1843, 8450}, {"mus_battle_hyperspace_rumble", fifth_music, 1843, 8451},
    {"mus_credits", fifth_music, 1843, 8452},
};
// clang-format on
static_assert(all_differ(tracks, &Track::music, &Track::title));
const Track* track(int page, int row) {
    const auto at = static_cast<std::size_t>(tracks_a_page * (page - 1) + row - 1);
    return at < std::size(tracks) ? &tracks[at] : nullptr;
}
}
static SoundName chosen;
SoundName chosen_track() { return music_mode == MusicMode::scene && playing(chosen) ? chosen : SoundName(); }
void play_track(int page, int row) {
    const Track* it = track(page, row);
    if (!it || !it->open()) return;
    music_mode = MusicMode::scene;
    keep_playing(chosen = it->music);
}
void draw_tracks(Painter& paint, int page, int row) {
    constexpr int not_yet = 1844;
    constexpr Lettered page_picture{"spr_music_bot_bg", "spr_music_bot_bg_blank_jp"};
    const bool written = draw_lettered(paint, page_picture, 0, 0, 0);
    const double chapters = written ? 80 : 94;
    if (!info(written ? page_picture.blank : page_picture.english).own)
        paint.sprite("spr_sound_meter", (16 * controller->cursor_picture + controller->cursor_frames) / 6, 13, 140);
    paint.sprite("spr_BBS_selector", 0, 0, ListTerminal::below(row));
    ListTerminal::page_number(paint, page, pages_of_tracks);
    for (int i = 1; i <= tracks_a_page; ++i) {
        const Track* it = track(page, i);
        if (!it) continue;
        const double y = ListTerminal::line(i);
        label(paint, it->open() ? it->chapter : not_yet, chapters, y, 0xffffff, Side::centre);
        label(paint, it->open() ? it->title : not_yet, 214, y, 0xffffff, Side::centre);
    }
}

namespace {
struct MusicPlayer : ListTerminal {
    Pages greeting() const override { return "1838"; }
    int rows() const override { return tracks_a_page; }
    int pages() const override { return pages_of_tracks; }
    void browse() override {
        if (input.pressed(Button::x) && music_mode == MusicMode::scene) {
            silence();
            music_mode = MusicMode::room;
        }
    }
    void choose() override { play_track(page, row); }
    void draw_list(Painter& paint) const override { draw_tracks(paint, page, row); }
};
const Types types{row<MusicPlayer>("obj_music_player")};
}
