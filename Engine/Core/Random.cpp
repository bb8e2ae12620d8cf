#include "Engine/Core/Random.h"

#include <chrono>

namespace Engine {

Random& Random::Shared() {
    static Random random(SeedFromClock());
    return random;
}

static bool g_isRepeatable = false;

void Random::MakeRepeatable(uint64_t seed) {
    Shared().Seed(seed);
    g_isRepeatable = true;
}

uint64_t Random::SeedFromClock() {
    if (g_isRepeatable) return Shared().Next();
    return static_cast<uint64_t>(std::chrono::system_clock::now().time_since_epoch().count());
}

void Random::Seed(uint64_t seed) {
    _state = seed + 0x9E3779B97F4A7C15u;
    Next();
}

// A permuted congruential generator: 64 bits of state, 32 bits out.
uint32_t Random::Next() {
    uint64_t old = _state;
    _state = old * 6364136223846793005u + 1442695040888963407u;
    auto mixed = static_cast<uint32_t>(((old >> 18u) ^ old) >> 27u);
    auto turn = static_cast<uint32_t>(old >> 59u);
    return mixed >> turn | mixed << ((32 - turn) & 31);
}

int Random::Range(int from, int to) {
    if (to <= from) return from;
    auto span = static_cast<uint64_t>(static_cast<int64_t>(to) - from);
    return static_cast<int>(from + static_cast<int64_t>(Next() * span >> 32));
}

float Random::Range(float from, float to) {
    return from + (to - from) * static_cast<float>(Next() / 4294967295.0);
}

}  // namespace Engine
