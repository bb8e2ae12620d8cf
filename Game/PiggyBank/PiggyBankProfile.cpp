#include "Game/PiggyBank/PiggyBankProfile.h"

#include "Game/Activity/ActivityManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(PiggyBankProfile);
REGISTER(GameActivity{[] { return Profile<PiggyBankProfile>(); }});

ActivityStatus PiggyBankProfile::GetStatus() const {
    NotBuilt("PiggyBankProfile::GetStatus");
    return ActivityStatus::Unavailable;
}

void PiggyBankProfile::OnLevelWon(int, int) {
    NotBuilt("PiggyBankProfile::OnLevelWon");
}

std::string PiggyBankProfile::GetPigIdleAnimation() const {
    NotBuilt("PiggyBankProfile::GetPigIdleAnimation");
    return "idle_undone";
}

}  // namespace Game
