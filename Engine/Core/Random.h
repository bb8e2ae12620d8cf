// Random numbers that a test can fix. One source serves the whole game; whoever needs a row of its own keeps a private
// Random. The numbers for a seed are part of the contract: they never change with the library or the platform.
#pragma once

#include <cstddef>
#include <cstdint>
#include <utility>

namespace Engine {

class Random {
public:
    explicit Random(uint64_t seed) { Seed(seed); }
    static Random& Shared();
    static uint64_t SeedFromClock();  // another one in every run, unless the run is repeatable
    static void MakeRepeatable(uint64_t seed);  // the shared source, and all that take their seed from the clock

    void Seed(uint64_t seed);
    uint32_t Next();

    int Range(int from, int to);          // from <= n < to; an empty range gives from
    float Range(float from, float to);    // both ends are possible
    bool Coin() { return Next() >> 31; }
    float Ratio() { return Range(0.0f, 1.0f); }

    template <class List>
    auto& Pick(List& list) {
        return list[static_cast<size_t>(Range(0, static_cast<int>(list.size())))];
    }
    // Every order is equally likely.
    template <class List>
    void Shuffle(List& list) {
        for (int i = static_cast<int>(list.size()) - 1; i > 0; --i)
            std::swap(list[static_cast<size_t>(i)], list[static_cast<size_t>(Range(0, i + 1))]);
    }

private:
    uint64_t _state = 0;
};

}  // namespace Engine
