// What one of the wardrobe's lists holds, in which order, and what a tap on it does. The list itself knows only this;
// the clothing, the face and the pet each have a controller of their own. It reads the closet once: a new one shows
// what has come since.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "Engine/Core/Task.h"
#include "Game/DressUp/DressUpRedPointDataCtrl.h"
#include "Game/DressUp/DressUpTargetType.h"
#include "Game/Engine.h"

namespace Game {

class CharacterDressUpController;
class PetDressUpController;
struct SkinEntry;

// Whoever lists clothes answers this about each of them.
class IDressUp {
public:
    virtual ~IDressUp() = default;
    virtual bool IsPutOn(int id) const = 0;
    virtual bool IsNewSkin(int id) const = 0;
};

class IDressUpListController : public IDressUp, public Object {
public:
    using Skins = std::vector<const SkinEntry*>;

    virtual std::string GroupIconPath() const = 0;  // {0}: the group
    virtual DressUpTargetType Type() const = 0;
    const std::vector<int>& Groups() const { return _skinGroupList; }  // in the order of the tabs
    Skins BagListByGroup(int group) const;                             // what is worn first, then the finest
    virtual Task<> OnSkinItemClicked(const SkinEntry& entry, bool isPutOn) = 0;
    virtual Task<> ChangeColor(const SkinEntry&, int /*colorIndex*/) { return {}; }
    virtual int QueryColorIndexByCategory(const std::string&) const { return -1; }
    bool IsNewSkin(int id) const override { return _badges.QueryRedPointStatusById(id); }
    bool IsGroupsWithNewSkin(int group) const { return _badges.QueryRedPointStatusByTypeAndGroup(Type(), group); }
    RedPointEventType QueryRedPointEventType(int group) const { return _badges.QueryRedPointEventType(Type(), group); }

protected:
    virtual std::vector<int> WornIds() const = 0;
    virtual void Sort(Skins& skins) const;  // the latest first, then by rarity
    Skins Shown(Skins skins) const;

    std::vector<int> _skinGroupList;
    std::map<int, Skins> _bagSkinDic;

private:
    DressUpRedPointDataCtrl _badges;
};

class DressUpClothingListController : public IDressUpListController {
public:
    explicit DressUpClothingListController(std::shared_ptr<CharacterDressUpController> dressing);
    std::string GroupIconPath() const override { return "ui://DressUpCommonResPackage/icon_clothingGroup_{0}"; }
    DressUpTargetType Type() const override { return DressUpTargetType::Clothing; }
    bool IsPutOn(int id) const override;
    Task<> OnSkinItemClicked(const SkinEntry& entry, bool isPutOn) override;

protected:
    std::vector<int> WornIds() const override;

private:
    std::shared_ptr<CharacterDressUpController> _dressing;
};

class DressUpCustomizationListController : public IDressUpListController {
public:
    explicit DressUpCustomizationListController(std::shared_ptr<CharacterDressUpController> dressing);
    std::string GroupIconPath() const override { return "ui://DressUpCommonResPackage/icon_customizationGroup_{0}"; }
    DressUpTargetType Type() const override { return DressUpTargetType::Customization; }
    bool IsPutOn(int id) const override;
    Task<> OnSkinItemClicked(const SkinEntry& entry, bool isPutOn) override;
    Task<> ChangeColor(const SkinEntry& entry, int colorIndex) override;
    int QueryColorIndexByCategory(const std::string& category) const override;
    Task<> RandomCustomization();

protected:
    std::vector<int> WornIds() const override;
    void Sort(Skins& skins) const override;

private:
    std::shared_ptr<CharacterDressUpController> _dressing;
};

class DressUpPetClothingListController : public IDressUpListController {
public:
    DressUpPetClothingListController(int petId, std::shared_ptr<PetDressUpController> dressing);  // none: only a list
    std::string GroupIconPath() const override { return "ui://DressUpCommonResPackage/icon_petClothingGroup_{0}"; }
    DressUpTargetType Type() const override { return DressUpTargetType::PetClothing; }
    bool IsPutOn(int id) const override;
    Task<> OnSkinItemClicked(const SkinEntry& entry, bool isPutOn) override;
    Skins SkinListByGroup(int group) const;  // all of this pet's clothes, owned or not

protected:
    std::vector<int> WornIds() const override;

private:
    int _petId;
    std::shared_ptr<PetDressUpController> _dressing;
};

}  // namespace Game
