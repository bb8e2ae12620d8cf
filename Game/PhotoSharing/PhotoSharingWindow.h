// Lets the player take a photo of what is behind the window, and share it in a frame. The window takes no picture
// itself: it says when, and whoever opened it writes the picture with PhotoSharingHelper at once.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class PhotoWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override;

protected:
    void OnShown() override;
    void OnHide() override;
    virtual void TellOpened() {}
    virtual void TellPhotoTaken() = 0;
    virtual void TellClosed() = 0;
    virtual void Shared() {}

private:
    Task<> OnPhotoButtonClick();
    Task<> ShowShare();
};

// In the wardrobe
class PhotoSharingWindow : public PhotoWindow {
protected:
    void TellOpened() override;
    void TellPhotoTaken() override;
    void TellClosed() override;
    void Shared() override;
    WINDOW(PhotoSharingWindow)
};

// In stories
class DialoguePhotoSharingWindow : public PhotoWindow {
protected:
    void TellPhotoTaken() override;
    void TellClosed() override;
    WINDOW(DialoguePhotoSharingWindow)
};

}  // namespace Game
