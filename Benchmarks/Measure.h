// A benchmark builds a small world and hands its frames over to be measured. Nothing is drawn onto a device: the
// figures are the engine's own time on one core, and how often it asked for memory in a frame.
#pragma once

#include <benchmark/benchmark.h>

namespace Measure {

// `limit` is what we promise, in milliseconds a frame; a slower world says so beside its figure.
void Frames(benchmark::State& state, double limit);

}  // namespace Measure
