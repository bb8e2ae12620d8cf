// The icons of large collections (the wardrobe, albums, the guild's emojis) lie in many packages, which come and go with
// the screens that show them. Icons of other items are always there, and loading them costs nothing.
//
//     co_await IconLoadHelper::LoadPackage(shownRewards);
//     loader->SetUrl(IconLoadHelper::QueryUrl(skinId));
#pragma once

#include <string>
#include <vector>

#include "Engine/Core/Task.h"
#include "Game/Engine.h"

namespace Game {

struct ItemEntry;
struct RangedReward;
struct Reward;

namespace IconLoadHelper {

inline constexpr const char* DressUpIconPath = "UI/DressUpIcon/";
inline constexpr const char* AlbumIconPath = "UI/Album/";
inline constexpr const char* GuildIconPath = "UI/Extend/Guild/";

std::string QueryPackageName(int itemId);  // these two are empty for an icon that lies in no such package
std::string QueryUrl(int itemId);
std::vector<std::string> QueryPackageNames(const std::vector<int>& itemIds);  // each one once
std::string GetPackagePath(const std::string& packageName);                   // its folder; empty when always loaded

// Ready as soon as just these can be shown; a package's others follow when somebody shows them.
Task<> LoadPackage(int itemId);
Task<> LoadPackage(const std::vector<int>& itemIds);  // side by side; ends with the last one
Task<> LoadPackage(const std::vector<Reward>& rewards);
Task<> LoadPackage(const std::vector<RangedReward>& rewards);
Task<> LoadPackage(const std::vector<const ItemEntry*>& items);

// Gives back all packages of a folder but those with the icons that are still needed, and then the memory, unless told
// otherwise, after the delay in seconds.
Task<> ReleasePackage(std::string assetPrefix, std::vector<int> notReleaseIds = {}, bool isGC = true,
                      float delayGCTime = 0);

}  // namespace IconLoadHelper
}  // namespace Game
