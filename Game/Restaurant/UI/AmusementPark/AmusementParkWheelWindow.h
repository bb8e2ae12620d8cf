// The prize between two waves of a challenge: one turn of the wheel for free and one more for an advert, or one for an
// advert alone. Whoever closes it with a prize in hand is shown the prize first.
#pragma once

#include <vector>

#include "Game/Activity/Wheel/BaseWheelDataController.h"
#include "Game/Common/UI/UIWindowView.h"

namespace Engine {
class UIButton;
class UIController;
class UIImage;
}  // namespace Engine

namespace Game {

class WheelLightContent;
class WheelRewardContent;

struct AmusementParkWheelWindowData {
    bool IsFree = false;
    Game::Callback Callback;  // once it has closed
    int CurWave = 0;
    int EventId = 0;
};

class AmusementParkWheelWindow : public Window<AmusementParkWheelWindowData>, public IClosableWindow {
public:
    Task<> Initialize(AmusementParkWheelWindowData data) override;
    void CloseWindow() override;
    WINDOW(AmusementParkWheelWindow)

protected:
    void OnShown() override;

private:
    enum class WheelState { None, Idle, LotteryDraw, Result, Reset };
    void BuildUI();
    void Pulse(const Handle<UIObject>& body);
    void Rest();  // the wheel waits for a finger
    void OnStopButtonClick();
    void GetReward();
    Task<> Spin(float targetAngle);
    Task<> OfferAnotherTurn();
    void OnClaimButtonClick();
    void ShowReward(Callback closed);
    void OnClose();

    std::unique_ptr<AmusementParkActivityWheelDataController> _wheelDataController;
    std::vector<Reward> _currentReward;
    Callback _callback;
    WheelState _currentWheelState = WheelState::None;
    bool _isAdWheel = false, _isShowingReward = false;

    Handle<UIComponent> _compWheel;
    Handle<UIButton> _btnStop, _btnClaim;
    Handle<UIObject> _compStopBtn, _compClaimBtn;
    Handle<UIController> _costType;
    Handle<UIImage> _imageSelected;
    Handle<WheelRewardContent> _rewardContent;
    Handle<WheelLightContent> _lightContent;
};

}  // namespace Game
