#include "Game/BattlePass/BattlePassProfile.h"

#include "Game/Activity/ActivityManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(BattlePassProfile);
REGISTER(GameActivity{[] { return Profile<BattlePassProfile>(); }});

bool BattlePassProfile::CheckIsActiveStatus(bool) const {
    NotBuilt("BattlePassProfile::CheckIsActiveStatus");
    return GetStatus() == ActivityStatus::IsActive;
}

double BattlePassProfile::GetEndRemainTime() const {
    return TimeKit::GetTimeSpanByDate(EndDateTime());
}

bool BattlePassProfile::IsExtendMaxEnergy() const {
    return GetStatus() == ActivityStatus::IsActive;
}

std::string BattlePassProfile::QueryAssetSuffix() const {
    NotBuilt("BattlePassProfile::QueryAssetSuffix");
    return "Reusable";
}

int BattlePassProfile::QueryCurrentLevelWinScore(const LevelInfo&, bool) const {
    NotBuilt("BattlePassProfile::QueryCurrentLevelWinScore");
    return 0;
}

bool BattlePassProfile::CheckIsCanGetScore(const LevelInfo&, bool) const {
    NotBuilt("BattlePassProfile::CheckIsCanGetScore");
    return false;
}

void BattlePassProfile::AddScore(int, bool, bool) {
    NotBuilt("BattlePassProfile::AddScore");
}

}  // namespace Game
