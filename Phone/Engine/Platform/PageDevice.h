// The phone or computer whose browser shows the page.
#pragma once

#include "Engine/Platform/Application.h"
#include "Engine/Platform/Device.h"
#include "Engine/Platform/DigitKeyboard.h"

namespace Engine {

// Serves as the game's Device and its keyboard for digits at once. Loop owns it and registers it.
// Most of what is asked goes on to the page, but the wish to quit and the frame rate are only kept
// here, for Loop to look up.
class PageDevice final : public Device, public DigitKeyboard {
public:
    explicit PageDevice(const ApplicationFacts& facts);

    void SetScreen(Vec2 pixels, const Rect& safeArea);
    bool WantsToQuit() const { return _wantsToQuit; }
    int FrameRate() const { return _frameRate; }

    NetworkKind Network() override;
    void OpenAddress(const std::string& address) override;
    // Only notes the wish, so the frame that is under way runs to its end; Loop looks at it
    // afterwards.
    void Quit() override { _wantsToQuit = true; }
    void KeepAwake(bool awake) override;
    void SetFrameRate(int framesPerSecond) override { _frameRate = framesPerSecond; }
    void Vibrate() override;
    void Remind(const std::vector<Reminder>& reminders) override;
    void ShowKeyboard(const Rect& field) override;
    void ShowDigits(const Rect& field) override;
    void HideKeyboard() override;
    void CopyText(const std::string& text) override;
    bool Share(const std::string& text, const std::string& picture) override;
    bool CanContentDecay() override { return false; }  // it comes when it is read

private:
    bool _wantsToQuit = false;
    // With 0 or less Loop skips no frame and follows the pace of the page.
    int _frameRate = 0;
};

}  // namespace Engine
