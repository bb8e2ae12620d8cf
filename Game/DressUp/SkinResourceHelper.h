// The pictures that clothes and faces are made of: loaded piece by piece, and kept only while somebody is being
// dressed. A figure that wears a picture holds it itself, so nothing given back here ever blanks it.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Engine/Core/Handle.h"
#include "Engine/Core/Task.h"
#include "Game/Common/Utilities/Singleton.h"
#include "Game/Engine.h"

namespace Engine {
class Sprite;
}

namespace Game {

struct SkinEntry;

class SkinResourceHelper : public Singleton<SkinResourceHelper>, public Object {
public:
    static constexpr int MaxCacheCount = 10;

    // None when there is no such picture, which is ordinary: a piece may come in some colours only. Throws when it is
    // there but can't be had, also after some tries.
    Task<std::shared_ptr<Sprite>> LoadAsset(std::string key);

    int CacheCount() const;
    bool NeedClean() const { return CacheCount() >= MaxCacheCount; }
    Task<> UnloadUnusedAssets(bool autoGC, float delayGCTime);
    void CheckUnloadUnusedAssets();

    // Whether the art of all these pets and wearable things is on the device already.
    bool CheckAssetExist(const std::vector<int>& assetIds);
    bool CheckAssetExist(int assetId);
    static std::string SkinPath(const SkinEntry& entry, const std::string& prefix);

private:
    friend class Singleton<SkinResourceHelper>;
    SkinResourceHelper();
    void UpdateLocalKeys();
    std::vector<std::string> _localAssets;
};

}  // namespace Game
