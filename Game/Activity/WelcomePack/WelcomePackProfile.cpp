/*
 * Keeps the state of a one-time offer: when it ends and whether it was bought. A tap on play or a
 * completed level leads to CheckActive, which starts the clock once the system is unlocked.
 * GetStatus then works out from the end time and IsPurchased whether the offer stands. Purchases
 * arrive as messages, and both ways of buying end in BoughtPack.
 */
#include "Game/Activity/WelcomePack/WelcomePackProfile.h"

#include "Game/Activity/ActivityConfig.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/Shop/PurchaseMessages.h"
#include "Game/Common/GameComponent/Shop/ShopConfig.h"
#include "Game/Common/GameComponent/Shop/ShopCounter.h"
#include "Game/Common/GameComponent/Shop/ShopMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/GameStart/GameStartMessages.h"
#include "Game/Restaurant/LevelMessages.h"
#include "Game/Server/NetworkHelper.h"
#include "Game/Store/Purchases.h"

namespace Game {

REGISTER_CLASS(WelcomePackProfile);

// Once in his life, so it is never set again.
void WelcomePackProfile::CheckActive() {
    // An empty EndTime means the offer has not begun. It stays filled after the offer runs out,
    // which is what keeps a second one from starting.
    if (!EndTime.empty() || !Config<SystemUnlockConfig>().CheckUnlock(Systems::WelcomeOffer)) return;
    const int hours = Config<ActivityConfig>().GetTimeLengthByActivityName(ActivityName);
    EndTime = DateTimeUtils::ToUnifiedString(TimeKit::GetServerTimeUtc().AddHours(hours));
    SaveToCache();
}

ActivityStatus WelcomePackProfile::GetStatus() const {
    const bool isOn = !EndTime.empty() && !IsPurchased && GetEndRemainTime() > 0;
    return isOn ? ActivityStatus::IsActive : ActivityStatus::Unavailable;
}

bool WelcomePackProfile::CanAutoOpenWindow() {
    return AutoOpenWindow && GetStatus() == ActivityStatus::IsActive && IsAssetExists() && Purchases::IsReady() &&
           NetworkHelper::CheckConnections();
}

void WelcomePackProfile::BoughtPack(const std::string& activityName) {
    if (activityName != ActivityName) return;
    IsPurchased = true;
    SaveToCache();
}

// The shop sells the same basket.
void WelcomePackProfile::OnPurchaseSuccess(const ShopEntry* row) {
    // Sent as a message and not set here, so a shop purchase takes the same road through
    // BoughtPack as the offer's own.
    if (row && row->Id == ShopCounter::WelcomePack) Messages().DispatchMessage(MessageKey::BoughtPack, ActivityName);
}

void WelcomePackProfile::RegisterMessages() {
    using namespace MessageKey;
    Messages().RegisterMessage(GameStartWindow_PlayButtonTapped, this, &WelcomePackProfile::CheckActive);
    // The lambda drops the two arguments of this message, which CheckActive doesn't take.
    Messages().RegisterMessage(LevelManager_LevelComplete, this, [this](const auto&, const auto&) { CheckActive(); });
    // The key needs its qualifier: inside this class a bare BoughtPack would find the method
    // first.
    Messages().RegisterMessage(MessageKey::BoughtPack, this, &WelcomePackProfile::BoughtPack);
    Messages().RegisterMessage(Shop_PurchaseSuccess, this, &WelcomePackProfile::OnPurchaseSuccess);
}
void WelcomePackProfile::RemoveMessages() {
    Messages().RemoveMessage(this);
}

}  // namespace Game
