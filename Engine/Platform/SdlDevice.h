// The device that the program really runs on.
#pragma once

#include <SDL.h>

#include "Engine/Platform/Application.h"
#include "Engine/Platform/Device.h"

namespace Engine {

class SdlDevice final : public Device {
public:
    explicit SdlDevice(const ApplicationFacts& facts, bool headless);
    ~SdlDevice() override { close(_folderLock); }

    void SetWindow(SDL_Window* window) { _window = window; }
    // SDL doesn't tell which edges of a phone's screen are round or cut out; whoever starts the program can.
    void SetUnsafeEdges(Vec4 leftTopRightBottom) { _unsafeEdges = leftTopRightBottom; }
    void SetScreenSize(Vec2 pixels);
    bool WantsToQuit() const { return _wantsToQuit; }
    int FrameRate() const { return _frameRate; }

    NetworkKind Network() override;
    void OpenAddress(const std::string& address) override;
    void Quit() override { _wantsToQuit = true; }
    void KeepAwake(bool awake) override;
    void SetFrameRate(int framesPerSecond) override { _frameRate = framesPerSecond; }
    void Vibrate() override;
    void Remind(const std::vector<Reminder>& reminders) override;
    void ShowKeyboard(const Rect& field) override;
    void HideKeyboard() override { SDL_StopTextInput(); }
    void CopyText(const std::string& text) override { SDL_SetClipboardText(text.c_str()); }
    bool Share(const std::string& text, const std::string& picture) override;
    bool HasContent(const std::string& path) override;
    std::optional<std::string> ReadContent(const std::string& path) override;

private:
    SDL_Window* _window = nullptr;
    Vec4 _unsafeEdges;
    bool _headless = false;
    bool _wantsToQuit = false;
    int _frameRate = 0;
    int _folderLock = -1;
};

}  // namespace Engine
