/*
 * Shows either a download button or a progress bar, depending on whether any asset download is
 * running, not just one for its own tags. The first Initlized call stores the tags and the
 * callback and hooks up the button and the start message; each call then checks the state again.
 * While a download runs, UpdateDownloader polls it and finally calls the callback. It doesn't
 * bring the button back itself: that takes another CheckUIState, such as through an Initlized
 * call.
 */
#include "Game/Common/Download/DownLoadItem.h"

#include "Engine/Core/Log.h"
#include "Game/Common/Download/DownLoader.h"
#include "Game/Common/Download/DownloadMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/UI/ButtonExtensions.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/HotUpdate/AssetUpdateHelper.h"
#include "Game/Server/NetworkHelper.h"

namespace Game {

REGISTER_CLASS(DownLoadItem);

void DownLoadItem::Initlized(std::vector<std::string> keys, Callback callBack) {
    if (!_initialized) Init(std::move(keys), std::move(callBack));
    CheckUIState();
    _initialized = true;
}

void DownLoadItem::Init(std::vector<std::string> keys, Callback callBack) {
    DownloadText->Text = StringUtils::GetLocalizedString("SETTING_DOWNLOAD");
    DownloadingText->Text = StringUtils::GetLocalizedString("DOWNLOAD_DOWNLOADING");
    _keys = std::move(keys);
    _callBack = std::move(callBack);
    BtnDownload->OnClick.RemoveListeners();
    ButtonExtensions::AddListener(
        BtnDownload->OnClick, this, [this] { StartDownload().Detach(); }, SoundEffect::ClickButton);
    RegisterMessages();
}

void DownLoadItem::RegisterMessages() {
    // The key, object and method have to match those in UnregisterMessages, or the registration is
    // not the one removed there.
    Messages().RegisterMessage(MessageKey::DownLoad_StartDownload, this, &DownLoadItem::CheckUIState);
}
void DownLoadItem::UnregisterMessages() {
    Messages().RemoveMessage(MessageKey::DownLoad_StartDownload, this, &DownLoadItem::CheckUIState);
}

void DownLoadItem::CheckUIState() {
    if (!BtnDownload || !TransDownloading) {
        Log::Error("DownLoadItem has been destroyed , but still being called  [CheckUIState]");
        return;
    }
    bool isDownloading = AssetUpdateHelper::Instance().IsHaveAssetDownloading();
    TrySetActive(BtnDownload, !isDownloading);
    TrySetActive(TransDownloading, isDownloading);
    if (isDownloading) UpdateDownloader().Detach();
}

Task<> DownLoadItem::UpdateDownloader() {
    std::shared_ptr<DownLoader> loader = AssetUpdateHelper::Instance().GetDownLoader();
    // A download that is already over ends here without the callback; only one that was seen
    // running reports its end.
    if (!loader || !loader->IsUpdating()) co_return;
    while (loader->IsUpdating()) {
        float share = loader->DownloadPercentage();
        ImgLoadBar->FillAmount = share;
        // The cast cuts the fraction off: a share of 0.567 shows 56%, and 100% appears only when
        // everything has arrived.
        TextDownPercentage->Text = Format("{0}%", static_cast<int>(share * 100));
        // Unscaled, so the bar keeps moving while the game's time is slowed or paused.
        co_await UnscaledSeconds(0.5);
    }
    if (_callBack) _callBack();
}

Task<> DownLoadItem::StartDownload() {
    if (NetworkHelper::TellIfOffline()) co_return;
    co_await AssetUpdateHelper::Instance().CheckUpdateAsset(_keys);
    // Detached, so that the bar moves while the next line waits for the outcome.
    UpdateDownloader().Detach();
    co_await AssetUpdateHelper::Instance().TellIfItFails(_keys);
}

}  // namespace Game
