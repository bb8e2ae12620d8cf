/*
 * Runs one download from start to end and keeps its progress for others to read. Start creates the
 * object and launches CheckUpdateAsset, which awaits Download and then loads the extend packages.
 * Download copies the received size every frame, while UpdateDownloadSpeed measures separately
 * once a second; both work on the same _downHandle. Whether the files arrived or an error was
 * thrown, _isUpdating turns false when Download is left.
 */
#include "Game/Common/Download/DownLoader.h"

#include <algorithm>

#include "Engine/Core/Guard.h"
#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/ListExtensions.h"
#include "Game/Common/Utilities/Localization.h"
#include "Game/HotUpdate/HotUpdaterConfigHelper.h"

namespace Game {

std::shared_ptr<DownLoader> DownLoader::Start(std::vector<std::string> keys) {
    // The constructor is private, which rules out make_shared. The object must belong to a
    // shared_ptr before CheckUpdateAsset calls shared_from_this.
    std::shared_ptr<DownLoader> loader(new DownLoader);
    std::vector<std::string>& distinct = loader->_downloadKeys;
    // Keeps the first of equal keys: a, b, a becomes a, b.
    for (const std::string& key : keys)
        if (!ListExtensions::IsContainsAll(distinct, {key})) distinct.push_back(key);
    loader->CheckUpdateAsset().Detach();
    return loader;
}

Task<> DownLoader::CheckUpdateAsset() {
    // Keeps the loader alive across the waits, even when the caller drops its pointer.
    auto self = shared_from_this();
    try {
        // A download that merely reports HasFailed returns normally, so the packages are still
        // loaded after it; an exception skips them.
        co_await Download();
        co_await Windows().TryLoadCommonExtendPackages();
    } catch (const std::exception& error) {
        Log::Error(std::string("CheckUpdateAsset Error : ") + error.what());
    }
}

Task<> DownLoader::Download() {
    // An error ends the download too: while it counts as running, nobody can start another one.
    AtScopeEnd ended([this] {
        _isUpdating = false;
        _downloadKeys.clear();
    });
    _downHandle = AssetPackage::Default().Download(_downloadKeys);
    _totalDownloadSize = BToMb(static_cast<float>(_downHandle->TotalBytes()));
    Log::Info("CheckUpdateAsset  IsUpdating True");
    // Needs _downHandle, so it can't start before the handle is assigned.
    UpdateDownloadSpeed().Detach();
    for (const std::string& key : _downloadKeys) Log::Info("---------downloadKeys  Key " + key);
    _downHandle->OnFileStart = [](const std::string& file, int64_t bytes) {
        Log::Info(Format("---------OnStartDownloadFileCallback  name {0}  bytes {1}", file, bytes));
    };
    _downHandle->Begin({.FilesAtOnce = HotUpdaterConfigHelper::DownloadingMaxNum,
                        .Retries = HotUpdaterConfigHelper::FailedTryAgain,
                        .StallSeconds = HotUpdaterConfigHelper::TimeOut});
    while (!_downHandle->IsDone()) {
        _downloadedSize = BToMb(static_cast<float>(_downHandle->ReceivedBytes()));
        co_await NextFrame();
    }
    Log::Info("After CheckUpdateAsset  IsUpdating False");
    if (_downHandle->HasFailed())
        Log::Warn("Update Failed!!!!!");
    else
        Log::Info("Update Success!!!!!");
}

std::string DownLoader::SizeText() const {
    return Format("{0}MB/{1}MB({2})", Localization::NumberText(DownloadedSize(), "0.00"),
                  Localization::NumberText(TotalDownloadSize(), "0.00"), _speed);
}

Task<> DownLoader::UpdateDownloadSpeed() {
    // This task is detached and may sleep up to a second after the download has ended, so it holds
    // the loader itself.
    auto self = shared_from_this();
    int64_t last = _downHandle->ReceivedBytes();
    while (!_downHandle->IsDone()) {
        // A file that is tried again begins anew, which is no speed.
        int64_t now = _downHandle->ReceivedBytes();
        // The passes are a second apart, so the difference is already a rate: 524288 more bytes
        // give 512.00KB/S.
        _speed = Localization::NumberText(std::max<int64_t>(0, now - last) / 1024, "0.00") + "KB/S";
        last = now;
        co_await UnscaledSeconds(1);
    }
}

bool DownLoader::IsContains(const std::vector<std::string>& keys) const {
    return _isUpdating && ListExtensions::IsContainsAll(_downloadKeys, keys);
}

float DownLoader::DownloadPercentage() const {
    // With nothing to fetch the total is 0; that counts as complete and avoids a division by zero.
    return _totalDownloadSize > 0 ? _downloadedSize / _totalDownloadSize : 1;
}

}  // namespace Game
