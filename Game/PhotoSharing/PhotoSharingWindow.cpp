/*
 * Leads the player from taking a photo to sharing it in a frame. PhotoWindow runs the steps and
 * reports them through its Tell methods, which the two windows turn into their own messages. The
 * receiver of the photo message has to write the file during the dispatch, because ShowShare loads
 * it after the shutter's transition. The framed card then replaces that file, and CloseWindow
 * deletes it.
 */
#include "Game/PhotoSharing/PhotoSharingWindow.h"

#include "Engine/Core/Guard.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UICapture.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Dialogue/DialoguePhotoMessages.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/PhotoSharing/PhotoSharingMessages.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/PhotoSharing/PhotoSharingHelper.h"

namespace Game {

UI_CLASS(PhotoSharingWindow);
UI_CLASS(DialoguePhotoSharingWindow);

Task<> PhotoWindow::Initialize() {
    CloseWith(Content()->Need<UIButton>("BtnClose"));
    Content()->Need("BtnPhoto")->OnClick.Add(*this, [this] { OnPhotoButtonClick().Detach(); });
    Content()->Need("BtnShare")->OnClick.Add(*this, [this] {
        Guarded("sharing a photo", PhotoSharingHelper::SharePhoto);
        Shared();
    });
    // The layer behind the window is made clear so that the player sees what is photographed.
    // OnHide undoes this.
    System().ChangeModalLayerAlpha(0);
    TellOpened();
    return {};
}

void PhotoWindow::OnShown() {
    Window::OnShown();
    Content()->Transition("ShowPhoto").Play();
}

Task<> PhotoWindow::OnPhotoButtonClick() {
    // Hidden first, so that a second tap can't take another photo during the transition.
    Content()->Need("BtnPhoto")->SetVisible(false);
    Guarded("taking a photo", [this] { TellPhotoTaken(); });
    PlaySound(SoundEffect::TakePhoto);
    co_await Content()->Need<UIComponent>("CompPhoto")->Transition("Photo").PlayToEnd();
    // If the window was closed meanwhile, CloseWindow has already deleted the photo.
    if (!IsClosing()) co_await ShowShare();
}

// From now on the photo is the framed one.
Task<> PhotoWindow::ShowShare() {
    auto card = Content()->Need<UIComponent>("CompShare");
    // The plain photo is put into the card before the card is captured, since the capture is what
    // gets shared.
    card->Need<UILoader>("LoaderPtoto")->SetSprite(PhotoSharingHelper::LoadPhoto());
    co_await Content()->Transition("ShowShare").PlayToEnd();
    if (IsClosing()) co_return;  // the photo is gone and mustn't come again
    Guarded("framing a photo", [card] { PhotoSharingHelper::CreateSharePhoto(CaptureImage(*card)); });
}

void PhotoWindow::CloseWindow() {
    // The file is gone before TellClosed, so whoever hears that message can no longer load it.
    PhotoSharingHelper::DeletePhoto();
    Close();
    TellClosed();
}

void PhotoWindow::OnHide() {
    Window::OnHide();
    System().RestoreModalLayerAlpha();
}

void PhotoSharingWindow::TellOpened() {
    Messages().DispatchMessage(MessageKey::PhotoSharing_OnOpen);
}
void PhotoSharingWindow::TellPhotoTaken() {
    Messages().DispatchMessage(MessageKey::PhotoSharing_OnPhotoButtonClick);
}
void PhotoSharingWindow::TellClosed() {
    Messages().DispatchMessage(MessageKey::PhotoSharing_OnClose);
}
void PhotoSharingWindow::Shared() {
    // DialoguePhotoSharingWindow leaves Shared empty, so sharing from a story doesn't count as
    // this deed.
    Did(Deed::SharedPhoto);
}

void DialoguePhotoSharingWindow::TellPhotoTaken() {
    Messages().DispatchMessage(MessageKey::DialoguePhotoSharing_OnPhotoButtonClick);
}
void DialoguePhotoSharingWindow::TellClosed() {
    Messages().DispatchMessage(MessageKey::DialoguePhotoSharing_OnClose);
}

}  // namespace Game
