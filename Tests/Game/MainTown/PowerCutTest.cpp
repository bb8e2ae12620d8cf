// The phone may lose its power at any moment: each state that was on its disk is started again. What the player gave
// and what he got for it are there together, or neither is.
#include <gtest/gtest.h>

#include <filesystem>
#include <functional>
#include <map>

#include "Engine/Core/Guard.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/MainTown/BuildingProfile.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/Places.h"
#include "Game/Restaurant/UI/UnlockReward/RestaurantUnlockRewardWindow.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/UpgradePurchase.h"
#include "Game/WorldMap/CityConfig.h"
#include "Game/WorldMap/CityProfile.h"
#include "Tests/Game/Restaurant/WorkTableUpgrade/UpgradeWorld.h"

namespace Game {
namespace {

// The balance before a deal: less means paid, more means received.
constexpr int Plenty = 1000;
const std::string Left = "CompWorkTableUpgrade/CompLeftPanel/", Panel = UpgradeWorld::Panel;
const std::string Presents = "BaseNode/CompRewardPanel/";
constexpr const char* Table = UpgradeWorld::Table;

std::function<void()> g_watch;
// Registered once for the whole program; it runs in the input phase and does nothing while g_watch
// is empty.
const PhaseHook g_hook(Phase::Input, [] {
    if (g_watch) g_watch();
});

// Prepare leads up to the deal unobserved, Act is watched frame by frame. HasGiven and HasGot are
// asked later, in a world started from a stored state, so they read profiles and not windows.
struct Deal {
    const char* What;
    std::function<void(UpgradeWorld&)> Prepare, Act;
    std::function<bool()> HasGiven, HasGot;
};

// GoogleTest finds this by the argument's type and names the deal in its messages instead of
// printing raw bytes.
void PrintTo(const Deal& deal, std::ostream* out) {
    *out << deal.What;
}

bool HasSpent(int currency) {
    return Profile<CurrencyProfile>()->GetCurrencyNumById(currency) < Plenty;
}
std::shared_ptr<UpgradableEntityEntry> Thing(int id) {
    return Profile<RestaurantProfile>()->GetUpgradableEntryById(id);
}
int Boosters(int id) {
    return Profile<ConsumablesProfile>()->GetCount(id);
}
int AllBoosters() {
    int all = 0;
    for (const auto& booster : Profile<ConsumablesProfile>()->Entries) all += booster->Count;
    return all;
}
// Filled by Prepare and read after the restart, when the count from before can no longer be asked
// for.
int g_boostersBefore = 0;

void SendForCoffeeMaker(UpgradeWorld& world) {
    BuyUpgrade(UpgradeWorld::CoffeeMaker);
    // Restores the coins, so that the price of the upgrade does not show in the balance.
    world.Have(world.Coin, Plenty);
}
void WinHarbourTown(UpgradeWorld&) {
    for (const LevelEntry& level : Config<LevelConfig>().AllEntries())
        if (level.CityId == Cities::First && level.Flag != -1)
            Profile<RestaurantProfile>()->UpdatePassedLevel(level.Id, 3, 100, 0);
}
// Whatever comes up is taken.
void Visit(UpgradeWorld& world, const char* scene) {
    Windows().DestroyAllWindows();
    Scene::Load(scene, false);
    for (int i = 0; i < 40; ++i) {
        world.Pass(1);
        world.PressBack();
    }
}

constexpr int NoodleHouse = 35002, Meadow = 34002, Hourglass = 12030111, Herbs = 12020031, BetterHerbs = 12020032;

const Deal Deals[] = {
    {"BetterGriddle",
     [](UpgradeWorld& world) {
         world.OpenTable();
         world.Choose(world.Griddle);
     },
     [](UpgradeWorld& world) { world.TouchIn(Table, Panel + "BtnUpgrade"); },
     [] { return HasSpent(UpgradeWorld::Coin); }, [] { return Thing(UpgradeWorld::Griddle)->Level == 2; }},
    {"Delivery",
     [](UpgradeWorld& world) {
         world.OpenTable();
         world.Choose(world.CoffeeMaker);
     },
     [](UpgradeWorld& world) { world.TouchIn(Table, Panel + "BtnUpgrade"); },
     [] { return HasSpent(UpgradeWorld::Coin); }, [] { return Thing(UpgradeWorld::CoffeeMaker)->IsUpgrading; }},
    {"FasterDelivery",
     [](UpgradeWorld& world) {
         SendForCoffeeMaker(world);
         world.OpenTable();
         world.Choose(world.CoffeeMaker);
     },
     [](UpgradeWorld& world) { world.TouchIn(Table, Panel + "BtnSpeedUpDem"); },
     [] { return HasSpent(UpgradeWorld::Gem); }, [] { return Thing(UpgradeWorld::CoffeeMaker)->CheckCanReceive(); }},
    {"Parcel",
     [](UpgradeWorld& world) {
         SendForCoffeeMaker(world);
         // The delivery time is over before the table opens; Act then expects the parcel's window
         // to have come up by itself.
         DeliverNow(*Thing(world.CoffeeMaker));
         world.OpenTable();
     },
     [](UpgradeWorld& world) {
         world.TouchIn("ReceivingWindow", "BaseNode/BtnOpen");
         world.TouchIn("ReceivingWindow", "BaseNode/BtnClaim");
     },
     [] { return !Thing(UpgradeWorld::CoffeeMaker)->IsUpgrading; },
     [] { return Thing(UpgradeWorld::CoffeeMaker)->Level == 2; }},
    {"Booster", [](UpgradeWorld& world) { world.OpenTable(SlotType::Purchase); },
     [](UpgradeWorld& world) {
         Handle<UIObject> list = world.Find(Table, Left + "PropsPurchase/PropList");
         // HasGot counts Hourglass, so the first row has to be the one that sells it.
         world.Tap(list.As<UIList>()->ChildAt(0).As<UIComponent>()->Need("PurchaseBtn"));
     },
     [] { return HasSpent(UpgradeWorld::Gem); }, [] { return Boosters(Hourglass) == 1; }},
    {"CombinedBooster",
     [](UpgradeWorld& world) {
         // Two of the lower kind make one of the better: HasGiven wants none of them left and
         // coins spent.
         Profile<ConsumablesProfile>()->AddConsumable(Herbs, 2);
         world.OpenTable(SlotType::Prop);
         Handle<UIObject> list = world.Find(Table, Left + "PropList/CompPropList/Props");
         world.Tap(list.As<UIList>()->ChildAt(0));
         world.Pass(0.5);
     },
     [](UpgradeWorld& world) { world.TouchIn(Table, Left + "PropUpgradeInfo/SynthesisUpgradeInfo/ButtonUpgrade"); },
     [] { return HasSpent(UpgradeWorld::Coin) && Boosters(Herbs) == 0; }, [] { return Boosters(BetterHerbs) == 1; }},
    // A restaurant gives a present, which waits until it was taken.
    {"Restaurant", WinHarbourTown, [](UpgradeWorld& world) { Visit(world, "MainTown"); },
     [] {
         auto house = Profile<BuildingProfile>()->QueryBuildingFileById(NoodleHouse);
         // A house that is unlocked while its gift still waits counts as not given: in a state
         // stored between the two, the present is still to come.
         return house && house->Unlocked && !house->GiftWaits;
     },
     [] {
         bool hasMoney = false;
         // The present may be coins, gems or boosters; one of them is enough.
         for (int currency : {UpgradeWorld::Coin, UpgradeWorld::Gem})
             hasMoney |= Profile<CurrencyProfile>()->GetCurrencyNumById(currency) > Plenty;
         return hasMoney || AllBoosters() > 0;
     }},
    // A second one has its price; among the presents are gems.
    {"SecondPresent",
     [](UpgradeWorld& world) {
         world.Open<RestaurantUnlockRewardWindow>(RestaurantUnlockParam{NoodleHouse});
         while (AllBoosters() == 0) {  // the first taps end the celebration
             world.TouchIn("RestaurantUnlockRewardWindow", Presents + "BtnClaim0");
             world.Pass(3);
         }
         world.Find("RestaurantUnlockRewardWindow", Presents + "BtnClaim1");
         // The first present may have brought gems. From exactly Plenty, HasGiven asks for a
         // difference in either direction, since the second present can bring more gems than it
         // costs.
         world.Have(world.Gem, Plenty);
         g_boostersBefore = AllBoosters();
     },
     [](UpgradeWorld& world) { world.TouchIn("RestaurantUnlockRewardWindow", Presents + "BtnClaim1"); },
     [] { return Profile<CurrencyProfile>()->GetCurrencyNumById(UpgradeWorld::Gem) != Plenty; },
     [] { return AllBoosters() > g_boostersBefore; }},
    {"City", WinHarbourTown, [](UpgradeWorld& world) { Visit(world, "WorldMap"); },
     [] { return Profile<CityProfile>()->GetCityStateById(Meadow) == CityState::Unlock; },
     [] {
         const auto& cities = Config<CityConfig>();
         return Profile<CurrencyProfile>()->GetCurrencyNumById(cities.GetCoinIdByCityId(Meadow)) >=
                cities.GetCityInitialGold(Meadow);
     }},
};

class PowerCut : public testing::TestWithParam<Deal> {};

TEST_P(PowerCut, LeavesThePlayerWhatHeGaveOrWhatHeGotForIt) {
    const Deal& deal = GetParam();
    FakeDevice safe;  // keeps a copy of each state
    // From the content of the save file to the folder with its copy, so equal states are tried
    // once.
    std::map<std::string, std::string> states;
    {
        UpgradeWorld world;
        world.HaveWon(21001005);
        world.Have(world.Coin, Plenty);
        world.Have(world.Gem, Plenty);
        deal.Prepare(world);
        // The first state must hold the prepared deal, and the watcher needs a file to read.
        GameSave::StoreCacheFile(true);
        // Declared after world and so run before world is destroyed: the watcher refers to it and
        // must not be called afterwards.
        AtScopeEnd done([] { g_watch = nullptr; });
        g_watch = [&] {
            std::string disk = ReadFile(world.Phone.PersistentFolder + "/Save").value();
            // Named by the count before insertion: the third different state goes to folder 2.
            // Frames that changed nothing in the save copy nothing.
            std::string copy = safe.PersistentFolder + "/" + std::to_string(states.size());
            if (states.try_emplace(disk, copy).second) std::filesystem::copy(world.Phone.PersistentFolder, copy);
        };
        deal.Act(world);
        world.Pass(2);
    }
    bool wasDone = false;
    for (const auto& [disk, folder] : states) {
        // The first world is gone by now; this one starts from the copy, as the game would after
        // the cut.
        UpgradeWorld later(folder);
        EXPECT_EQ(deal.HasGiven(), deal.HasGot());
        wasDone |= deal.HasGot();
    }
    // A deal that never took place would satisfy the comparison in each state, so one state has to
    // show it done, and there must be at least two different ones.
    EXPECT_TRUE(wasDone);
    EXPECT_GT(states.size(), 1u);
}
// What becomes part of the test's name, so it has to be unique and free of spaces.
INSTANTIATE_TEST_SUITE_P(Deals, PowerCut, testing::ValuesIn(Deals), [](const auto& deal) { return deal.param.What; });

}  // namespace
}  // namespace Game
