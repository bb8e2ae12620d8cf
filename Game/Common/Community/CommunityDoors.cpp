#include "Game/Common/Community/CommunityProfile.h"
#include "Game/Common/Community/CommunityWindow.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RedPoint/Badge.h"
#include "Game/Common/RedPoint/RedPointEventUtil.h"
#include "Game/MainTown/TownPopups.h"

namespace Game {

bool RedPointEventUtil::CheckCommunityReward() {
    return Profile<CommunityProfile>()->CheckShowCommunityWindow();
}
REGISTER(Badge{
    RedPointEventType::CommunityReward, {SubjectType::ENET_CommunityReward}, RedPointEventUtil::CheckCommunityReward});

REGISTER(TownPopup::When<CommunityWindow>(TownPopup::Community, [] {
    return CommunityWindow::HasPage() && Profile<CommunityProfile>()->CanAutoOpenWindow();
}));

}  // namespace Game
