// Covers the whole screen while the view behind it changes:
//
//     auto cover = co_await Windows().Open<CommonSwitchWindow>();
//     co_await cover->ShowSwitchWindow();
//     GoToRoom(next);
//     co_await cover->HideSwitchWindow();  // it has closed then
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class CommonSwitchWindow : public Window<> {
public:
    Task<> ShowSwitchWindow();
    Task<> HideSwitchWindow();
    void CloseWindow() { Close(); }
    WINDOW(CommonSwitchWindow)

private:
    Task<> Play(const char* transition);
};

}  // namespace Game
