/*
 * Flies reward icons into a cell and rolls its number. Both forms of ChangeDisplay lead to Change,
 * which updates the cell directly or builds a flight: each landing pulses the icon, the first one
 * updates the number, and the last one reports the end. Subclasses supply the details through
 * PrepareFlight, ChangeDisplayToData and OnFlightsEnd. Initialize has to run first, since it finds
 * the children that the other methods use.
 */
#include "Game/Common/GameComponent/HUD/HudItem.h"

#include <algorithm>
#include <cmath>

#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/CommonRewardUI/IconFlyHelper.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"

namespace Game {

void HudItem::Initialize() {
    _loaderIcon = Need<UILoader>("LoaderIcon");
    _textValue = Need<UIText>("TextValue");
    _textIcon = Need<UIText>("TextIcon");
    _imageAdd = Need("ImageAdd");
    _imageHelp = Need("ImageHow");
    OnClick.Add(this, &HudItem::OnButtonClick);
}

void HudItem::SetIcon(std::string url) {
    _loaderIcon->SetUrl(std::move(url));
}

template <class Source>
void HudItem::Change(Source source, bool isPlayChangeAnim, bool isPlayIconFlyEffect, int flyCount,
                     Callback flyEndCallback) {
    // Without a flight flyEndCallback is never called, so a caller can't rely on it in that case.
    if (!isPlayIconFlyEffect) return ChangeDisplayToData(isPlayChangeAnim);
    // Icons may land after the cell is gone. The wrapper holds a handle and skips the call then,
    // where a bare this would dangle.
    auto whileThere = [item = Handle<HudItem>(this)](auto call) {
        return [item, call] {
            if (item) call(*item);
        };
    };
    IconFlyConfig flight{.FlyCount = flyCount, .IsTweenToTargetSize = true, .IsShowEndEffect = true,
                         .EndEffectScale = 0.6f};
    // Must come before the colour is read below and before the flight is handed over, since the
    // subclass may change both count and colour.
    PrepareFlight(flight);
    const bool isGem = flight.TrailingEffectColor == IconFlyTrailingColor::Blue;
    flight.EveryFlightEndCallBack = whileThere([isGem](HudItem& item) {
        PlaySound(isGem ? SoundEffect::DiamondFly : SoundEffect::FlyGold1);
        item.PlayIconTransition();
    });
    flight.FirstFlightEndCallBack = whileThere([isPlayChangeAnim](HudItem& item) {
        item.ChangeDisplayToData(isPlayChangeAnim);
    });
    // The caller's callback isn't tied to the cell: it runs even if the cell is gone, and before
    // OnFlightsEnd.
    flight.LastFlightEndCallBack = [landed = whileThere([](HudItem& item) { item.OnFlightsEnd(); }),
                                    flyEndCallback = std::move(flyEndCallback)] {
        if (flyEndCallback) flyEndCallback();
        landed();
    };
    IconFlyHelper::PlayIconFlyingAnim(source, Handle<UIObject>(_loaderIcon), std::move(flight));
}

void HudItem::ChangeDisplay(bool isPlayChangeAnim, bool isPlayIconFlyEffect, Vec2 flySourcePosition, int flyCount,
                            Callback flyEndCallback) {
    Change(flySourcePosition, isPlayChangeAnim, isPlayIconFlyEffect, flyCount, std::move(flyEndCallback));
}
void HudItem::ChangeDisplay(Handle<UIObject> sourceObject, bool isPlayChangeAnim, bool isPlayIconFlyEffect,
                            int flyCount, Callback flyEndCallback) {
    Change(sourceObject, isPlayChangeAnim, isPlayIconFlyEffect, flyCount, std::move(flyEndCallback));
}

void HudItem::PlayIconTransition() {
    // Icons can land faster than the pulse of 0.1 seconds ends. Ending the old pulse and resetting
    // the scale keeps two of them from pulling at the icon.
    Tween::KillAllOf(_loaderIcon.Life());
    _loaderIcon->SetScale(1);
    auto scale = [icon = _loaderIcon](float from, float to, float seconds) {
        return Tween::FromTo<float>(icon.Life(), from, to, seconds, [icon](float share) { icon->SetScale(share); });
    };
    Sequence(_loaderIcon.Life()).Append(scale(1, 1.2f, 0.06f)).Append(scale(1.2f, 1, 0.04f)).Start();
}

void HudItem::Roll(int64_t target, std::function<void()> show, Callback complete) {
    // A tenth of a second for each unit, within limits: a difference of 1 takes 0.2 seconds, 3
    // takes 0.3, and 5 or more takes 0.5.
    float seconds = std::clamp(std::abs(static_cast<float>(target - _currentDisplayValue)) * 0.1f, 0.2f, 0.5f);
    show();
    _changeDisplayToDataTweener = Tween::FromTo<int64_t>(this, _currentDisplayValue, target, seconds,
                                                         [this, show](int64_t value) {
                                                             // Stored at each step, so that a roll ended midway
                                                             // leaves the number that is on screen.
                                                             _currentDisplayValue = value;
                                                             show();
                                                         })
                                      .SetEase(Ease::Linear)
                                      .OnComplete(std::move(complete));
}

void HudItem::SetRedPoint(RedPointEventType type, const std::string& desc) {
    // The first red point stays; a later call with another type or text changes nothing.
    if (_redPoint) return;
    _redPoint = RedPointEventSystem::Instance().Init(type, this, RedPointType::BubbleTips, -290, 120, desc);
    if (_redPoint) _redPoint->Notify();
}

void HudItem::ClearOnClick() {
    SetTouchable(false);
}

}  // namespace Game
