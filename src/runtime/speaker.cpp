#include "runtime/speaker.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <alsa/asoundlib.h>
#include <pulse/simple.h>

#include <algorithm>
#include <cmath>
#include <condition_variable>
#include <cstdlib>
#include <deque>
#include <mutex>
#include <unordered_map>
#include <utility>
#include <vector>

#include "runtime/catalogue.h"
#include "runtime/files.h"
#include "runtime/log.h"
#include "runtime/recordings.h"

using namespace std::chrono_literals;

namespace {
// A sound that `varies` gets these values one after the other. Random values would often be the same twice in a row.
struct Turn {
    double pitch, gain;
};
constexpr Turn turns[] = {{1, 1}, {1.04, 0.891}, {0.97, 0.944}, {1.02, 0.841}, {0.955, 0.923}};

// If the same sound begins twice within `together`, the second one is played with the share `behind_itself` of its
// volume. Otherwise both would add up to one very loud sound that crackles.
constexpr auto together = 25ms;
constexpr double behind_itself = 0.35;

// Stopped sounds fade out. Loops, and sounds that begin in the middle, fade in. Otherwise one would hear a click.
constexpr auto falling = 60ms;
constexpr double rising = 0.005;  // seconds

// PulseAudio is tried before all others. With PipeWire's own output OpenAL never notices that the server ends.
constexpr const char* ways_out = "pulse,";

// True if there is a sound card or a sound server. OpenAL looks for them only when it is first used, so it must not be
// used before there is one.
bool output_in_sight() {
    if (std::getenv("ALSOFT_DRIVERS") != std::string_view(ways_out)) return true;
    for (const std::filesystem::path& card : files::inside("/dev/snd"))
        if (card.filename().string().starts_with("pcm")) return true;
    constexpr pa_sample_spec format{PA_SAMPLE_S16LE, 44100, 2};
    pa_simple* const line =
        pa_simple_new(nullptr, "Orbivane", PA_STREAM_PLAYBACK, nullptr, "Orbivane", &format, nullptr, nullptr, nullptr);
    if (line) pa_simple_free(line);
    return line;
}
bool connected(ALCdevice* device) {
    ALCint it_is = 1;  // stays 1 if OpenAL does not know
    alcGetIntegerv(device, ALC_CONNECTED, 1, &it_is);
    return it_is != 0;
}
// How long it takes until one hears what OpenAL mixes now, at most half a second.
std::chrono::nanoseconds delay_of(ALCdevice* device) {
    const auto ask = reinterpret_cast<LPALCGETINTEGER64VSOFT>(alcGetProcAddress(device, "alcGetInteger64vSOFT"));
    ALCint64SOFT delay = 0;
    if (ask) ask(device, ALC_DEVICE_LATENCY_SOFT, 1, &delay);
    return std::clamp(std::chrono::nanoseconds(delay), 0ns, std::chrono::nanoseconds(500ms));
}
void say_nothing(const char*, int, const char*, int, const char*, ...) {}
void prepare_libraries() {
    ::setenv("ALSOFT_DRIVERS", ways_out, 0);
    ::setenv("ALSOFT_LOGLEVEL", "0", 0);  // otherwise the libraries write messages at every try
    snd_lib_error_set_handler(say_nothing);
}
}

// A sound that plays. Its file is read piece by piece, so that a long track begins as quickly as a short sound.
class Speaker::Stream {
  public:
    Stream(const Order& order, Turn turn)
        : order_(order),
          file_(open_sound(info(order.sound).file, format_)),
          pitch_(order.pitch * turn.pitch),
          loudness_(turn.gain),
          volume_(order.volume),
          silent_since_(order.given) {
        if (!file_) return;
        const SoundInfo& its = info(order.sound);
        end_ = format_.frames;
        if (order_.loops && its.loop_end > its.loop_start) {
            start_ = static_cast<sf_count_t>(its.loop_start * format_.samplerate);
            end_ = std::min(end_, static_cast<sf_count_t>(its.loop_end * format_.samplerate));
        }
        if (format_.channels == 2) loudness_ *= 0.6;  // stereo is then as loud as mono
    }
    ~Stream() { leave(); }
    Stream(const Stream&) = delete;

    void set_volume(double volume) {
        volume_ = volume;
        if (source_) alSourcef(source_, AL_GAIN, static_cast<float>(volume * loudness_));
    }
    bool in_step_with(const Order& other) const {
        return order_.counts_as == other.counts_as && order_.pitch == other.pitch && !order_.loops && ends_ == never &&
               other.given - order_.given < together;
    }
    void end() {
        if (ends_ == never) ends_ = Clock::now() + falling;
        set_volume(0);
    }
    // Called when there is a sound device. A loop goes on where it stopped; any other sound leaves out the part that
    // would have been heard without a device.
    void join(Clock::time_point now) {
        if (!file_) return;
        if (const sf_count_t place = place_at(now); place != at_) at_ = sf_seek(file_.get(), place, SEEK_SET);
        if (order_.loops || at_ > 0) rises_ = rise();
        alGenSources(1, &source_);
        alSourcei(source_, AL_DIRECT_CHANNELS_SOFT, AL_TRUE);  // keeps left and right apart in headphones, too
        alSourcef(source_, AL_PITCH, static_cast<float>(pitch_));
        set_volume(volume_);
    }
    void leave() {
        if (!source_) return;
        silent_since_ = Clock::now();
        silent_place_ = pieces_.empty() ? at_ : pieces_.front();
        alSourceStop(source_);
        take_back(static_cast<ALint>(pieces_.size()));
        alDeleteSources(1, &source_);
        source_ = 0;
    }
    // Called all the time. While the speaker rests, a sound stands still; else one without a loop would go on unheard.
    void rest(bool on) {
        const Clock::time_point now = Clock::now();
        if (on) silent_place_ = place_at(now);
        silent_since_ = on ? never : std::min(silent_since_, now);
    }
    bool go_on(ALCdevice* device) {  // false when the sound has ended
        const Clock::time_point now = Clock::now();
        if (now >= ends_) return false;
        if (!source_) return file_ && (order_.loops || place_at(now) < end_);
        ALint played = 0, state = 0;
        alGetSourcei(source_, AL_BUFFERS_PROCESSED, &played);
        if (!connected(device)) return true;  // without a device OpenAL reports all pieces as played
        take_back(played);
        while (pieces_.size() < pieces_ahead && hand_over()) {}
        alGetSourcei(source_, AL_SOURCE_STATE, &state);
        if (!pieces_.empty() && state != AL_PLAYING) alSourcePlay(source_);
        return !pieces_.empty();
    }

  private:
    static constexpr int pieces_a_second = 4, pieces_ahead = 8;  // enough for two seconds in which the machine is busy
    static constexpr auto never = Clock::time_point::max();

    sf_count_t rise() const { return static_cast<sf_count_t>(rising * format_.samplerate); }

    sf_count_t place_at(Clock::time_point now) const {
        const std::chrono::duration<double> silent = now - silent_since_;
        if (order_.loops || silent < 250ms) return silent_place_;
        return std::min(end_, silent_place_ + static_cast<sf_count_t>(silent.count() * pitch_ * format_.samplerate));
    }
    void take_back(ALint played) {
        for (; played > 0; --played) {
            ALuint piece = 0;
            alSourceUnqueueBuffers(source_, 1, &piece);
            alDeleteBuffers(1, &piece);
            pieces_.pop_front();
        }
    }
    bool hand_over() {
        const sf_count_t place = at_;
        const std::vector<float> samples = read();
        if (samples.empty()) return false;
        ALuint piece = 0;
        alGenBuffers(1, &piece);
        alBufferData(piece, format_.channels == 2 ? AL_FORMAT_STEREO_FLOAT32 : AL_FORMAT_MONO_FLOAT32, samples.data(),
                     static_cast<ALsizei>(samples.size() * sizeof(float)), format_.samplerate);
        alSourceQueueBuffers(source_, 1, &piece);
        pieces_.push_back(place);
        return true;
    }
    std::vector<float> read() {
        const sf_count_t wanted = format_.samplerate / pieces_a_second;
        std::vector<float> samples(static_cast<std::size_t>(wanted * format_.channels));
        sf_count_t count = 0;
        for (bool returned = false; count < wanted;) {
            const sf_count_t more = sf_readf_float(file_.get(), samples.data() + count * format_.channels,
                                                   std::min(wanted - count, end_ - at_));
            count += more;
            at_ += more;
            if (more > 0) {
                returned = false;
                continue;
            }
            if (!order_.loops || returned) break;  // nothing at the start of the loop: a damaged file
            at_ = sf_seek(file_.get(), start_, SEEK_SET);
            returned = true;
        }
        samples.resize(static_cast<std::size_t>(count * format_.channels));
        for (float& one : samples) one = std::isfinite(one) ? std::clamp(one, -2.0f, 2.0f) : 0;
        for (auto one = samples.begin(); rises_ > 0 && one != samples.end(); --rises_)
            for (int channel = 0; channel < format_.channels; ++channel)
                *one++ *= 1 - static_cast<float>(rises_) / static_cast<float>(rise());
        return samples;
    }

    const Order order_;
    SF_INFO format_{};
    SoundFile file_;
    Clock::time_point ends_ = never;
    double pitch_, loudness_, volume_;
    sf_count_t at_ = 0, start_ = 0, end_ = 0;
    sf_count_t rises_ = 0;           // how many of the next samples are faded in
    std::deque<sf_count_t> pieces_;  // places in the file where the queued pieces begin
    Clock::time_point silent_since_;
    sf_count_t silent_place_ = 0;
    ALuint source_ = 0;  // 0 while there is no sound device
};

struct Speaker::Work {
    void run();
    void look_for_output();
    void fade_out();
    void close();
    void obey(const Order& order);
    void end_all();

    std::mutex mutex;
    std::condition_variable wake, end;
    std::vector<Order> orders;
    bool quit = false, ended = false, rests = false;

    // Used only by the speaker's own thread:
    ALCdevice* device = nullptr;
    ALCcontext* context = nullptr;
    Clock::time_point next_look;
    std::unordered_map<std::uint32_t, std::unique_ptr<Stream>> streams;
    std::unordered_map<std::uint32_t, unsigned> played;  // how often each sound that `varies` was played
};

Speaker::Speaker() : work_(std::make_shared<Work>()) {
    prepare_libraries();
    thread_ = std::thread([work = work_] { work->run(); });
}
Speaker::~Speaker() {
    std::unique_lock lock(work_->mutex);
    work_->quit = true;
    work_->wake.notify_one();
    const bool ended = work_->end.wait_for(lock, 1s, [this] { return work_->ended; });
    lock.unlock();
    if (ended)
        thread_.join();
    else
        thread_.detach();  // a sound server that does not answer blocks the thread
}
void Speaker::tell(const Order& order) {
    {
        const std::lock_guard lock(work_->mutex);
        work_->orders.push_back(order);
    }
    work_->wake.notify_one();
}
void Speaker::rest(bool on) {
    const std::lock_guard lock(work_->mutex);
    work_->rests = on;
}

void Speaker::Work::run() {
    for (std::unique_lock lock(mutex); !quit;) {
        const std::vector<Order> now = std::exchange(orders, {});
        const bool silent = rests;
        lock.unlock();
        if (device && silent) fade_out();
        if (device && (silent || !connected(device))) close();
        if (!device && !silent) look_for_output();
        for (const Order& order : now) obey(order);
        for (const auto& [id, stream] : streams) stream->rest(silent);
        std::erase_if(streams, [this](const auto& one) { return !one.second->go_on(device); });
        lock.lock();
        wake.wait_for(lock, 100ms, [this] { return quit || !orders.empty(); });
    }
    if (device && !streams.empty()) fade_out();
    close();
    streams.clear();
    const std::lock_guard lock(mutex);
    ended = true;
    end.notify_one();
}
void Speaker::Work::look_for_output() {
    if (Clock::now() < next_look) return;
    next_look = Clock::now() + 1s;
    constexpr ALCint limited[] = {ALC_OUTPUT_LIMITER_SOFT, ALC_TRUE, 0};  // loud tracks exceed the full scale
    if (!output_in_sight() || !(device = alcOpenDevice(nullptr)) || !(context = alcCreateContext(device, limited)) ||
        !alcMakeContextCurrent(context)) {
        close();
        complain_once("no sound device: the game plays silently until there is one");
        return;
    }
    alListenerf(AL_GAIN, 1.4142f);  // makes up for the 3 dB that OpenAL takes from mono sounds
    for (const auto& [id, stream] : streams) stream->join(Clock::now());
}
void Speaker::Work::fade_out() {
    alListenerf(AL_GAIN, 0);
    std::this_thread::sleep_for(falling + delay_of(device));
}
void Speaker::Work::close() {
    for (const auto& [id, stream] : streams) stream->leave();
    alcMakeContextCurrent(nullptr);
    if (context) alcDestroyContext(std::exchange(context, nullptr));
    if (device) alcCloseDevice(std::exchange(device, nullptr));
}
void Speaker::Work::obey(const Order& order) {
    const auto at = streams.find(order.id);
    switch (order.what) {
        case Order::start: {
            Turn turn = turns[info(order.sound).varies ? played[order.sound.hash]++ % std::size(turns) : 0];
            if (std::ranges::any_of(streams, [&](const auto& one) { return one.second->in_step_with(order); }))
                turn.gain *= behind_itself;
            const auto& stream = streams[order.id] = std::make_unique<Stream>(order, turn);
            if (device) stream->join(Clock::now());
            break;
        }
        case Order::stop:
            if (at != streams.end()) at->second->end();
            break;
        case Order::gain:
            if (at != streams.end()) at->second->set_volume(order.volume);
            break;
        case Order::silence: end_all(); break;
    }
}
void Speaker::Work::end_all() {
    for (const auto& [id, stream] : streams) stream->end();
}
