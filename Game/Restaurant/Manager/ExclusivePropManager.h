// The one great power of a challenge run: chosen at its start, charged by served dishes, fired with its button. Its
// time stands still while the level does.
#pragma once

#include "Engine/Canvas/CanvasButton.h"
#include "Engine/Canvas/CanvasText.h"
#include "Engine/Motion/Tween.h"
#include "Game/Common/TimeCore/Timer.h"
#include "Game/Restaurant/Customer/CustomerEntity.h"

namespace Game {

struct ExclusivePropEntry;

class ExclusivePropManager : public Component {
public:
    ENUM_IN_CLASS(State, None, Charge, Standby, Activation)
    static constexpr int ShowTriggerValue = 10;  // it is announced when this much energy is missing

    Handle<CanvasButton> ClickBtn;
    Handle<CanvasImage> EnergySlider;
    Handle<SceneObject> IconNode, ActiveEffect;
    Handle<CanvasText> TextEnergy;
    Handle<CanvasGroup> TriggerNode;

    void Initialize(int eventId);
    State CurrentState() const { return _state; }

private:
    using Customers = std::vector<Handle<CustomerEntity>>;

    Task<> ChooseProp(int skillId);
    void AddEnergy(Vec3 from);
    float CalculatePoints() const;
    bool ShowTrigger() const;
    void RefreshEnergy();
    void ChangeState(State state);
    void ShakeIcon();

    void TriggerSkill();
    bool Fire();  // false: nobody would have anything of it
    void ChangeToActivation();
    void SettlementActivation();

    Task<> ShowSuperDiningCar(Customers customers);
    Task<> ShowEnergyHormones();
    Task<> ShowPeaceOfMind(Customers customers);
    Task<Handle<SceneObject>> ShowEffect(std::string name, Handle<SceneObject> parent);
    Task<> ShowPower();  // over the paused level

    State _state = State::None;
    float _curEnergy = 0;
    int _eventId = 0;
    const ExclusivePropEntry* _propEntry = nullptr;
    Tween _breatheTweener;
    TimerRef _activeTimer;
    Handle<SceneObject> _tempEffect;  // as long as it acts
    std::vector<MoodHold> _calmed;    // customers whose patience stands still

    CLASS(ExclusivePropManager, Component, ClickBtn, EnergySlider, IconNode, ActiveEffect, TextEnergy, TriggerNode)
};

}  // namespace Game
