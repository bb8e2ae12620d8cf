/*
 * Leads the wheel through its states and keeps ring, lights and buttons in step. Rest idles with
 * the stop button, Turn spins and ends with the claim button, and Refill resets the slots and goes
 * back to Rest. The state stays None until the first Rest or Turn. InitData has to come before
 * Refill, because the ring fills its slots from that controller.
 */
#include "Game/Activity/Wheel/WheelOfFortune.h"

#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIImage.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Game/Activity/Wheel/WheelContents.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/UI/UITouchController.h"

namespace Game {

UI_CLASS(WheelOfFortune);

void WheelOfFortune::Constructed() {
    _rewardContent = Need<WheelRewardContent>("CompRewardContent");
    _lightContent = Need<WheelLightContent>("CompLightContent");
    _imageSelected = Need<UIImage>("ImageSelected");
    _btnStop = Need<UIButton>("BtnStop");
    _btnClaim = Need<UIButton>("BtnClaim");
    _compStopBtn = _btnStop->Need("CompStopBtn");
    _compClaimBtn = _btnClaim->Need("CompClaimBtn");
    ShowButton(false);
}

void WheelOfFortune::InitData(BaseWheelDataController& wheel) {
    _rewardContent->InitData(wheel);
}

// Ends the pulses of both buttons and sets their size back to 1, since an endless pulse would go
// on behind a hidden button. Callers must therefore start Pulse after this, or it would be killed
// at once.
void WheelOfFortune::ShowButton(bool isClaim) {
    for (const auto& body : {_compStopBtn, _compClaimBtn}) {
        Tween::KillAllOf(body.Life());
        body->SetScale(1);
    }
    _btnStop->SetVisible(!isClaim);
    _btnClaim->SetVisible(isClaim);
    _btnClaim->SetTouchable(isClaim);
    _imageSelected->SetVisible(isClaim);
}

// Swings between 1 and 1.15 without end; ShowButton stops it, and so does the start of Turn for
// the stop button.
void WheelOfFortune::Pulse(const Handle<UIObject>& body) {
    Tween::FromTo<float>(body.Life(), 1, 1.15f, 0.8f, [body](float scale) {
        body->SetScale(scale);
    }).SetLoops(-1, true);
}

void WheelOfFortune::Rest() {
    _state = WheelState::Idle;
    ShowButton(false);
    Pulse(_compStopBtn);
    _lightContent->PlayIdleAnimation();
    _rewardContent->PlayIdleAnimation();
}

// Finishes 3.6 seconds after it began: 3.3 for the spin and 0.3 for the highlight. The hold is a
// local of the coroutine, so it lasts through both waits.
Task<> WheelOfFortune::Turn(float targetAngle) {
    constexpr float SpinSeconds = 3.3f, HighlightSeconds = 0.3f;
    TouchHold hold;
    _state = WheelState::LotteryDraw;
    // The pulse may be at any size here. It is stopped and the button eased back to 1 from where
    // it is, without a jump.
    Tween::KillAllOf(_compStopBtn.Life());
    Tween::FromTo<float>(_compStopBtn.Life(), _compStopBtn->Scale().X, 1, 0.3f,
                         [body = _compStopBtn](float scale) { body->SetScale(scale); });
    PlaySound(SoundEffect::FortuneWheelSpin);
    _lightContent->PlayLotteryDrawAnimation();
    _rewardContent->PlayLotteryDrawAnimation(targetAngle, SpinSeconds);
    // The same length that the ring's spin was given, so the result appears as the ring comes to a
    // stop.
    co_await Seconds(SpinSeconds);

    _state = WheelState::Result;
    ShowButton(true);
    Pulse(_compClaimBtn);
    _lightContent->PlayResultAnimation();
    _rewardContent->PlayResultAnimation();
    Tween::FromTo<float>(_imageSelected.Life(), 0, 1, HighlightSeconds, [image = _imageSelected](float amount) {
        image->SetFillAmount(amount);
    }).SetEase(Ease::Linear);
    co_await Seconds(HighlightSeconds);
}

Task<> WheelOfFortune::Refill() {
    TouchHold hold;
    _state = WheelState::Reset;
    ShowButton(false);
    _lightContent->PlayResetAnimation();
    // Waiting for the ring is enough: its reset takes at least 1.5 seconds, and the lights have
    // faded out after 0.2.
    co_await _rewardContent->PlayResetAnimation();
    Rest();
}

}  // namespace Game
