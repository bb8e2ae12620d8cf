// The tags by which the game asks for groups of content, and what a city or the player's progress needs of them. A tag
// is compared letter by letter; one that no content has is never missing.
#pragma once

#include <string>
#include <vector>

#include "Engine/Assets/AssetPackage.h"
#include "Game/Common/Resource/AssetLabels.h"
#include "Game/Engine.h"
#include "Game/Restaurant/Model/Places.h"

namespace Game::HotUpdaterConfigHelper {

inline constexpr const char* AllAssetLabel = "default";  // watched by a download window that was given no tags
inline constexpr const char* CityLabel = "Label_City_";  // the id follows, as with the next two
inline constexpr const char* HomeLabel = "Label_Home_";
inline constexpr const char* RestaurantLabel = "Label_Restaurant_";
inline constexpr const char* NecessaryAssetKey = AssetLabels::Necessary;
inline constexpr const char* HomeAssetAddLabel = "Label_Home_34001_Add";
inline constexpr const char* ExtendLabel = AssetLabels::Extend;
inline constexpr const char* PetExtendLabel = "Label_PetExtend";
inline constexpr const char* GuildLabel = "Label_Guild";

inline constexpr int AddAssetsStartLevel = Levels::Numbered(1, 30);  // who has passed it needs all his cities
inline constexpr int DownloadingMaxNum = 10;                         // files at the same time
inline constexpr int TimeOut = 20;                                   // seconds
inline constexpr int FailedTryAgain = 1;

// With all its restaurants, or only with the first one. A tag may stand there twice.
std::vector<std::string> GetCityAssetKeys(int cityId, bool allAsset = true);
std::vector<std::string> GetCurProgressAllAssetKey();
std::vector<std::string> GetGameStartAllAssetKey();
std::vector<std::string> GetTownAssetKeys();  // only what it takes to come to the town where the player left

// Where the content comes from, by the setting "ContentServer": a server keeps a folder for each version of the game; a
// folder of this computer, "ContentServer" beside the content unless set otherwise, is used as it is.
std::string GetRemotePath();
std::string GetReleasePath();
std::string GetDebugPath();
AssetPackage::Settings PackageSettings();

}  // namespace Game::HotUpdaterConfigHelper
