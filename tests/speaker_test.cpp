#include "runtime/speaker.h"

#define AL_ALEXT_PROTOTYPES
#define AL_DISABLE_NOEXCEPT
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <dlfcn.h>

#include <mutex>
#include <thread>

#include "core/settings.h"
#include "runtime/files.h"
#include "runtime/log.h"
#include "runtime/recordings.h"
#include "runtime/sound.h"
#include "support.h"

using namespace std::chrono_literals;

namespace {
// A sound device that a test can plug in and out. Time passes on it only while the test calls listen().
struct Socket {
    std::mutex mutex;
    bool used = false, plugged = false;
    ALCdevice* device = nullptr;
    int steepest = 0;  // the largest step between two samples in the last call of listen()
    short last = 0;

    void plug(bool in) {
        const std::lock_guard lock(mutex);
        used = true;
        plugged = in;
    }
    int listen(int frames) {  // plays so many samples and returns the loudest
        const std::lock_guard lock(mutex);
        std::vector<short> samples(2 * static_cast<std::size_t>(frames));
        if (plugged && device) alcRenderSamplesSOFT(device, samples.data(), frames);
        steepest = 0;
        for (std::size_t i = 0; i < samples.size(); i += 2) {
            steepest = std::max(steepest, std::abs(samples[i] - last));
            last = samples[i];
        }
        return *std::ranges::max_element(samples);
    }
    void pull() {  // unplugs the device and waits until the speaker has noticed
        plug(false);
        wait_until_closed();
    }
    void wait_until_closed() {
        for (bool closed = false; !closed; std::this_thread::sleep_for(10ms)) {
            const std::lock_guard lock(mutex);
            closed = !device;
        }
    }
    int first_heard() {
        for (int i = 0; i < 500; ++i, std::this_thread::sleep_for(10ms))
            if (listen(100) > 100) return listen(400);
        return 0;
    }
} out;
template <class F>
F* real(F*, const char* name) {
    return reinterpret_cast<F*>(::dlsym(RTLD_NEXT, name));
}
}

// These functions replace those of OpenAL, so that the speaker opens the test's device.
extern "C" {
ALCdevice* alcOpenDevice(const ALCchar* name) {
    const std::lock_guard lock(out.mutex);
    if (!out.used) return real(alcOpenDevice, "alcOpenDevice")(name);
    return out.plugged ? alcLoopbackOpenDeviceSOFT(nullptr) : nullptr;
}
ALCcontext* alcCreateContext(ALCdevice* device, const ALCint* attributes) {
    constexpr ALCint format[] = {
        ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT, ALC_SHORT_SOFT, ALC_FREQUENCY, 8000, 0};
    const std::lock_guard lock(out.mutex);
    const auto context = real(alcCreateContext, "alcCreateContext")(device, out.used ? format : attributes);
    if (out.used) out.device = device;
    return context;
}
void alcGetIntegerv(ALCdevice* device, ALCenum what, ALCsizei count, ALCint* values) {
    const std::lock_guard lock(out.mutex);
    real(alcGetIntegerv, "alcGetIntegerv")(device, what, count, values);
    if (out.used && what == ALC_CONNECTED) *values = out.plugged;
}
ALCboolean alcCloseDevice(ALCdevice* device) {
    const std::lock_guard lock(out.mutex);
    if (device == out.device) out.device = nullptr;
    return real(alcCloseDevice, "alcCloseDevice")(device);
}
}

namespace {
// A content folder with a catalogue of two sounds. put() adds recordings for them.
struct Recordings : ::testing::Test {
    Stage stage;
    Recordings() {
        catalogue("\n");
        ::setenv("ALSOFT_DRIVERS", "null", 1);  // uses no real sound card
    }
    ~Recordings() override {
        out.used = false;
        files::look_in(game_folder() / "content", game_folder() / "made");
        load_sounds();
    }
    void catalogue(const std::string& track) const {
        std::filesystem::create_directories(stage.storage() / "sounds");
        files::write(stage.storage() / "sounds/catalogue.tsv",
                     "name\nsnd_confirm\teffect\t0.1\nFCS1_001_Start1\tvoice\t9\nmus_tycho\tmusic\t" + track);
    }
    template <class F>
    std::filesystem::path put(const std::string& name, int kind, double seconds, F&& wave) const {
        constexpr int rate = 8000;
        SF_INFO format{.frames = 0, .samplerate = rate, .channels = 1, .format = kind, .sections = 0, .seekable = 0};
        const std::filesystem::path file = stage.storage() / "sounds" / name;
        const std::unique_ptr<SNDFILE, CloseSoundFile> to(sf_open(file.c_str(), SFM_WRITE, &format));
        EXPECT_TRUE(to) << name;
        std::vector<float> samples;
        for (int i = 0; i < seconds * rate; ++i) samples.push_back(static_cast<float>(wave(i)));
        if (to) sf_write_float(to.get(), samples.data(), std::ssize(samples));
        return file;
    }
    void load() const {
        files::look_in(stage.storage(), "nowhere");
        load_sounds();
    }
};
constexpr int wav = SF_FORMAT_WAV | SF_FORMAT_PCM_16;
constexpr SoundName track = "mus_tycho", effect = "snd_confirm";
}

TEST_F(Recordings, GoOnWhereTheyWereWheneverThereIsAnOutput) {
    // a track that grows louder, so that its loudness tells which part of it is played
    put("mus_tycho.wav", wav, 30, [](int i) { return 0.06 + i / 655360.0; });
    put("snd_confirm.wav", wav, 1, [](int) { return 0.9; });
    load();
    out.plug(false);
    Speaker speaker;
    speaker.tell({.what = Speaker::Order::start, .id = 1, .sound = track, .loops = true, .volume = 0.5});
    speaker.tell({.what = Speaker::Order::start, .id = 2, .sound = effect});
    std::this_thread::sleep_for(1100ms);
    out.plug(true);
    const int start = out.first_heard();
    EXPECT_GT(start, 500);
    EXPECT_LT(start, 2500) << "the effect was over long ago";
    int level = start;
    for (const double change : {1.0, 0.5}) {
        const double louder = start * 1.5 * change;  // some seconds later; a busy machine needs longer for them
        for (int i = 0; i < 4 || (i < 100 && level <= louder); ++i, std::this_thread::sleep_for(120ms))
            level = out.listen(8000);
        EXPECT_GT(level, louder);
        out.pull();
        speaker.tell({.what = Speaker::Order::gain, .id = 1, .volume = 0.5 * change});
        out.plug(true);
        EXPECT_NEAR(out.first_heard(), level * change, level * 0.05);
    }
}

TEST_F(Recordings, WaitWhileTheSpeakerRests) {
    put("mus_tycho.wav", wav, 30, [](int i) { return 0.06 + i / 655360.0; });
    load();
    out.plug(true);
    open_speaker();
    for (const bool loop : {true, false}) {  // the music of the credits is played once
        play(track, {.loop = loop});
        const int level = out.first_heard();
        rest_speaker(true);
        out.wait_until_closed();
        std::this_thread::sleep_for(1100ms);  // it looks for a device once a second
        EXPECT_EQ(out.listen(800), 0);
        rest_speaker(false);
        EXPECT_NEAR(out.first_heard(), level, level * 0.05);
        forget_sounds();
        for (int i = 0; i < 1000 && out.listen(800) > 5; ++i) std::this_thread::sleep_for(10ms);
    }
    close_speaker();
}

TEST_F(Recordings, WhatTheGameCountsAsSilentIsSilent) {
    put("mus_tycho.wav", wav, 30, [](int) { return 0.5; });
    load();
    out.plug(true);
    open_speaker();
    struct Case {
        const char* name;
        void (*end)();
    };
    constexpr Case cases[] = {{"silence", silence},
                              {"stop", [] { stop(track); }},
                              {"gain", [] { set_gain(track, 0); }},
                              {"gain of all", [] { set_gain(SoundGroup::music, 0); }},
                              {"gain of the music", [] { set_music_gain(0); }}};
    for (const auto& [name, end] : cases) {
        play(track, {.loop = true});
        EXPECT_GT(out.first_heard(), 100);
        end();
        for (int i = 0; i < 1000 && out.listen(800) > 5; ++i) std::this_thread::sleep_for(10ms);
        EXPECT_LE(out.listen(800), 5) << name;
        silence();
        set_gain(SoundGroup::music, 1);
    }
    close_speaker();
}

TEST_F(Recordings, AreAsLoudAsTheGameWants) {
    put("mus_tycho.wav", wav, 30, [](int) { return 0.5; });
    load();
    out.plug(true);
    open_speaker();
    play(track, {.loop = true});
    const double full = out.first_heard();
    const auto expect = [&](double share, const char* when) {
        for (int i = 0; i < 1000 && std::fabs(out.listen(800) / full - share) > 0.02; ++i)
            std::this_thread::sleep_for(10ms);
        std::this_thread::sleep_for(10ms);
        EXPECT_NEAR(out.listen(800) / full, share, 0.02) << when;
    };
    set_gain(track, 0.5);
    expect(0.5, "its own gain");
    set_gain(SoundGroup::effect, 0);
    expect(0.5, "it is no effect");
    set_gain(SoundGroup::music, 0.3);
    expect(0.3, "the smaller gain counts");
    set_gain(SoundGroup::music, 0.9);
    expect(0.5, "the smaller gain counts");
    set_gain(track, 1, 10);
    stage.frames(5);
    expect(0.75, "half way");
    set_music_gain(0.1);
    expect(0.75, "it goes on fading");
    stage.frames(5);
    expect(0.9, "at the end");
    set_music_gain(0.4);
    expect(0.4, "all music");
    set_gain(track, 0.2, 4);
    stage.frames(9);
    expect(0.2, "and down again");
    close_speaker();
    set_gain(SoundGroup::effect, 1);
    set_gain(SoundGroup::music, 1);
}

TEST_F(Recordings, TakeThePlaceOfWhatElseOneWouldHear) {
    constexpr SoundName another = "FCS1_001_Start1";
    put("snd_confirm.wav", wav, 30, [](int) { return 0.2; });
    load();
    out.plug(true);
    open_speaker();
    play(effect, {.heard = another});
    const int level = out.first_heard();
    EXPECT_GT(level, 100) << "that of the sound which the game plays";
    close_speaker();
    put(another.text() + ".wav", wav, 30, [](int) { return 0.5; });
    load();
    open_speaker();
    play(effect, {.heard = another});
    EXPECT_GT(out.first_heard(), 2 * level) << "its own";
    close_speaker();
}

TEST_F(Recordings, FollowTheSettingOfTheirKind) {
    const struct {
        SoundName sound;
        double Settings::*volume;
    } kinds[] = {{track, &Settings::music_volume}, {"FCS1_001_Start1", &Settings::voice_volume}};
    for (const auto& [sound, volume] : kinds) put(sound.text() + ".wav", wav, 9, [](int) { return 0.5; });
    load();
    out.plug(true);
    open_speaker();
    create("obj_music_controller", 0, 0);
    for (const auto& [sound, volume] : kinds) {
        settings.music_volume = settings.sfx_volume = settings.voice_volume = 0;
        settings.*volume = 1;
        stage.frames(1);
        play(sound);
        EXPECT_GT(out.first_heard(), 100) << sound.text();
        settings.music_volume = settings.sfx_volume = settings.voice_volume = 1;
        settings.*volume = 0;
        stage.frames(1);
        for (int i = 0; i < 1000 && out.listen(800) > 5; ++i) std::this_thread::sleep_for(10ms);
        EXPECT_LE(out.listen(800), 5) << sound.text();
        silence();
    }
    settings = {};
    close_speaker();
}

TEST_F(Recordings, GoOnInALoopThatIsJustComingRound) {
    put("mus_tycho.wav", wav, 0.25, [](int) { return 0.5; });  // 0.25 seconds; the speaker reads more than that at once
    load();
    out.plug(true);
    Speaker speaker;
    speaker.tell({.what = Speaker::Order::start, .id = 1, .sound = track, .loops = true});
    EXPECT_GT(out.first_heard(), 10000);
    out.listen(4000);
    std::this_thread::sleep_for(300ms);
    out.pull();
    std::this_thread::sleep_for(300ms);
    out.plug(true);
    EXPECT_GT(out.first_heard(), 10000);
}

TEST_F(Recordings, BeginAndEndWithoutAClick) {
    put("mus_tycho.wav", wav, 1, [](int) { return 0.5; });
    load();
    out.plug(true);
    Speaker speaker;
    int begins = 99999, ends = begins;
    for (std::uint32_t id = 1; id <= 5; ++id) {  // several tries, because a busy machine may delay the speaker
        const auto listen_until = [](auto&& heard) {
            int steepest = 0;
            for (int i = 0; i < 2000 && !heard(out.listen(100)); ++i, std::this_thread::sleep_for(1ms))
                steepest = std::max(steepest, out.steepest);
            return std::max(steepest, out.steepest);
        };
        speaker.tell({.what = Speaker::Order::start, .id = id, .sound = track, .loops = true});
        begins = std::min(begins, listen_until([](int level) { return level > 13000; }));
        speaker.tell({.what = id % 2 ? Speaker::Order::stop : Speaker::Order::silence, .id = id});
        ends = std::min(ends, listen_until([](int level) { return level < 100; }));
    }
    EXPECT_LT(begins, 1000);
    EXPECT_LT(ends, 1000);
}

TEST_F(Recordings, StepBackBehindThemselves) {
    struct Case {
        std::vector<std::chrono::milliseconds> begin;
        double loudness;    // of all sounds together; 1: as loud as a single one
        double higher = 0;  // each sound has a higher pitch than the one before, by this share: 0.1 is 10 %
    };
    const Case cases[] = {{{0ms}, 1}, {{0ms, 0ms, 16ms}, 1.7}, {{0ms, 33ms}, 2}, {{0ms, 0ms}, 2, 0.1}};
    double alone = 0;
    put("snd_confirm.wav", wav, 30, [](int) { return 0.2; });
    load();
    out.plug(true);
    for (const Case& c : cases) {
        Speaker speaker;
        std::uint32_t id = 0;
        const auto now = Speaker::Clock::now();
        for (const auto after : c.begin)
            speaker.tell({.what = Speaker::Order::start,
                          .id = ++id,
                          .sound = effect,
                          .pitch = 1 + c.higher * id,
                          .given = now + after});
        double level = out.first_heard();
        if (alone == 0) alone = level;
        for (int i = 0; i < 500 && std::fabs(level / alone - c.loudness) > 0.02; ++i) {  // until the others have begun
            std::this_thread::sleep_for(10ms);
            level = out.listen(400);
        }
        EXPECT_NEAR(level / alone, c.loudness, 0.02);
    }
}

TEST_F(Recordings, SoundWhateverToolSavedThem) {
    struct Case {
        const char* ending;
        int kind;
        double loudness;
    };
    constexpr Case cases[] = {{".WAV", SF_FORMAT_WAV | SF_FORMAT_FLOAT, 0.5},
                              {".mp3", SF_FORMAT_MPEG | SF_FORMAT_MPEG_LAYER_III, 0.5},
                              {".opus", SF_FORMAT_OGG | SF_FORMAT_OPUS, 0.5},
                              {".ogg", SF_FORMAT_OGG | SF_FORMAT_VORBIS, 1.5}};
    for (const Case& c : cases) {
        const auto file =
            put(std::string("mus_tycho") + c.ending, c.kind, 3, [&](int i) { return c.loudness * std::sin(i * 0.1); });
        load();
        out.plug(true);
        {
            Speaker speaker;
            speaker.tell({.what = Speaker::Order::start, .id = 1, .sound = track});
            out.first_heard();
            out.listen(4000);
            EXPECT_GT(out.listen(1000), 12000) << c.ending;
            EXPECT_LT(out.steepest, 5000) << c.ending << " crackles";
        }
        std::filesystem::remove(file);
    }
}

TEST_F(Recordings, AreAsLongAsTheyAre) {
    struct Case {
        const char *catalogue, *about;
        double start, end;
    };
    constexpr Case cases[] = {{"2\t0.5\t1.5\n", "the catalogue's loop fits", 0.5, 1.5},
                              {"130\t20\t130\n", "of another track", 0, 0},
                              {"2\t3\t4\n", "behind its end", 0, 0}};
    put("mus_tycho.wav", wav, 2, [](int) { return 0.1; });
    put("snd_confirm.flac", SF_FORMAT_FLAC | SF_FORMAT_PCM_16, 0.5, [](int) { return 0.1; });
    for (const Case& c : cases) {
        catalogue(c.catalogue);
        load();
        EXPECT_EQ(info(track).loop_start, c.start) << c.about;
        EXPECT_EQ(info(track).loop_end, c.end) << c.about;
    }
    put("my song.wav", wav, 1, [](int) { return 0.1; });
    load();
    EXPECT_NE(last_log().find("my song"), std::string::npos) << "a name that no sound has";
    play(effect);
    stage.frames(29);
    EXPECT_TRUE(playing(effect));
    stage.frames(1);
    EXPECT_FALSE(playing(effect));
}

TEST_F(Recordings, WinOverWhatIsMade) {
    const auto made = stage.storage() / "made";
    std::filesystem::create_directories(made / "sounds");
    files::write(made / "sounds/mus_tycho.ogg", "");
    const auto own = put("mus_tycho.wav", wav, 1, [](int) { return 0.1; });
    files::look_in(stage.storage(), made);
    load_sounds();
    EXPECT_EQ(info(track).file, own);
    std::string endless = files::read(put(".flac", SF_FORMAT_FLAC | SF_FORMAT_PCM_16, 1, [](int) { return 0.1; }));
    endless.replace(22, 4, 4, '\0');  // removes the length, as in files that a program has written into a pipe
    for (const std::string& unread : {std::string("of a kind that nobody reads"), endless}) {
        files::write(own, unread);
        load_sounds();
        EXPECT_EQ(info(track).file, made / "sounds/mus_tycho.ogg");
        EXPECT_NE(last_log().find(own.string()), std::string::npos) << last_log();
    }
}
