/*
 * Counts every request for memory by replacing the global new and delete, and times the frames of
 * a world that the caller has built. The count and the clock are read before and after the
 * benchmark loop, so the warm-up stays out of both averages.
 */
#include "Benchmarks/Measure.h"

#include <chrono>
#include <cstdlib>
#include <new>

#include "Engine/Core/Frame.h"
#include "Engine/Graphics/DrawList.h"

namespace {
int64_t g_allocations = 0;  // of the main thread and all others; a lost count does no harm
}

void* operator new(size_t size) {
    ++g_allocations;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept {
    std::free(memory);
}
void operator delete(void* memory, size_t) noexcept {
    std::free(memory);
}

void Measure::Frames(benchmark::State& state, double limit) {
    constexpr double frame = 1.0 / 60;
    for (int i = 0; i < 30; ++i) Engine::Frame::Step(frame);  // lists grow to their final size

    const int64_t before = g_allocations;
    const auto start = std::chrono::steady_clock::now();
    for (auto _ : state) Engine::Frame::Step(frame);
    const std::chrono::duration<double, std::milli> passed = std::chrono::steady_clock::now() - start;

    const auto frames = static_cast<double>(state.iterations());
    state.counters["allocations"] = static_cast<double>(g_allocations - before) / frames;
    state.counters["limit_ms"] = limit;
    // This extra frame runs after the clock was read, so its drawing figures cost the average
    // nothing.
    Engine::Renderer::BeginFrame();
    Engine::Frame::Step(frame);
    state.counters["draw_calls"] = Engine::Renderer::ThisFrame().DrawCalls;
    state.counters["triangles"] = Engine::Renderer::ThisFrame().Triangles;
    // An average: 300 frames in 450 ms are 1.5 ms each, and one slow frame alone need not raise
    // the label.
    if (passed.count() / frames > limit) state.SetLabel("TOO SLOW");
}
