// The town, from which the player reaches everything. It is built behind the loading picture and opens close to the
// newest restaurant; then the picture widens, and one thing follows the other: stories, presents, houses that open,
// lessons. Arrive tells it in that order. What other features add comes in through TownVisit and TownPopup.
#pragma once

#include <optional>

#include "Engine/Data/DateTime.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/SceneManagement/SceneController.h"
#include "Game/Common/TimeCore/Timer.h"
#include "Game/MainTown/LeaveHome.h"

namespace Game {

class MainMapWindow;
class ModalWindowTrigger;
class TownBuilding;
class TownController;
class TouchHold;

struct MainTownSceneArgs : SceneArgs {};

class MainTownSceneController : public AbstractSceneController<MainTownSceneController, MainTownSceneArgs> {
public:
    MainTownSceneController();
    ~MainTownSceneController() override;

    // Set by whoever sends the player to the town; the town acts on it once.
    static inline Game::HomeBackActionType HomeBackActionType = Game::HomeBackActionType::None;

    static inline Callback Errand;  // a developer's, in place of all that would greet the player; once

    // Where the camera looks first in a town without open restaurants.
    static inline int BuildingId = 0;

    Task<> BuildScene() override;
    Handle<TownController> Town() const { return _town; }

protected:
    void OnLoadingCompleted() override { Arrive().Detach(); }
    void OnDestroy() override;
    void RegisterMessages() override;

private:
    // The scene
    Task<> InitTown();
    void SetupCameraBoundary();
    void MoveCameraToRestaurant();
    void MoveToTargetBuilding(int buildingId, const Callback& arrived);
    void SwitchToHomeScene();
    void OnStoryClosed(int storyId);
    void CheckPlayTownBgm();

    // The player's arrival
    Task<> Arrive();
    Task<> StartCameraPan();
    Vec3 ViewOf(Vec3 place) const;  // where the camera rests for it
    Task<> FinishRunningStory();
    // False when there is none; else the hold on touches ends, as the story wants them.
    template <TriggerDialogueType Moment>
    Task<bool> PlayStory(std::optional<TouchHold>* hold = nullptr);
    Task<> ShowPopups();
    Task<bool> DoWhatWasAskedFor();  // true when it opened something in place of all the rest
    Task<> UnlockBuilding(Handle<TownBuilding> building);
    Task<> CelebrateRestaurant(int id);
    void GiveLessons();
    void TellWhatFollowsTheLevel();
    Task<> WaitForDisplay();
    Task<> WaitForQuiet();
    bool IsLeaving() const { return !SceneToLoad.empty(); }
    bool IsQuiet() const;  // nothing is open or moves, so a window may open by itself
    Task<> WakeUp();

    // Deliveries
    void CheckAutoOpenReceivingWindow();
    void ShowDeliveries();

    int _cityId = 0;
    DateTime _arrival;
    bool _hasCelebratedRestaurant = false;
    Handle<TownController> _town;
    Handle<MainMapWindow> _display;
    std::unique_ptr<ModalWindowTrigger> _popups;
    TimerRef _checkReceivingTimer;

    CLASS(MainTownSceneController, SceneController)
};

}  // namespace Game
