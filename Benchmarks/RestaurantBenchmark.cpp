#include <chrono>

#include "Benchmarks/Measure.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Tests/Game/Restaurant/ScriptedPlayer.h"

namespace Game {
namespace {

constexpr int BusyLevel = 21001010;  // all devices of the first restaurant

// All seats are taken, and every box that feeds a device was touched.
void AFullRestaurant(benchmark::State& state) {
    ScriptedPlayer game;
    game.Enter(BusyLevel);
    if (!game.Level()) return state.SkipWithError("the level didn't start");
    game.Pass(20);
    for (const auto& box : game.Level()->WorkTable->GetAllInChildren<IngredientContainer>()) game.Tap(*box->Owner());
    Frame::SetDrawing(true);
    Measure::Frames(state, 2);
}
BENCHMARK(AFullRestaurant)->Unit(benchmark::kMillisecond)->Iterations(300);

void EnteringALevel(benchmark::State& state) {
    ScriptedPlayer game;
    auto start = std::chrono::steady_clock::now();
    for (auto _ : state) game.Enter(BusyLevel);
    std::chrono::duration<double> passed = std::chrono::steady_clock::now() - start;
    if (passed.count() > 0.7) state.SetLabel("TOO SLOW");
}
BENCHMARK(EnteringALevel)->Unit(benchmark::kMillisecond)->Iterations(1);

}  // namespace
}  // namespace Game
