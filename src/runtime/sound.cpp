#include "runtime/sound.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <sndfile.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <condition_variable>
#include <list>
#include <memory>
#include <mutex>
#include <thread>
#include <unordered_map>
#include <utility>
#include <vector>

#include "runtime/files.h"
#include "runtime/log.h"
#include "runtime/maths.h"

namespace {
struct Voice {
    std::uint32_t id;
    SoundName sound;
    bool loop;
    double left;  // frames
    double gain, target, change, pitch;
};

// What varies goes through these in turn: by chance, every sixth would sound like the one before it.
struct Turn {
    double pitch, gain;
};
constexpr Turn turns[] = {{1, 1}, {1.04, 0.891}, {0.97, 0.944}, {1.02, 0.841}, {0.955, 0.923}};

// Opened by whichever thread comes first, closed with the last.
class Device {
  public:
    ~Device() {
        alcMakeContextCurrent(nullptr);
        if (context_) alcDestroyContext(context_);
        if (device_) alcCloseDevice(device_);
    }
    bool opens() {
        std::call_once(once_, [this] {
            device_ = alcOpenDevice(nullptr);
            context_ = device_ ? alcCreateContext(device_, nullptr) : nullptr;
            if (context_ && alcMakeContextCurrent(context_))
                alListenerf(AL_GAIN, 1.4142f);  // one channel in the middle of two loses 3 dB
            else
                log("no sound device: the game plays silently");
        });
        return alcGetCurrentContext();
    }

  private:
    std::once_flag once_;
    ALCdevice* device_ = nullptr;
    ALCcontext* context_ = nullptr;
};

// Everything that touches the device happens on threads of its own, one for each group: a track takes a moment to read,
// and no effect waits for it.
class Speaker {
  public:
    struct Order {
        enum { start, stop, gain, silence } what;
        std::uint32_t id = 0;
        SoundName sound = {};
        bool loops = false;
        double gain_value = 1, pitch = 1, from = 0, to = 0;
    };
    explicit Speaker(std::shared_ptr<Device> device) : device_(std::move(device)), thread_([this] { work(); }) {}
    ~Speaker() {
        {
            const std::lock_guard lock(mutex_);
            quit_ = true;
        }
        wake_.notify_one();
        thread_.join();
    }
    void tell(Order order) {
        {
            const std::lock_guard lock(mutex_);
            orders_.push_back(order);
        }
        wake_.notify_one();
    }

  private:
    struct Buffer {
        ALuint name = 0;
        double rate = 1, gain = 1;
        std::size_t size = 0, played = 0;
        std::uint64_t used = 0;
    };
    struct Source {
        ALuint name;
        std::uint32_t sound;
        double gain;  // times the order's
    };
    void work() {
        const bool heard = device_->opens();
        for (std::unique_lock lock(mutex_);;) {
            wake_.wait(lock, [&] { return quit_ || !orders_.empty(); });
            if (quit_) break;
            const std::list<Order> now = std::exchange(orders_, {});
            lock.unlock();
            if (heard)
                for (const Order& order : now) obey(order);
            lock.lock();
        }
        for (const auto& [id, source] : sources_) alDeleteSources(1, &source.name);
        for (const auto& [id, buffer] : buffers_) alDeleteBuffers(1, &buffer.name);
    }
    void drop(std::uint32_t id) {
        const auto at = sources_.find(id);
        if (at == sources_.end()) return;
        alSourceStop(at->second.name);
        alDeleteSources(1, &at->second.name);
        sources_.erase(at);
    }
    void obey(const Order& order) {
        if (order.what == Order::silence) {
            while (!sources_.empty()) drop(sources_.begin()->first);
            return;
        }
        if (order.what == Order::stop) return drop(order.id);
        if (order.what == Order::gain) {
            if (const auto at = sources_.find(order.id); at != sources_.end())
                alSourcef(at->second.name, AL_GAIN, static_cast<float>(order.gain_value * at->second.gain));
            return;
        }
        sweep();
        Buffer& buffer = load_file(order.sound);
        if (!buffer.name) return;
        buffer.used = ++clock_;
        ALuint source = 0;
        alGenSources(1, &source);
        if (!source) return;
        if (order.loops && order.to > order.from) loop_points(buffer, order.from, order.to);
        const Turn turn = turns[info(order.sound).varies ? buffer.played++ % std::size(turns) : 0];
        const double gain = buffer.gain * turn.gain;
        alSourcei(source, AL_BUFFER, static_cast<ALint>(buffer.name));
        alSourcei(source, AL_DIRECT_CHANNELS_SOFT, AL_TRUE);  // left and right stay apart in headphones, too
        alSourcei(source, AL_LOOPING, order.loops);
        alSourcef(source, AL_GAIN, static_cast<float>(order.gain_value * gain));
        alSourcef(source, AL_PITCH, static_cast<float>(order.pitch * turn.pitch));
        alSourcePlay(source);
        sources_[order.id] = {source, order.sound.hash, gain};
    }
    void loop_points(const Buffer& buffer, double from, double to) {
        const ALint points[2] = {static_cast<ALint>(from * buffer.rate), static_cast<ALint>(to * buffer.rate)};
        if (alIsExtensionPresent("AL_SOFT_loop_points")) alBufferiv(buffer.name, AL_LOOP_POINTS_SOFT, points);
    }
    void sweep() {  // sources that are through, and what nobody has played for longest when there is too much of it
        for (auto at = sources_.begin(); at != sources_.end();) {
            ALint state = 0;
            alGetSourcei(at->second.name, AL_SOURCE_STATE, &state);
            if (state == AL_PLAYING || state == AL_INITIAL) {
                ++at;
                continue;
            }
            alDeleteSources(1, &at->second.name);
            at = sources_.erase(at);
        }
        constexpr std::size_t most = 64u << 20;
        while (size_ > most) {
            auto oldest = buffers_.end();
            for (auto at = buffers_.begin(); at != buffers_.end(); ++at) {
                const bool sounds =
                    std::ranges::any_of(sources_, [&](const auto& source) { return source.second.sound == at->first; });
                if (at->second.name && !sounds && (oldest == buffers_.end() || at->second.used < oldest->second.used))
                    oldest = at;
            }
            if (oldest == buffers_.end()) return;
            alDeleteBuffers(1, &oldest->second.name);
            size_ -= oldest->second.size;
            buffers_.erase(oldest);
        }
    }
    Buffer& load_file(SoundName sound) {
        const auto [at, fresh] = buffers_.try_emplace(sound.hash);
        if (!fresh) return at->second;
        const std::string name = "sounds/" + sound.text();
        std::filesystem::path file;
        for (const char* ending : {".ogg", ".flac", ".wav"})
            if (file.empty()) file = files::find(name + ending);
        SF_INFO format{};
        SNDFILE* in = file.empty() ? nullptr : sf_open(file.c_str(), SFM_READ, &format);
        if (!in || format.channels < 1 || format.channels > 2 || format.frames < 1) {
            log_once("cannot read the sound " + (file.empty() ? name : file.string()));
            if (in) sf_close(in);
            return at->second;
        }
        std::vector<short> samples(static_cast<std::size_t>(format.frames) * static_cast<std::size_t>(format.channels));
        const auto read = sf_readf_short(in, samples.data(), format.frames);
        sf_close(in);
        alGenBuffers(1, &at->second.name);
        alBufferData(at->second.name, format.channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, samples.data(),
                     static_cast<ALsizei>(read * format.channels * 2), format.samplerate);
        at->second.rate = format.samplerate;
        if (format.channels == 2) at->second.gain = 0.6;  // as loud as one channel in the middle
        at->second.size = samples.size() * sizeof(short);
        size_ += at->second.size;
        return at->second;
    }

    const std::shared_ptr<Device> device_;
    std::mutex mutex_;
    std::condition_variable wake_;
    std::list<Order> orders_;
    bool quit_ = false;
    std::unordered_map<std::uint32_t, Source> sources_;
    std::unordered_map<std::uint32_t, Buffer> buffers_;
    std::size_t size_ = 0;
    std::uint64_t clock_ = 0;
    std::thread thread_;
};

struct Group {
    double gain = 1;
    int loads = 0;  // 0 no, 1 asked for, 2 loaded
    std::unique_ptr<Speaker> speaker = {};
};
std::vector<Voice> voices;
std::array<Group, 3> groups;
std::uint32_t last_id = 0;

Group& group(SoundName sound) { return groups[static_cast<std::size_t>(info(sound).group)]; }
void tell(const Group& whom, const Speaker::Order& order) {
    if (whom.speaker) whom.speaker->tell(order);
}
// Both gains come from the same setting, so they must not multiply: the smaller one is heard.
double heard(SoundName sound, double gain) { return std::min(gain, group(sound).gain); }
void tell_gain(const Voice& voice) {
    tell(group(voice.sound),
         {.what = Speaker::Order::gain, .id = voice.id, .gain_value = heard(voice.sound, voice.gain)});
}
}

void play(SoundName sound, Play how) {
    if (!sound) return;
    const double pitch = how.pitch > 0 ? how.pitch : 1;
    voices.push_back(
        {++last_id, sound, how.loop, std::ceil(info(sound).seconds * 60 / pitch), how.gain, how.gain, 0, pitch});
    tell(group(sound), {Speaker::Order::start, last_id, sound, how.loop, heard(sound, how.gain), pitch * how.heard,
                        info(sound).loop_start, info(sound).loop_end});
}
bool playing(SoundName sound) {
    return std::ranges::any_of(voices, [&](const Voice& voice) { return voice.sound == sound; });
}
void stop(SoundName sound) {
    std::erase_if(voices, [&](const Voice& voice) {
        if (voice.sound != sound) return false;
        tell(group(sound), {.what = Speaker::Order::stop, .id = voice.id});
        return true;
    });
}
void silence() {
    voices.clear();
    for (const Group& it : groups) tell(it, {.what = Speaker::Order::silence});
}
void set_gain(SoundName sound, double gain, int frames) {
    for (Voice& voice : voices) {
        if (voice.sound != sound || (voice.target == gain && voice.gain == gain)) continue;
        voice.target = gain;
        voice.change = frames > 0 ? std::fabs(gain - voice.gain) / frames : 1e9;
        if (frames <= 0) voice.gain = gain, tell_gain(voice);
    }
}
void set_gain(SoundGroup which, double gain) {
    Group& it = groups[static_cast<std::size_t>(which)];
    if (it.gain == gain) return;
    it.gain = gain;
    for (const Voice& voice : voices)
        if (info(voice.sound).group == which) tell_gain(voice);
}
void set_music_gain(double gain) {
    for (Voice& voice : voices)
        if (info(voice.sound).group == SoundGroup::music && voice.target != gain && voice.gain == voice.target)
            voice.gain = voice.target = gain, tell_gain(voice);
}

void load(SoundGroup which) {
    if (Group& it = groups[static_cast<std::size_t>(which)]; it.loads == 0) it.loads = 1;
}
void unload(SoundGroup which) { groups[static_cast<std::size_t>(which)].loads = 0; }
bool loaded(SoundGroup which) { return groups[static_cast<std::size_t>(which)].loads == 2; }

void advance_sounds() {
    for (Group& it : groups)
        if (it.loads == 1) it.loads = 2;
    std::erase_if(voices, [](Voice& voice) {
        if (voice.gain != voice.target) voice.gain = step_to(voice.gain, voice.target, voice.change), tell_gain(voice);
        return !voice.loop && --voice.left <= 0;
    });
}
std::uint64_t sounds_hash() {
    std::uint64_t hash = 7;
    for (const Voice& voice : voices)
        hash = hash * 1099511628211ULL + name_hash(voice.sound.text()) + static_cast<std::uint64_t>(voice.left);
    return hash;
}

void open_speaker() {
    const auto device = std::make_shared<Device>();
    for (Group& it : groups) it.speaker = std::make_unique<Speaker>(device);
}
void close_speaker() {
    for (Group& it : groups) it.speaker.reset();
}
