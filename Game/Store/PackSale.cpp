/*
 * Sells a pack in steps that hold over a restart. SellPack saves the order, then BuyInStore takes
 * the player through the payment. During that payment Purchases comes back to DeliverPack through
 * the registered ProductDelivery, which finds the saved order by its product and grants what it
 * lists. So the order must be stored before the store is asked. The price functions at the end
 * stand apart: they write discounts and the price before them.
 */
#include "Game/Store/PackSale.h"

#include <algorithm>
#include <cmath>

#include "Engine/Core/Guard.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Numbers.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/GameComponent/GameSetting/GameSettingProfile.h"
#include "Game/Common/GameComponent/Shop/PurchaseMessages.h"
#include "Game/Common/GameComponent/Shop/PurchaseResultWindow.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Persistence/UncountedProfile.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Server/NetOffLineWindow.h"
#include "Game/Server/NetworkHelper.h"

namespace Game {

REGISTER_CLASS(PackOrderProfile);
REGISTER(UncountedProfile{PackOrderProfile::SimpleName});

// A new order replaces the last one for the same product, so DeliverPack finds at most one. Orders
// for other products stay.
static void WriteDown(const PackOrder& order) {
    auto profile = Profile<PackOrderProfile>();
    std::erase_if(profile->Orders, [&](const PackOrder& last) { return last.ProductId == order.ProductId; });
    profile->Orders.push_back(order);
    profile->SaveToCache();
    GameSave::StoreCacheFile(true);
}

static std::optional<Granted> DeliverPack(const std::string& productId) {
    const std::vector<PackOrder>& orders = Profile<PackOrderProfile>()->Orders;
    auto found = std::ranges::find(orders, productId, &PackOrder::ProductId);
    if (found == orders.end()) return std::nullopt;
    // A copy, since marks and the grant run while it is in use, and a change to the list would
    // leave a reference dangling.
    const PackOrder order = *found;
    // Stays true when no PackSold is registered for the offer. Otherwise the matching entry
    // decides, the last one if there are several.
    bool isOver = true;
    for (const PackSold& sold : Registered<PackSold>::All()) {
        if (sold.Offer != order.Offer) continue;
        isOver = sold.IsOver;
        Guarded("writing down that a pack was bought", [&] { sold.Mark(order); });
    }
    Granted pack = RewardHelper::Grant(order.Rewards, order.Channel);
    if (isOver) Guarded("telling of a pack", [&] { Messages().DispatchMessage(MessageKey::BoughtPack, order.Offer); });
    return pack;
}
REGISTER(ProductDelivery{DeliverPack});

Task<Purchases::Outcome> BuyInStore(std::string productId, std::string icon, Callback paid) {
    Purchases::Outcome outcome;
    if (NetworkHelper::TellIfOffline()) co_return outcome;
    if (!Purchases::IsReady()) {
        co_await Windows().Open<NetOffLineWindow>({.Tips = StringUtils::GetLocalizedString("STORE_NOT_THERE")});
        co_return outcome;
    }
    co_await UIWindowHelper::DisplayBusynessWindow(true);
    {
        // Runs on leaving this block, also when Buy throws, so the busy window is told to go
        // before the result window opens.
        AtScopeEnd done([] { UIWindowHelper::DisplayBusynessWindow(false).Detach(); });
        outcome = co_await Purchases::Buy(productId);
    }
    // Comes before the result window is awaited, so that the offer's window needn't wait for the
    // player to close that one.
    if (outcome.IsBought && paid) paid();
    if (!outcome.IsBought || !icon.empty()) {
        auto result = co_await Windows().Open<PurchaseResultWindow>({.Result = outcome.IsBought, .ImgUrl = icon});
        if (result) co_await result->WaitUntilClosed();
    }
    co_return outcome;
}

Task<bool> SellPack(PackOrder order, PackView view) {
    WriteDown(order);
    Purchases::Outcome outcome = co_await BuyInStore(order.ProductId, view.Icon, view.Paid);
    // Purchases::Buy also hands over what was left unfinished earlier, so there can be more here
    // than this pack. There can be nothing, too, although he has paid; that is why the answer is
    // IsBought.
    if (!outcome.Rewards.IsEmpty()) co_await RewardHelper::Show(std::move(outcome.Rewards), std::move(view.Look));
    co_return outcome.IsBought;
}

// Prices

std::string DiscountText(double share) {
    // Rounded, not cut: 0.29 * 100 is slightly below 29 as a double and would become 28. A share
    // of 0.25 gives 75 / 10 = 7.5 in Chinese and 25% elsewhere.
    const long percent = std::lround(share * 100);
    const bool isChinese = Profile<GameSettingProfile>()->GetLanguageType() == LanguageType::Chinese;
    std::string text = StringUtils::GetLocalizedString(
        "STORE_OFF_TIPS", isChinese ? ToText(static_cast<double>(100 - percent) / 10) : Format("{0}%\n", percent));
    if (text.ends_with('\n')) text.pop_back();  // some languages put the number last
    return text;
}

// Replaces everything from the first digit to the last and keeps what stands around it. With "4,99
// €" and 9.99 the digits span places 0 to 3 and place 1 is a comma, so the answer is "9,99 €". Two
// decimals are written whatever the text had, and a text without digits gives the bare number.
std::string LikePrice(const std::string& text, double price) {
    const size_t first = text.find_first_of("0123456789"), last = text.find_last_of("0123456789");
    std::string number = Format("{0:0.00}", price);
    if (first == std::string::npos) return number;
    if (last >= first + 3 && text[last - 2] == ',') number[number.size() - 3] = ',';
    return text.substr(0, first) + number + text.substr(last + 1);
}

// At 4.99 and a share of 0.5 the price before was 4.99 / 0.5 = 9.98. A share of 1 would divide by
// zero.
std::string PriceBefore(const std::string& productId, double share) {
    if (share >= 1) return {};
    return LikePrice(Purchases::PriceText(productId), Purchases::Price(productId) / (1 - share));
}

}  // namespace Game
