/*
 * Keeps the list of clothes that no longer count as new. Ids go in through Add, which keeps them
 * single; AddCheckedClothes also carries the mark between an outfit and its pieces, and then
 * saves.
 */
#include "Game/DressUp/Shop/ClothingShopProfile.h"

#include <algorithm>

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/UncountedProfile.h"
#include "Game/DressUp/Model/SkinConfig.h"

namespace Game {

REGISTER_CLASS(ClothingShopProfile);
REGISTER(UncountedProfile{ClothingShopProfile::SimpleName});

bool ClothingShopProfile::CheckSkinHasBeenChecked(int id) const {
    return std::ranges::find(CheckedClothes, id) != CheckedClothes.end();
}

void ClothingShopProfile::Add(int id) {
    if (!CheckSkinHasBeenChecked(id)) CheckedClothes.push_back(id);
}

void ClothingShopProfile::AddCheckedClothes(int id, bool isContainCollection, bool isSave) {
    Add(id);
    const ClothingEntry* clothing = Config<ClothingConfig>().QueryById(id);
    if (clothing && clothing->IsOutfit()) {
        if (isContainCollection)
            for (int piece : clothing->Collection) Add(piece);
    } else {
        // A piece without a row in the tables counts as seen, or its outfit could never be
        // completed.
        auto isSeen = [this](int piece) {
            return CheckSkinHasBeenChecked(piece) ||
                   !PersistentObjectLocator::Get<GameConfig>().QueryById<SkinEntry>(piece);
        };
        // If an outfit has pieces 1, 2 and 3, and 1 and 2 are seen, then adding 3 adds the outfit
        // too.
        for (const ClothingEntry* outfit : Config<ClothingConfig>().QueryContainsSkinIdOutfitEntries(id))
            if (std::ranges::all_of(outfit->Collection, isSeen)) Add(outfit->Id);
    }
    if (isSave) SaveToCache();
}

void ClothingShopProfile::AddCheckedClothes(const std::vector<int>& ids, bool isContainCollection) {
    if (ids.empty()) return;
    // Saving is put off for each id and done once after the loop.
    for (int id : ids) AddCheckedClothes(id, isContainCollection, false);
    SaveToCache();
}

}  // namespace Game
