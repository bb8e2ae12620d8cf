/*
 * Gives booster pieces for a watched advert or a ticket, and without either during the shop's
 * video lesson. Init wires the buttons and starts a timer that checks the state twice a second;
 * the state chooses the page on show. The ways to the pieces meet in GivePieces, which grants them
 * first and shows them afterwards. What runs after an advert is kept in free functions, so it
 * doesn't need the item to be still there.
 */
#include "Game/Common/GameComponent/Shop/AdsItem.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Ads/AdProfile.h"
#include "Game/Ads/AdsProvider.h"
#include "Game/Common/CommonRewardUI/CommonRewardIconItem.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/Shop/ShopCounter.h"
#include "Game/Common/GameComponent/Shop/ShopWindow.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/Boosters.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/Lessons.h"

namespace Game {

UI_CLASS(AdsItem);

static constexpr AdPlacement Placement = AdPlacement::RewardedVideoDailyShopReward;
static constexpr AdLocation Location = AdLocation::DailyShopReward;

bool AdsItem::IsOffered() {
    // A ticket makes up for a missing advert, but not for a system that is still locked.
    return Config<SystemUnlockConfig>().CheckUnlock(Systems::ShopAdverts) &&
           (AdsProvider::Instance().IsRewardedAdReady(Placement) ||
            Profile<ConsumablesProfile>()->GetCount(Boosters::AdTicket) > 0);
}

void AdsItem::Init() {
    Need<CommonRewardIconItem>("CompRewardIcon")->SetData(Boosters::RandomPieces, 1).Detach();
    Need("AdsBtn")->OnClick.Set(*this, [this] { StartWatchAds(); });
    Need("AdsSpecialPropBtn")->OnClick.Set(*this, [this] { UseSpecialProp(); });
    Need("LoadingAdsBtn")->OnClick.Set(*this, [] {
        UIWindowHelper::ShowTips(StringUtils::GetLocalizedString("TIPS_NETWORK_DISCONNECTED_5"));
    });
    // Cleared before the first check, so that an advert that is ready already counts as newly
    // offered and is reported.
    _isOffered = false;
    CheckAdsItemState();
    // An advert may come or go at any moment.
    Timer::Cancel(_timer);
    // Init may run again on a reused item; with the old timer cancelled, one remains.
    _timer = Timer::Register(0.5, [this] { CheckAdsItemState(); },
                             {.IsLooped = true, .UsesRealTime = true, .LinkedObject = this});
}

auto AdsItem::StateNow() const -> AdsItemState {
    // The order decides: a ticket works even during the cooldown, and whether an advert is loaded
    // matters only once the cooldown is over.
    if (Profile<ConsumablesProfile>()->GetCount(Boosters::AdTicket) > 0) return HaveSpecialProp;
    if (!Profile<AdProfile>()->CanShowAdsByLocation(Location)) return Cooling;
    return AdsProvider::Instance().IsRewardedAdReady(Placement) ? Nomal : LoadingAds;
}

void AdsItem::CheckAdsItemState() {
    if (!IsOnStage()) return;  // it waits to be used again
    const bool isPresent = Guides().CheckGuideIsPlayingById(Lessons::ShopVideo);
    // The lesson needs the advert button whatever the tickets, the cooldown or the adverts say.
    // StartWatchAds asks the same question, so the button then works without an advert.
    const AdsItemState state = isPresent ? Nomal : StateNow();
    // The state's number is the page's index, so the order of the enum must match the pages.
    SelectPage("AdsItemCtr", state);
    Need("AdsBtn/Text")->SetText(StringUtils::GetLocalizedString(isPresent ? "BUTTON_FREE" : "SHOP_ADVERT_WATCH"));
    for (const char* way : {"AdsBtn", "AdsSpecialPropBtn"})
        Mark(Need<UIComponent>(way), RedPointEventType::ShopFreeItem_ShopAds);
    if (state == Cooling) ShowTimeLeft();
    Need("AdsSpecialPropBtn/Text")
        ->SetText(Format("{0}/1", Profile<ConsumablesProfile>()->GetCount(Boosters::AdTicket)));
    // Goes on only when the state turns to Nomal. If it was Nomal before, the first half returns;
    // any other state clears the flag and returns by the second. Otherwise each check would report
    // the same advert again.
    if (std::exchange(_isOffered, state == Nomal) || state != Nomal) return;
    RedPointEventSystem::Instance().NotifySubject(SubjectType::ENET_Shop_PropTab);
    AdsProvider::TellOffered(Placement);
}

void AdsItem::ShowTimeLeft() {
    const DateTime end = DateTimeUtils::Convert2DateTime(Profile<AdProfile>()->GetCDEndTime(Location));
    // An end that has just passed gives a negative span, which is shown as zero.
    const auto left = static_cast<int64_t>(std::max(TimeKit::GetTimeSpanByDate(end), 0.0));
    Need("TextRemainingTime")->SetText(TimeKit::GetLeftTimeText(left, DateTimeFormat::Multilingual));
}

// The shop may have closed behind the advert; the pieces are the player's all the same.
static void GivePieces() {
    Granted shown = RewardHelper::Grant({Reward(Boosters::RandomPieces, 1)}, ShopCounter::Channel);
    RedPointEventSystem::Instance().NotifySubject(SubjectType::ENET_Shop_PropTab);
    auto look = std::make_shared<CommonRewardWindowData>();
    look->CloseCallBack = [] {
        // The guide's next step takes place in the shop, so it is triggered only if the shop is
        // still open.
        if (Windows().FindUIView<ShopWindow>())
            Guides().CheckGuideTrigger<TriggerGuideType::CustomCondition>({"ShowAdsItemCooling"});
    };
    ShopWindow::ShowGoods(std::move(shown), std::move(look)).Detach();
}

static void CountAndGive() {
    // The view is counted first, so the profile is up to date when GivePieces notifies the red
    // points.
    Profile<AdProfile>()->WatchAdByLocation(Location);
    GivePieces();
}
void AdsItem::StartWatchAds() {
    if (Guides().CheckGuideIsPlayingById(Lessons::ShopVideo)) return CountAndGive();
    // The page can be half a second old, so the state is asked again; if the advert has gone, the
    // tap only refreshes the page.
    if (StateNow() != Nomal) return CheckAdsItemState();
    AdsProvider::Instance().ShowRewardedAd(Placement, CountAndGive);
}

void AdsItem::UseSpecialProp() {
    // The ticket is used up first and pieces follow only if that worked. No view is counted for
    // it.
    if (Profile<ConsumablesProfile>()->UseConsumable(Boosters::AdTicket)) GivePieces();
}

}  // namespace Game
