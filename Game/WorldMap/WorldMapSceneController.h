// The map of all cities. When the player comes here, a city that he has earned opens; a tap travels to an open one, or
// tells what the next one waits for.
#pragma once

#include "Game/Common/SceneManagement/SceneController.h"

namespace Game {

class CityController;

struct WorldMapSceneArgs : SceneArgs {};

class WorldMapSceneController : public AbstractSceneController<WorldMapSceneController, WorldMapSceneArgs> {
public:
    Task<> BuildScene() override;

protected:
    void OnLoadingCompleted() override { Arrive().Detach(); }
    void RegisterMessages() override;

private:
    void LookAtCurrentCity() const;
    Task<> Arrive();
    Task<> CheckCityUnlock();
    void CityOnClick(int cityId);

    Handle<CityController> _cityController;

    CLASS(WorldMapSceneController, SceneController)
};

}  // namespace Game
