#include "runtime/sound.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <memory>
#include <system_error>
#include <vector>

#include "runtime/log.h"
#include "runtime/maths.h"
#include "runtime/speaker.h"

namespace {
struct Voice {
    std::uint32_t id;
    SoundName sound;
    bool loop;
    double left;  // frames until the sound ends
    double gain, target, change;
    int heard = 0;  // frames since it began
};

struct Group {
    double gain = 1;
    int loads = 0;  // 0: not loaded, 1: load was called, 2: loaded
};
std::vector<Voice> voices;
std::array<Group, 3> groups;
std::uint32_t last_id = 0;
std::unique_ptr<Speaker> speaker;

Group& group(SoundName sound) { return groups[static_cast<std::size_t>(info(sound).group)]; }
void tell(const Speaker::Order& order) {
    if (speaker) speaker->tell(order);
}
// A sound's gain and its group's gain both come from the same setting of the player. Multiplied, they would lower the
// volume twice, so only the smaller one counts.
double volume(SoundName sound, double gain) { return std::min(gain, group(sound).gain); }
void tell_gain(const Voice& voice) {
    tell({.what = Speaker::Order::gain, .id = voice.id, .volume = volume(voice.sound, voice.gain)});
}
}

void play(SoundName sound, Play how) {
    if (!sound) return;
    const double pitch = how.pitch > 0 ? how.pitch : 1;
    voices.push_back({++last_id, sound, how.loop, std::ceil(info(sound).seconds * 60 / pitch), how.gain, how.gain, 0});
    const bool other = how.heard && (info(how.heard).own || !info(sound).own);
    tell({Speaker::Order::start, last_id, other ? how.heard : sound, how.loop, volume(sound, how.gain),
          other ? pitch * how.higher : pitch, sound});
}
bool playing(SoundName sound) {
    return std::ranges::any_of(voices, [&](const Voice& voice) { return voice.sound == sound; });
}
std::vector<SoundName> tunes_playing() {
    std::vector<SoundName> tunes;
    for (const Voice& voice : voices)
        if (voice.loop && info(voice.sound).group == SoundGroup::music) tunes.push_back(voice.sound);
    return tunes;
}
std::vector<SoundName> sounds_begun() {
    std::vector<SoundName> sounds;
    for (const Voice& voice : voices)
        if (voice.heard == 1) sounds.push_back(voice.sound);
    return sounds;
}
void stop(SoundName sound) {
    std::erase_if(voices, [&](const Voice& voice) {
        if (voice.sound != sound) return false;
        tell({.what = Speaker::Order::stop, .id = voice.id});
        return true;
    });
}
void silence() {
    constexpr int just_begun = 15;
    std::erase_if(voices, [](const Voice& voice) {
        if (voice.heard < just_begun && !voice.loop && info(voice.sound).group != SoundGroup::music) return false;
        tell({.what = Speaker::Order::stop, .id = voice.id});
        return true;
    });
}
void forget_sounds() {
    voices.clear();
    tell({.what = Speaker::Order::silence});
}
void set_gain(SoundName sound, double gain, int frames) {
    for (Voice& voice : voices) {
        if (voice.sound != sound || (voice.target == gain && voice.gain == gain)) continue;
        voice.target = gain;
        voice.change = frames > 0 ? std::fabs(gain - voice.gain) / frames : 1e9;
        if (frames <= 0) {
            voice.gain = gain;
            tell_gain(voice);
        }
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
        if (info(voice.sound).group == SoundGroup::music && voice.target != gain && voice.gain == voice.target) {
            voice.gain = voice.target = gain;
            tell_gain(voice);
        }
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
        if (voice.gain != voice.target) {
            voice.gain = step_to(voice.gain, voice.target, voice.change);
            tell_gain(voice);
        }
        ++voice.heard;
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
    try {
        speaker = std::make_unique<Speaker>();
    } catch (const std::system_error&) { complain("no more threads: the game plays silently"); }
}
void rest_speaker(bool on) {
    if (speaker) speaker->rest(on);
}
void close_speaker() { speaker.reset(); }
