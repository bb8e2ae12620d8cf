/*
 * Fills a panel with the player's stars, city, story, restaurant, name and avatar, and opens the
 * windows that change the last two. Their results come back as messages: a saved name or avatar
 * redraws just that part, and a closed window makes the modal layer transparent again if this
 * window is then on top. The layer is shared with other windows, so its alpha is restored when one
 * of the two opens over this one and when this one hides.
 */
#include "Game/Common/BasicInformation/BasicInformationWindow.h"

#include "Engine/Toolkit/UIButton.h"
#include "Game/Common/Avatar/ChangeAvatarWindow.h"
#include "Game/Common/Avatar/CommonAvatarItem.h"
#include "Game/Common/BasicInformation/BasicInformationController.h"
#include "Game/Common/BasicInformation/PlayerInformationMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/ModifyName/ModifyNameWindow.h"

namespace Game {

UI_CLASS(BasicInformationWindow);

Task<> BasicInformationWindow::Initialize() {
    // The text that comes with the message is dropped, since RefreshName reads the name anew.
    Messages().RegisterMessage(MessageKey::ModifyName_SaveName, *this, [this](const std::string&) { RefreshName(); });
    Messages().RegisterMessage(MessageKey::ChangeAvatar_SaveAvatar, this, &BasicInformationWindow::SaveAvatarHandler);
    Messages().RegisterMessage(MessageKey::ChangeAvatar_OnHide, this,
                               &BasicInformationWindow::CheckChangeModalLayerAlphaToZero);
    Messages().RegisterMessage(MessageKey::ModifyName_OnHide, this,
                               &BasicInformationWindow::CheckChangeModalLayerAlphaToZero);
    BuildUI();
    SetBasicInformation();
    co_await RefreshAvatar();
    System().ChangeModalLayerAlpha(0);
    Messages().DispatchMessage(MessageKey::BasicInformation_OnOpen);
}

void BasicInformationWindow::BuildUI() {
    _panel = Content()->Need<UIComponent>("CompInformation");
    CloseWith(_panel->Need<UIButton>("BtnClose"));
    _panel->Need("BtnAvatar")->OnClick.Add(*this, [this] { OnAvatarButtonClick().Detach(); });
    _panel->Need("BtnRename")->OnClick.Add(*this, [this] { OnRenameButtonClick().Detach(); });
}

void BasicInformationWindow::SetBasicInformation() {
    using namespace BasicInformationController;
    _panel->Need("TextStarsNum")->SetText(StarsText());
    _panel->Need("TextCurrentCity")->SetText(CurrentCityText());
    _panel->Need("TextCurrentStory")->SetText(CurrentStoryText());
    _panel->Need("TextCurrentRestaurant")->SetText(CurrentRestaurantText());
    RefreshName();
}

void BasicInformationWindow::RefreshName() {
    _panel->Need("TextName")->SetText(BasicInformationController::PlayerNameText());
}

Task<> BasicInformationWindow::RefreshAvatar() {
    // The item is made once and kept, so a call after a saved avatar only sets the picture again.
    // If none can be made, the window goes on without an avatar.
    if (!_avatarItem) {
        _avatarItem = CommonAvatarItem::CreateInstance();
        if (!_avatarItem) co_return;
        _avatarItem->SetParent(_panel->Need<UIComponent>("BtnAvatar")->Need("GraphAvatar"));
        _avatarItem->SetMaskRadius(30);
        _avatarItem->HideAvatarFrame();
        _avatarItem->SetAvatarBg("", false);
    }
    co_await _avatarItem->SetSelfAvatar(true);
}

Task<> BasicInformationWindow::OnAvatarButtonClick() {
    if (co_await System().Open<ChangeAvatarWindow>()) System().RestoreModalLayerAlpha();
}
Task<> BasicInformationWindow::OnRenameButtonClick() {
    if (co_await System().Open<ModifyNameWindow>()) System().RestoreModalLayerAlpha();
}

void BasicInformationWindow::CheckChangeModalLayerAlphaToZero() {
    // While this window closes or another lies on top, the layer's alpha is not this window's to
    // change.
    if (!IsClosing() && System().GetTopWindow() == this) System().ChangeModalLayerAlpha(0);
}

void BasicInformationWindow::CloseWindow() {
    // A second call during closing would send BasicInformation_OnClose twice.
    if (IsClosing()) return;
    Messages().DispatchMessage(MessageKey::BasicInformation_OnClose);
    Close();
}

void BasicInformationWindow::OnHide() {
    UIWindowView::OnHide();
    System().RestoreModalLayerAlpha();
}

}  // namespace Game
