#include "Game/MailBox/AnnouncementWindow.h"

#include "Engine/Platform/Device.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UILoader.h"
#include "Game/Common/Utilities/MathUtils.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/WebView/WebViewManager.h"

namespace Game {

UI_CLASS(AnnouncementWindow);

static void OpenStore() {
    if (std::string page = WebViewManager::StorePage(); !page.empty()) Device::Current().OpenAddress(page);
}

Task<> AnnouncementWindow::Initialize(Announcement announcement) {
    const bool isUpdate = announcement.Type == AnnouncementTypes::Update;
    const UpdateAnnouncementConfig& versions = announcement.Config;
    _canClose = !isUpdate || (!versions.MaxClientVersion.empty() && MathUtils::CheckVersion(versions.MinClientVersion) >= 0);

    auto root = Content()->Need<UIComponent>("Root");
    auto write = [&](const char* text, const char* key) { root->Need(text)->SetText(StringUtils::GetLocalizedString(key)); };
    write("TextTitle", isUpdate ? "UPDATE_WINDOWS_TITLE_UPDATE" : "UPDATE_WINDOWS_TITLE_NOTICE");
    write("BtnPlay/Text", isUpdate ? "BUTTON_UPGRADE_NOW" : "BUTTON_OK");
    root->Need<UILoader>("loaderBg")->SetUrl(isUpdate ? "ui://AnnouncementPackage/update_bg"
                                                      : "ui://AnnouncementPackage/announcement_bg");
    root->Need("Upgrade")->SetVisible(isUpdate);
    root->Need<UIList>("ScrollView")->ChildAt(0).As<UIComponent>()->Need("Text")->SetText(announcement.Body);
    CloseWith(root->Need<UIButton>("BtnClose"));
    root->Need("BtnClose")->SetVisible(_canClose);
    root->Need("BtnPlay")->OnClick.Add(*this, [this, isUpdate] { isUpdate ? OpenStore() : CloseWindow(); });
    return {};
}

void AnnouncementWindow::CloseWindow() {
    if (_canClose) CloseImmediately();
}

}  // namespace Game
