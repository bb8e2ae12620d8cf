/*
 * Decides when the pack is on offer and takes over what the server sends of it. A purchase makes
 * the status Unavailable, which also keeps the window from opening by itself, until another event
 * id arrives.
 */
#include "Game/Activity/BlackFridayPack/BlackFridayPackProfile.h"

#include "Game/Activity/ActivityMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Prop/DrawnRewards.h"
#include "Game/Server/DataModels/Campaign.h"
#include "Game/Server/DataModels/InGameEvent.h"
#include "Game/Store/Purchases.h"

namespace Game {

REGISTER_CLASS(BlackFridayPackProfile);

ActivityStatus BlackFridayPackProfile::GetStatus() const {
    return HaveBought ? ActivityStatus::Unavailable : ServerActivity::GetStatus();
}

bool BlackFridayPackProfile::CanAutoOpenWindow() {
    return GetStatus() == ActivityStatus::IsActive && HaveOpenedFirst == FirstOpenStatus::NotYet &&
           Purchases::IsReady() && IsAssetExists();
}

bool BlackFridayPackProfile::NeedUpdateData() const {
    // Asks the base for the status, so that a purchase alone is no reason to ask the server again.
    return !IsDataFetched || ServerActivity::GetStatus() != ActivityStatus::IsActive ||
           ServerActivity::NeedUpdateData();
}

void BlackFridayPackProfile::UpdateLocalData(const InGameEvent& event) {
    const auto config = event.ConvertConfig<CampaignConfig>();
    // Compared before the base call, which is where another event replaces the last one.
    const bool isNew = event.EventId != EventId;
    ServerActivity::UpdateLocalData(event);
    if (isNew) HaveBought = false;
    ProductId = config.ProductId;
    Discount = config.Discount;
    // Compared with the server's list, not with the drawn one; otherwise random contents could
    // change with a mere refresh.
    if (isNew || ToJsonText(config.Rewards) != ToJsonText(Offered)) {
        Offered = config.Rewards;
        Rewards = RewardHelper::CheckActualRewards(Offered);
    }
    SaveToCache();
    Messages().DispatchMessage(MessageKey::ServerActivity_RefreshData, ActivityName);
}

}  // namespace Game
