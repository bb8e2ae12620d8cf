// A scene with nothing but a level's numbers: ./play --scene LevelDebug --setting Level=21001004
#pragma once

#include "Game/Common/SceneManagement/SceneController.h"

namespace Game {

struct LevelDebugSceneArgs : SceneArgs {};

class LevelDebugSceneController : public AbstractSceneController<LevelDebugSceneController, LevelDebugSceneArgs> {
public:
    Task<> BuildScene() override;

    CLASS(LevelDebugSceneController, SceneController)
};

// Goes to a kitchen by itself, without the game's own way there: ./play --scene RestaurantDebug
class RestaurantDebug : public Component {
protected:
    void OnStart() override;
    CLASS(RestaurantDebug, Component)
};

}  // namespace Game
