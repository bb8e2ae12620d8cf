// Packs for real money, bought and left alone in their windows.
#include "Engine/Core/Guard.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/Activity/BlackFridayPack/BlackFridayPackProfile.h"
#include "Game/Activity/BlackFridayPack/BlackFridayPackWindow.h"
#include "Game/Activity/FailGift/FailGiftProfile.h"
#include "Game/Activity/FailGift/FailGiftWindow.h"
#include "Game/Activity/GuildGift/GuildGiftProfile.h"
#include "Game/Activity/GuildGift/GuildPayGiftWindow.h"
#include "Game/Activity/RemoveAd/RemoveAdProfile.h"
#include "Game/Activity/RemoveAd/RemoveAdWindow.h"
#include "Game/Activity/SpecialOffer/SpecialOfferActivity.h"
#include "Game/Activity/SpecialOffer/SpecialOfferWindow.h"
#include "Game/Activity/_30SecondGift/ThirtySecondsSpecialOfferActivity.h"
#include "Game/Activity/_30SecondGift/ThirtySecondsWindow.h"
#include "Game/Ads/AdPlacement.h"
#include "Game/Ads/AdsMessages.h"
#include "Game/Common/BasicInformation/PlayerBehaviorProfile.h"
#include "Game/Common/DataConfiguration/AuthoredTables.h"
#include "Game/Common/Persistence/DataSaver.h"
#include "Game/Common/Prop/RewardBundleConfig.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Restaurant/LevelStatistics.h"
#include "Game/Server/DataModels/Campaign.h"
#include "Game/Server/DataModels/InGameEvent.h"
#include "Game/Store/Purchases.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/GameWindows.h"
#include "Tests/Game/Restaurant/LevelOutcome.h"

namespace Game {
namespace {

// What the pack tests share: an offer made up as the server would send it, a way to answer the
// purchase dialogs, and the gem balance by which most purchases are checked.
class Packs : public testing::Test, public GameWindows {
protected:
    Packs() { Phone.NetworkNow = NetworkKind::Local; }

    static int64_t Gems() { return Profile<CurrencyProfile>()->GetCurrencyNumById(1100100); }

    // The result of the search is used at once, so the bundle must exist and must hold gems. Only
    // its first gem entry counts.
    static int GemsIn(int bundleId) {
        const std::vector<Reward>& goods = Config<RewardBundleConfig>().QueryById(bundleId)->BundledRewards;
        return std::ranges::find(goods, CurrencyConfig::Gem, &Reward::Id)->Amount;
    }

    // The event began a minute ago and ends in 30 hours, both reckoned from the server time at the
    // call. So a second call with the same id after the clock was moved gives a running event
    // again. The contents go through text with the wire names of the fields, as they would arrive
    // from outside.
    static InGameEvent Run(const char* name, int id, int gems) {
        const int64_t now = TimeKit::GetServerUnixTime();
        CampaignConfig config{
            .ProductId = name, .Discount = 0.5f, .Rewards = {{1100100, gems}, {12010011, 3}, {12040141, 1}}};
        return {.ActivityName = name,
                .EventId = id,
                .StartTime = now - 60,
                .EndTime = now + 30 * 3600,
                .Config = Json::Parse(ToJsonText(config, FieldNames::Wire))};
    }
    // Callers pass temporaries, so the event behind this pointer lives only until the call
    // returns.
    static void Offer(IActivityServer& offer, const InGameEvent& event) { offer.OnServerDataFetched(&event); }

    // Answers the question whether to buy, and closes the result window, which comes after a
    // refusal as well. Then it taps through the rewards for at most 15 seconds; with no reward
    // window there the loop does nothing.
    void Answer(const char* button) {
        TouchIn("CommonTipsWindow", std::string("CompCommonTips/") + button);
        TouchIn("PurchaseResultWindow", "Root/BtnOK");
        Pass(1);
        for (int i = 0; i < 30 && Windows().IsShowingWindow("CommonRewardWindow"); ++i) {
            RunningGame::Tap(Phone.ScreenSize / 2);
            Pass(0.5);
        }
    }
};

TEST_F(Packs, OfTheServerAreSoldOnceAndAsTheyWereShown) {
    // Window names are needed for touches and pictures, but opening needs the window's type, so
    // each case brings its own function for that.
    struct Case {
        const char *Name, *Window;
        Handle<IActivity> Activity;
        std::function<void()> Open;
    };
    const Case cases[] = {{"campaign_weekly", "WeekendGiftWindow", SpecialOfferActivity::Of("campaign_weekly"),
                           [] { Open<WeekendGiftWindow>(); }},
                          {"campaign_new_year", "NewYearGiftWindow", SpecialOfferActivity::Of("campaign_new_year"),
                           [] { Open<NewYearGiftWindow>(); }},
                          {"campaign_black_friday", "BlackFridayPackWindow", Profile<BlackFridayPackProfile>(),
                           [] { Open<BlackFridayPackWindow>(); }}};
    // The clock isn't turned back between the cases. That does no harm, because Run reckons from
    // the present server time.
    for (const auto& [name, window, activity, open] : cases) {
        SCOPED_TRACE(name);
        auto offer = activity.As<IActivityServer>();
        Offer(*offer, Run(name, 1, 40));
        EXPECT_TRUE(activity->CanAutoOpenWindow());
        open();
        Pass(1);
        Save(window);
        EXPECT_FALSE(activity->CanAutoOpenWindow()) << "it shows itself once";

        const int64_t before = Gems();
        TouchIn(window, "RootNode/BtnBuy");
        // Refusing costs nothing and leaves the offer standing, so it can be bought in the next
        // step.
        Answer("BtnQuit");
        EXPECT_EQ(Gems(), before);
        EXPECT_EQ(activity->GetStatus(), ActivityStatus::IsActive);

        // The id decides whether an offer is new. With id 1 again the 999 gems are ignored, and
        // the purchase brings the 40 that were shown.
        Offer(*offer, Run(name, 1, 999));  // the same one, with other contents
        TouchIn(window, "RootNode/BtnBuy");
        Answer("BtnConfirm");
        EXPECT_EQ(Gems(), before + 40);
        EXPECT_EQ(activity->GetStatus(), ActivityStatus::Unavailable);
        EXPECT_FALSE(Windows().IsShowingWindow(window));

        // A new id brings the offer back, although the one before it was sold.
        Offer(*offer, Run(name, 2, 50));
        EXPECT_EQ(activity->GetStatus(), ActivityStatus::IsActive);
        open();
        // Event 3 arrives while the window still shows event 2. After 31 hours the 30 of event 2
        // are over, and event 3 is announced afresh from the new time. The open window must still
        // sell the 50 gems it shows, not the 60, which makes 40 + 50 in all. Event 3 must not
        // count as bought by that.
        Offer(*offer, Run(name, 3, 60));
        TimeKit::SetServerTimeUtc(TimeKit::GetServerTimeUtc().AddHours(31));  // it ends while its window is open
        Offer(*offer, Run(name, 3, 60));
        TouchIn(window, "RootNode/BtnBuy");
        Answer("BtnConfirm");
        EXPECT_EQ(Gems(), before + 40 + 50);
        EXPECT_EQ(activity->GetStatus(), ActivityStatus::IsActive) << "the next one isn't bought yet";
    }
}

// One reward with the id AnyPiece is turned into several real ones when the event arrives.
TEST_F(Packs, WithRandomContentsAreDrawnWhenTheyCome) {
    constexpr int AnyPiece = 12060171;
    auto profile = Profile<BlackFridayPackProfile>();
    CampaignConfig config{.ProductId = "campaign_black_friday", .Rewards = {{AnyPiece, 30}}};
    InGameEvent event = Run("campaign_black_friday", 1, 0);
    // Replaces the contents that Run made up; its name, id and times stay.
    event.Config = Json::Parse(ToJsonText(config, FieldNames::Wire));
    Offer(*profile, event);
    const std::string drawn = ToJsonText(profile->Rewards);
    EXPECT_GT(profile->Rewards.size(), 1u);
    EXPECT_EQ(drawn.find(std::to_string(AnyPiece)), std::string::npos);
    // The same event once more must not draw again, or the player would see other contents after
    // each answer of the server.
    Offer(*profile, event);
    EXPECT_EQ(ToJsonText(profile->Rewards), drawn);
}

TEST_F(Packs, RestFromAdvertsIsOfferedAfterOneAndSoldForGood) {
    RemoveAdProfile& offer = RemoveAdProfile::Instance();
    offer.Initialize();
    // Tells the game of an advert by message alone; no advert is played.
    auto see = [](AdType kind) { Messages().DispatchMessage(MessageKey::Ads_AdsClick, kind, AdPlacement{}); };
    see(AdType::Interstitial);
    EXPECT_EQ(offer.GetStatus(), ActivityStatus::Unavailable) << "a beginner sees no adverts";
    // The same message did nothing before this row was in place, so the offer depends on this
    // system being unlocked.
    PersistentObjectLocator::Get<GameConfig>().SetTable(
        AuthoredTables::FromText<SystemUnlockConfig>("401019 Level=-1"));
    // A rewarded video isn't enough, also once the system is unlocked; only the interstitial after
    // it starts the offer.
    see(AdType::RewardedVideo);
    EXPECT_EQ(offer.GetStatus(), ActivityStatus::Unavailable);
    see(AdType::Interstitial);
    EXPECT_TRUE(offer.CanAutoOpenWindow());
    Open<RemoveAdWindow>();
    // Once it has been seen it no longer opens by itself, but it stays in the menu until it is
    // bought.
    EXPECT_FALSE(offer.CanAutoOpenWindow());
    EXPECT_TRUE(offer.CanDisplayMenu());
    Save("RemoveAdWindow");
    const int64_t before = Gems();
    TouchIn("RemoveAdWindow", "RootNode/BtnBuy");
    Answer("BtnConfirm");
    EXPECT_EQ(Gems(), before + GemsIn(1700186));
    // The purchase has two effects beside the gems: adverts are switched off for the player, and
    // the offer is gone.
    EXPECT_TRUE(Profile<PlayerBehaviorProfile>()->AdsExemptions);
    EXPECT_EQ(offer.GetStatus(), ActivityStatus::Unavailable);
}

TEST_F(Packs, OfAGuildAreCountedAndReported) {
    GuildGiftProfile& offer = GuildGiftProfile::Instance();
    EXPECT_EQ(offer.GetStatus(), ActivityStatus::Unavailable);
    offer.TryStartNewActivity();
    EXPECT_TRUE(offer.CanAutoOpenWindow());
    // Numbers from outside are forced into range: rank 5 doesn't exist and changes nothing, -2
    // becomes 0 and 7 becomes 3. Rank 2 isn't touched and keeps its 1.
    offer.SetPurchasableNumber(5, 1);
    offer.SetPurchasableNumber(0, -2);
    offer.SetPurchasableNumber(1, 7);
    EXPECT_EQ(offer.PurchasableNumbers(), (std::vector{0, 3, 1}));
    auto window = Open<GuildPayGiftWindow>();
    Pass(1);
    Save("GuildPayGiftWindow");
    auto cards = window->Content()->Need<UIList>("RootNode/list_cards");
    // Rank 0 was set to nothing above, so its card is shown but can't be bought.
    EXPECT_FALSE(cards->ItemAt(0).As<UIComponent>()->Need("BtnBuy")->IsTouchable());
    const int64_t before = Gems();
    Tap(cards->ItemAt(2).As<UIComponent>()->Need("BtnBuy"));
    Answer("BtnConfirm");
    // The buyer's own share is paid at once, and only the rank that was bought goes down.
    EXPECT_EQ(Gems(), before + GemsIn(GuildGiftProfile::Packs[2].BuyersBundle));
    EXPECT_EQ(offer.PurchasableNumbers(), (std::vector{0, 3, 0}));
    // There is no server here: what the guild gets waits for one.
    EXPECT_EQ(DataSaver::Load("UnsentPurchases", std::vector<std::string>(), "GuildGift"),
              std::vector<std::string>{"GUILD_SALE_3"});
    // A known product names two rewards for the partners; an unknown one gives an empty list, not
    // an error.
    EXPECT_EQ(offer.GetPartnerRewardsByRank("GUILD_SALE_2").size(), 2u);
    EXPECT_TRUE(offer.GetPartnerRewardsByRank("GUILD_SALE_9").empty());
}

// Asks the offer directly with made-up moments, so neither the clock nor a window is needed. Wins
// and losses pile up from one step to the next, so the order of the steps is part of the test.
TEST_F(Packs, ForWinnersComeAtTheirMoment) {
    auto& offer = ThirtySecondsSpecialOfferActivity::Instance();
    PersistentObjectLocator::Get<GameConfig>().SetTable(
        AuthoredTables::FromText<SystemUnlockConfig>("402018 Level=-1"));
    const DateTime monday(2026, 3, 2, 12), friday = monday.AddDays(4);
    // A count of 0 means one lost level; any other count means so many wins in a row.
    auto play = [](int count, LevelType type = LevelType::Normal) {
        auto level = std::make_shared<LevelInfo>();
        auto statistics = std::make_shared<LevelStatistics>();
        level->SetLevelId(21001001);
        level->LevelType = type;
        if (count == 0) TellLost(statistics, level);
        for (int i = 0; i < count; ++i) TellWon(statistics, level);
    };
    // Writes what the offer remembers straight into the saves, as if it had been shown that many
    // times, last at the given moment.
    auto wasShown = [](DateTime at, int times) {
        DataSaver::Save("LastOpenTime", at, "ThirtySecondsSpecialOffer");
        DataSaver::Save("OccurrenceCountInDay", times, "ThirtySecondsSpecialOffer");
    };
    // 49 and 50 lie on the two sides of a limit. After two wins only 50 is enough; the third win
    // lets 49 pass too, on Monday but not on Tuesday.
    play(2);
    EXPECT_FALSE(offer.CheckActivity(49, monday));
    EXPECT_TRUE(offer.CheckActivity(50, monday));
    play(1);
    EXPECT_TRUE(offer.CheckActivity(49, monday));
    EXPECT_FALSE(offer.CheckActivity(49, monday.AddDays(1)));
    // A lost level of another type doesn't break the row of wins, so 49 still passes.
    play(0, LevelType::DeliveryChallenge);
    EXPECT_TRUE(offer.CheckActivity(49, monday)) << "only everyday levels count";

    wasShown(monday, 3);
    EXPECT_FALSE(offer.CheckActivity(50, monday.AddHours(1))) << "three times a day";
    EXPECT_TRUE(offer.CheckActivity(50, friday)) << "and again on another day";
    // Between two showings ten minutes must pass: nine are too few, exactly ten will do. Having
    // been shown once also takes away the ease for 49, which fails at the very moment when 50
    // passes.
    wasShown(monday, 1);
    EXPECT_FALSE(offer.CheckActivity(50, monday.AddMinutes(9)));
    EXPECT_TRUE(offer.CheckActivity(50, monday.AddMinutes(10)));
    EXPECT_FALSE(offer.CheckActivity(49, monday.AddMinutes(10)));
    // The day of the purchase is saved without its hour, so the week of rest ends at midnight:
    // three days later is too early, seven days after Friday 00:00 is enough.
    DataSaver::Save("LastBuyTime", friday.Date(), "ThirtySecondsSpecialOffer");
    EXPECT_FALSE(offer.CheckActivity(50, friday.AddDays(3)));
    EXPECT_TRUE(offer.CheckActivity(50, friday.Date().AddDays(7)));
    // The week is over here, so it is the lost level alone that keeps the offer away.
    play(0);
    EXPECT_FALSE(offer.CheckActivity(50, friday.AddDays(7)));
}

TEST_F(Packs, ThatComeOnceAskBeforeTheyGo) {
    // The contents are laid into the saves before the window opens, so no server has to announce
    // them.
    DataSaver::Save("ServerCache", CampaignConfig{"thirty_seconds_offer", 0.6f, {{1100100, 80}, {12010011, 1}}},
                    "ThirtySecondsSpecialOffer");
    auto window = Open<ThirtySecondsWindow>();
    Pass(11);
    Save("ThirtySecondsWindow");
    // The countdown starts at 30, and 11 seconds have gone by.
    EXPECT_EQ(window->Content()->Need("RootNode/TimerText")->Text(), "19");
    TouchIn("ThirtySecondsWindow", "RootNode/BtnClose");
    // Closing asks first, and BtnQuit here means staying. The window must still be there for the
    // purchase below.
    TouchIn("CommonTipsWindow", "CompCommonTips/BtnQuit");
    EXPECT_TRUE(Windows().IsShowingWindow("ThirtySecondsWindow"));
    // With the 11 from before this makes 36 seconds, more than the 30 of the countdown.
    Pass(25);  // the time is over, the offer isn't
    const int64_t before = Gems();
    TouchIn("ThirtySecondsWindow", "RootNode/BtnBuy");
    Answer("BtnConfirm");
    EXPECT_EQ(Gems(), before + 80);

    Open<FailGiftWindow>();
    Pass(1);
    Save("FailGiftWindow");
    EXPECT_EQ(Profile<FailGiftProfile>()->openedState, FailGiftOpenedState::Opened);
    TouchIn("FailGiftWindow", "RootNode/BtnClose");
    // This time the question is answered with yes, so the window really goes.
    TouchIn("CommonTipsWindow", "CompCommonTips/BtnConfirm");
    Pass(1);
    EXPECT_FALSE(Windows().IsShowingWindow("FailGiftWindow"));
}

}  // namespace
}  // namespace Game
