// Effects on their way to somebody: they travel in their part Step_1, and Step_2 in it bursts at the end. Those of the
// kitchen's folder are named without it.
#pragma once

#include <string>

#include "Engine/Stage/Component.h"
#include "Engine/Stage/SceneObject.h"
#include "Game/Engine.h"

namespace Game {

// Units: of the scene, or those in which the parent is drawn. Absent when it can't be shown.
Task<Handle<SceneObject>> ShowEffect(std::string name, Handle<SceneObject> parent, KeepPlace units, Vec3 at,
                                     float seconds);
// Ends when it has arrived, at once when it can't be shown.
Task<> FlyEffect(std::string name, Handle<SceneObject> parent, Vec3 from, Handle<SceneObject> to, float seconds = 0.3f,
                 float burstSeconds = 0.4f);
Vec3 PlaceOf(const Handle<SceneObject>& object, const Component& otherwise);  // of either
// Moves the travelling part of an effect.
void FlyTo(Handle<SceneObject> travelling, Vec3 place, float seconds);

}  // namespace Game
