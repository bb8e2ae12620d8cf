/*
 * Runs the magic wheel's window around a data controller that decides prices and prizes. The stop
 * button leads to Spin, which buys the turn first and then lets the wheel run to the angle it was
 * given. The claim button leads to ShowPrize, and closing that leads to Refill for the next turn.
 * A timer calls Tick every second to show the countdown and to notice when a turn has become free.
 * The wheel's state, _isSpinning and _isShowingPrize together keep these steps from overlapping.
 */
#include "Game/Activity/Wheel/MagicWheelWindow.h"

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIController.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Activity/Wheel/MagicWheelHelp.h"
#include "Game/Activity/Wheel/WheelOfFortune.h"
#include "Game/Common/BasicInformation/TextFieldUitls.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/CommonRewardUI/Sale.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"
#include "Game/Guide/GuideManager.h"

namespace Game {

UI_CLASS(MagicWheelWindow);

Task<> MagicWheelWindow::Initialize() {
    _compWheel = Content()->Need<UIComponent>("CompWheel");
    _compWheelTitle = _compWheel->Need<UIComponent>("CompWheelTitle");
    _wheel = _compWheel->Need<WheelOfFortune>("CompWheelContent");
    _compStopBtn = _wheel->StopButton()->Need<UIComponent>("CompStopBtn");
    _magicWheelHelp = Content()->Need<MagicWheelHelp>("CompHelp");
    _btnHelp = Content()->Need("CompTopRight/BtnHelp");
    _commonCurrencyHud = Content()->Need<CommonCurrencyHudComponent>("CommonCurrencyHud");

    _commonCurrencyHud->SetData(std::vector{_activityWheelDataController.QueryCostCurrencyId()});
    _compStopBtn->Need("LoaderCurrency")->SetIcon(_activityWheelDataController.QueryCostCurrencyUrl());
    _wheel->InitData(_activityWheelDataController);
    _wheel->StopButton()->OnClick.Add(this, [this] { Spin().Detach(); });
    _wheel->ClaimButton()->OnClick.Add(this, [this] { ShowPrize([this] { Refill().Detach(); }); });
    _btnHelp.As<UIButton>()->OnClick.Add(this, [this] { ShowHelp(true); });
    CloseWith(Content()->Need<UIButton>("CompTopRight/BtnClose"));
    ShowHelp(false);
    // ShowPrice comes before Tick, which reads the CostType page that ShowPrice selects.
    ShowPrice();
    Tick();
    _timer = Timer::Register(1, [this] { Tick(); }, {.IsLooped = true, .UsesRealTime = true, .LinkedObject = this});
    return {};
}

void MagicWheelWindow::OnShown() {
    UIWindowView::OnShown();
    // Only a wheel that hasn't started yet is set to rest and may trigger the guide; on a later
    // showing it is left as it stands.
    if (_wheel->State() != WheelState::None) return;
    _wheel->Rest();
    Guides().CheckGuideTrigger<TriggerGuideType::FirstInPanel>({ClassViewName});
}

void MagicWheelWindow::ShowPrice() {
    const bool isFree = _activityWheelDataController.IsFree();
    _compStopBtn->SelectPage("CostType", isFree ? "Free" : "Currency");
    if (!isFree)
        TextFieldUitls::SetEnoughStyleText(_compStopBtn->Need<UIText>("TextCost"),
                                           _activityWheelDataController.QueryCost(),
                                           _activityWheelDataController.QueryCostCurrencyId(), 0);
}

// The CostType page tells which kind of turn the button offers now. If it still shows a price when
// the wait is over, the wheel is refilled as a free one. This is put off while the wheel is busy
// or the help is open, and the next tick tries again.
void MagicWheelWindow::Tick() {
    const bool isFree = _activityWheelDataController.IsFree();
    _compWheelTitle->SelectPage("CostStatus", isFree ? "Free" : "Currency");
    if (!isFree) _compWheelTitle->Need("TextCD")->SetText(_activityWheelDataController.GetResetCountDownString());
    const bool showsFree = _compStopBtn->Controller("CostType")->Page() == "Free";
    const bool isIdle = _wheel->State() == WheelState::Idle && !_isSpinning && !_magicWheelHelp->IsVisible();
    if (isFree && !showsFree && isIdle) Refill().Detach();
}

Task<> MagicWheelWindow::Refill() {
    ShowPrice();
    return _wheel->Refill();
}

Task<> MagicWheelWindow::Spin() {
    // The state alone is not enough: while the coins fly the wheel has not been told to turn, and
    // only _isSpinning holds off a second tap.
    if (_wheel->State() != WheelState::Idle || _isSpinning) co_return;
    // Both are read before the purchase, which changes the answers: after a free turn IsFree is
    // false.
    const bool isFree = _activityWheelDataController.IsFree();
    const int currency = _activityWheelDataController.QueryCostCurrencyId();
    float targetAngle = 0;
    _currentReward = _activityWheelDataController.TryGetReward(targetAngle);
    // Nothing was won or paid for, so leaving before _isSpinning is set keeps the button usable.
    if (_currentReward.IsEmpty()) co_return;
    _isSpinning = true;
    Did(Deed::TurnedWheel);
    if (isFree)
        RedPointEventSystem::Instance().NotifySubject(SubjectType::ENET_Shop_HotSaleTab);
    else
        co_await FlyMoney(currency, _commonCurrencyHud, _compStopBtn->Need("LoaderCurrency"));
    co_await _wheel->Turn(targetAngle);
    _isSpinning = false;
}

// Only shows what Spin has already obtained. The claim button and CloseWindow both come here;
// while one showing is open, a second call is dropped along with its callback.
void MagicWheelWindow::ShowPrize(Callback closed) {
    if (std::exchange(_isShowingPrize, true)) return;
    _wheel->ClaimButton()->SetTouchable(false);
    auto data = std::make_shared<CommonRewardWindowData>();
    // The handle is checked because the window may be gone by the time the reward window closes.
    // The flag is cleared before the callback, so that the next prize can be shown.
    data->CloseCallBack = [window = Handle<MagicWheelWindow>(this), closed] {
        if (!window) return;
        window->_isShowingPrize = false;
        closed();
    };
    RewardHelper::Show(_currentReward, data).Detach();
}

void MagicWheelWindow::ShowHelp(bool isShown) {
    _compWheel->SetVisible(!isShown);
    _btnHelp->SetVisible(!isShown);
    _magicWheelHelp->SetVisible(isShown);
    // Lists the pool that is in play, so free and paid turns show their own chances.
    if (isShown) _magicWheelHelp->Show(_activityWheelDataController.QueryCurrentRewardPool()).Detach();
}

// Closing goes back one step at a time: from the help to the wheel, and from an unclaimed result
// through the prize to the exit. During a spin the request is ignored.
void MagicWheelWindow::CloseWindow() {
    if (_magicWheelHelp->IsVisible()) return ShowHelp(false);
    if (_wheel->State() == WheelState::Result) return ShowPrize([this] { Close(); });
    if (!_isSpinning) Close();
}

}  // namespace Game
