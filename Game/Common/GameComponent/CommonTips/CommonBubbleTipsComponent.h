// A speech bubble that tells something about an object, such as why its button is locked. It stays beside the object
// while that moves, whole on the screen, and hides by itself.
#pragma once

#include <string>

#include "Engine/Core/Task.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

class CommonBubbleTipsComponent : public UIComponent {
public:
    static constexpr float DefaultDelayHideTime = 3;
    virtual float DelayHideTime() const { return DefaultDelayHideTime; }

    Vec2 Offset;  // from the target's origin; set it before ShowTips

    // Nothing happens when the tip of this target shows already.
    virtual void ShowTips(std::string tips, Handle<UIObject> target);
    virtual void HideTips();

protected:
    void Constructed() override;
    virtual Task<> UpdateTipsPosition();  // follows the target until the tip has hidden

private:
    void MoveToTarget();
    void StayOnScreen();  // its tail still points at the target

    bool _tipsIsShowing = false;
    bool _isUpdatePos = false;
    float _tailX = 0;
    LifeId _showTipsTarger;  // whose tip shows, until it has hidden; the target may be gone by then
    Handle<UIObject> _target;
    Tween _autoHideTipsTweener;
};

}  // namespace Game
