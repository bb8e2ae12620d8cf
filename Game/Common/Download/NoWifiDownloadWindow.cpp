/*
 * Asks a yes or no question that names the size of a download, and leaves the answer in
 * SelectState. Initialize stores the size, and the text is filled in when the show animation
 * begins. Both buttons write their answer first and close afterwards, so it is there once the
 * window has gone.
 */
#include "Game/Common/Download/NoWifiDownloadWindow.h"

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/Utilities/StringUtils.h"

namespace Game {

UI_CLASS(NoWifiDownloadWindow);

Task<> NoWifiDownloadWindow::Initialize(NoWifiDownloadParam data) {
    ConstructUI();
    _param = data;
    return {};
}

void NoWifiDownloadWindow::ConstructUI() {
    auto base = Content()->Need<UIComponent>("BaseNode");
    base->Need<UIButton>("BtnYes")->OnClick.Add(this, &NoWifiDownloadWindow::OnYesButtonTapped);
    auto no = base->Need<UIButton>("BtnNo");
    ToolkitUtils::SetCloseBtnSoundEffect(no);
    // Uses CloseWindow rather than Close, so that the button and any other caller of CloseWindow
    // leave the same Cancel.
    no->OnClick.Add(this, &NoWifiDownloadWindow::CloseWindow);
    _textDesc = base->Need<UIText>("TextDesc");
}

void NoWifiDownloadWindow::DoShowAnimation() {
    UIWindowView::DoShowAnimation();
    Refresh();
}
void NoWifiDownloadWindow::Refresh() {
    _textDesc->SetText(StringUtils::GetLocalizedString("TIPS_MOBILE_DATA_NETWORK", _param.FileSize));
}

void NoWifiDownloadWindow::OnYesButtonTapped() {
    *SelectState = NoWifiSelectState::DownLoad;
    Close();
}
void NoWifiDownloadWindow::CloseWindow() {
    *SelectState = NoWifiSelectState::Cancel;
    Close();
}

}  // namespace Game
