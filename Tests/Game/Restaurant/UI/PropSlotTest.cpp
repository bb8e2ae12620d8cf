/*
 * Tests the slot that holds a booster: choosing and taking back, buying, picking a level from the
 * bag, boosters that are free for a time, locked ones, and the tips and help around them. A slot
 * does not decide by itself whether it is chosen. It sends ConsumableBag_UseProp, the fixture's
 * Answer updates Chosen and tells the slot its new status through Refresh, and the slot asks back
 * through the callbacks given in AddSlot. Counts live in the ConsumablesProfile, so tests set them
 * with Own and announce later changes with Consumable_NumberChanged.
 */
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/UI/Common/PropSlotComponent.h"

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/Common/Prop/ConsumableMessages.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/UI/Common/PropLockTips.h"
#include "Game/Restaurant/UI/Common/PropToolTipComponent.h"
#include "Game/Restaurant/UI/LevelSelect/BoostsHelpComponent.h"
#include "Game/Restaurant/UI/LevelSelect/ConsumableBagWindow.h"
#include "Game/Restaurant/UI/LevelSelect/LevelSelectMessages.h"
#include "Game/Restaurant/UI/ShortcutTool/BoosterMessages.h"
#include "Game/Restaurant/UI/ShortcutTool/SimplePropPurchaseWindow.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Game/WorldMap/CityConfig.h"
#include "Tests/Game/WindowWorld.h"

namespace Game {
namespace {

// A slot whose owner does what every owner does.
class PropSlotTest : public WindowWorld {
protected:
    static constexpr int Herbs = 12020031, BetterHerbs = 12020032, SafePan = 12020051, Violin = 12020071;

    PropSlotTest() {
        Start();
        PersistentObjectLocator::Register(std::make_shared<LevelInfo>());
        Use<CurrencyConfig>("1100100 Type=Gem");
        Use<CityConfig>("34001 CityCoinId=1100301");
        Use<RestaurantConfig>("35001 Region=1 CityId=34001");
        // The second level has CityLvl=2, and the violin's MinLevel points to it. That is where
        // the 2 in the lock texts comes from.
        Use<LevelConfig>("21001001 Region=1 CityId=34001 CityLvl=1\n21001002 Region=1 CityId=34001 CityLvl=2");
        Use<ConsumablesConfig>(R"(
            12020031 Effect=OrganicFood Type=RestaurantTool Lv=1 Price=8
            12020032 Effect=OrganicFood Type=RestaurantTool Lv=2
            12020033 Effect=OrganicFood Type=RestaurantTool Lv=3
            12020051 Effect=NoBurnt Type=RestaurantTool Lv=1 Price=8
            12020071 Effect=MusicalPerformance Type=RestaurantTool Lv=1 MinLevel=21001002)");
        AddContent("GameLevelPackage");
        AddContent("ConsumableBagPackage");
        Messages().RegisterMessage(MessageKey::ConsumableBag_UseProp, &_owner,
                                   [this](int id, EffectType) { Answer(id); });
    }
    // Choosing the same id twice takes it back. From 0, a first SafePan swaps out 0 and the slot
    // becomes Filled; a second one swaps out SafePan itself, so Chosen returns to 0 and the slot
    // is Empty.
    void Answer(int id) {
        bool isTakenBack = std::exchange(Chosen, id) == id;
        if (isTakenBack) Chosen = 0;
        Slot->Refresh(id, isTakenBack ? SlotStatus::Empty : SlotStatus::Filled, isTakenBack).Detach();
    }
    // PlayedUnlockAnim is set so that the slot treats the booster as already known. Without it the
    // welcome gift would start and change the count that a test has just set.
    void Own(int id, int count) {
        auto item = Profile<ConsumablesProfile>()->GetOrCreateEntry(id);
        item->Count = count;
        item->PlayedUnlockAnim = true;
    }
    int Held(int id) { return Profile<ConsumablesProfile>()->GetCount(id); }
    void AddSlot(int id, SlotStatus status = SlotStatus::Empty, bool isInRestaurant = false) {
        Slot = UIPackage::Create<PropSlotComponent>("ui://GameLevelPackage/PropSlot");
        Root.Add(Slot);
        Slot->SetPosition({600, 600});
        // The first callback lets the slot drop the choice on its own, for instance when the
        // booster has run out. The second lets it ask whether a booster is the chosen one.
        Slot->SetCallBack([this](int, EffectType) { Chosen = 0; }, [this](int prop) { return prop == Chosen; });
        Slot->Initialize(id, isInRestaurant, status);
        // A slot that starts as Filled has not gone through Answer, so the owner's side is brought
        // in line by hand.
        if (status == SlotStatus::Filled) Chosen = id;
        Pass(0.1);
    }
    void TapSlot() {
        Tap(Slot);
        Pass(0.5);
    }
    std::string Page() { return Slot->Page("SlotStatus"); }

    Handle<PropSlotComponent> Slot;
    int Chosen = 0;

private:
    // Has no content of its own; it only gives the message registration an object to belong to.
    struct : Object {
    } _owner;
};

TEST_F(PropSlotTest, ANewBoosterComesOnceWithAGiftOfThree) {
    AddSlot(Herbs);
    EXPECT_FALSE(UITouchController::IsEnabled());
    // A change of numbers in the middle of the gift must not disturb it or give it twice.
    Tell(MessageKey::Consumable_NumberChanged);
    Pass(2);
    EXPECT_TRUE(UITouchController::IsEnabled());
    EXPECT_EQ(Held(Herbs), 3);
    EXPECT_EQ(Page(), "Empty");
    EXPECT_EQ(Slot->Need("HoldCount")->Text(), "3");
    Slot->Dispose();
    AddSlot(Herbs);
    Pass(2);
    EXPECT_EQ(Held(Herbs), 3);
}

TEST_F(PropSlotTest, OneThatGoesBeforeTheGiftIsShownGivesTouchBack) {
    AddSlot(Herbs);
    // The slot goes while touch is still switched off. Both the release of touch and the gift
    // itself must survive that.
    Slot->Dispose();
    Pass(2);
    EXPECT_TRUE(UITouchController::IsEnabled());
    EXPECT_EQ(Held(Herbs), 3);
}

TEST_F(PropSlotTest, ATapChoosesAndTheNextTakesItBack) {
    Own(SafePan, 1);
    AddSlot(SafePan);
    TapSlot();
    EXPECT_EQ(Chosen, SafePan);
    EXPECT_EQ(Page(), "Filled");
    TapSlot();
    EXPECT_EQ(Chosen, 0);
    EXPECT_EQ(Page(), "Empty");
    // No time passes between these taps, so the second arrives before the slot has finished
    // showing the first.
    Tap(Slot);
    Tap(Slot);
    Pass(0.5);
    EXPECT_EQ(Chosen, 0) << "two quick taps are a choice and its end";
    EXPECT_EQ(Slot->Status(), SlotStatus::Empty);
    EXPECT_EQ(Held(SafePan), 1) << "only the owner spends";

    TapSlot();
    // The last one disappears while it is chosen. On the message the slot must give up the choice
    // through its callback and offer to buy.
    Own(SafePan, 0);
    Tell(MessageKey::Consumable_NumberChanged);
    EXPECT_EQ(Chosen, 0) << "it was used elsewhere";
    EXPECT_TRUE(Slot->Need("BuyImage")->IsVisible());
}

TEST_F(PropSlotTest, WhatHasRunOutIsBoughtAndChosen) {
    Own(SafePan, 0);
    AddSlot(SafePan);
    // 24 gems are exactly three at Price=8, which matches the three held after the purchase.
    Profile<CurrencyProfile>()->SetCurrencyNumByType(CurrencyType::Gem, 24);
    TapSlot();
    auto offer = Windows().FindUIView<SimplePropPurchaseWindow>();
    ASSERT_TRUE(offer);
    Tap(offer->Content()->Need("BaseInfo/BtnBuy"));
    Pass(3);
    EXPECT_EQ(Held(SafePan), 3);
    EXPECT_EQ(Chosen, SafePan);
    EXPECT_EQ(Slot->Status(), SlotStatus::Filled);
}

TEST_F(PropSlotTest, OfSeveralLevelsTheBagOffersOne) {
    Own(Herbs, 4);
    Own(BetterHerbs, 2);
    AddSlot(Herbs);
    // One slot stands for all levels of an effect, so the count is 4 + 2.
    EXPECT_EQ(Slot->TotalCount(), 6);
    TapSlot();
    auto bag = Windows().FindUIView<ConsumableBagWindow>();
    ASSERT_TRUE(bag);
    auto levels = bag->Content()->Need<UIList>("CompConsumableBag/ConsumableBagList/List");
    Tap(levels->ItemAt(2));
    Pass(0.5);
    EXPECT_TRUE(bag) << "the player has none of that level";
    // The second tap hits a bag that is already closing. If it counted, Answer would run twice and
    // the choice would be taken back.
    Tap(levels->ItemAt(1));
    Tap(levels->ItemAt(1));
    Pass(0.5);
    EXPECT_FALSE(bag);
    EXPECT_EQ(Chosen, BetterHerbs);
    EXPECT_EQ(Slot->HoldId(), BetterHerbs);
    Answer(BetterHerbs);
    EXPECT_EQ(Slot->HoldId(), Herbs) << "an empty slot stands for the first level";
}

TEST_F(PropSlotTest, ABoosterThatIsFreeForNowStaysChosen) {
    // The clock is set by hand, so the time left depends only on the steps of the test.
    TimeKit::SetServerTimeUtc(DateTime(2026, 3, 2, 12));
    for (bool isInRestaurant : {false, true}) {
        Own(SafePan, 0);
        AddSlot(SafePan, SlotStatus::Empty, isInRestaurant);
        Profile<ConsumablesProfile>()->GetEntry(SafePan)->AddUnlimitedUseTime(90);
        EXPECT_EQ(Chosen, SafePan) << "it chooses itself";
        EXPECT_EQ(Page(), "TimeLimit");
        // 90 seconds read as a minute and a half. Only the minutes are compared, since the seconds
        // may already have moved on.
        EXPECT_EQ(Slot->Need("TextTimeLimit")->Text().substr(0, 3), "01:");
        Tell(MessageKey::Consumable_NumberChanged);
        TapSlot();
        EXPECT_EQ(Chosen, SafePan);
        // 100 seconds are past the 90 that were granted, and the pass of 1.5 lets the slot notice.
        // Before a level the choice then ends; in the restaurant it stays as an ordinary filled
        // slot.
        TimeKit::SetServerTimeUtc(TimeKit::GetServerTimeUtc().AddSeconds(100));
        Pass(1.5);
        EXPECT_EQ(Chosen, isInRestaurant ? SafePan : 0);
        EXPECT_EQ(Page(), isInRestaurant ? "Filled" : "Empty");
        Slot->Dispose();
        Chosen = 0;
    }
}

TEST_F(PropSlotTest, WhatIsFreeDoesNotLockBetterLevelsOut) {
    TimeKit::SetServerTimeUtc(DateTime(2026, 3, 2, 12));
    Own(Herbs, 0);
    Own(BetterHerbs, 1);
    Profile<ConsumablesProfile>()->GetEntry(Herbs)->AddUnlimitedUseTime(90);
    AddSlot(Herbs, SlotStatus::Filled);
    // Takes the level as players count it, from 1, while the list counts from 0: pick(2) taps
    // ItemAt(1).
    auto pick = [this](int level) {
        TapSlot();
        auto bag = Windows().FindUIView<ConsumableBagWindow>();
        ASSERT_TRUE(bag);
        Tap(bag->Content()->Need<UIList>("CompConsumableBag/ConsumableBagList/List")->ItemAt(level - 1));
        Pass(0.5);
    };
    pick(2);
    EXPECT_EQ(Chosen, BetterHerbs);
    EXPECT_EQ(Slot->HoldId(), BetterHerbs);
    EXPECT_EQ(Page(), "Filled");
    // The free time belongs to the first level, but the second is chosen now. Its end must not
    // empty the slot.
    TimeKit::SetServerTimeUtc(TimeKit::GetServerTimeUtc().AddSeconds(100));
    Pass(1.5);
    EXPECT_EQ(Chosen, BetterHerbs) << "the end of the free one concerns it no more";
    pick(2);
    EXPECT_EQ(Chosen, 0);
    EXPECT_EQ(Page(), "Empty");
}

TEST_F(PropSlotTest, WhatIsFreeInAPauseIsTakenFromTheBagAndGoesWithItsTime) {
    TimeKit::SetServerTimeUtc(DateTime(2026, 3, 2, 12));
    Own(Herbs, 0);
    Own(BetterHerbs, 2);
    Profile<ConsumablesProfile>()->GetEntry(Herbs)->AddUnlimitedUseTime(90);
    AddSlot(Herbs, SlotStatus::Empty, true);
    auto pick = [this](int level) {
        TapSlot();
        auto bag = Windows().FindUIView<ConsumableBagWindow>();
        Tap(bag->Content()->Need<UIList>("CompConsumableBag/ConsumableBagList/List")->ItemAt(level - 1));
        Pass(0.5);
    };
    pick(2);
    // The same level again is the taking back, so the slot returns to the first level, whose free
    // time is still running.
    pick(2);
    EXPECT_EQ(Chosen, 0);
    EXPECT_EQ(Page(), "TimeLimit") << "the first level is free as before";
    pick(1);
    EXPECT_EQ(Chosen, Herbs);
    TimeKit::SetServerTimeUtc(TimeKit::GetServerTimeUtc().AddSeconds(100));
    Pass(1.5);
    EXPECT_EQ(Chosen, 0) << "there is none to pay with";
    EXPECT_EQ(Page(), "Empty");
}

TEST_F(PropSlotTest, WhatWorksInTheLevelStaysInItsSlot) {
    Own(Herbs, 2);
    Own(BetterHerbs, 0);
    // The slot is filled although none is held, as when the booster has already been spent on the
    // level. The message must not make it switch to the first level, of which there are two.
    AddSlot(BetterHerbs, SlotStatus::Filled, true);
    Tell(MessageKey::Consumable_NumberChanged);
    EXPECT_EQ(Slot->HoldId(), BetterHerbs);
    EXPECT_EQ(Chosen, BetterHerbs);
}

TEST_F(PropSlotTest, ALockedOneSaysWhenItComes) {
    std::string said;
    Messages().RegisterMessage(MessageKey::LevelSelect_ShowPropTips, LifeId(Root),
                               [&](const std::string& text, const Handle<UIObject>&) { said = text; });
    AddSlot(Violin);
    TapSlot();
    EXPECT_EQ(said, StringUtils::GetLocalizedString("UPGRADE_AVAILABLE", 2));
    Slot->Dispose();
    // -1 stands for a slot that has no booster yet, which gets its own text instead of a level.
    AddSlot(-1);
    TapSlot();
    EXPECT_EQ(said, StringUtils::GetLocalizedString("COMING_SOON"));
    EXPECT_EQ(Held(Violin), 0);
}

TEST_F(PropSlotTest, OneBubbleGoesFromSlotToSlot) {
    auto tip = UIPackage::Create<PropToolTipComponent>("ui://GameLevelPackage/PropToolTip");
    Root.Add(tip);
    AddSlot(-1);
    Handle<PropSlotComponent> first = Slot;
    AddSlot(-1);
    Slot->SetX(1200);
    tip->ShowTips("one", first);
    Pass(2);
    Vec2 before = tip->Position();
    // The second call moves the bubble at once, by the 600 that lie between the slots, and starts
    // its time anew. It is still there 2.9 seconds later, 4.9 after the first call, and gone at
    // 3.4.
    tip->ShowTips("two", Slot);
    EXPECT_EQ(tip->Position() - before, Vec2(600, 0));
    Pass(2.9);
    EXPECT_TRUE(tip->IsVisible());
    Pass(0.5);
    EXPECT_FALSE(tip->IsVisible());
}

TEST_F(PropSlotTest, ATipOnALockStaysBesideWhatMoves) {
    // A small layout of its own provides the class and the two transitions that the tip plays.
    // Their short times let it be gone within the 3.4 seconds below.
    AddLayout(R"(
package Locks
component CompLockTips 300x100 class=PropLockTips hidden
    text TextTitle fill
    transition Show pop TextTitle time=0.2
    transition Hide fade TextTitle time=0.1)");
    auto tip = UIPackage::Create<PropLockTips>("ui://Locks/CompLockTips");
    Root.Add(tip);
    AddSlot(Violin);
    tip->Show(Violin, Slot);
    Vec2 before = tip->Position();
    // The slot moves after the tip was placed, so the tip has to follow its target while it is
    // shown.
    Slot->SetY(Slot->Y() - 150);
    Pass(0.1);
    EXPECT_EQ(tip->Position() - before, Vec2(0, -150));
    EXPECT_EQ(tip->Need("TextTitle")->Text(), StringUtils::GetLocalizedString("UPGRADE_AVAILABLE", 2));
    Pass(3.3);
    EXPECT_FALSE(tip->IsVisible());
}

TEST_F(PropSlotTest, HelpIsAsHighAsItsRowsNeed) {
    auto help = UIPackage::Create<BoostsHelpComponent>("ui://GameLevelPackage/CompBoostsHelp");
    Root.Add(help);
    struct Case {
        int Boosters;
        float Height;
    };
    // One row needs 325 and two need 410, so a row adds 85. With no boosters, and with eight, the
    // height is 1200.
    for (Case one : {Case{0, 1200}, {1, 325}, {2, 410}, {8, 1200}}) {
        std::string rows = "12010241 Effect=TimeFreezer Type=RestaurantTool Lv=1";
        for (int i = 0; i < one.Boosters; ++i)
            rows += "\n1202100" + std::to_string(i) + " Effect=NoBurnt Type=RestaurantTool Lv=1";
        Use<ConsumablesConfig>(rows);
        // The same help object is initialized again after each change of the table, so nothing of
        // an earlier height may remain.
        help->Initialize().Detach();
        EXPECT_EQ(help->ShowHelpBtn(), one.Boosters > 0) << "this level has no time to freeze";
        EXPECT_EQ(help->Height(), one.Height) << one.Boosters;
    }
    EXPECT_TRUE(help->ShowHelp());
    // Hiding is refused until the 0.4 seconds of the opening have passed, and the return value
    // tells the caller so.
    EXPECT_FALSE(help->HideHelp()) << "it is still coming";
    Pass(0.4);
    EXPECT_TRUE(help->HideHelp());
    Pass(0.4);
    EXPECT_FALSE(help->IsVisible());
}

}  // namespace
}  // namespace Game
