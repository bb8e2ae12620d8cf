// A kitchen on the feast map: it smokes or rings, tells how far the player has come in it, and leads to its ladder.
// When the event is over it hands out what is left.
#pragma once

#include "Engine/Toolkit/UIComponent.h"
#include "Game/Common/TimeCore/Timer.h"
#include "Game/Engine.h"

namespace Game {

class SkeletalAnimation;

class EventRestaurantCard : public UIComponent {
public:
    void SetData(int region);
    void Refresh();

protected:
    void Constructed() override;

private:
    Task<> PutBuilding();
    void PlayBuilding();
    void WaitForEnd();
    void Enter();
    void ClaimWhatIsLeft();

    int _region = 0;
    Handle<SkeletalAnimation> _building;
    TimerRef _end;
};

}  // namespace Game
