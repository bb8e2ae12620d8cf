/*
 * Registers the badge for the community reward, which shows as long as the saved profile says that
 * the player can still be invited.
 */
#include "Game/Common/GameComponent/GameSetting/CommunityProfile.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RedPoint/Badge.h"
#include "Game/Common/RedPoint/RedPointEventUtil.h"

namespace Game {

bool RedPointEventUtil::CheckCommunityReward() {
    return Profile<CommunityProfile>()->CheckShowCommunityWindow();
}
REGISTER(Badge{
    RedPointEventType::CommunityReward, {SubjectType::ENET_CommunityReward}, RedPointEventUtil::CheckCommunityReward});

}  // namespace Game
