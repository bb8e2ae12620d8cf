// Presents a picture that the player has just received, and lets him wear it at once.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

struct NewAvatarWindowData {
    int AvatarId = 0;
    Callback OnHideCallBack;
};

class NewAvatarWindow : public Window<NewAvatarWindowData>, public IClosableWindow {
public:
    Task<> Initialize(NewAvatarWindowData data) override;
    void CloseWindow() override { Close(); }
    WINDOW(NewAvatarWindow)

protected:
    void OnHide() override;

private:
    void OnChangeButtonClick();
    NewAvatarWindowData _windowData;
};

}  // namespace Game
