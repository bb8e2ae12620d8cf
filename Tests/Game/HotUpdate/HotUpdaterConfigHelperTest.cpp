/*
 * Checks which asset labels a city, the start of the game and the town ask for, and at which
 * address the content is looked up. The labels come from tables: a city lists regions, a region
 * leads to a restaurant's id, and the id ends up in the label. The fixture therefore puts small
 * tables into the GameConfig before a test asks for keys, and the tests change only the player's
 * progress, the phone and the settings.
 */
#include "Game/HotUpdate/HotUpdaterConfigHelper.h"

#include <gmock/gmock.h>

#include "Game/Activity/AmusementPark/Model/AmusementParkConfig.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/WorldMap/CityConfig.h"
#include "Game/WorldMap/CityProfile.h"
#include "Tests/Game/SaveWorld.h"

namespace Game {
namespace {

using namespace HotUpdaterConfigHelper;
using testing::ElementsAre;

// Two cities, and a park with a restaurant of the first one.
class AssetKeys : public SaveWorld {
protected:
    AssetKeys() {
        Start();
        CityEntry first, second;
        first.Id = 34001;
        // No restaurant has region 99, which leads to the "Label_Restaurant_-1" expected below.
        first.Restaurant = {1, 2, 99};
        second.Id = 34002;
        second.Restaurant = {26, 3};
        Fill<CityConfig>({first, second});
        std::vector<RestaurantDataEntry> restaurants;
        for (int region : {1, 2, 3, 26}) {
            restaurants.emplace_back().Id = 35000 + region;
            restaurants.back().Region = region;
        }
        Fill<RestaurantConfig>(restaurants);
        AmusementParkEntry park;
        park.Id = 48001;
        park.Restaurants = {35001};
        Fill<AmusementParkConfig>({park});
    }
    // The setting outlives the fixture, so it is cleared for the tests that follow.
    ~AssetKeys() override { Settings::Set("ContentServer", ""); }
    template <class T>
    void Fill(std::vector<typename T::Entry> rows) {
        auto table = std::make_shared<T>();
        table->SetEntries(std::move(rows));
        PersistentObjectLocator::Get<GameConfig>().SetTable(table);
    }
};

TEST_F(AssetKeys, ACityNeedsItsRestaurantsOrOnlyTheFirst) {
    EXPECT_THAT(GetCityAssetKeys(34001),
                ElementsAre("Label_City_34001", "Label_Home_34001", "Label_Restaurant_35001", "Label_Restaurant_35002",
                            "Label_Restaurant_-1", "Label_Extend", "Label_Restaurant_35001"));
    // Region 26 is left out of the full list, though the short one below takes it as the city's
    // first. The list ends with 35001, which this city doesn't have but the park does.
    EXPECT_THAT(GetCityAssetKeys(34002), ElementsAre("Label_City_34002", "Label_Home_34002", "Label_Restaurant_35003",
                                                     "Label_Restaurant_35001"));
    EXPECT_THAT(GetCityAssetKeys(34002, false),
                ElementsAre("Label_City_34002", "Label_Home_34002", "Label_Restaurant_35026"));
    // A city without a row in the table still gets its own two labels.
    EXPECT_THAT(GetCityAssetKeys(34009, false), ElementsAre("Label_City_34009", "Label_Home_34009"));
}

TEST_F(AssetKeys, AnAdvancedPlayerNeedsAllHisCities) {
    Profile<CityProfile>()->GetCityEntityById(34001);
    Profile<CityProfile>()->GetCityEntityById(34002)->State = CityState::WaitUnlock;
    // One below the level where the start begins to ask for the cities; at 21001030 the second
    // city counts as well, although it still waits to be unlocked.
    Profile<RestaurantProfile>()->LevelId = 21001029;
    EXPECT_THAT(GetGameStartAllAssetKey(), ElementsAre("Local"));
    Profile<RestaurantProfile>()->LevelId = 21001030;
    std::vector<std::string> all{"Local"};
    // Labels that occur twice stay in the list, in the order of the cities.
    for (int city : {34001, 34002})
        for (const std::string& key : GetCityAssetKeys(city)) all.push_back(key);
    EXPECT_EQ(GetGameStartAllAssetKey(), all);
    EXPECT_THAT(GetTownAssetKeys(),
                ElementsAre("Local", "Label_City_34001", "Label_Home_34001", "Label_Restaurant_35001"))
        << "what the next city lacks keeps nobody out";
}

TEST_F(AssetKeys, AServerHasAFolderForEachVersionAndThisComputerHasOne) {
    Phone.Version = "1.2.0";
    Phone.ContentFolder = "/games/100% food/Content";
    // The percent sign becomes %25 and the space %20, while the slashes stay; the folder is the
    // neighbour of Content.
    EXPECT_EQ(GetRemotePath(), "file:///games/100%25%20food/ContentServer");
    Settings::Set("ContentServer", "https://content.example");
    EXPECT_EQ(GetRemotePath(), "https://content.example/Android/Production/1.2.0/");
    EXPECT_EQ(GetDebugPath(), "https://content.example/Android/Development/1.2.0/");
    // A file address is used as it stands, without folders for platform, stage or version.
    Settings::Set("ContentServer", "file:///srv/food");
    EXPECT_EQ(GetRemotePath(), "file:///srv/food");
}

}  // namespace
}  // namespace Game
