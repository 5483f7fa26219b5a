#include "runtime/speaker.h"

#define AL_ALEXT_PROTOTYPES
#define AL_DISABLE_NOEXCEPT
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <dlfcn.h>

#include <mutex>
#include <thread>

#include "runtime/files.h"
#include "support.h"

using namespace std::chrono_literals;

namespace {
// An output that can be pulled out, and plays only what the test asks for.
struct Socket {
    std::mutex mutex;
    bool used = false, plugged = false;
    ALCdevice* device = nullptr;

    void plug(bool in) {
        const std::lock_guard lock(mutex);
        used = true;
        plugged = in;
    }
    int listen(int frames) {  // the loudest of so many
        const std::lock_guard lock(mutex);
        std::vector<short> samples(2 * static_cast<std::size_t>(frames));
        if (plugged && device) alcRenderSamplesSOFT(device, samples.data(), frames);
        return *std::ranges::max_element(samples);
    }
    void pull() {  // until the speaker has noticed
        plug(false);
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

// The speaker finds these before the library's own.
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

TEST(Speaker, GoesOnWhereItWasWheneverThereIsAnOutput) {
    Stage stage;
    const auto put = [&](const char* name, int seconds, auto&& loudness) {
        std::string samples;
        for (int i = 0; i < seconds * 8000; ++i) {
            const int level = loudness(i);
            samples += {static_cast<char>(level & 255), static_cast<char>(level >> 8)};
        }
        const auto size = [](std::size_t bytes) {
            return std::string{static_cast<char>(bytes), static_cast<char>(bytes >> 8), static_cast<char>(bytes >> 16),
                               0};
        };
        std::filesystem::create_directories(stage.storage() / "sounds");
        files::write(stage.storage() / "sounds" / name,
                     "RIFF" + size(samples.size() + 36) + "WAVEfmt " + size(16) +
                         std::string("\1\0\1\0\x40\x1f\0\0\x80\x3e\0\0\2\0\x10\0", 16) + "data" + size(samples.size()) +
                         samples);
    };
    put("mus_tycho.wav", 30, [](int i) { return 2000 + i / 20; });  // the further, the louder
    put("snd_confirm.wav", 1, [](int) { return 30000; });
    const std::filesystem::path content = files::content();
    files::look_in(stage.storage(), "nowhere");

    out.plug(false);
    {
        Speaker speaker;
        speaker.tell({.what = Speaker::Order::start, .id = 1, .sound = "mus_tycho", .loops = true, .volume = 0.5});
        speaker.tell({.what = Speaker::Order::start, .id = 2, .sound = "snd_confirm"});
        std::this_thread::sleep_for(1100ms);
        out.plug(true);
        const int start = out.first_heard();
        EXPECT_GT(start, 500);
        EXPECT_LT(start, 2500) << "the effect was over long ago";
        int level = start;
        for (const double change : {1.0, 0.5}) {
            for (int i = 0; i < 4; ++i, std::this_thread::sleep_for(120ms)) level = out.listen(8000);
            EXPECT_GT(level, start * 1.5 * change);
            out.pull();
            speaker.tell({.what = Speaker::Order::gain, .id = 1, .volume = 0.5 * change});
            out.plug(true);
            EXPECT_NEAR(out.first_heard(), level * change, level * 0.05);
        }
    }
    out.used = false;
    files::look_in(content, content.parent_path() / "made");
}
