// The town, from which the player reaches everything. Until its buildings are there, signs lead into the restaurants.
// When the player comes home, it opens what he has earned and tells him so, one window after the other.
//
// For developers: --scene MainTown --setting LevelSelect=21001004 (with LevelType=Extra for a bonus level), or
// --setting LevelList=1, opens that window at once.
#pragma once

#include "Engine/Core/Fields.h"
#include "Game/Common/SceneManagement/SceneController.h"
#include "Game/MainTown/LeaveHome.h"

namespace Game {

class TownHud;

// What the town opens when the player comes home to it.
struct MainTownSceneArgs : SceneArgs {};

class MainTownSceneController : public AbstractSceneController<MainTownSceneController, MainTownSceneArgs> {
public:
    // Set by whoever sends the player to the town; the town acts on it once.
    static inline Game::HomeBackActionType HomeBackActionType = Game::HomeBackActionType::None;

    static inline int BuildingId = 0;  // where the town looks when it is entered next; 0: where it looked before

    Task<> BuildScene() override;

protected:
    void OnLoadingCompleted() override;
    void OnLateUpdate() override;
    void OnDestroy() override;

private:
    Task<> Welcome();
    Task<> TellOfNewRestaurants();
    static void OpenWhatWasAskedFor();

    Handle<TownHud> _hud;

    CLASS(MainTownSceneController, SceneController)
};

}  // namespace Game
