// Values over time, for bones and for fields. People write a key as seconds:value:way to the next key, such as
// "0.5:1,1.2:BackOut"; without the last part the value eases in and out.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Motion/Tween.h"

namespace Engine {

struct KeyTrack {
    static constexpr uint8_t Step = 255;  // holds its value until the next key

    uint16_t Stride = 1;         // floats a key
    std::vector<float> Times;    // seconds, rising
    std::vector<uint8_t> Eases;  // from each key to the next: an Ease, or Step
    std::vector<float> Values;

    // Adds a written key. Answers what is wrong with it, or nothing. One number counts for the whole stride.
    std::string Add(std::string_view key, bool isColor = false);

    // The two keys around a moment, and how far it is from one to the other.
    struct Span {
        size_t From = 0, To = 0;
        float Ratio = 0;
    };
    Span At(float seconds) const;
    void Read(float seconds, float* values) const;
};

std::vector<std::string_view> SplitAt(std::string_view text, char separator);

}  // namespace Engine
