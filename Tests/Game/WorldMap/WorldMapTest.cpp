// The cities: which are open, what opens the next one, and the map on which the player travels.
#include <gtest/gtest.h>

#include <thread>

#include "Engine/Toolkit/UIController.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/GoToManager.h"
#include "Game/HotUpdate/AssetUpdateHelper.h"
#include "Game/HotUpdate/HotUpdaterConfigHelper.h"
#include "Game/MainHud/MainMapWindow.h"
#include "Game/MainTown/BuildingProfile.h"
#include "Game/MainTown/RestaurantDoors.h"
#include "Game/MainTown/Road.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/LevelScore/LevelScoreWindow.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Game/WorldMap/CityBuilding.h"
#include "Game/WorldMap/CityConfig.h"
#include "Game/WorldMap/CityProfile.h"
#include "Game/WorldMap/WorldMapWindow.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

// Follows a city from Lock over WaitUnlock to Unlock, and the player from one city to the next.
// Progress is written straight into the profiles; the tests then ask the profiles, the city list
// of the map window or the active scene what came of it. Trips to Meadow go through the real
// download of its content, so those tests switch the network on and start the asset package first.
// The waiting loops all have a limit, so that a trip that never ends becomes a failed check.
class Cities : public testing::Test, protected GameWindows {
protected:
    static constexpr int Harbour = 34001, Meadow = 34002, Island = 34005, Farm = 35006;

    // Only Harbour's levels are won, and those with Flag -1 are left out as not playable.
    static void WinAllLevels(int stars) {
        for (const LevelEntry& level : Config<LevelConfig>().AllEntries())
            if (level.CityId == Harbour && level.Flag != -1)
                Profile<RestaurantProfile>()->UpdatePassedLevel(level.Id, stars, 100, 0);
    }
    static Handle<CityProfile> Progress() { return Profile<CityProfile>(); }
    // Each city has its own coin, so the balance has to be looked up through the city's table row.
    static int64_t MeadowCoins() {
        return Profile<CurrencyProfile>()->GetCurrencyNumById(Config<CityConfig>().GetCoinIdByCityId(Meadow));
    }
    void OpenMap() {
        // Windows of an earlier visit are removed first, so that the map window found afterwards
        // belongs to this one.
        Windows().DestroyAllWindows();
        Scene::Load("WorldMap", false);
        Pass(6);
    }
    void TapCity(int id) {
        // Cities on the map are objects of the scene, not of the window: Meadow is City_34002. The
        // map must be loaded, as the object found is used at once.
        RunningGame::Tap(*SceneObject::FindActive("City_" + std::to_string(id)));
        Pass(1);
    }
    // Its town waits on the content server: one tap fetches it and leads there.
    void TravelToMeadow() {
        Phone.NetworkNow = NetworkKind::Local;
        AssetPackage::Default().Start(HotUpdaterConfigHelper::PackageSettings()).Detach();
        Pass(0.2);
        std::vector<std::string> needed = HotUpdaterConfigHelper::GetCityAssetKeys(Meadow, false);
        // Without this the trip would prove nothing about fetching, since the content could
        // already be there.
        ASSERT_TRUE(AssetUpdateHelper::Instance().IsAssetLack(needed));
        TapCity(Meadow);
        const bool isThere = Scene::Active().Name() == "MainTown";
        // One second after the tap the player may still be on the map or already in the town, but
        // not in the town while its content is lacking.
        EXPECT_FALSE(isThere && AssetUpdateHelper::Instance().IsAssetLack(needed)) << "a town without houses";
        for (int i = 0; i < 1000 && AssetUpdateHelper::Instance().IsAssetLack(needed); ++i) {
            Frame::Step(Step);
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
        }
        ExpectTown();
    }
    static void ExpectTown() {
        // Loading a scene takes several frames, so the name is looked at after each one, up to
        // 600.
        for (int i = 0; i < 600 && Scene::Active().Name() != "MainTown"; ++i) Frame::Step(Step);
        EXPECT_EQ(Scene::Active().Name(), "MainTown");
    }
    // The index is the place in the list, not the id: 0 is Harbour, 1 is Meadow and 4 is Island.
    // The state is read from the page that the item shows, so this checks what the player sees.
    std::string StateInList(int index) {
        Handle<UIObject> list = Windows().FindUIView<WorldMapWindow>()->Content()->Need("CompCities/GListCities");
        return list.As<UIList>()->ItemAt(index).As<UIComponent>()->Page("LockType");
    }
};

TEST_F(Cities, TheNextOneWaitsForAllLevelsAndTheirKeys) {
    Progress()->TryPreUnlockNextCity();  // before any level
    EXPECT_EQ(Progress()->GetCityStateById(Harbour), CityState::Unlock);
    EXPECT_EQ(Progress()->GetCityStateById(Meadow), CityState::Lock);
    // Passing the last level alone, even with three stars, must not be taken for having passed
    // them all.
    Profile<RestaurantProfile>()->UpdatePassedLevel(Config<LevelConfig>().GetMaxLevelIdByCityId(Harbour), 3, 100, 0);
    Progress()->TryPreUnlockNextCity();
    EXPECT_EQ(Progress()->GetCityStateById(Meadow), CityState::Lock) << "the levels before it still hold keys";
    // One star on each level is enough. The city then waits to be unlocked, which does not yet
    // count as open, so the highest unlocked one is still Harbour.
    WinAllLevels(1);
    Progress()->TryPreUnlockNextCity();
    EXPECT_EQ(Progress()->GetCityStateById(Meadow), CityState::WaitUnlock);
    EXPECT_EQ(Progress()->GetMaxUnlockedCityId(), Harbour);
}

TEST_F(Cities, AnOpenedCityGivesItsFirstCoinsOnce) {
    int64_t before = MeadowCoins();
    // The second call must find the city open and give no more coins; the difference below would
    // otherwise be twice the initial gold.
    for (int times = 0; times < 2; ++times) Progress()->OpenCity(Meadow);
    EXPECT_EQ(MeadowCoins() - before, Config<CityConfig>().GetCityInitialGold(Meadow));
    Progress()->ChangeToWaitUnlockStatus(Meadow);
    EXPECT_EQ(Progress()->GetCityStateById(Meadow), CityState::Unlock) << "it never closes again";
}

TEST_F(Cities, TheirTableIsAChain) {
    const auto& cities = Config<CityConfig>();
    EXPECT_EQ(cities.GetPrevCityId(Meadow), Harbour);
    EXPECT_EQ(cities.GetPrevCityId(Harbour), -1);
    EXPECT_EQ(cities.GetFirstRestaurantId(Harbour), 35001);
    // Despite the name, true means that the id is a city of the table: Harbour and Island give
    // true, the unknown id 1 gives false.
    EXPECT_TRUE(cities.IsInvaildCityId(Harbour));
    EXPECT_TRUE(cities.IsInvaildCityId(Island));
    // The two ends of the chain answer differently: no next city is 0, while no previous one is
    // -1.
    EXPECT_EQ(cities.GetNextCityId(Island), 0) << "nothing may announce another one";
    EXPECT_FALSE(cities.IsInvaildCityId(1));
    EXPECT_TRUE(cities.GetPassedCities().empty());
    EXPECT_EQ(cities.GetFirstRestaurantId(1), -1);
}

TEST_F(Cities, TheMapOpensWhatWasEarnedAndTravelsThere) {
    OpenMap();
    // Harbour shows CurCity and Island shows Lock, and the two are compared as one joined text.
    EXPECT_EQ(StateInList(0) + StateInList(4), "CurCityLock");
    TapCity(Meadow);
    EXPECT_EQ(Scene::Active().Name(), "WorldMap");
    // The tap on a locked city may have brought up a window, so it is closed until the map is on
    // top again, with four tries at most.
    for (int i = 0; i < 4 && !Windows().GetTopWindow().As<WorldMapWindow>(); ++i) PressBack(), Pass(0.5);

    WinAllLevels(3);
    // The test does not unlock anything itself here; opening the map with all levels won has to do
    // it, and must give the touches back afterwards.
    OpenMap();
    EXPECT_EQ(Progress()->GetCityStateById(Meadow), CityState::Unlock);
    EXPECT_EQ(StateInList(1), "Unlock");
    EXPECT_TRUE(UITouchController::IsEnabled());

    TravelToMeadow();
    Pass(3);
    EXPECT_TRUE(SceneObject::FindActive("Town_34002"));
}

TEST_F(Cities, OneTapLeadsOnToATownThatIsStillOnTheServer) {
    WinAllLevels(3);
    Scene::Load("MainTown", false);
    ExpectTown();
    Phone.NetworkNow = NetworkKind::Local;
    AssetPackage::Default().Start(HotUpdaterConfigHelper::PackageSettings()).Detach();
    Pass(0.2);
    // The task runs on while the loop steps frames. It has to fetch the content, change the city
    // and build the town, so the loop waits for the town itself and not just for the files.
    Road::GoOn().Detach();
    for (int i = 0; i < 1500 && !SceneObject::FindActive("Town_34002"); ++i) {
        Frame::Step(Step);
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
    EXPECT_TRUE(SceneObject::FindActive("Town_34002"));
}

TEST_F(Cities, TheSecondOneHasARestaurantToCookIn) {
    if (!RestaurantDoors::HasKitchen(Farm)) GTEST_SKIP() << "its kitchen is still to be built";
    WinAllLevels(3);
    OpenMap();
    TravelToMeadow();
    // The restaurant is unlocked after the arrival, without the player paying or tapping anything
    // for it.
    for (int i = 0; i < 900 && !Profile<BuildingProfile>()->QueryIsUnlockById(Farm); ++i) {
        if (i % 15 == 0) PressBack();  // whatever else pops up
        Frame::Step(Step);
    }
    EXPECT_TRUE(Profile<BuildingProfile>()->QueryIsUnlockById(Farm)) << "it asks for nothing";
    // With every Harbour level won, the next one is the first to be played in Meadow, and the
    // kitchen has to be running exactly that level.
    Enter(Profile<RestaurantProfile>()->GetNextLevelId(false));
    ASSERT_TRUE(Level() && Level()->IsRunning());
    EXPECT_EQ(Level()->LevelInfo()->LevelId(), 21006001);
}

TEST_F(Cities, AtTheEndOfTheRoadThereIsSomethingToDoAndNobodyFallsOff) {
    // Takes a city out of the table by setting its Flag to -1, or puts it back with 0. The entries
    // are copied, changed and set as a whole, so the table can rebuild whatever it derives from
    // them.
    auto close = [&](int cityId, bool isClosed) {
        std::vector<CityEntry> cities = Config<CityConfig>().AllEntries();
        for (CityEntry& city : cities)
            if (city.Id == cityId) city.Flag = isClosed ? -1 : 0;
        Config<CityConfig>().SetEntries(cities);
    };
    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
    for (const LevelEntry& level : Config<LevelConfig>().AllEntries())
        if (level.Flag != -1) progress->UpdatePassedLevel(level.Id, 3, 100, 0);
    // Winning every level there is must not log an error, not even in cities that are not open
    // yet.
    for (const std::string& error : Log.Texts(LogLevel::Error)) ADD_FAILURE() << error;

    // Ends up as the highest id among the normal cities still in the table. Island has just been
    // closed, so it is skipped.
    int last = Harbour;
    close(Island, true);
    for (const CityEntry& city : Config<CityConfig>().AllEntries()) {
        if (city.Flag == -1 || city.CityType != CityType::Normal) continue;
        last = std::max(last, city.Id);
        Progress()->OpenCity(city.Id);
        for (int region : city.Restaurant) Profile<BuildingProfile>()->DebugUnlock(35000 + region);
    }
    // Makes a save that stands in a closed city. FixErrorData has to bring the player back to the
    // last open city and lock Island again, or there would be no town to load.
    Progress()->Unlock(Island);  // as an older version did
    progress->SetCurCityId(Island);
    progress->FixErrorData();
    EXPECT_EQ(progress->CurCityId(), last);
    EXPECT_EQ(Progress()->GetMaxUnlockedCityId(), last);
    EXPECT_EQ(Progress()->GetCityStateById(Island), CityState::Lock);

    progress->SetCurCityId(Harbour);  // whose content is here
    // Every level is won, so from Harbour no level is next and the road can only go on to Meadow.
    EXPECT_EQ(Road::NextLevel(), nullptr);
    EXPECT_EQ(Road::NextCity()->Id, Meadow);
    const auto& levels = Config<LevelConfig>();
    EXPECT_EQ(Road::LastRestaurant(Harbour), levels.GetRegionById(levels.GetMaxLevelIdByCityId(Harbour)));
    // With Meadow closed there is neither a next level nor a next city, and the way to the current
    // level must then end at the score window.
    close(Meadow, true);  // so the harbour is the end
    GameWindows::Open<MainMapWindow>();
    GoToManager::OpenCurMaxLevel();
    Pass(1.5);
    Save("EndOfTheRoad");
    EXPECT_TRUE(Windows().FindUIView<LevelScoreWindow>());
    // Both cities are put back, because the changes went into the one table that Config hands out.
    close(Meadow, false);
    close(Island, false);
}

TEST_F(Cities, TheWayBackLeadsIntoTheTown) {
    OpenMap();
    PressBack();
    ExpectTown();
}

}  // namespace
}  // namespace Game
