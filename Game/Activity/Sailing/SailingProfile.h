// The boat race.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Game/Activity/BaseActivity.h"
#include "Game/Server/DataModels/MiniGames.h"

namespace Game {

ENUM(SailingState, WaitJoin, Active, WaitClaim)

struct SailingPlayerData {
    std::string Id;
    bool IsSelf = false;
};

struct SailingInfo {
    Game::SailingState SailingState = Game::SailingState::WaitJoin;
    std::vector<SailingPlayerData> PlayerDatas;
};

class SailingProfile : public ServerActivity, public ISideMenuRank, public IMessageReceiver {
public:
    SailingProfile() { ActivityName = "general_sailing"; }
    ActivityStatus GetStatus() const override;

    std::shared_ptr<SailConfig> EventConfig;  // none until the server has sent it
    SailingInfo EventParameters;

    int GetRank(const std::string& playerId) const;

    MenuCaption GetMenuCaption() const override;
    std::optional<int> ShownRank() const override;  // the player's, while boats are on the water
    void RegisterMessages() override;
    void RemoveMessages() override;

    CLASS(SailingProfile, ServerActivity, EventConfig)

private:
    void RefreshEntry();
};

}  // namespace Game
