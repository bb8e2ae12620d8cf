// Where the view comes to rest in the town: near what it shows, and so that the display's buttons leave the restaurants'
// signs to the player as far as they can. What the next restaurant waits for comes into sight, unless it is far away.
#pragma once

#include "Engine/Stage/CameraRig.h"
#include "Game/Engine.h"

namespace Game {

class RestaurantUI;

Vec3 RestingView(Vec3 focus, const CameraRig::Edges& town, float halfHeight, const Handle<RestaurantUI>& next);

}  // namespace Game
