// The ring under cooking food, which is also its clock. It stands still while the level does, or while its device is
// off. Starting it again drops the count before, without its completion.
#pragma once

#include <optional>
#include <vector>

#include "Engine/Canvas/CanvasImage.h"
#include "Engine/Motion/Tween.h"
#include "Game/Engine.h"

namespace Game {

class CookerTimer : public Component {
public:
    ENUM_IN_CLASS(Type, None, Working, Burning, WaitNext)

    Handle<SceneObject> _icon;
    Handle<SceneObject> WorkNode, BurntNode, ChangeSideNode;
    Handle<CanvasImage> WorkingLoadBar, NormalIcon, SpeedIcon;
    Handle<CanvasImage> BurningLoadBar, BurningIcon, BurnBg;
    Handle<CanvasImage> ChangeSideIcon;
    std::vector<Handle<SceneObject>> PetSpeedUps;  // for all devices, for this food alone
    bool HideWaitNextTip = false;

    float FlowRate = 1;        // seconds counted in a second
    bool StopWorking = false;  // the device is off

    void StartCounting(Type type, float maxTime, Callback onComplete);  // WaitNext only shows its hint
    virtual void Reset();
    void Dispose() { _isCounting = false; }  // ends the count
    void JumpCount() { _isJumpCount = true; }
    void RelieveLimit();  // gives burning food a fifth of its time back
    void UpdateMaxTime(float value) { _maxTime = value; }
    void RefreshWorkIcon();
    void CheckPetSpeedUpEffect(bool state, int index);
    bool IsWorking() const { return _type == Type::Working; }
    float CurTime() const { return _curTime; }
    float MaxTime() const { return _maxTime; }

protected:
    void OnUpdate() override;
    void OnDestroy() override { EndPulses(); }
    void SetCountDownState(Type type);
    void ShowIcon();  // of the type, moving
    void ShowProgress(float progress, Vec3 turn);

    Type _type = Type::Working;
    float _curTime = 0;
    float _maxTime = -1;

private:
    void EndPulses();

    bool _isCounting = false;
    bool _isJumpCount = false;
    Callback _onComplete;
    Handle<CanvasImage> _loadBar;
    std::optional<Vec3> _burntNodeScale;  // while it shakes to warn: as it was before

    CLASS(CookerTimer, Component, _icon, WorkNode, BurntNode, ChangeSideNode, WorkingLoadBar, NormalIcon, SpeedIcon,
          BurningLoadBar, BurningIcon, BurnBg, ChangeSideIcon, PetSpeedUps, HideWaitNextTip)
};

// Counts portion by portion up to the device's number of them; then it begins anew. It has no completion.
class MultistageCookerTimer : public CookerTimer {
public:
    int _linkedId = 0;
    std::vector<std::shared_ptr<Sprite>> SpriteOfLoadingBar;  // by level

    void StartStage(Type type, int timeLinkId, int numLinkId, float fixWorkTime, bool isNeedRefresh);
    void SetStageTarget() { _stageTarget += _makeTimes; }
    void Reset() override;

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    int _makeNumber = 0;
    float _makeTimes = 0;  // seconds of a portion
    float _stageTarget = 0;
    bool _isWorking = false;
    bool _isFlashWork = false;

    CLASS(MultistageCookerTimer, CookerTimer, _linkedId, SpriteOfLoadingBar)
};

}  // namespace Game
