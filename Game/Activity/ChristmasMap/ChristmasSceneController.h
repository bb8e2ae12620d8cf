// The road to the hut, in a scene of its own. The first two visits begin with a lesson, the last one in the hut.
#pragma once

#include "Game/Common/SceneManagement/SceneController.h"

namespace Game {

class ChristmasMapLevelController;

struct ChristmasSceneArgs : SceneArgs {};

class ChristmasSceneController : public AbstractSceneController<ChristmasSceneController, ChristmasSceneArgs> {
public:
    Task<> BuildScene() override;
    Task<> CamaraMoveTo(Vec3 position, float seconds);

protected:
    void OnLoadingCompleted() override { Arrive().Detach(); }

private:
    Task<> InitTown();
    Task<> Arrive();
    Task<> GiveLesson(int visit);

    Handle<ChristmasMapLevelController> _levelController;

    CLASS(ChristmasSceneController, SceneController)
};

}  // namespace Game
