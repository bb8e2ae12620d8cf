/*
 * Maps item ids to the packages that hold their icons, and loads or releases those packages.
 * QueryPackageName is the base: addresses, folders and the lists of what to keep are all worked
 * out from the name it finds. An empty string stands for "no such package" throughout, and
 * LoadPackage then ends without loading.
 */
#include "Game/Common/IconLoad/IconLoadHelper.h"

#include <algorithm>

#include "Engine/Toolkit/UIPackage.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Prop/ItemEntry.h"
#include "Game/Common/Prop/Reward.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/DressUp/Model/CustomizationColorConfig.h"
#include "Game/DressUp/Model/IconLoadPathConfig.h"

namespace Game {

std::string IconLoadHelper::QueryPackageName(int itemId) {
    const GameConfig& tables = PersistentObjectLocator::Get<GameConfig>();
    const auto* packages = tables.Get<IconLoadPathConfig>();
    if (!packages) return "";
    std::string name = packages->QueryPackageName(itemId);
    if (!name.empty()) return name;
    // Colours may share an icon.
    const auto* color = tables.QueryById<CustomizationColorEntry>(itemId);
    // Reached when the id itself has no package. A colour is tried once more under its icon's id;
    // anything else gives an empty name.
    return color ? packages->QueryPackageName(color->QueryIconId()) : "";
}

static std::string IconName(int itemId) {
    return "icon_" + std::to_string(itemId);
}

std::string IconLoadHelper::QueryUrl(int itemId) {
    std::string package = QueryPackageName(itemId);
    return package.empty() ? "" : "ui://" + package + "/" + IconName(itemId);
}

// Keeps the order of first appearance: ids in Album1, in no package, in Album2 and in Album1 again
// give Album1, Album2.
std::vector<std::string> IconLoadHelper::QueryPackageNames(const std::vector<int>& itemIds) {
    std::vector<std::string> names;
    for (int id : itemIds)
        if (std::string name = QueryPackageName(id); !name.empty() && std::ranges::find(names, name) == names.end())
            names.push_back(std::move(name));
    return names;
}

std::string IconLoadHelper::GetPackagePath(const std::string& packageName) {
    if (packageName.starts_with("DressUp_")) return DressUpIconPath;
    if (packageName.starts_with("Album")) return AlbumIconPath;
    if (packageName.starts_with("Guild_")) return GuildIconPath;
    return "";
}

Task<> IconLoadHelper::LoadPackage(int itemId) {
    // The folder is derived from the package, so a missing package leaves it empty too and one
    // test covers both.
    std::string package = QueryPackageName(itemId), folder = GetPackagePath(package);
    if (folder.empty()) co_return;
    const auto* color = PersistentObjectLocator::Get<GameConfig>().QueryById<CustomizationColorEntry>(itemId);
    co_await UIPackage::AddItem(std::move(folder), std::move(package),
                                IconName(color ? color->QueryIconId() : itemId));
}

Task<> IconLoadHelper::LoadPackage(const std::vector<int>& itemIds) {
    std::vector<Task<>> loads;
    // Every load is made before the first is awaited; awaiting in this loop would hold each back
    // until the one before had ended.
    for (int id : itemIds) loads.push_back(LoadPackage(id));
    for (const Task<>& load : loads) co_await load;
}

template <class List, class IdOf>
static Task<> LoadFor(const List& list, IdOf idOf) {
    std::vector<int> ids;
    for (const auto& each : list) ids.push_back(idOf(each));
    return IconLoadHelper::LoadPackage(ids);
}
Task<> IconLoadHelper::LoadPackage(const std::vector<Reward>& rewards) {
    return LoadFor(rewards, [](const Reward& reward) { return reward.Id; });
}
Task<> IconLoadHelper::LoadPackage(const std::vector<RangedReward>& rewards) {
    return LoadFor(rewards, [](const Reward& reward) { return reward.Id; });
}
Task<> IconLoadHelper::LoadPackage(const std::vector<const ItemEntry*>& items) {
    return LoadFor(items, [](const ItemEntry* item) { return item->Id; });
}

// Whole packages are kept, so one needed icon saves the others beside it. With no ids nothing is
// exempt. Memory is collected just when the release reports true and isGC is set.
Task<> IconLoadHelper::ReleasePackage(std::string assetPrefix, std::vector<int> notReleaseIds, bool isGC,
                                      float delayGCTime) {
    AssetsManager& assets = AssetsManager::Instance();
    if (assets.ReleaseByPrefixName(assetPrefix, QueryPackageNames(notReleaseIds)) && isGC)
        co_await assets.ForceUnloadUnusedAssets(delayGCTime);
}

}  // namespace Game
