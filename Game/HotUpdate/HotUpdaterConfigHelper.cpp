/*
 * Turns a city or the player's progress into the tags whose content is needed, and settles which
 * address that content comes from. City, home and restaurant tags are a prefix with an id behind
 * it, and the lists for a progress are built from those of single cities. Nothing is kept between
 * calls: settings, configs and profiles are read anew, so a list holds only for the progress at
 * the time of the call.
 */
#include "Game/HotUpdate/HotUpdaterConfigHelper.h"

#include <filesystem>

#include "Engine/Core/Log.h"
#include "Engine/Data/Digest.h"
#include "Engine/Data/Format.h"
#include "Engine/Platform/Device.h"
#include "Game/Activity/AmusementPark/Model/AmusementParkConfig.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/Settings.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Restaurant/Model/Places.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/WorldMap/CityConfig.h"
#include "Game/WorldMap/CityProfile.h"

namespace Game {
namespace {

std::string FolderAddress(const std::filesystem::path& folder) {
    std::string address = "file://";
    for (char c : folder.string())
        address +=
            std::string_view(" %?#").find(c) == std::string_view::npos ? std::string(1, c) : "%" + ToHex({&c, 1});
    return address;
}

// The stage and the game's version count only for a setting that starts with "http". Any other
// setting is returned as it is, so release and debug then share one place.
std::string PathOnServer(const char* stage) {
    std::string server = Settings::Get("ContentServer", Settings::Get("LocalContentServer"));
    if (server.empty())
        return FolderAddress(std::filesystem::path(Device::Current().ContentFolder).parent_path() / "ContentServer");
    if (!server.starts_with("http")) return server;
    return server + "/Android/" + stage + "/" + Device::Current().Version + "/";
}

std::string RestaurantTag(int restaurantId) {
    return HotUpdaterConfigHelper::RestaurantLabel + std::to_string(restaurantId);
}

void Append(std::vector<std::string>& tags, const std::vector<std::string>& more) {
    tags.insert(tags.end(), more.begin(), more.end());
}

}  // namespace

std::vector<std::string> HotUpdaterConfigHelper::GetCityAssetKeys(int cityId, bool allAsset) {
    std::vector<std::string> tags{CityLabel + std::to_string(cityId), HomeLabel + std::to_string(cityId)};
    // Despite its name the call yields region ids; each must still be turned into a restaurant id
    // before it makes a tag.
    const std::vector<int> regions = Config<CityConfig>().GetRestaurantById(cityId);
    const auto& restaurants = Config<RestaurantConfig>();
    if (!allAsset) {
        if (!regions.empty()) tags.push_back(RestaurantTag(restaurants.GetIdByRegionId(regions.front())));
        return tags;
    }
    // Restaurants above UnlockedRestaurant are left out here, while the short list above takes the
    // first one unchecked.
    for (int region : regions) {
        int restaurant = restaurants.GetIdByRegionId(region);
        if (restaurant <= SharedConsts::UnlockedRestaurant) tags.push_back(RestaurantTag(restaurant));
    }
    if (cityId == Cities::First) tags.push_back(ExtendLabel);
    // Added for whichever city is asked about, so a player with two unlocked cities gets these
    // tags twice.
    Append(tags, Config<AmusementParkConfig>().GetRestaurantsLabel());
    return tags;
}

std::vector<std::string> HotUpdaterConfigHelper::GetCurProgressAllAssetKey() {
    std::vector<std::string> tags{NecessaryAssetKey};
    int level = Profile<RestaurantProfile>()->LevelId;
    Log::Info(Format("maxPassLevelId : {0}   AddAssetsStartLevel : {1}", level, AddAssetsStartLevel));
    // The level that equals AddAssetsStartLevel already counts as reached; below it the necessary
    // content is enough, whatever cities are unlocked.
    if (level < AddAssetsStartLevel) return tags;
    for (int city : Profile<CityProfile>()->GetUnlockCitiesId()) Append(tags, GetCityAssetKeys(city));
    return tags;
}
std::vector<std::string> HotUpdaterConfigHelper::GetGameStartAllAssetKey() {
    return GetCurProgressAllAssetKey();
}

std::vector<std::string> HotUpdaterConfigHelper::GetTownAssetKeys() {
    std::vector<std::string> tags{NecessaryAssetKey};
    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
    if (progress->LevelId >= AddAssetsStartLevel) Append(tags, GetCityAssetKeys(progress->CurCityId(), false));
    return tags;
}

std::string HotUpdaterConfigHelper::GetRemotePath() {
    return GetReleasePath();
}
std::string HotUpdaterConfigHelper::GetReleasePath() {
    return PathOnServer("Production");
}
std::string HotUpdaterConfigHelper::GetDebugPath() {
    return PathOnServer("Development");
}

AssetPackage::Settings HotUpdaterConfigHelper::PackageSettings() {
    return {.ServerAddress = GetRemotePath(),
            .NeededTag = NecessaryAssetKey,
            .PublisherKey = Device::Current().ReadContent("Publisher.key").value_or("")};
}

}  // namespace Game
