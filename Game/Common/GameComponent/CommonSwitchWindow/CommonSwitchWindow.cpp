#include "Game/Common/GameComponent/CommonSwitchWindow/CommonSwitchWindow.h"

#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UITransition.h"

namespace Game {

UI_CLASS(CommonSwitchWindow);

Task<> CommonSwitchWindow::Play(const char* transition) {
    TaskSource<> played;
    Content()->Transition(transition).Play([played] { played.Set(); });
    co_await played.GetTask();
}

Task<> CommonSwitchWindow::ShowSwitchWindow() {
    return Play("ShowMask");
}
Task<> CommonSwitchWindow::HideSwitchWindow() {
    co_await Play("HideMask");
    CloseWindow();
}

}  // namespace Game
