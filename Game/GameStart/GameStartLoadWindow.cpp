/*
 * Joins the loading bar to the slider and texts of the scene, and writes the download's size line
 * beside it.
 */
#include "Game/GameStart/GameStartLoadWindow.h"

#include <cmath>

#include "Game/Common/Download/DownLoader.h"
#include "Game/Common/Utilities/StringUtils.h"

namespace Game {

REGISTER_CLASS(GameStartLoadWindow);

// nextafter gives the greatest float below 0.02, so a step of exactly 0.02 lies above the limit.
GameStartLoadWindow::GameStartLoadWindow() : _bar(std::nextafter(0.02f, 0.0f)) {}  // 0.02 glides

void GameStartLoadWindow::OnCreate() {
    Handle<CanvasSlider> slider = GetObject().Need<CanvasSlider>("BG/LoadSlider");
    _bar.Attach(slider, slider->GetObject().Need<CanvasText>("LoadPercentText"));
    _downloadProgressText = slider->GetObject().Need<CanvasText>("DownloadProgressText");
}

void GameStartLoadWindow::RefreshText() {
    // Kept, because the size line is rebuilt on each update of a download. Call this before the
    // first download is shown, and again when the language changes.
    _fileSizeLanguageString = StringUtils::GetLocalizedString("DOWNLOAD_FILE_SIZE");
}

void GameStartLoadWindow::ResetProgressBar() {
    UpdateProBar(0, true);
    _downloadProgressText->Text.clear();
}

void GameStartLoadWindow::ShowWindow() {
    GetObject().SetActive(true);
    ResetProgressBar();
}

void GameStartLoadWindow::UpdateDownLoadProBar(const DownLoader& downLoader) {
    UpdateProBar(downLoader.DownloadPercentage(), true);
    _downloadProgressText->Text = _fileSizeLanguageString + downLoader.SizeText();
}

}  // namespace Game
