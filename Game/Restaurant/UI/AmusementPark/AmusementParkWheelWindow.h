// The prize between two waves of a challenge: one turn of the wheel for free and one more for an advert, or one for an
// advert alone. Whoever closes it with a prize in hand is shown the prize first.
#pragma once

#include <vector>

#include "Game/Activity/Wheel/BaseWheelDataController.h"
#include "Game/Common/UI/UIWindowView.h"

namespace Engine {
class UIController;
}

namespace Game {

class WheelOfFortune;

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
    void BuildUI();
    void OnStopButtonClick();
    void GetReward();
    void OnClaimButtonClick();
    void OfferAnotherTurn();
    void ShowReward(Callback closed);
    void OnClose();

    std::unique_ptr<AmusementParkActivityWheelDataController> _wheelDataController;
    Granted _currentReward;
    Callback _callback;
    bool _isAdWheel = false, _isShowingReward = false;

    Handle<WheelOfFortune> _wheel;
    Handle<UIController> _costType;
};

}  // namespace Game
