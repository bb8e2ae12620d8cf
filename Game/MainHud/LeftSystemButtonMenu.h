// The features that fold away: their list slides up from behind its button, and down again.
#pragma once

#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/Common/SystemUnlock/SystemButton.h"

namespace Game {

class LeftSystemButtonMenu : public UIComponent {
public:
    void Show(bool playAnim) { Move(true, playAnim); }
    void Hide(bool playAnim) { Move(false, playAnim); }
    bool IsShow() const { return _isShow; }
    std::vector<Handle<SystemButton>> Features() const { return _leftListBtn->ChildrenOf<SystemButton>(); }

protected:
    void Constructed() override;

private:
    void Move(bool isShow, bool playAnim);
    bool _isShow = false;
    Handle<UIList> _leftListBtn;
    Tween _slide;
};

}  // namespace Game
