#include "Game/Common/Utilities/Session.h"

#include "Engine/Core/Task.h"
#include "Engine/Stage/Scene.h"
#include "Engine/Stage/Stage.h"
#include "Game/Common/Message/ApplicationMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/PersistentScene/PersistentObjectLocator.h"

namespace Game {

static std::vector<std::function<void()>>& Undoings() {
    static auto& undoings = *new std::vector<std::function<void()>>;
    return undoings;
}

void Session::OnEnd(std::function<void()> undo) {
    Undoings().push_back(std::move(undo));
}

void Session::End() {
    Stage::Clear();  // while everything is there that the scenes' objects may ask for on their way out
    if (PersistentObjectLocator::Has<UISystem>()) Windows().DestroyAllWindows();
    UITouchController::Reset();
    while (!Undoings().empty()) {  // one may be asked for again while another one goes
        std::function<void()> undo = std::move(Undoings().back());
        Undoings().pop_back();
        undo();
    }
    for (const SessionEnd& end : Registered<SessionEnd>::All()) end.Forget();
}

static Task<> StartOver() {
    co_await FrameEnd();
    Session::End();
    Scene::Load(std::string(SharedConsts::SceneNameGameStart), false);
}

void Session::BeginAnew() {
    Messages().DispatchMessage(MessageKey::Application_Quit);
    StartOver().Detach();
}

}  // namespace Game
