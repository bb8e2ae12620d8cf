#include "Game/DressUp/Model/PetDressUpProfile.h"

#include <algorithm>

#include "Game/Common/Persistence/GameSave.h"
#include "Game/DressUp/Model/ClosetProfile.h"
#include "Game/DressUp/Model/LookUpload.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/UserData/PlayerProfile.h"

namespace Game {

REGISTER_CLASS(PetDressUpProfile);

using Items = std::vector<PetClothingItem>;

static Items ItemsOf(const Items& items, int petId) {
    Items own;
    std::ranges::copy_if(items, std::back_inserter(own), [&](const auto& item) { return item.PetId == petId; });
    return own;
}

void PetDressUpProfile::UpdateItems(int petId, const Items& inUseItems, const Items& stagedItems) {
    auto replace = [&](Items& items, const Items& own) {
        std::erase_if(items, [&](const auto& item) { return item.PetId == petId; });
        items.insert(items.end(), own.begin(), own.end());
    };
    replace(InUseItems, inUseItems);
    replace(StagedItems, stagedItems);
    SaveToCache();
    if (petId == Profile<PlayerProfile>()->HomePetId) UploadLook({Look::Pet});
}

Items PetDressUpProfile::QueryUseItemsByPetId(int petId) {
    RevisePetClothing();
    return ItemsOf(InUseItems, petId);
}
Items PetDressUpProfile::QueryStagedItemsByPetId(int petId) const {
    return ItemsOf(StagedItems, petId);
}

void PetDressUpProfile::RevisePetClothing() {
    constexpr int Present = 16020029;  // to every player, for the pet that it belongs to
    const PetClothingEntry* row = Config<PetClothingConfig>().QueryById(Present);
    if (!row) return;
    auto closet = Profile<ClosetProfile>();
    if (!closet->HasItem(Present)) closet->AddItem(Present, false, true);
    if (std::ranges::count(InUseItems, Present, &PetClothingItem::Id) ||
        std::ranges::count(StagedItems, Present, &PetClothingItem::Id))
        return;
    const bool isTaken = std::ranges::any_of(InUseItems, [&](const PetClothingItem& item) {
        return item.PetId == row->PetId && std::ranges::count(row->ExtraExclusiveCategories, item.QueryCategory());
    });
    (isTaken ? StagedItems : InUseItems).push_back({row->Id, row->PetId});
    SaveToCache();
}

}  // namespace Game
