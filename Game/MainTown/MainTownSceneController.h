// The town, from which the player reaches everything.
#pragma once

#include "Engine/Core/Fields.h"
#include "Game/Common/SceneManagement/UnbuiltSceneController.h"

namespace Game {

// What the town opens when the player comes home to it.
ENUM(HomeBackActionType, None, ActiveReturn, OpenLevelSelectWindow, OpenWorkTableUpgradeWindow, OpenPropUpgradeWindow)

struct MainTownSceneArgs : SceneArgs {};

class MainTownSceneController : public UnbuiltSceneController<MainTownSceneController, MainTownSceneArgs> {
public:
    // Set by whoever sends the player to the town; the town acts on it once.
    static inline Game::HomeBackActionType HomeBackActionType = Game::HomeBackActionType::None;

    static inline int BuildingId = 0;  // where the town looks when it is entered next; 0: where it looked before

    CLASS(MainTownSceneController, SceneController)
};

}  // namespace Game
