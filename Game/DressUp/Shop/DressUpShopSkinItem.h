// A cell of the clothing shop: something to try on, its price, and whether it is owned, locked, new or worn. The cell
// does the buying. There are three kinds: single things, outfits, and those that the player is asked about when she
// leaves.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIButton.h"
#include "Game/Engine.h"

namespace Engine {
class UILoader;
}

namespace Game {

class CommonCurrencyHudComponent;
struct ShopSkinItemData;
struct SkinEntry;

class DressUpShopSkinItemBase : public UIButton {
public:
    // Asks the window to put it on her, or to take it off.
    using ClickHandler = std::function<void(DressUpShopSkinItemBase& cell, bool isPutOn)>;
    void SetData(std::shared_ptr<ShopSkinItemData> item, Handle<CommonCurrencyHudComponent> purse,
                 ClickHandler onClick);
    const Game::SkinEntry& SkinEntry() const;
    int Price() const { return _price; }
    void RefreshUI();  // not while it is being bought: the money's way back would show half of it

protected:
    void Constructed() override;
    virtual void ShowItem();
    virtual void OnItemButtonClick();
    virtual void OnPurchaseSuccess() { RefreshUI(); }
    virtual Handle<UIObject> PriceIcon() { return nullptr; }  // where the money flies to
    std::string CurrencyIconUrl() const;
    Task<> OnPurchase();

    std::shared_ptr<ShopSkinItemData> _item;
    ClickHandler _onClick;

private:
    std::string LockTips() const;
    Task<> ScrollIntoView();

    Handle<CommonCurrencyHudComponent> _purse;
    int _price = 0, _isPurchasingSkinId = 0;
};

class DressUpShopSkinItem : public DressUpShopSkinItemBase {
protected:
    void ShowItem() override;
    Handle<UIObject> PriceIcon() override;
};

class DressUpShopOutfitSkinItem : public DressUpShopSkinItemBase {
protected:
    void ShowItem() override;
    void OnPurchaseSuccess() override;
    Handle<UIObject> PriceIcon() override;

private:
    void ShowGlow();
    bool _isShowSelectedEffect = false;
};

// It is bought with the others, so a tap only chooses it.
class DressUpShopExitTipsSkinItem : public DressUpShopSkinItemBase {
public:
    bool IsSelected() const { return _isSelected; }

protected:
    void ShowItem() override;
    void OnItemButtonClick() override;

private:
    void SetSelectedStatus(bool isSelected);
    bool _isSelected = false;
};

}  // namespace Game
