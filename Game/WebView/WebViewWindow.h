// Stands before the game while the player looks at a page. This platform has no browser to embed, so the page opens in
// the system's own.
#pragma once

#include <string>

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

struct WebViewWindowData {
    std::string Url;
    Callback CloseCallback;
};

class WebViewWindow : public Window<WebViewWindowData>, public IClosableWindow {
public:
    Task<> Initialize(WebViewWindowData data) override;
    void CloseWindow() override;
    WINDOW(WebViewWindow)

private:
    Callback _closeCallback;
};

}  // namespace Game
