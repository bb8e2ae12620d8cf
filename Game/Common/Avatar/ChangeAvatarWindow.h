// Where the player chooses the picture that others see: himself as he is dressed, his social network's, or one that he
// has been given. It counts once he confirms.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Engine {
class UIList;
}

namespace Game {

class CommonBubbleTipsComponent;

class ChangeAvatarWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override { Close(); }
    WINDOW(ChangeAvatarWindow)

protected:
    void DoShowAnimation() override;
    void OnHide() override;

private:
    void AddAvatar(int avatarId, int place);
    Task<> CheckSelfFBAvatar();
    void RefreshAvatarItemSelectStatus();
    void OnAvatarItemButtonClick(const Handle<UIObject>& item, int avatarId);
    void OnOKButtonClick();
    void HideHintBubble();

    Handle<UIComponent> _compChangeAvatar;
    Handle<UIList> _avatarList;
    Handle<CommonBubbleTipsComponent> _compHintBubble;
    int _playerUseAvatarId = 0;  // as chosen here
};

}  // namespace Game
