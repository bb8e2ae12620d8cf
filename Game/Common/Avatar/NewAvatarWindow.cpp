/*
 * Shows the one picture named in the window's data and, at the button's press, saves it as the
 * player's avatar and tells the rest of the game by a message. Whoever opened the window can go on
 * through a callback, which runs when it hides.
 */
#include "Game/Common/Avatar/NewAvatarWindow.h"

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/Avatar/CommonAvatarItem.h"
#include "Game/Common/BasicInformation/PlayerInformationMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/UserData/PlayerProfile.h"

namespace Game {

UI_CLASS(NewAvatarWindow);

Task<> NewAvatarWindow::Initialize(NewAvatarWindowData data) {
    _windowData = std::move(data);
    auto panel = Content()->Need<UIComponent>("CompNewAvatar");
    CloseWith(panel->Need<UIButton>("BtnClose"));
    panel->Need("BtnOK")->OnClick.Add(this, &NewAvatarWindow::CloseWindow);
    panel->Need("BtnChange")->OnClick.Add(this, &NewAvatarWindow::OnChangeButtonClick);
    auto picture = CommonAvatarItem::CreateInstance();
    if (!picture) co_return;
    picture->SetParent(panel->Need("GraphAvatar"));
    co_await picture->SetAvatar(_windowData.AvatarId);
}

void NewAvatarWindow::OnChangeButtonClick() {
    Profile<PlayerProfile>()->SetLocalAvatar(_windowData.AvatarId, true);
    Messages().DispatchMessage(MessageKey::ChangeAvatar_SaveAvatar);
    // Shared with the animation's callback, which keeps the hold alive after this method returns
    // and releases it when the animation has ended.
    auto hold = std::make_shared<TouchHold>();
    Content()->Need<UIComponent>("CompNewAvatar")->Transition("Changed").Play([hold] { hold->Release(); });
}

void NewAvatarWindow::OnHide() {
    Window::OnHide();
    // The callback is taken out before it is called, so a second hiding, even one that it causes
    // itself, finds nothing to run.
    if (auto next = std::exchange(_windowData.OnHideCallBack, {})) next();
}

}  // namespace Game
