// A sound as the game reads it.
#pragma once

#include <span>
#include <string>

// One channel of samples from -1 to 1 as Ogg Vorbis, or as WAV where that is smaller: the shortest sounds.
std::string WriteSound(std::span<const float> samples, int rate);
