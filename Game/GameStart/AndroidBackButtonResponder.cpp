/*
 * Turns the back key into one step back, and refuses it where that would break something off.
 * OnUpdate asks MayGoBack on a press and hands over to GoBack, which tries a closable window
 * first, then the running level, then the scene. In the town or the start scene the step leads to
 * the question whether to quit, elsewhere to the town. UIWindowHelper::CanEscape is a separate
 * check with rules like these, which also looks at the level's camera.
 */
#include "Game/GameStart/AndroidBackButtonResponder.h"

#include <algorithm>

#include "Engine/Core/Log.h"
#include "Engine/Platform/Device.h"
#include "Engine/Platform/Input.h"
#include "Engine/Stage/Scene.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/GameComponent/CommonTips/CommonTipsWindow.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/Lessons.h"
#include "Game/MainTown/Camera/CameraController.h"
#include "Game/Restaurant/Manager/LevelManager.h"

namespace Game {

REGISTER_CLASS(AndroidBackButtonResponder);

// Scenes of one kind may have names of their own: "GameScene", "GameScene_Guide".
static bool IsKind(const std::string& scene, std::string_view kind) {
    return scene.find(kind) != std::string::npos;
}

static bool MayGoBack() {
    // During the start there may be no window system yet, so its presence is tested before it is
    // asked whether it is ready.
    if (!PersistentObjectLocator::Has<UISystem>() || !Windows().IsInitialized()) return false;
    if (GuideManager::Instance().IsInGuide()) return false;
    Handle<DialogueManager> story = DialogueManager::Instance();
    // A recap of earlier dialogue may be left, a story that is playing may not.
    if (story && story->InDialogue() && !story->IsDialogueRecaps()) return false;
    return std::ranges::none_of(Scene::LoadedNames(),
                                [](const std::string& scene) { return IsKind(scene, SharedConsts::SceneNameLoading); });
}

void AndroidBackButtonResponder::OnUpdate() {
    if (UITouchController::IsEnabled() && RawInput::OfFrame().IsPressed(Key::Back) && MayGoBack()) GoBack();
}

void AndroidBackButtonResponder::GoBack() {
    // A top window that isn't closable doesn't stop the key; the scene decides then.
    if (auto closable = Windows().GetTopWindow().As<IClosableWindow>()) {
        closable->CloseWindow();
        return;
    }
    const std::string& scene = Scene::Active().Name();
    if (IsKind(scene, SharedConsts::SceneNameGameScene)) {
        Handle<LevelManager> level = LevelManager::Instance();
        // Without a running level nothing happens. If OpenPauseWindow returns true, the key has
        // done its work; if it returns false, the code goes on and leads to the town.
        if (!level || !level->IsRunning() || level->OpenPauseWindow()) return;
    }
    // A new player's wardrobe is about to open; whoever left it now would never have chosen his look.
    if (IsKind(scene, SharedConsts::SceneNameDressUp) && !Guides().CheckForceGuideFinishedById(Lessons::FirstName))
        return;
    if (IsKind(scene, SharedConsts::SceneNameGameStart) || IsKind(scene, SharedConsts::SceneNameMainTown))
        ShowQuitDialog().Detach();
    else
        GoToScene(SharedConsts::SceneNameMainTown);
}

Task<> AndroidBackButtonResponder::ShowQuitDialog() {
    // Remembered before the dialog opens, because the dialog takes this place itself further down.
    Handle<IUIView> before = Windows().UIManager()->WindowAlwaysOnTop;
    std::string leave = StringUtils::GetLocalizedString("GUILD_TITLE_LEAVE");
    CommonTipsWindowData question{
        .Title = leave, .Tips = StringUtils::GetLocalizedString("TIPS_EXIST_CONFIRMATION"), .HideCloseButton = true};
    question.ConfirmButtonTitle = StringUtils::GetLocalizedString("SAVE_CANCEL");
    question.ShowQuitButton = true;
    question.QuitButtonTitle = leave;
    question.QuitCallback = Quit;
    // However it is closed, the window that was on top before it has that place again.
    question.CloseCallback = [before] { Windows().UIManager()->WindowAlwaysOnTop = before; };
    Handle<CommonTipsWindow> dialog = co_await Windows().Open<CommonTipsWindow>(question);
    if (dialog) dialog->SetAlwaysOnTop(true);
}

// Everything is stored on the way out.
void AndroidBackButtonResponder::Quit() {
    // A failure on the way out is logged and goes no further than this method.
    try {
        Device::Current().Quit();
    } catch (const std::exception& error) {
        Log::Error(std::string("GameClientServices :: Quit has exception ") + error.what());
    }
}

bool UIWindowHelper::CanEscape() {
    if (DialogueManager::Instance()->InDialogue()) {
        Log::Info("正在剧情中");
        return false;
    }
    if (GuideManager::Instance().IsInGuide()) {
        Log::Info("正在引导中");
        return false;
    }
    const std::string& scene = Scene::Active().Name();
    auto isIn = [&](std::string_view name) { return scene.find(name) != std::string::npos; };
    // Outside a level nothing more is checked. "GameScene_Guide" counts as a level too, since a
    // part of the name is enough.
    if (isIn(SharedConsts::SceneNameGameStart) || !isIn(SharedConsts::SceneNameGameScene)) return true;
    Handle<CameraController> camera = CameraController::Instance();
    if (!camera) {
        Log::Info("相机还未创建完成");
        return false;
    }
    if (camera->IsMoving()) Log::Info("相机正在移动");
    return !camera->IsMoving();
}

}  // namespace Game
