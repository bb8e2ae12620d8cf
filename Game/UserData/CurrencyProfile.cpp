/*
 * Keeps one balance entry for each currency id and makes it with 0 the first time that id is asked
 * for. Adding and spending follow the same path: change the amount, save it to the cache, ask for
 * the store at the end of the frame, and only then tell the listeners. Spending first has to pass
 * the balance check, and afterwards also reports what the money went for. Calls that name a
 * currency type are turned into an id through CurrencyConfig before they reach an entry.
 */
#include "Game/UserData/CurrencyProfile.h"

#include "Engine/Core/Guard.h"
#include "Engine/Core/Log.h"
#include "Engine/Data/Version.h"
#include "Engine/Platform/Device.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Persistence/StoreAtFrameEnd.h"
#include "Game/Common/Persistence/UncountedProfile.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Decoration/DecorationTaskConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyDisplayMessages.h"
#include "Game/UserData/CurrencyMessages.h"
#include "Game/UserData/EarnedCurrencyMessages.h"

namespace Game {

REGISTER_CLASS(CurrencyProfile);
REGISTER(UncountedProfile{CurrencyProfile::SimpleName});

namespace {

// RestDecorateCoin sets the balance to the star cost of this task.
constexpr int FirstDecorationTask = 19010011;

// The statistics count in 32 bits.
int ToMessage(int64_t amount) {
    return static_cast<int>(amount);
}

}  // namespace

// Balance queries end here too, so merely asking for an unknown id adds an entry and saves it. The
// pointer leads to the kept entry itself: whoever changes Amount through it has to call
// SaveToCache afterwards, as the methods below do.
std::shared_ptr<CurrencyData> CurrencyProfile::GetCurrencyData(int id) {
    if (auto currency = FindById(Currencies, id)) return currency;
    auto currency = std::make_shared<CurrencyData>();
    currency->Id = id;
    Currencies.push_back(currency);
    SaveToCache();
    return currency;
}

int64_t CurrencyProfile::GetCurrencyNumByType(CurrencyType type) {
    return GetCurrencyNumById(Config<CurrencyConfig>().GetCurrencyIdByType(type));
}

// The amount is changed before Announce runs, so a listener that reads the balance already sees
// the new one.
void CurrencyProfile::AddCurrencyNumById(int currencyId, int64_t num, bool refreshHud) {
    Log::Info(Format("[Currency] {0} + {1}", currencyId, num));
    GetCurrencyData(currencyId)->Amount += num;
    SaveToCache();
    StoreAtFrameEnd();
    Announce(currencyId, num, refreshHud);
}

bool CurrencyProfile::SubCurrencyNumById(int currencyId, int64_t num, const CurrencySpentReason& spentReason,
                                         bool refreshHud) {
    // Something free counts as paid: no balance is touched and no message goes out.
    if (num == 0) return true;
    // A negative price would pass the balance check and then raise the balance: with 10 held and a
    // price of -5, 10 >= -5 holds and 10 - (-5) makes 15.
    if (num < 0) {
        Log::Error(Format("[Currency] {0} can't pay {1} of {2}", spentReason.Channel, num, currencyId));
        return false;
    }
    // From here on the payment can't be refused. With 50 held and a price of 20, the balance
    // becomes 30, the change is announced as -20 and the spending is reported as 20.
    if (!CheckCurrencyNumById(currencyId, num, true)) return false;
    Log::Info(Format("[Currency] {0} - {1}", currencyId, num));
    GetCurrencyData(currencyId)->Amount -= num;
    SaveToCache();
    StoreAtFrameEnd();
    Announce(currencyId, -num, refreshHud);
    // This has a guard of its own, apart from the one in Announce, so that trouble in either
    // leaves the other, and the result true, as they are.
    Guarded("telling what a currency was spent for", [&] {
        Messages().DispatchMessage(MessageKey::UserResources_CostCurrency, currencyId, ToMessage(num), spentReason);
    });
    return true;
}

// Whoever pays or gets the money goes on with the other half of it, whatever happens to a listener.
void CurrencyProfile::Announce(int currencyId, int64_t change, bool refreshHud) {
    // The type is looked up inside the guard as well, because the balance has changed by now and a
    // failing lookup must not stop the caller either.
    Guarded("telling that a currency has changed", [&] {
        CurrencyType type = Config<CurrencyConfig>().GetCurrencyType(currencyId);
        Messages().DispatchMessage(MessageKey::UserResources_ChangeNum, type);
        Messages().DispatchMessage(MessageKey::UserResources_CurrencyChange, type, ToMessage(change), refreshHud);
    });
}

// Holding exactly the price is enough. The tip is for real attempts to pay; by default the
// question is answered without showing the player anything.
bool CurrencyProfile::CheckCurrencyNumById(int currencyId, int64_t num, bool showTips) {
    if (GetCurrencyNumById(currencyId) >= num) return true;
    Log::Info(Format("[Currency] {0} is short of {1}", currencyId, num));
    if (showTips) {
        std::string icon =
            Format("<img src='ui://CommonResIconPackage/icon_{0}' width='100' height='100'/>", currencyId);
        UIWindowHelper::ShowTips(StringUtils::GetLocalizedString("TIPS_NOT_ENOUGH_MONEY", icon), 2);
    }
    return false;
}

void CurrencyProfile::SetCurrencyNumByType(CurrencyType type, int64_t num, bool refreshHud) {
    int id = Config<CurrencyConfig>().GetCurrencyIdByType(type, Profile<RestaurantProfile>()->CurCityId());
    // Replaces the balance whatever it was before, and makes the entry if there is none.
    GetCurrencyData(id)->Amount = num;
    SaveToCache();
    StoreAtFrameEnd();
    Announce(id, num, refreshHud);
}

void CurrencyProfile::AddCityCoin(int64_t num, const std::string& channel, bool isCurrentCity, bool refreshHud) {
    int id = Config<CurrencyConfig>().GetCityCoinId(isCurrentCity);
    AddCurrencyNumById(id, num, refreshHud);
    // Goes out after the coins are in the balance, and adds what the general messages lack: the
    // channel they came from.
    Messages().DispatchMessage(MessageKey::UserResources_GetCurrency, id, ToMessage(num), channel);
}

void CurrencyProfile::RestDecorateCoin() {
    int id = Config<CurrencyConfig>().GetCurrencyIdByType(CurrencyType::DecorateCoin);
    // Coins already held are replaced, not added to.
    GetCurrencyData(id)->Amount = Config<DecorationTaskConfig>().GetCostStarsById(FirstDecorationTask);
    SaveToCache();
    StoreAtFrameEnd();
}

// Since that version everything in the home costs three times as much.
void CurrencyProfile::OnUpdated(const Version& before) {
    const Version corrected = *Version::Read("0.1.19");
    std::optional<Version> running = Version::Read(Device::Current().Version);
    // Only an update that crosses the corrected version counts: from 0.1.18 to 0.1.20 goes on,
    // from 0.1.19 to 0.1.20 does not. The test for an unreadable running version must stay before
    // the one that dereferences it.
    if (before >= corrected || !running || *running < corrected) return;
    int64_t held = GetCurrencyNumById(CurrencyConfig::DecorateCoin);
    if (held < 1) return;
    Log::Info("[存档修正]--- Version 0.1.19  补偿道具 1100200 " + std::to_string(held * 2));
    // Adding twice the held amount makes it three times as much: 10 held, 20 added, 30 in the end.
    AddCurrencyNumById(CurrencyConfig::DecorateCoin, held * 2, true);
}

}  // namespace Game
