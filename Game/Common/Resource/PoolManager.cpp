/*
 * Keeps a map from names to pools, each on an object of its own below the manager's. A handle in
 * the map can go absent when its object is destroyed elsewhere, so it is tested before use.
 */
#include "Game/Common/Resource/PoolManager.h"

namespace Game {

REGISTER_CLASS(PoolManager);

bool PoolManager::CreatePool(const std::string& poolName) {
    if (ContainsKey(poolName)) {
        Log::Warn(poolName + " 已存在对象池");
        return false;
    }
    Handle<SpawnPool> pool = SceneObject::Create(poolName + "Pool", Owner())->Add<SpawnPool>();
    pool->PoolName = poolName;
    _pools[poolName] = pool;
    return true;
}

bool PoolManager::RemovePool(std::string_view poolName) {
    auto found = _pools.find(poolName);
    if (found == _pools.end()) {
        Log::Warn(std::string(poolName) + " 找不到对象池");
        return false;
    }
    if (Handle<SpawnPool> pool = found->second) {
        // Instances may hang below other parents, where destroying the pool's object would not
        // reach them.
        pool->Clean();
        pool->GetObject().Destroy();
    }
    _pools.erase(found);
    return true;
}

Handle<SpawnPool> PoolManager::GetSpawnPool(std::string_view poolName) const {
    auto found = _pools.find(poolName);
    return found == _pools.end() ? nullptr : found->second;
}

void PoolManager::CleanPool() {
    // The map is emptied before the first pool is destroyed.
    for (const auto& [name, pool] : std::exchange(_pools, {}))
        if (pool) pool->GetObject().Destroy();
}

}  // namespace Game
