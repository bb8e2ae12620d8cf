// From a won Mountain Town on to Desert Town, by touches alone.
#include <gtest/gtest.h>

#include "Engine/Toolkit/UIObject.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/HotUpdate/HotUpdaterConfigHelper.h"
#include "Game/MainHud/MainMapWindow.h"
#include "Game/MainTown/BuildingProfile.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/LevelSelect/LevelSelectWindow.h"
#include "Game/WorldMap/CityConfig.h"
#include "Game/WorldMap/CityProfile.h"
#include "Tests/Game/GameWindows.h"
#include "Tests/Game/WorldMap/FetchTown.h"

namespace Game {
namespace {

// Wins levels by writing them into the profiles, then goes through the real town scene and its
// windows to see where the level button leads. The single test does this twice: one level short of
// what Desert asks, where the button must offer the last level, and with enough levels, where it
// must travel to Desert. The content of both towns is fetched beforehand, so no download gets in
// between. CloseWindows has to come before GoOn, as the button sits on the main map window.
class DesertRoad : public testing::Test, protected GameWindows {
protected:
    static constexpr int Mountain = 34003, Desert = 34004, Flatbread = 35012;

    // All towns before that one, and so many of its levels.
    void WinUpTo(int city, int levels) {
        Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
        // The count goes down only for playable levels of the city itself, because the earlier
        // conditions cut the rest off. With levels at 2 its first two levels pass at 2 and 1, and
        // the third stops at 0.
        for (const LevelEntry& level : Config<LevelConfig>().AllEntries())
            if (level.Flag != -1 && (level.CityId < city || (level.CityId == city && levels-- > 0)))
                progress->UpdatePassedLevel(level.Id, 1, 100, 0);
        for (const CityEntry& entry : Config<CityConfig>().AllEntries()) {
            // The city itself is opened too, and its restaurants are unlocked by region: region 12
            // is building 35012.
            if (entry.Id > city) continue;
            Profile<CityProfile>()->OpenCity(entry.Id);
            for (int region : entry.Restaurant) Profile<BuildingProfile>()->DebugUnlock(35000 + region);
        }
        progress->SetCurCityId(city);
    }
    // WinUpTo takes this number of keys as a number of levels, each passed with one star.
    static int Needed() { return Config<CityConfig>().GetUnLockKey(Desert); }
    void ComeTo(const char* town) {
        for (int i = 0; i < 900 && !SceneObject::FindActive(town); ++i) Frame::Step(Step);
        ASSERT_TRUE(SceneObject::FindActive(town));
    }
    // Also those that follow: stories, presents, praise.
    void CloseWindows() {
        // Calm counts the looks in a row at which nothing but the main map was on top. Any other
        // window sets it back to 0 and is sent away, so the loop ends after five quiet looks half
        // a second apart, or after 120 looks in all.
        for (int i = 0, calm = 0; i < 120 && calm < 5; ++i) {
            Handle<UIWindowView> top = Windows().GetTopWindow();
            calm = !top || top.As<MainMapWindow>() ? calm + 1 : 0;
            if (calm == 0) PressBack();
            Pass(0.5);
        }
    }
    void GoOn() {
        Tap(Windows().FindUIView<MainMapWindow>()->Content()->Need("CompBottomRight/BtnLevel"));
        Pass(1.5);
    }
};

TEST_F(DesertRoad, OpensWithTheLastLevelAndLeadsToItsFirstKitchen) {
    Phone.NetworkNow = NetworkKind::Local;
    AssetPackage::Default().Start(HotUpdaterConfigHelper::PackageSettings()).Detach();
    Pass(0.2);
    FetchTown(Mountain);
    FetchTown(Desert);

    // One level is left to win, so the button must open the level selection and Desert must stay
    // locked.
    WinUpTo(Mountain, Needed() - 1);
    Scene::Load("MainTown", false);
    ComeTo("Town_34003");
    Pass(4);
    CloseWindows();
    GoOn();
    EXPECT_TRUE(Windows().FindUIView<LevelSelectWindow>()) << "the last level, with the last key";
    EXPECT_EQ(Profile<CityProfile>()->GetCityStateById(Desert), CityState::Lock);
    CloseWindows();

    // The same levels are passed again along with the missing one, and now the same button has to
    // lead out of the town.
    WinUpTo(Mountain, Needed());
    GoOn();
    ComeTo("Town_34004");
    // Arriving is not enough: the first restaurant is unlocked some time later, and windows on the
    // way may hold it up.
    for (int i = 0; i < 900 && !Profile<BuildingProfile>()->QueryIsUnlockById(Flatbread); ++i) {
        if (i % 15 == 0) PressBack();  // whatever else pops up
        Frame::Step(Step);
    }
    EXPECT_TRUE(Profile<BuildingProfile>()->QueryIsUnlockById(Flatbread));
    Pass(3);
    CloseWindows();
    GoOn();
    Save("DesertArrived");
    EXPECT_EQ(Profile<RestaurantProfile>()->GetNextLevelId(false), 21012001);
    EXPECT_TRUE(Windows().FindUIView<LevelSelectWindow>());
}

}  // namespace
}  // namespace Game
