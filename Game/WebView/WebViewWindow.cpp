#include "Game/WebView/WebViewWindow.h"

#include "Engine/Platform/Device.h"
#include "Engine/Toolkit/UIButton.h"

namespace Game {

UI_CLASS(WebViewWindow);

Task<> WebViewWindow::Initialize(WebViewWindowData data) {
    _closeCallback = std::move(data.CloseCallback);
    CloseWith(Content()->Need<UIButton>("Banner/CloseBtn"));
    Content()->Need("BtnBack")->OnClick.Add(this, &WebViewWindow::CloseWindow);
    Device::Current().OpenAddress(data.Url);
    return {};
}

void WebViewWindow::CloseWindow() {
    if (IsClosing()) return;
    Close();
    if (Callback closed = std::exchange(_closeCallback, {})) closed();
}

}  // namespace Game
