// Asks whoever leaves the clothing shop in clothes that aren't hers: buy them, leave them, or stay.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class CommonCurrencyHudComponent;
class DressUpShopExitTipsSkinItem;
struct ShopSkinItemData;

struct DressUpShopExitTipsWindowData {
    Callback ExitHandler;  // how the shop leaves
    std::vector<std::shared_ptr<ShopSkinItemData>> SkinItemDatas;
};

class DressUpShopExitTipsWindow : public Window<DressUpShopExitTipsWindowData>, public IClosableWindow {
public:
    Task<> Initialize(DressUpShopExitTipsWindowData data) override;
    void CloseWindow() override { Close(); }  // she stays

private:
    void RefreshPrice();
    Handle<UIComponent> PriceRow(int currencyId);
    bool CanPay() const;
    Task<> OnPurchase();
    void Leave();

    Handle<CommonCurrencyHudComponent> _purse;
    std::vector<Handle<DressUpShopExitTipsSkinItem>> _skinItems;
    std::map<int, int> _totals;  // what is chosen, by currency
    std::map<int, Handle<UIComponent>> _priceRows;
    Callback _exitHandler;
    bool _isPurchasing = false;

    WINDOW(DressUpShopExitTipsWindow)
};

}  // namespace Game
