// Everything wearable: the heroine's clothes, her face and body with their colours, and clothes for pets. Each kind has
// a table of its own, and all its ids begin with the table's two digits: the closet keeps them in one list and sorts
// them by these.
//
// A row's art is the character's skin TargetSkin, whose pieces are pictures of their own; Texture chooses among several
// looks. How it is drawn is told in Tools/ContentBuilder/WardrobeRecipe.h.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "Engine/Core/Math.h"
#include "Game/Common/Prop/ItemEntry.h"
#include "Game/DressUp/Model/Garments.h"

namespace Game {

class ClosetProfile;
struct ClothingEntry;
struct CustomizationEntry;
struct PetClothingEntry;

ENUM(ClothingSkinGroup, Outfit = 1, Top, Pants, Dress, Coat, Socks, Shoes, Ornaments)
ENUM(CustomizationSkinGroup, Eyes = 1, Nose, Mouth, Eyebrow, Hair, Face, Body, Eyeshadow)
ENUM(PetClothingSkinGroup, Dress = 1)
// The groups of all three kinds beside each other.
ENUM(SkinConvertGroup, Outfit = 1, Top, Pants, Dress, Coat, Socks, Shoes, Ornaments, Eyes = 101, Nose, Mouth, Eyebrow,
     Hair, Face, Body, PetDress = 201)

// What the styling tasks see in clothes.
ENUM(SkinStyle, None, Sexy, Pure, Luxurious, Simple, Elegant, Vivacious, Mature, Young, Cool, Gentle, Warm, Refreshing)
ENUM(SkinColor, Any, Blend, White, Black, Red, Orange, Green, Blue, Purple, Pink, Brown, Yellow, Gray)
ENUM(SkinLable, None, Evening, Office, Vacation, Teenage, Casual, Sporty, Romantic, Uniform, Ethnic, Minimalist, Chic,
     Cottagecore, Cowgirl, Fairycore, Vintage, Artsy, Rocker, Bohemian, Progressive, Vibrant, Preppy, Punk, Tomboy,
     Gothic, Lolita, Lagenlook, HipHop, KPOP, Garconne, Kawaii)

// What the heroine wears when nothing else is chosen: a plain top, trousers and shoes.
inline constexpr int BlankDefaultClothing[] = {Garments::PlainTop, 13030150, Garments::FirstShoes};
// By these pieces an outfit's style is told, the first one first.
inline constexpr const char* OutfitStyleIdentifyParts[] = {"coat", "dress", "top", "pants", "hat", "shoes"};

// Which colour a piece of the art takes.
struct TargetSlot {
    static constexpr const char* BodyColor = "BodyColor";
    std::string Color;  // BodyColor, six hexadecimal digits, or empty: the colour that was chosen for the item
    int Index = -1;     // the piece's number; -1: all pieces
    RECORD(TargetSlot, Color, Index)
};

struct SkinEntry : ItemEntry {
    ENUM_IN_CLASS(SkinObtainSource, None, InitializeOwn, Sale, Activity)

    int Flag = 0;  // -1: not offered any more
    int Group = 0;
    std::string Category;  // at most one thing of a category is worn: "top", "hat", "hair" …
    int Rarity = 0;        // to 3
    int CurrencyId = 0;
    int Price = 0;
    int Skin = 0;
    int Texture = 1;
    int UnlockLvAtShop = 0;  // a level's id
    SkinObtainSource ObtainSource = SkinObtainSource::None;
    std::vector<TargetSlot> TargetSlots;

    std::string TargetSkin() const;  // hat/hat_12
    std::string RarityIconUrl() const;
    bool InitializeOwn() const { return ObtainSource == SkinObtainSource::InitializeOwn; }
    bool IsSaleObtain() const { return ObtainSource == SkinObtainSource::Sale; }
    bool IsActivityObtain() const { return ObtainSource == SkinObtainSource::Activity; }
    virtual Game::SkinConvertGroup SkinConvertGroup() const { return static_cast<Game::SkinConvertGroup>(Group); }

    // This row as one of its kind, or null.
    const ClothingEntry* AsClothingEntry() const;
    const CustomizationEntry* AsCustomizationEntry() const;
    const PetClothingEntry* AsPetClothingEntry() const;
    bool IsClothing() const { return AsClothingEntry(); }
    bool IsCustomization() const { return AsCustomizationEntry(); }
    bool IsPetClothing() const { return AsPetClothingEntry(); }

    void OnRewarded(int amount = 1, const Json& param = {}) const override;  // into the closet, as something new
    std::string IconUrl() const override;
    virtual std::string BackgroundIconUrl() const;
    virtual bool IsBlankDefaultClothing() const { return false; }
    virtual void OnRewardedAndNotAddDisplayed() const;  // for what the player has just chosen
    virtual bool CheckIsOwned() const;
    virtual int QueryPrice() const { return Price; }
    static std::string HexOf(Color color);  // RRGGBB
    // The colour of a piece in that form, empty for the chosen one. False when the piece keeps its own colours.
    bool QueryColorBySlotIndex(int slotIndex, Color bodyColor, std::string& slotColorString) const;

    CLASS(SkinEntry, ItemEntry, Flag, Group, Category, Rarity, CurrencyId, Price, Skin, Texture, UnlockLvAtShop,
          ObtainSource, TargetSlots)
};

// An outfit is a row with pieces. It is never owned or worn itself: its pieces are.
struct ClothingEntry : SkinEntry {
    int TryItDialogueId = 0;  // the story that lets her try it
    int IsLongSleeve = 0;
    std::vector<int> Collection;
    std::vector<std::string> ExtraExclusiveCategories;  // beyond those of its category
    bool GuideIsHide = false;                           // she is shown without it in the tutorial
    std::vector<SkinColor> ColorLabels;
    std::vector<int> AttributeValues;  // points for each SkinStyle from 1 on
    std::vector<SkinLable> Labels;

    bool IsOutfit() const { return !Collection.empty(); }
    SkinStyle MainStyle() const;
    std::vector<std::string> ExclusiveCategories() const;  // what can't be worn together with it
    float QueryAttributeValueByStyle(int style) const;

    void OnRewarded(int amount = 1, const Json& param = {}) const override;
    std::string BackgroundIconUrl() const override;
    bool IsBlankDefaultClothing() const override;
    void OnRewardedAndNotAddDisplayed() const override;
    bool CheckIsOwned() const override;
    int QueryPrice() const override;  // an outfit costs what is missing, at most its own price

    CLASS(ClothingEntry, SkinEntry, TryItDialogueId, IsLongSleeve, Collection, ExtraExclusiveCategories, GuideIsHide,
          ColorLabels, AttributeValues, Labels)
};

struct CustomizationEntry : SkinEntry {
    int Additional = 0;  // a second row that always comes with this one, in the same colour
    int Order = 0;
    bool UseCommonColor = false;
    bool FirstCustomDisplay = false;
    int HomeHairId = 0;

    std::vector<TargetSlot> QueryUseBodyColorSlots() const;
    Game::SkinConvertGroup SkinConvertGroup() const override {
        return static_cast<Game::SkinConvertGroup>(Group + 100);
    }
    CLASS(CustomizationEntry, SkinEntry, Additional, Order, UseCommonColor, FirstCustomDisplay, HomeHairId)
};

struct PetClothingEntry : SkinEntry {
    int PetId = 0;
    std::vector<int> Collection;
    std::vector<std::string> ExtraExclusiveCategories;

    const std::vector<std::string>& ExclusiveCategories() const { return ExtraExclusiveCategories; }
    bool CheckIsOwned() const override;
    Game::SkinConvertGroup SkinConvertGroup() const override {
        return static_cast<Game::SkinConvertGroup>(Group + 200);
    }
    CLASS(PetClothingEntry, SkinEntry, PetId, Collection, ExtraExclusiveCategories)
};

struct ClothingCategoryEntry : DataEntry {
    std::string Name;
    std::vector<std::string> ExclusiveCategories;
    int DefaultItemId = 0;
    bool IsMust() const { return DefaultItemId > 0; }  // something of it is always worn
    CLASS(ClothingCategoryEntry, DataEntry, Name, ExclusiveCategories, DefaultItemId)
};

struct CustomizationCategoryEntry : DataEntry {
    std::string Category;
    int DefaultItemId = 0;
    CLASS(CustomizationCategoryEntry, DataEntry, Category, DefaultItemId)
};

// Rows that are not offered any more are left out only where it says so.
class ClothingConfig : public DataCollection<ClothingEntry> {
public:
    bool CheckIsClothing(int id) const { return QueryById(id); }
    std::vector<std::string> QueryAllCategories(bool containOutfit) const;
    std::vector<const ClothingEntry*> QueryClothingByGroup(int group) const;               // offered
    std::vector<const ClothingEntry*> QueryContainsSkinIdOutfitEntries(int skinId) const;  // offered
    std::vector<const ClothingEntry*> QueryAllSaleSingleClothingEntries() const;           // offered
    std::vector<const ClothingEntry*> QueryUnlockSaleSingleClothingEntries() const;        // at the player's level
    std::vector<int> QueryIncludedOutfitIdsBySingleIds(const std::vector<int>& singleIds) const;  // complete with these
    int GetRarityById(int id) const;
    void Check(TableCheck& check) const override;
    CLASS(ClothingConfig, DataCollection<ClothingEntry>)
};

class CustomizationConfig : public DataCollection<CustomizationEntry> {
public:
    std::map<int, std::vector<const CustomizationEntry*>> DictionaryByGroup() const;
    void Check(TableCheck& check) const override;
    CLASS(CustomizationConfig, DataCollection<CustomizationEntry>)
};

class PetClothingConfig : public DataCollection<PetClothingEntry> {
public:
    std::map<int, std::vector<const SkinEntry*>> DictionaryByGroup(int petId) const;
    bool IsOwnedAllClothing() const;
    void Check(TableCheck& check) const override;
    CLASS(PetClothingConfig, DataCollection<PetClothingEntry>)
};

class ClothingCategoryConfig : public DataCollection<ClothingCategoryEntry> {
public:
    const ClothingCategoryEntry* QueryByName(const std::string& name) const;
    std::vector<std::string> QueryExclusiveCategoriesByCategory(const std::string& category) const;
    std::vector<const ClothingCategoryEntry*> QueryEntriesByExclusiveCategory(const std::string& category) const;
    std::vector<int> QueryDefaultClothingIds() const;
    std::string IdPrefix() const override { return "ClothingCategoryData"; }
    void Check(TableCheck& check) const override;
    CLASS(ClothingCategoryConfig, DataCollection<ClothingCategoryEntry>)
};

class CustomizationCategoryConfig : public DataCollection<CustomizationCategoryEntry> {
public:
    const CustomizationCategoryEntry* QueryByName(const std::string& category) const;
    // The category's default if it is owned, else the first owned thing of it, else the default all the same. -1: none.
    int QueryDefaultSkinIdByCategory(const std::string& category) const;
    std::string IdPrefix() const override { return "CustomizationCategoryConfig"; }
    void Check(TableCheck& check) const override;
    CLASS(CustomizationCategoryConfig, DataCollection<CustomizationCategoryEntry>)
};

// Which groups the wardrobe shows as tabs, in their order.
class DressUpGroupShowConfig : public DataCollection<DataEntry> {
public:
    std::vector<int> ClothingGroup, CustomizationGroup, PetClothingGroup;
    std::vector<int> QueryClothingGroup() const { return ClothingGroup; }
    std::vector<int> QueryCustomizationGroup() const { return CustomizationGroup; }
    std::vector<int> QueryPetClothingGroup() const { return PetClothingGroup; }
    std::string IdPrefix() const override { return "DressUpGroupShowData"; }
    CLASS(DressUpGroupShowConfig, DataCollection<DataEntry>, ClothingGroup, CustomizationGroup, PetClothingGroup)
};

}  // namespace Game
