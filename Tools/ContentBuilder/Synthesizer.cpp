#include "Tools/ContentBuilder/Synthesizer.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <numeric>

namespace {

constexpr double Tau = 2 * std::numbers::pi;
constexpr double HighestTone = Synthesizer::Rate * 0.45;  // what lies above would come back as another tone
constexpr double FadeAtEnd = 0.008;                       // seconds; no sound ends with a click

struct Partial {
    double Ratio, Volume;
    double Fading = 1;  // how much faster than the lowest one
};
struct Instrument {
    std::string_view Name;
    bool IsBlown;  // it holds its tone until the end
    double Attack;
    std::vector<Partial> Partials;
    double Volume = 1;
};
const std::vector<Instrument>& Instruments() {
    static const std::vector<Instrument> all{
        {"sine", false, 0.003, {{1, 1}}},
        {"marimba", false, 0.002, {{1, 1}, {3.93, 0.25, 3}, {9.2, 0.08, 7}}},
        {"bell", false, 0.001, {{1, 1}, {2.76, 0.5, 1.6}, {5.4, 0.28, 2.6}, {8.93, 0.12, 4}}},
        {"musicbox", false, 0.001, {{1, 1}, {2, 0.2, 1.5}, {3.01, 0.3, 2}, {6.2, 0.1, 4}}},
        {"piano", false, 0.003, {{1, 1}, {2, 0.5, 1.3}, {3, 0.28, 1.7}, {4, 0.14, 2.2}, {5, 0.08, 2.8}, {7, 0.03, 4}}},
        {"bass", false, 0.006, {{1, 1}, {2, 0.6, 1.5}, {3, 0.3, 2}, {4, 0.12, 2.5}}, 0.5},
        {"glass", false, 0.001, {{1, 1}, {2.32, 0.6, 1.2}, {4.25, 0.4, 1.8}, {6.63, 0.25, 2.5}}},
        {"wood", false, 0.001, {{1, 1}, {2.57, 0.5, 2}, {4.9, 0.3, 3}}},
        {"metal", false, 0.001, {{1, 1}, {1.51, 0.7}, {2.33, 0.7, 1.2}, {3.61, 0.5, 1.5}, {5.13, 0.4, 2}}},
        {"flute", true, 0.05, {{1, 1}, {2, 0.12}, {3, 0.05}}},
        {"whistle", true, 0.03, {{1, 1}, {2, 0.03}}},
        {"organ", true, 0.03, {{1, 1}, {2, 0.5}, {3, 0.2}, {4, 0.2}, {6, 0.08}}},
        {"accordion", true, 0.04, {{1, 0.7}, {1.005, 0.7}, {2, 0.5}, {2.011, 0.35}, {3, 0.3}, {4, 0.25}, {5, 0.15}, {6, 0.1}}},
        {"fiddle", true, 0.035, {{1, 0.8}, {2, 0.7}, {3, 0.5}, {4, 0.35}, {5, 0.3}, {6, 0.18}, {7, 0.14}, {8, 0.1}}},
        {"clarinet", true, 0.03, {{1, 1}, {3, 0.4}, {5, 0.2}, {7, 0.1}, {2, 0.05}}},
        {"brass", true, 0.04, {{1, 0.8}, {2, 1}, {3, 0.8}, {4, 0.5}, {5, 0.35}, {6, 0.2}, {7, 0.12}, {8, 0.08}}},
        {"pad", true, 0.35, {{1, 0.6}, {1.004, 0.6}, {2, 0.2}, {2.006, 0.15}, {3, 0.06}}},
        {"buzz", true, 0.005, {{1, 1}, {2, 0.5}, {3, 0.33}, {4, 0.25}, {5, 0.2}, {6, 0.17}, {7, 0.14}, {8, 0.12}}},
    };
    return all;
}
const Instrument* Find(std::string_view name) {
    auto found = std::ranges::find(Instruments(), name, &Instrument::Name);
    return found == Instruments().end() ? nullptr : &*found;
}

double Sine(double turns) {
    static const auto table = [] {
        std::array<float, 4097> made;
        for (size_t i = 0; i < made.size(); ++i)
            made[i] = static_cast<float>(std::sin(Tau * static_cast<double>(i) / 4096));
        return made;
    }();
    double place = (turns - std::floor(turns)) * 4096;
    auto index = static_cast<size_t>(place);
    return std::lerp(table[index], table[index + 1], static_cast<float>(place - static_cast<double>(index)));
}

double Slide(double from, double to, double ratio) {
    return from * std::pow(to / from, ratio);
}

// How loud a voice is at a frequency while it speaks a vowel.
double Throat(char vowel, double hertz) {
    struct Vowel {
        char Letter;
        double First, Second;
    };
    static constexpr Vowel vowels[] = {
        {'a', 800, 1200}, {'e', 450, 1900}, {'i', 300, 2300}, {'o', 480, 850}, {'u', 320, 700}};
    for (const Vowel& each : vowels) {
        if (each.Letter != vowel) continue;
        auto peak = [&](double center, double width) {
            double away = (hertz - center) / width;
            return 1 / (1 + away * away);
        };
        return peak(each.First, 90) + 0.6 * peak(each.Second, 130) + 0.15 * peak(2900, 250);
    }
    return 0;
}

}  // namespace

Synthesizer::Synthesizer(uint64_t seed, double loopSeconds)
    : Dice(seed), _samples(static_cast<size_t>(loopSeconds * Rate)), _loops(loopSeconds > 0) {}

bool Synthesizer::HasInstrument(std::string_view name) {
    return name == "string" || name == "voice" || Find(name);
}

bool Synthesizer::IsBlown(std::string_view name) {
    const Instrument* instrument = Find(name);
    return name == "voice" || (instrument && instrument->IsBlown);
}

void Synthesizer::Put(int64_t sample, double value) {
    auto at = static_cast<size_t>(std::max<int64_t>(sample, 0));
    if (_loops)
        at %= _samples.size();
    else if (at >= _samples.size())
        _samples.resize(at + 1);
    _samples[at] += static_cast<float>(value);
}

void Synthesizer::Play(std::string_view name, const Strike& strike) {
    if (name == "string") return PlayString(strike);
    Instrument voice{"voice", true, 0.02, {}};
    const Instrument* instrument = Find(name);
    if (name == "voice") {
        double lowest = std::min(strike.From, strike.To);
        for (int i = 1; i <= 40 && i * lowest < 5000; ++i) voice.Partials.push_back({static_cast<double>(i), 1.0 / i});
        instrument = &voice;
    }
    if (!instrument) return;

    auto count = static_cast<int64_t>(strike.Seconds * Rate), start = static_cast<int64_t>(strike.At * Rate);
    double attack = strike.Attack > 0 ? strike.Attack : std::min(instrument->Attack, strike.Seconds / 3);
    double release = instrument->IsBlown
                         ? std::clamp(strike.Attack, std::min(0.08, strike.Seconds / 3), strike.Seconds / 2)
                         : FadeAtEnd;
    double sum = 0;
    for (const Partial& partial : instrument->Partials) sum += partial.Volume;

    std::vector<double> turns(instrument->Partials.size());
    std::vector<double> volumes(turns.size());
    double hertz = strike.From;
    for (int64_t i = 0; i < count; ++i) {
        double time = static_cast<double>(i) / Rate, ratio = time / strike.Seconds;
        if (i % 32 == 0) {  // what changes slowly
            hertz = Slide(strike.From, strike.To, ratio);
            if (strike.Vibrato > 0) hertz *= std::exp2(strike.Vibrato / 12 * Sine(time * 5.5));
            for (size_t p = 0; p < turns.size(); ++p) {
                const Partial& partial = instrument->Partials[p];
                double now = partial.Volume / sum;
                if (!instrument->IsBlown) now *= std::exp(-5.5 * ratio * partial.Fading);
                if (partial.Ratio * hertz > HighestTone) now = 0;
                if (!strike.Vowels.empty()) {
                    double place = ratio * static_cast<double>(strike.Vowels.size() - 1);
                    auto at = static_cast<size_t>(place);
                    char next = strike.Vowels[std::min(at + 1, strike.Vowels.size() - 1)];
                    now *= 4 * std::lerp(Throat(strike.Vowels[at], partial.Ratio * hertz),
                                         Throat(next, partial.Ratio * hertz), place - static_cast<double>(at));
                }
                volumes[p] = now;
            }
        }
        double volume = std::min({1.0, time / attack, (strike.Seconds - time) / release}) * strike.Volume * instrument->Volume;
        double value = 0;
        for (size_t p = 0; p < turns.size(); ++p) {
            if (volumes[p] == 0) continue;
            turns[p] += instrument->Partials[p].Ratio * hertz / Rate;
            value += volumes[p] * Sine(turns[p]);
        }
        Put(start + i, value * volume);
    }
}

// A plucked string: a short noise that runs round and round and gets softer on its way.
void Synthesizer::PlayString(const Strike& strike) {
    double period = Rate / strike.From - 0.5;
    auto length = static_cast<size_t>(period);
    double between = period - static_cast<double>(length);
    std::vector<double> string(length + 1);
    double before = 0;
    double middle = 0;
    for (double& each : string) middle += each = before = std::lerp(before, Dice.Range(-1.0f, 1.0f), 0.55);
    middle /= static_cast<double>(string.size());
    double power = 0;
    for (double& each : string) {
        each -= middle;
        power += each * each;
    }
    double loudness = 0.5 / std::sqrt(power / static_cast<double>(string.size()) + 1e-9);
    double kept = std::pow(0.003, 1 / (strike.Seconds * strike.From));
    auto count = static_cast<int64_t>(strike.Seconds * Rate), start = static_cast<int64_t>(strike.At * Rate);
    double last = 0;
    for (int64_t i = 0; i < count; ++i) {
        size_t at = static_cast<size_t>(i) % string.size(), next = (at + 1) % string.size();
        double value = std::lerp(string[next], string[at], between);
        string[at] = kept * 0.5 * (value + last);
        last = value;
        double time = static_cast<double>(i) / Rate;
        Put(start + i,
            value * std::min({1.0, time / 0.001, (strike.Seconds - time) / FadeAtEnd}) * strike.Volume * loudness);
    }
}

void Synthesizer::Noise(const Strike& strike) {
    auto count = static_cast<int64_t>(strike.Seconds * Rate), start = static_cast<int64_t>(strike.At * Rate);
    // One that swells ebbs away just as slowly; several of them in a row are an even noise.
    bool swells = strike.Attack >= strike.Seconds / 3;
    double attack = std::max(strike.Attack, 0.002), release = swells ? strike.Attack : FadeAtEnd;
    double low = 0, band = 0, damping = std::clamp(strike.Width * 0.7, 0.05, 1.4);
    double gain = 1.3 * std::sqrt(damping);
    for (int64_t i = 0; i < count; ++i) {
        double time = static_cast<double>(i) / Rate, ratio = time / strike.Seconds;
        double tuning = std::tan(Tau / 2 * std::min(Slide(strike.From, strike.To, ratio), HighestTone) / Rate);
        double input = Dice.Range(-1.0f, 1.0f) - low;
        double now = (band + tuning * input) / (1 + tuning * (tuning + damping));
        double under = low + tuning * now;
        band = 2 * now - band;
        low = 2 * under - low;
        double volume = std::min({1.0, time / attack, (strike.Seconds - time) / release});
        if (!swells) volume *= std::exp(-4 * ratio);
        Put(start + i, now * gain * volume * strike.Volume);
    }
}

namespace {

struct DrumSound {
    std::string_view Name;
    double From, To, Seconds;                     // of its skin
    double NoiseFrom, NoiseSeconds, NoiseVolume;  // of what rattles
    double Volume;
};
constexpr DrumSound Drums[] = {
    {"kick", 130, 45, 0.22, 900, 0.02, 0.3, 0.45},   {"tom", 190, 110, 0.25, 900, 0.03, 0.2, 0.4},
    {"snare", 210, 170, 0.1, 2600, 0.16, 0.7, 0.5},  {"brush", 0, 0, 0, 3200, 0.12, 1, 0.35},
    {"shaker", 0, 0, 0, 3600, 0.05, 1, 0.25},        {"clap", 0, 0, 0, 1500, 0.1, 1, 0.5},
    {"block", 920, 900, 0.07, 2000, 0.01, 0.1, 0.4}, {"triangle", 3500, 3500, 0.4, 3500, 0.01, 0.1, 0.15}};

const DrumSound* FindDrum(std::string_view name) {
    auto found = std::ranges::find(Drums, name, &DrumSound::Name);
    return found == std::end(Drums) ? nullptr : found;
}

}  // namespace

bool Synthesizer::HasDrum(std::string_view name) {
    return FindDrum(name) != nullptr;
}

void Synthesizer::Drum(std::string_view name, double at, double volume) {
    const DrumSound* drum = FindDrum(name);
    if (!drum) return;
    volume *= drum->Volume;
    if (drum->Seconds > 0)
        Play("sine", {.At = at, .Seconds = drum->Seconds, .From = drum->From, .To = drum->To, .Volume = volume});
    Noise({.At = at,
           .Seconds = drum->NoiseSeconds,
           .From = drum->NoiseFrom,
           .To = drum->NoiseFrom,
           .Volume = volume * drum->NoiseVolume});
}

// Four combs and two all-passes. A loop goes through them twice, so that its beginning already has its end's echo.
void Synthesizer::AddRoom(double amount) {
    if (amount <= 0) return;
    if (!_loops) _samples.resize(_samples.size() + static_cast<size_t>(amount * 1.2 * Rate));
    constexpr size_t combs[] = {713, 809, 887, 971}, passes[] = {271, 97};
    std::vector<float> lines[6];
    for (size_t i = 0; i < 4; ++i) lines[i].resize(combs[i]);
    for (size_t i = 0; i < 2; ++i) lines[4 + i].resize(passes[i]);
    double soft[4] = {};
    std::vector<float> dry = _samples;
    for (int round = _loops ? 0 : 1; round < 2; ++round) {
        size_t count = dry.size();
        for (size_t i = 0; i < count; ++i) {
            size_t time = i + static_cast<size_t>(round) * count;
            double wet = 0;
            for (size_t c = 0; c < 4; ++c) {
                float& cell = lines[c][time % combs[c]];
                wet += cell;
                soft[c] = std::lerp(static_cast<double>(cell), soft[c], 0.35);
                cell = static_cast<float>(dry[i] + soft[c] * (0.7 + 0.18 * amount));
            }
            for (size_t p = 0; p < 2; ++p) {
                float& cell = lines[4 + p][time % passes[p]];
                double out = cell - 0.5 * wet;
                cell = static_cast<float>(wet + 0.5 * out);
                wet = out;
            }
            if (round == 1) _samples[i] = static_cast<float>(dry[i] + wet * amount * 0.35);
        }
    }
    if (_loops) return;
    for (size_t i = 0, fade = Rate / 20; i < fade && i < _samples.size(); ++i)
        _samples[_samples.size() - 1 - i] *= static_cast<float>(i) / static_cast<float>(fade);
}

namespace {

// What lies deep the ear hardly hears, and a phone hardly plays.
std::vector<float> Heard(const std::vector<float>& samples) {
    constexpr double deep = 250;
    const double kept = std::exp(-Tau * deep / Synthesizer::Rate);
    std::vector<float> heard;
    heard.reserve(samples.size());
    double below = 0;
    for (float sample : samples) {
        below = std::lerp(static_cast<double>(sample), below, kept);
        heard.push_back(static_cast<float>(sample - below));
    }
    return heard;
}

double LoudestPower(const std::vector<float>& samples) {
    const size_t window = Synthesizer::Rate / (samples.size() > 5 * Synthesizer::Rate ? 2 : 20);
    double power = 1e-9, sum = 0;
    for (size_t i = 0; i < samples.size(); ++i) {
        sum += samples[i] * samples[i];
        if (i >= window) sum -= samples[i - window] * samples[i - window];
        power = std::max(power, sum / static_cast<double>(window));
    }
    return power;
}

double MeanPower(const std::vector<float>& samples) {
    constexpr size_t window = Synthesizer::Rate / 2;
    constexpr double silent = 0.01;  // of the loudest window's power
    std::vector<double> powers;
    for (size_t begin = 0; begin + window <= samples.size(); begin += window) {
        double sum = 1e-9;
        for (size_t i = begin; i < begin + window; ++i) sum += samples[i] * samples[i];
        powers.push_back(sum / static_cast<double>(window));
    }
    const double least = silent * std::ranges::max(powers);
    std::erase_if(powers, [least](double power) { return power < least; });
    return std::reduce(powers.begin(), powers.end()) / static_cast<double>(powers.size());
}

}  // namespace

std::vector<float> Synthesizer::Finish(double volume) {
    constexpr double loudest = 0.16;
    return Scale(loudest * volume / std::sqrt(LoudestPower(Heard(_samples))));
}

std::vector<float> Synthesizer::FinishMusic(double volume) {
    constexpr double usual = 0.1;
    return Scale(usual * volume / std::sqrt(MeanPower(Heard(Heard(_samples)))));
}

// No peak may be cut off.
std::vector<float> Synthesizer::Scale(double gain) {
    if (_loops) {  // begins at a silent moment just before the first beat
        auto quietest = std::min_element(_samples.end() - Rate / 50, _samples.end(),
                                         [](float a, float b) { return std::abs(a) < std::abs(b); });
        std::rotate(_samples.begin(), quietest, _samples.end());
    }
    constexpr double highest = 0.6;  // a busy kitchen and music together stay below 1
    double peak = 1e-9;
    for (float sample : _samples) peak = std::max(peak, std::abs(static_cast<double>(sample)));
    gain = std::min(gain, highest / peak);
    while (!_loops && !_samples.empty() && std::abs(_samples.back()) * gain < 0.0003) _samples.pop_back();
    for (float& sample : _samples) sample *= static_cast<float>(gain);
    return std::move(_samples);
}
