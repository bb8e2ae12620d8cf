// What lies over the town.
#include <gtest/gtest.h>

#include "Engine/Core/Guard.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/RedPoint/Badge.h"
#include "Game/MainHud/HudFeature.h"
#include "Game/MainHud/RestaurantKeyFlyItem.h"
#include "Game/MainTown/BuildingProfile.h"
#include "Game/MainTown/NewModuleUnlockWindow.h"
#include "Game/MainTown/TownDisplayMessages.h"
#include "Game/MainTown/TownMessages.h"
#include "Game/Restaurant/Model/Places.h"
#include "Game/Restaurant/UI/LevelScore/LevelScoreWindow.h"
#include "Game/Restaurant/UI/LevelSelect/LevelSelectWindow.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Game/WorldMap/CityConfig.h"
#include "Game/WorldMap/CityProfile.h"
#include "Tests/Game/MainHud/TownWithDisplay.h"

namespace Game {
namespace {

class TownDisplay : public testing::Test, protected TownWithDisplay {
protected:
    static constexpr int NextCity = 34002;

    // Changes a copy of the table and puts the whole of it back. Call it before Come(), so that
    // the town opens with the new price.
    static void OfferNextCity(int keys) {
        auto& table = Config<CityConfig>();
        std::vector<CityEntry> cities = table.AllEntries();
        for (CityEntry& city : cities)
            if (city.Id == NextCity) city.Flag = 0, city.UnLockKey = keys, city.Restaurant = {2};  // with a kitchen
        table.SetEntries(cities);
    }
    // An impatient player touches twice. The first touch may close the window and take the object
    // along, and then the second is left out.
    void TapTwice(const Handle<UIObject>& object) {
        Tap(object);
        if (object) Tap(object);
    }
};

TEST_F(TownDisplay, ANewPlayerFindsLittleMoreThanTheWayToHisFirstLevel) {
    Come();
    Save("TownNew");
    ShowOn({2400, 1080});  // a browser's window may have become wider
    EXPECT_EQ(Part("CompBottomRight/BtnLevel")->Need("TextLevel")->Text(), "1");
    for (const char* later : {"CompLeft/BtnCollect", "CompLeft/BtnHome", "CompTopRight/BtnDownload",
                              "CompTopLeft/BtnPetHead", "CompBottomRight/BtnDressUpTask"})
        EXPECT_FALSE(Part(later)->IsShown()) << later;

    // Twelve points less the one at 0.95, 0.95, the lower right corner with the level button.
    // Nothing of the display may lie on the other eleven, or it would catch touches meant for the
    // town.
    for (float x : {0.2f, 0.5f, 0.7f, 0.95f})
        for (float y : {0.3f, 0.5f, 0.95f})
            if (x < 0.9f || y < 0.9f)
                EXPECT_FALSE(Root.ObjectAt({Root.Width() * x, Root.Height() * y}))
                    << x << ", " << y << " is the town's";

    Handle<UIObject> level = Part("CompBottomRight/BtnLevel");
    // The place is taken while the button is still there, as it is out of the way during the
    // story.
    Vec2 place = level->ToRoot(level->Size() / 2);
    Display->HideByDialogue();
    EXPECT_FALSE(Root.ObjectAt(place)) << "for a story it is out of the way, and out of reach";
    Display->ShowByDialogue();
    TapTwice(Part("CompBottomRight/BtnLevel"));
    Pass(1);
    EXPECT_TRUE(Windows().FindUIView<LevelSelectWindow>());
}

TEST_F(TownDisplay, NoBadgeLeadsToALockedFeature) {
    // The registered badges are shared by the whole program. They are copied before each is made
    // to light up, and the scope's end puts them back however the test is left.
    auto& badges = const_cast<std::vector<Badge>&>(Registered<Badge>::All());
    const std::vector<Badge> real = badges;
    for (Badge& badge : badges) badge.IsLit = [](RedPointEventType, const Value&) { return true; };
    AtScopeEnd restore([&] { badges = real; });
    int locked = 0, open = 0;
    // A std::function rather than auto, because it calls itself by name to go down through all
    // parts.
    std::function<void(const UIComponent&)> look = [&](const UIComponent& part) {
        for (const Handle<UIComponent>& child : part.ChildrenOf<UIComponent>()) {
            look(*child);
            auto button = child.As<SystemButton>();
            if (!button) continue;
            for (const auto& badge : button->ChildrenOf<RedPointNodeBase>()) {
                // With every badge wanting to light up, the button's lock alone decides: lit if
                // unlocked, dark if not. The counts prove that the walk met enough buttons of both
                // kinds, as an empty walk would pass too.
                EXPECT_EQ(badge->IsNotice(), button->IsUnlock()) << button->Name();
                ++(button->IsUnlock() ? open : locked);
            }
        }
    };
    Come();
    look(*Display->Content());
    EXPECT_GT(locked, 8);
    EXPECT_FALSE(Part("CompLeft/BtnCollect")->ChildrenOf<RedPointNodeBase>().front()->IsNotice())
        << "nor to a list of such";

    // Now everything is unlocked and the town is opened afresh. The open ones of the first walk
    // are still in the count.
    for (const HudFeature& feature : Registered<HudFeature>::All()) Profile<SystemProfile>()->Unlock(feature.SystemId);
    Come();
    look(*Display->Content());
    EXPECT_GT(open, 8);
}

TEST_F(TownDisplay, TheNextRestaurantTellsWhichKeysItWaitsFor) {
    // Twelve levels of the first restaurant and nine of the second, with one star each, make the
    // 21 keys of "21/24".
    Win(21002009, 1);
    Profile<BuildingProfile>()->DebugUnlock(Restaurants::Second);
    Come();
    Handle<NewModuleUnlockWindow> window =
        Open<NewModuleUnlockWindow>({.Id = 3, .NewModuleType = NewModuleType::Restaurant});
    Pass(1);
    Save("Unlock");
    Handle<UIComponent> row = window->Content()->Need<UIComponent>("Root/UnlockKey");
    EXPECT_EQ(row->Page("Status"), "Lock");
    EXPECT_EQ(row->Need("ProgressBar/title")->Text(), "21/24");

    std::vector<int> shown;
    // Stands in for the camera: it notes the restaurant and reports the arrival at once, so that
    // the window can go on to the level without a journey.
    Messages().RegisterMessage(MessageKey::MainTown_MoveCameraToTarget, *Display,
                               [&shown](int restaurant, const Callback& arrived) {
                                   shown.push_back(restaurant);
                                   arrived();
                               });
    TapTwice(row->Need("BtnGo"));
    Pass(2);
    // One entry although the button was touched twice, so the second touch did not send the camera
    // again.
    EXPECT_EQ(shown, std::vector{Restaurants::Second});
    EXPECT_FALSE(Windows().FindUIView<NewModuleUnlockWindow>());
    ASSERT_TRUE(Windows().FindUIView<LevelSelectWindow>());
    // The first level not yet won, right after 21002009.
    EXPECT_EQ(PersistentObjectLocator::Get<LevelInfo>().LevelId(), 21002010);
}

TEST_F(TownDisplay, TheNextRestaurantAlsoWaitsForTheLevelsBeforeIt) {
    // Nine of the first restaurant's twelve levels are won, hence "9/12" below, and the button
    // leads to the tenth.
    Win(21001009);
    Come();
    Handle<NewModuleUnlockWindow> window =
        Open<NewModuleUnlockWindow>({.Id = 2, .NewModuleType = NewModuleType::Restaurant});
    Pass(1);
    Save("UnlockByLevel");
    Handle<UIComponent> row = window->Content()->Need<UIComponent>("Root/UnlockLevel");
    EXPECT_EQ(row->Page("Status"), "Lock");
    EXPECT_EQ(row->Need("ProgressBar/title")->Text(), "9/12");
    TapTwice(row->Need("BtnGo"));
    Pass(2);
    ASSERT_TRUE(Windows().FindUIView<LevelSelectWindow>());
    EXPECT_EQ(PersistentObjectLocator::Get<LevelInfo>().LevelId(), 21001010);
}

TEST_F(TownDisplay, TheNextCityCountsAllLevelsOfTheTownBefore) {
    // The same 21 levels as in the key test, now with three stars each. The row still says 21,
    // since it counts levels and not stars.
    Win(21002009, 3);
    Come();
    Handle<NewModuleUnlockWindow> window =
        Open<NewModuleUnlockWindow>({.Id = NextCity, .NewModuleType = NewModuleType::City});
    Handle<UIComponent> row = window->Content()->Need<UIComponent>("Root/UnlockLevel");
    EXPECT_EQ(row->Page("Status"), "Lock");
    EXPECT_EQ(row->Need("ProgressBar/title")->Text(), "21/60");
}

TEST_F(TownDisplay, AfterItsLastKitchenTheCityLeadsToTheNextOneForEnoughKeys) {
    // Every level of the city is won and restaurants 2 to 5 are open, so there is no kitchen left
    // here for the level button to lead to.
    Win(Config<LevelConfig>().GetMaxLevelIdByCityId(Cities::First), 3);
    for (int region = 2; region <= 5; ++region) Profile<BuildingProfile>()->DebugUnlock(Restaurants::Numbered(region));
    int keys = Profile<RestaurantProfile>()->QueryKeyCountByCityId(Cities::First);
    // One key more than the player has, so the button opens the window that tells what is missing.
    // Further down the price is exactly what he has, and the button unlocks the city itself.
    OfferNextCity(keys + 1);
    Come();
    Save("TownDone");
    EXPECT_TRUE(Part("CompBottomRight/BtnLevel")->Need("ImageMap")->IsShown());
    TouchIn("MainMapWindow", "CompBottomRight/BtnLevel");  // an achievement may be praised first
    Pass(1);
    auto window = Windows().FindUIView<NewModuleUnlockWindow>();
    ASSERT_TRUE(window);
    Tap(window->Content()->Need("Root/UnlockKey/BtnGo"));
    Pass(1);
    EXPECT_TRUE(Windows().FindUIView<LevelScoreWindow>()) << "where keys are left";

    OfferNextCity(keys);
    Come();
    // The new city brings its own coin. The balance must equal InitialGold exactly, so the second
    // touch may not pay it out again.
    int coin = Config<CityConfig>().GetCoinIdByCityId(NextCity);
    TapTwice(Part("CompBottomRight/BtnLevel"));
    EXPECT_EQ(Profile<CityProfile>()->GetCityEntityById(NextCity)->State, CityState::Unlock);
    EXPECT_EQ(Profile<CurrencyProfile>()->GetCurrencyNumById(coin),
              Config<CityConfig>().QueryById(NextCity)->InitialGold);
}

TEST_F(TownDisplay, RewardsThatAreWonInTheTownFlyToItsOwnBars) {
    Come();
    // Read before the message, so that the check holds whatever the player starts with.
    int64_t gems = Profile<CurrencyProfile>()->GetCurrencyNumById(CurrencyConfig::Gem);
    // The test keeps a hold on the data it sends along and reads from it afterwards which currency
    // bar the window was given.
    auto shown = std::make_shared<CommonRewardWindowData>();
    Messages().DispatchMessage(MessageKey::MainMapWindow_ShowReward, std::vector<Reward>{{CurrencyConfig::Gem, 5}},
                               shown, "Test");
    Pass(1);
    EXPECT_TRUE(Windows().FindUIView<CommonRewardWindow>());
    EXPECT_EQ(shown->CurrencyHud, Part<CommonCurrencyHudComponent>("CompTopRight/CompCurrencyHud"));
    EXPECT_EQ(Profile<CurrencyProfile>()->GetCurrencyNumById(CurrencyConfig::Gem), gems + 5);
}

TEST_F(TownDisplay, ANewKeyFliesToTheRestaurantThatWaitsForItOrToTheMap) {
    int landed = 0;
    // One whole flight: the new key is taken off the count as soon as it starts, touches are off a
    // second later, and they are back when the task is done. The 200 frames keep a flight that
    // never ends from hanging the test.
    auto fly = [&] {
        Profile<RestaurantProfile>()->SetNewKeyCount(1);
        Task<> flight = RestaurantKeyFlyItem::Fly();
        EXPECT_EQ(Profile<RestaurantProfile>()->GetNewKeyCount(), 0);
        Pass(1);
        EXPECT_FALSE(UITouchController::IsEnabled());
        for (int i = 0; i < 200 && !flight.IsDone(); ++i) Frame::Step(Step);
        EXPECT_TRUE(flight.IsDone());
        EXPECT_TRUE(UITouchController::IsEnabled());
    };
    // The first restaurant's twelve levels are won while the second is still closed, so a
    // restaurant is waiting for the key.
    Win(21001012, 1);
    Come();
    Messages().RegisterMessage(MessageKey::MainTown_RestaurantKeyFlyEnd, *Display, [&landed] { ++landed; });
    fly();
    EXPECT_EQ(landed, 1);

    // With these opened as well, the next key has no restaurant to go to and flies to the map.
    for (int restaurant = 35002; restaurant <= 35005; ++restaurant) {
        Profile<BuildingProfile>()->FindOrCreateFileById(restaurant);
        Profile<BuildingProfile>()->Unlock(restaurant);
    }
    Come();
    fly();
    EXPECT_EQ(landed, 1);
    // With no window left the flight must still come to its end and give the touches back.
    Windows().DestroyAllWindows();
    fly();
}

}  // namespace
}  // namespace Game
