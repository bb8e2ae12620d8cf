// How food goes through the kitchen: in an arc, which is the higher the farther it has to go.
#pragma once

#include "Game/Engine.h"

namespace Game {

Vec3 OnArc(Vec3 from, Vec3 to, float share);
// Food that has come already is seen on its way from there.
void HopFrom(Vec3 place, const Handle<SceneObject>& food);

}  // namespace Game
