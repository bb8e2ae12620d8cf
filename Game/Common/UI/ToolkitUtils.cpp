#include "Game/Common/UI/ToolkitUtils.h"

#include "Engine/Assets/AssetPackage.h"
#include "Engine/Core/Log.h"
#include "Engine/Graphics/Texture.h"
#include "Engine/Toolkit/UILoader.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/UI/UIData.h"

namespace Game {
namespace {

constexpr std::string_view SpriteAtlasPrefix = "atlas://", TexturePrefix = "tex://";

Task<std::string> ReadBytes(std::string address) {
    auto asset = co_await AssetsManager::Instance().LoadAssetAsync<BytesAsset>(address);
    co_return asset ? asset->Bytes : "";
}

Task<std::shared_ptr<Texture>> ReadPicture(std::string address) {
    return AssetsManager::Instance().LoadAssetAsync<Texture>(address);
}

// "atlas://" names a sprite, "tex://" a whole texture, both by their address.
Task<std::shared_ptr<Sprite>> FindLoaderPicture(std::string url) {
    if (url.starts_with(SpriteAtlasPrefix))
        co_return co_await AssetsManager::Instance().LoadAssetAsync<Sprite>(url.substr(SpriteAtlasPrefix.size()));
    if (url.starts_with(TexturePrefix)) {
        auto texture = co_await AssetsManager::Instance().LoadAssetAsync<Texture>(url.substr(TexturePrefix.size()));
        co_return texture ? Sprite::Whole(texture) : nullptr;
    }
    co_return nullptr;
}

}  // namespace

void ToolkitUtils::InstallSources() {
    UIPackage::SetSource({ReadBytes, ReadPicture});
    UILoader::SetSource(FindLoaderPicture);
}

Task<Handle<UIPackage>> ToolkitUtils::AddPackage(const UIPackageEntry& packageEntry) {
    return AddPackage(packageEntry.Path, packageEntry.Name);
}

Task<Handle<UIPackage>> ToolkitUtils::AddPackage(std::string packagePath, std::string packageName) {
    return UIPackage::Add(std::move(packagePath), std::move(packageName));
}

void ToolkitUtils::RemovePackage(const std::string& packageName) {
    UIPackage::Remove(packageName);
}

void ToolkitUtils::UnloadAssets(const std::string& packageName) {
    if (Handle<UIPackage> package = UIPackage::Find(packageName)) package->UnloadAssets();
    else Log::Error("There is no UI package " + packageName + " whose assets could be unloaded");
}

void ToolkitUtils::ReloadAssets(const std::string& packageName) {
    if (Handle<UIPackage> package = UIPackage::Find(packageName)) package->ReloadAssets().Detach();
    else Log::Error("资源卸载错误，请检查是否在调用了DestroyAllWindow方法后又调用了OpenWindow方法:" + packageName);
}

}  // namespace Game
