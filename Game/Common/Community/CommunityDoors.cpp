#include "Game/Common/Community/CommunityProfile.h"
#include "Game/Common/Community/CommunityWindow.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RedPoint/Badge.h"
#include "Game/MainTown/TownPopups.h"

namespace Game {

// Once a week, until the player has been there: a badge that never goes out says nothing.
static bool IsInviting() {
    return CommunityWindow::HasPage() && Profile<CommunityProfile>()->CanAutoOpenWindow();
}
REGISTER(Badge{RedPointEventType::CommunityReward, {SubjectType::ENET_CommunityReward}, IsInviting});
REGISTER(TownPopup::When<CommunityWindow>(IsInviting, 38));

}  // namespace Game
