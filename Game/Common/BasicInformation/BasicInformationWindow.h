// The player's own card, beside the dressed heroine: no shade lies behind it, so that she can be seen, except while the
// window of the picture or the name covers it.
#pragma once

#include <string>

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class CommonAvatarItem;

class BasicInformationWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override;
    WINDOW(BasicInformationWindow)

protected:
    void OnHide() override;

private:
    void BuildUI();
    void SetBasicInformation();
    void RefreshName();
    Task<> RefreshAvatar();
    void SaveAvatarHandler() { RefreshAvatar().Detach(); }
    void CheckChangeModalLayerAlphaToZero();
    Task<> OnAvatarButtonClick();
    Task<> OnRenameButtonClick();

    Handle<UIComponent> _panel;
    Handle<CommonAvatarItem> _avatarItem;
};

}  // namespace Game
