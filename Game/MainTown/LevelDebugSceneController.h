// For developers: tunes one level. The scene holds the panel that shows and changes the level's numbers.
#pragma once

#include "Game/Common/SceneManagement/SceneController.h"

namespace Game {

class ILevelDebugPanel {
public:
    virtual ~ILevelDebugPanel() = default;
    virtual void Initialize() = 0;
};

struct LevelDebugSceneArgs : SceneArgs {};

class LevelDebugSceneController : public AbstractSceneController<LevelDebugSceneController, LevelDebugSceneArgs> {
public:
    Handle<ILevelDebugPanel> DebugPanel;

    Task<> BuildScene() override;

    CLASS(LevelDebugSceneController, SceneController, DebugPanel)
};

}  // namespace Game
