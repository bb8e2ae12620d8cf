/*
 * Gives out a prize from a wheel and then reports back to whoever opened the window. A press on
 * stop leads, at once or after an advert, to GetReward, which draws the prize and turns the wheel
 * to its angle. Claiming shows the prize and then either refills the wheel for an advert turn or
 * closes. The wheel's state decides which presses count, and the data controller's IsFree tells
 * whether the coming turn needs an advert.
 */
#include "Game/Restaurant/UI/AmusementPark/AmusementParkWheelWindow.h"

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIController.h"
#include "Game/Activity/AmusementPark/ChallengeWaveMessages.h"
#include "Game/Activity/Wheel/WheelOfFortune.h"
#include "Game/Ads/AdsProvider.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideManager.h"

namespace Game {

UI_CLASS(AmusementParkWheelWindow);

Task<> AmusementParkWheelWindow::Initialize(AmusementParkWheelWindowData data) {
    // _isAdWheel keeps how the window was opened, while the controller's IsFree changes once the
    // free turn is used. The controller must exist before BuildUI, which reads it and hands it to
    // the wheel.
    _callback = data.Callback;
    _isAdWheel = !data.IsFree;
    _wheelDataController = std::make_unique<AmusementParkActivityWheelDataController>(data.EventId, data.IsFree);
    BuildUI();
    return {};
}

void AmusementParkWheelWindow::BuildUI() {
    auto compWheel = Content()->Need<UIComponent>("CompWheel");
    _wheel = compWheel->Need<WheelOfFortune>("CompWheelContent");
    _costType = _wheel->StopButton()->Need<UIComponent>("CompStopBtn")->Controller("CostType");
    _wheel->StopButton()->OnClick.Add(this, &AmusementParkWheelWindow::OnStopButtonClick);
    _wheel->ClaimButton()->OnClick.Add(this, &AmusementParkWheelWindow::OnClaimButtonClick);
    CloseWith(Content()->Need<UIButton>("BtnClose"));
    _costType->Select(_wheelDataController->IsFree ? "Free" : "Ad");
    compWheel->Need("TextTitle")
        ->SetText(StringUtils::GetLocalizedString(_isAdWheel ? "EVENT_WHEEL_NAME_ADS" : "EVENT_WHEEL_NAME_BOSS"));
    _wheel->InitData(*_wheelDataController);
}

void AmusementParkWheelWindow::OnShown() {
    UIWindowView::OnShown();
    // The window can be shown again after another one covered it; a wheel that has left None is
    // not reset then.
    if (_wheel->State() != WheelState::None) return;
    _wheel->Rest();
    Guides().CheckGuideTrigger<TriggerGuideType::FirstInPanel>({ClassViewName});
}

void AmusementParkWheelWindow::OnStopButtonClick() {
    if (_wheel->State() != WheelState::Idle) return;
    if (_wheelDataController->IsFree) return GetReward();
    AdsProvider::Instance().ShowRewardedAd(AdPlacement::AmusementParkWheel,
                                           [window = Handle<AmusementParkWheelWindow>(this)] {
                                               if (window) window->GetReward();
                                           });
}

void AmusementParkWheelWindow::GetReward() {
    // Checked again because an advert may have run since the press, and the wheel may no longer be
    // idle.
    if (_wheel->State() != WheelState::Idle) return;
    // A second turn after a free one sends no message, as _isAdWheel stays false there.
    if (_isAdWheel) Messages().DispatchMessage(MessageKey::Challenge_WatchAdWheelAd);
    float targetAngle = 0;
    _currentReward = _wheelDataController->TryGetReward(targetAngle);
    if (_currentReward.IsEmpty()) return OnClose();
    _wheel->Turn(targetAngle).Detach();
}

void AmusementParkWheelWindow::OnClaimButtonClick() {
    _wheel->ClaimButton()->SetTouchable(false);
    ShowReward([this] {
        // IsFree is already false after the second turn, so a third is not offered.
        bool isAnotherOffered =
            _wheelDataController->IsFree && AdsProvider::Instance().IsRewardedAdReady(AdPlacement::AmusementParkWheel);
        if (isAnotherOffered)
            OfferAnotherTurn();
        else
            OnClose();
    });
}

void AmusementParkWheelWindow::OfferAnotherTurn() {
    // From here the stop button asks for an advert, and the next claim closes the window.
    _wheelDataController->IsFree = false;
    _costType->Select("Ad");
    AdsProvider::TellOffered(AdPlacement::AmusementParkWheel);
    _wheel->Refill().Detach();
}

// The prize was granted when the wheel began to turn.
void AmusementParkWheelWindow::ShowReward(Callback closed) {
    // Claiming and closing can both get here for one prize. The later call is dropped together
    // with its `closed`; the flag falls again when the reward window closes, so a second turn can
    // show its prize too.
    if (std::exchange(_isShowingReward, true)) return;
    auto data = std::make_shared<CommonRewardWindowData>();
    // `closed` holds a bare pointer to this window, so it runs only once the handle has proved
    // that the window still exists.
    data->CloseCallBack = [window = Handle<AmusementParkWheelWindow>(this), closed] {
        if (!window) return;
        window->_isShowingReward = false;
        closed();
    };
    RewardHelper::Show(_currentReward, data).Detach();
}

void AmusementParkWheelWindow::CloseWindow() {
    if (_wheel->State() == WheelState::Result)
        ShowReward([this] { OnClose(); });
    else
        OnClose();
}

void AmusementParkWheelWindow::OnClose() {
    // Taken out before closing, so it runs at most once and does not depend on the window's fields
    // afterwards.
    Callback callback = std::exchange(_callback, {});
    Close();
    if (callback) callback();
}

}  // namespace Game
