/*
 * Plays one of two named transitions and lets the caller await its end.
 */
#include "Game/Common/GameComponent/CommonSwitchWindow/CommonSwitchWindow.h"

#include "Engine/Core/Answered.h"
#include "Engine/Toolkit/UITransition.h"

namespace Game {

UI_CLASS(CommonSwitchWindow);

Task<> CommonSwitchWindow::Play(const char* transition) {
    return Answered([&](TaskSource<> played) { Content()->Transition(transition).Play([played] { played.Set(); }); });
}

Task<> CommonSwitchWindow::ShowSwitchWindow() {
    return Play("ShowMask");
}
Task<> CommonSwitchWindow::HideSwitchWindow() {
    co_await Play("HideMask");
    // Waits for the transition, so that closing doesn't cut the uncovering short.
    CloseWindow();
}

}  // namespace Game
