// Where the player meets adverts in the town.
#include <utility>

#include "Engine/Stage/SceneObject.h"
#include "Game/Activity/EventWindow.h"
#include "Game/Ads/AdProfile.h"
#include "Game/Ads/AdsBubbleCtr.h"
#include "Game/Ads/AdsGemPackProfile.h"
#include "Game/Ads/AdsProvider.h"
#include "Game/Ads/AdsTimesRewardProfile.h"
#include "Game/Ads/AdsTimesRewardWindow.h"
#include "Game/Common/BasicInformation/PlayerBehaviorProfile.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Dialogue/Stories.h"
#include "Game/Common/Logging/Logger.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RemoteConfig/RemoteRule.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/MainTown/TownPopups.h"
#include "Game/MainTown/TownVisit.h"
#include "Game/MiniMapActivity/MiniMapProfile.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/FirstProfile.h"

namespace Game {

// Three ways out, in this order: without the server OpenUnlessOffline decides, with an advert at
// hand the door opens, and otherwise the player only reads that the video is still loading. A
// plain function pointer is enough, as the callers' lambdas capture nothing.
static void WithAdvert(AdPlacement placement, void (*open)()) {
    if (!IsServerInReach()) return OpenUnlessOffline(false, open);
    if (AdsProvider::Instance().IsRewardedAdReady(placement)) return open();
    UIWindowHelper::ShowTips(StringUtils::GetLocalizedString("TIPS_VIDEO_LOADING"));
}
REGISTER(EventWindow::Of<AdsTimesRewardProfile>([] {
    WithAdvert(AdPlacement::AdsRewardTime, OpenWindow<AdsTimesRewardWindow>);
}));
REGISTER(EventWindow::Of<AdsGemPackProfile>([] {
    WithAdvert(AdPlacement::AdsGemPack, [] { Profile<AdsGemPackProfile>()->WatchAds(); });
}));
// The count is set to 1 by AdsTimesRewardCtr and back to 0 when the window initializes, so the
// window comes up by itself once for each time it was set.
REGISTER(TownPopup::When<AdsTimesRewardWindow>(
    [] {
        auto event = Profile<AdsTimesRewardProfile>();
        return event->AdsRewardTimePopCount > 0 && event->GetStatus() == ActivityStatus::IsActive;
    },
    21));

// Whoever has just seen everybody at one table may enjoy it.
static bool ComesFromLastPage() {
    return DialogueManager::Instance()->DialogueId() == Stories::TheLastPage &&
           Config<LevelConfig>().GetNextLevelId(ChosenLevel().LevelId()) == -1;
}

// A feast has adverts of its own, after every second level that was won.
static bool IsFeastAdvertDue() {
    // Level 4 is too early and 5 is odd, so the first advert can come after level 6, the next
    // after 8. The profile is asked last, when all else already holds.
    constexpr int FirstEvent = 3, FirstLevel = 5;
    const int level = ChosenLevel().RegionLvl();
    return Profile<RestaurantProfile>()->LastGameWin && Profile<MiniMapProfile>()->EventId >= FirstEvent &&
           level >= FirstLevel && level % 2 == 0 &&
           Profile<AdProfile>()->IsCanPlayInterstitial(AdPlacement::InterstitialMission);
}

static void ShowAdvertOnArrival() {
    if (!ChosenLevel().CheckIsMiniMap()) {
        if (!ComesFromLastPage()) Profile<AdProfile>()->CheckShowInterstitial(AdPlacement::InterstitialAdsForLoading);
    } else if (IsFeastAdvertDue()) {
        // Once for each win: he also comes back from his home and the wardrobe.
        static std::pair<LifeId, int> last;
        // The number of wins alone would not do: the life id tells a replaced profile with the
        // same number apart from the old one.
        const std::pair win(Profile<PlayerBehaviorProfile>().Life(), Profile<PlayerBehaviorProfile>()->WonLevels());
        // Stores the new win and compares it with the old in one step. A return to the town
        // without another win finds an equal pair and stops here.
        if (std::exchange(last, win) == win) return;
        Logger::Error("开始播放插屏广告 ！！！");
        AdsProvider::Instance().ShowInterstitialAd(AdPlacement::InterstitialMission);
    }
}

// The interstitial is asked for first and doesn't depend on the places: a town without an active
// AdPosNode gets no bubbles, but may still show the advert.
static Task<> HangPresents() {
    ShowAdvertOnArrival();
    Handle<SceneObject> places = SceneObject::FindActive("AdPosNode");
    if (!places) co_return;
    Handle<SceneObject> bubbles = co_await AssetsManager::Instance().LoadAndInstanceAsync(
        "Assets/Game/MainCity/Common/Prefabs/Ads/AdsBubbleCtr.prefab", places->Parent());
    // The player may have left the town while the prefab was loading, so both handles are checked
    // again.
    if (bubbles && places) co_await bubbles->Get<AdsBubbleCtr>()->InstantiateAdPop(places);
}
REGISTER(TownVisit{TownVisit::Arrived, HangPresents});

// Adverts between two screens. Who has never bought anything sees more of them the longer he plays.
static int DaysPlayed() {
    // The span to a past moment comes back negative, hence the sign. Whole days only: three and a
    // half days are 302400 seconds and give 3.
    const DateTime first = Profile<PlayerBehaviorProfile>()->GetFirstLoginTime();
    return static_cast<int>(-TimeKit::GetTimeSpanByDate(first) / 86400);
}
static bool HasPaid() {
    return Profile<FirstProfile>()->CheckFirstFinishedStatus(FirstType::FirstPurchase);
}
// A smaller number means more adverts. If 5 is asked for, a player who never paid gets 5 up to day
// 6, 2 from day 7 to 13 and 1 from day 14; who has paid keeps the 5.
static int EveryWin(int asked) {
    const int days = DaysPlayed();
    return HasPaid() || days < 7 ? asked : days < 14 ? 2 : 1;
}
// Ignores the number that was asked for. On day 20 the answer is still Never, a count too high to
// be reached in practice; from day 21 it is 1, but not for anyone who has paid.
static int EveryLoss(int) {
    constexpr int Never = 100000;
    return HasPaid() || DaysPlayed() <= 20 ? Never : 1;
}

// The placement is a template argument, so each rule gets a plain function of its own with nothing
// to capture. The rule's Json isn't needed.
template <AdPlacement Placement>
static void Arm(const Json&) {
    Profile<AdProfile>()->SetInterstitialCanShow(Placement);
}
using enum AdPlacement;
REGISTER(RemoteRule{"InterstitialAdsForLoading", Arm<InterstitialAdsForLoading>, EveryWin});
REGISTER(RemoteRule{"InterstitialAdsForSettlement", Arm<InterstitialAdsForSettlement>, EveryWin});
REGISTER(RemoteRule{"InterstitialAdsForLoadingByFail", Arm<InterstitialAdsForLoadingByFail>, EveryLoss});
REGISTER(RemoteRule{"InterstitialAdsForSettlementByFail", Arm<InterstitialAdsForSettlementByFail>, EveryLoss});

}  // namespace Game
