/*
 * Finds content by address in one package and keeps what was loaded in a map, together with its
 * type, count and resident flag. A request goes from the cache to the package and back into the
 * cache, while an instance is first sought in a pool named after its address. The release methods
 * hand a condition to ReleaseWhere, which drops the entries that meet it. Init starts the package
 * that the loads and checks then ask.
 */
#include "Game/Common/Resource/AssetsManager.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/Names.h"
#include "Engine/Stage/Template.h"
#include "Game/Common/Resource/PoolManager.h"
#include "Game/Common/UI/ToolkitUtils.h"

namespace Game {

Task<bool> AssetsManager::Init(AssetPackage::Settings settings) {
    return AssetPackage::Default().Start(std::move(settings));
}

Task<std::shared_ptr<Asset>> AssetsManager::Load(std::string address, const std::type_info& wanted, AssetType type,
                                                 bool isResident, int referenceCount) {
    // A hit adds the count here and returns, so one request never counts twice. Type and resident
    // flag stay as the first load set them.
    if (auto cached = GetCache<Asset>(address, referenceCount)) co_return cached;
    if (!co_await CheckAssetExist(address)) {
        std::string other = CheckFixUIPath(address);
        if (other.empty() || !co_await CheckAssetExist(other)) {
            Log::Error(" this key " + address + " does not exists!");
            co_return nullptr;
        }
        // From here on the entry is known by the corrected address. A later request with the old
        // address misses the first lookup, comes through here again and finds the entry in the
        // second one.
        address = other;
    }
    std::shared_ptr<Asset> asset = co_await AssetPackage::Default().Load(address, wanted);
    if (!asset) {
        Log::Warn("Load Failed With Path : " + address);
        // A failure is not cached, so the next request tries again.
        co_return nullptr;
    }
    // Another request may have cached it meanwhile; everybody shares that one.
    if (auto cached = GetCache<Asset>(address, referenceCount)) co_return cached;
    _cache[address] = {asset, type, referenceCount, isResident};
    co_return asset;
}

// Reached when an asset was found but cannot be cast to the class the caller asked for. That
// throws, whereas a missing asset is only logged and answered with null.
void AssetsManager::ReportOtherType(const std::string& address, const std::type_info& wanted) {
    throw std::invalid_argument(address + " is loaded already, but not as a " + ReadableName(wanted));
}

Task<Handle<SceneObject>> AssetsManager::LoadAndInstanceAsync(std::string address, Handle<SceneObject> parent) {
    // Taken before the first wait, because afterwards a parent that was never given and one that
    // was destroyed both test as absent.
    bool hadParent = parent.Life().IsSet();
    if (Handle<SceneObject> pooled = GetInstanceFromPool(address)) co_return pooled;
    std::shared_ptr<Template> source = co_await LoadAssetAsync<Template>(address);
    // A parent that went away meanwhile would leave the instance at the scene's root, where nobody removes it.
    if (!source || (hadParent && !parent)) co_return nullptr;
    co_return source->Instantiate(parent);
}

// The pool bears the whole address as its name, but the original inside it is sought by the bare
// file name. Null comes back for a missing pool, an unknown original or a reached spawn limit, and
// LoadAndInstanceAsync then makes an instance outside the pool.
Handle<SceneObject> AssetsManager::GetInstanceFromPool(const std::string& address) {
    Handle<PoolManager> pools = PoolManager::Instance();
    Handle<SpawnPool> pool = pools ? pools->GetSpawnPool(address) : nullptr;
    std::string name = pool ? GetAssetNameByPath(address) : "";
    return name.empty() ? nullptr : pool->Spawn(name);
}

std::string AssetsManager::GetAssetNameByPath(const std::string& address) const {
    size_t slash = address.rfind('/'), dot = address.rfind('.');
    size_t start = slash == std::string::npos ? 0 : slash + 1;
    // The dot must lie behind the last slash, so that one in a folder name is not taken for the
    // ending. "Prefabs/Coin.prefab" has start 8 and dot 12, which gives "Coin".
    if (dot != std::string::npos && dot >= start) return address.substr(start, dot - start);
    Log::Error("GetAssetNameByPath  Error By Path : " + address + " Exception: it has no ending");
    return "";
}

std::string AssetsManager::CheckFixUIPath(const std::string& address) const {
    if (!address.starts_with("UI/") || address.find("Extend/") != std::string::npos) return "";
    std::string fixed;
    // Puts "Extend/" behind every "UI/", not just the leading one: "UI/Home/Icon.png" becomes
    // "UI/Extend/Home/Icon.png". Searching goes on behind the three characters just found, so the
    // inserted text is never searched itself.
    for (size_t from = 0;;) {
        size_t found = address.find("UI/", from);
        fixed += address.substr(from, found == std::string::npos ? found : found - from);
        if (found == std::string::npos) return fixed;
        fixed += "UI/Extend/";
        from = found + 3;
    }
}

Task<bool> AssetsManager::CheckAssetExist(std::string address) const {
    co_return AssetPackage::Default().Has(address);
}

bool AssetsManager::IsResidentPath(const std::string& address) {
    // These parts count anywhere in the address, the two folders below only at its beginning.
    for (const char* part :
         {"UI/Common/", "UI/Extend/Common/", "Prefabs/MainCharacter.prefab", "Characters/MainCharacter/"})
        if (address.find(part) != std::string::npos) return true;
    return address.starts_with("ResidentAsset/") || address.starts_with("Font/");
}

template <class Choose>
std::vector<std::string> AssetsManager::ReleaseWhere(Choose choose, bool packagesToo) {
    // The addresses are copied first, since erasing inside the loop over the map would invalidate
    // its iterator. Sorting makes the order of removal independent of the hash order.
    std::vector<std::string> released;
    for (const auto& [address, item] : _cache)
        if (choose(address, item)) released.push_back(address);
    std::sort(released.begin(), released.end());
    for (const std::string& address : released) {
        _cache.erase(address);
        size_t ending = address.find("_ui.bytes");
        if (!packagesToo || ending == std::string::npos) continue;
        // Without a slash, rfind gives npos, and adding 1 wraps it to 0, the start of the address.
        // "UI/Home/Home_ui.bytes" yields the package name "Home".
        size_t start = address.rfind('/') + 1;
        ToolkitUtils::RemovePackage(address.substr(start, ending - start));
    }
    return released;
}

void AssetsManager::Release() {
    ReleaseWhere([](const std::string& address, const CacheItem& item) {
        return !item.IsResidentAsset && !IsResidentPath(address);
    });
}

// An entry of this type stays as long as its count is 1 or more.
void AssetsManager::ReleaseByType(AssetType type) {
    ReleaseWhere([type](const std::string& address, const CacheItem& item) {
        return !item.IsResidentAsset && !IsResidentPath(address) && item.Type == type && item.Count < 1;
    });
}

// Here the path alone protects an entry; the resident flag given at loading is not looked at. A
// name in `keep` matches anywhere in the address, so an empty one would hold back everything.
bool AssetsManager::ReleaseByPrefixName(const std::string& prefix, const std::vector<std::string>& keep) {
    auto released = ReleaseWhere([&](const std::string& address, const CacheItem&) {
        if (IsResidentPath(address) || !address.starts_with(prefix)) return false;
        return std::none_of(keep.begin(), keep.end(),
                            [&](const std::string& name) { return address.find(name) != std::string::npos; });
    });
    for (const std::string& address : released) Log::Debug("Release ---> " + address);
    return !released.empty();
}

void AssetsManager::ReleaseLoadingAssets() {
    ReleaseWhere([](const std::string& address,
                    const CacheItem&) { return address.find("Loading/Loading.jpg") != std::string::npos; },
                 false);
}

int AssetsManager::GetCacheSkinCount() const {
    return static_cast<int>(std::count_if(_cache.begin(), _cache.end(),
                                          [](const auto& entry) { return entry.second.Type == AssetType::Skins; }));
}

std::vector<std::string> AssetsManager::GetAllLocalKeysByTag(const std::string& tag) const {
    std::vector<std::string> addresses;
    for (auto& asset : AssetPackage::Default().AssetsOf(tag))
        if (!asset.NeedsDownload) addresses.push_back(std::move(asset.Address));
    return addresses;
}

bool AssetsManager::CheckAssetNeedDownload(const std::string& tag) const {
    return AssetPackage::Default().NeedsDownload(tag);
}

// Stops at the first tag that needs a download; an empty list needs none.
bool AssetsManager::CheckAssetNeedDownload(const std::vector<std::string>& tags) const {
    return std::any_of(tags.begin(), tags.end(), [&](const std::string& tag) { return CheckAssetNeedDownload(tag); });
}

Task<> AssetsManager::ForceUnloadUnusedAssets(float delayTime) {
    // The delay is cut to whole milliseconds: 0.5 waits 500, and anything below 0.001 waits 0.
    if (delayTime > 0) co_await Milliseconds(static_cast<int>(delayTime * 1000));
    // What nobody shares any more is free already; the frame keeps the caller's rhythm.
    co_await NextFrame();
}

}  // namespace Game
