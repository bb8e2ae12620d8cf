/*
 * Starts the UI system and the guides, then opens the guide view and, after it, the demo window.
 */
#include "Game/Restaurant/Manager/GuideSceneController.h"

#include "Game/Common/UI/UISystem.h"
#include "Game/Guide/GuideDemoWindow.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/GuideView.h"

namespace Game {

SCENE_CONTROLLER(GuideSceneController, "GuideScene");

Task<> GuideSceneController::BuildScene() {
    co_await UISystem().Initialize();
    Guides().Init();
    auto view = co_await UISystem().Open<GuideView>();
    // Keeps the demo window opened next from covering the view.
    if (view) view->SetAlwaysOnTop(true);
    co_await UISystem().Open<GuideDemoWindow>();
}

}  // namespace Game
