// The one door through which the game loads its content, by address, with a cache that the scene changes empty.
//
//     std::shared_ptr<Sprite> icon = co_await AssetsManager::Instance().LoadAssetAsync<Sprite>(address);
//     if (!icon) ...  // the reason is in the log; callers go on without the picture
//
// Assets are shared: a release only gives up the cache's own share, so nothing in use ever goes blank.
#pragma once

#include <functional>
#include <memory>
#include <stdexcept>
#include <string>
#include <typeinfo>
#include <unordered_map>
#include <vector>

#include "Engine/Assets/AssetPackage.h"
#include "Engine/Core/Fields.h"
#include "Engine/Core/Task.h"
#include "Game/Common/Utilities/Singleton.h"
#include "Game/Engine.h"

namespace Engine {
class SceneObject;
}

namespace Game {

ENUM(AssetType, Normal, Skins)

class AssetsManager : public Singleton<AssetsManager>, public Object {
public:
    // Opens the package of all content; false when something that every player needs is missing.
    Task<bool> Init(AssetPackage::Settings settings);

    // The asset, or none. `referenceCount` is added once for each successful request; only skins are counted.
    template <class T>
    Task<std::shared_ptr<T>> LoadAssetAsync(std::string address, AssetType type = AssetType::Normal,
                                            bool isResidentAsset = false, int referenceCount = 0) {
        std::shared_ptr<Asset> asset = co_await Load(address, typeid(T), type, isResidentAsset, referenceCount);
        std::shared_ptr<T> fitting = std::dynamic_pointer_cast<T>(asset);
        if (asset && !fitting) ReportOtherType(address, typeid(T));
        co_return fitting;
    }
    template <class T>
    Task<std::shared_ptr<T>> LoadAssetAsync(std::string address, std::function<void(std::shared_ptr<T>)> callback) {
        std::shared_ptr<T> asset = co_await LoadAssetAsync<T>(std::move(address));
        if (callback) callback(asset);
        co_return asset;
    }
    // Loads all at once and ends when every one has come back, found or not.
    template <class T>
    Task<> ProLoadAssetsAsync(std::vector<std::string> addresses) {
        std::vector<Task<std::shared_ptr<T>>> loads;
        for (const std::string& address : addresses) loads.push_back(LoadAssetAsync<T>(address));
        for (auto& load : loads) co_await load;
    }
    template <class T>
    Task<std::shared_ptr<T>> LoadScriptTableObjectAsync(std::string address) {
        return LoadAssetAsync<T>(std::move(address));
    }
    // A new object of the template, below the parent; absent when there is no such template.
    Task<Handle<SceneObject>> LoadAndInstanceAsync(std::string address, Handle<SceneObject> parent = nullptr);

    std::string CheckFixUIPath(const std::string& address) const;  // the "UI/Extend/" form, or empty
    Task<bool> CheckAssetExist(std::string address) const;

    // Adds the count and answers the cached asset; none, and no change, when it is not there or of another class.
    template <class T>
    std::shared_ptr<T> GetCache(const std::string& address, int referenceCount = 0) {
        auto found = _cache.find(address);
        if (found == _cache.end()) return nullptr;
        auto asset = std::dynamic_pointer_cast<T>(found->second.Content);
        if (asset) found->second.Count += referenceCount;
        return asset;
    }

    void Release();  // everything that is not resident
    void ReleaseByType(AssetType type);
    bool ReleaseByPrefixName(const std::string& prefix, const std::vector<std::string>& keep = {});
    void ReleaseLoadingAssets();
    int GetCacheSkinCount() const;
    size_t CacheCount() const { return _cache.size(); }

    std::vector<std::string> GetAllLocalKeysByTag(const std::string& tag) const;
    bool CheckAssetNeedDownload(const std::string& tag) const;
    bool CheckAssetNeedDownload(const std::vector<std::string>& tags) const;
    // Frees what nobody holds any more, after the delay in game seconds.
    Task<> ForceUnloadUnusedAssets(float delayTime = 0);

private:
    friend class Singleton<AssetsManager>;
    AssetsManager() = default;

    struct CacheItem {
        std::shared_ptr<Asset> Content;
        AssetType Type = AssetType::Normal;
        int Count = 0;
        bool IsResidentAsset = false;
    };
    Task<std::shared_ptr<Asset>> Load(std::string address, const std::type_info& wanted, AssetType type,
                                      bool isResident, int referenceCount);
    [[noreturn]] static void ReportOtherType(const std::string& address, const std::type_info& wanted);
    static bool IsResidentPath(const std::string& address);
    Handle<SceneObject> GetInstanceFromPool(const std::string& address);
    std::string GetAssetNameByPath(const std::string& address) const;
    template <class Choose>
    std::vector<std::string> ReleaseWhere(Choose choose, bool packagesToo = true);

    std::unordered_map<std::string, CacheItem> _cache;
};

}  // namespace Game
