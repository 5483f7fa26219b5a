#include "runtime/speaker.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <sndfile.h>

#include <algorithm>
#include <chrono>
#include <utility>

#include "runtime/catalogue.h"
#include "runtime/files.h"
#include "runtime/log.h"

namespace {
// What varies goes through these in turn: by chance, every sixth would sound like the one before it.
struct Turn {
    double pitch, gain;
};
constexpr Turn turns[] = {{1, 1}, {1.04, 0.891}, {0.97, 0.944}, {1.02, 0.841}, {0.955, 0.923}};

struct Close {
    void operator()(SNDFILE* file) const { sf_close(file); }
};
using File = std::unique_ptr<SNDFILE, Close>;

File open(SoundName sound, SF_INFO& format) {
    const std::string name = "sounds/" + sound.text();
    std::filesystem::path path;
    for (const char* ending : {".ogg", ".flac", ".wav"})
        if (path.empty()) path = files::find(name + ending);
    File file(path.empty() ? nullptr : sf_open(path.c_str(), SFM_READ, &format));
    const bool heard = format.samplerate >= 4000 && format.samplerate <= 384'000;
    if (file && heard && (format.channels == 1 || format.channels == 2) && format.frames > 0) return file;
    log_once("cannot read the sound " + (path.empty() ? name : path.string()));
    return nullptr;
}
}

// A sound is read piece by piece while it plays: the longest track begins as soon as a beep.
class Speaker::Stream {
  public:
    Stream(const Order& order, Turn turn) : file_(open(order.sound, format_)), loops_(order.loops), gain_(turn.gain) {
        if (!file_) return;
        const SoundInfo& its = info(order.sound);
        end_ = format_.frames;
        if (loops_ && its.loop_end > its.loop_start) {
            start_ = static_cast<sf_count_t>(its.loop_start * format_.samplerate);
            end_ = std::min(end_, static_cast<sf_count_t>(its.loop_end * format_.samplerate));
        }
        if (format_.channels == 2) gain_ *= 0.6;  // as loud as one channel in the middle
        alGenSources(1, &source_);
        alSourcei(source_, AL_DIRECT_CHANNELS_SOFT, AL_TRUE);  // left and right stay apart in headphones, too
        alSourcef(source_, AL_PITCH, static_cast<float>(order.pitch * turn.pitch));
        set_volume(order.volume);
    }
    ~Stream() {
        if (!source_) return;
        alSourceStop(source_);
        take_back();
        alDeleteSources(1, &source_);
    }
    Stream(const Stream&) = delete;

    void set_volume(double volume) { alSourcef(source_, AL_GAIN, static_cast<float>(volume * gain_)); }
    bool go_on() {  // false when it is through
        if (!source_) return false;
        take_back();
        ALint waiting = 0, state = 0;
        alGetSourcei(source_, AL_BUFFERS_QUEUED, &waiting);
        while (waiting < pieces_ahead && hand_over(read())) ++waiting;
        alGetSourcei(source_, AL_SOURCE_STATE, &state);
        if (waiting > 0 && state != AL_PLAYING) alSourcePlay(source_);
        return waiting > 0;
    }

  private:
    static constexpr int pieces_a_second = 4, pieces_ahead = 8;  // a busy machine may forget us for two seconds

    void take_back() {
        ALint played = 0;
        for (alGetSourcei(source_, AL_BUFFERS_PROCESSED, &played); played > 0; --played) {
            ALuint piece = 0;
            alSourceUnqueueBuffers(source_, 1, &piece);
            alDeleteBuffers(1, &piece);
        }
    }
    bool hand_over(const std::vector<short>& samples) {
        if (samples.empty()) return false;
        ALuint piece = 0;
        alGenBuffers(1, &piece);
        alBufferData(piece, format_.channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, samples.data(),
                     static_cast<ALsizei>(samples.size() * sizeof(short)), format_.samplerate);
        alSourceQueueBuffers(source_, 1, &piece);
        return true;
    }
    std::vector<short> read() {
        const sf_count_t wanted = format_.samplerate / pieces_a_second;
        std::vector<short> samples(static_cast<std::size_t>(wanted * format_.channels));
        sf_count_t count = 0;
        for (bool returned = false; count < wanted;) {
            const sf_count_t more = sf_readf_short(file_.get(), samples.data() + count * format_.channels,
                                                   std::min(wanted - count, end_ - at_));
            count += more;
            at_ += more;
            if (more > 0) {
                returned = false;
                continue;
            }
            if (!loops_ || returned) break;  // a broken file has nothing even there
            at_ = sf_seek(file_.get(), start_, SEEK_SET);
            returned = true;
        }
        samples.resize(static_cast<std::size_t>(count * format_.channels));
        return samples;
    }

    SF_INFO format_{};
    File file_;
    bool loops_;
    double gain_;  // times the order's volume
    sf_count_t at_ = 0, start_ = 0, end_ = 0;
    ALuint source_ = 0;
};

Speaker::Speaker() : thread_([this] { work(); }) {}
Speaker::~Speaker() {
    {
        const std::lock_guard lock(mutex_);
        quit_ = true;
    }
    wake_.notify_one();
    thread_.join();
}
void Speaker::tell(const Order& order) {
    {
        const std::lock_guard lock(mutex_);
        orders_.push_back(order);
    }
    wake_.notify_one();
}

void Speaker::work() {
    ALCdevice* const device = alcOpenDevice(nullptr);
    ALCcontext* const context = device ? alcCreateContext(device, nullptr) : nullptr;
    const bool works = context && alcMakeContextCurrent(context);
    if (works)
        alListenerf(AL_GAIN, 1.4142f);  // one channel in the middle of two loses 3 dB
    else
        log("no sound device: the game plays silently");
    for (std::unique_lock lock(mutex_);;) {
        wake_.wait_for(lock, std::chrono::milliseconds(100), [&] { return quit_ || !orders_.empty(); });
        if (quit_) break;
        const std::vector<Order> now = std::exchange(orders_, {});
        lock.unlock();
        if (works) {
            for (const Order& order : now) obey(order);
            std::erase_if(streams_, [](const auto& one) { return !one.second->go_on(); });
        }
        lock.lock();
    }
    streams_.clear();
    alcMakeContextCurrent(nullptr);
    if (context) alcDestroyContext(context);
    if (device) alcCloseDevice(device);
}

void Speaker::obey(const Order& order) {
    const auto at = streams_.find(order.id);
    switch (order.what) {
        case Order::start: {
            const Turn turn = turns[info(order.sound).varies ? played_[order.sound.hash]++ % std::size(turns) : 0];
            streams_[order.id] = std::make_unique<Stream>(order, turn);
            break;
        }
        case Order::stop: streams_.erase(order.id); break;
        case Order::gain:
            if (at != streams_.end()) at->second->set_volume(order.volume);
            break;
        case Order::silence: streams_.clear(); break;
    }
}
