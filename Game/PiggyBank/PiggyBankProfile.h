// A bank that fills with gems while the player wins, and that money opens.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Game/Activity/BaseActivity.h"
#include "Game/Server/DataModels/Offers.h"

namespace Game {

class PiggyBankProfile : public ServerActivity {
public:
    PiggyBankProfile() { ActivityName = "piggy_bank"; }
    ActivityStatus GetStatus() const override;
    std::shared_ptr<Game::PiggyBankConfig> PiggyBankConfig;  // none until the server has sent it

    void OnLevelWon(int difficulty, int stars);  // gems for the bank, if it is open

    std::string GetPigIdleAnimation() const;  // it looks different once it is full
    std::string GetMenuIconAnimation() const override { return GetPigIdleAnimation(); }

    CLASS(PiggyBankProfile, ServerActivity, PiggyBankConfig)
};

}  // namespace Game
