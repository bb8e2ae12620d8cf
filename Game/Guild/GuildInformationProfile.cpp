#include "Game/Guild/GuildInformationProfile.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(GuildInformationProfile);

bool GuildInformationProfile::AnyTaskCanClaim() const {
    NotBuilt("GuildInformationProfile::AnyTaskCanClaim");
    return false;
}

void GuildInformationProfile::CheckGuildTask(DailyTaskType, int, SetValueMethod) {
    NotBuilt("GuildInformationProfile::CheckGuildTask");
}

}  // namespace Game
