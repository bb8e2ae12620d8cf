/*
 * Shows how far a delivery has come by moving a car along a road and writing the time left.
 * Constructed() starts loading car and road without waiting, so ShowTime() can place the car's
 * holder before the picture is there. No timer runs here: the caller drives the progress through
 * ShowTime().
 */
#include "Game/Restaurant/UI/WorkTableUpgrade/DeliveryComponent.h"

#include <algorithm>

#include "Engine/Graphics/DrawList.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIImage.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/ToolkitUtils.h"

namespace Game {

UI_CLASS(DeliveryComponent);

constexpr const char* Road = "Assets/Game/Materials/ui_scroll.mat";
constexpr const char* Car = "Assets/Game/UI/Restaurant/DeliverCar.txt";
constexpr const char* Lightning = "Assets/Game/Effects/Effect_UI_shandianpeisong.prefab";
constexpr float RoadStart = 156, RoadLength = 575;

void DeliveryComponent::Constructed() {
    _textLeftTime = Need("TextLeftTime");
    _carHolder = Need<UIGraph>("CarHolder");
    _effectHolder = Need<UIGraph>("EffectHolder");
    ToolkitUtils::CreateObjectToGGraph(Car, _carHolder, 100, true).Detach();
    LoadRoad().Detach();
}

// Only its own part of the package's picture may run.
Task<> DeliveryComponent::LoadRoad() {
    auto material = co_await AssetsManager::Instance().LoadAssetAsync<Material>(Road);
    Handle<UIImage> road = Need<UIImage>("CarBackground/bg");
    if (!material || !road->GetSprite()) co_return;
    // The region is written to a copy, which leaves the loaded asset itself unchanged.
    material = material->Copy();
    Rect part = road->GetSprite()->Uv();
    material->Values["Region"] = {part.X, part.Y, part.Width, part.Height};
    road->SetMaterial(material);
}

void DeliveryComponent::ShowTime(double secondsLeft, int secondsInAll) {
    secondsLeft = std::max(secondsLeft, 0.0);
    _textLeftTime->SetText(TimeKit::GetLeftTimeText(static_cast<int64_t>(secondsLeft)));
    // With 30 of 120 seconds left, way is 0.75 and X is 156 + 575 * 0.75 = 587.25. More time left
    // than the total keeps the car at 156, and a total of 0 puts it at the end, 731.
    double way = secondsInAll > 0 ? 1 - std::min(secondsLeft / secondsInAll, 1.0) : 1;
    _carHolder->SetX(RoadStart + RoadLength * static_cast<float>(way));
}

Task<> DeliveryComponent::PlayLightning() {
    // The effect goes on by itself for 1.5 seconds after it is loaded, while the caller may
    // continue after 0.1.
    ShowLightning().Detach();
    co_await Seconds(0.1);
}

Task<> DeliveryComponent::ShowLightning() {
    co_await ToolkitUtils::CreateObjectToGGraph(Lightning, _effectHolder, 100);
    co_await Seconds(1.5);
    _effectHolder->SetContent(nullptr);
}

}  // namespace Game
