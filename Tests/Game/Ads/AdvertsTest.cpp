// Adverts, with a network that does what the test says, and with the cards of the test network.
#include "Game/Activity/AmusementPark/Model/AmusementParkProfile.h"
#include "Game/Ads/AdConfig.h"
#include "Game/Ads/AdProfile.h"
#include "Game/Ads/AdsBubbleCtr.h"
#include "Game/Ads/AdsGemPackProfile.h"
#include "Game/Ads/AdsMessages.h"
#include "Game/Ads/AdsProvider.h"
#include "Game/Ads/AdsTimesRewardCtr.h"
#include "Game/Ads/AdsTimesRewardProfile.h"
#include "Game/Ads/AdsTimesRewardWindow.h"
#include "Game/Ads/TestAdvertWindow.h"
#include "Game/Ads/TestAdverts.h"
#include "Game/Common/BasicInformation/PlayerBehaviorProfile.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Common/Energy/MoreEnergyWindow.h"
#include "Game/Common/GameComponent/Shop/ShopWindow.h"
#include "Game/MainHud/MainMapWindow.h"
#include "Game/MainTown/BuildingProfile.h"
#include "Game/MiniMapActivity/MiniMapProfile.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/Places.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/Ads/ScriptedNetwork.h"
#include "Tests/Game/GameWindows.h"
#include "Tests/Game/Photograph.h"

namespace Game {
namespace {

// Plays adverts through the provider and checks what the rest of the game makes of them:
// callbacks, messages, daily limits, presents in the town, and adverts between screens. The
// fixture gives the provider a scripted network whose outcome a test can change between shows;
// tests that need an empty network or a visible advert window initialize the provider again with
// another one. Answers, loads and windows arrive over game time, so most steps let some seconds
// pass before they look. Tests about the town go through one helper that reloads the scene and
// closes what pops up until it is calm.
constexpr AdPlacement Hearts = AdPlacement::RewardedVideoMoreHearts;

class Adverts : public testing::Test, public GameWindows {
protected:
    // The player starts with the first ten levels of one restaurant and five of the next already
    // passed. Network is a member with its own initializer, so it exists by the time the provider
    // gets it here.
    Adverts() {
        Phone.NetworkNow = NetworkKind::Local;
        for (int level = 21001001; level <= 21001010; ++level)
            Profile<RestaurantProfile>()->UpdatePassedLevel(level, 3, 100, 0);
        for (int level = 21002001; level <= 21002005; ++level)
            Profile<RestaurantProfile>()->UpdatePassedLevel(level, 3, 100, 0);
        AdsProvider::Instance().Initialize(Network);
    }
    AdsProvider& Provider = AdsProvider::Instance();
    std::shared_ptr<ScriptedNetwork> Network = std::make_shared<ScriptedNetwork>();

    static int64_t Gems() { return Profile<CurrencyProfile>()->GetCurrencyNumById(CurrencyConfig::Gem); }
    static int64_t Coins() {
        return Profile<CurrencyProfile>()->GetCurrencyNumById(Config<CurrencyConfig>().CurrentCityCoin());
    }
    // Both conditions count: the map may already be on top while touches are still blocked, and
    // that is not calm yet.
    static bool IsAlone() {
        auto top = Windows().GetTopWindow();
        return top && top.As<MainMapWindow>() && UITouchController::IsEnabled();
    }
    // Until nothing more comes up by itself, or the one that is awaited.
    void ComeToTown(const std::string& awaited = "-") {
        // Old windows go first, so that none left from before is taken for one the town has
        // opened.
        Windows().DestroyAllWindows();
        Scene::Load("MainTown", false);
        Pass(4);
        // Calm means six checks in a row, half a second apart, with only the map on top; anything
        // else sets the count back to zero. The loop gives up after 200 rounds, which is 100
        // seconds of game time.
        for (int quiet = 0, i = 0; quiet < 6 && i < 200 && !Windows().IsShowingWindow(awaited); ++i) {
            quiet = IsAlone() ? quiet + 1 : 0;
            // Whatever lies over the map is closed with the back button. A window that a test
            // wants to keep must therefore be named as awaited, which ends the loop before this
            // line can close it.
            if (!IsAlone()) PressBack();
            Pass(0.5);
        }
    }
};

TEST_F(Adverts, EndInOneAnswerWhateverHappens) {
    struct Case {
        AdOutcome Outcome;
        int Completed, Skipped, Told;
    };
    // 236 and 237 are only marks by which the two messages are told apart; 0 means that neither
    // came. A failed advert calls the skip callback but sends no skip message.
    for (const Case& one :
         {Case{AdOutcome::Watched, 1, 0, 236}, {AdOutcome::Skipped, 0, 1, 237}, {AdOutcome::Failed, 0, 1, 0}}) {
        int completed = 0, skipped = 0, told = 0;
        // Declared after the counters that its handlers write to, so at the end of each round it
        // is destroyed before them.
        Object listener;
        using namespace MessageKey;
        Messages().RegisterMessage(Ads_AdsCompleted, LifeId(listener), [&] { told = 236; });
        Messages().RegisterMessage(Ads_AdsSkipped, LifeId(listener), [&] { told = 237; });
        Network->Outcome = one.Outcome;
        ASSERT_TRUE(Provider.IsRewardedAdReady(Hearts));
        Provider.ShowRewardedAd(
            Hearts, [&] { ++completed; }, [&] { ++skipped; });
        Pass(3);
        EXPECT_EQ(completed, one.Completed);
        EXPECT_EQ(skipped, one.Skipped);
        EXPECT_EQ(told, one.Told);
    }
    // The three shows count alike, whether the advert was watched, skipped or failed.
    EXPECT_EQ(Profile<AdProfile>()->RewardAdsCount, 3);
}

TEST_F(Adverts, AreSaidToBeOfferedOnce) {
    int offers = 0;
    Object listener;
    Messages().RegisterMessage(MessageKey::Ads_AdsShow, LifeId(listener), [&] { ++offers; });
    // One heart has to be missing, so that the window has something to offer. The five seconds
    // after opening it give a repeated message time to show itself.
    EnergyManager::Instance().UseEnergy();
    Open<MoreEnergyWindow>();
    Pass(5);
    EXPECT_EQ(offers, 1);
}

// Two requests without any time between them: the second takes the place of the first, whose
// callback is dropped and not called later.
TEST_F(Adverts, TheLastRequestIsAnswered) {
    int first = 0, second = 0;
    Provider.ShowRewardedAd(Hearts, [&] { ++first; });
    Provider.ShowRewardedAd(Hearts, [&] { ++second; });
    Pass(3);
    EXPECT_EQ(first, 0);
    EXPECT_EQ(second, 1);
}

TEST_F(Adverts, AreLookedForLessAndLessUntilSomebodyAsks) {
    auto empty = std::make_shared<ScriptedNetwork>();
    empty->HasAdverts = false;
    Provider.Initialize(empty);
    Pass(60);
    // Four loads in a whole minute: each vain search puts the next one further off.
    EXPECT_EQ(empty->Loads, 4);
    int skipped = 0;
    Provider.ShowRewardedAd(
        Hearts, [] { FAIL(); }, [&] { ++skipped; });
    // With no advert at hand the skip callback runs inside the call itself, as no time passes
    // before this check. The same request wakes the search, which is why five seconds are enough
    // further down.
    EXPECT_EQ(skipped, 1) << "nobody waits for ever";
    empty->HasAdverts = true;
    // The network has adverts now, but the provider knows of them only after its next load.
    EXPECT_FALSE(Provider.IsRewardedAdReady(Hearts));
    Pass(5);
    EXPECT_TRUE(Provider.IsRewardedAdReady(Hearts));
}

TEST_F(Adverts, PlacesRestAfterTheirLimit) {
    auto adverts = Profile<AdProfile>();
    auto at = [](int day, int hour, int minute = 0, int second = 0) {
        TimeKit::SetServerTimeUtc(DateTime(2026, 12, day, hour, minute, second));
    };
    at(18, 10);
    // The minutes run 30, 0, 30, so the three watches fall at 10:00, 10:30 and 10:00. The rest is
    // counted from the first one and ends at 14:00, not at 14:30.
    for (int i = 0; i < 3; ++i) {  // four hours from the first one
        EXPECT_TRUE(adverts->CanShowAdsByLocation(AdLocation::HudAddHeartAd));
        adverts->WatchAdByLocation(AdLocation::HudAddHeartAd);
        at(18, 10, 30 * (i + 1) % 60);
    }
    at(18, 14);
    // The end itself still belongs to the rest: at 14:00:00 the place is closed, and one second
    // later it is open with its count back at zero.
    EXPECT_FALSE(adverts->CanShowAdsByLocation(AdLocation::HudAddHeartAd));
    EXPECT_EQ(adverts->GetCDEndTime(AdLocation::HudAddHeartAd), "12/18/2026 14:00:00");
    at(18, 14, 0, 1);
    EXPECT_TRUE(adverts->CanShowAdsByLocation(AdLocation::HudAddHeartAd));
    EXPECT_EQ(adverts->GetWatchCount(AdLocation::HudAddHeartAd), 0);

    at(18, 23, 59);  // until midnight
    // Three watches a minute before midnight show that this place follows the calendar day: it
    // opens after about a minute, not after hours. Again the exact end, 00:00:00, is still closed.
    for (int i = 0; i < 3; ++i) adverts->WatchAdByLocation(AdLocation::ReplayGameAd);
    at(19, 0);
    EXPECT_FALSE(adverts->CanShowAdsByLocation(AdLocation::ReplayGameAd));
    at(19, 0, 0, 1);
    EXPECT_TRUE(adverts->CanShowAdsByLocation(AdLocation::ReplayGameAd));
}

TEST_F(Adverts, PresentsFloatOverTheTown) {
    ComeToTown();
    EXPECT_TRUE(AdsBubbleCtr::AdPopsInfoList.empty()) << "not before the second restaurant";
    Profile<BuildingProfile>()->DebugUnlock(Restaurants::Second);
    ComeToTown();
    Photograph("Town_Presents");
    // Five presents are in the list, but only one of them hangs in the scene at a time.
    EXPECT_EQ(AdsBubbleCtr::AdPopsInfoList.size(), 5u);
    std::vector<Handle<ThePop>> presents = SceneObject::FindActive("AdPosNode")->GetAllInChildren<ThePop>();
    ASSERT_EQ(presents.size(), 1u) << "one at a time";
    // A present may hold gems or coins, so the two are added and only a rise is asked for.
    const int64_t before = Gems() + Coins();

    Network->Outcome = AdOutcome::Skipped;
    presents[0]->Button->Click();
    Pass(3);
    // A skipped advert leaves the present in the list and its button working, and the next click
    // relies on that.
    EXPECT_EQ(AdsBubbleCtr::AdPopsInfoList.size(), 5u) << "who skips may try again";
    Network->Outcome = AdOutcome::Watched;
    presents[0]->Button->Click();
    Pass(5);
    EXPECT_EQ(AdsBubbleCtr::AdPopsInfoList.size(), 4u);
    EXPECT_FALSE(presents[0]->GetObject().IsActive());
    EXPECT_EQ(SceneObject::FindActive("AdPosNode")->GetAllInChildren<ThePop>().size(), 0u);
    auto reward = Windows().FindUIView<CommonRewardWindow>();
    ASSERT_TRUE(reward);
    Save("Town_Present");
    EXPECT_GT(Gems() + Coins(), before);

    const int64_t gems = Gems();
    // The outcome is still Watched, so this second advert pays too. It adds one gem to the same
    // reward and takes no further present from the list, which stays at four.
    Tap(reward->Content()->Need("BtnReWatch"));
    Pass(5);
    EXPECT_EQ(Gems(), gems + 1) << "one more for one more";
    EXPECT_EQ(AdsBubbleCtr::AdPopsInfoList.size(), 4u);
    Find("MainMapWindow", "CompBottomRight/BtnLevel");
    // Coming to the town anew fills the list up to five again.
    ComeToTown();
    EXPECT_EQ(AdsBubbleCtr::AdPopsInfoList.size(), 5u);
}

TEST_F(Adverts, WhoLeavesTheShopWithEmptyHandsIsOfferedTwoGems) {
    const int64_t before = Gems();
    Profile<AmusementParkProfile>()->CheckEvent();
    Profile<AmusementParkProfile>()->OnOpenWindow();  // else it would open by itself
    for (int visit = 0; visit < 3; ++visit) {
        ComeToTown();
        auto shop = Open<ShopWindow>(ShopWindowParameter());
        Pass(1);
        shop->CloseWindow();
        Pass(2);
        const bool isOffered = Windows().IsShowingWindow("RewardAdWindow");
        // The offer comes on visits 0 and 1 and stays away on visit 2, where the loop ends.
        EXPECT_EQ(isOffered, visit < 2) << "not more often a day";
        if (!isOffered) break;
        Save("AfterShop");
        TouchIn("RewardAdWindow", visit == 0 ? "RewardAdComp/BtnClose" : "RewardAdComp/BtnOk");
        Pass(4);
        Find("MainMapWindow", "CompBottomRight/BtnLevel");
        // Visit 0 closes the offer and gains 0 gems; visit 1 accepts it and gains 2. Gems are
        // counted from before the first visit, so 2 * visit fits both.
        EXPECT_EQ(Gems(), before + 2 * visit);
    }
}

TEST_F(Adverts, TenGemsADay) {
    auto pack = Profile<AdsGemPackProfile>();
    const int64_t before = Gems();
    for (int day = 1; day < 3; ++day) {
        EXPECT_EQ(pack->GetStatus(), ActivityStatus::IsActive);
        for (int i = 0; i < 2; ++i) {
            pack->WatchAds();
            Pass(3);
        }
        // Two adverts a day bring ten gems together: 10 more than at the start after the first
        // day, 20 after the second.
        EXPECT_EQ(Gems(), before + 10 * day);
        EXPECT_FALSE(pack->CanDisplayMenu());
        // Only the server clock moves on. The check at the top of the loop then proves that the
        // new day has opened the pack again.
        TimeKit::SetServerTimeUtc(TimeKit::GetStartTimeOfNextDay());
    }
}

TEST_F(Adverts, SixOfThemPayTheNextUpgrade) {
    // The six parts must add up to the exact sum, whatever the rounding. 5 is less than one coin
    // for each part, and 1234 does not divide by six.
    for (int gold : {5, 1000, 1234}) {
        int all = 0;
        for (int i = 0; i < 6; ++i) all += AdsTimesRewardCtr::CalculateItemPrice(gold, i);
        EXPECT_EQ(all, gold);
    }
    // The parts are not equal: an even sixth of 1000 would be about 167, and the first part is
    // 116.
    EXPECT_EQ(AdsTimesRewardCtr::CalculateItemPrice(1000, 0), 116);
    // Takes away every coin of the current city, so the player cannot pay for anything with them
    // when the offer is worked out.
    Profile<CurrencyProfile>()->SubCurrencyNumById(Config<CurrencyConfig>().CurrentCityCoin(),
                                                   static_cast<int>(Coins()), {"Test"});
    AdsTimesRewardCtr event;
    auto profile = Profile<AdsTimesRewardProfile>();
    EXPECT_EQ(profile->GetStatus(), ActivityStatus::Unavailable);
    // The offer is unavailable until these two calls have been made; the price is read after them
    // and kept to compare with what is really paid.
    event.AddAdsRewardTimePopCount();
    event.Restart();
    const int price = event.GetRewardGold();
    EXPECT_GT(price, 0);
    // The window is named as awaited, otherwise the helper would close it like any other that pops
    // up.
    ComeToTown("AdsTimesRewardWindow");
    Pass(1);
    Save("PanMoney");
    int64_t earned = 0;
    for (int i = 0; i < 6; ++i) {
        EXPECT_EQ(profile->GetStatus(), ActivityStatus::IsActive);
        const int64_t before = Coins();
        TouchIn("AdsTimesRewardWindow", "Root/BtnItem" + std::to_string(i));
        Pass(3);
        // Earnings are summed from the change in the purse, item by item. The offer must still be
        // active before each of the six touches and be gone after the last.
        earned += Coins() - before;
    }
    EXPECT_EQ(earned, price);
    EXPECT_EQ(profile->GetStatus(), ActivityStatus::Unavailable);
}

TEST_F(Adverts, TheWinWaitsForWhoHasSeenTheAdvert) {
    // This network shows its adverts in a window of the game, which can be photographed and
    // touched. The scripted one of the fixture is replaced for this test.
    Provider.Initialize(std::make_shared<TestAdverts>());
    Enter(21002005);
    Pass(2);
    // The advert after a win comes only if it is armed, so this has to happen before the level
    // ends.
    Profile<AdProfile>()->SetInterstitialCanShow(AdPlacement::InterstitialAdsForSettlement);
    Settings::Set("Result", "CustomerOverWin");
    // Waits up to 20 seconds for the level to end and the advert to start, since neither has a
    // fixed moment.
    for (int i = 0; i < 40 && !Provider.IsShowing(); ++i) Pass(0.5);
    ASSERT_TRUE(Provider.IsShowing());
    Pass(2);
    Save("AdvertAfterWin");
    Pass(3);
    // Five seconds on, the advert is still on top: it leaves only when the player goes on, and the
    // win window has to wait that long.
    ASSERT_TRUE(Windows().GetTopWindow().As<TestAdvertWindow>());
    TouchIn("TestAdvertWindow", "BtnGoOn");
    Pass(1);
    EXPECT_FALSE(Provider.IsShowing());
    Find("GameWinWindow", "CompPanel/BtnContinue");
}

TEST_F(Adverts, TheTownWaitsForThemAndGoesOnByItself) {
    Provider.Initialize(std::make_shared<TestAdverts>());
    for (int level : {21001011, 21001012}) Profile<RestaurantProfile>()->UpdatePassedLevel(level, 3, 100, 0);
    auto isAwaited = [](auto&& isThere) {
        // Goes frame by frame, 600 at most, and looks before each one, so it stops at the first
        // frame in which the thing is there. It presses nothing, unlike the helper for the town,
        // because here the windows must follow by themselves.
        for (int i = 0; i < 600 && !isThere(); ++i) Frame::Step(Step);
        return isThere();
    };
    auto isAdvert = [] { return Windows().IsShowingWindow("TestAdvertWindow"); };
    auto isCelebrated = [] { return Windows().IsShowingWindow("RestaurantComplateWindow"); };

    Profile<AdProfile>()->SetInterstitialCanShow(AdPlacement::InterstitialAdsForLoading);
    Pass(2);
    Windows().DestroyAllWindows();
    Scene::Load("MainTown", false);
    ASSERT_TRUE(isAwaited(isAdvert));
    Pass(4);
    // Four seconds after the advert came up the map window has still not been made, so the arrival
    // really stands still behind it.
    EXPECT_FALSE(Windows().FindUIView<MainMapWindow>()) << "no buttons lie around it";
    TouchIn("TestAdvertWindow", "BtnGoOn");
    EXPECT_TRUE(isAwaited(isCelebrated));

    // The player's own first touch
    Profile<RestaurantProfile>()->GetRestaurantEntryByRegionId(1)->NeedShowComplateWindow = true;
    // The celebration has already been shown once in this test, so its flag was raised again
    // above, before the scene is loaded.
    Windows().DestroyAllWindows();
    Scene::Load("MainTown", false);
    ASSERT_TRUE(isAwaited([] { return Windows().IsShowingWindow("MainMapWindow"); }));
    // An empty callback is allowed: the reward does not matter here, only that an advert opens
    // while the town is still going through its arrival.
    Provider.ShowRewardedAd(Hearts, {});
    ASSERT_TRUE(isAwaited(isAdvert));
    Pass(2);
    // This time the advert is left with the back button, and the celebration must follow just as
    // it did after a touch.
    PressBack();
    EXPECT_TRUE(isAwaited(isCelebrated));
}

TEST_F(Adverts, ComeBetweenScreensWhenTheyAreArmed) {
    constexpr AdPlacement AfterWin = AdPlacement::InterstitialAdsForSettlement;
    auto adverts = Profile<AdProfile>();
    adverts->CheckShowInterstitial(AfterWin);
    EXPECT_FALSE(Provider.IsShowing());
    adverts->SetInterstitialCanShow(AfterWin);
    // The exemption holds the advert back without using up the arming, so the same arming works
    // once the exemption is gone.
    Profile<PlayerBehaviorProfile>()->AdsExemptions = true;
    adverts->CheckShowInterstitial(AfterWin);
    EXPECT_FALSE(Provider.IsShowing()) << "the player has bought his peace";
    Profile<PlayerBehaviorProfile>()->AdsExemptions = false;
    adverts->CheckShowInterstitial(AfterWin);
    EXPECT_TRUE(Provider.IsShowing()) << "it stayed armed";
    Pass(4);
    // One arming is good for one advert; the next check finds nothing armed.
    adverts->CheckShowInterstitial(AfterWin);
    EXPECT_FALSE(Provider.IsShowing());
}

// Who holds a region's key is left in peace, so the feast has gone on to other regions meanwhile.
TEST_F(Adverts, AFeastAsksAfterEverySecondLevelThatWasWon) {
    const AdPlacement Arrival = AdPlacement::InterstitialAdsForLoading;
    std::vector<AdPlacement> asked;
    struct Listener : Object {
    } listener;
    // Notes the place of each advert that is asked for. The list is compared as a whole, so a
    // second request or one from another place would fail the test too.
    Messages().RegisterMessage(MessageKey::Ads_AdsClick, LifeId(listener),
                               [&](AdType, AdPlacement place) { asked.push_back(place); });
    const auto levels = MiniMapProfile::LevelsOf(901);
    struct {
        size_t Level;
        bool HasWon;
        bool IsDue;
    } cases[] = {{4, true, false}, {5, true, false}, {6, false, false}, {6, true, true}};
    for (auto [level, hasWon, isDue] : cases) {
        Profile<MiniMapProfile>()->EventId = 3600001;
        ChosenLevel().LevelType = LevelType::Activity;
        // The list starts at 0, so level 4 is found at index 3; a number beyond the list would
        // throw.
        ChosenLevel().SetLevelId(levels.at(level - 1)->Id);
        Profile<RestaurantProfile>()->SetGameResult(hasWon);
        // The usual advert on arrival is armed in every round as well, yet it must not be asked
        // for: the expected list is empty or holds the mission's advert alone.
        Profile<AdProfile>()->SetInterstitialCanShow(Arrival);
        asked.clear();
        ComeToTown();
        EXPECT_EQ(asked, isDue ? std::vector{AdPlacement::InterstitialMission} : std::vector<AdPlacement>())
            << level << (hasWon ? " won" : " lost");
    }
    ChosenLevel().LevelType = LevelType::Activity;
    // Index 5 is the sixth level, the one that was due in the last round. This time no game result
    // is set before coming to the town, so nothing may be asked for.
    ChosenLevel().SetLevelId(levels.at(5)->Id);
    asked.clear();
    ComeToTown();
    EXPECT_TRUE(asked.empty()) << "he was only at home";
}

}  // namespace
}  // namespace Game
