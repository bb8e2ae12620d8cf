/*
 * Closes the help on a touch of TouchPad, and only once: OnShown(), reached when the Show
 * transition ends, arms _touchEnabled, and CloseWindow() disarms it as it closes.
 */
#include "Game/ServerEvent/Ranking/RankHelpWindow.h"

#include "Engine/Toolkit/UITransition.h"

namespace Game {

Task<> RankHelpWindow::Initialize() {
    Content()->Need("TouchPad")->OnClick.Set(*this, [this](UIEvent&) { CloseWindow(); });
    return {};
}

void RankHelpWindow::DoShowAnimation() {
    Content()->Transition("Show").Play([this] { OnShown(); });
}
void RankHelpWindow::OnShown() {
    Window::OnShown();
    _touchEnabled = true;
}

void RankHelpWindow::CloseWindow() {
    if (std::exchange(_touchEnabled, false)) Close();
}

}  // namespace Game
