/*
 * Keeps the list of owned ids and the list of those still to be looked at, and answers questions
 * about them by looking the ids up in the configuration tables. Adding goes through AddItem, which
 * skips what is owned, marks what is new and reports new clothing as a deed. The repairs in
 * FixErrorData write to the lists directly, so that they report nothing and save once at the end.
 */
#include "Game/DressUp/Model/ClosetProfile.h"

#include <algorithm>

#include "Engine/Core/Log.h"
#include "Game/Common/Message/Deed.h"
#include "Game/DressUp/Model/CustomizationColorConfig.h"
#include "Game/DressUp/Model/SkinConfig.h"

namespace Game {

REGISTER_CLASS(ClosetProfile);

static bool Has(const std::vector<int>& ids, int id) {
    return std::ranges::find(ids, id) != ids.end();
}

bool ClosetProfile::HasItem(int id) const {
    return Has(OwnedClothes, id);
}

void ClosetProfile::AddItem(int id, bool addNotDisplayed, bool saveToCache) {
    if (HasItem(id)) {
        if (addNotDisplayed && Config<CustomizationConfig>().QueryById(id)) AddNotDisplayedItem(id);
        return;
    }
    OwnedClothes.push_back(id);
    // This saves by itself when the id wasn't marked yet, so saveToCache = false holds back the
    // saving only for items that aren't marked as new.
    if (addNotDisplayed) AddNotDisplayedItem(id);
    if (saveToCache) SaveToCache();
    if (Config<ClothingConfig>().CheckIsClothing(id)) Did(Deed::GotClothing, {.Which = id});
}

// The pieces become owned, while sourceId is only marked as new. Without pieces nothing happens,
// not even the mark.
void ClosetProfile::AddItem(int sourceId, const std::vector<int>& collectionIds, bool addNotDisplayed) {
    if (collectionIds.empty()) return;
    for (int id : collectionIds) AddItem(id, addNotDisplayed, false);
    if (addNotDisplayed) AddNotDisplayedItem(sourceId);
    SaveToCache();
}

void ClosetProfile::AddNotDisplayedItem(int id) {
    // An id that is still marked returns before HaveNewCustomizationSkin is touched, so the flag
    // isn't raised again for it.
    if (Has(NewClothes, id)) return;
    NewClothes.push_back(id);
    if (Config<CustomizationConfig>().QueryById(id)) HaveNewCustomizationSkin = true;
    SaveToCache();
}

// Take an outfit 1 with the pieces 2 and 3. Looking at 1 clears all three; looking at 2 clears 2
// and 1 but leaves 3 as new. An id that isn't clothing clears only itself.
void ClosetProfile::RemoveNotDisplayedItem(int id) {
    std::vector<int> seen{id};
    if (const ClothingEntry* clothing = Config<ClothingConfig>().QueryById(id)) {
        seen.insert(seen.end(), clothing->Collection.begin(), clothing->Collection.end());
        if (!clothing->IsOutfit())
            for (const ClothingEntry& outfit : Config<ClothingConfig>().AllEntries())
                if (Has(outfit.Collection, id)) seen.push_back(outfit.Id);
    }
    if (std::erase_if(NewClothes, [&](int each) { return Has(seen, each); })) SaveToCache();
}

// Groups come out in ascending order of their number, and the rows in each keep the order in which
// they were obtained.
template <class Row>
static ClosetProfile::SkinsByGroup Grouped(const std::vector<const Row*>& rows) {
    ClosetProfile::SkinsByGroup groups;
    for (const Row* row : rows) groups[row->Group].push_back(row);
    return groups;
}
ClosetProfile::SkinsByGroup ClosetProfile::ClothingDictionaryByGroup() const {
    return Grouped(OwnedRows<ClothingEntry>());
}
ClosetProfile::SkinsByGroup ClosetProfile::CustomizationDictionaryByGroup() const {
    return Grouped(OwnedRows<CustomizationEntry>());
}
ClosetProfile::SkinsByGroup ClosetProfile::PetClothingDictionaryByGroup(int petId) const {
    auto rows = OwnedRows<PetClothingEntry>();
    std::erase_if(rows, [&](const PetClothingEntry* row) { return row->PetId != petId; });
    return Grouped(rows);
}

std::vector<const CustomizationColorEntry*> ClosetProfile::GetAllCustomizationColorEntryByCategory(
    const std::string& category) const {
    auto colors = OwnedRows<CustomizationColorEntry>();
    std::erase_if(colors, [&](const CustomizationColorEntry* color) { return color->Category != category; });
    return colors;
}

std::vector<const CustomizationColorEntry*> ClosetProfile::GetCustomizationColorBySkinId(int skinId) const {
    const CustomizationEntry* item = Config<CustomizationConfig>().QueryById(skinId);
    if (!item) {
        Log::Error("There is no face or body item " + std::to_string(skinId));
        return {};
    }
    auto colors = GetAllCustomizationColorEntryByCategory(item->Category);
    std::erase_if(colors, [&](const CustomizationColorEntry* color) { return !color->IsFor(*item); });
    return colors;
}

// The order of OwnedClothes decides, not that of the ids below: if a piece of 13010105 came before
// one of 13010104, the result is 13010105. With no such piece owned it is the first of the three
// that the table has, and null if it has none.
const ClothingEntry* ClosetProfile::QueryFirstChefOutfitClothing() const {
    std::vector<const ClothingEntry*> outfits;
    for (int id : {13010104, 13010105, 13010106})
        if (const ClothingEntry* outfit = Config<ClothingConfig>().QueryById(id)) outfits.push_back(outfit);
    for (int id : OwnedClothes)
        for (const ClothingEntry* outfit : outfits)
            if (Has(outfit->Collection, id)) return outfit;
    return outfits.empty() ? nullptr : outfits.front();
}

void ClosetProfile::FixErrorData() {
    const size_t before = OwnedClothes.size();
    for (const CustomizationEntry& row : Config<CustomizationConfig>().AllEntries())
        if (row.InitializeOwn() && !HasItem(row.Id)) OwnedClothes.push_back(row.Id);
    for (const CustomizationColorEntry& row : Config<CustomizationColorConfig>().AllEntries())
        if (row.Flag != -1 && row.InitializeOwn && !HasItem(row.Id)) OwnedClothes.push_back(row.Id);
    // The autumn repair has to stand first: behind the comparison it would be skipped whenever a
    // row above had been added.
    if (FixAutumnErrorData() || OwnedClothes.size() != before) SaveToCache();
}

// Whoever had the whole outfit when a piece was added to it gets the piece.
bool ClosetProfile::FixAutumnErrorData() {
    constexpr int Outfit = 13010326, LatePiece = 13080647;
    const ClothingEntry* outfit = Config<ClothingConfig>().QueryById(Outfit);
    // Owning the piece already ends it here, so the repair can run again and again without adding
    // it twice.
    if (!outfit || HasItem(LatePiece)) return false;
    for (int piece : outfit->Collection)
        if (piece != LatePiece && !HasItem(piece)) return false;
    OwnedClothes.push_back(LatePiece);
    if (!Has(NewClothes, LatePiece)) NewClothes.push_back(LatePiece);
    return true;
}

// A single garment without a source is logged but still added, while one without art is left out.
// A piece of an outfit is refused for either reason, though its own row may still add it. Outfits
// themselves never become owned.
void ClosetProfile::DebugAddAllAvailablelothing() {
    auto refuse = [](const SkinEntry& row, const char* reason) {
        Log::Error("Clothing " + std::to_string(row.Id) + " " + reason);
    };
    for (const ClothingEntry& row : Config<ClothingConfig>().AllEntries()) {
        if (row.Flag == -1) continue;
        if (!row.IsOutfit()) {
            if (row.Skin == 0) {
                refuse(row, "has no art");
                continue;
            }
            if (row.ObtainSource == SkinEntry::SkinObtainSource::None) refuse(row, "can't be obtained anywhere");
            AddItem(row.Id, false, false);
            continue;
        }
        for (int id : row.Collection) {
            const DataEntry* piece = PersistentObjectLocator::Get<GameConfig>().QueryById(id);
            // Null for a piece that isn't a SkinEntry; such a piece only has to exist in the
            // tables.
            const auto* skin = dynamic_cast<const SkinEntry*>(piece);
            if (!piece || (skin && (skin->Flag == -1 || skin->Skin == 0 ||
                                    skin->ObtainSource == SkinEntry::SkinObtainSource::None)))
                refuse(row, ("has a piece that can't be worn: " + std::to_string(id)).c_str());
            else
                AddItem(id, false, false);
        }
    }
    SaveToCache();
}

}  // namespace Game
