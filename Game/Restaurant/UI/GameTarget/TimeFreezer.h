// What a level shows of its time: that it is frozen, and that it runs out.
#pragma once

#include "Engine/Canvas/CanvasText.h"
#include "Game/Engine.h"

namespace Game {

class TimeFreezer : public Component {
public:
    Handle<CanvasText> LeftTime;
    Handle<CanvasImage> Bg, Icon;
    Handle<SceneObject> TimeNode;

    void Initialize(float seconds, Callback callBack);  // when it ends
    void ShowFreezing(bool isForce);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void UpdateValue(float seconds);
    void HideEffect();
    Task<> ShowSceneEffect();
    Callback _callBack;
    Handle<CanvasImage> _sceneEffect;

    CLASS(TimeFreezer, Component, LeftTime, Bg, Icon, TimeNode)
};

class InsufficientTimeTips : public Component {
public:
    Handle<CanvasImage> Tips;

    void Initialize();

protected:
    void OnUpdate() override;

private:
    bool IsNeedShow();
    bool _isShowing = false, _isCanShowTips = false;

    CLASS(InsufficientTimeTips, Component, Tips)
};

}  // namespace Game
