// All pools of the game by name. AssetsManager::LoadAndInstanceAsync looks for a pool that has the template's address
// as its name before it makes an instance.
#pragma once

#include <map>
#include <string>

#include "Game/Common/Resource/SpawnPool.h"
#include "Game/Common/Utilities/MonoSingleton.h"

namespace Game {

class PoolManager : public MonoSingleton<PoolManager> {
public:
    using Pools = std::map<std::string, Handle<SpawnPool>, std::less<>>;
    const Pools& GetPools() const { return _pools; }

    // False, and a warning, when the name is taken, or when there is nothing to remove.
    bool CreatePool(const std::string& poolName);
    bool RemovePool(std::string_view poolName);
    bool RemovePool(const Handle<SpawnPool>& pool) { return RemovePool(pool ? pool->PoolName : ""); }
    Handle<SpawnPool> GetSpawnPool(std::string_view poolName) const;  // or absent
    bool ContainsKey(std::string_view poolName) const { return _pools.contains(poolName); }
    bool ContainsValue(const Handle<SpawnPool>& pool) const { return pool && GetSpawnPool(pool->PoolName) == pool; }
    void CleanPool();  // no pool is left

private:
    Pools _pools;

    CLASS(PoolManager, Component)
};

}  // namespace Game
