/*
 * Shows the help and closes it again at a touch. The Show transition doubles as the window's
 * state: while it plays, CloseWindow merely stops it, and after that the next touch closes the
 * window.
 */
#include "Game/Activity/Sailing/SailingHelpWindow.h"

#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/UI/UISystem.h"

namespace Game {

UI_CLASS(SailingHelpWindow);

Task<> SailingHelpWindow::Initialize() {
    Content()->Need("TouchPad")->OnClick.Add(this, [this](UIEvent&) { CloseWindow(); });
    return {};
}

// Without the lock, so that an impatient finger gets through.
void SailingHelpWindow::DoShowAnimation() {
    Content()->Transition("Show").Play([this] { OnShown(); });
}

void SailingHelpWindow::CloseWindow() {
    UITransition& opening = Content()->Transition("Show");
    if (opening.IsPlaying())
        opening.Stop(true, true);
    else
        Close();
}

}  // namespace Game
