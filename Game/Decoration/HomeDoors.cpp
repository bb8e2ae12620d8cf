#include "Game/Common/Album/AlbumType.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RedPoint/Badge.h"
#include "Game/Common/RedPoint/RedPointEventUtil.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/UI/GoToManager.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Decoration/DecorationTaskProfile.h"

namespace Game {

void GoToManager::GotoHome() {
    constexpr int Home = 401005;
    const auto& systems = Config<SystemUnlockConfig>();
    systems.CheckUnlock(Home) ? GoToScene(SharedConsts::SceneNameHome) : systems.TellWhenItOpens(Home);
}

bool RedPointEventUtil::CheckHomeDecorate() {
    return Profile<DecorationTaskProfile>()->CheckIsNeedShowRedPoint();
}
REGISTER(Badge{
    RedPointEventType::HomeDecorate, {SubjectType::ENET_HomeDecorate_CanDoTask}, RedPointEventUtil::CheckHomeDecorate});
REGISTER(Badge{
    RedPointEventType::Main_HomeBtn, {SubjectType::ENET_HomeDecorate_CanDoTask, SubjectType::ENET_Album_HasNew}, [] {
        return RedPointEventUtil::CheckHomeDecorate() || RedPointEventUtil::CheckAlbumCanShowRedPoint(AlbumType::None);
    }});

}  // namespace Game
