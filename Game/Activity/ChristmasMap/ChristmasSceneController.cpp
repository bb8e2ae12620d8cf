/*
 * Builds the scene of the road and then leads the player through a visit. BuildScene readies the
 * UI and its package, loads the map and hands itself to the level controller found there. Arrive
 * starts when loading is completed and runs detached: display, new lantern, lesson, final prize
 * and the hosts' talk follow one another, with waits between them so that they don't overlap other
 * windows.
 */
#include "Game/Activity/ChristmasMap/ChristmasSceneController.h"

#include <stdexcept>

#include "Engine/Core/Answered.h"
#include "Game/Activity/ChristmasMap/ChristmasMapLevelController.h"
#include "Game/Activity/ChristmasMap/ChristmasMapProfile.h"
#include "Game/Activity/ChristmasMap/ChristmasMapWindow.h"
#include "Game/Audio/BGMManager.h"
#include "Game/Audio/Bgm.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Guide/GuideManager.h"
#include "Game/MainTown/Camera/CameraController.h"

namespace Game {

SCENE_CONTROLLER(ChristmasSceneController, "ChristmasMap");

Task<> ChristmasSceneController::BuildScene() {
    co_await UISystem().Initialize();
    co_await ToolkitUtils::AddPackage("UI/Extend/ChristmasMap/", "ChristmasMapPackage");
    DispatchBuildProgress(0.3f);
    co_await InitTown();
    _levelController->Init(*this);
    DispatchBuildProgress(1);
    DispatchSceneEntered();
}

Task<> ChristmasSceneController::InitTown() {
    Handle<SceneObject> map = co_await AssetsManager::Instance().LoadAndInstanceAsync(
        "Assets/Game/ChristmasMap/Prefab/ChristmasMapRoot.prefab", Owner());
    _levelController = map ? map->GetInChildren<ChristmasMapLevelController>() : nullptr;
    // Stops the build when the map can't be had or lacks its controller; the later steps use
    // _levelController without a check.
    if (!_levelController) throw std::runtime_error("The road to the hut has no lanterns");
    BGMSwitcher::FadeIn(Bgm::Christmas);
}

Task<> ChristmasSceneController::CamaraMoveTo(Vec3 position, float seconds) {
    return Answered([&](TaskSource<> arrived) {
        Handle<CameraController> camera = CameraController::Instance();
        if (!camera) return;
        // Set before the move starts, so an arrival at once isn't missed. The lambda copies
        // arrived, as it is called after this function's locals are gone.
        camera->DisplayFinishedCB.Set(this, [arrived] { arrived.Set(); });
        camera->MoveToTarget(position, seconds, 0, true);
    });
}

// Others may have something to say first.
static auto WaitForQuiet() {
    // Quiet means that no window is about to open and the road's own display lies on top.
    return Until([] { return !Windows().IsOpening() && Windows().GetTopWindow().As<ChristmasMapWindow>(); });
}

Task<> ChristmasSceneController::Arrive() {
    co_await Windows().Open<ChristmasMapWindow>();
    _levelController->KindleNewLantern();
    Handle<ChristmasMapProfile> progress = Profile<ChristmasMapProfile>();
    const int visit = ++progress->OpenCount;
    // Saved before the waits, so a visit broken off during its lesson still counts. As OpenCount
    // runs on through all events, a new event brings no new lessons.
    progress->SaveToCache();
    co_await WaitForQuiet();
    if (visit <= 2) co_await GiveLesson(visit);
    co_await _levelController->CheckClaimFinalReward();
    co_await WaitForQuiet();
    // Looked up again rather than kept from above, since the display may have been closed during
    // the waits.
    if (auto display = Windows().FindUIView<ChristmasMapWindow>()) display->LetHostsTalk();
}

Task<> ChristmasSceneController::GiveLesson(int visit) {
    constexpr float WayToHut = 0.5f, WayBack = 1.5f;
    const bool isSecond = visit == 2;
    if (isSecond) {
        // Lives only in this block, so the hold has ended before the guide starts. The way back
        // takes a new one.
        TouchHold hold;
        co_await CamaraMoveTo(_levelController->GetLastLevelPosition(), WayToHut);
    }
    Guides().CheckGuideTrigger<TriggerGuideType::CustomCondition>(
        {isSecond ? "SecondInChristmasMap" : "FirstInChristmasMap"});
    co_await While([] { return Guides().IsInGuide(); });
    if (!isSecond) co_return;
    TouchHold hold;
    co_await CamaraMoveTo(_levelController->CurrentPosition(), WayBack);
}

}  // namespace Game
