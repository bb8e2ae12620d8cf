/*
 * Loads effects by name, places them in the scene and moves them to a target. FlyEffect builds on
 * ShowEffect, which also sets the effect's end, and on FlyTo, which moves its inner part.
 */
#include "Game/Restaurant/Customer/FlyingEffects.h"

#include "Engine/Motion/Tween.h"
#include "Engine/Stage/Template.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"

namespace Game {

Task<Handle<SceneObject>> ShowEffect(std::string name, Handle<SceneObject> parent, KeepPlace units, Vec3 at,
                                     float seconds) {
    auto source = co_await AssetsManager::Instance().LoadAssetAsync<Template>(
        "Assets/Game/Effect/RestaurantEffect/prefab/" + name);
    // The parent may have gone while the effect was loading.
    if (!source || !parent) co_return nullptr;
    // For world units it is made without a parent and attached afterwards, so that the parent's
    // scale doesn't alter it.
    Handle<SceneObject> effect = source->Instantiate(units == KeepPlace::Local ? parent : nullptr);
    effect->SetParent(parent, units);
    effect->SetPosition(Vec3(at.XY()));
    effect->SetActive(true);
    effect->DestroyAfter(seconds);
    co_return effect;
}

Task<> FlyEffect(std::string name, Handle<SceneObject> parent, Vec3 from, Handle<SceneObject> to, float seconds,
                 float burstSeconds) {
    auto effect = co_await ShowEffect(std::move(name), parent, KeepPlace::World, from, seconds + burstSeconds);
    Handle<SceneObject> travelling = effect ? effect->Find("Step_1") : nullptr;
    // Without a target the effect stands still until its time is up, by default 0.3 + 0.4 = 0.7
    // seconds.
    if (!TrySetActive(travelling, true) || !to) co_return;
    FlyTo(travelling, to->Position(), seconds);
    co_await Seconds(seconds);
    if (travelling) TrySetActive(travelling->Find("Step_2"), true);
}

Vec3 PlaceOf(const Handle<SceneObject>& object, const Component& otherwise) {
    return object ? object->Position() : otherwise.GetObject().Position();
}

// The goal is fixed at the start; a target that moves isn't followed.
void FlyTo(Handle<SceneObject> travelling, Vec3 place, float seconds) {
    Tween::FromTo<Vec3>(travelling.Life(), travelling->Position(), Vec3(place.XY()), seconds,
                        [travelling](Vec3 now) { travelling->SetPosition(now); });
}

}  // namespace Game
