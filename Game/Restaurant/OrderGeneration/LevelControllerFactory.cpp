#include "Game/Restaurant/OrderGeneration/LevelControllerFactory.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

std::shared_ptr<LevelController> LevelControllerFactory::Create(std::shared_ptr<const LevelEntry>, float, bool,
                                                                LevelType) {
    NotBuilt("LevelControllerFactory::Create");
    return nullptr;
}

}  // namespace Game
