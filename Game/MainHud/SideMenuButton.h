// An entry of the town's side menus: a moving icon, and below it the time that is left. Each kind of entry says what it
// counts down to and what follows.
#pragma once

#include <string>

#include "Engine/Core/Task.h"
#include "Engine/Data/DateTime.h"
#include "Engine/Toolkit/UIButton.h"
#include "Game/Common/TimeCore/Timer.h"
#include "Game/Engine.h"

namespace Game {

class SkeletalAnimation;

class SideMenuButton : public UIButton {
public:
    bool IsPlayingAnimation() const { return _isPlayingAnimation; }  // collected score flies into it
    virtual std::string GetActivityName() const { return {}; }
    virtual void RefreshUI() { ShowCountDown(); }
    static std::string IconAddress(const std::string& iconName);

protected:
    void Constructed() override;
    // The icon of that name, with its own movement. Without such an icon the entry works all the same.
    Task<> InitUI(std::string iconName);
    void PlayIcon(const std::string& animation);

    void SetEndTime(DateTime endTime) { _endTime = endTime; }
    void ShowCountDown();
    void StopCountDown() { Timer::Cancel(std::exchange(_timerCountDown, nullptr)); }
    void ShowText(std::string text);
    static std::string NoTimeLeft();
    virtual void TimeEndAction() {}  // the countdown has reached zero

    Handle<UIComponent> _baseNode;
    bool _useLocalTime = false;  // the device's own clock instead of the game's
    bool _isPlayingAnimation = false;

private:
    void SetCountDownText();
    Handle<UIObject> _render, _textCountDown;
    Handle<SkeletalAnimation> _entryAni;
    DateTime _endTime;
    TimerRef _timerCountDown;
    bool _isAtEnd = false;
};

}  // namespace Game
