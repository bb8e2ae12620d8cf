/*
 * Shows the six steps of the advert event and lets the player tap the one that is next. A tap goes
 * through Watch to AdsProvider, and OnWatched books the step with PayStep, redraws and grants the
 * coins. The steps paid are read from the profile at each Refresh, while the price is kept in the
 * window, because the last PayStep clears it in the profile. A loop beside this follows whether an
 * advert is ready.
 */
#include "Game/Ads/AdsTimesRewardWindow.h"

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Ads/AdsProvider.h"
#include "Game/Ads/AdsTimesRewardCtr.h"
#include "Game/Ads/AdsTimesRewardProfile.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

UI_CLASS(AdsTimesRewardWindow);

static constexpr AdPlacement Placement = AdPlacement::AdsRewardTime;

Task<> AdsTimesRewardWindow::Initialize() {
    _rewardGold = AdsTimesRewardCtr().GetRewardGold();
    // The town's popup waits for a count above 0, so from now on it doesn't open this window by
    // itself.
    Profile<AdsTimesRewardProfile>()->AdsRewardTimePopCount = 0;
    CloseWith(Content()->Need<UIButton>("Root/BtnClose"));
    Content()->Need("Root/TextTitle")->SetText(StringUtils::GetLocalizedString("ADS_REWARDS_TIMES"));
    Content()->Need("Root/TextTips")->SetText(StringUtils::GetLocalizedString("ADS_REWARDS_TIMES_TIPS"));
    auto coins = Content()->Need<CommonCurrencyHudComponent>("CompCurrencyHud");
    coins->SetData(std::vector<int>{Config<CurrencyConfig>().CurrentCityCoin()});
    coins->HideAddButton();
    for (int i = 0; i < AdsTimesRewardCtr::MaxItemNum; ++i) {
        auto step = Content()->Need<UIComponent>(Format("Root/BtnItem{0}", i));
        step->OnClick.Add(*this, [this, i] { Watch(i); });
        step->Need<UILoader>("Coins")->SetUrl(
            Format("ui://CommonResIconPackage/icon_{0}", Config<CurrencyConfig>().CurrentCityCoin()));
    }
    // Before Refresh, which reads it to draw the next step as waiting or ready.
    _isAdvertReady = AdsProvider::Instance().IsRewardedAdReady(Placement);
    Refresh();
    FollowAdverts().Detach();
    return {};
}

// Looks twice a second but redraws only on a change, so the breathing isn't restarted all the
// time. Asking also makes AdsProvider load again after a failure.
Task<> AdsTimesRewardWindow::FollowAdverts() {
    while (true) {
        co_await Seconds(0.5);
        const bool isReady = AdsProvider::Instance().IsRewardedAdReady(Placement);
        if (std::exchange(_isAdvertReady, isReady) != isReady) Refresh();
    }
}

void AdsTimesRewardWindow::Refresh() {
    const int next = Profile<AdsTimesRewardProfile>()->AdsRewardTimeCount, last = AdsTimesRewardCtr::MaxItemNum - 1;
    for (int i = 0; i <= last; ++i) {
        auto step = Content()->Need<UIComponent>(Format("Root/BtnItem{0}", i));
        const bool isNext = i == next, isWaiting = isNext && !_isAdvertReady;
        // Being next comes first: the last step looks like the big reward only until its turn,
        // then it is selected like the others.
        step->SelectPage("RewardItemCtr", isNext      ? "Selected"
                                          : i < next  ? "Obtained"
                                          : i == last ? "BigReward"
                                                      : "Normal");
        step->SetTouchable(isNext);
        step->Need("RewardText")->SetText(Format("+{0}", AdsTimesRewardCtr::CalculateItemPrice(_rewardGold, i)));
        step->Need("LoaderMask")->SetVisible(i < next || isWaiting);
        step->Need("LoadFaild")->SetVisible(isWaiting);
        step->Need("LoadingAdsText")->SetVisible(isWaiting);
        // Stopped on each step first, since the one that was breathing may just have been paid;
        // then only the next one starts, and only with an advert ready.
        step->Transition("breathing").Stop(true, false);
        if (isNext && !isWaiting) step->Transition("breathing").Play();
    }
}

void AdsTimesRewardWindow::Watch(int step) {
    // The tap may come from a step that was paid in the meantime or from a window on its way out.
    if (IsClosing() || step != Profile<AdsTimesRewardProfile>()->AdsRewardTimeCount) return;
    // The picture can be half a second old, so the provider is asked once more.
    if (!AdsProvider::Instance().IsRewardedAdReady(Placement))
        return UIWindowHelper::ShowTips(StringUtils::GetLocalizedString("TIPS_NETWORK_DISCONNECTED_5"));
    // OnWatched is static and gets a handle: the advert may outlast the window, and the coins are
    // due all the same.
    AdsProvider::Instance().ShowRewardedAd(Placement, [window = Handle(this)] { OnWatched(window); });
}

void AdsTimesRewardWindow::OnWatched(const Handle<AdsTimesRewardWindow>& window) {
    const Reward coins(Config<CurrencyConfig>().CurrentCityCoin(), AdsTimesRewardCtr().PayStep());
    // Read after PayStep, which sets it with the sixth step.
    const bool isLast = Profile<AdsTimesRewardProfile>()->IsCooling;
    auto data = std::make_shared<CommonRewardWindowData>();
    if (window) {
        data->CurrencyHud = window->Content()->Need<CommonCurrencyHudComponent>("CompCurrencyHud");
        // Not after the last step: the count is back at 0 then, and the first step would light up
        // as next.
        if (!isLast) window->Refresh();
        // After the last step this window closes only when the reward window has closed. The
        // handle is checked again, as it may be gone by then.
        data->CloseCallBack = [window, isLast] {
            if (window && isLast) window->Close();
        };
    }
    RewardHelper::OnRewarded(coins, data, ClassViewName).Detach();
}

}  // namespace Game
