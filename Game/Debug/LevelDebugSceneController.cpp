/*
 * Starts developers at a level's numbers or straight in a kitchen, each through a class of its
 * own.
 */
#include "Game/Debug/LevelDebugSceneController.h"

#include "Engine/Stage/Scene.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/Settings.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Debug/Developers.h"
#include "Game/Debug/LevelDebugDialog.h"
#include "Game/Restaurant/Model/LevelInfo.h"

namespace Game {

SCENE_CONTROLLER(LevelDebugSceneController, "LevelDebug");
REGISTER_CLASS(RestaurantDebug);

Task<> LevelDebugSceneController::BuildScene() {
    co_await UISystem().Initialize();
    // Without a Level setting, or with 0, the level chosen before stays.
    if (const double level = Settings::GetNumber("Level", 0))
        Developers::ChooseLevel(static_cast<int>(level), ChosenLevel().LevelType);
    co_await LevelDebugDialog::Open(false);
}

void RestaurantDebug::OnStart() {
    // Captures nothing, because the closure is gone before the two seconds are over.
    []() -> Task<> {
        co_await Seconds(2);
        Scene::Load(std::string(SharedConsts::SceneNameGameScene), false);
    }()
                .Detach();
}

}  // namespace Game
