// Whoever leaves the town before a window's turn has come finds it due the next time: asking spends nothing.
#include "Game/Activity/CityCoinsExchange/CityCoinsExchangeProfile.h"
#include "Game/Guide/GuideConfig.h"
#include "Game/Guide/GuideProfile.h"
#include "Game/MainTown/TownPopups.h"
#include "Game/Restaurant/LevelStartMessages.h"
#include "Game/Restaurant/LevelStatistics.h"
#include "Game/Restaurant/Model/Places.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Tests/Game/Activity/WholeCalendar.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

// Sets up a player to whom much is offered: lessons done, the calendar announced, activities not
// yet joined and the trader's city unlocked. The tests then ask each registered popup whether it
// is due.
class Invitations : public testing::Test, protected GameWindows {
protected:
    Invitations() {
        Profile<RestaurantProfile>()->LevelId = 21003011;
        Profile<RestaurantProfile>()->SetCurCityId(Cities::Second);  // to which the trader of coins comes
        AnnounceCalendar(BuiltContent());
        for (const GuideEntry& lesson : Config<GuideConfig>().AllEntries())
            Profile<GuideProfile>()->Completed(lesson.Id);
        for (const Handle<IActivity>& activity : PersistentObjectLocator::Get<ActivityManager>().Activities()) {
            if (auto event = activity.As<BaseActivity>()) event->ChangeAutoOpenWindow(true);
            if (auto event = activity.As<ServerActivity>()) event->IsJoined = false;
        }
        auto trader = Profile<CityCoinsExchangeProfile>();
        trader->UnlockNewCity(Cities::Second);
        trader->Update();
    }
    // Puts the popup into a queue that is thrown away and never triggered, so no window opens. The
    // count is read right after Detach: a popup that queued itself only in a later frame would
    // pass for not due.
    static bool IsDue(const TownPopup& popup) {
        ModalWindowTrigger town;
        popup.Enqueue(town).Detach();
        return town.PopupWindowsCount() > 0;
    }
    // The answers keep the order of the registry, so that two rounds can be compared place by
    // place.
    static std::vector<bool> Ask() {
        std::vector<bool> due;
        for (const TownPopup& popup : Registered<TownPopup>::All()) due.push_back(IsDue(popup));
        return due;
    }
    static void ComeBackFrom(LevelType type) {
        auto level = std::make_shared<LevelInfo>();
        level->LevelType = type;
        Messages().DispatchMessage(MessageKey::LevelManager_GameStart, std::make_shared<LevelStatistics>(), level);
    }
};

TEST_F(Invitations, StayDueUntilTheirWindowHasOpened) {
    for (LevelType type : {LevelType::Normal, LevelType::ChampionRank, LevelType::RestaurantPK}) {
        ComeBackFrom(type);
        const std::vector<bool> due = Ask();
        // Without a minimum, two lists full of false would be equal as well.
        EXPECT_GE(std::ranges::count(due, true), 12);
        EXPECT_EQ(Ask(), due) << EnumName(type);
    }
}

TEST_F(Invitations, AreNotRepeatedOnceTheirWindowHasOpened) {
    for (const TownPopup& popup : Registered<TownPopup>::All()) {
        // Asked afresh for each popup, since a window opened earlier in the loop may have changed
        // what is due.
        if (popup.IsOwed || !IsDue(popup)) continue;
        ModalWindowTrigger town;
        popup.Enqueue(town).Detach();
        town.Trigger().Detach();
        for (int i = 0; i < 300 && !Windows().GetTopWindow(); ++i) Pass(Step);
        Pass(1);
        Handle<UIWindowView> window = Windows().GetTopWindow();
        ASSERT_TRUE(window);
        // Copied, because the window is destroyed before the name is used.
        const std::string name = window->ViewName();
        Windows().DestroyAllWindows();
        Pass(0.5);
        EXPECT_FALSE(IsDue(popup)) << name;
    }
}

}  // namespace
}  // namespace Game
