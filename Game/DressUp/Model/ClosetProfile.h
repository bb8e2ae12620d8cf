// Everything wearable that the player owns, in the order in which it came, and what she has not looked at yet. Clothes,
// looks, colours and pets' clothes stand in one list; their first two digits tell them apart. An outfit's id is never
// owned, but it can be new.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/PersistentScriptableObject.h"

namespace Game {

struct ClothingEntry;
struct CustomizationColorEntry;
struct SkinEntry;

class ClosetProfile : public PersistentScriptableObject {
public:
    using SkinsByGroup = std::map<int, std::vector<const SkinEntry*>>;

    std::vector<int> OwnedClothes;
    std::vector<int> NewClothes;  // not looked at yet
    bool HaveNewCustomizationSkin = false;

    bool HasItem(int id) const;
    // A face or body item that is owned already becomes new again; of anything else that is owned nothing changes.
    void AddItem(int id, bool addNotDisplayed, bool saveToCache);
    void AddItem(int sourceId, const std::vector<int>& collectionIds, bool addNotDisplayed);  // an outfit
    void AddNotDisplayedItem(int id);
    void RemoveNotDisplayedItem(int id);  // she has seen it; with it its pieces, or the outfits that it is part of
    void CheckedCustomization() { HaveNewCustomizationSkin = false; }

    SkinsByGroup ClothingDictionaryByGroup() const;
    SkinsByGroup CustomizationDictionaryByGroup() const;
    SkinsByGroup PetClothingDictionaryByGroup(int petId) const;

    std::vector<const CustomizationColorEntry*> GetAllCustomizationColorEntryByCategory(
        const std::string& category) const;
    // The owned colours that an item offers.
    std::vector<const CustomizationColorEntry*> GetCustomizationColorBySkinId(int skinId) const;
    // 0: nothing of that category is owned.
    template <class Row>
    int QueryFirstOwnedSkinId(const std::string& category) const {
        for (const Row* row : OwnedRows<Row>())
            if (row->Category == category) return row->Id;
        return 0;
    }
    const ClothingEntry* QueryFirstChefOutfitClothing() const;

    void FixErrorData() override;  // what everybody has from the start, and a piece that came to an outfit later
    void DebugAddAllAvailablelothing();

private:
    // What is owned of one table, in the order in which it came.
    template <class Row>
    std::vector<const Row*> OwnedRows() const {
        std::vector<const Row*> rows;
        const GameConfig& tables = PersistentObjectLocator::Get<GameConfig>();
        for (int id : OwnedClothes)
            if (const Row* row = tables.QueryById<Row>(id)) rows.push_back(row);
        return rows;
    }
    bool FixAutumnErrorData();

    CLASS(ClosetProfile, PersistentScriptableObject, OwnedClothes, NewClothes, HaveNewCustomizationSkin)
};

}  // namespace Game
