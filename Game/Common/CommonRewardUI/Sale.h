// Selling for the game's own money, the same for whoever sells. One step asks again whether the thing is for sale,
// takes the money, hands over and writes down; then money flies and the window shows what was bought.
//
//     Sale sale{.CurrencyId = row.CurrencyId, .Price = row.Cost, .Reason = {ClassViewName, row.ItemId, row.Amount}};
//     sale.Goods = {{row.ItemId, row.Amount}};
//     sale.IsOffered = [&] { return shop->HasLeft(row); };
//     sale.Mark = [&] { shop->CountSold(row); };
//     co_await SellAndShow(sale, {.Purse = _purse, .PriceIcon = Need("BtnBuy/icon")});
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIObject.h"
#include "Game/Common/Prop/Granted.h"
#include "Game/Engine.h"
#include "Game/UserData/CurrencyProfile.h"

namespace Game {

class CommonCurrencyHudComponent;
struct CommonRewardWindowData;

struct Sale {
    int CurrencyId = CurrencyConfig::Gem;
    int64_t Price = 0;           // of all together
    CurrencySpentReason Reason;  // for the statistics
    std::vector<Reward> Goods;
    std::string Channel;  // where currencies among the goods are said to come from; empty: as the reason says
    int PetGiftId = -1;
    std::function<bool()> IsOffered;  // whether it still is; what is of no use to the player never is
    Callback Mark;                    // what else changes with the purchase
};

// Nothing, and nothing has changed, when it isn't offered any more or is too dear; of the latter the player is told.
std::optional<Granted> Sell(const Sale& sale);

struct SaleView {
    Handle<CommonCurrencyHudComponent> Purse;
    Handle<UIObject> PriceIcon;  // where the money flies to
    Callback Paid;               // it has landed
    std::shared_ptr<CommonRewardWindowData> Look;
};
Task<bool> SellAndShow(Sale sale, SaleView view);

// Only tells of a payment. Ends at once when that currency has no place in the bar.
Task<> FlyMoney(int currencyId, Handle<CommonCurrencyHudComponent> purse, Handle<UIObject> priceIcon, int icons = 5);

}  // namespace Game
