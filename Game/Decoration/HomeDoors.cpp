/*
 * Connects the home with the rest of the game: the way in through GoToManager, the button on the
 * main HUD and two red-point badges. IsOpen guards the way in, where a locked home leads to a
 * notice instead of a scene change, and it also guards the button's badge. Both badges ask
 * CanDecorate, so they agree about tasks once the home is open.
 */
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RedPoint/Badge.h"
#include "Game/Common/RedPoint/RedPointEventUtil.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/UI/GoToManager.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Decoration/DecorationTaskProfile.h"
#include "Game/Decoration/HomeSceneController.h"
#include "Game/MainHud/HudFeature.h"
#include "Game/MainTown/HomeMessages.h"

namespace Game {

static bool IsOpen() {
    return Config<SystemUnlockConfig>().CheckUnlock(Systems::Home);
}

void GoToManager::GotoHome() {
    IsOpen() ? GoToScene(SharedConsts::SceneNameHome) : Config<SystemUnlockConfig>().TellWhenItOpens(Systems::Home);
}

// The town walks there.
REGISTER(HudFeature{"BtnHome", Systems::Home,
                    [] { Messages().DispatchMessage(MessageKey::HomeBuilding_MoveToHomeScene); },
                    RedPointEventType::Main_HomeBtn});

static bool CanDecorate() {
    return Profile<DecorationTaskProfile>()->CheckIsNeedShowRedPoint();
}
REGISTER(Badge{RedPointEventType::HomeDecorate, {SubjectType::ENET_HomeDecorate_CanDoTask}, CanDecorate});
REGISTER(Badge{
    RedPointEventType::Main_HomeBtn, {SubjectType::ENET_HomeDecorate_CanDoTask, SubjectType::ENET_Album_HasNew}, [] {
        // While the home is locked the button shows no dot, even if a task could be done.
        // Afterwards a task or a notice from the album is enough.
        return IsOpen() && (CanDecorate() || RedPointEventUtil::CheckNoticState(RedPointEventType::Main_AlbumBtn));
    }});

}  // namespace Game
