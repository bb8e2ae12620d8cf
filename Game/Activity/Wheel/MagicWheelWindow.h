// The magic wheel. The prize is the player's as soon as the wheel turns; whoever closes the window before he has taken
// it is shown it first.
#pragma once

#include <vector>

#include "Game/Activity/Wheel/MagicActivityWheelDataController.h"
#include "Game/Common/TimeCore/Timer.h"
#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class CommonCurrencyHudComponent;
class MagicWheelHelp;
class WheelOfFortune;

class MagicWheelWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override;
    WINDOW(MagicWheelWindow)

protected:
    void OnShown() override;

private:
    void ShowPrice();
    void Tick();  // each second: time passes, and a free turn may have come
    Task<> Refill();
    Task<> Spin();
    void ShowPrize(Callback closed);
    void ShowHelp(bool isShown);

    MagicActivityWheelDataController _activityWheelDataController;
    Granted _currentReward;
    bool _isSpinning = false, _isShowingPrize = false;

    Handle<CommonCurrencyHudComponent> _commonCurrencyHud;
    Handle<WheelOfFortune> _wheel;
    Handle<MagicWheelHelp> _magicWheelHelp;
    Handle<UIComponent> _compWheel, _compWheelTitle, _compStopBtn;
    Handle<UIObject> _btnHelp;
    TimerRef _timer;
};

}  // namespace Game
