// Every place that offers an advert: its reward comes once, and only to who has watched.
#include <gtest/gtest.h>

#include "Game/Ads/AdsProvider.h"
#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Common/Energy/MoreEnergyWindow.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Decoration/ChangeDecorateWindow.h"
#include "Game/Decoration/DecorationProfile.h"
#include "Game/Restaurant/UI/AmusementPark/AmusementParkReviveWindow.h"
#include "Game/Restaurant/UI/AmusementPark/AmusementParkWheelWindow.h"
#include "Game/Restaurant/UI/GameWin/GameWinWindow.h"
#include "Game/Restaurant/UI/UnlockReward/RestaurantUnlockRewardWindow.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/UpgradePurchase.h"
#include "Game/UserData/PlayerProfile.h"
#include "Tests/Game/Ads/ScriptedNetwork.h"
#include "Tests/Game/Restaurant/WorkTableUpgrade/UpgradeWorld.h"

namespace Game {
namespace {

// A table of ways into the game drives two parameterised tests. A row brings the player to a
// window, names the button that starts an advert, and gives a number that grows when the reward
// arrives. The tests compare that number before and after a tap, so one body serves coins, hearts
// and windows that merely close. The provider must be given the fixture's network before the row's
// steps run; the test then steers the adverts through that same shared object.
struct Place {
    const char* Name;
    std::function<void(UpgradeWorld&)> Come;
    const char *Window, *Button;
    std::function<int64_t()> Worth;  // what the player has of it
};
// GoogleTest finds this function by the argument's type and prints the name for a case; without it
// the raw bytes of the struct would be shown.
void PrintTo(const Place& place, std::ostream* out) {
    *out << place.Name;
}

// Adds boosters, coins and gems as plain counts, since a present may be any of them. The sum has
// no unit: only a change in it means something.
int64_t AllGoods() {
    int64_t all = 0;
    for (const auto& booster : Profile<ConsumablesProfile>()->Entries) all += booster->Count;
    for (int money : {UpgradeWorld::Coin, UpgradeWorld::Gem})
        all += Profile<CurrencyProfile>()->GetCurrencyNumById(money);
    return all;
}
int64_t Coins() {
    return Profile<CurrencyProfile>()->GetCurrencyNumById(UpgradeWorld::Coin);
}

constexpr int NoodleHouse = 35002, Curtains = 150101004;

// The lambdas capture nothing and run only inside a test, so building the table reads no profile.
// A Worth that answers yes or no becomes 1 or 0, and the reward is then the step from 0 to 1.
const Place Places[] = {
    {"Hearts",
     [](UpgradeWorld& world) {
         // Hearts must be missing before one can be won. Worth is the missing count negated: four
         // used up give -4, and one given back makes -3, which is greater.
         for (int i = 0; i < 4; ++i) EnergyManager::Instance().UseEnergy();
         world.Open<MoreEnergyWindow>();
     },
     "MoreEnergyWindow", "MoreEnergyNode/CompTopBtn/BtnAds",
     [] { return -EnergyManager::Instance().GetWaitingRecoveryEnergyCount(); }},
    {"DoubleCoins",
     [](UpgradeWorld& world) {
         world.Enter(21001004);
         world.Level()->LevelScore = 3;
         world.Level()->CoinRewardCount = world.Level()->CoinRewardCountToShow = 40;
         world.Open<GameWinWindow>(Granted());
     },
     "GameWinWindow", "CompPanel/BtnAd", Coins},
    {"LostLevel",
     [](UpgradeWorld& world) {
         world.Enter(21001010);
         world.Pass(1.2);
         Settings::Set("Result", "TimeOverFail");
         world.Pass(8);
     },
     "GameFailReasonWindow", "BaseInfo/BtnAD", [] { return GameWindows::Level()->IsRunning(); }},
    {"Revival",
     [](UpgradeWorld& world) {
         world.Enter(21001004);
         world.Open<AmusementParkReviveWindow>(AmusementParkReviveWindowData());
     },
     "AmusementParkReviveWindow", "ReviveComp/BtnAD",
     [] { return !Windows().IsShowingWindow("AmusementParkReviveWindow"); }},
    {"SecondPresent",
     [](UpgradeWorld& world) {
         world.Open<RestaurantUnlockRewardWindow>(RestaurantUnlockParam{NoodleHouse});
         // The first present is taken here, before the test measures, so only the second can raise
         // the sum afterwards. The touch is repeated every three seconds until the goods differ
         // from what they were when the loop began.
         for (const int64_t before = AllGoods(); AllGoods() == before;) {
             world.TouchIn("RestaurantUnlockRewardWindow", "BaseNode/CompRewardPanel/BtnClaim0");
             world.Pass(3);
         }
     },
     "RestaurantUnlockRewardWindow", "BaseNode/CompRewardPanel/BtnClaim1", AllGoods},
    {"Delivery",
     [](UpgradeWorld& world) {
         world.Have(world.Coin, 1000);
         BuyUpgrade(world.CoffeeMaker);
         world.OpenTable();
         world.Choose(world.CoffeeMaker);
     },
     UpgradeWorld::Table, "CompWorkTableUpgrade/CompBasicInfo/BtnSpeedUp",
     [] {
         auto thing = Profile<RestaurantProfile>()->GetUpgradableEntryById(UpgradeWorld::CoffeeMaker);
         // An order just placed has nearly its whole time left and counts as 0. It counts as 1
         // when it is done or has less than 60% left: of 100 seconds, 59 would do and 60 would
         // not.
         return !thing->IsUpgrading || thing->GetUpdateLeftTime() < thing->GetUpgradeSec() * 0.6;
     }},
    {"Wheel",
     [](UpgradeWorld& world) {
         world.Open<AmusementParkWheelWindow>(AmusementParkWheelWindowData{.IsFree = false, .EventId = 480001});
     },
     "AmusementParkWheelWindow", "CompWheel/CompWheelContent/BtnStop",
     [] {
         auto wheel = Windows().FindUIView("AmusementParkWheelWindow");
         return !wheel || !wheel->Content()->Need("CompWheel/CompWheelContent/BtnStop")->IsVisible();
     }},
    {"Curtains",
     [](UpgradeWorld& world) {
         Profile<PlayerProfile>()->DisableAds = false;
         auto window = world.Open<ChangeDecorateWindow>(ChangeDecorateWindowData{.Piece = Curtains});
         world.Pass(0.5);
         world.Tap(window->Content()->Need<UIList>("BaseNode/Skins")->ChildAt(2));
     },
     "ChangeDecorateWindow", "BaseNode/Btn_Ok", [] { return !Windows().IsShowingWindow("ChangeDecorateWindow"); }},
};

class AdvertPlaces : public testing::TestWithParam<Place> {
protected:
    AdvertPlaces() {
        World.Phone.NetworkNow = NetworkKind::Local;
        World.HaveWon(21001010);
        World.Have(World.Gem, 0);  // nothing else can pay
    }
    std::shared_ptr<ScriptedNetwork> Network = std::make_shared<ScriptedNetwork>();
    UpgradeWorld World;
};

TEST_P(AdvertPlaces, PayOnceWhoHasWatched) {
    const Place& place = GetParam();
    // Not done in the fixture's constructor, because the other test must first empty the network.
    AdsProvider::Instance().Initialize(Network);
    place.Come(World);
    World.Find(place.Window, place.Button);
    World.Pass(1);
    World.Save(std::string("Advert_") + place.Name);
    // Measured once for the three rounds, so a skip or a failure that paid would show at once.
    const int64_t before = place.Worth();
    for (AdOutcome outcome : {AdOutcome::Skipped, AdOutcome::Failed, AdOutcome::Watched}) {
        Network->Outcome = outcome;
        // The button is looked up anew in each round: after a skip or a failure it must still be
        // there for the next try.
        World.Tap(World.Find(place.Window, place.Button));
        EXPECT_TRUE(AdsProvider::Instance().IsShowing());
        World.Pass(outcome == AdOutcome::Watched ? 8 : 3);
        EXPECT_TRUE(UITouchController::IsEnabled());
        EXPECT_EQ(place.Worth() > before, outcome == AdOutcome::Watched) << static_cast<int>(outcome);
    }
}

TEST_P(AdvertPlaces, OfferNothingWithoutAdverts) {
    const Place& place = GetParam();
    Network->HasAdverts = false;
    AdsProvider::Instance().Initialize(Network);
    place.Come(World);
    World.Pass(6);
    // Taken only after six seconds, so that whatever entering the place itself changes is not
    // mistaken for a reward.
    const int64_t before = place.Worth();
    auto window = Windows().FindUIView(place.Window);
    // A missing window, a missing button and a hidden one are all fine here. A button that is
    // still shown gets tapped, and must then pay nothing and leave touches enabled.
    if (auto button = window ? window->Content()->Find(place.Button) : nullptr; button && button->IsShown()) {
        World.Tap(button);
        World.Pass(3);
    }
    EXPECT_TRUE(UITouchController::IsEnabled());
    EXPECT_EQ(place.Worth(), before);
}
// The row's name becomes the end of the test's name, so it must be unique and hold only letters,
// digits or underscores.
INSTANTIATE_TEST_SUITE_P(Places, AdvertPlaces, testing::ValuesIn(Places),
                         [](const auto& place) { return place.param.Name; });

}  // namespace
}  // namespace Game
