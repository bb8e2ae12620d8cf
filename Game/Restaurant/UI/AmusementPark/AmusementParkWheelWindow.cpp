#include "Game/Restaurant/UI/AmusementPark/AmusementParkWheelWindow.h"

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIController.h"
#include "Engine/Toolkit/UIImage.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Game/Activity/AmusementPark/ChallengeWaveMessages.h"
#include "Game/Activity/Wheel/WheelContents.h"
#include "Game/Ads/AdsMessages.h"
#include "Game/Ads/AdsProvider.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideManager.h"

namespace Game {

UI_CLASS(AmusementParkWheelWindow);

constexpr float SpinSeconds = 3.3f, WidestLayout = 2.1653645f;

Task<> AmusementParkWheelWindow::Initialize(AmusementParkWheelWindowData data) {
    _callback = data.Callback;
    _isAdWheel = !data.IsFree;
    _wheelDataController = std::make_unique<AmusementParkActivityWheelDataController>(data.EventId, data.IsFree);
    BuildUI();
    return {};
}

void AmusementParkWheelWindow::BuildUI() {
    _compWheel = Content()->Need<UIComponent>("CompWheel");
    Handle<UIComponent> wheel = _compWheel->Need<UIComponent>("CompWheelContent");
    _rewardContent = wheel->Need<WheelRewardContent>("CompRewardContent");
    _lightContent = wheel->Need<WheelLightContent>("CompLightContent");
    _imageSelected = wheel->Need<UIImage>("ImageSelected");
    _btnStop = wheel->Need<UIButton>("BtnStop");
    _compStopBtn = _btnStop->Need("CompStopBtn");
    _costType = _compStopBtn.As<UIComponent>()->Controller("CostType");
    _btnClaim = wheel->Need<UIButton>("BtnClaim");
    _compClaimBtn = _btnClaim->Need("CompClaimBtn");
    Handle<UIButton> close = Content()->Need<UIButton>("BtnClose");
    ToolkitUtils::SetCloseBtnSoundEffect(close);

    _btnStop->OnClick.Add(this, &AmusementParkWheelWindow::OnStopButtonClick);
    _btnClaim->OnClick.Add(this, &AmusementParkWheelWindow::OnClaimButtonClick);
    close->OnClick.Add(this, &AmusementParkWheelWindow::CloseWindow);
    _costType->Select(_wheelDataController->IsFree ? "Free" : "Ad");
    std::string title = StringUtils::GetLocalizedString(_isAdWheel ? "EVENT_WHEEL_NAME_ADS" : "EVENT_WHEEL_NAME_BOSS");
    _compWheel->Need("TextTitle")->SetText("[color=#ffc333,#fff163]" + title + "[/color]");
    _rewardContent->InitData(*_wheelDataController);
    if (Width() > WidestLayout * Height()) {
        Handle<UIObject> right = Content()->Need("ImageRightBg");
        Content()->Need("ImageLeftBg")->SetX(0);
        right->SetX(Width() - right->Width());
    }
    _btnClaim->SetVisible(false);
    _imageSelected->SetVisible(false);
}

void AmusementParkWheelWindow::OnShown() {
    UIWindowView::OnShown();
    if (_currentWheelState != WheelState::None) return;
    Rest();
    Guides().CheckGuideTrigger<TriggerGuideType::FirstInPanel>({ClassViewName});
}

void AmusementParkWheelWindow::Pulse(const Handle<UIObject>& body) {
    Tween::KillAllOf(body.Life());
    Tween::FromTo<float>(body.Life(), 1, 1.15f, 0.8f, [body](float scale) {
        body->SetScale(scale);
    }).SetLoops(-1, true);
}

void AmusementParkWheelWindow::Rest() {
    _currentWheelState = WheelState::Idle;
    Pulse(_compStopBtn);
    _lightContent->PlayIdleAnimation();
    _rewardContent->PlayIdleAnimation();
}

void AmusementParkWheelWindow::OnStopButtonClick() {
    if (_currentWheelState != WheelState::Idle) return;
    if (_wheelDataController->IsFree) return GetReward();
    AdsProvider::Instance().ShowRewardedAd(AdPlacement::AmusementParkWheel,
                                           [window = Handle<AmusementParkWheelWindow>(this)] {
                                               if (window) window->GetReward();
                                           });
}

void AmusementParkWheelWindow::GetReward() {
    if (_currentWheelState != WheelState::Idle) return;
    if (_isAdWheel) Messages().DispatchMessage(MessageKey::Challenge_WatchAdWheelAd);
    float targetAngle = 0;
    _currentReward = _wheelDataController->TryGetReward(targetAngle);
    if (_currentReward.empty()) return OnClose();
    Spin(targetAngle).Detach();
}

Task<> AmusementParkWheelWindow::Spin(float targetAngle) {
    TouchHold hold;
    _currentWheelState = WheelState::LotteryDraw;
    Tween::KillAllOf(_compStopBtn.Life());
    Tween::FromTo<float>(_compStopBtn.Life(), _compStopBtn->Scale().X, 1, 0.3f,
                         [body = _compStopBtn](float scale) { body->SetScale(scale); });
    PlaySound(SoundEffect::FortuneWheelSpin);
    _lightContent->PlayLotteryDrawAnimation();
    _rewardContent->PlayLotteryDrawAnimation(targetAngle, SpinSeconds);
    co_await Seconds(SpinSeconds);

    _currentWheelState = WheelState::Result;
    _btnStop->SetVisible(false);
    _btnClaim->SetVisible(true);
    _btnClaim->SetTouchable(true);
    Pulse(_compClaimBtn);
    _lightContent->PlayResultAnimation();
    _rewardContent->PlayResultAnimation();
    _imageSelected->SetVisible(true);
    Tween::FromTo<float>(_imageSelected.Life(), 0, 1, 0.3f, [image = _imageSelected](float amount) {
        image->SetFillAmount(amount);
    }).SetEase(Ease::Linear);
    co_await Milliseconds(300);
}

void AmusementParkWheelWindow::OnClaimButtonClick() {
    _btnClaim->SetTouchable(false);
    ShowReward([this] {
        bool isAnotherOffered =
            _wheelDataController->IsFree && AdsProvider::Instance().IsRewardedAdReady(AdPlacement::AmusementParkWheel);
        if (isAnotherOffered)
            OfferAnotherTurn().Detach();
        else
            OnClose();
    });
}

Task<> AmusementParkWheelWindow::OfferAnotherTurn() {
    TouchHold hold;
    _currentWheelState = WheelState::Reset;
    _wheelDataController->IsFree = false;
    _costType->Select("Ad");
    Messages().DispatchMessage(MessageKey::Ads_AdsShow, AdType::RewardedVideo, AdPlacement::AmusementParkWheel);
    Tween::KillAllOf(_compClaimBtn.Life());
    _btnStop->SetVisible(true);
    _btnClaim->SetVisible(false);
    _imageSelected->SetVisible(false);
    _lightContent->PlayResetAnimation();
    co_await _rewardContent->PlayResetAnimation();
    Rest();
}

// The prize was granted when the wheel began to turn.
void AmusementParkWheelWindow::ShowReward(Callback closed) {
    if (std::exchange(_isShowingReward, true)) return;
    auto data = std::make_shared<CommonRewardWindowData>();
    data->CloseCallBack = [window = Handle<AmusementParkWheelWindow>(this), closed] {
        if (!window) return;
        window->_isShowingReward = false;
        closed();
    };
    RewardHelper::OnRewarded(_currentReward, data, ClassViewName, false).Detach();
}

void AmusementParkWheelWindow::CloseWindow() {
    if (_currentWheelState == WheelState::Result)
        ShowReward([this] { OnClose(); });
    else
        OnClose();
}

void AmusementParkWheelWindow::OnClose() {
    Callback callback = std::exchange(_callback, {});
    Close();
    if (callback) callback();
}

}  // namespace Game
