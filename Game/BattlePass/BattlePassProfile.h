// The season pass.
#pragma once

#include "Game/Activity/BaseActivity.h"

namespace Game {

class BattlePassProfile : public ServerActivity {
public:
    bool CheckIsActiveStatus(bool checkConfigData) const;
    double GetEndRemainTime() const;                              // seconds
    bool IsExtendMaxEnergy() const;                               // the player may have more hearts
    void AddScore(int score, bool inGame, bool isForce = false);  // while the pass runs, or by force

    CLASS(BattlePassProfile, ServerActivity)
};

}  // namespace Game
