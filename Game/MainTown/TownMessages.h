#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Engine/Core/Handle.h"
#include "Game/Common/Message/Message.h"
#include "Game/Restaurant/Model/LevelType.h"

namespace Game {

struct CommonRewardWindowData;
struct Reward;
class ThePop;

// A level whose start window shall open.
struct LevelParam {
    int levelId = 0;
    LevelType levelType{};
};

namespace MessageKey {
NUMBERED_MESSAGE(3, Main_CameraMove, bool)
NUMBERED_MESSAGE(4, Mian_Initialized)
NUMBERED_MESSAGE(29, ScenesBridge_Show)
NUMBERED_MESSAGE(30, ScenesBridge_Hide)
NUMBERED_MESSAGE(31, ScenesBridge_HomeRootShowd)
NUMBERED_MESSAGE(40, HomeBuilding_BackToTownCity)
NUMBERED_MESSAGE(41, HomeBuilding_SwitchToHomeScene)
NUMBERED_MESSAGE(42, HomeBuilding_BackToHomeRoot)
NUMBERED_MESSAGE(43, HomeBuilding_MoveToHomeScene)
NUMBERED_MESSAGE(44, MainTown_ClickBuilding)
NUMBERED_MESSAGE(45, MainTown_Ads_RemoveLiveAdPopsGoList, Handle<ThePop>)
NUMBERED_MESSAGE(46, MainTown_Ads_RefreshAdPopsGoList)
NUMBERED_MESSAGE(47, MainTown_MoveCameraToTarget, int, Callback)
NUMBERED_MESSAGE(48, MainTown_UpgradeWindowTimer)
NUMBERED_MESSAGE(49, MainTown_AfterGameWinCheckOpenWindow, LevelParam, int)
NUMBERED_MESSAGE(50, MainTown_StartCheckActivityGuide)
NUMBERED_MESSAGE(51, MainTown_RestaurantKeyFlyEnd)
NUMBERED_MESSAGE(53, MainMapWindow_ShowReward, std::vector<Reward>, std::shared_ptr<CommonRewardWindowData>,
                 std::string)
NUMBERED_MESSAGE(54, MainWindow_SkipLevel)
NUMBERED_MESSAGE(55, MainMapWindow_ShowEnd)
NUMBERED_MESSAGE(56, MainMapWindow_CheckShowGetScoreAndKey)
NUMBERED_MESSAGE(57, MainMapWindow_OpenList)
NUMBERED_MESSAGE(305, ModalWindow_EnqueueLevelSelectWindow, LevelParam)
NUMBERED_MESSAGE(306, ModalWindow_EndOfQueueCheck)
NUMBERED_MESSAGE(307, ModalWindow_ClearQueue)
}  // namespace MessageKey

}  // namespace Game
