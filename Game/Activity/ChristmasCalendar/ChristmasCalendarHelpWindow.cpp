/*
 * Adds light effects to the help picture and lets a touch close it, though not before OnShown has
 * run.
 */
#include "Game/Activity/ChristmasCalendar/ChristmasCalendarHelpWindow.h"

#include <utility>

#include "Engine/Toolkit/UIGraph.h"
#include "Game/Common/UI/ToolkitUtils.h"

namespace Game {

UI_CLASS(ChristmasCalendarHelpWindow);

Task<> ChristmasCalendarHelpWindow::Initialize() {
    Content()->Need("TouchPad")->OnClick.Add(this, [this] { CloseWindow(); });
    for (const auto& place : Content()->Need<UIComponent>("RootNode")->FindNamedLike("effect"))
        co_await ToolkitUtils::CreateObjectToGGraph("Assets/Game/Effects/Effect_UI_tongyongguangxiao1.prefab",
                                                    place.As<UIGraph>(), {200, 200, 0});
}

void ChristmasCalendarHelpWindow::OnShown() {
    UIWindowView::OnShown();
    _touchEnabled = true;
}

void ChristmasCalendarHelpWindow::CloseWindow() {
    // The flag is cleared in the same step that reads it, so a second touch while the window is
    // closing does nothing.
    if (std::exchange(_touchEnabled, false)) Close();
}

}  // namespace Game
