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

static constexpr int HomeSystem = 401005;

static bool IsOpen() {
    return Config<SystemUnlockConfig>().CheckUnlock(HomeSystem);
}

void GoToManager::GotoHome() {
    IsOpen() ? GoToScene(SharedConsts::SceneNameHome) : Config<SystemUnlockConfig>().TellWhenItOpens(HomeSystem);
}

bool RedPointEventUtil::CheckHomeDecorate() {
    return Profile<DecorationTaskProfile>()->CheckIsNeedShowRedPoint();
}
REGISTER(Badge{
    RedPointEventType::HomeDecorate, {SubjectType::ENET_HomeDecorate_CanDoTask}, RedPointEventUtil::CheckHomeDecorate});
REGISTER(Badge{
    RedPointEventType::Main_HomeBtn, {SubjectType::ENET_HomeDecorate_CanDoTask, SubjectType::ENET_Album_HasNew}, [] {
        return IsOpen() &&
               (RedPointEventUtil::CheckHomeDecorate() || RedPointEventUtil::CheckAlbumCanShowRedPoint(AlbumType::None));
    }});

}  // namespace Game
