/*
 * Fills one scene with moving skeletons, running tweens and waiting coroutines, then has its
 * frames measured. The skeleton is composed as text and read by the engine's own parser, and all
 * guests are given the same data. What the tweens write to must stay alive until the measuring is
 * over.
 */
#include "Benchmarks/Measure.h"
#include "Engine/Animation/Skeleton.h"
#include "Engine/Animation/SkeletonText.h"
#include "Engine/Core/Task.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Stage/Camera.h"
#include "Engine/Stage/Scene.h"

namespace {

using namespace Engine;

class Dish final : public Object {
public:
    Vec2 Place;
    // The condition is never true, so the task is still waiting in whichever frame is measured.
    Task<> WaitForTheGuest() {
        while (true) co_await Until([] { return false; });
    }
};

// Thirty bones that all turn and show something.
std::shared_ptr<SkeletonData> Guest() {
    std::string parts, turns;
    for (int i = 0; i < 29; ++i) {
        const std::string name = "bone" + std::to_string(i);
        // For i = 2 this gives "bone bone2 at=6,5". The indentation is part of the text that the
        // parser reads.
        parts += "    bone " + name + " at=" + std::to_string(i * 3) +
                 ",5\n        drawing body\n            box size=20x20\n";
        turns += "            turn " + name + " 0:0 0.5:20 1:0\n";
    }
    const TextTree tree = TextTree::Parse("skeleton\n" + parts + "    animations\n        wave\n" + turns, "Guest.txt");
    auto data = tree.Lines().empty() ? nullptr : ReadSkeleton(tree);
    tree.LogErrors();
    return data;
}

// A full restaurant: a thousand tweens, a thousand waiting tasks and fifty guests.
void TweensTasksAndSkeletons(benchmark::State& state) {
    Renderer::SetWindowSize(1663, 768);
    Scene::SetActive(*Scene::Create("Restaurant"));
    SceneObject::Create("Camera")->Add<Camera>();
    const auto guest = Guest();
    if (!guest) return state.SkipWithError("the skeleton's text has mistakes");
    for (int i = 0; i < 50; ++i) {
        auto skeleton = SceneObject::Create("Guest")->Add<Skeleton>();
        skeleton->SetData(guest);
        if (!skeleton->Play("wave", true)) return state.SkipWithError("the skeleton does not move");
    }
    // Each dish is allocated on its own and kept here, because its tween holds a reference to its
    // Place.
    std::vector<std::unique_ptr<Dish>> dishes(1000);
    for (auto& dish : dishes) {
        dish = std::make_unique<Dish>();
        Tween::FromTo<Vec2>(dish.get(), {0, 0}, {100, 50}, 1, [&place = dish->Place](Vec2 to) {
            place = to;
        }).SetLoops(-1, true);
        dish->WaitForTheGuest().Detach();
    }
    Measure::Frames(state, 1.5);
    Scene::Unload("Restaurant");
}
BENCHMARK(TweensTasksAndSkeletons)->Unit(benchmark::kMillisecond);

}  // namespace
