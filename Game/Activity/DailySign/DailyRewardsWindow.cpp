/*
 * Shows the seven days of a week, the boxes and the progress, and signs the player in when the
 * window is left. The buttons and the close message lead to CloseWindow, which starts SignAndClose
 * once. That signs the day, shows its reward, lets the bar grow, opens a box if one is due and
 * closes at last. The profile holds the state and changes during these steps, so the day and the
 * box are picked before the call that changes them.
 */
#include "Game/Activity/DailySign/DailyRewardsWindow.h"

#include "Engine/Core/Answered.h"
#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIProgressBar.h"
#include "Game/Activity/DailySign/DailySignItem.h"
#include "Game/Activity/DailySign/DailySignMessages.h"
#include "Game/Activity/DailySign/DailySignProfile.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/CommonRewardUI/IconFlyHelper.h"
#include "Game/Common/CommonRewardUI/RewardMessages.h"
#include "Game/Common/CommonRewardUI/ShowUntilClosed.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/GameComponent/HUD/CommonEnergyHudComponent.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

UI_CLASS(DailyRewardsWindow);

Task<> DailyRewardsWindow::Initialize() {
    auto track = Content()->Need<UIComponent>("CompContent"), bottom = track->Need<UIComponent>("BottomNode");
    // The arrays' sizes set how many parts are looked up, so the design must have Item0, Item1 and
    // so on without a gap.
    for (size_t i = 0; i < _signItems.size(); ++i) _signItems[i] = track->Need<DailySignItem>(Format("Item{0}", i));
    for (size_t i = 0; i < _boxItems.size(); ++i) _boxItems[i] = bottom->Need<DailySignBox>(Format("Gift{0}", i));
    _signProgress = bottom->Need<UIProgressBar>("ProBar");
    _energyHud = Content()->Need<CommonEnergyHudComponent>("EnergyHud");
    _currencyHud = Content()->Need<CommonCurrencyHudComponent>("CurHud");
    _energyHud->HideAddButton();
    _currencyHud->SetData(std::vector{Config<CurrencyConfig>().MaxUnlockedCityCoin(), int{CurrencyConfig::Gem}}, true);
    _currencyHud->HideAddButton();
    CloseWith(Content()->Need<UIButton>("BtnClose"));
    CloseWith(Content()->Need<UIButton>("CompContent/BtnTake"));  // whoever leaves has taken it
    Messages().RegisterMessage(MessageKey::DailySignWindow_Close, this, &DailyRewardsWindow::CloseWindow);
    OnTouchBegin.Add(*this, [] { Messages().DispatchMessage(MessageKey::CommonRewardTip_Hide); });
    _heroine.ShowIn(Content()->Need<UIGraph>("RudRoot")).Detach();
    return {};
}

void DailyRewardsWindow::DoShowAnimation() {
    UIWindowView::DoShowAnimation();
    // Once the closing has begun, a refresh would redraw the days and bring back the button that
    // SignAndClose has hidden.
    if (!_isCloseCall) Refresh();
}

void DailyRewardsWindow::Refresh() {
    Handle<DailySignProfile> profile = Profile<DailySignProfile>();
    const int signedDays = profile->GetSignDay();
    // After the last day the whole week stays ticked until its box is opened.
    const int next = signedDays == DailySignProfile::Days ? 7 : signedDays % 7;
    const std::vector<Reward>& rewards = profile->GetRewardList();
    for (int i = 0; i < 7; ++i) {
        using enum DailySignItem::Look;
        // Short of the last day, 9 signed days make next 2: items 0 and 1 are claimed, item 2 is
        // today's if the player can sign, and the rest are coming. When next is 7, all of them are
        // claimed.
        _signItems[i]->Refresh(i, rewards[i], i < next ? Claimed : i == next && profile->CanSign() ? Today : Coming);
    }
    for (int i = 0; i < 4; ++i) _boxItems[i]->Refresh(i);
    _signProgress->SetValue(signedDays);
    Content()->Need("CompContent/BtnTake")->SetVisible(profile->CanSign() || profile->HasCanGetBox());
}

void DailyRewardsWindow::CloseWindow() {
    // std::exchange sets the flag and returns its old value, so a second tap or message during the
    // animations doesn't sign or close again.
    if (!std::exchange(_isCloseCall, true)) SignAndClose().Detach();
}

Task<> DailyRewardsWindow::SignAndClose() {
    Content()->Need("CompContent/BtnTake")->SetVisible(false);  // from here on it goes by itself
    Handle<DailySignProfile> profile = Profile<DailySignProfile>();
    // Picked before SetSignDay, while GetSignDay still counts the days without today: 9 signed
    // days give item 2, the one that Refresh marks as today's.
    Handle<DailySignItem> day = _signItems[profile->GetSignDay() % 7];
    if (std::optional<Reward> today = profile->SetSignDay()) {
        day->SetClaim();
        co_await ShowReward(*today, std::make_shared<CommonRewardWindowData>());
        co_await AddProgress(day);
        // If a box follows, its own bounce and wait take the place of this pause.
        if (!profile->HasCanGetBox()) co_await Seconds(0.8);  // to see how far he is
    }
    if (profile->HasCanGetBox()) co_await OpenBox();
    Close();
}

Task<> DailyRewardsWindow::OpenBox() {
    Handle<DailySignProfile> profile = Profile<DailySignProfile>();
    // Picked before SetSignBoxDay, whereas number below is worked out from SignBoxDay after it.
    // Moving either across that call could show the wrong box or gift type.
    Handle<DailySignBox> box = _boxItems[profile->GetSignBoxDay() / DailySignProfile::DaysForBox];
    box->Bounce();
    co_await Milliseconds(1500);  // the player sees which one it is
    std::optional<Reward> bundle = profile->SetSignBoxDay();
    // With nothing granted the box stays shut, and SignAndClose goes on to close the window.
    if (!bundle) co_return;
    const int number = profile->SignBoxDay / DailySignProfile::DaysForBox;
    auto look = std::make_shared<CommonRewardWindowData>();
    look->IsShowGiftBox = look->IsHaveGiftBoxEnterPos = true;
    look->GiftBoxEnterPos = box->ToRoot(Vec2{});
    look->GiftType = static_cast<GiftType>(number);
    box->SetBoxOpen();
    co_await ShowReward(*bundle, look);
}

// Grants it inside this call, and ends when the player has seen it.
Task<> DailyRewardsWindow::ShowReward(Reward reward, std::shared_ptr<CommonRewardWindowData> look) {
    look->CurrencyHud = _currencyHud;
    look->EnergyHud = _energyHud;
    // This is a plain function that hands on a task, not a coroutine, so Grant has run before the
    // caller waits for anything.
    return ShowUntilClosed(RewardHelper::Grant({std::move(reward)}, ClassViewName), std::move(look));
}

// A tick flies from the day to the bar, which grows by one.
Task<> DailyRewardsWindow::AddProgress(Handle<DailySignItem> day) {
    Handle<UIObject> fill = _signProgress->Need("bar");
    day->SetGetState();
    co_await Milliseconds(400);
    // Turns the end of the flight into something to wait for: the coroutine goes on when the
    // callback sets landed, so the bar doesn't grow before the tick arrives.
    co_await Answered([&](TaskSource<> landed) {
        // The target is the right end of the filled part in root coordinates, read before the bar
        // grows.
        IconFlyHelper::PlayIconFlyingAnim(day->Need("CompGet"), fill->ToRoot(Vec2{fill->Width(), 0}),
                                          {.LastFlightEndCallBack = [landed] { landed.Set(); }});
    });
    co_await ToolkitUtils::GrowBar(_signProgress, Profile<DailySignProfile>()->CurSignDay, 0.5f);
}

}  // namespace Game
