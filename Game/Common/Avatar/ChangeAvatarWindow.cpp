/*
 * Fills a list with the pictures the player can choose from, marks the chosen one and saves the
 * choice on confirmation. A tap changes just the window's own copy of the avatar's id; the profile
 * is written by the OK button, so closing in another way drops the choice. The social network's
 * picture may need a download, so it is looked for in a detached task and joins the list later.
 * Other parts of the game learn of a saved choice and of the window's end through messages.
 */
#include "Game/Common/Avatar/ChangeAvatarWindow.h"

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/Common/Avatar/AvatarConfig.h"
#include "Game/Common/Avatar/AvatarHelper.h"
#include "Game/Common/Avatar/CommonAvatarItem.h"
#include "Game/Common/BasicInformation/BasicInformationController.h"
#include "Game/Common/BasicInformation/PlayerInformationMessages.h"
#include "Game/Common/GameComponent/CommonTips/CommonBubbleTipsComponent.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/ModifyName/ModifyNameWindow.h"
#include "Game/UserData/PlayerProfile.h"

namespace Game {

UI_CLASS(ChangeAvatarWindow);

static constexpr int Locked = -1;  // stands for all that the player could still get

Task<> ChangeAvatarWindow::Initialize() {
    _compChangeAvatar = Content()->Need<UIComponent>("CompChangeAvatar");
    _avatarList = _compChangeAvatar->Need<UIList>("CompAvatarList/AvatarList");
    _compHintBubble = _compChangeAvatar->Need<CommonBubbleTipsComponent>("CompHintBubble");
    CloseWith(_compChangeAvatar->Need<UIButton>("BtnClose"));
    _compChangeAvatar->Need("BtnOK")->OnClick.Add(this, &ChangeAvatarWindow::OnOKButtonClick);
    _compChangeAvatar->Need("CompName/BtnModifyName")->OnClick.Add(this, [this] {
        System().Open<ModifyNameWindow>().Detach();
    });
    _compChangeAvatar->Need("BtnCloseHint")->OnClick.Add(this, &ChangeAvatarWindow::HideHintBubble);
    HideHintBubble();

    // Starts from the saved id, so that the worn picture is marked at first and an untouched
    // window has nothing to save.
    _playerUseAvatarId = Profile<PlayerProfile>()->AvatarId;
    _avatarList->ReturnAll();
    // Each further entry goes to the end: with 7 and 9 owned, the order is the player's own
    // picture, 7, 9 and the lock.
    AddAvatar(static_cast<int>(AvatarType::Custom), 0);
    for (int id : Profile<AvatarProfile>()->OwnedAvatars) AddAvatar(id, _avatarList->Count());
    AddAvatar(Locked, _avatarList->Count());
    CheckSelfFBAvatar().Detach();
    RefreshAvatarItemSelectStatus();
    return {};
}

void ChangeAvatarWindow::AddAvatar(int avatarId, int place) {
    auto item = _avatarList->InsertItem(place).As<UIButton>();
    item->Data = avatarId;
    item->Need("LockIcon")->SetVisible(avatarId == Locked);
    item->OnClick.Set(this, [this, item, avatarId] { OnAvatarItemButtonClick(item, avatarId); });
    auto picture = CommonAvatarItem::CreateInstance();
    // Without a picture the entry still stands in the list and can be tapped, since its data and
    // handler are set by now.
    if (!picture) return;
    picture->SetParent(item->Need("GraphAvatar"));
    picture->SetTouchable(false);
    if (avatarId == Locked) {
        picture->SetAvatarBg("ui://ChangeAvatarWindowPackage/head_bg_lock", true);
        picture->HideAvatarFrame();
    } else {
        picture->SetSelfAvatarFrame(true);
        picture->SetAvatar(avatarId).Detach();
    }
}

// It stands first, once it is here.
Task<> ChangeAvatarWindow::CheckSelfFBAvatar() {
    const std::string player = LoginUtils::GetBackendId(), social = LoginUtils::GetFaceBookId();
    const std::string path = AvatarHelper::GetAvatarSavePath(player);
    if (path.empty() || social.empty()) co_return;
    // A file from an earlier fetch spares the download. The second look below is needed because
    // the fetch also ends when the picture can't be had, and then no entry is added.
    if (!AvatarHelper::LoadAvatar(path))
        co_await AvatarHelper::CheckDownloadAvatar(player, LoginUtils::GetFacebookAvatarUrlFromFacebookUserId(social));
    if (!AvatarHelper::LoadAvatar(path)) co_return;
    AddAvatar(static_cast<int>(AvatarType::Facebook), 0);
    // The entry came after the first marking, so the marks are set anew; otherwise a player who
    // wears this picture would see none marked.
    RefreshAvatarItemSelectStatus();
}

void ChangeAvatarWindow::RefreshAvatarItemSelectStatus() {
    for (const auto& item : _avatarList->ChildrenOf<UIButton>()) {
        const int* id = item->Data.As<int>();
        // The lock's entry stays unmarked, because a tap on it returns before its id could become
        // the chosen one.
        item->Need("SelectedIcon")->SetVisible(id && *id == _playerUseAvatarId);
    }
}

void ChangeAvatarWindow::OnAvatarItemButtonClick(const Handle<UIObject>& item, int avatarId) {
    if (avatarId == Locked) {
        _compHintBubble->Offset = {item->Width() / 2, 40};
        _compHintBubble->ShowTips(StringUtils::GetLocalizedString("AVATAR_LOCKED"), item);
        // This button lies ready to take the bubble away again; both are shown and hidden
        // together.
        _compChangeAvatar->Need("BtnCloseHint")->SetVisible(true);
        return;
    }
    _playerUseAvatarId = avatarId;
    RefreshAvatarItemSelectStatus();
}

void ChangeAvatarWindow::HideHintBubble() {
    _compChangeAvatar->Need("BtnCloseHint")->SetVisible(false);
    _compHintBubble->HideTips();
}

void ChangeAvatarWindow::OnOKButtonClick() {
    // Compares with the saved id, not with the taps: who wears 3, taps 5 and then 3 again saves
    // nothing and sends no message.
    if (auto player = Profile<PlayerProfile>(); player->AvatarId != _playerUseAvatarId) {
        player->SetLocalAvatar(_playerUseAvatarId, true);
        Messages().DispatchMessage(MessageKey::ChangeAvatar_SaveAvatar);
    }
    CloseWindow();
}

// Also after the name was changed in the window above.
void ChangeAvatarWindow::DoShowAnimation() {
    _compChangeAvatar->Need("CompName/TextName")->SetText(BasicInformationController::PlayerNameText());
    Window::DoShowAnimation();
}

void ChangeAvatarWindow::OnHide() {
    Window::OnHide();
    // Sent at every hiding, whether or not something was saved.
    Messages().DispatchMessage(MessageKey::ChangeAvatar_OnHide);
}

}  // namespace Game
