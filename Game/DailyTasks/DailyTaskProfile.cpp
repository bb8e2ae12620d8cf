#include "Game/DailyTasks/DailyTaskProfile.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(DailyTaskProfile);

bool DailyTaskProfile::AnyTaskCanComplete(RefreshType) const {
    NotBuilt("DailyTaskProfile::AnyTaskCanComplete");
    return false;
}

bool DailyTaskProfile::AnyGiftReceivable(RefreshType) const {
    NotBuilt("DailyTaskProfile::AnyGiftReceivable");
    return false;
}

void DailyTaskProfile::OnObtainConsumables(int) {
    NotBuilt("DailyTaskProfile::OnObtainConsumables");
}

}  // namespace Game
