#include "Game/Decoration/HomeNpcController.h"

#include "Engine/Stage/StageRenderer.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Decoration/HomeNpc.h"

namespace Game {

REGISTER_CLASS(HomeNpcController);

void HomeNpcController::Init() {
    _people = GetObject().GetAllInChildren<HomeNpc>(true);
    for (const auto& person : _people) person->Init().Detach();
}

void HomeNpcController::MoveIn() {
    for (const auto& person : _people) person->MoveIn();
}

Task<> HomeNpcController::Celebrate(Vec3 place) {
    constexpr float Distance = 1.9f, Floor = -3.3f;
    constexpr int InFront = 40;
    std::vector<Handle<HomeNpc>> here = _people;
    std::erase_if(here, [](const auto& person) { return !person->GetObject().IsActive(); });
    float x = place.X - Distance * static_cast<float>(here.size() - 1) / 2;
    for (const auto& person : here) {
        person->Interrupt();
        person->GetObject().SetPosition({x, Floor});
        SetSortingOrder(person->GetObject(), InFront);
        person->Play("Celebrate", "GameWin");
        x += Distance;
    }
    SoundLoop bangs;
    bangs.Play(SoundEffect::FireworksLoopSound);
    auto fireworks = co_await AssetsManager::Instance().LoadAndInstanceAsync(
        "Assets/Game/Effect/Fireworks/Effect_Fireworks.txt", Owner());
    if (fireworks) {
        fireworks->SetPosition(place - Vec3{0, 1});
        fireworks->SetLocalScale(0.75f);
        SetSortingOrder(*fireworks, InFront + 1);
        fireworks->DestroyAfter(6);
    }
    co_await Seconds(4.5f);
    for (const auto& person : here)
        if (person) person->Live().Detach();
}

}  // namespace Game
