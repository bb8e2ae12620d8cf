// The shop, as a player uses it, with a store that answers what the test says.
#include <filesystem>
#include <map>
#include <set>

#include "Engine/Core/Guard.h"
#include "Engine/Data/Files.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/Activity/ActivityProfile.h"
#include "Game/Ads/AdProfile.h"
#include "Game/Ads/AdsProvider.h"
#include "Game/Common/BasicInformation/PlayerBehaviorProfile.h"
#include "Game/Common/GameComponent/Shop/MagicWheelItem.h"
#include "Game/Common/GameComponent/Shop/MembershipProfile.h"
#include "Game/Common/GameComponent/Shop/PurchaseResultWindow.h"
#include "Game/Common/GameComponent/Shop/ShopConfig.h"
#include "Game/Common/GameComponent/Shop/ShopCounter.h"
#include "Game/Common/GameComponent/Shop/ShopItems.h"
#include "Game/Common/GameComponent/Shop/ShopMessages.h"
#include "Game/Common/GameComponent/Shop/ShopProfile.h"
#include "Game/Common/GameComponent/Shop/ShopWindow.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Prop/ConsumableMessages.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/RedPoint/RedPointEventUtil.h"
#include "Game/Common/RedPoint/RedPointNode.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/Guide/GuideManager.h"
#include "Game/PetHome/PetConfig.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Store/Purchases.h"
#include "Game/Store/TestStore.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/FullDisk.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

// Plays the shop through its window, with touches and passing time, then checks the balance, the
// boosters and the cells of the lists. The tests in the fixture mostly open a tab with Come, reach
// a cell through Goods and press its button; what costs money goes on through the test store's
// question and the result window. Balances are mostly compared with one read beforehand. The last
// test has no fixture, because it needs several worlds: it copies the save folder whenever its
// contents change during a purchase, then starts a new world from each copy.
constexpr int Gem = 1100100, Biscuit = 12050151, Ticket = 12100251;

// The test store asks with a window of its own.
const char* const Answers = "CommonTipsWindow";

// Being both the test and the game's world, the fixture gives each test a network, a level and
// 1000 gems on top of what the player already has.
class Shop : public testing::Test, public GameWindows {
protected:
    Shop() {
        Phone.NetworkNow = NetworkKind::Local;
        Profile<RestaurantProfile>()->LevelId = 21002010;
        Profile<CurrencyProfile>()->AddCurrencyNumById(Gem, 1000);
    }
    // Lets 2.5 seconds go by before it returns, so that callers can press cells at once. The tab
    // is an index: 0 is the offers, 1 the boosters, 2 the pets and 3 the cards.
    Handle<ShopWindow> Come(int tab = 0) {
        auto shop = Open<ShopWindow>(ShopWindowParameter{.OpenIndex = tab});
        Pass(2.5);
        return shop;
    }
    static Handle<UIList> Goods(const Handle<ShopWindow>& shop, const char* tab) {
        return shop->Content()->Need<UIList>(std::string(tab) + "/List");
    }
    // In the test store; then looks at what it was.
    void Buy(const Handle<UIObject>& button) {
        // Needs a button that sells for money, since it answers the store's question and closes
        // the result window. The last Find gets the reward out of the way, so that the shop can be
        // pressed again.
        Tap(button);
        Pass(1);
        TouchIn(Answers, "CompCommonTips/BtnConfirm");
        TouchIn("PurchaseResultWindow", "Root/BtnOK");
        Find("ShopWindow", "PanelSwitch");
    }
    // Adds up the pieces of every booster, because a random piece may belong to one that the test
    // can't foretell.
    static int Pieces() {
        int all = 0;
        for (const auto& booster : Profile<ConsumablesProfile>()->Entries) all += booster->FragmentAmount;
        return all;
    }
    // Counts whole boosters and pieces together, so a present shows up in whichever of the two
    // forms it comes.
    static int Owned() {
        int all = Pieces();
        for (const auto& booster : Profile<ConsumablesProfile>()->Entries) all += booster->Count;
        return all;
    }
    int64_t Gems() { return Profile<CurrencyProfile>()->GetCurrencyNumById(Gem); }
};

TEST_F(Shop, FollowsTheMagicWheel) {
    Handle<ActivityProfile> turns = Profile<ActivityProfile>();
    // Sets when the next free turn is due, counted from the server's clock: 30 puts it ahead, so
    // the button asks for money, and 0 makes it due now.
    auto wait = [&](double seconds) {
        turns->SetMagicWheelResetTime(DateTimeUtils::ToUnifiedString(TimeKit::GetServerTimeUtc().AddSeconds(seconds)));
    };
    auto shop = Come();
    // Two rounds over the same window: the first sees the list folded, and the tap at the end of
    // it unfolds the list for the second.
    for (const char* list : {"folded", "whole"}) {
        Handle<MagicWheelSmallItem> wheel;
        // Looked up anew in each round, as the unfolded list shows the wheel with its prizes. The
        // loop keeps the last match, and the handle stays empty if there is none, which the next
        // line catches.
        for (const auto& cell : Goods(shop, "HotSaleShop")->ChildrenOf<MagicWheelSmallItem>()) wheel = cell;
        ASSERT_TRUE(wheel) << list;
        auto button = wheel->Need<UIComponent>("BtnMagicWheel");
        auto badge = button->Find<RedPointNodeBase>("RedPoint");
        // Joins the prizes' texts into one string, so that two states of the wheel can be compared
        // at once. The folded wheel has no PropList and gives an empty string, which is how the
        // rounds are told apart below.
        auto prizes = [&] {
            std::string all;
            if (auto cells = wheel->Find<UIList>("PropList"))
                for (const auto& cell : cells->ChildrenOf<UIComponent>()) all += cell->Need("Text")->Text() + " ";
            return all;
        };
        const std::string ofFreeTurn = prizes();
        EXPECT_EQ(ofFreeTurn.empty(), std::string(list) == "folded");
        EXPECT_EQ(button->Page("Price"), "Free") << list;
        wait(30);  // it was taken in the wheel's own window
        Pass(1.5);
        EXPECT_EQ(button->Page("Price"), "Money") << list;
        EXPECT_FALSE(badge->IsNotice()) << list;
        // The folded wheel has no prizes to compare, so only the whole one must show others for a
        // paid turn.
        if (!ofFreeTurn.empty()) EXPECT_NE(prizes(), ofFreeTurn);
        wait(0);  // the next one comes while he looks
        Pass(1.5);
        EXPECT_EQ(button->Page("Price"), "Free") << list;
        EXPECT_TRUE(badge->IsNotice()) << list;
        EXPECT_EQ(prizes(), ofFreeTurn);
        // Once the list is whole there may be no such cell left, and front() of an empty vector is
        // undefined.
        if (auto more = Goods(shop, "HotSaleShop")->ChildrenOf<UnFoldedItem>(); !more.empty()) Tap(more.front());
        Pass(3);
    }
}

// Expects nothing of its own; it walks through the tabs and saves each under its own name. The
// first tab is saved twice, folded and whole, and the others each get a window opened afresh.
TEST_F(Shop, ShowsItsTabs) {
    Profile<MembershipProfile>()->SetIsValid();
    auto shop = Come();
    Save("Shop_Offers");
    Tap(Goods(shop, "HotSaleShop")->ChildAt(6));  // all of them
    Pass(3);
    Save("Shop_AllOffers");
    shop->Close();
    Pass(1);
    for (int tab = 1; tab < 4; ++tab) {
        auto again = Come(tab);
        Save("Shop_" + std::to_string(tab));
        again->Close();
        Pass(1);
    }
}

// Pairs a button of the store's question with whether pressing it should end in a payment.
struct Outcome {
    const char* Answer;
    bool IsBought;
};

TEST_F(Shop, SaysHowAPurchaseWentAndPaysOutOnce) {
    auto shop = Come();
    const int64_t before = Gems();
    // The answer that pays has to come last: the balance is compared with the one from before the
    // loop, so a payment in an earlier row would spoil those after it.
    for (const auto& [answer, isBought] : {Outcome{"BtnClose", false}, {"BtnQuit", false}, {"BtnConfirm", true}}) {
        Tap(Goods(shop, "HotSaleShop")->ChildAt(4).As<UIComponent>()->Need("PurchaseBtn"));
        Pass(1);
        TouchIn(Answers, std::string("CompCommonTips/") + answer);
        Pass(1);
        // A result window is expected after a refusal as well as after a payment. The gems are
        // checked while it is still open, so they mustn't wait for the player to press OK.
        auto result = Windows().FindUIView<PurchaseResultWindow>();
        ASSERT_TRUE(result) << answer;
        Save(std::string("Shop_Result_") + answer);
        EXPECT_EQ(Gems(), before + (isBought ? 120 : 0)) << answer;
        Tap(result->Content()->Need("Root/BtnOK"));
        Pass(1);
    }
    Find("ShopWindow", "TopRight/CloseBtn");  // taps the reward away
    // Looks again after the reward has been tapped away: showing it must not pay a second time.
    // The two checks below add that nothing is left to deliver and that the doubling of the first
    // purchase is used up.
    EXPECT_EQ(Gems(), before + 120) << "60 and 60 more for the first time";
    EXPECT_TRUE(Purchases::DeliverUnfinished().IsEmpty());
    EXPECT_FALSE(Profile<ShopProfile>()->IsFirstBuy(3002001));
}

TEST_F(Shop, TheWelcomeBasketIsSoldOnce) {
    auto shop = Come();
    auto goods = Goods(shop, "HotSaleShop");
    Tap(goods->ChildAt(6));
    Pass(3);
    // Each matching cell adds one, since the comparison comes before the addition and counts as 0
    // or 1.
    auto baskets = [&] {
        int all = 0;
        for (const auto& cell : goods->ChildrenOf<CommonShopItem>()) all += cell->Entry().Id == 3001005;
        return all;
    };
    ASSERT_EQ(baskets(), 1);
    // Counted after the list has been unfolded, because unfolding changes the cells as well. The
    // drop by one at the end is then due to the purchase alone, and it must happen in the open
    // window.
    const int cells = goods->ChildCount();
    Buy(goods->ChildAt(2).As<UIComponent>()->Need("PurchaseBtn"));
    EXPECT_EQ(baskets(), 0);
    EXPECT_EQ(goods->ChildCount(), cells - 1);
}

TEST_F(Shop, SellsPawPrintsAsLongAsAPetNeedsThem) {
    auto shop = Come(2);
    // Reads the list of whatever window shop holds at the time of the call, so it goes on working
    // after shop is given a new window further down. Two offers with the same reward count once.
    auto sold = [&] {
        std::set<int> ids;
        for (const auto& cell : Goods(shop, "PetShop")->ChildrenOf<CommonShopItem>())
            ids.insert(cell->Entry().Product.Reward.Id);
        return ids;
    };
    const int plain = 12060161, precious = 12060163, box = 1700006;
    for (int id : {plain, precious, box, Biscuit}) EXPECT_TRUE(sold().contains(id)) << id;
    for (const ShopEntry& row : Config<ShopConfig>().AllEntries())
        EXPECT_TRUE(RewardHelper::IsOfUse(row.Product.Reward.Id)) << row.Id << " could never be bought";
    const int offers = Goods(shop, "PetShop")->ChildCount();
    // Gives each chosen pet what it needs for its highest level, less the number that is to stay
    // missing. If the query says 50 and 2 are to be missing, the pet gets 48; with 0 it has no use
    // for more.
    auto grow = [](int missing, auto isAmong) {
        for (const PetEntry& pet : Config<PetConfig>().AllEntries())
            if (isAmong(pet))
                Profile<PetProfile>()->AddFragment(
                    pet.Id, Profile<PetProfile>()->QueryPetToMaxLevelFragmentConsume(pet.Id) - missing);
    };
    // Fills up every pet of rarity 3 but one, and leaves that one two pieces short. So the
    // precious prints still have a taker until the purchase below.
    grow(0, [](const PetEntry& pet) { return pet.Rarity == 3 && pet.Id != 26003001; });
    grow(2, [](const PetEntry& pet) { return pet.Id == 26003001; });
    const auto& rows = Config<ShopConfig>().AllEntries();
    EXPECT_TRUE(ShopCounter::Buy(
        *std::ranges::find(rows, precious, [](const ShopEntry& row) { return row.Product.Reward.Id; })));
    EXPECT_TRUE(sold().contains(plain));
    EXPECT_FALSE(sold().contains(precious));
    EXPECT_FALSE(sold().contains(box)) << "nobody needs the precious ones in it";
    // The two that are gone are the precious prints and the box; the plain ones stay, as pets of
    // other rarities still need them.
    EXPECT_EQ(Goods(shop, "PetShop")->ChildCount(), offers - 2);

    // A box with more than they can eat up is none for real money either.
    auto rare = [](const PetEntry& pet) { return pet.Id == 26002001; };
    // Starts over without pets, then fills up those of rarity 2 except one, so that this one alone
    // decides whether the box is of use.
    Profile<PetProfile>()->Pets.clear();
    grow(0, [](const PetEntry& pet) { return pet.Rarity == 2 && pet.Id != 26002001; });
    // The limit lies between the two rows: with 35 missing the box is still of use, with 34 it
    // isn't. The larger number comes first because grow adds pieces and the gap has to shrink.
    for (auto [missing, isSold] : {std::pair{35, true}, {34, false}}) {
        grow(missing, rare);
        EXPECT_EQ(RewardHelper::IsOfUse(box), isSold) << missing;
    }

    // With every pet filled up only the three biscuits may remain. The window is opened again, so
    // this is what a player finds on coming in.
    grow(0, [](const PetEntry&) { return true; });
    shop->Close();
    Pass(1);
    shop = Come(2);
    EXPECT_EQ(sold(), (std::set{Biscuit, 12050152, 12050153}));
}

TEST_F(Shop, WhoBoughtACardHasNotLeftWithEmptyHands) {
    Profile<MembershipProfile>()->SetIsValid();
    // Stands before the listener and so outlives it, since locals are destroyed in reverse order
    // and the callback writes here.
    std::vector<bool> visits;
    Object listener;
    Messages().RegisterMessage(MessageKey::Shop_Close, listener, [&](bool hasBought) { visits.push_back(hasBought); });
    for (bool buys : {false, true}) {
        auto shop = Come(3);
        if (buys) Buy(Goods(shop, "MembershipCardShop")->ChildAt(0).As<UIComponent>()->Need("BtnBuy"));
        TouchIn("ShopWindow", "TopRight/CloseBtn");
        Pass(1);
    }
    // Comparing the whole list also checks that each visit sends exactly one message, besides what
    // it says.
    EXPECT_EQ(visits, (std::vector{false, true}));
}

// The game may have ended, or the connection have broken, between the server's answer and the player.
TEST_F(Shop, ACardsPresentOfTheDayIsntLostWithTheAnswer) {
    // DaysLater is how far back the card's stored time is put, and SecondsUntilReward is what the
    // answer says about the next present.
    struct Case {
        int DaysLater, SecondsUntilReward;
        bool IsGiven;
    };
    // On the same day, 5000 seconds until the next present bring the 7 gems, and 0 seconds bring
    // nothing. A day later the gems come with either number.
    for (const auto& [days, seconds, isGiven] : {Case{0, 5000, true}, {0, 0, false}, {1, 0, true}, {1, 5000, true}}) {
        auto cards = Profile<MembershipProfile>();
        const DateTime asked = TimeKit::GetServerTimeUtc().AddDays(-days);
        // Replaces the entries outright, so that no row starts from what the one before it left in
        // the card.
        cards->MembershipEntries = {{MembershipType::Weekly, true, DateTimeUtils::ToUnifiedString(asked)}};
        const int64_t before = Gems();
        // The same answer arrives twice and may pay only once: 7 gems, not 14.
        for (int i = 0; i < 2; ++i)
            cards->MembershipInfo().SetSubscriptions(
                {{.Type = "WEEKLY", .IsValid = true, .SecondsUntilReward = seconds, .Benefits = {{Gem, 7}}}});
        EXPECT_EQ(Gems(), before + (isGiven ? 7 : 0)) << days << ' ' << seconds;
        // The gems are in the balance by now. What is handed out here has to agree with it, and
        // has to be empty when nothing was given.
        EXPECT_EQ(cards->MembershipInfo().TakePresents().AmountOf(Gem), isGiven ? 7 : 0);
    }
}

// The store forgets a purchase once it is told that the player has it.
TEST_F(Shop, AFullDiskLosesNoPurchase) {
    // Reports one paid purchase until Finish is called, whatever transaction that names. So an
    // entry still in Open means that the store hasn't been told yet.
    struct PaidStore : TestStore {
        PaidStore() : TestStore(true) {}
        std::vector<StorePurchase> Open{{"one", "gems_2"}};
        std::vector<StorePurchase> Unfinished() const override { return Open; }
        void Finish(const std::string&) override { Open.clear(); }
    };
    auto store = std::make_shared<PaidStore>();
    AtScopeEnd done([] { Purchases::UseStore(nullptr); });
    Purchases::UseStore(store);
    const int64_t before = Gems();
    {
        // The disk is full only inside these braces. Both tries must leave the purchase open with
        // the store; the delivery after the braces is the one that can finish it.
        FullDisk disk;
        for (int i = 0; i < 2; ++i) Purchases::DeliverUnfinished();
        EXPECT_EQ(store->Open.size(), 1u);
    }
    Purchases::DeliverUnfinished();
    EXPECT_TRUE(store->Open.empty());
    // 400 and not a multiple of it: the tries on the full disk must not leave gems behind that the
    // later delivery would add to.
    EXPECT_EQ(Gems(), before + 400);
}

TEST_F(Shop, WithoutAStoreOrANetworkNothingIsSold) {
    auto shop = Come();
    auto buy = Goods(shop, "HotSaleShop")->ChildAt(4).As<UIComponent>()->Need("PurchaseBtn");
    // The two obstacles are tested one at a time: first no network with the usual store, then a
    // network with a store that sells nothing.
    Phone.NetworkNow = NetworkKind::None;
    Tap(buy);
    Pass(1);
    EXPECT_TRUE(Windows().IsShowingWindow("NetOffLineWindow"));
    PressBack();
    Pass(1);
    Phone.NetworkNow = NetworkKind::Local;
    Purchases::UseStore(std::make_shared<TestStore>(false));
    Tap(buy);
    Pass(1);
    EXPECT_FALSE(Windows().IsShowingWindow(Answers));
    // A refused purchase has to give the touches back, or the player would be stuck in the shop.
    EXPECT_TRUE(UITouchController::IsEnabled());
    Purchases::UseStore(nullptr);
}

TEST_F(Shop, GemsBuyBoostersAndTheFreeBiscuitComesOnceADay) {
    auto shop = Come(1);
    const int64_t before = Gems();
    const int chocolate = Profile<ConsumablesProfile>()->GetCount(12010011);
    int changes = 0;
    Messages().RegisterMessage(MessageKey::Consumable_NumberChanged, LifeId(*shop), [&] { ++changes; });
    Tap(Goods(shop, "BoostShop")->ChildAt(2).As<UIComponent>()->Need("PurchaseBtn"));
    Pass(0.5);
    EXPECT_EQ(Gems(), before - 8);
    EXPECT_EQ(Profile<ConsumablesProfile>()->GetCount(12010011), chocolate + 1);
    EXPECT_GT(changes, 0);
    // Gets the reward out of the way, so that the switch of tabs below can be pressed.
    Find("ShopWindow", "PanelSwitch");

    Tap(shop->Content()->Need<UIList>("PanelSwitch/List")->ChildAt(2));
    Pass(2);
    auto biscuit = Goods(shop, "PetShop")->ChildAt(2).As<UIComponent>();
    // The second press comes on the same day and must add nothing, so the count is 1 after both
    // rounds.
    for (int i = 0; i < 2; ++i) {
        Tap(biscuit->Need("PurchaseBtn"));
        Pass(0.5);
        Find("ShopWindow", "PanelSwitch");
        EXPECT_EQ(Profile<ConsumablesProfile>()->GetCount(Biscuit), 1);
    }
    Save("Shop_Waiting");
    TimeKit::SetServerTimeUtc(TimeKit::GetServerTimeUtc().AddDays(1));
    auto badge = biscuit->Need<UIComponent>("PurchaseBtn")->Need<RedPointNodeBase>("RedPoint");
    // Nothing has run since the clock was moved, so the badge is still off. That makes sure that
    // it lights up through the two seconds below, in the open window.
    EXPECT_FALSE(badge->IsNotice());
    Pass(2);
    EXPECT_TRUE(badge->IsNotice());
    Tap(biscuit->Need("PurchaseBtn"));
    Pass(0.5);
    EXPECT_EQ(Profile<ConsumablesProfile>()->GetCount(Biscuit), 2);
}

TEST_F(Shop, ExplainsBoostersAndWhenTheyOpen) {
    // Set before the window opens: at this early level the booster in cell 8 is still locked, so
    // pressing its button brings a tip and sells nothing.
    Profile<RestaurantProfile>()->LevelId = 21001003;
    auto shop = Come(1);
    auto boosters = Goods(shop, "BoostShop");
    Tap(boosters->ChildAt(6).As<UIComponent>()->Need("InfoBtn"));
    Pass(1);
    Save("Shop_Info");
    EXPECT_TRUE(shop->Content()->Need("PropsInfo")->IsVisible());
    // The height of a part's centre in the root's coordinates, which lets parts with different
    // parents be compared.
    const auto middle = [](const Handle<UIObject>& part) { return part->ToRoot(part->Size() / 2).Y; };
    EXPECT_NEAR(middle(shop->Content()->Need("PropsInfo")), middle(boosters->ChildAt(6)) + 90, 1);
    // One press has to do two things: put away the explanation that is still open and show the tip
    // about the lock.
    Tap(boosters->ChildAt(8).As<UIComponent>()->Need("PurchaseBtn"));
    Pass(1);
    EXPECT_FALSE(shop->Content()->Need("PropsInfo")->IsVisible());
    Save("Shop_Locked");
    EXPECT_TRUE(shop->Content()->Need("ToolTips")->IsVisible());
    // The fixture's 1000 and the 50 that were there before it, so neither press has cost anything.
    EXPECT_EQ(Gems(), 1050);
}

TEST_F(Shop, WhoCannotPayIsLedToTheGems) {
    // Takes exactly what is there, so that even the cheapest booster is out of reach.
    Profile<CurrencyProfile>()->SubCurrencyNumById(Gem, static_cast<int>(Gems()), {"Test"});
    auto shop = Come(1);
    Tap(Goods(shop, "BoostShop")->ChildAt(2).As<UIComponent>()->Need("PurchaseBtn"));
    Pass(2);
    EXPECT_EQ(Gems(), 0);
    // The same window must have turned to the tab where gems are sold.
    EXPECT_TRUE(shop->Content()->Need("HotSaleShop")->IsVisible());
}

TEST_F(Shop, AVideoBringsPiecesAndATicketStandsForOne) {
    EXPECT_FALSE(RedPointEventUtil::CheckNoticState(RedPointEventType::ShopFreeItem_ShopAds));
    Profile<ConsumablesProfile>()->AddConsumable(Ticket, 1);
    EXPECT_TRUE(RedPointEventUtil::CheckNoticState(RedPointEventType::ShopFreeItem_ShopAds))
        << "without an advert, too";
    // Started only after the check above, which has to see the badge raised by the ticket alone.
    AdsProvider::Instance().Initialize();
    Pass(1);
    auto shop = Come(1);
    auto cell = Goods(shop, "BoostShop")->ChildAt(0).As<UIComponent>();
    const int pieces = Pieces();
    Tap(cell->Need("AdsSpecialPropBtn"));
    Pass(0.5);
    Find("ShopWindow", "PanelSwitch");
    EXPECT_EQ(Profile<ConsumablesProfile>()->GetCount(Ticket), 0);
    Save("Shop_Video");
    Tap(cell->Need("AdsBtn"));
    Pass(6);
    Save("Shop_VideoRuns");
    TouchIn("TestAdvertWindow", "BtnTake");
    Find("ShopWindow", "PanelSwitch");
    EXPECT_FALSE(Profile<AdProfile>()->CanShowAdsByLocation(AdLocation::DailyShopReward));
    EXPECT_FALSE(RedPointEventUtil::CheckNoticState(RedPointEventType::ShopFreeItem_ShopAds));
    Pass(1);
    Save("Shop_VideoWatched");
    // The count was taken before the ticket and the video, so more than one piece on top means at
    // least two from both together.
    EXPECT_GT(Pieces(), pieces + 1);
}

TEST_F(Shop, TheFirstBoosterAndTheFirstPiecesArePresents) {
    // Lessons are skipped unless this is off, and the last line of the test turns it on again for
    // the tests that follow.
    DebugProfile::IsSkipAllGuide = false;
    Guides().Init();
    Guides().Reset();
    Guides().SetGuideStep(GuideManager::MaxForceGuideId);
    AdsProvider::Instance().Initialize();
    Pass(1);
    const int64_t gems = Gems();
    // The first lesson is about buying a booster, the second about the video for pieces. Each
    // opens the shop anew and must be over before the next one begins.
    for (auto [lesson, cell, button] : {std::tuple{3220074, 2, "PurchaseBtn"}, {3220451, 0, "AdsBtn"}}) {
        auto shop = Come(1);
        Pass(2);
        ASSERT_TRUE(Guides().CheckGuideIsPlayingById(lesson));
        Save("Shop_Lesson" + std::to_string(cell));
        const int owned = Owned();
        // Touches a place on the screen, not the button itself, as a finger would while a lesson
        // is running. The point lies at 200, 70 within the button and is converted first to the
        // root, then to the screen.
        RunningGame::Tap(Root.RootToScreen(
            Goods(shop, "BoostShop")->ChildAt(cell).As<UIComponent>()->Need(button)->ToRoot(Vec2{200, 70})));
        Pass(1);
        EXPECT_FALSE(AdsProvider::Instance().IsShowing());
        for (int i = 0; i < 4; ++i) {  // the present, and a word about pieces
            RunningGame::Tap(Phone.ScreenSize * 0.05f);
            Pass(1);
        }
        EXPECT_GT(Owned(), owned);
        // More is owned and no gem is gone, which is what makes it a present. That no advert was
        // showing after the press says the same of the pieces.
        EXPECT_EQ(Gems(), gems);
        EXPECT_FALSE(Guides().IsInGuide());
        shop->Close();
        Pass(1);
    }
    DebugProfile::IsSkipAllGuide = true;
}

// Whatever moment the power goes at: who has paid gets it, and once.
TEST(ShopPowerCut, PaidIsOwnedOnce) {
    // Both are static because the hook takes a lambda without captures and stays registered after
    // the test; while watch is empty it does nothing.
    static std::function<void()> watch;
    static const PhaseHook hook(Phase::Input, [] {
        if (watch) watch();
    });
    // Holds the copies outside the first world's folder, and is declared out here so that they are
    // still there when that world has ended.
    FakeDevice safe;
    std::map<std::string, std::string> states;
    int64_t before = 0;
    auto gems = [] { return Profile<CurrencyProfile>()->GetCurrencyNumById(Gem); };
    {
        GameWindows world;
        world.Phone.NetworkNow = NetworkKind::Local;
        // Writes the save once before watch is set, since watch reads that file and expects it to
        // exist.
        GameSave::StoreCacheFile(true);
        before = gems();
        const std::string folder = world.Phone.PersistentFolder;
        // The callback refers to locals of this block, so it has to be emptied before they go.
        // Declared after folder, the guard runs before folder is destroyed.
        AtScopeEnd done([] { watch = nullptr; });
        // The contents of the save and of the store's file together are the key, so a state that
        // has been seen isn't copied again. Folders are numbered by how many states are known: the
        // first goes to 0, the next new one to 1.
        watch = [&] {
            std::string disk = ReadFile(folder + "/Save").value() + ReadFile(folder + "/TestStore.json").value_or("");
            std::string copy = safe.PersistentFolder + "/" + std::to_string(states.size());
            if (states.try_emplace(disk, copy).second) std::filesystem::copy(folder, copy);
        };
        // A cut between payment and delivery: the store has the money, the game knows nothing yet.
        struct SlowStore : TestStore {
            SlowStore() : TestStore(true) {}
            Task<bool> Buy(std::string product) override {
                const bool isPaid = co_await TestStore::Buy(product);
                // Without this frame the game would go on straight after the payment, and the hook
                // would have no chance to copy the state in between.
                co_await NextFrame();
                co_return isPaid;
            }
            void Finish(const std::string& transaction) override {
                watch();  // the game has granted it, and the store hasn't heard of it
                TestStore::Finish(transaction);
            }
        };
        Purchases::UseStore(std::make_shared<SlowStore>());
        Task<Purchases::Outcome> buying = Purchases::Buy("gems_2");
        world.Pass(1);
        world.TouchIn(Answers, "CompCommonTips/BtnConfirm");
        world.Pass(1);
        ASSERT_TRUE(buying.IsDone());
        // Lets go of the store while watch is still set, because its Finish calls it.
        Purchases::UseStore(nullptr);
    }
    int paid = 0;
    for (const auto& [disk, folder] : states) {
        GameWindows later(folder);
        // The test store's file tells whether money was taken before the cut. Without it the
        // balance must be unchanged.
        const bool hasPaid = std::filesystem::exists(folder + "/TestStore.json");
        paid += hasPaid;
        // Delivers twice in each world, so the second round would show a purchase that is granted
        // again.
        for (int i = 0; i < 2; ++i) {
            Purchases::DeliverUnfinished();
            EXPECT_EQ(gems(), before + (hasPaid ? 400 : 0)) << disk.substr(disk.find("{\"Count"));
        }
    }
    // Guards the test itself: if the copies missed the moments in between, the loop above would
    // pass without having proved much.
    EXPECT_GE(paid, 3) << "paid, delivered, told";
}

}  // namespace
}  // namespace Game
