#include "Game/DressUp/Shop/DressUpShopController.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

bool DressUpShopController::CheckDisplayRedPoint() const {
    NotBuilt("DressUpShopController::CheckDisplayRedPoint");
    return false;
}

}  // namespace Game
