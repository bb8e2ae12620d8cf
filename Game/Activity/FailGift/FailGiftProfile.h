// A consolation for whoever comes to the town from a lost level. It shows itself once in a player's life.
#pragma once

#include <memory>

#include "Game/Activity/BaseActivity.h"

namespace Game {

struct CampaignConfig;

ENUM(FailGiftOpenedState, Opened, NotOpened)

class FailGiftProfile : public BaseActivity, public IMessageReceiver {
public:
    FailGiftProfile() { ActivityName = "cheer_up_special_offer"; }

    FailGiftOpenedState openedState = FailGiftOpenedState::NotOpened;  // saved under this name

    void RegisterMessages() override;
    void RemoveMessages() override;
    Task<> CheckRewardFormRemote();
    const CampaignConfig* Campaign() const { return _campaignConfig.get(); }  // null until the server has answered

    bool CanAutoOpenWindow() override;
    std::vector<std::string> GetAssetLabels() const override { return {"Label_FailGift"}; }

    CLASS(FailGiftProfile, BaseActivity, openedState)

private:
    std::shared_ptr<CampaignConfig> _campaignConfig;
};

}  // namespace Game
