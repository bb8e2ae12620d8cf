/*
 * Loads icon packages and remembers their names; a check that finds more than four of them
 * releases the album's icons and begins to count anew.
 */
#include "Game/Common/Album/AlbumIconHelp.h"

#include <set>
#include <string>

#include "Game/Common/IconLoad/IconLoadHelper.h"

namespace Game::AlbumIconHelp {

static constexpr size_t KeptPackages = 4;
static constexpr float ReleaseDelay = 0.2f;
static std::set<std::string> g_loaded;

Task<> LoadPackage(std::vector<int> ids) {
    // Noted before the wait, so a check that runs meanwhile counts them already.
    for (std::string& name : IconLoadHelper::QueryPackageNames(ids)) g_loaded.insert(std::move(name));
    co_await IconLoadHelper::LoadPackage(ids);
}

void CheckReleasePackage() {
    if (g_loaded.size() <= KeptPackages) return;
    g_loaded.clear();
    IconLoadHelper::ReleasePackage(IconLoadHelper::AlbumIconPath, {}, true, ReleaseDelay).Detach();
}

void ClearLoadedPackageName() {
    g_loaded.clear();
}

}  // namespace Game::AlbumIconHelp
