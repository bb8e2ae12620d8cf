/*
 * Shows one sentence with a close button; Initialize fills in the text from the data, and
 * CloseWindow runs the callback that came with it.
 */
#include "Game/Server/NetOffLineWindow.h"

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/Utilities/StringUtils.h"

namespace Game {

UI_CLASS(NetOffLineWindow);

constexpr const char* DefaultTipsLanguageKey = "TIPS_NETWORK_DISCONNECTED_5";

Task<> NetOffLineWindow::Initialize(NetOffLineWindowData data) {
    _windowData = data;
    Handle<UIComponent> panel = Content()->Need<UIComponent>("CompNetOffLine");
    CloseWith(panel->Need<UIButton>("BtnClose"));
    panel->Need<UIText>("Tips")->SetText(
        _windowData.Tips.empty() ? StringUtils::GetLocalizedString(DefaultTipsLanguageKey) : _windowData.Tips);
    return {};
}

void NetOffLineWindow::CloseWindow() {
    // Taken out first: a second call finds it empty, and it can still run after Close has ended
    // the window.
    Callback closed = std::exchange(_windowData, {}).CloseCallBack;
    Close();
    if (closed) closed();
}

}  // namespace Game
