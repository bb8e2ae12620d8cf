#include "Game/Common/Community/CommunityProfile.h"
#include "Game/Common/Community/CommunityWindow.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RedPoint/Badge.h"
#include "Game/MainTown/TownPopups.h"

namespace Game {

REGISTER(Badge{
    RedPointEventType::CommunityReward, {SubjectType::ENET_CommunityReward}, [] {
        return Profile<CommunityProfile>()->CheckShowCommunityWindow();
    }});

REGISTER(TownPopup::When<CommunityWindow>(
    [] { return CommunityWindow::HasPage() && Profile<CommunityProfile>()->CanAutoOpenWindow(); }, 38));

}  // namespace Game
