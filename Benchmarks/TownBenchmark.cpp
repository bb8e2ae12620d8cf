#include "Benchmarks/Measure.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/MainTown/Camera/CameraController.h"
#include "Game/MainTown/MainTownSceneController.h"
#include "Game/MainTown/TownController.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/LevelScore/LevelScoreWindow.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

// All its houses are open, and the camera is as far away as a pinch goes.
class BusyTown : public GameWindows {
public:
    BusyTown() {
        for (const LevelEntry& level : Config<LevelConfig>().AllEntries()) {
            Profile<RestaurantProfile>()->UpdatePassedLevel(level.Id, 3, 100, 0);
            Profile<BuildingProfile>()->DebugUnlock(Config<RestaurantConfig>().GetIdByRegionId(level.Region));
        }
        Scene::Load("MainTown", false);
        Pass(3);
        for (int i = 0; i < 40; ++i) {
            PressBack();  // whatever welcomes the player
            Pass(0.5);
        }
        CameraController::Instance()->UpdateScreenSize(7);
        Frame::SetDrawing(true);
    }
};

void LookingAtTheBusyTown(benchmark::State& state) {
    BusyTown town;
    Measure::Frames(state, 2);
}
BENCHMARK(LookingAtTheBusyTown)->Unit(benchmark::kMillisecond);

// From the tap on a restaurant to the first picture of its levels.
void OpeningTheLevelList(benchmark::State& state) {
    BusyTown town;
    double longest = 0;
    for (auto _ : state) {
        auto start = std::chrono::steady_clock::now();
        Windows().Open<LevelScoreWindow>(LevelScoreWindowData{1}).Detach();
        do Frame::Step(town.Step);
        while (!Windows().IsShowingWindow(LevelScoreWindow::ClassViewName));
        std::chrono::duration<double> passed = std::chrono::steady_clock::now() - start;
        state.SetIterationTime(passed.count());
        longest = std::max(longest, passed.count());
        Windows().FindUIView<LevelScoreWindow>()->CloseWindow();
        town.Pass(1);
    }
    if (longest > 0.1) state.SetLabel("TOO SLOW");
}
BENCHMARK(OpeningTheLevelList)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(10);

}  // namespace
}  // namespace Game
