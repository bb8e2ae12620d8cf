#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/Session.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Decoration/DecorationMainWindow.h"
#include "Game/MainTown/MainTownSceneController.h"

namespace Game {

bool LeaveHomeFor(HomeBackActionType window) {
    if (!Windows().FindUIView<DecorationMainWindow>()) return false;
    MainTownSceneController::HomeBackActionType = window;
    GoToScene(SharedConsts::SceneNameMainTown);
    return true;
}

REGISTER(SessionEnd{[] {
    MainTownSceneController::HomeBackActionType = HomeBackActionType::None;
    MainTownSceneController::BuildingId = 0;
}});

}  // namespace Game
