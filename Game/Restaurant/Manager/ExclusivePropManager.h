// The one great power of a challenge run: chosen at its start, charged by served dishes, fired with its button.
#pragma once

#include "Engine/Canvas/CanvasButton.h"
#include "Engine/Canvas/CanvasText.h"
#include "Engine/Motion/Tween.h"
#include "Game/Common/TimeCore/Timer.h"

namespace Game {

struct ExclusivePropEntry;

class ExclusivePropManager : public Component {
public:
    ENUM_IN_CLASS(State, None, Charge, Standby, Activation)
    static constexpr int ShowTriggerValue = 10;

    Handle<CanvasButton> ClickBtn;
    Handle<CanvasImage> EnergySlider;
    Handle<SceneObject> IconNode, ActiveEffect;
    Handle<CanvasText> TextEnergy;
    Handle<CanvasGroup> TriggerNode;

    void Initialize(int eventId);
    State CurrentState() const { return _state; }

private:
    Task<> ChooseProp(int skillId);
    void AddEnergy(Vec3 from);
    void TriggerSkill();
    State _state = State::None;
    float _curEnergy = 0;
    int _eventId = 0;
    const ExclusivePropEntry* _propEntry = nullptr;
    Tween _breatheTweener;
    TimerRef _activeTimer;

    CLASS(ExclusivePropManager, Component, ClickBtn, EnergySlider, IconNode, ActiveEffect, TextEnergy, TriggerNode)
};

}  // namespace Game
