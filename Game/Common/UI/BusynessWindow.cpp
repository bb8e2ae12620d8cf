#include "Game/Common/UI/BusynessWindow.h"

#include "Engine/Stage/Template.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/WindowMessages.h"

namespace Game {

UI_CLASS(BusynessWindow);

Task<> BusynessWindow::Initialize() {
    Messages().RegisterMessage(MessageKey::BusynessWindow_CloseWindow, *this, [this] { Close(); });
    ShowAnimation().Detach();  // the window shows before its car is loaded
    return {};
}

Task<> BusynessWindow::ShowAnimation() {
    constexpr const char* Folder = "Assets/Game/Loading/Common/Prefab/";
    auto car = co_await Load(Folder + std::string("CarAnimation.prefab"), "CarRoot", 180);
    if (auto skeleton = car ? car->GetInChildren<SkeletalAnimation>() : nullptr)
        skeleton->PlaySkeletonAnim("idle", true);
    co_await Load(Folder + std::string("JumpText.prefab"), "TextRoot", 1);
}

// None when the wait is over by then.
Task<Handle<SceneObject>> BusynessWindow::Load(std::string address, const char* holder, float scale) {
    co_await AssetsManager::Instance().LoadAssetAsync<Template>(address);
    if (IsClosing()) co_return nullptr;
    co_return co_await ToolkitUtils::CreateObjectToGGraph(address, Content()->Need<UIGraph>(holder), scale);
}

}  // namespace Game
