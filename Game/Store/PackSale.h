// Selling a pack for real money, the same for every offer. What the player sees when he taps is written down before the
// store is asked, and exactly that becomes his, whatever the event server says meanwhile; at the next start, if the
// game ends between payment and delivery.
//
//     PackOrder order{.ProductId = config.ProductId, .Offer = "campaign_weekly", .Rewards = config.Rewards};
//     order.Channel = ClassViewName;
//     co_await SellPack(order, {.Icon = "ui://WeekendGiftPackage/Basket", .Paid = [this] { Leave(); }});
//
// What else changes with the purchase happens in the same step as the delivery, when no window need be open:
//
//     REGISTER(PackSold{"campaign_weekly", [](const PackOrder&) { Offer()->OnConverted(); }});
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Engine/Core/Task.h"
#include "Game/Common/Persistence/PersistentScriptableObject.h"
#include "Game/Common/Prop/Reward.h"
#include "Game/Common/Utilities/Registered.h"
#include "Game/Engine.h"
#include "Game/Store/Purchases.h"

namespace Game {

struct CommonRewardWindowData;

struct PackOrder {
    std::string ProductId;
    std::string Offer;  // by its activity's name
    std::vector<Reward> Rewards;
    std::string Channel;  // where currencies are said to come from: the window
    int EventId = -1;     // of a bank or pass that belongs to one run of its event
    RECORD(PackOrder, ProductId, Offer, Rewards, Channel, EventId)
};

struct PackSold {
    const char* Offer;
    void (*Mark)(const PackOrder& order);
    bool IsOver = true;  // the town's menus are told and take its entry away
};

struct PackView {
    std::string Icon;  // in the window that tells how it went; without one only a failure is told
    Callback Paid;     // the pack is his: mostly the offer's window closes. Must stand its end
    std::shared_ptr<CommonRewardWindowData> Look;
};

// Ends when the rewards are shown, or at once when nothing is bought.
Task<bool> SellPack(PackOrder order, PackView view = {});

// The same for what needs no order, since its product always gives the same. Without a network or a store the player is
// told so, and afterwards how it went. What he got is still to be shown.
Task<Purchases::Outcome> BuyInStore(std::string productId, std::string icon = {}, Callback paid = {});

// The last order of each product. It stays, since a store may take the money long after it was asked.
class PackOrderProfile : public PersistentScriptableObject {
public:
    std::vector<PackOrder> Orders;
    CLASS(PackOrderProfile, PersistentScriptableObject, Orders)
};

// What stands on the sign of an offer: "50% off", in Chinese how many tenths of the price are left.
std::string DiscountText(double share);
// The price before the discount, written as the store writes prices. Empty when nothing of it would be left to pay.
std::string PriceBefore(const std::string& productId, double share);
// Another price as the store writes them: "$4.99", "4,99 €".
std::string LikePrice(const std::string& text, double price);

}  // namespace Game
