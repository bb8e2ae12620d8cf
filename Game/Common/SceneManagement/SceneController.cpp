/*
 * Starts a scene by itself and leads from it to the next one. A new controller takes its
 * arguments, registers its type and messages and then, unless the loading scene is the active one,
 * boots the game and builds its scene. A jump comes as a message and goes on in a static
 * coroutine, which ends once the loading scene has been loaded. The task of that coroutine is
 * shared by all controllers, so a second jump is refused while one is on its way.
 */
#include "Game/Common/SceneManagement/SceneController.h"

#include "Engine/Core/Log.h"
#include "Game/Audio/BGMManager.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SceneManagement/Bootable.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/SceneManagement/SceneChange.h"
#include "Game/Common/SceneManagement/SceneJumpMessages.h"
#include "Game/Common/SceneManagement/SceneMessages.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/PersistentScene/StartTrouble.h"

namespace Game {

void GoToScene(std::string_view scene) {
    Messages().DispatchMessage(MessageKey::SceneController_JumpScene, std::string(scene));
}
// The listener hears the same message as JumpScene, so it is also told of a request that JumpScene
// turns down.
void OnGoToScene(LifeId owner, std::function<void(const std::string& scene)> tell) {
    Messages().RegisterMessage(MessageKey::SceneController_JumpScene, owner, std::move(tell));
}

static bool HasLoadingScene() {
    return Scene::FindLoaded(SharedConsts::SceneNameLoading) != nullptr;
}

// The change itself frees the touch; should it fail, this does.
static Task<> KeepUntilArrival(TouchHold) {
    // The hold is a parameter without a name because nothing uses it: it lives in the coroutine's
    // frame and goes when the wait is over.
    co_await While(HasLoadingScene);
}

// A scene that comes first has nobody who waits for it and could say what it lacks.
static Task<> Arrive(Task<> loading) {
    // Carried out of the handler because C++ allows no co_await inside a catch block.
    std::exception_ptr failure;
    try {
        co_await loading;
    } catch (...) {
        failure = std::current_exception();
    }
    if (failure) co_await TellStartTrouble(failure);
}

// The arguments come first, since Args() follows its pointer without a check and BuildScene may
// call it.
void SceneController::OnCreate() {
    TakeArgs();
    SceneManagerUtility::RegisterSceneControllerType(GetType());
    RegisterMessages();
    Arrive(LoadScene()).Detach();
}

// An override that leaves this out gives a scene that GoToScene can't leave, and that doesn't hear
// when its loading is complete.
void SceneController::RegisterMessages() {
    Messages().RegisterMessage(MessageKey::SceneController_JumpScene, this, &SceneController::JumpScene);
    Messages().RegisterMessage(MessageKey::SceneLoader_SceneLoadCompleted, this, &SceneController::OnLoadingCompleted);
}
void SceneController::UnregisterMessages() {
    Messages().RemoveMessage(this);
}

Game::UISystem& SceneController::UISystem() const {
    return PersistentObjectLocator::Get<Game::UISystem>();
}
Game::GameSave& SceneController::GameSave() const {
    return PersistentObjectLocator::Get<Game::GameSave>();
}

void SceneController::DispatchBuildProgress(float progress) const {
    Messages().DispatchMessage(MessageKey::SceneController_BuildSceneProgress, progress);
}
void SceneController::DispatchSceneEntered() const {
    Messages().DispatchMessage(MessageKey::SceneController_SceneEntered,
                               SceneManagerUtility::GetSceneNameFromAttribute(GetType()));
}

bool SceneController::IsLoadingByLoadingScene() {
    return Scene::Active().Name() == SharedConsts::SceneNameLoading;
}

// Behind the loading screen this ends at once, as SceneTransition calls BuildScene itself and
// OnLoadingCompleted comes by message. Otherwise both are called here, after the boot and the
// Start steps that the scene may depend on.
Task<> SceneController::LoadScene() {
    if (IsLoadingByLoadingScene()) co_return;
    co_await NextFrame();  // the other components of the scene are created after this one
    co_await TryBootStrap();
    co_await SceneChange::Run(SceneChange::Start);
    co_await BuildScene();
    OnLoadingCompleted();
}

Task<> SceneController::TryBootStrap() {
    if (Handle<Bootable> boot = SceneObject::FindComponent<Bootable>()) co_await boot->Boot();
}

// The two conditions follow each other: _jump runs until the loading scene is there, and that
// scene stays until the next one is built.
bool SceneController::IsOnTheWay() {
    return !_jump.IsDone() || HasLoadingScene();
}

void SceneController::JumpScene(const std::string& sceneToLoad) {
    if (IsOnTheWay()) {
        Log::Warn("The game doesn't go to " + sceneToLoad + ": it is on its way to another scene");
        return;
    }
    SceneToLoad = sceneToLoad;
    _jump = Jump(Scene::Active().Name(), sceneToLoad);
}

// Not a member: this scene and its controller go long before the next one is there.
Task<> SceneController::Jump(std::string sceneToUnload, std::string sceneToLoad) {
    // Held from the start and handed on at the end; if a step throws, the hold goes with this
    // coroutine. The scene names are parameters by value because the message that brought them is
    // over before the coroutine is.
    TouchHold hold;
    if (BGMManager::IsPlaced()) BGMManager::Instance()->Stop();
    co_await SceneChange::Run(SceneChange::BeforeLoadingScreen);
    Scene::ProgressRef loading =
        SceneManagerUtility::LoadSceneWithLoadingScene<SceneArgs>(std::move(sceneToUnload), std::move(sceneToLoad));
    co_await loading->End;
    KeepUntilArrival(std::move(hold)).Detach();
}

}  // namespace Game
