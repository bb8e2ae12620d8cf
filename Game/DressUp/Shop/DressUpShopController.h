// The goods of the clothing shop: what is on its shelves, what is locked, new, owned or worn, and in which order it
// stands. It knows the player's town and level of the moment in which it was made; the shop makes a new one each time
// that it opens. Buying is the cells' business.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Engine/Core/Fields.h"
#include "Engine/Core/Task.h"
#include "Game/DressUp/Wardrobe/DressUpListController.h"
#include "Game/Engine.h"

namespace Game {

class CharacterDressUpController;
class DressUpShopController;

// The tabs of the shop.
ENUM(DressUpShopSkinGroup, Outfit = 1, Top, Pants, Dress, Coat, Socks, Shoes, Ornaments, Hair = 105)
ENUM(DressUpShopSortType, Newest_Descending, Newest_Increasing, Quality_Descending, Quality_Increasing,
     Price_Descending, Price_Increasing)

// One thing on a shelf.
struct ShopSkinItemData {
    ShopSkinItemData(const Game::SkinEntry& skin, Handle<DressUpShopController> shop, bool isFashionSale);

    const Game::SkinEntry* SkinEntry;
    Handle<DressUpShopController> ShopController;
    bool IsFashionSale;
    bool IsNew = false;  // as it was when it was listed, or last touched
    int CountDown = 0;   // seconds until the sale ends

    bool IsPutOn() const;
    bool IsUnlock() const;
    bool IsOwned() const;
    void SetIsChecked(bool isContainCollection);  // the player has looked at it
};

class DressUpShopController : public IDressUp, public Object {
public:
    using Skins = std::vector<const SkinEntry*>;
    using Items = std::vector<std::shared_ptr<ShopSkinItemData>>;

    DressUpShopController();
    void SetCharacterDressUpController(std::shared_ptr<CharacterDressUpController> heroine) {
        _heroine = std::move(heroine);
    }

    static const std::vector<DressUpShopSkinGroup>& QueryShopSkinsGroup();
    Items QueryShopSkinsByGroup(DressUpShopSkinGroup group, DressUpShopSortType sort);  // what is on sale first
    Skins Sort(Skins skins, DressUpShopSortType sort) const;

    bool CheckSkinCanShowShop(const SkinEntry& skin) const;  // not before its story
    bool CheckSkinIsUnlockByEntry(const SkinEntry& skin) const;
    bool CheckSkinCheckedStatus(int id) const;
    bool IsPutOn(int id) const override;
    bool IsNewSkin(int id) const override;
    bool IsNewSkin(const SkinEntry& skin) const;

    bool CheckDisplayRedPoint() const;  // the shop is open and has something new
    bool CheckShopHasNewSkin() const;
    bool IsOwnedAllShopClothing() const;
    // The first group with such a thing. False, and Outfit, when there is none.
    bool QueryHasNewSkinGroup(DressUpShopSkinGroup& group) const;
    bool QueryHasCanBuySkinGroup(DressUpShopSkinGroup& group) const;

    int QueryFashionSaleRemainTime() const;  // seconds
    static std::string QueryShopBgUrl(int cityId);

private:
    struct Shelf {
        int Group = 0;
        Skins Goods;
    };
    using Shelves = std::vector<Shelf>;
    static Skins& GoodsOf(Shelves& shelves, int group);
    bool IsCanShowStore(const SkinEntry& skin, bool isCheckObtainSource) const;
    void Gather();
    void GatherFashionSale();
    template <class Is>
    bool FindGroup(DressUpShopSkinGroup& group, Is is) const;

    Shelves _goods;
    std::unique_ptr<Shelves> _fashionSale;  // looked up when it is first asked for
    std::shared_ptr<CharacterDressUpController> _heroine;
    int _maxPassLevelId, _curCityId;
};

}  // namespace Game
