#include "Game/Common/Community/CommunityProfile.h"

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Persistence/UncountedProfile.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"

namespace Game {

REGISTER_CLASS(CommunityProfile);
REGISTER(UncountedProfile{CommunityProfile::SimpleName});

static constexpr double Day = 24 * 60 * 60;

DateTime CommunityProfile::LastOpenDateTime() const {
    if (LastOpenTime.empty()) return TimeKit::GetServerTimeUtc().AddSeconds(-10 * Day);
    return DateTimeUtils::Convert2DateTime(LastOpenTime);
}

bool CommunityProfile::CheckShowCommunityWindow() const {
    return !HasCommunity &&
           Profile<RestaurantProfile>()->LevelId >= Config<SystemUnlockConfig>().GetUnlockLevelUId(Systems::Community);
}

bool CommunityProfile::CanAutoOpenWindow() const {
    return CheckShowCommunityWindow() && TimeKit::CheckDateExceededUtcTime(LastOpenDateTime().AddSeconds(7 * Day));
}

void CommunityProfile::UpdateLastOpenTime() {
    LastOpenTime = DateTimeUtils::ToUnifiedString(TimeKit::GetServerTimeUtc());
    SaveToCache();
}

void CommunityProfile::SetHasCommunity(bool has) {
    HasCommunity = has;
    SaveToCache();
}

}  // namespace Game
