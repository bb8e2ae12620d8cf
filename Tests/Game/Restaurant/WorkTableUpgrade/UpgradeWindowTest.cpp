/*
 * Buys upgrades and boosters at the work table through its real windows. A test sets the player's
 * progress and money in an UpgradeWorld, opens the table, chooses a thing and taps, then compares
 * the level and the money in the profile with what the window shows. Some things rise at once,
 * while others are delivered: they wait for the server clock, and a second window unpacks them.
 * Progress and money are mostly set before the table is opened, since the window is built from
 * them.
 */
#include <gtest/gtest.h>

#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/Places.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/ReceivingWindow.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/UpgradePurchase.h"
#include "Tests/Game/Restaurant/WorkTableUpgrade/UpgradeWorld.h"

namespace Game {
namespace {

const std::string Left = "CompWorkTableUpgrade/CompLeftPanel/", Panel = UpgradeWorld::Panel;
constexpr const char* Table = UpgradeWorld::Table;

TEST(UpgradeTable, TwoQuickTapsBuyOneLevel) {
    UpgradeWorld world;
    world.HaveWon(21001005);
    world.Have(world.Coin, 1000);
    world.OpenTable();
    world.Choose(world.Griddle);
    world.Save("TableDevices");
    // Read before the tap, because the same text shows the price of the next level afterwards.
    int price = std::stoi(world.TextIn(Panel + "BtnUpgrade/TextGoldValue"));
    Handle<UIObject> button = world.Find(Table, Panel + "BtnUpgrade");
    world.Tap(button);
    // The second tap on the same button must neither raise the level to 3 nor take the price
    // again.
    world.Tap(button);
    EXPECT_EQ(world.Thing(world.Griddle)->Level, 2);
    EXPECT_EQ(world.Owned(world.Coin), 1000 - price);
    world.Pass(0.8);
    world.Save("TableRising");
    world.Pass(2.5);
    EXPECT_GT(std::stoi(world.TextIn(Panel + "BtnUpgrade/TextGoldValue")), price) << "the next level costs more";
    world.Save("TableRisen");
}

TEST(UpgradeTable, GemsReplaceCoinsOnlyWhenThePlayerAgrees) {
    UpgradeWorld world;
    world.HaveWon(21001005);
    world.OpenTable();
    world.Choose(world.Griddle);
    int price = std::stoi(world.TextIn(Panel + "BtnUpgrade/TextGoldValue"));
    // Leaves the player 11 coins short, which the tip window offers to cover with 2 gems. Refusing
    // keeps all 5 gems and level 1; agreeing takes every coin and leaves 5 - 2 = 3 gems.
    world.Have(world.Coin, price - 11);
    world.Have(world.Gem, 5);
    world.TouchIn(Table, Panel + "BtnUpgrade");
    EXPECT_EQ(Windows().FindUIView("UpgradeTipWindow")->Content()->Need("BaseNode/Value2")->Text(), "2");
    world.Save("UpgradeTip");
    world.TouchIn("UpgradeTipWindow", "BaseNode/BtnClose");
    EXPECT_EQ(world.Owned(world.Gem), 5);
    EXPECT_EQ(world.Thing(world.Griddle)->Level, 1);

    world.TouchIn(Table, Panel + "BtnUpgrade");
    Handle<UIObject> confirm = world.Find("UpgradeTipWindow", "BaseNode/BtnBuy");
    world.Tap(confirm);
    // The first tap may already have taken the window away, and the handle is empty then.
    if (confirm) world.Tap(confirm);
    EXPECT_EQ(world.Owned(world.Gem), 3);
    EXPECT_EQ(world.Owned(world.Coin), 0);
    EXPECT_EQ(world.Thing(world.Griddle)->Level, 2);
}

TEST(UpgradeTable, ADeliveryArrivesInItsTimeAndIsUnpacked) {
    UpgradeWorld world;
    world.HaveWon(21001005);
    world.Have(world.Coin, 1000);
    world.OpenTable();
    world.Choose(world.CoffeeMaker);
    world.TouchIn(Table, Panel + "BtnUpgrade");
    // This is the entry in the profile itself, so it shows each later change without being fetched
    // again.
    auto machine = world.Thing(world.CoffeeMaker);
    ASSERT_TRUE(machine->IsUpgrading);
    world.Pass(machine->GetUpgradeSec() / 2);
    world.Save("TableDelivering");
    EXPECT_EQ(machine->Level, 1);

    // The second half of the delivery time and 2 s more, in which the window can come up.
    world.Pass(machine->GetUpgradeSec() / 2 + 2);
    ASSERT_TRUE(Windows().IsShowingWindow("ReceivingWindow"));
    world.Save("Parcel");
    world.TouchIn("ReceivingWindow", "BaseNode/BtnOpen");
    world.Pass(1.5);
    world.Save("ParcelOpen");
    EXPECT_EQ(machine->Level, 2);
    world.TouchIn("ReceivingWindow", "BaseNode/BtnClaim");
    world.Pass(3);
    world.Save("TableArrived");
    EXPECT_FALSE(Windows().FindUIView("ReceivingWindow"));
    // The flag stays in the profile until the table has played the arrival, which the 3 s above
    // leave time for.
    EXPECT_FALSE(machine->IsNeedPlayUpgradeAnim) << "its arrival has been shown";
    EXPECT_TRUE(UITouchController::IsEnabled());
}

TEST(UpgradeTable, WhatArrivedWhileTheGameWasClosedWaitsAtTheDoor) {
    // Owns the save folder and therefore has to outlive both worlds.
    FakeDevice phone;
    double seconds = 0;
    {
        UpgradeWorld world(phone.PersistentFolder);
        world.HaveWon(21001005);
        ASSERT_EQ(BuyUpgrade(world.CoffeeMaker), UpgradeResult::Delivering);
        seconds = world.Thing(world.CoffeeMaker)->GetUpgradeSec();
        world.Pass(0.1);
    }
    UpgradeWorld later(phone.PersistentFolder);
    // The clock jumps past the delivery before the table is opened, so the table finds the parcel
    // already there.
    TimeKit::SetServerTimeUtc(TimeKit::GetServerTimeUtc().AddSeconds(seconds + 1));
    later.OpenTable();
    later.TouchIn("ReceivingWindow", "BaseNode/BtnOpen");
    EXPECT_EQ(later.Thing(later.CoffeeMaker)->Level, 2);
}

TEST(UpgradeTable, ADeliveryFollowsTheClockThatWasSetRight) {
    UpgradeWorld world;
    world.HaveWon(21001005);
    world.Have(world.Coin, 1000);
    BuyUpgrade(world.CoffeeMaker);
    world.OpenTable();
    world.Choose(world.CoffeeMaker);
    auto machine = world.Thing(world.CoffeeMaker);
    // Setting the clock back by 100 s makes the delivery end 100 s later. After its usual time and
    // 2 s more, almost 98 s are still left and no parcel may show; the 102 s further down cover
    // them.
    TimeKit::SetServerTimeUtc(TimeKit::GetServerTimeUtc().AddSeconds(-100));
    world.Pass(machine->GetUpgradeSec() + 2);
    EXPECT_FALSE(Windows().FindUIView("ReceivingWindow"));
    EXPECT_NE(world.TextIn(Panel + "CompDelivery/TextLeftTime"), TimeKit::GetLeftTimeText(0));
    world.Pass(102);
    EXPECT_TRUE(Windows().FindUIView("ReceivingWindow"));
}

TEST(UpgradeTable, GemsBringADeliveryAtOnce) {
    UpgradeWorld world;
    world.HaveWon(21001005);
    world.Have(world.Coin, 1000);
    world.Have(world.Gem, 10);
    world.OpenTable();
    world.Choose(world.CoffeeMaker);
    world.TouchIn(Table, Panel + "BtnUpgrade");
    // The button to speed up has its price only once the delivery is under way, so the order comes
    // first.
    int price = std::stoi(world.TextIn(Panel + "BtnSpeedUpDem/DiamondText"));
    Handle<UIObject> button = world.Find(Table, Panel + "BtnSpeedUpDem");
    world.Tap(button);
    // Two taps pay once. The parcel is then opened as if it had come in its own time.
    world.Tap(button);
    EXPECT_EQ(world.Owned(world.Gem), 10 - price);
    world.TouchIn("ReceivingWindow", "BaseNode/BtnOpen");
    EXPECT_EQ(world.Thing(world.CoffeeMaker)->Level, 2);
}

TEST(UpgradeTable, WhatIsLockedOrCompleteHasNoPrice) {
    UpgradeWorld world;
    world.HaveWon(21001005);
    world.Have(world.Coin, 5000);
    // The highest level, set before the table is opened. The juicer needs no such step, as it is
    // still locked after level 21001005. With 5000 coins at hand, it isn't the money that hides
    // the button.
    world.Thing(world.WaffleIron)->Level = 3;
    world.OpenTable();
    for (int thing : {world.Juicer, world.WaffleIron}) {
        world.Choose(thing);
        EXPECT_FALSE(Windows().FindUIView(Table)->Content()->Need(Panel + "BtnUpgrade")->IsVisible()) << thing;
        world.Save(thing == world.Juicer ? "TableLocked" : "TableMax");
    }
}

TEST(UpgradeTable, BoostersAreBoughtBeforeTheIconsFly) {
    UpgradeWorld world;
    world.HaveWon(21001005);
    world.Have(world.Gem, 40);
    world.OpenTable(SlotType::Purchase);
    world.Save("Boosters");
    Handle<UIObject> list = world.Find(Table, Left + "PropsPurchase/PropList");
    Handle<UIComponent> hourglass = list.As<UIList>()->ChildAt(0).As<UIComponent>();
    world.Tap(hourglass->Need("PurchaseBtn"));
    // Checked straight after the tap and again after closing: the booster doesn't wait for its
    // icon to land, nor is it given a second time then. It costs 40 - 30 = 10 gems.
    EXPECT_EQ(Profile<ConsumablesProfile>()->GetCount(12030111), 1);
    EXPECT_EQ(world.Owned(world.Gem), 30);
    world.TouchIn(Table, "BtnClose");  // once the reward was tapped away
    EXPECT_EQ(Profile<ConsumablesProfile>()->GetCount(12030111), 1);
}

TEST(UpgradeTable, TwoBoostersBecomeABetterOne) {
    UpgradeWorld world;
    world.HaveWon(21002005);
    world.Have(world.Coin, 250);
    Handle<ConsumablesProfile> boosters = Profile<ConsumablesProfile>();
    boosters->AddConsumable(12030111, 2);
    boosters->AddConsumable(12020031, 1);
    world.OpenTable(SlotType::Purchase);
    world.TouchIn(Table, Left + "PropsPurchase/BtnCombine");
    Handle<UIObject> list = world.Find(Table, Left + "PropList/CompPropList/Props");
    // The player holds two kinds, and the second in the list is 12030111, as the counts below
    // show.
    world.Tap(list.As<UIList>()->ChildAt(1));
    world.Pass(0.5);
    world.Save("Combine");
    Handle<UIObject> button = world.Find(Table, Left + "PropUpgradeInfo/SynthesisUpgradeInfo/ButtonUpgrade");
    world.Tap(button);
    // Two of 12030111 become one 12030112 for 250 - 50 = 200 coins. The second tap must change
    // nothing.
    world.Tap(button);
    EXPECT_EQ(boosters->GetCount(12030111), 0);
    EXPECT_EQ(boosters->GetCount(12030112), 1);
    EXPECT_EQ(world.Owned(world.Coin), 50);
    world.TouchIn(Table, "CompPropUpgradeResult/BtnContinue");
    world.Pass(1);
    world.Save("Combined");
    EXPECT_TRUE(UITouchController::IsEnabled());
}

TEST(UpgradeTable, ALockedBoosterIsNotSold) {
    UpgradeWorld world;
    world.HaveWon(21001003);
    world.Have(world.Gem, 100);
    world.OpenTable(SlotType::Purchase);
    Handle<UIObject> list = world.Find(Table, Left + "PropsPurchase/PropList");
    // The fourth booster is still locked after level 21001003. A tap on its button brings up the
    // tip and leaves the gems alone.
    world.Tap(list.As<UIList>()->ChildAt(3).As<UIComponent>()->Need("PurchaseBtn"));
    world.Pass(0.6);
    EXPECT_TRUE(world.Find(Table, Left + "PropsPurchase/CompLockTips")) << "it says when the booster comes";
    EXPECT_EQ(world.Owned(world.Gem), 100);
}

TEST(UpgradeTable, WhatIsNewStandsFirstAndIsAnnouncedOnce) {
    UpgradeWorld world;
    world.HaveWon(21001006);
    // Looks the list up on each call, because the window is closed and opened again in between.
    auto first = [&] {
        Handle<UIObject> list = world.Find(Table, Left + "EntityList/Entities");
        return list.As<UIList>()->ChildAt(0).As<WorkTableItem>()->Id();
    };
    // Not OpenTable, since its wait of 1.5 s would run past the moment to be pictured. Detach lets
    // the opening go on by itself while the loop below steps the frames, at most 100 of them, so a
    // window that never shows can't hang the test.
    Windows().Open<WorkTableUpgradeWindow>({.RegionId = 1, .PageIndex = 0, .IsFromLevelSelectWindow = true}).Detach();
    for (int i = 0; i < 100 && !Windows().IsShowingWindow(Table); ++i) world.Pass(UpgradeWorld::Step);
    world.Pass(0.45);
    world.Save("Unlocking");
    EXPECT_EQ(first(), world.CoffeeMaker);
    world.TouchIn(Table, "BtnClose");
    world.Pass(1);
    world.OpenTable();
    EXPECT_EQ(first(), world.Griddle) << "the table's order";
}

TEST(UpgradeTable, SellsInANewTownBeforeItsFirstLevelIsWon) {
    UpgradeWorld world;
    world.HaveWon(Config<LevelConfig>().GetMaxLevelIdByCityId(Cities::First));
    // With the last level of the first city won, the level reached is already the first one of the
    // next town. That is enough to unlock its things.
    EXPECT_EQ(ReachedLevelId(), 21006001);
    constexpr int EggPans = 22000601;
    EXPECT_FALSE(WorkTableItemData(EggPans, false).IsLock());
}

}  // namespace
}  // namespace Game
