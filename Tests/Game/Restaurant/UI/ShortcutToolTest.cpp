/*
 * Plays with the row of booster tools in a level and with the window that sells more boosters. The
 * first fixture starts a level in the world it inherits and finds a tool in the HUD by its prop
 * id; the tests click it, let time go by with Pass and compare the held count, the lock and the
 * bubble. The second fixture opens the purchase window on its own, with callbacks that each add a
 * word to one string, so that their order can be compared.
 */
#include "Engine/Toolkit/UIButton.h"
#include "Game/Restaurant/LevelBoosterMessages.h"
#include "Game/Restaurant/UI/ShortcutTool/SimplePropPurchaseWindow.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/Restaurant/UI/HudWorld.h"
#include "Tests/Game/WindowWorld.h"

namespace Game {
namespace {

class ShortcutToolTest : public HudWorld {
protected:
    // Marks the unlock animations as played before the level begins, for otherwise the level opens
    // with one and holds back all touches. A test that wants to see that animation calls Play
    // itself.
    void Start(int seconds) {
        for (int booster : {Chocolate, Cake, Recipe, Freezer})
            Profile<ConsumablesProfile>()->GetOrCreateEntry(booster)->PlayedUnlockAnim = true;
        Play(Row(LevelGoal::Gold, {100, 200, 300}, seconds));
    }
    // Puts a space after each name, so an expected text ends with one too.
    std::string Names() {
        std::string names;
        for (const auto& tool : Hud->ToolBar->ToolItems()) names += tool->Name() + " ";
        return names;
    }
    // Gives null for a booster that the level doesn't offer. The tests use the result unchecked,
    // so ask only for one that is in the row.
    Handle<ShortcutToolItem> Tool(int booster) {
        for (const auto& tool : Hud->ToolBar->ToolItems())
            if (tool->CheckPropId(booster)) return tool;
        return nullptr;
    }
};

TEST_F(ShortcutToolTest, OffersWhatMakesSenseInTheLevel) {
    Start(80);
    EXPECT_EQ(Names(), "12010021 12010241 12010011 ");
    Hud->GetObject().DestroyNow();
    Start(0);
    // Only the middle tool differs: 12010241 with 80 seconds, 12010091 with 0.
    EXPECT_EQ(Names(), "12010021 12010091 12010011 ");
}

TEST_F(ShortcutToolTest, TwoQuickTapsUseOne) {
    Start(80);
    Own(Freezer, 3);
    auto used = Count(MessageKey::LevelManager_UsePropInLevel);
    Tool(Freezer)->ItemBtn->Click();
    // A tap is refused in a pause, so the level has to run here: the second tap must fail because
    // it comes 0.1 s after the first, not because of the status.
    Level->ChangeStatus(LevelStatus::Running);
    Pass(0.1);
    Tool(Freezer)->ItemBtn->Click();
    EXPECT_EQ(Held(Freezer), 2);
    EXPECT_EQ(*used, 1);
    Save("HudTools");
    // Enough time passes that the next tap isn't refused for being too quick; what refuses it is
    // the pause.
    Pass(1);
    Level->ChangeStatus(LevelStatus::Paused);
    Tool(Freezer)->ItemBtn->Click();
    EXPECT_EQ(Held(Freezer), 2) << "not in a pause";
}

TEST_F(ShortcutToolTest, ALockedOneTellsWhenItComes) {
    Start(80);
    Handle<ShortcutToolItem> locked = Tool(Chocolate), open = Tool(Cake);
    EXPECT_TRUE(locked->LockGo->IsActive());
    EXPECT_FALSE(open->LockGo->IsActive());
    locked->ItemBtn->Click();
    Pass(0.3);
    EXPECT_TRUE(locked->TipsTool->IsActive());
    Save("HudLocked");
    open->ShowTips();
    Pass(0.4);
    EXPECT_FALSE(locked->TipsTool->IsActive()) << "one bubble at a time";
    // By now 0.4 + 2.5 = 2.9 s have gone by since ShowTips, and the bubble has closed without a
    // tap.
    Pass(2.5);
    EXPECT_FALSE(open->TipsTool->IsActive());
}

TEST_F(ShortcutToolTest, ANewOneIsUnlockedWithAGift) {
    // Play instead of Start, so the unlock animations still count as unplayed.
    Play(Row(LevelGoal::Gold, {100, 200, 300}, 80));
    EXPECT_FALSE(UITouchController::IsEnabled());
    EXPECT_TRUE(Tool(Cake)->LockGo->IsActive());
    Pass(1);
    EXPECT_TRUE(UITouchController::IsEnabled());
    EXPECT_FALSE(Tool(Cake)->LockGo->IsActive());
    // Nothing was given with Own, so these three are the gift.
    EXPECT_EQ(Held(Cake), 3);
    EXPECT_EQ(Tool(Cake)->TextCount->Text, "3");
}

class PurchaseTest : public WindowWorld {
protected:
    // The configs have to be in place before a window is opened. Price=8 is for one piece and the
    // window sells three, so a purchase costs 24 gems.
    PurchaseTest() {
        Start();
        Use<CurrencyConfig>("1100100 Type=Gem");
        Use<ConsumablesConfig>(
            "12010011 BOOSTER_CHOCOLATE BOOSTER_CHOCOLATE_DES Effect=RecoverCustomer Type=ShortcutTool Price=8");
        AddContent("GameLevelPackage");
        Offer.PropId = 12010011;
        Offer.OpenAction = [this] { Story += "pause "; };
        Offer.CloseAction = [this] { Story += "run "; };
        Offer.BuySuccessAction = [this] { Story += "use "; };
    }
    // Sets the gems to exactly this amount, opens the window and taps its button. Whether anything
    // was bought is for the caller to check; Window turns empty once the window has closed.
    void Buy(int gems) {
        Profile<CurrencyProfile>()->SetCurrencyNumByType(CurrencyType::Gem, gems);
        Window = Open<SimplePropPurchaseWindow>(Offer);
        Pass(0.5);
        Save("Purchase" + std::to_string(gems));
        Tap(Window->Content()->Need("BaseInfo/BtnBuy"));
        Pass(2);
    }
    int64_t Gems() { return Profile<CurrencyProfile>()->GetCurrencyNumById(CurrencyConfig::Gem); }
    int Held() { return Profile<ConsumablesProfile>()->GetCount(12010011); }

    SimplePropPurchaseWindowParameter Offer;
    Handle<SimplePropPurchaseWindow> Window;
    std::string Story;
};

TEST_F(PurchaseTest, SellsThreeAndUsesOneAtOnce) {
    Buy(24);
    EXPECT_EQ(Gems(), 0);
    EXPECT_EQ(Held(), 3);
    EXPECT_EQ(Story, "pause run use ") << "the level runs again before the booster is used";
    EXPECT_FALSE(Window);
    EXPECT_TRUE(UITouchController::IsEnabled());
}

TEST_F(PurchaseTest, SellsNothingToThoseWhoCannotPay) {
    // One gem less than 3 * 8 = 24. The window stays open, and closing it lets the level run again
    // without "use".
    Buy(23);
    EXPECT_EQ(Gems(), 23);
    EXPECT_EQ(Held(), 0);
    ASSERT_TRUE(Window);
    Tap(Window->Content()->Need("BaseInfo/BtnClose"));
    Pass(0.5);
    EXPECT_EQ(Story, "pause run ");
}

}  // namespace
}  // namespace Game
