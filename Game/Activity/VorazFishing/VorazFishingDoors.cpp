#include "Game/Activity/EventWindow.h"
#include "Game/Activity/VorazFishing/VorazFishingProfile.h"
#include "Game/Activity/VorazFishing/VorazFishingWindow.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RedPoint/Badge.h"
#include "Game/Common/RedPoint/RedPointEventUtil.h"

namespace Game {

REGISTER(EventWindow{"voraz_fishing", OpenWindow<VorazFishingWindow>});

bool RedPointEventUtil::CheckFishingActivityCanShowRedPoint() {
    return Profile<VorazFishingProfile>()->IsWaitClaimFinalReward();
}
REGISTER(Badge{RedPointEventType::FishingActivityBtn,
               {SubjectType::ENET_FishingActivity_CanGetReward},
               RedPointEventUtil::CheckFishingActivityCanShowRedPoint});

}  // namespace Game
