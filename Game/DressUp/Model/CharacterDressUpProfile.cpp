/*
 * Keeps the worn and the staged items of clothes and of looks in two profiles built alike.
 * UpdateItems replaces both lists, saves them and then uploads that part of the look; the queries
 * search one list from the front.
 */
#include "Game/DressUp/Model/CharacterDressUpProfile.h"

#include <algorithm>

#include "Game/DressUp/Model/LookUpload.h"

namespace Game {

REGISTER_CLASS(CharacterDressUpProfile);
REGISTER_CLASS(CharacterCustomizationProfile);

// The result points into the vector, so it is good only until that list changes, for example
// through UpdateItems. Copy what has to last longer.
template <class Item, class Fits>
static const Item* First(const std::vector<Item>& items, Fits fits) {
    auto found = std::ranges::find_if(items, fits);
    return found == items.end() ? nullptr : &*found;
}
static auto Is(int id) {
    return [id](const auto& item) { return item.Id == id; };
}
// Holds the category by reference: use the result within the call that owns the string, and never
// store it.
static auto IsOf(const std::string& category) {
    return [&category](const auto& item) { return item.QueryCategory() == category; };
}

void CharacterDressUpProfile::UpdateItems(std::vector<ClothingItem> inUseItems, std::vector<ClothingItem> stagedItems) {
    InUseItems = std::move(inUseItems);
    StagedItems = std::move(stagedItems);
    SaveToCache();
    UploadLook({Look::Clothing});
}
const ClothingItem* CharacterDressUpProfile::QueryUseItemById(int id) const {
    return First(InUseItems, Is(id));
}
const ClothingItem* CharacterDressUpProfile::QueryStagedItemById(int id) const {
    return First(StagedItems, Is(id));
}
const ClothingItem* CharacterDressUpProfile::QueryUseItemByCategory(const std::string& category) const {
    return First(InUseItems, IsOf(category));
}

// The lists are taken as a whole, not merged: an item missing from both arguments is gone from the
// profile.
void CharacterCustomizationProfile::UpdateItems(std::vector<CustomizationItem> inUseItems,
                                                std::vector<CustomizationItem> stagedItems) {
    InUseItems = std::move(inUseItems);
    StagedItems = std::move(stagedItems);
    SaveToCache();
    UploadLook({Look::Customization});
}
const CustomizationItem* CharacterCustomizationProfile::QueryUseItemById(int id) const {
    return First(InUseItems, Is(id));
}
const CustomizationItem* CharacterCustomizationProfile::QueryUseItemByCategory(const std::string& category) const {
    return First(InUseItems, IsOf(category));
}
const CustomizationItem* CharacterCustomizationProfile::QueryStagedItemByCategory(const std::string& category) const {
    return First(StagedItems, IsOf(category));
}

}  // namespace Game
