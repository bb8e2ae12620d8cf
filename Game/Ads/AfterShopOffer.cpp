/*
 * Offers an advert for gems when the shop closes without a purchase. The close message starts a
 * detached wait until the shop window has left the top, and the offer window opens only if the
 * main map lies there then. That window's button closes it and starts the advert, whose callback
 * hands out the reward.
 */
#include "Game/Ads/AfterShopOffer.h"

#include "Engine/Toolkit/UIButton.h"
#include "Game/Ads/AdProfile.h"
#include "Game/Ads/AdsProvider.h"
#include "Game/Common/GameComponent/Shop/ShopMessages.h"
#include "Game/Common/GameComponent/Shop/ShopWindow.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/MainHud/MainMapWindow.h"
#include "Game/MainTown/TownPopups.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

REGISTER_CLASS(AfterShopOffer);
UI_CLASS(RewardAdWindow);

static constexpr AdPlacement Placement = AdPlacement::RewardedVideoAfterStoreClose;
static constexpr int Gems = 2;

void AfterShopOffer::OnCreate() {
    Messages().RegisterMessage(MessageKey::Shop_Close, this, [](bool hasBought) {
        if (!hasBought) Offer().Detach();
    });
}

Task<> AfterShopOffer::Offer() {
    if (!AdsProvider::Instance().IsRewardedAdReady(Placement) ||
        !Profile<AdProfile>()->CanShowAdsByLocation(AdLocation::RewardedVideoAfterStoreClose))
        co_return;
    while (Windows().GetTopWindow().As<ShopWindow>()) co_await NextFrame();
    if (!Windows().GetTopWindow().As<MainMapWindow>()) co_return;  // he has gone elsewhere
    // Asked last, so an offer that fell through above never gets as far as this call.
    if (ModalWindowTrigger::TakeOffer()) co_await Windows().Open<RewardAdWindow>();
}

Task<> RewardAdWindow::Initialize() {
    // Noted as the window opens, so a declined offer goes through here just like an accepted one.
    Profile<AdProfile>()->WatchAdByLocation(AdLocation::RewardedVideoAfterStoreClose);
    CloseWith(Content()->Need<UIButton>("RewardAdComp/BtnClose"));
    Content()->Need("RewardAdComp/BtnOk")->OnClick.Add(*this, [this] { Watch(); });
    return {};
}

void RewardAdWindow::Watch() {
    if (IsClosing()) return;
    Close();
    // Asked again, because the player may have left the window open for a long time since the
    // first check.
    if (!AdsProvider::Instance().IsRewardedAdReady(Placement)) return;
    AdsProvider::Instance().ShowRewardedAd(Placement, [] {
        RewardHelper::OnRewarded(Reward(CurrencyConfig::Gem, Gems), nullptr, "RewardedVideoAfterStoreClose").Detach();
    });
}

}  // namespace Game
