#include "Game/DressUp/Wardrobe/DressUpListController.h"

#include <algorithm>

#include "Engine/Core/Random.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/DressUp/CharacterDressUpController.h"
#include "Game/DressUp/DressUpShared.h"
#include "Game/DressUp/Model/ClosetProfile.h"
#include "Game/DressUp/Model/CustomizationColorConfig.h"
#include "Game/DressUp/Model/Garments.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/DressUp/PetDressUpController.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/Lessons.h"

namespace Game {

template <class Items>
static std::vector<int> IdsOf(const Items& items) {
    std::vector<int> ids;
    for (const auto& item : items) ids.push_back(item.Id);
    return ids;
}
static bool Has(const std::vector<int>& ids, int id) {
    return std::ranges::find(ids, id) != ids.end();
}
static bool IsFirstCustomization() {
    return !GuideManager::Instance().CheckForceGuideFinishedById(Lessons::FirstName);
}

auto IDressUpListController::BagListByGroup(int group) const -> Skins {
    auto found = _bagSkinDic.find(group);
    return found == _bagSkinDic.end() ? Skins() : Shown(found->second);
}

auto IDressUpListController::Shown(Skins skins) const -> Skins {
    Sort(skins);
    std::ranges::stable_partition(skins, [worn = WornIds()](const SkinEntry* skin) { return Has(worn, skin->Id); });
    return skins;
}

void IDressUpListController::Sort(Skins& skins) const {
    std::ranges::reverse(skins);
    std::ranges::stable_sort(skins, std::greater(), &SkinEntry::Rarity);
}

// Clothes

DressUpClothingListController::DressUpClothingListController(std::shared_ptr<CharacterDressUpController> dressing)
    : _dressing(std::move(dressing)) {
    _skinGroupList = Config<DressUpGroupShowConfig>().QueryClothingGroup();
    _bagSkinDic = Profile<ClosetProfile>()->ClothingDictionaryByGroup();
    const int outfits = static_cast<int>(ClothingSkinGroup::Outfit);
    _bagSkinDic[outfits].clear();
    for (const ClothingEntry* outfit : Config<ClothingConfig>().QueryClothingByGroup(outfits))
        if (outfit->CheckIsOwned()) _bagSkinDic[outfits].push_back(outfit);
}

bool DressUpClothingListController::IsPutOn(int id) const {
    return _dressing->IsPutOn(id);
}

std::vector<int> DressUpClothingListController::WornIds() const {
    std::vector<int> ids = IdsOf(_dressing->InUseClothingItems());
    if (ids.empty()) return ids;
    for (const ClothingEntry* outfit : Config<ClothingConfig>().QueryContainsSkinIdOutfitEntries(ids.front()))
        if (IsPutOn(outfit->Id)) ids.push_back(outfit->Id);
    return ids;
}

Task<> DressUpClothingListController::OnSkinItemClicked(const SkinEntry& entry, bool isPutOn) {
    return _dressing->ChangeSkinByDressUp(entry, isPutOn);
}

// Face and body

DressUpCustomizationListController::DressUpCustomizationListController(
    std::shared_ptr<CharacterDressUpController> dressing)
    : _dressing(std::move(dressing)) {
    _skinGroupList = Config<DressUpGroupShowConfig>().QueryCustomizationGroup();
    _bagSkinDic = Profile<ClosetProfile>()->CustomizationDictionaryByGroup();
    if (!IsFirstCustomization()) return;
    for (const CustomizationEntry& row : Config<CustomizationConfig>().AllEntries()) {
        Skins& group = _bagSkinDic[row.Group];
        if (Has(_skinGroupList, row.Group) && row.Flag != -1 && row.FirstCustomDisplay &&
            std::ranges::find(group, row.Id, &SkinEntry::Id) == group.end())
            group.push_back(&row);
    }
}

bool DressUpCustomizationListController::IsPutOn(int id) const {
    return Has(WornIds(), id);
}
std::vector<int> DressUpCustomizationListController::WornIds() const {
    return IdsOf(_dressing->InUseCustomizationItems());
}
void DressUpCustomizationListController::Sort(Skins& skins) const {
    std::ranges::stable_sort(
        skins, {}, [](const SkinEntry* skin) { return std::pair(-skin->Rarity, skin->AsCustomizationEntry()->Order); });
}

Task<> DressUpCustomizationListController::OnSkinItemClicked(const SkinEntry& entry, bool isPutOn) {
    return _dressing->ChangeSkinByDressUp(entry, isPutOn);
}
Task<> DressUpCustomizationListController::ChangeColor(const SkinEntry& entry, int colorIndex) {
    return _dressing->ChangeSkinByDressUp(entry, true, colorIndex);
}
int DressUpCustomizationListController::QueryColorIndexByCategory(const std::string& category) const {
    const CustomizationItem* worn = _dressing->DressUpData().InUseCustomizationItems.Get(category);
    return worn ? worn->ColorIndex : -1;
}

Task<> DressUpCustomizationListController::RandomCustomization() {
    auto closet = Profile<ClosetProfile>();
    auto anyColor = [&](int id, int other) {
        auto colors = closet->GetCustomizationColorBySkinId(id);
        return colors.empty() ? other : Random::Shared().Pick(colors)->ColorIndex;
    };
    std::vector<CustomizationItem> items;
    for (int group : _skinGroupList) {
        Skins choice = BagListByGroup(group);
        if (!IsFirstCustomization())
            std::erase_if(choice, [&](const SkinEntry* skin) { return !closet->HasItem(skin->Id); });
        if (choice.empty()) continue;
        const SkinEntry* pick = Random::Shared().Pick(choice);
        const int color = QueryColorIndexByCategory(pick->Category);
        items.push_back({pick->Id, pick->Category == DressUpShared::Hair ? anyColor(pick->Id, color) : color});
    }
    if (items.empty()) return {};
    std::erase_if(items, [](const CustomizationItem& item) { return item.Id == Garments::SkinColour; });
    items.push_back({Garments::SkinColour, anyColor(Garments::SkinColour, 0)});
    return _dressing->PutOnCustomizationByDressUp(std::move(items));
}

// Pets

DressUpPetClothingListController::DressUpPetClothingListController(int petId,
                                                                   std::shared_ptr<PetDressUpController> dressing)
    : _petId(petId), _dressing(std::move(dressing)) {
    _skinGroupList = Config<DressUpGroupShowConfig>().QueryPetClothingGroup();
    _bagSkinDic = Profile<ClosetProfile>()->PetClothingDictionaryByGroup(petId);
}

bool DressUpPetClothingListController::IsPutOn(int id) const {
    const PetClothingEntry* row = Config<PetClothingConfig>().QueryById(id);
    if (!row || !_dressing) return false;
    const std::vector<int> worn = WornIds();
    if (row->Collection.empty()) return Has(worn, id);
    return std::ranges::all_of(row->Collection, [&](int piece) { return Has(worn, piece); });
}
std::vector<int> DressUpPetClothingListController::WornIds() const {
    return _dressing ? IdsOf(_dressing->InUsePetClothingItems()) : std::vector<int>();
}
Task<> DressUpPetClothingListController::OnSkinItemClicked(const SkinEntry& entry, bool isPutOn) {
    return _dressing ? _dressing->ChangeSkinByDressUp(entry, isPutOn) : Task<>();
}
auto DressUpPetClothingListController::SkinListByGroup(int group) const -> Skins {
    return Shown(Config<PetClothingConfig>().DictionaryByGroup(_petId)[group]);
}

}  // namespace Game
