#include "Game/Decoration/HomeNpcController.h"

#include <algorithm>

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
    constexpr float Distance = 1.6f, Room = 9.6f, Middle = -0.5f, Floor = -3.3f, SecondsToCome = 0.8f;
    constexpr int InFront = 40;
    std::vector<Handle<HomeNpc>> here = _people;
    std::erase_if(here, [&](const auto& person) { return !person->JoinParty({place.X + Room / 2, Floor}); });
    const float gaps = static_cast<float>(here.size()) - 1;
    const float distance = std::min(Distance, Room / std::max(gaps, 1.0f));
    float x = place.X + Middle - distance * gaps / 2;
    for (const auto& person : here) {
        person->Interrupt();
        SetSortingOrder(person->GetObject(), InFront);
        const Vec3 to{x, Floor};
        person->WalkTo(to, (to - person->GetObject().Position()).Length() / SecondsToCome).Detach();
        x += distance;
    }
    co_await Seconds(SecondsToCome);
    auto fireworks = co_await AssetsManager::Instance().LoadAndInstanceAsync(Party, Owner());
    if (fireworks) {
        fireworks->SetPosition(place);
        SetSortingOrder(*fireworks, InFront + 1);
        fireworks->DestroyAfter(6);
    }
    PlaySound(SoundEffect::Yeah);
    SoundLoop bangs;
    bangs.Play(SoundEffect::FireworksLoopSound);
    for (const auto& person : here)
        if (person) person->Play("Celebrate", "GameWin");
    co_await Seconds(4.5f);
    for (const auto& person : here)
        if (person) person->Live().Detach();
}

}  // namespace Game
