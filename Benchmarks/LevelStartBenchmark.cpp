#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/LevelSelect/LevelSelectWindow.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

template <class Action>
double Seconds(Action action) {
    auto start = std::chrono::steady_clock::now();
    action();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

// The town of a player who has a choice of boosters and pets.
class Town : public GameWindows {
public:
    Town() {
        Profile<RestaurantProfile>()->DebugChangePassedLevel(21002008);
        for (const ConsumablesEntry* booster :
             Config<ConsumablesConfig>().GetItemsByTypes(ConsumableType::RestaurantTool)) {
            auto item = Profile<ConsumablesProfile>()->GetOrCreateEntry(booster->Id);
            item->PlayedUnlockAnim = true;
            item->Count = 2;
        }
        for (int pet : {26001001, 26001002, 26002001}) Profile<PetProfile>()->AddFragment(pet, 30);
        Scene::Load("MainTown", false);
        Pass(2);
        Frame::SetDrawing(true);
    }
    // From the tap to the window's first picture: the work alone, without waits for the next frame.
    double Open(int level) {
        return Seconds([&] {
            UIWindowHelper::OpenLevelSelectWindow(level);
            do Frame::Step(Step);
            while (!Windows().IsShowingWindow(LevelSelectWindow::ClassViewName));
        });
    }
    // Answers how long the slowest frame took while it slid in.
    double Close() {
        double slowest = 0;
        for (int i = 0; i < 30; ++i) slowest = std::max(slowest, Seconds([] { Frame::Step(Step); }));
        Windows().FindUIView<LevelSelectWindow>()->CloseWindow();
        Pass(1);
        return slowest;
    }
};

// The limits are what a player takes for at once: 100 ms when nothing of it was loaded yet, 30 ms from then on.
void OpeningTheLevelStart(benchmark::State& state) {
    bool isFirst = state.range(0) == 1;
    Town town;
    if (!isFirst) {
        town.Open(21001004);
        town.Close();
    }
    double longest = 0, slowestFrame = 0;
    for (auto _ : state) {
        double seconds = town.Open(21001010);
        state.SetIterationTime(seconds);
        longest = std::max(longest, seconds);
        slowestFrame = std::max(slowestFrame, town.Close());
    }
    state.counters["slowest frame, ms"] = slowestFrame * 1000;
    if (longest > (isFirst ? 0.1 : 0.03)) state.SetLabel("TOO SLOW");
}
BENCHMARK(OpeningTheLevelStart)
    ->ArgName("first")
    ->Arg(1)
    ->Unit(benchmark::kMillisecond)
    ->UseManualTime()
    ->Iterations(1);
BENCHMARK(OpeningTheLevelStart)
    ->ArgName("first")
    ->Arg(0)
    ->Unit(benchmark::kMillisecond)
    ->UseManualTime()
    ->Iterations(10);

}  // namespace
}  // namespace Game
