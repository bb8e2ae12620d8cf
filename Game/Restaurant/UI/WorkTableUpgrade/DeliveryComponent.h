// The road in the upgrade panel, on which the car with the next level comes nearer.
#pragma once

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Engine {
class UIGraph;
}

namespace Game {

class DeliveryComponent : public UIComponent {
public:
    void ShowTime(double secondsLeft, int secondsInAll);
    Task<> PlayLightning();  // delivered at once; ends when the lightning has struck

protected:
    void Constructed() override;

private:
    Task<> LoadRoad();
    Task<> ShowLightning();

    Handle<UIObject> _textLeftTime;
    Handle<UIGraph> _carHolder, _effectHolder;
};

}  // namespace Game
