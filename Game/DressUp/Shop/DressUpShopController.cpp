/*
 * Gathers the shop's goods into one shelf per tab and answers what is shown, locked, new or worn.
 * The constructor notes level and town and fills the ordinary shelves; those of the fashion sale
 * are filled at the first listing. A listing puts sale goods first, then a filtered and sorted
 * copy of the ordinary shelf. Shelves hold pointers to table rows, so those rows must stay in
 * place while a controller or its items are in use. What has been seen is kept in
 * ClothingShopProfile, which even some of the const questions here may write to.
 */
#include "Game/DressUp/Shop/DressUpShopController.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Dialogue/DialogueProfile.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/DressUp/CharacterDressUpController.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/DressUp/Shop/ClothingShopProfile.h"
#include "Game/FashionSale/FashionSaleProfile.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/Places.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"

namespace Game {

// Null for an id that has no row; the callers here test for it and pass over such ids.
static const SkinEntry* RowOf(int id) {
    return PersistentObjectLocator::Get<GameConfig>().QueryById<SkinEntry>(id);
}

// What is listed

ShopSkinItemData::ShopSkinItemData(const Game::SkinEntry& skin, Handle<DressUpShopController> shop, bool isFashionSale)
    : SkinEntry(&skin), ShopController(shop), IsFashionSale(isFashionSale), IsNew(shop->IsNewSkin(skin)) {}

bool ShopSkinItemData::IsPutOn() const {
    return ShopController && ShopController->IsPutOn(SkinEntry->Id);
}
bool ShopSkinItemData::IsUnlock() const {
    return ShopController && ShopController->CheckSkinIsUnlockByEntry(*SkinEntry);
}
bool ShopSkinItemData::IsOwned() const {
    return SkinEntry->CheckIsOwned();
}
void ShopSkinItemData::SetIsChecked(bool isContainCollection) {
    if (!ShopController) return;
    Profile<ClothingShopProfile>()->AddCheckedClothes(SkinEntry->Id, isContainCollection, true);
    // Only this item is refreshed. When an outfit marks its pieces as seen, their own items keep
    // the old IsNew until they are touched or listed again.
    IsNew = ShopController->IsNewSkin(*SkinEntry);
}

// The shelves

DressUpShopController::DressUpShopController()
    : _maxPassLevelId(Profile<RestaurantProfile>()->LevelId), _curCityId(Profile<RestaurantProfile>()->CurCityId()) {
    // Gather compares with the level and the town, so it has to run after both are set.
    Gather();
}

const std::vector<DressUpShopSkinGroup>& DressUpShopController::QueryShopSkinsGroup() {
    using enum DressUpShopSkinGroup;
    static const std::vector Groups{Outfit, Top, Pants, Dress, Coat, Socks, Shoes, Ornaments, Hair};
    return Groups;
}

// A missing shelf is added at the end, empty. That may move the others, so use the returned
// reference before asking for another group.
auto DressUpShopController::GoodsOf(Shelves& shelves, int group) -> Skins& {
    auto shelf = std::ranges::find(shelves, group, &Shelf::Group);
    return shelf == shelves.end() ? shelves.emplace_back(Shelf{group, {}}).Goods : shelf->Goods;
}

void DressUpShopController::Gather() {
    // All shelves are made beforehand in the order of the tabs, empty ones too. FindGroup relies
    // on this order for its first group.
    for (DressUpShopSkinGroup group : QueryShopSkinsGroup()) _goods.push_back({static_cast<int>(group), {}});
    auto add = [this](const SkinEntry& skin) {
        Skins& goods = GoodsOf(_goods, static_cast<int>(skin.SkinConvertGroup()));
        // A piece can come by its own row and again through an outfit, so its id is looked for
        // first.
        if (std::ranges::find(goods, skin.Id, &SkinEntry::Id) == goods.end()) goods.push_back(&skin);
    };
    for (const ClothingEntry& row : Config<ClothingConfig>().AllEntries()) {
        if (!IsCanShowStore(row, true)) continue;
        add(row);
        // Pieces are let in without the test of how they are obtained: one that is not sold by
        // itself still gets on a shelf when its outfit is sold.
        for (int id : row.Collection)
            if (const SkinEntry* piece = RowOf(id); piece && IsCanShowStore(*piece, false)) add(*piece);
    }
    for (const CustomizationEntry& row : Config<CustomizationConfig>().AllEntries())
        if (IsCanShowStore(row, true)) add(row);
}

void DressUpShopController::GatherFashionSale() {
    _fashionSale = std::make_unique<Shelves>();
    auto add = [this](const SkinEntry& skin) {
        GoodsOf(*_fashionSale, static_cast<int>(skin.SkinConvertGroup())).push_back(&skin);
    };
    for (int id : Profile<FashionSaleProfile>()->QueryMarketableClothingIds()) {
        const SkinEntry* skin = RowOf(id);
        if (!skin) continue;
        add(*skin);
        if (const ClothingEntry* clothing = skin->AsClothingEntry())
            for (int pieceId : clothing->Collection)
                if (const SkinEntry* piece = RowOf(pieceId)) add(*piece);
    }
}

// The goods of this town and those before it, and whatever the player has reached.
bool DressUpShopController::IsCanShowStore(const SkinEntry& skin, bool isCheckObtainSource) const {
    if (skin.Flag == -1 || (isCheckObtainSource && !skin.IsSaleObtain())) return false;
    // A level below 1 belongs to no town and counts as town 0, which comes before the others.
    const int city = skin.UnlockLvAtShop < 1 ? 0 : Config<LevelConfig>().GetCityId(skin.UnlockLvAtShop);
    // For a player in town 2, goods of town 2 with a level still ahead are shown, though locked.
    // Goods of town 3 stay away until their level is reached.
    return city <= _curCityId || skin.UnlockLvAtShop <= _maxPassLevelId;
}

bool DressUpShopController::CheckSkinCanShowShop(const SkinEntry& skin) const {
    if (skin.Flag == -1) return false;
    const ClothingEntry* clothing = skin.AsClothingEntry();
    // The comparison is strict. A dress with a try-on dialogue and unlock level 20 stays hidden at
    // level 20 until that dialogue is completed; from level 21 it is shown in any case.
    return !clothing || clothing->TryItDialogueId == 0 || skin.UnlockLvAtShop < _maxPassLevelId ||
           Profile<DialogueProfile>()->IsCompleted(clothing->TryItDialogueId);
}

bool DressUpShopController::CheckSkinIsUnlockByEntry(const SkinEntry& skin) const {
    // Something owned never counts as locked, whatever its level.
    return _maxPassLevelId >= skin.UnlockLvAtShop || skin.CheckIsOwned();
}

auto DressUpShopController::QueryShopSkinsByGroup(DressUpShopSkinGroup group, DressUpShopSortType sort) -> Items {
    Items items;
    auto list = [&](const Skins& skins, bool isFashionSale) {
        for (const SkinEntry* skin : skins)
            items.push_back(std::make_shared<ShopSkinItemData>(*skin, this, isFashionSale));
    };
    if (!_fashionSale) GatherFashionSale();
    if (QueryFashionSaleRemainTime() > 0) list(GoodsOf(*_fashionSale, static_cast<int>(group)), true);
    // A copy, because filtering and sorting change it, while the shelf must keep all its goods for
    // the next question. The filter runs at each listing, since a dialogue may have been completed
    // in between.
    Skins goods = GoodsOf(_goods, static_cast<int>(group));
    std::erase_if(goods, [this](const SkinEntry* skin) { return !CheckSkinCanShowShop(*skin); });
    list(Sort(std::move(goods), sort), false);
    return items;
}

auto DressUpShopController::Sort(Skins skins, DressUpShopSortType sort) const -> Skins {
    // Smaller pairs come first, and the second number decides only when the first is equal.
    auto place = [&](const SkinEntry* skin) -> std::pair<int, int> {
        const int level = skin->UnlockLvAtShop;
        const bool isLocked = !CheckSkinIsUnlockByEntry(*skin);
        switch (sort) {
            // Unlocked goods come first from the highest level down, then locked ones from the
            // nearest level up. At level 30, with none of them owned, levels 10, 25, 40 and 35 are
            // listed as 25, 10, 35, 40.
            case DressUpShopSortType::Newest_Descending: return {isLocked, isLocked ? level : -level};
            case DressUpShopSortType::Newest_Increasing: return {isLocked, level};
            case DressUpShopSortType::Quality_Descending: return {-skin->Rarity, 0};
            case DressUpShopSortType::Quality_Increasing: return {skin->Rarity, 0};
            // Prices in different currencies cannot be compared, so goods are first parted by
            // currency. The increasing order turns the currencies round as well.
            case DressUpShopSortType::Price_Descending: return {skin->CurrencyId, -skin->QueryPrice()};
            case DressUpShopSortType::Price_Increasing: return {-skin->CurrencyId, skin->QueryPrice()};
        }
        return {};
    };
    // Stable, so goods of equal rank, such as those of one rarity, keep the order in which they
    // were gathered.
    std::ranges::stable_sort(skins, {}, place);
    return skins;
}

// What the player knows

bool DressUpShopController::CheckSkinCheckedStatus(int id) const {
    auto seen = Profile<ClothingShopProfile>();
    if (seen->CheckSkinHasBeenChecked(id)) return true;
    const SkinEntry* skin = RowOf(id);
    if (!skin || !skin->CheckIsOwned()) return false;
    // Owned things are written down as seen when first asked about, an outfit with its pieces. The
    // next question is then answered by the list alone.
    seen->AddCheckedClothes(id, true, true);
    return true;
}

bool DressUpShopController::IsNewSkin(int id) const {
    const SkinEntry* skin = RowOf(id);
    return skin && IsNewSkin(*skin);
}
bool DressUpShopController::IsNewSkin(const SkinEntry& skin) const {
    // The question about having been seen stands last because it may save; hidden or locked goods
    // do not get that far.
    return CheckSkinCanShowShop(skin) && CheckSkinIsUnlockByEntry(skin) && !CheckSkinCheckedStatus(skin.Id);
}
bool DressUpShopController::IsPutOn(int id) const {
    return _heroine && _heroine->IsPutOn(id);
}

template <class Is>
bool DressUpShopController::FindGroup(DressUpShopSkinGroup& group, Is is) const {
    // Only the ordinary shelves are searched, not those of the fashion sale.
    auto shelf = std::ranges::find_if(_goods, [&](const Shelf& each) { return std::ranges::any_of(each.Goods, is); });
    group = shelf == _goods.end() ? DressUpShopSkinGroup::Outfit : static_cast<DressUpShopSkinGroup>(shelf->Group);
    return shelf != _goods.end();
}

bool DressUpShopController::QueryHasNewSkinGroup(DressUpShopSkinGroup& group) const {
    return FindGroup(group, [this](const SkinEntry* skin) { return IsNewSkin(*skin); });
}
bool DressUpShopController::QueryHasCanBuySkinGroup(DressUpShopSkinGroup& group) const {
    return FindGroup(
        group, [this](const SkinEntry* skin) { return CheckSkinIsUnlockByEntry(*skin) && !skin->CheckIsOwned(); });
}
bool DressUpShopController::CheckShopHasNewSkin() const {
    DressUpShopSkinGroup group;
    return QueryHasNewSkinGroup(group);
}
bool DressUpShopController::IsOwnedAllShopClothing() const {
    DressUpShopSkinGroup group;
    // Looks for a single thing that is not owned. Locked goods and hair count too, as they stand
    // on the same shelves.
    return !FindGroup(group, [](const SkinEntry* skin) { return !skin->CheckIsOwned(); });
}
bool DressUpShopController::CheckDisplayRedPoint() const {
    return Profile<SystemProfile>()->QuerySystemIsUnlockById(Systems::ClothingShop) && CheckShopHasNewSkin();
}

int DressUpShopController::QueryFashionSaleRemainTime() const {
    return Profile<FashionSaleProfile>()->QueryRemainTime();
}

std::string DressUpShopController::QueryShopBgUrl(int cityId) {
    const char* package = cityId == Cities::First ? "DressUpShopWindowPackage" : "DressUpShopWindowExtendPackage";
    const std::string url = Format("ui://{0}/DUShopBg_{1}", package, cityId);
    // A town without a picture of its own gets the common one.
    return UIPackage::Exists(url) ? url : "ui://DressUpShopWindowExtendPackage/DUShopBg_Common";
}

}  // namespace Game
