// A download that runs: the missing files of some tags on their way to the device. AssetUpdateHelper starts it and
// watches its end; everyone else reads how far it is. It goes on until it has ended, whether anybody holds it or not.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Engine/Assets/AssetPackage.h"
#include "Engine/Core/Task.h"
#include "Game/Engine.h"

namespace Game {

class DownLoader : public std::enable_shared_from_this<DownLoader> {
public:
    static std::shared_ptr<DownLoader> Start(std::vector<std::string> keys);

    bool IsUpdating() const { return _isUpdating; }                 // until it has ended, well or badly
    float DownloadedSize() const { return _downloadedSize; }        // megabytes, as of the last frame
    float TotalDownloadSize() const { return _totalDownloadSize; }  // megabytes
    float DownloadPercentage() const;                               // 0 to 1
    const std::string& Speed() const { return _speed; }             // "512.00KB/S", measured every second
    std::string SizeText() const;                                   // "1.50MB/3.00MB(512.00KB/S)"
    bool IsContains(const std::vector<std::string>& keys) const;    // it runs, and for all of these

    static float BToMb(float bytes) { return bytes / (1024 * 1024); }

private:
    DownLoader() = default;
    Task<> CheckUpdateAsset();
    Task<> Download();
    Task<> UpdateDownloadSpeed();

    bool _isUpdating = true;
    float _downloadedSize = 0, _totalDownloadSize = 0;
    std::string _speed;
    std::vector<std::string> _downloadKeys;
    std::shared_ptr<AssetDownload> _downHandle;
};

}  // namespace Game
