#include "Game/DressUp/Model/SkinConfig.h"

#include <algorithm>
#include <cmath>

#include "Engine/Core/Random.h"
#include "Engine/Data/Colors.h"
#include "Game/Common/DataConfiguration/TableCheck.h"
#include "Game/Common/IconLoad/IconLoadHelper.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/DressUp/Model/ClosetProfile.h"
#include "Game/DressUp/Model/CustomizationColorConfig.h"
#include "Game/DressUp/Model/WornItems.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

REGISTER_CLASS(ClothingConfig);
REGISTER_CLASS(CustomizationConfig);
REGISTER_CLASS(PetClothingConfig);
REGISTER_CLASS(ClothingCategoryConfig);
REGISTER_CLASS(CustomizationCategoryConfig);
REGISTER_CLASS(DressUpGroupShowConfig);

namespace {

bool Contains(const auto& list, const auto& value) {
    return std::ranges::find(list, value) != std::ranges::end(list);
}

template <class Row>
const Row* FindRow(int id) {
    return PersistentObjectLocator::Get<GameConfig>().QueryById<Row>(id);
}

// The rows of a table that fit, in their order.
template <class Row, class Fits>
std::vector<const Row*> Where(const std::vector<Row>& rows, Fits fits) {
    std::vector<const Row*> found;
    for (const Row& row : rows)
        if (fits(row)) found.push_back(&row);
    return found;
}

bool OwnsAll(const std::vector<int>& ids) {
    return std::ranges::all_of(ids, [](int id) { return Profile<ClosetProfile>()->HasItem(id); });
}

}  // namespace

std::string SkinEntry::TargetSkin() const {
    return Category + "/" + Category + "_" + std::to_string(Skin);
}
std::string SkinEntry::RarityIconUrl() const {
    return "ui://CommonResUIPackage/icon_Rarity_" + std::to_string(Rarity);
}
const ClothingEntry* SkinEntry::AsClothingEntry() const {
    return dynamic_cast<const ClothingEntry*>(this);
}
const CustomizationEntry* SkinEntry::AsCustomizationEntry() const {
    return dynamic_cast<const CustomizationEntry*>(this);
}
const PetClothingEntry* SkinEntry::AsPetClothingEntry() const {
    return dynamic_cast<const PetClothingEntry*>(this);
}

void SkinEntry::OnRewarded(int, const Json&) const {
    Profile<ClosetProfile>()->AddItem(Id, true, true);
}
void SkinEntry::OnRewardedAndNotAddDisplayed() const {
    Profile<ClosetProfile>()->AddItem(Id, false, true);
}
std::string SkinEntry::IconUrl() const {
    return IconLoadHelper::QueryUrl(Id);
}
std::string SkinEntry::BackgroundIconUrl() const {
    return "ui://DressUpCommonResPackage/item_bg_" + std::to_string(Rarity);
}
bool SkinEntry::CheckIsOwned() const {
    return Profile<ClosetProfile>()->HasItem(Id);
}

std::string SkinEntry::HexOf(Color color) {
    std::string text = ColorText(color.WithAlpha(1)).substr(1);
    std::ranges::transform(text, text.begin(), [](unsigned char c) { return static_cast<char>(std::toupper(c)); });
    return text;
}
bool SkinEntry::QueryColorBySlotIndex(int slotIndex, Color bodyColor, std::string& slotColorString) const {
    auto slot = std::ranges::find_if(
        TargetSlots, [&](const TargetSlot& each) { return each.Index == slotIndex || each.Index == -1; });
    if (slot == TargetSlots.end()) return false;
    slotColorString = slot->Color == TargetSlot::BodyColor ? HexOf(bodyColor) : slot->Color;
    return true;
}

bool ClothingEntry::IsBlankDefaultClothing() const {
    return Contains(BlankDefaultClothing, Id);
}
std::string ClothingEntry::BackgroundIconUrl() const {
    return SkinEntry::BackgroundIconUrl() + (IsOutfit() && Rarity == 3 ? "_outfit" : "");
}
void ClothingEntry::OnRewarded(int amount, const Json& param) const {
    if (!IsOutfit()) return SkinEntry::OnRewarded(amount, param);
    Profile<ClosetProfile>()->AddItem(Id, Collection, true);
}
void ClothingEntry::OnRewardedAndNotAddDisplayed() const {
    if (!IsOutfit()) return SkinEntry::OnRewardedAndNotAddDisplayed();
    Profile<ClosetProfile>()->AddItem(Id, Collection, false);
}
bool ClothingEntry::CheckIsOwned() const {
    return IsOutfit() ? OwnsAll(Collection) : SkinEntry::CheckIsOwned();
}

int ClothingEntry::QueryPrice() const {
    if (!IsOutfit()) return Price;
    // A gem is worth fifteen coins.
    constexpr float Rate = 15;
    const bool isForGems = Config<CurrencyConfig>().GetCurrencyType(CurrencyId) == CurrencyType::Gem;
    int sum = 0;
    for (int id : Collection) {
        const auto* piece = FindRow<SkinEntry>(id);
        if (!piece || piece->CheckIsOwned()) continue;
        auto price = static_cast<float>(piece->Price);
        if (piece->CurrencyId == CurrencyId)
            sum += piece->Price;
        else
            sum += static_cast<int>(std::ceil(isForGems ? price / Rate : price * Rate));
    }
    return std::min(sum, Price);
}

float ClothingEntry::QueryAttributeValueByStyle(int style) const {
    if (style == 0) return 0;
    float value = 0;
    if (IsOutfit()) {
        for (int id : Collection)
            if (const ClothingEntry* piece = Config<ClothingConfig>().QueryById(id))
                value += piece->QueryAttributeValueByStyle(style);
    } else if (style > 0 && static_cast<size_t>(style) <= AttributeValues.size()) {
        value = static_cast<float>(AttributeValues[static_cast<size_t>(style) - 1]);
    }
    // A little something that is the item's own, so that two looks are hardly ever equal.
    return value != 0 ? value : static_cast<float>(Random(static_cast<uint64_t>(Id)).Range(100, 900)) * 0.001f;
}

SkinStyle ClothingEntry::MainStyle() const {
    if (!IsOutfit()) {
        if (AttributeValues.empty()) return SkinStyle::None;
        return static_cast<SkinStyle>(std::ranges::max_element(AttributeValues) - AttributeValues.begin() + 1);
    }
    for (const char* category : OutfitStyleIdentifyParts) {
        for (int id : Collection) {
            const ClothingEntry* piece = Config<ClothingConfig>().QueryById(id);
            if (!piece || piece->Category != category) continue;
            if (SkinStyle style = piece->MainStyle(); style != SkinStyle::None) return style;
            break;
        }
    }
    return SkinStyle::None;
}

std::vector<std::string> ClothingEntry::ExclusiveCategories() const {
    const auto& categories = Config<ClothingCategoryConfig>();
    std::vector<std::string> exclusive = categories.QueryExclusiveCategoriesByCategory(Category);
    for (const ClothingCategoryEntry* other : categories.QueryEntriesByExclusiveCategory(Category))
        if (!Contains(exclusive, other->Name)) exclusive.push_back(other->Name);
    for (const std::string& extra : ExtraExclusiveCategories)
        if (!Contains(exclusive, extra)) exclusive.push_back(extra);
    return exclusive;
}

std::vector<TargetSlot> CustomizationEntry::QueryUseBodyColorSlots() const {
    std::vector<TargetSlot> slots;
    for (const TargetSlot& slot : TargetSlots)
        if (slot.Color == TargetSlot::BodyColor) slots.push_back(slot);
    return slots;
}

bool PetClothingEntry::CheckIsOwned() const {
    return Collection.empty() ? SkinEntry::CheckIsOwned() : OwnsAll(Collection);
}

std::vector<std::string> ClothingConfig::QueryAllCategories(bool containOutfit) const {
    std::vector<std::string> categories;
    for (const ClothingEntry& row : Entries)
        if (!Contains(categories, row.Category) && (containOutfit || row.Category != "outfit"))
            categories.push_back(row.Category);
    return categories;
}
std::vector<const ClothingEntry*> ClothingConfig::QueryClothingByGroup(int group) const {
    return Where(Entries, [&](const ClothingEntry& row) { return row.Flag != -1 && row.Group == group; });
}
std::vector<const ClothingEntry*> ClothingConfig::QueryContainsSkinIdOutfitEntries(int skinId) const {
    return Where(Entries, [&](const ClothingEntry& row) { return row.Flag != -1 && Contains(row.Collection, skinId); });
}
std::vector<const ClothingEntry*> ClothingConfig::QueryAllSaleSingleClothingEntries() const {
    return Where(Entries,
                 [](const ClothingEntry& row) { return row.Flag != -1 && !row.IsOutfit() && row.IsSaleObtain(); });
}
std::vector<const ClothingEntry*> ClothingConfig::QueryUnlockSaleSingleClothingEntries() const {
    std::vector<const ClothingEntry*> rows = QueryAllSaleSingleClothingEntries();
    std::erase_if(rows, [level = Profile<RestaurantProfile>()->LevelId](const ClothingEntry* row) {
        return row->UnlockLvAtShop > level;
    });
    return rows;
}
std::vector<int> ClothingConfig::QueryIncludedOutfitIdsBySingleIds(const std::vector<int>& singleIds) const {
    std::vector<int> ids;
    for (const ClothingEntry& row : Entries)
        if (row.IsOutfit() && std::ranges::all_of(row.Collection, [&](int id) { return Contains(singleIds, id); }))
            ids.push_back(row.Id);
    return ids;
}
int ClothingConfig::GetRarityById(int id) const {
    const ClothingEntry* row = QueryById(id);
    return row ? row->Rarity : 0;
}

std::map<int, std::vector<const CustomizationEntry*>> CustomizationConfig::DictionaryByGroup() const {
    std::map<int, std::vector<const CustomizationEntry*>> groups;
    for (const CustomizationEntry& row : Entries) groups[row.Group].push_back(&row);
    return groups;
}

std::map<int, std::vector<const SkinEntry*>> PetClothingConfig::DictionaryByGroup(int petId) const {
    std::map<int, std::vector<const SkinEntry*>> groups;
    for (const PetClothingEntry& row : Entries)
        if (row.PetId == petId) groups[row.Group].push_back(&row);
    return groups;
}
bool PetClothingConfig::IsOwnedAllClothing() const {
    return std::ranges::all_of(Entries,
                               [](const PetClothingEntry& row) { return row.Flag == -1 || row.CheckIsOwned(); });
}

const ClothingCategoryEntry* ClothingCategoryConfig::QueryByName(const std::string& name) const {
    auto found = std::ranges::find(Entries, name, &ClothingCategoryEntry::Name);
    return found == Entries.end() ? nullptr : &*found;
}
std::vector<std::string> ClothingCategoryConfig::QueryExclusiveCategoriesByCategory(const std::string& category) const {
    const ClothingCategoryEntry* row = QueryByName(category);
    return row ? row->ExclusiveCategories : std::vector<std::string>();
}
std::vector<const ClothingCategoryEntry*> ClothingCategoryConfig::QueryEntriesByExclusiveCategory(
    const std::string& category) const {
    return Where(Entries,
                 [&](const ClothingCategoryEntry& row) { return Contains(row.ExclusiveCategories, category); });
}
std::vector<int> ClothingCategoryConfig::QueryDefaultClothingIds() const {
    std::vector<int> ids;
    for (const ClothingCategoryEntry& row : Entries)
        if (row.IsMust()) ids.push_back(row.DefaultItemId);
    return ids;
}

const CustomizationCategoryEntry* CustomizationCategoryConfig::QueryByName(const std::string& category) const {
    auto found = std::ranges::find(Entries, category, &CustomizationCategoryEntry::Category);
    return found == Entries.end() ? nullptr : &*found;
}
int CustomizationCategoryConfig::QueryDefaultSkinIdByCategory(const std::string& category) const {
    const CustomizationCategoryEntry* row = QueryByName(category);
    const int usual = row ? row->DefaultItemId : -1;
    auto closet = Profile<ClosetProfile>();
    if (closet->HasItem(usual)) return usual;
    const int owned = closet->QueryFirstOwnedSkinId<CustomizationEntry>(category);
    return owned >= 1 ? owned : usual;
}

const ClothingEntry* ClothingItem::QueryEntry() const {
    return Config<ClothingConfig>().QueryById(Id);
}
const CustomizationEntry* CustomizationItem::QueryEntry() const {
    return Config<CustomizationConfig>().QueryById(Id);
}
const PetClothingEntry* PetClothingItem::QueryEntry() const {
    return Config<PetClothingConfig>().QueryById(Id);
}
template <class Item>
static std::string CategoryOf(const Item& item) {
    const SkinEntry* row = item.QueryEntry();
    return row ? row->Category : "";
}
std::string ClothingItem::QueryCategory() const {
    return CategoryOf(*this);
}
std::string CustomizationItem::QueryCategory() const {
    return CategoryOf(*this);
}
std::string PetClothingItem::QueryCategory() const {
    return CategoryOf(*this);
}

static void CheckRow(TableCheck& check, const SkinEntry& row) {
    check.At(row);
    check.That(!row.Category.empty(), "needs a category");
    check.That(row.Rarity >= 0 && row.Rarity <= 3, "has a rarity from 0 to 3");
    if (row.Price > 0) check.NeedsItem("CurrencyId", row.CurrencyId);
    for (const TargetSlot& slot : row.TargetSlots)
        check.That(slot.Color.empty() || slot.Color == TargetSlot::BodyColor || ReadColor("#" + slot.Color),
                   "has a colour that is neither BodyColor nor six hexadecimal digits: " + slot.Color);
}
void ClothingConfig::Check(TableCheck& check) const {
    check.IdsBeginWith("13");
    for (const ClothingEntry& row : Entries) {
        CheckRow(check, row);
        for (int piece : row.Collection) check.NeedsItem("Collection", piece);
        check.That(row.IsOutfit() == (row.Category == "outfit"), "is an outfit by its category or by its pieces only");
    }
}
void CustomizationConfig::Check(TableCheck& check) const {
    check.IdsBeginWith("14");
    for (const CustomizationEntry& row : Entries) {
        CheckRow(check, row);
        if (row.Additional > 0) check.Needs<CustomizationConfig>("Additional", row.Additional);
        // What the first customization offers must be hers already, or the next save would take it off.
        check.That(!row.FirstCustomDisplay || row.InitializeOwn() || row.Category == "hair",
                   "is offered at the beginning, so it must be owned from the start");
    }
}
void PetClothingConfig::Check(TableCheck& check) const {
    check.IdsBeginWith("16");
    for (const PetClothingEntry& row : Entries) {
        CheckRow(check, row);
        check.Needs<PetClothingConfig>("Collection", row.Collection);
    }
}
void ClothingCategoryConfig::Check(TableCheck& check) const {
    for (const ClothingCategoryEntry& row : Entries) {
        check.At(row);
        if (row.IsMust()) check.Needs<ClothingConfig>("DefaultItemId", row.DefaultItemId);
    }
}
void CustomizationCategoryConfig::Check(TableCheck& check) const {
    for (const CustomizationCategoryEntry& row : Entries) {
        check.At(row);
        if (row.DefaultItemId > 0) check.Needs<CustomizationConfig>("DefaultItemId", row.DefaultItemId);
    }
}

}  // namespace Game
