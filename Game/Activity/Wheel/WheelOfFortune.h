// A whole wheel of fortune on the screen: ring, lights, the button that turns it and the one that takes the prize. Its
// window says when it turns and where it stops, and listens to the two buttons.
//
//     co_await _wheel->Turn(angle);  // the prize can be taken now
//     co_await _wheel->Refill();     // and the next turn can begin
#pragma once

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Engine {
class UIButton;
class UIImage;
}  // namespace Engine

namespace Game {

class BaseWheelDataController;
class WheelLightContent;
class WheelRewardContent;

ENUM(WheelState, None, Idle, LotteryDraw, Result, Reset)

class WheelOfFortune : public UIComponent {
public:
    void InitData(BaseWheelDataController& wheel);  // which lives longer
    WheelState State() const { return _state; }
    const Handle<UIButton>& StopButton() const { return _btnStop; }
    const Handle<UIButton>& ClaimButton() const { return _btnClaim; }

    void Rest();  // waits for a finger
    Task<> Turn(float targetAngle);
    Task<> Refill();

protected:
    void Constructed() override;

private:
    void ShowButton(bool isClaim);
    static void Pulse(const Handle<UIObject>& body);

    WheelState _state = WheelState::None;
    Handle<WheelRewardContent> _rewardContent;
    Handle<WheelLightContent> _lightContent;
    Handle<UIImage> _imageSelected;
    Handle<UIButton> _btnStop, _btnClaim;
    Handle<UIObject> _compStopBtn, _compClaimBtn;
};

}  // namespace Game
