// Keeps instances of a few objects for reuse, so that what comes and goes all the time is not made anew each time.
//
//     PoolManager::Instance()->CreatePool("Coins");
//     Handle<SpawnPool> pool = PoolManager::Instance()->GetSpawnPool("Coins");
//     pool->AddPrefab(std::make_shared<PrefabPool>(PrefabPool{.Prefab = coin, .InitDespawnCount = 10}));
//     Handle<SceneObject> one = pool->Spawn("Coin");
//     pool->Despawn(one);
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Stage/Component.h"
#include "Game/Engine.h"

namespace Game {

// One kind of object, known by the name of its original. 0 means that there is no such limit or time.
struct PrefabPool {
    Handle<SceneObject> Prefab;
    int InitDespawnCount = 0;     // made when it is added
    int SpawnMaxLimit = 0;        // in use at the same time
    float AutoDespawnTime = 0;    // seconds after which an instance comes back by itself
    int DespawnMaxLimit = 0;      // kept for reuse; the others are destroyed
    float TidyDespawnTime = 0;    // every so many seconds
    int TidyCount = 0;            // this many of those kept for reuse are destroyed
    int TidyDespawnMinCount = 0;  // as long as there are more than this

    Vec3 PrefabScale;                            // that an instance gets back when it returns
    std::vector<Handle<SceneObject>> Spawned;    // in use, the oldest first
    std::vector<Handle<SceneObject>> Despawned;  // the next one to be reused first
};

class SpawnPool : public Component {
public:
    using PrefabRef = std::shared_ptr<PrefabPool>;
    struct Place {
        Vec3 Position, Rotation;
        Handle<SceneObject> Parent;  // the pool itself unless given
    };

    std::string PoolName;

    void AddPrefab(PrefabRef prefabPool);
    void DelPrefab(const PrefabRef& prefabPool);  // its instances stay as they are

    // Absent when there is no such original, or too many are in use. Only a new instance takes the place; a reused one
    // comes back where it was.
    Handle<SceneObject> Spawn(std::string_view name, const Place& place);
    Handle<SceneObject> Spawn(std::string_view name) { return Spawn(name, Place{}); }
    Handle<SceneObject> Spawn(const Handle<SceneObject>& prefab, const Place& place) {
        return Spawn(prefab->Name(), place);
    }
    Handle<SceneObject> Spawn(const Handle<SceneObject>& prefab) { return Spawn(prefab->Name(), Place{}); }

    void Despawn(const Handle<SceneObject>& instance);  // nothing happens to one that is not in use here
    void Despawn(std::string_view name);                // the oldest of that name
    void DespawnAll();                                  // keeps them all, whatever the limit
    void Clean();                                       // destroys them all; nothing returns or is tidied any more

private:
    PrefabRef Find(std::string_view name) const;
    Handle<SceneObject> Make(const PrefabPool& prefabPool, const Place& place) const;
    void Return(PrefabPool& prefabPool, Handle<SceneObject> instance);
    void PutAway(PrefabPool& prefabPool, const Handle<SceneObject>& instance);
    Task<> DespawnLater(Handle<SceneObject> instance, float seconds);
    Task<> Tidy(PrefabRef prefabPool);

    std::vector<PrefabRef> _prefabPools;
    std::unordered_map<Handle<SceneObject>, int> _returns;  // routines that take an instance back by themselves

    CLASS(SpawnPool, Component)
};

}  // namespace Game
