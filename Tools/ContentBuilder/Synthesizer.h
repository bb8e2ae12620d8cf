// Makes sounds out of nothing: tones of a few instruments, noises, and a room around them. Whoever adds to a sound that
// loops need not care for its end: what rings on beyond it comes back in at the beginning.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Core/Random.h"

class Synthesizer {
public:
    static constexpr int Rate = 24000;  // half of what devices play, so that their way to it is clean

    struct Strike {
        double At = 0;       // seconds
        double Seconds = 0;  // until it has faded, or as long as a wind instrument is blown
        double From = 440;   // Hz; a noise lies around them
        double To = 440;
        double Volume = 1;
        double Attack = 0;   // seconds until it is there; 0: as usual for the instrument
        double Vibrato = 0;  // semitones up and down
        double Width = 1;    // of a noise, in octaves
        std::string Vowels;  // that a voice goes through: "ao"
    };

    // Without a length it grows with what is added; with one it loops.
    explicit Synthesizer(uint64_t seed, double loopSeconds = 0);

    static bool HasInstrument(std::string_view name);
    static bool IsBlown(std::string_view instrument);  // else it is struck once and rings on
    void Play(std::string_view instrument, const Strike& strike);
    void Noise(const Strike& strike);
    void Drum(std::string_view name, double at, double volume);
    static bool HasDrum(std::string_view name);
    void AddRoom(double amount);  // 0 to 1; the last thing to do

    // Gives its samples away, from -1 to 1. Volume 1 is as loud as any sound of the game should be. The ear goes by
    // power: a sound is as loud as its loudest moment, a piece of music as the mean of all that isn't silent.
    std::vector<float> Finish(double volume);
    std::vector<float> FinishMusic(double volume);

    Engine::Random Dice;

private:
    void Put(int64_t sample, double value);
    std::vector<float> Scale(double gain);
    void PlayString(const Strike& strike);
    std::vector<float> _samples;
    bool _loops;
};
