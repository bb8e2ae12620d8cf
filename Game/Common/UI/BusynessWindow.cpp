/*
 * Shows a waiting window at once and fills in its car and text as their prefabs arrive. A message
 * closes it at any time, while CloseWindow goes by whether the close button is visible. Loading
 * may outlast the window, so Load checks for closing after its first wait.
 */
#include "Game/Common/UI/BusynessWindow.h"

#include "Engine/Motion/Tween.h"
#include "Engine/Stage/Template.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/WindowMessages.h"

namespace Game {

UI_CLASS(BusynessWindow);

static constexpr double Patience = 4;  // seconds

Task<> BusynessWindow::Initialize(BusynessWindowData data) {
    Messages().RegisterMessage(MessageKey::BusynessWindow_CloseWindow, *this, [this] { Close(); });
    ShowAnimation().Detach();  // the window shows before its car is loaded
    auto close = Content()->Need<UIButton>("BtnClose");
    CloseWith(close);
    if (data.MayBeLeft) Tween::Delay(Patience, [close] { close->SetVisible(true); }, this);
    return {};
}

void BusynessWindow::CloseWindow() {
    // The button's visibility is the only record that the player may leave, so changing it changes
    // this too.
    if (Content()->Need("BtnClose")->IsVisible()) Close();
}

Task<> BusynessWindow::ShowAnimation() {
    constexpr const char* Folder = "Assets/Game/Loading/Common/Prefab/";
    auto car = co_await Load(Folder + std::string("CarAnimation.prefab"), "CarRoot", 180);
    // Without a car or a skeleton the animation is left out, and the text is still loaded.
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
