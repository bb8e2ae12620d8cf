// The one offer for new players. It begins when they are ready for it, lasts some hours, and never comes again.
#pragma once

#include <string>

#include "Game/Activity/BaseActivity.h"

namespace Game {

struct ShopEntry;

class WelcomePackProfile : public BaseActivity, public IMessageReceiver {
public:
    WelcomePackProfile() { ActivityName = "welcome_pack"; }
    bool IsPurchased = false;

    ActivityStatus GetStatus() const override;
    bool CanAutoOpenWindow() override;
    std::vector<std::string> GetAssetLabels() const override { return {"Label_WelcomePack"}; }

    void RegisterMessages() override;
    void RemoveMessages() override;

    CLASS(WelcomePackProfile, BaseActivity, IsPurchased)

private:
    void CheckActive();
    void BoughtPack(const std::string& activityName);
    void OnPurchaseSuccess(const ShopEntry* row);
};

}  // namespace Game
