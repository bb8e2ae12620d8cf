#include "Game/Restaurant/Manager/RestaurantSceneController.h"

namespace Game {

SCENE_CONTROLLER(RestaurantSceneController, "GameScene");

}  // namespace Game
