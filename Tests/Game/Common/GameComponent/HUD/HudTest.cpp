/*
 * Checks the bars that show currencies and hearts above the windows, by setting the purse or
 * EnergyManager and reading the texts of the cells. What a bar shows may lag behind what the
 * player owns: it holds amounts back until they have flown in, rolls to a new number, or counts
 * hearts up one at a time. Most checks therefore come in pairs around a Pass, one during the
 * movement and one after it. Bars also affect one another, so several tests show a second one.
 */
#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Common/Energy/EnergyMessages.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/GameComponent/HUD/CommonEnergyHudComponent.h"
#include "Game/Common/GameComponent/HUD/CurrencyHudItem.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Tests/Game/Common/CommonRewardUI/RewardWorld.h"

namespace Game {
namespace {

class CurrencyBar : public RewardWorld {
protected:
    CurrencyBar() {
        // The three amounts are chosen for their texts: 300 is written out, while 100001 and
        // 123456 are long enough to be shortened.
        Own(Gem, 300);
        Own(Star, 100001);
        Own(Coin, 123456);
        Bar = MakeBar();
    }
    Handle<CommonCurrencyHudComponent> MakeBar() {
        return Show<CommonCurrencyHudComponent>("ui://CommonHUDPackage/CommonCurrencyHud", {900, 40});
    }
    static std::string Texts(const Handle<CommonCurrencyHudComponent>& bar) {
        std::string texts;
        // Joins the cells from first to last with a space after each, so one comparison covers
        // number, order and text. That is why the expected strings end in a space.
        for (const auto& cell : bar->Need<UIComponent>("List")->Children())
            texts += cell.As<UIComponent>()->Need("TextValue")->Text() + " ";
        return texts;
    }
    Handle<CommonCurrencyHudComponent> Bar;
};

TEST_F(CurrencyBar, ShowsEachCurrencyInItsOrder) {
    // The ids come in the order star, coin, gem but are shown as gem, coin, star. 123456 is
    // rounded to 123.5k and 100001 to 100.0k.
    Bar->SetData({Star, Coin, Gem}, true);
    EXPECT_EQ(Texts(Bar), "300 123.5k 100.0k ");
    // Three cells of 433 and two gaps of 16 make 1331.
    EXPECT_EQ(Bar->Width(), 3 * 433 + 2 * 16);
    // An empty list is refused with an error in the log, and the cells from before stay.
    Bar->SetData(std::vector<int>{});
    EXPECT_EQ(Texts(Bar), "300 123.5k 100.0k ");
    EXPECT_GT(Log.Count(LogLevel::Error), 0u);
}

TEST_F(CurrencyBar, HoldsBackWhatIsStillToFlyIn) {
    Handle<CommonCurrencyHudComponent> other = MakeBar();
    other->SetData({Gem});
    // The map gives the amount to hold back for each id: 300 owned less 50 still to come shows
    // 250.
    Bar->SetData(std::map<int, int>{{Gem, 50}});
    EXPECT_EQ(Texts(Bar), "250 ");
    other->TemporarySetToValue(Gem, 7, true, false);
    EXPECT_EQ(Texts(other), "7 ");

    bool isLanded = false;
    // The flight takes time, so the number and the callback wait for the landing. Afterwards both
    // bars show the 300 that are owned, even the one that was set to 7 by hand.
    Bar->ChangeDisplayById(Gem, 10, true, Vec2{200, 900}, true, [&] { isLanded = true; });
    Pass(0.3);
    EXPECT_EQ(Texts(Bar), "250 ") << "nothing has landed yet";
    Pass(1.2);
    EXPECT_TRUE(isLanded);
    EXPECT_EQ(Texts(Bar), "300 ");
    EXPECT_EQ(Texts(other), "300 ") << "the other bar catches up";
}

TEST_F(CurrencyBar, FollowsThePurseWhenTold) {
    Bar->SetData({Gem});
    // The last argument decides whether the bars are told. These 3 gems go into the purse unseen;
    // the next 2 are announced, and the bar then rolls from 300 to the full 305.
    Profile<CurrencyProfile>()->AddCurrencyNumById(Gem, 3, false);
    Pass(0.6);
    EXPECT_EQ(Texts(Bar), "300 ");
    Profile<CurrencyProfile>()->AddCurrencyNumById(Gem, 2, true);
    Pass(0.1);
    EXPECT_EQ(Texts(Bar), "301 ") << "it rolls";
    Pass(0.5);
    EXPECT_EQ(Texts(Bar), "305 ");
}

TEST_F(CurrencyBar, SlidesInAndOut) {
    Bar->SetData({Gem});
    int ends = 0;
    Bar->Hide(HideAnimType::None, true, 0.2f, [&] { ++ends; });
    EXPECT_FALSE(Bar->IsVisible());
    Bar->Show(ShowAnimType::TopEntry, true, true, 0.2f, [&] { ++ends; });
    EXPECT_TRUE(Bar->IsVisible());
    EXPECT_LT(Bar->Y() + Bar->Height(), 0);
    Pass(0.3);
    EXPECT_EQ(Bar->Position(), (Vec2{900, 40}));
    // Two callbacks were handed over by now, one to Hide and one to Show, yet the count is one.
    EXPECT_EQ(ends, 1);
    // Adds 10 instead of 1 if the bar can still be seen when the callback runs, so a total of 2
    // proves both that it ran once and that it ran after the bar was hidden.
    Bar->Hide(HideAnimType::TopExit, true, 0.2f, [&] { ends += Bar->IsVisible() ? 10 : 1; });
    Pass(0.3);
    EXPECT_EQ(ends, 2) << "called once it is out of sight";
}

TEST_F(CurrencyBar, IsNotSeenBelowAnotherWindowsBar) {
    Bar->SetData({Gem});
    Handle<CommonCurrencyHudComponent> upper = MakeBar();
    upper->SetData({Coin});
    // A bar of hearts shown last doesn't cover the currency bars; only another currency bar makes
    // the lower one transparent.
    Show<CommonEnergyHudComponent>("ui://CommonHUDPackage/CommonEnergyHud");
    Pass(0.1);
    EXPECT_EQ(Bar->Alpha(), 0);
    EXPECT_EQ(upper->Alpha(), 1) << "hearts are something else";
    upper->Hide(HideAnimType::TopExit);
    Pass(0.5);
    EXPECT_EQ(Bar->Alpha(), 1);
}

TEST_F(CurrencyBar, HeartsTellWhenTheNextOneComes) {
    auto bar = Show<CommonEnergyHudComponent>("ui://CommonHUDPackage/CommonEnergyHud", {70, 40});
    auto cell = bar->EnergyHud();
    auto& hearts = EnergyManager::Instance();
    struct Case {
        int Count;
        bool IsUnlimited;
        int Seconds;
        const char *Icon, *Text;
        bool CanAdd;
    };
    // 754 seconds are 12 minutes 34, and 3700 are 1 hour, 1 minute and 40 seconds, which adds the
    // hours to the text. Full hearts show a word instead of a time, and unlimited ones have no
    // count. The plus appears where hearts are missing and not unlimited.
    for (const Case& c : {Case{3, false, 754, "3", "12:34", true}, Case{5, false, 0, "5", "MAX_FULL", false},
                          Case{2, true, 3700, "", "01:01:40", false}, Case{2, false, 60, "2", "01:00", true}}) {
        hearts.PlayerCurrentEnergy = c.Count;
        hearts.PlayerMaxEnergy = 5;
        hearts.IsUseSuperEnergy = c.IsUnlimited;
        hearts.LeftTime = c.Seconds;
        Messages().DispatchMessage(MessageKey::EnergyManager_UpdateEnergyState);
        EXPECT_EQ(cell->Need("TextIcon")->Text(), c.Icon);
        EXPECT_EQ(cell->Need("TextValue")->Text(), StringUtils::GetLocalizedText(c.Text));
        EXPECT_EQ(cell->Need("ImageAdd")->IsVisible(), c.CanAdd);
        EXPECT_EQ(bar->LoaderIcon()->Icon(),
                  std::string("ui://CommonHUDPackage/icon_") + (c.IsUnlimited ? "max" : "heart"));
    }
    hearts.IsUseSuperEnergy = false;
    hearts.PlayerCurrentEnergy = 1;
    bar->HideAddButton();
    // With 1 of 5 hearts this refresh would bring the plus back, if hiding the button didn't
    // outlast it.
    Messages().DispatchMessage(MessageKey::EnergyManager_UpdateEnergyState);
    EXPECT_FALSE(cell->Need("ImageAdd")->IsVisible()) << "a plus that can't be pressed";
}

TEST_F(CurrencyBar, HeartsCountUpOneByOneUntilANewerChange) {
    auto& hearts = EnergyManager::Instance();
    hearts.PlayerCurrentEnergy = 2;
    hearts.PlayerMaxEnergy = 5;
    auto cell = Show<CommonEnergyHudComponent>("ui://CommonHUDPackage/CommonEnergyHud", {70, 40})->EnergyHud();
    auto count = cell->Need("TextIcon");

    hearts.PlayerCurrentEnergy = 5;
    // The manager already says 5 while the cell still shows 2. It counts 3, 4, 5, and a refresh in
    // between must not jump to the end.
    cell->ExpandToMaxEnergy();
    Pass(0.4);
    Messages().DispatchMessage(MessageKey::EnergyManager_UpdateEnergyState);
    EXPECT_EQ(count->Text(), "3") << "the second's refresh doesn't run ahead";
    Pass(0.8);
    EXPECT_EQ(count->Text(), "5");

    hearts.PlayerCurrentEnergy = 1;
    cell->ChangeDisplayToTargetValue(1, false);
    EXPECT_EQ(count->Text(), "1");

    cell->ExpandToMaxEnergy();
    Pass(0.1);
    EXPECT_GT(count->Scale().X, 1);
    // A newer value ends the running count. Two seconds later the old one must not have gone on,
    // and the enlarged text must be back at its normal size.
    cell->ChangeDisplayToTargetValue(1, false);
    Pass(2);
    EXPECT_EQ(count->Text(), "1");
    EXPECT_EQ(count->Scale().X, 1);
}

}  // namespace
}  // namespace Game
