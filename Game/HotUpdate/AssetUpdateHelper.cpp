/*
 * Finds out whether tagged assets are missing and downloads them, asking first when there is no
 * Wi-Fi. CheckUpdateAsset starts a loader and puts it in DownLoaders, and Downloading takes it out
 * again at the end; the start and the end are each told by a message. DownloadAsset adds the
 * window with the progress and a notice when assets are still lacking afterwards. The last part
 * fetches the catalog: first the version, then the manifest that belongs to it.
 */
#include "Game/HotUpdate/AssetUpdateHelper.h"

#include <algorithm>

#include "Engine/Core/Frame.h"
#include "Engine/Core/Guard.h"
#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Engine/Stage/Scene.h"
#include "Game/Common/Download/DownLoader.h"
#include "Game/Common/Download/DownloadMessages.h"
#include "Game/Common/Download/DownloadWindow.h"
#include "Game/Common/Download/NoWifiDownloadWindow.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/UI/WindowMessages.h"
#include "Game/Common/Utilities/Localization.h"
#include "Game/HotUpdate/HotUpdaterConfigHelper.h"
#include "Game/Server/NetOffLineWindow.h"
#include "Game/Server/NetworkHelper.h"

namespace Game {
namespace {

int64_t Ticks() {
    // Milliseconds from the unscaled clock, so slowing or pausing the game doesn't bend the times
    // in the log.
    return static_cast<int64_t>(Clock::UnscaledTime() * 1000);
}

}  // namespace

bool AssetUpdateHelper::IsAssetLack(const AssetTags& tags) const {
    return AssetsManager::Instance().CheckAssetNeedDownload(tags);
}
bool AssetUpdateHelper::IsExistsExtendAsset() const {
    return IsExistsAsset(HotUpdaterConfigHelper::ExtendLabel);
}

// True means that something is lacking and a download was tried, not that it is running or will
// succeed: the player may be offline or refuse.
bool AssetUpdateHelper::CheckAssetIsLackAndDownload(AssetTags tags, bool autoOpenDownloadWindow) {
    if (!IsAssetLack(tags)) return false;
    DownloadAsset(std::move(tags), autoOpenDownloadWindow).Detach();
    return true;
}
bool AssetUpdateHelper::CheckExtendAssetIsLackAndDownload() {
    return CheckAssetIsLackAndDownload(HotUpdaterConfigHelper::ExtendLabel);
}

Task<> AssetUpdateHelper::DownloadAsset(AssetTags tags, bool autoOpenDownloadWindow) {
    if (tags.empty() || NetworkHelper::TellIfOffline()) co_return;
    // Returns once the download has started or been given up, not when it has finished.
    co_await CheckUpdateAsset(tags);
    // After a refusal nothing is loading and no window opens. A download already under way, even
    // for other tags, does open it.
    if (IsHaveAssetDownloading() && autoOpenDownloadWindow)
        co_await Windows().Open<DownloadWindow>(DownloadWindowData{tags});
    co_await TellIfItFails(tags);
}

Task<> AssetUpdateHelper::TellIfItFails(AssetTags tags) {
    // Holds the loader itself, since Downloading drops it from DownLoaders when it ends. Without a
    // loader for these tags nothing was started, so there is no failure to tell.
    std::shared_ptr<DownLoader> own = GetDownLoader(tags);
    if (!own) co_return;
    const std::string scene = Scene::Active().Name();
    co_await Until([own] { return !own->IsUpdating(); });
    // Who has gone elsewhere meanwhile isn't disturbed.
    if (IsAssetLack(tags) && Scene::Active().Name() == scene) co_await Windows().Open<NetOffLineWindow>();
}

Task<> AssetUpdateHelper::CheckUpdateAsset(AssetTags tags) {
    Log::Debug(Format("CheckUpdateAsset 开始 ----------> {0}", Ticks()));
    // Two questions at once would let the player agree to one size and pay for both.
    if (IsHaveAssetDownloading() || _isAsking || !IsAssetLack(tags)) co_return;
    // An error is logged and goes no further, so the callers carry on as after a refusal.
    try {
        if (!NetworkHelper::IsWifi() && !co_await CheckUseMobileDataTraffic(tags)) co_return;
        std::shared_ptr<DownLoader> downLoader = DownLoader::Start(tags);
        // Must come before Downloading, which removes this very entry; the other way round, a
        // loader that ends at once would stay in the list.
        DownLoaders.push_back(downLoader);
        Downloading(downLoader).Detach();  // before anyone is told: a listener's error must not hide the end
        Messages().DispatchMessage(MessageKey::DownLoad_StartDownload);
    } catch (const std::exception& error) {
        Log::Error(std::string("CheckUpdateAsset Error : ") + error.what());
    }
}

Task<bool> AssetUpdateHelper::CheckUseMobileDataTraffic(AssetTags tags) {
    // Set before the first wait, so a call that comes while the window is opening already sees it.
    _isAsking = true;
    AtScopeEnd answered([self = Handle(this)] {
        if (self) self->_isAsking = false;  // the session may have ended while the question stood
    });
    auto window = co_await Windows().Open<NoWifiDownloadWindow>(NoWifiDownloadParam{GetDownloadSizeStrAsync(tags)});
    if (!window) co_return false;
    // Kept apart from the window, because the choice is read again after the window may have gone.
    auto choice = window->SelectState;
    // A scene change takes the window away unanswered.
    while (window && *choice == NoWifiSelectState::Default) co_await UnscaledSeconds(0.2);
    // A window taken away unanswered leaves the choice at Default, which counts as a no.
    co_return *choice == NoWifiSelectState::DownLoad;
}

Task<> AssetUpdateHelper::Downloading(std::shared_ptr<DownLoader> downLoader) {
    co_await Until([downLoader] { return !downLoader->IsUpdating(); });
    // Done before the message, so its listeners no longer find this loader in the list.
    std::erase(DownLoaders, downLoader);
    Log::Info("Remove downLoader");
    Messages().DispatchMessage(MessageKey::DownLoad_EndDownload);
    Log::Debug(Format("CheckUpdateAsset 结束 ----------> {0}", Ticks()));
}

Task<> AssetUpdateHelper::CheckCityAssetUpdateAsset(int cityId, bool isAllAsset) {
    if (IsHaveAssetDownloading() || !NetworkHelper::CheckConnections()) co_return;
    co_await CheckUpdateAsset(HotUpdaterConfigHelper::GetCityAssetKeys(cityId, isAllAsset));
}

bool AssetUpdateHelper::CheckGameStartUpdateAssetLack() const {
    return IsAssetLack(HotUpdaterConfigHelper::GetGameStartAllAssetKey());
}
Task<> AssetUpdateHelper::CheckGameStartUpdateAsset() {
    // Entries left from before are dropped, or GetDownLoader would still hand them out.
    DownLoaders.clear();
    co_await CheckUpdateAsset(HotUpdaterConfigHelper::GetGameStartAllAssetKey());
}

float AssetUpdateHelper::GetDownloadSizeAsync(const AssetTags& tags) const {
    // Worked out at once, without waiting. A float is exact up to 16777216 bytes and rounds above
    // that, which two decimals of MB or GB don't show.
    return static_cast<float>(AssetPackage::Default().Download(tags)->TotalBytes());
}
std::string AssetUpdateHelper::GetDownloadSizeStrAsync(const AssetTags& tags) const {
    return TransferSizeToE(GetDownloadSizeAsync(tags));
}
std::string AssetUpdateHelper::TransferSizeToE(float size) {
    constexpr float Kilo = 1024, Mega = Kilo * 1024, Giga = Mega * 1024;
    // The largest unit is tried first: 5242880 bytes become 5.00 MB, 1536 become 1.5 KB, and 1023
    // stay bytes.
    if (size >= Giga) return Localization::NumberText(size / Giga, "F2") + "GB";
    if (size >= Mega) return Localization::NumberText(size / Mega, "F2") + "MB";
    if (size >= Kilo) return Localization::NumberText(size / Kilo, "F1") + "KB";
    return Localization::NumberText(size, "F1") + "B";
}

std::shared_ptr<DownLoader> AssetUpdateHelper::GetDownLoader() const {
    // The oldest one, as new loaders are added at the end.
    return DownLoaders.empty() ? nullptr : DownLoaders.front();
}
std::shared_ptr<DownLoader> AssetUpdateHelper::GetDownLoader(const AssetTags& tags) const {
    for (const auto& loader : DownLoaders)
        if (loader->IsContains(tags)) return loader;
    return nullptr;
}

Task<> AssetUpdateHelper::TryUpdateCatalog() {
    // Both are needed, so the catalog isn't fetched over mobile data. Whether it worked is not
    // passed on.
    if (NetworkHelper::CheckConnections() && NetworkHelper::IsWifi()) co_await UpdateVersionAndManifest();
}
Task<bool> AssetUpdateHelper::UpdateVersionAndManifest() {
    co_await UnscaledSeconds(0.3);
    AssetPackage::ServerVersion version = co_await AssetPackage::Default().FetchVersion(60);
    // An empty error means the version is there. True comes back only if the manifest could be
    // updated too.
    if (version.Error.empty()) co_return co_await UpdateManifest(std::move(version));
    Log::Warn(version.Error);
    co_return false;
}
Task<bool> AssetUpdateHelper::UpdateManifest(AssetPackage::ServerVersion packageVersion) {
    co_await UnscaledSeconds(0.3);
    std::string error = co_await AssetPackage::Default().UpdateCatalog(std::move(packageVersion), 60);
    if (!error.empty()) Log::Warn(error);
    co_return error.empty();
}

bool UIWindowHelper::CheckAssetIsLackAndDownload(const std::vector<std::string>& assetLabels) {
    TouchHold hold;
    Messages().DispatchMessage(MessageKey::UIWindowHelper_OpenWindowStarted);
    // Sent when the call returns or throws, not when the download is done, as that goes on by
    // itself. Being declared after the hold, it runs before the hold is let go.
    AtScopeEnd ended([&] { Messages().DispatchMessage(MessageKey::UIWindowHelper_OpenWindowEnded); });
    return AssetUpdateHelper::Instance().CheckAssetIsLackAndDownload(assetLabels);
}

}  // namespace Game
