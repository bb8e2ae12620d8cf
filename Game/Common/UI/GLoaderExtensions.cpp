/*
 * Sets a loader's URL after making sure that the package it names has been added.
 */
#include "Game/Common/UI/GLoaderExtensions.h"

#include "Engine/Core/Log.h"
#include "Game/Common/UI/ToolkitUtils.h"

namespace Game::GLoaderExtensions {

// None for a URL made of ids, and for one that is no package's.
static std::string PackageNameOf(std::string_view url) {
    constexpr std::string_view Scheme = "ui://";
    if (!url.starts_with(Scheme)) return {};
    url.remove_prefix(Scheme.size());
    size_t slash = url.find('/');
    return slash == std::string_view::npos ? std::string() : std::string(url.substr(0, slash));
}

Task<> SetUrlAsync(Handle<UILoader> gLoader, std::string url, std::string packagePath) {
    std::string name = PackageNameOf(url);
    if (!name.empty() && !UIPackage::Find(name)) {
        Log::Info("异步设置url 加载资源包 packagePath = " + packagePath + name);
        co_await ToolkitUtils::AddPackage(packagePath, name);
    }
    // The wait above may outlast the loader, so its handle is tested only now.
    if (gLoader) gLoader->SetUrl(std::move(url));
}

}  // namespace Game::GLoaderExtensions
