// The base of controllers whose scene is not built yet. Such a scene shows what its file holds, and the back key leads
// out of it.
#pragma once

#include "Game/Common/SceneManagement/SceneController.h"
#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

template <class TSceneController, class TSceneArgs>
class UnbuiltSceneController : public AbstractSceneController<TSceneController, TSceneArgs> {
public:
    Task<> BuildScene() override {
        NotBuilt(this->ClassName() + "::BuildScene");
        this->DispatchBuildProgress(1);
        this->DispatchSceneEntered();
        return {};
    }
};

}  // namespace Game
