#include "Benchmarks/Measure.h"
#include "Engine/Stage/Camera.h"
#include "Engine/Stage/Scene.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/DressUp/CharacterDressUpController.h"
#include "Game/DressUp/DressUpShared.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Tests/Engine/Graphics/OffscreenDevice.h"
#include "Tests/Game/RunningGame.h"

namespace Game {
namespace {

class Wardrobe : public RunningGame {
public:
    Wardrobe() {
        for (const ClothingEntry& row : Config<ClothingConfig>().AllEntries())
            if (row.IsOutfit()) Outfits.push_back(&row);
    }
    std::shared_ptr<CharacterDressUpController> MakeHeroine() {
        auto load = AssetsManager::Instance().LoadAndInstanceAsync(DressUpShared::RudPrefabPath);
        while (!load.IsDone()) Frame::Step(Step);
        auto dressing = std::make_shared<CharacterDressUpController>(load.await_resume());
        Finish(dressing->BuildCharacterByProfile());
        return dressing;
    }
    static void Finish(const Task<>& task) {
        while (!task.IsDone()) Frame::Step(Step);
    }
    std::vector<const ClothingEntry*> Outfits;
};

// From the tap until she wears all of it, with its pictures read anew: our own time, without the frames between.
void DressingAWholeOutfit(benchmark::State& state) {
    OffscreenDevice device(64, 64);
    Wardrobe game;
    auto heroine = game.MakeHeroine();
    size_t next = 0;
    double all = 0;
    for (auto _ : state) {
        const auto start = std::chrono::steady_clock::now();
        Wardrobe::Finish(heroine->ChangeSkinByDressUp(*game.Outfits[next++ % game.Outfits.size()], true));
        const std::chrono::duration<double> passed = std::chrono::steady_clock::now() - start;
        state.SetIterationTime(passed.count());
        all += passed.count();
    }
    if (all / static_cast<double>(state.iterations()) > 30e-3) state.SetLabel("TOO SLOW");
}
BENCHMARK(DressingAWholeOutfit)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(40);

// All of a guild in one window, each in another outfit.
void TenDressedCharacters(benchmark::State& state) {
    Wardrobe game;
    Scene::SetActive(*Scene::Create("Stage"));
    SceneObject::Create("Camera")->Add<Camera>()->HalfHeight = 8;
    std::vector<std::shared_ptr<CharacterDressUpController>> heroines;
    for (size_t i = 0; i < 10; ++i) {
        heroines.push_back(game.MakeHeroine());
        Wardrobe::Finish(heroines[i]->BuildCharacterByOutfit(*game.Outfits[i % game.Outfits.size()]));
        heroines[i]->CharacterObject()->SetLocalPosition({static_cast<float>(i) * 2 - 9, -6, 0});
    }
    Frame::SetDrawing(true);
    Measure::Frames(state, 2);
    Scene::Unload("Stage");
}
BENCHMARK(TenDressedCharacters)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Game
