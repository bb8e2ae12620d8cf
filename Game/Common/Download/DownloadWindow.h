// Shows what of some tags is still missing, with a button that fetches it, or how far the running download is. It
// closes by itself when a download that it followed has left nothing missing; closing it stops no download.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Game/Common/UI/UIWindowView.h"

namespace Engine {
class UIController;
class UIProgressBar;
class UIText;
}  // namespace Engine

namespace Game {

class DownLoader;

struct DownloadWindowData {
    std::vector<std::string> AssetLabels;  // none: everything
};

class DownloadWindow : public Window<DownloadWindowData>, public IClosableWindow {
public:
    Task<> Initialize(DownloadWindowData data) override;
    void CloseWindow() override { Close(); }

private:
    enum class DownloadState { WaitDownload, Downloading, NoDownload };
    void ConstructUI();
    void RefreshUI(bool isNoDownloadAutoClose = false);
    DownloadState GetDownloadStatus();
    void ShowWaitDownloadUI();
    Task<> UpdateDownloadUI();
    Task<> StartDownload();

    Handle<UIController> _stateCtr;
    Handle<UIProgressBar> _downloadProgressBar;
    Handle<UIText> _textSize, _textSize_DownloadBtn;
    std::shared_ptr<DownLoader> _downLoader;
    std::vector<std::string> _assetLabels;
    WINDOW(DownloadWindow)
};

}  // namespace Game
