// For developers who tune a level: what it asks for, and what the game makes of it for this player.
//
//     ./play --scene LevelDebug --setting Level=21001004
#pragma once

#include "Engine/Canvas/CanvasText.h"
#include "Game/Common/SceneManagement/SceneController.h"

namespace Game {

class LevelDebugDialog : public Component {
public:
    Handle<CanvasText> Title, Asked, WorkedOut;

    void Initialize();  // with the chosen level, else with the player's next one

    CLASS(LevelDebugDialog, Component, Title, Asked, WorkedOut)
};

struct LevelDebugSceneArgs : SceneArgs {};

class LevelDebugSceneController : public AbstractSceneController<LevelDebugSceneController, LevelDebugSceneArgs> {
public:
    Handle<LevelDebugDialog> DebugPanel;

    Task<> BuildScene() override;

    CLASS(LevelDebugSceneController, SceneController, DebugPanel)
};

}  // namespace Game
