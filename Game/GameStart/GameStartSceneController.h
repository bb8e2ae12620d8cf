// The start scene: everything between the start of the game and the play button. It logs the player in, shows what the
// game's makers have to say, settles which progress counts, downloads what is missing, and then shows the start screen.
// The game comes back here when its content must be checked again.
#pragma once

#include <vector>

#include "Game/Common/SceneManagement/SceneController.h"
#include "Game/Common/UI/ScreenAdapter.h"
#include "Game/GameStart/GameStartLoadWindow.h"
#include "Game/GameStart/GameStartWindow.h"
#include "Game/Server/DataModels/Announcement.h"

namespace Game {

struct GameStartSceneArgs : SceneArgs {};

class GameStartSceneController : public AbstractSceneController<GameStartSceneController, GameStartSceneArgs> {
public:
    Handle<Game::GameStartWindow> GameStartWindow;
    Handle<GameStartLoadWindow> LoadWindow;
    Handle<ScreenAdapterBlackMaskController> ScreenAdapterColtroller;

    Task<> BuildScene() override;

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnLoadingCompleted() override { CompleteLoading().Detach(); }

private:
    Task<> Login();
    static Task<> LoginBackend();
    Task<> CompleteLoading();
    Task<> FetchAnnouncements();
    Task<> ShowProgressSelectionIfNeeded();
    Task<> CheckAssetsUpdate();
    Task<> ShowAnimation();
    Task<> ShowAnnouncementsIfAny();
    Task<> Show(Announcement announcement);
    void UpdateLoadWindowProBar(float targetValue) { LoadWindow->UpdateProBar(targetValue, false); }

    std::vector<Announcement> _announcements;  // in the order in which they are shown

    CLASS(GameStartSceneController, SceneController, GameStartWindow, LoadWindow, ScreenAdapterColtroller)
};

}  // namespace Game
