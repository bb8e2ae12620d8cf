/*
 * Plays a store on the device, with its own file as the memory. Buy asks the player in a window
 * and writes the purchase into the Till, from where Unfinished reports it until Finish strikes it
 * out. Apart from that, TellServer reports purchases to the game server and repeats this until an
 * answer comes. No Till is kept between calls: a change opens the file, alters the lists and
 * writes them back.
 */
#include "Game/Store/TestStore.h"

#include <algorithm>

#include "Engine/Core/Guard.h"
#include "Engine/Data/Digest.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/KeptFile.h"
#include "Engine/Data/Records.h"
#include "Engine/Platform/Device.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/CommonTips/CommonTipsWindow.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Store/TestPurchase.h"

namespace Game {

REGISTER_CLASS(StoreProductConfig);

namespace {

// Beside the save, but no part of it: a real store forgets nothing when the player begins anew.
struct Till {
    // The two lists empty independently: Finish clears this one, the server's answer the other.
    std::vector<StorePurchase> Unfinished;
    std::vector<StorePurchase> Untold;  // which the game server has yet to hear of
    RECORD(Till, Unfinished, Untold)

    static std::string File() { return Device::Current().PersistentFolder + "/TestStore.json"; }
    // Without a file yet, the till is empty.
    static Till Open() {
        Till till;
        if (std::optional<std::string> text = ReadKeptFile(File()))
            Guarded("reading what was bought", [&] { FromJsonText(*text, till); });
        return till;
    }
    bool Close() const { return WriteKeptFile(File(), ToJsonText(*this)); }
};

// Takes the purchase by value, since the detached task can outlive the list it came from. If the
// call fails, the purchase stays in Untold for the next round. It can go out more than once before
// an answer strikes it out, with the same TransactionId.
Task<> TellServer(StorePurchase purchase) {
    TestPurchaseRequest request;
    request.UserId = LoginUtils::GetBackendId();
    request.ProductId = purchase.ProductId;
    request.TransactionId = purchase.TransactionId;
    if (!co_await ServerHttpApi::TellTestPurchase(request)) co_return;
    // Opened after the wait, not before it: purchases written meanwhile would be lost if an older
    // copy were written back.
    Till till = Till::Open();
    std::erase_if(till.Untold, [&](const StorePurchase& each) { return each.TransactionId == purchase.TransactionId; });
    till.Close();
}
void TellServer() {
    if (!ServerExchange::HasServer()) return;
    for (const StorePurchase& purchase : Till::Open().Untold) TellServer(purchase).Detach();
}

}  // namespace

// A product without a row costs 0, which PriceText shows as a dash and Buy refuses.
double TestStore::Price(const std::string& productId) const {
    const auto& rows = Config<StoreProductConfig>().AllEntries();
    auto row = std::ranges::find(rows, productId, &StoreProductEntry::ProductId);
    return row == rows.end() ? 0 : row->Price;
}
std::string TestStore::PriceText(const std::string& productId) const {
    const double price = Price(productId);
    return price > 0 ? Format("${0:0.00}", price) : "—";
}

Task<bool> TestStore::Buy(std::string productId) {
    if (!_isThere || Price(productId) <= 0) co_return false;
    // Shared between this task and the window's callback, so it lives as long as either needs it.
    // It stays false when the player quits, when a change of scene removes the window, or when
    // none opens.
    auto isBought = std::make_shared<bool>(false);
    CommonTipsWindowData question{.Title = StringUtils::GetLocalizedString("TEST_STORE_TITLE"),
                                  .Tips = StringUtils::GetLocalizedString("TEST_STORE_TIPS", PriceText(productId)),
                                  .ShowConfirmButton = true,
                                  .ConfirmButtonTitle = StringUtils::GetLocalizedString("TEST_STORE_BUY"),
                                  .ConfirmCallback = [isBought] { *isBought = true; },
                                  .ShowQuitButton = true,
                                  .QuitButtonTitle = StringUtils::GetLocalizedString("TEST_STORE_FAIL")};
    auto window = co_await Windows().Open<CommonTipsWindow>(std::move(question));
    while (window) co_await NextFrame();  // a change of the scene takes it away, too
    if (!*isBought) co_return false;
    Till till = Till::Open();
    // A number would begin anew on the player's next device, and be taken for what he has bought before.
    const StorePurchase purchase{"test-" + ToHex(RandomBytes(8)), productId};
    till.Unfinished.push_back(purchase);
    till.Untold.push_back(purchase);
    // If the file can't be written, nothing counts as bought.
    if (!till.Close()) co_return false;
    // Reads Untold from the file, so it has to follow Close.
    TellServer();
    co_return true;
}

// A look at the list also gives purchases that the server hasn't heard of another try.
std::vector<StorePurchase> TestStore::Unfinished() const {
    TellServer();
    return Till::Open().Unfinished;
}
void TestStore::Finish(const std::string& transactionId) {
    Till till = Till::Open();
    std::erase_if(till.Unfinished, [&](const StorePurchase& each) { return each.TransactionId == transactionId; });
    till.Close();
}

}  // namespace Game
