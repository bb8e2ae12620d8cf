// Knows which content is still on the server, and fetches it: one download at a time, and none over mobile data without
// asking. A feature opens only when nothing is missing:
//
//     if (AssetUpdateHelper::Instance().CheckAssetIsLackAndDownload("Label_Guild")) return;  // the player sees it come
//
// DownLoad_StartDownload and DownLoad_EndDownload tell everyone else. A download that failed ends like any other; what
// it could not get is still missing.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Engine/Assets/AssetPackage.h"
#include "Engine/Core/Task.h"
#include "Game/Common/Utilities/Singleton.h"
#include "Game/Engine.h"

namespace Game {

class DownLoader;

// One tag or a list of them: "Label_Extend", {"Label_Guild", "Label_Extend"}.
class AssetTags : public std::vector<std::string> {
public:
    using std::vector<std::string>::vector;
    AssetTags(const char* tag) : vector{std::string(tag)} {}               // NOLINT: converts
    AssetTags(std::string tag) : vector{std::move(tag)} {}                 // NOLINT: converts
    AssetTags(std::vector<std::string> tags) : vector(std::move(tags)) {}  // NOLINT: converts
};

class AssetUpdateHelper : public Singleton<AssetUpdateHelper>, public Object {
public:
    bool IsAssetLack(const AssetTags& tags) const;  // something of them must still be downloaded
    bool IsExistsAsset(const AssetTags& tags) const { return !IsAssetLack(tags); }
    bool IsExistsExtendAsset() const;

    // True when something is missing: its download begins, with a window unless told otherwise. Tells the player when
    // there is no network.
    bool CheckAssetIsLackAndDownload(AssetTags tags, bool autoOpenDownloadWindow = true);
    bool CheckExtendAssetIsLackAndDownload();
    Task<> DownloadAsset(AssetTags tags, bool autoOpenDownloadWindow = true);
    // Without a window. Ends when the download has begun; nothing happens while another one runs or waits for the
    // player's answer.
    Task<> CheckUpdateAsset(AssetTags tags);
    Task<> TellIfItFails(AssetTags tags);  // of a download that runs, to a player who asked for it and still waits
    // The same in the background, with what the city needs; silent without a network.
    Task<> CheckCityAssetUpdateAsset(int cityId, bool isAllAsset);

    // What the player's progress needs before the game can start.
    bool CheckGameStartUpdateAssetLack() const;
    Task<> CheckGameStartUpdateAsset();

    float GetDownloadSizeAsync(const AssetTags& tags) const;  // bytes that are missing; answered at once
    std::string GetDownloadSizeStrAsync(const AssetTags& tags) const;
    static std::string TransferSizeToE(float size);  // "35.27MB"

    // The downloads that run, the oldest first.
    std::vector<std::shared_ptr<DownLoader>> DownLoaders;
    bool IsHaveAssetDownloading() const { return !DownLoaders.empty(); }
    std::shared_ptr<DownLoader> GetDownLoader() const;                       // the first one, or none
    std::shared_ptr<DownLoader> GetDownLoader(const AssetTags& tags) const;  // the first one that has all of them
    bool CheckAssetIsUpdating(const AssetTags& tags) const { return GetDownLoader(tags) != nullptr; }

    // Looks for new content beside the boot and fetches it for the next start; never over mobile data, since nobody is
    // asked. The old content serves on when it fails.
    Task<> TryUpdateCatalog();
    Task<bool> UpdateVersionAndManifest();
    Task<bool> UpdateManifest(AssetPackage::ServerVersion packageVersion);

private:
    friend class Singleton<AssetUpdateHelper>;
    AssetUpdateHelper() = default;
    Task<bool> CheckUseMobileDataTraffic(AssetTags tags);
    Task<> Downloading(std::shared_ptr<DownLoader> downLoader);

    bool _isAsking = false;  // for the player's mobile data
};

}  // namespace Game
