/*
 * Shows one of three states for a set of asset labels: waiting for a download, downloading, or
 * nothing to download. RefreshUI asks GetDownloadStatus for the state and selects the matching
 * page. In the downloading state it starts UpdateDownloadUI, which follows the loader until it
 * ends and then calls RefreshUI again, this time allowing the window to close. The button's
 * StartDownload enters the same cycle.
 */
#include "Game/Common/Download/DownloadWindow.h"

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIController.h"
#include "Engine/Toolkit/UIProgressBar.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Common/Download/DownLoader.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/HotUpdate/AssetUpdateHelper.h"
#include "Game/HotUpdate/HotUpdaterConfigHelper.h"
#include "Game/Server/NetworkHelper.h"

namespace Game {

UI_CLASS(DownloadWindow);

Task<> DownloadWindow::Initialize(DownloadWindowData data) {
    _assetLabels = std::move(data.AssetLabels);
    if (_assetLabels.empty()) _assetLabels = {HotUpdaterConfigHelper::AllAssetLabel};
    ConstructUI();
    // Has to follow ConstructUI, which fills the handles that are used here.
    RefreshUI();
    return {};
}

void DownloadWindow::ConstructUI() {
    _stateCtr = Content()->Controller("State");
    _downloadProgressBar = Content()->Need<UIProgressBar>("DownloadProgressBar");
    _textSize = Content()->Need<UIText>("TextSize");
    auto download = Content()->Need<UIButton>("BtnDownload");
    _textSize_DownloadBtn = download->Need<UIText>("Text");
    download->OnClick.Add(this, [this] { StartDownload().Detach(); });
    CloseWith(Content()->Need<UIButton>("BtnClose"));
}

DownloadWindow::DownloadState DownloadWindow::GetDownloadStatus() {
    if (!AssetUpdateHelper::Instance().IsHaveAssetDownloading()) {
        return AssetsManager::Instance().CheckAssetNeedDownload(_assetLabels) ? DownloadState::WaitDownload
                                                                              : DownloadState::NoDownload;
    }
    // Remembered for UpdateDownloadUI. Downloading is returned only below this line, so that
    // method finds a loader when RefreshUI starts it.
    _downLoader = AssetUpdateHelper::Instance().GetDownLoader();
    return _downLoader->IsUpdating() ? DownloadState::Downloading : DownloadState::WaitDownload;
}

// The flag is set only after a download has been followed. A window opened with nothing missing
// stays open and says so.
void DownloadWindow::RefreshUI(bool isNoDownloadAutoClose) {
    switch (GetDownloadStatus()) {
        case DownloadState::WaitDownload:
            _stateCtr->Select("WaitDownload");
            ShowWaitDownloadUI();
            break;
        case DownloadState::Downloading:
            _stateCtr->Select("Downloading");
            UpdateDownloadUI().Detach();
            break;
        case DownloadState::NoDownload:
            _stateCtr->Select("NoDownload");
            if (isNoDownloadAutoClose) CloseWindow();
    }
}

void DownloadWindow::ShowWaitDownloadUI() {
    _textSize_DownloadBtn->SetText(AssetUpdateHelper::Instance().GetDownloadSizeStrAsync(_assetLabels));
}

Task<> DownloadWindow::UpdateDownloadUI() {
    // An own copy, because a later GetDownloadStatus may replace _downLoader while this loop
    // waits.
    std::shared_ptr<DownLoader> loader = _downLoader;
    while (loader->IsUpdating()) {
        // The loader's share runs from 0 to 1, the bar is given 0 to 100.
        _downloadProgressBar->SetValue(loader->DownloadPercentage() * 100);
        _textSize->SetText(loader->SizeText());
        co_await UnscaledSeconds(0.3);
    }
    co_await UnscaledSeconds(0.3);
    // If labels are still missing, as after a failure, this leads back to the page with the
    // download button instead of closing.
    RefreshUI(true);
}

Task<> DownloadWindow::StartDownload() {
    if (NetworkHelper::TellIfOffline()) co_return;
    co_await AssetUpdateHelper::Instance().CheckUpdateAsset(_assetLabels);
    // Comes before the second wait, so that the window shows the progress of a download that has
    // just begun instead of staying on the button.
    RefreshUI();
    co_await AssetUpdateHelper::Instance().TellIfItFails(_assetLabels);
}

}  // namespace Game
