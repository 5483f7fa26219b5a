#include "speech.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <stdexcept>

#include "runtime/maths.h"
#include "throat.h"

namespace {
// How the mouth makes a sound. What it does with the voice is told by its three lowest resonances, here a woman's.
struct Mouth {
    std::string_view name;
    std::array<double, 3> from, to;  // Hz, at the beginning and at the end
    double voice;                    // dB; `none` for a sound without voice
    double hiss, place, width;       // dB and Hz: how loud the air hisses between teeth or lips, and where
    double breath;                   // dB of the air that comes through the open mouth
    double shut;                     // for so much of its length the mouth is closed, before it bursts open
    double seconds, least;           // its length when one speaks calmly, and when one can hardly speak faster
};
constexpr double none = -99;
constexpr double next = 0;  // in place of a frequency: as the mouth of the vowel after it has it

// clang-format off
constexpr Mouth mouths[] = {
    // vowels
    {"a",   {860, 2050, 2850}, {860, 1950, 2800},   -3, none, 5000, 3000, none, 0, 0.130, 0.048},
    {"ah",  {850, 1220, 2810}, {850, 1220, 2810},    0, none, 5000, 3000, none, 0, 0.130, 0.048},
    {"aw",  {620,  930, 2710}, {620,  930, 2710},    0, none, 5000, 3000, none, 0, 0.130, 0.046},
    {"e",   {630, 2300, 2990}, {630, 2250, 2950},    1, none, 5000, 3000, none, 0, 0.105, 0.038},
    {"ee",  {320, 2790, 3310}, {310, 2800, 3350},    4, none, 5000, 3000, none, 0, 0.115, 0.038},
    {"i",   {430, 2480, 3070}, {450, 2400, 3000},    2, none, 5000, 3000, none, 0, 0.085, 0.032},
    {"oo",  {380, 1000, 2670}, {370,  930, 2670},    2, none, 5000, 3000, none, 0, 0.110, 0.038},
    {"u",   {760, 1400, 2780}, {760, 1400, 2780},    0, none, 5000, 3000, none, 0, 0.100, 0.040},
    {"uh",  {560, 1550, 2750}, {560, 1500, 2750},   -1, none, 5000, 3000, none, 0, 0.060, 0.025},
    {"er",  {500, 1600, 1980}, {480, 1550, 1900},    1, none, 5000, 3000, none, 0, 0.110, 0.038},
    {"ay",  {600, 2300, 2950}, {350, 2750, 3250},    2, none, 5000, 3000, none, 0, 0.135, 0.050},
    {"igh", {860, 1300, 2780}, {400, 2550, 3100},    1, none, 5000, 3000, none, 0, 0.145, 0.056},
    {"oh",  {620, 1180, 2700}, {390,  880, 2650},    1, none, 5000, 3000, none, 0, 0.135, 0.048},
    {"ow",  {880, 1500, 2750}, {450,  950, 2650},    1, none, 5000, 3000, none, 0, 0.150, 0.056},
    {"oy",  {590,  900, 2700}, {400, 2500, 3050},    1, none, 5000, 3000, none, 0, 0.150, 0.056},
    // the voice goes on
    {"l",   {370, 1150, 2950}, {370, 1150, 2950},   -4, none, 5000, 3000, none, 0, 0.060, 0.020},
    {"r",   {380, 1250, 1750}, {380, 1250, 1750},   -3, none, 5000, 3000, none, 0, 0.060, 0.022},
    {"w",   {320,  720, 2400}, {320,  720, 2400},   -3, none, 5000, 3000, none, 0, 0.060, 0.024},
    {"y",   {300, 2750, 3350}, {300, 2750, 3350},    0, none, 5000, 3000, none, 0, 0.050, 0.020},
    {"m",   {270, 1050, 2400}, {270, 1050, 2400},   -6, none, 5000, 3000, none, 0, 0.065, 0.028},
    {"n",   {270, 1750, 2750}, {270, 1750, 2750},   -6, none, 5000, 3000, none, 0, 0.060, 0.024},
    {"ng",  {270, 2300, 2900}, {270, 2300, 2900},   -6, none, 5000, 3000, none, 0, 0.070, 0.028},
    // the air hisses
    {"h",   {  0,    0,    0}, {  0,    0,    0}, none, none, 5000, 3000,   -10, 0, 0.060, 0.028},
    {"f",   {340, 1100, 2500}, {340, 1100, 2500}, none,  -16, 6500, 7000, none, 0, 0.100, 0.044},
    {"th",  {340, 1500, 2700}, {340, 1500, 2700}, none,  -17, 6000, 6000, none, 0, 0.090, 0.040},
    {"s",   {330, 1850, 2900}, {330, 1850, 2900}, none,  -10, 7000, 2200, none, 0, 0.110, 0.050},
    {"sh",  {330, 2100, 2700}, {330, 2100, 2700}, none,  -10, 3900, 1600, none, 0, 0.115, 0.055},
    {"v",   {320, 1100, 2500}, {320, 1100, 2500},   -9,  -22, 6500, 7000, none, 0, 0.060, 0.028},
    {"dh",  {330, 1500, 2700}, {330, 1500, 2700},   -9,  -22, 6000, 6000, none, 0, 0.050, 0.024},
    {"z",   {310, 1850, 2900}, {310, 1850, 2900},  -10,  -14, 7000, 2200, none, 0, 0.080, 0.038},
    {"zh",  {310, 2100, 2700}, {310, 2100, 2700},  -10,  -13, 3900, 1600, none, 0, 0.085, 0.042},
    // the mouth is shut, then it bursts open
    {"p",   {300,  900, 2400}, {300,  900, 2400}, none,  -13, 1600, 3000,   -16, 0.62, 0.085, 0.040},
    {"t",   {300, 1950, 3000}, {300, 1950, 3000}, none,   -7, 5200, 3000,   -18, 0.62, 0.085, 0.040},
    {"k",   {300, 2200, 2700}, {300, 2200, 2700}, none,   -7, next, 1000,   -16, 0.60, 0.085, 0.042},
    {"ch",  {300, 2100, 2800}, {300, 2100, 2800}, none,   -8, 4000, 1700, none, 0.30, 0.130, 0.066},
    {"b",   {250,  900, 2400}, {250,  900, 2400},  -14,  -14, 1300, 2500, none, 0.80, 0.070, 0.032},
    {"d",   {250, 1950, 3000}, {250, 1950, 3000},  -14,   -9, 4800, 3000, none, 0.75, 0.065, 0.032},
    {"g",   {250, 2200, 2700}, {250, 2200, 2700},  -14,   -8, next, 1000, none, 0.75, 0.070, 0.034},
    {"j",   {280, 2100, 2800}, {280, 2100, 2800},  -12,  -11, 4000, 1700, none, 0.35, 0.095, 0.050},
};
// clang-format on

// Whose voice it is: by body and temper.
struct Speaker {
    std::string_view name;
    double hz;      // the tone to which the voice returns
    double lively;  // how far it leaves that tone, 1 is usual
    double size;    // all resonances beside a woman's: the larger the body, the lower
    double open;    // for which part of each turn the vocal cords are open: the longer, the softer the voice
    double air;     // how much breath is in the voice
    double bright;  // how much the high tones stand out, from 0 to 1
};
constexpr Speaker speakers[] = {
    {"zorar", 285, 1.2, 1.06, 0.52, 0.06, 0.5},     // a girl who throws herself into things
    {"another", 245, 0.9, 1, 0.62, 0.12, 0.4},      // her other voice is older and softer
    {"dereze", 122, 0.75, 0.86, 0.45, 0.04, 0.85},  // a grave man
};

struct Said {
    const Mouth* mouth;
    bool stressed, main;  // main: the stressed vowel of the last word, where the line has its highest tone
    double seconds;
};
const Mouth* mouth(std::string_view name) {
    constexpr std::pair<std::string_view, std::string_view> letters[] = {
        {"c", "k"}, {"o", "ah"}, {"q", "k"}, {"x", "s"}};
    for (const auto& [letter, sound] : letters)
        if (name == letter) name = sound;
    const auto found = std::ranges::find(mouths, name, &Mouth::name);
    return found == std::end(mouths) ? nullptr : found;
}
bool vowel(const Said& said) { return said.mouth < mouth("l"); }

// Adds the sounds of a word. `main`: it is the last one.
void read(std::string_view word, bool main, std::vector<Said>& sounds) {
    std::size_t stress = word.find('\'');  // how much of the word is left where the stressed vowel may begin
    stress = word.size() - (stress == word.npos ? 0 : stress);
    const Mouth* last = nullptr;
    while (!word.empty()) {
        const Mouth* found = nullptr;
        std::size_t length = std::min<std::size_t>(word.size(), 3);
        while (!(found = mouth(word.substr(0, length))) && length > 1) --length;
        if (found && found != last) {  // "tt" is one sound
            Said said{found, false, false, found->seconds};
            if (vowel(said)) {
                said.stressed = word.size() <= stress;
                if (said.stressed) stress = 0;
                said.main = main && said.stressed;
                said.seconds *= said.main ? 1.3 : said.stressed ? 1 : 0.8;
            }
            sounds.push_back(said);
            last = found;
        }
        word.remove_prefix(length);
    }
}

// Shortens all sounds until they fit, first those that can spare most.
void fit(std::vector<Said>& sounds, double seconds) {
    double calm = 0, fast = 0;
    for (const Said& said : sounds) {
        calm += said.seconds;
        fast += said.mouth->least;
    }
    const double spare = std::clamp((seconds - fast) / std::max(calm - fast, 1e-9), 0.0, 1.0);
    const double squeeze = std::min(1.0, seconds / fast);
    for (Said& said : sounds) said.seconds = squeeze * (said.mouth->least + spare * (said.seconds - said.mouth->least));
}

// What mouth and throat do in each thousandth of a second.
enum Part { first, second, third, tone, voice, breath, hiss, place, width, parts };
using Course = std::array<std::vector<double>, parts>;
constexpr double moment = 0.001;  // seconds

// No part of the mouth jumps from one place to the next.
void smooth(std::vector<double>& values, int reach) {
    for (int turn = 0; turn < 2; ++turn) {
        const std::vector<double> old = values;
        const int last = int(old.size()) - 1;
        for (int i = 0; i <= last; ++i) {
            double sum = 0;
            for (int k = i - reach; k <= i + reach; ++k) sum += old[std::size_t(std::clamp(k, 0, last))];
            values[std::size_t(i)] = sum / (2 * reach + 1);
        }
    }
}

Course course(const std::vector<Said>& sounds, const Speaker& who, double higher, bool cry) {
    Course course;
    double all = 0, end = 0;
    for (const Said& said : sounds) all += said.seconds;
    const auto& calm = mouth("uh")->from;
    for (auto said = sounds.begin(); said != sounds.end(); ++said) {
        const Mouth& shape = *said->mouth;
        const auto to = std::find_if(said, sounds.end(), vowel);  // a consonant prepares the vowel after it
        const auto& goal = to == sounds.end() ? calm : to->mouth->from;
        const double accent = to == sounds.end() ? 0 : to->main ? 6 : to->stressed ? 3 : 0;  // semitones
        const double begin = end;
        end += said->seconds;
        for (double t; (t = double(course[tone].size()) * moment) < end - moment / 2;) {
            const double done = (t - begin) / said->seconds, late = t / all;
            for (const std::size_t k : {first, second, third})
                course[k].push_back(who.size * (shape.from[k] == next
                                                    ? goal[k]
                                                    : shape.from[k] + done * (shape.to[k] - shape.from[k])));
            const double melody = cry ? 8 - 14 * late : accent - 20 * std::max(0.0, late - 0.6);
            course[tone].push_back(who.hz * semitones(higher + who.lively * melody));
            const double ends = std::min(1.0, (all - t) / 0.03), open = done < shape.shut ? 0 : ends;
            const double bursts = shape.shut > 0 ? 14 * (done - shape.shut) / (1 - shape.shut) : 0;  // and fades, in dB
            course[voice].push_back(ends * decibels(shape.voice - (vowel(*said) && !said->stressed ? 3 : 0)));
            course[breath].push_back(open * decibels(shape.breath));
            const double swells = shape.shut > 0 ? 1 : std::min({1.0, (t - begin) / 0.018, (end - t) / 0.012});
            course[hiss].push_back(open * swells * decibels(shape.hiss - bursts));
            course[place].push_back(std::sqrt(who.size) * (shape.place == next ? 1.1 * goal[second] : shape.place));
            course[width].push_back(shape.width);
        }
    }
    for (const Part part : {first, second, third}) smooth(course[part], 9);
    smooth(course[tone], 14);
    smooth(course[voice], 4);
    for (const Part part : {breath, hiss}) smooth(course[part], 1);
    return course;
}
}

Signal speak(std::string_view recipe, double seconds) {
    const auto words = split(recipe, " ");
    const auto who = std::ranges::find(speakers, words[0], &Speaker::name);
    if (who == std::end(speakers) || words.size() < 3) throw std::runtime_error("nobody says " + std::string(recipe));
    std::vector<Said> sounds;
    for (std::size_t i = 2; i < words.size(); ++i) read(words[i], i + 1 == words.size(), sounds);
    const bool cry = words[2][0] == '!';
    if (cry)
        for (Said& said : sounds) said.seconds = std::max(said.seconds, 0.17);  // a shorter one is only a thud
    fit(sounds, seconds);
    const Course now = course(sounds, *who, words[1][0] - '0', cry);

    Signal signal(samples(seconds));
    std::array<Resonator, 6> throat;
    std::array<Resonator, 2> teeth;
    std::uint32_t chance = 1;
    double turn = 0, before = 0;  // of the vocal cords: from 0 to 1, and the air they let through
    double own = 0, last = 0;     // no turn is quite like the last one, by which one knows a living voice
    constexpr std::size_t each = samples(moment);
    for (std::size_t i = 0; i < std::min(signal.size(), each * now[tone].size()); ++i) {
        const std::size_t at = i / each;
        if (i % each == 0) {
            const double hz[] = {now[first][at],   now[second][at],  now[third][at],
                                 who->size * 4200, who->size * 5300, who->size * 6900};
            constexpr double widths[] = {110, 140, 220, 350, 500, 900};
            for (std::size_t k = 0; k < throat.size(); ++k) throat[k].tune(hz[k], widths[k]);
            for (Resonator& one : teeth) one.tune(now[place][at], now[width][at]);
        }
        chance ^= chance << 13;
        chance ^= chance >> 17;
        chance ^= chance << 5;
        const double noise = chance / 2147483648.0 - 1;
        const double step = now[tone][at] * (1 + 0.012 * own) / sample_rate;
        turn += step;
        if (turn >= 1) {
            turn -= 1;
            own = noise;
        }
        const double air = cords(turn, step, who->open, who->air * noise), low = who->bright * before;
        before = air;
        const double voiced = now[voice][at] * (1 + 0.06 * own);
        double sound = voiced * (air - low) / (1 - 0.9 * who->bright) + now[breath][at] * noise;
        for (Resonator& one : throat) sound = one.voice(sound);
        // With each turn some breath passes the teeth, too.
        sound += (turn < who->open ? 0.7 : 0.2) * who->air * voiced * (noise - last);
        last = noise;
        double edge = noise;
        for (Resonator& one : teeth) edge = one.noise(edge);
        signal[i] = float(sound + 210 * now[hiss][at] * edge / std::sqrt(now[width][at]));
    }
    return signal;
}
