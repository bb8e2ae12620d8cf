/*
 * Shows the player's energy as a count with a timer, and animates its changes. UpdateEnergyState
 * draws what EnergyManager holds; it is called by the manager's message and at the end of an
 * animation. While _isPlayingChangeAnim is set it does nothing, so the flag has to be cleared
 * before drawing again. There are two animations, rolling to a value and counting up to the
 * maximum, and StopChangeAnim comes before either. CommonEnergyHudComponent passes calls on to its
 * single item.
 */
#include "Game/Common/GameComponent/HUD/CommonEnergyHudComponent.h"

#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Common/CommonRewardUI/IconFlyHelper.h"
#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Common/Energy/EnergyMessages.h"
#include "Game/Common/Energy/FullEnergyWindow.h"
#include "Game/Common/Energy/MoreEnergyWindow.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/StringUtils.h"

namespace Game {

UI_CLASS(EnergyHudItem);
UI_CLASS(CommonEnergyHudComponent);

static constexpr const char* MaxIconPath = "ui://CommonHUDPackage/icon_max";
static constexpr const char* NormalIconPath = "ui://CommonHUDPackage/icon_heart";

void EnergyHudItem::Constructed() {
    HudItem::Constructed();
    Messages().RegisterMessage(MessageKey::EnergyManager_UpdateEnergyState, this, &EnergyHudItem::UpdateEnergyState);
}

void EnergyHudItem::Initialize() {
    HudItem::Initialize();
    _imageHelp->SetVisible(false);
    UpdateEnergyState();
}

void EnergyHudItem::UpdateEnergyState() {
    // A message during an animation would overwrite the number being counted; the animation draws
    // the state itself when it ends.
    if (_isPlayingChangeAnim || !_loaderIcon) return;
    const EnergyManager& hearts = EnergyManager::Instance();
    // Three states come of this: unlimited shows the time left and no count; missing shows the
    // time, the count and, if touchable, the plus; full shows the count and a fixed text.
    bool isUnlimited = hearts.IsUseSuperEnergy, isMissing = !isUnlimited && !hearts.IsFull();
    SetIcon(isUnlimited ? MaxIconPath : NormalIconPath);
    _textValue->SetText(isUnlimited || isMissing
                            ? TimeKit::GetLeftTimeText(hearts.LeftTime, DateTimeFormat::Colon_NotShowHours)
                            : StringUtils::GetLocalizedString("MAX_FULL"));
    _currentDisplayValue = hearts.PlayerCurrentEnergy;
    _textIcon->SetText(isUnlimited ? "" : std::to_string(_currentDisplayValue));
    _imageAdd->SetVisible(isMissing && IsTouchable());
}

void EnergyHudItem::OnButtonClick() {
    const EnergyManager& hearts = EnergyManager::Instance();
    if (hearts.IsUseSuperEnergy || hearts.IsFull())
        Windows().Open<FullEnergyWindow>().Detach();
    else
        Windows().Open<MoreEnergyWindow>().Detach();
}

void EnergyHudItem::ChangeDisplayToData(bool isPlayChangeAnim) {
    // Using the cached energy can set the displayed value through the message. It is put back so
    // that the roll has a distance: with 3 shown and 5 now held, it must start at 3, or the target
    // would equal the display and nothing would move.
    int64_t shown = _currentDisplayValue;
    EnergyManager::Instance().CheckUseCacheEnergy();  // and its message shows the new count already
    _currentDisplayValue = shown;
    ChangeDisplayToTargetValue(EnergyManager::Instance().PlayerCurrentEnergy, isPlayChangeAnim);
}

void EnergyHudItem::StopChangeAnim() {
    _changeDisplayToDataTweener.Kill();
    // Cleared here because the callback that would do it belongs to the animation just killed.
    _isPlayingChangeAnim = false;
    // A count up can be cut off while the number is enlarged or shrunk.
    _textIcon->SetScale(1);
}

void EnergyHudItem::ChangeDisplayToTargetValue(int64_t targetValue, bool isPlayChangeAnim) {
    // Stopped first, since UpdateEnergyState below returns early while the flag is set.
    StopChangeAnim();
    if (EnergyManager::Instance().IsUseSuperEnergy || targetValue == _currentDisplayValue || !isPlayChangeAnim ||
        !IsVisible())
        return UpdateEnergyState();
    _isPlayingChangeAnim = true;
    Roll(
        targetValue, [this] { _textIcon->SetText(std::to_string(_currentDisplayValue)); },
        [this] {
            // The flag goes down first, or UpdateEnergyState would do nothing.
            _isPlayingChangeAnim = false;
            UpdateEnergyState();
        });
}

static Tween ScaleTo(Handle<UIObject> object, float scale, float seconds) {
    return Tween::To<Vec2>(
               object.Life(), [object] { return object->Scale(); }, [object](Vec2 value) { object->SetScale(value); },
               {scale, scale}, seconds);
}

void EnergyHudItem::ExpandToMaxEnergy() {
    if (!IsVisible()) return;
    StopChangeAnim();
    if (EnergyManager::Instance().IsUseSuperEnergy) return UpdateEnergyState();
    _isPlayingChangeAnim = true;
    Sequence counting(this);
    // The steps are built before any of them runs, so the count is kept locally and each callback
    // copies its own. From 3 with a maximum of 5 there are two beats of 0.33 seconds, showing 4
    // and 5.
    int64_t count = _currentDisplayValue;
    do {
        ++count;
        counting.Append(ScaleTo(_textIcon, 1.5f, 0.2f))
            .Append(ScaleTo(_textIcon, 0.7f, 0.1f))
            .Append(ScaleTo(_textIcon, 1, 0.03f))
            .Call([this, count] {
                _currentDisplayValue = count;
                _textIcon->SetText(std::to_string(count));
            });
    } while (count < EnergyManager::Instance().PlayerMaxEnergy);
    counting.Call([this] {
        _isPlayingChangeAnim = false;
        UpdateEnergyState();
    });
    // Kept so that StopChangeAnim can kill it.
    _changeDisplayToDataTweener = counting.Start();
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
    // With an object as source the icon flight is always asked for; the overload above leaves that
    // to the caller.
    _energyHudItem->ChangeDisplay(sourceObject, isPlayChangeAnim, true, count, std::move(flyEndCallback));
}
void CommonEnergyHudComponent::HideAddButton() {
    _energyHudItem->ClearOnClick();
    // The plus depends on IsTouchable, so the state is drawn again after the click is taken away.
    _energyHudItem->UpdateEnergyState();
}
void CommonEnergyHudComponent::ImmediatelyChangeAllDisplay() {
    _energyHudItem->ChangeDisplayToData(false);
}

}  // namespace Game
