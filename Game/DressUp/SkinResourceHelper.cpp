#include "Game/DressUp/SkinResourceHelper.h"

#include <algorithm>

#include "Engine/Core/Log.h"
#include "Engine/Graphics/Texture.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Download/DownloadMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/PetHome/PetConfig.h"

namespace Game {

SkinResourceHelper::SkinResourceHelper() {
    UpdateLocalKeys();
    Messages().RegisterMessage(MessageKey::DownLoad_EndDownload, this, &SkinResourceHelper::UpdateLocalKeys);
}

void SkinResourceHelper::UpdateLocalKeys() {
    _localAssets.clear();
    for (const char* tag : {"DressUp", "Label_PetExtend"}) {
        std::vector<std::string> keys = AssetsManager::Instance().GetAllLocalKeysByTag(tag);
        _localAssets.insert(_localAssets.end(), keys.begin(), keys.end());
    }
}

static Task<std::shared_ptr<Sprite>> TryToLoad(std::string key) {
    try {
        co_return co_await AssetsManager::Instance().LoadAssetAsync<Sprite>(key, AssetType::Skins);
    } catch (const std::exception& error) {
        Log::Warn("The picture " + key + " can't be loaded: " + error.what(), "DressUp");
    }
    co_return nullptr;
}

Task<std::shared_ptr<Sprite>> SkinResourceHelper::LoadAsset(std::string key) {
    AssetsManager& assets = AssetsManager::Instance();
    if (!co_await assets.CheckAssetExist(key)) co_return nullptr;
    constexpr int Tries = 3;
    for (int i = 0; i < Tries; ++i) {
        if (i > 0) co_await Milliseconds(300);  // a busy disk, or too many open files
        if (auto picture = co_await TryToLoad(key)) co_return picture;
    }
    throw std::runtime_error("the picture " + key + " can't be worn");
}

int SkinResourceHelper::CacheCount() const {
    return AssetsManager::Instance().GetCacheSkinCount();
}

Task<> SkinResourceHelper::UnloadUnusedAssets(bool autoGC, float delayGCTime) {
    AssetsManager::Instance().ReleaseByType(AssetType::Skins);
    if (autoGC) co_await AssetsManager::Instance().ForceUnloadUnusedAssets(delayGCTime);
}

void SkinResourceHelper::CheckUnloadUnusedAssets() {
    if (NeedClean()) UnloadUnusedAssets(true, 0).Detach();
}

std::string SkinResourceHelper::SkinPath(const SkinEntry& entry, const std::string& prefix) {
    return prefix + "/" + entry.Category + "/skin_" + std::to_string(entry.Skin) + "/texture_" +
           std::to_string(entry.Texture);
}

bool SkinResourceHelper::CheckAssetExist(const std::vector<int>& assetIds) {
    return std::ranges::all_of(assetIds, [this](int id) { return CheckAssetExist(id); });
}

bool SkinResourceHelper::CheckAssetExist(int assetId) {
    const DataEntry* row = PersistentObjectLocator::Get<GameConfig>().QueryById(assetId);
    if (!row) return false;
    std::string path;
    if (const auto* pet = dynamic_cast<const PetEntry*>(row)) {
        path = pet->QueryAssetPath();
    } else if (const auto* clothing = dynamic_cast<const PetClothingEntry*>(row)) {
        const PetEntry* wearer = Config<PetConfig>().QueryById(clothing->PetId);
        if (!wearer) return false;
        path = SkinPath(*clothing, wearer->ArtResources);
    } else if (const auto* skin = dynamic_cast<const SkinEntry*>(row)) {
        path = SkinPath(*skin, "CharacterSkins");
    } else {
        Log::Error("Nobody can wear " + std::to_string(assetId), "DressUp");
        return false;
    }
    if (_localAssets.empty()) UpdateLocalKeys();
    // A whole part of the address: texture_1 is not texture_10.
    return std::ranges::any_of(_localAssets, [&](const std::string& address) {
        const size_t at = address.find(path);
        if (at == std::string::npos) return false;
        const size_t end = at + path.size();
        return end == address.size() || address[end] == '/';
    });
}

}  // namespace Game
