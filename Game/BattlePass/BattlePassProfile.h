// The season pass.
#pragma once

#include "Game/Activity/BaseActivity.h"

namespace Game {

struct LevelInfo;

class BattlePassProfile : public ServerActivity {
public:
    BattlePassProfile() { ActivityName = "season_pass"; }

    bool CheckIsActiveStatus(bool checkConfigData) const;
    double GetEndRemainTime() const;                                           // seconds
    bool IsExtendMaxEnergy() const;                                            // the player may have more hearts
    std::string QueryAssetSuffix() const;                                      // of this season's parts of windows
    int QueryCurrentLevelWinScore(const LevelInfo& level, bool inGame) const;  // 0: a win brings none
    bool CheckIsCanGetScore(const LevelInfo& level, bool inGame) const;
    void AddScore(int score, bool inGame, bool isForce = false);  // while the pass runs, or by force
    std::string GetMenuIconName() const override { return ActivityName + "_" + QueryAssetSuffix(); }

    CLASS(BattlePassProfile, ServerActivity)
};

}  // namespace Game
