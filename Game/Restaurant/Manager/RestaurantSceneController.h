// The restaurant in which every level is played.
#pragma once

#include "Game/Common/SceneManagement/UnbuiltSceneController.h"

namespace Game {

struct RestaurantSceneArgs : SceneArgs {};

class RestaurantSceneController : public UnbuiltSceneController<RestaurantSceneController, RestaurantSceneArgs> {
    CLASS(RestaurantSceneController, SceneController)
};

}  // namespace Game
