/*
 * Settles whether clothes can be paid for, sells them, and fills the purse for a present. CanPay
 * is asked first and does the talking with the player; Buy then hands price, skin and the way to
 * mark it as owned to a single Sell call and reports whether that gave a result.
 */
#include "Game/DressUp/Shop/ClothingPurchase.h"

#include "Game/Common/CommonRewardUI/GemPayment.h"
#include "Game/Common/CommonRewardUI/Sale.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/HUD/CurrencyHelpWindows.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Game/UserData/FirstProfile.h"

namespace Game {

static Task<> ExplainDressCoins(FirstType explained) {
    auto firsts = Profile<FirstProfile>();
    if (firsts->CheckFirstFinishedStatus(explained)) co_return;
    TouchHold hold;
    co_await Milliseconds(500);  // after the words about the missing money
    // Marked before the window opens, so a later refusal with the same explanation ends at the
    // check above.
    firsts->SetFirstFinishedStatus(explained);
    co_await Windows().Open<ClothingTokenHelpWindow>();
}

bool ClothingPurchase::CanPay(int currencyId, int price, FirstType explained) {
    const CurrencyType type = Config<CurrencyConfig>().GetCurrencyType(currencyId);
    // Gems leave here early, so the dress coin window never follows a lack of them.
    if (type == CurrencyType::Gem) return HasGemsOrOpensShop(price);
    if (Profile<CurrencyProfile>()->CheckCurrencyNumById(currencyId, price, true)) return true;
    if (type == CurrencyType::DressCoin) ExplainDressCoins(explained).Detach();
    return false;
}

bool ClothingPurchase::Buy(const SkinEntry& skin, int price, const std::string& channel) {
    return Sell({.CurrencyId = skin.CurrencyId,
                 .Price = price,
                 .Reason = {channel, skin.Id, 1},
                 .IsOffered = [&] { return !skin.CheckIsOwned(); },
                 .Mark = [&] { skin.OnRewardedAndNotAddDisplayed(); }})
        .has_value();
}

void ClothingPurchase::GiveMissingMoney(const SkinEntry& skin, int price) {
    auto purse = Profile<CurrencyProfile>();
    // With a price of 300 and 120 in the purse, 180 are added. With 500 the difference is -200,
    // and the purse stays as it is.
    const int64_t missing = price - purse->GetCurrencyNumById(skin.CurrencyId);
    if (missing > 0) purse->AddCurrencyNumById(skin.CurrencyId, missing);
}

}  // namespace Game
