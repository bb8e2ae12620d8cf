/*
 * Fetches the consolation campaign when the player taps play, so that it can be at hand if the
 * level is lost. CanAutoOpenWindow then decides in the town whether to show it. The campaign is
 * kept in memory only, while openedState is saved.
 */
#include "Game/Activity/FailGift/FailGiftProfile.h"

#include "Game/Activity/SpecialOffer/Campaigns.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/GameStart/GameStartMessages.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Server/DataModels/Campaign.h"
#include "Game/Server/NetworkHelper.h"

namespace Game {

REGISTER_CLASS(FailGiftProfile);

void FailGiftProfile::RegisterMessages() {
    // Registered under the same LifeId that RemoveMessages uses; with another key the removal
    // would miss it.
    Messages().RegisterMessage(MessageKey::GameStartWindow_PlayButtonTapped, LifeId(this),
                               [this] { CheckRewardFormRemote().Detach(); });
}
void FailGiftProfile::RemoveMessages() {
    Messages().RemoveMessage(LifeId(this));
}

Task<> FailGiftProfile::CheckRewardFormRemote() {
    // Without an answer the campaign from an earlier tap stays.
    if (auto campaign = co_await AskForCampaign(ActivityName))
        _campaignConfig = std::make_shared<CampaignConfig>(std::move(*campaign));
}

bool FailGiftProfile::CanAutoOpenWindow() {
    // The campaign is tested before its rewards are read, as it's null until an answer has come.
    return NetworkHelper::CheckConnections() && Config<SystemUnlockConfig>().CheckUnlock(Systems::ComfortGift) &&
           openedState == FailGiftOpenedState::NotOpened && _campaignConfig && !_campaignConfig->Rewards.empty() &&
           ChosenLevel().GameResult == GameResult::Failed && IsAssetExists();
}

}  // namespace Game
