#include "Game/Common/GameComponent/HUD/CommonEnergyHudComponent.h"

#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Common/CommonRewardUI/IconFlyHelper.h"
#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/MoreEnergy/UI/FullEnergyWindow.h"
#include "Game/MoreEnergy/UI/MoreEnergyWindow.h"

namespace Game {

UI_CLASS(EnergyHudItem);
UI_CLASS(CommonEnergyHudComponent);

static constexpr const char* MaxIconPath = "ui://CommonHUDPackage/icon_max";
static constexpr const char* NormalIconPath = "ui://CommonHUDPackage/icon_heart";

void EnergyHudItem::Constructed() {
    HudItem::Constructed();
    MessageManager::Instance().RegisterMessage<MessageKey::EnergyManager_UpdateEnergyState>(
        this, &EnergyHudItem::UpdateEnergyState);
}

void EnergyHudItem::Initialize() {
    HudItem::Initialize();
    _imageHelp->SetVisible(false);
    UpdateEnergyState();
}

void EnergyHudItem::UpdateEnergyState() {
    if (_isPlayingChangeAnim || !_loaderIcon) return;
    const EnergyManager& hearts = EnergyManager::Instance();
    bool isUnlimited = hearts.IsUseSuperEnergy, isMissing = !isUnlimited && !hearts.IsFull();
    SetIcon(isUnlimited ? MaxIconPath : NormalIconPath);
    _textValue->SetText(isUnlimited || isMissing
                            ? TimeKit::GetLeftTimeText(hearts.LeftTime, DateTimeFormat::Colon_NotShowHours)
                            : StringUtils::GetLocalizedString("MAX_FULL"));
    _currentDisplayValue = hearts.PlayerCurrentEnergy;
    _textIcon->SetText(isUnlimited ? "" : std::to_string(_currentDisplayValue));
    _imageAdd->SetVisible(isMissing);
}

void EnergyHudItem::OnButtonClick() {
    const EnergyManager& hearts = EnergyManager::Instance();
    UISystem& windows = PersistentObjectLocator::Get<UISystem>();
    if (hearts.IsUseSuperEnergy || hearts.IsFull())
        windows.Open<FullEnergyWindow>().Detach();
    else
        windows.Open<MoreEnergyWindow>().Detach();
}

void EnergyHudItem::ChangeDisplayToData(bool isPlayChangeAnim) {
    int64_t shown = _currentDisplayValue;
    EnergyManager::Instance().CheckUseCacheEnergy();  // and its message shows the new count already
    _currentDisplayValue = shown;
    ChangeDisplayToTargetValue(EnergyManager::Instance().PlayerCurrentEnergy, isPlayChangeAnim);
}

void EnergyHudItem::ChangeDisplayToTargetValue(int64_t targetValue, bool isPlayChangeAnim) {
    _changeDisplayToDataTweener.Kill();
    _isPlayingChangeAnim = false;
    if (EnergyManager::Instance().IsUseSuperEnergy || targetValue == _currentDisplayValue || !isPlayChangeAnim ||
        !IsVisible())
        return UpdateEnergyState();
    _isPlayingChangeAnim = true;
    Roll(
        targetValue, [this] { _textIcon->SetText(std::to_string(_currentDisplayValue)); },
        [this] {
            _isPlayingChangeAnim = false;
            UpdateEnergyState();
        });
}

void EnergyHudItem::PrepareFlight(IconFlyConfig& flight) {
    flight.TrailingEffectColor = IconFlyTrailingColor::Red;
}

void CommonEnergyHudComponent::Constructed() {
    _energyHudItem = Need<EnergyHudItem>("EnergyHud");
    _energyHudItem->Initialize();
}

void CommonEnergyHudComponent::ChangeDisplay(int count, bool isPlayIconFlyEffect, Vec2 flySourcePosition,
                                             bool isPlayChangeAnim, Callback flyEndCallback) {
    _energyHudItem->ChangeDisplay(isPlayChangeAnim, isPlayIconFlyEffect, flySourcePosition, count,
                                  std::move(flyEndCallback));
}
void CommonEnergyHudComponent::ChangeDisplay(int count, Handle<UIObject> sourceObject, bool isPlayChangeAnim,
                                             Callback flyEndCallback) {
    _energyHudItem->ChangeDisplay(sourceObject, isPlayChangeAnim, true, count, std::move(flyEndCallback));
}
void CommonEnergyHudComponent::ImmediatelyChangeAllDisplay() {
    _energyHudItem->ChangeDisplayToData(false);
}

}  // namespace Game
