// The misprinted price: a pack that the event server offers. Random contents are drawn when it comes, so the player
// sees what he buys.
#pragma once

#include <vector>

#include "Game/Activity/BaseActivity.h"
#include "Game/Common/Prop/Reward.h"

namespace Game {

ENUM(FirstOpenStatus, NotYet, Opened)

class BlackFridayPackProfile : public ServerActivity {
public:
    BlackFridayPackProfile() { ActivityName = "campaign_black_friday"; }

    FirstOpenStatus HaveOpenedFirst = FirstOpenStatus::NotYet;  // for good: later ones wait in the menu
    std::string ProductId;
    float Discount = 0;
    std::vector<Reward> Rewards;
    bool HaveBought = false;

    ActivityStatus GetStatus() const override;
    bool CanAutoOpenWindow() override;
    std::vector<std::string> GetAssetLabels() const override { return {"Label_BlackFridayPack"}; }
    bool NeedUpdateData() const override;
    std::vector<Reward> TakeUncollected() override { return {}; }  // it only sells

    CLASS(BlackFridayPackProfile, ServerActivity, HaveOpenedFirst, ProductId, Discount, Rewards, HaveBought, Offered)

protected:
    void UpdateLocalData(const InGameEvent& event) override;

private:
    std::vector<Reward> Offered;  // as the server names them, before anything was drawn
};

}  // namespace Game
