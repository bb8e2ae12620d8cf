/*
 * Hands out clones of registered originals and takes them back, moving each between the Spawned
 * and Despawned lists of its record. The name ties them together: a clone bears its original's
 * name, and Find leads from that name to the record. Routines return instances after a time and
 * thin out the spare ones; _returns remembers the pending returns, so that an earlier return can
 * cancel them.
 */
#include "Game/Common/Resource/SpawnPool.h"

#include <algorithm>

#include "Engine/Core/Log.h"

namespace Game {

REGISTER_CLASS(SpawnPool);

// Instances may be destroyed by anyone, with their scene or a parent.
static void ForgetDestroyed(std::vector<Handle<SceneObject>>& instances) {
    std::erase_if(instances, [](const auto& each) { return !each; });
}

void SpawnPool::AddPrefab(PrefabRef prefabPool) {
    SceneObject& prefab = *prefabPool->Prefab;
    // Compares the shared records, not the names. Of two records with the same name, Find answers
    // the first whose original still exists.
    if (std::ranges::find(_prefabPools, prefabPool) != _prefabPools.end()) {
        Log::Warn(prefab.Name() + " 已存在对象");
        return;
    }
    // The scale is read once, here; later changes to the original do not reach it.
    prefabPool->PrefabScale = prefab.LocalScale();
    _prefabPools.push_back(prefabPool);
    for (int i = 0; i < prefabPool->InitDespawnCount; ++i) {
        Handle<SceneObject> instance = Make(*prefabPool, {});
        instance->SetActive(false);
        prefabPool->Despawned.push_back(instance);
    }
    // The routine holds its own share of the record, which therefore outlives its removal from the
    // list.
    if (prefabPool->TidyCount > 0) StartRoutine([=, this] { return Tidy(prefabPool); });
}

void SpawnPool::DelPrefab(const PrefabRef& prefabPool) {
    if (std::erase(_prefabPools, prefabPool) == 0) Log::Warn(prefabPool->Prefab->Name() + " 找不到对象");
}

// Also clears destroyed instances from both lists, so that the limits count only living ones and
// the front of a list can be used at once.
SpawnPool::PrefabRef SpawnPool::Find(std::string_view name) const {
    for (const PrefabRef& each : _prefabPools) {
        if (!each->Prefab || each->Prefab->Name() != name) continue;
        ForgetDestroyed(each->Spawned);
        ForgetDestroyed(each->Despawned);
        return each;
    }
    return nullptr;
}

Handle<SceneObject> SpawnPool::Make(const PrefabPool& prefabPool, const Place& place) const {
    Handle<SceneObject> instance = prefabPool.Prefab->Clone(place.Parent ? place.Parent : Owner());
    // Despawn looks up the record by the instance's name, so an instance that is renamed later is
    // no longer found.
    instance->SetName(prefabPool.Prefab->Name());
    instance->SetPosition(place.Position);
    instance->SetLocalRotation(place.Rotation);
    return instance;
}

Handle<SceneObject> SpawnPool::Spawn(std::string_view name, const Place& place) {
    PrefabRef prefabPool = Find(name);
    if (!prefabPool) return nullptr;
    auto &spawned = prefabPool->Spawned, &despawned = prefabPool->Despawned;
    int limit = prefabPool->SpawnMaxLimit;
    // With a limit of 3 and three living instances in use, the fourth request gets nothing, even
    // if spare ones are waiting.
    if (limit > 0 && static_cast<int>(spawned.size()) >= limit) return nullptr;

    Handle<SceneObject> instance;
    if (despawned.empty()) {
        instance = Make(*prefabPool, place);
    } else {
        instance = despawned.front();
        despawned.erase(despawned.begin());
        instance->SetActive(true);
    }
    spawned.push_back(instance);
    // Each use starts its own countdown, kept under the instance so that Return can stop it.
    if (float seconds = prefabPool->AutoDespawnTime; seconds > 0)
        _returns[instance] = StartRoutine([=, this] { return DespawnLater(instance, seconds); });
    return instance;
}

Task<> SpawnPool::DespawnLater(Handle<SceneObject> instance, float seconds) {
    co_await Seconds(seconds);
    // If the instance was destroyed during the wait, its handle is absent and Despawn does
    // nothing.
    Despawn(instance);
}

void SpawnPool::Despawn(const Handle<SceneObject>& instance) {
    PrefabRef prefabPool = instance ? Find(instance->Name()) : nullptr;
    // Without this check, a second return would put the instance among the spare ones twice, and
    // two users could get the same object.
    if (prefabPool && std::ranges::find(prefabPool->Spawned, instance) != prefabPool->Spawned.end())
        Return(*prefabPool, instance);
}

void SpawnPool::Despawn(std::string_view name) {
    PrefabRef prefabPool = Find(name);
    if (prefabPool && !prefabPool->Spawned.empty()) Return(*prefabPool, prefabPool->Spawned.front());
}

// Takes the handle by value, because a caller passes the front of Spawned, which the erase below
// removes.
void SpawnPool::Return(PrefabPool& prefabPool, Handle<SceneObject> instance) {
    // The return that this use would have made by itself must not end the next use.
    if (auto pending = _returns.find(instance); pending != _returns.end()) {
        StopRoutine(pending->second);
        _returns.erase(pending);
    }
    std::erase(prefabPool.Spawned, instance);
    int limit = prefabPool.DespawnMaxLimit;
    // With a limit of 5, five are kept and the sixth is destroyed.
    if (limit != 0 && static_cast<int>(prefabPool.Despawned.size()) >= limit)
        instance->Destroy();
    else
        PutAway(prefabPool, instance);
}

void SpawnPool::PutAway(PrefabPool& prefabPool, const Handle<SceneObject>& instance) {
    prefabPool.Despawned.push_back(instance);
    if (instance->Parent() != Owner()) instance->SetParent(Owner(), KeepPlace::World);
    // Set after the change of parent, since keeping the place in the world can alter the local
    // scale.
    instance->SetLocalScale(prefabPool.PrefabScale);
    instance->SetActive(false);
}

void SpawnPool::DespawnAll() {
    // Pending returns are stopped first; one left running could end the next use of its instance.
    for (const auto& [instance, routine] : std::exchange(_returns, {})) StopRoutine(routine);
    for (const PrefabRef& prefabPool : _prefabPools)
        for (const auto& instance : std::exchange(prefabPool->Spawned, {}))
            if (instance) PutAway(*prefabPool, instance);
}

// The records stay, so Spawn still works afterwards and makes new instances, but the tidying is
// not started again.
void SpawnPool::Clean() {
    StopRoutines();
    _returns.clear();
    for (const PrefabRef& prefabPool : _prefabPools)
        for (auto* list : {&prefabPool->Spawned, &prefabPool->Despawned})
            for (const auto& instance : std::exchange(*list, {}))
                if (instance) instance->Destroy();
}

Task<> SpawnPool::Tidy(PrefabRef prefabPool) {
    while (true) {
        co_await Seconds(prefabPool->TidyDespawnTime);
        auto& kept = prefabPool->Despawned;
        ForgetDestroyed(kept);
        int unneeded = static_cast<int>(kept.size()) - prefabPool->TidyDespawnMinCount;
        // With 10 spare, a minimum of 4 and a count of 5, the first round destroys 5 and the next
        // 1. At or below the minimum the number is not positive, and the loop does not run.
        for (int i = std::min(unneeded, prefabPool->TidyCount); i > 0; --i) {
            kept.front()->Destroy();
            kept.erase(kept.begin());
        }
    }
}

}  // namespace Game
