// A bubble beside a booster that tells what it does and how many of its pieces the player has. A tap on it hides it.
#pragma once

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Engine {
class UIProgressBar;
}

namespace Game {

class CommonRewardIconItem;

class PropsInfoComponent : public UIComponent {
public:
    void Show(Handle<UIObject> target, int propsId);  // ignored while it shows another one
    void Hide();
    void SetAdditionalPosOffset(Vec2 offset) { _additionalPosOffset = offset; }

protected:
    void Constructed() override;

private:
    void MoveToTarget();
    Task<> Follow();
    void ScaleTo(float scale, Callback done);

    Handle<UIComponent> _content;
    Handle<UIObject> _title, _description, _fragmentIcon;
    Handle<CommonRewardIconItem> _iconItem;
    Handle<UIProgressBar> _progressBar;
    bool _isShowing = false, _isUpdatePos = false;
    Handle<UIObject> _showTipsTarger;
    Vec2 _additionalPosOffset;
};

}  // namespace Game
