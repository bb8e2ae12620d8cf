/*
 * Guards the boosters of a duel and shows a tip that closes by itself. A click reaches the
 * ordinary item only if the level manager allows it; without a duel it does nothing.
 */
#include "Game/RestaurantPK/Restaurant/DuelBoosters.h"

#include "Engine/Animation/Skeleton.h"
#include "Engine/Core/Frame.h"
#include "Game/RestaurantPK/Restaurant/RestaurantPKLevelManager.h"

namespace Game {

REGISTER_CLASS(RestaurantPKShortcutToolItem);
REGISTER_CLASS(RestaurantPKPropUseCountLimitTips);

void RestaurantPKShortcutToolItem::OnClick() {
    auto duel = RestaurantPKLevelManager::Duel();
    if (duel && duel->CheckCanUseShortcutToolAndShowTips()) ShortcutToolItem::OnClick();
}

void RestaurantPKShortcutToolItem::ToGrey() {
    static const auto grey = std::make_shared<Material>("Grey");
    for (const auto& picture : GetObject().GetAllInChildren<CanvasImage>(true)) picture->Material = grey;
    for (const auto& icon : GetObject().GetAllInChildren<Skeleton>(true)) icon->Tint = {0.6f, 0.6f, 0.6f, 1};
}

void RestaurantPKPropUseCountLimitTips::Show() {
    constexpr float Seconds = 5;
    const bool isShown = _remainShowTime > 0;
    // A further call while the tip is up only fills the time again; the ShowUI already running
    // counts it down.
    _remainShowTime = Seconds;
    if (!isShown) ShowUI().Detach();
}

Tween RestaurantPKPropUseCountLimitTips::ScaleTo(float to, Ease ease) {
    Tween::KillAllOf(*this);
    // The start is the opposite of the goal: growing to 1 begins at 0, shrinking to 0 begins at 1.
    return Tween::FromTo<float>(*this, 1 - to, to, 0.2f, [this](float size) { GetObject().SetLocalScale(size); })
        .SetEase(ease);
}

Task<> RestaurantPKPropUseCountLimitTips::ShowUI() {
    GetObject().SetActive(true);
    ScaleTo(1, Ease::BackOut);
    while (_remainShowTime > 0) {
        co_await NextFrame();
        _remainShowTime -= static_cast<float>(Clock::DeltaTime());
    }
    ScaleTo(0, Ease::BackIn).OnComplete([this] {
        // Show may have come again during the 0.2 seconds of shrinking; then the time is above 0
        // and the tip must stay.
        if (_remainShowTime <= 0) GetObject().SetActive(false);
    });
}

}  // namespace Game
