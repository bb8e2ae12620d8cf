// Asks whether a download may use the player's mobile data. Whoever opened it keeps SelectState, which outlives the
// window.
#pragma once

#include <memory>
#include <string>

#include "Game/Common/UI/UIWindowView.h"

namespace Engine {
class UIText;
}

namespace Game {

struct NoWifiDownloadParam {
    std::string FileSize;  // "35.27MB"
};
enum class NoWifiSelectState { Default, DownLoad, Cancel };

class NoWifiDownloadWindow : public Window<NoWifiDownloadParam>, public IClosableWindow {
public:
    const std::shared_ptr<NoWifiSelectState> SelectState = std::make_shared<NoWifiSelectState>();

    Task<> Initialize(NoWifiDownloadParam data) override;
    void CloseWindow() override;  // means no

protected:
    void DoShowAnimation() override;

private:
    void ConstructUI();
    void Refresh();
    void OnYesButtonTapped();

    NoWifiDownloadParam _param;
    Handle<UIText> _textDesc;
    WINDOW(NoWifiDownloadWindow)
};

}  // namespace Game
