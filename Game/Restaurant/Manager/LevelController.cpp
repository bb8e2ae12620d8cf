#include "Game/Restaurant/Manager/LevelController.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

float LevelController::Complexity() const {
    NotBuilt("LevelController::Complexity");
    return TargetComplexity;
}

int LevelController::DishNum() const {
    NotBuilt("LevelController::DishNum");
    return TargetDishNum;
}

}  // namespace Game
